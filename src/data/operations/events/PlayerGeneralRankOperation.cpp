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

template <class Collection>
Collection& Made(Collection& collection) {
    if (!collection) collection = Collection::make();
    return collection;
}

}  // namespace

bool PlayerGeneralRankOperation::IsStale(int targetEvent, const std::string& playerId) const {
    const int delay = Get<RemoteConfigManager>().GetGeneralConfig().UpdateOtherPlayerDelay;
    const auto* times = Find(_data->EventPlayerUpdateMilestones, targetEvent);
    const engine::DateTime* stored = times ? times->find(playerId) : nullptr;
    return delay > 0 && stored && (Get<TimeManager>().Now() - *stored).totalSeconds() > delay;
}

Ref<PVPPlayer> PlayerGeneralRankOperation::TryGetPlayerData(int targetEvent, const std::string& playerId) const {
    const auto* players = Find(_data->EventPlayers, targetEvent);
    if (!players || IsStale(targetEvent, playerId)) return nullptr;
    for (const Ref<PVPPlayer>& player : *players)
        if (player->PlayerId == playerId) return player;
    return nullptr;
}

void PlayerGeneralRankOperation::AddPlayer(int targetEvent, const Ref<PVPPlayer>& playerData) {
    const auto& players = Made(Made(_data->EventPlayers)[targetEvent]);
    const auto& times = Made(Made(_data->EventPlayerUpdateMilestones)[targetEvent]);
    std::erase_if(players.items(), [&](const Ref<PVPPlayer>& old) { return old->PlayerId == playerData->PlayerId; });
    players.add(playerData);
    times[playerData->PlayerId] = Get<TimeManager>().Now();
}

}  // namespace Runtime
