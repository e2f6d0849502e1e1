/*
 * Eases a scroll view towards one of its content's rows once no finger drags it. The goal is
 * `page_`, set by `goToPage`, by `turnPages` or by the end of a drag, and -1 while there is none.
 * `onLateUpdate` moves towards it through `setPosition`, which also ends the view's own glide.
 */
#include "engine/controls/ScrollSnap.h"

#include <cmath>

#include "engine/frame/FrameLoop.h"

namespace engine {
COMPONENT(ScrollSnap);

namespace {

Axis axisOf(const ScrollView& scroll) { return scroll.vertical ? Axis::Vertical : Axis::Horizontal; }

}  // namespace

std::vector<Rect*> ScrollSnap::pages(const ScrollView& scroll) const {
    std::vector<Rect*> rows;
    for (const Ref<Object>& child : scroll.content->object().childList())
        if (Rect* rect = child.raw()->active() ? Rect::of(*child.raw()) : nullptr) rows.push_back(rect);
    return rows;
}

float ScrollSnap::positionOf(const ScrollView& scroll, const Rect& page) const {
    const int a = int(axisOf(scroll));
    const float hidden = scroll.content->size()[a] - scroll.viewport->size()[a];
    if (hidden <= 0) return scroll.position()[a];
    // The position at which the page's middle meets the viewport's: with 1000 pixels of content, a
    // view of 400 and a middle 500 above the content's low edge, (500 - 200) / 600 = 0.5.
    const float middle = page.object().localPosition()[a] + (page.low()[a] + page.high()[a]) / 2;
    return std::clamp((middle - scroll.content->low()[a] - scroll.viewport->size()[a] / 2) / hidden, 0.f, 1.f);
}

int ScrollSnap::nearest(const ScrollView& scroll) const {
    const float now = scroll.position()[int(axisOf(scroll))];
    const std::vector<Rect*> rows = pages(scroll);
    int best = -1;
    for (int i = 0; i < int(rows.size()); ++i)
        if (best < 0 || std::abs(positionOf(scroll, *rows[size_t(i)]) - now) <
                            std::abs(positionOf(scroll, *rows[size_t(best)]) - now))
            best = i;
    return best;
}

void ScrollSnap::goToPage(int index) { page_ = index; }

void ScrollSnap::turnPages(int count) {
    const Ref<ScrollView> scroll = get<ScrollView>();
    const int from = page_ < 0 ? nearest(*scroll) : page_;
    // Without rows this gives -1, which means no goal; `std::clamp` would get its bounds in the
    // wrong order here.
    page_ = std::min(std::max(from + count, 0), int(pages(*scroll).size()) - 1);
}

void ScrollSnap::onLateUpdate() {
    const Ref<ScrollView> scroll = get<ScrollView>();
    if (!scroll || !scroll->content || !scroll->viewport) return;
    if (scroll->dragging()) {
        dragged_ = true;
        page_ = -1;
        return;
    }
    if (std::exchange(dragged_, false)) page_ = nearest(*scroll);
    const std::vector<Rect*> rows = pages(*scroll);
    if (page_ < 0 || page_ >= int(rows.size())) return;
    const Axis axis = axisOf(*scroll);
    const float goal = positionOf(*scroll, *rows[size_t(page_)]);
    const float way = goal - scroll->position()[int(axis)];
    const bool there = std::abs(way) < 0.0005f;
    // The exponent makes the pace independent of the frame rate: at 60 frames a second, about 18%
    // of the remaining way per frame.
    const float step = 1 - std::exp(-12 * frameTime().unscaledDelta);
    scroll->setPosition(axis, there ? goal : goal - way * (1 - step));
    if (there) page_ = -1;
}

}  // namespace engine
