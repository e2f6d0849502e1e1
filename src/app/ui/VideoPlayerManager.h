#pragma once
#include <functional>

#include "engine/scene/Component.h"
#include "engine/task/Task.h"

namespace engine {
class Button;
class CanvasGroup;
class VideoPlayer;
}  // namespace engine

namespace Runtime {

/// Plays one of the two cut-scenes over the whole screen, until its end or until the player skips it.
class VideoPlayerManager : public engine::Component {
public:
    void Initialize();
    void Deintialize();

    /// Ends as soon as it plays. `endVideoAction` runs once, at the end or when it is skipped.
    engine::Task<> LoadAndPlayVideoAsync(bool isCutScene1, std::function<void()> endVideoAction);
    engine::Task<> DisableVideo();
    void ForceStop();
    bool VideoFinished() const { return _videoFinished; }

    static void describe(engine::Fields<VideoPlayerManager>& f);

private:
    void Show(bool isShown);
    void OnVideoEnded();
    void StopBoth();
    engine::Task<> FadeMask(float delay, float duration);

    engine::Ref<engine::VideoPlayer> _videoPlayer1;
    engine::Ref<engine::VideoPlayer> _videoPlayer2;
    engine::Ref<engine::CanvasGroup> _mask;
    engine::Ref<engine::Object> _videoContainer;
    engine::Ref<engine::Button> _skipButton;
    bool _videoFinished = false;
    std::function<void()> _endVideoAction;
    int _endListeners[2] = {};
};

}  // namespace Runtime
