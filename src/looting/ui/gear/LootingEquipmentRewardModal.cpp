/*
 * Puts a found piece of gear beside the worn one of the same slot and lets the player equip it,
 * throw it away or close the window. BaseInitialize fills the window and Compare fills its worn
 * half and stat rows again when that slot changes; both paths end in ShowPowerGain, which decides
 * whether the find is better. The two flags `_isNewEquipmentBetter` and `_hasWarned` then tell the
 * buttons whether a tap must first be answered with a warning. When the window only shows info,
 * `_found` stays empty, so nothing is compared, equipped or warned about.
 */
#include <cmath>
#include <set>

#include "core/messages/WindowMessages.h"
#include "data/operations/PlayerSettingsOperation.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "engine/input/EventSystem.h"
#include "engine/ui/Rect.h"
#include "looting/ui/LootingEquipmentInfoItemControl.h"
#include "looting/ui/LootingWindow.h"
#include "looting/ui/StatList.h"
#include "shop/ui/OfferWindowData.h"
#include "tutorial/TutorialManager.h"
#include "ui/common/ConfirmActionModal.h"

namespace Runtime {
namespace {

Looting::StatType TypeOfRow(const Ref<SimpleStatPanelItem::Data>& row) { return row->statType; }

// No gear gives an empty list. The sort is stable, so rows of one stat type keep the order in
// which StatList gave them.
StatList::Rows SortedRowsOf(const Ref<PlayerLootingEquipmentData>& gear) {
    StatList::Rows rows = gear ? StatList::OfGear(*gear) : StatList::Rows();
    std::ranges::stable_sort(rows, {}, TypeOfRow);
    return rows;
}

/// Gives both lists one row for each stat that either has, and marks what the new piece changes.
void CompareRows(StatList::Rows& current, StatList::Rows& fresh) {
    // The set holds each type once and in ascending order, which is the order that SortedRowsOf
    // gives, so compared and uncompared lists read alike.
    std::set<Looting::StatType> types;
    for (const StatList::Rows& rows : {current, fresh})
        for (const auto& row : rows) types.insert(row->statType);
    // A stat that a piece lacks counts as 0, so losing it shows as a drop and gaining it as a
    // rise.
    const auto valueIn = [](const StatList::Rows& rows, Looting::StatType type) {
        const auto row = std::ranges::find(rows, type, TypeOfRow);
        return row == rows.end() ? 0 : (*row)->statValue;
    };
    // Takes the old rows out and leaves both lists empty, ready to be filled again in step.
    // Afterwards row n of one list has the same stat as row n of the other.
    const StatList::Rows ofCurrent = std::exchange(current, {}), ofFresh = std::exchange(fresh, {});
    for (const Looting::StatType type : types) {
        const float before = valueIn(ofCurrent, type), after = valueIn(ofFresh, type);
        current.push_back(make<SimpleStatPanelItem::Data>(type, before));
        // The shown texts are compared as well as the values: a change too small to alter the text
        // gets no mark. A stat of 12 that only the worn piece has becomes 12 in `current` and 0 in
        // `fresh`, marked as worse if the two texts differ.
        const bool readsOther = StatList::ValueText(type, before) != StatList::ValueText(type, after);
        fresh.push_back(
            make<SimpleStatPanelItem::Data>(type, after, readsOther && after > before, readsOther && after < before));
    }
}

/// To a player who has just thrown a find away.
Task<> CheckAndShowOfferLootingBox() {
    const SaveLoadManager& player = Get<SaveLoadManager>();
    // Any one of these is enough to drop the offer without a word. The session setting is asked
    // only if the shop has something to offer.
    if (!player.PlayerShopOperation->ShouldShowIAPLootingBoxLevelUp() ||
        !player.PlayerSettingsOperation->ShouldSessionDisplay(SessionDisplayPopupType::LootingBoxLevelUp) ||
        Get<TutorialManager>().IsShowing())
        co_return;
    co_await UIManager::ShowWhenIdle(ModalIds::SHOP_OFFER_LOOTING_BOX_LEVEL_UP,
                                     make<ShopLootingBoxLevelUpModalData>("equip"));
}

/// What a crate held, beside what is worn in its place.
struct LootingEquipmentRewardModal : BaseModal<LootingEquipmentRewardModalData> {
    Ref<Text> _equipmentCategoryText, _combatPowerDeltaText;
    // Shown only while there is a find to decide on.
    std::vector<Ref<Object>> _notShowInInfo;
    Ref<Object> _currentEquipmentContainer, _newEquipmentContainer;
    Ref<LootingEquipmentInfoItemControl> _currentEquipmentInfoItemControl, _newEquipmentInfoItemControl;
    Ref<ControlContainer> _currentStatsContainer, _newStatsContainer;
    Ref<Object> _combatPowerIncreaseIconGameObject, _combatPowerDecreaseIconGameObject;
    engine::Colour _combatPowerValueIncreaseTextColor, _combatPowerValueDecreaseTextColor;
    Ref<Button> _equipNewEquipmentButton, _dropNewEquipmentButton, _closeButton;

