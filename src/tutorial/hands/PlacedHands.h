// Hands that code puts somewhere, outside the overlay of lessons.
#pragma once
#include "engine/scene/Object.h"
#include "engine/tween/Tween.h"

namespace Runtime {

/// Stands on a rectangle of the interface.
class TutorialUIHand : public engine::Component {
public:
    void SetAnchorPos3D(engine::vec3 point, bool isUp = true);
    void ShowDragHand(engine::vec2 startPosition, bool isUp = true) { SetAnchorPos3D({startPosition, 0}, isUp); }
    void SetupHandDirection(bool isUp);
    void SetActive(bool value) { object().setActive(value && _isPlaying); }  ///< only once it was placed
    void DisableHand();

    FIELDS(TutorialUIHand)

private:
    bool _isPlaying = false;
};

/// Pulses over a spot of the world.
class TutorialWorldHand : public engine::Component {
public:
    void PointToTarget(engine::vec3 target, float offsetX, float offsetZ);
    void SetActive(bool value) { object().setActive(value); }
    void DisableHand();

    FIELDS(TutorialWorldHand)

private:
    engine::Tween _animation;
};

}  // namespace Runtime
