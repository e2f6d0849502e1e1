/*
 * Shows how full the piggy bank is, sells its contents and explains it. The sales window is driven
 * by the shop timer, which reaches it through the IPiggyBankUI overrides, while the row inside it
 * listens for bank messages on its own. Nothing here keeps a count: each redraw reads the shop
 * operation of the save again, so redrawing twice does no harm. Initialize has to run on a row
 * before it hears messages or its buttons work.
 */
#include "app/launch/GameManager.h"
#include "app/ui/Window.h"
#include "core/messages/ShopMessages.h"
#include "core/tables/shop/PiggyBankConfig.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "engine/controls/Slider.h"
#include "engine/reflect/FieldLists.h"
#include "engine/tween/TweenAnimation.h"
#include "features/piggy_bank/PiggyBankUpgradeItemControl.h"
#include "gameplay/timers/shop/ShopTimers.h"
#include "shop/offers/OfferParts.h"
#include "shop/ui/StoreButton.h"

namespace Runtime {
namespace {

PlayerShopOperation& Bank() { return *Get<SaveLoadManager>().PlayerShopOperation; }

/// Sells a full bank.
struct PiggyBankModal : BaseModal<EmptyModalData>, IPiggyBankUI {
    Ref<Button> _closeButton, _infoButton;
    Ref<StoreButton> _purchaseButton;
    Ref<Text> _remainTimeText;
    Ref<PiggyBankUpgradeItemControl> _control;
    Ref<Object> _collectLook, _otherLook;

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        UIExtensions::SetClickListener(_closeButton, [] { Close(); });
        UIExtensions::SetClickListener(_infoButton, [] { OpenModal(ModalIds::PIGGY_BANK_GUIDE); });
        _control->Initialize();
        // Hands the window to the timer as an IPiggyBankUI; the overrides below are how the
        // offer's state and times reach it.
        Offer::Follow(this, Get<GameManager>().PiggyBankTimer);
        co_return;
    }

    void SetupPiggyBankVisual(bool canCollect) override {
        // The product is read from the current milestone on each call, so the button follows when
        // the bank moves on to another one.
        _purchaseButton->Sell(Bank().GetCurrentMilestoneConfig().iapProductId, {.closesWindow = true});
        _collectLook->setActive(canCollect && Bank().IsMaxCurrentPiggyGem());
        _otherLook->setActive(!canCollect);
    }

    void UpdateCurrentPiggyBankTimeToReset(double time) override { ShowTime("next_in_with_number", time); }
    void UpdateCurrentPiggyBankTimeToCollect(double time) override { ShowTime("end_in", time); }
    // The localized phrase has a slot for the formatted time, which lets each language place it
    // where it belongs.
    void ShowTime(const char* words, double time) {
        _remainTimeText->setText(formatText(Words(words), StringExtensions::GetFormatedTime(time)));
    }

    FIELDS_AND_BASE(PiggyBankModal, BaseModal, _closeButton, _infoButton, _purchaseButton, _remainTimeText, _control,
                    _collectLook, _otherLook)
};
COMPONENT(PiggyBankModal);

struct PiggyBankGuideModal : BaseModal<EmptyModalData> {
    Ref<Button> _closeButton;

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        UIExtensions::SetClickListener(_closeButton, [] { Close(); });
        SaveLoadManager& save = Get<SaveLoadManager>();
        // The save is written only when the call returns true; otherwise opening the guide writes
        // nothing.
        if (save.PlayerTrackingOperation->CheckAndCompleteSoftTutorial(TutorialSoftId::OPENED_PIGGY_BANK)) save.Save();
        co_return;
    }

    FIELDS_AND_BASE(PiggyBankGuideModal, BaseModal, _closeButton)
};
COMPONENT(PiggyBankGuideModal);

}  // namespace

// ---- The row

COMPONENT(PiggyBankUpgradeItemControl);

void PiggyBankUpgradeItemControl::describe(engine::Fields<PiggyBankUpgradeItemControl>& f) {
    FIELD_LIST(PiggyBankUpgradeItemControl, _selfControl, _gemsText, _progressSlider, _normalObjects, _fullObjects,
               _animation);
    OPTIONAL_LIST(PiggyBankUpgradeItemControl, _clickButton, _openButton);
}

void PiggyBankUpgradeItemControl::Initialize() {
    BeginLife();
    // Id 0 means that no upgrade is behind the change, so there is no flight to wait for and the
    // row redraws at once.
    Listen<UpdatePiggyBankMessage>(ShopScope{}, [this](const UpdatePiggyBankMessage& message) {
        if (message.UpgradeId == 0)
            UpdateUI();
        else
            run(UpdateAfterFlight());
    });
    if (_clickButton) UIExtensions::SetClickListener(_clickButton, [] { OpenModal(ModalIds::PIGGY_BANK_GUIDE); });
    if (_openButton) UIExtensions::SetClickListener(_openButton, [] { OpenModal(ModalIds::PIGGY_BANK); });
    UpdateUI();
}

engine::vec3 PiggyBankUpgradeItemControl::Position() const {
    // Gems fly to the guide button where the row has one, otherwise to the middle of the row's own
    // object.
    return (_clickButton ? _clickButton->object() : object()).position();
}

void PiggyBankUpgradeItemControl::Triggered(Ref<FlyIconTriggeredData>) {
    _animation->restart();
    UpdateUI();
}

// Catches up after 1.5 seconds even if no gem arrives to call Triggered. If one did arrive, this
// only sets the current values again.
Task<> PiggyBankUpgradeItemControl::UpdateAfterFlight() {
    constexpr float SECONDS = 1.5f;
    co_await Newest();
    // The wait is tied to the life of the row, so that the redraw below doesn't touch a row that
    // has gone.
    co_await engine::delay(SECONDS, Life());
    UpdateUI();
}

void PiggyBankUpgradeItemControl::UpdateUI() {
    const bool isShown = !_selfControl || Bank().ShouldDisplayCollectPiggyBank();
    object().setActive(isShown);
    // A hidden row needs no numbers; they are read afresh when a later update shows it again.
    if (!isShown) return;
    const int gems = Bank().GetCurrentPiggyBankGem(), room = Bank().GetMaxCurrentPiggyBankGemAvailable();
    const bool isFull = Bank().IsMaxCurrentPiggyGem();
    _gemsText->setText(formatText("{0}/{1}", gems, room));
    // Cast before dividing, as whole numbers would give 0 until the bank is full: 30 gems of 120
    // give 0.25.
    _progressSlider->setValue(float(gems) / float(room));
    // Only a row that hides itself leads to the guide, and only until the bank is full; the row in
    // a window with _selfControl off just shows the count.
    if (_clickButton) _clickButton->interactable = _selfControl && !isFull;
    for (const Ref<Object>& look : _normalObjects) look->setActive(!isFull);
    for (const Ref<Object>& look : _fullObjects) look->setActive(isFull);
}

}  // namespace Runtime
