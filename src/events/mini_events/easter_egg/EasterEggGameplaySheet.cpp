/*
 * Turns a paid roll into an `EasterEggWalk` and plays it out: the die, the jumps from slot to
 * slot, and a reel when the walk has a hidden reward. `BeginWalk` must come first, since it hands
 * `_prize` the callback that settles the walk and takes the lock. The presenting coroutines then
 * pass the same walk along, and whichever ends it settles the prize and frees the buttons. Taps
 * reach the coroutines only through `_isTapped`, which they clear before they wait on it.
 */
#include "events/mini_events/easter_egg/EasterEggGameplaySheet.h"

#include "app/ui/Window.h"
#include "core/audio/AudioManager.h"
#include "core/messages/EventMessages.h"
#include "data/operations/events/EasterEggWalk.h"
#include "data/operations/events/MiniGameEventOperations.h"
#include "engine/number/Random.h"
#include "engine/reflect/FieldLists.h"
#include "engine/tween/TweenAnimation.h"
#include "events/mini_events/easter_egg/EasterEggBoard.h"
#include "events/mini_events/games/GameParts.h"
#include "tutorial/TutorialManager.h"
#include "ui/common/Showing.h"
#include "ui/common/resources/ResourceInfo.h"

namespace Runtime {
namespace {

// Looks the roll up again at each call, so a roll chosen in the other window counts from the next
// read.
const EasterEggRollConfigItem& ChosenRoll() {
    return EasterEggOperation().Row().GetRoll(EasterEggOperation().CurrentRollId());
}

}  // namespace

void EasterEggGameplaySheet::describe(engine::Fields<EasterEggGameplaySheet>& f) {
    f.base<MiniEventGameSheet>();
    FIELD_LIST(EasterEggGameplaySheet, _easterEggCharacter, _slotControls, _chooseDiceButton, _rollButton, _setButton,
               _claimHiddenRewardButton, _skipAnimation, _clickOpenDiceButton, _priceRollText, _currentSetText,
               _currentDiceValueText, _coinIcon, _diceGameObjects, _presentingDiceGameObjects, _diceThrow,
               _blackMaskGameObject, _dicePresentingGameObject, _presentingDiceContainer, _revealDiceVFXGameObject,
               _mainCharReceiveRewardVFXGameObject, _hiddenReel);
}
COMPONENT(EasterEggGameplaySheet);

EasterEggGameplaySheet::EasterEggGameplaySheet()
    : MiniEventGameSheet(EventId::EasterEgg, TutorialId::PLAY_EASTER_EGG, TutorialKey::EASTER_EGG_REWARD_MILESTONE) {}

Task<> EasterEggGameplaySheet::BaseInitializeAfterInit() {
    const int look = EasterEggOperation().VisualId();
    _chooseDiceButton->SetClickListener([look] { OpenModal(ModalIds::GetEasterEggChangeRoll(look)); });
    _setButton->SetClickListener([look] { OpenModal(ModalIds::GetEasterEggSetRewards(look)); });
    _rollButton->SetClickListener([this] { OnRoll(); });
    // The listeners only raise the flag. The coroutine that waits for a tap polls it and does the
    // work.
    _claimHiddenRewardButton->SetClickListener([this] { _isTapped = true; });
    UIExtensions::SetClickListener(_clickOpenDiceButton, [this] { _isTapped = true; });
    // Skipping also counts as a tap, so the die on show closes at once. `PresentWalk` reads the
    // setting after that, so the same roll already jumps at the faster pace.
    UIExtensions::SetClickListener(_skipAnimation, [this] {
        EasterEggOperation().ToggleSkipAnimation(true);
        _isTapped = true;
    });
    Get<TutorialManager>().DefineButton(TutorialKey::EASTER_EGG_ROLL, _rollButton->get<engine::Rect>());
    EasterEggOperation().ToggleSkipAnimation(false);
    _shouldTut = EasterEggOperation().ShouldClaimStartRewards();

    Listen<UpdateEasterEggRollTypeMessage>(EasterEggScope{}, [this] { UpdateRollState(); });
    Listen<UpdateEasterEggClaimSetStateMessage>(EasterEggScope{}, [this] { UpdateSetState(); });
    // If the sheet closes in the middle of a walk the lock is still held, so it is given back
    // here.
    WhenClosed([this] {
        if (_lock) Get<AudioManager>().StopLoopSfx();
        _lock.reset();
    });
    _coin.Show(_coinIcon, ResourceInfo::Icon(EasterEggOperation().PlayGameMoneyType()), Life());
    InitCharacterPosition();
    UpdateRollState();
    UpdateSetState();
    co_return;
}

void EasterEggGameplaySheet::Collect() { _slotControls = object().findAllBelow<EasterEggSlotItemControl>(true); }

// Brings the board to rest: slots in order, character on its saved slot, effects hidden and
// buttons enabled.
void EasterEggGameplaySheet::InitCharacterPosition() {
    // `GetSlotItemControl` finds a slot by its place in this list, so the sort must come before
    // the first lookup below.
    std::ranges::sort(_slotControls, {}, [](const auto& slot) { return slot->Id(); });
    for (const auto& slot : _slotControls) slot->Initialize(EasterEggOperation().Row().GetSlot(slot->Id()), Life());
    // A local position is copied as it is, which fits only while the character and the slots share
    // one parent space. The jumps rely on the same thing.
    _easterEggCharacter->object().setLocalPosition(
        GetSlotItemControl(EasterEggOperation().CurrentCharSlotId()).object().localPosition());
    for (const Ref<Object>& shown :
         {_mainCharReceiveRewardVFXGameObject, _dicePresentingGameObject, _blackMaskGameObject})
        shown->setActive(false);
    _hiddenReel->object().setActive(false);
    SetBusy(false);
}

// Ids count from 1 without gaps, so slot 7 is at index 6. An id outside the board makes `at`
// throw.
EasterEggSlotItemControl& EasterEggGameplaySheet::GetSlotItemControl(int slotId) const {
    return *_slotControls.at(slotId - 1);
}

// `rollTypeId` also serves as a place counted from 1: type 2 shows the second object of both dice
// lists and hides the rest.
void EasterEggGameplaySheet::UpdateRollState() {
    _priceRollText->setText(std::to_string(ChosenRoll().costCoin));
    ShowOnlyNumber(_diceGameObjects, ChosenRoll().rollTypeId);
    ShowOnlyNumber(_presentingDiceGameObjects, ChosenRoll().rollTypeId);
}

// With 4 sets unlocked this reads "4/6", the 4 coloured as lacking until the count reaches 6.
void EasterEggGameplaySheet::UpdateSetState() {
    _currentSetText->setText(CountToGoal(EasterEggOperation().NumberSetUnlocked(), 6));
}

// The presence of `_lock` is itself the busy flag that `OnRoll` and `JumpPresenting` test, so lock
// and buttons must change together here.
void EasterEggGameplaySheet::SetBusy(bool isBusy) {
    _lock.reset();
    if (isBusy) _lock.emplace(object());
    for (const auto& button : {_chooseDiceButton, _rollButton, _setButton}) button->SetInteractable(!isBusy);
}

void EasterEggGameplaySheet::OnRoll() {
    const EasterEggRollConfigItem& roll = ChosenRoll();
    // The lock is tested before the payment, so a roll refused because a walk is under way costs
    // nothing.
    if (_lock || !TryPayCoins(roll.costCoin, ResourceSpendSourceType::EasterEggRoll, std::to_string(roll.rollTypeId)))
        return;
    // The first paid roll of the tutorial is fixed at 6 steps. The flag is used up only after the
    // payment succeeded, so a failed attempt keeps it. Otherwise the upper bound is passed as one
    // more than `maxRoll`: a roll from 1 to 6 calls `range(1, 7)`.
    const int steps = std::exchange(_shouldTut, false) ? 6 : engine::Random::range(roll.minRoll, roll.maxRoll + 1);
    // `BeginWalk` runs before the coroutine is started, so the lock and the prize are in place
    // before anything can suspend.
    run(PresentRoll(BeginWalk(steps, false)));
}

Task<> EasterEggGameplaySheet::JumpPresenting(int currentStep, bool ignoreHidden) {
    // `ignoreHidden` also serves as `isQuick`, so a walk without hidden rewards takes the shortest
    // jumps when animations are skipped.
    return _lock ? Task<>() : PresentWalk(BeginWalk(currentStep, ignoreHidden), ignoreHidden);
}

Ref<EasterEggWalk> EasterEggGameplaySheet::BeginWalk(int steps, bool ignoreHidden) {
    const auto walk = make<EasterEggWalk>(steps, ignoreHidden);
    // The callback holds its own reference, so the walk can still be settled after the coroutine
    // that shows it is gone.
    _prize.Hold([walk] { walk->Settle(); });
    SetBusy(true);
    return walk;
}

Task<> EasterEggGameplaySheet::PresentRoll(Ref<EasterEggWalk> walk) {
    co_await StopOnClose();
    // Without the die the player would not see the number, so a toast tells it.
    if (EasterEggOperation().IsSkipAnimation())
        ShowToast(formatText(Words("roll_with_number"), walk->Steps()), ToastType::Success);
    else
        co_await ReviewDiceAsync(walk->Steps());
    co_await PresentWalk(walk, false);
}

/// Throws the die, shows its number and waits for a tap.
Task<> EasterEggGameplaySheet::ReviewDiceAsync(int number) {
    co_await StopOnClose();
    // Neither the die nor the skip button can be used during the throw; both come back once the
    // number can be read.
    _clickOpenDiceButton->interactable = false;
    _skipAnimation->object().setActive(false);
    _revealDiceVFXGameObject->setActive(false);
    _presentingDiceContainer->setActive(false);
    _blackMaskGameObject->setActive(true);
    _dicePresentingGameObject->setActive(true);
    ShowAgain(_diceThrow->object());
    PlaySfx(SoundIds::INVESTOR_APPEAR);
    co_await engine::delay(_diceThrow->duration, Life());

    _diceThrow->object().setActive(false);
    _currentDiceValueText->setText(std::to_string(number));
    _revealDiceVFXGameObject->setActive(true);
    co_await engine::delay(0.1f, Life());
    PlaySfx(SoundIds::SOUND_UNLOCK_UPGRADE);
    _presentingDiceContainer->setActive(true);
    co_await engine::delay(0.2f, Life());

    // The flag may still be set from an earlier tap, as the hidden reward uses it too. Left set,
    // it would end the wait below at once.
    _isTapped = false;
    _clickOpenDiceButton->interactable = true;
    _skipAnimation->object().setActive(true);
    co_await engine::waitUntil([this] { return _isTapped; }, Life());
    _dicePresentingGameObject->setActive(false);
    _blackMaskGameObject->setActive(false);
}

Task<> EasterEggGameplaySheet::PresentWalk(Ref<EasterEggWalk> walk, bool isQuick) {
    co_await StopOnClose();
    // A jump takes 0.35 seconds by default. With animations skipped it takes 0.1, or 0.0025 for a
    // quick walk; `isQuick` alone changes nothing.
    float seconds = 0.35f, height = 120;
    if (EasterEggOperation().IsSkipAnimation()) {
        seconds = isQuick ? 0.0025f : 0.1f;
        height = 400;
    }
    engine::vec3 from = GetSlotItemControl(walk->StartSlotId()).object().localPosition();
    for (int step = 0; step < walk->Steps(); ++step) {
        const engine::vec3 to = GetSlotItemControl(walk->SlotAt(step).slotId).object().localPosition();
        // The exchange passes the old start and moves `from` on to this slot, so the next jump
        // starts where this one ended.
        co_await _easterEggCharacter->Jump(std::exchange(from, to), to, height, seconds, Life());
        ShowLanding(*walk, step);
    }
    const bool isHidden = walk->Hidden().has_value();
    // Without a hidden reward the walk is over, so the board is free before the message goes out.
    // With one, the lock stays until `PresentHiddenReward` has had its tap.
    if (!isHidden) {
        _prize.Settle();
        SetBusy(false);
    }
    WorldMessenger::Publish(EasterEggScope{}, FinishEasterEggJumpMessage{});
    if (isHidden) co_await PresentHiddenReward(walk);
}

// Lands the walk on this step and shows what it granted. A landing that grants nothing gets only
// the highlight and its sound.
void EasterEggGameplaySheet::ShowLanding(EasterEggWalk& walk, int step) {
    const ResourceRows granted = walk.Land(step);
    EasterEggSlotItemControl& slot = GetSlotItemControl(walk.SlotAt(step).slotId);
    slot.Highlight();
    PlaySfx(SoundIds::UNBOX);
    if (granted.empty()) return;
    // All slots are redrawn, not just the one landed on.
    for (const auto& each : _slotControls) each->UpdateUI();
    ShowAgain(*_mainCharReceiveRewardVFXGameObject);
    DataUtils::DisplayRewards(granted, slot.object().position());
    if (walk.SlotAt(step).slotType == EasterEggSlotType::Empty) PlaySfx(SoundIds::REWARD_CLAIM);
}

// Expects a walk that has a hidden reward, which `PresentWalk` checks. The winner is already fixed
// in the walk; the reel only spins to its id.
Task<> EasterEggGameplaySheet::PresentHiddenReward(Ref<EasterEggWalk> walk) {
    co_await StopOnClose();
    ShowAgain(*_mainCharReceiveRewardVFXGameObject);
    PlaySfx(SoundIds::OPEN_GACHA_BOX);
    _claimHiddenRewardButton->SetInteractable(false);
    _blackMaskGameObject->setActive(true);
    co_await _hiddenReel->Spin(EasterEggOperation().Row().hiddenRewards, walk->Hidden()->hiddenRewardId, Life());
    co_await engine::delay(0.3f, Life());

    _isTapped = false;
    _claimHiddenRewardButton->SetInteractable(true);
    co_await engine::waitUntil([this] { return _isTapped; }, Life());
    _prize.Settle();
    SetBusy(false);
    // The winner's position is read while the reel is still showing, before it is hidden below.
    DataUtils::DisplayRewards(walk->ClaimHidden(), _hiddenReel->WinnerPosition());
    PlaySfx(SoundIds::REWARD_CLAIM);
    _hiddenReel->object().setActive(false);
    _blackMaskGameObject->setActive(false);
}

}  // namespace Runtime
