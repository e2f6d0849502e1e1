/*
 * Lists the skin sets and opens one of them with its pieces, a preview and the steps of its bonus.
 * LootingSkinSetBonus is the shared part: it sits on a list cell for the whole set and on a sheet
 * for each tab, and keeps its power text up to date. In these windows set type 1 is the whole set,
 * and 2 and 3 are the smaller steps. The texts on ownership and the better mark are worked out
 * again from Loot() after each message, so no window keeps a count of its own.
 */
#include "app/ui/SheetContainerModal.h"
#include "characters/preview/FigurePreviews.h"
#include "core/tables/looting/LootingEquipmentConfig.h"
#include "core/tables/looting/LootingSkinSetConfig.h"
#include "engine/reflect/AtLeast.h"
#include "looting/ui/LootingWindow.h"
#include "looting/ui/StatList.h"
#include "looting/ui/skins/LootingSkinCells.h"
#include "looting/ui/skins/LootingSkinSetFace.h"
#include "ui/common/CharacterTabToggle.h"
#include "ui/common/ConfirmActionModal.h"
#include "ui/common/Showing.h"

namespace Runtime {
namespace {

// Keeps the order of the table, which the set's window relies on to match pieces with its cells.
std::vector<int32_t> PiecesOf(const LootingSkinSetConfigItem& set) {
    std::vector<int32_t> ids;
    for (const LootingEquipmentId& piece : set.equipmentIds) ids.push_back(piece.equipmentId);
    return ids;
}

/// What one step of a set's bonus gives, and the power that this is worth to the player.
struct LootingSkinSetBonus : engine::Component {
    Ref<Text> _powerText;
    Ref<ControlContainer> _statContainer;

    /// Until the window's life ends: auto-loot, which goes on beneath it, changes the power.
    Task<> Show(const LootingSkinSetConfigItem& set, int setType, WindowLife& window) {
        // Holds the table row by reference and is called again with each power change, so the row
        // has to outlive the window.
        const auto showPower = [this, &set, setType] {
            // The player's power with this step of the set, less the power with no set at all.
            // What is worn now is in neither total as a set bonus, so each step shows its full
            // worth: 1300 against 1200 reads +100.
            const float gain = Loot().GetCombatPower({.withSkinSetId = set.id, .withSkinSetType = setType}) -
                               Loot().GetCombatPower({.withoutSkinSet = true});
            _powerText->setText("+" + StatList::WholeText(gain));
        };
        // The listener is registered with the window and not with this component, so that it ends
        // when the window or cell does.
        window.Listen<ShowPowerChangeMessage>(UIScope{}, showPower);
        // The message comes only with a change, so the first text has to be set by hand.
        showPower();
        // The bonuses come from the table and don't depend on the player, so the rows are built
        // once.
        return StatList::Show(_statContainer, StatList::OfBonuses(set.GetBuffs(setType)),
                              ControlIds::SIMPLE_STAT_PANEL_ITEM);
    }

    FIELDS(LootingSkinSetBonus, _powerText, _statContainer)
};
COMPONENT(LootingSkinSetBonus);

struct LootingSkinSetControlData : CellData {
    explicit LootingSkinSetControlData(const LootingSkinSetConfigItem& set) : CellData(-1), setConfigItem(set) {}
    const LootingSkinSetConfigItem& setConfigItem;
};

struct LootingSkinSetControl : BaseCell<LootingSkinSetControlData> {
    Ref<LootingSkinSetFace> _setFace;
    Ref<Text> _setNameText, _ownedText;
    Ref<Image> _ownedIcon;
    Ref<Object> _betterMark;
    Ref<Button> _clickButton;
    engine::Colour _fullColor, _normalColor;

    Task<> Fill(Ref<LootingSkinSetControlData> data) override {
        const LootingSkinSetConfigItem& set = data->setConfigItem;
        // Set type 0 opens the first tab, and `true` lets the player equip the set from there.
        UIExtensions::SetClickListener(_clickButton, [id = set.id] {
            OpenModal(ModalIds::LOOTING_SKIN_SET_INFO, make<LootingSkinSetModalData>(id, 0, true));
        });
        _setFace->Show(set);
        _setNameText->setText(Words(LocalizeKeys::GetSkinSetName(set.id)));
        // Auto-loot, which goes on beneath the window, finds more.
        Listen<ChangeLootingSkinsNumberMessage>(LootingScope{}, [this, &set] { CountOwned(set); });
        // Changing a worn skin leaves the owned count as it is but can change which set is the
        // better one, and CountOwned refreshes both.
        Listen<ChangeLootingSkinMessage>(LootingScope{}, [this, &set] { CountOwned(set); });
        CountOwned(set);
        // A cell shows the bonus of the whole set, step 1. The bonus component has to be on the
        // same object as this cell.
        return get<LootingSkinSetBonus>()->Show(set, 1, *this);
    }

