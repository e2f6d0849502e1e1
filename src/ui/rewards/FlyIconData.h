// What the icons that fly are handed. `FlyIconManager` shows them all but the arena's, which its battle window shows.
#pragma once
#include <functional>
#include <string>

#include "core/resources/ResourceId.h"
#include "engine/base/Math.h"
#include "engine/number/BigInt.h"

namespace Runtime {

class IBaseFlyIconTriggered;
struct LootingEquipmentConfigItem;
struct LootingZombieConfigItem;

struct FlyIconControlData : engine::Shared {
    engine::vec3 spawnPosition{};  ///< within the container: the screen's layers move with the camera
    std::function<void(int32_t controlId)> cleanAction;  ///< hides the icon in its container; called once
};

// ---- With a target

struct SimpleFlyIconControlData : FlyIconControlData {
    engine::Ref<IBaseFlyIconTriggered> target;  ///< none: the icon only rests, and goes
    float stayTime = 0;                         ///< seconds before it sets off
    float scaleTarget = 0.5f;                   ///< on arrival
};

/// A box, a manager's card or a renovation card.
struct ResourceFlightData : SimpleFlyIconControlData {
    explicit ResourceFlightData(ResourceId resourceId) : resourceId(resourceId) {}
    ResourceId resourceId;
};

struct EventOfferNextStageFlyIconData : SimpleFlyIconControlData {
    int32_t characterId = 0;
    std::string nextStageText;
};

struct LootingSkinFlyIconControlData : SimpleFlyIconControlData {
    explicit LootingSkinFlyIconControlData(const LootingEquipmentConfigItem& configItem) : configItem(configItem) {}
    const LootingEquipmentConfigItem& configItem;  ///< a row of the table
};

/// For `ControlIds::GetFlyIcon(FlyIconType::ZombieSkill)`. Its target is handed a `ZombieSkillFlyIconTriggerData`.
struct ZombieSkillFlyIconControlData : SimpleFlyIconControlData {
    ZombieSkillFlyIconControlData(const LootingZombieConfigItem& zombieConfigItem, bool isPlayer)
        : zombieConfigItem(zombieConfigItem), isPlayer(isPlayer) {}
    const LootingZombieConfigItem& zombieConfigItem;  ///< a row of the table
    bool isPlayer;
};

// ---- On a path of their own

struct ResourceFlyIconData : FlyIconControlData {
    ResourceFlyIconData(ResourceId resourceId, engine::BigInt number)
        : resourceId(resourceId), number(std::move(number)) {}
    ResourceId resourceId;
    engine::BigInt number;
};

struct SlotMachineLevelUpFlyIconData : FlyIconControlData {
    explicit SlotMachineLevelUpFlyIconData(int32_t currentId) : currentId(currentId) {}
    int32_t currentId;  ///< the set, from 1
};

/// For `ControlIds::FLY_ZOMBIE_SKILL_ONE_SHOT`.
struct ZombieSkillOneShotFlyIconData : FlyIconControlData {
    explicit ZombieSkillOneShotFlyIconData(const LootingZombieConfigItem& zombieConfigItem)
        : zombieConfigItem(zombieConfigItem) {}
    const LootingZombieConfigItem& zombieConfigItem;  ///< a row of the table
};

}  // namespace Runtime
