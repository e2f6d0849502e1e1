/*
 * Gives the board events one implementation of their prices, limits, pass and wheel on top of
 * MiniEventSeason. A derived event hands the constructor references to its own document columns
 * and answers Coins() from its own table. The getters then read saved state through _board and
 * settings through Coins(), so the same code serves each event. Coins() is asked again on each
 * call, which makes prices and limits follow the row of the running season. MiniEventSets stands
 * apart from the class and works on collections it is given.
 */
#pragma once
#include "data/operations/events/MiniEventSeason.h"

namespace Runtime {

struct PlayerMiniEventLuckyWheelData;

/// The fields of the document that only the three board events have.
struct MiniEventBoardFields {
    // These are references, so a write such as boughtByGem++ lands in the document itself. The
    // document must outlive this struct, and the struct can't be pointed at other columns once
    // built.
    int32_t &dataId, &visualId, &previousDataId, &previousVisualId;
    int32_t &watchedAds, &boughtByGem;
    engine::DateTime& lastQuestReset;
};

// The event's name is pasted in front of each column: SlotMachine turns Event##DataId into
// SlotMachineDataId. A new board event needs all seven columns under this naming or it won't
// compile. The initializers must keep the order in which the fields are declared. The data
// argument is evaluated once per field, so pass a plain variable.
#define MINI_EVENT_BOARD_FIELDS(data, Event)                                                              \
    MiniEventBoardFields {                                                                                \
        .dataId = data->Event##DataId, .visualId = data->Event##VisualId,                                 \
        .previousDataId = data->Event##PreviousDataId, .previousVisualId = data->Event##PreviousVisualId, \
        .watchedAds = data->Event##CurrentWatchAds, .boughtByGem = data->Event##CurrentBuyGem,            \
        .lastQuestReset = data->Event##LastTimeResetQuests,                                               \
    }

/// A board event: a season with several looks, coins for ads and gems, daily quests, a pass and a wheel.
class PlayerMiniGameEventOperationBase : public MiniEventSeason {
public:
    int DataId() const final { return _board.dataId; }
    int VisualId() const override { return _board.visualId; }
    int PreviousDataId() const final { return _board.previousDataId; }
    int PreviousVisualId() const final { return _board.previousVisualId; }

    MoneyType PlayGameMoneyType() const final { return Coins().playMoneyType; }
    MoneyType MilestoneMoneyType() const { return Coins().milestoneMoneyType; }
    // Milestone progress is a money balance and not a counter of its own, so whatever lowers or
    // zeroes that balance also lowers the progress.
    engine::BigInt GetCurrentMilestonePoint() const final { return Balance(MilestoneMoneyType()); }

    void ClaimStartRewards() final;  ///< also takes the wheel tickets of earlier events
    void ClaimDailyRewards() final;
    int AdsCoin() const final { return Coins().adsCoin; }
    int LimitWatchAds() const final { return Coins().dailyLimitAds; }
    int CurrentWatchAds() const final { return _board.watchedAds; }
    void WatchAds() final;
    Runtime::RewardAdsType RewardAdsType() const final { return _coinKind.ad; }
    int BuyGemCost() const final { return Coins().gemPrice; }
    int BuyGemRewardAmount() const final { return Coins().coinsInPack; }
    int LimitBuyGem() const final { return Coins().dailyBuyGem; }
    int CurrentBuyGem() const final { return _board.boughtByGem; }
    // Only counts the purchase. It compares nothing with LimitBuyGem(), takes no gems and pays no
    // coins.
    void BuyByGem() final { _board.boughtByGem++; }
    ResourceEarnSourceType GetWatchAdsResourceEarnSourceType() const final { return _coinKind.earnSource; }
    ResourceSpendSourceType GetResourceSpendBuyCoinSourceType() const final { return _coinKind.spendSource; }

    /// Pays a turn that a kill cut short, and answers whether there was one.
    virtual bool SettleOwedTurn() { return false; }

    /// Quest days count from the season's start. True when one has turned.
    bool CheckAndResetDailyQuests();
    double GetRemainTimeToResetQuests() const;

    IAPProductId BattlePassIAPProductId() const final { return Coins().battlePassProductId; }
    MoneyType BattlePassMoneyType() const final { return Coins().battlePassMoneyType; }
    PassRows GetBattlePassMilestones() const final { return Coins().battlePassMilestones; }
    int64_t BattlePassCoins() const;
    // Derived from the purchase count of the current row's product, with no flag of its own to
    // keep in step.
    bool HasBoughtBattlePass() const { return GetCurrentBoughtTime(BattlePassIAPProductId()) > 0; }
    PassStep GetCurrentMileStoneId() const final;
    bool IsClaimedBattlePassNormal(int rewardId) const final { return ClaimedNormal().contains(rewardId); }
    bool IsClaimedBattlePassPro(int rewardId) const final { return ClaimedPro().contains(rewardId); }
    bool CanClaimBattlePassNormal(const MiniEventBattlePassMilestoneConfigItem& row) const;
    bool CanClaimBattlePassPro(const MiniEventBattlePassMilestoneConfigItem& row) const;
    void ClaimBattlePassNormal(int rewardId) final;
    void ClaimBattlePassPro(int rewardId) final;
    bool IsCanClaimAnyRewardBattlePass() const final;