    void CountOwned(const LootingSkinSetConfigItem& set) {
        // Counts the pieces owned, whether worn or not. With 4 of 6 the text reads 4/6 in the
        // normal colour, and only 6/6 gets the full one.
        const auto owned = std::ranges::count_if(PiecesOf(set), [](int id) { return Loot().IsOwnedSkin(id); });
        _ownedText->setText(formatText("{0}/{1}", owned, set.equipmentIds.size()));
        const engine::Colour colour = owned == std::ssize(set.equipmentIds) ? _fullColor : _normalColor;
        _ownedText->setColour(colour);
        _ownedIcon->setColour(colour);
        // BetterSkinSet gives a single id, so at most one set carries the mark.
        _betterMark->setActive(Loot().BetterSkinSet() == set.id);
    }

    FIELDS(LootingSkinSetControl, _setFace, _setNameText, _ownedText, _ownedIcon, _betterMark, _clickButton, _fullColor,
           _normalColor)
};
COMPONENT(LootingSkinSetControl);

struct LootingSkinSetsModal : BaseModal<EmptyModalData> {
    Ref<BaseUnlimitedScroller> _scroller;
    Ref<Button> _closeBtn;

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        CloseOnTap(_closeBtn, *this);
        std::vector<Ref<LootingSkinSetControlData>> cells;
        for (const auto& set : LootTable<LootingSkinSetConfig>().items)
            cells.push_back(make<LootingSkinSetControlData>(set));
        // The lowest `qualityOrder` comes first, and sets with the same value keep the order of
        // the table.
        std::ranges::stable_sort(cells, {}, [](const auto& cell) { return cell->setConfigItem.qualityOrder; });
        return ShowRows(*_scroller, ControlIds::LOOTING_SKIN_SET, cells);
    }

    FIELDS_AND_BASE(LootingSkinSetsModal, BaseModal, _scroller, _closeBtn)
};
COMPONENT(LootingSkinSetsModal);

struct LootingSkinSetSheetData : engine::Shared {
    LootingSkinSetSheetData(int32_t setType, int32_t setId) : setType(setType), setId(setId) {}
    int32_t setType, setId;
};

struct LootingSkinSetSheet : BaseSheet<LootingSkinSetSheetData> {
    Task<> BaseInitialize(Ref<LootingSkinSetSheetData> data) override {
        // One kind of sheet serves all the tabs; the set type in its data is what tells them
        // apart. The sheet itself is passed as the window, so the power listener lasts as long as
        // the sheet.
        return get<LootingSkinSetBonus>()->Show(LootTable<LootingSkinSetConfig>().GetSet(data->setId), data->setType,
                                                *this);
    }

    FIELDS_AND_BASE(LootingSkinSetSheet, BaseSheet)
};
COMPONENT(LootingSkinSetSheet);

/// One set: the hero in all of it, its pieces, and a tab for each step of its bonus.
struct LootingSkinSetModal : SheetContainerModal<LootingSkinSetModalData> {
    // The index plus one is the set type: tab 0 is 6 pieces and step 1, tab 1 is 4 pieces and step
    // 2, tab 2 is 2 pieces and step 3. The order must therefore stay in line with the steps in the
    // table.
    static constexpr std::array PIECES_OF_TAB{6, 4, 2};

    Ref<Text> _setNameText, _unequippedText;
    Ref<Image> _setSymbolImage;
    Ref<HeroPreview> _preview;
    std::vector<Ref<LootingSkinControl>> _skinControls;
    // One toggle for each entry of PIECES_OF_TAB; OpenTab takes them by index without a check, and
    // the type sees to it that there are at least three.
    engine::AtLeast<3, Ref<CharacterTabToggle>> _toggles;
    Ref<Object> _quickEquipPanel, _betterMark;
    Ref<CommonButton> _quickEquipButton;
    Ref<Button> _closeBtn, _infoButton;

    int32_t _setId = 0;
    std::vector<int32_t> _pieces;
    LoadedIcon _symbol;

