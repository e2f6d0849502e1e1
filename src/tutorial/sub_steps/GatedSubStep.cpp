#include "tutorial/sub_steps/GatedSubStep.h"

#include "app/ui/Window.h"
#include "app/world/InputManager.h"
#include "engine/frame/FrameLoop.h"
#include "tutorial/TutorialManager.h"

namespace Runtime::Lesson {

Task<bool> GatedSubStep::PassGate() {
    if (_gate.showsWhileWaiting) Runner().SetShowing(true);
    if (_gate.when && !_gate.when()) co_await engine::waitUntil(_gate.when, Life());
    if (Skips()) co_return false;
    Runner().SetShowing(true);
    stepController->LogStartOnce();
    co_await AwaitFreeHands();
    if (_gate.prepare) co_await _gate.prepare(Life());
    Life().throwIfCancelled();
    if (!co_await AwaitTurn(nullptr))
        GiveUp(_gate.in + " didn't open");
    else if (_gate.needs && !_gate.needs())
        GiveUp("the player lacks what it is about");
    co_return !Life().isCancelled();
}

bool GatedSubStep::Skips() {
    if (!_gate.skipIf || !_gate.skipIf()) return false;
    Finish();
    return true;
}

Task<bool> GatedSubStep::AwaitTurn(Condition isReady) {
    constexpr float PATIENCE = 3;
    if (!_blocks) co_await AwaitFreeHands();
    for (float waited = 0; waited < PATIENCE;) {
        const bool isCovered = IsCovered(), moves = Get<UIManager>().IsTransitioning();
        if (!moves && Skips()) break;
        Block(!isCovered);
        if (!moves && AreWindowsInPlace() && (!isReady || isReady())) co_return true;
        co_await engine::nextFrame(Life());
        waited = isCovered ? 0 : waited + (moves ? 0 : engine::frameTime().delta);
    }
    co_return false;
}

Task<> GatedSubStep::AwaitFreeHands() const {
    if (Get<InputManager>().IsInUse())
        co_await engine::waitUntil([] { return !Get<InputManager>().IsInUse(); }, Life());
}

bool GatedSubStep::IsCovered() const {
    const UIManager& windows = Get<UIManager>();
    const Ref<BaseModal<>> top = windows.CurrentModal();
    if (!top) return false;
    if (!_gate.in.empty()) return top->path() != _gate.in && windows.FindModal(_gate.in);
    return std::ranges::count(_gate.over, top->path()) == 0;
}

bool GatedSubStep::AreWindowsInPlace() const {
    return !IsCovered() && (_gate.in.empty() || Get<UIManager>().FindModal(_gate.in));
}

void GatedSubStep::Block(bool blocks) {
    if (std::exchange(_blocks, blocks) == blocks) return;
    Overlay().EnableBlockCanvas(blocks);
    Runner().EnableRestrictUIBackKey(blocks && (_restrictsBackKey || !_gate.in.empty()));
    if (blocks) Runner().UnClickAllUI();
}

}  // namespace Runtime::Lesson
