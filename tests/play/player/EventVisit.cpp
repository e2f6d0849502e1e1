/*
 * Plays the event's map with a finger, one errand for each call of Work: money waiting at the
 * stalls first, then a person, then the lowest stall that is for sale. Work also moves the end of
 * the visit forward, and IsRested and HasWorkedEnough judge by its times. These outlive a game
 * while the clock begins anew, hence the tests for a clock that is behind them.
 */
#include "play/player/EventVisit.h"

#include "data/documents/PlayerEventOfferData.h"
#include "data/operations/PlayerResourceOperation.h"
#include "engine/app/Finger.h"
#include "engine/frame/FrameLoop.h"
#include "engine/graphics/Effects.h"
#include "engine/scene/Scene.h"
#include "engine/task/Scheduler.h"
#include "gameplay/event_offer/EventOfferFigures.h"
#include "gameplay/event_offer/EventOfferStall.h"
#include "gameplay/event_offer/EventOfferStallUI.h"
#include "gameplay/event_offer/RunningEvent.h"
#include "play/player/ControlLooks.h"
#include "play/player/StageFinger.h"
#include "play/player/habits/Habit.h"

namespace Runtime {

using engine::Ref;

/// In the time of the frames, which begins anew with each game.
static struct {
    double start = 0, end = 0;
    // Last worked at 100, the visit still goes on at 160 and is over at 161. A clock behind end
    // belongs to a new game.
    bool isOver() const { return engine::frameTime().time < end || engine::frameTime().time > end + 60; }
} visit;

static std::vector<engine::vec2> PointsToCollectAt() {
    std::vector<engine::vec2> points;
    for (const Ref<EventOfferStallUI>& stall : engine::scene().findAll<EventOfferStallUI>()) {
        const Ref<engine::Object> button = stall->object().find("_claimGO/_claimFoodMoneyButton");
        if (!button->activeInScene()) continue;
        if (const auto point = ReachablePoint(*button->get<engine::Clickable>())) points.push_back(*point);
    }
    return points;
}

// Takes the points by value, because the task may go on after the caller's list is gone.
static engine::Task<> Collect(std::vector<engine::vec2> points) {
    for (const engine::vec2 point : points) {
        co_await engine::finger::tap(point);
        co_await engine::delay(StageFinger::BETWEEN_TAPS);
    }
}

/// A manager who could run his stall from now on, or the giver of event money.
static Ref<engine::Object> WhoWaits() {
    const auto& purse = *Get<SaveLoadManager>().PlayerResourceOperation;
    for (const Ref<EventOfferCharacter>& manager : engine::scene().findAll<EventOfferCharacter>()) {
        const Ref<engine::Object> marker = manager->object().find("_visual/_markerGO");
        const auto isGrey = [](const Ref<engine::ColourAdjust>& look) { return look->enabled(); };
        // One grey part in the marker is enough to pass a manager over; for the others the purse
        // decides.
        if (!marker->activeInScene() || std::ranges::any_of(marker->findAllBelow<engine::ColourAdjust>(), isGrey))
            continue;
        const EventsOfferManagersCardConfigItem& card = EventTables().Manager(manager->ManagerId());
        if (purse.IsEnoughResource(MoneyType::GoldEventOffer, card.GetAutomateLevel().autoClaimPriceBigInt))
            return &manager->object();
    }
    const auto giver = engine::scene().find<EventOfferGiveCurrencyCharacter>();
    return giver && WantsAd() && giver->CanWatchAds() ? &giver->object() : nullptr;
}

/// An arrow over it says so.
static bool IsForSale(const Ref<EventOfferStall>& stall) {
    return stall->UI()->IsShowing() ? stall->UI()->IsEnoughToUpgrade()
                                    : stall->UI()->object().find("_notiObject")->active();
}

void EventVisit::Work(StageFinger& finger) {
    // Has to come before end is moved, since isOver() compares the clock with the last call.
    if (visit.isOver()) visit.start = engine::frameTime().time;
    visit.end = engine::frameTime().time;
    if (const std::vector<engine::vec2> points = PointsToCollectAt(); !points.empty())
        return finger.Do(Collect(points));
    if (const Ref<engine::Object> person = WhoWaits()) return finger.Tap(person);
    const auto levelOf = [](const Ref<EventOfferStall>& stall) { return stall->PlayerData()->Level; };
    std::vector<Ref<EventOfferStall>> stalls = engine::scene().findAll<EventOfferStall>();
    // Drops stalls without player data, which levelOf reads unchecked below.
    std::erase_if(stalls, [](const auto& stall) { return !stall->PlayerData() || !IsForSale(stall); });
    if (stalls.empty()) return;
    const Ref<EventOfferStall> lowest = std::ranges::min(stalls, {}, levelOf);
    finger.Buy(lowest->UI(), [=, level = levelOf(lowest)]() mutable {
        // Starting at level 3, a rise to 4 answers true and stores 4; asked again while still at
        // 4, it answers false, so the answer turns once the level stops rising.
        return levelOf(lowest) > std::exchange(level, levelOf(lowest)) && IsForSale(lowest);
    });
}

bool EventVisit::IsRested() {
    constexpr double REST = 1500;
    const double now = engine::frameTime().time;
    // Zero means no visit yet. One that ended at 300 is rested after 1800.
    return visit.end == 0 || now < visit.end || now > visit.end + REST;
}

bool EventVisit::HasWorkedEnough() {
    constexpr double MOST = 180;
    // Begun at 1000, a visit has been long enough after 1180; one that is over doesn't count.
    return !visit.isOver() && visit.end - visit.start > MOST;
}

}  // namespace Runtime
