/*
 * Offers the current candidates side by side and lets the player exchange them, free or for an ad.
 * Each item draws the candidate of its tier with a card and invite buttons, and its info button
 * opens the window for that one helper. Invitations don't report back to this window; it learns of
 * them from the timer through ShowPhase and closes. The reset buttons depend on time and are
 * therefore checked again every second, apart from the candidates, which are redrawn only at the
 * start and after a reset.
 */
#include "app/ui/Window.h"
#include "core/tables/characters/DummyHelperConfig.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/operations/features/PlayerHelperOperation.h"
#include "features/helper/HelperCard.h"
#include "features/helper/HelperPhase.h"
#include "features/helper/InviteHelperModalData.h"
#include "gameplay/stage/GameplayManager.h"
#include "shop/ads/IAAManager.h"

namespace Runtime {
namespace {

struct InviteHelperSelectionItem : engine::Component {
    int32_t _tierId = 0;
    Ref<HelperCard> _card;
    Ref<InviteButtons> _inviteButtons;
    Ref<Button> _infoButton;

    // Can be called again after each reset. A tier without a candidate hides its item and leaves
    // the rest untouched; a later call with a candidate brings it back.
    void Initialize() {
        const DummyHelperConfigItem* candidate = Helpers().TryGetHelperConfigItem(_tierId);
        object().setActive(candidate != nullptr);
        if (!candidate) return;
        _card->Show(*candidate);
        // Here a failed ad only gives a toast, and the window stays open for another choice.
        _inviteButtons->Offer(_tierId, [] { ShowToast(Words("failed_load_ads")); });
        UIExtensions::SetClickListener(
            _infoButton, [this] { OpenModal(ModalIds::INVITE_HELPER, make<InviteHelperModalData>(_tierId, true)); });
    }

    FIELDS(InviteHelperSelectionItem, _tierId, _card, _inviteButtons, _infoButton)
};
COMPONENT(InviteHelperSelectionItem);

/// Three candidates, and three others for free now and then, or for an ad.
struct InviteHelperSelectionModal : BaseModal<EmptyModalData>, HelperPhaseListener {
    std::vector<Ref<InviteHelperSelectionItem>> _items;
    Ref<AbstractCommonButton> _freeResetButton, _adsResetButton, _disabledResetButton;
    Ref<Countdown> _cooldown;
    Ref<Button> _closeButton;

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        UIExtensions::SetClickListener(_closeButton, [] { Close(); });
        _freeResetButton->SetClickListener([this] { OnFreeReset(); });
        _adsResetButton->SetClickListener([this] { OnAdsReset(); });
        // Stands in when no reset is possible, so it never takes a tap.
        _disabledResetButton->SetInteractable(false);
        SaveLoadManager& save = Get<SaveLoadManager>();
        if (save.PlayerTrackingOperation->CheckAndCompleteSoftTutorial(TutorialSoftId::INTRODUCE_INVITE_HELPER))
            save.Save();
        co_await Get<DataConfigManager>().Load<DummyHelperConfig>();
        // Done before the first drawing, so that no card shows a candidate that is about to be
        // replaced. It is saved only if something was regenerated.
        if (Helpers().CheckAndRegenerateHelper()) save.Save();
        UpdateUI();
        // Not awaited: the loop has no end of its own, and the registration below would never be
        // reached.
        run(FollowResets());
        Get<GameplayManager>().InviteHelperTimer()->RegisterUI(this);
        WhenClosed([this] { Get<GameplayManager>().InviteHelperTimer()->UnregisterUI(this); });
    }

    /// One was invited, here or in the window above, or a clock that ran ahead is right again.
    void ShowPhase(HelperPhase phase) override {
        if (phase != HelperPhase::Available) CloseOnceOpen(false);
    }
    void ShowTimeLeft(double) override {}

    void UpdateUI() {
        ShowCandidates();
        UpdateResetButtons();
    }

    void ShowCandidates() {
        for (const Ref<InviteHelperSelectionItem>& item : _items) item->Initialize();
    }

    Task<> FollowResets() {
        // Waits first and updates after it, since UpdateUI has just set the buttons. The token is
        // taken once and handed to each delay, which ties the loop to this life of the window.
        for (const engine::Token life = Life();; UpdateResetButtons()) co_await engine::delay(1, life);
    }

    void UpdateResetButtons() {
        // Free goes before the ad, and exactly one of the three buttons is visible: if both resets
        // are possible, only the free one shows.
        const bool isFree = Helpers().CanResetFree(), isForAd = !isFree && Helpers().CanResetWatchAds();
        _freeResetButton->object().setActive(isFree);
        _adsResetButton->object().setActive(isForAd);
        _disabledResetButton->object().setActive(!isFree && !isForAd);
        // Given a function instead of a number, so the countdown can ask for the current rest.
        _cooldown->Show([] { return Helpers().RemainTimeToWatchAdsReset(); });
    }

    // Static, because after an ad it may run when the window is already closed.
    static void Reset(bool isFree) {
        Helpers().ResetHelpersOptions(isFree);
        Get<SaveLoadManager>().Save();
    }

    void OnFreeReset() {
        // Checked at the tap, as the button may be up to a second behind and stays visible right
        // after a reset.
        if (!Helpers().CanResetFree()) return;
        Reset(true);
        ShowCandidates();  // the button for an ad follows with the next second, not under a second tap
    }

    void OnAdsReset() {
        if (!Helpers().CanResetWatchAds()) return;
        // The reset stands outside IfStillOpen, so a watched ad counts even if the window has
        // closed. It comes before the redraw, which then finds the new candidates.
        Get<IAAManager>().WatchFor(RewardAdsType::ResetHelper, [show = IfStillOpen([this] { UpdateUI(); })](auto&) {
            Reset(false);
            show();
        });
    }

    FIELDS_AND_BASE(InviteHelperSelectionModal, BaseModal, _items, _freeResetButton, _adsResetButton,
                    _disabledResetButton, _cooldown, _closeButton)
};
COMPONENT(InviteHelperSelectionModal);

}  // namespace
}  // namespace Runtime
