#pragma once
#include "app/ui/WindowData.h"
#include "app/world/IClickable.h"
#include "core/time/IUpdateTime.h"
#include "engine/scene/Object.h"
#include "engine/task/Task.h"
#include "gameplay/stage/IShouldInitialize.h"

namespace engine {
class Slider;
}

namespace Runtime {

/// A bubble beside a new machine that offers gems for an ad, for some seconds.
class AdsStall : public engine::Component, public IClickable, public IUpdateTime, public IShouldDeInitialize {
public:
    void Initialize();
    /// Ends it with its effect. Does nothing when it has ended already.
    engine::Task<> DeInitializeAsync();
    void DeInitialize() override;  ///< quietly

    /// Counts its showings: the pool hands the same bubble out again.
    int Showing() const { return _showing; }

    void UpdateTime(float deltaTime) override;
    bool IgnoreWhenClickThroughUI() const override { return true; }
    bool ShouldGetParent() const override { return false; }
    void Click() override;
    void UnClick(bool) override {}

    static void describe(engine::Fields<AdsStall>& f);

private:
    bool End();

    float _currentCooldown = 0;  ///< seconds
    bool _isShown = false;
    int _showing = 0;
    engine::Ref<engine::Slider> _slider;
    engine::Ref<engine::Object> _visual;
};

/// What the window is handed that the bubble opens.
struct OpenMachineAdsModalData : IModalData {
    OpenMachineAdsModalData(float currentCooldown, engine::Ref<AdsStall> adsStall)
        : currentCooldown(currentCooldown), adsStall(adsStall), showing(adsStall->Showing()) {}

    float currentCooldown;
    engine::Ref<AdsStall> adsStall;
    int showing;
};

}  // namespace Runtime