    void InitMiniEventLuckyWheelData();
    const MiniEventLuckyWheelConfigItem& GetLuckyWheelConfigItem() const final;
    int CurrentLuckyWheelSpin() const final;
    int CurrentLuckyWheelSpinToCalculateFinalReward() const final;
    std::vector<MiniEventLuckyWheelRewardConfigItem> RollLuckyWheelSpin(int numberSpin) final;
    bool IsClaimedLuckyWheelMilestoneReward(int milestoneId) const final;
    void ClaimLuckyWheelMilestoneReward(int milestoneId) final;

protected:
    struct CoinKind {
        Runtime::RewardAdsType ad;
        ResourceEarnSourceType earnSource;
        ResourceSpendSourceType spendSource;
    };
    /// The columns that the three tables have.
    struct CoinRow {
        // A template, because the rows are of different types that share column names. The pack
        // size comes as an argument since its column name isn't shared: the slot machine passes
        // coinInGemPack. The values are matched to the fields by position, and the compiler won't
        // notice two swapped ints, so change both lists together.
        template <class Row>
        static CoinRow Of(const Row& row, int coinsInPack) {
            return {row.playMoneyType,
                    row.milestoneMoneyType,
                    row.battlePassMoneyType,
                    row.battlePassProductId,
                    row.battlePassMilestones,
                    row.adsCoin,
                    row.dailyLimitAds,
                    row.gemPrice,
                    row.dailyBuyGem,
                    coinsInPack,
                    row.miniEventLuckyWheelDataId};
        }
        MoneyType playMoneyType, milestoneMoneyType, battlePassMoneyType;
        IAPProductId battlePassProductId;
        // Refers into the table row and copies nothing. Use a CoinRow at once and don't keep it
        // beyond the life of the table, and never build one from a temporary row.
        const std::vector<MiniEventBattlePassMilestoneConfigItem>& battlePassMilestones;
        int adsCoin, dailyLimitAds, gemPrice, dailyBuyGem, coinsInPack, miniEventLuckyWheelDataId;
    };
    /// A season as the remote setting names it.
    struct Announced {
        int eventId, dataId, visualId;
        engine::DateTime startTime, endTime;
        int highestDataId;
        bool mayStart;
    };

    PlayerMiniGameEventOperationBase(Kind kind, CoinKind coinKind, MiniEventSeasonFields season,
                                     MiniEventBoardFields board, engine::Ref<PlayerMiniGameData> data,
                                     engine::Ref<PlayerWorldData> worldData,
                                     engine::Ref<PlayerGeneralRankOperation> ranks);

    // Pure virtual, so neither it nor a getter that relies on it may be called from this class's
    // constructor, when the derived part doesn't exist yet.
    virtual CoinRow Coins() const = 0;
    virtual void BeginGame() = 0;  ///< of a new season
    virtual void RepairGame() {}   ///< of the running one
    void KeepEndedSeason() override;
    SeasonShelf WholeSeason() const override;
    bool CheckAndInit(const Announced& season);  ///< true: save

private:
    static constexpr int LOOKS = 2;

    // This and the two list getters are const yet return mutable references, so a const method can
    // still change the document through them.
    PlayerMiniEventLuckyWheelData& Wheel() const;
    engine::List<int32_t>& ClaimedNormal() const;
    engine::List<int32_t>& ClaimedPro() const;
    void BeginBoardSeason(const Announced& season);
    void ReturnTickets();
    // Zeroes the used counts and leaves the limits alone, since those come from the table.
    void RestoreAllowances() { _board.watchedAds = _board.boughtByGem = 0; }

    const CoinKind _coinKind;
    // The const fixes which columns are bound, not their values. That is why BuyByGem can write
    // through it.
    const MiniEventBoardFields _board;
};

/// Collected sets and the rewards for so many complete ones. A view of the document: make one when it is needed.
struct MiniEventSets {
    // The map and the list are handles that share their content with the document, which is why
    // Clear() can be const and works on a temporary view.
    engine::Map<int32_t, int32_t> pieces;  ///< by set
    engine::List<int32_t> claimed;         ///< numbers of complete sets
    int piecesOfASet;

    int PiecesOf(int setId) const;
    int Complete() const;
    // With 3 complete sets and 2 not yet in claimed, 2 can be claimed. Once 2 is in the list it
    // can't, and 4 has to wait for a fourth complete set.
    bool CanClaim(int setRequired) const { return Complete() >= setRequired && !claimed.contains(setRequired); }
    void Clear() const;
};

}  // namespace Runtime
