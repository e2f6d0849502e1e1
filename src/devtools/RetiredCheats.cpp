/*
 * Two debug pages. One lets a sample world event run for some minutes and opens its gate, the
 * other writes a stage mode into the remote config. StartWorldEvent does its checks first, takes
 * the game's event or makes one, sets its season and end, and only then hands it to the game and
 * shows the gate.
 */
#include "devtools/RetiredCheats.h"

#include <algorithm>

#include "app/ui/Window.h"
#include "core/config/RemoteConfigManager.h"
#include "core/time/TimeManager.h"
#include "data/documents/PlayerWorldEventData.h"
#include "data/operations/events/PlayerWorldEventOperation.h"
#include "gameplay/stage/GameplayManager.h"

namespace Runtime {

COMPONENT(WorldEventCheats);
COMPONENT(StageCheats);

Task<> WorldEventCheats::StartWorldEvent(int minutes) {
    GameplayManager& game = Get<GameplayManager>();
    if (minutes < 1) co_return ShowToast("Enter at least one minute");
    if (game.IsInEventOffer()) co_return ShowToast("Leave the event's map first");
    Ref<PlayerWorldEventOperation> event = game.WorldEventOperation;
    if (!event) event = make<PlayerWorldEventOperation>(make<PlayerExampleWorldEventData>());

    // A pass is saved with its season, so a new one takes a number that no earlier launch has used.
    const engine::DateTime now = Get<TimeManager>().Now();
    // An event that still runs, or whose world is being played, keeps its number and start; only
    // its end moves. Otherwise the season is the current minute count, but at least one above the
    // last number: with both at 500 it becomes 501, so two launches within one minute still
    // differ.
    const bool goesOn = !event->IsFinished(0) || game.IsInEventWorld();
    const int minuteNow = int((now - engine::DateTime()).totalSeconds() / 60);
    const int season = goesOn ? int(event->CurrentId()) : std::max(minuteNow, int(event->CurrentId()) + 1);
    co_await event->CheckAndInitEvent(season, goesOn ? event->StartTime() : now,
                                      now + engine::TimeSpan::fromSeconds(minutes * 60.0));
    if (!event->IsCanShow(false)) co_return ShowToast("World events need stage 1-4");
    event->InitQuests();
    game.HoldWorldEvent(event);
    co_await UIManager::ShowWhenIdle(ModalIds::WORLD_EVENT_GATE, make<EmptyModalData>());
}

void WorldEventCheats::describePage(engine::DebugPage& page) {
    page.title = "WorldEvent";
    page.input("Minutes", _minutes);
    page.command("StartWorldEvent", [this] { return StartWorldEvent(_minutes); });
}

void StageCheats::describePage(engine::DebugPage& page) {
    page.title = "Cheat Stage";
    page.input("ChangeStageModeType", _changeStageModeType);
    page.command("SetChangeStageModeType",
                 [this] { Get<RemoteConfigManager>().ChangeStageModeType = _changeStageModeType; });
}

}  // namespace Runtime
