/*
 * Renders a whole recipe offline into 16-bit stereo. Notes are first summed into a dry stereo pair
 * and a mono reverb feed; the reverb's answer then joins the pair, which is filtered, brought to
 * the recipe's length and scaled. The order matters: the reverb needs the complete feed, and a
 * loop's tail must hold both echoes and filtering before it is folded onto the start. Loudness is
 * measured last, on what will really be heard.
 */
#include "engine/audio/Synth.h"

#include <algorithm>
#include <cmath>
#include <tuple>

#include "engine/audio/Reverb.h"

namespace engine::audio {
namespace {

// The three buffers have equal length and share one time line; add() checks its range against the
// left one only.
struct Mix {
    std::vector<float> left, right;
    std::vector<float> room;  // what goes into the reverb

    explicit Mix(size_t count) : left(count), right(count), room(count) {}

    void add(const std::vector<float>& sound, const Note& note, float reverb) {
        // A start below zero turns into a huge size_t here, so such a note is dropped like one
        // that begins past the end.
        const size_t start = size_t(std::lround(note.start * SampleRate));
        if (start >= left.size()) return;
        const size_t count = std::min(sound.size(), left.size() - start);
        // Maps pan from -1..1 to a quarter circle, which keeps the summed power constant: 0 gives
        // both sides about 1, -1 gives the left 1.414 and the right 0.
        const float angle = (note.pan + 1) * 0.785398f;
        const float toLeft = note.volume * std::cos(angle) * 1.414f;
        const float toRight = note.volume * std::sin(angle) * 1.414f;
        const float toRoom = note.volume * reverb;
        for (size_t i = 0; i < count; ++i) {
            left[start + i] += sound[i] * toLeft;
            right[start + i] += sound[i] * toRight;
            room[start + i] += sound[i] * toRoom;
        }
    }
};

/// Equal notes are worked out once. Answers false when it was told to stop.
bool playNotes(const Recipe& recipe, Mix& mix, const std::atomic<bool>* stop) {
    // Holds what shapes the sound itself; start, pan and volume are applied in add(). Held times
    // are compared in steps of 2 ms, so 0.2496 and 0.2504 seconds both become 125 and share one
    // rendering.
    const auto sameAs = [](const Note* note) {
        return std::tuple(note->instrument, note->frequency, std::lround(note->held * 500));
    };
    std::vector<const Note*> notes;
    for (const Note& note : recipe.notes) notes.push_back(&note);
    // Brings equal notes side by side, so one buffer is enough to reuse a sound. Time order is not
    // needed, because mixing only adds.
    std::sort(notes.begin(), notes.end(), [&](auto* a, auto* b) { return sameAs(a) < sameAs(b); });
    std::vector<float> sound;
    for (size_t i = 0; i < notes.size(); ++i) {
        // Checked once per note, so a stop takes effect after the note at work is done.
        if (stop && *stop) return false;
        const Note& note = *notes[i];
        const Instrument& instrument = *note.instrument;
        if (i == 0 || sameAs(notes[i - 1]) != sameAs(&note)) {
            // Must be zeroed for each new sound, since the layers are added on top of each other.
            sound.assign(size_t(instrument.end(note.held) * SampleRate) + 1, 0);
            for (const Layer& layer : instrument.layers)
                renderLayer(layer, note.frequency, note.held, instrument.volume, sound);
        }
        mix.add(sound, note, recipe.reverb * instrument.reverb * 0.12f);
    }
    return true;
}

/// What can't be heard on a phone only costs room, and sharp heights tire: both ends are taken back a little.
void shape(std::vector<float>& side) {
    // The share of the remaining distance a one-pole follower covers per sample: about 0.0064 for
    // 45 hertz and 0.74 for 9500.
    const float low = 1 - std::exp(-6.2832f * 45 / SampleRate);
    const float high = 1 - std::exp(-6.2832f * 9500 / SampleRate);
    float bottom = 0;
    float top = 0;
    for (float& sample : side) {
        bottom += low * (sample - bottom);
        top += high * (sample - bottom - top);
        sample = top;
    }
}

/// How loud it seems: the loudest tenth of a second of a single sound, the average of a loop.
float loudness(const Mix& mix, bool loops) {
    constexpr size_t Window = SampleRate / 10;
    const float low = 1 - std::exp(-6.2832f * 150 / SampleRate);  // the ear hardly counts bass
    float bottom = 0;
    double loudest = 0;
    double sum = 0;
    int heard = 0;
    for (size_t from = 0; from < mix.left.size(); from += Window) {
        double energy = 0;
        for (size_t i = from; i < std::min(from + Window, mix.left.size()); ++i) {
            const float middle = (mix.left[i] + mix.right[i]) / 2;
            bottom += low * (middle - bottom);
            energy += (middle - bottom) * (middle - bottom);
        }
        energy /= Window;
        loudest = std::max(loudest, energy);
        // Leaves out windows more than about 25 dB below the loudest one so far, so that pauses do
        // not pull a loop's average down. Full silence counts nothing, hence the max(1, heard)
        // below.
        if (energy > loudest * 0.003) {
            sum += energy;
            ++heard;
        }
    }
    return float(std::sqrt(loops ? sum / std::max(1, heard) : loudest));
}

Samples finish(const Mix& mix, const Recipe& recipe, size_t count) {
    // The small floor keeps the divisions below finite for a silent mix.
    float peak = 1e-4f;
    for (size_t i = 0; i < count; ++i) peak = std::max({peak, std::abs(mix.left[i]), std::abs(mix.right[i])});
    const float wished = (recipe.loops ? 0.09f : 0.17f) / std::max(loudness(mix, recipe.loops), 1e-4f);
    // The lower of two gains wins. A single sound with loudness 0.34 and peak 2 wishes for 0.5 but
    // gets 0.85 / 2 = 0.425. Loops may peak at 1.3, which soften() then bends back.
    const float gain = recipe.volume * std::min(wished, (recipe.loops ? 1.3f : 0.85f) / peak);
    const auto soften = [](float value) {  // rounds off the few peaks that would not fit
        const float size = std::abs(value);
        if (size < 0.6f) return value;
        // Joins the straight part at 0.6 with the same slope and nears 0.95 without passing it:
        // 1.3 becomes about 0.94. This keeps the conversion to int16_t from overflowing, even with
        // a large recipe volume.
        return std::copysign(0.6f + 0.35f * std::tanh((size - 0.6f) / 0.35f), value);
    };
    Samples samples;
    samples.reserve(count * 2);
    for (size_t i = 0; i < count; ++i) {
        samples.push_back(int16_t(soften(mix.left[i] * gain) * 32767));
        samples.push_back(int16_t(soften(mix.right[i] * gain) * 32767));
    }
    return samples;
}

}  // namespace

Samples render(const Recipe& recipe, const std::atomic<bool>* stop) {
    // Room for notes and echoes that ring past a loop's end; whatever lasts longer than these five
    // seconds is cut by Mix::add().
    constexpr size_t Tail = 5 * SampleRate;
    const size_t count = size_t(std::lround(recipe.length * SampleRate));
    Mix mix(count + (recipe.loops ? Tail : 0));
    if (!playNotes(recipe, mix, stop)) return {};
    if (recipe.reverb > 0) {
        Reverb reverb;
        for (size_t i = 0; i < mix.room.size(); ++i) reverb.add(mix.room[i], mix.left[i], mix.right[i]);
    }
    for (auto* side : {&mix.left, &mix.right}) {
        // Filters the tail too, before folding, so the filter's own memory carries across the
        // seam.
        shape(*side);
        // The remainder wraps a tail longer than the loop several times: with a loop of 2 seconds,
        // what sounds at 5.5 is added at 1.5.
        if (recipe.loops)
            for (size_t i = count; i < side->size(); ++i) (*side)[(i - count) % count] += (*side)[i];
        side->resize(count);
        // A single sound may be cut within the last echo: let it fade.
        const size_t fade = recipe.loops ? 0 : std::min<size_t>(count, SampleRate / 25);
        // Runs backwards from the last sample, which becomes exactly 0, over at most 1764 samples
        // or 40 ms.
        for (size_t i = 0; i < fade; ++i) (*side)[count - 1 - i] *= float(i) / float(fade);
    }
    return finish(mix, recipe, count);
}

}  // namespace engine::audio
