// Reads clip files and works their movements out in small steps.
#include <cmath>
#include <pugixml.hpp>

#include "engine/animation/Clip.h"
#include "engine/animation/Keys.h"
#include "engine/base/Error.h"
#include "engine/reflect/MathTypes.h"

namespace engine {
namespace {

// Track::at mixes between these samples, so a higher rate follows quick movements more closely at
// the price of more poses.
constexpr float StepsPerSecond = 30;

/// What the movements of one part add up to at a moment.
struct Sum {
    // The defaults change nothing: moves and degrees are added to 0, scale and alpha multiplied
    // onto 1.
    vec3 move{0};
    // Angles are added up as degrees and become one rotation at the end, so the order of the
    // movements doesn't matter.
    vec3 degrees{0};
    vec3 scale{1};
    float alpha = 1;
};

/// One movement of one part: adds its share at a time, given in seconds and as a part of the clip.
struct Movement {
    // The channels that add touches. Animator writes only those, so one left out here would never
    // show.
    uint8_t channels = 0;
    std::function<void(Sum&, float seconds, float progress)> add;
};

class ClipReader {
public:
    ClipReader(const std::string& file, const std::string& text) : file_(file), text_(text) {}

    std::map<std::string, Ref<Clip>, std::less<>> read() {
        pugi::xml_document document;
        // Parses a copy; text_ stays as it was, and fail can count its lines.
        const auto result = document.load_buffer(text_.data(), text_.size());
        if (!result) fail(result.offset, result.description());
        const pugi::xml_node root = document.document_element();
        std::map<std::string, Ref<Clip>, std::less<>> clips;
        for (const pugi::xml_node element : root.children("clip")) {
            // The blend of the root is the default for clips that give none.
            const Ref<Clip> clip = readClip(element, root.attribute("blend").as_float(0));
            // "Get Hurt, GetHurt": one movement that is asked for by several names.
            std::string_view names = element.attribute("name").as_string();
            while (!names.empty()) {
                // In "Get Hurt, GetHurt" the comma is at 8: the first name is taken, 9 characters
                // go, then the space. The second name has no comma and runs to the end. Both names
                // share one clip.
                const size_t comma = std::min(names.find(','), names.size());
                const std::string_view name = names.substr(0, comma);
                if (!clips.emplace(name, clip).second) fail(element, "a second clip of the name " + std::string(name));
                names.remove_prefix(std::min(comma + 1, names.size()));
                names.remove_prefix(std::min(names.find_first_not_of(' '), names.size()));
            }
        }
        return clips;
    }

private:
    Ref<Clip> readClip(pugi::xml_node element, float blend) {
        auto clip = make<Clip>();
        clip->length = number(element, "length", 1);
        clip->loop = element.attribute("loop").as_bool();
        clip->blend = number(element, "blend", blend);
        // Later steps divide by the length, so it must be above 0.
        if (!element.attribute("name") || clip->length <= 0) fail(element, "a clip needs a name and a length");
        // All movements of a part are gathered first, because begin gives each part a single
        // track. A plain list keeps the parts in the order of the file.
        std::vector<std::pair<std::string, std::vector<Movement>>> parts;
        for (const pugi::xml_node child : element.children()) {
            // Text between the elements comes as nodes too.
            if (child.type() != pugi::node_element) continue;
            if (std::string_view(child.name()) == "event") {
                clip->events.push_back(readEvent(child));
                continue;
            }
            const std::string part = child.attribute("part").as_string();
            if (part.empty()) fail(child, "a movement needs its part");
            auto known = std::find_if(parts.begin(), parts.end(), [&](const auto& p) { return p.first == part; });
            if (known == parts.end()) known = parts.emplace(parts.end(), part, std::vector<Movement>());
            known->second.push_back(readMovement(child));
        }
        // The animator walks the events with a single index and relies on this order.
        std::stable_sort(clip->events.begin(), clip->events.end(),
                         [](const ClipEvent& a, const ClipEvent& b) { return a.at < b.at; });
        for (const auto& [part, movements] : parts) clip->tracks.push_back(workOut(*clip, part, movements));
        return clip;
    }

    static Clip::Track workOut(const Clip& clip, const std::string& part, const std::vector<Movement>& movements) {
        Clip::Track track{part, 0, {}};
        for (const Movement& movement : movements) track.channels |= movement.channels;
        // Rounded up: 0.75 s gives 23 steps and thus 24 poses. There is always at least one step,
        // hence the two poses that Track::at needs.
        const int steps = std::max(1, int(std::ceil(clip.length * StepsPerSecond)));
        for (int step = 0; step <= steps; ++step) {
            // Worked out from the step number rather than added up, so the last pose lies exactly
            // at the end.
            const float progress = float(step) / float(steps);
            Sum sum;
            for (const Movement& movement : movements) movement.add(sum, progress * clip.length, progress);
            track.poses.push_back({sum.move, fromDegrees(sum.degrees), sum.scale, sum.alpha});
        }
        return track;
    }

    ClipEvent readEvent(pugi::xml_node element) {
        ClipEvent event;
        event.at = number(element, "at", 0);
        event.call = element.attribute("call").as_string();
        // Stays text here; whether it is a number is decided when the event fires.
        event.value = element.attribute("value").as_string();
        if (event.call.empty()) fail(element, "an event needs the member it calls");
        return event;
    }

