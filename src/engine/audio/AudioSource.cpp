/*
 * Keeps a clip's position by the clock and lets a mixer voice follow it. Whether it plays, and
 * where, comes from the unscaled frame time and the clip's length, so both hold without a mixer.
 * Each start silences the old voice, sets startedAt_ and asks for a new voice, whose number later
 * serves to change its volume or stop it.
 */
#include "engine/audio/AudioSource.h"

#include <cmath>

#include "engine/audio/Audio.h"
#include "engine/audio/Mixer.h"
#include "engine/frame/FrameLoop.h"

namespace engine {
namespace {

audio::Mixer* mixer() { return has<Audio>() ? the<Audio>().mixer() : nullptr; }

}  // namespace

COMPONENT(AudioSource);

void AudioSource::describe(Fields<AudioSource>& f) {
    f.field<&AudioSource::clipName_>("clip");
    f.field<&AudioSource::volume_>("volume");
    f.field<&AudioSource::mute_>("mute");
    f.field<&AudioSource::loop>("loop");
}

Ref<AudioClip> AudioSource::clip() {
    if (!clip_ && !clipName_.empty()) clip_ = the<Audio>().clip(clipName_);
    return clip_;
}

void AudioSource::setClip(Ref<AudioClip> clip) {
    // While playing_ is set, isPlaying() reads clip_, so playing has to end before the clip may
    // become null.
    stop();
    clip_ = std::move(clip);
    sound_ = nullptr;
    // Otherwise clip() would bring the template's clip back after a null clip was set.
    clipName_.clear();
}

void AudioSource::setVolume(float volume) {
    volume_ = volume;
    applyVolume();
}

void AudioSource::setMute(bool mute) {
    mute_ = mute;
    applyVolume();
}

void AudioSource::applyVolume() {
    if (voice_ && mixer()) mixer()->setVolume(voice_, mute_ ? 0 : volume_);
}

void AudioSource::play() {
    if (!enabled() || !object().activeInScene() || !clip()) return;
    start(isPlaying() ? 0 : rest_);
}

void AudioSource::stop() {
    silence();
    playing_ = false;
    rest_ = 0;
}

void AudioSource::start(float fromSecond) {
    silence();
    playing_ = true;
    // Starting from second 2 at time 10 puts second 0 at time 8, so time() gives 2 at once.
    startedAt_ = frameTime().unscaledTime - double(fromSecond);
    if (!mixer()) return;
    if (!sound_) sound_ = the<Audio>().soundOf(*clip_);
    // The number is 0 when the mixer has just begun the same sound; then there is no voice to
    // change, but time runs on.
    voice_ = mixer()->play(sound_, fromSecond, mute_ ? 0 : volume_, loop);
}

void AudioSource::silence() {
    if (voice_ && mixer()) mixer()->stop(voice_);
    voice_ = 0;
}

bool AudioSource::isPlaying() const {
    return playing_ && (loop || frameTime().unscaledTime - startedAt_ < double(clip_->length()));
}

float AudioSource::time() const {
    if (!playing_) return rest_;
    if (!isPlaying()) return 0;
    const double passed = frameTime().unscaledTime - startedAt_;
    // A loop wraps: 7 seconds into a clip of 3 seconds gives 1.
    return float(loop ? std::fmod(passed, double(clip_->length())) : passed);
}

void AudioSource::setTime(float seconds) {
    if (isPlaying()) {
        start(seconds);
    } else {
        // A clip that ran out still has playing_ set, and time() would then give 0 instead of
        // rest_.
        playing_ = false;
        rest_ = seconds;
    }
}

void AudioSource::onDisable() { stop(); }

}  // namespace engine
