// The renovations of the event's stalls, and what a stall earns.
#include <cmath>

#include "core/util/EventExtensions.h"
#include "core/util/MathHelper.h"
#include "data/documents/PlayerEventOfferData.h"
#include "events/event_offer/ui/EventWindow.h"
#include "events/event_offer/ui/cards/EventOfferCards.h"
#include "ui/common/ItemFace.h"

namespace Runtime {

/// `<stall-figures/>`: hidden while the player has no such stall.
struct EventStallFigures : BaseWidget {
    Ref<Text> _profitPerSecondText, _profitText, _timeProduceText;
    Ref<Object> _automatedObject, _manualObject;

    // May be called repeatedly, as the renovation row does at each update. BeginLife therefore
    // comes before the listener is registered. The direct Fill spares the player an empty second
    // before the first tick.
    void Show(int stallId) {
        BeginLife();
        Listen<TickSecondMessage>(DataScope{}, [this, stallId] { Fill(stallId); });  // boosts and packs come and go
        Fill(stallId);
    }

    void Fill(int stallId) {
        const auto stall = RunningEvent().TryGetPlayerStallData(stallId);
        // Past the return below, the stall exists and its time is above zero. The division by
        // ProduceTime further down relies on that. As the ticks go on while hidden, the figures
        // appear by themselves once there is a stall.
        object().setActive(stall && stall->ProduceTime > 0);
        if (!object().active()) return;
        // The stall's own gain, bonus included, is multiplied by the factor for all stalls. Both
        // texts below start from this product, so they agree with each other.
        const BigInt profit = MathHelper::Multiply(stall->GetGoldGainIncludeBonusProfit(),
                                                   Get<GameplayManager>().GetGlobalMultiplierProfitEventOffer());
        _profitText->setText(NumberExtensions::GetFormatNumber(profit));
        // A profit of 500 every 2.5 seconds is 500 times 0.4, shown as 200/s.
        _profitPerSecondText->setText(
            NumberExtensions::GetFormatNumber(MathHelper::Multiply(profit, 1 / stall->ProduceTime)) + "/s");
        // Rounded to two decimals before formatting: 1.237 seconds become 124 / 100 and read 1.24.
        _timeProduceText->setText(formatText(Words("time_seconds"),
                                             formatText("{0:0.##}", std::nearbyint(stall->ProduceTime * 100.0) / 100)));
        _automatedObject->setActive(stall->IsAutomated);
        _manualObject->setActive(!stall->IsAutomated);
    }

    FIELDS_AND_BASE(EventStallFigures, BaseWidget, _profitPerSecondText, _profitText, _timeProduceText,
                    _automatedObject, _manualObject)
};
COMPONENT(EventStallFigures);

// One row of the list of renovations: the card, the stall's figures, its manager and the way to
// the next level. The nested card follows its own changes; the rest is refreshed by UpdateUI.
struct EventOfferRenovateItemControl : DataControl<EventOfferCardData> {
    Ref<EventOfferRenovateSimpleItemControl> _itemControl;
    Ref<EventOffersManagerItemControl> _managerItemControl;
    Ref<EventStallFigures> _figures;
    Ref<LevelCostView> _cost;
    Ref<Text> _titleText, _currentMultiplierText, _maxText;
    Ref<Image> _stationImage;
    Ref<Button> _infoButton, _multiplierButton, _renovateButton;
    Ref<Object> _ownedLook, _lockedLook, _maxedObject, _canRenovateMark;
    LoadedIcon _station;
    int _stallId = 0;

    Task<> BaseInitialize(Ref<EventOfferCardData> data) override {
        _stallId = data->id;
        const ResourceId card = EventMap::CardOf(_stallId, false);
        // Builds a listener and does not open anything itself. Card and window id are captured by
        // value, since the tap comes long after this method has ended.
        const auto opens = [card](const char* window) {
            return [card, window] { OpenModal(window, make<EventOfferCardModalData>(card)); };
        };
        UIExtensions::SetClickListener(_infoButton, opens(ModalIds::EVENT_OFFER_PROFIT_DETAIL));
        UIExtensions::SetClickListener(_multiplierButton, opens(ModalIds::EVENT_OFFER_RENOVATE_LEVEL_MULTIPLIER));
        // The window is chosen at the tap, not here, because cards and currency may change in
        // between. Hence the listener from opens is called on the spot by the final brackets.
        UIExtensions::SetClickListener(_renovateButton, [card, opens] {
            opens(EventMap::LadderOf(card).CanLevelUp() ? ModalIds::EVENT_OFFER_RENOVATE_CONFIRM
                                                        : ModalIds::EVENT_OFFER_BUY_MISSING)();
        });
        EventMap::OnChange(*this, card, [this] { UpdateUI(); });
        EventMap::OnChange(*this, MoneyType::EventCurrency, [this] { UpdateUI(); });
        _titleText->setText(ResourceInfo::Name(card));
        _station.Show(_stationImage, UISpriteKeys::GetRenovate(_stallId, RunningEvent().VisualId()), Life());
        // Comes before the first wait, so the row is filled while its card is still being shown.
        UpdateUI();
        co_await _itemControl->Show(_stallId);
        // An id of 0 means that no manager belongs to this stall. The place for the card is then
        // hidden and nothing is loaded into it.
        const int managerId = EventTables().ManagerOfStall(_stallId).id;
        _managerItemControl->object().setActive(managerId != 0);
        if (managerId != 0) co_await _managerItemControl->Show(managerId);
    }

