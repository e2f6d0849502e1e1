/*
 * Leads the player to one control and waits for a tap on it, or shows it for a while. Once the
 * gate is passed, a loop waits until the control can be used, scrolls it into view, frames it and
 * listens for the tap; when the control is lost, the loop lets go of the screen and searches
 * again. FindControls stores what the later steps of a round work on, so Release has to come
 * between two rounds. A tap, a message or the end of a showing leads to Finish, and a control that
 * stays unusable to GiveUp.
 */
#include "app/ui/Window.h"
#include "engine/controls/ScrollView.h"
#include "engine/controls/Toggle.h"
#include "engine/ui/Canvas.h"
#include "tutorial/TutorialManager.h"
#include "tutorial/sub_steps/GatedSubStep.h"
#include "ui/common/ScrollToCard.h"

namespace Runtime::Lesson {

// A fixed name is wrapped in a callable too, so Name() reads fixed and late names in the same way.
Key::Key(std::string name) : _name([name] { return name; }) {}
Key::Key(TutorialKey key) : Key(std::string(engine::enumName(key))) {}
// An enum name "Foo" with the id 7 gives "Foo_7".
Key::Key(TutorialKey key, int64_t id) : Key(Key(key).Name() + "_" + std::to_string(id)) {}
// The id is asked again in each Name() call, so two calls may give different names.
Key::Key(TutorialKey key, int64_t (*id)()) : _name([=] { return Key(key, id()).Name(); }) {}
Key::Key(std::string (*name)()) : _name(name) {}

namespace {

using engine::Rect;

bool IsInView(const Rect& control, const engine::ScrollView& list) {
    constexpr float slack = 4;
    // Corners are compared in the viewport's own space, and by height alone. With a viewport from
    // -100 to 100, a corner at 103 still counts as in view, while one at 105 makes the list
    // scroll.
    return std::ranges::all_of(control.worldCorners(), [&](const engine::vec3& corner) {
        const float y = list.viewport->object().toLocal(corner).y;
        return y >= list.viewport->low().y - slack && y <= list.viewport->high().y + slack;
    });
}

class TutorialSubStep_Focus : public GatedSubStep {
public:
    // The base copies the gate before `focus` is moved into the member. With true the back key is
    // restricted during a block even if the gate names no modal.
    explicit TutorialSubStep_Focus(Focus focus) : GatedSubStep(focus.gate, true), _focus(std::move(focus)) {}

    Task<> OnEnter() override {
        co_await engine::StopWith(Life());
        // Subscribed before the gate, so a message that comes while the gate still waits ends the
        // sub-step as well.
        if (_focus.endsOn) _subscriptions += _focus.endsOn([this] { Finish(); });
        if (!co_await PassGate()) co_return;
        if (_focus.pause > 0) co_await engine::delay(_focus.pause, Life());
        const Condition isFound = [this] { return FindControls(); };
        // Each round gets the full patience of AwaitTurn again, so a control that comes and goes
        // doesn't use it up.
        while (co_await AwaitTurn(isFound)) {
            co_await BringIntoView();
            co_await ShowWhileUsable();
            Release();
        }
        IsOnlyShown() ? Finish() : GiveUp(_focus.control.Name() + " can't be tapped");
    }

    void OnExit() override {
        // The sub-step may end in the middle of a round, before the loop gets to its own Release.
        // A second Release finds no listener and no frozen list.
        Release();
        GatedSubStep::OnExit();
    }

private:
    bool IsOnlyShown() const { return _focus.looksFor > 0; }

    bool FindControls() {
        // The name is asked once per search and kept, because IsUsable has to compare with the
        // same name later.
        _key = _focus.control.Name();
        _control = Runner().TryGetButton(_key);
        _framed = _focus.framed ? Runner().TryGetButton(_focus.framed.Name()) : _control;
        _clickable = _control ? _control->object().findBelow<engine::Clickable>() : nullptr;
        return IsUsable();
    }

    bool IsUsable() const {
        // The name is looked up again because a window may have defined another control under it
        // since. The round then ends, and the next search picks up the new one.
        if (!_control || !_framed || Runner().TryGetButton(_key) != _control || !AreWindowsInPlace()) return false;
        return IsOnlyShown() || (_clickable && _clickable->object().activeInScene() && _clickable->canClick());
    }

