#pragma once
#include "core/Get.h"
#include "data/documents/PlayerDailyRewardsData.h"
#include "data/documents/PlayerData.h"
#include "data/operations/PlayerSettingsOperation.h"
#include "data/save/SaveLoadManager.h"

namespace Runtime {

/// For tests of other things: all gifts of the seven days count as claimed, so that their window never pops up.
inline void finishSevenDays() {
    PlayerDailyRewardsData& data = *Get<SaveLoadManager>().PlayerData->DailyRewards();
    data.SevenDaysRewardsTriggered = true;
    data.SevenDaysRewardsHighestClaimedMilestone = data.SevenDaysRewardType = 99;
    Get<SaveLoadManager>().Save();
}

/// Until the next start, the offers that pop up once a session count as seen.
inline void markSessionOffersAsSeen(SessionDisplayPopupType except = SessionDisplayPopupType::None) {
    using enum SessionDisplayPopupType;
    for (const auto type : {BuffProfit, LootingBoxLevelUp, ArenaOffer, FlagOffer, PetOffer, BunkerClub, OfferAds,
                            StarterPack, FlashSale, ExclusiveSale})
        if (type != except) Get<SaveLoadManager>().PlayerSettingsOperation->AddSessionDisplay(type);
}

/// Both: no window pops up by itself.
inline void markOffersAsSeen() {
    finishSevenDays();
    markSessionOffersAsSeen();
}

}  // namespace Runtime
