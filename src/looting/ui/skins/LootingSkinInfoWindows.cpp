/*
 * Fills three windows about skins: a single skin, all skins of a tier, and all skins of a slot.
 * The two lists get their cells from CellsOfSkins, and a tap on such a cell opens the window for
 * the single skin. What a skin is comes from the config tables and is set once, while ownership
 * and power come from Loot() and are refreshed by messages as long as a window is open.
 */
#include "core/tables/looting/LootingEquipmentConfig.h"
#include "core/tables/looting/LootingSkinSetConfig.h"
#include "core/types/LootingGearExtensions.h"
#include "looting/ui/LootingWindow.h"
#include "looting/ui/StatList.h"
#include "looting/ui/skins/LootingSkinCells.h"
#include "looting/ui/skins/LootingSkinSetFace.h"
#include "ui/common/Showing.h"
#include "ui/routes/MoneyGuideModalData.h"

namespace Runtime {
namespace {

using SkinCells = std::vector<Ref<LootingSkinControlData>>;

/// In the order of the table.
SkinCells CellsOfSkins(const std::function<bool(const LootingEquipmentConfigItem&)>& isWanted) {
    // Each cell refers to its row in the table and doesn't copy it, so the table has to outlive
    // the cells. The click stays unlocked.
    SkinCells cells;
    for (const LootingEquipmentConfigItem& skin : LootTable<LootingEquipmentConfig>()._items)
        if (isWanted(skin)) cells.push_back(make<LootingSkinControlData>(-1, skin, false));
    return cells;
}

struct LootingSkinInfoModal : BaseModal<LootingSkinInfoModalData> {
    Ref<LootingSkinControl> _skinControl;
    Ref<Text> _skinNameText, _slotTypeText, _tierNameText, _powerText, _setNameText, _setDescriptionText;
    Ref<ControlContainer> _statsContainer;
    Ref<LootingSkinSetFace> _setFace;
    Ref<Object> _noStatsObject, _setPanel;
    Ref<Button> _closeBtn, _setInfoButton, _guideButton;

    Task<> BaseInitialize(Ref<LootingSkinInfoModalData> data) override {
        // A reference into the table, which the power listener below keeps using for as long as
        // the window is open.
        const LootingEquipmentConfigItem& skin = LootTable<LootingEquipmentConfig>().GetData(data->equipmentId);
        CloseOnTap(_closeBtn, *this);
        // The click is locked, since a tap would only lead to this same window.
        _skinControl->Show(skin, true);
        _skinNameText->setText(Words(LocalizeKeys::GetLootingEquipmentName(skin.id)));
        _slotTypeText->setText(Words(LocalizeKeys::GetLootingEquipmentTypeName(skin.slotType)));
        _tierNameText->setText(SkinTierTypeExtensions::GetNameTier(skin.tierType));
        // Auto-loot goes on beneath this window.
        Listen<ShowPowerChangeMessage>(UIScope{}, [this, &skin] { ShowPower(skin); });
        Listen<ChangeLootingSkinsNumberMessage>(LootingScope{}, [this] { _skinControl->UpdateUI(); });
        ShowPower(skin);
        _setPanel->setActive(skin.haveSet);
        // Looked up only for a skin that belongs to a set. Otherwise the panel is hidden, and its
        // texts and buttons are left alone.
        if (skin.haveSet) ShowSet(LootTable<LootingSkinSetConfig>().GetSetIncludeEquipmentId(skin.id));
        // Stands in for the list of stats, which is empty for a skin without bonuses.
        _noStatsObject->setActive(skin.buffs.empty());
        return StatList::Show(_statsContainer, StatList::OfBonuses(skin.buffs));
    }

    // The worth of the skin is the difference between two totals, one with this skin chosen for
    // its slot and one with -1 in its place. Set bonuses are left out of both, so that only the
    // skin's own share remains: 1250 against 1200 reads 50.
    void ShowPower(const LootingEquipmentConfigItem& skin) {
        const auto powerIn = [&](int skinId) {
            return Loot().GetCombatPower(
                {.withoutSkinSet = true, .selectSkinEquipmentType = skin.slotType, .selectSkinId = skinId});
        };
        _powerText->setText(StatList::WholeText(powerIn(skin.id) - powerIn(-1)));
    }

    void ShowSet(const LootingSkinSetConfigItem& set) {
        _setFace->Show(set);
        _setNameText->setText(Words(LocalizeKeys::GetSkinSetName(set.id)));
        _setDescriptionText->setText(Words(LocalizeKeys::GetSkinSetDescription(set.id)));
        // Set type 0 names no step, so the set's window opens at its first tab. The id is copied,
        // as the listener outlives this call.
        UIExtensions::SetClickListener(_setInfoButton, [id = set.id] {
            OpenModal(ModalIds::LOOTING_SKIN_SET_INFO, make<LootingSkinSetModalData>(id, 0, true));
        });
        UIExtensions::SetClickListener(
            _guideButton, [] { OpenModal(ModalIds::MONEY_GUIDE, make<MoneyGuideModalData>(MoneyType::LootingSkin)); });
    }

