#pragma once
#include <vector>

#include "engine/ui/Rect.h"

namespace Runtime {

/// Cells that pass through a view without end, to the left or downwards: what leaves it comes round again, however long
/// the step. The cells hang by their left or lower edge from that edge of the view, and must outnumber those in view.
class EndlessStrip {
public:
    /// Cell 0 begins at the edge.
    void Reset(std::vector<engine::Ref<engine::Rect>> cells, engine::Axis axis, float pitch, float viewLength);
    void Move(float distance);
    /// Moves, but not beyond where this cell is in the middle of the view. True when it is there.
    bool MoveUpTo(size_t cell, float distance);

private:
    float Wrapped(float distance) const;

    std::vector<engine::Ref<engine::Rect>> _cells;
    engine::Axis _axis = engine::Axis::Horizontal;
    float _pitch = 1, _viewLength = 0, _moved = 0;
};

}  // namespace Runtime
