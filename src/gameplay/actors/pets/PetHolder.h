#pragma once
#include <set>

#include "core/types/Actors.h"
#include "core/types/Resources.h"
#include "engine/scene/Object.h"
#include "engine/task/Task.h"

namespace Runtime {

/// Shows the two equipped pets in a window.
class PetHolder : public engine::Component {
public:
    void Initialize();
    void DeInitialize();
    engine::Task<> Equip(PetPositionType positionType, int petId, RarityType rarityType, bool unEquip);
    /// Plays what the holder does when it appears.
    static void ShowAnim(engine::Object& holder);
    const std::set<PetPositionType>& PetPositions() const { return petPositions; }  ///< where a pet is shown

    FIELDS(PetHolder, rightHolder, leftHolder)

private:
    std::set<PetPositionType> petPositions;
    engine::Ref<engine::Object> rightHolder, leftHolder;
    engine::CancelSource _rightLoad, _leftLoad;
};

}  // namespace Runtime
