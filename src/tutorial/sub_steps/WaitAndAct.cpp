#include "engine/task/Scheduler.h"
#include "tutorial/TutorialManager.h"
#include "tutorial/sub_steps/SubSteps.h"

namespace Runtime::Lesson {
namespace {

void TakeTheScreen(BaseTutorialManager& runner) {
    runner.SetShowing(true);
    runner.Overlay().EnableBlockCanvas(true);
    runner.EnableRestrictUIBackKey(true);
}

class TutorialSubStep_Wait : public TutorialSubStepController {
public:
    explicit TutorialSubStep_Wait(Wait wait) : _wait(std::move(wait)) {}

    engine::Task<> OnEnter() override {
        if (_wait.blocks) TakeTheScreen(Runner());
        if (_wait.on) _subscriptions += _wait.on([this] { Finish(); });
        if (!_wait.until) co_return;
        if (!_wait.until()) co_await engine::waitUntil(_wait.until, Life());
        Finish();
    }

private:
    const Wait _wait;
};

class TutorialSubStep_Act : public TutorialSubStepController {
public:
    explicit TutorialSubStep_Act(Act act) : _act(std::move(act)) {}

    engine::Task<> OnEnter() override {
        _act.blocks ? TakeTheScreen(Runner()) : Runner().SetShowing(true);
        stepController->LogStartOnce();
        co_await _act.work(Life());
        if (_act.pause > 0) co_await engine::delay(_act.pause, Life());
        Finish();
    }

private:
    const Act _act;
};

}  // namespace

engine::Ref<TutorialSubStepController> MakeSubStep(Wait wait) {
    return engine::make<TutorialSubStep_Wait>(std::move(wait));
}

engine::Ref<TutorialSubStepController> MakeSubStep(Act act) {
    return engine::make<TutorialSubStep_Act>(std::move(act));
}

}  // namespace Runtime::Lesson
