/*
 * Tells when the rush events have something to claim. One template serves the quests of each kind
 * of rush, and a macro names and registers its variants; a separate check looks for rank rewards
 * left over from an earlier season. All of them read the rush operations from the player's save
 * and hold no state.
 */
#include "data/operations/events/PlayerEventRushOperation.h"
#include "data/save/SaveLoadManager.h"
#include "features/notifications/NotificationCheck.h"

namespace Runtime {
namespace {

template <RushEventType Rush, NotificationMessageType Claims>
struct NotificationCheckCanClaimEventRushQuest : NotificationCheck {
    NotificationCheckCanClaimEventRushQuest() : NotificationCheck(2, {}, {Claims, UpdateEventRushSeason}) {}
    bool IsDue() const override {
        const engine::Ref<PlayerEventRushOperation> rush = Player().GetRushOperation(Rush);
        // A rush that can't be shown is never due, even with finished quests, since the player
        // could not reach them.
        return rush->IsCanShow() && (rush->IsCanClaimAnyQuest() || rush->CanClaimCompleteRewards());
    }
};

// The alias is needed: a comma between template arguments would split them into two arguments of
// NOTIFICATION_CHECK. With Star as Rush, the key becomes CanClaimRushQuestStar.
#define RUSH_QUEST_CHECK(Rush, Claims)                                                                 \
    using NotificationCheckCanClaimEventRushQuest##Rush =                                              \
        NotificationCheckCanClaimEventRushQuest<RushEventType::Rush, NotificationMessageType::Claims>; \
    NOTIFICATION_CHECK(CanClaimRushQuest##Rush, NotificationCheckCanClaimEventRushQuest##Rush)

RUSH_QUEST_CHECK(Tactical, UpdateEventRustQuestTactical);
RUSH_QUEST_CHECK(Looting, UpdateEventRushQuestLooting);
RUSH_QUEST_CHECK(FeedPet, UpdateEventRushQuestFeedPet);
RUSH_QUEST_CHECK(WinArena, UpdateEventRushQuestWinArena);
RUSH_QUEST_CHECK(Star, UpdateEventRushQuestStar);
RUSH_QUEST_CHECK(EventCurrency, UpdateEventRushQuestEventCurrency);

struct NotificationCheckCanClaimEventRushRankRewards : NotificationCheck {
    NotificationCheckCanClaimEventRushRankRewards()
        : NotificationCheck(2, {}, {UpdateEventRushSeason, UpdateEventRushRankRewards}) {}
    bool IsDue() const override {
        // One rush with an unclaimed previous season is enough. IsCanShow is not asked here, and
        // an empty list gives false.
        return std::ranges::any_of(Player().GetAllRushOperation(),
                                   [](const auto& rush) { return !rush->PreviousSeasonClaimedRewards(); });
    }
};
NOTIFICATION_CHECK(CanClaimRushRankRewards, NotificationCheckCanClaimEventRushRankRewards);

/// No dot has this one: the checks of the quests cover that reward.
struct NotificationCheckCanClaimEventRushCompleteRewards : NotificationCheck {
    NotificationCheckCanClaimEventRushCompleteRewards() : NotificationCheck(2, {}, {}) {}
};

}  // namespace
}  // namespace Runtime