    Movement readMovement(pugi::xml_node element) {
        const std::string_view kind = element.name();
        if (kind == "keys") return readKeys(element);
        const float times = number(element, "times", 1), phase = number(element, "phase", 0);
        // Goes from 0 to 1, back through 0 to -1 and home again: with the defaults, progress 0.25
        // gives 1 and 0.75 gives -1. A whole number of times ends where it began, so a loop shows
        // no jump.
        const auto wave = [=](float progress) { return std::sin((progress * times + phase) * 6.2831853f); };
        // Stays between 0 and 1: with the defaults it is 0 at both ends and 1 in the middle.
        const auto hump = [=](float progress) {
            return 0.5f - 0.5f * std::cos((progress * times + phase) * 6.2831853f);
        };
        // Comes before the vector is read, because here "by" is a single number.
        if (kind == "squash") {
            const float by = number(element, "by", 0);
            return {PartPose::Scale, [=](Sum& sum, float, float progress) {
                        const float flat = by * hump(progress);
                        // At its height, a "by" of 0.1 makes the part 0.9 high and 1.05 wide and
                        // deep.
                        sum.scale *= vec3(1 + flat / 2, 1 - flat, 1 + flat / 2);
                    }};
        }
        const vec3 by = vector(element, "by");
        if (kind == "bob")
            return {PartPose::Move, [=](Sum& sum, float, float progress) { sum.move += by * hump(progress); }};
        if (kind == "shift") return {PartPose::Move, [=](Sum& sum, float, float) { sum.move += by; }};
        if (kind == "swing")
            return {PartPose::Turn, [=](Sum& sum, float, float progress) { sum.degrees += by * wave(progress); }};
        if (kind == "lean") return {PartPose::Turn, [=](Sum& sum, float, float) { sum.degrees += by; }};
        // Ends turned by the full amount, so a loop runs on smoothly only with whole turns.
        if (kind == "spin")
            return {PartPose::Turn, [=](Sum& sum, float, float progress) { sum.degrees += by * progress; }};
        fail(element, "no such movement: " + std::string(kind));
    }

    Movement readKeys(pugi::xml_node element) {
        const Keys move = keys(element, "move"), turn = keys(element, "turn"), scale = keys(element, "scale"),
                   fade = keys(element, "fade");
        // Only the attributes that have keys claim their channel, so a part that merely turns
        // keeps its place, size and alpha.
        const auto channel = [](const Keys& given, int bit) { return given.empty() ? 0 : bit; };
        const int channels = channel(move, PartPose::Move) | channel(turn, PartPose::Turn) |
                             channel(scale, PartPose::Scale) | channel(fade, PartPose::Alpha);
        if (channels == 0) fail(element, "keys need move, turn, scale or fade");
        // Keys are asked in seconds from the start of the clip, where the other movements use
        // progress. The function holds copies of the keys, as it outlives this call.
        return {uint8_t(channels), [=](Sum& sum, float seconds, float) {
                    sum.move += move.evaluate(seconds);
                    sum.degrees += turn.evaluate(seconds);
                    // An absent scale or fade is left out, so that the product of the other
                    // movements stands.
                    if (!scale.empty()) sum.scale *= scale.evaluate(seconds);
                    if (!fade.empty()) sum.alpha *= fade.evaluate(seconds).x;
                }};
    }

    Keys keys(pugi::xml_node element, const char* name) {
        Keys read;
        if (!fromText(element.attribute(name).as_string(), read))
            fail(element, std::string("unreadable keys: ") + name);
        return read;
    }
    float number(pugi::xml_node element, const char* name, float otherwise) {
        const pugi::xml_attribute attribute = element.attribute(name);
        float read = otherwise;
        // Only a missing attribute gets the default; one that is there but can't be read is an
        // error.
        if (attribute && !readNumbers(attribute.as_string(), &read, 1))
            fail(element, std::string("no number: ") + name);
        return read;
    }
    vec3 vector(pugi::xml_node element, const char* name) {
        vec3 read{0};
        if (!readNumbers(element.attribute(name).as_string(), &read[0], 3))
            fail(element, std::string("needs three numbers: ") + name);
        return read;
    }

    [[noreturn]] void fail(pugi::xml_node element, const std::string& what) { fail(element.offset_debug(), what); }
    [[noreturn]] void fail(std::ptrdiff_t offset, const std::string& what) {
        const auto line =
            1 + std::count(text_.begin(), text_.begin() + std::min(offset, std::ptrdiff_t(text_.size())), '\n');
        throw InputError(file_ + ":" + std::to_string(line) + ": " + what);
    }

    // Both are references, so the reader must not outlive the strings it was given.
    const std::string& file_;
    const std::string& text_;
};

}  // namespace

// The reader is gone once clips_ is filled. The parts of all clips are then gathered in one set,
// which lets an animator bind its objects once for every state.
ClipSet::ClipSet(const std::string& file, const std::string& text) : clips_(ClipReader(file, text).read()) {
    for (const auto& [name, clip] : clips_)
        for (const Clip::Track& track : clip->tracks) parts_.insert(track.part);
}

}  // namespace engine
