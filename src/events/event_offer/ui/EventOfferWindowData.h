#pragma once
#include "app/ui/WindowData.h"

namespace Runtime {

/// The manager who would run a stall.
struct EventOffersGachaDetailModalData : IModalData {
    explicit EventOffersGachaDetailModalData(int chestId) : chestId(chestId) {}
    int chestId;
};

struct EventOffersAutomateModalData : IModalData {
    explicit EventOffersAutomateModalData(int managerId) : managerId(managerId) {}
    int managerId;
};

struct EventOffersCharacterUpgradeModalData : IModalData {
    explicit EventOffersCharacterUpgradeModalData(int cardId) : cardId(cardId) {}
    int cardId;
};

}  // namespace Runtime
