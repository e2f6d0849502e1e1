#pragma once
#include "engine/ui/Graphic.h"

namespace engine {

/// A dark sheet over the screen with holes in it, where the active ones of its hole rectangles lie. Code may move,
/// size, turn and scale them at any time. A hole takes touches only by a graphic of its own.
class HoleMask : public Graphic {
public:
    std::vector<Ref<Rect>> holes;
    float radius = 28;  ///< of the holes' corners

    HoleMask();
    void paint(DrawList& list) override;
    void onLateUpdate() override;

    FIELDS_AND_BASE(HoleMask, Graphic, holes, radius)

private:
    struct Hole {
        Place2D place;  // from the hole's pixels to the mask's
        vec2 low{0}, high{0};
        vec2 middle() const { return place((low + high) * 0.5f); }
        friend bool operator==(const Hole&, const Hole&) = default;
    };

    std::vector<Hole> openHoles() const;
    void cover(DrawList& list, vec2 low, vec2 high, std::vector<Hole> inside) const;

    std::vector<Hole> shown_;
};

}  // namespace engine
