#pragma once
#include <string_view>
#include <vector>

namespace engine::audio {

/// A tonic and the seven steps above it.
struct Scale {
    int tonic = 0;  ///< semitones above C
    std::vector<int> steps{0, 2, 4, 5, 7, 9, 11};

    static bool read(std::string_view tonic, std::string_view mode, Scale& scale);
    /// The key number (60 is the middle C) of a degree from 1 on, near the C of an octave.
    int key(int degree, int octave) const;
};

/// The notes of a chord such as "Am7" or "G/B", the lowest one first.
struct Chord {
    int root = 0;
    std::vector<int> tones{0, 4, 7};  ///< semitones above the root
    int bass = 0;

    static bool read(std::string_view name, Chord& chord);
    /// All tones close together near the C of an octave, so that chords flow into each other.
    std::vector<int> voiced(int octave) const;
    /// Its tones from the bass upwards, on and on: 0 is the bass.
    int tone(int index, int octave) const;
};

float frequencyOf(int key);

}  // namespace engine::audio
