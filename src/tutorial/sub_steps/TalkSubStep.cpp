/*
 * Plays a conversation on the talk panel, with optional camera moves and routines around it.
 * OnEnter runs straight through: gate, portraits, scroll, lines, scroll back, Finish. OnExit
 * undoes the visible changes, wherever the sequence was when it ended.
 */
#include "core/ids/WindowIds.h"
#include "engine/scene/Scene.h"
#include "engine/task/Scheduler.h"
#include "tutorial/TutorialManager.h"
#include "tutorial/sub_steps/GatedSubStep.h"

namespace Runtime::Lesson {
namespace {

class TutorialSubStep_Talk : public GatedSubStep {
public:
    // With false, the back key stays free during a block unless the gate names a modal.
    explicit TutorialSubStep_Talk(Talk talk) : GatedSubStep(talk.gate, false), _talk(std::move(talk)) {}

    engine::Task<> OnEnter() override {
        co_await engine::StopWith(Life());
        if (!co_await PassGate()) co_return;
        Runner().EnableRestrictInputManager(true);
        if (_talk.hidesHome) _hiddenHome = engine::scene().findNamed(ScreenIds::HOME);
        if (_hiddenHome) _hiddenHome->setActive(false);
        co_await Overlay().Talk().LoadPortraits(_talk.firstCharacterId, _talk.secondCharacterId, Life());
        co_await ScrollAsAsked(_talk.scroll);
        if (_talk.before) co_await _talk.before(Life());
        co_await SayLines();
        if (_talk.after) co_await _talk.after(Life());
        co_await ScrollAsAsked(_talk.scrollBack);
        Finish();
    }

    void OnExit() override {
        Overlay().Talk().StopTyping();
        // _hiddenHome is null unless this talk hid the home screen. It comes back before onExit
        // runs, so that callback finds it active.
        if (_hiddenHome) _hiddenHome->setActive(true);
        GatedSubStep::OnExit();
        if (_talk.onExit) _talk.onExit();
    }

private:
    engine::Task<> ScrollAsAsked(const Scroll& scroll) const {
        // Without a target an empty task is returned, so callers can await this unchecked. The
        // target is asked only when the scroll starts, for scrollBack after the last line.
        return scroll.to ? Runner().ScrollToPosition(scroll.to(), Life(), true, scroll.speed) : engine::Task<>();
    }

    engine::Task<> SayLines() {
        co_await engine::StopWith(Life());
        Overlay().Talk().SetUp(_talk.characters);
        co_await engine::delay(0.3f, Life());
        Overlay().EnableBlackMask(true, true);
        for (size_t said = 0; said < _talk.lines.size(); ++said) {
            co_await Overlay().Talk().Say(_talk.lines[said], Life());
            // The count starts at 1: three lines give 1, 2 and 3.
            if (_talk.afterLine) co_await _talk.afterLine(int(said) + 1, Life());
        }
        // The mask is gone before the `after` routine and the scroll back begin.
        Overlay().EnableBlackMask(false, false);
    }

    const Talk _talk;
    engine::Ref<engine::Object> _hiddenHome;
};

}  // namespace

engine::Ref<TutorialSubStepController> MakeSubStep(Talk talk) {
    return engine::make<TutorialSubStep_Talk>(std::move(talk));
}

}  // namespace Runtime::Lesson
