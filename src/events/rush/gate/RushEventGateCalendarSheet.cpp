/*
 * Builds a calendar of the days around today and fills it with the seasons that cover them. The
 * page's clock loop notices a new day and starts a load, which makes the days, lets AddRushes and
 * then AddEvents append seasons, and hands each day to a control that shows one slot per season. A
 * season carries two closures, runs and goTo, so a slot can tell and lead without knowing the kind
 * of event. They outlive the season lists, so they hold ids by value and look up the live state
 * when called.
 */
#include "core/config/RemoteConfigManager.h"
#include "core/ids/AssetKeys.h"
#include "core/tables/events/BoatBreakerEventConfig.h"
#include "core/tables/events/EasterEggEventConfig.h"
#include "core/tables/events/SlotMachineEventConfig.h"
#include "core/time/TimeManager.h"
#include "core/util/Constants.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/operations/events/IPlayerMiniGameEventOperation.h"
#include "data/operations/features/PlayerOnboardEventOperation.h"
#include "events/mini_events/ui/MiniEventWindowData.h"
#include "events/rush/RushWindow.h"
#include "ui/common/ConfirmActionModal.h"
#include "ui/routes/Route.h"

namespace Runtime {

using engine::DateTime;

/// A season of a rush or of another event, as the calendar shows it.
struct CalendarSeason : engine::Shared {
    std::string title, icon, ground;
    DateTime start, end;
    std::function<bool()> runs;  ///< the event, in whichever season
    // Called once the player has confirmed, which may be long after runs was asked, so it has to
    // check the state again itself.
    std::function<void()> goTo;
};

struct CalendarDay : engine::Shared {
    DateTime dateTime;  ///< at the present time of day
    bool isCurrent = false;
    // At most one season for each rush type and each event id. The slots appear in this order.
    std::vector<Ref<CalendarSeason>> seasons;
};

namespace {

template <class Season>
bool Covers(const Season& season, DateTime time) {
    // Both ends count. If one season ends at the instant the next one starts, both cover it, and
    // the caller's search direction decides between them.
    return season.StartTime <= time && time <= season.EndTime;
}

Ref<CalendarSeason> RushSeason(RushEventType type, const PvpSeason& season) {
    const auto shown = make<CalendarSeason>();
    shown->title = RushWindow::Title(type);
    shown->icon = formatText("rush-icon-{0}", int(type));
    shown->ground = formatText("rush-card-{0}", int(type));
    shown->start = season.StartTime;
    shown->end = season.EndTime;
    // The closure holds just the type and asks for the rush at each call, so the answer follows
    // the state at the tap and not at the load.
    shown->runs = [type] { return RushWindow::Rush(type)->IsCanShow(); };
    shown->goTo = [type] {
        if (RushWindow::Rush(type)->IsCanShow()) return RushWindow::Open(type);
        Route::Warn(Words(LocalizeKeys::KEY_EVENT_IS_COMING_SOON));  // it ended before the answer
    };
    return shown;
}

// Each event keeps its seasons' looks in a table of its own type, hence the template. AddEvents
// has dropped ids above the event's maximum before they get here.
template <class Table>
std::string PlayCoinIcon(int visualId) {
    return UISpriteKeys::GetSpriteMoney(Get<DataConfigManager>().GetData<Table>()->GetData(visualId).playMoneyType);
}

std::string IconOfEvent(EventId id, int visualId) {
    switch (id) {
        case EventId::EventOffer:
            return UISpriteKeys::GetEventOfferIcon(visualId);
        case EventId::BoatBreaker:
            return PlayCoinIcon<BoatBreakerEventConfig>(visualId);
        case EventId::EasterEgg:
            return PlayCoinIcon<EasterEggEventConfig>(visualId);
        case EventId::SlotMachine:
            return PlayCoinIcon<SlotMachineEventConfig>(visualId);
        default:
            // Of the ids that AddEvents passes on, ZombieHunt alone ends here. An id added to its
            // list needs a case of its own, or it gets the ticket icon.
            return UISpriteKeys::GetSpriteMoney(MoneyType::ZombieHuntTicket);
    }
}

/// To the season that runs now: the question may be answered when its own is over.
Task<> GoToMiniEvent(EventId id) {
    SaveLoadManager& player = Get<SaveLoadManager>();
    const auto event = player.GetMiniGameEventOperation(id);
    // The unlock condition is checked before the rewards and the season, so a player who has not
    // reached it is told the condition and gets no window.
    if (!player.PlayerTrackingOperation->IsReachedWorldDataForUnlock(UnlockFeatureType::MiniGameEvent))
        return DataUtils::ShowUnlockConditionFeatureToast(UnlockFeatureType::MiniGameEvent, event->VisualId(), id);
    // A season that is played while the last one's rewards wait would never be settled.
    if (!event->PreviousSeasonClaimedRewards())
        return Route::Follow(Route::HomePopup(ModalIds::MINI_EVENT_RECEIVE_REWARDS,
                                              make<MiniGameLeaderboardReceiveRewardsModalData>(id)));
    // The visual id comes from the event as it is now, not from the season that was tapped, so the
    // window matches what is running.
    if (event->IsCanShow())
        return Route::Follow(Route::HomePopup(ModalIds::GetMiniEventModal(id, event->VisualId()),
                                              make<MiniEventSheetContainerModalData>(0)));
    Route::Warn(Words(LocalizeKeys::KEY_EVENT_IS_COMING_SOON));
    // This is a plain function that passes on the task of whichever branch it takes. An empty task
    // means there is nothing to wait for.
    return {};
}

Task<> GoToEvent(EventId id) {
    // These two have gates of their own. The other ids go through the checks for mini events.
    if (id == EventId::EventOffer) return DataUtils::OpenEventOfferGateAsync();
    if (id == EventId::ZombieHunt) return DataUtils::OpenZombieHuntEventGateAsync();
    return GoToMiniEvent(id);
}

Ref<CalendarSeason> EventSeason(EventId id, const EventTriggerData& season) {
    const int visualId = season.VisualId;
    const auto shown = make<CalendarSeason>();
    shown->title = Words(LocalizeKeys::GetEventTitle(id, visualId));
    shown->icon = IconOfEvent(id, visualId);
    shown->ground = id == EventId::EventOffer ? "rush-card-map" : "rush-card-mini";
    shown->start = season.StartTime;
    shown->end = season.EndTime;
    // Copies id and visualId. The season itself is a reference into a list local to AddEvents and
    // must not be used in here.
    shown->runs = [=] { return Get<SaveLoadManager>().IsCanShow(id, visualId); };
    shown->goTo = [id] { engine::run(GoToEvent(id)); };
    return shown;
}

/// Of two seasons on one day the later one is shown.
void AddRushes(const std::vector<Ref<CalendarDay>>& days) {
    for (const RushEventType type : engine::enumValues<RushEventType>()) {
        const std::vector<PvpSeason> seasons = Get<RemoteConfigManager>().GetRushEventConfig(type).Seasons;
        for (const Ref<CalendarDay>& day : days) {
            // Searches from the back of the list. If A and B stand in that order and both cover
            // the day, B is met first and A is not shown.
            const auto last =
                std::find_if(seasons.rbegin(), seasons.rend(), [&](auto& s) { return Covers(s, day->dateTime); });
            if (last != seasons.rend()) day->seasons.push_back(RushSeason(type, *last));
        }
    }
}

/// Here the first one is, and the player's own seasons come first.
void AddEvents(const std::vector<Ref<CalendarDay>>& days) {
    for (const EventId id :
         {EventId::BoatBreaker, EventId::EasterEgg, EventId::SlotMachine, EventId::ZombieHunt, EventId::EventOffer}) {
        // A copy on purpose: it is merged with the player's seasons and pruned below, and the
        // shared configuration must stay as it is.
        std::vector<EventTriggerData> seasons = Get<RemoteConfigManager>().GetEventLoopSeasonConfig(id).Seasons;
        // An event without configured seasons is left out altogether, even if the player has
        // seasons of their own for it.
        if (seasons.empty()) continue;
        const auto own = Get<SaveLoadManager>().PlayerOnboardEventOperation->GetOnboardEventData(id);
        if (own && !own.items().empty()) seasons = EventTriggerDataExtensions::MergeEventSeasons(own.items(), seasons);
        // Pruned before the days are searched, so a season that is dropped does not block its
        // days: a later one in the list can still take them.
        std::erase_if(seasons, [id](const auto& season) { return season.VisualId > Constants::GetMaxVisualId(id); });
        for (const Ref<CalendarDay>& day : days) {
            // Searches from the front, the reverse of AddRushes. If the player's own season and a
            // common one both cover the day, the one nearer the front of the merged list wins.
            const auto first = std::ranges::find_if(seasons, [&](auto& s) { return Covers(s, day->dateTime); });
            if (first != seasons.end()) day->seasons.push_back(EventSeason(id, *first));
        }
    }
}

}  // namespace

/// An event on one day. A tap tells its dates, and leads to it while it runs.
struct RushEventCalendarSlotItemControl : DataControl<CalendarSeason> {
    Ref<Button> _clickButton;
    Ref<Text> _titleText;
    Ref<Image> _eventImage, _groundImage;
    LoadedIcon _icon, _ground;

