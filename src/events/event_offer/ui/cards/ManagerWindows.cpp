// The managers of the event map: all of them, one with its level-up, and the stall that one could run.
#include "core/messages/WindowMessages.h"
#include "core/util/EventExtensions.h"
#include "data/documents/PlayerEventOfferData.h"
#include "events/event_offer/ui/EventWindow.h"
#include "events/event_offer/ui/cards/EventOfferCards.h"
#include "events/event_offer/ui/packs/PackBanner.h"
#include "tutorial/TutorialManager.h"

namespace Runtime {

struct EventOffersManagersModal : BaseModal<EmptyModalData> {
    Ref<ControlContainer> _container;

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        for (const auto& manager : EventTables().managers.cards) {
            // No progress is asked for, so managers the player lacks appear grey and locked. The
            // last flag makes each card define its button for the tutorial.
            const Args args{make<EventOfferCardData>(manager.id, false, true)};
            co_await _container->show({ControlIds::EVENT_OFFER_CHARACTER_BIG, false}, args);
        }
    }

    void DidPushEnter(Args args) override {
        BaseModal::DidPushEnter(args);
        // Published after the base class has handled the entering, so whoever listens finds the
        // window already pushed.
        WorldMessenger::Publish(UIScope{}, OpenEventOfferManagerModalMessage{});
    }

    FIELDS_AND_BASE(EventOffersManagersModal, BaseModal, _container)
};
COMPONENT(EventOffersManagersModal);

// Shows one manager and levels it up. SetupUI fills what stays the same at any level, UpdateUI
// what depends on the ladder or the purse, and the latter runs again on changes of either.
struct EventOffersCharacterUpgradeModal : BaseModal<EventOffersCharacterUpgradeModalData> {
    Ref<Button> _closeButton, _infoButton, _upgradeButton;
    Ref<EventOffersManagerItemControl> _itemControl;
    Ref<EventOffersPackBannerItemControl> _packBanner;
    Ref<Text> _titleText, _descriptionText, _buffText, _maxLevelText, _maxMultiplierText;
    Ref<LevelStepView> _step;
    Ref<LevelCostView> _cost;
    Ref<Object> _costBlock, _lockedHint;
    int _managerId = 0;
    bool _isHandedOver = false;  ///< the map is about to close it

    Task<> BaseInitialize(Ref<EventOffersCharacterUpgradeModalData> data) override {
        _managerId = data->cardId;
        // Reset together with the id, so that a window initialized again accepts an upgrade once
        // more.
        _isHandedOver = false;
        const ResourceId card = EventMap::CardOf(_managerId, true);
        UIExtensions::SetClickListener(_closeButton, [this] { CloseOnceOpen(); });
        UIExtensions::SetClickListener(_infoButton, [card] {
            OpenModal(ModalIds::EVENT_OFFER_MANAGER_LEVEL_MULTIPLIER, make<EventOfferCardModalData>(card));
        });
        UIExtensions::SetClickListener(_upgradeButton, [this] { OnClickUpgrade(); });
        Get<TutorialManager>().DefineButton(TutorialKey::EVENT_OFFER_MANAGER_UPGRADE_BUTTON,
                                            _upgradeButton->get<engine::Rect>());
        // Both resources are watched because the cost view sets what the player has against what
        // is needed, for cards and for currency.
        EventMap::OnChange(*this, card, [this] { UpdateUI(); });
        EventMap::OnChange(*this, MoneyType::EventCurrency, [this] { UpdateUI(); });
        // Needs _managerId, and runs before the first wait below, so the texts are in place while
        // the card and the banner are still being shown.
        SetupUI();
        UpdateUI();
        co_await _itemControl->Show(_managerId);
        co_await _packBanner->Initialize(_managerId);
    }

    void DidPushEnter(Args args) override {
        BaseModal::DidPushEnter(args);
        WorldMessenger::Publish(UIScope{}, OpenEventOfferManagerItemModalMessage{});
    }

    void SetupUI() {
        const EventsOfferManagersCardConfigItem& row = EventTables().Manager(_managerId);
        const LevelLadder ladder = RunningEvent().ManagerLadder(_managerId);
        const int character = EventMap::CharacterOf(_managerId);
        _titleText->setText(Words(LocalizeKeys::GetCharacterName(character)));
        _descriptionText->setText(Words(LocalizeKeys::GetCharacterDescription(character)));
        _buffText->setText(EventOfferCardBuffTypeExtensions::GetBuffTypeDescription(row.type, row.buffProfitTargetId,
                                                                                    RunningEvent().VisualId()));
        _maxLevelText->setText(InColor("hint", Words("max")) + " " + LevelText(ladder.MaxLevel()));
        // Reads the factor of the last step, so the player sees the final gain whatever the
        // present level is.
        _maxMultiplierText->setText(EventMap::Times(ladder.At(ladder.MaxLevel()).multiplier));
    }

    void UpdateUI() {
        const LevelLadder ladder = RunningEvent().ManagerLadder(_managerId);
        // There are three states: owned below the top shows the cost, owned at the top shows
        // neither block, and not owned shows the hint alone.
        _costBlock->setActive(ladder.IsOwned() && !ladder.IsAtTop());
        _lockedHint->setActive(!ladder.IsOwned());
        _cost->Show(ladder, Life());
        // One who is still to be found begins at level 1.
        _step->ShowNext(ladder.IsOwned() ? ladder : LevelLadder(ladder.Card(), ladder.Steps(), 1, 0));
    }

