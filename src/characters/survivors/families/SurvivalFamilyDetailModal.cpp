/*
 * Shows one family's present level and buffs, with the requirement and rewards of its next level.
 * The buff rows are built once on opening, battle buffs before tycoon ones, and afterwards have
 * their values updated in place. The card listens for the family's changes and calls back into
 * UpdateUI, which is also run once at the end of the opening.
 */
#include "characters/survivors/SurvivalFamilyStatItemControl.h"
#include "characters/survivors/families/FamilyCard.h"
#include "ui/common/resources/ResourceItemControl.h"

namespace Runtime {
namespace {

/// One family: what it gives now, and what its next level asks for and brings.
struct SurvivalFamilyDetailModal : BaseModal<SurvivalFamilyDetailModalData> {
    Ref<FamilyCard> _card;
    Ref<Text> _levelText, _levelUpRequiredText;
    Ref<ControlContainer> _statsContainer, _nextRewardContainer;
    Ref<Button> _closeButton;

    int _id = 0;

    Task<> BaseInitialize(Ref<SurvivalFamilyDetailModalData> data) override {
        _id = data->familyId;
        const CharacterFamilyDetailConfigItem& family = FamilyTable().GetFamily(_id);
        UIExtensions::SetClickListener(_closeButton, [this] { CloseOnceOpen(); });
        co_await _card->Show(_id, [this] { run(UpdateUI()); });
        for (const BuffBattleStatByStepConfigItem& buff : family.battleBuffs)
            co_await SurvivalFamilyStatItemControl::Show(*_statsContainer, FamilyLevel(_id), buff, true);
        for (const BuffTycoonStatByStepConfigItem& buff : family.tycoonBuffs)
            co_await SurvivalFamilyStatItemControl::Show(*_statsContainer, FamilyLevel(_id), buff, true);
        // Runs once the rows exist and fills the texts and rewards for the first time; the card
        // calls back just for later changes.
        co_await UpdateUI();
    }

    // Reads the level after the wait, so a change that came meanwhile is counted. At level 2 the
    // heading and the buffs show 2, while the requirement and the rewards are those of level 3.
    Task<> UpdateUI() {
        co_await Newest();
        const int level = FamilyLevel(_id);
        _levelText->setText(formatText(Words(LocalizeKeys::KEY_LEVEL_WITH_VALUE), level));
        _levelUpRequiredText->setText(formatText(Words(LocalizeKeys::KEY_CHARACTER_FAMILY_LEVEL_REQUIRED), level + 1));
        SurvivalFamilyStatItemControl::UpdateAll(*_statsContainer, level);
        const ResourceRows& rewards = FamilyTable().GetLevelReward(FamilyTable().GetFamily(_id).rarityType, level + 1);
        co_await ResourceItemControl::ShowAll(_nextRewardContainer, rewards, ControlIds::RESOURCE_ITEM_SIMPLE);
    }

    FIELDS_AND_BASE(SurvivalFamilyDetailModal, BaseModal, _card, _levelText, _levelUpRequiredText, _statsContainer,
                    _nextRewardContainer, _closeButton)
};
COMPONENT(SurvivalFamilyDetailModal);

}  // namespace
}  // namespace Runtime
