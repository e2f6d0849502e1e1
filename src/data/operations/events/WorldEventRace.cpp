/*
 * Ranks the player against bots and pays the reward for the final place. The bots' progress isn't
 * stored: it is worked out from the clock and each bot's pace whenever it is asked for. Ranking
 * gives the running order, SettlePlace fixes the player's place in _data after the season, and
 * ClaimRewardsRank trades that place for resources and clears it.
 */
#include <algorithm>
#include <limits>

#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/DataConfigManager.h"
#include "core/ids/AddressText.h"
#include "core/messages/EventMessages.h"
#include "core/messages/Scopes.h"
#include "core/tables/events/RankRewardConfig.h"
#include "core/time/TimeManager.h"
#include "core/tracking/FirebaseEvents.h"
#include "core/tracking/FirebaseManager.h"
#include "data/documents/PlayerWorldEventData.h"
#include "data/documents/ResourceRecords.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/characters/PlayerCostumeOperation.h"
#include "data/operations/characters/PlayerPetOperation.h"
#include "data/operations/events/PlayerWorldEventOperation.h"
#include "data/save/SaveLoadManager.h"

namespace Runtime {
namespace {

using RaceRow = PlayerWorldEventDisplayBotData;

/// The furthest first, then the quickest. Among equals the player, who is added last, stays last.
void OrderRace(std::vector<RaceRow>& rows) {
    // Progress is negated so that an ascending sort puts the largest first: 1.0 in 3600 seconds,
    // then 1.0 in 7200, then 0.8. The sort has to be stable for full ties to keep the order in
    // which they were added.
    std::ranges::stable_sort(
        rows, {}, [](const RaceRow& row) { return std::pair(-row.CurrentPercent, row.TimeToFinishedInSecond); });
    // Cut only after sorting, so that the rows lost are the lowest; the player's may be among
    // them.
    if (rows.size() > PlayerWorldEventOperation::RANKED_PLACES) rows.resize(PlayerWorldEventOperation::RANKED_PLACES);
}

void AddWhatIsWorn(FirebaseManager::Parameters& parameters) {
    const SaveLoadManager& save = Get<SaveLoadManager>();
    const auto add = [&](const std::string& slot, int id, int level) {
        parameters.emplace_back(slot + "_id", id);
        parameters.emplace_back(slot + "_level", level);
    };
    // A slot whose uid has no data is left out of the report.
    for (const auto& [slot, uid] : save.PlayerCostumeOperation->GetEquippedEquipments())
        if (const auto costume = save.PlayerCostumeOperation->TryGetData(uid))
            add(SnakeName(CostumePositionType(slot)), costume->CostumeId, costume->Level);
    for (const auto& [slot, uid] : save.PlayerPetOperation->GetEquippedPets())
        if (const auto pet = save.PlayerPetOperation->TryGetData(uid))
            add(SnakeName(PetPositionType(slot)), pet->PetId, pet->Level);
}

}  // namespace

const std::string& PlayerWorldEventOperation::RankingServerName() const { return _data->RankingServerName; }
bool PlayerWorldEventOperation::IsIntroduceRank() const { return _data->IntroduceRank; }

void PlayerWorldEventOperation::SetIntroduceRank() {
    _data->IntroduceRank = true;
    WorldMessenger::Publish(EventScope{}, UpdatedCurrentWorldEventMessage{});
}

PlayerWorldEventOperation::Rows PlayerWorldEventOperation::GetCurrentBotStates() const {
    // The end time caps the clock, so bots stop moving when the event ends and SettlePlace finds
    // them at the same point however late it runs.
    const double hours = (std::min(Get<TimeManager>().Now(), _data->EventEndTime) - StartTime()).totalSeconds() / 3600;
    Rows rows;
    // PacePerHour is the share of the race done in an hour. At 0.05 a bot needs 1 / 0.05 * 3600 =
    // 72000 seconds, and 10 hours after the start it stands at 0.5.
    for (const PlayerWorldEventBotData& bot : _data->Bots)
        rows.push_back({bot.Id, bot.TierId, 1 / bot.PacePerHour * 60 * 60,
                        std::clamp(hours * bot.PacePerHour, 0.0, 1.0), bot.Name, false});
    return rows;
}

float PlayerWorldEventOperation::PlayerShare() const {
    // The casts keep the division from truncating: 45 of 60 levels give 0.75, not 0. If there are
    // no levels to build, the share is 0 and nothing is divided.
    return TotalLevels() > 0 ? std::clamp(float(PlayerStallLevel()) / float(TotalLevels()), 0.f, 1.f) : 0;
}

PlayerWorldEventOperation::Rows PlayerWorldEventOperation::Ranking() const {
    Rows rows = GetCurrentBotStates();
    const double time = double(PlayerTimeToFinishedEvent());
    // Without a chosen mode the player isn't in the race and only bots are listed. A recorded
    // finishing time counts as the full distance.
    if (CurrentEventMode() != EventMode::None) rows.push_back({-1, 0, time, time > 0 ? 1 : PlayerShare(), "", true});
    OrderRace(rows);
    return rows;
}

// ---- After the season

void PlayerWorldEventOperation::SettlePlace() {
    Rows rows = GetCurrentBotStates();
    // A place that still waits to be claimed isn't overwritten. The mode tested is
    // PreviousEventMode, the one ClaimRewardsRank picks the rewards by.
    if (_data->RankOrder >= 1 || EventMode(_data->PreviousEventMode) == EventMode::None || rows.empty()) return;
    const float share = PlayerShare();
    // An unfinished player gets the largest possible time, so a bot with equal progress comes
    // ahead.
    const double time = share >= 1 ? double(PlayerTimeToFinishedEvent()) : std::numeric_limits<double>::max();
    rows.push_back({-1, 0, time, share, "", true});
    OrderRace(rows);
    const auto player = std::ranges::find(rows, true, &RaceRow::IsPlayer);
    // The player fell outside the ranked places. RankOrder stays below 1, so
    // ShouldClaimRewardsRanking finds nothing to pay.
    if (player == rows.end()) return;

    _data->RankOrder = int(player - rows.begin()) + 1;
    _data->IsClaimedRankingReward = false;
    FirebaseManager::Parameters parameters{{"event_type", std::string(engine::enumName(EventId()))},
                                           {"event_id", std::to_string(CurrentId())},
                                           {"mode", _data->SelectedEventMode},
                                           {"rank_order", _data->RankOrder},
                                           {"percent", double(share)},
                                           {"time_finished", time}};
    AddWhatIsWorn(parameters);
    Get<FirebaseManager>().LogEvent(FirebaseEvents::RANK_TRACKING, std::move(parameters));
}

bool PlayerWorldEventOperation::ShouldClaimRewardsRanking() const {
    return !_data->IsClaimedRankingReward && _data->RankOrder >= 1 &&
           EventMode(_data->PreviousEventMode) != EventMode::None;
}

std::pair<ResourceRows, int> PlayerWorldEventOperation::ClaimRewardsRank() {
    if (!ShouldClaimRewardsRanking()) return {};
    // Taking the place out leaves 0 behind, so a second call stops at the check above.
    const int place = std::exchange(_data->RankOrder, 0);
    _data->IsClaimedRankingReward = true;
    const auto& ranges = Get<DataConfigManager>().GetData<RankRewardConfig>()->GetData(EventId()).ranges;
    // maxRank is the better end and so the smaller number: a row with maxRank 4 and minRank 10
    // covers place 7. A place outside the rows earns nothing but is used up all the same.
    const auto range =
        std::ranges::find_if(ranges, [&](const auto& row) { return row.maxRank <= place && place <= row.minRank; });
    const ResourceRows rewards =
        range == ranges.end() ? ResourceRows() : range->GetMode(EventMode(_data->PreviousEventMode)).rewards;
    Get<SaveLoadManager>().PlayerResourceOperation->AddResources(rewards, ResourceEarnSourceType::WorldEventRankReward,
                                                                 std::to_string(CurrentId()));
    Get<SaveLoadManager>().Save();
    return {rewards, place};
}

}  // namespace Runtime
