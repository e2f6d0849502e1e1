/*
 * Generates one layer of one note, piece by piece. The returned function owns a player that keeps
 * every phase, filter memory and position between calls, so successive calls continue the sound.
 * Envelope and curves are read once per block; inside it each sample comes from noise, a string or
 * oscillators, passes the filter and is added to the output at a gliding level. Output must come
 * in whole blocks, as a block is written in full.
 */
#include "engine/audio/Tone.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <utility>

namespace engine::audio {
namespace {

constexpr float Step = 1.f / SampleRate;
constexpr float Faded = 6.91f;  // e to this power is 60 dB

/// What is left of a phase without its whole turns. Much quicker than floor(), and right above -16.
float withinTurn(float phase) { return phase - float(int(phase + 16) - 16); }

/// Sine of a phase in turns; exact enough that its overtones lie below -70 dB.
float sine(float phase) {
    // Moves the phase to -0.5..0.5, where the parabola below has the sign of the sine.
    phase = withinTurn(phase + 0.5f) - 0.5f;
    const float half = phase * (8 - 16 * std::abs(phase));
    // Mixes in the parabola's square to correct its shape. A twelfth of a turn gives 0.556 * 0.9 =
    // 0.5, and a quarter turn gives exactly 1.
    return half * (0.775f + 0.225f * std::abs(half));
}

/// Takes the edge off a jump of a saw or square wave, which would ring as false tones.
float rounding(float phase, float step) {
    // The correction is -1 right after the jump and fades to 0 one step later; the branch below
    // rises from 0 to 1 just before it. Subtracted from a saw, both make the two sides of the jump
    // meet at 0.
    if (phase < step) {
        phase /= step;
        return phase + phase - phase * phase - 1;
    }
    if (phase > 1 - step) {
        phase = (phase - 1) / step;
        return phase * phase + phase + phase + 1;
    }
    return 0;
}

class Random {
public:
    explicit Random(uint32_t seed = 22222) : state_(seed) {}
    float operator()() {
        // Relies on unsigned wrap-around. The same seed repeats the same noise, and the result
        // lies within -1 to 1.
        state_ = state_ * 1664525u + 1013904223u;
        return float(int32_t(state_)) / 2147483648.f;
    }

private:
    uint32_t state_;
};

struct Oscillator {
    float phase = 0;

    float next(Wave wave, float step, float bend) {
        phase += step;
        if (phase >= 1) phase = withinTurn(phase);
        switch (wave) {
            case Wave::Triangle:
                // Shifted by a quarter turn so that it starts at 0 and rises, as the sine does.
                return 1 - 4 * std::abs(withinTurn(phase + 0.25f) - 0.5f);
            case Wave::Saw:
                return 2 * phase - 1 - rounding(phase, step);
            case Wave::Square: {
                // The phase as seen from the falling jump at half a turn, which needs the opposite
                // correction to the rising one at 0.
                const float other = phase < 0.5f ? phase + 0.5f : phase - 0.5f;
                return (phase < 0.5f ? 1.f : -1.f) + rounding(phase, step) - rounding(other, step);
            }
            default:
                // Only the sine takes the bend; the other waves ignore it.
                return sine(phase + bend);
        }
    }
};

/// Lets low, high or middle frequencies through; stays calm while its cutoff moves.
class StateFilter {
public:
    void tune(float hertz, float focus) {
        // Skips the costly tan() while the cutoff rests. A new focus alone is not noticed, which
        // is enough here because a layer's focus does not change. The initial -1 forces the first
        // calculation.
        if (std::exchange(hertz_, hertz) == hertz) return;
        // The clamp keeps the cutoff below half the sample rate, where tan() would run off to
        // infinity.
        const float g = std::tan(3.14159265f * std::clamp(hertz, 20.f, 18000.f) * Step);
        k_ = 1 / std::max(focus, 0.1f);
        a1_ = 1 / (1 + g * (g + k_));
        a2_ = g * a1_;
        a3_ = g * a2_;
    }
    float next(float in, Filter kind) {
        const float v3 = in - ic2_;
        const float band = a1_ * ic1_ + a2_ * v3;
        const float low = ic2_ + a2_ * ic1_ + a3_ * v3;
        // Both memories advance whichever output is asked for; low, band and high are all derived
        // from the same step.
        ic1_ = 2 * band - ic1_;
        ic2_ = 2 * low - ic2_;
        if (kind == Filter::Low) return low;
        // Scaling by k_ keeps the band's peak at 1 however sharp the focus is.
        return kind == Filter::Band ? k_ * band : in - k_ * band - low;
    }

private:
    float hertz_ = -1, k_ = 1, a1_ = 0, a2_ = 0, a3_ = 0, ic1_ = 0, ic2_ = 0;
};

/// A plucked string: a burst of noise runs round a short loop and loses its brightness.
class String {
public:
    String(float frequency, float decay, float brightness) {
        const float period = SampleRate / frequency;
        // The averaging in next() delays by half a sample, hence the 0.5. At 440 hertz the period
        // is 100.23: 99 samples in the line, part_ 0.73 and that half. The minimum of 4 stops the
        // pitch from rising beyond about 9800 hertz.
        line_.resize(std::max<size_t>(4, size_t(period - 0.5f)));
        part_ = std::max(0.f, period - 0.5f - float(line_.size()));
        // The loss per round. A decay of 2 seconds at 440 hertz takes 880 rounds, so each keeps
        // about 0.992 and together they lose 60 dB.
        keep_ = std::exp(-Faded / (std::max(decay, 0.01f) * frequency));
        // Uses the default seed, so strings with equal settings start from the same burst.
        Random random;
        float smooth = 0;
        for (float& sample : line_) sample = smooth += brightness * (random() - smooth);
        // The loop's averaging does not dampen a constant offset, so it would outlast the brighter
        // parts if it stayed in.
        float mean = 0;
        for (float sample : line_) mean += sample / float(line_.size());
        float peak = 0.01f;
        for (float& sample : line_) peak = std::max(peak, std::abs(sample -= mean));
        for (float& sample : line_) sample /= peak;
    }
    float next() {
        const float now = line_[at_];
        // Reads between two neighbouring samples, which gives the fraction of a sample the
        // whole-numbered line cannot.
        const float delayed = now + part_ * (before_ - now);
        before_ = now;
        line_[at_] = keep_ * 0.5f * (delayed + last_);
        last_ = delayed;
        if (++at_ == line_.size()) at_ = 0;
        return delayed;
    }

private:
    std::vector<float> line_;
    size_t at_ = 0;
    float part_ = 0, keep_ = 1, before_ = 0, last_ = 0;
};

// Rises smoothly, then falls towards sustain, coming within a thousandth of the distance after the
// decay time. An attack of 0 skips the first branch and so its division. A string brings its own
// decay and gets only attack and release.
float envelope(const Layer& layer, float time, float held) {
    float value = 1;
    if (time < layer.attack) {
        const float rise = time / layer.attack;
        value = rise * rise * (3 - 2 * rise);
    } else if (layer.decay > 0 && layer.wave != Wave::Pluck) {
        value = layer.sustain + (1 - layer.sustain) * std::exp(-Faded * (time - layer.attack) / layer.decay);
    }
    // With sustain 0 the sound dies away by its decay alone, and letting go of the note does not
    // shorten it.
    const bool rings = layer.sustain == 0 && layer.wave != Wave::Pluck;
    if (!rings && time > held) value *= std::exp(-Faded * (time - held) / std::max(layer.release, 0.005f));
    return value;
}

class LayerPlayer {
public:
    LayerPlayer(const Layer& layer, const Note& note, uint32_t seed)
        : layer_(&layer),
          held_(note.held),
          end_(layer.end(note.held)),
          base_(layer.hertz > 0 ? layer.hertz : note.frequency),
          apart_(std::exp2(layer.detune / 2400)),
          noise_(seed) {
        // A string is tuned once, at the start of the pitch curve; later pitch changes and vibrato
        // do not reach it.
        if (layer.wave == Wave::Pluck) string_.emplace(base_ * layer.pitch.at(0), layer.decay, layer.focus);
    }

