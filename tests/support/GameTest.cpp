/*
 * Takes a whole game through its life inside a test. prepare builds the services and, unless
 * lessons are to be taught, starts two watchers that keep lessons out of the way; once the scene
 * is loaded, reachHome runs the game until the home screen or a talk is there. end and kill tear
 * it down again. The folder outlives `game_`, so the next prepare starts from what the last game
 * left on disk.
 */
#include "support/GameTest.h"

#include <unistd.h>

#include <fstream>

#include "app/ui/VideoPlayerManager.h"
#include "core/ids/WindowIds.h"
#include "core/types/TypeExtensions.h"
#include "core/util/Constants.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/ui/Rect.h"
#include "support/LatePlayer.h"
#include "support/Pupil.h"
#include "tutorial/TutorialManager.h"

namespace Runtime {

/// For each player who is loaded, before his stage starts.
static engine::Task<> KeepLessonsRecorded(engine::Token token) {
    // `records` starts out null, so the first operation already counts as a change. A null in
    // between is remembered as well, so the operation that follows it is noticed.
    for (engine::Ref<PlayerTrackingOperation> records;;) {
        co_await engine::waitUntil([&] { return Get<SaveLoadManager>().PlayerTrackingOperation != records; }, token);
        records = Get<SaveLoadManager>().PlayerTrackingOperation;
        if (!records) continue;
        co_await LatePlayer::LearnLessons();
    }
}

/// No record keeps these away: they come at each occasion, or anew in each event.
static engine::Task<> EndReturningLessons(engine::Token token) {
    const auto returns = [](int id) {
        const bool isOfEventMap = id == int(TutorialId::INTRODUCE_EVENT_OFFER) ||
                                  id == int(TutorialId::INTRODUCE_NEXT_STAGE_EVENT_OFFER_REWARD) ||
                                  id > TutorialConstants::GetTutorialIdForIntroduceEventOffPack(0);
        return isOfEventMap || id == int(TutorialId::INTRODUCE_LOOTING_AFTER_LOSE) ||
               TutorialIdExtensions::IsMiniGameEvent(TutorialId(id));
    };
    for (;;) {
        // Waiting comes first, so that each `continue` still gives the frame back to the game.
        co_await engine::nextFrame(token);
        if (!Get<SaveLoadManager>().PlayerTrackingOperation || !Get<TutorialManager>().IsShowing()) continue;
        TutorialManager& lessons = Get<TutorialManager>();
        // The cast gives both pointers one type, without which the list could not be deduced.
        for (BaseTutorialManager* runner : {static_cast<BaseTutorialManager*>(&lessons), &lessons.QuickTut()})
            for (const int id : runner->TutorialSteps())
                if (returns(id) && runner->IsRunning(id)) runner->TurnOffTutorial();
    }
}

void GameTest::prepare(const std::string& settings) {
    end();
    // The temporary stream closes at the end of this statement, so the file is complete before
    // Settings reads it.
    std::ofstream(folder_ / "settings.json") << settings;
    game_ = std::make_unique<Game>(engine::Settings(folder_ / "settings.json"),
                                   engine::Folders{folder_ / "data", folder_ / "hosted"});
    if (lessons != Lessons::Recorded) return;
    engine::run(KeepLessonsRecorded(game_->life.token()));
    engine::run(EndReturningLessons(game_->life.token()));
}

void GameTest::reachHome() {
    runUntil(
        [&] {
            usleep(100);  // stores work beside the frames
            // Checked on each round, since a film may start at any point along the way.
            if (find("cut-scenes/_skipButton")) Get<VideoPlayerManager>().ForceStop();
            // The talks with which some stages begin hide the home screen until they are read.
            return isAtHome() || (!find(ActivityIds::LOADING) && Pupil::IsTalkShown());
        },
        60);
}

void GameTest::end() {
    if (!game_) return;
    // The watchers use the services, so they are cancelled before `game_` and its services are
    // destroyed.
    game_->life.cancel();
    engine.quit();
    engine.unload();
    game_.reset();
}

void GameTest::kill() {
    // The copy is taken while the game still runs. Whatever end() writes afterwards goes to the
    // old folder, which is then replaced by the copy.
    std::filesystem::copy(folder_ / "data", folder_ / "left", std::filesystem::copy_options::recursive);
    end();
    std::filesystem::remove_all(folder_ / "data");
    std::filesystem::rename(folder_ / "left", folder_ / "data");
}

void GameTest::tap(const std::string& where, Place place) {
    // Climbs from the target towards the root and stops at the nearest hidden Rect whose parent
    // has a "fold". For a hidden `panel` in `side`, "side/fold" is tapped first, then the target
    // itself.
    for (engine::Object* part = find(where).raw(); part && part->parent(); part = part->parent()) {
        const engine::Rect* rect = engine::Rect::of(*part);
        if (!rect || !rect->hidden() || !part->parent()->find("fold")) continue;
        EngineTest::tap(part->parent()->name() + "/fold", place);
        break;
    }
    EngineTest::tap(where, place);
}

bool GameTest::isAtHome() const {
    return find(ScreenIds::HOME) && !find(ActivityIds::LOADING) && !find("cut-scenes/_videoContainer");
}

}  // namespace Runtime
