/*
 * Runs the whole game for a test on a calendar of its own and drives it through its controls. The
 * constructor and each kind of restart end in launch(), so what has to outlast a restart is kept
 * in the fixture: skipped time, settings, remote values and the features opened by hand. Helpers
 * that open or press something settle the windows afterwards, so the next step meets an interface
 * at rest.
 */
#include "support/FeatureTest.h"

#include <unistd.h>

#include "app/ui/Window.h"
#include "core/ids/AssetKeys.h"
#include "core/tables/world/UnlockFeatureConfig.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "engine/assets/Catalogue.h"
#include "engine/store/KeyValueStore.h"
#include "support/LatePlayer.h"

namespace Runtime {

using engine::DateTime;
using engine::TimeSpan;

namespace {

Task<engine::HttpResponse> Answer(std::string body) { co_return engine::HttpResponse{200, std::move(body)}; }

}  // namespace

FeatureTest::FeatureTest(std::string settings, Lessons lessons) : GameTest(lessons), settings_(std::move(settings)) {
    // Set before launch(), so the game starts on this clock. It reads skipped_ at each call, so
    // adding to skipped_ moves the calendar at once.
    DateTime::setClock([this, first = DateTime::utcNow()] {
        return first + skipped_ + TimeSpan::fromSeconds(engine::frameTime().unscaledTime);
    });
    launch();
}

FeatureTest::~FeatureTest() {
    toasts_.dispose();
    end();
    // The clock holds `this`, so it is taken away here, but only after end() has shut down the
    // game that reads it.
    DateTime::setClock({});
}

void FeatureTest::launch() {
    toasts_.dispose();
    prepare(settings_);
    // remote_ is read when the request comes, so restartWithRemote() has to change it before it
    // launches.
    engine::the<engine::Http>().answer("local:remote", [this](engine::HttpRequest) { return Answer(remote_); });
    engine.load("game");
    reachHome();
    openFeaturesWithoutStage();
    // Subscribed after the way home, so toasts shown during the start don't reach lastToast.
    toasts_ += WorldMessenger::Subscribe<ShowToastMessage>(
        UIScope{}, [this](const ShowToastMessage& toast) { lastToast = toast.Message; });
}

void FeatureTest::openFeaturesWithoutStage() {
    if (withoutStage_.empty()) return;
    // Keeps the feature's type and resets the row's other fields, its stage and stall among them.
    // Each launch() repeats this, since the list outlives the game.
    for (UnlockFeatureConfigItem& row : finish(Get<DataConfigManager>().Load<UnlockFeatureConfig>())->items)
        if (std::ranges::count(withoutStage_, row.featureType)) row = {row.featureType};
}

BigInt FeatureTest::owned(ResourceId id) { return player().PlayerResourceOperation->GetResource(id); }

void FeatureTest::setOwned(ResourceId id, const BigInt& amount) {
    player().PlayerResourceOperation->SetResource(id, amount, true);
}

ResourceRows FeatureTest::give(ResourceId id, const BigInt& amount) {
    return player().PlayerResourceOperation->AddResource(id, amount, ResourceEarnSourceType::None);
}

void FeatureTest::goToStage(int worldId, int stageId) {
    player().PlayerWorldOperation->SetStageIdForCheat(worldId, stageId);
    player().Save(true, false);
    restart();
    closeWindows();
}

void FeatureTest::unlock(UnlockFeatureType feature) {
    // A copy, because goToStage() replaces the running game while the row is still needed for the
    // stall.
    const UnlockFeatureConfigItem row = finish(Get<DataConfigManager>().Load<UnlockFeatureConfig>())->GetData(feature);
    // Asked with true, the check decides whether to move to the stage; asked with false further
    // down, whether the stall still has to be raised.
    if (!player().PlayerTrackingOperation->IsReachedWorldDataForUnlock(feature, true)) {
        if (!engine::the<engine::Catalogue>().has(PrefabKeys::GetStage(row.unlockWorldId, row.unlockStageId), ".xml")) {
            withoutStage_.push_back(feature);
            return openFeaturesWithoutStage();
        }
        goToStage(row.unlockWorldId, row.unlockStageId);
    }
    if (player().PlayerTrackingOperation->IsReachedWorldDataForUnlock(feature, false)) return;
    raiseStall(row.unlockStallId, row.unlockStallLevel);
    closeWindows();
}

void FeatureTest::raiseStall(int stallId, int level) {
    LatePlayer::RaiseStall(stallId, level);
    player().Save();
}

void FeatureTest::skip(TimeSpan time) {
    skipped_ += time;
    // 12 steps of 0.1 make 1.2 seconds of play.
    for (int i = 0; i < 12; ++i) step(0.1f);
}

void FeatureTest::leaveFor(TimeSpan time) {
    engine::scene().tellFocus(false);
    // Changed between the two calls, so the game leaves at the old time and comes back at the new
    // one.
    skipped_ += time;
    engine::scene().tellFocus(true);
}

void FeatureTest::restart(TimeSpan away) {
    end();
    skipped_ += away;
    launch();
}

void FeatureTest::killAndRestart() {
    finish(engine::the<engine::Preferences>().savedInBackground());  // the game's time runs faster than the disk
    kill();
    launch();
}

void FeatureTest::restartWithRemote(std::string values) {
    remote_ = std::move(values);
    // Replaces the constructor's settings for later restarts too.
    settings_ = R"({"remote.url": "local:remote"})";
    restart();
}

void FeatureTest::open(const std::string& modalId, Ref<IModalData> data, Place place) {
    settle(place);
    OpenModal(modalId, std::move(data));
    waitFor(modalId, place);
}

void FeatureTest::press(const std::string& where, Place place) {
    tap(where, place);
    settle(place);
}

void FeatureTest::settle(Place place) {
    int calmFrames = 0;  // one window may follow another after a frame
    // Needs four calm looks in a row; a transition sets the count back to 0.
    runUntil([&] { return (calmFrames = Get<UIManager>().IsTransitioning() ? 0 : calmFrames + 1) > 3; }, 10, place);
}

void FeatureTest::waitFor(const std::string& control, Place place) {
    runUntil([&] { return bool(find(control)); }, 20, place);
    settle(place);
}

void FeatureTest::closeWindows() {
    constexpr float stride = 0.1f, calmEnough = 2, limit = 60;
    UIManager& windows = Get<UIManager>();
    float calm = 0;
    // Ends after 2 seconds in a row without a modal or a transition, about 20 steps, so that a
    // window that follows late is closed too. While something moves, it only waits.
    for (float passed = 0; calm < calmEnough; passed += stride) {
        // A failure here returns from this method alone; the caller goes on.
        ASSERT_LT(passed, limit) << "the windows don't end";
        step(stride);
        calm = windows.IsOpenedAModal() || windows.IsTransitioning() ? 0 : calm + stride;
        if (!windows.IsOpenedAModal() || windows.IsTransitioning()) continue;
        if (find("_startButton"))  // the stage waits for it
            press("_startButton");
        else
            BaseModal<>::Close(false);
    }
}

std::string FeatureTest::text(const std::string& control) {
    const Ref<Object> found = find(control);
    const Ref<Text> words = found ? found->findBelow<Text>() : nullptr;
    // Also the answer for a control that is there but has no Text on or below it.
    return words ? words->text() : "(no " + control + ")";
}

int FeatureTest::dotOn(const std::string& control) {
    EXPECT_TRUE(find(control)) << control << " isn't shown";
    // From the highest down: with levels 1 and 3 both lit, the result is 3.
    for (int level = 3; level > 0; --level)
        if (find(control + "/dot-level-" + std::to_string(level))) return level;
    return 0;
}

void FeatureTest::watchAd(const std::string& button, bool toTheEnd, Place place) {
    tap(button, place);
    answerTestPanel(toTheEnd, place);
}

void FeatureTest::buyInStore(const std::string& button, bool agree, Place place) {
    tap(button, place);
    answerStore(agree, place);
}

void FeatureTest::answerStore(bool agree, Place place) {
    // Each question is looked for once, in this order, and passed over when absent. They are gone
    // through even with `agree` off, since declining happens in the panel at the end.
    for (const std::string& goOn : {std::string(ModalIds::CONFIRM_ACTION_CUSTOM_2) + "/cancelButton",
                                    std::string(ModalIds::CONFIRM_ACTION_CUSTOM) + "/cancelButton",
                                    std::string(ModalIds::CLAIM_VIP_COIN_CONFIRM) + "/_confirmButton"}) {
        run(0.1f);
        settle(place);
        if (find(goOn)) press(goOn, place);
    }
    answerTestPanel(agree, place);
}

void FeatureTest::answerTestPanel(bool accept, Place place) {
    const std::string answer = accept ? "test-panel/acceptButton" : "test-panel/closeButton";
    if (!runUntil([&] { return bool(find(answer)); }, 10, place)) return;
    // The button can be there before it is interactable, so frames are played until it is.
    do step(0.25f);
    while (!find(answer)->get<Button>()->interactable);
    tap(answer, place);
    // Ten rounds give the store at least 10 milliseconds of real time and the game half a second.
    for (int i = 0; i < 10; ++i) {
        usleep(1000);  // the store works beside the frames
        step(0.05f);
    }
    settle(place);
}

}  // namespace Runtime
