/*
 * Builds developer panel pages that change the current player's event state: event offer stalls
 * and cards, event times, onboard events, return rewards, packages and world events. Each page
 * ties its inputs to fields of its own object, and the commands read those fields when pressed,
 * not when the page is described. A command that needs valid input checks it first, then goes
 * through one of the player's operations or the running event. What follows depends on the change:
 * some commands save, some reload the game, and others open a window on the result.
 */
#include "core/tables/shop/IAPConfig.h"
#include "core/time/TimeManager.h"
#include "core/types/ProductExtensions.h"
#include "data/documents/PlayerEventOfferData.h"
#include "data/documents/PlayerWorldEventData.h"
#include "data/operations/PlayerGeneralOperation.h"
#include "data/operations/PlayerLocalTestOperation.h"
#include "data/operations/events/PlayerWorldEventOperation.h"
#include "data/operations/features/PlayerOnboardEventOperation.h"
#include "data/operations/features/PlayerOnboardQuestOperation.h"
#include "data/operations/features/PlayerReturnRewardOperation.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "devtools/cheats/DebugGroups.h"
#include "events/event_offer/ui/EventOfferWindowData.h"
#include "gameplay/event_offer/RunningEvent.h"
#include "gameplay/stage/GameplayManager.h"
#include "ui/routes/Route.h"

