/*
 * Places children on a grid. CalculateLayout turns the column and row definitions into sizes and
 * starts, then gives each active child with a CSSGridItem the area its tracks cover. The results
 * are kept in the tracks themselves, so they must be calculated before a child is placed.
 */
#include "ui/layout/CSSGridContainer.h"

namespace Runtime {

using engine::Rect;

COMPONENT(CSSGridContainer);
COMPONENT(CSSGridItem);

namespace {

struct Extent {
    float start = 0, size = 0;
};

Extent Cover(const std::vector<CSSGridContainer::TrackDefinition>& tracks, int first, int span, float gap) {
    const int count = int(tracks.size());
    // Needs at least one track, which ApplyLayoutToChild checks. A first track out of range moves
    // to the nearest one.
    first = std::clamp(first, 0, count - 1);
    Extent extent{tracks[size_t(first)].startPosition};
    for (int i = 0; i < std::max(span, 1) && first + i < count; ++i)
        extent.size += tracks[size_t(first + i)].calculatedSize + (i + 1 < span ? gap : 0);
    return extent;
}

}  // namespace

void CSSGridContainer::CalculateTracks(std::vector<TrackDefinition>& tracks, float totalSize, float spacing) {
    float fixed = 0, shares = 0;
    for (const TrackDefinition& track : tracks) (track.mode == SizeMode::Pixel ? fixed : shares) += track.value;
    const float free = totalSize - fixed - float(std::max(int(tracks.size()) - 1, 0)) * spacing;
    // A width of 620 with tracks of 200 pixels, 1 share and 3 shares and gaps of 10 leaves 400, so
    // a share is 100 and the tracks start at 0, 210 and 320. If the fixed tracks need more than
    // there is, shares become 0.
    const float unit = shares > 0 ? std::max(free, 0.f) / shares : 0;
    float position = 0;
    for (TrackDefinition& track : tracks) {
        track.startPosition = position;
        track.calculatedSize = track.mode == SizeMode::Pixel ? track.value : unit * track.value;
        position += track.calculatedSize + spacing;
    }
}

void CSSGridContainer::CalculateLayout() {
    const Rect& rect = *Rect::of(object());
    CalculateTracks(columns, rect.width(), gap);
    CalculateTracks(rows, rect.height(), gap);
    for (const engine::Ref<engine::Object>& child : object().childList())
        if (const auto item = child->get<CSSGridItem>(); item && child->activeInScene() && Rect::of(*child))
            ApplyLayoutToChild(*Rect::of(*child), *item);
}

void CSSGridContainer::ApplyLayoutToChild(Rect& child, const CSSGridItem& item) const {
    if (columns.empty() || rows.empty()) return;
    const Extent x = Cover(columns, item.column, item.columnSpan, gap), y = Cover(rows, item.row, item.rowSpan, gap);
    child.setAnchors({0, 1}, {0, 1});
    child.setPivot({0, 1});
    child.setSize({x.size, y.size});
    // The child hangs from the upper left corner and y points upwards, so lower rows need a
    // negative y.
    child.setAnchoredPos(engine::vec2(x.start, -y.start));
}

}  // namespace Runtime
