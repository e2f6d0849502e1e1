#pragma once
#include "engine/base/Event.h"
#include "engine/sprites/Sprite.h"
#include "engine/ui/Graphic.h"

namespace engine {

/// Throws little pictures that fly to a target, such as coins to their counter, each time its object is shown. Without
/// a target they fall like confetti. Every particle arrives once, whatever the frame rate.
class Emitter : public Graphic {
public:
    int32_t count = 10;   ///< of the whole emission
    float duration = 1;   ///< seconds from the first to the last throw
    Ref<Sprite> texture;  ///< what flies
    bool attractorEnabled = true;
    Ref<Object> attractorTarget;  ///< followed while it moves
    float size = 72;              ///< pixels
    float spread = 150;           ///< how far they burst apart first
    float flight = 0.8f;          ///< seconds

    Event<> started;
    Event<> firstArrived;
    Event<> anyArrived;   ///< `count` times
    Event<> lastArrived;  ///< after the last of them; a listener may return the object to its pool
    Event<> stopped;

    void setTexture(const Ref<Sprite>& value) { texture = value; }

    static void describe(Fields<Emitter>& f);

    void onEnable() override;
    void onUpdate() override;
    void paint(DrawList& list) override;

private:
    struct Particle {
        vec2 burst;
        float age;
        float turn;
    };

    void emit();
    void arrive(uint32_t run);
    void finish(uint32_t run);
    vec2 placeOf(const Particle& particle, vec2 target) const;

    std::vector<Particle> flying_;  // the oldest first
    float time_ = 0;
    int32_t thrown_ = 0;
    int32_t arrived_ = 0;
    uint32_t run_ = 0;  // grows with every start
    bool running_ = false;
};

}  // namespace engine
