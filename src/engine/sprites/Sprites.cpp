/*
 * Reads rules of the form "address = picture" from text files and builds sprites from them when
 * they are first asked for. An address is looked up among exact rules, then among patterns with
 * stars, whose captured parts are put into the picture's text before that is split into layers.
 * Layers may name other sprites, which leads back into `find`. Apart from this it keeps a list of
 * model pictures, whose atlas cells are reserved while painting and filled later, a few at a time.
 */
#include "engine/sprites/Sprites.h"

#include <charconv>
#include <chrono>

#include "engine/assets/Catalogue.h"
#include "engine/base/Log.h"
#include "engine/frame/Screen.h"
#include "engine/gl/Picture.h"
#include "engine/theme/LineReader.h"

namespace engine {

namespace {

/// Fills `captured` with what the stars stand for.
bool matches(std::string_view pattern, std::string_view text, std::vector<std::string>& captured) {
    const size_t star = pattern.find('*');
    if (star == std::string_view::npos) return pattern == text;
    // A text shorter than the part before the star fails here too, so the removal below stays
    // within it.
    if (text.substr(0, star) != pattern.substr(0, star)) return false;
    pattern.remove_prefix(star + 1);
    text.remove_prefix(star);
    const size_t count = captured.size();
    // Tries the shortest capture first and goes back when the rest doesn't fit. For "icon-*-*" and
    // "icon-a-b" the first star tries nothing, then "a", and the second ends with "b".
    for (size_t length = 0; length <= text.size(); ++length) {
        // Drops what the last try left behind, including captures of the stars after this one.
        captured.resize(count);
        captured.emplace_back(text.substr(0, length));
        if (matches(pattern, text.substr(length), captured)) return true;
    }
    captured.resize(count);
    return false;
}

/// "Atlas[name]" is known as "name" too.
std::string_view shortAddress(std::string_view address) {
    const size_t open = address.find('[');
    if (open == std::string_view::npos || !address.ends_with(']')) return address;
    // In "Icons[star]" the bracket opens at 5 of 11 characters, so 4 are taken from 6 on: "star".
    return address.substr(open + 1, address.size() - open - 2);
}

std::string insertCaptured(const std::string& layers, const std::vector<std::string>& captured) {
    std::string text;
    for (size_t i = 0; i < layers.size(); ++i) {
        // "$1" is the first capture. A number without a capture, such as "$3" where there are two,
        // is left in the text as it stands, and so is "$0", whose index wraps round to a huge one.
        const size_t number = layers[i] == '$' && i + 1 < layers.size() ? size_t(layers[i + 1] - '1') : size_t(-1);
        if (number >= captured.size()) {
            text += layers[i];
        } else {
            text += captured[number];
            ++i;
        }
    }
    return text;
}

/// The same address always picks the same one; numbers that follow each other pick different ones.
size_t numberOf(const std::vector<std::string>& captured) {
    // The last capture with a digit decides, by its first run of digits: "shop2" and "item12b"
    // give 12. A number too large for the type counts as 0.
    for (auto text = captured.rbegin(); text != captured.rend(); ++text) {
        size_t number = 0;
        const size_t digits = text->find_first_of("0123456789");
        if (digits == std::string::npos) continue;
        std::from_chars(text->data() + digits, text->data() + text->size(), number);
        return number;
    }
    // Without digits, the characters are mixed into a number: "ab" gives 97 * 31 + 98 = 3105.
    // Overflow merely wraps, as the type is unsigned.
    size_t sum = 0;
    for (const std::string& text : captured)
        for (const char c : text) sum = sum * 31 + uint8_t(c);
    return sum;
}

std::string countryFlag(std::string_view code) {
    std::string flag;
    // Each letter becomes a regional indicator, and fonts show two of them as one flag. The bit 32
    // makes capitals small, so "DE" and "de" both end in the bytes A9 and AA.
    for (const char letter : code.substr(0, 2)) flag += {'\xF0', '\x9F', '\x87', char(0xA6 + ((letter | 32) - 'a'))};
    return flag;
}

// Any word that starts outside ASCII counts, accented letters included.
bool isEmoji(std::string_view word) { return !word.empty() && uint8_t(word[0]) >= 0x80; }

/// Some editors write an invisible mark behind an emoji that could also be a letter.
std::string_view withoutMark(std::string_view emoji) {
    constexpr std::string_view Mark = "\uFE0F";
    return emoji.ends_with(Mark) ? emoji.substr(0, emoji.size() - Mark.size()) : emoji;
}

ModelView readModel(LineReader& line) {
    ModelView view;
    view.address = line.word();
    while (true) {
        if (const size_t sign = line.peek().find('='); sign != std::string_view::npos) {
            const std::string word(line.word());
            // Rewritten as markup: level=3 becomes level="3", with a space in front.
            view.attributes += " " + word.substr(0, sign) + "=\"" + word.substr(sign + 1) + "\"";
        } else if (line.take("view")) {
            // Angles that are left out keep their defaults: "view 90" changes the first and leaves
            // 15 and 0.
            for (int i = 0; i < 3 && line.hasNumber(); ++i) view.turn[i] = line.number();
        } else if (line.take("frame")) {
            view.height = line.number();
            view.centre = line.number();
        } else if (line.take("round")) {
            view.round = true;
        } else {
            // The first word it doesn't know stays in the line, for `readOption` to take.
            return view;
        }
    }
}

bool lacksItsPicture(const SpriteLayer& layer) {
    // Without a catalogue nothing can be checked, so the model is taken to be there.
    if (layer.kind == SpriteLayer::Model) return has<Catalogue>() && !the<Catalogue>().has(layer.model.address, ".xml");
    return layer.inner && layer.inner->missing;
}

}  // namespace

Sprites::Sprites(const std::filesystem::path& folder) {
    std::vector<std::filesystem::path> files;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder))
        if (entry.path().extension() == ".txt") files.push_back(entry.path());
    // Directories are listed in no fixed order. Sorting makes it the same everywhere which of two
    // equally good patterns comes first and wins.
    std::sort(files.begin(), files.end());
    for (const auto& file : files)
        LineReader::eachLine(file, [&](LineReader& line) { read(line, file.filename().string()); });
}

