/*
 * Decides what happens when a worker or pet arrives at the counter. The state in which it arrives
 * selects the action: start taking an order, hand over food or collect a tip. The outcome goes out
 * through WorldMessenger under FinishedProcessScope, and the optional visual pulses from the start
 * of an order until ProccessWhenFinished or DeInitialize.
 */
#include "gameplay/points/ProcessOrderPoint.h"

#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/messages/OrderMessages.h"
#include "engine/reflect/FieldLists.h"
#include "engine/tween/ObjectTweens.h"
#include "gameplay/actors/Character.h"
#include "gameplay/actors/guests/Guest.h"
#include "gameplay/actors/pets/Pet.h"
#include "gameplay/orders/GuestOrder.h"
#include "gameplay/points/TipPoint.h"
#include "gameplay/stage/GameplayManager.h"

namespace Runtime {

using engine::Ref;

COMPONENT(ProcessOrderPoint);
COMPONENT(ProcessOrderVisual);

void ProcessOrderPoint::describe(engine::Fields<ProcessOrderPoint>& f) {
    FIELD_LIST(ProcessOrderPoint, id, _cantProcess, _cantServeFood)
    OPTIONAL_LIST(ProcessOrderPoint, _visual)
}

void ProcessOrderVisual::Process() {
    // Scale and tween are reset first, so a repeated call starts from normal size and doesn't
    // stack a second loop on the first.
    object().setLocalScale(1);
    _animation.kill();
    _animation =
        engine::tweenScale(&object(), {1.1f, 1.3f, 1.1f}, 0.4f).easing(engine::Easing::InOutSine).loops(-1, true);
}

void ProcessOrderPoint::DeInitialize() {
    if (_visual) _visual->FinishProcess();
}

void ProcessOrderPoint::CollectTip() {
    // Finding no tip point, or one without a tip, is normal: somebody else may have emptied it
    // during the walk.
    const Ref<TipPoint> tip = Get<GameplayManager>().TryGetTipPoint(id, object().position());
    if (tip && tip->HaveTip()) tip->Click();
}

void ProcessOrderPoint::ProcessWhenReach(BaseCharacter& character) {
    auto* worker = dynamic_cast<Character*>(&character);
    if (!worker) return;
    switch (worker->CurrentState()) {
        case CharacterStateType::WalkToProcessOrder:
            if (_visual) _visual->Process();
            // The target is set before the state change, so that the new state can already find
            // it.
            worker->SetProcessTarget(this);
            run(worker->ChangeToState(CharacterStateType::ProccessOrder));
            break;
        case CharacterStateType::WalkToServeFood:
            WorldMessenger::Publish(FinishedProcessScope{},
                                    CompletedOrderMessage{worker->ProducedOrder(), worker, nullptr, false});
            break;
        case CharacterStateType::WalkToCollectTip:
            CollectTip();
            // Sent even if there was no tip, so the worker is reported free either way.
            WorldMessenger::Publish(FinishedProcessScope{}, FreeStaffMessage{worker, false});
            break;
        default:
            break;
    }
}

bool ProcessOrderPoint::ProcessWhenReach(Pet& pet) {
    switch (pet.CurrentState()) {
        case PetStateType::WalkToCollectTip:
            CollectTip();
            // The pet goes on to another tip if it finds one; otherwise its main state decides.
            if (!pet.SearchAndGoToTipPoint()) pet.UpdateStateByMainState(true);
            return true;
        case PetStateType::WalkToBringFood:
            WorldMessenger::Publish(FinishedProcessScope{},
                                    CompletedOrderMessage{pet.ProducedOrder(), nullptr, &pet, true});
            return true;
        default:
            // Tells the caller that this point had nothing to do for the pet's state.
            return false;
    }
}

void ProcessOrderPoint::ProccessWhenFinished(BaseCharacter& character) {
    if (auto* worker = dynamic_cast<Character*>(&character))
        WorldMessenger::Publish(FinishedProcessScope{}, FinishedProcessOrderMessage{worker});
    if (_visual) _visual->FinishProcess();
}

}  // namespace Runtime
