/*
 * Opens the profile window for a player picked by id. The profile comes from the first source that
 * has it: the player's own current data, the stored profiles, a newly generated one for a bot, or
 * the rank service. The result then goes to the window through Route, or a message tells that
 * loading failed. The token is checked after the slow steps, so a cancelled request opens nothing.
 */
#include "app/ui/BlockScreen.h"
#include "app/ui/UIManager.h"
#include "core/Get.h"
#include "core/ids/LocalizeKeys.h"
#include "data/leaderboards/GeneralRankService.h"
#include "data/operations/DataUtils.h"
#include "data/operations/events/PlayerGeneralRankOperation.h"
#include "data/operations/pvp/PVPArenaConstant.h"
#include "data/operations/pvp/PVPBots.h"
#include "data/operations/pvp/PlayerPVPArenaOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/base/Log.h"
#include "pvp/ui/ArenaWindowData.h"
#include "ui/common/ConfirmActionModal.h"
#include "ui/common/Words.h"
#include "ui/routes/Route.h"

namespace Runtime {

using engine::make;
using engine::Ref;
using engine::Task;

namespace {

PlayerGeneralRankOperation& Profiles() { return *Get<SaveLoadManager>().PlayerGeneralRankOperation; }

/// None when it can't be had or can't be read.
Task<Ref<PVPPlayer>> Fetch(int targetEventId, std::string userId, engine::Token asker) {
    // Lives until the coroutine ends, so the block covers the whole request and is lifted on
    // failure, too.
    const BlockScreen::Blocked blocked(asker);
    try {
        co_return co_await Get<GeneralRankService>().GetDetailedPlayerInfo(targetEventId, userId);
    } catch (const std::exception&) {
        engine::log::exception("a profile could not be read");
    }
    // A failure reaches the caller as null, the same as a missing profile, and ends in the message
    // for failed loading.
    co_return nullptr;
}

}  // namespace

Task<> DataUtils::ShowUserInfo(int targetEventId, std::string userId, std::string userName, int avatarId, bool isBot,
                               int currentRank, engine::Token token) {
    const Ref<PVPPlayer> me = Get<SaveLoadManager>().PlayerPVPArenaOperation->GetMyCurrentPlayer();
    Ref<PVPPlayer> profile = userId == me->PlayerId ? me : Profiles().TryGetPlayerData(targetEventId, userId);
    if (!profile && isBot) {
        // A rank number below RANK_TO_MAKE_STRONG_BOT asks for a weak bot; one equal to it or
        // above does not.
        PVPBotWishes wishes{.names = {userName},
                            .avatarId = avatarId,
                            .isWeak = currentRank < PVPArenaConstant::RANK_TO_MAKE_STRONG_BOT};
        profile = co_await PVPBots::CreatePlayerWithFakeDataAsync(me, wishes, token);
        // Set before storing, because AddPlayer is given no other id and the next lookup goes by
        // userId.
        profile->PlayerId = userId;
        Profiles().AddPlayer(targetEventId, profile);  // the same bot at the next tap
        Get<SaveLoadManager>().Save();
    }
    // Reached with no profile only for a real player who isn't stored. What is fetched is not
    // added to the stored profiles here.
    if (!profile) profile = co_await Fetch(targetEventId, userId, token);
    // A bot made above is already stored and saved at this point, so cancelling loses only the
    // window.
    if (token.isCancelled()) co_return;
    co_await UIManager::Idle(token);  // a window that opens by itself may move just now
    if (!profile)
        co_return ConfirmActionModal::Tell(Words(LocalizeKeys::KEY_PVP_FAILED_TO_LOAD),
                                           Words(LocalizeKeys::KEY_NOTIFICATION));
    const auto data = make<PVPArenaPlayerInfoModalData>(me, profile, false, false, true);
    co_await Route::Follow(Route::Window(ModalIds::PVP_ARENA_FIGHT_PLAYER_INFO, data));
}

}  // namespace Runtime