void Sprites::read(LineReader& line, const std::string& place) {
    Rule rule{.pattern = std::string(withoutMark(line.word())), .layers = {}, .place = place, .literal = 0};
    if (!line.take("=")) line.fail("expected: address = picture");
    rule.layers = line.rest();
    // Characters other than stars, as a measure of how specific a rule is: "button-*" has 7. If
    // that is the full length, there is no star and the rule is exact.
    rule.literal = rule.pattern.size() - size_t(std::count(rule.pattern.begin(), rule.pattern.end(), '*'));
    if (rule.literal == rule.pattern.size()) {
        if (!exact_.emplace(rule.pattern, rule).second) line.fail("\"" + rule.pattern + "\" stands here twice");
    } else {
        patterns_.push_back(rule);
    }
}

Ref<Sprite> Sprites::find(std::string_view address) {
    address = withoutMark(address);
    // Missing sprites are kept as well, so the warning below comes once for each address.
    if (const auto known = made_.find(address); known != made_.end()) return known->second;
    std::vector<std::string> captured;
    const Rule* rule = ruleFor(address, captured);
    Ref<Sprite> sprite;
    if (rule)
        sprite = make(address, *rule, captured);
    else if (isEmoji(address))
        sprite = make(address, {.pattern = {}, .layers = std::string(address), .place = {}, .literal = 0}, {});
    else
        sprite = mark(address);
    if (sprite->missing) log::warning("there is no sprite " + std::string(address));
    // Entered only when finished. A picture that contains itself is therefore not found here while
    // it is being made, and runs into the depth limit in `make`.
    made_.emplace(address, sprite);
    return sprite;
}

std::vector<std::string> Sprites::addresses() const {
    std::vector<std::string> addresses;
    // Patterns are left out, since they stand for no definite address.
    for (const auto& [address, rule] : exact_) addresses.push_back(address);
    return addresses;
}

