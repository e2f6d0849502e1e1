/*
 * Keeps a queue of lessons with an index into it, and moves the index on as each lesson ends.
 * SetupTutorialSteps fills the queue and TurnOnTutorial starts at its head; from then on the
 * lessons drive it themselves by calling MoveToNextStep. An index outside the queue means that no
 * lesson is current, so idle and finished look alike. TutorialManager adds a second runner with a
 * queue of its own and passes setup, teardown and the names of controls on to it.
 */
#include "tutorial/TutorialManager.h"

#include "app/ui/UIManager.h"
#include "app/world/InputManager.h"
#include "core/Get.h"
#include "core/messages/QuestMessages.h"
#include "core/messages/Scopes.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/reflect/FieldLists.h"
#include "engine/ui/Rect.h"
#include "tutorial/LessonRegistry.h"
#include "tutorial/TutorialStepController.h"
#include "tutorial/overlay/TutorialOverlay.h"

namespace Runtime {

using engine::Ref;
using engine::Task;

void BaseTutorialManager::describe(engine::Fields<BaseTutorialManager>& f){OPTIONAL_LIST(BaseTutorialManager, _overlay)}

Task<> BaseTutorialManager::Initialize() {
    if (CurrentStep()) TurnOffTutorial(false);  // it belongs to the player before the reload
    _tutorialSteps.clear();
    // CurrentStep returns nothing for -1, so the runner stays idle until TurnOnTutorial.
    _currentStepIndex = -1;
    // Without this a second Initialize would leave two handlers, and one message would move a
    // lesson on by two sub-steps.
    _subscriptions.dispose();
    if (_overlay) _overlay->Initialize();
    _subscriptions +=
        WorldMessenger::Subscribe<CompleteTutorialMessage>(TutorialScope{}, [this](const CompleteTutorialMessage& m) {
            const Ref<TutorialStepController> step = CurrentStep();
            // The message has to name the current lesson, and a lesson at index 0 takes no notice
            // of it at all.
            if (!m.FollowFlow && _currentStepIndex >= 1 && step && TutorialId(step->Id()) == m.TutorialId)
                step->NextToSubTutorial();
        });
    return {};
}

void BaseTutorialManager::DeInitialize() {
    _subscriptions.dispose();
    // Drop only cancels the waits and subscriptions of the sub-step. TurnOffTutorial would also
    // touch the overlay and the input, and publish.
    if (const Ref<TutorialStepController> step = CurrentStep()) step->Drop();
}

// Publishes for false as well as for true, because hands that hide during a lesson refresh on this
// message and must come back after it. The flag is set first, so that listeners who ask IsShowing
// get the new value.
void BaseTutorialManager::SetShowing(bool value) {
    _isShowing = value;
    WorldMessenger::Publish(TutorialScope{}, StartTutorialMessage{});
}

bool BaseTutorialManager::IsRunning(int tutorialId) const {
    const Ref<TutorialStepController> step = CurrentStep();
    return step && step->Id() == tutorialId && step->IsRunning();
}

// ---- The queue

Ref<TutorialStepController> BaseTutorialManager::CurrentStep() const {
    return IsCompletedAllTutorial() ? nullptr : _tutorialSteps[size_t(_currentStepIndex)];
}

// Also true before the first start and for an empty queue. With three lessons, indexes 0 to 2 have
// a current lesson, while -1 and 3 have none.
bool BaseTutorialManager::IsCompletedAllTutorial() const {
    return _currentStepIndex < 0 || _currentStepIndex >= int(_tutorialSteps.size());
}

bool BaseTutorialManager::CheckStepAvailable(int tutorialId) {
    return !Get<SaveLoadManager>().PlayerTrackingOperation->IsCompletedTutorialId(tutorialId);
}

// Ends the current lesson without recording it, then fills the queue. Nothing starts here and the
// index is left as it is; TurnOnTutorial sees to both.
void BaseTutorialManager::SetupTutorialSteps(Steps steps) {
    TurnOffTutorial(false);
    _tutorialSteps.clear();
    for (const Ref<TutorialStepController>& step : steps)
        if (!step->CheckConditionAndAutoComplete()) _tutorialSteps.push_back(step);
    // A shorter queue means that at least one lesson was left out and, as a rule, recorded. One
    // save covers them all.
    if (_tutorialSteps.size() < steps.size()) Get<SaveLoadManager>().Save(false, false);
}

void BaseTutorialManager::SetupTutorialSteps(const std::vector<int>& tutorialIds) {
    Steps steps;
    // Without an overlay no lesson is made at all, so the queue ends up empty and TurnOnTutorial
    // has nothing to start.
    for (const int id : tutorialIds)
        if (_overlay && LessonRegistry::Has(id)) steps.push_back(LessonRegistry::Make(id, *this));
    SetupTutorialSteps(std::move(steps));
}

std::vector<int> BaseTutorialManager::TutorialSteps() const {
    std::vector<int> ids;
    for (const Ref<TutorialStepController>& step : _tutorialSteps) ids.push_back(step->Id());
    return ids;
}

void BaseTutorialManager::TurnOnTutorial() {
    if (_isShowing) return;
    // A lesson can run without showing while it waits for its moment. It is stopped before the
    // index goes back to 0, or it would live on beside the one that starts.
    if (const Ref<TutorialStepController> waiting = CurrentStep()) waiting->DisableStep();
    _currentStepIndex = 0;
    DoStep();
}

void BaseTutorialManager::DoStep() {
    // The local Ref keeps the lesson alive while it starts, even if something it sets off replaces
    // the queue.
    const Ref<TutorialStepController> step = CurrentStep();
    if (step) step->Start();
}

// Saves before the index moves, since SaveTutorialStep records whatever is current. A lesson that
// has nothing to do calls this again from its Start, so if the next two are unavailable, a single
// call ends at the third.
void BaseTutorialManager::MoveToNextStep(bool shouldSave) {
    if (shouldSave) SaveTutorialStep();
    ++_currentStepIndex;
    DoStep();
}

void BaseTutorialManager::SaveTutorialStep() {
    const Ref<TutorialStepController> step = CurrentStep();
    if (!step) return;
    Get<SaveLoadManager>().PlayerTrackingOperation->CompleteTutorialId(step->Id(), true);
    Get<SaveLoadManager>().Save(false, false);
}

// The index stays on the lesson that was stopped, so the queue can be started again from its head.
void BaseTutorialManager::TurnOffTutorial(bool save) {
    _isShowing = false;
    if (save) SaveTutorialStep();
    if (const Ref<TutorialStepController> step = CurrentStep()) step->DisableStep();
    if (!_overlay) return;
    // The exit of a sub-step has done the same already; here it also happens when none was
    // running.
    _overlay->Clear();
    EnableRestrictInputManager(false);
    SetBackInputManagerScrollSpeed();
    WorldMessenger::Publish(TutorialScope{}, TurnOffTutorialMessage{});
}

void BaseTutorialManager::ResetTutorial() {
    TurnOffTutorial(false);
    _currentStepIndex = 0;
    SaveTutorialStep();
    TurnOnTutorial();
}

void BaseTutorialManager::DisableTutorial() {
    TurnOffTutorial(false);
    // One past the last lesson makes IsCompletedAllTutorial true. The queue itself is kept, so
    // TutorialSteps still lists it.
    _currentStepIndex = int(_tutorialSteps.size());
}

// ---- Controls

void BaseTutorialManager::DefineButton(const std::string& key, Ref<engine::Rect> control) {
    // A cell that is used again stands for its former item no more. A button may stand for several packs, though.
    const auto kind = [](std::string_view name) {
        // Cuts a trailing number that follows an underscore: "CELL_12" gives "CELL_", while "TAB3"
        // stays whole. For a name of digits alone npos + 1 wraps to 0, and the name stays whole
        // too.
        const size_t idAt = name.find_last_not_of("0123456789") + 1;
        return idAt > 0 && name[idAt - 1] == '_' ? name.substr(0, idAt) : name;
    };
    // If the control of "CELL_3" is now defined as "CELL_7", the old entry goes, but its entry as
    // "BUY" stays because the kinds differ. Entries without a control are swept out on the way.
    std::erase_if(_defineButtons, [&](const auto& entry) {
        return !entry.second || (entry.second == control && kind(entry.first) == kind(key));
    });
    _defineButtons[key] = std::move(control);
}

void BaseTutorialManager::DefineButton(TutorialKey key, Ref<engine::Rect> control) {
    // Goes through the virtual overload, so that TutorialManager also names the control for its
    // second runner.
    DefineButton(std::string(engine::enumName(key)), std::move(control));
}

Ref<engine::Rect> BaseTutorialManager::TryGetButton(const std::string& key) const {
    const auto found = _defineButtons.find(key);
    if (found == _defineButtons.end() || !found->second) return nullptr;
    return found->second->object().activeInScene() ? found->second : nullptr;
}

// Needs both ends active in the scene, and otherwise does nothing and reports nothing. Only the
// start is given a canvas.
void BaseTutorialManager::SetupDragTutorial(const std::string& buttonKeyStart, const std::string& buttonKeyEnd,
                                            bool isPointToButton, bool isUp) {
    const Ref<engine::Rect> start = TryGetButton(buttonKeyStart), end = TryGetButton(buttonKeyEnd);
    if (!start || !end) return;
    _overlay->AddCanvasForButton(start);
    if (isPointToButton) _overlay->DragAtRectTransform(start, end, isUp);
}

// ---- For sub-steps

TutorialOverlay& BaseTutorialManager::Overlay() const { return *_overlay; }
void BaseTutorialManager::EnableRestrictInputManager(bool value) { Get<InputManager>().SetRestricted(value); }
void BaseTutorialManager::EnableRestrictUIBackKey(bool value) { Get<UIManager>().SetRestrictForTutorial(value); }
void BaseTutorialManager::UnClickAllUI() { Get<InputManager>().UnClickAll(); }
void BaseTutorialManager::SetBackInputManagerScrollSpeed() { Get<InputManager>().OverrideCamFollowFactor = false; }

// The speed override outlasts the scroll. SetBackInputManagerScrollSpeed switches it off, which
// happens on the exit of each sub-step that keeps the standard OnExit, and in TurnOffTutorial.
Task<> BaseTutorialManager::ScrollToPosition(engine::vec3 worldPosition, engine::Token token, bool overrideSpeed,
                                             float overrideSpeedValue) {
    InputManager& input = Get<InputManager>();
    input.OverrideCamFollowFactor = overrideSpeed;
    input.OVerrideCamFollowFactorValue = overrideSpeedValue;
    return input.ForceScrollToPosition(worldPosition, std::move(token));
}

// ---- The two runners

struct QuickTutorialManager : BaseTutorialManager {
    FIELDS_AND_BASE(QuickTutorialManager, BaseTutorialManager)
};
COMPONENT(QuickTutorialManager);
COMPONENT(TutorialManager);

void TutorialManager::describe(engine::Fields<TutorialManager>& f) {
    f.base<BaseTutorialManager>();
    OPTIONAL_LIST(TutorialManager, _quickTut)
}

Task<> TutorialManager::Initialize() {
    co_await BaseTutorialManager::Initialize();
    if (_quickTut) co_await _quickTut->Initialize();
}

void TutorialManager::DeInitialize() {
    BaseTutorialManager::DeInitialize();
    if (_quickTut) _quickTut->DeInitialize();
}

bool TutorialManager::IsShowing() const {
    return BaseTutorialManager::IsShowing() || (_quickTut && _quickTut->IsShowing());
}

bool TutorialManager::IsRunning(int tutorialId) const {
    return BaseTutorialManager::IsRunning(tutorialId) || (_quickTut && _quickTut->IsRunning(tutorialId));
}

void TutorialManager::DefineButton(const std::string& key, Ref<engine::Rect> control) {
    // Each runner looks only in its own map, so both need the name. The first gets a copy, since
    // the control is still needed for the second.
    BaseTutorialManager::DefineButton(key, control);
    if (_quickTut) _quickTut->DefineButton(key, std::move(control));
}

bool TutorialManager::HasTutorial(int tutorialId) const { return _overlay && LessonRegistry::Has(tutorialId); }

void TutorialManager::StartQuickTutorial(TutorialId tutorialId) {
    if (!_quickTut || !HasTutorial(int(tutorialId)) || !CheckStepAvailable(int(tutorialId))) return;
    // The braces make a list that holds this one id. A quick lesson that still runs is ended
    // unrecorded by the setup, which also clears its showing flag, so that TurnOnTutorial doesn't
    // turn back.
    _quickTut->SetupTutorialSteps(std::vector{int(tutorialId)});
    _quickTut->TurnOnTutorial();
}

}  // namespace Runtime
