#pragma once
#include "engine/audio/AudioClip.h"
#include "engine/scene/Component.h"

namespace engine {

/// Plays one clip at a time. It keeps time also when nothing can be heard, and stops with its object.
class AudioSource : public Component {
public:
    bool loop = false;

    /// The clip set last, or the one that the template names.
    Ref<AudioClip> clip();
    void setClip(Ref<AudioClip> clip);  ///< stops the one before

    float volume() const { return volume_; }  ///< 0 to 1
    void setVolume(float volume);
    bool mute() const { return mute_; }
    void setMute(bool mute);

    void play();  ///< from time() on; from the start when it is already playing
    void stop();  ///< and back to the start
    bool isPlaying() const;
    float time() const;  ///< seconds into the clip
    void setTime(float seconds);

    static void describe(Fields<AudioSource>& f);

    void onDisable() override;

private:
    void start(float fromSecond);
    void silence();
    void applyVolume();

    std::string clipName_;
    float volume_ = 1;
    bool mute_ = false;
    Ref<AudioClip> clip_;
    std::shared_ptr<audio::Sound> sound_;
    int voice_ = 0;
    bool playing_ = false;
    double startedAt_ = 0;  // when second 0 of the clip was, or would have been
    float rest_ = 0;        // where it stands while it doesn't play
};

}  // namespace engine
