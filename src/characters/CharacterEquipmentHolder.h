#pragma once
#include <vector>

#include "characters/FigureBuilder.h"

namespace Runtime {

/// A person of the stall world, who wears costumes. Its template is `character-rig`.
class CharacterEquipmentHolder : public FigureBuilder {
public:
    engine::Task<> Initialize(int characterId, bool isUI) override;
    /// The parts stay until the next skin.
    void DeInitialize() override;
    /// Skin and costumes in one.
    engine::Task<> Dress(int characterId, std::vector<int32_t> costumeIds, bool isUI);
    /// 0 takes the costume off. Only hats, glasses and tools are seen.
    engine::Task<> Equip(CostumePositionType positionType, int equipmentId, bool isUI);
    bool IsInitialized() const { return _isInitialized; }

    static void describe(engine::Fields<CharacterEquipmentHolder>& f);

private:
    std::string AddressOf(CostumePositionType position, int equipmentId) const override;
    Headwear HeadwearOf(int equipmentId) const override;
    void Play(const std::string& animation) override;

    bool _isInitialized = false;
};

}  // namespace Runtime
