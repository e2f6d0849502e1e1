#pragma once
#include <vector>

#include "core/types/Products.h"
#include "data/operations/Absence.h"
#include "data/operations/events/RankedSeason.h"
#include "engine/base/List.h"
#include "engine/base/Map.h"
#include "engine/json/Value.h"
#include "engine/number/BigInt.h"
#include "engine/task/Task.h"
#include "engine/time/DateTime.h"

namespace Runtime {

class LevelLadder;
class PlayerGeneralRankOperation;
class QuestBook;
struct EventOfferPack;
struct EventOfferProgress;
struct EventOfferTables;
struct EventOfferUnlockStallPackConfigItem;
struct EventsOfferGeneralMilestoneConfigItem;
struct EventsOfferMiniGameItemReward;
struct PlayerEventOfferBotData;
struct PlayerEventOfferCharacterData;
struct PlayerEventOfferData;
struct PlayerEventOfferRankCoinData;
struct PlayerEventOfferRankDisplayData;
struct PlayerEventOfferRenovateData;
struct PlayerEventOfferStallData;
struct PlayerQuestData;
struct PlayerResourceInventoryData;
struct QuestConfigItem;

/// The event world: a second map that lasts for a season. Look-ups answer none for what the player doesn't have, times
/// are seconds that are left, and callers save. Each theme has a source file of its own.
class PlayerEventOfferOperation : public RankedSeason {
public:
    using Rows = engine::List<engine::Ref<PlayerEventOfferRankDisplayData>>;
    template <class Record>
    using ById = engine::Map<int32_t, engine::Ref<Record>>;

    static constexpr int ADAPTIVE_DATA_ID_TWO_DAY_SEASON = 100;
    static constexpr int RANK_TARGET = 200;  ///< its leaderboard among all others

    PlayerEventOfferOperation(engine::Ref<PlayerEventOfferData> data,
                              engine::Ref<PlayerResourceInventoryData> resourceData,
                              engine::Ref<PlayerGeneralRankOperation> generalRankOperation);
    ~PlayerEventOfferOperation() override;

    // The season: PlayerEventOfferOperation.cpp

    /// Settles a season that is over and follows the one that is named. Answers whether that changed the document.
    engine::Task<bool> CheckAndInitEvent(int eventId, int dataId, int visualId, engine::DateTime startTime,
                                         engine::DateTime endTime);
    /// As CalculateNotClaimRankRewards, with the stages that the player has reached.
    engine::Task<> CalculateNotClaimStageAndRankRewards(bool isNewEventAppear);
    int CalculateAdaptiveDataId() const;
    int EventId() const;
    int VisualId() const;
    int DataId() const;
    int AdaptiveDataId() const;
    int EventSegmentType() const;
    void UpdateSegmentType(int segmentType);
    int GetCurrentActualUserType() const;  ///< 1: has paid before

    virtual bool IsCanShow() const;
    virtual bool IsWaitingNextEvent() const;
    double GetRemainTime() const;
    double GetRemainTimeToStart() const;
    int64_t EventPassedDay() const;

    bool IsInEvent() const;
    void EnterEvent();
    void ExitEvent();
    bool MustLeave() const;  ///< the player is on the map of a season that is over or replaced
    /// The purse of a season's first visit. Later ones only find at least its gold.
    bool ApplyStartData();

    /// The season's rows: empty until its map is entered.
    const EventOfferTables& Tables() const { return *_tables; }
    engine::Task<> LoadTables();
    void UseTables(engine::Ref<EventOfferTables> tables);
    engine::BigInt Score() const;  ///< the rank currency
    EventOfferProgress Progress() const;
    bool HaveNewStageRewards() const;
    void SetHaveNewStageRewards(bool value);

    // Nobody earns after the season's end.
    void UpdateCurrentOfflineTime();
    void RestartOfflineTime();  ///< it was paid, or nothing was earned
    double GetOfflineTimeInSeconds() const { return _absence.Seconds(); }
    bool IsEnoughTimeToShowOffline() const;
    void SetLastOnlineTime(engine::DateTime dateTime);
    int EventPlayedTime() const;  ///< whole seconds
    void UpdateTimeplay(float seconds);
    void SkipHours(int hours);  ///< for developers

    /// For analytics, behind the season's ids.
    void Log(const char* eventName, const engine::json::Value::Object& parameters) const;

    // Stalls, managers and renovations: EventOfferCards.cpp

