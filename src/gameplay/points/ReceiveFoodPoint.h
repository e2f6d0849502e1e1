#pragma once
#include <deque>

#include "core/types/Foods.h"
#include "engine/task/Task.h"
#include "gameplay/actors/ITarget.h"

namespace Runtime {

class Character;
class Food;
class GuestProducedOrder;

/// A shelf on which cooks put food for those who serve.
class ReceiveFoodPoint : public TargetPoint {
public:
    void Initialize();
    void SetSelected(engine::Object& selectedObj) override;
    using TargetPoint::ProcessWhenReach;
    void ProcessWhenReach(BaseCharacter& character) override;

    /// Food that lies here or is on its way here.
    int FoodPlaceNumber() const;
    FoodType FoodTypeHold() const;
    bool CanSelectedToServeFood() const;

    static void describe(engine::Fields<ReceiveFoodPoint>& f);

private:
    using Orders = std::deque<engine::Ref<GuestProducedOrder>>;
    Orders::const_iterator FirstWanted() const;  ///< unclaimed, and its guest waits for it
    void HandOver(Character& worker);
    void PlaceFoodAsync(engine::Ref<GuestProducedOrder> order);
    void CleanTheFood(const engine::Ref<GuestProducedOrder>& order);
    engine::Task<> ShowFoodAsync();

    engine::Ref<engine::Object> _placeFood;
    int _show = 0;
    engine::Ref<Food> _currentFood;
    Orders _remainProducedOrders;           ///< not yet claimed
    Orders _selectedToServeProducedOrders;  ///< claimed by those who are on their way
    Orders _hasProducedVisual;              ///< has arrived
};

}  // namespace Runtime
