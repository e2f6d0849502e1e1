#pragma once
#include <functional>

#include "characters/FigureBuilder.h"
#include "characters/HeroLook.h"

namespace Runtime {

/// A looting hero, who wears gear, the arena's bell and the aura of a set. Its template is `hero-rig`.
class CharacterLootingEquipmentHolder : public FigureBuilder {
public:
    engine::Task<> Initialize(int characterId, bool isUI) override;
    /// Returns every part, also those that are still on their way.
    void DeInitialize() override;
    /// 0 takes the piece off. `currentEquippedIds`, all that is worn, decide the aura.
    engine::Task<> Equip(CostumePositionType positionType, int equipmentId, bool isUI,
                         std::vector<int32_t> currentEquippedIds);
    engine::Task<> CheckAndUpdateAuraAsync(bool isForUI, const std::vector<int32_t>& currentEquippedIds);
    /// The skin and every piece in one call.
    engine::Task<> Dress(HeroLook look, bool isUI);

    void PlayWalkSoundWhenLoot();
    std::function<bool()> isWalkingToLoot;  ///< set by the fighter that it is the body of

    static void describe(engine::Fields<CharacterLootingEquipmentHolder>& f);
    CALLS(CharacterLootingEquipmentHolder, PlayWalkSoundWhenLoot)

private:
    std::string AddressOf(CostumePositionType position, int equipmentId) const override;
    Headwear HeadwearOf(int equipmentId) const override;
    void Play(const std::string& animation) override;

    Point bellHolder, auraHolder;
    std::vector<int32_t> _wornIds;  // as of the latest request
    bool _isReleased = false;
};

}  // namespace Runtime
