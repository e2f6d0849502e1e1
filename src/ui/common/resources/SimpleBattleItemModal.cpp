#include "ui/common/resources/SimpleBattleItemModal.h"

#include "app/ui/BaseModal.h"
#include "core/ids/LocalizeKeys.h"
#include "core/ids/WindowIds.h"
#include "core/l10n/LocalizationManager.h"
#include "core/tables/looting/ArenaItemPackConfig.h"
#include "core/util/UIExtensions.h"
#include "engine/graphics/Effects.h"
#include "engine/graphics/Text.h"
#include "engine/windows/ControlContainer.h"
#include "looting/ui/SimpleStatPanelItem.h"
#include "ui/common/RarityTypeExtensions.h"

namespace Runtime {

using engine::Ref;
using engine::Task;

SimpleBattleItemModalData::SimpleBattleItemModalData(const ArenaItemPackConfigItem& pack)
    : SimpleBattleItemModalData(
          LocalizationManager::GetLocalize(LocalizeKeys::GetLootingEquipmentName(pack.equipmentId)),
          {{Looting::StatType::Health, pack.hp}, {Looting::StatType::Attack, pack.attack}}, pack.rarity, pack.star) {
    for (const LootingStatPresetConfigItem& preset : pack.presetStats) statsValue[preset.statType] += preset.value;
}

struct SimpleBattleItemModal : BaseModal<SimpleBattleItemModalData> {
    Ref<engine::Button> _closeButton;
    Ref<engine::Text> _nameText, _rarityText;
    std::vector<Ref<engine::Object>> _stars;
    std::vector<Ref<engine::GradientEffect>> _rarityEffects;
    std::vector<Ref<engine::DropShadow>> _rarityFilters;
    Ref<engine::ControlContainer> _container;

    Task<> BaseInitialize(Ref<SimpleBattleItemModalData> data) override {
        UIExtensions::SetClickListener(_closeButton, [] { Close(); });
        _nameText->setText(data->nameText);
        _rarityText->setText(LocalizationManager::GetLocalize(LocalizeKeys::GetRarity(data->rarity)));
        RarityTypeExtensions::SetUpRarityFrames(_rarityEffects, _rarityFilters, data->rarity);
        for (int i = 0; i < std::ssize(_stars); ++i) _stars[i]->setActive(i < data->star);
        for (const auto& [type, value] : data->statsValue) {
            const engine::Args args{engine::make<SimpleStatPanelItem::Data>(type, value)};
            co_await _container->show({ControlIds::SIMPLE_STAT_PANEL_ITEM, false}, args);
        }
    }

    FIELDS_AND_BASE(SimpleBattleItemModal, BaseModal, _closeButton, _nameText, _rarityText, _stars, _rarityEffects,
                    _rarityFilters, _container)
};
COMPONENT(SimpleBattleItemModal);

}  // namespace Runtime
