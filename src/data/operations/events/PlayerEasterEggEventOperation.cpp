/*
 * Keeps the state of a board walk: where the character stands, which slots it has landed on, the
 * pieces gathered for sets, the chosen roll and a turn still owed. JumpToSlotId is where a move
 * takes effect, and the first landing on a set slot adds a piece to that set. Slot and roll ids
 * count from 1, and stored ids that the table doesn't hold are read as the first. BeginGame
 * empties the board and leaves it to RepairGame to put in the starting values. Apart from the
 * board, GenerateBots makes up rivals for a race from name and pace tables.
 */
#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/DataConfigManager.h"
#include "core/messages/EventMessages.h"
#include "core/tables/events/EasterEggEventConfig.h"
#include "core/tables/events/RankNameConfig.h"
#include "core/tables/events/RankPaceConfig.h"
#include "data/documents/PlayerMiniGameData.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/events/EasterEggWalk.h"
#include "data/operations/events/MiniGameEventOperations.h"
#include "data/operations/events/PlayerGeneralRankOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/number/Random.h"

namespace Runtime {
namespace {

constexpr int START_SLOT = 1;
// The count of pieces in one set stops here.
constexpr int MOST_PIECES = 3;

// With 20 rows, 20 stays 20, while 0, -3 and 21 become 1. The test for 1 comes first so that a
// negative id is never cast to a huge unsigned one. With no rows the result is still 1.
int IdOrFirst(int id, size_t rows) { return id >= 1 && size_t(id) <= rows ? id : 1; }

// Draws without putting back: the row is copied out before the erase that would destroy it. The
// list must not be empty.
template <class Row>
Row TakeAnyOf(std::vector<Row>& rows) {
    const auto place = rows.begin() + engine::Random::range(0, int(rows.size()));
    const Row row = *place;
    rows.erase(place);
    return row;
}

}  // namespace

PlayerEasterEggEventOperation::PlayerEasterEggEventOperation(
    engine::Ref<PlayerMiniGameData> data, engine::Ref<PlayerWorldData> worldData,
    engine::Ref<PlayerGeneralRankOperation> generalRankOperation)
    : PlayerMiniGameEventOperationBase(
          {Runtime::EventId::EasterEgg, QuestGroupType::EasterEgg, ResourceEarnSourceType::StartEasterEgg,
           ResourceEarnSourceType::DailyEasterEgg, ResourceEarnSourceType::ClaimMilestoneEasterEgg,
           ResourceEarnSourceType::QuestEasterEgg},
          {Runtime::RewardAdsType::GetEasterEggCoin, ResourceEarnSourceType::EasterEggBuyCoin,
           ResourceSpendSourceType::EasterEggBuyCoin},
          MINI_EVENT_SEASON_FIELDS(data, EasterEgg), MINI_EVENT_BOARD_FIELDS(data, EasterEgg), data, worldData,
          generalRankOperation) {
    MakeIfAbsent(data->EasterEggSets, data->EasterEggSetClaimedRewards, data->EasterEggSlotStates);
    // Reset whenever this object is built, so the player's choice doesn't carry over from an
    // earlier run.
    data->EasterEggSkipAnimation = false;
}

engine::Task<bool> PlayerEasterEggEventOperation::CheckAndInitEasterEggEvent(int eventId, int dataId, int visualId,
                                                                             engine::DateTime startTime,
                                                                             engine::DateTime endTime) {
    // Row() and Sets() read this table without waiting, so it is loaded before the season is
    // checked.
    co_await Get<DataConfigManager>().Load<EasterEggEventConfig>();
    co_return CheckAndInit({eventId, dataId, visualId, startTime, endTime, 2, dataId != 0 && visualId != 0});
}

const EasterEggEventConfigItem& PlayerEasterEggEventOperation::Row() const {
    return Get<DataConfigManager>().GetData<EasterEggEventConfig>()->GetData(DataId());
}

MiniEventSeason::SeasonRow PlayerEasterEggEventOperation::RowOf(int dataId) const {
    return SeasonRow::Of(Get<DataConfigManager>().GetData<EasterEggEventConfig>()->GetData(dataId));
}

PlayerMiniGameEventOperationBase::CoinRow PlayerEasterEggEventOperation::Coins() const {
    return CoinRow::Of(Row(), Row().coinInGemPack);
}

void PlayerEasterEggEventOperation::AnnounceProgress() const {
    WorldMessenger::Publish(EasterEggScope{}, UpdateEasterEggProgressStateMessage{});
}

void PlayerEasterEggEventOperation::BeginGame() {
    // Sets() takes its requirement from Row(), so even clearing needs a valid data id and a loaded
    // table.
    Sets().Clear();
    _data->EasterEggSlotStates.clear();
    _data->EasterEggRollId = 0;
    SetOwed({});
    // Comes last because it fills in only what is empty or zero; the character returns to the
    // start because the slot states were just cleared.
    RepairGame();
}

void PlayerEasterEggEventOperation::RepairGame() {
    if (_data->EasterEggSlotStates.empty()) {
        // The start counts as landed on, so coming back to it never gives a piece.
        _data->EasterEggSlotStates[START_SLOT] = true;
        _data->EasterEggCurrentSlotId = START_SLOT;
    }
    if (_data->EasterEggRollId == 0) _data->EasterEggRollId = 1;
}

// ---- The board

int PlayerEasterEggEventOperation::CurrentCharSlotId() const {
    return IdOrFirst(_data->EasterEggCurrentSlotId, Row().slots.size());
}

void PlayerEasterEggEventOperation::JumpToSlotId(int slotId) {
    slotId = IdOrFirst(slotId, Row().slots.size());
    const EasterEggSlotConfigItem& slot = Row().GetSlot(slotId);
    // Must be worked out before the slot is marked, or no landing would ever look new.
    const bool isNewPiece = slot.slotType == EasterEggSlotType::Set && !IsJumpedToSlot(slotId);
    _data->EasterEggSlotStates[slotId] = true;
    _data->EasterEggCurrentSlotId = slotId;
    if (!isNewPiece) return;
    int32_t& pieces = _data->EasterEggSets[slot.slotValue];
    // Landings on new slots of one set take it to 1, 2, 3, and after that it stays at 3. The
    // message goes out even when the count no longer moves.
    if (pieces < MOST_PIECES) pieces++;
    WorldMessenger::Publish(EasterEggScope{}, UpdateEasterEggClaimSetStateMessage{});
}

bool PlayerEasterEggEventOperation::IsJumpedToSlot(int slotId) const {
    const bool* isLanded = _data->EasterEggSlotStates.find(slotId);
    return isLanded && *isLanded;
}

int PlayerEasterEggEventOperation::CurrentRollId() const {
    return IdOrFirst(_data->EasterEggRollId, Row().rolls.size());
}

// Stores the id unchecked; CurrentRollId brings one outside the table back to 1 when it is read.
void PlayerEasterEggEventOperation::SetRollId(int rollId) {
    _data->EasterEggRollId = rollId;
    WorldMessenger::Publish(EasterEggScope{}, UpdateEasterEggRollTypeMessage{});
}

bool PlayerEasterEggEventOperation::IsSkipAnimation() const { return _data->EasterEggSkipAnimation; }

// Sets the given value instead of flipping the old one, and returns what was stored.
bool PlayerEasterEggEventOperation::ToggleSkipAnimation(bool value) { return _data->EasterEggSkipAnimation = value; }

PlayerEasterEggEventOperation::OwedRoll PlayerEasterEggEventOperation::Owed() const {
    return {_data->EasterEggOwedSteps, _data->EasterEggOwedHiddenId};
}

// Steps and hidden reward are written together so that they always belong to the same roll; an
// empty OwedRoll clears both.
void PlayerEasterEggEventOperation::SetOwed(OwedRoll roll) {
    _data->EasterEggOwedSteps = roll.steps;
    _data->EasterEggOwedHiddenId = roll.hiddenRewardId;
}

bool PlayerEasterEggEventOperation::SettleOwedTurn() { return EasterEggWalk::SettleOwed(); }

MiniEventSets PlayerEasterEggEventOperation::Sets() const {
    return {_data->EasterEggSets, _data->EasterEggSetClaimedRewards, Row().numberRequireMakeSet};
}

// Only records and announces the claim. Paying the reward is up to the caller, as
// IncreaseCurrentRoll does.
void PlayerEasterEggEventOperation::ClaimSetReward(int setRequired) {
    _data->EasterEggSetClaimedRewards.add(setRequired);
    WorldMessenger::Publish(EasterEggScope{}, UpdateEasterEggClaimSetStateMessage{});
}

engine::Task<std::vector<PlayerWorldEventBotData>> PlayerEasterEggEventOperation::GenerateBots(Runtime::EventId race) {
    const auto paces = co_await Get<DataConfigManager>().Load<RankPaceConfig>();
    const auto allNames = co_await Get<DataConfigManager>().Load<RankNameConfig>();
    std::vector<PlayerWorldEventBotData> bots;
    for (const RankTierPaceConfigItem& tier : paces->GetData(race).items) {
        // A copy, because names are taken out of it as they are used and the loaded table must
        // stay whole.
        RankTierNameConfigItem names = allNames->GetData(tier.tierId);
        std::vector<RankItemPaceConfigItem> unusedPaces;
        // Stops early when names run out, so a tier with 10 users and 6 names gives 6 bots, none
        // sharing a name entry.
        for (int i = 0; i < tier.numberOfUsers && !names.names.empty() && !tier.items.empty(); i++) {
            // Paces are dealt like a deck and refilled when used up: 5 bots on 2 paces use each
            // twice and one of them a third time.
            if (unusedPaces.empty()) unusedPaces = tier.items;
            const RankNameConfigItem name = TakeAnyOf(names.names);
            // The pace is stored as the inverse of its hours, so hours must not be zero.
            bots.push_back({name.id, names.tierId, 1 / TakeAnyOf(unusedPaces).hours, name.name});
        }
    }
    co_return bots;
}

// ---- For developers

void PlayerEasterEggEventOperation::IncreaseCurrentRoll() {
    _data->EasterEggNumberRolled++;
    for (const EasterEggSetConfigItem& row : Row().setRewards) {
        if (!ShouldClaimSet(row.setRequired)) continue;
        Get<SaveLoadManager>().PlayerResourceOperation->AddResource(row.reward, ResourceEarnSourceType::None);
        ClaimSetReward(row.setRequired);
    }
}

int PlayerEasterEggEventOperation::GetCurrentRollCount() const { return _data->EasterEggNumberRolled; }

void PlayerEasterEggEventOperation::ResetRollForTest() {
    BeginGame();
    // BeginGame leaves the milestone balance alone, so it is emptied separately.
    ZeroBalance(MilestoneMoneyType());
}

}  // namespace Runtime
