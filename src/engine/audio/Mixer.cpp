#include "engine/audio/Mixer.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>

#include "engine/base/Log.h"

namespace engine::audio {

Mixer::Mixer() {
    SDL_AudioSpec wished{};
    wished.freq = SampleRate;
    wished.format = AUDIO_F32SYS;
    wished.channels = 2;
    wished.samples = 1024;
    wished.userdata = this;
    wished.callback = [](void* self, Uint8* out, int bytes) {
        static_cast<Mixer*>(self)->mix(reinterpret_cast<float*>(out), size_t(bytes) / (2 * sizeof(float)));
    };
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) device_ = SDL_OpenAudioDevice(nullptr, 0, &wished, nullptr, 0);
    if (device_)
        SDL_PauseAudioDevice(device_, 0);
    else
        log::info(std::string("no sound output: ") + SDL_GetError());
}

Mixer::~Mixer() {
    if (device_) SDL_CloseAudioDevice(device_);
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

int Mixer::play(std::shared_ptr<const Sound> sound, float fromSecond, float volume, bool loop) {
    std::lock_guard lock(lock_);
    voices_.push_back({.number = ++lastNumber_,
                       .sound = std::move(sound),
                       .frame = size_t(std::max(0.f, fromSecond) * SampleRate),
                       .volume = volume,
                       .wished = volume,
                       .loop = loop});
    return lastNumber_;
}

void Mixer::setVolume(int number, float volume) {
    std::lock_guard lock(lock_);
    for (Voice& voice : voices_)
        if (voice.number == number && !voice.stopped) voice.wished = volume;
}

void Mixer::stop(int number) {
    std::lock_guard lock(lock_);
    for (Voice& voice : voices_) {
        if (voice.number != number) continue;
        voice.wished = 0;
        voice.stopped = true;
    }
}

void Mixer::mix(float* out, size_t frames) {
    std::fill(out, out + frames * 2, 0.f);
    std::vector<Voice> ended;  // their sounds are let go outside the lock
    {
        std::lock_guard lock(lock_);
        for (Voice& voice : voices_) mix(voice, out, frames);
        const auto isOver = [](const Voice& voice) {
            return (voice.stopped && voice.volume == 0) ||
                   (voice.sound->ready && !voice.loop && voice.frame * 2 >= voice.sound->samples.size());
        };
        const auto firstOver = std::stable_partition(voices_.begin(), voices_.end(), std::not_fn(isOver));
        ended.assign(std::make_move_iterator(firstOver), std::make_move_iterator(voices_.end()));
        voices_.erase(firstOver, voices_.end());
    }
    // Many sounds at once would be cut off hard; this bends them instead.
    for (size_t i = 0; i < frames * 2; ++i)
        if (std::abs(out[i]) > 0.7f)
            out[i] = std::copysign(0.7f + 0.29f * std::tanh((std::abs(out[i]) - 0.7f) / 0.29f), out[i]);
}

void Mixer::mix(Voice& voice, float* out, size_t frames) {
    if (!voice.sound->ready) {
        if (voice.stopped) voice.volume = 0;
        return;
    }
    const Samples& samples = voice.sound->samples;
    const size_t length = samples.size() / 2;
    if (length == 0) return;
    const float change = (voice.wished - voice.volume) / float(frames);
    float volume = voice.volume / 32768;
    for (size_t i = 0; i < frames; ++i) {
        if (voice.frame >= length) {
            if (!voice.loop) break;
            voice.frame %= length;
        }
        out[2 * i] += float(samples[2 * voice.frame]) * volume;
        out[2 * i + 1] += float(samples[2 * voice.frame + 1]) * volume;
        volume += change / 32768;
        ++voice.frame;
    }
    voice.volume = voice.wished;
}

}  // namespace engine::audio
