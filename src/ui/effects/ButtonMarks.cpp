/*
 * Writes a remaining time as text and also keeps its seconds as a number in a Deadline beside that
 * text, if there is one.
 */
#include "ui/effects/ButtonMarks.h"

#include "core/util/StringExtensions.h"
#include "engine/graphics/Text.h"
#include "engine/scene/Object.h"

namespace Runtime {

COMPONENT(NewsMark);
COMPONENT(Deadline);

void Deadline::Show(engine::Text& text, double seconds) {
    text.setText(StringExtensions::GetFormatedTime(seconds));
    if (const engine::Ref<Deadline> deadline = text.get<Deadline>()) deadline->_seconds = seconds;
}

}  // namespace Runtime
