/*
 * Decides when a sub-step may take the screen and when it has to let go of it. PassGate runs
 * through the conditions of the gate once and ends with a first AwaitTurn; a sub-step that loses
 * its place later can call AwaitTurn again. That loop looks at the windows in each frame and
 * blocks or frees the screen accordingly. Once _blocks is set, it no longer waits for a busy
 * player.
 */
#include "tutorial/sub_steps/GatedSubStep.h"

#include "app/ui/Window.h"
#include "app/world/InputManager.h"
#include "engine/frame/FrameLoop.h"
#include "shop/purchase/Checkout.h"
#include "tutorial/TutorialManager.h"

namespace Runtime::Lesson {

/// Those of the stage and those of windows have an overlay each, and take turns.
static bool IsOtherLessonOnScreen(const BaseTutorialManager& runner) {
    const BaseTutorialManager& stage = Get<TutorialManager>();
    return (&runner == &stage ? Get<TutorialManager>().QuickTut() : stage).Overlay().IsBlocking();
}

Task<bool> GatedSubStep::PassGate() {
    if (_gate.showsWhileWaiting) Runner().SetShowing(true);
    // Skips is asked after this wait, so skipIf sees the state at the moment when the sub-step is
    // due.
    if (_gate.when && !_gate.when()) co_await engine::waitUntil(_gate.when, Life());
    if (Skips()) co_return false;
    Runner().SetShowing(true);
    stepController->LogStartOnce();
    if (IsPlayerBusy()) co_await engine::waitUntil([this] { return !IsPlayerBusy(); }, Life());
    if (_gate.prepare) co_await _gate.prepare(Life());
    Life().throwIfCancelled();
    if (!co_await AwaitTurn(nullptr))
        GiveUp(_gate.in + " didn't open");
    else if (_gate.needs && !_gate.needs())
        GiveUp("the player lacks what it is about");
    // The branches above return nothing themselves: the caller stops because Life has ended.
    co_return !Life().isCancelled();
}

bool GatedSubStep::Skips() {
    // Finish has already been called when this returns true, so callers just leave.
    if (!stepController->IsTooLate() && !(_gate.skipIf && _gate.skipIf())) return false;
    Finish();
    return true;
}

Task<bool> GatedSubStep::AwaitTurn(Condition isReady) {
    constexpr float PATIENCE = 3;
    for (float waited = 0; waited < PATIENCE;) {
        if (!_blocks && IsPlayerBusy()) {
            co_await engine::nextFrame(Life());
            continue;
        }
        const bool isCovered = IsCovered(), moves = Get<UIManager>().IsTransitioning();
        if (!moves && Skips()) break;
        // Uncovered, the screen is blocked even while windows still move. Covered, it is freed so
        // that the player can close what lies on top.
        Block(!isCovered);
        if (!moves && AreWindowsInPlace() && (!isReady || isReady())) co_return true;
        co_await engine::nextFrame(Life());
        // Only time in which the sub-step could have had its turn counts. After 2 seconds, a
        // transition leaves the count at 2, while a covering window sets it to 0 and gives the
        // full 3 seconds again.
        waited = isCovered ? 0 : waited + (moves ? 0 : engine::frameTime().delta);
    }
    co_return false;
}

/// No panel may close under the finger that holds its button, nor a question about a purchase, which would cancel it.
bool GatedSubStep::IsPlayerBusy() const {
    const InputManager& input = Get<InputManager>();
    return (_gate.interrupts ? input.IsReading() : input.IsInUse()) || Checkout::IsBusy();
}

bool GatedSubStep::IsCovered() const {
    if (IsOtherLessonOnScreen(Runner())) return true;
    const UIManager& windows = Get<UIManager>();
    const Ref<BaseModal<>> top = windows.CurrentModal();
    if (!top) return false;
    // A modal that isn't open at all doesn't count as covered: AreWindowsInPlace is false then,
    // and the patience in AwaitTurn runs out.
    if (!_gate.in.empty()) return top->path() != _gate.in && windows.FindModal(_gate.in);
    return std::ranges::count(_gate.over, top->path()) == 0;
}

bool GatedSubStep::AreWindowsInPlace() const {
    return !IsCovered() && (_gate.in.empty() || Get<UIManager>().FindModal(_gate.in));
}

void GatedSubStep::Block(bool blocks) {
    // Called in each frame, so only a change gets through.
    if (std::exchange(_blocks, blocks) == blocks) return;
    Overlay().EnableBlockCanvas(blocks);
    Runner().EnableRestrictUIBackKey(blocks && (_restrictsBackKey || !_gate.in.empty()));
    if (blocks) Runner().UnClickAllUI();
}

}  // namespace Runtime::Lesson
