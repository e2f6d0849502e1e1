#pragma once
#include <atomic>
#include <cstdint>
#include <vector>

#include "engine/audio/Recipe.h"

namespace engine::audio {

/// A recipe on its way to the ear, as loud as all others. A single sound is worked out beforehand; a loop is played
/// live, by a Performance.
class Sound {
public:
    explicit Sound(Recipe recipe) : recipe_(std::move(recipe)) {}

    /// Takes a while, on any thread. Gain and samples are there once it is ready.
    void prepare();
    bool isReady() const { return ready_; }

    const Recipe& recipe() const { return recipe_; }
    size_t frames() const;
    bool isLive() const { return recipe_.loops; }
    float gain() const { return gain_; }
    const std::vector<int16_t>& samples() const { return samples_; }  ///< left and right in turn; none when live

private:
    void measureLoop();
    void recordSingle();

    Recipe recipe_;
    float gain_ = 1;
    std::vector<int16_t> samples_;
    std::atomic<bool> ready_ = false;
};

}  // namespace engine::audio
