/*
 * Sounds that belong to objects of the scene. A rented `SoundItem` loads its clip, plays it and
 * gives itself back when it is over. The other two act when their object is enabled: one fades in
 * music on its own source, the other asks `AudioManager` for a sound.
 */
#include "core/audio/SoundItem.h"

#include "core/Get.h"
#include "core/assets/AssetLoader.h"
#include "core/assets/PoolManager.h"
#include "core/audio/AudioManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/messages/DataMessages.h"
#include "engine/audio/AudioSource.h"

namespace Runtime {

using engine::AudioSource;

COMPONENT(SoundItem);
COMPONENT(PlayMusic);
COMPONENT(PlaySoundOnEnable);

// A reused item still holds the clip of its last use, which must not be heard before the new one
// is loaded.
void SoundItem::onEnable() { _sfxAudio->stop(); }

engine::Task<> SoundItem::PlaySfx(std::string sfx, float volume) {
    const engine::Ref<engine::AudioClip> clip = co_await Get<AssetLoader>().LoadAudioClip(std::move(sfx));
    if (!clip) {
        // No timer will be started on this path, so the item has to go back here or it would stay
        // rented.
        ReturnItem();
        co_return;
    }
    _sfxAudio->setVolume(volume);
    _sfxAudio->setClip(clip);
    _sfxAudio->play();
    // A little longer than the clip, so that its end isn't cut off: 2 seconds give 2.1.
    callLater(clip->length() + 0.1f, [this] { ReturnItem(); });
}

void SoundItem::ReturnItem() { Get<PoolManager>().Return(&object()); }

void PlayMusic::onEnable() {
    // Paired with the `dispose` in `onDisable`; without that, each showing would add one more call
    // of `Refresh` for every message.
    _subscriptions += WorldMessenger::Subscribe<UpdateMusicMessage>(DataScope{}, [this] { Refresh(); });
    Refresh();
}

void PlayMusic::Refresh() {
    // An older fade would go on changing the volume that is set to 0 below.
    _tween.kill();
    _musicSource->setMute(Get<AudioManager>().IsMuteMusic());
    if (_musicSource->mute()) return;
    _musicSource->setTime(0);
    _musicSource->setVolume(0);
    _musicSource->play();
    _tween = engine::tween(_musicSource, &AudioSource::volume, &AudioSource::setVolume, _targetVolume, _fadeDuration);
}

void PlayMusic::onDisable() {
    _tween.kill();
    _subscriptions.dispose();
}

void PlaySoundOnEnable::onEnable() {
    if (!_sfx.empty()) run(Get<AudioManager>().PlaySfx(_sfx, AudioEnvironmentType::None, _factor));
}

}  // namespace Runtime
