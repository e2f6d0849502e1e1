/*
 * Ties subscriptions, close actions and running routines to one cancel source, so that they all
 * stop together. BeginLife ends the former life before it makes a fresh source; EndLife takes the
 * close actions out, abandons the rest, runs the actions and then cleans up the components below.
 * After the end, a late subscription is disposed and a late action runs at once, while before the
 * first beginning both throw.
 */
#include "app/ui/WindowLife.h"

#include "engine/base/Log.h"
#include "engine/base/TypeName.h"
#include "engine/scene/Object.h"
#include "engine/task/Scheduler.h"
#include "engine/windows/ControlContainer.h"
#include "engine/windows/SheetContainer.h"

namespace Runtime {

using engine::Ref;
using engine::Task;

namespace {

// A WindowLife that has already ended is skipped. That covers the one whose EndLife started the
// walk, since its own object is visited too.
Task<> CloseOne(engine::Component& part) {
    if (auto* controls = dynamic_cast<engine::ControlContainer*>(&part)) return controls->cleanup();
    if (auto* sheets = dynamic_cast<engine::SheetContainer*>(&part)) return sheets->cleanup();
    auto* closing = dynamic_cast<IClosesWithWindow*>(&part);
    if (!closing) return {};
    const auto* life = dynamic_cast<WindowLife*>(closing);
    return !life || life->IsAlive() ? closing->CloseWithWindow() : Task<>();
}

/// From the top down, so that containers and lists see to their own cells first.
void CloseAllFrom(const engine::Object& object, std::vector<Task<>>& unfinished) {
    // The copy keeps the loop valid if a clean-up adds or removes components on this object.
    for (const Ref<engine::Component>& part : std::vector(object.components())) {
        const Task<> closing = CloseOne(*part);
        engine::run(closing);
        if (!closing.isDone()) unfinished.push_back(closing);
    }
    for (const Ref<engine::Object>& child : object.children()) CloseAllFrom(*child, unfinished);
}

// EndLife calls the actions in a loop, so one that fails must not keep the next from running.
void RunCloseAction(const std::function<void()>& action) {
    try {
        action();
    } catch (const std::exception&) {
        engine::log::exception("what a window does when it closes failed");
    } catch (const engine::Cancelled&) {  // only the window's own work
    }
}

}  // namespace

WindowLife::~WindowLife() { lifeCycleCts.cancel(); }

void WindowLife::BeginLife() {
    // Ending comes first, so that the cancel hits the old source and not the fresh one. On an
    // unborn life it does nothing. The task isn't awaited: slow clean-ups go on beside the new
    // life.
    engine::run(EndLife());
    lifeCycleCts = {};
    _state = State::Alive;
}

Task<> WindowLife::EndLife() {
    if (!IsAlive()) return {};
    // Taken out first because AbandonLife clears the list.
    const std::vector<std::function<void()>> actions = std::exchange(_closeActions, {});
    AbandonLife();
    for (const auto& action : actions) RunCloseAction(action);
    if (IsAlive()) return {};  // an action has filled it anew

    // A widget that shares its object with a view, or with another widget, doesn't own what lies below.
    const bool isView = dynamic_cast<engine::View*>(&Self()) != nullptr;
    // The count includes this widget itself, so 1 means that it is alone.
    if (!isView && Self().object().getAll<WindowLife>().size() > 1) return {};
    std::vector<Task<>> unfinished;
    CloseAllFrom(Self().object(), unfinished);
    return unfinished.empty() ? Task<>() : engine::whenAll(std::move(unfinished));
}

void WindowLife::AbandonLife() {
    // Set before the cancel, so that whatever the cancel wakes already finds IsAlive() false.
    _state = State::Ended;
    lifeCycleCts.cancel();
    for (Routine& routine : _routines) routine.runs.stop();
    _heard.dispose();
    _closeActions.clear();
}

void WindowLife::RequireBegun() {
    if (_state != State::Unborn) return;
    const engine::Component& self = Self();
    throw std::logic_error(engine::shortTypeName(typeid(self)) + " must first call its base's Initialize or BeginLife");
}

void WindowLife::Keep(engine::Subscription subscription) {
    if (IsAlive()) return _heard.add(std::move(subscription));
    subscription.dispose();
    RequireBegun();
}

void WindowLife::AddCloseAction(std::function<void()> action) {
    RequireBegun();
    if (IsAlive())
        _closeActions.push_back(std::move(action));
    else
        RunCloseAction(action);
}

// A routine is known by the file and line of its call, so the list grows with the places and not
// with the runs. File names are compared by content, as equal names may have different pointers.
engine::StopWith WindowLife::Newest(std::source_location routine) {
    for (Routine& known : _routines)
        if (known.place.line() == routine.line() && std::string_view(known.place.file_name()) == routine.file_name())
            return known.runs.begin(Life());
    _routines.push_back({routine, {}});
    return _routines.back().runs.begin(Life());
}

Task<> WindowLife::AsFilling(Task<> task) {
    // Somebody else's routine that was merely passed on must not be cut short.
    if (!task.isDone() && task.state()->owner() == &Self() && !task.state()->stopsWithAnything())
        task.state()->stopWith({}, Life());
    return task;
}

}  // namespace Runtime
