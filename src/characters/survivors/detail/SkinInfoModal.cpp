/*
 * Fills the window that presents one survivor by id, with no check of whether the player owns
 * them: words first, then the figure, then a row for each battle buff in their level-up row.
 */
#include "characters/preview/FigurePreviews.h"
#include "characters/survivors/SurvivalFamilyStatItemControl.h"
#include "characters/survivors/SurvivorWindow.h"

namespace Runtime {
namespace {

/// A survivor as a reward: how they look, and what owning them gives.
struct SkinInfoModal : BaseModal<SkinInfoModalData> {
    Ref<Text> _nameText, _descriptionText;
    Ref<Button> _closeButton;
    Ref<CharacterPreview> _preview;
    Ref<Object> _ownedEffectGroup;
    Ref<ControlContainer> _statsContainer;

    Task<> BaseInitialize(Ref<SkinInfoModalData> data) override {
        const int id = data->characterId;
        UIExtensions::SetClickListener(_closeButton, [this] { CloseOnceOpen(); });
        ShowSurvivorWords(*_nameText, *_descriptionText, id);
        co_await _preview->ShowCharacter(id, {}, Life());
        const std::vector<BuffBattleStatByStepConfigItem>& buffs = LevelUpRowOf(SurvivorRow(id)).battleBuffs;
        // A survivor without buffs leaves no empty group on the window.
        _ownedEffectGroup->setActive(!buffs.empty());
        // The level passed is a fixed 1, not the player's own, so these rows can differ from those
        // that the detail window shows for the same survivor.
        for (const BuffBattleStatByStepConfigItem& buff : buffs)
            co_await SurvivalFamilyStatItemControl::Show(*_statsContainer, 1, buff, false);
    }

    FIELDS_AND_BASE(SkinInfoModal, BaseModal, _nameText, _descriptionText, _closeButton, _preview, _ownedEffectGroup,
                    _statsContainer)
};
COMPONENT(SkinInfoModal);

}  // namespace
}  // namespace Runtime
