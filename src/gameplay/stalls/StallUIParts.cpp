/*
 * Drives two small parts of the stall panel: a badge that fades out by itself and a star that can
 * burst. Both restart cleanly when triggered again while still playing.
 */
#include "gameplay/stalls/StallUIParts.h"

#include "engine/graphics/Image.h"
#include "engine/reflect/FieldLists.h"
#include "engine/tween/ObjectTweens.h"
#include "engine/ui/Canvas.h"

namespace Runtime {

using engine::Ref;
using engine::Task;

COMPONENT(StallUIFeature);
COMPONENT(StallUIStar);

void StallUIFeature::describe(engine::Fields<StallUIFeature>& f) { FIELD_LIST(StallUIFeature, _canvasGroup) }

void StallUIFeature::Show() {
    // Stops the fade of an earlier Show, which would otherwise dim the badge anew; the fresh
    // source serves this one.
    _cts.cancel();
    _cts = {};
    object().setActive(false);
    _canvasGroup->setAlpha(1);
    object().setActive(true);
    run(DelayToDisappear(_cts.token()));
}

void StallUIFeature::Hide() { object().setActive(false); }

Task<> StallUIFeature::DelayToDisappear(engine::Token token) {
    co_await engine::delay(2, token);
    co_await engine::tweenAlpha(_canvasGroup, 0, 0.3f).token(token);
    Hide();
}

void StallUIStar::describe(engine::Fields<StallUIStar>& f) {
    FIELD_LIST(StallUIStar, _starImage, _starEmpty, _sprites, _burst)
}

void StallUIStar::SetColor(int activeLevel, bool enable, bool canAchieve) {
    object().setActive(canAchieve);
    // Rows beyond the last sprite reuse it: with 3 sprites, activeLevel 5 takes index 2. The list
    // must not be empty.
    _starImage->setSprite(enable ? _sprites.at(std::min<size_t>(activeLevel, _sprites.size() - 1)) : _starEmpty);
}

void StallUIStar::onEnable() { _burst->setActive(false); }  // the panel opens anew

void StallUIStar::Burst() {
    // Switching off first makes the object start over if it is still active.
    _burst->setActive(false);
    _burst->setActive(true);
    engine::punchScale(Ref<engine::Object>(&_starImage->object()), engine::vec3(1), 0.5f);
}

}  // namespace Runtime