    // Runs at the start and after a change of the card or the currency. Owned and maxed are
    // separate questions: the first picks the look, the second swaps cost and button for the maxed
    // sign.
    void UpdateUI() {
        const LevelLadder ladder = RunningEvent().RenovationLadder(_stallId);
        _ownedLook->setActive(ladder.IsOwned());
        _lockedLook->setActive(!ladder.IsOwned());
        _currentMultiplierText->setText(EventMap::Times(ladder.Current().multiplier));
        _maxText->setText(formatText("{0} {1}: {2}", Words("max"), LevelText(ladder.MaxLevel()),
                                     EventMap::Times(ladder.At(ladder.MaxLevel()).multiplier)));
        // Shown anew because a renovation changes what the stall earns, and the player should not
        // wait for the next tick to see it.
        _figures->Show(_stallId);
        _cost->Show(ladder, Life());
        _cost->object().setActive(!ladder.IsAtTop());
        _renovateButton->object().setActive(!ladder.IsAtTop());
        _maxedObject->setActive(ladder.IsAtTop());
        // The same test that picks the confirm window at a tap, so the mark promises no more than
        // the button can do.
        _canRenovateMark->setActive(ladder.CanLevelUp());
    }

    FIELDS_AND_BASE(EventOfferRenovateItemControl, DataControl, _itemControl, _managerItemControl, _figures, _cost,
                    _titleText, _currentMultiplierText, _maxText, _stationImage, _infoButton, _multiplierButton,
                    _renovateButton, _ownedLook, _lockedLook, _maxedObject, _canRenovateMark)
};
COMPONENT(EventOfferRenovateItemControl);

struct EventOffersRenovatesModal : BaseModal<EmptyModalData> {
    Ref<ControlContainer> _container;

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        for (const auto& stall : EventTables().renovates.stalls) {
            // Both flags stay false, so stalls without a renovation keep their progress hidden on
            // the simple card.
            const Args args{make<EventOfferCardData>(stall.stallId)};
            co_await _container->show({ControlIds::EVENT_OFFER_RENOVATE_ITEM, false}, args);
        }
    }

    FIELDS_AND_BASE(EventOffersRenovatesModal, BaseModal, _container)
};
COMPONENT(EventOffersRenovatesModal);

struct EventOffersRenovateConfirmModal : BaseModal<EventOfferCardModalData> {
    Ref<EventOfferRenovateSimpleItemControl> _itemControl;
    Ref<LevelStepView> _step;
    std::vector<Ref<Button>> _closeButtons;
    Ref<Button> _confirmButton;
    bool _isHandedOver = false;  ///< the map is about to close it

    Task<> BaseInitialize(Ref<EventOfferCardModalData> data) override {
        // The card of a renovation carries the stall's id, which is what the ladder and the
        // level-up ask for.
        const int stallId = data->card.Id();
        _isHandedOver = false;
        for (const Ref<Button>& button : _closeButtons)
            UIExtensions::SetClickListener(button, [this] { CloseOnceOpen(); });
        UIExtensions::SetClickListener(_confirmButton, [this, stallId] { OnConfirm(stallId); });
        // Filled once, with no listener of its own. It shows the step that was on offer when the
        // window opened, also after the level-up, while the map takes over.
        _step->ShowNext(RunningEvent().RenovationLadder(stallId));
        return _itemControl->Show(stallId);
    }

    void OnConfirm(int stallId) {
        // LevelUpRenovate both checks and performs the step. The flag is tested first, so a second
        // tap does not reach it and cannot raise the stall twice. A refusal leaves the window open
        // and unchanged.
        if (_isHandedOver || !RunningEvent().LevelUpRenovate(stallId)) return;
        _isHandedOver = true;
        EventMap::Save();
        // The ladder is read again after the level-up, so Current() is already the new step. A
        // ladder taken before would need Next() instead.
        EventMap::ShowBoost(RunningEvent().RenovationLadder(stallId).Current().multiplier, {stallId});
    }

