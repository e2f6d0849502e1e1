/*
 * Shows the rating window and keeps account of it in the saved data. Opening it marks the rating
 * popup as displayed; the rating button completes a soft tutorial step, while the close button
 * only closes.
 */
#include "app/ui/BaseModal.h"
#include "app/ui/CommonButton.h"
#include "core/Get.h"
#include "data/operations/PlayerSettingsOperation.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/save/SaveLoadManager.h"

namespace Runtime {
namespace {

/// Asks the player what the game is worth, at most once a day and never again after an answer.
class RatingModal : public BaseModal<EmptyModalData> {
public:
    FIELDS_AND_BASE(RatingModal, BaseModal<>, _ratingButton, _closeButton)

protected:
    engine::Task<> BaseInitialize(engine::Ref<EmptyModalData>) override {
        _ratingButton->SetClickListener(OnRate);
        UIExtensions::SetClickListener(_closeButton, [] { Close(); });
        PlayerSettingsOperation& settings = *Get<SaveLoadManager>().PlayerSettingsOperation;
        // Marked on opening, not on an answer, so a window closed without rating counts as well.
        // The mark is saved at once.
        if (settings.ShouldDailyDisplay(DailyDisplayPopupType::Rating)) {
            settings.SetDisplayPopup(DailyDisplayPopupType::Rating);
            settings.SaveData();
        }
        return {};
    }

private:
    static void OnRate() {
        SaveLoadManager& manager = Get<SaveLoadManager>();
        // Saves only when the check reports true; the window closes either way.
        if (manager.PlayerTrackingOperation->CheckAndCompleteSoftTutorial(TutorialSoftId::OPENED_RATING))
            manager.Save(false, false);
        Close();
    }

    engine::Ref<AbstractCommonButton> _ratingButton;
    engine::Ref<engine::Button> _closeButton;
};
COMPONENT(RatingModal);

}  // namespace
}  // namespace Runtime