    void OnClickUpgrade() {
        // Taken before the level-up, so Next() further down is the step just reached. Going from
        // level 3 to 4, the boost shows the factor of 4.
        const LevelLadder ladder = RunningEvent().ManagerLadder(_managerId);
        if (_isHandedOver || !ladder.IsOwned() || ladder.IsAtTop()) return;
        // The level-up is tried first and its refusal is the test. Since a missing manager and the
        // top level are ruled out above, a refusal leads to the window for buying what is missing.
        if (!RunningEvent().LevelUpManager(_managerId))
            return OpenModal(ModalIds::EVENT_OFFER_BUY_MISSING, make<EventOfferCardModalData>(ladder.Card()));
        // Set after the level-up has succeeded and before the boost is shown. Further taps are
        // then ignored until the window closes, so one visit cannot pay for two levels.
        _isHandedOver = true;
        EventMap::Save();
        const EventsOfferManagersCardConfigItem& row = EventTables().Manager(_managerId);
        const bool isForOneStall = row.type == EventOfferCardBuffType::BonusProfitStation;
        // An empty list stands for a buff that is not tied to one stall. Otherwise the list holds
        // just the manager's own stall.
        EventMap::ShowBoost(ladder.Next().multiplier,
                            isForOneStall ? std::vector<int>{row.buffProfitTargetId} : std::vector<int>{});
    }

    FIELDS_AND_BASE(EventOffersCharacterUpgradeModal, BaseModal, _closeButton, _infoButton, _upgradeButton,
                    _itemControl, _packBanner, _titleText, _descriptionText, _buffText, _maxLevelText,
                    _maxMultiplierText, _step, _cost, _costBlock, _lockedHint)
};
COMPONENT(EventOffersCharacterUpgradeModal);

// Lets a manager run a stall for gold. Two conditions are kept apart: without the level the player
// is sent to the level-up, and without the gold the automate button is shown but cannot be used.
struct EventOffersAutomateModal : BaseModal<EventOffersAutomateModalData> {
    Ref<Button> _closeButton, _redirectButton;
    Ref<AbstractCommonButton> _automateButton;
    Ref<EventOffersManagerItemControl> _itemControl;
    Ref<Text> _currentLevelText, _automatePriceText, _requiredUpgradeText;
    int _managerId = 0;

    // Looks the row up by _managerId at each call, so the helpers below give the right answer only
    // after BaseInitialize has set the id.
    const EventsOfferManagersCardConfigItem& Row() const { return EventTables().Manager(_managerId); }
    const BigInt& Price() const { return Row().GetAutomateLevel().autoClaimPriceBigInt; }
    bool CanPay() const { return EventMap::Purse().IsEnoughResource(MoneyType::GoldEventOffer, Price()); }
    bool HasLevel() const {
        const LevelLadder ladder = RunningEvent().ManagerLadder(_managerId);
        // Any level from the required one upwards will do: with 5 required, 5 and 8 pass and 4
        // does not. Ownership is asked separately.
        return ladder.IsOwned() && ladder.Level() >= Row().GetAutomateLevel().level;
    }

    Task<> BaseInitialize(Ref<EventOffersAutomateModalData> data) override {
        _managerId = data->managerId;
        UIExtensions::SetClickListener(_closeButton, [this] { CloseOnceOpen(); });
        UIExtensions::SetClickListener(_redirectButton, [id = _managerId] { return DataUtils::OpenEventManager(id); });
        _automateButton->SetClickListener([this] { OnAutomate(); });
        EventMap::OnChange(*this, EventMap::CardOf(_managerId, true), [this] { UpdateUI(); });
        EventMap::OnChange(*this, MoneyType::GoldEventOffer, [this] { UpdateUI(); });
        UpdateUI();
        co_await _itemControl->Show(_managerId);
    }

    void UpdateUI() {
        // Uses the buff target as a stall id, so this window is meant for managers whose buff
        // belongs to one stall.
        const auto stall = RunningEvent().TryGetPlayerStallData(Row().buffProfitTargetId);
        if (stall && stall->IsAutomated) return CloseOnceOpen();  // by a pack, which the store may deliver late
        const int needed = Row().GetAutomateLevel().level;
        const LevelLadder ladder = RunningEvent().ManagerLadder(_managerId);
        _automatePriceText->setText(NumberExtensions::GetFormatNumber(Price()));
        _requiredUpgradeText->setText(formatText(Words("upgrade_to_level"), needed));
        _currentLevelText->setText(
            "\"" + ResourceInfo::Name(ladder.Card()) + "\" " +
            formatText(Words("level_with_value"), EventMap::Requirement(ladder.Level(), needed)));
        _redirectButton->object().setActive(!HasLevel());
        _automateButton->object().setActive(HasLevel());
        _automateButton->SetInteractable(CanPay(), !CanPay());
    }

    void OnAutomate() {
        const int stallId = Row().buffProfitTargetId;
        const auto stall = RunningEvent().TryGetPlayerStallData(stallId);
        // A manager can be at the required level before the stall exists, so the player is told
        // why nothing happens.
        if (!stall) return ShowToast(Words("event_automate_no_stall"));
        // Repeats what the buttons show, because the level, the gold or the stall may have changed
        // since they were last updated.
        if (stall->IsAutomated || !HasLevel() || !CanPay()) return;
        EventMap::Purse().RemoveResource(MoneyType::GoldEventOffer, Price(), ResourceSpendSourceType::None);
        Get<GameplayManager>().AutomateStallEventOffer(stallId);
        // Saved after both the payment and the automation, so that the two are stored together and
        // neither without the other.
        EventMap::Save();
        WorldMessenger::Publish(EventOfferScope{}, EventOfferTriggerTutAutomateMessage{_managerId});
    }

    FIELDS_AND_BASE(EventOffersAutomateModal, BaseModal, _closeButton, _redirectButton, _automateButton, _itemControl,
                    _currentLevelText, _automatePriceText, _requiredUpgradeText)
};
COMPONENT(EventOffersAutomateModal);

}  // namespace Runtime
