#pragma once
#include "core/types/Events.h"
#include "data/documents/PlayerMiniGameData.h"
#include "data/documents/PlayerWorldData.h"

namespace Runtime {

/// A season of a world event and the player's map in it. It is none of the saved documents.
struct PlayerWorldEventData : BasePlayerComponent {
    virtual EventId EventType() const { return EventId::None; }

    int32_t TotalStallLevels = 0;  ///< that finish all stages
    int64_t CurrentEventId = 0;    ///< the season
    engine::DateTime EventStartTime, EventEndTime;
    uint8_t VisualId = 0;
    int32_t SelectedEventMode = 0;
    engine::DateTime TimeStartEnterEvent;  ///< when the mode was chosen
    bool IsInEvent = false;

    int32_t CurrentStageId = 0;
    engine::Map<int32_t, engine::Ref<PlayerStallData>> Stalls;
    engine::List<int32_t> Upgrades;
    int32_t SelectedFavoriteStallId = 0;
    engine::DateTime TimeStartSelectedFavoriteFood;
    int32_t PlayerTotalStallLevel = 0;
    int64_t TimeSpendToFinished = -1;  ///< seconds

    engine::Map<int32_t, engine::Ref<PlayerQuestData>> EventPlayerQuests;
    engine::List<int32_t> EventClaimedRewardWithSavedIds, PremiumEventClaimedRewardWithSavedIds;
    engine::List<int32_t> BoughtPackageIds;

    std::string RankingServerName;
    engine::List<PlayerWorldEventBotData> Bots;
    bool IntroduceRank = false;

    // What the last settled season still owes.
    int64_t PreviousEventId = 0;
    int32_t PreviousEventMode = 0;
    engine::List<int32_t> EventNotClaimedRewardWithSavedIds, PremiumEventNotClaimedRewardWithSavedIds;
    bool FinishedClaimedAll = false;
    int32_t RankOrder = 0;
    bool IsClaimedRankingReward = false;

    static void describe(engine::Fields<PlayerWorldEventData>& f);
};

/// The record of the one event that has tables and a map.
struct PlayerExampleWorldEventData : PlayerWorldEventData {
    EventId EventType() const override { return EventId::Plinko; }
};

}  // namespace Runtime