    ById<PlayerEventOfferStallData> Stalls() const;
    ById<PlayerEventOfferCharacterData> Managers() const;
    ById<PlayerEventOfferRenovateData> Renovates() const;
    std::vector<int> BuiltStallIds() const;
    int StallLevel(int stallId) const;
    engine::Ref<PlayerEventOfferStallData> TryGetPlayerStallData(int stallId) const;
    engine::Ref<PlayerEventOfferCharacterData> TryGetPlayerManagerData(int managerId) const;
    engine::Ref<PlayerEventOfferRenovateData> TryGetPlayerRenovateData(int stallId) const;
    /// The one with the lowest id who is at level 1, and whose next level can be paid.
    engine::Ref<PlayerEventOfferCharacterData> TryGetAnyUpgradableManager() const;
    LevelLadder ManagerLadder(int managerId) const;
    LevelLadder RenovationLadder(int stallId) const;
    void AddEventOfferManager(int managerId, int cardNumber);
    void AddEventOfferRenovates(int stallId, int cardNumber);
    /// Each takes the cards and the event currency of the next level, or answers false.
    bool LevelUpManager(int managerId);
    bool LevelUpRenovate(int stallId);

    // Quests: EventOfferQuests.cpp

    struct ShownQuest {
        const QuestConfigItem* quest = nullptr;  ///< none: all are claimed
        engine::Ref<PlayerQuestData> record;
    };
    void InitQuests();
    bool IsClaimedQuest(int savedId, int slotId) const;
    engine::Ref<PlayerQuestData> TryGetPlayerQuestData(int questId, int slotIndex) const;
    /// Grants nothing. `ignoreQuestIds` are those that other entries show: they keep what they have counted.
    void ClaimQuest(const QuestConfigItem& item, int level, int slotQuestIndex, const std::vector<int>& ignoreQuestIds);
    ShownQuest GetCurrentQuestToDisplay(int positionId, const std::vector<int>& ignoredQuestIds) const;

    // Packs, which stand in `Tables().packs`: EventOfferPacks.cpp

    bool CanShowOfferBasedOnBuyTimeAndUnlockCondition(const EventOfferPack& pack) const;
    bool CanShowOfferBasedOnBuyTimeAndUnlockCondition(IAPProductId productId) const;
    std::vector<const EventOfferPack*> PacksOnOffer() const;
    /// Each answers whether the pack's time began now.
    bool CheckAndTriggerIAPPackage(const EventOfferPack& pack);
    bool CheckAndTriggerIAPPackageByStageUnlock(int stageId, const EventOfferPack& pack);
    double GetRemainTimeToStopTheIAPPackage(const EventOfferPack& pack) const;
    bool IsBoughtIAPPackage(IAPProductId productId) const;
    bool IsBoughtIAP() const;
    void BoughtIAPPackage(IAPProductId productId, int slotId, float delayTime);  ///< its slot pauses for that long
    bool CanClaimUnlockStallPackItem(const EventOfferUnlockStallPackConfigItem& item) const;
    bool IsClaimedUnlockStallPackItem(int itemId) const;
    void ClaimUnlockStallPackItem(int itemId);  ///< grants nothing

    // What comes for waiting and for ads: EventOfferShop.cpp

    void SetWatchedAds(bool isRewarded);
    bool IsBoostingAds() const;
    double GetRemainBoostAdsTotalSeconds() const;
    /// Starts the ad boost or adds to one that runs; `ifNotIgnore` only adds.
    void SetBoostAdsTime(float seconds, bool ifNotIgnore);

    double GetRemainTimeToTheNextDailyRewards() const;
    bool CanClaimDailyRewards() const { return GetRemainTimeToTheNextDailyRewards() <= 0; }
    bool CanWatchAdsDailyRewards() const;
    void ClaimDailyRewards();
    void WatchAdsDailyRewards();

    double GetRemainTimeToWatchAdsCurrency() const;
    bool CanWatchAdsCurrency() const { return GetRemainTimeToWatchAdsCurrency() <= 0; }
    int WatchedAdsCurrencyLevel() const;
    int WatchedAdsCurrencyTime() const;                                      ///< ads toward the next level
    const EventsOfferGeneralMilestoneConfigItem& CurrencyMilestone() const;  ///< of that level
    void WatchAdsCurrency();  ///< counts a gift and begins the wait; grants nothing
    void IncreaseCurrentWatchedAdsCurrencyLevel();