    bool operator()(std::span<float> out) {
        for (size_t from = 0; from < out.size(); from += Block) {
            // Derived from the sample count rather than summed up, so rounding errors do not pile
            // up.
            const float time = float(done_) * Step;
            if (time >= end_) return false;
            addBlock(time, &out[from]);
            done_ += Block;
        }
        return true;
    }

private:
    void addBlock(float time, float* out) {
        const Layer& layer = *layer_;
        const bool isDouble = layer.detune > 0;
        // Fades to nothing at the end, so that no note stops with a click.
        const float last = std::clamp((end_ - time - Block * Step) / 0.006f, 0.f, 1.f);
        // Aims at the end of the block, and the level glides there in equal steps; jumping once
        // per block would be heard. Two oscillators get half each, so that detuning does not raise
        // the peak.
        const float target =
            envelope(layer, time + Block * Step, held_) * layer.level.at(time) * last * (isDouble ? 0.5f : 1);
        const float rise = (target - level_) / Block;
        const float bend = layer.bend.at(time) * 0.159f;  // from radians to turns
        float hertz = base_ * layer.pitch.at(time);
        if (layer.vibrato > 0)
            hertz *= std::exp2(layer.vibrato / 1200 * sine(time * layer.rate) * std::min(1.f, time * 4));
        if (layer.filter != Filter::None) filter_.tune(layer.cutoff.at(time), layer.focus);
        // Keeps the base frequency below half the sample rate, beyond which it would fold back as
        // a wrong tone.
        const float step = std::min(hertz * Step, 0.45f);
        for (size_t i = 0; i < Block; ++i) {
            level_ += rise;
            float sample = 0;
            if (layer.wave == Wave::Noise) {
                sample = noise_();
            } else if (string_) {
                sample = string_->next();
            } else {
                const float push = bend > 0 ? bend * bender_.next(Wave::Sine, step * layer.ratio, 0) : 0;
                sample = oscillators_[0].next(layer.wave, step * apart_, push);
                if (isDouble) sample += oscillators_[1].next(layer.wave, step / apart_, push);
            }
            if (layer.filter != Filter::None) sample = filter_.next(sample, layer.filter);
            out[i] += sample * level_;
        }
    }

    const Layer* layer_;
    float held_, end_, base_, apart_;
    Random noise_;
    std::optional<String> string_;
    // The second oscillator starts elsewhere in its turn, so that a detuned pair does not begin in
    // step.
    Oscillator oscillators_[2]{{0}, {0.37f}};
    Oscillator bender_;
    StateFilter filter_;
    // Starting from 0 makes even an attack of 0 rise over one block instead of clicking.
    float level_ = 0;
    size_t done_ = 0;
};

}  // namespace

Tone toneOf(const Layer& layer, const Note& note, uint32_t seed) { return LayerPlayer(layer, note, seed); }

}  // namespace engine::audio
