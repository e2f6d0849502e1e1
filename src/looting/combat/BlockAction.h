#pragma once
#include "engine/task/Cancel.h"
#include "engine/task/Task.h"

namespace Runtime::Looting {

class CharacterBattleFightingManager;
class CharacterBridge;

/// What the steps of one turn leave behind for each other.
struct BlockActionTransitionedData {
    bool isPlayerTurn = false;
    bool isStunned = false;         ///< the turn is lost
    bool isOpponentDodged = false;  ///< the last blow
    float lastDealtDamage = 0;
    bool canComboAttack = false;
    int32_t comboAttackedTimesCount = 0;
    bool isCharacterDead = false, isOpponentDead = false;  ///< the player's side and the other, whoever acts
};

/// The steps that a turn of `current` is made of. Each ends when all that it shows is over.
struct BlockAction {
    using Step = engine::Task<> (BlockAction::*)();

    const CharacterBattleFightingManager& manager;
    CharacterBridge& current;
    CharacterBridge& target;
    engine::Token token;
    BlockActionTransitionedData data;

    /// Runs a step and notes who is dead after it.
    engine::Task<> ExecuteAsync(Step step);

    engine::Task<> ApplyZombieSkillPreFight();
    engine::Task<> PoisonCheck();
    engine::Task<> RegenCheck();
    engine::Task<> StunCheck();
    engine::Task<> PlayAttack();
    engine::Task<> ApplyPoisonToOpponentCheck();
    engine::Task<> ApplyStunToOpponentCheck();
    engine::Task<> StealCheck();
    engine::Task<> ApplyComboToOpponentCheck();
    engine::Task<> AfterAttack();
    engine::Task<> PlayPetAttack();

private:
    engine::Task<> ApplyZombieSkill(int slot, int zombieId);
};

}  // namespace Runtime::Looting
