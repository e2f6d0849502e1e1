/*
 * Declares the event's stall, which is at once something to click and a target that workers walk
 * to. Two flags steer the work: one says that food waits, the other that a worker has been chosen,
 * and a stall can be picked for serving only with the first set and the second clear. The gold
 * gathered meanwhile lies beside them until a worker arrives.
 */
#pragma once
#include "app/world/IClickable.h"
#include "core/types/Foods.h"
#include "engine/bus/Hub.h"
#include "engine/number/BigInt.h"
#include "engine/task/Task.h"
#include "gameplay/actors/ITarget.h"

namespace engine {
class Animator;
class Image;
class Text;
}  // namespace engine

namespace Runtime {

class EventOfferStallUI;
struct EventsOfferStallsMachineConfigItem;
struct PlayerEventOfferStallData;

/// A stall of the event's map. Its panel makes the food and pays for it; here the food waits for a worker, and takes
/// all that was paid meanwhile to a guest, who turns it into score.
class EventOfferStall : public engine::Component, public IClickable, public ITarget {
public:
    // Has to finish before the panel works, since the panel gets its stall at the end of it.
    engine::Task<> Initialize();
    void Deinitialize();
    void ApplyDataToVisual();

    int StallId() const { return _stallId; }
    const engine::Ref<EventOfferStallUI>& UI() const { return _stallUI; }
    const engine::Ref<PlayerEventOfferStallData>& PlayerData() const { return _playerStallData; }
    const EventsOfferStallsMachineConfigItem& ConfigData() const;
    Runtime::FoodType FoodType() const { return _foodType; }
    engine::Object& Icon() const;
    // The level-up particles mark the spot, even while they are inactive.
    engine::vec3 ParticlePosition() const { return _particleLevelUpGo->position(); }
    bool IsUnlocked() const;  ///< built
    // The selection flag keeps a second worker from being sent for the same food.
    bool CanSelectdToServeFood() const { return IsUnlocked() && _hasVisualFood && !_isSelected; }

    void CheckAndGenerateFood(const engine::BigInt& gold, bool shouldShowEffect);
    /// `multiple`: all stalls celebrate together.
    void EnableLevelUp(const engine::BigInt& multiplyValue, bool multiple);
    void SetProcessAnimation() { SetWorking(true); }
    void SetIdleAnimation() { SetWorking(false); }
    void SetFinishedAnimation();

    // Workers walk to this spot and not to the stall's own origin.
    engine::Object& Transform() const override { return *_getFoodTargetTransform; }
    using ITarget::ProcessWhenReach;
    void ProcessWhenReach(BaseCharacter& character) override;
    // Does the same as SetSelected for callers that have no selecting object at hand.
    void ForceSelected() { _isSelected = true; }
    void SetSelected(engine::Object&) override { _isSelected = true; }
    void UnSelect() override { _isSelected = false; }

    bool IgnoreWhenClickThroughUI() const override { return true; }
    bool ShouldGetParent() const override { return false; }
    void Click() override;
    void UnClick(bool) override {}

    static void describe(engine::Fields<EventOfferStall>& f);

private:
    void SetWorking(bool isWorking);
    void ShowAmount(const char* address, const engine::BigInt& amount, engine::vec3 position) const;

    int _stallId = 1;
    engine::Ref<EventOfferStallUI> _stallUI;
    engine::Ref<engine::Text> _currentGoldHoldText;
    engine::Ref<engine::Image> _iconImage, _placeHolderIconImage, _lotIconImage;
    std::vector<engine::Ref<engine::Animator>> _animators;
    engine::Ref<engine::Object> _iconGO;  ///< while food waits
    engine::Ref<engine::Object> _emptyLotGO, _placeHolderGO, _pedestalGO;
    engine::Ref<engine::Object> _particleLevelUpGo, _clickGo;
    engine::Ref<engine::Object> _getFoodTargetTransform, _spawnEffectTransform;

    // Set by the first claimed production and cleared when a worker takes the food.
    bool _hasVisualFood = false;
    // Picking up the food doesn't clear it; UnSelect does.
    bool _isSelected = false;  ///< a worker is on the way
    // Score still to be carried to a guest, not money: the purse was paid when the production was
    // claimed.
    engine::BigInt _currentHoldingGold;
    Runtime::FoodType _foodType{};
    // Never null once Initialize has begun, as missing data is replaced by an empty record.
    engine::Ref<PlayerEventOfferStallData> _playerStallData;
    engine::Subscriptions _subscriptions;
};

}  // namespace Runtime
