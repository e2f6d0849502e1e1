#pragma once
#include "core/Get.h"
#include "data/operations/PlayerSettingsOperation.h"
#include "data/save/SaveLoadManager.h"

namespace Runtime {

/// For tests of other things: until the next start, the offers that pop up once a session count as seen.
inline void markOffersAsSeen() {
    using enum SessionDisplayPopupType;
    for (const auto type : {BuffProfit, LootingBoxLevelUp, ArenaOffer, FlagOffer, PetOffer, BunkerClub, OfferAds,
                            StarterPack, FlashSale, ExclusiveSale})
        Get<SaveLoadManager>().PlayerSettingsOperation->AddSessionDisplay(type);
}

}  // namespace Runtime
