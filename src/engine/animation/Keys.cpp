/*
 * Samples a list of keys at a time, and turns such lists into text and back. fromText cuts its
 * text at semicolons and hands what follows each colon to readKey. It accepts no key that lies
 * before its predecessor, and evaluate relies on that order because it searches by bisection.
 */
#include "engine/animation/Keys.h"

#include <algorithm>
#include <charconv>

#include "engine/reflect/MathTypes.h"

namespace engine {
namespace {

/// "0 1 0" or "0 1 0 OutBack", or with a single number.
bool readKey(std::string_view text, Keys::Key& key) {
    while (!text.empty() && std::isspace(uint8_t(text.back()))) text.remove_suffix(1);
    const size_t blank = text.find_last_of(" \t\n");
    const size_t word = blank == text.npos ? 0 : blank + 1;
    if (word < text.size() && std::isalpha(uint8_t(text[word]))) {
        const auto easing = parseEnum<Easing>(text.substr(word));
        if (!easing) return false;
        key.easing = *easing;
        text = text.substr(0, word);
    }
    // Three numbers are tried before one, so "2" fails the first attempt and is then spread to 2 2
    // 2.
    if (readNumbers(text, &key.value[0], 3)) return true;
    if (!readNumbers(text, &key.value[0], 1)) return false;
    key.value = vec3(key.value.x);
    return true;
}

std::string numberText(float number) {
    char digits[32];
    return std::string(digits, std::to_chars(digits, digits + sizeof digits, number).ptr);
}

}  // namespace

vec3 Keys::evaluate(float time) const {
    if (keys.empty()) return vec3(0);
    // Finds the first key strictly later than the time, so of several keys at one moment the last
    // counts, and the division below never meets a zero span. With keys at 0, 0.3 and 0.5, time
    // 0.4 lies halfway between the last two.
    const auto next =
        std::upper_bound(keys.begin(), keys.end(), time, [](float t, const Key& k) { return t < k.time; });
    if (next == keys.begin()) return next->value;
    if (next == keys.end()) return keys.back().value;
    const Key& before = *std::prev(next);
    return glm::mix(before.value, next->value, ease(next->easing, (time - before.time) / (next->time - before.time)));
}

std::string toText(const Keys& keys) {
    std::string text;
    for (const Keys::Key& key : keys.keys) {
        if (!text.empty()) text += "; ";
        text +=
            numberText(key.time) + ": " + typeInfo<vec3>().text(&key.value) + " " + std::string(enumName(key.easing));
    }
    return text;
}

bool fromText(std::string_view text, Keys& keys) {
    // Collected aside, so that a text refused halfway leaves the caller's keys as they were.
    Keys read;
    while (text.find_first_not_of(" \t\n") != text.npos) {
        const size_t end = std::min(text.find(';'), text.size());
        const std::string_view one = text.substr(0, end);
        const size_t colon = one.find(':');
        Keys::Key key;
        if (colon == one.npos || !readNumbers(one.substr(0, colon), &key.time, 1) ||
            !readKey(one.substr(colon + 1), key))
            return false;
        if (!read.keys.empty() && key.time < read.keys.back().time) return false;
        read.keys.push_back(key);
        // The last key may have no semicolon; without the limit this would cut beyond the end.
        text.remove_prefix(std::min(end + 1, text.size()));
    }
    keys = std::move(read);
    return true;
}

}  // namespace engine
