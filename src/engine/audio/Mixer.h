#pragma once
#include <memory>
#include <mutex>
#include <vector>

#include "engine/audio/Performance.h"
#include "engine/audio/Sound.h"

namespace engine::audio {

/// Mixes every voice into the machine's sound output.
class Mixer {
public:
    Mixer() = default;
    ~Mixer();
    Mixer(const Mixer&) = delete;
    Mixer& operator=(const Mixer&) = delete;

    /// From now on the machine's output calls mix(). False when there is none.
    bool open();
    /// Answers the voice's number. It starts as soon as the sound is ready. Ten coins at once are not ten times as
    /// loud: a sound that has only just begun doesn't begin again (the answer is 0), and one that still rings is
    /// softer.
    int play(std::shared_ptr<const Sound> sound, float fromSecond, float volume, bool loop);
    void setVolume(int voice, float volume);
    void stop(int voice);
    void setPaused(bool paused);  ///< every voice waits where it is

    /// Fills the next piece of output: left and right in turn. Called by the device.
    void mix(float* out, size_t frames);

private:
    struct Voice {
        int number = 0;
        std::shared_ptr<const Sound> sound;
        std::unique_ptr<Performance> performance;  ///< of a sound that is played live
        size_t frame = 0;
        float share = 1;   ///< less than all when others of its kind sound too
        float volume = 0;  ///< as it sounds now; glides to the wished one
        float wished = 0;
        bool loop = false;
        bool stopped = false;
    };
    void mix(Voice& voice, float* out, size_t frames);
    void read(Voice& voice, size_t frames);

    std::mutex lock_;
    std::vector<Voice> voices_;
    std::vector<float> piece_;  // what read() got of one voice
    int lastNumber_ = 0;
    uint32_t device_ = 0;
};

}  // namespace engine::audio
