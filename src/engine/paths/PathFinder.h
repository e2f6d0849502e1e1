#pragma once
#include <functional>
#include <vector>

#include "engine/base/Math.h"
#include "engine/reflect/Enum.h"

namespace engine {

class BoxCollider;
class WalkGrid;

ENUM(PathState, int32_t, Complete, Partial, Error)

struct FoundPath {
    PathState state = PathState::Error;
    std::vector<vec3> points;  ///< on the ground, without the start
};

/// Finds ways over the walkable ground of the stage. Actors stand at machines and counters, so a start or an end that
/// is blocked moves to the nearest free place from which there is a way.
class PathFinder {
public:
    /// Reads the walkable grid that is now in the scene. Without one every way is straight.
    void rescan();
    /// The callback runs inside the call: a later answer could reach an actor that has become another one.
    void findPath(const vec3& start, const vec3& end, const std::function<void(const FoundPath&)>& callback);
    FoundPath find(const vec3& start, const vec3& end);
    bool isWalkable(const vec3& place) const;

private:
    struct Node {
        uint32_t cost = 0;
        int32_t before = -1;
        uint32_t search = 0;  // in which it was seen last; saves wiping all nodes each time
        bool done = false;
    };
    struct Open {
        uint32_t total;
        int32_t cell;
        bool operator<(const Open& other) const { return total > other.total; }
    };

    void read(const WalkGrid& grid);
    void block(const WalkGrid& grid, const BoxCollider& box);
    void markAreas();
    int cellAt(vec2 place) const;
    vec2 centreOf(int cell) const { return vec2(float(cell % width_) + 0.5f, float(cell / width_) + 0.5f); }
    int nearestFree(vec2 place, int area) const;
    std::pair<int, int> chooseEnds(vec2 start, vec2 end) const;
    bool search(int from, int to);
    float lineCost(vec2 from, vec2 to) const;
    void straighten();
    void roundCorners();

    // Everything below counts in cells, from the grid's lower left corner.
    mat4 toWorld_{1};
    mat4 toGrid_{1};
    int width_ = 0;
    int height_ = 0;
    std::vector<uint8_t> weight_;  // 0: blocked, Free: open ground, more beside obstacles
    std::vector<int16_t> area_;    // cells of one area can all be reached from each other
    std::vector<Node> nodes_;
    std::vector<Open> open_;
    std::vector<vec2> way_, next_;
    uint32_t searches_ = 0;
};

}  // namespace engine
