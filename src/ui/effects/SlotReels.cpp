/*
 * Turns a row of symbol strips and brings each to rest on a chosen symbol. Roll picks an index for
 * each reel and hands the list to RollTo, which sets the reels spinning, waits and then stops
 * them, later ones taking longer. A reel's picture follows from _position: onUpdate lowers it
 * while _speed isn't zero, and Place turns it into places, sizes and blur.
 */
#include "ui/effects/SlotReels.h"

#include <algorithm>
#include <cmath>

#include "core/Get.h"
#include "core/audio/AudioManager.h"
#include "core/ids/SoundIds.h"
#include "engine/frame/FrameLoop.h"
#include "engine/graphics/Effects.h"
#include "engine/number/Random.h"
#include "engine/reflect/FieldLists.h"
#include "engine/task/Scheduler.h"
#include "engine/tween/Tween.h"

namespace Runtime {

COMPONENT(SlotMachine_Collumn);
COMPONENT(SlotReels);

void SlotMachine_Collumn::describe(engine::Fields<SlotMachine_Collumn>& f) {
    FIELD_LIST(SlotMachine_Collumn, slotItems, slotItemTypes, _symbolHeight, spinSpeed, middleSpeed, stopSpeed, offset,
               easeCurve)
}

void SlotMachine_Collumn::Spin() { _speed = spinSpeed; }

void SlotMachine_Collumn::Halt() {
    _speed = 0;
    _position = std::round(_position);
    Place();
}

void SlotMachine_Collumn::onUpdate() {
    if (_speed == 0) return;
    // Less than a symbol a frame, or it would seem to stand still and could jump its target.
    const float step = std::min(_speed * engine::frameTime().delta / _symbolHeight, 0.9f);
    // Falling positions move the strip down. fmod keeps the sign, so with five symbols 0.3 less a
    // step of 0.5 gives -0.2, not 4.8; HeightOf and ShownKind both cope with negatives.
    _position = std::fmod(_position - step, float(slotItems.size()));
    Place();
}

float SlotMachine_Collumn::HeightOf(int index) const {
    // The shortest way round the ring, which makes the strip endless: at position -0.2 of five
    // symbols, index 4 is at remainder(-4.2, 5) = 0.8, about to come down.
    return std::remainder(_position - float(index), float(slotItems.size()));
}

void SlotMachine_Collumn::Place() {
    for (int index = 0; index < std::ssize(slotItems); ++index) {
        engine::Object& symbol = *slotItems[size_t(index)];
        const float height = HeightOf(index), away = std::min(std::abs(height), 1.f);
        symbol.setLocalPosition({away * offset, height * _symbolHeight, 0});
        symbol.setLocalScale(std::lerp(1.f, MIN_SCALE, away));
        if (const auto blur = symbol.get<engine::Blur>()) blur->setStrength(away * MAX_BLUR);
    }
}

int SlotMachine_Collumn::ShownKind() const {
    const int count = int(slotItems.size());
    // The second modulo lifts negatives: with five symbols, -1 becomes 4 and -5 becomes 0.
    return KindAt((int(std::lround(_position)) % count + count) % count);
}

int SlotMachine_Collumn::GetRandomTargetIndex(const std::vector<int32_t>& kinds, bool isAmong) const {
    std::vector<int> candidates;
    for (int index = 0; index < std::ssize(slotItemTypes); ++index)
        if ((std::ranges::count(kinds, KindAt(index)) > 0) == isAmong) candidates.push_back(index);
    return candidates.empty() ? -1 : candidates[size_t(engine::Random::range(0, int(candidates.size())))];
}

engine::Task<> SlotMachine_Collumn::Stop(int targetIndex, int reelIndex, engine::Token token) {
    const float seconds = 0.5f + 0.5f * float(reelIndex);
    for (float time = 0; time < seconds; time += engine::frameTime().delta) {
        _speed = std::lerp(middleSpeed, stopSpeed, easeCurve.evaluate(time / seconds));
        co_await engine::nextFrame(token);
    }
    while (std::abs(HeightOf(targetIndex) - 1) > 0.5f) co_await engine::nextFrame(token);
    // The wait above ends with the target 0.5 to 1.5 symbols above the line. That window is one
    // symbol wide and a step is at most 0.9, so it can't be jumped. With the speed at zero,
    // onUpdate leaves _position to the tween.
    _speed = 0;
    Get<AudioManager>().StopLoopSfx();
    const auto place = [](SlotMachine_Collumn& reel, float position) {
        reel._position = position;
        reel.Place();
    };
    // A target at height 1.2 lowers the position by 1.2, which brings it to height 0. OutBack runs
    // a little past and returns.
    const engine::Tween settle =
        engine::tween(this, &SlotMachine_Collumn::_position, place, _position - HeightOf(targetIndex), seconds)
            .easing(engine::Easing::OutBack)
            .token(token);
    co_await settle;
    run(Get<AudioManager>().PlaySfx(SoundIds::UNBOX, AudioEnvironmentType::None, 1.2f));
}

engine::Task<> SlotReels::Roll(int kind, int matches, engine::Token token) {
    const int count = int(slotReels.size());
    // With three reels and two matches, one reel drawn by chance gets another kind. When all
    // match, -1 equals no index and none differs.
    const int oddReel = matches < count ? engine::Random::range(0, count) : -1;
    std::vector<int> targets;
    std::vector<int32_t> shown;
    for (int i = 0; i < count; ++i) {
        const SlotMachine_Collumn& reel = *slotReels[size_t(i)];
        const int target =
            matches < 2 ? reel.GetRandomTargetIndex(shown, false) : reel.GetRandomTargetIndex({kind}, i != oddReel);
        targets.push_back(std::max(target, 0));
        shown.push_back(reel.KindAt(targets.back()));
    }
    return RollTo(targets, token);
}

// The list is taken by value, as the coroutine still reads it after the delay. at() throws if it
// is shorter than the row.
engine::Task<> SlotReels::RollTo(std::vector<int> symbolIndexes, engine::Token token) {
    Get<AudioManager>().PlayLoopSfx(SoundIds::ROLLING);
    for (const auto& reel : slotReels) reel->Spin();
    co_await engine::delay(0.7f, token);
    std::vector<engine::Task<>> stops;
    for (size_t i = 0; i < slotReels.size(); ++i)
        stops.push_back(slotReels[i]->Stop(symbolIndexes.at(i), int(i), token));
    co_await engine::whenAll(std::move(stops));
}

void SlotReels::Halt() {
    Get<AudioManager>().StopLoopSfx();
    for (const auto& reel : slotReels) reel->Halt();
}

}  // namespace Runtime
