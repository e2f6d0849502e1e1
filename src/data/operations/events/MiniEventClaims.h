#pragma once
#include "data/operations/events/PlayerMiniGameEventOperationBase.h"

namespace Runtime {

/// What a mini event pays. Each claim checks that it is due, grants, records and saves, and answers what was granted:
/// nothing when it wasn't due.
struct MiniEventClaims {
    struct Draw {
        std::vector<MiniEventLuckyWheelRewardConfigItem> drawn;
        ResourceRows granted;
    };

    /// The loaded player's. Ask anew after each wait: a load replaces them.
    static MiniEventSeason& Season(EventId eventId);
    static PlayerMiniGameEventOperationBase& Board(EventId eventId);

    static ResourceRows StartCoins(EventId eventId);
    static ResourceRows DailyCoins(EventId eventId);
    static ResourceRows AdCoins(EventId eventId);
    static ResourceRows GemCoins(EventId eventId);  ///< takes the gems
    static ResourceRows ReachedMilestones(EventId eventId);
    static ResourceRows Quest(EventId eventId, const QuestConfigItem& quest);
    static ResourceRows PassNormal(EventId eventId, const MiniEventBattlePassMilestoneConfigItem& row);
    static ResourceRows PassPro(EventId eventId, const MiniEventBattlePassMilestoneConfigItem& row);
    static Draw Wheel(EventId eventId, int numberOfSpins);  ///< takes the tickets
    static ResourceRows WheelMilestone(EventId eventId, const MiniEventLuckyWheelMilestoneConfigItem& row);
    static ResourceRows RankRewardsOf(EventId eventId);  ///< what the known place of the season before gets
    static ResourceRows Rank(EventId eventId);
};

}  // namespace Runtime
