/*
 * Shows a window with the name, rarity, stars and stats of one battle item. The data either comes
 * ready from the caller or is made from looting gear, whose base values and effects are merged
 * into one map of stats. BaseInitialize then sets the texts, frames and stars and adds one panel
 * item for each entry of that map.
 */
#include "ui/common/resources/SimpleBattleItemModal.h"

#include "app/ui/BaseModal.h"
#include "core/ids/LocalizeKeys.h"
#include "core/ids/WindowIds.h"
#include "core/l10n/LocalizationManager.h"
#include "core/util/UIExtensions.h"
#include "data/documents/LootingRecords.h"
#include "engine/graphics/Effects.h"
#include "engine/graphics/Text.h"
#include "engine/windows/ControlContainer.h"
#include "looting/ui/SimpleStatPanelItem.h"
#include "ui/common/RarityTypeExtensions.h"

namespace Runtime {

using engine::Ref;
using engine::Task;

SimpleBattleItemModalData::SimpleBattleItemModalData(const PlayerLootingEquipmentData& gear)
    : SimpleBattleItemModalData(LocalizationManager::GetLocalize(LocalizeKeys::GetLootingEquipmentName(gear.Id)),
                                {{Looting::StatType::Health, gear.Hp}, {Looting::StatType::Attack, gear.Atk}},
                                gear.RarityType, gear.Stars) {
    // An effect on a stat that is already there is added to it, and a new stat starts at 0. Attack
    // 100 with effects of 20 and 5 on Attack gives a single row of 125.
    for (const PlayerEffectStatData& effect : gear.EffectStatsData)
        statsValue[effect.EffectStatType] += effect.EffectStatValue;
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
        // With star at 3 the objects 0, 1 and 2 are on and the rest off; a number above the size
        // of the list just lights them all.
        for (int i = 0; i < std::ssize(_stars); ++i) _stars[i]->setActive(i < data->star);
        // The map is sorted by stat type, so rows follow the order of that enum and not the order
        // in which stats were added.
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
