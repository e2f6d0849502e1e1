#pragma once
#include "engine/bus/Hub.h"
#include "engine/scene/Object.h"
#include "engine/task/Task.h"
#include "engine/tween/Tween.h"
#include "gameplay/actors/EntityStat.h"

namespace engine {
class Button;
class Text;
}  // namespace engine

namespace Runtime {

/// By how much all profit is multiplied now, and whether that is enough for the stage. A tap tells the details.
class HomeTotalBoostItemControl : public engine::Component {
public:
    /// What players are shown: a helper's bonus isn't part of it.
    static float Total();
    static std::string TotalText();

    engine::Task<> Initialize();
    void Deinitialize();
    void ListenChangeCharacterMain();
    void UpdateUI();

    static void describe(engine::Fields<HomeTotalBoostItemControl>& f);

private:
    void PlayTrail();

    engine::Ref<engine::Button> _boostBtn;
    engine::Ref<engine::Object> _trailObject, _explosionObject, _targetObject, _startObject;
    std::vector<engine::Ref<engine::Object>> _downTotalBoostObjects, _upTotalBoostObjects;
    std::vector<engine::Ref<engine::Text>> _totalBoostTexts;
    engine::Tween _trail;
    StatListener _adsListener, _allProfitListener;
    engine::Subscriptions _subscriptions;
};

}  // namespace Runtime
