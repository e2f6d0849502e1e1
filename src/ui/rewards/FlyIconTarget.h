#pragma once
#include <vector>

#include "core/types/Features.h"
#include "core/types/LootingGear.h"
#include "engine/scene/Object.h"
#include "engine/tween/Tween.h"

namespace Runtime {

struct LootingZombieConfigItem;

/// What an icon brings along.
struct FlyIconTriggeredData : engine::Shared {};

struct ZombieSkillFlyIconTriggerData : FlyIconTriggeredData {
    ZombieSkillFlyIconTriggerData(const LootingZombieConfigItem& zombieConfigItem, bool isPlayer)
        : zombieConfigItem(zombieConfigItem), isPlayer(isPlayer) {}
    const LootingZombieConfigItem& zombieConfigItem;
    bool isPlayer;
};

/// Where icons fly to. Only targets on active objects are found.
class IBaseFlyIconTriggered {
public:
    virtual ~IBaseFlyIconTriggered() = default;
    virtual bool Receives(FlyIconType type) const = 0;
    /// Where a type has several targets: the resource type of boxes, the slot of looting skins.
    virtual int32_t Kind() const { return 0; }
    virtual engine::vec3 Position() const = 0;
    /// Hides what waits for the icon, or shows it again.
    virtual void ToggleContainer(bool enable) = 0;
    virtual void Triggered(engine::Ref<FlyIconTriggeredData> data) = 0;  ///< the icon has arrived
};

/// Belongs on an object that stays active while its containers are hidden.
class SimpleFlyIconTarget : public engine::Component, public IBaseFlyIconTriggered {
public:
    bool Receives(FlyIconType type) const override { return type == _flyIconType; }
    int32_t Kind() const override { return int32_t(_costumeType); }
    engine::vec3 Position() const override { return Aim()->position(); }
    void ToggleContainer(bool enable) override;
    void Triggered(engine::Ref<FlyIconTriggeredData> data) override;

    static void describe(engine::Fields<SimpleFlyIconTarget>& f);

private:
    engine::Ref<engine::Object> Aim() const { return _actualTransform ? _actualTransform : engine::Ref(&object()); }

    FlyIconType _flyIconType{};
    LootingEquipmentCostumeType _costumeType{};  ///< only for skins
    std::vector<engine::Ref<engine::Object>> _containers;
    engine::Ref<engine::Object> _actualTransform;  ///< none: its own object
    engine::Tween _tween;
};

}  // namespace Runtime
