/*
 * Plays the part of an ad network without one: calls return at once, and their events follow a
 * frame later from routines that wait on life_. A question with a countdown stands in for the ad.
 */
#include "engine/services/Ads.h"

#include "engine/task/Scheduler.h"

namespace engine {
namespace {

constexpr float AdSeconds = 5;

}  // namespace

Ads::Impression TestAds::impression(const std::string& unit, const std::string& placement) const {
    // Only load() tells the kinds apart, so a unit never loaded as an interstitial counts as
    // rewarded.
    const char* format = interstitials_.contains(unit) ? "INTER" : "REWARDED";
    return {.unit = unit, .placement = placement, .network = "test", .format = format};
}

void TestAds::start(const std::string&, const std::string&) {
    run([this]() -> Task<> {
        co_await nextFrame(life_.token());
        started();
    });
}

void TestAds::load(const std::string& unit, Kind kind) {
    if (kind == Kind::Interstitial) interstitials_.insert(unit);
    run([this, unit]() -> Task<> {
        co_await nextFrame(life_.token());
        if (!behaviour_.noFill) ready_.insert(unit);
        (behaviour_.noFill ? loadFailed : loaded)(impression(unit));
    });
}

void TestAds::show(const std::string& unit, const std::string& placement) {
    // Used up at once, not when the panel appears: a second show() without a new load ends in
    // displayFailed.
    const bool wasReady = ready_.erase(unit) > 0;
    run([this, wasReady, ad = impression(unit, placement)]() -> Task<> {
        co_await nextFrame(life_.token());
        if (wasReady)
            co_await play(ad);
        else
            displayFailed(ad);
    });
}

Task<> TestAds::play(Impression ad) {
    displayed(ad);
    revenuePaid(ad);
    const bool isWatched = co_await ask_("This is a test ad.", "Close", AdSeconds);
    if (behaviour_.hiddenBeforeReward) hidden(ad);
    // Closing early gives no reward, and neither does an interstitial watched to its end.
    if (isWatched && !interstitials_.contains(ad.unit)) rewardReceived(ad);
    if (!behaviour_.hiddenBeforeReward) hidden(ad);
}

}  // namespace engine
