/*
 * Runs a fight from its preparation to the published result. PrepareForFight has to come first, as
 * it sets the two fighters that everything else reads. ExecuteBattleFightingAsync then alternates
 * the sides and gives each turn its own BlockAction, whose steps go through Execute in short
 * lists. After each step CheckFightingStop looks at the death flags, and its true travels up
 * through the callers to end the fight.
 */
#include "looting/combat/CharacterBattleFightingManager.h"

#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/messages/ArenaMessages.h"
#include "core/messages/LootingMessages.h"
#include "data/documents/PVPPlayer.h"
#include "data/operations/pvp/PlayerPVPArenaOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/task/Scheduler.h"
#include "looting/fighters/CharacterBridge.h"

namespace Runtime::Looting {

using engine::Ref;
using engine::Task;

COMPONENT(CharacterBattleFightingManager);

CharacterBattleFightingManager::CharacterBattleFightingManager() = default;
CharacterBattleFightingManager::~CharacterBattleFightingManager() = default;

void CharacterBattleFightingManager::PrepareForFight(Ref<CharacterBridge> player, Ref<CharacterBridge> opponent) {
    SpeedUp = 1;
    _playerBattleCharacter = player;
    _opponentBattleCharacter = opponent;
    player->SetOpponent(*opponent);
    opponent->SetOpponent(*player);
    player->ResetOnStartFight();
    opponent->ResetOnStartFight();
    FinishedPrepared = true;
    WorldMessenger::Publish(LootingScope{}, UpdatedSpeedUpMessage{});
}

void CharacterBattleFightingManager::IncreaseSpeedUp() {
    // From 4 it goes to 8, which isn't above the maximum; from 8 the doubled 16 is, so it starts
    // again at 1.
    SpeedUp = SpeedUp * 2 > MAX_SPEED_UP ? 1 : SpeedUp * 2;
    WorldMessenger::Publish(LootingScope{}, UpdatedSpeedUpMessage{});
}

bool CharacterBattleFightingManager::CheckIsPlayerFightFirst() const {
    // On equal speed the player begins.
    return _playerBattleCharacter->GetTotalStatValue(StatType::Speed) >=
           _opponentBattleCharacter->GetTotalStatValue(StatType::Speed);
}

Task<> CharacterBattleFightingManager::ExecuteBattleFightingAsync(engine::Token token) {
    constexpr float pause = 0.3f;  // at every speed, so that turns can still be told apart
    const Ref<CharacterBridge> player = _playerBattleCharacter, opponent = _opponentBattleCharacter;
    co_await engine::delay(pause, token);
    bool isPlayerTurn = CheckIsPlayerFightFirst();
    for (int number = 0; number < MAX_TURNS; ++number, isPlayerTurn = !isPlayerTurn) {
        // The data starts from its defaults every turn, so stun, combo count and last damage don't
        // carry over.
        BlockAction turn{*this, isPlayerTurn ? *player : *opponent, isPlayerTurn ? *opponent : *player, token, {}};
        turn.data.isPlayerTurn = isPlayerTurn;
        turn.current.ResetPerTurn();
        const std::vector<BlockAction::Step> zombies{&BlockAction::ApplyZombieSkillPreFight};
        // In the arena, turns 0 and 1 give each side its zombie skills before the first blow. They
        // count towards MAX_TURNS, which leaves 58 turns for attacks.
        const Task<bool> played = _isPvp && number < 2 ? Execute(turn, zombies) : ExecuteCharacterFightingAsync(turn);
        if (co_await played) co_return;
        if (!turn.data.isStunned) co_await engine::delay(pause, token);
    }
    // Shares are compared, not points: 50 of 100 beats 400 of 1000. On equal shares the player
    // loses. Exactly one side is marked dead, so the call below always ends the fight.
    const bool isPlayerAhead = player->HealthShare() > opponent->HealthShare();
    CheckFightingStop({.isCharacterDead = !isPlayerAhead, .isOpponentDead = isPlayerAhead}, false, token);
}

Task<bool> CharacterBattleFightingManager::ExecuteCharacterFightingAsync(BlockAction& turn) {
    using B = BlockAction;
    // Poison and healing come before the stun check, so a stunned fighter still gets both. The
    // combo check comes before AfterAttack, which can then read from the data whether another blow
    // follows.
    static const std::vector<B::Step> opening{&B::PoisonCheck, &B::RegenCheck, &B::StunCheck}, blow{&B::PlayAttack},
        hit{&B::ApplyPoisonToOpponentCheck, &B::ApplyStunToOpponentCheck, &B::StealCheck},
        wayBack{&B::ApplyComboToOpponentCheck, &B::AfterAttack}, pet{&B::PlayPetAttack};

    if (co_await Execute(turn, opening)) co_return true;
    // A lost turn also skips the countdown at the end, so zombie effects keep their turns.
    if (turn.data.isStunned) co_return false;
    do {
        if (co_await Execute(turn, blow)) co_return true;
        if (!turn.data.isOpponentDodged) {
            if (co_await Execute(turn, hit)) co_return true;
        }
        // Runs after a dodged blow as well, so a combo can go on from a miss.
        if (co_await Execute(turn, wayBack)) co_return true;
    } while (turn.data.canComboAttack);
    if (co_await Execute(turn, pet)) co_return true;
    if (_isPvp) {
        // Counted down after the blows, so an effect with one turn left still holds for this whole
        // turn.
        turn.current.ZombieEffects().CountDownAsAttacker();
        turn.target.ZombieEffects().CountDownAsDefender();
    }
    co_return false;
}

Task<bool> CharacterBattleFightingManager::Execute(BlockAction& turn, std::vector<BlockAction::Step> steps) {
    for (const BlockAction::Step step : steps) {
        co_await turn.ExecuteAsync(step);
        // Throws before the check below, which could otherwise publish a result for a cancelled
        // fight.
        turn.token.throwIfCancelled();
        if (CheckFightingStop(turn.data, step == &BlockAction::PlayPetAttack, turn.token)) co_return true;
    }
    co_return false;
}

bool CharacterBattleFightingManager::CheckFightingStop(const BlockActionTransitionedData& data, bool afterPetAttack,
                                                       const engine::Token& token) {
    if (!data.isCharacterDead && !data.isOpponentDead) return false;
    // Called on the fighter who died and not awaited, so the result goes out without waiting for
    // it.
    if (afterPetAttack)
        engine::run((data.isCharacterDead ? _playerBattleCharacter : _opponentBattleCharacter)->PlayPetKill(token));
    _playerBattleCharacter->ResetOnEnd();
    _opponentBattleCharacter->ResetOnEnd();
    // Should both be dead, the player wins, since only the opponent's flag counts here.
    PublishResult(data.isOpponentDead);
    return true;
}

void CharacterBattleFightingManager::PublishResult(bool isPlayerWin) const {
    const std::optional<PVPBattleFightingData> stakes = _playerBattleCharacter->PVPBattleFightingData();
    if (!stakes) return WorldMessenger::Publish(LootingScope{}, EnemyFightCompletedMessage{isPlayerWin});
    PVPBattleFightCompletedMessage result;
    result.IsPlayerWin = isPlayerWin;
    result.IsSimulate = IsSimulate;
    // A simulated fight leaves the stakes, the opponent and the revenge flag at the message's
    // defaults.
    if (!IsSimulate) {
        result.DeltaEloWin = stakes->deltaEloPointWhenWin;
        result.DeltaEloLose = stakes->deltaEloPointWhenLose;
        result.DeltaMasterPoint = stakes->deltaMasterPoint;
        result.FightPVPPlayer = Get<SaveLoadManager>().PlayerPVPArenaOperation->CurrentOpponentPlayer();
        result.IsRevenge = IsRevenge;
    }
    WorldMessenger::Publish(PVPArenaScope{}, result);
}

}  // namespace Runtime::Looting
