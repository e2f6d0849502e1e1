/*
 * Shows a task's progress or an emotion over a worker and shrinks it away again. Both ways in pass
 * through Show, which brings the object back. HideUI plays a tween whose end switches the object
 * off.
 */
#include "gameplay/actors/CharacterUI.h"

#include "app/world/InputManager.h"
#include "characters/EmotionContainer.h"
#include "core/Get.h"
#include "engine/graphics/Image.h"
#include "engine/reflect/FieldLists.h"
#include "engine/tween/ObjectTweens.h"

namespace Runtime {

COMPONENT(CharacterUI);

void CharacterUI::describe(engine::Fields<CharacterUI>& f) {
    FIELD_LIST(CharacterUI, _scaleTransform, _defaultSize, _progressImage, _rootProgress)
    OPTIONAL_LIST(CharacterUI, _emotionContainer, _progressContainer)
}

// Kills a running hide first, since its end would switch the object off again; the scale it had
// shrunk to goes back to 1.
void CharacterUI::Show(bool progress) {
    _hideAnimation.kill();
    _rootProgress->setLocalScale(1);
    object().setActive(true);
    Scale();
    if (_progressContainer) _progressContainer->setActive(progress);
}

void CharacterUI::SetEnableProgress() {
    Show(true);
    if (_emotionContainer) _emotionContainer->Hide();
}

// A ratio of 1.2 fills the image as 1 does.
void CharacterUI::UpdateProgress(float ratio) { _progressImage->setFill(std::clamp(ratio, 0.f, 1.f)); }

void CharacterUI::SetEmotion(EmotionType type) {
    Show(false);
    if (_emotionContainer) _emotionContainer->ShowEmotion(type);
}

void CharacterUI::HideUI() {
    if (_progressContainer) _progressContainer->setActive(false);
    // A second call during the shrink must not start the tween over.
    if (!object().active() || _hideAnimation.isRunning()) return;
    _hideAnimation =
        engine::tweenScale(_rootProgress, engine::vec3(0), 0.4f).easing(engine::Easing::InBack).onComplete([this] {
            object().setActive(false);
        });
}

void CharacterUI::Scale() {
    _scaleTransform->setLocalScale(_defaultSize * Get<InputManager>().ScaleUIGameObjectFollowOrthoSizeFactor());
}

}  // namespace Runtime
