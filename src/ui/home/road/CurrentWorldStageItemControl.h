#pragma once
#include "app/ui/WindowLife.h"
#include "core/resources/ResourceData.h"
#include "core/tables/world/StageInfo.h"
#include "engine/bus/Hub.h"
#include "engine/graphics/Image.h"
#include "engine/scene/Component.h"
#include "engine/task/Scheduler.h"
#include "engine/task/Task.h"

namespace engine {
class ControlContainer;
class Slider;
class Text;
}  // namespace engine

namespace Runtime {

class AbstractCommonButton;

/// A stage in the list of its world. That of the current one says what is missing to go on, and goes on.
class CurrentWorldStageItemControl : public BaseWidget {
public:
    engine::Task<> Initialize(StageInfo stage, bool isLast);

    static void describe(engine::Fields<CurrentWorldStageItemControl>& f);

private:
    using Objects = std::vector<engine::Ref<engine::Object>>;

    void ShowState(int stagesAhead);
    void ShowFoods(bool isSecret);
    engine::Task<> ShowCurrent();
    engine::Task<> ShowRewards();
    engine::Task<> ShowHeroLevel();
    void UpdateButtons();
    bool LeadsOn() const;
    void OfferRewardRun(bool isNextWorld);
    engine::Task<> GoOn(bool isNextWorld);

    engine::Colour _normalColor, _completedColor, _secretColor;
    engine::Ref<engine::Text> _stageName, _conditionText, _priceText, _levelTextUnlocked;
    engine::Ref<engine::Image> _stageImage;
    std::vector<engine::Ref<engine::Image>> _foodImages;
    engine::Ref<engine::Slider> _progressSlider;
    engine::Ref<engine::Object> _currentActiveStageContainer, _inactiveStageContainer, _conditionContainer,
        _characterLevelContainer, _rewardSection, _nextStageObject, _costObject, _comingSoonButton;
    Objects _completedObjects, _inCompleteObjects;
    Objects _nextIndicatorActiveObjects, _nextIndicatorInactiveObjects;  // the road ahead, and the road behind
    engine::Ref<AbstractCommonButton> _goldButton, _freeButton;
    engine::Ref<engine::ControlContainer> _rewardContainer;

    StageInfo _stage;
    bool _isLast = false;
    bool _isMaxStallLevel = false;
    bool _isClicked = false;  // a stage is left only once
};

}  // namespace Runtime
