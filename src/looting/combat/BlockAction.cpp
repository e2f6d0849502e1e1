/*
 * Carries out the single steps that a fighter's turn consists of. The caller hands a step to
 * ExecuteAsync, which awaits it and then refreshes both death flags, so that a fight can stop
 * after any step. The steps pass results on through `data`, which makes their order matter. A
 * check that doesn't apply returns an empty task and costs no time.
 */
#include "looting/combat/BlockAction.h"

#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/DataConfigManager.h"
#include "core/messages/RowMessages.h"
#include "engine/task/Scheduler.h"
#include "looting/combat/CharacterBattleFightingManager.h"
#include "looting/combat/ZombieSkillEffects.h"
#include "looting/fighters/CharacterBridge.h"

namespace Runtime::Looting {

using engine::Task;

Task<> BlockAction::ExecuteAsync(Step step) {
    co_await (this->*step)();
    // The flags belong to fixed sides while `current` and `target` swap every turn: in the
    // opponent's turn isCharacterDead is read from `target`.
    data.isCharacterDead = (data.isPlayerTurn ? current : target).IsDead();
    data.isOpponentDead = (data.isPlayerTurn ? target : current).IsDead();
}

Task<> BlockAction::PoisonCheck() {
    return current.IsPoisoned() ? current.TakePoisonDamage(manager.SpeedUp, token) : Task<>();
}

Task<> BlockAction::RegenCheck() { return current.CanRegen() ? current.RegenHealth(manager.SpeedUp, token) : Task<>(); }

Task<> BlockAction::StunCheck() {
    // A stun is used up as it is read, so it costs one turn. ResetStunnedStatus waits for the next
    // check that finds no stun.
    data.isStunned = std::exchange(current.isStunned, false);
    if (!data.isStunned) current.ResetStunnedStatus(manager.SpeedUp);
    return {};
}

Task<> BlockAction::PlayAttack() { return current.PresentAttackAsync(manager, data, token); }

Task<> BlockAction::ApplyPoisonToOpponentCheck() {
    return current.CanCausePoison() ? target.GetPoisoned(token) : Task<>();
}

Task<> BlockAction::ApplyStunToOpponentCheck() {
    return current.CanCauseStun() ? target.GetStunned(manager.SpeedUp, token) : Task<>();
}

Task<> BlockAction::StealCheck() {
    // Takes the damage noted in `data`, so it has to follow the blow it belongs to.
    return current.CanSteal() ? current.Steal(manager.SpeedUp, data.lastDealtDamage, token) : Task<>();
}

Task<> BlockAction::ApplyComboToOpponentCheck() {
    // Passes the number of checks already made this turn: 0 after the first blow, 1 after the
    // second.
    data.canComboAttack = current.CanComboAttack(data.comboAttackedTimesCount++);
    return {};
}

Task<> BlockAction::AfterAttack() { return current.PresentAfterAttackAnimationAsync(manager, data, token); }

Task<> BlockAction::PlayPetAttack() {
    return current.CanPetAttack() ? current.PresentPetAttackAsync(manager, data, token) : Task<>();
}

Task<> BlockAction::ApplyZombieSkillPreFight() {
    const std::vector<int32_t> zombieIds = current.GetListZombieEquipped();
    for (int slot = 0; slot < std::ssize(zombieIds); ++slot) {
        // The fighter's presentation gets the skill as a callback and so chooses the moment it
        // takes effect. The captures by reference hold because the presentation is awaited before
        // the loop moves on.
        const AwaitableApplyAction apply = [&] { return ApplyZombieSkill(slot, zombieIds[slot]); };
        co_await current.PresentZombieSkillPreFightAsync(slot, manager, token, apply);
        co_await engine::delay(0.25f / manager.SpeedUp, token);
    }
}

Task<> BlockAction::ApplyZombieSkill(int slot, int zombieId) {
    const LootingZombieConfigItem& zombie = Get<DataConfigManager>().GetData<LootingZombieConfig>()->GetData(zombieId);
    if (zombie.skillCauseDamagePercent > 0)
        target.TakeAttackDamage(zombie.skillCauseDamagePercent * current.GetDealtDamage(false), false);
    if (zombie.skillReduceStatToZero.turnNumber >= 1)
        target.ZombieEffects().GetReducedStatZero(zombie.skillReduceStatToZero);
    // Entries are kept by slot: zombies in different slots add up, while the same slot replaces
    // its earlier entry.
    if (zombie.skillReduceAttack.turnNumber >= 1)
        target.ZombieEffects().DictAttackReduced[slot] = zombie.skillReduceAttack;
    if (zombie.skillIncreaseAttack.turnNumber >= 1)
        current.ZombieEffects().DictAttackBuffed[slot] = zombie.skillIncreaseAttack;
    if (zombie.skillCausePoisonAtAttack) co_await target.GetPoisoned(token);
    if (zombie.skillHelpSurvive) current.ZombieEffects().ZombieHelpSurvive = true;
    WorldMessenger::Publish(
        PVPArenaScope{}, PVPArenaZombieSkillActivatedMessage{zombie, target.TextDamagePosition(), !current.IsEnemy()});
}

}  // namespace Runtime::Looting
