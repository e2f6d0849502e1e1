/*
 * Simulates particles in world space and draws each as an instance of one mesh per detail. play()
 * only sets up the emission; the advance() calls that follow age and move the living, remove the
 * expired, then let emit() add what is due. `stopped` fires once a run, when emission has ended
 * and none is left; being disabled ends everything without it.
 */
#include "engine/render/Particles.h"

#include <cmath>

#include "engine/camera/Camera.h"
#include "engine/render/Drawing.h"

namespace engine {

COMPONENT(Particles);

namespace {

constexpr float AppearTime = 0.08f;  // in which a particle grows from nothing

// Grows in quickly, then nears endSize with the square of the age: halfway through its life, with
// endSize 0, it still has 1 - 0.25 = 0.75 of its size.
float sizeAt(float age, float lifetime, float endSize) {
    const float grown = std::min(age / AppearTime, 1.f);
    const float gone = age / lifetime;
    return grown * (1 + (endSize - 1) * gone * gone);
}

}  // namespace

void Particles::onEnable() {
    Renderer::onEnable();
    // Only marked here: a rented effect is switched on before it is put in its place.
    if (playOnEnable) play();
}

void Particles::onDisable() {
    Renderer::onDisable();
    emits_ = false;
    isOver_ = true;
    clear();
}

void Particles::play() {
    if (emits_) return;
    emits_ = true;
    isOver_ = false;
    time_ = 0;
    due_ = float(burst);
}

void Particles::stop() { emits_ = false; }

void Particles::clear() { living_.clear(); }

void Particles::restart() {
    for (const Ref<Particles>& each : object().findAllBelow<Particles>()) {
        // play() does nothing while it emits, so stop() must come first.
        each->stop();
        each->clear();
        each->play();
    }
}

float Particles::chance() {
    // From zero the shifts below would yield zero for ever, hence the lowest bit is set. The top
    // 24 bits then give a value from 0 to just below 1.
    if (dice_ == 0) dice_ = uint32_t(reinterpret_cast<uintptr_t>(this) >> 4) | 1;
    dice_ ^= dice_ << 13;
    dice_ ^= dice_ >> 17;
    dice_ ^= dice_ << 5;
    return float(dice_ >> 8) / float(1 << 24);
}

void Particles::add() {
    const auto anywhere = [this] { return vec3(chance(), chance(), chance()) - 0.5f; };
    const vec3 ahead = glm::normalize(direction);
    // The cross product needs an axis that is not nearly parallel to `ahead`.
    const vec3 side = glm::normalize(glm::cross(ahead, std::abs(ahead.y) > 0.9f ? vec3(1, 0, 0) : Up));
    // The root keeps directions from crowding in the middle of the cone: with spread 30, a chance
    // of 0.25 gives 15 degrees.
    const float angle = glm::radians(spread) * std::sqrt(chance());
    const float around = chance() * 6.2831853f;
    const vec3 way = ahead * std::cos(angle) +
                     (side * std::cos(around) + glm::cross(ahead, side) * std::sin(around)) * std::sin(angle);
    const float scale = object().worldScale().x;
    living_.push_back({.place = object().toWorld(anywhere() * area),
                       .speed = object().rotation() * way * startSpeed.at(chance()) * scale,
                       .axis = glm::normalize(anywhere() + 0.001f),
                       .size = startSize.at(chance()) * scale,
                       .turn = glm::radians(startTurn.at(chance())),
                       .spin = glm::radians(spin.at(chance())),
                       .age = 0,
                       .lifetime = std::max(startLifetime.at(chance()), 0.01f)});
}

void Particles::emit(float seconds) {
    time_ += seconds;
    due_ += rate * std::min(seconds, duration);  // a long frame brings no flood
    // The fraction is carried over: rate 10 and 0.25 seconds make 2.5, so two are added and 0.5
    // waits.
    for (; due_ >= 1; --due_) add();
    if (time_ < duration) return;
    if (loop) {
        time_ = std::fmod(time_, std::max(duration, 0.01f));
        due_ += float(burst);
    } else {
        emits_ = false;
    }
}

void Particles::advance(float seconds) {
    if (isOver_) return;
    seconds *= simulationSpeed;
    for (Particle& particle : living_) {
        particle.age += seconds;
        particle.speed.y -= gravity * seconds;
        // Without the limit a long step would turn the speed round.
        particle.speed *= std::max(1 - drag * seconds, 0.f);
        particle.place += particle.speed * seconds;
        particle.turn += particle.spin * seconds;
    }
    std::erase_if(living_, [](const Particle& particle) { return particle.age >= particle.lifetime; });
    if (emits_) emit(seconds);
    if (emits_ || !living_.empty()) return;
    // Set before the event, so that a listener may call play() again.
    isOver_ = true;
    stopped();
}

void Particles::draw(Drawing& drawing) {
    if (living_.empty() || shape.empty()) return;
    Ref<Mesh>& mesh = meshes_[size_t(drawing.detail())];
    if (!mesh) mesh = Mesh::of(shape, drawing.detail(), instance_);
    Material look;
    look.setColour(startColour);
    look.setNumber("_Cover", startColour.a);
    look.dress(instance_);
    // Half a turn about the camera's up axis makes the shape look back at the camera.
    const quat facing =
        glm::angleAxis(3.14159265f, drawing.camera().object().up()) * drawing.camera().object().rotation();
    for (const Particle& particle : living_) {
        const float size = particle.size * sizeAt(particle.age, particle.lifetime, endSize);
        if (size <= 0 || !drawing.sees(particle.place, mesh->radius() * size)) continue;
        const quat turn = tumble ? glm::angleAxis(particle.turn, particle.axis)
                                 : facing * glm::angleAxis(particle.turn, vec3(0, 0, 1));
        // Transposed because the instance holds rows, each with its part of the position last.
        const glm::mat3 matrix = glm::transpose(glm::mat3_cast(turn)) * size;
        for (int row = 0; row < 3; ++row) instance_.rows[row] = vec4(matrix[row], particle.place[row]);
        drawing.add(*mesh, instance_);
    }
}

}  // namespace engine