    Pages SheetDictionary() const override {
        Pages pages;
        for (int tab = 0; tab < std::ssize(PIECES_OF_TAB); ++tab)
            pages[tab] = {SheetIds::LOOTING_SKIN_SET_STAT_SHEET, make<LootingSkinSetSheetData>(tab + 1, _setId)};
        return pages;
    }

    Task<> BaseInitialize(Ref<LootingSkinSetModalData> data) override {
        // Has to be set before the base is initialized, because SheetDictionary writes it into the
        // data of each page.
        _setId = data->skinSetId;
        _pieces = PiecesOf(LootTable<LootingSkinSetConfig>().GetSet(_setId));
        co_await SheetContainerModal::BaseInitialize(data);
        CloseOnTap(_closeBtn, *this);
        UIExtensions::SetClickListener(
            _infoButton, [this] { ConfirmActionModal::Tell(Words(LocalizeKeys::GetSkinSetDescription(_setId))); });
        _quickEquipButton->SetClickListener([this] { OnClickQuickEquip(); });
        _quickEquipPanel->setActive(data->canEquip);
        _setNameText->setText(Words(LocalizeKeys::GetSkinSetName(_setId)));
        _symbol.Replace({_setSymbolImage}, UISpriteKeys::GetLootingSkinSymbol(_setId), Life());
        // Cell i shows piece i of the set. `at` throws if the window has more cells than the set
        // has pieces, so the two must agree. The click is unlocked, and a tap opens the skin.
        for (size_t i = 0; i < _skinControls.size(); ++i)
            _skinControls[i]->Show(LootTable<LootingEquipmentConfig>().GetData(_pieces.at(i)), false);
        Listen<ChangeLootingSkinsNumberMessage>(LootingScope{}, [this] { UpdateUI(); });
        Listen<ChangeLootingSkinMessage>(LootingScope{}, [this] { UpdateUI(); });
        UpdateUI();
        // Not awaited, so the tabs needn't wait for the figure. The hero wears all pieces of the
        // set here, including those the player doesn't own.
        run(_preview->ShowHero({.characterId = HeroLook::OfPlayer().characterId, .gearIds = _pieces}, Life()));
        // Types 2 and 3 open tabs 1 and 2. Anything else, such as 0 for no particular step, opens
        // the first tab.
        co_await OpenTab(data->setType == 2 || data->setType == 3 ? data->setType - 1 : 0);
    }

    Task<> OpenTab(int first) {
        // Each toggle shows the symbol as it looks with that many pieces worn, whatever the player
        // wears now.
        for (size_t tab = 0; tab < PIECES_OF_TAB.size(); ++tab)
            _toggles[tab]->object().findBelow<LootingSkinSetSymbol>(true)->SetUp(_setId, PIECES_OF_TAB[tab]);
        const auto show = [this](int tab) { return LoadSheetByIndex(tab, true); };
        return CharacterTabToggle::InitAll(_toggles, first, show, Life());
    }

    // Called after each message and after a quick equip. The button is enabled only while there
    // are skins of this set left to put on.
    void UpdateUI() {
        const size_t count = Loot().GetUnwornSkins(_setId).size();
        _quickEquipButton->SetInteractable(count > 0);
        _unequippedText->setText(formatText(Words("you_have_unequipped_skins"), count));
        _betterMark->setActive(Loot().BetterSkinSet() == _setId);
        for (const auto& cell : _skinControls) cell->UpdateUI();
    }

    void OnClickQuickEquip() {
        // Taken before the change, both as the list to put on and to tell afterwards whether
        // anything happened.
        const std::vector<int32_t> ids = Loot().GetUnwornSkins(_setId);
        Loot().UseSkins(ids);
        Get<SaveLoadManager>().Save(false, false);
        UpdateUI();
        // An unchanged list means that no skin could be put on, and the player is told that skins
        // need gear. Partial success counts as success: if 11 and 12 were unworn and only 12 still
        // is, the lists differ and the sound plays.
        if (Loot().GetUnwornSkins(_setId) == ids)
            ShowToast(Words("skins_need_gear"));
        else
            PlaySfx(SoundIds::WEAPON_EQUIP);
    }

    FIELDS_AND_BASE(LootingSkinSetModal, SheetContainerModal, _setNameText, _unequippedText, _setSymbolImage, _preview,
                    _skinControls, _toggles, _quickEquipPanel, _betterMark, _quickEquipButton, _closeBtn, _infoButton)
};
COMPONENT(LootingSkinSetModal);

}  // namespace
}  // namespace Runtime