    // `_worn` is empty for an empty slot. `_found` is emptied when the piece is equipped, so a
    // further tap can't add it twice.
    Ref<PlayerLootingEquipmentData> _worn, _found;
    // Follows the exact power difference, not the whole number on the screen.
    bool _isNewEquipmentBetter = false;
    bool _hasWarned = false;  ///< of the worse choice; only one of the two is

    Task<> BaseInitialize(Ref<LootingEquipmentRewardModalData> data) override {
        if (data->completedHandleNewEquipmentAction) WhenClosed(data->completedHandleNewEquipmentAction);
        WhenClosed([] { WorldMessenger::Publish(UIScope{}, ClosedLootingRewardsModalMessage{}); });
        Get<TutorialManager>().DefineButton(TutorialKey::CLAIM_LOOTING_EQUIPMENT_BUTTON,
                                            _equipNewEquipmentButton->get<engine::Rect>());
        UIExtensions::SetClickListener(_equipNewEquipmentButton, [this] { OnClickEquipNewEquipmentButton(); });
        UIExtensions::SetClickListener(_dropNewEquipmentButton, [this] { OnClickDropNewEquipmentButton(); });
        UIExtensions::SetClickListener(_closeButton, [this] { Leave(); });

        // With `showInfo` the new piece is dropped here, and every later check of `_found` takes
        // the path without a find.
        _found = data->showInfo ? nullptr : data->newPlayerLootingEquipmentData;
        _equipmentCategoryText->setText(Words(LocalizeKeys::GetLootingEquipmentTypeName(data->type)));
        SetAllActive(_notShowInInfo, bool(_found));
        _newEquipmentContainer->setActive(bool(_found));
        if (_found) _newEquipmentInfoItemControl->Show(*_found);
        // The store may deliver a better piece while the player still thinks.
        Listen<UpdatedLootingEquipmentMessage>(LootingScope{}, [this, slot = uint8_t(data->type)](const auto& message) {
            if (_found && message.UpdatedSlotIndex == slot) run(Compare(Loot().GetLootingEquipmentData(slot)));
        });
        Listen<ShowPowerChangeMessage>(UIScope{}, [this] { ShowPowerGain(); });
        // Listeners are in place before the first comparison, so the later changes go through the
        // same Compare.
        return Compare(data->currentPlayerEquipmentData);
    }

    // Not a coroutine: the worn card and the power text are set before it returns, and the caller
    // waits only for the two lists of rows.
    Task<> Compare(Ref<PlayerLootingEquipmentData> worn) {
        // Another worn piece makes it another choice, so a warning given for the former one no
        // longer counts.
        _hasWarned = false;
        _currentEquipmentContainer->setActive(bool(worn));
        if (worn) _currentEquipmentInfoItemControl->Show(*worn);
        // Must be stored before ShowPowerGain, which measures the find against `_worn`.
        _worn = worn;
        ShowPowerGain();

        StatList::Rows current = SortedRowsOf(worn), fresh = SortedRowsOf(_found);
        // With an empty slot each stat of the find is a gain, and these marks stay. With both
        // pieces present CompareRows builds the rows anew and sets its own marks.
        for (const auto& row : fresh) row->isUp = true;
        if (worn && _found) CompareRows(current, fresh);
        return engine::whenAll(
            std::vector{StatList::Show(_currentStatsContainer, current, ControlIds::SIMPLE_STAT_PANEL_ITEM),
                        StatList::Show(_newStatsContainer, fresh, ControlIds::SIMPLE_STAT_PANEL_ITEM)});
    }

    void DidPushEnter(Args args) override {
        BaseModal::DidPushEnter(args);
        WorldMessenger::Publish(UIScope{}, OpenedLootingRewardsModalMessage{});
    }

