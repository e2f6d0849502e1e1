/*
 * Turns touch gestures into clicks on IClickables and into movement of the camera's target. A tap
 * looks for a panel of the interface first and for a thing in the world second, and what it clicks
 * is kept in _clickables until something else unclicks it. Drags, the wheel and forced scrolls
 * only set _targetPositionClamped; onLateUpdate carries the target there. SetupCamera supplies the
 * confiner from which SetUpInputBoundary, called after it, works out MinZ and MaxZ. Drags and the
 * wheel do nothing while _finishedSetup is false.
 */
#include "app/world/InputManager.h"

#include <cmath>
#include <limits>

#include "app/world/TutorialMarks.h"
#include "core/bus/WorldMessenger.h"
#include "core/messages/SceneMessages.h"
#include "core/messages/WindowMessages.h"
#include "core/util/Constants.h"
#include "core/util/UIExtensions.h"
#include "engine/camera/Camera.h"
#include "engine/camera/VirtualCamera.h"
#include "engine/frame/FrameLoop.h"
#include "engine/frame/Screen.h"
#include "engine/input/EventSystem.h"
#include "engine/input/Gestures.h"
#include "engine/physics/BoxCollider.h"
#include "engine/services/TestPanel.h"
#include "engine/task/Scheduler.h"

