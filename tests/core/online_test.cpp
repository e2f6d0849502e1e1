/*
 * Tests what the game takes from and sends to online services, with fakes in place of the network.
 * The fixture installs recorders for reminders, analytics and attribution, then loads a template
 * with the managers; a test chooses the server's answer or the remote values, lets the tasks
 * finish and looks at the managers or the recorders. Covered are the server's clock, remote values
 * with their fallbacks, seasons, opponent matching, tracking, reminders and the choice of
 * language. Several tests also set the device's clock, since time decides their outcome.
 */
#include "core/config/APIUrl.h"
#include "core/config/PVPRankingRemoteConfig.h"
#include "core/config/RemoteConfigManager.h"
#include "core/config/RemoteConfigUtility.h"
#include "core/config/RemoteConfigs.h"
#include "core/config/RemoteGeneralConfig.h"
#include "core/ids/WindowIds.h"
#include "core/l10n/LocalizationManager.h"
#include "core/time/TimeManager.h"
#include "core/tracking/FirebaseManager.h"
#include "core/util/CurrentPlayer.h"
#include "features/reminders/PushNotificationManager.h"
#include "support/WindowTest.h"
#include "ui/common/NetworkChecker.h"

using namespace Runtime;
using engine::DateTime;

namespace {

// Keeps the due time of every reminder that is scheduled and forgets them all on cancelAll, so
// `seconds` shows what is still waiting.
struct Reminders final : engine::Notifications {
    std::vector<double> seconds;
    bool hasPermission() const override { return true; }
    engine::Task<> requestPermission() override { return {}; }
    void schedule(const std::string&, const std::string&, double due, double, const std::string&,
                  const std::string&) override {
        seconds.push_back(due);
    }
    void cancelAll() override { seconds.clear(); }
};

// One recorder serves as both analytics and attribution, but keeps their events in separate lists,
// so a test can see which of the two was told.
struct Told final : engine::Analytics, engine::Attribution {
    std::vector<std::string> events, attributions;
    std::map<std::string, std::string> properties;
    void logEvent(const std::string& name, Parameters parameters) override {
        // Name and parameters are joined into one text, so a single comparison covers the
        // parameters' order and whether a value was sent as text or as a number.
        events.push_back(name + engine::json::Value(std::move(parameters)).toJson());
    }
    void setUserProperty(const std::string& name, const std::optional<std::string>& value) override {
        properties[name] = value.value_or("none");
    }
    void setUserId(const std::string&) override {}
    void setCollection(bool) override {}
    void setSessionTimeout(double) override {}
    void send(const std::string& name, const std::map<std::string, std::string>&) override {
        attributions.push_back(name);
    }
};

struct OnlineTest : WindowTest {
    // The recorders are declared before the objects that provide them: members are destroyed in
    // reverse, so the services are withdrawn while their recorders still exist.
    Reminders reminders;
    Told told;
    engine::Provided<engine::Notifications> notifications{reminders};
    engine::Provided<engine::Analytics> analytics{told};
    engine::Provided<engine::Attribution> attribution{told};

    OnlineTest() {
        engine.define("online", R"(
            <template><TimeManager _timeTickSecond="@self"/><TimeTickSecond/><NetworkChecker/><FirebaseManager/><PushNotificationManager/></template>)");
        engine.load("online");
    }

    /// The remote configuration with these values.
    RemoteConfigManager& remote(const std::string& values) {
        // The function holds its own copy of the values, as it stays installed after this call has
        // returned. A second call replaces the configuration of the first.
        remote_.emplace([values]() -> engine::Task<std::string> { co_return values; });
        // Initialising has to finish before the values can be read. The manager itself stays the
        // same object, so a reference taken earlier sees the new values.
        finish(Get<RemoteConfigManager>().Initialize());
        return Get<RemoteConfigManager>();
    }
    /// What the server-time service answers.
    void serverSays(int status, const std::string& text) {
        // The answer holds for later requests too, until a test sets another one.
        engine::the<engine::Http>().answer(APIUrl::GET_SERVER_TIME(),
                                           [=](engine::HttpRequest) -> engine::Task<engine::HttpResponse> {
                                               co_return engine::HttpResponse{status, text};
                                           });
    }

private:
    std::optional<engine::Installed<engine::RemoteConfig>> remote_;
};

// Follows the clock from failure to success and through changes of the device's time: Now() has to
// stay with the server's time whatever the device says.
TEST_F(OnlineTest, TheClockGoesByTheServer) {
    auto& network = Get<NetworkChecker>();
    serverSays(500, "");
    EXPECT_FALSE(finish(network.CheckConnectionAsync()));
    runUntil([] { return bool(find(ModalIds::CONFIRM_ACTION)); });
    expectTrouble("[Err Fetch]");
    // A successful status is not enough: an answer without a time leaves the check failed and the
    // manager without server time.
    serverSays(200, R"({"Code":0,"Data":{}})");
    EXPECT_FALSE(finish(network.CheckConnectionAsync()));
    EXPECT_FALSE(Get<TimeManager>().HasServerTime);

    // The server is 90 seconds ahead of the device, so the gap seen in Now() can only come from
    // its answer.
    const DateTime later = DateTime::utcNow() + engine::TimeSpan::fromSeconds(90);
    const std::string answer = R"({"Data":{"Time":")" + engine::toText(later) + "\"}}";
    serverSays(200, answer);
    // The second check starts while the first is still under way, and both must succeed.
    const auto first = network.CheckConnectionAsync(), second = network.CheckConnectionAsync();
    EXPECT_TRUE(finish(first));
    EXPECT_TRUE(finish(second));
    EXPECT_NEAR((Get<TimeManager>().Now() - DateTime::utcNow()).totalSeconds(), 90, 0.5);
    // With the server's time known, a further check is done at once without waiting for a frame.
    EXPECT_TRUE(network.CheckConnectionAsync().isDone());

