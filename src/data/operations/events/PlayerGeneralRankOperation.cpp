/*
 * Remembers, per event, the last leaderboard read, the score that was sent, the time of the last
 * update and the profiles of other players. Writers create missing collections on the way, while
 * readers answer with nothing, 0 or a default time. A new season drops everything but the table
 * and raises a counter held in memory. A caller can note that counter before a request and compare
 * it afterwards, to tell whether the answer still belongs to the same season.
 */
#include "data/operations/events/PlayerGeneralRankOperation.h"

#include "core/Get.h"
#include "core/config/RemoteConfigManager.h"
#include "core/config/RemoteGeneralConfig.h"
#include "core/time/TimeManager.h"
#include "data/documents/PlayerMiniGameData.h"

namespace Runtime {

using engine::Ref;

namespace {

// A document lacks these lists and maps until something is put into them.
auto* Find(const auto& map, int key) { return map ? map.find(key) : nullptr; }

// Takes the field by reference, so that a newly made collection ends up in the document and not in
// a copy.
template <class Collection>
Collection& Made(Collection& collection) {
    if (!collection) collection = Collection::make();
    return collection;
}

}  // namespace

void PlayerGeneralRankOperation::UpdateCurrentValue(int targetEvent, const engine::BigInt& value) {
    Made(_data->EventLastTimeValueUpdate)[targetEvent] = value;
}

engine::BigInt PlayerGeneralRankOperation::GetLastTimeValueUpdate(int targetEvent) const {
    const auto* value = Find(_data->EventLastTimeValueUpdate, targetEvent);
    return value ? *value : 0;
}

void PlayerGeneralRankOperation::UpdateCloudRankData(int targetEvent, const Ref<CloudRankData>& data) {
    Made(_data->EventCloudRankData)[targetEvent] = data;
    // Storing a table also stamps its time. ClearDataForNewSeason removes that stamp but leaves
    // the table, so after it the update time reads as the default although a table is still there.
    UpdateLastTimeUpdateInfo(targetEvent, Get<TimeManager>().Now());
}

Ref<CloudRankData> PlayerGeneralRankOperation::GetCloudRankData(int targetEvent) const {
    const auto* table = Find(_data->EventCloudRankData, targetEvent);
    return table ? *table : nullptr;
}

void PlayerGeneralRankOperation::UpdateLastTimeUpdateInfo(int targetEvent, engine::DateTime time) {
    Made(_data->EventLastTimeUpdateInfo)[targetEvent] = time;
}

engine::DateTime PlayerGeneralRankOperation::GetLastTimeUpdateInfo(int targetEvent) const {
    const auto* time = Find(_data->EventLastTimeUpdateInfo, targetEvent);
    return time ? *time : engine::DateTime();
}

void PlayerGeneralRankOperation::ClearDataForNewSeason(int targetEvent) {
    // The count isn't written to the document. It starts at 0 with each new object, so compare it
    // just with a value taken from the same object.
    ++_timesCleared[targetEvent];
    Made(_data->EventPlayers).remove(targetEvent);
    Made(_data->EventPlayerUpdateMilestones).remove(targetEvent);
    Made(_data->EventLastTimeUpdateInfo).remove(targetEvent);
    Made(_data->EventLastTimeValueUpdate).remove(targetEvent);
}

int PlayerGeneralRankOperation::TimesCleared(int targetEvent) const {
    const auto times = _timesCleared.find(targetEvent);
    return times == _timesCleared.end() ? 0 : times->second;
}

bool PlayerGeneralRankOperation::IsStale(int targetEvent, const std::string& playerId) const {
    const int delay = Get<RemoteConfigManager>().GetGeneralConfig().UpdateOtherPlayerDelay;
    const auto* times = Find(_data->EventPlayerUpdateMilestones, targetEvent);
    const engine::DateTime* stored = times ? times->find(playerId) : nullptr;
    // A delay of 0 or less turns ageing off, and a profile without a stored time isn't stale. With
    // a delay of 300, a profile is still used at 300 seconds and refused at 301.
    return delay > 0 && stored && (Get<TimeManager>().Now() - *stored).totalSeconds() > delay;
}

Ref<PVPPlayer> PlayerGeneralRankOperation::TryGetPlayerData(int targetEvent, const std::string& playerId) const {
    const auto* players = Find(_data->EventPlayers, targetEvent);
    // A stale profile is hidden, not deleted: it stays in the list until AddPlayer replaces it or
    // the season is cleared.
    if (!players || IsStale(targetEvent, playerId)) return nullptr;
    for (const Ref<PVPPlayer>& player : *players)
        if (player->PlayerId == playerId) return player;
    return nullptr;
}

void PlayerGeneralRankOperation::AddPlayer(int targetEvent, const Ref<PVPPlayer>& playerData) {
    // The inner call makes the map of events, the outer one the list of this event.
    const auto& players = Made(Made(_data->EventPlayers)[targetEvent]);
    const auto& times = Made(Made(_data->EventPlayerUpdateMilestones)[targetEvent]);
    // The older profile goes first, so the list holds one entry per player and TryGetPlayerData
    // can stop at the first match. The new profile must not be null.
    std::erase_if(players.items(), [&](const Ref<PVPPlayer>& old) { return old->PlayerId == playerData->PlayerId; });
    players.add(playerData);
    times[playerData->PlayerId] = Get<TimeManager>().Now();
}

}  // namespace Runtime
