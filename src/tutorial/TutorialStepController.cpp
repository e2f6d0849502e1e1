/*
 * Runs a lesson as a chain of sub-steps. Start builds them and enters the first; each one ends
 * through Finish, GiveUp or an exception, and the lesson then leaves it and enters the next or
 * hands over to its runner. A negative subStepIndex means that the lesson is not running, and a
 * cancelled source means that a sub-step has ended, so calls that come late do nothing.
 */
#include "tutorial/TutorialStepController.h"

#include "core/Get.h"
#include "core/tracking/FirebaseManager.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/base/Log.h"
#include "tutorial/TutorialManager.h"
#include "tutorial/overlay/TutorialOverlay.h"

namespace Runtime {

using engine::Ref;

// ---- Sub-steps

BaseTutorialManager& TutorialSubStepController::Runner() const { return stepController->Runner(); }
TutorialOverlay& TutorialSubStepController::Overlay() const { return Runner().Overlay(); }

engine::Task<> TutorialSubStepController::Enter() {
    try {
        // An unavailable sub-step counts as done, so the lesson goes on and can still be recorded.
        if (!IsAvailable()) co_return Finish();
        co_await OnEnter();
        // OnEnter may return long before the sub-step is over. It stays current until something
        // finishes it or gives it up.
        co_return;
    } catch (const engine::Cancelled&) {
        // By its own exit, or by the end of something that it waited for.
    } catch (const std::exception&) {
        engine::log::exception("a lesson failed");
    }
    // Reached only after an exception. If the sub-step has been left already, another one may be
    // current by now, and giving up here would end that one.
    if (!cts.isCancelled()) stepController->GiveUp();
}

void TutorialSubStepController::OnExit() {
    // Comes first, so that Finish and GiveUp have no effect any more when SetShowing tells the
    // listeners.
    Stop();
    Overlay().Clear();
    Runner().EnableRestrictInputManager(false);
    Runner().EnableRestrictUIBackKey(false);
    Runner().SetBackInputManagerScrollSpeed();
    Runner().SetShowing(false);
}

void TutorialSubStepController::Stop() {
    cts.cancel();
    _subscriptions.dispose();
}

void TutorialSubStepController::Finish() {
    if (!cts.isCancelled()) stepController->NextToSubTutorial();
}

void TutorialSubStepController::GiveUp(const std::string& reason) {
    if (cts.isCancelled()) return;
    engine::log::info("lesson " + std::to_string(stepController->Id()) + " is left: " + reason);
    stepController->GiveUp();
}

// ---- Steps

void TutorialStepController::Bind(int id, BaseTutorialManager& runner) {
    tutorialID = id;
    tutorialManager = &runner;
}

bool TutorialStepController::CheckConditionAndAutoComplete() {
    if (!IsNeedless()) return false;
    Get<SaveLoadManager>().PlayerTrackingOperation->CompleteTutorialId(tutorialID, false);
    return true;
}

bool TutorialStepController::IsAvailable() const { return Runner().CheckStepAvailable(tutorialID); }

void TutorialStepController::Add(Ref<TutorialSubStepController> subStep) {
    // A plain pointer back, which owns nothing: the lesson already holds the sub-step in its list.
    subStep->stepController = this;
    subSteps.push_back(std::move(subStep));
}

Ref<TutorialSubStepController> TutorialStepController::CurrentSubStep() const {
    return subStepIndex < 0 ? nullptr : subSteps[size_t(subStepIndex)];
}

void TutorialStepController::Start() {
    subSteps.clear();
    try {
        if (IsAvailable()) SetupTutorial();
    } catch (const std::exception&) {
        engine::log::exception("a lesson could not be set up");
        // A setup that failed halfway must not run as a shorter lesson, which would be recorded at
        // its end. With an empty list it is passed over unrecorded.
        subSteps.clear();
    }
    subSteps.empty() ? Runner().MoveToNextStep(false) : EnterSubStep(0);
}

void TutorialStepController::EnterSubStep(int index) {
    // Set before Enter, which may call Finish at once; NextToSubTutorial would ignore that if the
    // lesson didn't count as running yet.
    subStepIndex = index;
    engine::run(CurrentSubStep()->Enter());
}

void TutorialStepController::NextToSubTutorial() {
    if (!IsRunning()) return;
    const Ref<TutorialStepController> self(this);  // whoever hears of its end may replace the queue
    // Taken before DisableStep resets the index to -1. With three sub-steps, index 1 leads to 2,
    // while index 2 gives 3 and ends the lesson.
    const int next = subStepIndex + 1;
    DisableStep();
    if (next < int(subSteps.size())) return EnterSubStep(next);
    if (tutorialID <= UINT16_MAX) Get<FirebaseManager>().LogEventCompleteTutorial(TutorialId(tutorialID));
    Runner().MoveToNextStep(true);
}

void TutorialStepController::DisableStep() {
    const Ref<TutorialSubStepController> subStep = CurrentSubStep();
    // Reset before OnExit, so that whoever calls back during the exit finds the lesson stopped and
    // can't leave the same sub-step twice.
    subStepIndex = -1;
    if (subStep) subStep->OnExit();
}

void TutorialStepController::GiveUp() {
    if (!IsRunning()) return;
    DisableStep();
    Runner().MoveToNextStep(false);
}

void TutorialStepController::Drop() {
    if (IsRunning()) CurrentSubStep()->Stop();
    subStepIndex = -1;
}

void TutorialStepController::LogStartOnce() {
    if (!std::exchange(_hasLoggedStart, true) && tutorialID <= UINT16_MAX)
        Get<FirebaseManager>().LogEventStartTutorial(TutorialId(tutorialID));
}

}  // namespace Runtime
