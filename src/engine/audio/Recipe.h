#pragma once
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace engine::audio {

/// A value that changes over time. "800" stays; "800>200:0.1>50:1" goes from 800 to 200 in 0.1 s, then to 50 in 1 s.
class Slide {
public:
    explicit Slide(float value = 0) : points_{{0, value}} {}
    static bool read(std::string_view text, Slide& curve);
    float at(float time) const;

private:
    struct Point {
        float time;
        float value;
    };
    std::vector<Point> points_;
};

enum class Wave { Sine, Triangle, Saw, Square, Noise, Pluck };
enum class Filter { None, Low, High, Band };

/// One voice of an instrument. Times in seconds.
struct Layer {
    Wave wave = Wave::Sine;
    Slide pitch{1};   ///< factor of the note's frequency
    float hertz = 0;  ///< a fixed frequency in place of the note's
    Slide level{1};
    float attack = 0.003f;
    float decay = 0;    ///< until only `sustain` is left
    float sustain = 1;  ///< 0: the note rings for `decay`, however short it is played
    float release = 0.08f;
    float detune = 0;   ///< cents between two copies of the wave; makes it wide and warm
    float vibrato = 0;  ///< cents
    float rate = 5.5f;  ///< vibrations a second
    float ratio = 1;    ///< a second sine bends the wave: its frequency as a factor …
    Slide bend{0};      ///< … and how much it bends
    Filter filter = Filter::None;
    Slide cutoff{1000};  ///< hertz
    float focus = 0.7f;  ///< how sharply the filter stands out; of a plucked string: how bright it is

    float end(float held) const;  ///< when it has faded, for a note held that long
};

struct Instrument {
    std::vector<Layer> layers;
    float volume = 1;
    float pan = 0;     ///< -1 left, 1 right
    float reverb = 1;  ///< its share of the recipe's reverb
    int octave = 4;    ///< where degree 1 and chords lie
    float strum = 0;   ///< seconds between the notes of a chord

    float end(float held) const;
};
using Instruments = std::map<std::string, Instrument, std::less<>>;

struct Note {
    float start = 0;
    float held = 0;
    float frequency = 0;
    float volume = 1;
    float pan = 0;
    const Instrument* instrument = nullptr;
};

/// A sound or a piece of music as its text file describes it: which notes sound when, on what. How to write one is
/// told in assets/sounds/README.md.
struct Recipe {
    Recipe() = default;
    Recipe(Recipe&&) = default;  // notes point to instruments, so it can't be copied
    Recipe& operator=(Recipe&&) = default;

    Instruments instruments;
    std::vector<Note> notes;  ///< in the order in which they start
    float volume = 1;
    float reverb = 0;
    bool loops = false;
    float length = 0;  ///< seconds

    /// `file` names the text in errors. Instruments that it doesn't define itself come from the shared ones.
    static Recipe read(std::string_view text, const std::string& file, const Instruments& shared = {});
};

}  // namespace engine::audio
