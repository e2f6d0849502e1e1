#pragma once
#include <functional>
#include <vector>

#include "engine/base/List.h"
#include "engine/scene/Component.h"

namespace engine {
class Button;
class Template;
}  // namespace engine

namespace Runtime {

/// Hears the dig's clip, which plays whenever its object is shown.
struct BoatBreakerSlotAnim : engine::Component {
    std::function<void()> _action;

    void TriggerAction();
    void FinishAnim();

    FIELDS(BoatBreakerSlotAnim)
    CALLS(BoatBreakerSlotAnim, TriggerAction, FinishAnim)
};

/// One slot of the board.
class BoatBreakerSlotItemControl : public engine::Component {
public:
    enum class Look { Covered, Miss, Hit, UnderBoat };

    void Initialize(std::function<void()> dig);
    void Show(Look look);  ///< at once; a dig that plays is ended
    void Dig(Look found);  ///< shows it when the tool has struck
    void DisplayExpose();

    static void describe(engine::Fields<BoatBreakerSlotItemControl>& f);

private:
    void SetLook(Look look);

    engine::Ref<BoatBreakerSlotAnim> _anim;
    engine::Ref<engine::Object> _questionGameObject, _revealedGameObject, _emptyGameObject;
    engine::Ref<engine::Template> _burst;  ///< made when first shown: sixty-four at once would hold up the opening
    engine::Ref<engine::Object> _exposeObject;
    engine::Ref<engine::Button> _clickButton;
};

/// The picture of a boat. Its parent is as large as the board.
class BoatBreakerBoatItemControl : public engine::Component {
public:
    int BoatIndex() const { return _boatIndex; }
    bool CanClaim() const { return _canClaim; }
    void Initialize(std::function<void()> claim);
    void UpdateBoat(bool isShow, bool isClaimed);
    void PlaceOver(const engine::List<int32_t>& slots);

    static void describe(engine::Fields<BoatBreakerBoatItemControl>& f);

private:
    int32_t _boatIndex = 0;
    engine::Ref<engine::Button> _claimButton;
    engine::Ref<engine::Object> _disableEffectGameObject, _activeEffectGameObject;
    std::vector<engine::Ref<engine::Object>> _cargo;  ///< stays upright
    bool _canClaim = false;
};

}  // namespace Runtime
