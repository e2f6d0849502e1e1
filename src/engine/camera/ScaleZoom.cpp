#include "engine/camera/Camera.h"

namespace engine {

/// Lets clips zoom, which only move, turn and scale: a camera of twice the scale sees twice as much.
class ScaleZoom : public Component {
public:
    void onStart() override { size_ = get<Camera>()->orthographicSize; }
    void onLateUpdate() override { get<Camera>()->orthographicSize = size_ * object().localScale().y; }

    FIELDS(ScaleZoom)

private:
    float size_ = 0;
};
COMPONENT(ScaleZoom);

}  // namespace engine
