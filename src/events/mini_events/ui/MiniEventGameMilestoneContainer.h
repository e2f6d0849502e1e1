#pragma once
#include <span>

#include "app/ui/WindowLife.h"
#include "core/types/Events.h"
#include "engine/tween/Tween.h"

namespace engine {
class Slider;
class Text;
}  // namespace engine

namespace Runtime {

class BaseUnlimitedScroller;
class ResourceItemControl;
struct MiniEventGameMilestoneConfigItem;

/// `<mini-event-milestones/>`: a strip of rewards on a bar of points. One tap takes all that are reached.
class MiniEventGameMilestoneContainer : public BaseWidget {
public:
    engine::Task<> Initialize(EventId eventId);  ///< fills it; from then on it follows the event's progress message
    void UpdateProgress() { UpdateMilestoneRewardProgress(true); }
    /// The bar ends in the middle of the cell that was reached last, and is full with the last.
    static float Fill(std::span<const MiniEventGameMilestoneConfigItem> rows, float points);

    void onLateUpdate() override;
    static void describe(engine::Fields<MiniEventGameMilestoneContainer>& f);

private:
    void ListenToProgress();
    engine::Task<> LoadItems();
    void UpdateMilestoneRewardProgress(bool shouldJump);
    void JumpToReached();

    engine::Ref<engine::Slider> _milestoneProgressSlider;
    engine::Ref<BaseUnlimitedScroller> _milestoneRewardScroller;
    engine::Ref<ResourceItemControl> _finalMilestoneResourceItemControl;
    /// The points stand on the bar's end, or at the edge beyond which that lies.
    engine::Ref<engine::Object> _leftMilestoneCurrencyGameObject, _rightMilestoneCurrencyGameObject,
        _middleMielstoneCurrencyGameObject;
    engine::Ref<engine::Text> _finalMilestoneRequiredText;
    std::vector<engine::Ref<engine::Text>> _currentValueTexts;
    EventId _eventId{};
    engine::Tween _progressTween;
};

}  // namespace Runtime
