#pragma once
#include <vector>

#include "engine/scene/Component.h"

namespace engine {
class CanvasGroup;
class Rect;
}  // namespace engine

namespace Runtime {

/// From the lower left to the upper right corner.
struct CatchBox {
    engine::vec2 low{0}, high{0};

    static CatchBox Of(const engine::Rect& rect);  ///< in the world
    bool Overlaps(const CatchBox& other) const;    ///< edges that only touch don't
};

enum class CatchResult { Miss, Closer, Success };

/// One of the two stripes of a catch area.
struct ZombieHuntAreaContainer : engine::Component {
    std::vector<engine::Ref<engine::Rect>> _areas;  ///< what the handle must touch
    engine::Ref<engine::Rect> _transform;           ///< what moves
    bool isMovingRight = true;

    bool IsHitBy(const CatchBox& handle) const;

    static void describe(engine::Fields<ZombieHuntAreaContainer>& f);
};

/// Lies under the sliding handle: a narrow stripe that catches within a wide one that brings the hunter closer.
class ZombieHuntCatchArea : public engine::Component {
public:
    void Setup();
    void SetUpdate(bool canUpdate) { _canUpdate = canUpdate; }
    CatchResult Judge(const CatchBox& handle) const;
    void onUpdate() override;

    static void describe(engine::Fields<ZombieHuntCatchArea>& f);

private:
    struct RandomPositionData {
        float background = 0, valid = 0;  ///< from the middle of the bar
        FIELDS(RandomPositionData, background, valid)
    };

    bool IsFaded() const;
    float EffectProgress() const;
    void MoveRect(ZombieHuntAreaContainer& stripe, float delta);
    void Fade();

    engine::Ref<engine::Rect> _container;
    engine::Ref<ZombieHuntAreaContainer> _backgroundRect, _validRect;
    engine::Ref<engine::CanvasGroup> _canvasGroup;
    float _effectTime = 1;
    bool _isScale = false, _isMoving = false, _isFade = false, _isPingpong = false, _isRandomPosition = false;
    float _scaleTargetMax = 1, _scaleTargetMin = 1, _movingSpeed = 0;
    std::vector<RandomPositionData> _randomPositions;

    bool _canUpdate = false;
    float _currentEffectTime = 0, _currentEffectTimeNotReset = 0, _lastTimeChangePos = 0;
};

}  // namespace Runtime
