/*
 * Moves the parts of the dice board: slots that show their kind and whether they were visited, a
 * figure that jumps between them, and a reel of hidden rewards. A slot needs Initialize before
 * UpdateUI, which reads the stored row and asks the event operation for progress. The reel's Spin
 * is given its winner beforehand: it loads the cells, races the strip for a fixed time, then slows
 * down until the strip reports that the winner is in place.
 */
#include "events/mini_events/easter_egg/EasterEggBoard.h"
#include "engine/reflect/FieldLists.h"
#include "ui/common/resources/ResourceInfo.h"

#include "app/ui/Window.h"
#include "core/audio/AudioManager.h"
#include "data/operations/events/EasterEggWalk.h"
#include "data/operations/events/MiniGameEventOperations.h"
#include "engine/frame/FrameLoop.h"
#include "engine/graphics/Effects.h"
#include "engine/tween/Tween.h"
#include "engine/tween/TweenAnimation.h"
#include "events/mini_events/games/GameParts.h"
#include "ui/common/Showing.h"
#include "ui/common/resources/ResourceItemControl.h"

namespace Runtime {

void EasterEggSlotItemControl::describe(engine::Fields<EasterEggSlotItemControl>& f) {
    FIELD_LIST(EasterEggSlotItemControl, id, _setSprites, _looks, highLightGameObject, _lockGameObject, _visual,
               _valueText, _currentValueText, _setIcon, _coinIcon, _stars);
}
COMPONENT(EasterEggSlotItemControl);

void EasterEggCharacter::describe(engine::Fields<EasterEggCharacter>& f) {
    FIELD_LIST(EasterEggCharacter, _jumpingAnimation, _landingAnimation);
}
COMPONENT(EasterEggCharacter);

void EasterEggHiddenReel::describe(engine::Fields<EasterEggHiddenReel>& f) {
    FIELD_LIST(EasterEggHiddenReel, _hiddenRewardContainer, _hiddenActiveRewardGameObject, _confetiRewardGameObject,
               _rollingAnimationCurve, _itemHeight);
}
COMPONENT(EasterEggHiddenReel);

void EasterEggSlotItemControl::Initialize(const EasterEggSlotConfigItem& row, engine::Token token) {
    // Stored first, because UpdateUI at the end reads the slot's value from it.
    configItem = row;
    // ShowOnlyNumber counts from 1 and the enum from 0, so the first kind picks number 1.
    ShowOnlyNumber(_looks, int(row.slotType) + 1);
    highLightGameObject->setActive(false);
    _valueText->setText(formatText("+{0}", row.slotValue));
    _currentValueText->setText(std::to_string(row.slotValue));
    if (row.slotType == EasterEggSlotType::Set)
        _set.Show(_setIcon, _setSprites + std::to_string(row.slotValue - 1), token);
    if (row.slotType == EasterEggSlotType::Empty)
        _coin.Show(_coinIcon, ResourceInfo::Icon(EasterEggOperation().PlayGameMoneyType()), token);
    UpdateUI();
}

void EasterEggSlotItemControl::UpdateUI() {
    const bool isVisited = EasterEggOperation().IsJumpedToSlot(id);
    _visual->setActive(!isVisited);
    _lockGameObject->setActive(!isVisited);
    // The set icon must carry a ColourAdjust, which stays on until the slot has been visited.
    _setIcon->get<engine::ColourAdjust>()->setEnabled(!isVisited);
    _stars->Show(isVisited ? EasterEggOperation().NumberUnlockedOfSet(configItem.slotValue) : 0);
}

void EasterEggSlotItemControl::Highlight() { ShowAgain(*highLightGameObject); }

Task<> EasterEggCharacter::Jump(engine::vec3 from, engine::vec3 to, float height, float seconds, engine::Token token) {
    co_await engine::StopWith(token);
    _jumpingAnimation->restart();
    const auto show = [=, this](float t) {
        // A quadratic curve whose control point hangs above the target, so the figure rises early
        // and comes down steeply. From (0, 0) to (100, 0) with a height of 80, halfway through the
        // time it is at (75, 40): on level ground the arc peaks at half the height.
        const engine::vec3 above = to + engine::vec3(0, height, 0);
        object().setLocalPosition((1 - t) * (1 - t) * from + 2 * (1 - t) * t * above + t * t * to);
    };
    // Tweens the curve's parameter from 0 to 1. Linear easing is enough, as the curve itself slows
    // the figure towards the target.
    co_await engine::tween([] { return 0.f; }, show, 1.f, seconds).easing(engine::Easing::Linear).token(token);
    _landingAnimation->restart();
}

Task<> EasterEggHiddenReel::Spin(std::vector<EasterEggHiddenConfigItem> rows, int winnerId, engine::Token token) {
    co_await engine::StopWith(token);
    constexpr float RACING_TIME = 4, SLOWING_TIME = 3, TOP_SPEED = 4000, MIDDLE_SPEED = 800, FINAL_SPEED = 250;
    // The winner's index in `rows` serves as its index on the strip, so the cells must keep that
    // order. The id has to be among the rows; otherwise the index would lie one past the end.
    const size_t winner = std::ranges::find(rows, winnerId, &EasterEggHiddenConfigItem::hiddenRewardId) - rows.begin();
    _hiddenActiveRewardGameObject->setActive(false);
    _confetiRewardGameObject->setActive(false);
    object().setActive(true);
    co_await LoadHiddenRewardsAsync(rows, token);

    Get<AudioManager>().PlayLoopSfx(SoundIds::ROLLING);
    for (float time = 0;;) {
        co_await engine::nextFrame(token);
        const float delta = engine::frameTime().delta;
        time += delta;
        if (time < RACING_TIME) {
            // Speeds are per second and scaled by the frame's time. If the curve gives 0.5 at 2 of
            // the 4 seconds, the speed is 2400, and a frame of 0.02 seconds moves the strip by 48.
            _strip.Move(SpeedBetween(TOP_SPEED, MIDDLE_SPEED, time / RACING_TIME) * delta);
            continue;
        }
        const float speed = SpeedBetween(MIDDLE_SPEED, FINAL_SPEED, (time - RACING_TIME) / SLOWING_TIME);
        // The strip ends the loop, not the clock: SLOWING_TIME just shapes the braking, and the
        // reel runs on past it if the winner is still on its way.
        if (_strip.MoveUpTo(winner, speed * delta)) break;
    }
    Get<AudioManager>().StopLoopSfx();

    _hiddenActiveRewardGameObject->setActive(true);
    _confetiRewardGameObject->setActive(true);
    PlaySfx(SoundIds::WIN);
    PlaySfx(SoundIds::UPGRADE_STAR_MACHINE);
}

// Taken from the marker that lights up at the end of a spin, not from the winning cell.
engine::vec3 EasterEggHiddenReel::WinnerPosition() const { return _hiddenActiveRewardGameObject->position(); }

Task<> EasterEggHiddenReel::LoadHiddenRewardsAsync(std::vector<EasterEggHiddenConfigItem> rows, engine::Token token) {
    co_await engine::StopWith(token);
    ResourceRows rewards;
    for (const EasterEggHiddenConfigItem& row : rows) rewards.push_back(row.reward);
    const Ref<engine::Rect> view = _hiddenRewardContainer->get<engine::Rect>();
    view->setHidden(true);  // until the cells have their places
    co_await ResourceItemControl::ShowAll(_hiddenRewardContainer, rewards, ControlIds::EASTER_EGG_HIDDEN_REWARD_ITEM);

    std::vector<Ref<engine::Rect>> cells;
    for (const Ref<ResourceItemControl>& cell : view->object().findAllBelow<ResourceItemControl>()) {
        cells.push_back(cell->get<engine::Rect>());
        // Anchors the cells to the middle of the view's left edge, so that their positions all
        // count from the same point whatever the view's width.
        cells.back()->setAnchors({0, 0.5f}, {0, 0.5f});
    }
    _strip.Reset(cells, engine::Axis::Horizontal, _itemHeight, view->width());
    view->setHidden(false);
}

float EasterEggHiddenReel::SpeedBetween(float from, float to, float share) const {
    // The clamp keeps a curve that overshoots from leaving the range between the two speeds. The
    // share itself may exceed 1 late in the braking.
    return std::lerp(from, to, std::clamp(_rollingAnimationCurve.evaluate(share), 0.f, 1.f));
}

}  // namespace Runtime