std::optional<AtlasCell> Sprites::pictureOf(const ModelView& wanted, float side) {
    ModelView view = wanted;
    // Large views get a sharper picture: with 167 pixels, a side above 250.5 asks for 335.
    if (side > 1.5f * float(view.pixels)) view.pixels = 2 * view.pixels + 1;
    // No more than can be seen, in few sizes: the atlas keeps all that a window was drawn in while it was resized.
    const float scale = std::ceil(std::min(screen().pixelScale, 1.f) * 8) / 8;
    // The scale goes up to the next eighth and never beyond 1. At a pixel scale of 0.6 it is
    // 0.625, which makes 105 of 167 pixels.
    view.pixels = int(std::ceil(float(view.pixels) * scale));
    for (const auto& [known, cell] : pictures_)
        if (known == view) return cell;
    if (!photographer) return {};
    // Reserves the cell without filling it. The picture follows in `takePictures`, so the cell can
    // be placed in a quad before it shows anything.
    return pictures_.emplace_back(view, the<Atlas>().reservePicture(ivec2(view.pixels))).second;
}

bool Sprites::takePictures(float seconds) {
    using Clock = std::chrono::steady_clock;
    // Pictures before `taken_` are filled, those from it on still wait.
    if (taken_ == pictures_.size()) return false;
    const Clock::time_point start = Clock::now();
    // Takes at least one however short the time is, so that the queue gets shorter with each call.
    do {
        const auto& [view, cell] = pictures_[taken_++];
        the<Atlas>().fill(cell, photographer(view).pixels.data());
    } while (taken_ < pictures_.size() && std::chrono::duration<float>(Clock::now() - start).count() < seconds);
    return true;
}

void Sprites::forgetPictures() {
    pictures_.clear();
    // Must go back together with the list; an old count would point past the end of the new one.
    taken_ = 0;
}

const Sprites::Rule* Sprites::ruleFor(std::string_view address, std::vector<std::string>& captured) const {
    const std::string_view name = shortAddress(address);
    // An exact rule beats any pattern, and the full address beats the short name. Nothing is
    // captured then.
    for (const std::string_view text : {address, name})
        if (const auto found = exact_.find(text); found != exact_.end()) return &found->second;
    const Rule* best = nullptr;
    std::vector<std::string> parts;
    for (const Rule& rule : patterns_) {
        parts.clear();
        // A pattern with a bracket is meant for full addresses; the others see the short name.
        const bool whole = rule.pattern.find('[') != std::string::npos;
        // The most literal characters win, and among equals the earlier rule: for "button-red",
        // "button-*" comes before "*-red".
        if ((best && best->literal >= rule.literal) || !matches(rule.pattern, whole ? address : name, parts)) continue;
        best = &rule;
        // Copied only for a better rule, so that later tries don't disturb the captures of the
        // best one.
        captured = parts;
    }
    return best;
}

Ref<Sprite> Sprites::make(std::string_view address, const Rule& rule, const std::vector<std::string>& captured) {
    auto sprite = engine::make<Sprite>();
    sprite->address = address;
    // Captures go in before the text is split and read, so a star can stand for an option's value
    // or the name of another sprite.
    const std::string text = insertCaptured(rule.layers, captured);
    // The depth grows with each sprite inside another. More than 8 levels are taken as a loop,
    // which would otherwise use up the stack.
    if (depth_ > 8) LineReader("", rule.place + ": " + rule.pattern).fail("the picture contains itself");
    ++depth_;
    for (size_t from = 0; from < text.size();) {
        // "disc + sign A" is cut at 4, and the next layer starts at 7. After the last layer `from`
        // lies beyond the end, which ends the loop.
        const size_t end = std::min(text.find(" + ", from), text.size());
        LineReader line(std::string_view(text).substr(from, end - from), rule.place + ": " + rule.pattern);
        sprite->layers.push_back(readLayer(line, captured));
        sprite->missing |= lacksItsPicture(sprite->layers.back());
        from = end + 3;
    }
    --depth_;
    // One missing part makes the whole sprite a mark, and through `lacksItsPicture` the sprites
    // that contain it too.
    return sprite->missing ? mark(address) : sprite;
}

