#include "ui/rewards/FlyIconTarget.h"

#include "core/Get.h"
#include "core/audio/AudioManager.h"
#include "core/ids/SoundIds.h"
#include "core/util/FieldLists.h"
#include "engine/tween/ObjectTweens.h"

namespace Runtime {

COMPONENT(SimpleFlyIconTarget);

void SimpleFlyIconTarget::describe(engine::Fields<SimpleFlyIconTarget>& f) {
    FIELD_LIST(SimpleFlyIconTarget, _flyIconType, _containers)
    OPTIONAL_LIST(SimpleFlyIconTarget, _actualTransform)
}

void SimpleFlyIconTarget::ToggleContainer(bool enable) {
    for (const engine::Ref<engine::Object>& container : _containers) {
        if (!container) continue;
        if (enable && !container->active()) run(Get<AudioManager>().PlaySfx(SoundIds::UNBOX_FAST));
        container->setActive(enable);
    }
}

void SimpleFlyIconTarget::Triggered(engine::Ref<FlyIconTriggeredData>) {
    _tween.kill();
    Aim()->setLocalScale(1);
    _tween = engine::punchScale(Aim(), {0.3f, 0.3f, 0}, 0.4f);
}

}  // namespace Runtime
