#pragma once
#include "core/types/Actors.h"
#include "engine/scene/Object.h"
#include "engine/tween/Tween.h"

namespace engine {
class Image;
}

namespace Runtime {

class EmotionContainer;

/// What hangs over a worker's head: the progress of a task, or an emotion.
class CharacterUI : public engine::Component {
public:
    void SetEnableProgress();
    void UpdateProgress(float ratio);
    void SetEmotion(EmotionType type);
    void HideUI();
    void Scale();  ///< keeps its size on the screen, however near the camera is

    static void describe(engine::Fields<CharacterUI>& f);

private:
    void Show(bool progress);

    engine::Ref<engine::Object> _scaleTransform;
    float _defaultSize = 1;
    engine::Ref<engine::Image> _progressImage;
    engine::Ref<EmotionContainer> _emotionContainer;
    engine::Ref<engine::Object> _rootProgress;
    engine::Ref<engine::Object> _progressContainer;
    engine::Tween _hideAnimation;
};

}  // namespace Runtime
