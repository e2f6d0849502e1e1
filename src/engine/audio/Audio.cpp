/*
 * Hands out clips by address and, once opened, has their sounds prepared in the background. A clip
 * needs only its recipe's length; its Sound is made on first demand, kept in the clip and queued
 * for a worker thread, which prepares one at a time outside the lock. jobsLock_ guards the queue
 * and the stop flag. The clips and the mixer have no lock, so calls have to come from one thread.
 */
#include "engine/audio/Audio.h"

#include "engine/audio/Mixer.h"
#include "engine/base/Log.h"

namespace engine {
namespace {

constexpr const char* Extension = ".sound";
constexpr const char* SharedInstruments = "instruments";
constexpr const char* MusicPrefix = "music-";

}  // namespace

Ref<AudioClip> AssetType<AudioClip>::read(const std::string& address) { return the<Audio>().clip(address); }

Audio::Audio() {
    // instruments_ is still empty while this recipe is read, so the shared instruments can't build
    // on themselves.
    if (the<Catalogue>().has(SharedInstruments, Extension))
        instruments_ = std::move(readRecipe(SharedInstruments).instruments);
}

void Audio::open() {
    if (mixer_) return;
    mixer_ = std::make_unique<audio::Mixer>();
    if (!mixer_->open()) {
        // Back to null, so mixer() tells that nothing can be heard, and a later open() tries
        // again.
        mixer_ = nullptr;
        return;
    }
    // Jobs queued before the worker exists are not lost, since it looks at the queue before it
    // sleeps.
    prepareShortSounds();
    worker_ = std::thread([this] { work(); });
}

Audio::~Audio() {
    mixer_ = nullptr;
    {
        std::lock_guard lock(jobsLock_);  // or the worker might miss the news, and sleep for ever
        stop_ = true;
    }
    jobsChanged_.notify_all();
    if (worker_.joinable()) worker_.join();
}

audio::Recipe Audio::readRecipe(const std::string& address) const {
    const Catalogue& files = the<Catalogue>();
    return audio::Recipe::read(files.read(address, Extension), files.file(address, Extension), instruments_);
}

Ref<AudioClip> Audio::clip(const std::string& address) {
    // If readRecipe() throws, the entry stays empty and the next call for this address reads
    // again.
    Ref<AudioClip>& clip = clips_[address];
    if (!clip) clip = make<AudioClip>(address, readRecipe(address).length);
    return clip;
}

std::shared_ptr<audio::Sound> Audio::soundOf(AudioClip& clip) {
    if (clip.sound_) return clip.sound_;
    clip.sound_ = std::make_shared<audio::Sound>(readRecipe(clip.address()));
    {
        std::lock_guard lock(jobsLock_);
        // To the front, so that a sound wanted now overtakes those queued in advance.
        jobs_.push_front(clip.sound_);
    }
    jobsChanged_.notify_one();
    return clip.sound_;
}

/// So that the first click is heard at once, too.
void Audio::prepareShortSounds() {
    for (const std::string& address : the<Catalogue>().addresses(Extension)) {
        if (address == SharedInstruments || address.starts_with(MusicPrefix)) continue;
        try {
            soundOf(*clip(address));
        } catch (const std::exception&) {
            log::exception("a sound recipe is damaged");
        }
    }
}

void Audio::work() {
    while (true) {
        std::shared_ptr<audio::Sound> sound;
        {
            std::unique_lock lock(jobsLock_);
            jobsChanged_.wait(lock, [this] { return stop_ || !jobs_.empty(); });
            // Tested before a job is taken, so the destructor waits for the sound in hand at most,
            // not for the whole queue.
            if (stop_) return;
            sound = std::move(jobs_.front());
            jobs_.pop_front();
        }
        sound->prepare();
    }
}

}  // namespace engine