    FIELDS_AND_BASE(EventOffersRenovateConfirmModal, BaseModal, _itemControl, _step, _closeButtons, _confirmButton)
};
COMPONENT(EventOffersRenovateConfirmModal);

// ---- Who raises a stall's profit

/// Base of a manager's small looks: the face, and a tap that leads to the level-up.
struct ManagerProfitCell : DataControl<CharacterShowProfitData> {
    Ref<ItemFace> _face;
    Ref<Button> _clickButton;

    // Sets the fixed parts, then calls show at once and again after changes of the card. The
    // derived cell supplies show and receives a fresh ladder each time, so it need not keep one.
    void Follow(int managerId, std::function<void(const LevelLadder&)> show) {
        const ResourceId card = EventMap::CardOf(managerId, true);
        _face->Show(ResourceInfo::Icon(card), ResourceInfo::Rarity(card));
        UIExtensions::SetClickListener(_clickButton, [managerId] { EventMap::OpenManager(managerId); });
        EventMap::OnChange(*this, card, [card, show] { show(EventMap::LadderOf(card)); });
        show(EventMap::LadderOf(card));
    }

    FIELDS_AND_BASE(ManagerProfitCell, DataControl, _face, _clickButton)
};

struct EventOffersProfitDetailItemControl : ManagerProfitCell {
    Ref<Text> _nameText;
    Ref<Image> _iconImage;
    Ref<LevelStepView> _step;
    LoadedIcon _icon;

    Task<> BaseInitialize(Ref<CharacterShowProfitData> data) override {
        _nameText->setText(ResourceInfo::Name(EventMap::CardOf(data->managerId, true)));
        _icon.Show(_iconImage, EventMap::BuffIcon(EventTables().Manager(data->managerId)), Life());
        // Passes the real ladder even for a manager not yet owned; ShowNext itself then takes
        // level 2 as the next one.
        Follow(data->managerId, [this](const LevelLadder& ladder) { _step->ShowNext(ladder); });
        return {};
    }

    FIELDS_AND_BASE(EventOffersProfitDetailItemControl, ManagerProfitCell, _nameText, _iconImage, _step)
};
COMPONENT(EventOffersProfitDetailItemControl);

/// Beside a stall's panel on the map.
struct CharacterShowProfitItemControl : ManagerProfitCell {
    Ref<Text> _profitText;

    Task<> BaseInitialize(Ref<CharacterShowProfitData> data) override {
        Follow(data->managerId, [this](const LevelLadder& ladder) {
            // Turns the factor into a gain: 1.5 gives (1.5 - 1) * 100 and reads +50%, and a factor
            // of 1 reads +0%.
            _profitText->setText("+" + NumberExtensions::GetFormatNumber((ladder.Current().multiplier - 1) * 100) +
                                 "%");
        });
        return {};
    }

    FIELDS_AND_BASE(CharacterShowProfitItemControl, ManagerProfitCell, _profitText)
};
COMPONENT(CharacterShowProfitItemControl);

// Lists the managers that raise one stall's profit, below the stall's own figures. Those the
// player does not own are listed too, as ownership is not asked here.
struct EventOffersProfitDetailModal : BaseModal<EventOfferCardModalData> {
    Ref<Button> _closeButton;
    Ref<EventStallFigures> _figures;
    Ref<ControlContainer> _container;

    Task<> BaseInitialize(Ref<EventOfferCardModalData> data) override {
        const int stallId = data->card.Id();
        UIExtensions::SetClickListener(_closeButton, [this] { CloseOnceOpen(); });
        _figures->Show(stallId);
        for (const auto& manager : EventTables().managers.cards) {
            // Skips just the managers tied to another stall. For stall 2, one with target 3 is
            // left out and one with target 2 stays; managers with any other type of buff stay
            // whatever their target is.
            if (manager.type == EventOfferCardBuffType::BonusProfitStation && manager.buffProfitTargetId != stallId)
                continue;
            const Args args{make<CharacterShowProfitData>(manager.id)};
            co_await _container->show({ControlIds::EVENT_OFFER_PROFIT_DETAIL, false}, args);
        }
    }

    FIELDS_AND_BASE(EventOffersProfitDetailModal, BaseModal, _closeButton, _figures, _container)
};
COMPONENT(EventOffersProfitDetailModal);

}  // namespace Runtime
