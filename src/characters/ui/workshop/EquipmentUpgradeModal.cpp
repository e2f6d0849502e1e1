/*
 * Turns picked costumes and blueprints into experience for one costume. Loading makes one entry
 * for each single copy, and the entries' `isSelected` flags are the only record of the picks: taps
 * and rarity filters set them, and `Selected` gathers them anew for both the preview and the
 * upgrade. The preview asks the wardrobe for the growth without applying it. Upgrading clears the
 * entries, spends the materials and saves, and a change in the number of equipments loads the list
 * again.
 */
#include <set>

#include "characters/ui/CostumeWindow.h"
#include "characters/ui/workshop/MaterialControls.h"
#include "core/util/Constants.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "engine/controls/Slider.h"
#include "ui/common/Showing.h"

namespace Runtime {
namespace {

/// Levels a costume up with others of its type, and shows beforehand what that will bring.
struct EquipmentUpgradeModal : BaseModal<EquipmentUpgradeModalData> {
    // The picks, sorted by kind. `count` covers both: 2 costumes and 3 copies of blueprint 5 give
    // two costumes, the map entry 5 to 3, and a count of 5.
    struct Materials {
        PlayerCostumeOperation::Costumes costumes;
        engine::Map<int32_t, int32_t> blueprintMap = decltype(blueprintMap)::make();
        int count = 0;
    };

    Ref<Button> _closeButton;
    Ref<CommonButton> _upgradeButton;
    std::vector<Ref<Button>> _filterButtons;  ///< by rarity, from Common on
    Ref<BaseUnlimitedScroller> _scroller;
    Ref<EquipmentControl> _equipmentControl;
    Ref<EquipmentTitle> _title;
    Ref<Text> _currentLevelText, _nextLevelText, _currentProfitText, _nextProfitText, _salvageText;
    Ref<engine::Slider> _progressBar;
    Ref<Image> _typeImage;
    Ref<Object> _levelUpEffect, _emptyNotice;

    Ref<PlayerCostumeData> _item;
    std::vector<Ref<EquipmentUpgradeControlData>> _upgradeControlData;
    std::set<RarityType> _filteredRarities;
    LoadedIcon _typeIcon;

    Task<> BaseInitialize(Ref<EquipmentUpgradeModalData> data) override {
        _item = Wardrobe().TryGetData(data->uid);
        // The window is opened by uid, so the costume may not be found; opening is then cancelled
        // before anything is wired.
        if (!_item) throw engine::Cancelled();
        UIExtensions::SetClickListener(_closeButton, [this] { CloseOnceOpen(); });
        _upgradeButton->SetClickListener([this] { Upgrade(); });
        // The buttons count from 0 and the rarities here from 1, so the button at index 2 filters
        // for `RarityType(3)`.
        for (int index = 0; index < std::ssize(_filterButtons); ++index)
            UIExtensions::SetClickListener(_filterButtons[index], [this, index] { Filter(RarityType(index + 1)); });
        Listen<OnToggleSelectUpgradeMessage>(EquipmentScope{}, [this] { UpdateUI(); });
        Listen<ChangeEquipmentsNumberMessage>(EquipmentScope{}, [this] { run(LoadItems()); });
        // Clears what an earlier use left, so that `LoadItems` has no old picks to carry over.
        PickNothing();
        _levelUpEffect->setActive(false);
        _title->Show(*_item);
        _typeIcon.Show(_typeImage, UISpriteKeys::GetEquipmentTypeIcon(_item->CostumeType), Life());

        SaveLoadManager& player = Get<SaveLoadManager>();
        // Opening the window is enough to complete this tutorial step. The test keeps later
        // openings from saving again.
        if (!player.PlayerTrackingOperation->IsCompletedSoftTutorialId(TutorialSoftId::INTRODUCE_UPGRADE_ITEM)) {
            player.PlayerTrackingOperation->CompleteSoftTutorialId(TutorialSoftId::INTRODUCE_UPGRADE_ITEM);
            player.Save(false, false);
        }
        co_await LoadItems();
    }

    void PickNothing() {
        _filteredRarities.clear();
        _upgradeControlData.clear();
    }

    Task<> LoadItems() {
        EquipmentControl::Rows rows =
            EquipmentControl::Copies(Wardrobe().GetEquipments(_item->CostumeType), true, _item);
        // A blueprint with `Number` 3 puts the same row in three times, and one with 0 adds none.
        // Each place gets its own entry below, so the copies can be picked one by one though they
        // share a row.
        for (const Ref<PlayerCostumeBluePrintData>& blueprint : Wardrobe().GetBluePrints(_item->CostumeType))
            rows.insert(rows.end(), blueprint->Number, make<EquipmentControlData>(*blueprint, true));
        EquipmentControl::SortBestFirst(rows);
        const auto before = std::exchange(_upgradeControlData, {});
        for (const Ref<EquipmentControlData>& row : rows)
            _upgradeControlData.push_back(make<EquipmentUpgradeControlData>(row));
        // The entries are new, so they are matched with the old ones by costume id and player
        // data. Copies of one blueprint have the same key, as they come from one row.
        PickAgain(before, _upgradeControlData, [](const EquipmentUpgradeControlData& entry) {
            return std::pair(entry.data->costumeId, entry.data->playerData.raw());
        });
        _emptyNotice->setActive(rows.empty());
        _equipmentControl->Display(_item);
        UpdateUI();
        return ShowRows(*_scroller, ControlIds::EQUIPMENT_UPGRADE, _upgradeControlData);
    }