    /// Its list then stands still: a drag that starts on the lifted control would move it.
    Task<> BringIntoView() {
        // The list around the framed control counts, which need not be the one around the tapped
        // control.
        const Ref<engine::ScrollView> list = _framed->object().findAbove<engine::ScrollView>();
        if (!list || !list->vertical) co_return;
        if (!IsInView(*_framed, *list)) {
            co_await ScrollToCard(list, &_framed->object(), Life());
            co_await engine::nextFrame(Life());  // a long list fills its cells at the frame's end
        }
        // Remembered even when no scrolling was needed, since Release enables only the list that
        // is stored here.
        _frozenList = list;
        list->stop();
        list->setEnabled(false);
    }

    Task<> ShowWhileUsable() {
        // Scrolling takes frames in which the control may have gone; then nothing is shown and the
        // loop searches again.
        if (!IsUsable()) co_return;
        ShowFrame();
        if (IsOnlyShown()) {
            // looksFor is the least time and looksUntil can only lengthen it. With looksFor at 2,
            // a condition that holds after 1 second still gives 2 seconds, and one that holds
            // after 5 gives about 5.
            co_await engine::delay(_focus.looksFor, Life());
            while (_focus.looksUntil && !_focus.looksUntil() && IsUsable()) co_await engine::nextFrame(Life());
            co_return Finish();
        }
        Overlay().AddCanvasForButton(_control);
        if (_focus.hand != Hand::None)
            Overlay().PointAtRectTransform(_control, _focus.hand == Hand::Up, {_focus.handShift, 0});
        while (IsUsable()) {
            // With endsOn no listener is added, so a tap neither runs onTap nor ends the sub-step.
            if (!_focus.endsOn) Arm();  // anew in each frame: a window that redraws may wipe its buttons' listeners
            co_await engine::nextFrame(Life());
        }
    }

    void ShowFrame() const {
        FocusLook look{.main = {_framed, _focus.border, _focus.offset},
                       .hint = _focus.hint,
                       .inWorldSpace = _focus.inWorldSpace,
                       .useBlackLayer = _focus.useBlackLayer};
        if (_focus.second) look.secondary = {Runner().TryGetButton(_focus.second.Name()), _focus.secondBorder};
        if (!look.hint.text.empty()) look.hint.text = LocalizationManager::GetLocalize(look.hint.text);
        Overlay().FocusOnTarget(std::move(look));
    }

    void Arm() {
        // Arm runs in each frame, so the previous listener goes first; otherwise they would pile
        // up and one tap would count several times.
        Disarm();
        const Ref<TutorialSubStep_Focus> self(this);
        if (const auto button = _clickable.as<Button>())
            _listener = button->onClick.add([self] { self->OnTap(); });
        else if (const auto toggle = _clickable.as<engine::Toggle>())
            _listener = toggle->onValueChanged.add([self](bool) { self->OnTap(); });
    }

    void Disarm() {
        // 0 stands for no listener. It is set before anything else, which makes a repeated Disarm
        // harmless.
        const int listener = std::exchange(_listener, 0);
        if (listener == 0 || !_clickable) return;
        if (const auto button = _clickable.as<Button>()) button->onClick.remove(listener);
        if (const auto toggle = _clickable.as<engine::Toggle>()) toggle->onValueChanged.remove(listener);
    }

    void OnTap() {
        if (_focus.onTap && !Life().isCancelled()) _focus.onTap();
        Finish();
    }

    void Release() {
        // Has to happen before the next FindControls, which overwrites the _clickable that the
        // listener hangs on.
        Disarm();
        if (const auto list = std::exchange(_frozenList, nullptr)) list->setEnabled(true);
        Overlay().RemoveButtonAvailable();
        Overlay().DisableHand();
        Overlay().DisableText();
    }

    const Focus _focus;
    std::string _key;
    Ref<Rect> _control, _framed;
    Ref<engine::Clickable> _clickable;
    Ref<engine::ScrollView> _frozenList;
    int _listener = 0;
};

}  // namespace

Ref<TutorialSubStepController> MakeSubStep(Focus focus) { return make<TutorialSubStep_Focus>(std::move(focus)); }

}  // namespace Runtime::Lesson
