/*
 * Shows one pet model in each of two holders and records in petPositions which sides are taken.
 * Equip deals with one side: it cancels that side's load, empties the holder and, unless told to
 * leave it empty, rents a new model. Initialize clears the record and both holders, while
 * DeInitialize leaves the models standing.
 */
#include "gameplay/actors/pets/PetHolder.h"

#include "core/Get.h"
#include "core/assets/PoolManager.h"
#include "core/ids/AssetKeys.h"
#include "core/util/TransformExtensions.h"

namespace Runtime {

using engine::Object;
using engine::Ref;

COMPONENT(PetHolder);

void PetHolder::Initialize() {
    DeInitialize();
    Get<PoolManager>().ReturnChildren(*leftHolder);
    Get<PoolManager>().ReturnChildren(*rightHolder);
}

void PetHolder::DeInitialize() {
    petPositions.clear();
    _leftLoad.cancel();
    _rightLoad.cancel();
}

engine::Task<> PetHolder::Equip(PetPositionType positionType, int petId, RarityType rarityType, bool unEquip) {
    const bool isLeft = positionType == PetPositionType::Left;
    const Ref<Object> holder = isLeft ? leftHolder : rightHolder;
    // A reference, so that the fresh source below replaces the member itself.
    engine::CancelSource& load = isLeft ? _leftLoad : _rightLoad;
    load.cancel();  // a model that is still on its way would stand in this one
    load = {};
    Get<PoolManager>().ReturnChildren(*holder);
    if (unEquip) {
        petPositions.erase(positionType);
        co_return;
    }
    // The side counts as taken before its model has arrived.
    petPositions.insert(positionType);
    ShowAnim(*holder);
    const Ref<Object> model =
        co_await Get<PoolManager>().Rent(PrefabKeys::GetPetVisual(petId, rarityType), true, load.token());
    model->setParent(holder.get(), false);
    TransformExtensions::SetUpVisual(*model, true);
}

void PetHolder::ShowAnim(Object& holder) {
    holder.setActive(false);
    holder.setActive(true);
}

}  // namespace Runtime
