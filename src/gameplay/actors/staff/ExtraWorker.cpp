/*
 * Runs the extra worker from his drop to his removal. Initialize gives him fixed stats and then
 * hooks two callbacks into the animation: one shows the effect and plays the sound, the other
 * reports the landing to whoever made the data. He is available only while the save says that the
 * boost is enabled.
 */
#include "gameplay/actors/staff/ExtraWorker.h"

#include "core/Get.h"
#include "core/audio/AudioManager.h"
#include "core/ids/SoundIds.h"
#include "core/util/Constants.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/reflect/FieldLists.h"
#include "gameplay/actors/CharacterParts.h"

namespace Runtime {

using engine::Ref;
using engine::Task;
using Gameplay::StatType;

COMPONENT(ExtraWorker);

void ExtraWorker::describe(engine::Fields<ExtraWorker>& f) {
    f.base<RoleWorker>();
    FIELD_LIST(ExtraWorker, _animationHolder, _appearEffect)
}

Task<> ExtraWorker::Initialize(Ref<CharacterData> characterData) {
    const Ref<ExtraWorkerData> data = characterData.as<ExtraWorkerData>();
    _role = data->role;
    _main = data->characterMain;
    // Hidden until the animation calls presentEffect.
    _appearEffect->setActive(false);
    InitStats(WorkerStats(Constants::EXTRA_WORKER_MOVE_SPEED, Constants::EXTRA_WORKER_PRODUCE_FOOD_TIME));
    co_await Character::Initialize(characterData);
    FollowSpeed(TryGetStat(StatType::AllMoveSpeedMultiplier));
    // The callback holds a bare pointer to this worker, so DeInitialize has to clear it.
    _animationHolder->presentEffect = [this] {
        _appearEffect->setActive(true);
        run(Get<AudioManager>().PlaySfx(SoundIds::EXTRA_WORKER_APPEAR));
    };
    _animationHolder->onEnd = data->onLanding;
}

void ExtraWorker::DeInitialize() {
    RoleWorker::DeInitialize();
    // One who is still in the air must not join a stage that has stopped.
    _animationHolder->presentEffect = _animationHolder->onEnd = nullptr;
}

// The save is asked on each call, so he stops being available as soon as the boost is switched off
// there.
bool ExtraWorker::IsAvailable() const {
    return Character::IsAvailable() && Get<SaveLoadManager>().PlayerWorldOperation->IsEnableExtraWorker();
}

}  // namespace Runtime
