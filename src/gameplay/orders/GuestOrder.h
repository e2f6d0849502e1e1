#pragma once
#include "core/types/Foods.h"
#include "engine/base/Ref.h"
#include "engine/number/BigInt.h"

namespace Runtime {

class Character;
class Guest;

/// One item that a guest has ordered.
class GuestOrder : public engine::Shared {
public:
    GuestOrder(FoodType type, int stallId, engine::Ref<Guest> guest, bool isGolden);
    ~GuestOrder() override;

    engine::Ref<Runtime::Guest> guest;
    FoodType type{};
    int stallId = 0;  ///< the stall that makes it
    bool isProcessing = false;
    bool isGolden = false;            ///< pays more
    engine::Ref<Character> inCharge;  ///< the worker who handles it
};

/// An item that was made and is on its way to the guest.
class GuestProducedOrder : public engine::Shared {
public:
    GuestProducedOrder(engine::Ref<GuestOrder> guestOrder, engine::BigInt price, bool perfect, bool divine)
        : guestOrder(std::move(guestOrder)), price(std::move(price)), perfect(perfect), divine(divine) {}

    engine::Ref<GuestOrder> guestOrder;
    engine::BigInt price;  ///< gold that it pays
    bool perfect = false;
    bool divine = false;
};

}  // namespace Runtime