namespace Runtime {
namespace {

/// The season's tables are loaded with its map, and ids are checked against them.
bool CheckOnEventMap() {
    const bool isOnMap = Get<GameplayManager>().IsInEventOffer();
    // The notice is given here, so a caller only has to return when the answer is false.
    if (!isOnMap) ShowToast("Enter the event's map first");
    return isOnMap;
}

// The save is made before the reload starts, so the change is handed over before the game begins
// again. The reload is a task of its own, and callers do nothing after this call.
void SaveTellAndReload(const char* notice) {
    Cheats::Save();
    ShowToast(notice, ToastType::Success);
    run(DataUtils::ReloadGame());
}

// Walks every EventId, skips those without a calendar, and gathers the rest into one text, so the
// whole calendar lands in a single log entry instead of being split among other messages.
void LogOnboardEvents() {
    std::string text = "[OnboardEvent]";
    for (const EventId id : engine::enumValues<EventId>()) {
        const auto calendar = Cheats::Player().PlayerOnboardEventOperation->GetOnboardEventData(id);
        if (!calendar) continue;
        text += formatText("\n{0}:", engine::enumName(id));
        for (const EventTriggerData& season : calendar)
            text += formatText("\n  id {0} visual {1} data {2} {3:yyyy-MM-dd HH:mm} -> {4:yyyy-MM-dd HH:mm}", season.Id,
                               season.VisualId, season.DataId, season.StartTime, season.EndTime);
    }
    // This is a listing and not a failure, although it goes out at error level.
    engine::log::error(text);
}

}  // namespace

// The commands capture this object and share its input fields, so the page must not be used once
// the object is gone.
void DebugCheatEventOffer::describePage(DebugPage& page) {
    page.title = "Cheat Event Offer";
    page.input("Id", _id, DebugPage::EveryFrame);
    page.input("Card Number", _cardNumber, DebugPage::EveryFrame);
    page.input("Level Stall", _levelStall, DebugPage::EveryFrame);
    page.input("Hours To Skip", _skipHours, DebugPage::EveryFrame);
    page.command("AddCardManager", [this] {
        // The order matters: the tests stop at the first that fails, so the tables are asked for a
        // manager only when the map is known to be open. A row whose own id differs from the one
        // asked for counts as no such manager.
        if (!Cheats::Check(_id != 0 && _cardNumber != 0) || !CheckOnEventMap() ||
            !Cheats::Check(EventTables().Manager(_id).id == _id))
            return;
        RunningEvent().AddEventOfferManager(_id, _cardNumber);
        Cheats::Save();
    });
    page.command("AddCardRenovate", [this] {
        // The same order as for managers, but here an unknown id shows itself as a renovation
        // without levels.
        if (!Cheats::Check(_id != 0 && _cardNumber != 0) || !CheckOnEventMap() ||
            !Cheats::Check(!EventTables().Renovation(_id).levels.empty()))
            return;
        RunningEvent().AddEventOfferRenovates(_id, _cardNumber);
        Cheats::Save();
    });
    page.command("UpdateLevelStallEvent", [this] { UpdateLevelStallEvent(); });
    page.command("SkipHours", [this] {
        RunningEvent().SkipHours(_skipHours);
        Cheats::Save();
    });
}

// Sets a built stall to a level directly, without paying for it. A stall that the player does not
// have ends the call without a notice; being off the map or giving a bad level is reported.
void DebugCheatEventOffer::UpdateLevelStallEvent() const {
    const Ref<PlayerEventOfferStallData> stall = RunningEvent().TryGetPlayerStallData(_id);
    if (!stall || !CheckOnEventMap()) return;
    const auto& stars = EventTables().Stall(_id).stars;
    // The level may run from 0 up to what the last star row requires: if that row asks for 200,
    // then 200 passes and 201 is refused. The emptiness test must stay ahead of back(), which is
    // undefined on an empty list. The last row is the limit only while the rows stand in rising
    // order.
    if (!Cheats::Check(_levelStall >= 0 && !stars.empty() && _levelStall <= stars.back().starLevelRequired)) return;
    stall->Level = _levelStall;
    // The call gets only the id, so the new level must already be in the stall's data. Listeners
    // are told last, when the figures are recalculated and saved.
    Get<GameplayManager>().CalculateEventOfferStall(_id);
    Cheats::Save();
    WorldMessenger::Publish(EventOfferScope{}, UpdatedStallLevelMessage{_id, _levelStall});
}

void DebugEventTime::describePage(DebugPage& page) {
    page.title = "Set Event Time";
    page.input("Event Id", _currentEventId);
    // The labels and fields cross here: "Event Type" fills _eventId, while "Event Id" above fills
    // _currentEventId. SelectEvent takes them in that order.
    page.input("Event Type", _eventId);
    page.input("Offset Day", _offsetFromNow);
    page.input("Duration Day", _duration);
    page.input("Data Id", _dataId);
    page.input("Visual Id", _visualId);
    page.command("SetEvent", [this] {
        // The offset counts from the present moment and not from midnight, so 0 starts the event
        // now and -1 starts it exactly 24 hours ago.
        const engine::DateTime start = Get<TimeManager>().Now() + engine::TimeSpan::fromDays(_offsetFromNow);
        Cheats::Player().PlayerLocalTestOperation->SelectEvent(_currentEventId, _eventId, _duration, start, _dataId,
                                                               _visualId);
        return DataUtils::ReloadGame();
    });
    page.command("TurnOffUsingCustomEventTime", [] {
        Cheats::Player().PlayerLocalTestOperation->TurnOffUseCustomEvent();
        return DataUtils::ReloadGame();
    });
}

void DebugOnboardEvent::describePage(DebugPage& page) {
    page.title = "Cheat Onboard Event";
    page.input("Event Type", _eventType);
    page.input("All Event Types", _allEventTypes);
    page.command("ResetOnboardEvents", [] {
        Cheats::Player().PlayerOnboardEventOperation->ResetOnboardEventDataForTest();
        SaveTellAndReload("Onboard events cleared. Cheat Stage to world 1 stage 4 / 5 / 7.");
    });
    page.command("ApplyOnboardEventsNow", [this] {
        // An empty optional stands for all types, so the chosen type is ignored while the second
        // input is on.
        Cheats::Player().PlayerOnboardEventOperation->ForceSetOnboardForEventTest(
            _allEventTypes ? std::nullopt : std::optional(_eventType));
        SaveTellAndReload("Onboard events applied.");
    });
    page.command("LogOnboardEvents", LogOnboardEvents);
}

void DebugReturnReward::describePage(DebugPage& page) {
    // Turns a method of the operation into a command that calls it and then saves. The pointer is
    // captured by value because the parameter is gone by the time the button is pressed, and the
    // operation is looked up at each press.
    const auto inComeback = [](void (PlayerReturnRewardOperation::*change)()) {
        return [change] {
            (*Cheats::Player().PlayerReturnRewardOperation.*change)();
            Cheats::Save();
        };
    };
    page.title = "Return Reward";
    page.command("CheatMoveBack1Day", inComeback(&PlayerReturnRewardOperation::CheatMoveBack1Day));
    page.command("CheatMoveBack3Day", inComeback(&PlayerReturnRewardOperation::CheatMoveBack3Days));
    page.command("DebugQuestByDays", Cheats::Save);
    page.command("EnableReturnReward", inComeback(&PlayerReturnRewardOperation::EnableReturnReward));
}

void DebugSegment::describePage(DebugPage& page) {
    page.title = "Segment";
    page.command("IncreaseDayInOnboardQuest", [] {
        Cheats::Player().PlayerOnboardQuestOperation->CheatNextDay();
        Cheats::Save();
    });
}

void DebugToolShowPackage::describePage(DebugPage& page) {
    page.title = "Tool Show Package";
    page.input("IAP Type", _iapProductId, DebugPage::EveryFrame);
    page.command("TriggerFlashSale", [this] {
        if (!Cheats::Check(_iapProductId != IAPProductId::None)) return;
        Cheats::Player().PlayerShopOperation->ForceTriggeredFlashSale(_iapProductId);
        Cheats::Save();
    });
    page.command("ShowEventOfferPackage", [this] { ShowEventOfferPackage(); });
}

// The panel is hidden only after both checks have passed, so a refused press leaves it open for
// another try.
void DebugToolShowPackage::ShowEventOfferPackage() const {
    if (!Get<DataConfigManager>().GetData<IAPConfig>()) return engine::log::error("IAP Config not found!");
    if (!Cheats::Check(_iapProductId != IAPProductId::None)) return;
    Cheats::HidePanel();
    // Products of the last day are shown together: whichever of them was entered, the window gets
    // the whole set. Other products get a window of their own.
    if (IAPProductIdExtensions::IsLastDayEventOffer(_iapProductId))
        return OpenModal(ModalIds::EVENT_OFFER_MULTI_PACK,
                         make<EventOfferMultiPackModalData>(IAPProductIdExtensions::GetLastDayEventOfferItems(), true));
    OpenModal(ModalIds::EVENT_OFFER_SINGLE_PACK, make<EventOfferSinglePackModalData>(_iapProductId, true));
}

// Either moves the end of the event that is running or launches a new season, then opens its gate.
// In both cases the event ends the given number of minutes from now.
Task<> DebugWorldEvent::StartWorldEvent(int minutes) {
    GameplayManager& game = Get<GameplayManager>();
    if (minutes < 1) co_return ShowToast("Enter at least one minute");
    if (game.IsInEventOffer()) co_return ShowToast("Leave the event's map first");
    Ref<PlayerWorldEventOperation> event = game.WorldEventOperation;
    // Without an event held by the game, one is built on example data, and it becomes the game's
    // own only at HoldWorldEvent below.
    if (!event) event = make<PlayerWorldEventOperation>(make<PlayerExampleWorldEventData>());

    // A pass is saved with its season, so a new one takes a number that no earlier launch has used.
    const engine::DateTime now = Get<TimeManager>().Now();
    // An unfinished event, or a player who is still inside the event's world, keeps its season and
    // start time.
    const bool goesOn = !event->IsFinished(0) || game.IsInEventWorld();
    const int minuteNow = int((now - engine::DateTime()).totalSeconds() / 60);
    // The minute count gives a growing number, and the second operand covers launches that come
    // too close together: with a current id of 500 in minute 500, the new season is 501.
    const int season = goesOn ? int(event->CurrentId()) : std::max(minuteNow, int(event->CurrentId()) + 1);
    co_await event->CheckAndInitEvent(season, goesOn ? event->StartTime() : now,
                                      now + engine::TimeSpan::fromSeconds(minutes * 60.0));
    if (!event->IsCanShow(false)) co_return ShowToast("World events need stage 1-4");
    // The route carries only the window's id and not the event, so the quests must be ready and
    // the event held by the game before the gate opens.
    event->InitQuests();
    game.HoldWorldEvent(event);
    co_await Route::Follow(Route::HomePopup(ModalIds::WORLD_EVENT_GATE));
}

void DebugWorldEvent::describePage(DebugPage& page) {
    page.title = "WorldEvent";
    page.input("Badge Id", _badgeId);
    page.input("Event Id", _eventId);
    page.input("Event Mode", _eventMode);
    page.input("Minutes", _minutes);
    page.command("AddBadge", [this] {
        Cheats::Player().PlayerGeneralOperation->TrySetBadge(_eventId, _eventMode, _badgeId);
        Cheats::Save();
    });
    // The minutes are passed by value, so editing the input while the launch is waiting does not
    // change it.
    page.command("StartWorldEvent", [this] { return StartWorldEvent(_minutes); });
}

}  // namespace Runtime
