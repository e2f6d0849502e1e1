/*
 * Puts the helper's button on the home screen and turns the reports of the helper's timer into
 * what it shows. Follow ties it to that timer; EnableInviteHelper and DisableInviteHelper set
 * _isTriggered, and ShowPhase sets _isAvailableToInvite. OnClick reads these two flags to choose
 * what opens.
 */
#include "app/ui/Window.h"
#include "core/util/Constants.h"
#include "features/helper/HelperPhase.h"
#include "features/helper/InviteHelperModalData.h"
#include "gameplay/stage/GameplayManager.h"
#include "ui/home/buttons/HomeButtonControl.h"

namespace Runtime {
namespace {

/// The way to the helper: a mark while there is something to decide, else the time that is left.
struct InviteHelperItemControl : HomeButtonControl, HelperPhaseListener {
    Ref<Object> _activeObject, _inactiveObject, _badge;
    Ref<Image> _durationImage;

    bool _isTriggered = false, _isAvailableToInvite = false;

    std::string Window() const override { return ModalIds::INVITE_HELPER_SELECTION; }

    void SetUp() override {
        // The message takes the same path as a tap, so the checks in OnClick hold for it too.
        On<OpenInviteHelperModalMessage>(UIScope{}, [this] { OnClick(); });
        Follow(this, [] { return Get<GameplayManager>().InviteHelperTimer(); });
    }

    void OnClick() override {
        if (!_isTriggered) return Warn(LocalizationManager::GetLocalize("not_open"));
        if (_isAvailableToInvite) return Open(Window());
        Open(ModalIds::INVITE_HELPER, make<InviteHelperModalData>(0, false));
    }

    // The assignment inside the call keeps the flag and the visibility in step.
    void EnableInviteHelper() override { Show(_isTriggered = true); }
    void DisableInviteHelper() override { Show(_isTriggered = false); }

    void ShowPhase(HelperPhase phase) override {
        _isAvailableToInvite = phase == HelperPhase::Available;
        // While Asking, mark and time are shown together. Available shows the mark without the
        // time, Working and Waiting the time without the mark.
        _badge->setActive(_isAvailableToInvite || phase == HelperPhase::Asking);
        _durationImage->object().setActive(!_isAvailableToInvite);
        _activeObject->setActive(phase == HelperPhase::Working);
        _inactiveObject->setActive(phase != HelperPhase::Working);
        // A phase other than Working or Waiting keeps the colour that was set last.
        if (phase == HelperPhase::Working) _durationImage->setColour(StringExtensions::GetColor("countdown"));
        if (phase == HelperPhase::Waiting) _durationImage->setColour(StringExtensions::GetColor(Constants::RED_COLOR));
    }

    void ShowTimeLeft(double seconds) override { ShowTime(seconds); }

    FIELDS_AND_BASE(InviteHelperItemControl, HomeButtonControl, _activeObject, _inactiveObject, _badge, _durationImage)
};
COMPONENT(InviteHelperItemControl);

}  // namespace
}  // namespace Runtime
