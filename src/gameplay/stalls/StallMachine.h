/*
 * Declares the machine at which food is made, as a scene component that characters can also pick
 * as a target and work at. Show binds it to a stall's data and has to come before the processing
 * methods, which read that data for times and prices. From then on it goes round between free and
 * reserved: selecting it takes it, finishing the work gives it back. The public food calculations
 * depend on the cook's stats and on those of the whole stage.
 */
#pragma once
#include "core/types/Foods.h"
#include "core/types/Stats.h"
#include "engine/number/BigInt.h"
#include "engine/task/Task.h"
#include "engine/tween/Tween.h"
#include "gameplay/actors/ITarget.h"

namespace Runtime {

class Character;
class CharacterMain;
class Guest;
class GuestOrder;
class Pet;
struct PlayerStallData;

/// Makes food, with a worker or a guest standing at it.
class StallMachine : public engine::Component, public ITarget, public IShouldProcess {
public:
    // Needs player data that isn't null, as the stall's id is read from it at once.
    engine::Task<> Show(int machineIndex, FoodType foodType, engine::Ref<PlayerStallData> playerStallData);
    void Hide();
    void DeInitialize();
    engine::Task<> OnOpen();  ///< its box was opened

    // A machine still in its box is inactive and therefore not available, whatever the selected
    // flag says.
    bool IsAvailable() const { return object().active() && !_isSelected; }
    // Reserves the machine without asking who wants it, unlike SetSelected, which ignores pets.
    void ForceSelected() { _isSelected = true; }
    int StallId() const { return _stallId; }
    int MachineIndex() const { return _machineIndex; }
    const engine::Ref<engine::Object>& VisualBlockContainer() const { return _visualBlockContainer; }
    const engine::Ref<engine::Object>& MachineContainer() const { return _machineContainer; }

    engine::Object& Transform() const override;  ///< where one stands to work
    using ITarget::ProcessWhenReach;
    // The using line above keeps the base's other overloads visible, which this override would
    // hide.
    void ProcessWhenReach(BaseCharacter& character) override;
    void SetSelected(engine::Object& selectedObj) override;
    void ProccessWhenFinished(BaseCharacter& character) override;
    float GetProcessTime(BaseCharacter& character) override;

    // What may happen to an item. Each call draws anew, and shows a hit after the delay.
    bool CalculateDoubledFood(const BaseCharacter& character, float delay) const;
    bool CalculateDivineFood(const BaseCharacter& character, float delay) const;
    bool CalculatePerfectFood(const BaseCharacter& character, float delay) const;
    engine::BigInt GetGoldAfterProcess(bool isGolden, bool isPerfect, bool isDivine, bool isDouble, bool isPetDelivered,
                                       float bonusProfitByPetDelivered) const;

    void onEnable() override;
    static void describe(engine::Fields<StallMachine>& f);

private:
    struct MadeFood {
        engine::BigInt price;
        // MakeFood sets at most one of the two.
        bool isPerfect = false, isDivine = false;
    };
    MadeFood MakeFood(BaseCharacter& cook, const GuestOrder& order, const Pet* carrier) const;
    bool Roll(const BaseCharacter& cook, Gameplay::StatType own, Gameplay::StatType ofAll, const char* effect,
              float delay) const;

    engine::Task<> PlaceModel();
    engine::Task<> PlaceBox();
    void HandOverToPet(CharacterMain& main, const engine::Ref<Pet>& pet) const;
    void FinishWorker(Character& worker) const;
    void FinishGuest(Guest& guest) const;

    bool _smallScale = false;        ///< pulses less
    bool _usePresetMachine = false;  ///< its model is part of the stage
    // Puts the new box at the model's container instead of the machine's own position.
    bool _genBoxFromMachinePosition = false;
    engine::Ref<engine::Object> _machineContainer;
    engine::Ref<engine::Object> _visualBlockContainer;
    // Also tells whether the pulse is running, so that it isn't started twice.
    engine::Tween _animation;
    engine::Ref<PlayerStallData> _playerStallData;
    // Found again at each enabling; may be empty.
    engine::Ref<engine::Object> _produceTransform;
    FoodType _foodType{};
    int _stallId = 0;
    int _machineIndex = 0;
    bool _isSelected = false;
};

}  // namespace Runtime
