#pragma once

struct _SDL_Haptic;

namespace engine {

/// Short pulses of the device. Does nothing before open(), nor where nothing can vibrate.
class Vibration {
public:
    Vibration() = default;
    ~Vibration();
    Vibration(const Vibration&) = delete;
    Vibration& operator=(const Vibration&) = delete;

    void open();
    void light();
    void medium();

private:
    void pulse(float strength, unsigned milliseconds);
    _SDL_Haptic* motor_ = nullptr;
};

}  // namespace engine
