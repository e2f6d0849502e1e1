/*
 * Shows one lasting skill in a fight, from the arrival of its icon until its effect is over. Init
 * empties the slot, SetSelected reserves it under a zombie's position, and Triggered fills it when
 * the icon lands. After that each effect message makes it ask the fighters how many turns are
 * left, and it either changes the number or disappears. The count is not kept here by itself: the
 * fighters' effects decide it.
 */
#include "pvp/ui/fight/PVPArenaZombieSkillControl.h"

#include "core/ids/AssetKeys.h"
#include "core/messages/ArenaMessages.h"
#include "core/tables/looting/LootingZombieConfig.h"
#include "engine/reflect/FieldLists.h"
#include "engine/tween/ObjectTweens.h"
#include "looting/fighters/PVPArenaHeroBridge.h"
#include "looting/scene/LootingPVPArenaEntitiesManager.h"

namespace Runtime {

COMPONENT(PVPArenaZombieSkillControl);

void PVPArenaZombieSkillControl::describe(engine::Fields<PVPArenaZombieSkillControl>& f) {
    FIELD_LIST(PVPArenaZombieSkillControl, _content, _textContainer, _vfxDisappear, _imageIcon, _textTurn);
}

void PVPArenaZombieSkillControl::Init() {
    BeginLife();
    // Without a shown skill, effect messages are ignored, so a slot that is only reserved stays
    // quiet.
    _shownSkill = nullptr;
    _zombiePosition = -1;
    _vfxDisappear->setActive(false);
    _content->setActive(false);
    Listen<PVPArenaZombieSkillEffectUpdated>(PVPArenaScope{}, [this] { OnEffectUpdated(); });
}

void PVPArenaZombieSkillControl::SetSelected(int zombiePosition) { _zombiePosition = zombiePosition; }

void PVPArenaZombieSkillControl::Triggered(Ref<FlyIconTriggeredData> data) {
    const auto arrived = data.as<ZombieSkillFlyIconTriggerData>();
    // The icon may land after the slot's life has ended, or bring data of another kind; both are
    // dropped.
    if (!arrived || !IsAlive()) return;
    const LootingZombieConfigItem& skill = arrived->zombieConfigItem;
    // Only a pointer is kept, so the skill's item must outlive its display.
    _shownSkill = &skill;
    _isPlayer = arrived->isPlayer;
    // The number of whichever effect lasts at least one turn is taken, and a stat reduced to zero
    // wins over the rest. With 0 for reduced attack and 3 for increased attack the text starts at
    // x3.
    _turns = skill.skillReduceAttack.turnNumber;
    for (const int turns : {skill.skillIncreaseAttack.turnNumber, skill.skillReduceStatToZero.turnNumber})
        if (turns >= 1) _turns = turns;
    _content->setActive(true);
    _icon.Replace({_imageIcon}, UISpriteKeys::GetZombieSkillIcon(skill.skillIconName), Life());
    // A skill that helps to survive has no turns to count, so its number is hidden.
    _textContainer->setActive(!skill.skillHelpSurvive);
    _textTurn->setText(formatText("x{0}", _turns));
    Punch();
    OnEffectUpdated();  // a quick fight has gone on while the icon flew
}

std::optional<int> PVPArenaZombieSkillControl::TurnsLeft() const {
    const LootingPVPArenaEntitiesManager& arena = Get<LootingPVPArenaEntitiesManager>();
    auto own = arena.LocalPVPArenaHeroBridge, other = arena.FightPVPArenaHeroBridge;
    if (!own || !other) return std::nullopt;
    // From here on "own" is the side that used the skill. For an opponent's attack buff the
    // effects are thus read from the opponent's fighter.
    if (!_isPlayer) std::swap(own, other);
    const auto turnsIn = [this](const auto& effects) -> std::optional<int> {
        const auto found = effects.find(_zombiePosition);
        return found == effects.end() ? std::nullopt : std::optional(found->second.turnNumber);
    };
    // While the help is still there nothing is told, so the icon stays; once it is used up the 0
    // makes the icon disappear.
    if (_shownSkill->skillHelpSurvive) return own->ZombieEffects().ZombieHelpSurvive ? std::nullopt : std::optional(0);
    // The kinds are tried in the same order of precedence in which Triggered chose the number.
    // This one is found by the stat it locks and not by the zombie's position.
    if (_shownSkill->skillReduceStatToZero.turnNumber >= 1) {
        const auto& locks = other->ZombieEffects().DictStatReducedZero;
        const auto lock = locks.find(_shownSkill->skillReduceStatToZero.statType);
        return lock == locks.end() ? std::nullopt : std::optional(lock->second);
    }
    return _shownSkill->skillIncreaseAttack.turnNumber >= 1 ? turnsIn(own->ZombieEffects().DictAttackBuffed)
                                                            : turnsIn(other->ZombieEffects().DictAttackReduced);
}

void PVPArenaZombieSkillControl::OnEffectUpdated() {
    // An effect that is not found gives no number, so the display stays as it is and does not take
    // this for the end.
    const std::optional<int> turns = _shownSkill ? TurnsLeft() : std::nullopt;
    if (!turns) return;
    if (*turns < 1)
        run(PlayVfxDisappear());
    else if (*turns != _turns)
        run(UpdateTextTurnNumber(*turns));
}

Task<> PVPArenaZombieSkillControl::UpdateTextTurnNumber(int turnNumber) {
    // Stored before the wait, so another message with the same number does not start a second
    // change. The text follows when the punch is over.
    _turns = turnNumber;
    Punch();
    co_await engine::delay(0.4f, Life());
    _textTurn->setText(formatText("x{0}", turnNumber));
}

Task<> PVPArenaZombieSkillControl::PlayVfxDisappear() {
    // Cleared before the first wait, so further messages cannot start the disappearance again.
    _shownSkill = nullptr;
    Punch();
    co_await engine::delay(0.2f, Life());
    _vfxDisappear->setActive(true);
    _content->setActive(false);
    co_await engine::delay(0.5f, Life());
    _vfxDisappear->setActive(false);
}

void PVPArenaZombieSkillControl::Punch() {
    // A punch that is cut short would leave the content at an odd size, so the scale goes back to
    // 1 before the next one starts.
    _tween.kill();
    _content->setLocalScale(engine::vec3(1));
    _tween = engine::punchScale(_content, {0.3f, 0.3f, 0}, 0.4f);
}

}  // namespace Runtime
