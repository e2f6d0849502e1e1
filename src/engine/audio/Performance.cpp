/*
 * Turns a recipe's notes into stereo samples, one piece of fixed size at a time. When play() has
 * handed out a piece, playPiece() starts the notes now due, mixes what sounds, adds reverb and
 * shapes the result. The notes must be sorted by start, as the search for due ones stops at the
 * first that isn't.
 */
#include "engine/audio/Performance.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace engine::audio {
namespace {

/// Far below hearing. An echo that died away altogether would reach numbers so small that they are slow to work with.
constexpr float Hush = 1e-12f;

}  // namespace

Performance::Performance(const Recipe& recipe, float gain, size_t fromFrame)
    : recipe_(recipe), gain_(gain), frame_(fromFrame) {
    // Takes and drops the earlier notes, which also moves next_ and lap_ to where they would stand
    // by then.
    while (takeNoteBefore(fromFrame)) {
    }
}

void Performance::play(std::span<float> out) {
    for (float& sample : out) {
        if (given_ == piece_.size()) playPiece();
        sample = piece_[given_++];
    }
}

size_t Performance::startOf(const Note& note) const { return lap_ + size_t(double(note.start) * SampleRate); }

const Note* Performance::takeNoteBefore(size_t frame) {
    if (next_ == recipe_.notes.size() && recipe_.loops) {
        next_ = 0;
        lap_ += size_t(std::lround(double(recipe_.length) * SampleRate));
    }
    if (next_ == recipe_.notes.size() || startOf(recipe_.notes[next_]) >= frame) return nullptr;
    return &recipe_.notes[next_++];
}

void Performance::startNotes() {
    while (const Note* note = takeNoteBefore(frame_ + Frames)) {
        // startOf() counts from lap_, so it must be asked before the next note is taken. If a
        // lap's last note starts after the lap's end, the next lap's first may lie before frame_;
        // without max() the difference would wrap around.
        const size_t start = std::max(startOf(*note), frame_);
        // Rounded down to whole blocks: a note 2.5 blocks into the piece waits for 2.
        Sounding sounding{note, {}, (start - frame_) / Block * Block};
        for (const Layer& layer : note->instrument->layers)
            sounding.tones.push_back(toneOf(layer, *note, uint32_t(start + sounding.tones.size()) * 2654435761u));
        sounding_.push_back(std::move(sounding));
    }
}

void Performance::playPiece() {
    startNotes();
    std::array<float, Frames> left{}, right{}, room{};
    for (Sounding& sounding : sounding_) {
        std::array<float, Frames> sound{};
        const std::span<float> heard = std::span(sound).subspan(std::exchange(sounding.wait, 0));
        for (Tone& tone : sounding.tones)
            if (!tone(heard)) tone = nullptr;
        std::erase(sounding.tones, nullptr);

        const Note& note = *sounding.note;
        const float volume = note.volume * note.instrument->volume;
        // Pan from -1 to 1 becomes an angle from 0 to a quarter turn: the middle gives both sides
        // about 1, the far left 1.414 and 0.
        const float angle = (note.pan + 1) * 0.785398f;
        const float toLeft = volume * std::cos(angle) * 1.414f;
        const float toRight = volume * std::sin(angle) * 1.414f;
        const float toRoom = volume * recipe_.reverb * note.instrument->reverb * 0.12f;
        for (size_t i = 0; i < Frames; ++i) {
            left[i] += sound[i] * toLeft;
            right[i] += sound[i] * toRight;
            room[i] += sound[i] * toRoom;
        }
    }
    std::erase_if(sounding_, [](const Sounding& sounding) { return sounding.tones.empty(); });
    for (size_t i = 0; i < Frames; ++i) {
        reverb_.add(room[i] + Hush, left[i], right[i]);
        piece_[2 * i] = left_.next(left[i]) * gain_;
        piece_[2 * i + 1] = right_.next(right[i]) * gain_;
    }
    frame_ += Frames;
    given_ = 0;
}

float Performance::Shape::next(float in) {
    constexpr float Low = 0.0078f, High = 0.742f;  // 55 and 9500 hertz
    // bottom follows the slow part of the sound, which is taken away; top follows what remains and
    // so smooths quick changes.
    bottom += Low * (in - bottom);
    top += High * (in - bottom - top + Hush);
    return top;
}

}  // namespace engine::audio
