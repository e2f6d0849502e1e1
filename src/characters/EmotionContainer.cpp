#include "characters/EmotionContainer.h"

namespace Runtime {

COMPONENT(EmotionContainer);

void EmotionContainer::ShowEmotion(EmotionType type) {
    for (const EmotionData& emotion : _emotions) emotion.go->setActive(emotion.type == type);
    // Off and on again restarts its animation.
    object().setActive(false);
    object().setActive(true);
}

}  // namespace Runtime
