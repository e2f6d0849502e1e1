/*
 * Plays short rumbles on the first haptic device; while none is open, pulses do nothing.
 */
#include "engine/audio/Vibration.h"

#include <SDL.h>

namespace engine {

void Vibration::open() {
    if (motor_ || SDL_InitSubSystem(SDL_INIT_HAPTIC) != 0 || SDL_NumHaptics() == 0) return;
    motor_ = SDL_HapticOpen(0);
    // Closes a device that cannot rumble, so a non-null motor_ can take pulses.
    if (motor_ && SDL_HapticRumbleInit(motor_) != 0) {
        SDL_HapticClose(motor_);
        motor_ = nullptr;
    }
}

Vibration::~Vibration() {
    if (motor_) SDL_HapticClose(motor_);
}

void Vibration::light() { pulse(0.4f, 15); }
void Vibration::medium() { pulse(0.7f, 30); }

void Vibration::pulse(float strength, unsigned milliseconds) {
    if (motor_) SDL_HapticRumblePlay(motor_, strength, milliseconds);
}

}  // namespace engine
