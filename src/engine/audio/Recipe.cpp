/*
 * Reads the slides that a layer's values follow, tells their value at a given time, and works out
 * when a note has faded. Reading a whole recipe is left to RecipeReader.
 */
#include "engine/audio/Recipe.h"

#include <cmath>

#include "engine/audio/RecipeReader.h"

namespace engine::audio {

bool Slide::read(std::string_view text, Slide& curve) {
    std::vector<Point> points;
    float time = 0;
    while (true) {
        const std::string_view piece = text.substr(0, text.find('>'));
        const size_t colon = piece.find(':');
        float value = 0;
        float duration = 0;
        if (!readNumber(piece.substr(0, colon), value)) return false;
        const bool timed = colon != std::string_view::npos;
        if (timed != !points.empty()) return false;  // all but the first say how long they take
        if (timed && (!readNumber(piece.substr(colon + 1), duration) || duration <= 0)) return false;
        time += duration;
        points.push_back({time, value});
        if (piece.size() == text.size()) break;
        text.remove_prefix(piece.size() + 1);
    }
    curve.points_ = std::move(points);
    return true;
}

float Slide::at(float time) const {
    size_t next = 0;
    while (next < points_.size() && points_[next].time <= time) ++next;
    if (next == 0) return points_.front().value;
    if (next == points_.size()) return points_.back().value;
    const Point& a = points_[next - 1];
    const Point& b = points_[next];
    // a lies at or before the time and b after it, so the divisor is never 0. Halfway from 800 to
    // 200 the value is 400; from 1 to 0, where no ratio exists, it is 0.5.
    const float part = (time - a.time) / (b.time - a.time);
    // Pitches and filters are heard as ratios.
    if (a.value > 0 && b.value > 0) return a.value * std::pow(b.value / a.value, part);
    return a.value + (b.value - a.value) * part;
}

// Held for 0.5 s with a release of 0.08 s, a layer lasts 0.58 s. With sustain 0 the held time
// doesn't matter, and a pluck with a shorter decay ends sooner.
float Layer::end(float held) const {
    if (wave == Wave::Pluck) return std::min(decay, held + release);
    return sustain == 0 ? attack + decay : held + release;
}

float Instrument::end(float held) const {
    float last = 0;
    for (const Layer& layer : layers) last = std::max(last, layer.end(held));
    return last;
}

Recipe Recipe::read(std::string_view text, const std::string& file, const Instruments& shared) {
    return RecipeReader(file, shared).read(text);
}

}  // namespace engine::audio
