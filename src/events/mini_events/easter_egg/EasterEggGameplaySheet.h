#pragma once
#include <optional>

#include "events/mini_events/ui/MiniEventGameSheet.h"
#include "events/mini_events/ui/MiniEventLock.h"
#include "ui/common/LoadedIcon.h"

namespace engine {
class Text;
class TweenAnimation;
}  // namespace engine

namespace Runtime {

class AbstractCommonButton;
class EasterEggCharacter;
class EasterEggHiddenReel;
class EasterEggSlotItemControl;
class EasterEggWalk;

/// The dice board. It shows an `EasterEggWalk`: the die, the jumps and perhaps the reel of hidden rewards.
class EasterEggGameplaySheet : public MiniEventGameSheet {
public:
    EasterEggGameplaySheet();

    // For developers: walks that cost nothing. They do nothing while another is under way.
    engine::Task<> JumpPresenting(int currentStep, bool ignoreHidden);
    void JumpWithSpecificNumber(int number) { engine::run(JumpPresenting(number, false)); }
    void Collect();  ///< finds the slots below it

    static void describe(engine::Fields<EasterEggGameplaySheet>& f);

private:
    engine::Task<> BaseInitializeAfterInit() override;
    void InitCharacterPosition();
    EasterEggSlotItemControl& GetSlotItemControl(int slotId) const;
    void UpdateRollState();
    void UpdateSetState();
    void SetBusy(bool isBusy);

    void OnRoll();
    engine::Ref<EasterEggWalk> BeginWalk(int steps, bool ignoreHidden);
    engine::Task<> PresentRoll(engine::Ref<EasterEggWalk> walk);
    engine::Task<> ReviewDiceAsync(int number);
    engine::Task<> PresentWalk(engine::Ref<EasterEggWalk> walk, bool isQuick);
    void ShowLanding(EasterEggWalk& walk, int step);
    engine::Task<> PresentHiddenReward(engine::Ref<EasterEggWalk> walk);

    engine::Ref<EasterEggCharacter> _easterEggCharacter;
    std::vector<engine::Ref<EasterEggSlotItemControl>> _slotControls;
    engine::Ref<AbstractCommonButton> _chooseDiceButton, _rollButton, _setButton, _claimHiddenRewardButton;
    engine::Ref<engine::Button> _skipAnimation, _clickOpenDiceButton;
    engine::Ref<engine::Text> _priceRollText, _currentSetText, _currentDiceValueText;
    engine::Ref<engine::Image> _coinIcon;
    std::vector<engine::Ref<engine::Object>> _diceGameObjects, _presentingDiceGameObjects;
    engine::Ref<engine::TweenAnimation> _diceThrow;
    engine::Ref<engine::Object> _blackMaskGameObject, _dicePresentingGameObject, _presentingDiceContainer;
    engine::Ref<engine::Object> _revealDiceVFXGameObject, _mainCharReceiveRewardVFXGameObject;
    engine::Ref<EasterEggHiddenReel> _hiddenReel;

    std::optional<MiniEventLock> _lock;  ///< from a roll to the end of all that comes of it
    LoadedIcon _coin;
    bool _shouldTut = false;
    bool _isTapped = false;  ///< the die, or the hidden reward
};

}  // namespace Runtime
