#pragma once
#include <vector>

#include "core/types/Features.h"
#include "engine/scene/Object.h"
#include "engine/tween/Tween.h"

namespace Runtime {

/// What an icon brings along.
struct FlyIconTriggeredData : engine::Shared {};

/// Where icons fly to. Only targets on active objects are found.
class IBaseFlyIconTriggered {
public:
    virtual ~IBaseFlyIconTriggered() = default;
    virtual bool Receives(FlyIconType type) const = 0;
    virtual engine::vec3 Position() const = 0;
    /// Hides what waits for the icon, or shows it again.
    virtual void ToggleContainer(bool enable) = 0;
    virtual void Triggered(engine::Ref<FlyIconTriggeredData> data) = 0;  ///< the icon has arrived
};

/// Belongs on an object that stays active while its containers are hidden.
class SimpleFlyIconTarget : public engine::Component, public IBaseFlyIconTriggered {
public:
    bool Receives(FlyIconType type) const override { return type == _flyIconType; }
    engine::vec3 Position() const override { return Aim()->position(); }
    void ToggleContainer(bool enable) override;
    void Triggered(engine::Ref<FlyIconTriggeredData> data) override;

    static void describe(engine::Fields<SimpleFlyIconTarget>& f);

private:
    engine::Ref<engine::Object> Aim() const { return _actualTransform ? _actualTransform : engine::Ref(&object()); }

    FlyIconType _flyIconType{};
    std::vector<engine::Ref<engine::Object>> _containers;
    engine::Ref<engine::Object> _actualTransform;  ///< none: its own object
    engine::Tween _tween;
};

}  // namespace Runtime
