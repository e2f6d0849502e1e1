/*
 * Declares the hero as a fighter whose look is kept by equipmentHolder, and leaves open where an
 * arena hero differs. CreateModel3DAsync is the fixed frame that calls Dress and GetPetPrefabName,
 * so a subclass changes clothes or pet by overriding these two.
 */
#pragma once
#include "engine/bus/Hub.h"
#include "looting/fighters/CharacterBridge.h"

namespace Runtime {
class CharacterLootingEquipmentHolder;
}

namespace Runtime::Looting {

class CrateLootingTimeBar;

/// The player on the looting road, in the skin and gear that are worn right now.
class HeroBridge : public CharacterBridge {
public:
    Looting::EntityType EntityType() const override { return EntityType::Hero; }
    void SetAnimation(const std::string& animation, float animationSpeed, bool forceUpdate = false) override;
    void SetCharacterHealthBarVisual(bool isVisible) override;
    void Destroy() override;

    void UpdateCrateLootingTimeBar(float lootingTimePercent);
    void SetCrateLootingTimeBarVisual(bool isVisible);

    static void describe(engine::Fields<HeroBridge>& f);

protected:
    CharacterStates GetCharacterStates() override { return HeroStates(*this); }
    engine::Task<> CreateModel3DAsync(engine::Ref<CharacterData> data, engine::Token token) override;
    void PlayAttackAnimation(CharacterAnimType type, float animationSpeed) override;
    // An override that doesn't call this one gets no updates from gear and skin messages.
    virtual engine::Task<> Dress(engine::Ref<CharacterData> data, engine::Token token);
    virtual const char* GetPetPrefabName() const;

    engine::Ref<CharacterLootingEquipmentHolder> equipmentHolder;

private:
    engine::Task<> UpdateVisual3D();
    void EquipEquipment(LootingEquipmentCostumeType slot);

    engine::Ref<CrateLootingTimeBar> crateLootingTimeBar;
    // The handlers capture this, so Destroy has to drop them.
    engine::Subscriptions _subscriptions;
};

}  // namespace Runtime::Looting
