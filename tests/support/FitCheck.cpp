/*
 * Watches the running interface at each draw and fails the test for what doesn't fit. A callback
 * in the frame loop waits until transitions and touches are over, then look() sends a FitWalk
 * through the canvas from parent to child. The walk carries down what clips, scrolls or takes
 * typing, and measures in the canvas's own coordinates. A misfit is reported only if the next
 * frame shows it at the same place. savePictures() lets the same checks run at three screen
 * shapes.
 */
#include "support/FitCheck.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>

#include "app/ui/UIManager.h"
#include "engine/app/Engine.h"
#include "engine/controls/Clickable.h"
#include "engine/controls/InputField.h"
#include "engine/controls/LocalText.h"
#include "engine/controls/ScrollView.h"
#include "engine/frame/Screen.h"
#include "engine/graphics/Image.h"
#include "engine/graphics/Text.h"
#include "engine/input/Input.h"
#include "engine/localize/Strings.h"

namespace Runtime {
namespace {

using engine::ivec2;
using engine::vec2;

constexpr float SmallestReadable = 20;  // pixels of the game's screen
constexpr float EdgeSlack = 8;          // a rectangle is a little larger than what is drawn in it
constexpr int FramesAfterTouch = 3, FramesBetweenLooks = 120;

/// "vault_item_title" as a word of its own, or a place such as "{0}" that nobody filled.
bool showsKey(const std::string& text) {
    for (size_t at = text.find('{'); at != text.npos; at = text.find('{', at + 1))
        if (std::isdigit(uint8_t(text[at + 1]))) return true;
    for (size_t at = text.find('_'); at != text.npos; at = text.find('_', at + 1)) {
        // Goes back to the start of the word's part. In "vault_item" the underscore is at 5 and
        // the start at 0, a small letter, so it counts as a key. In "Vault_item_x" the first
        // underscore fails on the capital, and the second only continues the word.
        size_t start = at;
        while (start > 0 && std::isalnum(uint8_t(text[start - 1]))) --start;
        const bool continuesWord = start > 0 && text[start - 1] == '_';
        if (!continuesWord && std::islower(uint8_t(text[start])) && std::isalnum(uint8_t(text[at + 1]))) return true;
    }
    return false;
}

// Catches keys without an underscore, which showsKey() can't tell from words. Texts of one or two
// letters are let through.
bool showsOwnKey(const engine::Text& text) {
    const engine::Ref<engine::LocalText> local = text.object().get<engine::LocalText>();
    return local && text.text() == local->key && text.text().size() > 2 &&
           std::ranges::all_of(text.text(), [](char letter) { return std::islower(uint8_t(letter)); });
}

class FitWalk {
public:
    // boxOf() already uses canvas_ here, so canvas_ has to stay declared before screen_.
    explicit FitWalk(const engine::Object& canvas) : canvas_(canvas), screen_(boxOf(*engine::Rect::of(canvas))) {
        visit(canvas, {screen_});
    }

    std::vector<FitCheck::Misfit> misfits;

private:
    struct Box {
        vec2 low, high;
    };
    /// What an object inherits from those above it.
    struct Room {
        Box box;
        bool scrolls[2] = {false, false};
        bool isTyped = false;
    };

    Box boxOf(const engine::Rect& rect) const {
        // Starts inside out, so that the first corner sets both ends. A turned rectangle gets the
        // upright box around it.
        Box box{vec2(1e9f), vec2(-1e9f)};
        for (const engine::vec3& corner : rect.worldCorners()) {
            const vec2 point(canvas_.toLocal(corner));
            box = {glm::min(box.low, point), glm::max(box.high, point)};
        }
        return box;
    }

    // The room comes by value: what an object changes in it reaches its children, but not its
    // siblings.
    void visit(const engine::Object& object, Room room) {
        const engine::Rect* rect = engine::Rect::of(object);
        if (!rect || rect->hidden() || !object.activeInScene() || object.localScale().x == 0) return;
        if (const auto group = object.get<engine::CanvasGroup>(); group && group->opacity() == 0) return;
        room.isTyped |= bool(object.get<engine::InputField>());

        // An image is compared with the texts met so far, so this has to run before the object's
        // own text is added and before its children are visited.
        coverTexts(object, boxOf(*rect), room);
        if (const auto text = object.get<engine::Text>()) checkText(*text, room);
        if (object.get<engine::Clickable>()) checkPlace(object, boxOf(*rect), room, "the button");
        if (const auto scroll = object.get<engine::ScrollView>()) {
            // The list itself has to fit; its contents may run past the edges along the axes that
            // it scrolls.
            checkPlace(object, boxOf(*rect), room, "the list");
            room.scrolls[0] |= scroll->horizontal;
            room.scrolls[1] |= scroll->vertical;
        }
        if (object.get<engine::ClipRect>()) {
            const Box clip = boxOf(*rect);
            room.box = {glm::max(room.box.low, clip.low), glm::min(room.box.high, clip.high)};
        }
        for (const engine::Ref<engine::Object>& child : object.childList()) visit(*child.raw(), room);
    }

