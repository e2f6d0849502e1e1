#include "engine/audio/Audio.h"

#include "engine/audio/Mixer.h"
#include "engine/base/Log.h"

namespace engine {
namespace {

constexpr const char* Extension = ".sound";
constexpr const char* SharedInstruments = "instruments";

}  // namespace

Ref<AudioClip> AssetType<AudioClip>::read(const std::string& address) { return the<Audio>().clip(address); }

Audio::Audio() {
    if (the<Catalogue>().has(SharedInstruments, Extension))
        instruments_ = std::move(readRecipe(SharedInstruments).instruments);
}

void Audio::open() {
    if (mixer_) return;
    mixer_ = std::make_unique<audio::Mixer>();
    if (!mixer_->isOpen()) {
        mixer_ = nullptr;
        return;
    }
    prepareShortSounds();
    worker_ = std::thread([this] { work(); });
}

Audio::~Audio() {
    mixer_ = nullptr;
    stop_ = true;
    jobsChanged_.notify_all();
    if (worker_.joinable()) worker_.join();
}

audio::Recipe Audio::readRecipe(const std::string& address) const {
    const Catalogue& files = the<Catalogue>();
    return audio::Recipe::read(files.read(address, Extension), files.file(address, Extension), instruments_);
}

Ref<AudioClip> Audio::clip(const std::string& address) {
    Ref<AudioClip>& clip = clips_[address];
    if (!clip) {
        const audio::Recipe recipe = readRecipe(address);
        clip = make<AudioClip>(address, recipe.length, recipe.loops);
    }
    return clip;
}

std::shared_ptr<audio::Sound> Audio::soundOf(AudioClip& clip) {
    if (auto sound = clip.lastSound_.lock()) return sound;
    auto sound = std::make_shared<audio::Sound>();
    Job job{readRecipe(clip.address()), sound};
    clip.lastSound_ = sound;
    if (!clip.isMusic()) clip.sound_ = sound;
    {
        std::lock_guard lock(jobsLock_);
        jobs_.push_front(std::move(job));
    }
    jobsChanged_.notify_one();
    return sound;
}

/// So that the first click is heard at once, too.
void Audio::prepareShortSounds() {
    for (const std::string& address : the<Catalogue>().addresses(Extension)) {
        if (address == SharedInstruments) continue;
        try {
            const Ref<AudioClip> sound = clip(address);
            if (!sound->isMusic()) soundOf(*sound);
        } catch (const std::exception&) {
            log::exception("a sound recipe is damaged");
        }
    }
}

void Audio::work() {
    while (!stop_) {
        Job job;
        {
            std::unique_lock lock(jobsLock_);
            jobsChanged_.wait(lock, [this] { return stop_ || !jobs_.empty(); });
            if (stop_) return;
            job = std::move(jobs_.front());
            jobs_.pop_front();
        }
        if (job.sound.use_count() == 1) continue;  // nobody wants it any more
        job.sound->samples = audio::render(job.recipe, &stop_);
        job.sound->ready = true;
    }
}

}  // namespace engine
