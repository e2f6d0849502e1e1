#pragma once
#include <optional>

#include "core/tables/events/RushEventConfig.h"
#include "data/operations/QuestBook.h"
#include "data/operations/events/RankedSeason.h"

namespace Runtime {

class PlayerGeneralRankOperation;
struct PlayerEventRushItemData;
struct PlayerMiniGameData;

/// A short event in which players race for one kind of progress. The caller saves, unless a routine says otherwise.
class PlayerEventRushOperation : public RankedSeason {
public:
    using Granted = std::optional<ResourceRows>;  ///< none: there was nothing to claim

    PlayerEventRushOperation(Runtime::RushEventType type, engine::Ref<PlayerMiniGameData> data,
                             engine::Ref<PlayerGeneralRankOperation> generalRankOperation);
    ~PlayerEventRushOperation() override;

    Runtime::RushEventType RushEventType() const { return _type; }

    // The season. Times are seconds, and may be negative.

    /// Settles a season that is over or replaced. True when a new one was taken up.
    bool CheckAndInitEvent(int64_t eventId, engine::DateTime startTime, engine::DateTime endTime);
    int64_t CurrentSeasonId() const;
    virtual bool IsCanShow() const;  ///< it runs, and its quests can be done
    virtual bool IsWaitingNextEvent() const { return GetRemainTimeToStart() > 0; }
    virtual double GetRemainTime() const;
    virtual double GetRemainTimeToStart() const;

    // Quests

    engine::Task<> InitQuests(bool force);  ///< only while it runs
    QuestBook Quests() const;
    const std::vector<QuestConfigItem>& GetQuestConfigs() const;
    const ResourceRows& GetCompletedRewards() const;
    std::pair<int, int> QuestsDone() const;  ///< of how many
    bool IsCanClaimAnyQuest() const { return Quests().CanClaimAny(); }
    bool IsClaimedCompletedRewards() const;
    bool CanClaimCompleteRewards() const;
    // A tap may come from the window of a season that has just ended, so these are told which one is meant.
    Granted ClaimQuest(int64_t seasonId, const QuestConfigItem& quest);
    Granted ClaimCompletedRewards(int64_t seasonId);

    // Packs

    const std::vector<RushEventConfigPackItem>& GetPacks() const { return Row().packItems; }
    void AddBoughtTime(IAPProductId productId);  ///< until the next season
    int GetCurrentBoughtTime(IAPProductId productId) const;

    // The leaderboard

    RankBoard Board() const;
    const std::string& CurrentDocumentId() const;        ///< empty until a table is joined
    engine::BigInt GetCurrentRankResourceValue() const;  ///< the score: what the first quest has counted
    int CachedRankOrder() const;                         ///< as of the last LoadRanks
    RankRows RankMembers() const;                        ///< likewise
    const std::vector<RushEventRankRewardConfigItem>& GetRankRewardConfigs(bool usePreviousAdaptiveData) const;
    /// Finds the final place of a season that owes its rewards, then joins or refreshes the running one. It saves.
    engine::Task<bool> LoadRanks();

    // The season before

    bool PreviousSeasonClaimedRewards() const;
    int RankOrder() const;  ///< the final place; 0 until it is known
    /// What that place gets, once it is known and until it is claimed.
    std::optional<RushEventRankRewardConfigItem> OwedRankReward() const;
    Granted ClaimRankRewards();

private:
    const RushEventConfigItem& Row() const;
    const RushEventAdaptiveDataConfigItem& GetCurrentAdaptiveDataConfig(int adaptiveDataId) const;
    int CalculateAdaptiveDataId() const;
    bool AdoptMiniEvent();
    bool Runs(int64_t seasonId) const { return seasonId == CurrentSeasonId() && IsCanShow(); }

    SeasonShelf WholeSeason() const override;
    RankBoard BoardOf(int64_t seasonId) const override { return {_type, seasonId}; }
    engine::BigInt SeasonScore() const override { return GetCurrentRankResourceValue(); }
    void KeepEndedSeason() override;
    bool PayOwed() override { return ClaimRankRewards().has_value(); }
    void AnnounceOwed() const override;

    Runtime::RushEventType _type;
    engine::Ref<PlayerMiniGameData> _data;
    engine::Ref<PlayerEventRushItemData> _item;
    bool _isInitedQuest = false;
};

template <RushEventType Type>
class PlayerRushOperationOf : public PlayerEventRushOperation {
public:
    PlayerRushOperationOf(engine::Ref<PlayerMiniGameData> data,
                          engine::Ref<PlayerGeneralRankOperation> generalRankOperation)
        : PlayerEventRushOperation(Type, std::move(data), std::move(generalRankOperation)) {}
};

class PlayerTacticalRushEventOperation : public PlayerRushOperationOf<RushEventType::Tactical> {
    using PlayerRushOperationOf::PlayerRushOperationOf;
};
class PlayerLootingRushEventOperation : public PlayerRushOperationOf<RushEventType::Looting> {
    using PlayerRushOperationOf::PlayerRushOperationOf;
};
class PlayerWinArenaRushEventOperation : public PlayerRushOperationOf<RushEventType::WinArena> {
    using PlayerRushOperationOf::PlayerRushOperationOf;
};
class PlayerFeedPetRushEventOperation : public PlayerRushOperationOf<RushEventType::FeedPet> {
    using PlayerRushOperationOf::PlayerRushOperationOf;
};
class PlayerStarRushEventOperation : public PlayerRushOperationOf<RushEventType::Star> {
    using PlayerRushOperationOf::PlayerRushOperationOf;
};
class PlayerEventCurrencyRushEventOperation : public PlayerRushOperationOf<RushEventType::EventCurrency> {
    using PlayerRushOperationOf::PlayerRushOperationOf;
};

}  // namespace Runtime