    const auto setDevice = [&](int daysAhead) {
        DateTime::setClock([=] { return later + engine::TimeSpan::fromDays(daysAhead); });
        // Half a second of frames lets the managers notice that the device's clock has jumped.
        run(0.5f);
    };
    // The device jumps 400 days ahead while the server still answers with `later`, so the game's
    // time must not follow the jump.
    setDevice(400);
    EXPECT_NEAR((Get<TimeManager>().Now() - later).totalSeconds(), 0, 5);
    // Now the device falls back three days while the server fails. Once the server answers again,
    // the next check has to bring Now() back to `later`, three days ahead of the device.
    serverSays(500, "");
    setDevice(-3);
    serverSays(200, answer);
    EXPECT_TRUE(finish(network.CheckConnectionAsync()));
    EXPECT_NEAR((Get<TimeManager>().Now() - later).totalSeconds(), 0, 5) << "asked again as soon as it matters";
}

// Reads the same getters in three states: before any values have come, with some keys given, and
// with a text that is no JSON. What isn't given falls back to a built-in value.
TEST_F(OnlineTest, RemoteValuesHaveAFallback) {
    const auto& config = Get<RemoteConfigManager>();
    EXPECT_EQ(config.GetGameLowestVersion(), engine::Application::Version);
    EXPECT_FALSE(config.GetEnableGiftCode());
    EXPECT_FALSE(config.GetGeneralConfig().LimitMembers);

    remote(R"({"enable_gift_code": true, "auto_save_delay": 300})");
    EXPECT_TRUE(config.GetEnableGiftCode());
    EXPECT_TRUE(config.IsAutoSaveEnabled());
    // Neither the region nor the member limits are among the two keys given, so these are
    // defaults, filled in once a configuration has been read.
    EXPECT_EQ(config.GetRegionCode(), "RAND");
    EXPECT_EQ(config.GetGeneralConfig().LimitMembers.at("weekly_tournament"), 10);

    expectTrouble("no remote configuration");
    remote("nonsense");
    // The default is a float widened to double, about 0.800000012; a comparison with plain 0.8
    // would fail.
    EXPECT_EQ(config.GetIAPTrackingFactor(), double(0.8f));
}

// Each key is broken in its own way: a word for a date, a text that is no JSON, a number for a
// list, a word for the ranks, an amount that can't be read. The fault must stay within its key,
// and the sound social settings beside them are read as usual.
TEST_F(OnlineTest, BrokenRemoteValuesHurtOnlyThemselves) {
    expectTrouble("boat_breaker_event");
    const auto& config = remote(R"({
        "boat_breaker_event": {"seasons": {"first": "soon", "every_days": 7}},
        "pvp_season": "{seasons",
        "event_offer": {"seasons": 5},
        "pvp_ranking_config": {"ranks": "many"},
        "social_config": {"discord": {"enable": true, "url": " "}, "support_email": "help@example.org"},
        "world_balance_config": {"targets": [{"target_value": "1.5K"}, {"target_value": "lots!"}]}})");
    for (const char* key : {"pvp_season", "event_offer", "pvp_ranking_config", "world_balance_config"})
        expectTrouble(key);
    // A season that can't be read comes back with id 0, which stands for no season, rather than as
    // an exception.
    EXPECT_EQ(config.GetBoatBreakerEventTriggerData().Id, 0);
    EXPECT_TRUE(config.GetPVPArenaSeason().Seasons.empty());
    EXPECT_EQ(config.GetCurrentEventOfferSeason().Id, 0);
    // The ranks fall back to the six default ones, not to an empty list.
    EXPECT_EQ(config.GetPVPRankingRemoteConfig().Ranks.size(), 6u);
    // Within a list the fault costs just its own entry: "1.5K" is kept and "lots!" is dropped.
    EXPECT_EQ(RemoteBalance::Get().targets.size(), 1u);
    EXPECT_TRUE(config.GetSocialConfig().Discord.Enable);
    EXPECT_EQ(config.GetSocialConfig().SupportEmail, "help@example.org");
}

