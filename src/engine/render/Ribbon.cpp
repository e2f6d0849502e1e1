/*
 * Turns rows of points into bands of triangles that face the camera. Line converts its fixed
 * points to world space at each draw. Trail records the object's world positions in advance() and
 * uses their ages as progress, so its newest end has `width` and its oldest nears `endWidth`.
 */
#include "engine/render/Ribbon.h"

#include "engine/camera/Camera.h"
#include "engine/draw/DrawList.h"
#include "engine/render/Drawing.h"

namespace engine {

COMPONENT(Line);
COMPONENT(Trail);

namespace {

constexpr float ShortestStep = 0.03f;  // between points of a trail

uint32_t colourAt(const Colour& from, const Colour& to, float part) {
    const auto mix = [part](float a, float b) { return a + (b - a) * part; };
    return packColour({mix(from.r, to.r), mix(from.g, to.g), mix(from.b, to.b), mix(from.a, to.a)});
}

}  // namespace

void Ribbon::drawThrough(Drawing& drawing, const std::vector<vec3>& points, const std::vector<float>& progress) const {
    const vec3 view = drawing.camera().forward();
    RibbonVertex before[2]{};
    for (size_t i = 0; i < points.size(); ++i) {
        // The direction runs from the previous point to the next, or to the only neighbour at an
        // end, so that adjoining segments share their corners.
        const vec3 way = points[std::min(i + 1, points.size() - 1)] - points[i > 0 ? i - 1 : 0];
        const vec3 across = glm::cross(way, view);
        const float length = glm::length(across);
        const float half = (width + (endWidth - width) * progress[i]) * widthFactor_ * 0.5f;
        // A piece seen end-on, or points that coincide, give no direction across; the band shrinks
        // to nothing there instead of dividing by zero.
        const vec3 side = length > 1e-6f ? across * (half / length) : vec3(0);
        const uint32_t shade = colourAt(colour, endColour, progress[i]);
        const RibbonVertex now[2] = {{points[i] - side, shade}, {points[i] + side, shade}};
        if (i > 0)
            for (const RibbonVertex& corner : {before[0], before[1], now[0], now[0], before[1], now[1]})
                drawing.ribbons().push_back(corner);
        before[0] = now[0];
        before[1] = now[1];
    }
}

void Line::draw(Drawing& drawing) {
    std::vector<vec3> world;
    std::vector<float> progress;
    for (const vec3& point : points) {
        world.push_back(object().toWorld(point));
        progress.push_back(points.size() > 1 ? float(progress.size()) / float(points.size() - 1) : 0);
    }
    drawThrough(drawing, world, progress);
}

void Trail::clear() {
    points_.clear();
    ages_.clear();
}

void Trail::onEnable() {
    Renderer::onEnable();
    // An object used again elsewhere would otherwise draw a band from its old place.
    clear();
}

void Trail::advance(float seconds) {
    for (float& age : ages_) age += seconds / std::max(time, 0.01f);
    // All ages grow alike and new points go to the back, so the expired ones are at the front.
    size_t old = 0;
    while (old < ages_.size() && ages_[old] >= 1) ++old;
    points_.erase(points_.begin(), points_.begin() + std::ptrdiff_t(old));
    ages_.erase(ages_.begin(), ages_.begin() + std::ptrdiff_t(old));
    const vec3 here = object().position();
    if (!points_.empty() && glm::distance(points_.back(), here) < ShortestStep) return;
    points_.push_back(here);
    ages_.push_back(0);
}

void Trail::draw(Drawing& drawing) { drawThrough(drawing, points_, ages_); }

}  // namespace engine