    Task<> BaseInitialize(Ref<CalendarSeason> season) override {
        _titleText->setText(season->title);
        _icon.Replace({_eventImage}, season->icon, Life());
        _ground.Show(_groundImage, season->ground, Life());
        // The listener holds a reference to the season and calls a static function, so it needs
        // nothing from the slot itself.
        UIExtensions::SetClickListener(_clickButton, [season] { Explain(*season); });
        return {};
    }

    static void Explain(const CalendarSeason& season) {
        // The invariant format keeps the dates alike in all languages: half past two in the
        // afternoon of 5 March 2025 gives "05/03/2025 14:30".
        const auto date = [](DateTime time) { return engine::formatInvariant("{0:dd/MM/yyyy HH:mm}", time); };
        const std::string dates = formatText(Words("event_last_from_to"), date(season.start), date(season.end));
        // Asked at the tap, since the season may have begun or ended after the slot was filled.
        // Without a running event there is nowhere to lead, so the dates are told with no
        // question.
        if (!season.runs()) return ConfirmActionModal::Tell(dates, season.title);
        ConfirmActionModal::Ask(make<ConfirmActionData>(season.title, dates, nullptr, season.goTo, Words("go_to")),
                                ModalIds::CONFIRM_ACTION_CUSTOM);
    }

