/*
 * Deals a spin, plays its reels and then shows and pays the lines it made. The result is fixed in
 * a `SlotMachineSpin` before anything moves, and `_prize` holds a callback that settles it.
 * `StartScrollingPresentAsync` leads the sequence and hands a win to
 * `PresentingClaimRewardsAsync`, which settles it and resets the cabinet through `InitScrolling`.
 * The light loops run beside this and stop when `_isScrolling` or `_isPresentingReceiveRewards`
 * turns false, so each flag must be set before its loop starts.
 */
#include "events/mini_events/slot_machine/SlotMachineGameplaySheet.h"

#include "app/ui/Window.h"
#include "core/audio/AudioManager.h"
#include "core/messages/EventMessages.h"
#include "data/operations/events/MiniGameEventOperations.h"
#include "engine/frame/FrameLoop.h"
#include "engine/reflect/FieldLists.h"
#include "engine/tween/ObjectTweens.h"
#include "events/mini_events/games/GameParts.h"
#include "events/mini_events/slot_machine/SlotMachineReel.h"
#include "tutorial/TutorialManager.h"
#include "ui/common/Showing.h"
#include "ui/common/resources/ResourceInfo.h"

namespace Runtime {

/// A bulb of the cabinet; it flashes in one of two colours.
struct SlotMachineLightItemControl : engine::Component {
    Ref<Object> _mathTwoGameObjectLight, _matchThreeGameObjectLight;

    // Leaves the other colour as it is; only `TurnOff` hides both.
    void TurnOn(bool matchThree) { ShowAgain(*(matchThree ? _matchThreeGameObjectLight : _mathTwoGameObjectLight)); }
    void TurnOff() {
        _mathTwoGameObjectLight->setActive(false);
        _matchThreeGameObjectLight->setActive(false);
    }

    FIELDS(SlotMachineLightItemControl, _mathTwoGameObjectLight, _matchThreeGameObjectLight)
};
COMPONENT(SlotMachineLightItemControl);

/// Frames a dish that is part of a line.
struct SlotMachinePresentItemControl : engine::Component {
    Ref<Image> _frame;
    engine::Colour _matchTwoColor, _matchThreeColor;

    void SetUpVisual(int dish, bool matchThree) {
        // Needs a `SlotMachineDishControl` on the same object.
        get<SlotMachineDishControl>()->Show(dish);
        _frame->setColour(matchThree ? _matchThreeColor : _matchTwoColor);
        object().setActive(true);
    }

