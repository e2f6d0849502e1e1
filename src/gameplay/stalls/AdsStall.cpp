/*
 * Runs the bubble that offers gems for an ad: it counts down, opens the offer's window on a tap,
 * and goes back to the pool when its time is up or it is ended from outside. Both ways of ending
 * share one guarded step, so they may follow each other in any order.
 */
#include "gameplay/stalls/AdsStall.h"

#include "core/Get.h"
#include "core/assets/PoolManager.h"
#include "core/audio/AudioManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/AssetKeys.h"
#include "core/ids/WindowIds.h"
#include "core/messages/Scopes.h"
#include "core/messages/WindowMessages.h"
#include "core/time/TimeManager.h"
#include "core/util/Constants.h"
#include "core/util/TransformExtensions.h"
#include "engine/controls/Slider.h"
#include "engine/reflect/FieldLists.h"

namespace Runtime {

using engine::Ref;
using engine::Task;

COMPONENT(AdsStall);

void AdsStall::describe(engine::Fields<AdsStall>& f) { FIELD_LIST(AdsStall, _slider, _visual) }

void AdsStall::Initialize() {
    _isShown = true;
    ++_showing;
    _currentCooldown = Constants::COOLDOWN_OPEN_MACHINE_GEM_ADS;
    Get<TimeManager>().RegisterUpdateTime(Ref<AdsStall>(this));
}

void AdsStall::UpdateTime(float deltaTime) {
    // The slider gets the share of time that is left, 1 on the first update. The bubble ends on
    // the update after the time has run out.
    if (_currentCooldown > 0) {
        _slider->setValue(_currentCooldown / Constants::COOLDOWN_OPEN_MACHINE_GEM_ADS);
        _currentCooldown -= deltaTime;
    } else {
        run(DeInitializeAsync());
    }
}

void AdsStall::Click() {
    Get<AudioManager>().PlayClick();
    _visual->setActive(false);
    _visual->setActive(true);
    WorldMessenger::Publish(UIScope{}, ShowModalMessage(ModalIds::OPEN_MACHINE_ADS,
                                                        engine::make<OpenMachineAdsModalData>(_currentCooldown, this)));
}

bool AdsStall::End() {
    // Only the first call after a showing gets through, so the bubble is not returned to the pool
    // twice.
    if (!std::exchange(_isShown, false)) return false;
    Get<TimeManager>().UnRegisterUpdateTime(Ref<AdsStall>(this));
    Get<PoolManager>().Return(&object());
    return true;
}

void AdsStall::DeInitialize() { End(); }

Task<> AdsStall::DeInitializeAsync() {
    // Read before ending, because the pool may move the object once it has it back.
    const engine::vec3 place = object().position();
    if (End()) TransformExtensions::SpawnEffect(place, PrefabKeys::PREFAB_OPEN_NEW_BOX);
    return {};
}

}  // namespace Runtime
