/*
 * Turns the names of scales and chords into key numbers, and those into hertz. The two read()
 * methods take a pitch and look up the mode or kind in a table of semitones; near() settles the
 * octave once keys are asked for. A read() that answers false may already have changed its output.
 */
#include "engine/audio/Notation.h"

#include <algorithm>
#include <cmath>
#include <map>

namespace engine::audio {
namespace {

/// Reads "C", "F#" or "Bb" from the front; answers how many letters that took.
size_t readPitch(std::string_view text, int& semitone) {
    // Semitones above C, counted from 'A', so C is the third.
    static const int letters[] = {9, 11, 0, 2, 4, 5, 7};
    if (text.empty() || text[0] < 'A' || text[0] > 'G') return 0;
    semitone = letters[text[0] - 'A'];
    if (text.size() < 2 || (text[1] != '#' && text[1] != 'b')) return 1;
    // A flat adds 11 rather than taking 1 away, so C flat becomes 11 and not -1.
    semitone = (semitone + (text[1] == '#' ? 1 : 11)) % 12;
    return 2;
}

/// The key of a pitch nearest to the C of an octave: from the G below to the F sharp above.
int near(int semitone, int octave) {
    const int above = ((semitone % 12) + 12) % 12;
    // In octave 4, F sharp (6) stays above at 66, while G (7) drops to 55.
    return 12 * (octave + 1) + (above >= 7 ? above - 12 : above);
}

}  // namespace

bool Scale::read(std::string_view tonic, std::string_view mode, Scale& scale) {
    static const std::map<std::string_view, std::vector<int>> modes{
        {"major", {0, 2, 4, 5, 7, 9, 11}},      {"minor", {0, 2, 3, 5, 7, 8, 10}},
        {"dorian", {0, 2, 3, 5, 7, 9, 10}},     {"lydian", {0, 2, 4, 6, 7, 9, 11}},
        {"mixolydian", {0, 2, 4, 5, 7, 9, 10}}, {"harmonic", {0, 2, 3, 5, 7, 8, 11}},
    };
    const auto found = modes.find(mode);
    // An empty tonic would pass the comparison of lengths, 0 with 0, so it is ruled out
    // separately.
    if (found == modes.end() || readPitch(tonic, scale.tonic) != tonic.size() || tonic.empty()) return false;
    scale.steps = found->second;
    return true;
}

int Scale::key(int degree, int octave) const {
    return near(tonic, octave) + steps[size_t(degree - 1) % 7] + 12 * ((degree - 1) / 7);
}

bool Chord::read(std::string_view name, Chord& chord) {
    static const std::map<std::string_view, std::vector<int>> kinds{
        {"", {0, 4, 7}},         {"m", {0, 3, 7}},        {"7", {0, 4, 7, 10}},     {"maj7", {0, 4, 7, 11}},
        {"m7", {0, 3, 7, 10}},   {"6", {0, 4, 7, 9}},     {"m6", {0, 3, 7, 9}},     {"sus4", {0, 5, 7}},
        {"sus2", {0, 2, 7}},     {"dim", {0, 3, 6}},      {"dim7", {0, 3, 6, 9}},   {"aug", {0, 4, 8}},
        {"9", {0, 4, 10, 14}},   {"add9", {0, 4, 7, 14}}, {"maj9", {0, 4, 11, 14}}, {"m9", {0, 3, 10, 14}},
        {"m7b5", {0, 3, 6, 10}}, {"5", {0, 7}},
    };
    const std::string_view upper = name.substr(0, name.find('/'));
    const size_t used = readPitch(upper, chord.root);
    const auto kind = kinds.find(upper.substr(used));
    if (used == 0 || kind == kinds.end()) return false;
    chord.tones = kind->second;
    chord.bass = chord.root;
    if (upper.size() == name.size()) return true;
    const std::string_view lower = name.substr(upper.size() + 1);
    return !lower.empty() && readPitch(lower, chord.bass) == lower.size();
}

// In octave 4, Cmaj7 gives 55, 59, 60 and 64. 59 and 60 rub, so 60 goes down to 48, and the second
// sort brings it to the front.
std::vector<int> Chord::voiced(int octave) const {
    std::vector<int> keys;
    for (int tone : tones) keys.push_back(near(root + tone, octave));
    std::sort(keys.begin(), keys.end());
    // Neighbouring keys rub; an octave apart they shine.
    for (size_t i = 1; i < keys.size(); ++i)
        if (keys[i] - keys[i - 1] == 1) keys[i] -= 12;
    std::sort(keys.begin(), keys.end());
    return keys;
}

// G/B in octave 4 starts at 59 with the distances 0, 3 and 8, so index 3 is B again, at 71. A bass
// already among the tones counts once; one from outside joins them.
int Chord::tone(int index, int octave) const {
    const int lowest = near(bass, octave);
    std::vector<int> above;  // each tone's distance from the bass, within one octave
    for (int tone : tones) above.push_back((root + tone - bass + 24) % 12);
    if (bass != root) above.push_back(0);
    std::sort(above.begin(), above.end());
    above.erase(std::unique(above.begin(), above.end()), above.end());
    return lowest + above[size_t(index) % above.size()] + 12 * (index / int(above.size()));
}

float frequencyOf(int key) { return 440 * std::exp2(float(key - 69) / 12); }

}  // namespace engine::audio
