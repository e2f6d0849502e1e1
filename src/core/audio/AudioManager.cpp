/*
 * Plays music on one source, a looping sound on another, and rents a pooled item for each single
 * sound. A change of music first records the key and factor, then fades the old music out, and the
 * end of that fade starts the load. Requests can overtake each other, so loads compare their key
 * with the wanted one after waiting. A new fade ends the one before, along with what was to follow
 * it. Single sounds stay silent until `UpdateSettings` has run once.
 */
#include "core/audio/AudioManager.h"

#include "core/Get.h"
#include "core/assets/AssetLoader.h"
#include "core/assets/PoolManager.h"
#include "core/audio/SoundItem.h"
#include "core/ids/SoundIds.h"
#include "core/util/CurrentPlayer.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/audio/Vibration.h"
#include "engine/windows/StackContainer.h"
#include "engine/windows/WindowContainers.h"

namespace Runtime {

using engine::AudioClip;
using engine::AudioSource;
using engine::Ref;

COMPONENT(AudioManager);

namespace {

constexpr float MUSIC_FADE_DURATION = 1;

// The cast comes before the division: level 3 of 5 gives 0.6, where whole numbers would give 0.
float Part(int level) { return float(level) / AudioConstant::MAX_CONFIG_SOUND; }

}  // namespace

// With the default maximum of 0.5, level 2 gives 0.4 * 0.5 = 0.2.
float AudioManager::MusicVolume() const { return Part(CurrentSettings::MusicLevel()) * _musicMaxValue; }
float AudioManager::SfxVolume() const { return Part(CurrentSettings::SoundLevel()) * _audioMaxValue; }

void AudioManager::UpdateSettings(bool init) {
    if (init) _isStopMusic = false;
    _sfxLoopAudioSource->setVolume(SfxVolume());
    const bool wasMuteMusic = _isMuteMusic;
    _isMuteMusic = CurrentSettings::MusicLevel() == 0;
    _isMuteSfx = CurrentSettings::SoundLevel() == 0;
    // Stopped music is left alone, so that a change of settings doesn't make it heard again.
    if (!_isStopMusic) {
        _musicAudioSource->setVolume(MusicVolume());
        _musicAudioSource->setMute(_isMuteMusic);
    }
    _sfxLoopAudioSource->setMute(_isMuteSfx);
    // Only a step to or from level 0 starts the music again; from 2 to 4 just the volume changes.
    // `PlayMusic` takes the key by value, so it may be handed the member that it overwrites.
    if (_isMuteMusic != wasMuteMusic && !_musicAudioKey.empty() && !_isStopMusic)
        PlayMusic(_musicAudioKey, _musicFactor);
    _setup = true;
}

void AudioManager::FadeMusic(float volume) {
    // Two fades at once would both set the volume of the same source.
    _musicFadeTween.kill();
    _musicFadeTween =
        engine::tween(_musicAudioSource, &AudioSource::volume, &AudioSource::setVolume, volume, MUSIC_FADE_DURATION);
}

void AudioManager::PlayMusic(std::string music, float factor, bool forcePlay) {
    _isStopMusic = false;
    _musicFactor = factor;
    _musicAudioKey = std::move(music);
    if (forcePlay) {
        // A fade still running could otherwise start a second load when it ends.
        _musicFadeTween.kill();
        run(LoadAndPlayMusic());
    } else {
        FadeMusic(0);
        // The load hangs on this fade. If another fade begins within the second, this step is
        // dropped; the recorded key still tells what was wanted.
        _musicFadeTween.onComplete([this] { run(LoadAndPlayMusic()); });
    }
}

engine::Task<> AudioManager::LoadAndPlayMusic() {
    _musicAudioSource->stop();
    // A copy to compare after the wait, since `_musicAudioKey` may change meanwhile.
    const std::string music = _musicAudioKey;
    if (music.empty()) co_return;  // silence is what was asked for
    const Ref<AudioClip> clip = co_await Get<AssetLoader>().LoadAudioClip(music);
    if (!clip || music != _musicAudioKey || _isStopMusic) co_return;  // something else was asked for meanwhile
    // `UpdateSettings` doesn't touch this source while the music is stopped, so its mute may be
    // out of date.
    _musicAudioSource->setMute(_isMuteMusic);
    _musicAudioSource->setClip(clip);
    _musicAudioSource->play();
    // Rises from the volume the source has now, which is 0 after a complete fade-out. At level 5
    // with the default maximum, a factor of 0.5 ends at 0.25.
    FadeMusic(MusicVolume() * _musicFactor);
}

void AudioManager::StopMusic() {
    // The source itself plays on at volume 0 and the key is kept, so `BackVolumeMusic` can often
    // just fade it in again. The flag also makes a load under way give up.
    _isStopMusic = true;
    FadeMusic(0);
}
// Relative to the present volume: 0.5 becomes 0.1.
void AudioManager::LowerVolumeMusic() { _musicAudioSource->setVolume(_musicAudioSource->volume() * 0.2f); }
void AudioManager::HighBackVolumeMusic() { _musicAudioSource->setVolume(MusicVolume()); }
void AudioManager::BackVolumeMusic() {
    _isStopMusic = false;
    _musicAudioSource->setMute(_isMuteMusic);
    // Whoever stopped the music may have cut off the change to another one.
    const Ref<AudioClip> clip = _musicAudioSource->clip();
    // A fade is enough only if the source is playing the very clip that is wanted; otherwise that
    // one has to be loaded.
    const bool isOn = clip && clip->address() == _musicAudioKey && _musicAudioSource->isPlaying();
    if (isOn)
        FadeMusic(MusicVolume());
    else
        run(LoadAndPlayMusic());
}

engine::Task<> AudioManager::PlaySfx(std::string sfx, AudioEnvironmentType env, float factor) {
    if (_isMuteSfx || !_setup) co_return;
    // A sound for another environment is dropped, not kept for later.
    if (env != AudioEnvironmentType::None && env != _currentEnvironmentType) co_return;
    if (env == AudioEnvironmentType::Home && IsAWindowOpen()) co_return;
    const Ref<engine::Object> item = co_await Get<PoolManager>().Rent(AudioConstant::PREFAB_KEY_SFX_ITEM, false);
    // Rented inactive and switched on only below the manager, so that `SoundItem::onEnable` runs
    // when it is in place, before its clip is started.
    item->setParent(&object(), false);
    item->setActive(true);
    co_await item->get<SoundItem>()->PlaySfx(std::move(sfx), SfxVolume() * factor);
}

bool AudioManager::IsAWindowOpen() {
    if (!_windows) _windows = engine::scene().find<engine::WindowContainers>();
    const auto modals = _windows ? _windows->find<engine::ModalContainer>("Modals") : nullptr;
    return modals && modals->count() > 0;
}

void AudioManager::PlayLoopSfx(std::string sfx) {
    if (_isMuteSfx) return;
    // Set before the load begins, because the load checks against it when it is done.
    _loopKey = sfx;
    run(LoadAndPlayLoopSfx(std::move(sfx)));
}

engine::Task<> AudioManager::LoadAndPlayLoopSfx(std::string sfx) {
    const Ref<AudioClip> clip = co_await Get<AssetLoader>().LoadAudioClip(sfx);
    if (!clip || sfx != _loopKey) co_return;  // stopped meanwhile
    _sfxLoopAudioSource->setClip(clip);
    _sfxLoopAudioSource->play();
}

void AudioManager::StopLoopSfx() {
    // With the key empty, a load still under way no longer matches and doesn't start the loop
    // after this stop.
    _loopKey.clear();
    _sfxLoopAudioSource->stop();
}

void AudioManager::PlayClick() { run(PlaySfx(SoundIds::CLICK)); }

void AudioManager::PlayMediumVibrate() {
    if (CurrentSettings::Vibrates()) engine::the<engine::Vibration>().medium();
}
void AudioManager::PlayLightVibrate() {
    if (CurrentSettings::Vibrates()) engine::the<engine::Vibration>().light();
}

}  // namespace Runtime
