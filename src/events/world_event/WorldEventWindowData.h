/*
 * Carries what the opener of a world event's window hands over: an event id, an event mode or the
 * reward rows of a leaderboard.
 */
#pragma once
#include "app/ui/WindowData.h"
#include "core/types/Events.h"
#include "data/operations/events/PlayerWorldEventOperation.h"

namespace Runtime {

struct WorldEventSelectDifficultModalData : IModalData {
    explicit WorldEventSelectDifficultModalData(EventId eventId) : eventId(eventId) {}
    EventId eventId;
};

struct WorldEventRewardsModalData : IModalData {
    explicit WorldEventRewardsModalData(EventMode eventMode) : eventMode(eventMode) {}
    EventMode eventMode;
};

struct WorldEventLeaderBoardRewardModalData : IModalData {
    // Taken by value and then moved into the field, which spares a second copy.
    explicit WorldEventLeaderBoardRewardModalData(PlayerWorldEventOperation::Rows itemsData)
        : itemsData(std::move(itemsData)) {}
    PlayerWorldEventOperation::Rows itemsData;  ///< by place
};

}  // namespace Runtime
