#pragma once
#include <atomic>
#include <cstdint>
#include <vector>

#include "engine/audio/Recipe.h"

namespace engine::audio {

constexpr int SampleRate = 44100;

/// Finished sound: left and right sample in turn.
using Samples = std::vector<int16_t>;

/// Plays a recipe into memory. What still rings at the end of a loop sounds on at its start, so that the seam is not
/// heard. Any thread; answers nothing once `stop` is set.
Samples render(const Recipe& recipe, const std::atomic<bool>* stop = nullptr);

/// One note of one voice, mixed into a mono buffer; for render().
void renderLayer(const Layer& layer, float frequency, float held, float volume, std::vector<float>& out);

}  // namespace engine::audio
