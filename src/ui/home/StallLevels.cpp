/*
 * Sums up the levels of the current stage's stalls as a highest level, a yes or no for all maxed,
 * and a share of the whole.
 */
#include "ui/home/StallLevels.h"

#include <algorithm>
#include <ranges>

#include "core/Get.h"
#include "data/documents/PlayerWorldData.h"
#include "gameplay/stage/GameplayManager.h"

namespace Runtime {
namespace {

auto Levels() {
    return Get<GameplayManager>().CurrentStallsConfig() | std::views::transform([](const StallConfigItem& config) {
               const engine::Ref<PlayerStallData> stall = Get<GameplayManager>().TryGetStallData(config.stallId);
               return stall && stall->IsUnlocked ? int(stall->Level) : 0;
           });
}

}  // namespace

int HighestStallLevel() {
    const auto levels = Levels();
    return levels.empty() ? 0 : std::ranges::max(levels);
}

// A closed stall counts as 0 and so holds the minimum down. A stage without stalls gives false,
// since an empty range has no minimum.
bool AreAllStallsMaxed() {
    const auto levels = Levels();
    return !levels.empty() && std::ranges::min(levels) >= Get<GameplayManager>().CurrentStallMaxLevel();
}

float StallProgress() {
    int64_t reached = 0, goal = 0;
    for (const int level : Levels()) {
        // With a top of 20, levels 30 and 10 give 20 + 10 of 40, so 0.75.
        reached += std::min(level, Get<GameplayManager>().CurrentStallMaxLevel());  // the top may have been lowered
        goal += Get<GameplayManager>().CurrentStallMaxLevel();
    }
    return goal > 0 ? float(reached) / float(goal) : 0.f;
}

}  // namespace Runtime
