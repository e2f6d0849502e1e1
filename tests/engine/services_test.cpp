#include "engine/services/Services.h"

#include <gtest/gtest.h>

#include <sstream>

#include "engine/assets/Catalogue.h"
#include "engine/base/Log.h"
#include "engine/frame/Core.h"
#include "engine/services/Links.h"
#include "engine/services/LocalSignIn.h"
#include "support/TempFolder.h"

using namespace engine;

namespace {

// Reads the whole file at once; a file that can't be opened gives an empty text.
std::string content(const std::filesystem::path& file) {
    std::ostringstream text;
    text << std::ifstream(file).rdbuf();
    return text.str();
}

struct ServicesTest : testing::Test {
    // Declared first and so removed last, after the services that keep files in it.
    TempFolder folder;
    Core core;
    Installed<Catalogue> catalogue{Catalogue::findFolder()};
    Services services{Settings(), {folder / "data", folder / "hosted"}};

    template <class T>
    T wait(const Task<T>& task) {
        // Gives up after 5000 frames. The pause of a millisecond leaves time for work that goes on
        // outside the frames. A failed task throws its error from `result()`, which the tests for
        // failures rely on.
        for (int i = 0; i < 5000 && !task.isDone(); ++i) {
            core.step();
            usleep(1000);
        }
        return task.result();
    }
};

TEST_F(ServicesTest, ServerTimeIsAnsweredInsideTheGame) {
    const auto task = the<Http>().send({.url = "local:server-time"});
    // Even an answer from inside the game doesn't arrive within the call itself.
    EXPECT_FALSE(task.isDone());
    const json::Value answer = json::Value::parse(wait(task).text);
    DateTime time;
    ASSERT_TRUE(fromText(answer["Data"]["Time"].text(), time));
    EXPECT_LT((DateTime::utcNow() - time).totalSeconds(), 10);
}

TEST_F(ServicesTest, RequestsFailWithoutHttpsOrConnection) {
    EXPECT_THROW(wait(the<Http>().send({.url = "http://localhost/"})), std::runtime_error);
    EXPECT_THROW(wait(the<Http>().send({.url = "https://localhost:1/"})), std::runtime_error);
    CancelSource source;
    const auto task = the<Http>().send({.url = "https://localhost:1/"}, source.token());
    source.cancel();
    // The connection would fail too, so the type of the exception shows that cancelling came
    // first.
    EXPECT_THROW(wait(task), Cancelled);
}

TEST_F(ServicesTest, RemindersAreShownWhileNoFrameRuns) {
    std::string said;
    const log::Sink before = log::setSink([&](log::Level, std::string_view message) { said += message; });
    // Copied into a string, because `setenv` may invalidate what `getenv` returned.
    const std::string path = std::getenv("PATH");
    setenv("PATH", folder.path().c_str(), 1);  // where no program shows them
    the<Notifications>().schedule("Full", "Come back", 0, 0, "", "");
    // No frame runs in between. The second look must find nothing, as the text compared below
    // holds the message just once.
    for (int look = 0; look < 2; ++look) the<Notifications>().showDue();
    // Put back before the check, since the path and the sink belong to the whole process.
    setenv("PATH", path.c_str(), 1);
    log::setSink(before);
    EXPECT_EQ(said, "a reminder was due, but this desktop shows none: Full");
}

TEST_F(ServicesTest, RemoteValuesComeAfterActivation) {
    RemoteConfig& remote = the<RemoteConfig>();
    remote.setDefaults({{"auto_save_delay", 0}, {"only_here", "yes"}});
    EXPECT_EQ(remote.getInt64("auto_save_delay"), 0);
    wait(remote.fetch());
    // Fetching alone must not change what is read; the default of 0 holds until `activate`.
    EXPECT_EQ(remote.getInt64("auto_save_delay"), 0);
    remote.activate();
    EXPECT_EQ(remote.getInt64("auto_save_delay"), 300);
    EXPECT_TRUE(remote.getBool("enable_gift_code"));
    // A default stays in force where the remote values have no such key, and a key known to
    // neither gives an empty text.
    EXPECT_EQ(remote.getString("only_here"), "yes");
    EXPECT_EQ(remote.getString("nowhere"), "");
    const json::Value arena = json::Value::parse(remote.getString("pvp_season"));
    EXPECT_EQ(arena["seasons"].as<json::Value::Array>()->size(), 7u);
}

TEST_F(ServicesTest, AStoreThatIsClosedLetsGoOfThoseWhoWaitForIt) {
    // Optional, so that the store can be closed in the middle of the test while a save is still
    // awaited.
    std::optional<KeyValueStore> store(folder / "closed.db");
    store->setString("a", "b");
    const auto saved = store->savedInBackground();
    store.reset();
    EXPECT_THROW(wait(saved), Cancelled);
}

TEST_F(ServicesTest, AccountsBelongToWhoeverTookThemFirst) {
    // Makes a chooser that always picks the given account. The inner coroutine reads `account`
    // from its closure, so the closure has to live as long as the task.
    const auto chooses = [](const char* account) {
        return [account](std::vector<std::string>) -> Task<std::string> { co_return account; };
    };
    LocalSignIn phone(folder / "phone.db", the<cloud::Client>(), chooses("Ann"));
    const std::string id = wait(phone.signInAnonymously()).id;
    const SignIn::Credential credential = *wait(phone.askProvider());
    // Linking turns the guest into a lasting account without changing its identifier.
    EXPECT_EQ(wait(phone.link(credential))->id, id);
    EXPECT_FALSE(phone.currentUser()->isAnonymous);

    LocalSignIn tablet(folder / "tablet.db", the<cloud::Client>(), chooses("Ann"));
    const std::string guest = wait(tablet.signInAnonymously()).id;
    // The account already belongs to the phone's user, so linking gives nothing and the tablet's
    // guest stays as it was.
    EXPECT_FALSE(wait(tablet.link(credential)));
    EXPECT_TRUE(tablet.currentUser()->isAnonymous);
    EXPECT_EQ(wait(tablet.signIn(credential)).id, id);
    // A new object on the same file must know the user who signed in last.
    EXPECT_EQ(LocalSignIn(folder / "tablet.db", the<cloud::Client>(), chooses("")).currentUser()->id, id);
    SignIn::Credential stolen = credential;
    // A credential counts only with the nonce it was issued with.
    stolen.nonce = "another";
    EXPECT_THROW(wait(tablet.signIn(stolen)), std::runtime_error);

    // Goes back to the guest who was there before the sign-in.
    tablet.undoSignIn();
    EXPECT_EQ(tablet.currentUser()->id, guest);
    EXPECT_TRUE(tablet.currentUser()->isAnonymous);
    tablet.signOut();
    EXPECT_FALSE(tablet.currentUser());
    const auto deleted = phone.deleteUser();
    // Runs the deletion to its end without asking for a result.
    for (int i = 0; i < 5000 && !deleted.isDone(); ++i) core.step(), usleep(1000);
    // With the user gone the same credential is free again and leads to a new account.
    EXPECT_NE(wait(tablet.signIn(credential)).id, id);
}

// Answers each question with the same choice, but only after a frame, so callers have to cope with
// waiting.
PanelQuestion answering(bool yes) {
    return [yes](std::string, std::string, float) -> Task<bool> {
        co_await nextFrame();
        co_return yes;
    };
}

// Loads and shows one ad and returns the names of the events in the order in which they came.
std::string playAd(Core& core, bool watched, TestAds::Behaviour behaviour) {
    TestAds ads(answering(watched), behaviour);
    std::string order;
    // The inner function takes any argument, because the events carry different types. It writes
    // into `order`, which must exist as long as events can come.
    const auto note = [&order](const char* name) { return [&order, name](const auto&) { order += name; }; };
    ads.loaded.add(note("loaded "));
    ads.loadFailed.add(note("loadFailed "));
    ads.displayed.add(note("displayed "));
    ads.displayFailed.add(note("displayFailed "));
    ads.revenuePaid.add(note("paid "));
    ads.rewardReceived.add(note("reward "));
    ads.hidden.add(note("hidden "));
    ads.load("unit");
    core.run(0.1f);
    ads.show("unit", "boost");
    core.run(0.1f);
    // An ad is used up by showing it, and without fill there was none.
    EXPECT_FALSE(ads.isReady("unit"));
    return order;
}

TEST(TestAds, TellWhatHappensInOrder) {
    Core core;
    EXPECT_EQ(playAd(core, true, {}), "loaded displayed paid reward hidden ");
    // Leaving early costs the reward, not the payment for the display.
    EXPECT_EQ(playAd(core, false, {}), "loaded displayed paid hidden ");
    EXPECT_EQ(playAd(core, true, {.hiddenBeforeReward = true}), "loaded displayed paid hidden reward ");
    // Showing goes on after a failed load and has to report its own failure.
    EXPECT_EQ(playAd(core, true, {.noFill = true}), "loadFailed displayFailed ");
}

TEST_F(ServicesTest, PurchasesComeAgainUntilTheyAreConfirmed) {
    // The second number counts decimal places: 499 becomes 4.99, and 5 becomes 0.05 in the check
    // below.
    const Store::Product gems{.name = "Gems1", .price = Decimal(499, 2)};
    const Store::Product pass{.name = "Pass", .kind = Store::Product::Kind::Once, .price = Decimal(5, 2)};
    std::string transaction;
    {
        TestStore store(folder / "store.db", answering(true));
        // Products are known only after connecting.
        EXPECT_FALSE(store.find("Gems1"));
        wait(store.connect({gems, pass}));
        EXPECT_EQ(store.find("Gems1")->priceText, "$4.99");
        EXPECT_EQ(store.find("Pass")->price.toString(), "0.05");
        // Left unconfirmed, so it has to come again from the next store on this file.
        transaction = wait(store.buy("Gems1")).transactionId;
        store.confirm(wait(store.buy("Pass")).transactionId);
        // Asks for a product of the kind `Once` that has been bought and confirmed.
        EXPECT_EQ(wait(store.buy("Pass")).outcome, Store::Outcome::AlreadyOwned);
        EXPECT_EQ(wait(store.buy("Nothing")).outcome, Store::Outcome::Unavailable);
    }
    TestStore store(folder / "store.db", answering(false));
    std::vector<std::string> delivered;
    // Added before connecting, because that is when open purchases are delivered.
    store.delivered.add([&](const Store::Purchase& purchase) {
        delivered.push_back(purchase.transactionId);
        store.confirm(purchase.transactionId);
    });
    wait(store.connect({gems}));
    // The first delivery was confirmed in the listener, so connecting again must bring nothing
    // more.
    wait(store.connect({gems}));
    EXPECT_EQ(delivered, std::vector<std::string>{transaction});
    // The answer is now no. The delivery above came without needing a yes.
    EXPECT_EQ(wait(store.buy("Gems1")).outcome, Store::Outcome::Cancelled);
}

TEST(RemoteConfig, SeasonRulesBecomeLists) {
    // Seasons start every 7 days from 5 January and last 6, so the second runs from 12 to 18
    // January. It takes the second `data_id`, while the single `visual_id` serves for it again.
    const json::Value rule = json::Value::parse(
        R"({"first":"2026-01-05T00:00:00Z","every_days":7,"days":6,"data_id":[1,2],"visual_id":[9]})");
    const DateTime now(2026, 1, 13, 0, 0, 0, DateTime::Mark::Utc);
    const json::Value seasons = expandSeasons(rule, now);
    ASSERT_EQ(seasons.as<json::Value::Array>()->size(), 4u);
    EXPECT_EQ(
        seasons.as<json::Value::Array>()->at(1).toJson(),
        R"({"id":491160,"data_id":2,"visual_id":9,"start_time":"2026-01-12T00:00:00Z","end_time":"2026-01-18T00:00:00Z"})");
}

TEST_F(ServicesTest, EventsGoToALogOfLimitedSize) {
    TrackingLog log(folder / "small.log", 400);
    log.setUserProperty("map", "1.2");
    // The same value again is not written. With the event after it that makes two lines, and the
    // one logged while collection is off adds none.
    log.setUserProperty("map", "1.2");
    log.logEvent("purchase", {{"value", 1.5}, {"season", int64_t(3)}});
    log.setCollection(false);
    log.logEvent("unheard", {});
    const std::string lines = content(folder / "small.log");
    EXPECT_EQ(std::count(lines.begin(), lines.end(), '\n'), 2);
    EXPECT_NE(lines.find(R"("event":"purchase","values":{"value":1.5,"season":3})"), std::string::npos) << lines;
    log.setCollection(true);
    for (int i = 0; i < 20; ++i) log.logEvent("again", {});
    // The limit of 400 may be passed by a little, but twenty more events must not simply pile up.
    EXPECT_LT(std::filesystem::file_size(folder / "small.log"), 600u);
}

TEST_F(ServicesTest, TheDeviceKeepsItsIdentifier) {
    const std::string id = the<Device>().uniqueId();
    EXPECT_EQ(id.size(), 32u);
    the<Preferences>().deleteAll();
    // The identifier lies in the device's folder, not in the preferences, so it survives both
    // their deletion and a new object.
    EXPECT_EQ(Device(folder / "data").uniqueId(), id);
    EXPECT_THROW(Device(folder / "data" / "device" / "below a file"), InputError);
}

TEST_F(ServicesTest, OpensOnlyWebAndMailAddresses) {
    const int troubles = log::troubles();
    openUrl("file:///etc/passwd");
    openUrl("https://a b");
    // Refused addresses are logged as troubles and don't throw: one for its scheme, the other for
    // the space in it.
    EXPECT_EQ(log::troubles(), troubles + 2);
    // Encoded byte by byte in UTF-8, so the accented letter takes two escapes.
    EXPECT_EQ(urlPart("a b&c=é"), "a%20b%26c%3D%C3%A9");
}

TEST_F(ServicesTest, TextsFallBackToEnglishAndToTheKey) {
    Strings& strings = the<Strings>();
    int changes = 0;
    strings.selectedChanged.add([&] { ++changes; });
    EXPECT_EQ(strings.get("confirm"), "Confirm");
    strings.select("Latin");  // has no texts
    EXPECT_EQ(strings.get("confirm"), "Confirm");
    EXPECT_EQ(strings.get("no_such_key"), "no_such_key");
    // Only `select` counts as a change; falling back while reading doesn't.
    EXPECT_EQ(changes, 1);
}

TEST(Settings, TheEnvironmentGoesBeforeTheFile) {
    TempFolder folder;
    std::ofstream(folder / "settings.json") << R"({"remote.url":"a","ads.no_fill":true,"ads.key":"x"})";
    std::ofstream(folder / "list.json") << "[]";
    // A name in the environment is the key in capitals with a prefix, its dots turned into
    // underscores.
    setenv("GRAVELOT_REMOTE_URL", "b", 1);
    setenv("GRAVELOT_STORE_KEY", "secret", 1);
    const Settings settings(folder / "settings.json");
    EXPECT_EQ(settings.text("remote.url"), "b");
    EXPECT_TRUE(settings.flag("ads.no_fill"));
    EXPECT_EQ(settings.secret("store.key"), "secret");
    // The key is in the file, but a secret is accepted only from the environment.
    EXPECT_THROW(settings.secret("ads.key"), InputError);
    // A value that doesn't fit the type asked for is an error and isn't replaced by a default.
    EXPECT_THROW(settings.integer("remote.url"), InputError);
    EXPECT_THROW(settings.flag("ads.key"), InputError);
    EXPECT_THROW(Settings(folder / "list.json"), InputError);
    // The environment is shared by the whole process, so later tests would see these values.
    unsetenv("GRAVELOT_REMOTE_URL");
    unsetenv("GRAVELOT_STORE_KEY");
}

}  // namespace