TEST_F(OnlineTest, SeasonsRunFromStartToEnd) {
    const std::string seasons = R"({"seasons": [
        {"id": 1, "start_time": "2026-06-01T00:00:00Z", "end_time": "2026-06-02T00:00:00Z"},
        {"id": 2, "start_time": "2026-06-02T00:00:00Z", "end_time": "2026-06-03T12:00:00Z"},
        {"id": 3, "start_time": "2026-06-04T00:00:00Z", "end_time": "2026-06-05T00:00:00Z"}]})";
    const auto& config = remote(R"({"event_offer": )" + seasons + R"(, "event_rush_star": )" + seasons + "}");
    // Noon of 3 June is the very moment season 2 ends, half a day before season 3 starts.
    const DateTime noon(2026, 6, 3, 12, 0, 0, DateTime::Mark::Utc);
    DateTime::setClock([noon] { return noon; });
    EXPECT_EQ(config.GetCurrentEventTriggerData(EventId::EventOffer).Id, 2);  // its last moment belongs to it
    // Rush events treat the same moment differently: season 2 no longer counts, and the coming
    // season 3 is given although it hasn't started. A type without seasons gives id 0.
    EXPECT_EQ(config.GetCurrentRushEventSeason(RushEventType::Star).SeasonId, 3);
    EXPECT_EQ(config.GetCurrentRushEventSeason(RushEventType::Looting).SeasonId, 0);

    EventTriggerData own;
    own.Id = 70;
    own.StartTime = DateTime(2026, 6, 3, 0, 0, 0, DateTime::Mark::Utc);
    own.EndTime = DateTime(2026, 6, 4, 12, 0, 0, DateTime::Mark::Utc);
    // Season 70 runs from 3 June to noon of 4 June. Both it and the remote season 2 contain the
    // present moment, and the one passed in goes first.
    EXPECT_EQ(config.GetCurrentEventOfferSeason({own}).Id, 70);
    const auto merged = EventTriggerDataExtensions::MergeEventSeasons(
        {own}, config.GetEventLoopSeasonConfig(EventId::EventOffer).Seasons);
    // Of the three remote seasons, 1 and 2 fall away. Season 3 stays behind the passed one, though
    // it starts twelve hours before that ends.
    ASSERT_EQ(merged.size(), 2u);
    EXPECT_EQ(merged[1].Id, 3);
}

// The digits are year, month, day, hour, minute and second: 2026 03 01 12 30 00. Numbers that form
// no date, such as one with month 13, give the start of 1970 instead of an error.
TEST(RemoteConfigUtility, PacksTimesIntoDigits) {
    const DateTime time(2026, 3, 1, 12, 30);
    EXPECT_EQ(RemoteConfigUtility::ToLongDateTimeConfig(time), 20260301123000);
    EXPECT_EQ(RemoteConfigUtility::ToDateTimeFromConfig(20260301123000), time);
    for (int64_t noTime : {int64_t(0), int64_t(-5), int64_t(20261301000000), INT64_MAX})
        EXPECT_EQ(RemoteConfigUtility::ToDateTimeFromConfig(noTime), TimeConstant::JAN1St1970) << noTime;
}

// No remote values are set here, so this checks the calendar the game comes with: every listed
// event must have a season at the present time.
TEST_F(OnlineTest, TheShippedCalendarIsAlwaysFull) {
    finish(Get<RemoteConfigManager>().Initialize());
    const auto& config = Get<RemoteConfigManager>();
    for (EventId event : {EventId::EventOffer, EventId::BoatBreaker, EventId::EasterEgg, EventId::SlotMachine,
                          EventId::ZombieHunt, EventId::SpecialOffer, EventId::WeeklyTournament}) {
        const EventTriggerData season = config.GetCurrentEventTriggerData(event);
        // One product checks three ids at once: it is 0 as soon as one of them is 0.
        EXPECT_GT(season.Id * season.DataId * season.VisualId, 0) << engine::enumName(event);
    }
    for (RushEventType event : engine::enumValues<RushEventType>())
        EXPECT_GT(config.GetCurrentRushEventSeason(event).SeasonId, 0) << engine::enumName(event);
    EXPECT_GT(config.GetPVPArenaSeason().Seasons.size(), 2u);
}