namespace Runtime {

using engine::Ref;
using engine::Task;
using engine::Token;
using engine::vec2;
using engine::vec3;

COMPONENT(InputManager);

void InputManager::describe(engine::Fields<InputManager>& f) {
    f.field<&InputManager::_cameraTarget>("_cameraTarget");
    f.field<&InputManager::_virtualCamera>("_virtualCamera");
    f.field<&InputManager::_touchInputController>("_touchInputController");
    f.field<&InputManager::_defaultCameraOrthoSize>("_defaultCameraOrthoSize");
    f.field<&InputManager::_defaultEventCameraOrthoSize>("_defaultEventCameraOrthoSize");
    f.field<&InputManager::_defaultWidthSize>("_defaultWidthSize");
    f.field<&InputManager::_isSmoothingEnabled>("_isSmoothingEnabled");
    f.field<&InputManager::_camFollowFactor>("_camFollowFactor");
}

namespace {

constexpr float SinusOf45Degrees = 0.70710677f;  // the camera looks down at this angle
constexpr int FramesAfterForcedClick = 4;
constexpr float FarthestTap = 1000;
constexpr float Arrived = 0.1f;
constexpr float WayPerNotch = 2;  // of a mouse's wheel
constexpr float PauseBetweenTaps = 1;

template <class Mark>
bool HasAny(const std::vector<Ref<engine::Object>>& objects) {
    return std::any_of(objects.begin(), objects.end(),
                       [](const Ref<engine::Object>& object) { return bool(object->get<Mark>()); });
}

Ref<IClickable> WorldClickableAt(vec2 screenPoint) {
    const Ref<engine::Camera> camera = engine::mainCamera();
    if (!camera) return nullptr;
    // The mask holds one bit for each layer, so a layer numbered 3 would give 8. Colliders on
    // other layers neither take the tap nor block it.
    const engine::LayerMask layers{1u << engine::layerNamed(LayerMaskConstants::DEFAULT)};
    const Ref<engine::Object> hit = engine::rayCast(camera->screenPointToRay(screenPoint), FarthestTap, layers);
    return hit ? hit->findAbove<IClickable>() : nullptr;
}

/// The click of a touch comes before its tap. What lay behind a window that it closed wasn't meant, nor was it by the
/// second half of a double tap; what lies in a lesson's hole was.
bool WasMeantForAnother() {
    if (!engine::has<engine::EventSystem>()) return false;
    const engine::EventSystem& events = engine::the<engine::EventSystem>();
    const Ref<engine::Object>& target = events.target();
    return events.isStray() || (target && !target->activeInScene() && !target->findAbove<TutorialBlock>());
}

}  // namespace

/// The camera glides to its goal as long as one of these lives.
class InputManager::ForcedMove {
public:
    // A count and not a flag, because moves may overlap: it goes 1, 2, 1, 0, and the end of the
    // first doesn't stop the glide of the second.
    explicit ForcedMove(InputManager& manager) : manager_(manager) { ++manager_._forcedMoves; }
    ~ForcedMove() { --manager_._forcedMoves; }
    // A copy would count down at its end without ever having counted up.
    ForcedMove(const ForcedMove&) = delete;
    ForcedMove& operator=(const ForcedMove&) = delete;

private:
    InputManager& manager_;
};

void InputManager::Initialize() {
    // Removes the listeners of an earlier call, so that a gesture isn't handled twice.
    DeInitialize();
    _isRestricted = false;
    _clickables.clear();
    engine::Gestures& gestures = *_touchInputController;
    _listeners.tap =
        gestures.tap.add([this](const vec3& position, bool isSecond, bool) { OnTap(vec2(position), isSecond); });
    _listeners.dragStart = gestures.dragStart.add([this](const vec3& start, bool) { OnDragStart(vec2(start)); });
    _listeners.dragUpdate = gestures.dragUpdate.add([this](const vec3& start, const vec3& current, const vec3& offset) {
        OnDragUpdate(vec2(start), vec2(current + offset));
    });
    _listeners.dragStop = gestures.dragStop.add([this](const vec3&, const vec3&) { _isDragging = false; });
    _listeners.wheel = gestures.wheel.add([this](float notches) { OnWheel(notches); });
    _subscriptions += WorldMessenger::Subscribe<InitializedModalMessage>(UIScope{}, [this] { UnClickAll(); });
}

void InputManager::DeInitialize() {
    if (_touchInputController) {
        _touchInputController->tap.remove(_listeners.tap);
        _touchInputController->dragStart.remove(_listeners.dragStart);
        _touchInputController->dragUpdate.remove(_listeners.dragUpdate);
        _touchInputController->dragStop.remove(_listeners.dragStop);
        _touchInputController->wheel.remove(_listeners.wheel);
    }
    _subscriptions.dispose();
}

// ---- Taps

void InputManager::OnTap(vec2 position, bool isSecond) {
    // Swallows the tap that belongs to the touch behind a ForceClick. The exchange resets the
    // counter, so that only one tap is lost even if the frames haven't run out.
    if (std::exchange(_forcedClicked, 0) > 0) return;
    if (WasMeantForAnother() || engine::isTestPanelOpen()) return;
    // The first half of a double tap has opened a crate; what lay behind it wasn't meant.
    if (isSecond && !_clickables.empty() && _clickables.back()->IsBeforeClosedPanels()) return;
    std::vector<Ref<engine::Object>> touched = InputUtility::GetCurrentObjectsInPointerPosition();
    // A lesson's overlay without its mask under the finger stops the tap altogether.
    if (HasAny<TutorialBlock>(touched) && !HasAny<TutorialMask>(touched)) return;
    // Inside a lesson's hole its overlay doesn't count.
    std::erase_if(touched, [](const Ref<engine::Object>& hit) { return bool(hit->findAbove<TutorialBlock>()); });

    if (!touched.empty()) {
        Ref<IClickable> panel = touched.front()->findAbove<IClickable>();
        if (panel && panel->ShouldGetParent()) {
            // A closed panel passes its tap on, but a thing in the world that stands before closed
            // panels gets it ahead of the parent. If the parent is null, the search goes on in the
            // world below.
            const Ref<IClickable> below = WorldClickableAt(position);
            panel = below && below->IsBeforeClosedPanels() ? below : panel.as<IClickableHasParent>()->Parent();
        }
        if (panel) return Select(panel, false);
    }

    const Ref<IClickable> thing = WorldClickableAt(position);
    // Where the interface was touched as well, a thing is hit only if it accepts taps that come
    // through. A second tap on something already clicked then clicks it again and leaves the rest
    // alone; a miss unclicks everything, unless input is restricted or it was a second tap.
    const bool isHit = thing && (touched.empty() || !thing->IgnoreWhenClickThroughUI());
    // What the first half of a double tap opened stays.
    if (isHit && isSecond && std::ranges::count(_clickables, thing) > 0)
        thing->Click();
    else if (isHit)
        Select(thing, false);
    else if (!_isRestricted && !isSecond)
        UnClickAllBut(nullptr, false);
}

void InputManager::Select(const Ref<IClickable>& clickable, bool forced) {
    // This empties the list without unclicking the new one, so that clicking the same thing twice
    // doesn't enter it twice.
    UnClickAllBut(clickable, forced);
    clickable->Click();
    // Entered only after Click, so that an UnClickAll set off from within Click doesn't undo it.
    _clickables.push_back(clickable);
}

void InputManager::UnClickAllBut(const Ref<IClickable>& clickable, bool forced) {
    // The list is emptied before the first UnClick runs. An UnClick that leads back here finds it
    // empty, and the loop goes on over its own copy.
    for (const Ref<IClickable>& clicked : std::exchange(_clickables, {}))
        if (clicked && clicked != clickable) clicked->UnClick(forced);
}

/// A finger that is down now meant what closes under it, not what lies behind.
void InputManager::UnClickAll() {
    UnClickAllBut(nullptr, true);
    if (engine::has<engine::EventSystem>()) engine::the<engine::EventSystem>().ignoreTouch();
}

bool InputManager::IsInUse() const {
    // With something clicked, the player still counts as active for a second after lifting the
    // finger: true at 0.4 s, false at 1.2 s.
    return engine::input().touched() || (_untouched < PauseBetweenTaps && !_clickables.empty());
}

bool InputManager::IsReading() const {
    return !engine::input().touched() && std::ranges::any_of(_clickables, [](const Ref<IClickable>& clicked) {
        const auto panel = clicked.as<IClickableHasParent>();
        return panel && !panel->ShouldGetParent();  // a closed one leaves its taps to the stall
    });
}

void InputManager::ForceClick(Ref<IClickable> clickable) {
    Select(clickable, true);
    // onUpdate counts this down from 4 to 0, and a tap within those frames is ignored.
    _forcedClicked = FramesAfterForcedClick;
}

// ---- Drags

void InputManager::OnDragStart(vec2 start) {
    if (_isRestricted || !_finishedSetup || !engine::has<engine::EventSystem>()) return;
    // A quick finger that began beside a button may be over it by now.
    const bool beganFree = engine::the<engine::EventSystem>().raycastAll(start).empty();
    // The drag is refused only if it began over the interface and is still over it.
    if (!beganFree && InputUtility::IsPointerOverUIObject()) return;
    _isDragging = true;
    // Each update works from this fixed start, so that rounding and the glide don't add up over
    // the drag.
    _dragStartCameraPosition = _cameraTarget->position();
    UnClickAll();
}

void InputManager::OnDragUpdate(vec2 start, vec2 current) {
    if (_isRestricted || !_finishedSetup || !_isDragging) return;
    // Subtracting makes the ground follow the finger: if the point under it goes from z 5 to z 3,
    // the vector is -2 and the target moves by +2.
    const vec3 place = _dragStartCameraPosition - GetDragVector(start, current);
    // The target slides along z alone; x is held at 0.
    _targetPositionClamped = {0, place.y, ClampZ(place.z)};
}

void InputManager::OnWheel(float notches) {
    if (_isRestricted || !_finishedSetup || _isDragging || _forcedMoves > 0 || InputUtility::IsPointerOverUIObject())
        return;
    // While it still rolls, a further notch counts from the goal and not from where the glide has
    // got to. Two quick notches from z 0 aim at 4, even if the target has only reached 0.5.
    const vec3 from = std::exchange(_isRolling, true) ? _targetPositionClamped : _cameraTarget->position();
    _targetPositionClamped = {0, from.y, ClampZ(from.z + notches * WayPerNotch)};
    UnClickAll();
}

vec3 InputManager::GetDragVector(vec2 dragPosStart, vec2 dragPosCurrent) const {
    const Ref<engine::Camera> camera = engine::mainCamera();
    if (!camera) return vec3(0);
    // Both rays start from where the camera is now, so its own glide since the drag began drops
    // out of the difference.
    return GetIntersectionPoint(camera->screenPointToRay(dragPosCurrent)) -
           GetIntersectionPoint(camera->screenPointToRay(dragPosStart));
}

vec3 InputManager::GetIntersectionPoint(const engine::Ray& ray) const {
    const float slope = glm::dot(_refPlaneXZ.normal, ray.direction);
    // The first part is smaller than the slope itself, so in effect only a slope of practically
    // zero counts as parallel. The ray's origin is returned then, which avoids dividing by zero.
    const float parallel = std::max(1e-6f * std::abs(slope), 8 * std::numeric_limits<float>::denorm_min());
    if (std::abs(slope) < parallel) return ray.origin;
    // Solves for the distance along the ray. With an upward normal and a plane distance of 0, a
    // ray from (0, 12, 0) along (0, -0.6, 0.8) gives -12 / -0.6 = 20 and meets the ground at z 16.
    return ray.at((-glm::dot(_refPlaneXZ.normal, ray.origin) - _refPlaneXZ.distance) / slope);
}

// ---- Camera

void InputManager::onUpdate() {
    if (_forcedClicked > 0) --_forcedClicked;
    _untouched = engine::input().touched() ? 0 : _untouched + engine::frameTime().unscaledDelta;
    if (engine::input().wentDown(engine::Key::Escape)) WorldMessenger::Publish(UIScope{}, BackKeyMessage{});
}

void InputManager::onLateUpdate() {
    // Without a drag, a roll or a forced move the goal may be stale, and following it would pull
    // the target back.
    if (!_finishedSetup || (!_isDragging && !_isRolling && _forcedMoves == 0)) return;
    const float part = engine::frameTime().unscaledDelta * CamFollowFactor();
    const vec3 place = _cameraTarget->position();
    // The clamp keeps a long frame from overshooting: a factor of 10 and a frame of 0.2 s give 2,
    // which becomes 1 and lands on the goal.
    _cameraTarget->setPosition(_isSmoothingEnabled ? glm::mix(place, _targetPositionClamped, std::clamp(part, 0.f, 1.f))
                                                   : _targetPositionClamped);
    if (glm::distance(_cameraTarget->position(), _targetPositionClamped) <= Arrived) _isRolling = false;
}

// If the limits cross, MinZ wins; std::clamp would be undefined there.
float InputManager::ClampZ(float z) const { return std::max(MinZ, std::min(z, MaxZ)); }

Task<> InputManager::ForceScrollToPosition(vec3 worldPosition, Token token, float verticalOffset, float delay) {
    // A thing at z 12 with an offset of 3 puts the goal at 9, before the limits apply.
    return MoveTo({0, worldPosition.y, ClampZ(worldPosition.z - verticalOffset)}, std::move(token), delay);
}

Task<> InputManager::ForceScrollToPosition(float offsetZ, Token token, float delay) {
    const vec3 place = _cameraTarget->position();
    return MoveTo({0, place.y, ClampZ(place.z + offsetZ)}, std::move(token), delay);
}

Task<> InputManager::MoveTo(vec3 goal, Token token, float delay) {
    // Lives through the delay as well, so that the target glides on over the last bit after it
    // counts as arrived.
    const ForcedMove moving(*this);
    _targetPositionClamped = goal;
    const auto isOver = [&] {
        // A goal that a drag or another move has replaced counts as over too; otherwise this would
        // wait for a place that the target no longer heads for.
        return _targetPositionClamped != goal || glm::distance(_cameraTarget->position(), goal) <= Arrived;
    };
    co_await engine::waitUntil(isOver, token);
    if (delay > 0) co_await engine::delay(delay, token);
}

void InputManager::SetupCamera(Ref<engine::BoxCollider> collider) {
    // The old entries are dropped without an UnClick.
    _clickables.clear();
    _confiner = collider;
    // Kept because SetUpInputBoundary overwrites the collider's depth. Starting from the full
    // depth each time keeps repeated screen changes from adding up.
    _confinerDepth = collider->size.z;
    _virtualCamera->confiner = Ref<engine::Confiner>(collider);
}

void InputManager::ToggleConfinder(bool value) {
    if (_confiner) _confiner->object().setActive(value);
}

void InputManager::SetUpInputBoundary(float correctSize, bool isEvent) {
    if (!_confiner) return;
    // A taller screen shows more of the stage and leaves less to scroll.
    const float usual = isEvent ? _defaultEventCameraOrthoSize : _defaultCameraOrthoSize;
    // The size is half the view's height, hence the 2, and the slanted view stretches it over the
    // ground. One unit above the usual size takes 2 / 0.7071, about 2.83, off the depth: 40
    // becomes 37.17. It never goes below 0.
    _confiner->size.z = std::max(_confinerDepth - (correctSize - usual) / SinusOf45Degrees * 2, 0.f);
    // Must be read after the new depth is set, since the limits come from it.
    const engine::Bounds bounds = _confiner->worldBounds();
    // The limits are for the target, while the camera hangs at an offset from it: an upper bound
    // of 20 and an offset of -8 allow the target up to 28.
    MaxZ = bounds.high.z - _virtualCamera->followOffset.z;
    MinZ = bounds.low.z - _virtualCamera->followOffset.z;
}

// What a wide screen shows beside the stage is left out: bubbles and panels must not grow with it.
float InputManager::CurrentWidthSize() const {
    // The inverse of the formula in CameraManager::FitScreen: a size of 10 on a screen twice as
    // high as LeastWidth gives back 10 units.
    return _virtualCamera->orthographicSize * 2 * engine::Screen::LeastWidth / float(engine::screen().height());
}

}  // namespace Runtime
