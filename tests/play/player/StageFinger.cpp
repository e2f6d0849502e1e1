/*
 * Turns the wish to touch something in the world into finger gestures. A touch needs a screen
 * point that no canvas covers and where a ray from the camera hits that very thing; if there is
 * none, bare ground is tapped, the view is dragged, and the point is sought again. Holding a
 * stall's button starts with the same touch, which opens the panel. The gestures are coroutines
 * kept in _task, so IsBusy tells when the next may begin.
 */
#include "play/player/StageFinger.h"

#include <optional>

#include "app/ui/UIManager.h"
#include "app/world/IClickable.h"
#include "core/Get.h"
#include "core/util/Constants.h"
#include "engine/app/Finger.h"
#include "engine/camera/Camera.h"
#include "engine/frame/Screen.h"
#include "engine/input/Input.h"
#include "engine/physics/BoxCollider.h"
#include "engine/task/Scheduler.h"
#include "engine/ui/Canvases.h"
#include "gameplay/stalls/StallPanel.h"
#include "support/Pupil.h"

namespace Runtime {

using engine::Object;
using engine::Ref;
using engine::Task;
using engine::vec2;

namespace {

// Points on the border count as outside.
bool IsFree(vec2 point) {
    const vec2 size(engine::screen().width(), engine::screen().height());
    return glm::all(glm::greaterThan(point, vec2(0))) && glm::all(glm::lessThan(point, size)) &&
           engine::the<engine::Canvases>().raycastAll(point).empty();
}

// The collider that is hit may be a part of the thing, so the clickable is looked for upwards from
// it. Null when the ray hits nothing.
Ref<IClickable> ThingAt(vec2 point) {
    const engine::LayerMask layers{1u << engine::layerNamed(LayerMaskConstants::DEFAULT)};
    const Ref<Object> hit = engine::rayCast(engine::mainCamera()->screenPointToRay(point), 1000, layers);
    return hit ? hit->findAbove<IClickable>() : nullptr;
}

/// Where it can be touched now.
std::optional<vec2> PointOf(const Object& thing) {
    const Ref<IClickable> wanted = thing.get<IClickable>();
    for (const Ref<engine::BoxCollider>& box : thing.findAllBelow<engine::BoxCollider>()) {
        const engine::Bounds bounds = box->worldBounds();
        // The centre comes first, then points near the sides and the top, so a thing that is half
        // covered can still be touched. A box from x 2 to 4 is tried at 3, 2.3 and 3.7.
        for (const vec2 part : {vec2(0.5f, 0.5f), vec2(0.15f, 0.5f), vec2(0.85f, 0.5f), vec2(0.5f, 0.95f)}) {
            const engine::vec3 place(glm::mix(vec2(bounds.low), vec2(bounds.high), part), bounds.low.z);
            const vec2 point(engine::mainCamera()->worldToScreen(place));
            if (IsFree(point) && ThingAt(point) == wanted) return point;
        }
    }
    return {};
}

/// The nearest to a height where a touch hits nothing.
std::optional<vec2> BareGround(float height) {
    constexpr float STRIDE = 60;
    // Rows go outwards in turns: from 960 to 900, 1020, 840, 1080 and so on.
    for (float away = 0; away < float(engine::screen().height()); away += STRIDE)
        for (const float y : {height - away, height + away})
            for (float x = STRIDE; x < float(engine::screen().width()); x += STRIDE)
                if (IsFree({x, y}) && !ThingAt({x, y})) return vec2(x, y);
    return {};
}

Task<> Uncover(Ref<Object> thing) {
    const float middle = float(engine::screen().height()) / 2;
    const std::optional<vec2> ground = BareGround(middle);
    if (!ground) co_return;
    co_await engine::finger::tap(*ground);  // closes panels
    co_await engine::delay(StageFinger::BETWEEN_TAPS);
    // The panel may have been all that was in the way.
    if (PointOf(*thing)) co_return;
    // A thing at y 300 on a screen 1920 high gives a drag of 660 upwards, towards the middle.
    const float way = middle - engine::mainCamera()->worldToScreen(thing->position()).y;
    co_await engine::finger::drag(*ground, *ground + vec2(0, way));
    co_await engine::delay(StageFinger::BETWEEN_TAPS);
}

}  // namespace

bool StageFinger::CanTouch(const engine::Component& thing) { return bool(PointOf(thing.object())); }

// isWanted is called again every 0.4 seconds of the hold, so what it captures must live as long.
void StageFinger::Buy(const Ref<StallPanel>& panel, std::function<bool()> isWanted) {
    _task = Hold(panel, std::move(isWanted), _life.token());
}

Task<> StageFinger::Touch(Ref<Object> thing) {
    if (!PointOf(*thing)) co_await Uncover(thing);
    if (const std::optional<vec2> point = PointOf(*thing)) co_await engine::finger::tap(*point);
}

Task<> StageFinger::Hold(Ref<StallPanel> panel, std::function<bool()> isWanted, engine::Token life) {
    if (!panel->IsShowing()) {
        co_await Touch(&panel->Parent().as<engine::Component>()->object());
        co_await engine::delay(BETWEEN_TAPS, life);
    }
    // Asked again after every wait, because a modal or a lesson can come up while the button is
    // down.
    const auto isFree = [&] {
        return panel && panel->IsShowing() && !Get<UIManager>().IsOpenedAModal() && !Pupil::IsBlocked();
    };
    const Ref<Object> button = panel->object().find("_panelContainer/body/_upgradeButton");
    if (!isFree() || !button->activeInScene()) co_return;
    const vec2 point(engine::mainCamera()->worldToScreen(button->position()));
    engine::input().press(point);
    // The first wait comes before the first question, so a press lasts at least one interval.
    do co_await engine::delay(BETWEEN_TAPS, life);
    while (isFree() && isWanted());
    engine::input().release(point);
    co_await engine::nextFrame();
}

}  // namespace Runtime
