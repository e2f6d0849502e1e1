/*
 * Two sub-steps that need no gate: one waits for a message or a condition, the other runs a
 * routine and goes on. Both take the screen through TakeTheScreen, the wait only while its
 * blocksWhile holds. The wait checks its state frame by frame, while the act runs once from start
 * to end.
 */
#include "app/ui/UIManager.h"
#include "core/Get.h"
#include "engine/frame/FrameLoop.h"
#include "engine/scene/Object.h"
#include "engine/task/Scheduler.h"
#include "tutorial/TutorialManager.h"
#include "tutorial/sub_steps/SubSteps.h"

namespace Runtime::Lesson {
namespace {

// Switches all three together, so releasing the screen also ends the showing state.
void TakeTheScreen(BaseTutorialManager& runner, bool takes = true) {
    runner.SetShowing(takes);
    runner.Overlay().EnableBlockCanvas(takes);
    runner.EnableRestrictUIBackKey(takes);
}

class TutorialSubStep_Wait : public TutorialSubStepController {
public:
    explicit TutorialSubStep_Wait(Wait wait) : _wait(std::move(wait)) {}

    engine::Task<> OnEnter() override {
        constexpr float TIME_TO_OPEN = 1;
        if (_wait.shows) Runner().SetShowing(true);
        if (_wait.on) _subscriptions += _wait.on([this] { Finish(); });
        // Counts how long the modal has been missing without a break, which gives it a second to
        // open. After 0.6 seconds, a single frame with the modal there sets the count back to 0.
        // Without a modal name the count stays 0 and the wait has no time limit.
        for (float missed = 0; missed < TIME_TO_OPEN;) {
            // Asked before the first frame, so a condition that already holds ends the wait
            // without blocking anything.
            if (_wait.until && _wait.until()) co_return Finish();
            if (_wait.blocksWhile) Block(_wait.blocksWhile());
            co_await engine::nextFrame(Life());
            missed = IsItsWindowGone() ? missed + engine::frameTime().delta : 0;
        }
        GiveUp(_wait.in + " was closed");
    }

private:
    bool IsItsWindowGone() const {
        // While windows move, the modal counts as present, since it may be just about to open.
        return !_wait.in.empty() && !Get<UIManager>().IsTransitioning() && !Get<UIManager>().FindModal(_wait.in);
    }

    void Block(bool blocks) {
        if (std::exchange(_blocks, blocks) == blocks) return;
        TakeTheScreen(Runner(), blocks);
        // Releasing the screen has just switched showing off, and `shows` asks for it to stay on.
        if (_wait.shows) Runner().SetShowing(true);
    }

    const Wait _wait;
    bool _blocks = false;
};

class TutorialSubStep_Act : public TutorialSubStepController {
public:
    explicit TutorialSubStep_Act(Act act) : _act(std::move(act)) {}

    engine::Task<> OnEnter() override {
        // Without `blocks` the player keeps control, and the lesson is only marked as showing.
        _act.blocks ? TakeTheScreen(Runner()) : Runner().SetShowing(true);
        stepController->LogStartOnce();
        // `work` has to be set, as calling an empty std::function throws.
        co_await _act.work(Life());
        if (_act.pause > 0) co_await engine::delay(_act.pause, Life());
        Finish();
    }

private:
    const Act _act;
};

// Retired: they do nothing, and no lesson has them.
struct TutorialSubStep_OpenEventOfferNextStageActivity : engine::Component {
    FIELDS(TutorialSubStep_OpenEventOfferNextStageActivity)
};
struct TutorialSubStep_FocusCloseTacticalGachaResult : engine::Component {
    FIELDS(TutorialSubStep_FocusCloseTacticalGachaResult)
};
COMPONENT(TutorialSubStep_OpenEventOfferNextStageActivity);
COMPONENT(TutorialSubStep_FocusCloseTacticalGachaResult);

}  // namespace

engine::Ref<TutorialSubStepController> MakeSubStep(Wait wait) {
    return engine::make<TutorialSubStep_Wait>(std::move(wait));
}

engine::Ref<TutorialSubStepController> MakeSubStep(Act act) {
    return engine::make<TutorialSubStep_Act>(std::move(act));
}

}  // namespace Runtime::Lesson
