/*
 * Plays the first two worlds at a stage a day and counts the windows that open by themselves
 * whenever the player arrives. After each stage change, an hour's absence and a further night, the
 * same watcher answers the windows until the game is calm and reports them in order. More than
 * three are too many. One flag gathers over all arrivals whether the event's offer was among them,
 * so that the run cannot pass without having met the event.
 */
#include "app/ui/BaseModal.h"
#include "app/ui/UIManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/AssetKeys.h"
#include "core/messages/GameplayMessages.h"
#include "core/messages/Scopes.h"
#include "data/operations/events/MiniGameEventOperations.h"
#include "data/operations/features/PlayerDailyRewardsOperation.h"
#include "engine/assets/Catalogue.h"
#include "gameplay/stage/GameplayManager.h"
#include "support/FeatureTest.h"

namespace Runtime {
namespace {

using engine::TimeSpan;

struct Arrivals : FeatureTest {
    /// What opens by itself until the player can play. He takes what he is given, and buys nothing.
    std::vector<std::string> watch() {
        // The player counts as free after 2 seconds without a window or transition; either sets
        // calm back to 0. The limit of 60 seconds ends the watch if windows keep coming.
        constexpr float stride = 0.1f, calmEnough = 2, limit = 60;
        std::vector<std::string> seen;
        float calm = 0;
        for (float passed = 0; calm < calmEnough && passed < limit; passed += stride) {
            step(stride);
            UIManager& windows = Get<UIManager>();
            calm = windows.IsOpenedAModal() || windows.IsTransitioning() ? 0 : calm + stride;
            if (!windows.IsOpenedAModal() || windows.IsTransitioning()) continue;
            // A window is noted each time it is found at rest, so one that ignores its answer is
            // counted again.
            seen.push_back(windows.CurrentModal()->path());
            // This claims the reward only; the window itself is then closed by pressBack below.
            if (seen.back() == ModalIds::SEVEN_DAYS_REWARD)
                player().PlayerDailyRewardsOperation->ClaimSevenDaysRewards();
            if (seen.back() == ModalIds::NEW_STAGE_RECEIVE_REWARDS)
                press("_collectButton");
            else if (seen.back() == ModalIds::NEW_STAGE)
                press("_startButton");
            else
                pressBack();
        }
        return seen;
    }

    void expectFewWindows(const std::string& occasion) {
        const std::vector<std::string> seen = watch();
        EXPECT_LE(seen.size(), 3u) << occasion << ": " << testing::PrintToString(seen);
        hasSeenEvent |= std::ranges::count(seen, ModalIds::GetSpecialOfferEvent(1)) > 0;
    }

    /// The first two worlds, as far as they have maps.
    static std::vector<std::pair<int, int>> stages() {
        std::vector<std::pair<int, int>> found;
        // Counting ends at the first missing map, so stages behind a gap in the numbers would not
        // be visited.
        for (int world = 1; world <= 2; ++world)
            for (int stage = 1; engine::the<engine::Catalogue>().has(PrefabKeys::GetStage(world, stage), ".xml");
                 ++stage)
                found.emplace_back(world, stage);
        return found;
    }

    bool hasSeenEvent = false;
};

// Somebody who plays a stage a day. The calendar is turned so that the event with offers begins on the sixth.
TEST_F(Arrivals, OpenThreeWindowsAtMostBeforeThePlayerCanPlay) {
    // Days are counted from a start of the event, which returns every 14 days. If 10 days have
    // passed, fmod(16, 14) is 2 and the clock moves on by 12, to day 22: six days before the next
    // start on day 28.
    const double sinceEvent = engine::DateTime::utcNow().unixSeconds() / 86400 - 20462;
    restart(TimeSpan::fromDays(14 - std::fmod(sinceEvent + 6, 14)));
    watch();
    int worldBefore = 1;
    for (const auto& [world, stage] : stages()) {
        const std::string name = std::to_string(world) + "-" + std::to_string(stage);
        // The game already stands on 1-1, and its windows were answered by the watch() above
        // without being counted.
        if (name != "1-1") {
            WorldMessenger::Publish(GameplayScope{}, ChangeStageMessage{worldBefore, world, stage, false, true});
            run(2);
            expectFewWindows("the beginning of " + name);
        }
        worldBefore = world;
        const auto& stalls = Get<GameplayManager>().CurrentStallsConfig();
        // The loop runs over a copy, so it does not depend on the list staying unchanged while
        // stalls are raised.
        for (const StallConfigItem& stall : std::vector(stalls)) raiseStall(stall.stallId, 25);
        watch();
        // This hour and the 23 below make up the one day that each stage takes.
        restart(TimeSpan::fromHours(1));
        expectFewWindows("back on " + name + " after an hour");
        restart(TimeSpan::fromHours(23));
        expectFewWindows("the next day on " + name);
    }
    EXPECT_TRUE(hasSeenEvent);
}

}  // namespace
}  // namespace Runtime
