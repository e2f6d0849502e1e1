// The five mini events.
#pragma once
#include "data/operations/events/PlayerMiniGameEventOperationBase.h"

namespace Runtime {

struct BoatBreakerEventConfigItem;
struct EasterEggEventConfigItem;
struct PlayerWorldEventBotData;
struct SlotMachineEventConfigItem;
struct ZombieHuntEventConfigItem;
struct ZombieHuntIncreaseSpotConfigItem;
struct ZombieHuntRarityChestLevelConfigItem;
struct ZombieZoneConfigItem;

/// Boats lie hidden on a board of 8 by 8 slots, which are numbered row by row from 0.
class PlayerBoatBreakerEventOperation : public PlayerMiniGameEventOperationBase {
public:
    static constexpr int SIDE = 8;
    struct Revealed {
        bool isHit = false, isBoatFound = false, wasRevealed = false;
    };

    PlayerBoatBreakerEventOperation(engine::Ref<PlayerMiniGameData> data, engine::Ref<PlayerWorldData> worldData,
                                    engine::Ref<PlayerGeneralRankOperation> generalRankOperation);
    engine::Task<bool> CheckAndInitBoatBreakerEvent(int eventId, int dataId, int visualId, engine::DateTime startTime,
                                                    engine::DateTime endTime);
    const BoatBreakerEventConfigItem& Row() const;
    void AnnounceProgress() const override;

    /// By boat: its slots along its width, then those across.
    engine::Map<int32_t, engine::List<int32_t>> BoatPositions() const;
    engine::List<int32_t> PositionRevealed() const;
    int BoatAt(int index) const;  ///< or -1
    bool IsRevealedSlot(int index) const { return PositionRevealed().contains(index); }
    Revealed RevealSlot(int index, int boatIndex);
    bool IsBoatFound(int boatIndex) const;
    bool IsFoundAllAvailableSlots() const;
    bool IsClaimedBoatRevealed(int boatIndex) const;
    void ClaimRevealBoatRewards(int boatIndex);  ///< pays the milestone point, each time
    bool ShouldClaimCompleteBoardReward() const;
    void GenerateNewBoard(const BoatBreakerEventConfigItem& configItem);
    void GenerateBoatPositions(const BoatBreakerEventConfigItem& configItem);
    /// Takes its slots out of the free ones. A boat without room is left off the board.
    void CreateBoat(int index, int width, int height, std::vector<int32_t>& availableIndeces);

private:
    SeasonRow RowOf(int dataId) const override;
    CoinRow Coins() const override;
    void BeginGame() override;
    void RepairGame() override;
};

/// A figure goes round a board by dice and collects the pieces of sets. Slots and rolls count from 1.
class PlayerEasterEggEventOperation : public PlayerMiniGameEventOperationBase {
public:
    PlayerEasterEggEventOperation(engine::Ref<PlayerMiniGameData> data, engine::Ref<PlayerWorldData> worldData,
                                  engine::Ref<PlayerGeneralRankOperation> generalRankOperation);
    engine::Task<bool> CheckAndInitEasterEggEvent(int eventId, int dataId, int visualId, engine::DateTime startTime,
                                                  engine::DateTime endTime);
    const EasterEggEventConfigItem& Row() const;
    void AnnounceProgress() const override;

    int CurrentCharSlotId() const;  ///< always one of the row, like the roll
    void JumpToSlotId(int slotId);
    bool IsJumpedToSlot(int slotId) const;
    int CurrentRollId() const;
    void SetRollId(int rollId);
    bool IsSkipAnimation() const;
    bool ToggleSkipAnimation(bool value);

    /// What a paid roll has yet to give, from where the figure stands.
    struct OwedRoll {
        int steps = 0, hiddenRewardId = 0;
    };
    OwedRoll Owed() const;
    void SetOwed(OwedRoll roll);
    bool SettleOwedTurn() override;

    MiniEventSets Sets() const;
    int NumberUnlockedOfSet(int setId) const { return Sets().PiecesOf(setId); }
    int NumberSetUnlocked() const { return Sets().Complete(); }
    bool ShouldClaimSet(int setRequired) const { return Sets().CanClaim(setRequired); }
    bool IsClaimedSetReward(int setRequired) const { return Sets().claimed.contains(setRequired); }
    void ClaimSetReward(int setRequired);

    static engine::Task<std::vector<PlayerWorldEventBotData>> GenerateBots(
        Runtime::EventId race = Runtime::EventId::EasterEgg);

    // For developers
    void IncreaseCurrentRoll();  ///< also pays the set rewards that are due
    int GetCurrentRollCount() const;
    void ResetRollForTest();

private:
    SeasonRow RowOf(int dataId) const override;
    CoinRow Coins() const override;
    void BeginGame() override;
    void RepairGame() override;
};

/// Three equal dishes raise that dish's set; when all sets are complete they begin anew.
class PlayerSlotMachineEventOperation : public PlayerMiniGameEventOperationBase {
public:
    PlayerSlotMachineEventOperation(engine::Ref<PlayerMiniGameData> data, engine::Ref<PlayerWorldData> worldData,
                                    engine::Ref<PlayerGeneralRankOperation> generalRankOperation);
    engine::Task<bool> CheckAndInitSlotMachineEvent(int eventId, int dataId, int visualId, engine::DateTime startTime,
                                                    engine::DateTime endTime);
    const SlotMachineEventConfigItem& Row() const;
    void AnnounceProgress() const override;
    void ClaimMilestoneRewards(int milestoneId) override;

