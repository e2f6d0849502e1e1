/*
 * Throws `count` particles over `duration` and derives each one's place from its age. `onEnable`
 * starts a run; each update throws what is due, takes out the particles whose flight is over and
 * fires their events, until `finish` ends the run. Listeners may restart the emitter in the middle
 * of this, so code after an event compares its copy of `run_` before it touches the state again.
 */
#include "engine/controls/Emitter.h"

#include <cmath>

#include "engine/frame/FrameLoop.h"

namespace engine {
COMPONENT(Emitter);

void Emitter::describe(Fields<Emitter>& f) {
    f.base<Graphic>();
    f.field<&Emitter::count>("count");
    f.field<&Emitter::duration>("duration");
    f.field<&Emitter::texture>("texture");
    f.field<&Emitter::attractorEnabled>("attractorEnabled");
    f.optional<&Emitter::attractorTarget>("attractorTarget");
    f.field<&Emitter::size>("size");
    f.field<&Emitter::spread>("spread");
    f.field<&Emitter::flight>("flight");
    f.field<&Emitter::started>("started");
    f.field<&Emitter::firstArrived>("firstArrived");
    f.field<&Emitter::anyArrived>("anyArrived");
    f.field<&Emitter::lastArrived>("lastArrived");
    f.field<&Emitter::stopped>("stopped");
}

void Emitter::onEnable() {
    ++run_;
    flying_.clear();
    time_ = 0;
    thrown_ = arrived_ = 0;
    running_ = true;
    repaint();
}

void Emitter::onUpdate() {
    if (!running_) return;
    // Any event may hide the object, and the pool may even start it anew at once: then this run is over.
    const uint32_t run = run_;
    if (time_ == 0) started();
    if (run != run_ || !isRunning()) return;
    const float seconds = frameTime().unscaledDelta;
    time_ += seconds;
    for (Particle& particle : flying_) particle.age += seconds;
    emit();
    // All fly equally long and the oldest is in front, so looking there is enough. It is removed
    // before its events, as a listener may start a run that clears the list.
    while (run == run_ && !flying_.empty() && flying_.front().age >= flight) {
        flying_.erase(flying_.begin());
        arrive(run);
    }
    // A count of zero comes here in the first update and still fires the last two events.
    if (run == run_ && arrived_ >= count) finish(run);
    repaint();
}

void Emitter::emit() {
    while (thrown_ < count) {
        // Ten in one second are due at 0, 0.1 and so on to 0.9. A first frame of 0.25 s throws
        // three, aged 0.25, 0.15 and 0.05, as if each had left on time.
        const float moment = duration * float(thrown_) / float(count);
        if (moment > time_) return;
        // Evenly around, but in an order that looks like chance.
        const float angle = float(thrown_) * 2.4f + float(run_);
        // Between 0.1 and 1 times the spread.
        const float reach = spread * (0.55f + 0.45f * std::sin(float(thrown_) * 7.3f));
        flying_.push_back({vec2(std::cos(angle), std::sin(angle)) * reach, time_ - moment, angle});
        ++thrown_;
    }
}

void Emitter::arrive(uint32_t run) {
    if (arrived_++ == 0) firstArrived();
    if (run == run_) anyArrived();
}

void Emitter::finish(uint32_t run) {
    // Cleared before the events: a listener that starts a new run sets it again, and that must
    // last.
    running_ = false;
    lastArrived();
    if (run == run_) stopped();
}

vec2 Emitter::placeOf(const Particle& particle, vec2 target) const {
    const float t = std::clamp(particle.age / flight, 0.f, 1.f);
    // The burst slows down and is complete at 45% of the flight. The pull to the target sets in at
    // 25%, so the two overlap and the path bends.
    const float out = 1 - std::pow(1 - std::min(t / 0.45f, 1.f), 3.f);
    const vec2 burst = particle.burst * out;
    if (!attractorEnabled) return burst - vec2(0, 900 * t * t);
    const float pull = std::max(t - 0.25f, 0.f) / 0.75f;
    return glm::mix(burst, target, pull * pull * pull);
}

void Emitter::paint(DrawList& list) {
    if (!texture) return;
    const vec2 target = attractorTarget ? vec2(object().toLocal(attractorTarget->position())) : vec2(0);
    for (const Particle& particle : flying_) {
        const float t = particle.age / flight;
        const float scale = std::min(0.4f + t * 5, 1.f) * (attractorEnabled ? 1 - 0.35f * t * t : 1 - t * t);
        const float turn = std::sin(particle.turn + t * 5) * (attractorEnabled ? 0.25f : 3);
        const vec2 x = vec2(std::cos(turn), std::sin(turn)) * scale;
        const Place2D place{x, {-x.y, x.x}, placeOf(particle, target)};
        const size_t first = list.quads().size();
        texture->paint(list.quads(), vec2(-size / 2), vec2(size / 2), colour());
        // Only the quads just added are moved; those before `first` are already in place.
        for (size_t i = first; i < list.quads().size(); ++i) list.quads()[i].place = place * list.quads()[i].place;
    }
}

}  // namespace engine
