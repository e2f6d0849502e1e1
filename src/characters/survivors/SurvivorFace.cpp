/*
 * Draws a survivor's framed icon, its greying and its level-up mark, and ties the tap to the
 * survivor's window. Nothing here follows later changes: call Show again when the level has
 * changed.
 */
#include "characters/survivors/SurvivorFace.h"

#include "characters/survivors/SurvivorWindow.h"
#include "engine/reflect/FieldLists.h"
#include "ui/common/ItemFace.h"

namespace Runtime {

COMPONENT(SurvivorFace);

void SurvivorFace::describe(engine::Fields<SurvivorFace>& f) {
    FIELD_LIST(SurvivorFace, _face, _canLevelUpMark, _clickButton)
}

void SurvivorFace::Show(int characterId, const std::string& iconAddress, bool marksLevelUp) {
    _face->Show(iconAddress, SurvivorRow(characterId).rarityType);
    // Set in both directions, so a face that was grey gets its colours back once the survivor is
    // owned.
    for (const Ref<engine::ColourAdjust>& grey : _face->object().findAllBelow<engine::ColourAdjust>(true))
        grey->setEnabled(SurvivorLevel(characterId) == 0);
    _canLevelUpMark->setActive(marksLevelUp && Survivors().CanLevelUpCharacter(characterId));
    UIExtensions::SetClickListener(_clickButton, [characterId] {
        OpenModal(ModalIds::SURVIVAL_INFO, make<SurvivalCharacterDetailModalData>(characterId));
    });
}

}  // namespace Runtime