SpriteLayer Sprites::readLayer(LineReader& line, const std::vector<std::string>& captured) {
    SpriteLayer layer;
    std::string_view word = line.word();
    if (word == "pick") {
        std::vector<std::string_view> choices;
        while (!line.done() && !line.take("|")) choices.push_back(line.word());
        if (choices.empty()) line.fail("nothing to pick from");
        // With "item7" captured and three choices, 7 % 3 = 1 picks the second. The bar ends the
        // choices, so that options can follow.
        word = choices[numberOf(captured) % choices.size()];
    }
    if (word == "box") {
        layer.radius = {0};
    } else if (word == "disc") {
        // A size makes the layer a centred square, and half its side as radius makes that a
        // circle. A box keeps size 0 and fills the rectangle.
        layer.size = 1;
        layer.radius = {0.5f};
    } else if (word == "sign" || word == "flag") {
        layer.kind = SpriteLayer::Letter;
        layer.size = 1;
        layer.text = word == "sign" ? std::string(line.word()) : countryFlag(line.word());
    } else if (word == "model") {
        layer.kind = SpriteLayer::Model;
        layer.size = 1;
        layer.model = readModel(line);
    } else if (isEmoji(word) && !exact_.contains(withoutMark(word))) {
        layer.kind = SpriteLayer::Letter;
        layer.size = 1;
        // The mark asks for the coloured form where a character also has a plain one. An emoji
        // with an exact rule of its own doesn't get here but is looked up as a sprite.
        layer.text = std::string(word) + "\uFE0F";
    } else {
        layer.kind = SpriteLayer::Inner;
        layer.inner = find(word);
    }
    while (!line.done()) readOption(line, layer);
    return layer;
}

void Sprites::readOption(LineReader& line, SpriteLayer& layer) {
    const auto length = [&] { return Length{line.number()}; };
    if (line.take("colour")) {
        layer.top = layer.bottom = line.colour();
        // A second colour makes a gradient from top to bottom.
        if (line.hasColour()) layer.bottom = line.colour();
    } else if (line.take("inset")) {
        // One number serves for all four sides. If another follows, three more are read, in the
        // order left, bottom, right, top, of which the first is already set.
        layer.inset[0] = layer.inset[1] = layer.inset[2] = layer.inset[3] = length();
        if (line.hasNumber())
            for (int i = 1; i < 4; ++i) layer.inset[i] = length();
    } else if (line.take("size")) {
        layer.size = line.number();
    } else if (line.take("at")) {
        // Parts of the sides from the low corner; they count only for a layer with a size.
        layer.at.x = line.number();
        layer.at.y = line.number();
    } else if (line.take("turn")) {
        layer.turn = line.number();
    } else if (line.take("radius")) {
        layer.radius = length();
    } else if (line.take("border")) {
        layer.border = length();
        layer.borderColour = line.colour();
    } else if (line.take("soft")) {
        layer.softness = length();
    } else if (line.take("bolder")) {
        layer.bolder = length();
    } else if (line.take("outline")) {
        layer.outline = length();
        layer.outlineColour = line.colour();
    } else if (line.take("shadow")) {
        layer.hasShadow = true;
        layer.shadow.x = line.number();
        layer.shadow.y = line.number();
        layer.shadowSoftness = length();
        layer.shadowColour = line.colour();
    } else if (line.take("inner")) {
        layer.shadowInside = true;
    } else if (line.take("own")) {
        layer.tinted = false;
    } else if (line.take("light")) {
        layer.light = true;
    } else if (line.take("grey")) {
        layer.grey = true;
    } else {
        // A misspelt option is reported here with its rule instead of being passed over.
        line.fail("unknown word \"" + std::string(line.peek()) + "\"");
    }
}

Ref<Sprite> Sprites::mark(std::string_view address) const {
    auto sprite = engine::make<Sprite>();
    sprite->address = address;
    // This flag is what makes `find` warn and containing sprites turn into marks. The layers are
    // built in code, so a mark needs no rule.
    sprite->missing = true;
    SpriteLayer box;
    box.inset[0] = box.inset[1] = box.inset[2] = box.inset[3] = {0.1f};
    box.radius = {0.2f};
    box.top = box.bottom = {1, 0, 1, 1};
    SpriteLayer question;
    question.kind = SpriteLayer::Letter;
    question.size = 0.5f;
    question.text = "?";
    sprite->layers = {box, question};
    return sprite;
}

}  // namespace engine
