// The parts of the dice board that move.
#pragma once
#include "app/ui/WindowLife.h"
#include "core/tables/events/EasterEggEventConfig.h"
#include "engine/tween/Curve.h"
#include "ui/common/LoadedIcon.h"
#include "ui/lists/EndlessStrip.h"

namespace engine {
class ControlContainer;
class Text;
class TweenAnimation;
}  // namespace engine

namespace Runtime {

struct SetStars;

/// One slot of the ring. It has the looks of all kinds, and shows the one that its row names.
class EasterEggSlotItemControl : public engine::Component {
public:
    int Id() const { return id; }
    void Initialize(const EasterEggSlotConfigItem& row, engine::Token token);
    void UpdateUI();
    void Highlight();

    static void describe(engine::Fields<EasterEggSlotItemControl>& f);

private:
    int32_t id = 0;
    std::string _setSprites;                          ///< their address, less the number
    std::vector<engine::Ref<engine::Object>> _looks;  ///< by EasterEggSlotType
    engine::Ref<engine::Object> highLightGameObject, _lockGameObject, _visual;
    engine::Ref<engine::Text> _valueText, _currentValueText;
    engine::Ref<engine::Image> _setIcon, _coinIcon;
    engine::Ref<SetStars> _stars;

    EasterEggSlotConfigItem configItem;
    LoadedIcon _set, _coin;
};

/// The figure on the board.
class EasterEggCharacter : public engine::Component {
public:
    /// Along an arc, between two local positions.
    engine::Task<> Jump(engine::vec3 from, engine::vec3 to, float height, float seconds, engine::Token token);

    static void describe(engine::Fields<EasterEggCharacter>& f);

private:
    engine::Ref<engine::TweenAnimation> _jumpingAnimation, _landingAnimation;
};

/// The hidden rewards race by and come to rest on one that was drawn beforehand.
class EasterEggHiddenReel : public engine::Component {
public:
    engine::Task<> Spin(std::vector<EasterEggHiddenConfigItem> rows, int winnerId, engine::Token token);
    engine::vec3 WinnerPosition() const;

    static void describe(engine::Fields<EasterEggHiddenReel>& f);

private:
    engine::Task<> LoadHiddenRewardsAsync(std::vector<EasterEggHiddenConfigItem> rows, engine::Token token);
    float SpeedBetween(float from, float to, float share) const;

    engine::Ref<engine::ControlContainer> _hiddenRewardContainer;
    engine::Ref<engine::Object> _hiddenActiveRewardGameObject, _confetiRewardGameObject;
    engine::Curve _rollingAnimationCurve;
    float _itemHeight = 220;

    EndlessStrip _strip;
};

}  // namespace Runtime
