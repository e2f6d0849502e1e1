#pragma once
#include "engine/reflect/MathTypes.h"
#include "engine/scene/Object.h"
#include "engine/tween/Tween.h"

namespace engine {

/// What an authored tween changes. Scale and Opacity take their values as they are, Position and Rotation are
/// offsets from the place the object has anyhow. Opacity uses the first number.
ENUM(TweenKind, int32_t, Scale, Position, Rotation, Opacity)

/// A tween written in a template:
///     <TweenAnimation kind="Scale" from="0.9 0.9 0.9" to="1 1 1" duration="0.2" easing="OutBack"/>
class TweenAnimation : public Component {
public:
    Ref<Object> target;  ///< its own object unless set
    TweenKind kind = TweenKind::Scale;
    vec3 from{0};
    vec3 to{1};
    float duration = 0.3f;
    float delay = 0;
    Easing easing = Easing::OutQuad;
    int32_t loops = 1;  ///< 0: endless
    bool backAndForth = false;
    bool playOnEnable = true;
    Event<> onComplete;

    /// From the authored start; the first value shows at once.
    void restart();
    void pause();  ///< until the next restart, the value stays
    bool isPlaying() const { return tween_.isRunning(); }

    void onEnable() override;
    void onDisable() override;

    static void describe(Fields<TweenAnimation>& f);
    CALLS(TweenAnimation, restart, pause)

private:
    void show(const vec3& value);

    Tween tween_;
    vec3 offset_{0};  // what it has added to the position, or turned by
};

}  // namespace engine
