#pragma once
#include "core/types/Resources.h"
#include "ui/common/LoadedIcon.h"

namespace engine {
class DropShadow;
class GradientEffect;
class Text;
}  // namespace engine

namespace Runtime {

/// The card of a piece of looting gear: its picture in the frame of its rarity, with stars, level and tier.
class LootingEquipmentInfoItemControl : public engine::Component {
public:
    /// A level below 1 isn't known yet.
    engine::Task<> UpdateUI(int equipmentId, RarityType rarityType, int star, int level, SkinTierType tierType);

    static void describe(engine::Fields<LootingEquipmentInfoItemControl>& f);

private:
    engine::Ref<engine::Image> _equipmentIcon, _tierImage;
    std::vector<engine::Ref<engine::Object>> _stars;
    engine::Ref<engine::Text> _levelText, _rarityText;
    std::vector<engine::Ref<engine::GradientEffect>> _rarityGradientEffects;
    std::vector<engine::Ref<engine::DropShadow>> _rarityShadowFilters;
    LoadedIcon _icon, _tier;
};

}  // namespace Runtime
