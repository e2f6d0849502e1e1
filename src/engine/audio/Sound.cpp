#include "engine/audio/Sound.h"

#include <algorithm>
#include <cmath>

#include "engine/audio/Performance.h"

namespace engine::audio {
namespace {

constexpr float LoopLoudness = 0.05f;    // on average
constexpr float SingleLoudness = 0.13f;  // in its loudest tenth of a second
constexpr float HighestPeak = 0.85f;

/// How loud it seems from a phone, whose speaker has no bass: the power of each tenth of a second.
std::vector<float> powers(const std::vector<float>& samples) {
    constexpr size_t Window = SampleRate / 10;
    constexpr float Low = 0.031f;  // 220 hertz
    std::vector<float> powers(samples.size() / 2 / Window + 1);
    float bottoms[2]{};
    for (size_t i = 0; i < samples.size() / 2; ++i) {
        float heard = (samples[2 * i] + samples[2 * i + 1]) / 2;
        for (float& bottom : bottoms) heard -= bottom += Low * (heard - bottom);
        powers[i / Window] += heard * heard / Window;
    }
    return powers;
}

}  // namespace

size_t Sound::frames() const { return size_t(std::lround(double(recipe_.length) * SampleRate)); }

void Sound::prepare() {
    if (isLive())
        measureLoop();
    else
        recordSingle();
    ready_ = true;
}

/// Listens in here and there: all of it would keep the player waiting.
void Sound::measureLoop() {
    constexpr int Excerpts = 24;
    std::vector<float> excerpt(2 * SampleRate);
    float power = 0;
    for (int i = 0; i < Excerpts; ++i) {
        const double place = std::fmod(i * 0.618034, 1);  // never in step with the bars
        Performance(recipe_, 1, size_t(place * double(frames()))).play(excerpt);
        const std::vector<float> tenths = powers(excerpt);
        for (size_t tenth = 3; tenth < 10; ++tenth) power += tenths[tenth] / 7 / Excerpts;  // it begins too thin
    }
    gain_ = recipe_.volume * LoopLoudness / std::max(std::sqrt(power), 0.005f);
}

void Sound::recordSingle() {
    std::vector<float> all(2 * frames());
    Performance(recipe_, 1).play(all);
    float peak = 1e-4f;
    for (float sample : all) peak = std::max(peak, std::abs(sample));
    const float loudness = std::max(std::sqrt(std::ranges::max(powers(all))), 1e-4f);
    gain_ = std::min(recipe_.volume * std::min(SingleLoudness / loudness, HighestPeak / peak), 1 / peak);

    constexpr float Fade = 2 * SampleRate / 25;  // it may be cut within the last echo
    samples_.reserve(all.size());
    for (size_t i = 0; i < all.size(); ++i)
        samples_.push_back(int16_t(all[i] * gain_ * std::min(1.f, float(all.size() - 1 - i) / Fade) * 32767));
}

}  // namespace engine::audio
