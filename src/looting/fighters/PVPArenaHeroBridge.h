#pragma once
#include "looting/fighters/HeroBridge.h"

namespace Runtime::Looting {

/// One of the two in the arena, with a flag and zombies. It looks as its record says, whatever the player wears.
class PVPArenaHeroBridge : public HeroBridge {
public:
    /// `data` must be a PVPArenaHeroData.
    engine::Task<> Initialize(engine::Ref<CharacterData> data, engine::vec3 position, engine::Token token) override;

    bool IsPVPPlayer() const override { return true; }
    bool IsEnemy() const override { return _data && _data->isHeroOpponent; }
    std::optional<Looting::PVPBattleFightingData> PVPBattleFightingData() const override;
    std::vector<int32_t> GetListZombieEquipped() const override { return _data->statInfo.listZombieIds; }

    static void describe(engine::Fields<PVPArenaHeroBridge>& f) { f.base<HeroBridge>(); }

private:
    CharacterStates GetCharacterStates() override { return ArenaHeroStates(*this); }
    engine::Task<> Dress(engine::Ref<CharacterData> data, engine::Token token) override;
    const char* GetPetPrefabName() const override;
    engine::Task<> GenerateZombiePet(engine::Token token);

    engine::Ref<PVPArenaHeroData> _data;
};

}  // namespace Runtime::Looting
