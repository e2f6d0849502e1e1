#pragma once
#include "core/types/Actors.h"
#include "engine/scene/Object.h"
#include "engine/task/Task.h"

namespace engine {
class Animator;
}

namespace Runtime {

/// The model of a stall-world character, which is put together from the parts of its skin and its costumes.
class CharacterEquipmentHolder : public engine::Component {
public:
    engine::Task<> Initialize(int characterId, bool isUI);
    void DeInitialize() { _isInitialized = false; }
    /// 0 takes the costume off.
    engine::Task<> Equip(CostumePositionType positionType, int equipmentId, bool isUI);
    void SetAnimation(const std::string& animation, float animationSpeed, bool forceUpdate);
    bool IsInitialized() const { return _isInitialized; }

    static void describe(engine::Fields<CharacterEquipmentHolder>& f);

private:
    engine::Ref<engine::Animator> animator;
    std::string currentAnim;
    bool _isInitialized = false;
};

}  // namespace Runtime