    FIELDS_AND_BASE(RushEventCalendarSlotItemControl, DataControl, _clickButton, _titleText, _eventImage, _groundImage)
};
COMPONENT(RushEventCalendarSlotItemControl);

struct RushEventCalendarItemControl : DataControl<CalendarDay> {
    Ref<Text> _dayOfTheWeekText, _currentDayText;
    Ref<Object> _todayLook;
    Ref<ControlContainer> _slots;
    engine::Colour _normalColor, _currentColor;

    Task<> BaseInitialize(Ref<CalendarDay> day) override {
        // Sunday must stand first, because dayOfWeek() is used directly as the index.
        static constexpr std::array WEEKDAYS{"Sun", "Mon", "Tue", "Wed", "Thu", "Fri", "Sat"};
        _dayOfTheWeekText->setText(WEEKDAYS[size_t(day->dateTime.dayOfWeek())]);
        _currentDayText->setText(engine::formatInvariant("{0:dd}", day->dateTime));
        for (const Ref<Text>& text : {_dayOfTheWeekText, _currentDayText})
            text->setColour(day->isCurrent ? _currentColor : _normalColor);
        _todayLook->setActive(day->isCurrent);
        co_await _slots->cleanup();
        for (const Ref<CalendarSeason>& season : day->seasons) {
            const Args args{season};
            // Each slot is awaited before the next is begun, which keeps them in the order of the
            // list.
            co_await _slots->show({"rush-calendar-slot", false}, args);
        }
    }

    FIELDS_AND_BASE(RushEventCalendarItemControl, DataControl, _dayOfTheWeekText, _currentDayText, _todayLook, _slots,
                    _normalColor, _currentColor)
};
COMPONENT(RushEventCalendarItemControl);

/// The days around today with their events, under a clock.
struct RushEventGateCalendarSheet : BaseSheet<EmptySheetData> {
    Ref<Text> _currentTimeText;
    Ref<ControlContainer> _container;
    int32_t _numberOfDayDisplay = 10, _offsetDayBefore = 3;

    Task<> BaseInitialize(Ref<EmptySheetData>) override {
        // Started and not awaited: the loop has no end of its own, so waiting for it would keep
        // the page from ever being ready.
        run(FollowClock());
        return {};
    }

    Task<> FollowClock() {
        const TimeManager& clock = Get<TimeManager>();
        // Empty at first, which differs from any day, so the first pass loads the list at once.
        std::optional<int64_t> shownDay;
        while (true) {
            _currentTimeText->setText(
                engine::formatInvariant("{0:yyyy/MM/dd}\n{0:HH:mm:ss} (GMT +00:00)", clock.Now()));
            // The exchange stores the present day and yields the one before. From 100 to 100
            // nothing happens; from 100 to 101 the days are loaded anew, so "today" moves on while
            // the page stays open.
            if (std::exchange(shownDay, clock.NowInDay()) != clock.NowInDay()) run(LoadItemsDay());
            // Unscaled, so that a paused or slowed game does not hold up the clock.
            co_await engine::unscaledDelay(1, Life());
        }
    }

    Task<> LoadItemsDay() {
        co_await Newest();
        std::vector<Ref<CalendarDay>> days;
        // With 10 days and 3 before, the offset runs from -3 to 6: three past days, today and six
        // to come.
        for (int offset = -_offsetDayBefore; offset < _numberOfDayDisplay - _offsetDayBefore; ++offset) {
            // The reference points into the vector and holds until the next emplace_back, so it
            // must not be kept beyond this pass.
            const Ref<CalendarDay>& day = days.emplace_back(make<CalendarDay>());
            day->dateTime = Get<TimeManager>().Now() + engine::TimeSpan::fromHours(24 * offset);
            day->isCurrent = offset == 0;
        }
        AddRushes(days);
        AddEvents(days);
        // The old days stay in place until the new list is complete, and are cleared just before
        // the new ones are shown.
        co_await _container->cleanup();
        for (const Ref<CalendarDay>& day : days) {
            const Args args{day};
            co_await _container->show({ControlIds::RUSH_EVENT_CALENDAR_ITEM, false}, args);
        }
    }

    FIELDS_AND_BASE(RushEventGateCalendarSheet, BaseSheet, _currentTimeText, _container, _numberOfDayDisplay,
                    _offsetDayBefore)
};
COMPONENT(RushEventGateCalendarSheet);

}  // namespace Runtime
