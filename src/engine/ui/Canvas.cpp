/*
 * Turns a tree of widgets into one flat list of quads and answers touches from the same data.
 * refresh() either repaints changed graphics in place or rebuilds: collect() and collectBelow()
 * walk the tree depth first, hand down place, alpha and touch flags, and append() records an entry
 * and its quads for each graphic. The order of the entries is the drawing order, so hitsAt() reads
 * them backwards. A nested canvas with its own sorting place is noted in inner_ and given its
 * start values, but draws itself. Root canvases on the screen are also kept in front of their
 * camera.
 */
#include "engine/ui/Canvas.h"

#include "engine/base/Log.h"
#include "engine/camera/Camera.h"
#include "engine/frame/Screen.h"
#include "engine/ui/Canvases.h"

namespace engine {
COMPONENT(Canvas);
COMPONENT(RayReceiver);
COMPONENT(CanvasGroup);
COMPONENT(ClipRect);

namespace {

constexpr float CameraDistance = 10;  // of screen canvases; nothing is hidden by depth, so any will do

/// An object's place as seen from the front, in its parent's pixels.
Place2D placeOf(const Object& object) {
    // The columns of the rotation matrix lose their z, which flattens a turned object: turned by
    // 60 degrees about y, its x axis shrinks to half its length.
    const vec3& scale = object.localScale();
    const vec2 position(object.localPosition());
    if (object.localRotation() == NoRotation) return {{scale.x, 0}, {0, scale.y}, position};
    const glm::mat3 turned = glm::mat3_cast(object.localRotation());
    return {vec2(turned[0]) * scale.x, vec2(turned[1]) * scale.y, position};
}

/// The local point that lands at `point`; false when the thing is seen from its edge or has no size.
bool undo(const Place2D& place, vec2 point, vec2& local) {
    // The determinant of the two axes, by which Cramer's rule divides. With axes (2, 0) and (0, 4)
    // and origin (10, 10), the point (14, 18) gives way (4, 8), area 8 and local (2, 2).
    const float area = place.x.x * place.y.y - place.x.y * place.y.x;
    if (std::abs(area) < 1e-12f) return false;
    const vec2 way = point - place.origin;
    local = vec2(way.x * place.y.y - way.y * place.y.x, way.y * place.x.x - way.x * place.x.y) / area;
    return true;
}

bool inside(vec2 point, vec2 low, vec2 high) {
    return point.x >= low.x && point.y >= low.y && point.x <= high.x && point.y <= high.y;
}

DrawList::Clip boundsOf(const Place2D& place, vec2 low, vec2 high) {
    // The result is an upright box around all four corners, so a square of 100 turned by 45
    // degrees gets bounds about 141 wide.
    const vec2 corners[] = {place(low), place({low.x, high.y}), place(high), place({high.x, low.y})};
    DrawList::Clip bounds{corners[0], corners[0]};
    for (const vec2 corner : corners) {
        bounds.low = glm::min(bounds.low, corner);
        bounds.high = glm::max(bounds.high, corner);
    }
    return bounds;
}

uint32_t faded(uint32_t colour, float alpha) {
    // Alpha sits in the top byte and is rounded to the nearest step: 255 at 0.5 becomes 128. The
    // factor must lie between 0 and 1, or the result leaves its byte; append() skips alphas of 0
    // and below, placeQuad() those from 1 up.
    return (colour & 0xffffff) | uint32_t(float(colour >> 24) * alpha + 0.5f) << 24;
}

void placeQuad(Quad& quad, const Place2D& place, float alpha, uint16_t clip) {
    // Multiplies onto the place the quad already has, so it must be given a fresh copy of the
    // painted quad, once.
    quad.place = place * quad.place;
    quad.clip = clip;
    if (alpha >= 1) return;
    quad.top = faded(quad.top, alpha);
    quad.bottom = faded(quad.bottom, alpha);
    quad.edge = faded(quad.edge, alpha);
}

}  // namespace

void Canvas::describe(Fields<Canvas>& f) {
    f.field<&Canvas::mode>("mode");
    f.optional<&Canvas::camera>("camera");
    f.field<&Canvas::sortingOverride>("sortingOverride");
    f.field<&Canvas::sortingLayer>("sortingLayer");
    f.field<&Canvas::sortingOrder>("sortingOrder");
    f.field<&Canvas::pixelPerfect>("pixelPerfect");
    f.field<&Canvas::extraChannels>("extraChannels");
    f.field<&Canvas::gammaColours>("gammaColours");
}

void Canvas::onEnable() {
    old_ = true;
    if (!has<Canvases>()) return;
    the<Canvases>().running_.push_back(this);
    followCamera();
}

void Canvas::onDisable() {
    if (has<Canvases>()) std::erase(the<Canvases>().running_, this);
}

Canvas* Canvas::above() const {
    // Starts at the parent, so a canvas doesn't find itself, and passes over plain objects without
    // a Rect.
    const Object* parent = object().parent();
    while (parent && !Rect::of(*parent)) parent = parent->parent();
    return parent ? Rect::of(*parent)->canvas() : nullptr;
}

// ---- Place in front of the camera --------------------------------------------------------------------------------

Ref<Camera> Canvas::aimedAt() const { return root_->camera ? root_->camera : mainCamera(); }

void Canvas::followCamera() {
    // World canvases stay where they are put, and nested ones follow their root.
    if (mode == CanvasMode::World || above()) return;
    Object& self = object();
    if (Rect* rect = Rect::of(self)) rect->fit();
    vec3 position(screen().width() * 0.5f, screen().height() * 0.5f, 0);
    quat rotation = NoRotation;
    float scale = 1;
    if (const Ref<Camera> aim = camera ? camera : mainCamera()) {
        position = aim->object().position() + aim->forward() * CameraDistance;
        rotation = aim->object().rotation();
        // Makes one canvas unit one pixel of the screen: an orthographicSize of 5 on a screen 1000
        // pixels high gives 0.01. Without a camera the scale stays 1 and the centre is the middle
        // of the screen in pixels.
        scale = aim->orthographicSize * 2 / float(screen().height());
    }
    // The scale is set locally, so the parent's is divided out; the lower limit avoids a division
    // by zero.
    if (self.parent()) scale /= std::max(self.parent()->worldScale().x, 1e-9f);
    if (self.localScale() != vec3(scale)) self.setLocalScale(scale);
    if (self.rotation() != rotation) self.setRotation(rotation);
    if (self.position() != position) self.setPosition(position);
}

// ---- Picture -----------------------------------------------------------------------------------------------------

void Canvas::refresh(Canvas& root) {
    root_ = &root;
    // An inner canvas that gained or lost its own sorting place since the last collecting has to
    // move into or out of this picture.
    for (const Inner& inner : inner_) old_ |= !old_ && inner.canvas->sortingOverride != inner.apart;
    // The order matters: paintChanged() does its work as it is asked, and is skipped when a
    // rebuild is due anyway.
    if (old_ || hasPlainObjects_ || !paintChanged()) rebuild();
}

void Canvas::startFrom(const Inherited& start) {
    if (start == start_) return;
    start_ = start;
    old_ = true;
}

void Canvas::rebuild() {
    // Reset before collecting, which sets hasPlainObjects_ anew; a mark made on the way then
    // counts for the next refresh.
    old_ = hasPlainObjects_ = false;
    changed_.clear();
    entries_.clear();
    inner_.clear();
    picture_.clear();
    ++pictureVersion_;
    if (Rect* rect = Rect::of(object())) collect(*rect, start_, false);
}

// Takes its inherited values by copy, so a group's fading reaches this rectangle and what is below
// it, but not its siblings.
void Canvas::collect(Rect& rect, Inherited from, bool receives) {
    if (rect.hidden_) return;
    const Rect::Parts& parts = rect.parts();
    if (Canvas* canvas = parts.canvas) {
        if (canvas != this) {
            // Noted even when it is disabled or drawn apart, since refresh() compares this flag
            // later.
            inner_.push_back({canvas, canvas->sortingOverride});
            // Handed over before this rectangle's own group is applied: the inner canvas collects
            // the same rectangle itself and would otherwise fade twice.
            if (canvas->sortingOverride) canvas->startFrom(from);
        }
        if (!canvas->enabled() || (canvas != this && canvas->sortingOverride)) return;
        const Ref<RayReceiver> receiver = rect.object().get<RayReceiver>();
        // Replaced, not combined: a receiver on an outer canvas doesn't make the graphics of an
        // inner one tappable.
        receives = receiver && receiver->enabled();
    }
    if (const CanvasGroup* fade = parts.fade) {
        // Groups multiply: 0.5 inside 0.5 draws at 0.25. One group that lets touches through is
        // enough for everything below it.
        from.alpha *= fade->opacity();
        from.hit &= fade->blocksRays;
    }
    for (Graphic* graphic = parts.graphic; graphic; graphic = graphic->next_) append(*graphic, rect, from, receives);
    // Pushed after the rectangle's own graphics, so these are not cut by it, and popped once its
    // children are done, so siblings aren't either.
    if (parts.clip) {
        const DrawList::Clip bounds = boundsOf(from.place, rect.low(), rect.high());
        picture_.pushClip(bounds.low, bounds.high);
    }
    collectBelow(rect.object(), from, receives);
    if (parts.clip) picture_.popClip();
}

void Canvas::collectBelow(const Object& object, const Inherited& from, bool receives) {
    for (const Ref<Object>& entry : object.childList()) {
        const Object& child = *entry.raw();
        if (!child.activeInScene()) continue;
        Inherited below = from;
        below.place = from.place * placeOf(child);
        if (Rect* rect = Rect::of(child)) {
            if (rect->drawnScale_ != 1) {
                const vec2 middle = (rect->low() + rect->high()) * 0.5f;
                const float scale = rect->drawnScale_;
                // Scales about the middle of the rectangle: with the middle at x 50 and scale 0.9
                // the shift is 5, and 50 * 0.9 + 5 is 50 again.
                below.place = below.place * Place2D{{scale, 0}, {0, scale}, middle * (1 - scale)};
            }
            collect(*rect, below, receives);
        } else {
            // Makes each refresh rebuild the picture. A plain object without children draws
            // nothing and costs nothing here.
            hasPlainObjects_ |= child.childCount() > 0;
            collectBelow(child, below, receives);
        }
    }
}

void Canvas::append(Graphic& graphic, Rect& rect, const Inherited& from, bool receives) {
    auto& quads = picture_.quads();
    graphic.entry_ = uint32_t(entries_.size());
    const bool drawn = from.alpha > 0 && seenThroughClip(rect, from.place);
    // Listed even when it isn't drawn, because hitsAt() still finds graphics that are fully faded.
    // The count stays 0 until the quads are in.
    entries_.push_back({&graphic, &rect, from, picture_.clip(), receives, drawn, uint32_t(quads.size()), 0});
    if (!drawn) return;
    const DrawList& own = graphic.painted();
    for (const Quad& quad : own.quads()) {
        uint16_t clip = picture_.clip();
        if (quad.clip != 0) {
            // The graphic's own clip is in its local pixels. It is converted and pushed just to
            // get its index in the picture, then popped so that the next quad starts from the
            // surrounding clip.
            const DrawList::Clip& inner = own.clips()[quad.clip];
            const DrawList::Clip bounds = boundsOf(from.place, inner.low, inner.high);
            picture_.pushClip(bounds.low, bounds.high);
            clip = picture_.clip();
            picture_.popClip();
        }
        quads.push_back(quad);
        placeQuad(quads.back(), from.place, from.alpha, clip);
    }
    entries_.back().count = uint32_t(own.quads().size());
}

bool Canvas::seenThroughClip(const Rect& rect, const Place2D& place) const {
    if (picture_.clip() == 0) return true;
    constexpr float Overhang = 80;  // shadows and badges stick out
    const DrawList::Clip& clip = picture_.clips()[picture_.clip()];
    // The overhang is added in the rectangle's own pixels, before its place scales it: at half
    // size 80 becomes 40.
    const DrawList::Clip own = boundsOf(place, rect.low() - Overhang, rect.high() + Overhang);
    return own.low.x < clip.high.x && own.low.y < clip.high.y && own.high.x > clip.low.x && own.high.y > clip.low.y;
}

bool Canvas::paintChanged() {
    // Painting may mark graphics again, for the next time.
    const size_t count = changed_.size();
    // After a false the rest of the list may stay as it is, since rebuild() clears it and paints
    // the picture anew.
    for (size_t i = 0; i < count; ++i)
        if (!paintAgain(*changed_[i])) return false;
    if (count > 0) ++pictureVersion_;
    changed_.erase(changed_.begin(), changed_.begin() + std::ptrdiff_t(count));
    return true;
}

bool Canvas::paintAgain(Graphic& graphic) {
    // The index may date from an earlier rebuild, so the entry must also name this very graphic.
    const bool isListed = graphic.entry_ < entries_.size() && entries_[graphic.entry_].graphic == &graphic;
    if (!isListed) return true;  // it was hidden since, and is painted when it comes back
    const Entry& entry = entries_[graphic.entry_];
    if (!entry.drawn) return true;
    const DrawList& own = graphic.painted();
    // One quad more or less would shift the first index of all later entries, and own clips would
    // need new places in the clip list; both call for a rebuild. Index 0 of the clips stands for
    // no clip.
    if (own.quads().size() != entry.count || own.clips().size() > 1) return false;
    for (uint32_t i = 0; i < entry.count; ++i) {
        Quad& quad = picture_.quads()[entry.first + i];
        quad = own.quads()[i];
        placeQuad(quad, entry.from.place, entry.from.alpha, entry.clip);
    }
    return true;
}

// ---- Touches -----------------------------------------------------------------------------------------------------

vec2 Canvas::pointOn(vec2 screenPoint) const {
    // A screen canvas has its origin in the middle: on 1920 by 1080, pixel (0, 0) is (-960, -540).
    if (!inWorld()) return screenPoint - vec2(screen().width(), screen().height()) * 0.5f;
    // Stays this far out when the plane can't be hit, so that no rectangle contains it.
    vec2 local(1e30f);
    if (const Rect* rect = Rect::of(root_->object())) localPoint(*rect, screenPoint, local);
    return local;
}

void Canvas::hitsAt(vec2 point, std::vector<Ref<Object>>& hits) const {
    // Backwards, so the topmost comes first. The clip is tested in the canvas's pixels, the
    // rectangle in its own, which keeps turned widgets exact. An object with several graphics can
    // be listed more than once.
    for (auto entry = entries_.rbegin(); entry != entries_.rend(); ++entry) {
        if (!entry->graphic->hit || !entry->receives || !entry->from.hit) continue;
        const DrawList::Clip& clip = picture_.clips()[entry->clip];
        vec2 local;
        if (inside(point, clip.low, clip.high) && undo(entry->from.place, point, local) &&
            inside(local, entry->rect->low(), entry->rect->high()))
            hits.push_back(&entry->rect->object());
    }
}

/// What of a graphic is not cut off, in pixels of the screen.
DrawList::Clip Canvas::seenPlace(const Entry& entry) const {
    const vec2 corner = pointOn(vec2(0));
    const DrawList::Clip& clip = picture_.clips()[entry.clip];
    const DrawList::Clip whole = boundsOf(entry.from.place, entry.rect->low(), entry.rect->high());
    // Subtracting the canvas point of pixel (0, 0) gives screen pixels. For a graphic that is cut
    // off entirely, low ends up beyond high, which callers must check.
    return {glm::max(whole.low, clip.low) - corner, glm::min(whole.high, clip.high) - corner};
}

// ---- Groups ------------------------------------------------------------------------------------------------------

void CanvasGroup::describe(Fields<CanvasGroup>& f) {
    f.field<&CanvasGroup::alpha_>("alpha");
    f.field<&CanvasGroup::interactable>("interactable");
    f.field<&CanvasGroup::blocksRays>("blocksRays");
}

void CanvasGroup::setAlpha(float value) {
    // An unchanged value must not cost a rebuild, as this may be set in every frame of a tween.
    if (value == alpha_) return;
    alpha_ = value;
    if (Rect* rect = Rect::of(object())) rect->pictureOld();
}

void CanvasGroup::setBlocksRays(bool value) {
    if (value == blocksRays) return;
    blocksRays = value;
    if (Rect* rect = Rect::of(object())) rect->pictureOld();
}

bool localPoint(const Rect& rect, vec2 screenPoint, vec2& local) {
    const Object& plane = rect.object();
    const Canvas* canvas = rect.canvas();
    const Ref<Camera> aim = canvas ? canvas->aimedAt() : mainCamera();
    vec3 point(screenPoint, plane.position().z);
    if (aim) {
        const Ray ray = aim->screenPointToRay(screenPoint);
        // How squarely the ray meets the plane. The distance along the ray is the plane's distance
        // from its origin, measured along the plane's forward, divided by this: 10 away at a slope
        // of 0.5 is 20 along the ray.
        const float slope = glm::dot(ray.direction, plane.forward());
        if (std::abs(slope) < 1e-6f) return false;  // seen from the edge
        point = ray.at(glm::dot(plane.position() - ray.origin, plane.forward()) / slope);
    }
    local = vec2(plane.toLocal(point));
    return true;
}

bool groupsAllowInput(const Object& object) {
    // Begins with the object itself and climbs to the top, so one enabled group that is off
    // outweighs all others; a disabled group doesn't count.
    for (const Object* above = &object; above; above = above->parent()) {
        const Ref<CanvasGroup> group = Rect::of(*above) ? above->get<CanvasGroup>() : nullptr;
        if (group && group->enabled() && !group->interactable) return false;
    }
    return true;
}

}  // namespace engine
