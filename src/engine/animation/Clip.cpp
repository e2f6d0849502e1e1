/*
 * Carries out what a playing clip asks for: an event calls members by name through the component
 * records, and a track gives the pose for any progress by mixing its two nearest samples.
 * PartPose::between serves both this sampling and the fades between states.
 */
#include "engine/animation/Clip.h"

#include <charconv>

#include "engine/base/Log.h"

namespace engine {
namespace {

CallArgument argumentOf(const ClipEvent& event) {
    if (event.thing.raw()) return Ref<Shared>(event.thing);
    if (event.value.empty()) return {};
    double number = 0;
    const char* end = event.value.data() + event.value.size();
    const auto read = std::from_chars(event.value.data(), end, number);
    // Only a text that is a number to its last character becomes one: "12" does, "12 gold" stays
    // text.
    if (read.ec == std::errc() && read.ptr == end) return number;
    return event.value;
}

}  // namespace

void ClipEvent::describe(Fields<ClipEvent>& f) {
    f.field<&ClipEvent::at>("at");
    f.field<&ClipEvent::call>("call");
    f.field<&ClipEvent::value>("value");
    f.optional<&ClipEvent::thing>("thing");
    f.optional<&ClipEvent::target>("target");
}

void ClipEvent::fire(Object& own) const {
    const Ref<Object> object(target.raw() ? target.raw() : &own);
    const CallArgument argument = argumentOf(*this);
    const std::string member = call;  // the call may let this event go
    // Walks a copy, since the call may add or remove components.
    for (const Ref<Component>& component : std::vector(object.raw()->components())) {
        const ComponentType* type = ComponentTypes::of(*component.raw());
        const CallInfo* found = type ? type->record().findCall(member) : nullptr;
        if (!found) continue;
        // A call that throws is caught here, so the remaining components still get theirs.
        try {
            found->on(type->address(*component.raw()), argument);
        } catch (const Cancelled&) {
        } catch (...) {
            log::exception("the clip event " + member + " of " + object.raw()->name());
        }
    }
}

PartPose PartPose::between(const PartPose& a, const PartPose& b, float progress) {
    // The short way round; a straight line between close rotations is good enough for the eye.
    const quat turn = a.turn + ((glm::dot(a.turn, b.turn) < 0 ? -b.turn : b.turn) - a.turn) * progress;
    return {glm::mix(a.move, b.move, progress), glm::normalize(turn), glm::mix(a.scale, b.scale, progress),
            glm::mix(a.alpha, b.alpha, progress)};
}

PartPose Clip::Track::at(float progress) const {
    const float place = std::clamp(progress, 0.f, 1.f) * float(poses.size() - 1);
    // With 5 poses, progress 0.3 gives place 1.2: pose 1 mixed 0.2 towards pose 2. At progress 1
    // the index stops at 3 and the mix is 1, which is the last pose. Needs two poses at least.
    const size_t index = std::min(size_t(place), poses.size() - 2);
    return PartPose::between(poses[index], poses[index + 1], place - float(index));
}

Ref<Clip> ClipSet::find(std::string_view name) const {
    const auto found = clips_.find(name);
    return found == clips_.end() ? nullptr : found->second;
}

}  // namespace engine
