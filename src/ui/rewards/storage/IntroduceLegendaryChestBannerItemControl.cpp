/*
 * Shows a banner with the best profit text for legendary rarity and a button that goes home and
 * opens the chest storage. Nothing happens until Initialize is called.
 */
#include "ui/rewards/storage/IntroduceLegendaryChestBannerItemControl.h"

#include "app/ui/Window.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "engine/reflect/FieldLists.h"
#include "ui/rewards/storage/RateWords.h"

namespace Runtime {

COMPONENT(IntroduceLegendaryChestBannerItemControl);

void IntroduceLegendaryChestBannerItemControl::describe(engine::Fields<IntroduceLegendaryChestBannerItemControl>& f) {
    FIELD_LIST(IntroduceLegendaryChestBannerItemControl, _profitText, _goToButton);
}

void IntroduceLegendaryChestBannerItemControl::Initialize() {
    const bool isUnlocked =
        Get<SaveLoadManager>().PlayerTrackingOperation->IsReachedWorldDataForUnlock(UnlockFeatureType::Equipments);
    object().setActive(isUnlocked);
    // The visibility is set before this, both ways, so another call after the unlocking brings the
    // banner back. While locked, text and button are left untouched.
    if (!isUnlocked) return;
    _profitText->setText(BestProfitText(RarityType::Legendary));
    UIExtensions::SetClickListener(_goToButton, [] {
        engine::run(DataUtils::OpenHomeAndOpenPopup(ModalIds::CHEST_STORAGE, make<EmptyModalData>()));
    });
}

}  // namespace Runtime
