#pragma once
#include "engine/scene/Component.h"

namespace Runtime {

/// Beside a camera: shows the same part of the world on every screen and more on wider ones, with its parent's origin,
/// where the fighters stand, at the same part of the height.
class FightCamera : public engine::Component {
public:
    float width = 6;
    float groundLine = 0.5f;  ///< from the top

    float SeenWidth() const;

    void onEnable() override { Aim(); }
    void onUpdate() override { Aim(); }

    FIELDS(FightCamera, width, groundLine)

private:
    void Aim();
};

}  // namespace Runtime
