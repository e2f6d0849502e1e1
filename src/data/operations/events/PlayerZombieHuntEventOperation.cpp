/*
 * Keeps the player's state in a zombie hunt season on top of `MiniEventSeason`: zombies found,
 * tries left in the visited zone, and two upgrade levels. All of it lives in `_data`, and a season
 * that begins resets it together with three currencies. Saved levels are read through getters that
 * fit them to the season's config row, and the other lookups build on those getters. A visit takes
 * its number of tries from the current spot row when it starts. Changes to the count and the
 * levels are written first and then published in `ZombieHuntScope`, so listeners that read back
 * get the new values.
 */
#include <algorithm>

#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/DataConfigManager.h"
#include "core/messages/EventMessages.h"
#include "core/tables/events/ZombieHuntEventConfig.h"
#include "core/tables/events/ZombieZoneConfig.h"
#include "core/time/TimeManager.h"
#include "data/documents/PlayerMiniGameData.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/SeasonShelf.h"
#include "data/operations/events/MiniGameEventOperations.h"
#include "data/operations/events/PlayerGeneralRankOperation.h"

namespace Runtime {
namespace {

// Fits a saved level between 1 and the level of the last row, so the rows must be in ascending
// order. With a last level of 5, a saved 7 gives 5 and a saved 0 gives 1; an empty table gives 1.
template <class Row>
int HuntLevelWithin(const std::vector<Row>& rows, int32_t Row::* level, int saved) {
    return rows.empty() ? 1 : std::max(1, std::min(saved, rows.back().*level));
}

template <class Row>
const Row& HuntRowAfter(const std::vector<Row>& rows, int32_t Row::* level, int current) {
    // A level of 0 in the answer means that no row has the level asked for. At the top level the
    // last row is then returned again, so the "next" row equals the current one; an empty table
    // yields the level 0 row itself.
    const Row& next = FirstRow(rows, level, current + 1);
    return next.*level != 0 || rows.empty() ? next : rows.back();
}

constexpr auto SPOT_LEVEL = &ZombieHuntIncreaseSpotConfigItem::increaseSpotItemLevel;
constexpr auto RARITY_LEVEL = &ZombieHuntRarityChestLevelConfigItem::rarityChestLevel;

}  // namespace

PlayerZombieHuntEventOperation::PlayerZombieHuntEventOperation(
    engine::Ref<PlayerMiniGameData> data, engine::Ref<PlayerWorldData> worldData,
    engine::Ref<PlayerGeneralRankOperation> generalRankOperation)
    : MiniEventSeason({Runtime::EventId::ZombieHunt, QuestGroupType::ZombieHunt,
                       ResourceEarnSourceType::StartZombieHunt, ResourceEarnSourceType::DailyZombieHunt,
                       ResourceEarnSourceType::ClaimMilestoneZombieHunt, ResourceEarnSourceType::QuestZombieHunt},
                      MINI_EVENT_SEASON_FIELDS(data, ZombieHunt), data, worldData, generalRankOperation) {}

bool PlayerZombieHuntEventOperation::CheckAndInitZombieHuntEvent(int64_t eventId, engine::DateTime startTime,
                                                                 engine::DateTime endTime) {
    const Turn turn = FollowSeason(eventId, startTime, endTime);
    // Only a season that has just begun goes on to the reset. One that was moved or resumed keeps
    // its count, levels and balances, and still answers true.
    if (turn != Turn::Begun) return turn != Turn::None;
    _data->ZombieHuntCurrentFoundNumber = 0;
    EndVisit();
    _data->ZombieHuntCurrentTargetLevel = _data->ZombieHuntCurrentRarityLevel = 1;
    // These are the currencies that `WholeSeason` lists too. One that is added to the event
    // belongs in both places, or it is reset without being shelved, or the other way round.
    for (const MoneyType money : {MoneyType::ZombieHuntTicket, MoneyType::ZombieSerum, MoneyType::ZombieHuntSlowTicket})
        Get<SaveLoadManager>().PlayerResourceOperation->SetResource(money, 0, true);
    return true;
}

SeasonShelf PlayerZombieHuntEventOperation::WholeSeason() const {
    return MiniEventSeason::WholeSeason().Balances(
        {MoneyType::ZombieHuntTicket, MoneyType::ZombieSerum, MoneyType::ZombieHuntSlowTicket});
}

const ZombieHuntEventConfigItem& PlayerZombieHuntEventOperation::Row() const {
    return Get<DataConfigManager>().GetData<ZombieHuntEventConfig>()->GetData(DataId());
}

// The argument is ignored: the row is that of `DataId()`, whichever one is asked for.
MiniEventSeason::SeasonRow PlayerZombieHuntEventOperation::RowOf(int) const { return SeasonRow::Of(Row()); }

void PlayerZombieHuntEventOperation::ClaimStartRewards() {
    // Written before the base class takes over, so the start rewards also set the daily claim time
    // to now.
    _data->ZombieHuntLastTimeClaimDailyRewards = Get<TimeManager>().Now();
    MiniEventSeason::ClaimStartRewards();
}

ZombieZoneConfigItem PlayerZombieHuntEventOperation::GetEarliestUnlockCondition() const {
    const auto zones = Get<DataConfigManager>().GetData<ZombieZoneConfig>();
    // No search is made: the first row counts as the earliest, so the order of the table matters.
    // The result is a copy, which lets an empty table answer with a default row.
    return zones->items.empty() ? ZombieZoneConfigItem() : zones->items.front();
}

bool PlayerZombieHuntEventOperation::IsReachedTheEarliestUnlockCondition() const {
    const ZombieZoneConfigItem zone = GetEarliestUnlockCondition();
    // Pairs compare the world first and the stage only within the same world. If the zone asks for
    // world 2, stage 3, then world 3, stage 1 passes and world 2, stage 2 doesn't.
    return std::pair(_worldData->CurrentWorldId, _worldData->CurrentStageId) >=
           std::pair(zone.unlockWorldId, zone.unlockStageId);
}

int PlayerZombieHuntEventOperation::CurrentFoundZombie() const { return _data->ZombieHuntCurrentFoundNumber; }

void PlayerZombieHuntEventOperation::FoundZombie(int number) {
    _data->ZombieHuntCurrentFoundNumber += number;
    AnnounceProgress();
}

void PlayerZombieHuntEventOperation::AnnounceProgress() const {
    WorldMessenger::Publish(ZombieHuntScope{}, UpdateZombieHuntProgressStateMessage{});
}

// ---- The visit to a zone

void PlayerZombieHuntEventOperation::BeginVisit(int zoneId) {
    _data->ZombieHuntVisitedZoneId = zoneId;
    // Read once, as the visit begins: a spot upgrade bought during a visit counts from the next
    // one.
    _data->ZombieHuntTriesLeft = GetIncreaseSpotConfigItem().numberOfSpot;
}

void PlayerZombieHuntEventOperation::UseTry() { _data->ZombieHuntTriesLeft = std::max(TriesLeft() - 1, 0); }
// The zone's id stays, so `VisitedZone` still names the last zone after the visit.
void PlayerZombieHuntEventOperation::EndVisit() { _data->ZombieHuntTriesLeft = 0; }
int PlayerZombieHuntEventOperation::VisitedZone() const { return _data->ZombieHuntVisitedZoneId; }
int PlayerZombieHuntEventOperation::TriesLeft() const { return _data->ZombieHuntTriesLeft; }

// ---- Upgrades

int PlayerZombieHuntEventOperation::ZombieHuntCurrentIncreaseTargetLevel() const {
    // The limit is applied on reading and the saved value is left as it is, so a level above a
    // table's last row acts as the last one.
    return HuntLevelWithin(Row().increaseSpots, SPOT_LEVEL, _data->ZombieHuntCurrentTargetLevel);
}

int PlayerZombieHuntEventOperation::ZombieHuntCurrentRarityLevel() const {
    return HuntLevelWithin(Row().rarityChests, RARITY_LEVEL, _data->ZombieHuntCurrentRarityLevel);
}

const ZombieHuntIncreaseSpotConfigItem& PlayerZombieHuntEventOperation::GetIncreaseSpotConfigItem() const {
    return FirstRow(Row().increaseSpots, SPOT_LEVEL, ZombieHuntCurrentIncreaseTargetLevel());
}

const ZombieHuntIncreaseSpotConfigItem& PlayerZombieHuntEventOperation::GetNextIncreaseSpotConfigItem() const {
    return HuntRowAfter(Row().increaseSpots, SPOT_LEVEL, ZombieHuntCurrentIncreaseTargetLevel());
}

const ZombieHuntRarityChestLevelConfigItem& PlayerZombieHuntEventOperation::GetRarityChestConfigItem() const {
    return FirstRow(Row().rarityChests, RARITY_LEVEL, ZombieHuntCurrentRarityLevel());
}

const ZombieHuntRarityChestLevelConfigItem& PlayerZombieHuntEventOperation::GetNextRarityChestConfigItem() const {
    return HuntRowAfter(Row().rarityChests, RARITY_LEVEL, ZombieHuntCurrentRarityLevel());
}

void PlayerZombieHuntEventOperation::IncreaseTargetLevel() {
    _data->ZombieHuntCurrentTargetLevel++;
    WorldMessenger::Publish(ZombieHuntScope{}, UpdateZombieHuntBuffMessage{});
}

void PlayerZombieHuntEventOperation::IncreaseRarityLevel() {
    _data->ZombieHuntCurrentRarityLevel++;
    WorldMessenger::Publish(ZombieHuntScope{}, UpdateZombieHuntBuffMessage{});
}

}  // namespace Runtime
