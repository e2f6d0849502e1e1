/*
 * Holds the arguments with which the event's windows and cells are opened, set once through the
 * constructors. EventOfferPackWindow goes a step further and ties such data to the id of its
 * modal, so that a caller can choose with Of and show with Open.
 */
#pragma once
#include <vector>

#include "app/ui/WindowData.h"
#include "core/types/Products.h"

namespace Runtime {

struct EventOffersGachaDetailModalData : IModalData {
    explicit EventOffersGachaDetailModalData(int chestId) : chestId(chestId) {}
    // Looked up in the chest table when the modal opens.
    int chestId;
};

/// The manager who would run a stall.
struct EventOffersAutomateModalData : IModalData {
    explicit EventOffersAutomateModalData(int managerId) : managerId(managerId) {}
    int managerId;
};

struct EventOffersCharacterUpgradeModalData : IModalData {
    explicit EventOffersCharacterUpgradeModalData(int cardId) : cardId(cardId) {}
    // OpenManager passes a manager's id here.
    int cardId;
};

struct EventOfferSinglePackModalData : IModalData {
    explicit EventOfferSinglePackModalData(IAPProductId productId, bool isShowForTest = false)
        : productId(productId), isShowForTest(isShowForTest) {}
    IAPProductId productId;
    bool isShowForTest;
};

struct EventOfferMultiPackModalData : IModalData {
    // Taken by value and moved in, so a temporary list isn't copied.
    explicit EventOfferMultiPackModalData(std::vector<IAPProductId> productIds, bool isShowForTest = false)
        : productIds(std::move(productIds)), isShowForTest(isShowForTest) {}
    std::vector<IAPProductId> productIds;
    bool isShowForTest;
};

/// A manager's cell beside the panel of a stall.
struct CharacterShowProfitData : engine::Shared {
    static constexpr const char* CONTROL = "ui-control-character-show-profit";
    explicit CharacterShowProfitData(int managerId) : managerId(managerId) {}
    int managerId;
};

/// The window that sells a pack of the event.
struct EventOfferPackWindow {
    // Not owned: the text has to outlive this struct, as a constant does.
    const char* id;
    engine::Ref<IModalData> data;

    static EventOfferPackWindow Of(IAPProductId productId);
    void Open() const;
};

}  // namespace Runtime
