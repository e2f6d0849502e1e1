#pragma once
#include <functional>
#include "app/ui/WindowData.h"
#include "core/tables/shop/LoopAdsOfferConfig.h"

namespace Runtime {

/// What each of the five windows of the offers for an ad is opened with.
struct LoopAdsOfferModalData : IModalData {
    LoopAdsOfferModalData(const LoopAdsOfferDataConfigItem& data, std::function<void()> hideAction,
                          bool isShouldGiveTicket)
        : hideAction(std::move(hideAction)), data(data), isShouldGiveTicket(isShouldGiveTicket) {}

    std::function<void()> hideAction;  ///< only when the offer was taken
    LoopAdsOfferDataConfigItem data;
    bool isShouldGiveTicket;  ///< an arena ticket on top
};

}  // namespace Runtime
