/*
 * Reads a recipe's text line by line, then turns its sections into timed notes. Lines build on
 * those before: a wave joins the latest instrument, chords and patterns the latest section.
 * Sections are laid end to end only after the last line, so key, tempo, beats, swing and loop hold
 * for the whole piece wherever they stand. playTrack() walks a pattern, keysOf() picks the keys
 * and addNotes() writes the notes, which point to instruments inside recipe_. A problem throws and
 * ends the reading.
 */
#include "engine/audio/RecipeReader.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "engine/base/Error.h"

namespace engine::audio {
namespace {

std::vector<std::string_view> split(std::string_view text, char separator = ' ') {
    std::vector<std::string_view> words;
    while (!text.empty()) {
        const std::string_view word = text.substr(0, text.find(separator));
        if (!word.empty()) words.push_back(word);
        text.remove_prefix(std::min(word.size() + 1, text.size()));
    }
    return words;
}

/// The same small irregularity for the same note, always: -1 to 1.
float human(float time, int key) {
    // Time is rounded to milliseconds and mixed without any random state, so reading a recipe
    // twice gives the same notes.
    uint32_t bits = uint32_t(std::lround(time * 1000)) * 2654435761u ^ uint32_t(key) * 40503u;
    bits = (bits ^ (bits >> 15)) * 2246822519u;
    return float((bits >> 8) & 0xffff) / 32768 - 1;
}

}  // namespace

// The whole text must be one number: 0.5s fails, as do an empty text and the inf and nan that
// from_chars() takes. The number may have changed even then.
bool readNumber(std::string_view text, float& number) {
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size() && std::isfinite(number);
}

/// One place of a pattern.
struct RecipeReader::Step {
    enum Kind { Rest, Hold, Degree, ChordTone, Strike } kind = Rest;
    int value = 0;  // degree or index of the chord's tone
    int semitones = 0;
    float volume = 1;
};

Recipe RecipeReader::read(std::string_view text) {
    while (!text.empty()) {
        const std::string_view line = text.substr(0, text.find('\n'));
        ++line_;
        // A comment inside a line needs a space on both sides of its sign, so that F# in a key or
        // chord stays whole.
        if (!line.starts_with('#')) readLine(line.substr(0, line.find(" # ")));
        text.remove_prefix(std::min(line.size() + 1, text.size()));
    }
    if (order_.empty())
        for (const auto& [name, section] : sections_) order_.push_back(name);
    int bar = 0;
    for (const std::string& name : order_) {
        const auto found = sections_.find(name);
        if (found == sections_.end()) fail("no section is called " + name);
        const int bars = barsOf(found->second);
        play(found->second, bar, bars);
        bar += bars;
    }
    std::ranges::stable_sort(recipe_.notes, {}, &Note::start);
    // A loop lasts whole bars, so that it starts again on the beat. What plays once lasts until
    // its last note has faded, and 0.4 s longer if there is reverb.
    recipe_.length = timeOf(float(bar));
    if (!recipe_.loops) {
        recipe_.length = 0;
        for (const Note& note : recipe_.notes)
            recipe_.length = std::max(recipe_.length, note.start + note.instrument->end(note.held));
        recipe_.length += recipe_.reverb > 0 ? 0.4f : 0;
    }
    // Moving a map keeps its elements in place, so the notes' pointers to instruments stay valid.
    // The reader is spent afterwards.
    return std::move(recipe_);
}

void RecipeReader::readLine(std::string_view line) {
    const Words words = split(line);
    if (words.empty()) return;
    // Looked for first, so a track's instrument may be named like a command. The space after the
    // colon matters: slides such as 800>200:0.1 have colons too.
    if (const size_t colon = line.find(": "); colon != std::string_view::npos)
        readTrack(line, colon);
    else if (words[0] == "instrument")
        readInstrument(words);
    else if (words[0] == "section")
        readSection(words);
    else if (words[0] == "chords")
        readChords(words);
    else if (words[0] == "play")
        order_.assign(words.begin() + 1, words.end());
    else if (!readSetting(words) && !readLayer(words))
        fail("can't read \"" + std::string(words[0]) + "\"");
}

bool RecipeReader::readSetting(const Words& words) {
    if (words[0] == "loop") return recipe_.loops = true;
    if (words[0] == "key") {
        if (words.size() != 3 || !Scale::read(words[1], words[2], scale_)) fail("unknown key");
        return true;
    }
    if (words.size() != 2) return false;
    // At least 1, because timeOf() divides by the tempo.
    if (words[0] == "tempo") return tempo_ = std::max(1.f, number(words[1])), true;
    if (words[0] == "beats") return beats_ = std::max(1.f, number(words[1])), true;
    // The comma answers true whatever the number; otherwise a swing of 0 would count as a line
    // that wasn't understood.
    if (words[0] == "swing") return swing_ = number(words[1]), true;
    if (words[0] == "volume") return recipe_.volume = number(words[1]), true;
    if (words[0] == "reverb") return recipe_.reverb = number(words[1]), true;
    // readPattern() and playTrack() divide by the grid, so 0 and less become 1.
    if (words[0] == "grid") return grid_ = std::max(1, int(number(words[1]))), true;
    return false;
}

void RecipeReader::eachOption(const Words& words, size_t from,
                              const std::function<bool(std::string_view, std::string_view)>& take) {
    for (size_t i = from; i < words.size(); ++i) {
        const size_t equals = words[i].find('=');
        if (equals == std::string_view::npos || !take(words[i].substr(0, equals), words[i].substr(equals + 1)))
            fail("can't read \"" + std::string(words[i]) + "\"");
    }
}

void RecipeReader::readInstrument(const Words& words) {
    if (words.size() < 2) fail("an instrument needs a name");
    // Map elements stay where they are when others join, so instrument_ holds good for the wave
    // lines that follow. A name defined again starts empty.
    instrument_ = &recipe_.instruments[std::string(words[1])];
    *instrument_ = {};
    eachOption(words, 2, [&](std::string_view name, std::string_view value) {
        if (name == "octave") return instrument_->octave = int(number(value)), true;
        static const std::map<std::string_view, float Instrument::*> numbers{{"volume", &Instrument::volume},
                                                                             {"pan", &Instrument::pan},
                                                                             {"reverb", &Instrument::reverb},
                                                                             {"strum", &Instrument::strum}};
        const auto found = numbers.find(name);
        if (found == numbers.end()) return false;
        instrument_->*found->second = number(value);
        return true;
    });
}

bool RecipeReader::readLayer(const Words& words) {
    static const std::map<std::string_view, Wave> waves{{"sine", Wave::Sine},   {"triangle", Wave::Triangle},
                                                        {"saw", Wave::Saw},     {"square", Wave::Square},
                                                        {"noise", Wave::Noise}, {"pluck", Wave::Pluck}};
    static const std::map<std::string_view, Filter> filters{
        {"low", Filter::Low}, {"high", Filter::High}, {"band", Filter::Band}};
    static const std::map<std::string_view, Slide Layer::*> curves{
        {"pitch", &Layer::pitch}, {"level", &Layer::level}, {"bend", &Layer::bend}};
    static const std::map<std::string_view, float Layer::*> numbers{
        {"hertz", &Layer::hertz},     {"attack", &Layer::attack},   {"decay", &Layer::decay},
        {"sustain", &Layer::sustain}, {"release", &Layer::release}, {"detune", &Layer::detune},
        {"vibrato", &Layer::vibrato}, {"rate", &Layer::rate},       {"ratio", &Layer::ratio},
        {"focus", &Layer::focus}};
    const auto wave = waves.find(words[0]);
    if (wave == waves.end()) return false;
    if (!instrument_) fail("a wave belongs below an instrument");
    Layer layer;
    layer.wave = wave->second;
    bool sustains = false;
    eachOption(words, 1, [&](std::string_view name, std::string_view value) {
        sustains |= name == "sustain";
        if (const auto found = filters.find(name); found != filters.end()) {
            layer.filter = found->second;
            return Slide::read(value, layer.cutoff);
        }
        if (const auto found = curves.find(name); found != curves.end())
            return Slide::read(value, layer.*found->second);
        if (const auto found = numbers.find(name); found != numbers.end())
            return layer.*found->second = number(value), true;
        return false;
    });
    // A decay without a sustain beside it fades to nothing: "sine decay=0.5" ends after 0.503 s
    // however long it is held. A pluck is left out, as Layer::end() goes by its decay anyway.
    if (layer.decay > 0 && !sustains && layer.wave != Wave::Pluck) layer.sustain = 0;
    instrument_->layers.push_back(layer);
    return true;
}

void RecipeReader::readSection(const Words& words) {
    if (words.size() != 2 && !(words.size() == 4 && words[2] == "="))
        fail("a section is written \"section NAME\" or \"section NAME = OTHER\"");
    section_ = words[1];
    if (words.size() == 2) {
        sections_[section_] = {};
        return;
    }
    const auto other = sections_.find(words[3]);
    if (other == sections_.end()) fail("no section is called " + std::string(words[3]));
    sections_[section_] = Section(other->second);
    for (Track& track : sections_[section_].tracks) track.line = 0;  // taken over; a new line replaces it
}

void RecipeReader::readChords(const Words& words) {
    // This makes the section if it doesn't exist yet, so a text can do without section lines. In
    // "chords Am F,G" the second bar is shared by F and G.
    auto& bars = sections_[section_].bars;
    bars.clear();
    for (size_t i = 1; i < words.size(); ++i) {
        std::vector<Chord>& bar = bars.emplace_back();
        for (std::string_view name : split(words[i], ','))
            if (!Chord::read(name, bar.emplace_back())) fail("unknown chord " + std::string(name));
    }
}

void RecipeReader::readTrack(std::string_view line, size_t colon) {
    const Words words = split(line.substr(0, colon));
    auto& tracks = sections_[section_].tracks;
    if (words.empty()) {  // a line that begins with the colon goes on with the one above
        if (tracks.empty()) fail("there is no pattern to go on with");
        tracks.back().pattern += line.substr(colon + 1);
        return;
    }
    // grid_ is taken as it stands now; a later grid line changes only the patterns below it.
    Track track{.instrument = std::string(words[0]), .pattern = std::string(line.substr(colon + 1)), .grid = grid_};
    track.line = line_;
    eachOption(words, 1, [&](std::string_view name, std::string_view value) {
        if (name == "volume") return track.volume = number(value), true;
        if (name == "up") return track.octaves = int(number(value)), true;
        if (name == "grid") return track.grid = std::max(1, int(number(value))), true;
        return false;
    });
    // The first new line for an instrument drops the pattern taken over from another section.
    // Lines written here carry their number, so several for one instrument sound together.
    std::erase_if(tracks, [&](const Track& old) { return old.line == 0 && old.instrument == track.instrument; });
    tracks.push_back(std::move(track));
}

std::vector<RecipeReader::Step> RecipeReader::readPattern(const Track& track) {
    std::vector<Step> steps;
    for (char letter : track.pattern) {
        // Bar lines may be left out, but where one stands the bar must be full: after 7 steps on a
        // grid of 8 it fails for bar 1.
        if (letter == '|' && steps.size() % size_t(track.grid) != 0)
            fail("bar " + std::to_string(steps.size() / size_t(track.grid) + 1) + " of " + track.instrument +
                 " doesn't have " + std::to_string(track.grid) + " steps");
        if (letter == ' ' || letter == '|') continue;
        // Marks change the step before them, and those for pitch add up: 1'' is two octaves
        // higher, 1'+ is 13 semitones higher.
        if (letter == '\'' || letter == ',' || letter == '+' || letter == '_' || letter == '!') {
            if (steps.empty()) fail("a mark stands behind a note");
            if (letter == '!')
                steps.back().volume = 1.3f;
            else
                steps.back().semitones += letter == '\'' ? 12 : letter == ',' ? -12 : letter == '+' ? 1 : -1;
            continue;
        }
        Step step;
        if (letter >= '1' && letter <= '7')
            step = {Step::Degree, letter - '0'};
        else if (letter >= 'a' && letter <= 'h')
            step = {Step::ChordTone, letter - 'a'};
        else if (letter == 'x' || letter == 'X' || letter == 'o')
            step = {Step::Strike, 0, 0, letter == 'X' ? 1.3f : letter == 'o' ? 0.5f : 1.f};
        else if (letter == '-')
            step = {Step::Hold};
        else if (letter != '.')
            fail(std::string("unknown sign in a pattern: ") + letter);
        steps.push_back(step);
    }
    while (steps.size() % size_t(track.grid) != 0) steps.emplace_back();  // only whole bars are repeated
    // By now a whole number of bars, as barsOf() divides by the grid: 20 steps on a grid of 16
    // have become 32.
    return steps;
}

// The longest part sets the length and shorter ones repeat: under four bars of chords, a pattern
// of one bar is played four times.
int RecipeReader::barsOf(const Section& section) {
    int bars = std::max(1, int(section.bars.size()));
    for (const Track& track : section.tracks) bars = std::max(bars, int(readPattern(track).size()) / track.grid);
    return bars;
}

void RecipeReader::play(const Section& section, int firstBar, int bars) {
    for (const Track& track : section.tracks) playTrack(section, track, firstBar, bars);
}

void RecipeReader::playTrack(const Section& section, const Track& track, int firstBar, int bars) {
    const std::vector<Step> steps = readPattern(track);
    if (steps.empty()) return;
    const int octave = instrumentNamed(track).octave + track.octaves;
    const int count = bars * track.grid;
    const bool repeats = int(steps.size()) < count;
    for (int i = 0; i < count; ++i) {
        const Step& step = steps[size_t(i) % steps.size()];
        if (step.kind == Step::Rest || step.kind == Step::Hold) continue;
        // In a repeated pattern, a hold at the front lengthens the last note of the round before:
        // -..1 over two bars of 4 steps gives the first 1 two steps, the second only one.
        int end = i + 1;
        while (end < count && (repeats || end < int(steps.size())) &&
               steps[size_t(end) % steps.size()].kind == Step::Hold)
            ++end;
        const float part = float(i % track.grid) / float(track.grid);
        addNotes(step, keysOf(step, section, i / track.grid, part, octave), track,
                 timeOf(float(firstBar) + float(i) / float(track.grid)),
                 timeOf(float(firstBar) + float(end) / float(track.grid)));
    }
}

std::vector<int> RecipeReader::keysOf(const Step& step, const Section& section, int bar, float partOfBar, int octave) {
    std::vector<int> keys;
    if (step.kind == Step::Degree) {
        keys = {scale_.key(step.value, octave)};
    } else if (section.bars.empty()) {
        // Without chords, a chord tone or strike falls on the C of the octave, 60 in octave 4, so
        // drums need no chords line.
        keys = {12 * (octave + 1)};
    } else {
        const auto& chords = section.bars[size_t(bar) % section.bars.size()];
        // Chords share the bar evenly: of two on a grid of 16, the second begins 8 steps in (0.5 *
        // 2 = 1). The small addition keeps rounding from choosing the chord before.
        const Chord& chord = chords[size_t(partOfBar * float(chords.size()) + 1e-4f)];
        keys = step.kind == Step::Strike ? chord.voiced(octave) : std::vector{chord.tone(step.value, octave)};
    }
    for (int& key : keys) key += step.semitones;
    return keys;
}

void RecipeReader::addNotes(const Step& step, std::vector<int> keys, const Track& track, float start, float end) {
    const Instrument& instrument = instrumentNamed(track);
    // Drums don't play chords: what has only fixed frequencies sounds once.
    bool pitched = false;
    for (const Layer& layer : instrument.layers) pitched |= layer.hertz == 0 && layer.wave != Wave::Noise;
    if (!pitched) keys.resize(1);
    // Music played by hand is never quite even; single sounds are.
    const float looseness = recipe_.loops ? 1.f : 0.f;
    for (size_t i = 0; i < keys.size(); ++i) {
        // Looseness makes a note up to 8 ms late but never early, so it can't push one before 0. A
        // strum of 0.02 puts the third key another 0.04 s later.
        const float late = looseness * 0.004f * (1 + human(start, keys[i])) + instrument.strum * float(i);
        // 50 is added to the key so that loudness doesn't vary in step with lateness. The square
        // root keeps chords from growing too loud: four keys get half the volume each.
        const float volume = step.volume * track.volume * (1 + looseness * 0.12f * human(start, keys[i] + 50)) /
                             std::sqrt(float(keys.size()));
        recipe_.notes.push_back({start + late, std::max(0.01f, (end - start) * 0.96f), frequencyOf(keys[i]), volume,
                                 instrument.pan, &instrument});
    }
}

float RecipeReader::timeOf(float bar) const {
    const float beat = bar * beats_;
    // Rounding may leave 3 beats at 2.99999; the small addition counts them as 3, and max() lifts
    // the tiny negative rest to 0.
    const float whole = std::floor(beat + 1e-4f);
    const float part = std::max(0.f, beat - whole);
    // Swing stretches the first half of a beat and squeezes the second, while whole beats stay
    // put. At 0.2 both formulas put the middle at 0.6, which at tempo 120 is 0.3 s in place of
    // 0.25.
    const float swung = part < 0.5f ? part * (1 + swing_) : 1 - (1 - part) * (1 - swing_);
    return (whole + swung) * 60 / tempo_;
}

// The recipe's own instrument wins over a shared one of that name. A shared one is copied at its
// first use and found among the recipe's own from then on.
const Instrument& RecipeReader::instrumentNamed(const Track& track) {
    if (const auto own = recipe_.instruments.find(track.instrument); own != recipe_.instruments.end())
        return own->second;
    const auto shared = shared_.find(track.instrument);
    if (shared == shared_.end()) fail("no instrument is called " + track.instrument);
    // A copy of its own: the recipe may outlive the shared ones.
    return recipe_.instruments.emplace(track.instrument, shared->second).first->second;
}

float RecipeReader::number(std::string_view text) {
    float value = 0;
    if (!readNumber(text, value)) fail("not a number: " + std::string(text));
    return value;
}

// Never returns: callers go on to use what they looked for without a further test.
void RecipeReader::fail(const std::string& problem) const {
    throw InputError(file_ + ":" + std::to_string(line_) + ": " + problem);
}

}  // namespace engine::audio
