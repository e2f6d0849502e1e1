/*
 * Opens the arena's profile window, puts the ticket price on fight buttons, ties a window to the
 * arena's timer and writes its countdown texts, so that the arena's windows do these things alike.
 */
#include "pvp/ui/ArenaWindow.h"

#include "app/launch/GameManager.h"
#include "core/util/StringExtensions.h"

namespace Runtime {

void OpenProfile(Ref<PVPPlayer> player, bool isForFight, bool fromRevenge) {
    OpenModal(ModalIds::PVP_ARENA_FIGHT_PLAYER_INFO,
              make<PVPArenaPlayerInfoModalData>(Arena().GetMyCurrentPlayer(), player, isForFight, fromRevenge, false));
}

void OfferFight(PriceButton& button, std::function<void()> onTicket) {
    button.SetPrice({MoneyType::PVPTicker, 1});
    button.OnCanPay(std::move(onTicket));
}

void FollowArenaTimer(WindowLife& window, Ref<IPVPArenaUI> listener) {
    const Ref<PVPArenaTimer> timer = Get<GameManager>().PVPArenaTimer;
    // The closing step holds its own references to the timer and the listener, so it can still
    // unregister after this call has returned.
    window.WhenClosed([timer, listener] { timer->UnregisterUI(listener); });
    timer->RegisterUI(listener);
}

// Time that has run out is held at zero, so -3 seconds is written like 0 seconds.
std::string ArenaCountdown(const char* key, double secondsLeft) {
    return formatText(Words(key),
                      InColor("countdown-light", StringExtensions::GetFormatedTime(std::max(secondsLeft, 0.0))));
}

}  // namespace Runtime
