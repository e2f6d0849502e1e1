#pragma once
#include <cstdint>
#include <functional>
#include <span>

#include "engine/audio/Recipe.h"

namespace engine::audio {

constexpr int SampleRate = 44100;
constexpr size_t Block = 16;  ///< samples between two looks at envelopes and curves

/// One wave of one note. Each call adds its next samples, whole blocks of them; it answers false once it has faded.
using Tone = std::function<bool(std::span<float>)>;

/// The layer must outlive it. `seed` chooses the noise, so that no two strokes of a drum are quite the same.
Tone toneOf(const Layer& layer, const Note& note, uint32_t seed);

}  // namespace engine::audio
