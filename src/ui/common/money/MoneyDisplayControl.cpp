/*
 * Shows the player's balance of one currency, less the amount that is still on its way to the
 * counter. `_waitingValue` keeps that amount: StartWaitingParticle raises it, each landing lowers
 * it, and UpdateUI works out the text afresh from the balance every time. Messages about
 * resources, stages and a tutorial trigger the same update, so no caller has to pass a new
 * balance. A tap on the plus goes through OnClick, which picks the shop, tab or guide that suits
 * the currency.
 */
#include "ui/common/money/MoneyDisplayControl.h"

#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/AssetKeys.h"
#include "core/ids/WindowIds.h"
#include "core/messages/DataMessages.h"
#include "core/messages/EventMessages.h"
#include "core/messages/GameplayMessages.h"
#include "core/messages/QuestMessages.h"
#include "core/messages/SceneMessages.h"
#include "core/messages/Scopes.h"
#include "core/messages/WindowMessages.h"
#include "core/types/TypeExtensions.h"
#include "core/util/CurrentStage.h"
#include "core/util/StringExtensions.h"
#include "core/util/UIExtensions.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/operations/event_offer/PlayerEventOfferOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/graphics/Text.h"
#include "engine/reflect/FieldLists.h"
#include "engine/tween/TweenAnimation.h"
#include "events/mini_events/ui/MiniEventWindowData.h"
#include "gameplay/stage/GameplayManager.h"
#include "ui/common/Lessons.h"
#include "ui/routes/MoneyGuideModalData.h"

