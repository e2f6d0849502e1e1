#pragma once
#include "core/types/LootingGear.h"
#include "engine/scene/Object.h"

namespace engine {
class Button;
class Text;
}  // namespace engine

namespace Runtime {

class LootingEquipmentInfoItemControl;
class LootingSkinSetSymbol;
struct PlayerLootingEquipmentData;
struct WornSkinSet;

/// One slot of a hero's gear, `<gear-slot/>`. A tap opens its piece.
class LootingEquippedEquipmentControl : public engine::Component {
public:
    /// `gear` is empty for an empty slot. `isLootingUI`: it is the player's own, not a rival's.
    void Initialize(engine::Ref<PlayerLootingEquipmentData> gear, bool isLootingUI);
    void UpdateVisualSet(const std::vector<WornSkinSet>& sets);  ///< marks the piece if it is in one of them
    void UpdateNotiSkin();

    uint8_t SlotTypeIndex() const { return uint8_t(_costumeType); }

    static void describe(engine::Fields<LootingEquippedEquipmentControl>& f);

private:
    LootingEquipmentCostumeType _costumeType{};
    engine::Ref<engine::Object> _emptyHolderGameOject, _contentHolderGameObject, _notiNewSkinGameObject;
    engine::Ref<LootingEquipmentInfoItemControl> _card;
    engine::Ref<engine::Button> _clickButton;
    engine::Ref<engine::Text> _newSkinText;
    engine::Ref<LootingSkinSetSymbol> _symbol;
    engine::Ref<PlayerLootingEquipmentData> _playerData;
    bool _isLootingUI = false;
};

}  // namespace Runtime
