/*
 * Places two kinds of hand and hides them again, one on the interface and one that pulses in the
 * world.
 */
#include "tutorial/hands/PlacedHands.h"

#include "engine/tween/ObjectTweens.h"
#include "engine/ui/Rect.h"

namespace Runtime {

using engine::vec3;

COMPONENT(TutorialUIHand);
COMPONENT(TutorialWorldHand);

void TutorialUIHand::SetAnchorPos3D(vec3 point, bool isUp) {
    // Only allows the hand to show; the caller still has to call SetActive(true). After
    // DisableHand that has no effect until the hand is placed again.
    _isPlaying = true;
    SetupHandDirection(isUp);
    get<engine::Rect>()->setAnchoredPos(point);
    object().setLocalScale(1);
}

void TutorialUIHand::SetupHandDirection(bool isUp) {
    object().setLocalRotation(glm::angleAxis(glm::radians(isUp ? 0.f : 100.f), vec3(0, 0, 1)));
}

void TutorialUIHand::DisableHand() {
    SetActive(false);
    _isPlaying = false;
}

void TutorialWorldHand::PointToTarget(vec3 target, float offsetX, float offsetZ) {
    _animation.kill();
    object().setPosition(target + vec3(offsetX, 0, offsetZ));
    // Flattens the local depth to 0 and keeps x and y.
    object().setLocalPosition(object().localPosition() * vec3(1, 1, 0));
    object().setLocalScale(0.4f);
    // Swings between 0.4 and 0.5. The former tween was killed above, so two never pull at the
    // scale.
    _animation = engine::tweenScale(&object(), 0.5f, 0.5f).backAndForth();
}

void TutorialWorldHand::DisableHand() {
    _animation.kill();
    SetActive(false);
}

}  // namespace Runtime
