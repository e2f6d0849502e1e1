#include "ui/common/MayInterrupt.h"

#include "app/ui/BaseModal.h"
#include "app/ui/UIManager.h"
#include "core/Get.h"
#include "core/ids/WindowIds.h"
#include "shop/purchase/Checkout.h"

namespace Runtime {

bool MayInterrupt() {
    const UIManager& windows = Get<UIManager>();
    for (const char* window :
         {ModalIds::CONFIRM_ACTION, ModalIds::CONFIRM_ACTION_CUSTOM, ModalIds::CONFIRM_ACTION_CUSTOM_2,
          ModalIds::SAVE_LOAD_DIFFERENCE_DEVICE_WARNING, ModalIds::RECEIVED_ITEMS, ModalIds::GACHA_PRESENTING,
          ModalIds::GIFT_CODE, ModalIds::EDIT_USER_NAME})
        if (windows.FindModal(window)) return false;
    const engine::Ref<BaseModal<>> top = windows.CurrentModal();
    const bool isPlaying = windows.RestrictBySpecial() || (top && top->IgnoredBackKey());
    return !isPlaying && !windows.IsTransitioning() && !Checkout::IsBusy();
}

}  // namespace Runtime