    FIELDS(SlotMachinePresentItemControl, _frame, _matchTwoColor, _matchThreeColor)
};
COMPONENT(SlotMachinePresentItemControl);

void SlotMachineGameplaySheet::describe(engine::Fields<SlotMachineGameplaySheet>& f) {
    f.base<MiniEventGameSheet>();
    FIELD_LIST(SlotMachineGameplaySheet, _setButton, _rollButton, _coinIcon, _isTut, _scrolls, _presentItems,
               _lightItems, _lineRendererMatchTwoGameObjects, _lineRendererMatchThreeGameObjects, _blackMaskGameObject,
               _winPanel, _claimBlackMaskButton, _gemText);
}
COMPONENT(SlotMachineGameplaySheet);

SlotMachineGameplaySheet::SlotMachineGameplaySheet()
    : MiniEventGameSheet(EventId::SlotMachine, TutorialId::PLAY_SLOT_MACHINE,
                         TutorialKey::SLOT_MACHINE_REWARD_MILESTONE) {}

Task<> SlotMachineGameplaySheet::BaseInitializeAfterInit() {
    Get<TutorialManager>().DefineButton(TutorialKey::SLOT_MACHINE_SPIN, _rollButton->get<engine::Rect>());
    _rollButton->SetClickListener([this] { OnStartRoll(); });
    _setButton->SetClickListener(
        [] { OpenModal(ModalIds::GetSlotMachineSetRewards(SlotMachineOperation().VisualId())); });
    // The tap only clears the flag. That ends both the wait in `StartScrollingPresentAsync` and
    // the flashing of the lights.
    UIExtensions::SetClickListener(_claimBlackMaskButton, [this] { _isPresentingReceiveRewards = false; });
    Listen<UpdateSlotMachineClaimSetStateMessage>(SlotMachineScope{}, [this] {
        for (const auto& reel : _scrolls) reel->UpdateVisual();
    });
    // Closing can interrupt a spin at any point, so the rolling sound, the tutorial flag and the
    // lock are cleared here.
    WhenClosed([this] {
        if (_isScrolling) Get<AudioManager>().StopLoopSfx();
        _isShouldPresentTut = false;
        _lock.reset();
    });
    _coin.Show(_coinIcon, ResourceInfo::Icon(SlotMachineOperation().PlayGameMoneyType()), Life());
    InitScrolling();
    co_return;
}

void SlotMachineGameplaySheet::ClaimStartReward() {
    // Asked before the base class claims, while the start rewards are still due. `Deal` uses the
    // flag up later.
    if (SlotMachineOperation().ShouldClaimStartRewards()) _isShouldPresentTut = true;
    MiniEventGameSheet::ClaimStartReward();
}

// Puts the cabinet back to rest, both when the sheet opens and after a win is collected. Clearing
// the two flags also ends any light loop still running.
void SlotMachineGameplaySheet::InitScrolling() {
    _isScrolling = _isPresentingReceiveRewards = false;
    for (const auto& reel : _scrolls) reel->InitBackScroll();
    for (const auto& light : _lightItems) light->TurnOff();
    for (const auto& line : _lineRendererMatchTwoGameObjects) line->setActive(false);
    for (const auto& line : _lineRendererMatchThreeGameObjects) line->setActive(false);
    for (const auto& cell : _presentItems) cell->object().setActive(false);
    _blackMaskGameObject->setActive(false);
    _winPanel->setActive(false);
    SetBusy(false);
}

// `_lock` doubles as the busy flag that the start of a spin tests, so it must change together with
// the buttons.
void SlotMachineGameplaySheet::SetBusy(bool isBusy) {
    _lock.reset();
    if (isBusy) _lock.emplace(object());
    for (const auto& button : {_setButton, _rollButton}) button->SetInteractable(!isBusy);
}

void SlotMachineGameplaySheet::OnStartRoll() {
    // The lock comes first in the test, so a click during a spin costs nothing. A spin costs 1.
    if (_lock || !TryPayCoins(1, ResourceSpendSourceType::SlotMachineRoll)) return;
    Get<SaveLoadManager>().Save();
    run(StartScrollingPresentAsync(false));
}

Task<> SlotMachineGameplaySheet::StartScrollingPresentAsync(bool forTest) {
    co_await StopOnClose();
    // `OnStartRoll` has tested this already, but the method is public and can be called without
    // it.
    if (_lock) co_return;
    const Ref<SlotMachineSpin> spin = Deal(forTest);
    // The callback keeps the spin alive and can settle it even if the presentation never reaches
    // its end. Spin and debt are both noted before the first reel turns.
    _prize.Hold([spin] { spin->Settle(); });
    spin->NoteAsOwed();
    SetBusy(true);
    co_await RunReels(spin, forTest);
    // No line means nothing to collect, so the sheet is free again without a tap.
    if (spin->lines.empty()) {
        _prize.Settle();
        co_return SetBusy(false);
    }

    _isPresentingReceiveRewards = true;
    // Taps are refused until the counter has finished, so the win can't be closed before its full
    // amount is shown.
    _claimBlackMaskButton->interactable = false;
    co_await engine::delay(0.1f, Life());
    for (const SlotLine& line : spin->lines) ShowLine(line);
    _blackMaskGameObject->setActive(true);
    if (!forTest) {
        PlaySfx(SoundIds::WIN);
        // The last line picks the colour of the lights for the whole win.
        run(PresentLightingRewardsAsync(spin->lines.back().IsThree()));
        _winPanel->setActive(true);
        co_await TweeningGemText(spin->payout.resourceNumber);
        _claimBlackMaskButton->interactable = true;
        co_await engine::waitUntil([this] { return !_isPresentingReceiveRewards; }, Life());
    }
    // A test spin comes here straight after its lines are shown, without panel, counter or tap.
    run(PresentingClaimRewardsAsync(spin, forTest));
}

Ref<SlotMachineSpin> SlotMachineGameplaySheet::Deal(bool forTest) {
    // `_isShouldPresentTut` is good for one spin, whereas `_isTut` gives the tutorial dishes to
    // each spin that isn't a test.
    const bool isTut = (std::exchange(_isShouldPresentTut, false) || _isTut) && !forTest;
    std::array<SlotDishes, 3> reels;
    for (size_t i = 0; i < reels.size(); ++i)
        reels[i] = isTut ? _scrolls[i]->TutorialDishes() : SlotMachineSpin::Shuffled();
    return make<SlotMachineSpin>(reels);
}

Task<> SlotMachineGameplaySheet::RunReels(Ref<SlotMachineSpin> spin, bool forTest) {
    co_await StopOnClose();
    // Set before the lights start, as their loop would otherwise end at once. The close handler
    // also reads it to know whether the rolling sound must be stopped.
    _isScrolling = true;
    if (!forTest) {
        Get<AudioManager>().PlayLoopSfx(SoundIds::ROLLING);
        run(PresentLightingScrollingAsync());
    }
    std::vector<Task<>> reels;
    for (size_t i = 0; i < spin->reels.size(); ++i)
        reels.push_back(_scrolls[i]->StartScrolling(spin->reels[i], forTest, Life()));
    // The reels turn side by side, so sound and lights go on until the last one has stopped.
    co_await engine::whenAll(std::move(reels));
    if (!forTest) Get<AudioManager>().StopLoopSfx();
    _isScrolling = false;
}

void SlotMachineGameplaySheet::ShowLine(const SlotLine& line) {
    (line.IsThree() ? _lineRendererMatchThreeGameObjects[line.index] : _lineRendererMatchTwoGameObjects[line.index])
        ->setActive(true);
    for (size_t place = 0; place < line.places.size(); ++place)
        ResultCell(line, place).SetUpVisual(line.dish, line.IsThree());
}

SlotMachinePresentItemControl& SlotMachineGameplaySheet::ResultCell(const SlotLine& line, size_t place) const {
    // The cells lie three to a reel: reel 2, row 1 is at 2 * 3 + 1 = 7.
    return *_presentItems[line.places[place].reel * 3 + line.places[place].row];
}

Task<> SlotMachineGameplaySheet::TweeningGemText(int64_t resourceNumber) {
    co_await StopOnClose();
    constexpr int64_t SMALL = 10, GREAT = 200;
    // Larger wins count longer: 9 takes 0.25 seconds, 10 to 199 take 0.5, and 200 or more take
    // 0.75.
    const float seconds = resourceNumber < SMALL ? 0.25f : resourceNumber < GREAT ? 0.5f : 0.75f;
    const Ref<Object> counter = &_gemText->object();
    // Starts out true below 200, so small wins never swell. It is shared through a pointer so that
    // copies of `show` agree on whether the swelling has begun.
    const auto hasPopped = std::make_shared<bool>(resourceNumber < GREAT);
    const auto show = [=, this](int64_t value) {
        _gemText->setText(std::to_string(value));
        // The swelling starts once, past the halfway point: for 300, at the first value above 150.
        // The scale goes back to 1 after the count.
        if (value > resourceNumber / 2 && !std::exchange(*hasPopped, true)) engine::tweenScale(counter, 1.25f, 0.25f);
    };
    show(0);
    co_await engine::tween([] { return int64_t(0); }, show, resourceNumber, seconds).token(Life());
    engine::tweenScale(counter, 1, 0.25f);
}

Task<> SlotMachineGameplaySheet::PresentingClaimRewardsAsync(Ref<SlotMachineSpin> spin, bool forTest) {
    co_await StopOnClose();
    _prize.Settle();
    PlaySfx(SoundIds::REWARD_CLAIM);
    // The total flies from the counter, then each line's reward from one of its cells.
    // `lineRewards` runs parallel to `lines`.
    FlyReward(spin->payout, _gemText->object().position());
    for (size_t i = 0; i < spin->lines.size(); ++i) {
        const SlotLine& line = spin->lines[i];
        // A line of three pays from its middle cell, a line of two from its first.
        FlyReward(spin->lineRewards[i], ResultCell(line, line.IsThree() ? 1 : 0).object().position());
    }
    // Comes after the positions have been read, as it hides the cells. It also frees the buttons,
    // so a new spin may begin while the messages below are still going out; `spin` keeps its own
    // lines until then.
    InitScrolling();
    WorldMessenger::Publish(SlotMachineScope{}, FinishSlotMachineClaimRewardAfterRolling{});

    for (const SlotLine& line : spin->lines) {
        // Only lines of three announce a level up, each half a second after the last, so that they
        // are seen one by one.
        if (forTest || !line.IsThree()) continue;
        co_await engine::delay(0.5f, Life());
        PlaySfx(SoundIds::UPGRADE_STAR_MACHINE);
        WorldMessenger::Publish(SlotMachineScope{}, DisplaySlotMachineLevelUpMessage{line.dish});
    }
}

/// The two colours take turns round the cabinet.
Task<> SlotMachineGameplaySheet::PresentLightingScrollingAsync() {
    co_await Newest();
    for (size_t step = 0; _isScrolling; ++step) {
        // One bulb lights per step, and the colour changes after each full round. With 10 bulbs,
        // step 13 lights bulb 3 in the second round, which has the colour for three. The list
        // holds at least one bulb, so the division is defined.
        _lightItems[step % _lightItems.size()]->TurnOn(step / _lightItems.size() % 2 == 1);
        co_await engine::delay(0.025f, Life());
    }
}

Task<> SlotMachineGameplaySheet::PresentLightingRewardsAsync(bool isMatchThree) {
    co_await Newest();
    while (_isPresentingReceiveRewards) {
        // All bulbs flash together, again every 0.3 seconds, until the win is collected.
        for (const auto& light : _lightItems) light->TurnOn(isMatchThree);
        co_await engine::delay(0.3f, Life());
    }
}

}  // namespace Runtime
