/*
 * Base of the playable mini events, between their saved fields and the interface that screens and
 * claims use. A subclass hands over references into the document and a Kind with its fixed ids,
 * and supplies RowOf for its own table and AnnounceProgress for its own message. Getters for the
 * running season read _saved or the row of DataId(); those for the season before read the row of
 * PreviousDataId(), since the two may differ. FollowSeason moves from one season to the next.
 */
#pragma once
#include "data/operations/QuestBook.h"
#include "data/operations/events/IPlayerMiniGameEventOperation.h"
#include "data/operations/events/RankedSeason.h"

namespace Runtime {

class PlayerGeneralRankOperation;
struct PlayerMiniGameData;
struct PlayerWorldData;

/// The fields of the document that every playable event has under its own names.
struct MiniEventSeasonFields {
    RankedSeasonFields season;
    // Here and below, references into the document: copying this struct copies no data, and a
    // write through any copy changes the document. The document must therefore outlive it.
    engine::List<int32_t>& claimedMilestones;
    // Position of the chosen track in the row's milestoneTypes; GetMilestones falls back to the
    // first when it is out of range.
    int32_t& milestoneType;
    bool& isMilestoneTypeChosen;
    bool& claimedStart;
    engine::DateTime& lastDailyClaim;
    QuestBook::Records& quests;
    QuestBook::SavedIds& claimedQuests;
    // One entry per purchase, repeats included, as GetCurrentBoughtTime counts them.
    engine::List<int32_t>& purchases;
    // Place in the running season, unlike season.finalRank, which belongs to the one before.
    int32_t& cachedRank;
    RankRows& cachedMembers;
};

// Pastes the event's prefix onto each field name: with ZombieHunt, .end becomes
// data->ZombieHuntEventEndTime. A document without one of these names doesn't compile. Designated
// initializers must follow the order in which the struct declares its members, so a new field goes
// in the same place in both. The data argument is repeated unparenthesized, so pass a plain
// variable.
#define MINI_EVENT_SEASON_FIELDS(data, Event)                                                                  \
    MiniEventSeasonFields {                                                                                    \
        .season = {.id = data->Event##EventId,                                                                 \
                   .start = data->Event##EventStartTime,                                                       \
                   .end = data->Event##EventEndTime,                                                           \
                   .documentId = data->Event##CurrentDocumentId,                                               \
                   .isOwed = data->Event##NotReceivePrevRankRewards,                                           \
                   .finalRank = data->Event##RankOrder,                                                        \
                   .previousId = data->Event##PreviousSeasonId,                                                \
                   .previousDocumentId = data->Event##PreviousDocumentId,                                      \
                   .previousValue = data->Event##PreviousValue},                                               \
        .claimedMilestones = data->Event##ClaimedMilestoneIds, .milestoneType = data->Event##MilestoneType,    \
        .isMilestoneTypeChosen = data->Event##Inited, .claimedStart = data->Event##ClaimedStartRewards,        \
        .lastDailyClaim = data->Event##LastTimeClaimDailyRewards, .quests = data->Event##PlayerQuests,         \
        .claimedQuests = data->Event##ClaimedQuestRewardWithSavedIds, .purchases = data->Event##IAPBoughtTime, \
        .cachedRank = data->Event##CachedRankOrder, .cachedMembers = data->Event##CacheRankMembers,            \
    }

/// What the four playable events share: the season and its settlement, free coins, milestones, quests and purchases.
class MiniEventSeason : public RankedSeason, public IPlayerMiniGameEventOperation {
public:
    ~MiniEventSeason() override;

    // The return type is qualified because inside the class the method's name hides the enum's.
    Runtime::EventId EventId() const final { return _kind.id; }
    int64_t CurrentSeasonId() const final { return _saved.season.id; }
    engine::DateTime StartTime() const final { return _saved.season.start; }
    engine::DateTime EndTime() const final { return _saved.season.end; }

    std::string CurrentDocumentId() const final { return _saved.season.documentId; }
    void SetCurrentDocumentId(const std::string& documentId) final { _saved.season.documentId = documentId; }
    Thresholds GetRankThresholds() const final { return RowOf(DataId()).thresholdItems; }
    RankRewards GetRankRewardConfigs() const final { return RowOf(DataId()).rankRewardItems; }
    int CachedRankOrder() const final { return _saved.cachedRank; }
    RankRows RankMembers() const final { return _saved.cachedMembers; }
    void CacheRankOrder(int rankOrder, RankRows members) final;

    int64_t PreviousSeasonId() const final { return _saved.season.previousId; }
    std::string PreviousDocumentId() const final { return _saved.season.previousDocumentId; }
    engine::BigInt PreviousValue() const final { return _saved.season.previousValue; }
    // Nothing owed reads as claimed, so MiniEventClaims::Rank pays nothing both after a claim and
    // when no season awaits settlement.
    bool PreviousSeasonClaimedRewards() const override { return !_saved.season.isOwed; }
    Thresholds GetPreviousRankThresholds() const final { return RowOf(PreviousDataId()).thresholdItems; }
    RankRewards GetPreviousRankRewardConfigs() const final { return RowOf(PreviousDataId()).rankRewardItems; }
    int RankOrder() const final { return _saved.season.finalRank; }
    // Uses the thresholds of the season that ended, because the running one may come from another
    // row.
    engine::Task<bool> FindFinalPlace() { return FindFinalRank({}, GetPreviousRankThresholds()); }
    // Answers the interface with the base's version; without the qualification it would call
    // itself forever.
    void SetPreviousData(int rankOrder) final { RankedSeason::SetPreviousData(rankOrder); }
    void ClaimRankRewards() final { CloseOwed(); }
    void UnClaimRankrewards() final { RankedSeason::UnClaimRankrewards(); }

    /// Chooses the track by the player's world, once a season. True: save.
    bool CheckAndInitMilestoneType();
    int MilestoneType() const final { return _saved.milestoneType; }
    Milestones GetMilestones() const final;
    bool IsClaimedMilestone(int milestoneId) const final { return _saved.claimedMilestones.contains(milestoneId); }
    void ClaimMilestoneRewards(int milestoneId) override;
    virtual void AnnounceProgress() const = 0;  ///< the event's progress message
    ResourceEarnSourceType GetMilestoneResourceEarnSourceType() const final { return _kind.milestoneSource; }

    int StartPlayCoin() const final { return RowOf(DataId()).startCoinNumber; }
    int DailyFreeCoin() const final { return RowOf(DataId()).dailyFreeCoin; }
    // Due once a season: ClaimStartRewards raises the flag and FollowSeason lowers it when a new
    // season begins.
    bool ShouldClaimStartRewards() const final { return !_saved.claimedStart; }
    bool ShouldClaimDailyRewards() const final;
    void ClaimStartRewards() override;
    void ClaimDailyRewards() override;
    void CheckFireMessageClaimDailyMessage();  ///< once for each reward that comes due
    ResourceEarnSourceType GetStartResourceEarnSourceType() const final { return _kind.startSource; }
    ResourceEarnSourceType GetDailyResourceEarnSourceType() const final { return _kind.dailySource; }

    std::span<const BoughtIAPProductIdEventLimit> GetIAPProductIds() const final;
    // Records without checking a limit; a caller that must respect one compares
    // GetCurrentBoughtTime with GetIAPProductIds first.
    void BuyIAPProduct(IAPProductId productId) final { _saved.purchases.add(int32_t(productId)); }
    int GetCurrentBoughtTime(IAPProductId productId) const final;

    engine::Task<> InitQuests();  ///< while the event shows, once; it waits for nothing
    QuestBook GetQuests() const;
    // The SeasonRow is a temporary, but its quests member is a reference, so the result belongs to
    // the table row and stays valid after the call.
    const std::vector<QuestConfigItem>& QuestRows() const { return RowOf(DataId()).quests; }
    QuestGroupType GetQuestGroupType() const final { return _kind.questGroup; }
    std::span<const QuestConfigItem> GetListQuest() const final { return QuestRows(); }
    engine::Ref<PlayerQuestData> TryGetPlayerQuestData(int questId) const final { return GetQuests().Find(questId); }
    bool IsClaimedQuest(int savedId) const final { return _saved.claimedQuests.contains(savedId); }
    void ClaimedQuest(const QuestConfigItem& quest, int level) final { GetQuests().Claim(quest, level); }
    ResourceEarnSourceType GetQuestResourceEarnSourceType() const final { return _kind.questSource; }

protected:
    // What sets one event apart from another and never changes during its life: its id, its quest
    // group and the sources under which its rewards are booked.
    struct Kind {
        Runtime::EventId id;
        QuestGroupType questGroup;
        ResourceEarnSourceType startSource, dailySource, milestoneSource, questSource;
    };
    /// The columns that all their tables have.
    struct SeasonRow {
        // Fills the members by position. Two vectors in the wrong order wouldn't compile, as their
        // element types differ, but two of the three numbers could change places unnoticed. Pass a
        // row that lives in the table, not a temporary: the numbers are copied, the vectors only
        // referred to.
        template <class Row>
        static SeasonRow Of(const Row& row) {
            return {row.timeResetDaily, row.startCoinNumber, row.dailyFreeCoin,   row.milestoneTypes,
                    row.quests,         row.iapBuyLimits,    row.rankRewardItems, row.thresholdItems};
        }
        int timeResetDaily, startCoinNumber, dailyFreeCoin;
        const std::vector<MiniEventGameMilestoneTypeConfigItem>& milestoneTypes;
        const std::vector<QuestConfigItem>& quests;
        const std::vector<BoughtIAPProductIdEventLimit>& iapBuyLimits;
        const std::vector<RushEventRankRewardConfigItem>& rankRewardItems;
        const std::vector<EventsOfferRankThresholdConfigItem>& thresholdItems;
    };

    MiniEventSeason(Kind kind, MiniEventSeasonFields saved, engine::Ref<PlayerMiniGameData> data,
                    engine::Ref<PlayerWorldData> worldData, engine::Ref<PlayerGeneralRankOperation> ranks);

    // Called with DataId() or PreviousDataId(), so it must also find the row of a season that has
    // ended.
    virtual SeasonRow RowOf(int dataId) const = 0;
    SeasonShelf WholeSeason() const override;

    // The shared fields are already settled when the turn is returned, so a subclass can use the
    // answer to treat its own.
    Turn FollowSeason(int64_t eventId, engine::DateTime startTime, engine::DateTime endTime);
    void ForgetQuests();
    /// Another day has nothing yet, unless it goes on since the clock was set right. False while the same one runs.
    bool ChangeQuestDay(int64_t day, int64_t before);
    void AnnounceDaily() const;
    static engine::BigInt Balance(MoneyType money);
    static void ZeroBalance(MoneyType money);  ///< tells nobody

    // Takes the fields by reference, so a missing collection is created in the document itself and
    // an existing one is left alone. Both arms of the conditional are cast to void to give it a
    // single type.
    template <class... Collections>
    static void MakeIfAbsent(Collections&... collections) {
        ((collections ? void() : void(collections = Collections::make())), ...);
    }

    const engine::Ref<PlayerMiniGameData> _data;
    const engine::Ref<PlayerWorldData> _worldData;

private:
    RankBoard BoardOf(int64_t seasonId) const final { return {_kind.id, seasonId}; }
    engine::BigInt SeasonScore() const final { return GetCurrentRankResourceValue(); }
    void AnnounceOwed() const final;

    const Kind _kind;
    // The const fixes which fields are referred to, not their values: even const methods could
    // write to the document through it.
    const MiniEventSeasonFields _saved;
    // Not saved, so a newly made object sets its quests up once more from the saved records.
    bool isInitedQuest = false;
    // Raised when a due daily reward has been announced and lowered by the start and daily claims.
    // It isn't saved, so a reward still due is announced again by a new object.
    bool _firedDailyRewardMessage = false;
};

}  // namespace Runtime
