/*
 * Routes a wheel turn to the nearest scrollable list around the topmost hit, trying vertical
 * before horizontal. A list with a `ScrollSnap` turns a page, others jump by a distance in pixels;
 * where nothing is hit, the turn goes to the gestures.
 */
#include "engine/controls/Wheel.h"

#include "engine/controls/ScrollSnap.h"
#include "engine/input/Gestures.h"
#include "engine/ui/Canvases.h"

namespace engine {
namespace {

constexpr float PixelsPerNotch = 160;

Ref<ScrollView> listAround(const Object& object, Axis axis) {
    for (const Object* above = &object; above; above = above->parent())
        if (const Ref<ScrollView> list = above->get<ScrollView>();
            list && list->isRunning() && list->scrollsAlong(axis))
            return list;
    return nullptr;
}

}  // namespace

void turnWheel(vec2 screenPoint, float notches) {
    const std::vector<Ref<Object>> hits = the<Canvases>().raycastAll(screenPoint);
    if (hits.empty()) return Gestures::turnAll(notches);
    if (notches == 0 || !groupsAllowInput(*hits[0])) return;
    for (const Axis axis : {Axis::Vertical, Axis::Horizontal}) {
        const Ref<ScrollView> list = listAround(*hits[0], axis);
        if (!list) continue;
        // The finger has precedence over the wheel.
        if (list->dragging()) return;
        if (const Ref<ScrollSnap> snap = list->get<ScrollSnap>()) return snap->turnPages(notches > 0 ? -1 : 1);
        const int a = int(axis);
        const float hidden = std::max(list->content->size()[a] - list->viewport->size()[a], 1.f);
        // Position 1 is the top but 0 is the left, hence the opposite signs. With 800 pixels
        // hidden, one notch moves by 160 / 800 = 0.2.
        const float way = (axis == Axis::Vertical ? notches : -notches) * PixelsPerNotch / hidden;
        return list->setPosition(axis, std::clamp(list->position()[a] + way, 0.f, 1.f));
    }
}

}  // namespace engine
