/*
 * Turns the walkable ground into a grid of weighted cells and finds cheap ways over it. rescan()
 * sets the weights and then splits the free cells into connected areas, so it must run again when
 * obstacles change. find() moves blocked ends to free cells of one area and takes the straight
 * line over open ground; otherwise an A* search leaves turning points in way_, which are
 * straightened, rounded and turned into world points. Searches share their buffers, so one must
 * end before the next begins.
 */
#include "engine/paths/PathFinder.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/paths/WalkGrid.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scene/Scene.h"

namespace engine {

COMPONENT(WalkGrid);

namespace {

constexpr uint8_t Free = 4;        // the weight of open ground
constexpr uint8_t Beside = 12;     // and right beside an obstacle
constexpr uint32_t Straight = 10;  // a step to the side ...
constexpr uint32_t Diagonal = 14;  // ... and one across, in tenths of a cell
constexpr float BodyRadius = 0.15f;
constexpr float CornerCut = 0.3f;  // how long before a corner the turn begins, in world units
constexpr float Blocked = std::numeric_limits<float>::infinity();

vec2 flat(const vec3& point) { return {point.x, point.z}; }

}  // namespace

// The grid

void PathFinder::rescan() {
    width_ = height_ = 0;
    if (const auto grid = scene().find<WalkGrid>()) read(*grid);
}

void PathFinder::read(const WalkGrid& grid) {
    // At least one cell each way, as a width of 0 stands for no grid. The default 14 by 30 units
    // at 0.25 give 56 by 120 cells.
    width_ = std::max(1, int(std::lround(grid.size.x / grid.cell)));
    height_ = std::max(1, int(std::lround(grid.size.y / grid.cell)));
    const Object& object = grid.object();
    const vec3 corner(-grid.size.x / 2, 0, -grid.size.y / 2);
    // One step in x or z of grid space is one cell, while y keeps world units. The origin is the
    // corner, so the whole part of a place is its cell.
    toWorld_ = mat4(vec4(object.right() * grid.cell, 0), vec4(object.up(), 0), vec4(object.forward() * grid.cell, 0),
                    vec4(object.position() + object.rotation() * corner, 1));
    toGrid_ = glm::inverse(toWorld_);

    const size_t cells = size_t(width_) * size_t(height_);
    weight_.assign(cells, Free);
    nodes_.assign(cells, {});
    // Fresh nodes carry search 0 and search() counts up before use, so none passes for visited.
    searches_ = 0;
    const int obstacles = layerNamed("Obstacle");
    for (const Ref<BoxCollider>& box : scene().findAll<BoxCollider>())
        if (box->isRunning() && box->object().layer() == obstacles) block(grid, *box);
    markAreas();
}

void PathFinder::block(const WalkGrid& grid, const BoxCollider& box) {
    const Bounds bounds = box.worldBounds();
    // Distances are taken at this height, so that the gap across the ground counts, not how high
    // the box stands.
    const float height = bounds.centre().y;
    vec2 low(1e9f), high(-1e9f);  // the cells it can touch
    for (const float x : {bounds.low.x - grid.clearance, bounds.high.x + grid.clearance})
        for (const float z : {bounds.low.z - grid.clearance, bounds.high.z + grid.clearance}) {
            const vec2 corner = flat(vec3(toGrid_ * vec4(x, height, z, 1)));
            low = glm::min(low, corner);
            high = glm::max(high, corner);
        }
    for (int y = std::max(0, int(low.y)); y < std::min(height_, int(high.y) + 1); ++y) {
        for (int x = std::max(0, int(low.x)); x < std::min(width_, int(high.x) + 1); ++x) {
            uint8_t& weight = weight_[size_t(y * width_ + x)];
            vec3 place = vec3(toWorld_ * vec4(float(x) + 0.5f, 0, float(y) + 0.5f, 1));
            place.y = height;
            const float distance = box.distanceTo(place);
            if (distance >= grid.clearance || weight == 0) continue;
            const float closeness = 1 - distance / grid.clearance;
            // Weight rises from 4 at the clearance to 12 at contact: at a clearance of 0.45, a
            // distance of 0.225 gives 8. Cells nearer than a body's radius are blocked, and where
            // boxes overlap the heavier weight stays.
            const auto own = uint8_t(std::lround(glm::mix(float(Free), float(Beside), closeness)));
            weight = distance < BodyRadius ? 0 : std::max(weight, own);
        }
    }
}

// Flood fill: each free cell without a number starts a new area, and the free cells connected to
// it take the same number. 0 stays for blocked cells.
void PathFinder::markAreas() {
    area_.assign(weight_.size(), 0);
    int16_t areas = 0;
    std::vector<int> edge;
    for (int first = 0; first < int(weight_.size()); ++first) {
        if (weight_[size_t(first)] == 0 || area_[size_t(first)] != 0) continue;
        area_[size_t(first)] = ++areas;
        edge.assign(1, first);
        while (!edge.empty()) {
            const int cell = edge.back(), x = cell % width_;
            edge.pop_back();
            // Sideways neighbours are enough, since the search steps diagonally only where both
            // sides are free. The range check below catches places above and below the grid.
            const int beside[] = {x > 0 ? cell - 1 : -1, x + 1 < width_ ? cell + 1 : -1, cell - width_, cell + width_};
            for (const int next : beside) {
                if (next < 0 || next >= int(weight_.size()) || weight_[size_t(next)] == 0 || area_[size_t(next)] != 0)
                    continue;
                area_[size_t(next)] = areas;
                edge.push_back(next);
            }
        }
    }
}

int PathFinder::cellAt(vec2 place) const {
    const int x = int(std::floor(place.x)), y = int(std::floor(place.y));
    return x < 0 || y < 0 || x >= width_ || y >= height_ ? -1 : y * width_ + x;
}

bool PathFinder::isWalkable(const vec3& place) const {
    if (width_ == 0) return true;
    const int cell = cellAt(flat(vec3(toGrid_ * vec4(place, 1))));
    return cell >= 0 && weight_[size_t(cell)] != 0;
}

/// The nearest free cell, of one area unless that is 0; none when there is none.
int PathFinder::nearestFree(vec2 place, int area) const {
    const auto fits = [&](int cell) {
        return weight_[size_t(cell)] != 0 && (area == 0 || area_[size_t(cell)] == area);
    };
    const int own = cellAt(place);
    if (own >= 0 && fits(own)) return own;
    const int middleX = std::clamp(int(std::floor(place.x)), 0, width_ - 1);
    const int middleY = std::clamp(int(std::floor(place.y)), 0, height_ - 1);
    int nearest = -1;
    float least = Blocked;
    const vec2 middle(float(middleX) + 0.5f, float(middleY) + 0.5f);
    const float aside = glm::distance(place, middle);
    // Cells in a ring lie at least ring steps from the middle, so at least ring - aside from the
    // place. Once that exceeds the best distance, wider rings can't win.
    for (int ring = 0; ring <= std::max(width_, height_) && float(ring) - aside <= least; ++ring) {
        for (int y = std::max(0, middleY - ring); y <= std::min(height_ - 1, middleY + ring); ++y) {
            const bool whole = std::abs(y - middleY) == ring;
            // The top and bottom rows are walked in full, the others only at their two ends. Ring
            // 0 needs a step of 1, or the loop would stand still.
            for (int x = middleX - ring; x <= middleX + ring; x += whole || ring == 0 ? 1 : 2 * ring) {
                if (x < 0 || x >= width_ || !fits(y * width_ + x)) continue;
                const float distance = glm::distance(centreOf(y * width_ + x), place);
                if (distance >= least) continue;
                least = distance;
                nearest = y * width_ + x;
            }
        }
    }
    return nearest;
}

/// Free cells near both ends with a way between them.
std::pair<int, int> PathFinder::chooseEnds(vec2 start, vec2 end) const {
    const int from = nearestFree(start, 0), to = nearestFree(end, 0);
    // Without a free cell both are -1, and the first test keeps that from being used as an index.
    if (from < 0 || area_[size_t(from)] == area_[size_t(to)]) return {from, to};
    // The ends lie in separate areas, so one must move into the other's. The smaller total shift
    // wins: with 0 + 3 against 1 + 0, the start moves.
    const int otherTo = nearestFree(end, area_[size_t(from)]), otherFrom = nearestFree(start, area_[size_t(to)]);
    const auto gap = [this](int cell, vec2 place) { return glm::distance(centreOf(cell), place); };
    if (gap(from, start) + gap(otherTo, end) <= gap(otherFrom, start) + gap(to, end)) return {from, otherTo};
    return {otherFrom, to};
}

// The search

void PathFinder::findPath(const vec3& start, const vec3& end, const std::function<void(const FoundPath&)>& callback) {
    callback(find(start, end));
}

FoundPath PathFinder::find(const vec3& start, const vec3& end) {
    if (width_ == 0) return {PathState::Complete, {end}};
    const vec2 from = flat(vec3(toGrid_ * vec4(start, 1))), to = flat(vec3(toGrid_ * vec4(end, 1)));
    const auto [first, last] = chooseEnds(from, to);
    if (first < 0) return {PathState::Error, {}};
    const bool startsFree = first == cellAt(from), endsFree = last == cellAt(to);
    const vec2 realStart = startsFree ? from : centreOf(first), realEnd = endsFree ? to : centreOf(last);

    // Over free ground lineCost() is length × 40, from weight 4 and 10 a step. A heavier sample
    // raises it and a blocked one makes it infinite; the factor 1.001 allows for rounding.
    way_.assign({realStart, realEnd});
    // Over open ground the straight way is the best one, and the usual case.
    if (lineCost(realStart, realEnd) > glm::distance(realStart, realEnd) * float(Free * Straight) * 1.001f) {
        if (!search(first, last)) return {PathState::Error, {}};
        way_.front() = realStart;
        way_.back() = realEnd;
        straighten();
        roundCorners();
    }
    FoundPath found{PathState::Complete, {}};
    found.points.reserve(way_.size() + 1);
    // The actor already stands on a free start; a moved start is kept as the first point to walk
    // to.
    for (size_t i = startsFree ? 1 : 0; i < way_.size(); ++i)
        found.points.push_back(vec3(toWorld_ * vec4(way_[i].x, 0, way_[i].y, 1)));
    return found;
}

/// Leaves the turning points of the cheapest way in way_.
bool PathFinder::search(int from, int to) {
    ++searches_;
    const int goalX = to % width_, goalY = to / width_;
    // The least the rest can cost, over open ground: 3 across and 1 up give 4 × (30 + 4) = 136,
    // the price of two straight steps and a diagonal. As it never exceeds the real cost, the goal
    // is final once taken from the heap.
    const auto estimate = [&](int x, int y) {
        const uint32_t dx = uint32_t(std::abs(x - goalX)), dy = uint32_t(std::abs(y - goalY));
        return Free * (Straight * std::max(dx, dy) + (Diagonal - Straight) * std::min(dx, dy));
    };
    open_.clear();
    const auto reach = [&](int cell, int before, uint32_t cost, int x, int y) {
        Node& node = nodes_[size_t(cell)];
        // Entries from earlier searches count as unseen; within this one only a cheaper way
        // replaces the old.
        if (node.search == searches_ && (node.done || node.cost <= cost)) return;
        node = {cost, before, searches_, false};
        open_.push_back({cost + estimate(x, y), cell});
        std::push_heap(open_.begin(), open_.end());
    };
    reach(from, -1, 0, from % width_, from / width_);
    while (!open_.empty()) {
        std::pop_heap(open_.begin(), open_.end());
        const int cell = open_.back().cell;
        open_.pop_back();
        Node& node = nodes_[size_t(cell)];
        // A cell is pushed again when a cheaper way turns up, so its older entries can still come
        // out later and are skipped.
        if (node.done) continue;
        node.done = true;
        if (cell == to) break;
        const int x = cell % width_, y = cell / width_;
        const uint32_t own = weight_[size_t(cell)], cost = node.cost;
        const auto weightAt = [&](int dx, int dy) -> uint32_t {
            if (x + dx < 0 || x + dx >= width_ || y + dy < 0 || y + dy >= height_) return 0;
            return weight_[size_t(cell + dy * width_ + dx)];
        };
        const auto step = [&](int dx, int dy, uint32_t weight, uint32_t length) {
            // Half of each step lies in either cell, so their weights are averaged: straight from
            // 4 to 12 costs 16 × 10 / 2 = 80.
            if (weight != 0) reach(cell + dy * width_ + dx, cell, cost + (own + weight) * length / 2, x + dx, y + dy);
        };
        const uint32_t left = weightAt(-1, 0), right = weightAt(1, 0), down = weightAt(0, -1), up = weightAt(0, 1);
        step(-1, 0, left, Straight);
        step(1, 0, right, Straight);
        step(0, -1, down, Straight);
        step(0, 1, up, Straight);
        // Nobody squeezes diagonally past a corner.
        if (left && down) step(-1, -1, weightAt(-1, -1), Diagonal);
        if (right && down) step(1, -1, weightAt(1, -1), Diagonal);
        if (left && up) step(-1, 1, weightAt(-1, 1), Diagonal);
        if (right && up) step(1, 1, weightAt(1, 1), Diagonal);
    }
    if (nodes_[size_t(to)].search != searches_ || !nodes_[size_t(to)].done) return false;
    way_.clear();
    int direction = 0;
    for (int cell = to; cell >= 0; cell = nodes_[size_t(cell)].before) {
        const int before = nodes_[size_t(cell)].before;
        if (cell == to || before < 0 || before - cell != direction) way_.push_back(centreOf(cell));
        direction = before - cell;
    }
    // Start and goal share a cell; find() overwrites both front and back, so there must be two
    // entries.
    if (way_.size() == 1) way_.push_back(way_.front());
    std::reverse(way_.begin(), way_.end());
    return true;
}

// The way-points

/// What a straight walk costs, in the measure of the search.
float PathFinder::lineCost(vec2 from, vec2 to) const {
    const float length = glm::distance(from, to);
    // At least two samples for each cell of length, each in the middle of its stretch; their mean
    // weight sets the cost.
    const int samples = std::max(1, int(std::ceil(length * 2)));
    const vec2 step = (to - from) / float(samples);
    vec2 place = from + step * 0.5f;
    uint32_t weights = 0;
    for (int i = 0; i < samples; ++i, place += step) {
        const int cell = cellAt(place);
        if (cell < 0 || weight_[size_t(cell)] == 0) return Blocked;
        weights += weight_[size_t(cell)];
    }
    return length * float(weights * Straight) / float(samples);
}

/// Leaves out turning points where the straight way is no worse; beside obstacles that keeps a little distance.
void PathFinder::straighten() {
    // From each kept point it jumps to the farthest one tried whose direct line costs at most 1%
    // more than the way through the points between. A miss doesn't end the look-ahead, as a later
    // point may fit again; four do.
    next_.assign(1, way_.front());
    size_t at = 0;
    while (at + 1 < way_.size()) {
        size_t farthest = at + 1;
        float along = lineCost(way_[at], way_[at + 1]);
        for (size_t to = at + 2, misses = 0; to < way_.size() && misses < 4; ++to) {
            along += lineCost(way_[to - 1], way_[to]);
            if (lineCost(way_[at], way_[to]) <= along * 1.01f)
                farthest = to;
            else
                ++misses;
        }
        next_.push_back(way_[at = farthest]);
    }
    way_.swap(next_);
}

void PathFinder::roundCorners() {
    // World units to cells: 0.3 at a cell of 0.25 is 1.2 cells.
    const float cut = CornerCut / glm::length(vec3(toWorld_[0]));
    next_.assign(1, way_.front());
    for (size_t i = 1; i + 1 < way_.size(); ++i) {
        const vec2 corner = way_[i], back = way_[i - 1] - corner, on = way_[i + 1] - corner;
        // At 0.4 of the shorter side, the cuts of two neighbouring corners can't meet on the
        // stretch between them.
        const float room = 0.4f * std::min(glm::length(back), glm::length(on));
        // Straight on gives -1 times both lengths, so turns under about 18 degrees stay as they
        // are.
        const bool sharp = glm::dot(back, on) > -0.95f * glm::length(back) * glm::length(on);
        const vec2 before = corner + glm::normalize(back) * std::min(cut, room);
        const vec2 after = corner + glm::normalize(on) * std::min(cut, room);
        if (!sharp || room < 0.5f || lineCost(before, after) == Blocked) {
            next_.push_back(corner);
            continue;
        }
        next_.push_back(before);
        // The middle of a quadratic curve with the corner as its handle: from (0, 0) round (1, 0)
        // to (1, 1) it is (0.75, 0.25).
        next_.push_back((before + corner * 2.f + after) * 0.25f);
        next_.push_back(after);
    }
    next_.push_back(way_.back());
    way_.swap(next_);
}

}  // namespace engine
