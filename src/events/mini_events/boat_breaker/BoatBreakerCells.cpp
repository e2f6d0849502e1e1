/*
 * Draws the slots and boats of the digging board, while the sheet that owns them decides what they
 * show. A slot's Dig stores an action and starts the tool's clip; the clip calls TriggerAction at
 * the strike, which uncovers the find and plays the burst, and FinishAnim hides the tool. Show
 * skips all that and sets the look at once. Boats are placed and turned from their list of slots,
 * and remember whether they can be claimed.
 */
#include "events/mini_events/boat_breaker/BoatBreakerCells.h"

#include "app/ui/Window.h"
#include "data/operations/events/MiniGameEventOperations.h"
#include "engine/reflect/FieldLists.h"
#include "engine/templates/Templates.h"
#include "ui/common/Showing.h"

namespace Runtime {

COMPONENT(BoatBreakerSlotAnim);

void BoatBreakerSlotItemControl::describe(engine::Fields<BoatBreakerSlotItemControl>& f) {
    FIELD_LIST(BoatBreakerSlotItemControl, _anim, _questionGameObject, _revealedGameObject, _emptyGameObject, _burst,
               _clickButton);
}
COMPONENT(BoatBreakerSlotItemControl);

void BoatBreakerBoatItemControl::describe(engine::Fields<BoatBreakerBoatItemControl>& f) {
    FIELD_LIST(BoatBreakerBoatItemControl, _boatIndex, _claimButton, _disableEffectGameObject, _activeEffectGameObject,
               _cargo);
}
COMPONENT(BoatBreakerBoatItemControl);

void BoatBreakerSlotAnim::TriggerAction() {
    // The action is cleared before it runs, so a second call from the same clip does nothing.
    if (const auto action = std::exchange(_action, nullptr)) action();
}

void BoatBreakerSlotAnim::FinishAnim() { object().setActive(false); }

void BoatBreakerSlotItemControl::Initialize(std::function<void()> dig) {
    UIExtensions::SetClickListener(_clickButton, std::move(dig));
}

void BoatBreakerSlotItemControl::Show(Look look) {
    _anim->FinishAnim();
    if (_exposeObject) _exposeObject->setActive(false);
    SetLook(look);
}

void BoatBreakerSlotItemControl::Dig(Look found) {
    // Set before the clip starts. A second Dig ahead of the strike replaces the first one's look,
    // which is how a Hit can still become UnderBoat.
    _anim->_action = [this, found] {
        SetLook(found);
        DisplayExpose();
    };
    ShowAgain(_anim->object());
}

void BoatBreakerSlotItemControl::DisplayExpose() {
    if (_exposeObject) return ShowAgain(*_exposeObject);
    _exposeObject = _burst->create();
    engine::scene().add(*_exposeObject, &object());
    _exposeObject->setSiblingIndex(_anim->object().siblingIndex());  // behind the tool
}

void BoatBreakerSlotItemControl::SetLook(Look look) {
    // UnderBoat matches none of the three, so the slot shows nothing and leaves the place to the
    // boat's picture.
    _questionGameObject->setActive(look == Look::Covered);
    _emptyGameObject->setActive(look == Look::Miss);
    _revealedGameObject->setActive(look == Look::Hit);
}

void BoatBreakerBoatItemControl::Initialize(std::function<void()> claim) {
    UIExtensions::SetClickListener(_claimButton, std::move(claim));
}

void BoatBreakerBoatItemControl::UpdateBoat(bool isShow, bool isClaimed) {
    _canClaim = isShow && !isClaimed;
    _claimButton->interactable = !isClaimed;
    _activeEffectGameObject->setActive(!isClaimed);
    _disableEffectGameObject->setActive(isClaimed);
    object().setActive(isShow);
}

void BoatBreakerBoatItemControl::PlaceOver(const engine::List<int32_t>& slots) {
    constexpr int SIDE = PlayerBoatBreakerEventOperation::SIDE;
    const Ref<engine::Rect> rect = get<engine::Rect>();
    // Needs at least one slot. With a SIDE of 8, slot 10 is column 2, row 1, so its centre is
    // (2.5, 1.5) from the top left. Divided by 8, less a half and with y flipped, that is
    // (-0.1875, 0.3125) of the board's size from its middle.
    const engine::vec2 fromTopLeft(float(slots[0] % SIDE) + 0.5f, float(slots[0] / SIDE) + 0.5f);
    rect->setAnchoredPos((fromTopLeft / float(SIDE) - 0.5f) * engine::vec2(1, -1) * rect->parentRect()->size());

    // Slots 10 and 11 lie side by side and need no turn; 10 and 18 lie one below the other, so the
    // boat turns a quarter clockwise.
    const float turn = slots.size() > 1 && slots[1] != slots[0] + 1 ? -90 : 0;
    object().setLocalRotation(engine::fromDegrees({0, 0, turn}));
    for (const Ref<Object>& thing : _cargo) thing->setLocalRotation(engine::fromDegrees({0, 0, -turn}));
    _disableEffectGameObject->setLocalRotation(engine::fromDegrees({0, 0, -turn}));
}

}  // namespace Runtime
