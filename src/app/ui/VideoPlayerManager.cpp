/*
 * Plays one of two films under a mask that hides the start and the end. Initialize hooks both
 * players and the skip button to the same ending, which darkens the mask and runs the caller's
 * action. Callers can await the start and then poll VideoFinished or rely on the action.
 */
#include "app/ui/VideoPlayerManager.h"

#include "core/util/UIExtensions.h"
#include "engine/audio/VideoPlayer.h"
#include "engine/task/Scheduler.h"
#include "engine/tween/ObjectTweens.h"
#include "engine/ui/Canvas.h"

namespace Runtime {

using engine::Task;

COMPONENT(VideoPlayerManager);

void VideoPlayerManager::describe(engine::Fields<VideoPlayerManager>& f) {
    f.field<&VideoPlayerManager::_videoPlayer1>("_videoPlayer1");
    f.field<&VideoPlayerManager::_videoPlayer2>("_videoPlayer2");
    f.field<&VideoPlayerManager::_mask>("_mask");
    f.field<&VideoPlayerManager::_videoContainer>("_videoContainer");
    f.field<&VideoPlayerManager::_skipButton>("_skipButton");
}

void VideoPlayerManager::Initialize() {
    // Removes the listeners of an earlier call, or the end of a film would be reported twice.
    Deintialize();
    UIExtensions::SetClickListener(_skipButton, [this] { ForceStop(); });
    Show(false);
    _endListeners[0] = _videoPlayer1->onEnd.add([this] { OnVideoEnded(); });
    _endListeners[1] = _videoPlayer2->onEnd.add([this] { OnVideoEnded(); });
    _mask->setAlpha(0);
}

void VideoPlayerManager::Deintialize() {
    if (_videoPlayer1) _videoPlayer1->onEnd.remove(_endListeners[0]);
    if (_videoPlayer2) _videoPlayer2->onEnd.remove(_endListeners[1]);
}

void VideoPlayerManager::Show(bool isShown) {
    _videoContainer->setActive(isShown);
    _skipButton->object().setActive(isShown);
}

Task<> VideoPlayerManager::LoadAndPlayVideoAsync(bool isCutScene1, std::function<void()> endVideoAction) {
    _mask->setAlpha(1);
    _endVideoAction = std::move(endVideoAction);
    Show(true);
    _videoFinished = false;
    _videoPlayer1->object().setActive(isCutScene1);
    _videoPlayer2->object().setActive(!isCutScene1);
    engine::VideoPlayer& player = isCutScene1 ? *_videoPlayer1 : *_videoPlayer2;
    player.setTime(0);
    player.play();
    // Not awaited: the mask stays full for 0.3 seconds, fades for 0.3 more and is clear after
    // about 0.6, while the caller has long gone on.
    engine::run(FadeMask(0.3f, 0.3f));
    co_return;
}

Task<> VideoPlayerManager::DisableVideo() {
    // Stops the films without running the end action, unlike ForceStop.
    StopBoth();
    Show(false);
    engine::run(FadeMask(0.2f, 1));
    co_return;
}

void VideoPlayerManager::ForceStop() {
    StopBoth();
    OnVideoEnded();
}

void VideoPlayerManager::StopBoth() {
    _videoPlayer1->stop();
    _videoPlayer2->stop();
}

/// The film ends in the dark, out of which the game comes.
void VideoPlayerManager::OnVideoEnded() {
    _videoFinished = true;
    _mask->setAlpha(1);
    // The field is emptied before the call, so a second ending finds nothing to run, and an action
    // that starts another film can store a new one.
    if (const std::function<void()> action = std::exchange(_endVideoAction, nullptr)) action();
}

Task<> VideoPlayerManager::FadeMask(float delay, float duration) {
    co_await engine::delay(delay, destroyToken());
    co_await engine::tweenAlpha(engine::Ref<engine::Fadeable>(_mask), 0, duration).easing(engine::Easing::OutSine);
}

}  // namespace Runtime