    void Filter(RarityType rarity) {
        // Works as a switch: `erase` answers 0 if the rarity was not in the set, and only then is
        // it added.
        if (!_filteredRarities.erase(rarity)) _filteredRarities.insert(rarity);
        // The filters decide anew for every entry, so picks made by hand are lost if their rarity
        // is not switched on. With rarity 1 on and 2 tapped, all selectable entries of both are
        // picked.
        for (const Ref<EquipmentUpgradeControlData>& entry : _upgradeControlData)
            entry->isSelected = entry->IsSelectable() && _filteredRarities.contains(entry->data->rarityType);
        for (const auto& cell : CellsInView<EquipmentUpgradeControl>(*_scroller)) cell->UpdateUI();
        UpdateUI();
    }

    Materials Selected() const {
        Materials materials;
        for (const Ref<EquipmentUpgradeControlData>& entry : _upgradeControlData) {
            if (!entry->isSelected) continue;
            ++materials.count;
            if (entry->data->isBluePrint)
                ++materials.blueprintMap[entry->data->costumeId];
            else
                materials.costumes.push_back(entry->data->playerData);
        }
        return materials;
    }

    void UpdateUI() {
        const Materials materials = Selected();
        const std::string count = InColor(Constants::GREEN_COLOR, std::to_string(materials.count));
        _salvageText->setText(materials.count == 0
                                  ? Words(LocalizeKeys::KEY_SELECT_ITEMS_TO_SALVAGE)
                                  : formatText(Words(LocalizeKeys::KEY_ITEMS_WILL_BE_SALVAGED), count));
        _upgradeButton->SetInteractable(materials.count > 0);

        const CostumeRarityConfigItem& row = RarityRowOf(*_item);
        // With nothing picked this asks for the growth by no materials, so the same lines also
        // draw the present state.
        const auto growth =
            Wardrobe().GrowthBy(*_item, Wardrobe().ExpOfMaterials(materials.costumes, materials.blueprintMap));
        // Growth is cut at the rarity's highest level, and the bonus shows the levels really
        // gained: level 8 with a growth of 5 and a limit of 10 reaches 10 and shows +2.
        const int level = _item->Level, reached = std::min(level + growth.Levels, row.maxLevel);
        const std::string bonus = " " + InColor(Constants::GREEN_COLOR, formatText("+{0}", reached - level));
        // At the highest level the bar is full, whatever progress is left over.
        _progressBar->setValue(reached == row.maxLevel ? 1 : growth.Progress);
        _currentLevelText->setText(LevelText(level) + (reached > level ? bonus : ""));
        _nextLevelText->setText(LevelText(reached));
        _currentProfitText->setText(BonusText(row.GetBuffProfit(level)));
        _nextProfitText->setText(BonusText(row.GetBuffProfit(reached)));
    }

    void Upgrade() {
        // The picks are copied out before the entries are cleared, and cleared before the upgrade,
        // so a reload that it sets off finds no spent materials to pick again.
        const Materials materials = Selected();
        if (materials.count == 0) return;
        PickNothing();
        const auto answer = Wardrobe().Upgrade(_item->CostumeUid, materials.costumes, materials.blueprintMap);
        Get<SaveLoadManager>().Save(false, false);
        // Experience that does not reach a new level plays only the smaller sound, without the
        // effects.
        if (answer.Levels > 0) {
            ShowAgain(*_levelUpEffect);
            ShowAgain(_equipmentControl->object());
        }
        PlaySfx(answer.Levels > 0 ? SoundIds::LEVEL_UP_BIG : SoundIds::LEVEL_UP);
        // At the highest level there is nothing left to add, so the window closes itself.
        if (answer.IsMaxLevel) CloseOnceOpen();
    }

    FIELDS_AND_BASE(EquipmentUpgradeModal, BaseModal, _closeButton, _upgradeButton, _filterButtons, _scroller,
                    _equipmentControl, _title, _currentLevelText, _nextLevelText, _currentProfitText, _nextProfitText,
                    _salvageText, _progressBar, _typeImage, _levelUpEffect, _emptyNotice)
};
COMPONENT(EquipmentUpgradeModal);

}  // namespace
}  // namespace Runtime