TEST(PVPRanking, MatchesByRatingAndPower) {
    auto config = PVPRankingRemoteConfig::GetDefault();
    // Rating weighs far more than power: raising the power from 1 to 100000 lifts the result from
    // 700 to just 707.
    EXPECT_EQ(config.CalculateMMS(1000, 1), 700);
    EXPECT_EQ(config.CalculateMMS(1000, 100000), 707);
    EXPECT_EQ(config.GetOpponentPoolSplit(10), std::pair(7, 3));
    // The two parts always have to add up to the pool: 5 in the ratio of 7 to 3 would be 3.5 and
    // 1.5, and becomes 4 and 1.
    EXPECT_EQ(config.GetOpponentPoolSplit(5), std::pair(4, 1));
    // With both counts at 0 there is no ratio to divide by, and the whole pool goes to the first
    // part.
    config.HigherMMSOpponentCount = config.LowerMMSOpponentCount = 0;
    EXPECT_EQ(config.GetOpponentPoolSplit(5), std::pair(5, 0));
}

TEST_F(OnlineTest, AnalyticsTellEventsOnceReady) {
    auto& tracking = Get<FirebaseManager>();
    // Before initialising, analytics hears nothing while attribution is told at once. The event
    // isn't kept for later either: it is absent from the full list below.
    tracking.LogEventUnlockFeature(UnlockFeatureType::Looting);
    EXPECT_TRUE(told.events.empty());
    EXPECT_EQ(told.attributions, std::vector<std::string>{"af_level_achieved"});

    finish(tracking.Initialize());
    tracking.LogEventCompleteTutorial(TutorialId::PLAY_BOAT_BREAKER);  // isn't told
    tracking.LogEventStartTutorial(TutorialId::INTRODUCE_BATTLE_PET);
    // Spending a GachaBox is not reported, so of the two calls just the one for Money appears in
    // the list.
    tracking.LogSpendResourceEvent(ResourceType::GachaBox, "1", ResourceSpendSourceType::Shop, "", 1, 0);
    tracking.LogSpendResourceEvent(ResourceType::Money, "2", ResourceSpendSourceType::Shop, "7", 50, 10);
    tracking.LogStartMiniEvent(EventId::EasterEgg, 12);
    EXPECT_EQ(
        told.events,
        (std::vector<std::string>{
            R"(start_tutorial{"tutorial_name":"INTRODUCE_BATTLE_PET","tutorial_order":"21"})",
            R"(spend_resource{"item_category":"Money","item_name":"2","source":"Shop","source_id":"7","value":"50","remaining_value":"10"})",
            R"(start_mini_event{"mini_event_name":"EasterEgg","mini_event_season":12})"}));
    tracking.SetUserProperty("Player_Id", "ABC");
    // Both the property's name and its value arrive in lower case.
    EXPECT_EQ(told.properties["player_id"], "abc");
    EXPECT_EQ(told.attributions.size(), 1u);
}

// Losing focus schedules the reminders and regaining it cancels them, but nothing happens until
// the manager is initialised. The one reminder is due after 86400 seconds, a day.
TEST_F(OnlineTest, RemindersWaitOutsideTheGame) {
    engine::scene().tellFocus(false);
    EXPECT_TRUE(reminders.seconds.empty());  // during the launch
    Get<PushNotificationManager>().Initialize();
    engine::scene().tellFocus(false);
    EXPECT_EQ(reminders.seconds, std::vector<double>{86400});
    engine::scene().tellFocus(true);
    EXPECT_TRUE(reminders.seconds.empty());
}

TEST_F(OnlineTest, TheLanguageIsThePlayersElseTheDevices) {
    std::string saved;
    // The settings are reached through replaceable static functions. The test's own ones refer to
    // the local `saved`, so the former ones must be put back before it goes out of scope.
    const auto language = std::exchange(CurrentSettings::Language, [&] { return saved; });
    const auto save = std::exchange(CurrentSettings::SaveLanguage, [&](const std::string& chosen) { saved = chosen; });
    LocalizationManager::SetLanguage("Japanese");
    EXPECT_EQ(LocalizationManager::SelectedLocale(), "Japanese");
    EXPECT_TRUE(LocalizationManager::IsInSkipCutsceneLocale());
    LocalizationManager::SetLanguage("");
    EXPECT_EQ(LocalizationManager::SelectedLocale(), engine::the<engine::Device>().systemLanguage());
    CurrentSettings::Language = language;
    CurrentSettings::SaveLanguage = save;
}

}  // namespace
