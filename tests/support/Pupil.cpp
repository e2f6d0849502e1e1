/*
 * Reads the tutorial overlays and answers them with taps. Follow is meant to be called again and
 * again while frames pass; each call looks at the screen afresh and keeps its tap in `_tap` until
 * that is done.
 */
#include "support/Pupil.h"

#include "core/Get.h"
#include "engine/app/Finger.h"
#include "engine/camera/Camera.h"
#include "tutorial/TutorialManager.h"
#include "tutorial/overlay/TutorialOverlay.h"

namespace Runtime {

// Looks in the main overlay first, then in the quick one's. A part that exists but is not active
// is passed over, so null means that it is not shown.
static engine::Ref<engine::Object> PartOfOverlay(const std::string& name) {
    const TutorialManager& lessons = Get<TutorialManager>();
    for (const TutorialOverlay* overlay : {&lessons.Overlay(), &lessons.QuickTut().Overlay()}) {
        const engine::Ref<engine::Object> part = overlay->object().find(name);
        if (part->activeInScene()) return part;
    }
    return nullptr;
}

static engine::Ref<engine::Object> HandOfLesson() {
    const engine::Ref<engine::Object> up = PartOfOverlay("_blockCanvas/hands/_upHand");
    return up ? up : PartOfOverlay("_blockCanvas/hands/_downHand");
}

bool Pupil::IsBlocked() { return bool(PartOfOverlay("_blockCanvas")); }
bool Pupil::IsTalkShown() { return bool(PartOfOverlay("_blockCanvas/_talkContainer")); }

std::string Pupil::PointedAt() {
    const engine::Ref<engine::Object> hand = HandOfLesson();
    const engine::Ref<engine::Rect> control = hand ? hand->findAbove<TutorialOverlay>()->Lifted() : nullptr;
    return control ? control->object().name() : "";
}

bool Pupil::Follow() {
    // A second tap must not begin while the first is under way.
    if (!_tap.isDone()) return true;
    // A talk goes before a hand if both are shown.
    if (IsTalkShown()) {
        _tap = engine::finger::tap("540 600");
    } else if (const engine::Ref<engine::Object> hand = HandOfLesson()) {
        _tap = engine::finger::tap(engine::vec2(engine::mainCamera()->worldToScreen(hand->position())));
    }
    return IsBlocked();
}

}  // namespace Runtime
