#pragma once

#include "engine/number/BigInt.h"
#include "engine/scene/Object.h"
#include "engine/task/Task.h"
#include "gameplay/actors/ModelLook.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

namespace Runtime {

class GuestProducedOrder;

/// Food as it is carried and shown in the world, with its price.
class Food : public engine::Component {
public:
    /// Puts a rented food into a hand or on a shelf.
    static engine::Ref<Food> Place(engine::Object& food, engine::Object& holder, const GuestProducedOrder& order);

    void SetData(const GuestProducedOrder& producedOrder);
    void SetData(const engine::BigInt& value);  ///< only the price
    engine::Task<> LoadUiAsync(bool isDivine, bool isPerfect);

    void onCreate() override;
    static void describe(engine::Fields<Food>& f);

private:
    int _load = 0;
    engine::Ref<engine::Text> _priceText;
    engine::Ref<engine::Image> _goldImage;
    ModelLook _look;
};

}  // namespace Runtime
