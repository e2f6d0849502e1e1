/*
 * Renders one layer of a note and adds it to a buffer of single samples. Noise, a plucked string
 * or one or two oscillators pass through an optional filter and are scaled by a level. Envelope,
 * pitch and cutoff are worked out once a block, and the level glides between blocks so that its
 * steps aren't heard. State lives within the call and the noise has a fixed seed, so the same
 * arguments add the same samples.
 */
#include <algorithm>
#include <cmath>

#include "engine/audio/Synth.h"

namespace engine::audio {
namespace {

constexpr float Step = 1.f / SampleRate;
constexpr int Block = 16;       // samples between two looks at envelopes and curves
constexpr float Faded = 6.91f;  // e to this power is 60 dB

/// Sine of a phase in turns; exact enough that its overtones lie below -70 dB.
float sine(float phase) {
    // Brings the phase to between -0.5 and 0.5. A phase of 1.25 becomes 0.25, the parabola gives
    // 0.25 * (8 - 4) = 1, and the last line leaves that at 1, the sine of a quarter turn.
    phase -= std::floor(phase + 0.5f);
    const float half = phase * (8 - 16 * std::abs(phase));
    return half * (0.775f + 0.225f * std::abs(half));
}

/// Takes the edge off a jump of a saw or square wave, which would ring as false tones.
float rounding(float phase, float step) {
    // Just after the jump the result runs from -1 to 0, just before it from 0 to 1. The saw
    // subtracts it, so both sides meet at 0. A step must stay below 0.5, or the two zones would
    // overlap.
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

// Noise between -1 and 1. The unsigned state wraps round at 32 bits, which is well defined, and
// each object starts the same row anew.
class Random {
public:
    float operator()() {
        state_ = state_ * 1664525u + 1013904223u;
        return float(int32_t(state_)) / 2147483648.f;
    }

private:
    uint32_t state_ = 22222;
};

struct Oscillator {
    float phase = 0;

    float next(Wave wave, float step, float bend) {
        phase += step;
        phase -= std::floor(phase);
        switch (wave) {
            case Wave::Triangle:
                // The shift by a quarter turn makes it start at 0 and rise as a sine does, with
                // the peak of 1 at phase 0.25.
                return 1 - 4 * std::abs(phase + 0.25f - std::floor(phase + 0.25f) - 0.5f);
            case Wave::Saw:
                return 2 * phase - 1 - rounding(phase, step);
            case Wave::Square: {
                // A square jumps up at 0 and down at 0.5. This is the phase seen from the second
                // jump, which is rounded with the opposite sign.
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
        // The tangent grows without limit towards half the sample rate, hence the upper bound on
        // the cutoff.
        const float g = std::tan(3.14159265f * std::clamp(hertz, 20.f, 18000.f) * Step);
        // More focus means less damping and a sharper peak; the lower bound keeps a focus of 0
        // from dividing by zero.
        k_ = 1 / std::max(focus, 0.1f);
        a1_ = 1 / (1 + g * (g + k_));
        a2_ = g * a1_;
        a3_ = g * a2_;
    }
    float next(float in, Filter kind) {
        const float v3 = in - ic2_;
        const float band = a1_ * ic1_ + a2_ * v3;
        const float low = ic2_ + a2_ * ic1_ + a3_ * v3;
        ic1_ = 2 * band - ic1_;
        ic2_ = 2 * low - ic2_;
        if (kind == Filter::Low) return low;
        // The factor k_ holds the band's peak at 1 whatever the focus. High is what low and band
        // leave of the input.
        return kind == Filter::Band ? k_ * band : in - k_ * band - low;
    }

private:
    float k_ = 1, a1_ = 0, a2_ = 0, a3_ = 0, ic1_ = 0, ic2_ = 0;
};

/// A plucked string: a burst of noise runs round a short loop and loses its brightness.
class String {
public:
    String(float frequency, float decay, float brightness) {
        // The averaging in next() delays by half a sample, so that much is taken off the loop. A
        // period of 100.75 gives a line of 100 samples and a part_ of 0.25, which next() adds by
        // blending two neighbours.
        const float period = SampleRate / frequency;
        line_.resize(std::max<size_t>(4, size_t(period - 0.5f)));
        part_ = std::max(0.f, period - 0.5f - float(line_.size()));
        // The line goes round `frequency` times a second, so after `decay` seconds the factor has
        // acted decay * frequency times, which makes 60 dB in all.
        keep_ = std::exp(-Faded / (std::max(decay, 0.01f) * frequency));
        Random random;
        float smooth = 0;
        // A brightness of 1 leaves the noise as it is; smaller values smooth it and dull the
        // pluck.
        for (float& sample : line_) sample = smooth += brightness * (random() - smooth);
        float mean = 0;
        for (float sample : line_) mean += sample / float(line_.size());
        float peak = 0.01f;
        // Averaging neighbours doesn't dampen a constant offset, so the mean is removed first. The
        // peak starts at 0.01 so that the division below never meets 0.
        for (float& sample : line_) peak = std::max(peak, std::abs(sample -= mean));
        for (float& sample : line_) sample /= peak;
    }
    float next() {
        const float now = line_[at_];
        const float delayed = now + part_ * (before_ - now);
        before_ = now;
        // The mean of two neighbours weakens high overtones more than low ones on each round, so
        // the tone darkens as it fades.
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

float envelope(const Layer& layer, float time, float held) {
    float value = 1;
    // Time starts at 0, so this holds only for an attack above 0, and nothing is divided by 0.
    if (time < layer.attack) {
        const float rise = time / layer.attack;
        value = rise * rise * (3 - 2 * rise);
    } else if (layer.decay > 0 && layer.wave != Wave::Pluck) {
        // With a sustain of 0.5 this falls from 1 and is within a thousandth of 0.5 after `decay`
        // seconds.
        value = layer.sustain + (1 - layer.sustain) * std::exp(-Faded * (time - layer.attack) / layer.decay);
    }
    // A layer without sustain, unless plucked, takes no notice of when the note is let go; others
    // start their release at `held`.
    const bool rings = layer.sustain == 0 && layer.wave != Wave::Pluck;
    if (!rings && time > held) value *= std::exp(-Faded * (time - held) / std::max(layer.release, 0.005f));
    return value;
}

}  // namespace

void renderLayer(const Layer& layer, float frequency, float held, float volume, std::vector<float>& out) {
    const float end = layer.end(held);
    const size_t count = std::min(out.size(), size_t(end * SampleRate));
    const float base = layer.hertz > 0 ? layer.hertz : frequency;
    // Each copy moves by half the detune: 12 puts one 6 cents up and the other 6 down.
    const float apart = std::exp2(layer.detune / 2400);
    const int copies = layer.detune > 0 ? 2 : 1;
    // The line's length is fixed here, so a pluck keeps the pitch of time 0; the pitch curve and
    // vibrato don't reach it.
    String string(layer.wave == Wave::Pluck ? base * layer.pitch.at(0) : 440, layer.decay, layer.focus);
    Oscillator oscillators[2]{{0}, {0.37f}};
    Oscillator bender;
    StateFilter filter;
    Random noise;
    float level = 0;
    for (size_t from = 0; from < count; from += Block) {
        const float time = float(from) * Step;
        const size_t to = std::min(count, from + Block);
        // Fades to nothing at the end, so that no note stops with a click.
        const float last = std::min(1.f, (end - time) / 0.006f);
        // The envelope is taken at the block's end, where the level will arrive. Dividing by the
        // copies keeps two from being louder than one.
        const float target = envelope(layer, time + Block * Step, held) * layer.level.at(time) * volume *
                             std::max(0.f, last) / float(copies);
        // From 0 to 0.8 over 16 samples the level climbs by 0.05 each.
        const float rise = (target - level) / Block;
        const float bend = layer.bend.at(time) * 0.159f;  // from radians to turns
        float hertz = base * layer.pitch.at(time);
        // The vibrato swells over the first quarter of a second; a value of 50 swings half a
        // semitone either way.
        if (layer.vibrato > 0)
            hertz *= std::exp2(layer.vibrato / 1200 * sine(time * layer.rate) * std::min(1.f, time * 4));
        if (layer.filter != Filter::None) filter.tune(layer.cutoff.at(time), layer.focus);
        const float step = std::min(hertz * Step, 0.45f);
        for (size_t i = from; i < to; ++i) {
            level += rise;
            float sample = 0;
            if (layer.wave == Wave::Noise) {
                sample = noise();
            } else if (layer.wave == Wave::Pluck) {
                sample = string.next();
            } else {
                // The bender turns at `ratio` times the note's pitch, and both copies get the same
                // push.
                const float push = bend > 0 ? bend * bender.next(Wave::Sine, step * layer.ratio, 0) : 0;
                sample = oscillators[0].next(layer.wave, copies == 2 ? step * apart : step, push);
                if (copies == 2) sample += oscillators[1].next(layer.wave, step / apart, push);
            }
            if (layer.filter != Filter::None) sample = filter.next(sample, layer.filter);
            out[i] += sample * level;
        }
    }
}

}  // namespace engine::audio
