/*
 * Lets the player choose what auto-loot stops for and start it. BaseInitialize loads the table of
 * crate numbers, takes the stored settings into _autoLootSettingsData and wires up rows and
 * toggles. From then on each choice changes that one field set and goes through Store, which hands
 * the whole set to the player's data and redraws the choices through ShowChoices. The start button
 * switches auto-loot on and sends for a crate.
 */
#include "core/tables/looting/AutoLootNumberConfig.h"
#include "engine/controls/Toggle.h"
#include "looting/scene/LootingPVPArenaEntitiesManager.h"
#include "looting/ui/LootingWindow.h"
#include "ui/common/RarityTypeExtensions.h"

namespace Runtime {
namespace {

/// One choice of the two lists, or the field that shows what was chosen.
struct LootingAutoLootChoice : engine::Component {
    Ref<Button> _button;
    Ref<Image> _plate;
    Ref<Text> _text;
    std::vector<Ref<Object>> _stars;
    Ref<Object> _checkmark, _lock;

    // Number rows have no stars, so all are hidden. Without the second argument the lock is hidden
    // too, which suits the field that shows the current choice.
    void ShowNumber(int number, bool isLocked = false) {
        _text->setText(std::to_string(number));
        SetAllActive(_stars, false);
        _lock->setActive(isLocked);
    }

    void ShowRarity(RarityType rarity, int stars) {
        _plate->setColour(RarityTypeExtensions::GetRarityColor(rarity));
        _text->setText(Words(LocalizeKeys::GetRarity(rarity)));
        // Lights the first `stars` objects and hides the rest: with two objects and `stars` 1,
        // index 0 is on and index 1 off.
        for (int i = 0; i < std::ssize(_stars); ++i) _stars[i]->setActive(i < stars);
    }

    FIELDS(LootingAutoLootChoice, _button, _plate, _text, _stars, _checkmark, _lock)
};
COMPONENT(LootingAutoLootChoice);

/// What auto-loot stops for, and its start. Every change goes to the player's data at once.
struct LootingAutoLootSettingsModal : BaseModal<EmptyModalData> {
    using Settings = PlayerLootingAutoLootSettingsData;
    using Choices = std::vector<Ref<LootingAutoLootChoice>>;

    Ref<LootingAutoLootChoice> _crowbarField, _rarityField;
    Choices _crowbarNumberDropdownItemPanels, _rarityDropdownItemPanels;
    Ref<Object> _crowbarList, _rarityList;
    Ref<engine::Toggle> _allSelectedSettingsToggle, _morePowerAndAllSelectedSettingsToggle,
        _morePowerOrAllSelectedSettingsToggle;
    Ref<engine::Toggle> _speedStatToggle, _comboStatToggle, _dodgeStatToggle, _regenStatToggle, _stunStatToggle,
        _stealStatToggle, _poisonStatToggle, _critStatToggle;
    Ref<Button> _startButton, _closeButton, _closeListsButton;

    // The modal's working set. Handlers change one part of it and store it whole, so it must be
    // filled from the player's data before the first handler can run; otherwise a single tap would
    // overwrite the other settings with defaults.
    Settings _autoLootSettingsData;
    Ref<AutoLootNumberConfig> _autoLootNumberConfig;

    /// Each rarity has two stars.
    static std::pair<RarityType, int> RarityOfRow(size_t row) { return {RarityType(row / 2 + 1), int(row % 2 + 1)}; }

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        // Loaded before anything else, since both the number rows and ShowChoices read this table.
        _autoLootNumberConfig = co_await Get<DataConfigManager>().Load<AutoLootNumberConfig>();
        _autoLootSettingsData = Loot().PlayerLootingAutoLootSettingsData();
        UIExtensions::SetClickListener(_closeButton, [this] { CloseOnceOpen(); });
        UIExtensions::SetClickListener(_startButton, [this] { OnClickStartButton(); });
        UIExtensions::SetClickListener(_crowbarField->_button, [this] { OpenList(_crowbarList); });
        UIExtensions::SetClickListener(_rarityField->_button, [this] { OpenList(_rarityList); });
        UIExtensions::SetClickListener(_closeListsButton, [this] { OpenList(nullptr); }, true);
        SetUpCrowbarRows();
        SetUpRarityRows();
        SetUpToggles();
        // Also closes both lists, so the modal starts with neither of them open.
        ShowChoices();
    }

    void SetUpCrowbarRows() {
        const auto& rows = _autoLootNumberConfig->items;
        // The highest number open to the player at this level; rows above it are shown with a lock
        // instead of being hidden.
        const int unlocked = _autoLootNumberConfig->GetUnlockedNumberLoot(Loot().LootingPlayerLevel());
        for (size_t i = 0; i < _crowbarNumberDropdownItemPanels.size(); ++i) {
            LootingAutoLootChoice& choice = *_crowbarNumberDropdownItemPanels[i];
            // The number of panels is fixed, the number of rows comes from the table. With 6
            // panels and 4 rows, panels 4 and 5 are hidden and get no listener; rows beyond the
            // last panel are not shown.
            choice.object().setActive(i < rows.size());
            if (i >= rows.size()) continue;
            const bool isLocked = rows[i].numberLoot > unlocked;
            choice.ShowNumber(rows[i].numberLoot, isLocked);
            // Row and lock state are copied into the listener, so they stay as they were when the
            // modal was set up.
            UIExtensions::SetClickListener(choice._button, [this, row = rows[i], isLocked] {
                // A locked row only names the level it needs. Nothing is stored and the list stays
                // open for another choice.
                if (isLocked)
                    return ShowToast(formatText(Words("unlock_at_character_level"), row.characterLevel),
                                     ToastType::Warning);
                _autoLootSettingsData.crowbarNumber = row.numberLoot;
                Store();
            });
        }
    }

