#pragma once
#include "core/resources/ResourceData.h"
#include "core/tables/StageInfo.h"
#include "engine/bus/Hub.h"
#include "engine/scene/Component.h"
#include "engine/task/Task.h"
#include "ui/common/LoadedIcon.h"

namespace engine {
class ControlContainer;
class Text;
}  // namespace engine

namespace Runtime {

class AbstractCommonButton;

/// A stage in the list of its world. That of the current one says what is missing to go on, and goes on.
class CurrentWorldStageItemControl : public engine::Component {
public:
    engine::Task<> Initialize(StageInfo stage, bool isLast);
    engine::Task<> Cleanup();

    static void describe(engine::Fields<CurrentWorldStageItemControl>& f);

private:
    engine::Task<> ShowCurrent();
    engine::Task<> ShowRewards();
    void UpdateButtons();
    void GoOn(bool isNextWorld);

    engine::Ref<engine::Text> _stageName, _conditionText, _priceText;
    engine::Ref<engine::Image> _stageImage;
    engine::Ref<engine::Object> _completedObject, _lockedObject, _currentStageContainer, _costObject;
    engine::Ref<AbstractCommonButton> _goldButton, _freeButton;
    engine::Ref<engine::Object> _comingSoonObject;
    engine::Ref<engine::ControlContainer> _rewardContainer;

    StageInfo _stage;
    bool _isLast = false;
    bool _isMaxStallLevel = false;
    bool _isClicked = false;  // a stage is left only once
    LoadedIcon _icon;
    engine::Subscriptions _subscriptions;
};

}  // namespace Runtime
