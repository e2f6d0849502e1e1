#pragma once
#include "engine/assets/Catalogue.h"
#include "engine/base/Event.h"
#include "engine/scene/Component.h"

namespace engine {

/// A film, from the file "ADDRESS.video": for now only its length in seconds.
class VideoClip : public Shared {
public:
    explicit VideoClip(float length) : length_(length) {}
    float length() const { return length_; }

private:
    float length_;
};

template <>
struct AssetType<VideoClip> {
    static Ref<VideoClip> read(const std::string& address);
};

/// Keeps a film's time and tells its end. It shows nothing: there is no decoder.
class VideoPlayer : public Component {
public:
    std::string clip;
    Event<> onEnd;

    float time() const { return time_; }
    void setTime(float seconds) { time_ = seconds; }
    void play();
    void stop();  ///< and back to the start; the end isn't told
    bool isPlaying() const { return playing_; }

    FIELDS(VideoPlayer, clip, onEnd)

    void onUpdate() override;
    void onDisable() override { stop(); }

private:
    Ref<VideoClip> film_;
    float time_ = 0;
    bool playing_ = false;
};

}  // namespace engine
