#pragma once
#include "engine/reflect/Span.h"
#include "engine/render/Material.h"
#include "engine/render/Renderer.h"
#include "engine/render/Shape.h"

namespace engine {

/// Throws small bodies into the world: smoke, sparkles, coins, splashes. Lengths are world units, times seconds.
class Particles : public Renderer {
public:
    std::vector<Shape> shape;  ///< what each one looks like
    Span startLifetime{0.8f, 1.2f};
    float simulationSpeed = 1;
    bool playOnEnable = true;
    bool loop = false;
    float duration = 1;       ///< how long it emits
    float rate = 0;           ///< so many a second ...
    int32_t burst = 0;        ///< ... and so many at once when it begins
    vec3 area{0};             ///< they begin somewhere in a box of this size
    vec3 direction{0, 1, 0};  ///< seen from the object
    float spread = 30;        ///< degrees off the direction; 180 throws all around
    Span startSpeed{1, 2};
    float gravity = 0;
    float drag = 0;  ///< the part of the speed lost in a second
    Span startSize{1, 1};
    float endSize = 0;               ///< at the end of its life, by the size before
    Span startTurn{0, 0};            ///< degrees
    Span spin{0, 0};                 ///< degrees a second
    bool tumble = false;             ///< spins about any axis instead of facing the camera
    Colour startColour{1, 1, 1, 0};  ///< covers the shapes' own colours as far as it is opaque
    Event<> stopped;                 ///< the last particle has gone

    void play();
    void stop();     ///< ends the emission; living particles go on
    void clear();    ///< removes living particles
    void restart();  ///< from the beginning, together with all below it
    bool emits() const { return emits_; }
    size_t count() const { return living_.size(); }

    void onEnable() override;
    void onDisable() override;
    bool changesWithTime() const override { return true; }
    void advance(float seconds) override;
    void draw(Drawing& drawing) override;

    FIELDS_AND_BASE(Particles, Component, shape, startLifetime, simulationSpeed, playOnEnable, loop, duration, rate,
                    burst, area, direction, spread, startSpeed, gravity, drag, startSize, endSize, startTurn, spin,
                    tumble, startColour, stopped)
    CALLS(Particles, play, stop, clear, restart)

private:
    struct Particle {
        vec3 place;
        vec3 speed;
        vec3 axis;
        float size, turn, spin;
        float age, lifetime;
    };

    void emit(float seconds);
    void add();
    float chance();

    std::vector<Particle> living_;
    Ref<Mesh> meshes_[2];  // by detail
    MeshInstance instance_ = plainInstance();
    bool emits_ = false;  // has not come to its duration's end
    bool isOver_ = true;  // and told so
    float time_ = 0;
    float due_ = 0;  // part of the next particle
    uint32_t dice_ = 0;
};

}  // namespace engine
