#pragma once
#include "app/ui/CommonButton.h"
#include "core/types/Foods.h"
#include "engine/bus/Hub.h"
#include "engine/controls/Slider.h"
#include "ui/home/HomeStageQuestItemControl.h"

namespace engine {
class ControlContainer;
}

namespace Runtime {

class ResourceItemControl;

/// The stage's quests: a line with all of them, and the one whose turn it is. When all are done, the stalls remain to
/// be brought to their highest level.
class HomeStageQuestsItemControl : public engine::Component {
public:
    void Initialize();
    engine::Task<> DeInitialize();
    void CleanUp() { _startsAnew = true; }  ///< the next update builds everything anew
    engine::Task<> UpdateUI();              ///< one at a time; a call meanwhile has it run once more
    void ToggleShow(bool value);
    void UpdateProgress(bool fromUpdateUI);

    static void describe(engine::Fields<HomeStageQuestsItemControl>& f);

private:
    using Item = engine::Ref<HomeStageQuestItemControl::Data>;
    static constexpr size_t MAX_NUMBER_DISPLAY_QUEST = 9;
    static constexpr size_t NUMBER_OF_COMPLETE_SHOULD_SHOW = 2;

    engine::Task<> Rebuild();
    std::vector<Item> ChooseItems();
    void LoadCurrentUI();
    void ShowFinalGoal();
    void ShowQuest();
    FoodType QuestFood() const;
    std::string QuestIcon() const;
    void OnClickGuide() const;
    void OnClaim();

    engine::Ref<engine::Slider> _progressSlider, _infoSlider;
    engine::Ref<engine::Object> _finalIcon, _canClaimObject, _inprogressObject, _infoObject;
    engine::Ref<engine::Text> _questStallText, _questInfoDescriptionText, _questInfoProgressText;
    engine::Ref<engine::Image> _questIconImage, _questRewardImage;
    engine::Ref<engine::Button> _clickGuideButton;
    engine::Ref<AbstractCommonButton> _claimButton;
    engine::Ref<ResourceItemControl> _rewardControl;
    engine::Ref<engine::ControlContainer> _container;

    QuestConfigItem _currentQuestConfigItem;
    engine::Ref<PlayerQuestData> _currentPlayerQuestData;
    bool _isFinalQuest = false;
    std::vector<Item> _displayingQuestItems;
    bool _isUpdatingUI = false;
    bool _isAskedAgain = false;
    bool _startsAnew = false;
    engine::Tween _progressTween;
    LoadedIcon _questIcon, _rewardIcon;
    engine::Subscriptions _subscriptions;
};

}  // namespace Runtime