namespace Runtime {

COMPONENT(MoneyDisplayControl);

void MoneyDisplayControl::describe(engine::Fields<MoneyDisplayControl>& f) {
    f.base<CurrencyParticleTarget>();
    // Fields in the second list may be missing from a template, so code that uses them must test
    // for null.
    FIELD_LIST(MoneyDisplayControl, _moneyType, _priority, _valueText, _iconImage, _notLoadUiIcon, _showForAll,
               _unlockFeatureType, onFinished)
    OPTIONAL_LIST(MoneyDisplayControl, _bonusAnimation, _bonusButton, _bonusIcon)
}

Runtime::MoneyType MoneyDisplayControl::MoneyType() const {
    using enum Runtime::MoneyType;
    // A currency set by InitMoneyType wins and is taken as it is. Only the template's Gold turns
    // into GoldWorldEvent in an event world, and as this is worked out at each call, the answer
    // can change with the stage.
    if (_overrideMoneyType != None) return _overrideMoneyType;
    return _moneyType == Gold && CurrentStage::IsEventWorld() ? GoldWorldEvent : _moneyType;
}

engine::Ref<engine::Object> MoneyDisplayControl::TargetTransform() const { return &_iconImage->object(); }

void MoneyDisplayControl::InitMoneyType(Runtime::MoneyType moneyType) {
    // Both the number and the picture depend on the currency, so both are renewed. Passing None
    // brings the template's currency back.
    _overrideMoneyType = moneyType;
    UpdateUI();
    LoadIcon();
}

void MoneyDisplayControl::onStart() {
    // With `_showForAll` no listener is set here, which leaves the button to the template.
    if (_bonusButton && !_showForAll) UIExtensions::SetClickListener(_bonusButton, [this] { OnClick(); });
    _subscriptions += WorldMessenger::Subscribe<CompleteTutorialMessage>(
        TutorialScope{}, [this](const CompleteTutorialMessage& message) {
            // ShowPlus asks whether this lesson is done, so the plus can appear as soon as it
            // ends.
            if (message.TutorialId == TutorialId::INTRODUCE_BUY_GOLD) UpdateUI();
        });
    _subscriptions +=
        WorldMessenger::Subscribe<UpdatedResourceMessage>(DataScope{}, [this](const UpdatedResourceMessage& message) {
            // The currency is compared when the message arrives, so the subscription stays right
            // after InitMoneyType or a change of world.
            if (message.ResourceId == ResourceId(MoneyType())) UpdateUI();
        });
    // A new stage sets the gold without a word, and that of another world may be another.
    _subscriptions += WorldMessenger::Subscribe<FinishedPrepareStageMessage>(GameplayScope{}, [this] { onEnable(); });
    UpdateUI();  // something may have come since it was created, a frame ago
}

void MoneyDisplayControl::onEnable() {
    UpdateUI();
    LoadIcon();
}

void MoneyDisplayControl::LoadIcon() {
    if (!_notLoadUiIcon && MoneyType() != Runtime::MoneyType::None)
        _icon.Show(_iconImage, UISpriteKeys::GetSpriteMoney(MoneyType()), destroyToken());
}

void MoneyDisplayControl::UpdateUI() {
    const engine::Ref<PlayerResourceOperation> purse = Get<SaveLoadManager>().PlayerResourceOperation;
    // Without a currency or a loaded purse the text stays as it was, until a later update finds
    // both.
    if (MoneyType() == Runtime::MoneyType::None || !purse) return;
    if (_bonusIcon) ShowPlus();
    // What is still flying may have been spent.
    const engine::BigInt landed = purse->GetResource(MoneyType()) - _waitingValue;
    // With 100 owned and 30 flying this shows 70. If 90 are then spent, 10 - 30 would give -20,
    // and 0 is shown.
    _valueText->setText(NumberExtensions::GetFormatNumber(std::max(landed, engine::BigInt(0))));
}

void MoneyDisplayControl::ShowPlus() {
    const SaveLoadManager& saves = Get<SaveLoadManager>();
    const bool isOffered = saves.PlayerEventOfferOperation->IsInEvent() || IsLessonDone(TutorialId::INTRODUCE_BUY_GOLD);
    _bonusIcon->setActive(isOffered);
    // The button goes deaf together with the hidden plus; otherwise the empty spot could still be
    // tapped.
    if (_bonusButton) _bonusButton->interactable = isOffered;
}

void MoneyDisplayControl::CheckDisplay() {
    const SaveLoadManager& saves = Get<SaveLoadManager>();
    // One of the three is enough: some of the currency, no feature to wait for, or a feature whose
    // world has been reached. AllMoneyDisplayPanel asks anew at each opening, so a currency gained
    // since then turns up.
    object().setActive(saves.PlayerResourceOperation->GetResource(MoneyType()) > 0 ||
                       _unlockFeatureType == UnlockFeatureType::None ||
                       saves.PlayerTrackingOperation->IsReachedWorldDataForUnlock(_unlockFeatureType));
}

void MoneyDisplayControl::OnClick() {
    const Runtime::MoneyType money = MoneyType();
    // During an event offer only gems and ad skips have a shop of their own to go to; other
    // currencies fall through to the guide below. Mini event currencies are looked at only outside
    // an offer.
    if (Get<GameplayManager>().IsInEventOffer()) {
        if (money == Runtime::MoneyType::Gem)
            return WorldMessenger::Publish(UIScope{},
                                           GameSceneChangedMessage{GameSceneType::EventOfferShopFocusGem, true});
        if (money == Runtime::MoneyType::SkipAds)
            return WorldMessenger::Publish(UIScope{},
                                           GameSceneChangedMessage{GameSceneType::EventOfferShopFocusSkipAds, true});
    } else if (MoneyTypeExtensions::IsBoatBreakerPlayCurrency(money) ||
               MoneyTypeExtensions::IsEasterEggPlayCurrency(money) ||
               MoneyTypeExtensions::IsSlotMachinePlayCurrency(money)) {
        // These currencies are answered by a change to the reward tab, without a modal.
        return WorldMessenger::Publish(MiniEventScope{},
                                       ChangeTabUIMiniEventMessage{MiniEventUIConstants::REWARD_TAB_INDEX});
    }
    WorldMessenger::Publish(UIScope{},
                            ShowModalMessage(ModalIds::MONEY_GUIDE, engine::make<MoneyGuideModalData>(money)));
}

void MoneyDisplayControl::StartWaitingParticle(const engine::BigInt& value) {
    // Amounts add up, so flights may overlap. KeptSecret passes a negative amount to take its own
    // back.
    _waitingValue += value;
    UpdateUI();
}

void MoneyDisplayControl::TriggerWhenAnyParticleFinished(const engine::BigInt& bonusValue) {
    Bounce();
    // The share is now no longer held back, so the next line shows a number higher by that much,
    // unless the balance is too small to cover what still flies.
    _waitingValue -= bonusValue;
    UpdateUI();
}

void MoneyDisplayControl::TriggerWhenLastParticleFinished() {
    // The waiting value isn't touched here, because each share was already taken off at its own
    // landing.
    Bounce();
    onFinished();
}

void MoneyDisplayControl::Bounce() {
    // Restarting lets icons that land in quick succession each set off the animation from its
    // beginning.
    if (_bonusAnimation) _bonusAnimation->restart();
}

}  // namespace Runtime
