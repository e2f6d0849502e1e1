#pragma once
#include <functional>
#include <optional>
#include <string>

#include "core/resources/ResourceData.h"
#include "core/types/Features.h"
#include "core/types/Products.h"
#include "engine/scene/Object.h"
#include "engine/task/Task.h"

namespace Runtime {

/// What a window or card wants done when its product was bought, in this order. If the window has been closed by then,
/// only the rewards are shown. Rules, such as a limit or the end of a sale, belong to the grant (Grants.cpp): the store
/// may deliver only at the next start, when there is no seller.
struct Seller {
    engine::Ref<engine::Object> from{};    ///< where rewards fly from; the seller's window is the modal around it
    std::function<void()> refresh{};       ///< redraws
    bool closesWindow = false;             ///< as soon as it is on top
    bool closesAtOnce = false;             ///< without its animation
    std::optional<GameSceneType> scene{};  ///< where the player is taken
    bool showsRewards = true;
};

/// The one way to sell for money: questions, store, then an error toast, or what the seller asks for and the rewards
/// once no window moves. `StoreButton` calls it for you.
class Checkout : public engine::Shared {
public:
    static void Buy(IAPProductId productId, Seller seller);  ///< a product, a timed pack or a subscription
    /// From the tap until the rewards were asked to show. Windows that come by themselves wait for that.
    static bool IsBusy();

private:
    struct Counter;
    engine::Task<> Present(ResourceRows granted, Seller seller, Counter counter);

    int _presenting = 0;
};

/// What cards say of a product.
struct ProductWords {
    static std::string Name(IAPProductId productId);
    /// The price without its discount, as a whole number behind the currency's code. Empty when all is discounted.
    static std::string OldPrice(IAPProductId productId, float sale);
    static std::string Percent(float factor);         ///< 0.999 is "99%"
    static std::string RoundedPercent(float factor);  ///< 0.999 is "100%"
};

}  // namespace Runtime
