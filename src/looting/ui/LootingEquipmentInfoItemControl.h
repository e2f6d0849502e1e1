#pragma once
#include "ui/common/ItemFace.h"

namespace Runtime {

struct LootingEquipmentConfigItem;
struct PlayerLootingEquipmentData;

/// The card of a piece of looting gear: its picture in the frame of its rarity, with stars, level and tier.
class LootingEquipmentInfoItemControl : public engine::Component {
public:
    /// A level below 1 isn't known yet.
    engine::Task<> UpdateUI(int equipmentId, RarityType rarityType, int star, int level, SkinTierType tierType);
    void Show(const PlayerLootingEquipmentData& gear, int skinId = 0);  ///< in its own skin, unless another is named

    // Gear from a newer game has a row of zeros, and the name of its slot.
    static const LootingEquipmentConfigItem& RowOf(int skinId);
    static std::string NameOf(int skinId);

    static void describe(engine::Fields<LootingEquipmentInfoItemControl>& f);

private:
    engine::Ref<ItemFace> _face;
    engine::Ref<engine::Image> _tierImage;
    engine::Ref<engine::Text> _nameText, _rarityText;  ///< beside the card, where a window wants them
    LoadedIcon _tier;
};

}  // namespace Runtime