    // The ranking, and what an ended season leaves: EventOfferRanking.cpp

    std::string CurrentDocumentId() const;
    engine::Task<> SetCurrentDocumentId(std::string documentId);  ///< the table's bots come with it
    Rows GetBotsDisplayData() const;
    Rows CheckAndUpdateRankStates();  ///< also stores and announces the player's rank
    int RankOrder() const;
    void CacheRankOrder(int rankOrder, Rows members);

    virtual bool ClaimedPreviousRewards() const;
    engine::Task<bool> FindPreviousRank(Ranking::Thresholds thresholds);  ///< false: it can't be read
    void ClaimPreviousRewards();                                          ///< grants nothing
    void UnclaimPreviousRewards();
    void SetPreviousRank(int rankOrder);
    int PreviousRankOrder() const;
    Rows PreviousBots() const;
    int PreviousVisualId() const;
    int PreviousDataId() const;
    int PreviousSeasonId() const;
    int PreviousAdaptiveDataId() const;
    std::string PreviousDocumentId() const;
    int PreviousRewardId() const;  ///< -1: no stage was reached
    int PreviousRewardTierId() const;
    engine::BigInt PreviousValue() const;

    // The wheel or the slot machine: EventOfferMiniGame.cpp

    bool CanPlayMiniGame() const;  ///< it is open, and its cheapest play can be paid
    double GetRemainTimeToDiscountMiniGame() const;
    bool IsDiscountMiniGame() const { return GetRemainTimeToDiscountMiniGame() > 0; }
    void TriggerDiscountMiniGame();
    double GetRemainTimeToRankMiniGame() const;
    bool IsRankingMiniGame() const { return GetRemainTimeToRankMiniGame() > 0; }
    engine::Task<> TriggerPlayCoinRank();
    Rows GetDisplayMiniGameBots() const;  ///< the whole coin ranking, with the player
    int GetCurrentRankMiniGame() const;
    void ProcessFinishedMiniGameRank();
    bool CanClaimMiniGameRankReward() const { return PreviousMiniGameRank() > 0; }
    int PreviousMiniGameRank() const;
    void ClaimMiniGameRankReward();  ///< grants nothing
    bool IsMiniGameAppear() const;
    void SetEventMiniGameAppear(bool isAppear);
    void RollSpinEventMiniGame(int value);
    int CurrentMiniGameRollTime() const;  ///< the number of the next play
    void IncreaseMiniGameCustomRollCount();
    /// The place in `rewardsData` on which the next play must land; -1 when chance decides.
    int TryGetCustomMiniGameRewardIndex(int multiCount) const;
    const EventsOfferMiniGameItemReward* TryGetCustomMiniGameReward(int multiCount) const;
    void ResetAllMiniGameData();

private:
    engine::Task<bool> FollowSeason(int eventId, int dataId, int visualId, engine::DateTime startTime,
                                    engine::DateTime endTime);
    SeasonShelf WholeSeason() const override;
    RankBoard BoardOf(int64_t seasonId) const override;
    engine::BigInt SeasonScore() const override { return Score(); }
    void SetSeasonScore(const engine::BigInt& score) override;
    bool HasEarnedPlace() const override { return Score() > 0; }
    void KeepEndedSeason() override;
    void AnnounceOwed() const override;
    void LogEndOfSeason() const;
    void ForgetSeason();
    void StartActivityEvent() const;
    engine::DateTime EndOfMiniGameRank() const;
    void PayMiniGameRanks();  ///< those of the season that nobody claimed
    void UpdateOfflineTimes();

    int ColumnOf(int slotId) const;
    QuestBook BookOf(int column) const;

    bool CanShowOfMatrix(const EventOfferPack& pack) const;
    bool CanShowOfSegment(const EventOfferPack& pack) const;
    bool IsTriggered(IAPProductId productId) const;
    bool IsOvertaken(const EventOfferPack& pack) const;
    bool HasRunOut(IAPProductId productId, float duration, float pause = 0) const;

    engine::Task<engine::List<engine::Ref<PlayerEventOfferRankCoinData>>> GenerateMiniGameBots() const;

    engine::Ref<PlayerEventOfferData> _data;
    engine::Ref<PlayerResourceInventoryData> _resourceData;
    engine::Ref<EventOfferTables> _tables;
    Absence _absence;
    bool _isFollowingSeason = false;
    bool _isSeasonReplaced = false;  ///< seen while the player was on the map
};

}  // namespace Runtime