    void checkText(const engine::Text& text, const Room& room) {
        if (text.text().empty() || !text.enabled() || text.alpha() == 0 || room.isTyped) return;
        const std::string words = "the text \"" + text.text() + "\"";
        const engine::Text::Fit fit = text.fit();
        const Box box = boxOf(text.rect());
        const auto inItsRect = [&] {
            return " in its " + pixels(text.rect().width()) + " by " + pixels(text.rect().height()) + " pixels";
        };
        // A text takes one branch, so a key isn't also measured. One with an ellipsis may
        // overflow, yet goes on to the later branches.
        if (showsKey(text.text()) || showsOwnKey(text))
            note(text.object(), box, words + " shows a key or a place in place of words");
        else if (fit.overflows && !text.ellipsis)
            note(text.object(), box, words + " has no room" + inItsRect());
        else if (fit.shrunk && fit.size < SmallestReadable)
            note(text.object(), box, words + " shrinks to size " + pixels(fit.size) + inItsRect());
        else
            checkPlace(text.object(), lettersIn(box, text, fit), room, words);
        const Box letters = lettersIn(box, text, fit);
        texts_.push_back(
            {&text.object(), {glm::max(letters.low, room.box.low), glm::min(letters.high, room.box.high)}, words});
    }

    /// What is drawn over the words of others: a page that lies over them is meant to, a button at their edge is not.
    /// What takes every tap on the screen was opened on purpose, and nobody reads below it.
    void coverTexts(const engine::Object& object, const Box& box, const Room& room) {
        const auto image = object.get<engine::Image>();
        if (!image || !image->enabled()) return;
        const Box seen{glm::max(box.low, room.box.low), glm::min(box.high, room.box.high)};
        // Asked before the sprite and the alpha, so an invisible sheet that takes the taps of the
        // full screen clears the list as well.
        if (image->hit && seen.low == screen_.low && seen.high == screen_.high) return texts_.clear();
        if (!image->sprite() || image->alpha() < 0.5f) return;
        // An overlap of 8 or less on either axis counts as none. Letters of 100 by 30 with 95 by
        // 28 of them covered are hidden, as 95 > 92 and 28 > 22, and are forgotten. With 40 by 28
        // covered they stay in the list, and are noted if the image is clickable.
        std::erase_if(texts_, [&](const SeenText& text) {
            const vec2 common = glm::min(text.letters.high, seen.high) - glm::max(text.letters.low, seen.low);
            if (common.x <= EdgeSlack || common.y <= EdgeSlack) return false;
            const vec2 size = text.letters.high - text.letters.low;
            const bool isHidden = common.x > size.x - EdgeSlack && common.y > size.y - EdgeSlack;
            if (!isHidden && object.get<engine::Clickable>())
                note(*text.object, text.letters, text.words + " lies below the button " + object.name());
            return isHidden;
        });
    }

    /// The part of a text's rectangle that a single short line takes.
    static Box lettersIn(const Box& box, const engine::Text& text, const engine::Text::Fit& fit) {
        const float width = text.preferredSize(engine::Axis::Horizontal, 0);
        // Only a single line at its full size can be placed within the box; otherwise the whole
        // box counts.
        if (fit.shrunk || width >= text.rect().width() || text.text().find('\n') != text.text().npos) return box;
        const vec2 share = glm::min(vec2(width, fit.size) / glm::max(text.rect().size(), vec2(1)), vec2(1));
        const vec2 spare = (box.high - box.low) * (vec2(1) - share);
        vec2 at = text.align.given() ? text.align.at : vec2(0.5f);
        if (engine::readsFromRight()) at.x = 1 - at.x;
        return {box.low + spare * at, box.high - spare * (vec2(1) - at)};
    }

    void checkPlace(const engine::Object& object, const Box& box, const Room& room, const std::string& what) {
        static constexpr const char* Sides[2][2] = {{"left", "right"}, {"lower", "upper"}};
        for (int axis = 0; axis < 2; ++axis) {
            // Positive means outside. In a room from 0 to 1080, a box from -30 to 200 gives 30 and
            // -880, so it is noted as 30 pixels beyond the left edge.
            const float beyond[] = {room.box.low[axis] - box.low[axis], box.high[axis] - room.box.high[axis]};
            // What spans the room from edge to edge, within the slack, passes on that axis, as a
            // background does; a text doesn't get this pass.
            const bool coversAll = beyond[0] > -EdgeSlack && beyond[1] > -EdgeSlack && !object.get<engine::Text>();
            if (room.scrolls[axis] || coversAll) continue;
            const int side = beyond[1] > beyond[0];
            if (beyond[side] <= EdgeSlack) continue;
            const bool isScreen =
                side ? room.box.high[axis] == screen_.high[axis] : room.box.low[axis] == screen_.low[axis];
            note(object, box,
                 what + " reaches " + pixels(beyond[side]) + " pixels beyond the " + Sides[axis][side] + " edge of " +
                     (isScreen ? "the screen" : "what clips it"));
        }
    }

