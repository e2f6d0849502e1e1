/*
 * Paints a sheet with openings out of quads that have one hole each at most. `openHoles` finds the
 * active holes in the mask's own pixels. `onLateUpdate` compares them with those last painted and
 * repaints on any difference, so nobody has to report a moved hole. `cover` splits the area until
 * a part has one hole or none, and clips each quad to its part.
 */
#include "engine/controls/HoleMask.h"

#include <cmath>

namespace engine {
COMPONENT(HoleMask);

HoleMask::HoleMask() : Graphic({0.05f, 0.04f, 0.1f, 0.75f}) { hit = true; }

std::vector<HoleMask::Hole> HoleMask::openHoles() const {
    std::vector<Hole> open;
    for (const Ref<Rect>& hole : holes) {
        if (!hole || !hole->object().activeInScene() || hole->width() <= 0 || hole->height() <= 0) continue;
        const auto onMask = [&](vec2 point) { return vec2(object().toLocal(hole->object().toWorld({point, 0}))); };
        // Three points give the whole mapping, turn and scale included: where the origin lands,
        // and how far one pixel along each axis leads from there.
        const vec2 origin = onMask(vec2(0));
        open.push_back({{onMask({1, 0}) - origin, onMask({0, 1}) - origin, origin}, hole->low(), hole->high()});
    }
    return open;
}

void HoleMask::onLateUpdate() {
    if (openHoles() != shown_) repaint();
}

void HoleMask::paint(DrawList& list) {
    shown_ = openHoles();
    cover(list, rect().low(), rect().high(), shown_);
}

void HoleMask::cover(DrawList& list, vec2 low, vec2 high, std::vector<Hole> inside) const {
    if (inside.size() > 1) {
        // Each hole gets a part of the sheet for itself: cut halfway between the outermost two.
        vec2 least(1e9f), most(-1e9f);
        for (const Hole& hole : inside) {
            least = glm::min(least, hole.middle());
            most = glm::max(most, hole.middle());
        }
        const int axis = most.x - least.x > most.y - least.y ? 0 : 1;
        std::sort(inside.begin(), inside.end(),
                  [axis](const Hole& a, const Hole& b) { return a.middle()[axis] < b.middle()[axis]; });
        // With two holes or more both halves get at least one, so the recursion ends.
        const size_t half = inside.size() / 2;
        // Rounded so that the parts meet on a whole pixel: middles at 100 and 301 are cut at 201.
        const float cut = std::round((inside[half - 1].middle()[axis] + inside[half].middle()[axis]) / 2);
        vec2 middleHigh = high, middleLow = low;
        middleHigh[axis] = middleLow[axis] = cut;
        cover(list, low, middleHigh, {inside.begin(), inside.begin() + std::ptrdiff_t(half)});
        cover(list, middleLow, high, {inside.begin() + std::ptrdiff_t(half), inside.end()});
        return;
    }
    Quad sheet;
    sheet.low = low;
    sheet.high = high;
    sheet.top = sheet.bottom = packColour(colour());
    list.pushClip(low, high);
    if (!inside.empty()) {
        // From here the quad's bounds are those of the hole, and the clip alone limits the sheet.
        sheet.kind = Quad::Outside;
        sheet.place = inside[0].place;
        sheet.low = inside[0].low;
        sheet.high = inside[0].high;
        // At most half the shorter side: a hole 40 pixels high gets 20 instead of 28.
        sheet.radius = std::min(radius, std::min(sheet.high.x - sheet.low.x, sheet.high.y - sheet.low.y) / 2);
    }
    sheet.clip = list.clip();
    list.add(sheet);
    list.popClip();
}

}  // namespace engine
