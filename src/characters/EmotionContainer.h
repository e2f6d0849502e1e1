#pragma once
#include <vector>

#include "core/types/Actors.h"
#include "engine/scene/Object.h"

namespace Runtime {

struct EmotionData {
    EmotionType type{};
    engine::Ref<engine::Object> go;
    FIELDS(EmotionData, type, go)
};

/// The feelings that the bubble over a character can show.
class EmotionContainer : public engine::Component {
public:
    void ShowEmotion(EmotionType type);
    void Hide() { object().setActive(false); }

    FIELDS(EmotionContainer, _emotions)

private:
    std::vector<EmotionData> _emotions;
};

}  // namespace Runtime
