#include "gameplay/actors/CharacterUI.h"

#include "characters/EmotionContainer.h"
#include "core/util/FieldLists.h"
#include "engine/graphics/Image.h"

namespace Runtime {

COMPONENT(CharacterUI);

void CharacterUI::describe(engine::Fields<CharacterUI>& f) {
    FIELD_LIST(CharacterUI, _scaleTransform, _defaultSize, _progressImage, _rootProgress)
    OPTIONAL_LIST(CharacterUI, _emotionContainer, _progressContainer)
}

}  // namespace Runtime
