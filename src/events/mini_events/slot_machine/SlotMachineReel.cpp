/*
 * Runs one reel of a slot machine as an endless vertical strip of six dish cells. InitBackScroll
 * lays the dishes out in turn and lets onUpdate drift the strip slowly; StartScrolling ends that
 * idling, puts the dealt result on the cells and moves the strip until it stops at cell 0. Both
 * modes move the same _strip, and _isIdle keeps them apart. InitBackScroll has to come first,
 * because it gives the strip its cells and sizes.
 */
#include "events/mini_events/slot_machine/SlotMachineReel.h"

#include "app/ui/Window.h"
#include "data/operations/events/MiniGameEventOperations.h"
#include "engine/frame/FrameLoop.h"
#include "engine/graphics/Effects.h"
#include "engine/reflect/FieldLists.h"
#include "engine/tween/ObjectTweens.h"
#include "events/mini_events/games/GameParts.h"

namespace Runtime {

void SlotMachineDishControl::describe(engine::Fields<SlotMachineDishControl>& f) {
    FIELD_LIST(SlotMachineDishControl, _sprites, _icon);
    // _stars may be left out, so UpdateVisual checks it before use.
    OPTIONAL_LIST(SlotMachineDishControl, _stars);
}
COMPONENT(SlotMachineDishControl);

void SlotMachineScrollListItemControl::describe(engine::Fields<SlotMachineScrollListItemControl>& f) {
    FIELD_LIST(SlotMachineScrollListItemControl, _delayStartScrolling, _delayInitScrolling, _itemHeight, _startId,
               _tutSetupIds, _items, _viewPort, _content);
}
COMPONENT(SlotMachineScrollListItemControl);

void SlotMachineDishControl::Show(int dish) {
    _dish = dish;
    UpdateVisual();
}

void SlotMachineDishControl::UpdateVisual() {
    // Dishes count from 1 and sprites from 0: dish 6 takes _sprites[5], and a dish of 0 would
    // index before the first.
    _icon->setSprite(_sprites[_dish - 1]);
    if (_stars) _stars->Show(SlotMachineOperation().NumberUnlockedOfSet(_dish));
}

void SlotMachineDishControl::SetBlur(float strength) { _icon->get<engine::Blur>()->setStrength(strength); }

void SlotMachineScrollListItemControl::InitBackScroll() {
    std::vector<Ref<engine::Rect>> cells;
    for (int i = 0; i < 6; ++i) {
        // Rotates the six dishes by _startId: with 4 the cells show 5, 6, 1, 2, 3, 4.
        _items[i]->Show((_startId + i) % 6 + 1);
        cells.push_back(_items[i]->get<engine::Rect>());
    }
    _strip.Reset(cells, engine::Axis::Vertical, _itemHeight, _viewPort->height());
    SetBlur(0);
    _isIdle = true;
    _idleTime = 0;
}

void SlotMachineScrollListItemControl::onUpdate() {
    constexpr float IDLE_SPEED = 150;
    if (!_isIdle) return;
    _idleTime += engine::frameTime().delta;
    if (_idleTime > _delayInitScrolling) _strip.Move(IDLE_SPEED * engine::frameTime().delta);
}

Task<> SlotMachineScrollListItemControl::StartScrolling(SlotDishes dishes, bool forTest, engine::Token token) {
    co_await engine::StopWith(token);
    constexpr float SPEED = 6000, SLOWING_TIME = 2;
    const float fullSpeedTime = forTest ? 0.03f : 1.5f, slowest = forTest ? 5500 : 500;
    // Cleared before the start delay, so that the idle drift doesn't move the strip while the spin
    // waits or runs.
    _isIdle = false;
    if (!forTest) co_await engine::delay(_delayStartScrolling, token);
    for (size_t i = 0; i < dishes.size(); ++i) _items[i]->Show(dishes[i]);
    SetBlur(1);

    for (float time = 0;;) {
        co_await engine::nextFrame(token);
        const float delta = engine::frameTime().delta;
        time += delta;
        // Negative until fullSpeedTime has passed, which keeps the strip at SPEED; later it grows
        // to 1 at most. In a normal spin 1.7 s gives 0.1, so the speed is 6000 - 550 = 5450.
        const float slowed = std::min((time - fullSpeedTime) / SLOWING_TIME, 1.f);
        if (slowed < 0)
            _strip.Move(SPEED * delta);
        else if (_strip.MoveUpTo(0, std::lerp(SPEED, slowest, slowed) * delta))
            break;
    }
    SetBlur(0);
    engine::punchLocalPosition(_content, {0, -36, 0}, 0.2f);
    PlaySfx(SoundIds::SPECIAL_CLICK);
}

SlotDishes SlotMachineScrollListItemControl::TutorialDishes() const {
    SlotDishes dishes;
    std::copy_n(_tutSetupIds.begin(), dishes.size(), dishes.begin());
    return dishes;
}

void SlotMachineScrollListItemControl::UpdateVisual() {
    for (const Ref<SlotMachineDishControl>& cell : _items) cell->UpdateVisual();
}

void SlotMachineScrollListItemControl::SetBlur(float strength) {
    for (const Ref<SlotMachineDishControl>& cell : _items) cell->SetBlur(strength);
}

}  // namespace Runtime
