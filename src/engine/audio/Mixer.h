#pragma once
#include <atomic>
#include <memory>
#include <mutex>
#include <vector>

#include "engine/audio/Synth.h"

namespace engine::audio {

/// A sound on its way: another thread works it out, the device's thread plays it once it is ready.
struct Sound {
    std::atomic<bool> ready{false};
    Samples samples;
};

/// The machine's sound output, into which every voice is mixed.
class Mixer {
public:
    Mixer();  ///< stays silent when the machine has no output
    ~Mixer();
    Mixer(const Mixer&) = delete;
    Mixer& operator=(const Mixer&) = delete;

    bool isOpen() const { return device_ != 0; }
    /// Answers the voice's number. It starts as soon as the sound is ready.
    int play(std::shared_ptr<const Sound> sound, float fromSecond, float volume, bool loop);
    void setVolume(int voice, float volume);
    void stop(int voice);

    /// Fills the next piece of output: left and right in turn. Called by the device.
    void mix(float* out, size_t frames);

private:
    struct Voice {
        int number = 0;
        std::shared_ptr<const Sound> sound;
        size_t frame = 0;
        float volume = 0;  ///< as it sounds now; glides to the wished one
        float wished = 0;
        bool loop = false;
        bool stopped = false;
    };
    static void mix(Voice& voice, float* out, size_t frames);

    std::mutex lock_;
    std::vector<Voice> voices_;
    int lastNumber_ = 0;
    uint32_t device_ = 0;
};

}  // namespace engine::audio
