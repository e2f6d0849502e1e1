#pragma once
#include "characters/HeroLook.h"
#include "characters/preview/ModelPreview.h"
#include "core/types/Actors.h"

namespace Runtime {

class CharacterEquipmentHolder;
class CharacterLootingEquipmentHolder;

/// A survivor as the stalls know them, in costumes. The widget is `character-preview`.
class CharacterPreview : public ModelPreview {
public:
    /// Each costume's id tells its slot.
    engine::Task<> ShowCharacter(int characterId, std::vector<int32_t> costumeIds, engine::Token whileOpen);
    /// Changes one slot of who is shown; 0 takes the costume off.
    void Equip(CostumePositionType position, int costumeId);
    engine::Ref<CharacterEquipmentHolder> Holder() const;  ///< none while nobody is shown

    static void describe(engine::Fields<CharacterPreview>& f);
};

/// A survivor as a looting hero, with gear and aura. The widget is `hero-preview`.
class HeroPreview : public ModelPreview {
public:
    engine::Task<> ShowHero(HeroLook look, engine::Token whileOpen);
    /// Puts the worn hat on or takes it off. Only the picture changes.
    void ShowHat(bool shown);
    engine::Ref<CharacterLootingEquipmentHolder> Holder() const;  ///< none while nobody is shown

    static void describe(engine::Fields<HeroPreview>& f);

private:
    HeroLook _look;
};

}  // namespace Runtime
