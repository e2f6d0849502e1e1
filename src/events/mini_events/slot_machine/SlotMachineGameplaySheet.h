#pragma once
#include <optional>

#include "engine/reflect/AtLeast.h"
#include "events/mini_events/ui/MiniEventGameSheet.h"
#include "events/mini_events/ui/MiniEventLock.h"
#include "ui/common/LoadedIcon.h"

namespace engine {
class Text;
}

namespace Runtime {

class AbstractCommonButton;
class SlotMachineScrollListItemControl;
class SlotMachineSpin;
struct SlotLine;
struct SlotMachineLightItemControl;
struct SlotMachinePresentItemControl;

/// The slot machine. It shows a `SlotMachineSpin`: the reels, then the lines, which a tap collects.
class SlotMachineGameplaySheet : public MiniEventGameSheet {
public:
    SlotMachineGameplaySheet();

    /// One spin, which isn't paid for here. `forTest` is for developers: quick, and collected without a tap.
    engine::Task<> StartScrollingPresentAsync(bool forTest);

    static void describe(engine::Fields<SlotMachineGameplaySheet>& f);

private:
    engine::Task<> BaseInitializeAfterInit() override;
    void ClaimStartReward() override;
    void InitScrolling();
    void SetBusy(bool isBusy);
    void OnStartRoll();

    engine::Ref<SlotMachineSpin> Deal(bool forTest);
    engine::Task<> RunReels(engine::Ref<SlotMachineSpin> spin, bool forTest);
    void ShowLine(const SlotLine& line);
    SlotMachinePresentItemControl& ResultCell(const SlotLine& line, size_t place) const;
    engine::Task<> TweeningGemText(int64_t resourceNumber);
    engine::Task<> PresentingClaimRewardsAsync(engine::Ref<SlotMachineSpin> spin, bool forTest);
    engine::Task<> PresentLightingScrollingAsync();
    engine::Task<> PresentLightingRewardsAsync(bool isMatchThree);

    engine::Ref<AbstractCommonButton> _setButton, _rollButton;
    engine::Ref<engine::Image> _coinIcon;
    bool _isTut = false;
    engine::AtLeast<3, engine::Ref<SlotMachineScrollListItemControl>> _scrolls;
    engine::AtLeast<9, engine::Ref<SlotMachinePresentItemControl>> _presentItems;  ///< reel by reel, from below
    engine::AtLeast<1, engine::Ref<SlotMachineLightItemControl>> _lightItems;
    engine::AtLeast<6, engine::Ref<engine::Object>> _lineRendererMatchTwoGameObjects;
    engine::AtLeast<5, engine::Ref<engine::Object>> _lineRendererMatchThreeGameObjects;
    engine::Ref<engine::Object> _blackMaskGameObject, _winPanel;
    engine::Ref<engine::Button> _claimBlackMaskButton;
    engine::Ref<engine::Text> _gemText;

    std::optional<MiniEventLock> _lock;  ///< from the start of a spin until its win is collected
    LoadedIcon _coin;
    bool _isScrolling = false, _isShouldPresentTut = false, _isPresentingReceiveRewards = false;
};

}  // namespace Runtime
