/*
 * Moves a ring of cells past a view. A single offset, kept within the ring's length, holds the
 * position, and Move places all the cells from it anew.
 */
#include "ui/lists/EndlessStrip.h"

#include <cmath>

namespace Runtime {

void EndlessStrip::Reset(std::vector<engine::Ref<engine::Rect>> cells, engine::Axis axis, float pitch,
                         float viewLength) {
    _cells = std::move(cells);
    _axis = axis;
    _pitch = pitch;
    _viewLength = viewLength;
    _moved = 0;
    Move(0);
}

void EndlessStrip::Move(float distance) {
    _moved = Wrapped(_moved + distance);
    for (size_t i = 0; i < _cells.size(); ++i) {
        engine::vec2 place(0);
        // The pitch added before wrapping and taken off after it lets a cell leave fully before it
        // comes round: with 4 cells of 100 and 30 moved, cell 0 stands at -30.
        place[int(_axis)] = Wrapped(float(i + 1) * _pitch - _moved) - _pitch;
        _cells[i]->setAnchoredPos(place);
    }
}

bool EndlessStrip::MoveUpTo(size_t cell, float distance) {
    // The way ahead, never back: with 4 cells of 100 and a view of 300, cell 0 at the edge is 100
    // short of the middle, but gets there by moving 300.
    const float left = Wrapped(float(cell) * _pitch - (_viewLength - _pitch) / 2 - _moved);
    Move(std::min(distance, left));
    return left <= distance;
}

float EndlessStrip::Wrapped(float distance) const {
    const float length = _pitch * float(_cells.size());
    return distance - length * std::floor(distance / length);
}

}  // namespace Runtime
