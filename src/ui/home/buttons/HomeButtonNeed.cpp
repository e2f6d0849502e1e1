/*
 * Judges from the marks among a button's parts why it deserves to be in sight, and ranks two such
 * judgements against each other.
 */
#include "ui/home/buttons/HomeButtonNeed.h"

#include <algorithm>

#include "engine/graphics/Effects.h"
#include "engine/scene/Object.h"
#include "engine/ui/Canvas.h"
#include "ui/effects/ButtonMarks.h"
#include "ui/effects/PointingHand.h"

namespace Runtime {

static bool IsPointedAt(const engine::Object& button) {
    // Climbs from what SeenHand gives through its parents; with no hand the answer is false.
    const engine::Object* part = SeenHand();
    while (part && part != &button) part = part->parent();
    return part;
}

HomeButtonNeed HomeButtonNeed::Of(const engine::Object& button) {
    HomeButtonNeed need;
    bool isGrey = false, isAskedFor = IsPointedAt(button);
    button.visitBelow(false, [&](const engine::Object& part) {
        if (const auto mark = part.get<NewsMark>()) {
            need.isLit = true;
            if (mark->isReward) need.reason = Reward;
        }
        if (const auto deadline = part.get<Deadline>())
            need.secondsLeft = std::min(need.secondsLeft, deadline->Seconds());
        if (const auto grey = part.get<engine::ColourAdjust>()) isGrey |= grey->enabled();
        isAskedFor |= bool(part.get<engine::Canvas>());  // a lesson lifts it above the rest
        return false;
    });
    const bool runsOut = need.secondsLeft < std::numeric_limits<double>::infinity();
    // A hand or a lesson beats all else and a reward beats the rest; grey comes before a running
    // clock or news.
    if (isAskedFor)
        need.reason = Hand;
    else if (need.reason != Reward)
        need.reason = isGrey ? Locked : runsOut ? RunsOut : need.isLit ? News : None;
    return need;
}

bool HomeButtonNeed::IsStrongerThan(const HomeButtonNeed& other) const {
    constexpr double TOGETHER = 60;  // the clocks of two events don't tick in the same frame
    // Example: with 100 and 170 seconds left the first is stronger, as 160 is below 170. With 100
    // and 150 neither is.
    if (reason != other.reason) return reason > other.reason;
    return reason == RunsOut && secondsLeft + TOGETHER < other.secondsLeft;
}

}  // namespace Runtime
