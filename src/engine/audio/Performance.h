#pragma once
#include <array>
#include <span>
#include <vector>

#include "engine/audio/Reverb.h"
#include "engine/audio/Tone.h"

namespace engine::audio {

/// Plays a recipe piece by piece. It holds only the notes that sound, so music of any length takes no room, and a loop
/// has no seam: it simply goes on.
class Performance {
public:
    /// The recipe must outlive it. Notes that start before `fromFrame` are not heard.
    Performance(const Recipe& recipe, float gain, size_t fromFrame = 0);

    /// Writes what comes next: left and right sample in turn.
    void play(std::span<float> out);

private:
    static constexpr size_t Frames = 16 * Block;  // worked out at a time

    struct Sounding {
        const Note* note;
        std::vector<Tone> tones;
        size_t wait;  ///< frames of this piece before it starts
    };
    /// What can't be heard on a phone only costs room, and sharp heights tire: both ends are taken back a little.
    struct Shape {
        float bottom = 0, top = 0;
        float next(float in);
    };

    const Note* takeNoteBefore(size_t frame);
    size_t startOf(const Note& note) const;
    void startNotes();
    void playPiece();

    const Recipe& recipe_;
    float gain_;
    size_t frame_;     // where the next piece starts
    size_t lap_ = 0;   // the frame at which the loop last began
    size_t next_ = 0;  // the note to come
    std::vector<Sounding> sounding_;
    Reverb reverb_;
    Shape left_, right_;
    std::array<float, 2 * Frames> piece_{};
    size_t given_ = 2 * Frames;  // of the piece
};

}  // namespace engine::audio
