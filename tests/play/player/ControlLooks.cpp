/*
 * Reads a button as a player would see it: its words, marks, colour and price, and the point where
 * it takes a tap. Each call works this out anew from the scene, with no findings kept between
 * calls. A part belongs to the nearest control above it, so a button inside another doesn't lend
 * it its words.
 */
#include "play/player/ControlLooks.h"

#include <set>

#include "app/ui/CommonButton.h"
#include "app/ui/Countdown.h"
#include "engine/camera/Camera.h"
#include "engine/frame/Screen.h"
#include "engine/graphics/Effects.h"
#include "engine/graphics/Text.h"
#include "engine/ui/Canvases.h"
#include "ui/common/money/PriceButton.h"

namespace Runtime {

using engine::Clickable;
using engine::Object;
using engine::Ref;

/// Whether this part belongs to the control itself, not to another one inside it.
static bool IsOwn(const Clickable& control, const Object& part) {
    return part.findAbove<Clickable>().raw() == &control;
}

std::string WordsOf(const Clickable& control) {
    // The first own text wins, even an empty one; countdowns are passed over so that the time left
    // isn't taken for the label.
    for (const Ref<engine::Text>& words : control.object().findAllBelow<engine::Text>())
        if (IsOwn(control, words->object()) && !words->object().findAbove<Countdown>()) return words->text();
    return "";
}

engine::vec2 CentreOf(const engine::Rect& part) {
    // Corners 0 and 2 lie opposite each other: (100, 200) and (300, 260) give (200, 230).
    const auto corners = part.worldCorners();
    const Ref<engine::Camera> camera = part.canvas() ? part.canvas()->root().aimedAt() : nullptr;
    const engine::vec3 centre = (corners[0] + corners[2]) * 0.5f;
    return engine::vec2(camera ? camera->worldToScreen(centre) : centre);
}

std::optional<engine::vec2> ReachablePoint(const Clickable& control) {
    const engine::vec2 point = CentreOf(*engine::Rect::of(control.object()));
    const engine::vec2 size(engine::screen().width(), engine::screen().height());
    if (glm::any(glm::lessThan(point, engine::vec2(0))) || glm::any(glm::greaterThan(point, size))) return {};
    const auto hits = engine::the<engine::Canvases>().raycastAll(point);
    // A hit on the control's own label counts, one on a window or button in front of it doesn't.
    if (hits.empty() || hits[0]->findAbove<Clickable>().raw() != &control) return {};
    return point;
}

/// On the control, or beside it on a cell that has no other one.
bool HasDot(const Clickable& control) {
    const Object& around = *control.object().parent();
    // A control alone in its parent is judged by the whole parent, since the mark may sit beside
    // the button; with neighbours, just its own parts count.
    const bool isAlone = around.findAllBelow<Clickable>().size() == 1;
    return (isAlone ? around : control.object()).visitBelow(false, [&](const Object& part) {
        // A number in this text is no dot, an exclamation mark is.
        const Ref<engine::Text> mark = part.name() == "count" ? part.get<engine::Text>() : nullptr;
        return (part.name().starts_with("dot-level-") || (mark && mark->text() == "!")) &&
               (isAlone || IsOwn(control, part));
    });
}

/// What such a button does is good, whatever its window.
static bool IsInvitation(const std::string& words) {
    // Matched whole and by case: "Claim All" is in, "Claim all" isn't.
    static const std::set<std::string> invitations{
        "Auto fuse",   "Automate", "Choose",   "Claim",     "Claim All", "Collect", "Confirm", "Enhance",
        "Enhance all", "Enter",    "Equip",    "Explore",   "Feed",      "Forge",   "Free",    "Free spin",
        "Fuse all",    "Hatch",    "Level up", "Mega spin", "Roll",      "Skip",    "Spin",    "Start",
        "Super spin",  "Tier up",  "Unlock",   "Upgrade",   "Wear",      "Wear all"};
    return invitations.contains(words);
}

bool LeadsElsewhere(const Clickable& control) {
    const std::string words = WordsOf(control);
    return words == "Open" || words == "Summon" || words == "!" || HasDot(control);
}

bool LooksRefused(const Clickable& control) {
    const Ref<engine::ColourAdjust> grey = control.object().get<engine::ColourAdjust>();
    const Ref<Object> price = control.object().find("cost/price");
    const Ref<engine::Text> amount = price ? price->get<engine::Text>() : nullptr;
    // A white price has green at 1 and passes, a pure red one has 0 and counts as refused.
    return (grey && grey->enabled()) || (amount && amount->colour().g < 0.6f);
}

/// For a currency that is there for nothing else.
static bool IsBargain(const Clickable& control) {
    const Ref<PriceButton> button = control.object().get<PriceButton>();
    // Gems pass here too, so whoever saves them has to ask IsTooDear as well.
    return button && button->Price() && button->Price()->ResourceId() != MoneyType::Gold;
}

bool LooksInviting(const Clickable& control) {
    return IsInvitation(WordsOf(control)) || IsBargain(control) || control.object().get<CommonAdsButton>();
}

bool IsTooDear(const Clickable& control, bool spendsGems) {
    const Ref<PriceButton> button = control.object().get<PriceButton>();
    // No price, or one of 0, is not too dear for anyone.
    if (!button || !button->Price() || button->Price()->ResourceNumberBigInt() <= 0) return false;
    // With spendsGems false, a price of 50 gems is too dear even for an owner of 1000.
    return (button->Price()->ResourceId() == MoneyType::Gem && !spendsGems) || !Payment::CanPay(*button->Price());
}

}  // namespace Runtime
