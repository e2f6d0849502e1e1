#pragma once
#include <functional>

#include "app/ui/BaseControl.h"
#include "core/resources/QuestConfigItem.h"
#include "engine/tween/Tween.h"
#include "engine/ui/LayoutGroups.h"
#include "ui/common/LoadedIcon.h"

namespace Runtime {

struct PlayerQuestData;

/// A quest on the line of the stage's quests; the last one stands for the end of the stage.
class HomeStageQuestItemControl : public BaseControl {
public:
    struct Data : engine::Shared {
        QuestConfigItem questConfigItem;
        engine::Ref<PlayerQuestData> playerQuest;
        bool isFinal = false;
    };

    int QuestId() const { return _data ? _data->questConfigItem.questId : 0; }
    engine::Task<> Initialize(engine::Args args) override;
    void UpdateStateUI();
    void SetCurrent(bool isCurrent) { _currentGo->setActive(isCurrent); }
    void Hide(std::function<void(int)> cleanAction);  ///< called with its id in the container

    FIELDS_AND_BASE(HomeStageQuestItemControl, BaseControl, _currencyImage, _layoutElement, _completeGo, _incompleteGo,
                    _finalQuestGo, _currentGo)

private:
    static constexpr float FLEX_WIDTH_CONSTANT = 1000;
    engine::Tween Grow(float width);

    engine::Ref<engine::Image> _currencyImage;
    engine::Ref<engine::LayoutElement> _layoutElement;
    engine::Ref<engine::Object> _completeGo, _incompleteGo, _finalQuestGo, _currentGo;
    engine::Tween _growing;
    LoadedIcon _icon;
    engine::Ref<Data> _data;
};

}  // namespace Runtime
