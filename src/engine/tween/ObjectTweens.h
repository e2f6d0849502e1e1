#pragma once
// The usual tweens of scene objects. Each takes a Ref<Object> or an Object*.
#include "engine/scene/Fadeable.h"
#include "engine/scene/Object.h"
#include "engine/tween/Tween.h"

namespace engine {

Tween tweenPosition(const Ref<Object>& object, vec3 to, float seconds);
Tween tweenLocalPosition(const Ref<Object>& object, vec3 to, float seconds);
Tween tweenLocalAxis(const Ref<Object>& object, int axis, float to, float seconds);  ///< 0, 1, 2 for x, y, z
Tween tweenScale(const Ref<Object>& object, vec3 to, float seconds);
Tween tweenScale(const Ref<Object>& object, float to, float seconds);
Tween tweenRotation(const Ref<Object>& object, quat to, float seconds);
Tween tweenLocalRotation(const Ref<Object>& object, quat to, float seconds);
/// Turns it to look along a direction of the world.
Tween tweenLookAlong(const Ref<Object>& object, vec3 direction, float seconds);
/// Moves it along a smooth line through the points (Catmull-Rom), at an even speed.
Tween tweenAlong(const Ref<Object>& object, std::vector<vec3> points, float seconds, int samplesPerPart = 10);

/// Out by a vector and back. Overlapping ones add up and leave the value as it was.
Tween punchScale(const Ref<Object>& object, vec3 by, float seconds);
Tween punchLocalPosition(const Ref<Object>& object, vec3 by, float seconds);

/// Pictures, texts, groups, models: whatever has an opacity.
Tween tweenAlpha(const Ref<Fadeable>& thing, float to, float seconds);

}  // namespace engine
