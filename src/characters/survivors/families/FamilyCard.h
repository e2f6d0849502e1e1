#pragma once
#include "characters/survivors/SurvivorWindow.h"
#include "core/tables/characters/CharacterFamilyConfig.h"

namespace Runtime {

const CharacterFamilyConfigItem& FamilyTable();
int FamilyLevel(int familyId);  ///< 0 until all its members are owned

/// The behaviour of `<family-card/>`: a family's name on the colour of its rarity, and its members, each measured
/// against the family's next level.
struct FamilyCard : BaseWidget {
    Ref<Text> _familyNameText;
    Ref<engine::GradientEffect> _rarityFilter;
    Ref<ControlContainer> _characterContainer;

    /// The members follow every change by themselves; `onChanged` hears those of the family.
    Task<> Show(int familyId, std::function<void()> onChanged);

    FIELDS(FamilyCard, _familyNameText, _rarityFilter, _characterContainer)
};

}  // namespace Runtime