    void note(const engine::Object& object, const Box& box, std::string trouble) {
        std::string path = object.name();
        for (const engine::Object* above = object.parent(); above && above != &canvas_; above = above->parent())
            path = above->name() + "/" + path;
        misfits.push_back({path, std::move(trouble), box.low});
    }

    static std::string pixels(float length) { return std::to_string(std::lround(length)); }

    struct SeenText {
        const engine::Object* object;
        Box letters;
        std::string words;
    };

    const engine::Object& canvas_;
    Box screen_;
    std::vector<SeenText> texts_;
};

engine::Ref<UIManager> runningInterface() {
    for (const engine::Ref<engine::Object>& root : engine::scene().root().childList())
        if (const auto manager = root->findBelow<UIManager>()) return manager;
    return nullptr;
}

/// The middle of a picture.
engine::Picture cutOut(const engine::Picture& whole, ivec2 size) {
    // Copied for its other fields, as size and pixels are replaced. `size` must not exceed the
    // whole, or the rows would start outside it.
    engine::Picture part = whole;
    part.size = size;
    part.pixels.clear();
    const ivec2 from = (whole.size - size) / 2;
    for (int y = from.y; y < from.y + size.y; ++y) {
        const auto row = whole.pixels.begin() + (y * whole.size.x + from.x) * 4;
        part.pixels.insert(part.pixels.end(), row, row + size.x * 4);
    }
    return part;
}

}  // namespace

FitCheck::FitCheck(engine::Engine& engine) : engine_(engine) {
    engine::the<engine::FrameLoop>().add(engine::Phase::Draw, [this, manager = engine::Ref<UIManager>()]() mutable {
        if (!manager) manager = runningInterface();
        if (!manager) return;
        if (manager->IsTransitioning()) framesToWait_ = 1;
        if (engine::input().touched()) framesToWait_ = FramesAfterTouch;
        // Waiting drops the suspects, so the two looks that are compared come from neighbouring
        // frames.
        if (framesToWait_-- > 0) return suspects_.clear();
        look(manager->object());
    });
}

std::vector<FitCheck::Misfit> FitCheck::misfitsOn(const engine::Object& canvas) { return FitWalk(canvas).misfits; }

void FitCheck::look(const engine::Object& canvas) {
    std::vector<Misfit> misfits = misfitsOn(canvas);
    // A round has up to two looks. The first keeps its misfits as suspects and asks for the very
    // next frame; the second reports those with the same path and place, then empties the list,
    // which brings the long wait. What turns up only in the second look is left to the next round.
    const bool isSecondLook = !suspects_.empty();
    for (const Misfit& misfit : misfits)
        for (const Misfit& before : suspects_)
            if (misfit.path == before.path && glm::distance(misfit.place, before.place) < 0.05f) report(misfit);
    if (isSecondLook) misfits.clear();
    suspects_ = std::move(misfits);
    framesToWait_ = suspects_.empty() ? FramesBetweenLooks : 0;
}

void FitCheck::report(const Misfit& misfit) {
    const auto excuses = [&](const std::string& part) { return misfit.path.find(part) != std::string::npos; };
    // A path is reported once at most, whatever the trouble or the screen's shape. An excused one
    // returns before it is stored.
    if (std::ranges::any_of(excused_, excuses) || !reported_.insert(misfit.path).second) return;
    ADD_FAILURE() << "doesn't fit at " << engine::screen().width() << "x" << engine::screen().height() << ": "
                  << misfit.path << "\n  " << misfit.trouble;
}

void FitCheck::savePictures(const std::string& name) {
    // The shape without an ending comes last, so the game goes on at 1080 by 1920.
    const std::pair<const char*, ivec2> shapes[] = {
        {"-tall", {1080, 2520}}, {"-wide", {1440, 1920}}, {"", {1080, 1920}}};
    if (!engine_.window()) engine_.openWindow({.title = "test", .size = {756, 1260}, .offscreen = true});
    const std::filesystem::path folder = engine_.assets().parent_path() / "build" / "pictures";
    std::filesystem::create_directories(folder);
    for (const auto& [ending, size] : shapes) {
        engine::screen().setResolution(size.x, size.y, false);
        // Drops the suspects of the former shape. The six steps below cover three frames of
        // waiting and both looks of a round.
        framesToWait_ = FramesAfterTouch;
        for (int frame = 0; frame < 2 * FramesAfterTouch; ++frame) engine_.step();
        if (&ending == &shapes[0].first) engine_.picture();  // letters and sprites met for the first time come late
        const engine::Picture picture = engine_.picture();
        const vec2 scales = vec2(picture.size) / vec2(size);
        // If the picture is 756 by 1260, the tall shape has the scales 0.7 and 0.5. The smaller
        // one gives a middle part of 540 by 1260, and the rest at the sides is cut away.
        engine::writePng(cutOut(picture, glm::round(vec2(size) * std::min(scales.x, scales.y))),
                         folder / (name + ending + ".png"));
    }
}

}  // namespace Runtime