    void SetUpRarityRows() {
        for (size_t i = 0; i < _rarityDropdownItemPanels.size(); ++i) {
            _rarityDropdownItemPanels[i]->ShowRarity(RarityOfRow(i).first, RarityOfRow(i).second);
            UIExtensions::SetClickListener(_rarityDropdownItemPanels[i]->_button, [this, i] {
                // Rarity and stars are set together from the row's index: row 0 gives
                // RarityType(1) with 1 star, row 3 gives RarityType(3 / 2 + 1), that is 2, with 3
                // % 2 + 1 = 2 stars.
                std::tie(_autoLootSettingsData.rarityType, _autoLootSettingsData.stars) = RarityOfRow(i);
                Store();
            });
        }
    }

    void SetUpToggles() {
        // Pairs each toggle with the setting it stands for, so the loops below need no case for
        // each. A new toggle needs a line here, a field and an entry in the field list.
        const std::pair<Ref<engine::Toggle>, bool Settings::*> toggles[] = {
            {_allSelectedSettingsToggle, &Settings::matchAllSelectedSettings},
            {_morePowerAndAllSelectedSettingsToggle, &Settings::matchPowerAndAllSelectedSettings},
            {_morePowerOrAllSelectedSettingsToggle, &Settings::matchPowerOrAllSelectedSettings},
            {_speedStatToggle, &Settings::isSpeedStatSelected},
            {_comboStatToggle, &Settings::isComboStatSelected},
            {_dodgeStatToggle, &Settings::isDodgeStatSelected},
            {_regenStatToggle, &Settings::isRegenStatSelected},
            {_critStatToggle, &Settings::isCritStatSelected},
            {_stealStatToggle, &Settings::isStealStatSelected},
            {_stunStatToggle, &Settings::isStunStatSelected},
            {_poisonStatToggle, &Settings::isPoisonStatSelected}};
        // One mode switches the others, so nobody listens until all are set.
        for (const auto& toggle : toggles) toggle.first->onValueChanged.removeAll();
        // Setting a toggle may switch others, so the old listeners must be gone by now: they would
        // store half-filled settings.
        for (const auto& toggle : toggles) toggle.first->setIsOn(_autoLootSettingsData.*toggle.second);
        for (const auto& toggle : toggles)
            toggle.first->onValueChanged.add([this, setting = toggle.second](bool isOn) {
                // Writes only its own setting. When one mode switches another off, that toggle's
                // own listener records it. The member pointer is copied, as the table is gone once
                // this method returns.
                _autoLootSettingsData.*setting = isOn;
                Store();
            });
    }

    // The player's data is updated before the display, and each call passes on the complete set,
    // not just the part that changed.
    void Store() {
        Loot().UpdateAutoLootSettings(_autoLootSettingsData);
        ShowChoices();
    }

    // Redraws the two fields and the checkmarks from the working set. The toggles are left alone,
    // since they already show their state and setting them here could call their listeners again.
    void ShowChoices() {
        const Settings& chosen = _autoLootSettingsData;
        _crowbarField->ShowNumber(chosen.crowbarNumber);
        _rarityField->ShowRarity(chosen.rarityType, chosen.stars);
        const auto& numbers = _autoLootNumberConfig->items;
        // Stops at the shorter of the two, as there may be more panels than rows or more rows than
        // panels.
        for (size_t i = 0; i < std::min(numbers.size(), _crowbarNumberDropdownItemPanels.size()); ++i)
            _crowbarNumberDropdownItemPanels[i]->_checkmark->setActive(numbers[i].numberLoot == chosen.crowbarNumber);
        // A row is marked only if both rarity and stars match, so at most one row has the mark. A
        // stored pair that no row stands for leaves them all unmarked.
        for (size_t i = 0; i < _rarityDropdownItemPanels.size(); ++i)
            _rarityDropdownItemPanels[i]->_checkmark->setActive(RarityOfRow(i) ==
                                                                std::pair(chosen.rarityType, chosen.stars));
        // Every stored choice ends here, so picking a row closes its list.
        OpenList(nullptr);
    }

    // Opens the given list and closes the other, so the two are never open together; null closes
    // both. The button that closes the lists is active only while one is open.
    void OpenList(const Ref<Object>& list) {
        _crowbarList->setActive(list == _crowbarList);
        _rarityList->setActive(list == _rarityList);
        _closeListsButton->object().setActive(bool(list));
    }

    void OnClickStartButton() {
        // Without a ticket the modal stays open and auto-loot mode is left as it was.
        if (!HasLootingTicket()) return ShowToast(Words("not_enough_resource"));
        // Set before StartLooting, so the run finds the mode already on. The run is not awaited,
        // so the modal can close while the crate is still coming.
        Loot().IsInAutoLootMode = true;
        run(Get<LootingPVPArenaEntitiesManager>().StartLooting(true, true));
        WorldMessenger::Publish(LootingScope{}, LootingStartedMessage{});
        CloseOnceOpen();
    }

    FIELDS_AND_BASE(LootingAutoLootSettingsModal, BaseModal, _crowbarField, _rarityField,
                    _crowbarNumberDropdownItemPanels, _rarityDropdownItemPanels, _crowbarList, _rarityList,
                    _allSelectedSettingsToggle, _morePowerAndAllSelectedSettingsToggle,
                    _morePowerOrAllSelectedSettingsToggle, _speedStatToggle, _comboStatToggle, _dodgeStatToggle,
                    _regenStatToggle, _stunStatToggle, _stealStatToggle, _poisonStatToggle, _critStatToggle,
                    _startButton, _closeButton, _closeListsButton)
};
COMPONENT(LootingAutoLootSettingsModal);

}  // namespace
}  // namespace Runtime
