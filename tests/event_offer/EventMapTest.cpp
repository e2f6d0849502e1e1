/*
 * Brings the game into a season of the event and moves the player between home and the map.
 * beginSeason writes a remote calendar and restarts with it, enterMap and leaveMap change the
 * saved state before they announce the move, and the await methods run the game until guests are
 * there. buildStall relies on the map being up, so it comes after these.
 */
#include "event_offer/EventMapTest.h"

#include "core/bus/WorldMessenger.h"
#include "core/messages/DataMessages.h"
#include "core/messages/GameplayMessages.h"
#include "core/messages/Scopes.h"
#include "core/time/TimeManager.h"
#include "core/util/Constants.h"
#include "gameplay/event_offer/EventOfferStall.h"
#include "gameplay/stalls/NewBox.h"
#include "support/SeenOffers.h"

namespace Runtime {

// The end is start plus 24 * days hours, so 6 days give 144 hours. Times are written already
// quoted, 22 characters each, which fits the buffer with its terminator.
static std::string seasonRow(int id, int visualId, engine::DateTime start, double days) {
    const auto text = [](engine::DateTime t) {
        char iso[32];
        std::snprintf(iso, sizeof iso, "\"%04d-%02d-%02dT%02d:%02d:%02dZ\"", t.year(), t.month(), t.day(), t.hour(),
                      t.minute(), t.second());
        return std::string(iso);
    };
    return R"({"id": )" + std::to_string(id) + R"(, "visual_id": )" + std::to_string(visualId) + R"(, "data_id": )" +
           std::to_string(EventOfferConstant::GetDataIdFitWithVisualId(visualId)) + R"(, "start_time": )" +
           text(start) + R"(, "end_time": )" + text(start + engine::TimeSpan::fromHours(24 * days)) + "}";
}

EventOfferStall& EventMapTest::stall(int stallId) { return *gameplay().TryGetEventOfferStall(stallId); }

void EventMapTest::beginSeason(int visualId, double days, const std::vector<std::string>& alongside) {
    unlock(UnlockFeatureType::EventOffer);
    markOffersAsSeen();
    const engine::DateTime start = Get<TimeManager>().Now() - engine::TimeSpan::fromHours(1);
    // One day more than the length of the first season: with 6 days the second starts 168 hours
    // after the first, 24 hours after its end.
    const engine::DateTime next = start + engine::TimeSpan::fromHours(24 * (days + 1));
    std::string others;
    for (const std::string& key : alongside)
        others += '"' + key + R"(": {"seasons": [)" + seasonRow(1, 1, start, days) + "]}, ";
    // The rows in others each end with a comma, so event_offer has to come last for the JSON to be
    // valid. The second season takes the next visual id and wraps round: 1 gives 2, and 6 gives 1.
    restartWithRemote("{" + others + R"("event_offer": {"seasons": [)" + seasonRow(1, visualId, start, days) + ", " +
                      seasonRow(2, visualId % 6 + 1, next, days) + "]}}");
    runUntil([] { return event().EventId() == 1; });
    closeWindows();
}

void EventMapTest::enterMap() {
    // The state is entered and saved before the message goes out, so whoever hears it finds the
    // player already in the event.
    event().EnterEvent();
    player().Save();
    WorldMessenger::Publish(GameplayScope{}, ChangeToEventOfferMessage{true});
    awaitMap();
}

void EventMapTest::leaveMap() {
    event().ExitEvent();
    player().Save();
    WorldMessenger::Publish(GameplayScope{}, ChangeToEventOfferMessage{false});
    awaitHome();
}

void EventMapTest::awaitMap() {
    runUntil([] { return gameplay().EventOfferStageContainer() && !gameplay().CurrentGuests().empty(); }, 20);
    settle();
}

void EventMapTest::awaitHome() {
    runUntil([] { return gameplay().StageContainer() && !gameplay().CurrentGuests().empty(); }, 20);
    settle();
}

void EventMapTest::standOnMap(int visualId) {
    beginSeason(visualId);
    enterMap();
}

void EventMapTest::buildStall(int stallId, int level) {
    for (int id = 1; id <= stallId; ++id) {
        if (event().StallLevel(id) > 0) continue;
        gameplay().AddLevelToStallEventOffer(id, 1);
        WorldMessenger::Publish(EventOfferScope{}, UpdatedStallLevelMessage{id, 1});
    }
    // The loop has brought this stall to at least level 1, so just the difference is added: from 1
    // to 10 that is 9. Callers ask for a level no lower than the present one.
    gameplay().AddLevelToStallEventOffer(stallId, level - event().StallLevel(stallId));
    run(0.2f);
    openCrates();
}

void EventMapTest::openCrates() {
    for (const auto& crate : engine::scene().findAll<NewBox>()) crate->Click();
    run(0.2f);
}

}  // namespace Runtime
