/*
 * Makes up a bot opponent from the caller's wishes and the local player's level, without any
 * request.
 */
#include "pvp/service/PVPBots.h"

#include "data/documents/PVPPlayer.h"
#include "engine/number/Random.h"

namespace Runtime {

using engine::Ref;

engine::Task<Ref<PVPPlayer>> PVPBots::CreatePlayerWithFakeDataAsync(Ref<PVPPlayer> localPVPPlayer, PVPBotWishes wishes,
                                                                    engine::Token) {
    const auto bot = engine::make<PVPPlayer>();
    bot->IsBot = true;
    // An empty name list makes at() throw std::out_of_range, so wishes need at least one name.
    bot->PlayerName = wishes.names.at(size_t(engine::Random::range(0, int(wishes.names.size()))));
    bot->PlayerAvatarId = wishes.avatarId;
    bot->PlayerLevel = localPVPPlayer->PlayerLevel;
    co_return bot;
}

}  // namespace Runtime
