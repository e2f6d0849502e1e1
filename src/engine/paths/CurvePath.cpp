/*
 * Samples a smooth curve through the points into a world-space polyline with running distances,
 * and answers queries from that line. samples() builds it on demand and keeps it until the
 * object's place version changes. Lookups first bring a distance into the line with within(),
 * which also refreshes the samples, and then call pieceAt(), which reads samples_ as it stands;
 * that order must hold.
 */
#include "engine/paths/CurvePath.h"

#include <algorithm>
#include <cmath>

namespace engine {

COMPONENT(CurvePath);

namespace {

constexpr int SamplesPerPiece = 24;

}  // namespace

quat lookAlong(const vec3& direction, const vec3& up) {
    if (glm::dot(direction, direction) < 1e-12f) return NoRotation;
    const vec3 forward = glm::normalize(direction);
    vec3 right = glm::cross(up, forward);
    // With direction and up in parallel the cross product vanishes; the z axis then takes the
    // place of up.
    if (glm::dot(right, right) < 1e-8f) right = glm::cross(vec3(0, 0, 1), forward);
    right = glm::normalize(right);
    return glm::quat_cast(glm::mat3(right, glm::cross(forward, right), forward));
}

const std::vector<CurvePath::Sample>& CurvePath::samples() const {
    const uint32_t version = object().placeVersion();
    if (!samples_.empty() && version_ == version) return samples_;
    version_ = version;
    samples_.assign(1, {object().toWorld(points.empty() ? vec3(0) : points.front()), 0});
    const int count = int(points.size());
    // Neighbours beyond the ends wrap round on a closed path; on an open one the end point counts
    // twice.
    const auto at = [&](int index) {
        return points[size_t(closed ? (index + count) % count : std::clamp(index, 0, count - 1))];
    };
    for (int i = 0; i < (closed ? count : count - 1); ++i) {
        // Each piece is a Bezier curve whose handles make the line run smoothly through its points.
        const vec3 a = at(i), d = at(i + 1);
        // A sixth of the way between a point's two neighbours gives equal and opposite handles
        // there: with points at 0, 6 and 12, the handles around 6 lie at 4 and 8.
        const vec3 b = a + (d - at(i - 1)) / 6.f, c = d - (at(i + 2) - a) / 6.f;
        for (int sample = 1; sample <= SamplesPerPiece; ++sample) {
            const float t = float(sample) / SamplesPerPiece, r = 1 - t;
            const vec3 point =
                object().toWorld(a * (r * r * r) + b * (3 * r * r * t) + c * (3 * r * t * t) + d * (t * t * t));
            const Sample& last = samples_.back();
            samples_.push_back({point, last.distance + glm::distance(last.point, point)});
        }
    }
    // Lookups need a piece with two ends, even on a path without length.
    if (samples_.size() == 1) samples_.push_back(samples_.front());
    return samples_;
}

float CurvePath::length() const { return samples().back().distance; }

float CurvePath::withoutRounds(float distance, PathEnd end) const {
    // Two lengths are whole rounds for Loop and Reverse alike: at length 10, 47 becomes 7.
    return end == PathEnd::Stop || length() <= 0 ? distance : std::fmod(distance, 2 * length());  // there and back
}

float CurvePath::within(float distance, PathEnd end) const {
    const float whole = length();
    if (whole <= 0) return 0;
    if (end == PathEnd::Stop) return std::clamp(distance, 0.f, whole);
    const float turn = end == PathEnd::Loop ? whole : whole * 2;
    // floor brings negative distances in as well: at length 10, -2 becomes 8 on a loop. With
    // Reverse, 13 becomes 7 on the way back.
    distance -= turn * std::floor(distance / turn);
    return distance > whole ? turn - distance : distance;
}

size_t CurvePath::pieceAt(float distance) const {
    // Leaving out the first and last sample keeps the result between 1 and the last index, so the
    // sample before it exists and the very end falls into the last piece.
    const auto next = std::upper_bound(samples_.begin() + 1, samples_.end() - 1, distance,
                                       [](float d, const Sample& sample) { return d < sample.distance; });
    return size_t(next - samples_.begin());
}

vec3 CurvePath::pointAt(float distance, PathEnd end) const {
    distance = within(distance, end);
    const size_t piece = pieceAt(distance);
    const Sample &from = samples_[piece - 1], &to = samples_[piece];
    const float span = to.distance - from.distance;
    return span > 0 ? glm::mix(from.point, to.point, (distance - from.distance) / span) : to.point;
}

vec3 CurvePath::directionAt(float distance, PathEnd end) const {
    const size_t piece = pieceAt(within(distance, end));
    const vec3 way = samples_[piece].point - samples_[piece - 1].point;
    if (glm::dot(way, way) <= 0) return object().forward();
    // Odd rounds run backwards: at length 10, 13 lies in round 1. A piece that got here is longer
    // than zero, and so is the whole path.
    const bool isOnWayBack = end == PathEnd::Reverse && int(std::floor(distance / length())) % 2 != 0;
    return glm::normalize(isOnWayBack ? -way : way);
}

quat CurvePath::rotationAt(float distance, PathEnd end) const { return lookAlong(directionAt(distance, end)); }

float CurvePath::nearestDistance(const vec3& position) const {
    float nearest = 0, least = std::numeric_limits<float>::max();
    const auto& line = samples();
    for (size_t i = 1; i < line.size(); ++i) {
        const vec3 way = line[i].point - line[i - 1].point;
        const float square = glm::dot(way, way);
        const float part =
            square > 0 ? std::clamp(glm::dot(position - line[i - 1].point, way) / square, 0.f, 1.f) : 0.f;
        const vec3 gap = line[i - 1].point + way * part - position;
        if (glm::dot(gap, gap) >= least) continue;
        least = glm::dot(gap, gap);
        nearest = glm::mix(line[i - 1].distance, line[i].distance, part);
    }
    return nearest;
}

// Stop, since Loop would turn the far end of the path into its start.
vec3 CurvePath::nearestPoint(const vec3& position) const { return pointAt(nearestDistance(position), PathEnd::Stop); }

}  // namespace engine
