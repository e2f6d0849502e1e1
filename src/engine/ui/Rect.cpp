/*
 * Turns anchors, pivot, offset and size difference into a size and a local position, and tells
 * whatever depends on them. prepare() comes first and reads the short words of the template into
 * these fields; after it fit() finds the size and place() the position. A new size runs through
 * resized() to graphics, layout and children, whereas a mere move ends in moved(). Hooks for new
 * parents, children and components bring the same state up to date again. The neighbours on the
 * object are kept in parts_ until its components change.
 */
#include "engine/ui/Rect.h"

#include "engine/frame/Screen.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Layout.h"
#include "engine/ui/LayoutGroups.h"

namespace engine {
COMPONENT(Rect);

namespace {

// The first component of a kind takes the slot. A full slot returns false, so the component is
// offered to the next kind.
template <class Part>
bool takePart(Part*& part, Component* component) {
    Part* match = part ? nullptr : dynamic_cast<Part*>(component);
    if (match) part = match;
    return match != nullptr;
}

}  // namespace

void Rect::describe(Fields<Rect>& f) {
    f.field<&Rect::anchorMin>("anchorMin");
    f.field<&Rect::anchorMax>("anchorMax");
    f.field<&Rect::pivot>("pivot");
    f.field<&Rect::anchoredPos>("anchoredPos");
    f.field<&Rect::sizeDiff>("sizeDiff");
    f.field<&Rect::x_>("x");
    f.field<&Rect::y_>("y");
    f.field<&Rect::width_>("width");
    f.field<&Rect::height_>("height");
    f.field<&Rect::anchor_>("anchor");
    f.field<&Rect::stretch_>("stretch");
    f.field<&Rect::margin_>("margin");
}

// ---- Geometry ------------------------------------------------------------------------------------------------

Rect* Rect::parentRect() const {
    const Object* parent = object().parent();
    return parent ? of(*parent) : nullptr;
}

// Local positions count from the parent's pivot, so that is subtracted: in a parent 400 wide with
// its pivot in the middle, anchors at the right edge give 200.
vec2 Rect::anchorPoint() const {
    const Rect* parent = parentRect();
    if (!parent) return vec2(0);
    return parent->size() * (glm::mix(anchorMin, anchorMax, pivot) - parent->pivot);
}

vec2 Rect::spanIn(const Rect* parent) const { return parent ? (anchorMax - anchorMin) * parent->size() : vec2(0); }

void Rect::prepare() {
    if (ready_) return;
    // Set before the parent is prepared, because the parent prepares its children in turn and
    // would come back here.
    ready_ = true;
    Rect* parent = parentRect();
    if (parent) parent->prepare();
    const vec2 placed(object().localPosition());
    readWords();
    // A place that was set on the object before counts, unless the rectangle has one of its own.
    const bool byObject = placed != vec2(0) && anchoredPos == vec2(0);
    fit();
    // fit() has moved the object to its anchors. The earlier place is put back and then turned
    // into anchoredPos, so later fits keep it.
    if (byObject) {
        object().place({placed, object().localPosition().z});
        onPlacedByCode();
    }
    // Children come last, as their sizes may depend on this one.
    for (const Ref<Object>& child : object().childList())
        if (Rect* rect = of(*child.raw())) rect->prepare();
    onEnable();
}

// settle() drops inactive rectangles from its queue, so a group or fitter has to ask again.
void Rect::onEnable() {
    if (parts().group || parts().fitter) Layout::mark(*this);
}

void Rect::readWords() {
    // Goes first, since the stretching below needs the final pivot.
    if (anchor_.given()) anchorMin = anchorMax = pivot = anchor_.at;
    const float size[] = {width_, height_}, shift[] = {x_, y_};
    const bool stretched[] = {stretch_ == Stretch::all || stretch_ == Stretch::width,
                              stretch_ == Stretch::all || stretch_ == Stretch::height};
    const float before[] = {float(margin_.left), float(margin_.bottom)};
    const float after[] = {float(margin_.right), float(margin_.top)};
    for (int axis = 0; axis < 2; ++axis) {
        if (stretched[axis]) {
            anchorMin[axis] = 0;
            anchorMax[axis] = 1;
            // Margins of 10 left and 30 right with a pivot in the middle give a sizeDiff of -40
            // and an offset of -10. In a parent 200 wide that makes 160 pixels, from 10 to 170.
            sizeDiff[axis] = -before[axis] - after[axis];
            anchoredPos[axis] = glm::mix(before[axis], -after[axis], pivot[axis]);
        } else if (size[axis] != Unset) {
            sizeDiff[axis] = given_[axis] = size[axis];
        } else if (sizeDiff[axis] != 100 && anchorMin[axis] == anchorMax[axis]) {
            // With the anchors together sizeDiff is the size itself and counts as given. A value
            // of exactly 100 doesn't, so the content may wish for another.
            given_[axis] = sizeDiff[axis];
        }
        // An explicit x or y also replaces the offset that stretching has just worked out.
        if (shift[axis] != Unset) anchoredPos[axis] = shift[axis];
    }
}

void Rect::fit() {
    const Rect* parent = parentRect();
    // Remembered so that a later change of parent can be noticed.
    placedIn_ = parent;
    const vec2 before = size_;
    const Canvas* canvas = parent ? nullptr : parts().canvas;
    // A canvas on the screen with no rectangle above takes the screen's size instead of its own
    // fields, with (0, 0) in the middle.
    if (canvas && canvas->mode != CanvasMode::World && !canvas->above()) {
        pivot = vec2(0.5f);
        size_ = vec2(screen().width(), screen().height());
    } else {
        size_ = spanIn(parent) + sizeDiff;
    }
    place();
    if (size_ != before) resized(before);
}

void Rect::place() {
    const vec2 point = anchorPoint() + anchoredPos;
    const vec3 now = object().localPosition();
    // Stops here when nothing moved, so listeners and canvases aren't bothered by repeated fits.
    if (point == vec2(now)) return;
    object().place({point, now.z});
    moved();
}

// setPivot() calls this with an unchanged size, because pictures and children count from the
// pivot. The width test then leaves the wishes as they are.
void Rect::resized(vec2 before) {
    const Parts& own = parts();
    for (Graphic* graphic = own.graphic; graphic; graphic = graphic->next_) graphic->old_ = true;
    if (size_.x != before.x) Layout::widthChanged(*this);
    if (own.group || own.fitter) Layout::arrangeLater(*this);
    // Children that aren't ready are left to prepare(), which has yet to read their fields.
    for (const Ref<Object>& child : object().childList())
        if (Rect* rect = of(*child.raw()); rect && rect->ready_) rect->fit();
    pictureOld();
    tellListeners();
}

void Rect::moved() {
    // The search starts at the parent, because a moved canvas changes what the one above it shows,
    // not its own picture.
    if (Rect* parent = parentRect()) parent->pictureOld();
    tellListeners();
}

void Rect::pictureOld() {
    if (Canvas* drawing = canvas()) drawing->old_ = true;
}

void Rect::tellListeners() {
    // The flag saves a search through the components at each move.
    if (!parts().listeners) return;
    for (const Ref<RectListener>& listener : object().getAll<RectListener>()) listener->onRectChanged();
}

// The order is lower left, upper left, upper right, lower right.
std::array<vec3, 4> Rect::worldCorners() const {
    const vec2 a = low(), b = high();
    const Object& self = object();
    return {self.toWorld({a, 0}), self.toWorld({a.x, b.y, 0}), self.toWorld({b, 0}), self.toWorld({b.x, a.y, 0})};
}

// ---- Setters ---------------------------------------------------------------------------------------------------

void Rect::setAnchors(vec2 min, vec2 max) {
    prepare();
    if (min == anchorMin && max == anchorMax) return;
    anchorMin = min;
    anchorMax = max;
    fit();
}

void Rect::setPivot(vec2 value) {
    prepare();
    if (value == pivot) return;
    pivot = value;
    // The offset stays the same while its anchor point depends on the pivot, so the object may
    // have to move.
    place();
    resized(size_);
}

void Rect::setAnchoredPos(vec2 position) {
    prepare();
    if (position == anchoredPos) return;
    anchoredPos = position;
    place();
}

void Rect::setAnchoredPos(const vec3& position) {
    prepare();
    object().place({vec2(object().localPosition()), position.z});
    setAnchoredPos(vec2(position));
}

// Goes through setSize(), so the size counts as given and layout respects it.
void Rect::setSizeDiff(vec2 difference) {
    prepare();
    setSize(spanIn(parentRect()) + difference);
}

void Rect::setSize(Axis axis, float pixels) {
    vec2 wanted = size();
    wanted[int(axis)] = pixels;
    // The same number still has to be recorded when the present size came from content or a group;
    // from then on it is the rectangle's own.
    if (given_[int(axis)] == pixels && wanted == size_) return;
    given_[int(axis)] = pixels;
    Layout::mark(*this);
    sizeDiff = wanted - spanIn(parentRect());
    fit();
}

void Rect::setSize(vec2 pixels) {
    setSize(Axis::Horizontal, pixels.x);
    setSize(Axis::Vertical, pixels.y);
}

// Distances of the corners from their anchors: offset 0, sizeDiff 100 and a pivot in the middle
// give -50 and 50.
vec2 Rect::lowerLeftOffset() const { return anchoredPos - sizeDiff * pivot; }
vec2 Rect::upperRightOffset() const { return anchoredPos + sizeDiff * (vec2(1) - pivot); }

void Rect::setLowerLeftOffset(vec2 offset) {
    prepare();
    const vec2 upper = upperRightOffset();
    // The opposite corner stays where it is, and the pivot lies between both by its share.
    anchoredPos = glm::mix(offset, upper, pivot);
    setSizeDiff(upper - offset);
    // setSize() returns early when the size is the same; the new offset would then have no effect
    // without this.
    place();
}

void Rect::setUpperRightOffset(vec2 offset) {
    prepare();
    const vec2 lower = lowerLeftOffset();
    anchoredPos = glm::mix(lower, offset, pivot);
    setSizeDiff(offset - lower);
    place();
}

void Rect::setHidden(bool hidden) {
    if (hidden == hidden_) return;
    hidden_ = hidden;
    pictureOld();
}

void Rect::setDrawnScale(float scale) {
    if (scale == drawnScale_) return;
    drawnScale_ = scale;
    if (Rect* parent = parentRect()) parent->pictureOld();
}

// ---- What changes around it ------------------------------------------------------------------------------------

void Rect::onPlacedByCode() {
    if (!ready_) return;
    // Under a new parent the size is computed anew first. That moves the object to its old offset,
    // so the wanted place is put back before it is read below.
    if (placedIn_ != parentRect()) {
        const vec3 wanted = object().localPosition();
        fit();
        object().place(wanted);
    }
    // The reverse of place(): the offset is whatever leads from the anchors to where the object
    // stands now.
    anchoredPos = vec2(object().localPosition()) - anchorPoint();
    moved();
}

void Rect::onChildrenChanged() {
    if (!ready_) return;
    for (const Ref<Object>& child : object().childList()) {
        Rect* rect = of(*child.raw());
        // Children already fitted to this parent are left alone; those that came from elsewhere
        // are refitted and new ones prepared.
        if (!rect || rect->placedIn_ == this) continue;
        if (rect->ready_)
            rect->fit();
        else
            rect->prepare();
    }
    // Also needed when the loop found nothing new, since a child that left makes room too.
    if (parts().group) Layout::mark(*this);
    pictureOld();
}

void Rect::onComponentsChanged() {
    partsOld_ = true;
    if (!ready_) return;
    Layout::mark(*this);
    // A canvas may have come or gone: then the one above draws something else too.
    pictureOld();
    if (Rect* parent = parentRect()) parent->pictureOld();
}

void Rect::findParts() {
    partsOld_ = false;
    parts_ = {};
    if (!exists()) return;  // code may hold a rectangle longer than its neighbours live
    // Points at the link to fill next, so the graphics form a chain in component order.
    Graphic** next = &parts_.graphic;
    for (const Ref<Component>& entry : object().components()) {
        Component* component = entry.raw();
        if (Canvas* canvas = dynamic_cast<Canvas*>(component)) {
            parts_.canvas = canvas;  // a disabled one counts: it hides what it would draw
        } else if (!component->enabled()) {
            continue;
        } else if (Graphic* graphic = dynamic_cast<Graphic*>(component)) {
            // Cuts the link from the last search, which might lead to a graphic that has been
            // disabled or removed since.
            graphic->next_ = nullptr;
            *next = graphic;
            next = &graphic->next_;
        } else {
            takePart(parts_.group, component) || takePart(parts_.element, component) ||
                takePart(parts_.fitter, component) || takePart(parts_.fade, component) ||
                takePart(parts_.clip, component);
        }
        if (dynamic_cast<RectListener*>(component)) parts_.listeners = true;
    }
}

// Gives the outermost canvas, unless one on the way up has a sorting of its own, which ends the
// search. The object's own canvas counts too, and without any the result is null.
Canvas* Rect::canvas() const {
    Canvas* found = nullptr;
    for (const Object* above = &object(); above; above = above->parent()) {
        Rect* rect = of(*above);
        Canvas* canvas = rect ? rect->parts().canvas : nullptr;
        if (!canvas) continue;
        found = canvas;
        if (canvas->sortingOverride) break;
    }
    return found;
}

}  // namespace engine
