/*
 * Sorts scene types into shop panels, event-offer shop and event offer by comparing their numbers,
 * so renumbering GameSceneType changes the answers.
 */
#pragma once
#include "core/types/Features.h"

namespace Runtime {

struct GameSceneExtensions {
    static constexpr bool IsShop(GameSceneType type) {
        return type >= GameSceneType::ShopPanel && type <= GameSceneType::ShopPanelSpecialOffer;
    }
    static constexpr bool IsShopEventOffer(GameSceneType type) {
        // The shop's values are split: 14, then 19 to 21, with other event panels at 15 to 18.
        return type == GameSceneType::EventOfferShop || (type >= GameSceneType::EventOfferShopFocusGem &&
                                                         type <= GameSceneType::EventOfferShopFocusEventCurrency);
    }
    /// The map of the event offer, and whatever opens above it.
    static constexpr bool IsEventOffer(GameSceneType type) { return type >= GameSceneType::EventOfferShop; }
};

}  // namespace Runtime
