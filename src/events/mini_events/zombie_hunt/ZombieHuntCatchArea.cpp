/*
 * Animates the two stripes under the sliding handle and judges where the handle stopped. Setup
 * restarts the clocks and turns updates on; from then on each frame advances the clocks and
 * applies the effects that the fields switch on: moving, scaling and fading. Judge changes nothing
 * and compares boxes in world space, so it goes by where the stripes lie at that moment.
 */
#include "events/mini_events/zombie_hunt/ZombieHuntCatchArea.h"

#include <algorithm>
#include <cmath>

#include "engine/frame/FrameLoop.h"
#include "engine/number/Random.h"
#include "engine/reflect/FieldLists.h"
#include "engine/scene/Object.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rect.h"

namespace Runtime {

void ZombieHuntAreaContainer::describe(engine::Fields<ZombieHuntAreaContainer>& f) {
    FIELD_LIST(ZombieHuntAreaContainer, _areas, _transform);
}
COMPONENT(ZombieHuntAreaContainer);

void ZombieHuntCatchArea::describe(engine::Fields<ZombieHuntCatchArea>& f) {
    FIELD_LIST(ZombieHuntCatchArea, _container, _backgroundRect, _validRect, _canvasGroup, _effectTime, _isScale,
               _scaleTargetMax, _scaleTargetMin, _isMoving, _movingSpeed, _isFade, _isPingpong, _isRandomPosition,
               _randomPositions);
}
COMPONENT(ZombieHuntCatchArea);

// Two opposite corners describe the whole box only as long as the rect isn't rotated.
CatchBox CatchBox::Of(const engine::Rect& rect) {
    const auto corners = rect.worldCorners();
    return {corners[0], corners[2]};
}

bool CatchBox::Overlaps(const CatchBox& other) const {
    return high.x > other.low.x && other.high.x > low.x && high.y > other.low.y && other.high.y > low.y;
}

// One touched area is enough. A stripe that isn't running, or has no areas, can't be hit.
bool ZombieHuntAreaContainer::IsHitBy(const CatchBox& handle) const {
    return isRunning() &&
           std::ranges::any_of(_areas, [&](const auto& area) { return handle.Overlaps(CatchBox::Of(*area)); });
}

// Restarts time and opacity only: the stripes keep their position, scale and direction from
// before.
void ZombieHuntCatchArea::Setup() {
    _canUpdate = true;
    _currentEffectTime = _currentEffectTimeNotReset = _lastTimeChangePos = 0;
    _canvasGroup->setAlpha(1);
}

// The order matters: a faded stripe can't be hit at all, and the narrow stripe is asked before the
// wide one around it, or a catch would count as Closer.
CatchResult ZombieHuntCatchArea::Judge(const CatchBox& handle) const {
    if (IsFaded()) return CatchResult::Miss;
    if (_validRect->IsHitBy(handle)) return CatchResult::Success;
    return _backgroundRect->IsHitBy(handle) ? CatchResult::Closer : CatchResult::Miss;
}

void ZombieHuntCatchArea::onUpdate() {
    if (!_canUpdate) return;
    const float delta = engine::frameTime().delta;
    _currentEffectTime += delta;
    _currentEffectTimeNotReset += delta;
    _lastTimeChangePos += delta;
    for (const auto& stripe : {_backgroundRect, _validRect}) {
        if (_isMoving) MoveRect(*stripe, delta);
        // EffectProgress divides by _effectTime, hence the check.
        if (_isScale && _effectTime > 0)
            stripe->_transform->object().setLocalScale(
                {std::lerp(_scaleTargetMin, _scaleTargetMax, EffectProgress()), 1, 1});
    }
    if (_isFade) Fade();
    // Comes after the effects, so the last frame of a round still sees full progress and a one-way
    // fade gets down to 0. The other clock runs on, because a round there and back takes two
    // effect times.
    if (_currentEffectTime >= _effectTime) _currentEffectTime = 0;
}

// Has a little slack, since frames can step over the exact moment of full transparency.
bool ZombieHuntCatchArea::IsFaded() const { return _canvasGroup->opacity() <= 0.02f; }

// Runs from 0 to 1, and back again with _isPingpong. With an effect time of 2, second 3 gives 2 -
// |3 - 2| = 1, so 0.5 on the way back; second 2 gives 1 and second 4 gives 0.
float ZombieHuntCatchArea::EffectProgress() const {
    const float thereAndBack =
        _effectTime - std::abs(std::fmod(_currentEffectTimeNotReset, 2 * _effectTime) - _effectTime);
    return std::clamp((_isPingpong ? thereAndBack : _currentEffectTime) / _effectTime, 0.f, 1.f);
}

/// It is the stripe's middle that turns at the container's border.
void ZombieHuntCatchArea::MoveRect(ZombieHuntAreaContainer& stripe, float delta) {
    constexpr float LEEWAY = 0.1f;
    engine::Rect& rect = *stripe._transform;
    // Shifts the limits from the pivot to the middle. A stripe 100 wide with its pivot at 0 has 50
    // here, so in a container from -200 to 200 its position runs from about -250 to 150.
    const float toMiddle = rect.width() * (0.5f - rect.pivot.x);
    const float min = _container->low().x - toMiddle, max = _container->high().x - toMiddle;
    const float x = rect.anchoredPos.x;
    if (x >= max + LEEWAY) stripe.isMovingRight = false;
    if (x <= min + LEEWAY) stripe.isMovingRight = true;
    const float step = (stripe.isMovingRight ? 1 : -1) * _movingSpeed * delta;
    // Both limits shift alike, so max > min fails only for a container without width, and the
    // stripe then rests at min.
    rect.setAnchoredPos(engine::vec2(max > min ? x + step : min, rect.anchoredPos.y));
}

void ZombieHuntCatchArea::Fade() {
    constexpr float TIME_CHANGE_POS_OFFSET = 1;
    if (_effectTime > 0) _canvasGroup->setAlpha(1 - EffectProgress());
    if (!_isRandomPosition || _randomPositions.empty()) return;
    // Jumps only while unseen, and at most once a second, so that several faded frames in a row
    // don't cause several jumps.
    if (_lastTimeChangePos < TIME_CHANGE_POS_OFFSET || !IsFaded()) return;
    _lastTimeChangePos = 0;
    // One entry places both stripes, which keeps the narrow one where it belongs relative to the
    // wide one.
    const RandomPositionData& place = _randomPositions[engine::Random::range(0, int(_randomPositions.size()))];
    _backgroundRect->_transform->setAnchoredPos(engine::vec2(place.background, 0));
    _validRect->_transform->setAnchoredPos(engine::vec2(place.valid, 0));
}

}  // namespace Runtime
