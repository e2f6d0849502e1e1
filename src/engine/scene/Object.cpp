/*
 * Keeps the tree of scene objects: who hangs below whom, where each one is, and whether it is
 * active. World matrices are worked out on demand and marked old down the tree when something
 * moves. Activity is cached as well, and refreshActive() passes changes to the components through
 * the scene and then on to the children. A component that is a Placer is told when children,
 * components or the place change.
 */
#include "engine/scene/Object.h"

#include <algorithm>

#include "engine/scene/Scene.h"

namespace engine {

void Object::setActive(bool active) {
    if (active_ == active) return;
    active_ = active;
    refreshActive();
    tellParent();
}

void Object::refreshActive() {
    const bool now = inScene_ && active_ && (!parent_ || parent_->activeInScene_);
    // The children depend on this cached value alone, so if it stays, nothing below needs a visit.
    if (now == activeInScene_) return;
    activeInScene_ = now;
    // Calls left waiting by Component::callLater() compare this number and give up once it has
    // changed.
    if (!now) ++life_;
    // A hook may switch this object again; the inner call has then done the rest.
    for (const Ref<Component>& component : std::vector(components_)) {
        if (activeInScene_ != now) return;
        now ? scene().enable(*component.raw()) : scene().disable(*component.raw());
    }
    for (const Ref<Object>& child : children()) {
        if (activeInScene_ != now) return;
        // A hook may have hung the child elsewhere meanwhile, and setParent() has then refreshed
        // it already.
        if (child.raw()->parent_ == this) child.raw()->refreshActive();
    }
}

void Object::setLocalPosition(const vec3& position) {
    localPosition_ = position;
    moved();
}
void Object::setLocalRotation(const quat& rotation) {
    localRotation_ = rotation;
    moved();
}
void Object::setLocalScale(const vec3& scale) {
    localScale_ = scale;
    moved();
}

// Moves without telling the placer, unlike setLocalPosition(), so that a placer using it isn't
// called back for its own work.
void Object::place(const vec3& position) {
    localPosition_ = position;
    markMoved();
}

void Object::moved() {
    markMoved();
    if (placer_) placer_->onPlacedByCode();
}

void Object::markMoved() {
    if (worldIsOld_) return;  // then everything below is old as well
    worldIsOld_ = true;
    // Rises with the first move after the matrix was last worked out; two moves with no reading
    // between them count once.
    ++placeVersion_;
    for (const Ref<Object>& child : children_) child.raw()->markMoved();
}

const mat4& Object::worldMatrix() const {
    if (worldIsOld_) {
        mat4 local = glm::mat4_cast(localRotation_);
        // Scaling the columns of the rotation means that scale is applied first, then rotation,
        // then position.
        local[0] *= localScale_.x;
        local[1] *= localScale_.y;
        local[2] *= localScale_.z;
        local[3] = vec4(localPosition_, 1);
        // Asking the parent first brings everything above up to date. That keeps the rule
        // markMoved() relies on: below an old matrix there is no fresh one.
        world_ = parent_ ? parent_->worldMatrix() * local : local;
        worldIsOld_ = false;
    }
    return world_;
}

vec3 Object::position() const { return vec3(worldMatrix()[3]); }

quat Object::rotation() const { return parent_ ? parent_->rotation() * localRotation_ : localRotation_; }

// Lengths have no sign, so a mirrored axis with scale -2 answers 2.
vec3 Object::worldScale() const {
    const mat4& world = worldMatrix();
    return {glm::length(vec3(world[0])), glm::length(vec3(world[1])), glm::length(vec3(world[2]))};
}

void Object::setPosition(const vec3& position) { setLocalPosition(parent_ ? parent_->toLocal(position) : position); }

void Object::setRotation(const quat& rotation) {
    setLocalRotation(parent_ ? glm::inverse(parent_->rotation()) * rotation : rotation);
}

void Object::lookAt(const vec3& point) {
    const vec3 way = point - position();
    // Closer than a millionth of a unit there is no usable direction, and the rotation stays.
    if (glm::dot(way, way) < 1e-12f) return;
    const vec3 forward = glm::normalize(way);
    // Looking almost straight up or down, `Up` would be parallel to the way and the cross product
    // could not be normalised.
    const vec3 up = std::abs(forward.y) > 0.9999f ? vec3(0, 0, 1) : Up;
    const vec3 right = glm::normalize(glm::cross(up, forward));
    setRotation(glm::quat_cast(glm::mat3(right, glm::cross(forward, right), forward)));
}

// Turns the object in place; its position isn't carried round. The axis must have length 1.
// Normalising keeps rounding errors from growing over many small turns.
void Object::rotateAround(const vec3& worldAxis, float degrees) {
    setRotation(glm::normalize(glm::angleAxis(glm::radians(degrees), worldAxis) * rotation()));
}

vec3 Object::toWorld(const vec3& localPoint) const { return vec3(worldMatrix() * vec4(localPoint, 1)); }

vec3 Object::toLocal(const vec3& worldPoint) const {
    // Flattened objects (a scale of 0 along one axis) have no inverse; such an axis answers 0.
    const vec3 way = worldPoint - position();
    const mat4& world = worldMatrix();
    vec3 local{0};
    for (int axis = 0; axis < 3; ++axis) {
        const vec3 side(world[axis]);
        const float length = glm::dot(side, side);
        // Projects onto the axis and divides by its squared length. With a scale of 2, a point 6
        // away along the axis gives 12 / 4 = 3. This relies on the axes being perpendicular.
        if (length > 1e-20f) local[axis] = glm::dot(way, side) / length;
    }
    return local;
}

void Object::setParent(Object* parent, bool keepWorldPlace) {
    // Within the scene, no parent means the root, so an object can't drop out of the scene this
    // way.
    if (!parent && inScene_) parent = &scene().root();
    if (parent == parent_) return;
    for (const Object* above = parent; above; above = above->parent_)
        if (above == this) throw std::logic_error("an object can't hang below itself: " + name_);
    // Read before the links change, because all three are worked out through the parent.
    const vec3 oldPosition = position();
    const quat oldRotation = rotation();
    const vec3 oldScale = worldScale();
    // The old parent's list may hold the last reference, which the erasing below would release.
    const Ref<Object> self(this);
    Object* before = parent_;
    if (parent_) std::erase_if(parent_->children_, [this](const auto& child) { return child.raw() == this; });
    parent_ = parent;
    if (parent_) {
        parent_->children_.push_back(self);
        inScene_ = parent_->inScene_;
    }
    // Everything below joins the scene along with it; returning false keeps the visit going.
    visitBelow(true, [this](const Object& object) {
        const_cast<Object&>(object).inScene_ = inScene_;
        return false;
    });
    markMoved();
    if (keepWorldPlace) {
        const vec3 above = parent_ ? parent_->worldScale() : vec3(1);
        // A world scale of 6 below a parent of scale 2 becomes 3. Under a flattened axis no value
        // could restore it, so the old one is kept.
        for (int axis = 0; axis < 3; ++axis)
            localScale_[axis] = above[axis] != 0 ? oldScale[axis] / above[axis] : oldScale[axis];
        setRotation(oldRotation);
        setPosition(oldPosition);
    }
    if (before && before->placer_) before->placer_->onChildrenChanged();
    tellParent();
    // Comes last, so that hooks find the tree and the place finished.
    refreshActive();
}

void Object::tellParent() {
    if (parent_ && parent_->placer_) parent_->placer_->onChildrenChanged();
}

int Object::siblingIndex() const {
    if (!parent_) return 0;
    const auto& siblings = parent_->children_;
    return int(std::find_if(siblings.begin(), siblings.end(), [this](const auto& o) { return o.raw() == this; }) -
               siblings.begin());
}

void Object::setSiblingIndex(int index) {
    if (!parent_) return;
    auto& siblings = parent_->children_;
    const int from = siblingIndex();
    // Indices out of range go to the nearest end. Moving 1 to 3 in a, b, c, d gives a, c, d, b,
    // and the others keep their order.
    const int to = std::clamp(index, 0, int(siblings.size()) - 1);
    if (from < to)
        std::rotate(siblings.begin() + from, siblings.begin() + from + 1, siblings.begin() + to + 1);
    else
        std::rotate(siblings.begin() + to, siblings.begin() + from, siblings.begin() + from + 1);
    tellParent();
}

void Object::moveToLast() { setSiblingIndex(parent_ ? int(parent_->children_.size()) - 1 : 0); }

Ref<Object> Object::childNamed(std::string_view name) const {
    for (const Ref<Object>& child : children_)
        if (child.raw()->name_ == name) return child;
    return nullptr;
}

// Follows names separated by slashes; an empty path answers the object itself. Among children of
// the same name the first is taken, and the others aren't tried if the rest of the path fails
// there.
Ref<Object> Object::find(std::string_view path) const {
    Ref<Object> found(const_cast<Object*>(this));
    while (found && !path.empty()) {
        const size_t slash = std::min(path.find('/'), path.size());
        found = found->childNamed(path.substr(0, slash));
        path.remove_prefix(std::min(slash + 1, path.size()));
    }
    return found;
}

// A visitor returning true ends the whole walk. Unless inactive ones are wanted, an inactive
// object also shuts out everything below it.
bool Object::visitBelow(bool alsoInactive, const std::function<bool(const Object&)>& visit) const {
    if (!alsoInactive && !activeInScene_) return false;
    if (visit(*this)) return true;
    for (const Ref<Object>& child : children_)
        if (child.raw()->visitBelow(alsoInactive, visit)) return true;
    return false;
}

void Object::attach(Ref<Component> component) {
    // Set before anything else, since the hooks run by enable() may ask for object().
    component->object_ = this;
    components_.push_back(component);
    // The first placer to be attached keeps the post; a later one doesn't replace it.
    if (!placer_) placer_ = dynamic_cast<Placer*>(component.raw());
    if (placer_) placer_->onComponentsChanged();
    if (activeInScene_) scene().enable(*component);
}

void Object::remove(Component& component) {
    // Keeps the component alive to the end of this method, as the list may have held the last
    // reference.
    const Ref<Component> held(&component);
    if (activeInScene_) scene().disable(component);
    std::erase_if(components_, [&](const auto& c) { return c.raw() == &component; });
    // Cleared before the next line, so that a placer isn't told of its own removal.
    if (placer_ && placer_ == dynamic_cast<Placer*>(&component)) placer_ = nullptr;
    if (placer_) placer_->onComponentsChanged();
    scene().end(component);
    scene().bury(component);
}

}  // namespace engine
