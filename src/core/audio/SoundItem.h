#pragma once
#include <string>

#include "engine/bus/Hub.h"
#include "engine/scene/Component.h"
#include "engine/task/Task.h"
#include "engine/tween/Tween.h"

namespace engine {
class AudioSource;
}

namespace Runtime {

/// One sound at a time; returns to its pool when that is over.
class SoundItem : public engine::Component {
public:
    engine::Task<> PlaySfx(std::string sfx, float volume);
    void ReturnItem();

    void onEnable() override;

    FIELDS(SoundItem, _sfxAudio)

private:
    engine::Ref<engine::AudioSource> _sfxAudio;
};

/// Music of a thing in the scene, beside the game's own: it fades in when the thing is shown.
class PlayMusic : public engine::Component {
public:
    void onEnable() override;
    void onDisable() override;

    FIELDS(PlayMusic, _musicSource, _fadeDuration, _targetVolume)

private:
    void Refresh();

    engine::Ref<engine::AudioSource> _musicSource;
    float _fadeDuration = 0.5f;
    float _targetVolume = 1;
    engine::Tween _tween;
    engine::Subscriptions _subscriptions;
};

class PlaySoundOnEnable : public engine::Component {
public:
    void onEnable() override;

    FIELDS(PlaySoundOnEnable, _sfx, _factor)

private:
    std::string _sfx;
    float _factor = 1;
};

}  // namespace Runtime
