/*
 * Shows what a costume's recipe needs and forges it. Opening draws a sample of the result with its
 * profit at the first and last level, then lists one cell for each required copy, checked if a
 * spare one covers it. That list also decides whether the button can be pressed and whether the
 * warning shows. It is built again when the number of equipments changes, until a forge has begun;
 * the flag `_forged` ties the button and the listener together.
 */
#include "characters/ui/CostumeWindow.h"
#include "characters/ui/EquipmentControl.h"
#include "core/tables/characters/CostumeForgeConfig.h"
#include "ui/rewards/storage/IntroduceLegendaryChestBannerItemControl.h"

namespace Runtime {
namespace {

struct EquipmentForgeControlData : engine::Shared {
    EquipmentForgeControlData(int32_t costumeId, bool isChecked) : costumeId(costumeId), isChecked(isChecked) {}
    int32_t costumeId;
    // True if a spare copy covers this cell; it switches between the owned mark and the shade.
    bool isChecked;
};

/// One copy that a recipe asks for.
struct EquipmentForgeControl : DataControl<EquipmentForgeControlData> {
    Ref<ItemFace> _face;
    Ref<Object> _ownedMark, _missingShade;
    Ref<Button> _clickButton;

    Task<> BaseInitialize(Ref<EquipmentForgeControlData> data) override {
        _face->Show(UISpriteKeys::GetEquipmentIcon(data->costumeId), CostumeRow(data->costumeId).rarityType);
        _ownedMark->setActive(data->isChecked);
        _missingShade->setActive(!data->isChecked);
        UIExtensions::SetClickListener(_clickButton, [id = data->costumeId] { OpenCostumePreview(id); });
        co_return;
    }

    FIELDS_AND_BASE(EquipmentForgeControl, DataControl, _face, _ownedMark, _missingShade, _clickButton)
};
COMPONENT(EquipmentForgeControl);

/// A costume's recipe. After a forge the character window closes it.
struct EquipmentForgeModal : BaseModal<EquipmentForgeModalData> {
    Ref<Button> _closeButton, _infoButton;
    Ref<CommonButton> _forgeButton;
    Ref<EquipmentControl> _equipmentControl;
    Ref<EquipmentTitle> _title;
    Ref<Text> _levelLimitText, _currentProfitText, _nextProfitText;
    Ref<ControlContainer> _container;
    Ref<Object> _equippedWarning;
    Ref<IntroduceLegendaryChestBannerItemControl> _bannerControl;

    bool _forged = false;

    Task<> BaseInitialize(Ref<EquipmentForgeModalData> data) override {
        const int id = data->costumeId;
        // Reset on each initialization, because `Forge` does nothing while it is set.
        _forged = false;
        UIExtensions::SetClickListener(_closeButton, [this] { CloseOnceOpen(); });
        UIExtensions::SetClickListener(_infoButton, [id] { OpenCostumePreview(id); });
        _forgeButton->SetClickListener([this, id] { Forge(id); });
        _forgeButton->object().setActive(!data->isInfo);

        const Ref<PlayerCostumeData> result = SampleCostume(id);
        const CostumeRarityConfigItem& row = RarityRowOf(*result);
        _title->Show(*result);
        _equipmentControl->Display(result);
        _levelLimitText->setText(LevelText(1, row.maxLevel));
        // The two profits mark the ends of the result's range: level 1 and the highest level of
        // its rarity.
        _currentProfitText->setText(BonusText(row.GetBuffProfit(1)));
        _nextProfitText->setText(BonusText(row.GetBuffProfit(row.maxLevel)));
        _bannerControl->Initialize();
        Listen<ChangeEquipmentsNumberMessage>(EquipmentScope{}, [this, id] {
            if (!_forged) run(ShowRequirements(id));
        });
        co_await ShowRequirements(id);
    }

    Task<> ShowRequirements(int costumeId) {
        co_await Newest();
        co_await _container->cleanup();
        bool isEnough = true, warns = false;
        for (const auto& item :
             Get<DataConfigManager>().GetData<CostumeForgeConfig>()->GetData(costumeId).requiredItems) {
            // Only the first count decides whether the recipe can be met. The wider one is asked
            // for when copies are short, and a single copy found by it is enough for the warning,
            // even if it would not fill the gap.
            const int spare = Wardrobe().CountCopiesForForge(item.requiredCostumeId, false);
            if (spare < item.requiredNumber) {
                isEnough = false;
                warns |= Wardrobe().CountCopiesForForge(item.requiredCostumeId, true) > 0;
            }
            // One cell is shown for each required copy, and the first `spare` of them are checked.
            // With 3 required and 2 spare the cells are checked, checked, missing; with 5 spare
            // all three are checked.
            for (int copy = 0; copy < item.requiredNumber; ++copy) {
                const Args args{make<EquipmentForgeControlData>(item.requiredCostumeId, copy < spare)};
                co_await _container->show({ControlIds::EQUIPMENT_FORGE, false}, args);
            }
        }
        // Set after the loop, since one item that falls short is enough to block the forge.
        _forgeButton->SetInteractable(isEnough);
        _equippedWarning->setActive(warns);
    }

    void Forge(int costumeId) {
        // Testing and setting in one step lets a second tap do nothing. The flag is set before the
        // wardrobe changes, so a message about the new number finds it set and leaves the recipe
        // as it is.
        if (std::exchange(_forged, true)) return;
        Wardrobe().Forge(costumeId);
        Get<SaveLoadManager>().Save(false, false);
        PlaySfx(SoundIds::LEVEL_UP_BIG);
    }

    FIELDS_AND_BASE(EquipmentForgeModal, BaseModal, _closeButton, _infoButton, _forgeButton, _equipmentControl, _title,
                    _levelLimitText, _currentProfitText, _nextProfitText, _container, _equippedWarning, _bannerControl)
};
COMPONENT(EquipmentForgeModal);

}  // namespace
}  // namespace Runtime