    FIELDS_AND_BASE(LootingSkinInfoModal, BaseModal, _skinControl, _skinNameText, _slotTypeText, _tierNameText,
                    _powerText, _setNameText, _setDescriptionText, _statsContainer, _setFace, _noStatsObject, _setPanel,
                    _closeBtn, _setInfoButton, _guideButton)
};
COMPONENT(LootingSkinInfoModal);

/// What a skin that is drawn from a tier can be.
struct LootingSkinTierInfoModal : BaseModal<LootingSkinTierInfoModalData> {
    Ref<Text> _tierNameText;
    Ref<BaseUnlimitedScroller> _scroller;
    Ref<Button> _closeBtn;

    Task<> BaseInitialize(Ref<LootingSkinTierInfoModalData> data) override {
        CloseOnTap(_closeBtn, *this);
        _tierNameText->setText(formatText(Words("tier_skins"), engine::enumName(data->tier)));
        SkinCells cells = CellsOfSkins([&](const auto& skin) { return skin.tierType == data->tier; });
        std::ranges::sort(cells, {}, [](const auto& cell) { return cell->configItem.id; });
        // Only the cells in view are refreshed. The others catch up in OnBecomeVisible when they
        // are scrolled in. The list itself needs no rebuilding, because a skin's tier doesn't
        // depend on who owns it.
        Listen<ChangeLootingSkinsNumberMessage>(LootingScope{}, [this] {
            for (const auto& cell : CellsInView<LootingSkinControl>(*_scroller)) cell->UpdateUI();
        });
        return ShowRows(*_scroller, ControlIds::LOOTING_SKIN, cells);
    }

    FIELDS_AND_BASE(LootingSkinTierInfoModal, BaseModal, _tierNameText, _scroller, _closeBtn)
};
COMPONENT(LootingSkinTierInfoModal);

/// All skins of a slot: those that the player has, and the others.
struct LootingSkinTypeInfoModal : BaseModal<LootingSkinTypeInfoModalData> {
    Ref<Text> _titleText, _ownedText, _notOwnedText;
    Ref<BaseUnlimitedScroller> _ownedScroller, _notOwnedScroller;
    Ref<Button> _closeBtn;

    // How many skins of this slot the player had when the lists were last built.
    size_t _listedSkins = 0;

    Task<> BaseInitialize(Ref<LootingSkinTypeInfoModalData> data) override {
        CloseOnTap(_closeBtn, *this);
        _titleText->setText(Words(LocalizeKeys::GetLootingSkinCollectionName(data->type)));
        // Auto-loot, which goes on beneath this window, finds more.
        Listen<ChangeLootingSkinsNumberMessage>(LootingScope{}, [this, slot = data->type] {
            // The message doesn't say which slot has changed. Comparing the number leaves the
            // lists alone when the find was for another slot.
            if (Loot().GetSkins(slot).size() != _listedSkins) run(ListSkins(slot));
        });
        return ListSkins(data->type);
    }

    // The slot is passed by value because the coroutine and its callers' data may part ways at the
    // first wait.
    Task<> ListSkins(LootingEquipmentCostumeType slot) {
        // Noted before the first wait, so a message that comes while the rows are being built is
        // compared with the number this run started from.
        _listedSkins = Loot().GetSkins(slot).size();
        SkinCells all = CellsOfSkins([&](const auto& skin) { return skin.slotType == slot; });
        // Highest tier first. The sort is stable, so skins of one tier keep the order of the
        // table, and the split below keeps it in both lists.
        std::ranges::stable_sort(all, std::greater(), [](const auto& cell) { return cell->configItem.tierType; });
        SkinCells owned, missing;
        for (const auto& cell : all) (Loot().IsOwnedSkin(cell->configItem.id) ? owned : missing).push_back(cell);
        // Both counts are given out of all skins of the slot: with 3 owned of 10, one title gets
        // 3/10 and the other 7/10.
        const auto show = [&](const SkinCells& cells, const char* words, Text& count, BaseUnlimitedScroller& list) {
            count.setText(formatText(Words(words), formatText("{0}/{1}", cells.size(), all.size())));
            return ShowRows(list, ControlIds::LOOTING_SKIN, cells);
        };
        // One list after the other. The vectors belong to this coroutine and live until both are
        // shown.
        co_await show(owned, "owned_skins", *_ownedText, *_ownedScroller);
        co_await show(missing, "not_owned_with_number", *_notOwnedText, *_notOwnedScroller);
    }

    FIELDS_AND_BASE(LootingSkinTypeInfoModal, BaseModal, _titleText, _ownedText, _notOwnedText, _ownedScroller,
                    _notOwnedScroller, _closeBtn)
};
COMPONENT(LootingSkinTypeInfoModal);

}  // namespace
}  // namespace Runtime
