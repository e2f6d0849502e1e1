#pragma once
#include "engine/scene/Component.h"

namespace Runtime {

/// Beside a camera: keeps its parent's origin, where the fighters stand, clear of a window's panels. They have the same
/// size on every screen; a larger one shows more around them.
class FightCamera : public engine::Component {
public:
    float width = 6;
    float groundLine = 0.5f;  ///< from the top of the least screen, as a part of its height
    float extraAbove = 0.5f;  ///< the part of a taller screen's further room that goes above that line

    float SeenWidth() const;

    void onEnable() override { Aim(); }
    void onUpdate() override { Aim(); }

    FIELDS(FightCamera, width, groundLine, extraAbove)

private:
    void Aim();
};

}  // namespace Runtime
