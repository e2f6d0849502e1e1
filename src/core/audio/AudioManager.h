#pragma once
#include <string>

#include "core/types/Features.h"
#include "engine/audio/AudioSource.h"
#include "engine/scene/Component.h"
#include "engine/task/Task.h"
#include "engine/tween/Tween.h"

namespace engine {
class WindowContainers;
}

namespace Runtime {

struct AudioConstant {
    static constexpr int MAX_CONFIG_SOUND = 5;
    static constexpr const char* PREFAB_KEY_SFX_ITEM = "sfx_item";
};

/// Music, sounds and vibration, as loud as the player wants them. Sounds are given by `SoundIds`, music by `MusicIds`.
class AudioManager : public engine::Component {
public:
    /// The player's settings have changed. `init`: the game starts.
    void UpdateSettings(bool init);

    /// Fades the old music out first, unless forced.
    void PlayMusic(std::string music, float factor = 1, bool forcePlay = false);
    void StopMusic();            ///< silent until other music plays or BackVolumeMusic
    void LowerVolumeMusic();     ///< while something else is to be heard
    void HighBackVolumeMusic();  ///< ends that
    void BackVolumeMusic();

    /// Tied to an environment, it plays only while that is the current one; at home only when no window is open. The
    /// task ends when the sound begins.
    engine::Task<> PlaySfx(std::string sfx, AudioEnvironmentType env = AudioEnvironmentType::None, float factor = 1);
    void PlayLoopSfx(std::string sfx);
    void StopLoopSfx();
    void PlayClick();

    void PlayMediumVibrate();
    void PlayLightVibrate();

    void SetEnvironmentType(AudioEnvironmentType environmentType) { _currentEnvironmentType = environmentType; }
    void BackToPreviousEnvironment() { SetEnvironmentType(AudioEnvironmentType::Home); }
    AudioEnvironmentType CurrentEnvironmentType() const { return _currentEnvironmentType; }
    bool IsMuteMusic() const { return _isMuteMusic; }
    bool IsMuteSfx() const { return _isMuteSfx; }

    FIELDS(AudioManager, _musicAudioSource, _sfxLoopAudioSource, _audioMaxValue, _musicMaxValue)

private:
    float MusicVolume() const;
    float SfxVolume() const;
    bool IsAWindowOpen();
    void FadeMusic(float volume);
    engine::Task<> LoadAndPlayMusic();
    engine::Task<> LoadAndPlayLoopSfx(std::string sfx);

    engine::Ref<engine::AudioSource> _musicAudioSource;
    engine::Ref<engine::AudioSource> _sfxLoopAudioSource;
    engine::Ref<engine::WindowContainers> _windows;  // of this scene, found when first asked
    float _audioMaxValue = 0.8f;                     ///< volumes at the highest level
    float _musicMaxValue = 0.5f;

    bool _isMuteMusic = false;
    bool _isMuteSfx = false;
    bool _isStopMusic = false;
    bool _setup = false;
    std::string _musicAudioKey;
    float _musicFactor = 1;
    engine::Tween _musicFadeTween;
    std::string _loopKey;  // what the loop is to play; empty: nothing
    AudioEnvironmentType _currentEnvironmentType{};
};

}  // namespace Runtime
