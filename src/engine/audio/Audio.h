#pragma once
#include <condition_variable>
#include <deque>
#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <thread>

#include "engine/audio/AudioClip.h"
#include "engine/audio/Recipe.h"
#include "engine/base/The.h"

namespace engine {

namespace audio {
class Mixer;
class Sound;
}  // namespace audio

/// All sound of the game. It is silent until open(): then only lengths and times hold. Afterwards a thread of its own
/// prepares the sounds.
class Audio {
public:
    Audio();
    ~Audio();
    Audio(const Audio&) = delete;
    Audio& operator=(const Audio&) = delete;

    /// Lets the game be heard, if the machine can.
    void open();

    /// The same clip for the same address; an unknown one is an InputError.
    Ref<AudioClip> clip(const std::string& address);

    /// None when nothing can be heard.
    audio::Mixer* mixer() { return mixer_.get(); }
    std::shared_ptr<audio::Sound> soundOf(AudioClip& clip);

private:
    audio::Recipe readRecipe(const std::string& address) const;
    void prepareShortSounds();
    void work();

    audio::Instruments instruments_;
    std::map<std::string, Ref<AudioClip>> clips_;
    std::unique_ptr<audio::Mixer> mixer_;

    std::mutex jobsLock_;
    std::condition_variable jobsChanged_;
    std::deque<std::shared_ptr<audio::Sound>> jobs_;
    bool stop_ = false;
    std::thread worker_;  // last: the rest is there while it runs
};

}  // namespace engine
