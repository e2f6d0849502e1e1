/*
 * Mixes the playing voices into a stereo stream that SDL asks for on a thread of its own. Callers
 * add, fade and stop voices by number, and the callback walks the same list under the same lock,
 * so a change is heard from the next buffer on. Each voice has its own position and moves from its
 * volume to the wished one within a buffer, which avoids clicks.
 */
#include "engine/audio/Mixer.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>

#include "engine/base/Log.h"

namespace engine::audio {

bool Mixer::open() {
    SDL_AudioSpec wished{};
    wished.freq = SampleRate;
    wished.format = AUDIO_F32SYS;
    wished.channels = 2;
    wished.samples = 1024;
    wished.userdata = this;
    wished.callback = [](void* self, Uint8* out, int bytes) {
        // A frame is two floats, 8 bytes, so 8192 bytes are 1024 frames.
        static_cast<Mixer*>(self)->mix(reinterpret_cast<float*>(out), size_t(bytes) / (2 * sizeof(float)));
    };
    // With no spec asked back, SDL converts for a device that differs, so mix() can count on
    // stereo floats at SampleRate.
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) device_ = SDL_OpenAudioDevice(nullptr, 0, &wished, nullptr, 0);
    if (device_)
        SDL_PauseAudioDevice(device_, 0);
    else
        log::info(std::string("no sound output: ") + SDL_GetError());
    return device_ != 0;
}

Mixer::~Mixer() {
    // Closing ends the callback, which must not run once the voices are gone.
    if (device_) SDL_CloseAudioDevice(device_);
    // Ending what never began would take the events from the window.
    if (SDL_WasInit(SDL_INIT_AUDIO)) SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

void Mixer::setPaused(bool paused) {
    if (device_) SDL_PauseAudioDevice(device_, paused);
}

int Mixer::play(std::shared_ptr<const Sound> sound, float fromSecond, float volume, bool loop) {
    std::lock_guard lock(lock_);
    constexpr size_t JustBegun = SampleRate / 20, StillRings = SampleRate / 2;
    int ringing = 0;
    for (const Voice& other : voices_) {
        if (other.sound != sound || other.stopped || other.wished == 0 || loop) continue;
        // The same sound again within a twentieth of a second would only double it, so nothing is
        // added and 0 stands for no voice. Loops skip this test.
        if (other.frame < JustBegun) return 0;
        // Each earlier one in its first half second makes the new one softer: three of them give a
        // share of 1 / sqrt(4) = 0.5.
        ringing += other.frame < StillRings;
    }
    voices_.push_back({.number = ++lastNumber_,
                       .sound = std::move(sound),
                       .performance = nullptr,
                       .frame = size_t(std::max(0.f, fromSecond) * SampleRate),
                       .share = 1 / std::sqrt(float(1 + ringing)),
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
        // The voice stays in the list so that mix() can fade it out within a buffer; taking it out
        // here would click.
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
            return (voice.stopped && voice.volume == 0) || (!voice.loop && voice.frame >= voice.sound->frames());
        };
        // A partition keeps the ended voices whole behind the others, so they can be moved out;
        // remove_if() would leave them in no certain state.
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
    if (!voice.sound->isReady()) {
        // The frame stays where it is, so a sound that is still being prepared loses none of its
        // beginning. Taking over the volume lets a voice stopped meanwhile count as over.
        voice.volume = voice.wished;
        return;
    }
    // Music waits while it is silent: switched off it costs nothing, and fading in it keeps its first notes.
    if (voice.sound->isLive() && voice.volume == 0 && voice.wished == 0) return;
    read(voice, frames);
    // i / 2 is the frame, so left and right get the same volume. The last frame ends one step
    // short of the wished volume, where the next buffer begins.
    const float change = (voice.wished - voice.volume) / float(frames);
    for (size_t i = 0; i < frames * 2; ++i) out[i] += piece_[i] * voice.share * (voice.volume + change * float(i / 2));
    voice.frame += frames;
    voice.volume = voice.wished;
}

void Mixer::read(Voice& voice, size_t frames) {
    const Sound& sound = *voice.sound;
    piece_.assign(frames * 2, 0);
    if (sound.isLive()) {
        // Made once, from the frame where the voice stands; later buffers pass no position, so the
        // performance has to keep its own.
        if (!voice.performance)
            voice.performance = std::make_unique<Performance>(sound.recipe(), sound.gain(), voice.frame);
        voice.performance->play(piece_);
        return;
    }
    const std::vector<int16_t>& samples = sound.samples();
    size_t at = voice.frame * 2;
    for (float& sample : piece_) {
        if (at >= samples.size()) {
            // What is left of the piece stays at the zeros set above. The test for an empty sound
            // also keeps the modulo from dividing by 0.
            if (!voice.loop || samples.empty()) return;
            // The frame keeps growing in a loop, so this can't simply go back to 0: value 2500 of
            // a sound with 1000 lands on 500.
            at %= samples.size();
        }
        sample = float(samples[at++]) / 32768;
    }
}

}  // namespace engine::audio
