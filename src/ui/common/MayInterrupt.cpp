/*
 * Combines window, input, purchase and reload state into two answers; IsPlayerFree adds its own
 * conditions to MayInterrupt.
 */
#include "ui/common/MayInterrupt.h"

#include "app/ui/BaseModal.h"
#include "app/ui/UIManager.h"
#include "app/world/InputManager.h"
#include "core/Get.h"
#include "shop/ads/IAAManager.h"
#include "shop/purchase/Checkout.h"
#include "tutorial/TutorialManager.h"
#include "ui/save/GameReload.h"

namespace Runtime {

bool MayInterrupt() {
    const UIManager& windows = Get<UIManager>();
    const engine::Ref<BaseModal<>> top = windows.CurrentModal();
    // A top window that ignores the back key counts as play in progress.
    const bool isPlaying = windows.RestrictBySpecial() || (top && top->IgnoredBackKey());
    return !isPlaying && !windows.IsTransitioning() && !windows.MustNotBeCovered() && !Get<InputManager>().IsInUse() &&
           !Checkout::IsBusy() && !GameReload::IsUnderWay();
}

bool IsPlayerFree(const engine::Modal* in) {
    const UIManager& windows = Get<UIManager>();
    // With the default null this demands that no modal is open; otherwise the given one must be on
    // top.
    return windows.CurrentModal().raw() == in && !windows.IsCovered() && !Get<TutorialManager>().IsShowing() &&
           !Get<IAAManager>().IsShowingRewardedAd() && MayInterrupt();
}

}  // namespace Runtime
