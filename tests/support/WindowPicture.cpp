/*
 * Writes what a window shows as text, one entry per object path, and compares two such pictures.
 * add walks the tree and describe turns each enabled component into words. To ignore animation,
 * take two pictures of the unchanged window, pass them to LeaveOutMoving, and use the first for
 * later comparisons; entries marked as moving are then skipped by DifferencesOf.
 */
#include "support/WindowPicture.h"

#include <cmath>
#include <regex>

#include "characters/preview/ModelPreview.h"
#include "engine/controls/Clickable.h"
#include "engine/controls/ScrollView.h"
#include "engine/controls/Toggle.h"
#include "engine/graphics/Image.h"
#include "engine/graphics/Text.h"
#include "engine/ui/Canvas.h"

namespace Runtime {
namespace {

// These stand in the place of a look. They begin with a space as the real looks do, so the report
// lines read alike. UNSEEN is never stored in a picture, only returned for a missing path.
const std::string MOVES = " moves", UNSEEN = " (not seen)";

std::string number(float value) { return " " + std::to_string(std::lround(value)); }

std::string withoutTimes(const std::string& words) {
    // "Ends in 2h 15m" becomes "Ends in TIME", and so does "Ends in 12:30".
    static const std::regex times(R"(\b\d+ ?[dhms]\b( \d+ ?[hms]\b)*|\b\d+:\d\d(:\d\d)*\b)");
    // A cheap check that spares most words the regex: without a digit and one of "dhms:" there can
    // be no match.
    const bool mayHoldTime =
        words.find_first_of("0123456789") != words.npos && words.find_first_of("dhms:") != words.npos;
    return mayHoldTime ? std::regex_replace(words, times, "TIME") : words;
}

// The checks are not exclusive: a component that is both a text and a graphic adds its words and
// then its colour. A fully transparent graphic adds nothing at all.
void describe(const engine::Component& part, std::string& look) {
    if (const auto* graphic = dynamic_cast<const engine::Graphic*>(&part); graphic && graphic->alpha() == 0) return;
    if (const auto* text = dynamic_cast<const engine::Text*>(&part)) look += " \"" + withoutTimes(text->text()) + '"';
    if (const auto* image = dynamic_cast<const engine::Image*>(&part)) {
        if (image->sprite()) look += " " + image->sprite()->address;
        if (image->fillKind != engine::FillKind::none) look += number(image->fill() * 100) + "%";
    }
    if (const auto* preview = dynamic_cast<const ModelPreview*>(&part))
        look += " " + (preview->Shown() ? preview->Shown()->name() : "nobody");
    if (const auto* graphic = dynamic_cast<const engine::Graphic*>(&part)) {
        const engine::Colour& colour = graphic->colour();
        look += " in";
        // Colours are kept in steps of a twentieth, so 0.5 is written as 10 and a tiny change of
        // tint goes unnoticed.
        for (const float share : {colour.r, colour.g, colour.b, colour.a}) look += number(share * 20);
    }
    if (const auto* button = dynamic_cast<const engine::Clickable*>(&part)) look += button->canClick() ? " on" : " off";
    if (const auto* toggle = dynamic_cast<const engine::Toggle*>(&part)) look += toggle->isOn() ? " chosen" : " free";
    if (const auto* list = dynamic_cast<const engine::ScrollView*>(&part)) {
        if (list->horizontal) look += " from left" + number(list->horizontalPosition() * 100);
        if (list->vertical) look += " from below" + number(list->verticalPosition() * 100);
    }
}

void add(const engine::Object& object, const std::string& path, WindowPicture& picture) {
    // An object that cannot be seen takes everything below it out of the picture.
    if (!object.activeInScene() || object.localScale().x == 0) return;
    if (const auto group = object.get<engine::CanvasGroup>(); group && group->opacity() == 0) return;
    std::string look;
    for (const engine::Ref<engine::Component>& part : object.components())
        if (part->enabled()) describe(*part, look);
    // An object without a look gets no entry, but its children are still visited.
    if (!look.empty()) picture[path] = std::move(look);
    std::map<std::string, int> met;
    for (const engine::Ref<engine::Object>& child : object.childList()) {
        // Siblings may share a name: the first keeps it, the next becomes "item#2", so that paths
        // stay distinct.
        const int count = ++met[child->name()];
        add(*child, path + "/" + child->name() + (count > 1 ? "#" + std::to_string(count) : ""), picture);
    }
}

}  // namespace

WindowPicture PictureOf(const engine::Object& window) {
    WindowPicture picture;
    add(window, window.name(), picture);
    return picture;
}

void LeaveOutMoving(WindowPicture& picture, const WindowPicture& newer) {
    // An entry already marked stays marked, so this can be repeated with further pictures.
    for (auto& [path, look] : picture)
        if (const auto found = newer.find(path); found == newer.end() || found->second != look) look = MOVES;
    // emplace leaves existing paths alone and adds only those that the newer picture has in
    // addition.
    for (const auto& [path, look] : newer) picture.emplace(path, MOVES);
}

std::string DifferencesOf(const WindowPicture& before, const WindowPicture& after) {
    const auto lookIn = [](const WindowPicture& picture, const std::string& path) {
        const auto found = picture.find(path);
        return found == picture.end() ? UNSEEN : found->second;
    };
    WindowPicture all = before;
    all.insert(after.begin(), after.end());
    // No path of a named window starts with "/", so nothing is skipped at first. When "shop/offer"
    // is seen on one side only, `above` becomes "shop/offer/" and "shop/offer/price" gets no line
    // of its own. An object that merely looks different does not hide those below it.
    std::string differences, above = "/";
    for (const auto& [path, look] : all) {
        const std::string was = lookIn(before, path), is = lookIn(after, path);
        if (was == MOVES || is == MOVES || was == is || path.starts_with(above)) continue;
        if (was == UNSEEN || is == UNSEEN) above = path + "/";
        differences += path + ":" + was + " =>" + is + "\n";
    }
    return differences;
}

}  // namespace Runtime