    // Also called on its own when the player's power changes, since the whole number shown depends
    // on the total as well as on the two pieces.
    void ShowPowerGain() {
        if (!_found) return;
        const float exactDelta = Loot().CalculateNewEquipmentCombatPowerDelta(_worn, _found);
        // An equal piece isn't better, so equipping it brings the warning and leaving it doesn't.
        const bool isBetter = exactDelta > 0;
        if (std::exchange(_isNewEquipmentBetter, isBetter) != isBetter) _hasWarned = false;  // of the other choice
        const float power = Loot().GetCombatPower();
        // The difference of the truncated totals, not the truncated difference. With a power of
        // 100.6, a gain of 0.5 gives 101 - 100 = 1, while a gain of 0.3 gives 100 - 100 = 0,
        // though the find still counts as better.
        const float delta = std::trunc(power + exactDelta) - std::trunc(power);  // as the notice will say
        _combatPowerDeltaText->setText((delta > 0 ? "+" : "") + StatList::WholeText(delta));
        _combatPowerDeltaText->setColour(delta > 0 ? _combatPowerValueIncreaseTextColor
                                                   : _combatPowerValueDecreaseTextColor);
        // Zero goes with the increase icon, so exactly one of the two icons is visible.
        _combatPowerIncreaseIconGameObject->setActive(delta >= 0);
        _combatPowerDecreaseIconGameObject->setActive(delta < 0);
    }

    // A find that isn't better takes two taps: the first one warns and returns, the second gets
    // past WarnOnce and equips.
    void OnClickEquipNewEquipmentButton() {
        if (!_found || (!_isNewEquipmentBetter && WarnOnce("warning_looting_current_item_description"))) return;
        // `_found` is emptied before the call begins. If the update message for this slot comes
        // from within it, the listener finds nothing left to compare, and the piece isn't measured
        // against itself.
        Loot().AddLootingEquipment(std::exchange(_found, nullptr));
        // Comes after the piece was added, so that the save contains it.
        Get<SaveLoadManager>().Save(false, false);
        PlaySfx(SoundIds::WEAPON_EQUIP);
        CloseOnceOpen();
    }

    void OnClickDropNewEquipmentButton() {
        // The offer follows only a real leave, not a warning. It is a free function that holds
        // nothing of this window, so it can go on after the close.
        if (Leave()) run(CheckAndShowOfferLootingBox());
    }

    /// A better find is not thrown away by one tap.
    bool Leave() {
        // Returns false when the tap was spent on the warning and the window stays open. Nothing
        // is added to the gear on this path, so closing gives the find up.
        if (_found && _isNewEquipmentBetter && WarnOnce("warning_looting_better_item_description")) return false;
        CloseOnceOpen();
        return true;
    }

    // Returns true if it has just shown the warning, in which case the caller must stop. The flag
    // is shared by all three buttons, and Compare or a change of the better side sets it back.
    bool WarnOnce(const char* key) {
        if (std::exchange(_hasWarned, true)) return false;
        for (const Ref<Button>& button : {_equipNewEquipmentButton, _dropNewEquipmentButton, _closeButton})
            engine::the<engine::EventSystem>().renew(button->object());  // it no longer asks
        // The dialog's own action is empty: confirming it neither equips nor drops anything. The
        // player has to tap a button of this window again, and that tap goes through.
        ConfirmActionModal::Ask(make<ConfirmActionData>(
                                    Words("warning_looting_better_item_title"), Words(key), nullptr, [] {},
                                    Words("warning_looting_confirm_button")),
                                ModalIds::CONFIRM_ACTION_CUSTOM);
        return true;
    }

    FIELDS_AND_BASE(LootingEquipmentRewardModal, BaseModal, _equipmentCategoryText, _combatPowerDeltaText,
                    _notShowInInfo, _currentEquipmentContainer, _newEquipmentContainer,
                    _currentEquipmentInfoItemControl, _newEquipmentInfoItemControl, _currentStatsContainer,
                    _newStatsContainer, _combatPowerIncreaseIconGameObject, _combatPowerDecreaseIconGameObject,
                    _combatPowerValueIncreaseTextColor, _combatPowerValueDecreaseTextColor, _equipNewEquipmentButton,
                    _dropNewEquipmentButton, _closeButton)
};
COMPONENT(LootingEquipmentRewardModal);

}  // namespace
}  // namespace Runtime