    MiniEventSets Sets() const;
    void LevelUpSet(int setId);
    int NumberUnlockedOfSet(int setId) const { return Sets().PiecesOf(setId); }
    int NumberSetUnlocked() const { return Sets().Complete(); }
    bool ShouldClaimSet(int setRequired) const { return Sets().CanClaim(setRequired); }
    bool IsClaimedSetReward(int setRequired) const { return Sets().claimed.contains(setRequired); }
    void ClaimSetReward(int setRequired);
    bool ShouldClaimSetAll() const;
    void ClaimAllSetReward();

    /// Those of a paid spin whose win is still to be collected, reel by reel.
    std::vector<int32_t> OwedDishes() const;
    void SetOwedDishes(const std::vector<int32_t>& dishes);
    bool SettleOwedTurn() override;

    void ResetRollForTest();

private:
    SeasonRow RowOf(int dataId) const override;
    CoinRow Coins() const override;
    void BeginGame() override;
    void KeepEndedSeason() override;
};

/// One product, sold once a season.
class PlayerSpecialOfferEventOperation : public engine::Shared, public IPlayerMiniGameEventOperation {
public:
    explicit PlayerSpecialOfferEventOperation(engine::Ref<PlayerMiniGameData> data);
    ~PlayerSpecialOfferEventOperation() override;
    engine::Task<bool> CheckAndInitSpecialOfferEvent(int eventId, int dataId, int visualId, engine::DateTime startTime,
                                                     engine::DateTime endTime);
    Runtime::EventId EventId() const override { return Runtime::EventId::SpecialOffer; }
    int DataId() const override;
    int VisualId() const override;
    engine::DateTime StartTime() const override;
    engine::DateTime EndTime() const override;
    bool IsCanShow() const override;  ///< until it is bought

    IAPProductId ProductId() const;
    void BuyIAPProduct(IAPProductId productId) override;
    int GetCurrentBoughtTime(IAPProductId productId) const override;
    bool CanBoughtProductId(IAPProductId productId) const override { return GetCurrentBoughtTime(productId) == 0; }

private:
    engine::Ref<PlayerMiniGameData> _data;
};

/// Zombies are caught in zones. It has one row and one look, and its quests last the season.
class PlayerZombieHuntEventOperation : public MiniEventSeason {
public:
    // Of this visit to a zone; not saved.
    int CurrentCatchTime = 0;
    std::vector<int32_t> CaughtZombieIds;

    PlayerZombieHuntEventOperation(engine::Ref<PlayerMiniGameData> data, engine::Ref<PlayerWorldData> worldData,
                                   engine::Ref<PlayerGeneralRankOperation> generalRankOperation);
    /// Its tries are paid for, so they outlast a game that is killed.
    void BeginVisit(int zoneId);
    void UseTry();
    void EndVisit();
    int VisitedZone() const;
    int TriesLeft() const;

    bool CheckAndInitZombieHuntEvent(int64_t eventId, engine::DateTime startTime, engine::DateTime endTime);
    const ZombieHuntEventConfigItem& Row() const;
    int DataId() const override { return 1; }
    int VisualId() const override { return 1; }
    int PreviousDataId() const override { return 1; }
    int PreviousVisualId() const override { return 1; }
    MoneyType PlayGameMoneyType() const override { return MoneyType::ZombieHuntTicket; }
    void ClaimStartRewards() override;  ///< stands for the first day's as well

    bool IsWaitingNextEvent() const { return GetRemainTimeToStart() > 0; }
    double GetRemainTimeToResetZombieHuntQuests() const { return GetRemainTime(); }
    ZombieZoneConfigItem GetEarliestUnlockCondition() const;  ///< the first zone
    virtual bool IsReachedTheEarliestUnlockCondition() const;
    bool CanAccess() const { return IsCanShow() && IsReachedTheEarliestUnlockCondition(); }

    int CurrentFoundZombie() const;
    void FoundZombie(int number);  ///< counts also while no hunt runs
    engine::BigInt GetCurrentMilestonePoint() const override { return CurrentFoundZombie(); }
    void AnnounceProgress() const override;

    // At the highest level the next row is the present one.
    int ZombieHuntCurrentIncreaseTargetLevel() const;
    int ZombieHuntCurrentRarityLevel() const;
    const ZombieHuntIncreaseSpotConfigItem& GetIncreaseSpotConfigItem() const;
    const ZombieHuntIncreaseSpotConfigItem& GetNextIncreaseSpotConfigItem() const;
    const ZombieHuntRarityChestLevelConfigItem& GetRarityChestConfigItem() const;
    const ZombieHuntRarityChestLevelConfigItem& GetNextRarityChestConfigItem() const;
    void IncreaseTargetLevel();
    void IncreaseRarityLevel();

private:
    SeasonRow RowOf(int dataId) const override;
    SeasonShelf WholeSeason() const override;
};

}  // namespace Runtime
