#pragma once
#include <vector>

#include "engine/bus/Hub.h"
#include "engine/scene/Object.h"
#include "engine/task/Task.h"

namespace Runtime {

class BattlePoints;
class PlayerLootingOperation;
struct BattleSide;
struct PlayerLootingEquipmentData;
struct PVPBattleFightCompletedMessage;

namespace Looting {
class BossBridge;
class CharacterBattleFightingManager;
class CharacterBridge;
class HeroBridge;
class LootCrate;
class ModelHolder;
class PVPArenaHeroBridge;
class PVPTombStone;
class TombStone;
struct CharacterData;
}  // namespace Looting

/// What the hero is busy with.
enum class LootingStateType { None, Looting, Fight };

/// Owns all that lives on the looting road and in the arena, and leads through what happens there. Everything is rented
/// and stays active while the player looks elsewhere; what is to be shown waits for the looting window.
class LootingPVPArenaEntitiesManager : public engine::Component {
public:
    LootingPVPArenaEntitiesManager();
    ~LootingPVPArenaEntitiesManager() override;

    // Lifetime and the hero: LootingPVPArenaEntitiesManager.cpp

    bool IsHaveVisual = false;  ///< the looting window is shown; it says so itself
    Runtime::LootingStateType LootingStateType{};
    int32_t CurrentCombatPower = 0;
    engine::Ref<Looting::HeroBridge> HeroBridge;

    engine::Task<> Initialize();
    void DeInitialize();
    bool IsHaveRewardsToShow() const { return _isHaveRewardsToShow; }
    /// The music that fits the state, if the looting window is shown or `isHaveVisual` says that it is about to be.
    void PlayMusic(bool isHaveVisual);
    /// The power changes at once; a hero who fights gets new stats and weapons afterwards.
    void HandleUpdateHeroStats();
    void LoadPlayerStats();

    BattleSide GetBattleSide(bool isPvp, bool isEnemy) const;

    // Crates: CrateRun.cpp

    engine::Ref<Looting::LootCrate> CurrentLootCrate;
    bool CrateIsReachedMeetingPosition = false;  ///< set by the road

    /// Brings a crate; its ticket is paid once it is opened. False without a ticket, and while the hero is busy.
    engine::Task<bool> StartLooting(bool isFromUi, bool isFromAutoLoot);
    engine::vec3 MeetingCratePosition() const { return _lootCrateMeetingPositionTransform->position(); }
    engine::vec3 CrateStopPosition() const { return _crateStopPosition->position(); }

    // Bosses: BossFight.cpp

    engine::Ref<Looting::BossBridge> CurrentBossBridge;
    std::vector<engine::Ref<Looting::TombStone>> TombStones;
    bool EnemyIsReachedMovebackPosition = false;  ///< set by a boss that has won and walked off

    Looting::CharacterBattleFightingManager& LootingFightManager() const;
    /// Ends with the last turn; FinishedFightMessage follows once the result is shown. Nothing while the hero is busy.
    engine::Task<> StartFightBoss();
    engine::Task<> RemoveCurrentBossAndSpawnTombStone(engine::vec3 spawnPosition, engine::Token token);
    void RemoveTombeStone(Looting::TombStone& tombStone);

    // The arena: ArenaFight.cpp

    engine::Ref<Looting::PVPArenaHeroBridge> LocalPVPArenaHeroBridge, FightPVPArenaHeroBridge;

    Looting::CharacterBattleFightingManager& PVPFightManager() const;
    Looting::ModelHolder& ArenaFlagContainer(bool isOpponent) const;
    /// Against the opponent that was picked, or as the arena's fight manager is told to simulate.
    engine::Task<> StartFightOpponent();
    /// Stops the fight if it still runs, and clears the arena.
    void HandlePVPArenaBattleEnded();
    engine::Task<> RemoveCurrentPVPHeroAndSpawnTombStone(engine::Ref<Looting::PVPArenaHeroBridge> pvpHero,
                                                         engine::vec3 spawnPosition, engine::Token token);

    static void describe(engine::Fields<LootingPVPArenaEntitiesManager>& f);

private:
    using Fighter = engine::Ref<Looting::CharacterBridge>;

    /// What the crates since the player's last tap have brought besides gear.
    struct RunFinds {
        std::vector<int32_t> newSkinIds;
        int32_t firstSkinId = 0;  ///< new or not
        int64_t numberOfDuplicateCoin = 0, numberOfTicketGenerated = 0, numberOfDuplicates = 0;
    };

    engine::Token LifeTime() const { return _lifeTimeCts.token(); }
    static PlayerLootingOperation& Rules();
    void Subscribe();
    template <class... Message>
    void UpdateHeroOn();
    engine::Task<> SpawnHeroAsync();
    void RefreshHero();
    void SetHaveRewardsToShow(bool value);
    bool CanShowWindow() const;
    static engine::Task<Fighter> SpawnFighter(const char* address, engine::Ref<Looting::CharacterData> data,
                                              engine::vec3 position, engine::Token token);
    static engine::Task<> WalkInAndFight(Looting::CharacterBattleFightingManager& fight, Fighter player,
                                         Fighter opponent, engine::Token token);
    static engine::Task<engine::Ref<engine::Object>> PlaceTombStone(const char* address, engine::vec3 position,
                                                                    engine::Token token);

    engine::Task<> SpawnLootCrateAsync();
    engine::Task<> ProcessFinishingLootCrateAsync();
    engine::Task<> ShowGearReward(engine::Ref<PlayerLootingEquipmentData> found, int number);
    /// The crate counts as `number`. Auto-loot brings the next one after `pause`; otherwise the run ends.
    engine::Task<> PayAndGoOn(int number, float pause);
    void CheckAndGenerateSkin(int number);
    void RemoveCrateAndReceiveExp(int number);
    void RemoveCrate();
    void EndRun();
    engine::Task<> CheckAndPresentSkinRewards(RunFinds finds, bool isFromAutoLoot);
    engine::Task<> PresentLevelUpVisualAsync();
    bool IsLootingWindowOnTop() const;

    engine::Task<> SpawnBossAsync();
    engine::Task<> PresentFightCompleteAsync(bool isPlayerWin);
    engine::Task<> PresentWin(engine::Token token);
    engine::Task<> PresentLoss(engine::Token token);
    void EndBossFight();
    void RemoveBoss();

    engine::Task<> SetUpArena(engine::Token token);
    engine::Task<> PresentPVPFightCompleteAsync(PVPBattleFightCompletedMessage message);

    engine::Ref<BattlePoints> _lootingPoints, _arenaPoints;
    engine::Ref<engine::Object> _lootCrateSpawnPositionTransform, _lootCrateMeetingPositionTransform,
        _crateStopPosition;
    engine::Ref<Looting::ModelHolder> _pvpArenaScenaryHolder, _pvpArenaLeftFlagContainer, _pvpArenaRightFlagContainer;
    engine::Ref<Looting::CharacterBattleFightingManager> _lootingFightManager, _pvpFightManager;

    engine::Subscriptions _subscriptions;
    engine::CancelSource _lifeTimeCts;
    engine::CancelSource _arenaCts;  ///< ends with the arena fight's scene
    bool _isHaveRewardsToShow = false;
    bool _isHeroOutdated = false, _isPetOutdated = false;
    RunFinds _finds;
    bool _isLootSkinFromAutoLoot = false;
    engine::Task<> _levelUpBanner;  ///< ends once it is seen
    engine::Ref<Looting::PVPTombStone> _arenaTombStone;
};

}  // namespace Runtime
