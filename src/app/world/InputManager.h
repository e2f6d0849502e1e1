#pragma once
#include <deque>

#include "app/world/IClickable.h"
#include "engine/bus/Hub.h"
#include "engine/scene/Component.h"
#include "engine/task/Task.h"

namespace engine {
class BoxCollider;
class Gestures;
class VirtualCamera;
struct Ray;
}  // namespace engine

namespace Runtime {

/// Touches on the world: a drag scrolls the stage, a tap reaches what implements IClickable.
class InputManager : public engine::Component {
public:
    /// A plane of the world; drags are measured on the ground.
    struct Plane {
        engine::vec3 normal{0, 1, 0};
        float distance = 0;
    };

    void Initialize();
    void DeInitialize();

    /// Clicks a thing by itself, as a tap would, and swallows the tap that may have led to it.
    void ForceClick(engine::Ref<IClickable> clickable);
    void UnClickAll();
    /// The player has a finger on the screen, or used something that is still clicked a moment ago.
    bool IsInUse() const;
    bool IsReading() const;  ///< the panel of a stall is open, and no finger on the screen

    // A stage hands over the box that its camera stays in, then tells that it is built.
    void SetupCamera(engine::Ref<engine::BoxCollider> collider);
    void ToggleConfinder(bool value);
    void SetUpInputBoundary(float correctSize, bool isEvent);
    void FinishedSetUp() { _finishedSetup = true; }

    /// No drags, and a tap on nothing keeps what is clicked.
    void SetRestricted(bool value) { _isRestricted = value; }
    /// End when the camera has arrived or is sent elsewhere.
    engine::Task<> ForceScrollToPosition(engine::vec3 worldPosition, engine::Token token, float verticalOffset = 0,
                                         float delay = 0);
    engine::Task<> ForceScrollToPosition(float offsetZ, engine::Token token, float delay = 0);
    void SetTargetPosition(const engine::vec3& newPositionClamped) { _targetPositionClamped = newPositionClamped; }

    engine::vec3 GetIntersectionPoint(const engine::Ray& ray) const;
    /// The way on the ground between two points of the screen.
    engine::vec3 GetDragVector(engine::vec2 dragPosStart, engine::vec2 dragPosCurrent) const;

    float CamFollowFactor() const { return OverrideCamFollowFactor ? OVerrideCamFollowFactorValue : _camFollowFactor; }
    float CurrentWidthSize() const;  ///< how much of its width the stage shows, also while a fight is seen
    float DefaultWidthSize() const { return _defaultWidthSize; }
    /// Panels in the world multiply their size by it to look the same on every screen.
    float ScaleUIGameObjectFollowOrthoSizeFactor() const { return CurrentWidthSize() / _defaultWidthSize; }
    const Plane& ReferencePlane() const { return _refPlaneXZ; }
    const engine::Ref<engine::Gestures>& TouchInputController() const { return _touchInputController; }

    float MaxZ = 0;  ///< how far the camera's target may go
    float MinZ = 0;
    bool OverrideCamFollowFactor = false;
    float OVerrideCamFollowFactorValue = 0;

    void onUpdate() override;
    void onLateUpdate() override;

    static void describe(engine::Fields<InputManager>& f);

private:
    class ForcedMove;

    void OnTap(engine::vec2 position, bool isSecond);
    void OnDragStart(engine::vec2 start);
    void OnDragUpdate(engine::vec2 start, engine::vec2 current);
    void OnWheel(float notches);
    void Select(const engine::Ref<IClickable>& clickable, bool forced);
    void UnClickAllBut(const engine::Ref<IClickable>& clickable, bool forced);
    float ClampZ(float z) const;
    engine::Task<> MoveTo(engine::vec3 goal, engine::Token token, float delay);

    engine::Ref<engine::Object> _cameraTarget;
    engine::Ref<engine::VirtualCamera> _virtualCamera;
    engine::Ref<engine::Gestures> _touchInputController;
    float _defaultCameraOrthoSize = 8.888889f;  ///< for which the boxes of stages are laid out
    float _defaultEventCameraOrthoSize = 10.666667f;
    float _defaultWidthSize = 10;
    bool _isSmoothingEnabled = true;
    float _camFollowFactor = 15;
    Plane _refPlaneXZ;

    std::deque<engine::Ref<IClickable>> _clickables;  // clicked now, the oldest first
    engine::Ref<engine::BoxCollider> _confiner;
    float _confinerDepth = 0;  // as the stage made it
    bool _finishedSetup = false;
    bool _isRestricted = false;
    bool _isDragging = false;
    bool _isRolling = false;  // after a turn of the mouse's wheel
    int _forcedMoves = 0;
    engine::vec3 _dragStartCameraPosition{0};
    engine::vec3 _targetPositionClamped{0};
    float _untouched = 0;    // seconds since the last touch
    int _forcedClicked = 0;  // frames in which a tap is still the one that led to a forced click
    struct {
        int tap = 0, dragStart = 0, dragUpdate = 0, dragStop = 0, wheel = 0;
    } _listeners;
    engine::Subscriptions _subscriptions;
};

}  // namespace Runtime
