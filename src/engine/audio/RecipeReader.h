/*
 * Holds the parsing state that turns a recipe's text into a Recipe. The section and instrument
 * being read stay in members between lines, so a line can depend on those before it. Chords and
 * tracks are gathered per section, apart from the playing methods, which take a section with a
 * first bar and a number of bars, so that one section can be set at several places.
 */
#pragma once
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/audio/Notation.h"
#include "engine/audio/Recipe.h"

namespace engine::audio {

bool readNumber(std::string_view text, float& number);

/// Reads one recipe file line by line and sets its patterns into notes.
class RecipeReader {
public:
    // Keeps only a reference to the shared instruments, so they must outlive the reader; the file
    // name is its own copy.
    RecipeReader(std::string file, const Instruments& shared) : file_(std::move(file)), shared_(shared) {}
    Recipe read(std::string_view text);

private:
    using Words = std::vector<std::string_view>;
    // Owns its strings, unlike Words, whose views are valid only as long as the text they point
    // into.
    struct Track {
        std::string instrument;
        std::string pattern;
        float volume = 1;
        int octaves = 0;  // above the instrument's own
        int grid = 0;
        int line = 0;
    };
    struct Section {
        std::vector<std::vector<Chord>> bars;  // one or more chords share a bar
        std::vector<Track> tracks;
    };
    struct Step;

    void readLine(std::string_view line);
    bool readSetting(const Words& words);
    bool readLayer(const Words& words);
    void readInstrument(const Words& words);
    void readSection(const Words& words);
    void readChords(const Words& words);
    void readTrack(std::string_view line, size_t colon);
    void eachOption(const Words& words, size_t from,
                    const std::function<bool(std::string_view, std::string_view)>& take);
    float number(std::string_view text);

    std::vector<Step> readPattern(const Track& track);
    int barsOf(const Section& section);
    void play(const Section& section, int firstBar, int bars);
    void playTrack(const Section& section, const Track& track, int firstBar, int bars);
    std::vector<int> keysOf(const Step& step, const Section& section, int bar, float partOfBar, int octave);
    void addNotes(const Step& step, std::vector<int> keys, const Track& track, float start, float end);
    float timeOf(float bar) const;  // with swing
    const Instrument& instrumentNamed(const Track& track);
    [[noreturn]] void fail(const std::string& problem) const;

    std::string file_;
    const Instruments& shared_;
    Recipe recipe_;
    // The transparent std::less<> finds a section by string_view without building a string, and a
    // map's entries stay in place when others are added.
    std::map<std::string, Section, std::less<>> sections_;
    std::vector<std::string> order_;
    std::string section_;  // the one being read
    Instrument* instrument_ = nullptr;
    Scale scale_;
    float tempo_ = 120;
    float beats_ = 4;
    float swing_ = 0;
    int grid_ = 8;
    int line_ = 0;
};

}  // namespace engine::audio
