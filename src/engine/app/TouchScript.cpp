/*
 * Reads a whole script of timed touches at construction and plays it later as a task against the
 * game's clock. Each line loses its comment, is split into time, verb and place, and has its form
 * checked before a step runs, so an unknown verb in the last line fails at once. Playing waits
 * until a step is due, runs it to its end and only then turns to the next.
 */
#include "engine/app/TouchScript.h"

#include <fstream>
#include <sstream>

#include "engine/app/Finger.h"
#include "engine/frame/FrameLoop.h"
#include "engine/task/Scheduler.h"

namespace engine {
namespace {

std::string trimmed(std::string_view text) {
    const size_t first = text.find_first_not_of(" \t\r");
    return first == text.npos ? "" : std::string(text.substr(first, text.find_last_not_of(" \t\r") - first + 1));
}

/// Cuts " word " and what follows from the end of a text.
std::string takeAfter(std::string& text, const std::string& word) {
    // The last match counts, so a place may hold the word itself: "a to b to c" is cut into "a to
    // b" and "c".
    const size_t at = text.rfind(" " + word + " ");
    if (at == text.npos) return "";
    std::string rest = trimmed(std::string_view(text).substr(at + word.size() + 2));
    text = trimmed(std::string_view(text).substr(0, at));
    return rest;
}

}  // namespace

TouchScript::TouchScript(const std::filesystem::path& file) : name_(file.string()) {
    std::ifstream input(file);
    if (!input) throw InputError("can't read " + name_);
    std::string text;
    for (int line = 1; std::getline(input, text); ++line) {
        // Only a # right after a space cuts the line, so a place may have one inside a word. Lines
        // that begin with # are dropped below.
        if (const size_t comment = text.find(" #"); comment != text.npos) text.resize(comment);
        text = trimmed(text);
        if (!text.empty() && text[0] != '#') steps_.push_back(read(line, text));
    }
}

TouchScript::Step TouchScript::read(int line, std::string_view text) const {
    const std::string where = name_ + ":" + std::to_string(line) + ": ";
    // The constructor passes no empty text, so text[0] exists. The plus sign stays in the text,
    // since reading a float accepts it.
    Step step{.line = line, .fromLast = text[0] == '+'};
    std::istringstream words{std::string(text)};
    if (!(words >> step.time >> step.verb)) throw InputError(where + "expected a time and what to do");
    std::getline(words, step.place);
    step.place = trimmed(step.place);
    if (step.verb == "hold") {
        const std::string length = takeAfter(step.place, "for");
        // "540 300 for 2" leaves the place "540 300" and 2 seconds; without "for" a hold lasts 1
        // second.
        step.seconds = length.empty() ? 1 : std::strtof(length.c_str(), nullptr);
    } else if (step.verb == "drag") {
        step.to = takeAfter(step.place, "to");
        if (step.to.empty()) throw InputError(where + "a drag needs \"to\" and a second place");
    } else if (step.verb == "key") {
        if (step.place != "back") throw InputError(where + "the only key is \"back\"");
    } else if (step.verb != "tap" && step.verb != "picture") {
        throw InputError(where + "\"" + step.verb + "\" is none of tap, hold, drag, key back, picture");
    }
    if (step.place.empty()) throw InputError(where + step.verb + " what?");
    return step;
}

Task<> TouchScript::play(std::function<void(const std::string& file)> savePicture) const {
    // A first step with a plus counts from when playing begins, not from time 0.
    double last = frameTime().time;
    for (const Step& step : steps_) {
        // A time of its own that has already passed is due at once: if the step before ended at
        // 13, "12.5" has nothing left to wait for.
        const double due = step.fromLast ? last + step.time : step.time;
        co_await waitUntil([due] { return frameTime().time >= due; });
        std::string problem;
        try {
            co_await run(step, savePicture);
        } catch (const InputError& error) {
            problem = error.what();
        }
        // Only an InputError gets the file and line put in front; other exceptions leave the task
        // as they are.
        if (!problem.empty()) throw InputError(name_ + ":" + std::to_string(step.line) + ": " + problem);
        last = frameTime().time;
    }
}

Task<> TouchScript::run(const Step& step, std::function<void(const std::string& file)> savePicture) {
    // read() lets no other verb through and the verbs exclude one another, so exactly one of these
    // lines acts.
    if (step.verb == "tap") co_await finger::tap(step.place);
    if (step.verb == "hold") co_await finger::hold(step.place, step.seconds);
    if (step.verb == "drag") co_await finger::drag(step.place, step.to);
    if (step.verb == "key") co_await finger::pressBack();
    if (step.verb == "picture") savePicture(step.place);
}

}  // namespace engine
