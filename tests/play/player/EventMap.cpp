/*
 * Collects and buys at the event's stalls by calling their code directly, and keeps the times of
 * the calls, from which the length of a visit and the rest after it are told.
 */
#include "play/player/EventMap.h"

#include "engine/frame/FrameLoop.h"
#include "engine/scene/Scene.h"
#include "gameplay/event_offer/EventOfferStallUI.h"

namespace Runtime {

static struct {
    double start = 0, end = 0;  // in the time of the frames, which begins anew with each game
} visit;

void EventMap::Work() {
    constexpr double PAUSE = 60;
    const double now = engine::frameTime().time;
    // After a call at 100, one at 160 still belongs to the visit and one at 161 begins another; a
    // clock behind the last call means a new game.
    if (now < visit.end || now > visit.end + PAUSE) visit.start = now;
    visit.end = now;
    for (const auto& stall : engine::scene().findAll<EventOfferStallUI>()) {
        if (stall->CurrentHoldingGold() > 0) stall->OnClaimHoldingGold(true, false);
        for (int levels = 0; levels < 10 && stall->IsEnoughToUpgrade(); ++levels)
            if (!stall->OnUnlock() && !stall->OnUpgrade()) break;
    }
}

bool EventMap::IsRested() {
    constexpr double REST = 1500;
    const double now = engine::frameTime().time;
    return visit.end == 0 || now < visit.end || now > visit.end + REST;
}

bool EventMap::HasWorkedEnough() {
    constexpr double MOST = 180;
    return visit.end - visit.start > MOST;
}

}  // namespace Runtime
