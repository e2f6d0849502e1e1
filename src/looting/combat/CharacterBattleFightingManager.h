#pragma once
#include "engine/scene/Component.h"
#include "looting/combat/BlockAction.h"

namespace Runtime::Looting {

struct PVPArenaHeroData;

/// Plays one fight at a time, turn by turn, and publishes how it ended. It only orders the steps: chances, damage and
/// all that is seen are the fighters' own.
class CharacterBattleFightingManager : public engine::Component {
public:
    static constexpr float MAX_SPEED_UP = 8;
    /// Then the side with less of its health left loses: two who heal more than they hurt would never finish.
    static constexpr int MAX_TURNS = 60;

    CharacterBattleFightingManager();
    ~CharacterBattleFightingManager() override;

    float SpeedUp = 1;
    bool FinishedPrepared = false;

    // Set before each arena fight.
    bool IsRevenge = false;
    bool IsSimulate = false;            ///< a trial between the two records below, which changes nothing
    bool IsSimulateUsingLocal = false;  ///< the player stands in for the first
    engine::Ref<PVPArenaHeroData> FirstSimulateCharacterData, SecondSimulateCharacterData;

    void PrepareForFight(engine::Ref<CharacterBridge> player, engine::Ref<CharacterBridge> opponent);
    /// A fight that is cancelled publishes nothing.
    engine::Task<> ExecuteBattleFightingAsync(engine::Token token);
    void IncreaseSpeedUp();  ///< 1, 2, 4, 8, 1

    bool IsPvp() const { return _isPvp; }
    const engine::Ref<CharacterBridge>& PlayerBattleCharacter() const { return _playerBattleCharacter; }
    const engine::Ref<CharacterBridge>& OpponentBattleCharacter() const { return _opponentBattleCharacter; }

    FIELDS(CharacterBattleFightingManager, _isPvp)

private:
    bool CheckIsPlayerFightFirst() const;
    // These answer whether the fight is over.
    engine::Task<bool> ExecuteCharacterFightingAsync(BlockAction& turn);
    engine::Task<bool> Execute(BlockAction& turn, std::vector<BlockAction::Step> steps);
    bool CheckFightingStop(const BlockActionTransitionedData& data, bool afterPetAttack, const engine::Token& token);
    void PublishResult(bool isPlayerWin) const;

    bool _isPvp = false;
    engine::Ref<CharacterBridge> _playerBattleCharacter, _opponentBattleCharacter;
};

}  // namespace Runtime::Looting
