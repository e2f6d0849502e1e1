/*
 * Registers two components, GuestUI and GuestOrderItemUI, and lists their described fields; unlike
 * in CharacterUI, the emotion and progress containers are not listed as optional.
 */
#include "gameplay/actors/GuestUI.h"

#include "characters/EmotionContainer.h"
#include "core/util/FieldLists.h"
#include "engine/graphics/Image.h"
#include "engine/graphics/Text.h"
#include "gameplay/actors/Guest.h"

namespace Runtime {

COMPONENT(GuestUI);
COMPONENT(GuestOrderItemUI);

void GuestOrderItemUI::describe(engine::Fields<GuestOrderItemUI>& f) {
    FIELD_LIST(GuestOrderItemUI, _icon, _background, _numberText)
}

void GuestUI::describe(engine::Fields<GuestUI>& f) {
    FIELD_LIST(GuestUI, _progressImage, _root, _progressContainer, _emotionContainer, _talkContainer, _talkText,
               _scaleTransform, _items, _defaultSize)
}

}  // namespace Runtime
