#include "ui/common/ScrollToCard.h"

#include "engine/controls/ScrollView.h"
#include "engine/frame/FrameLoop.h"
#include "engine/task/Scheduler.h"
#include "engine/tween/ObjectTweens.h"
#include "engine/ui/Rect.h"

namespace Runtime {

using engine::Ref;

/// The position at which the card stands in the middle of the view, or as near to it as the content allows.
static float PositionOfCard(const engine::ScrollView& view, const engine::Object& card) {
    const engine::Rect& content = *view.content;
    const engine::Rect& rect = *card.get<engine::Rect>();
    const float hidden = content.height() - view.viewport->height();
    if (hidden <= 0) return 1;
    const float middle = content.object().toLocal(card.position()).y + rect.low().y + rect.height() / 2;
    return std::clamp((middle - content.low().y - view.viewport->height() / 2) / hidden, 0.f, 1.f);
}

engine::Task<> ScrollToCard(Ref<engine::ScrollView> view, Ref<engine::Object> card, engine::Token token) {
    constexpr float seconds = 0.5f;
    view->stop();
    const float start = view->verticalPosition();
    for (float elapsed = 0; elapsed < seconds;) {
        co_await engine::nextFrame(token);
        elapsed += engine::frameTime().unscaledDelta;
        // Asked anew in each frame: a view that has just appeared may still be laid out.
        view->setVerticalPosition(std::lerp(start, PositionOfCard(*view, *card), std::min(elapsed / seconds, 1.f)));
    }
}

engine::Task<> ScrollToCardAndPunch(Ref<engine::ScrollView> view, Ref<engine::Object> card, engine::Token token,
                                    std::function<void()> onArrived) {
    co_await ScrollToCard(view, card, token);
    if (onArrived) onArrived();
    engine::punchScale(card, engine::vec3(0.15f, 0.15f, 0), 0.3f);
}

}  // namespace Runtime
