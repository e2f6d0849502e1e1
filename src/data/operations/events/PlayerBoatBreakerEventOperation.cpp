/*
 * Deals boats at random onto a square board, records which slots the player uncovers, and pays for
 * boats that are fully uncovered. A board begins with GenerateNewBoard; from then on RevealSlot
 * adds to the list of uncovered slots, and whether a boat is found is worked out from that list
 * and the dealt positions, never stored. Only the claim of a boat is saved as a flag, and the
 * reward for the whole board depends on those flags. The state lives in the shared mini game
 * document, while boat sizes come from the config table, which must be loaded first.
 */
#include <algorithm>
#include <numeric>

#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/DataConfigManager.h"
#include "core/messages/EventMessages.h"
#include "core/tables/events/BoatBreakerEventConfig.h"
#include "data/documents/PlayerMiniGameData.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/events/MiniGameEventOperations.h"
#include "data/operations/events/PlayerGeneralRankOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/number/Random.h"

namespace Runtime {
namespace {

constexpr int BOARD_SIDE = PlayerBoatBreakerEventOperation::SIDE;

/// The slots of a boat that lies to the right and down, or turned: down and to the left. None where it doesn't fit.
std::vector<int32_t> BoatSlotsFrom(int start, bool isTurned, int width, int height, const std::vector<int32_t>& free) {
    // On a side of 10, a boat 3 wide and 2 high from slot 23 takes 23, 24, 25, then 33, 34, 35.
    // Turned, it takes 23, 33, 43, then 22, 32, 42. The start and its line come first in the
    // result.
    std::vector<int32_t> slots;
    const auto add = [&](int along, int across) {
        const int row = start / BOARD_SIDE + (isTurned ? along : across);
        const int column = start % BOARD_SIDE + (isTurned ? -across : along);
        slots.push_back(row * BOARD_SIDE + column);
        // The column needs its own test because a step past the edge would yield a valid slot
        // number in a neighbouring row. A row past the bottom needs none, since its number isn't
        // in the free list.
        return column >= 0 && column < BOARD_SIDE && std::ranges::count(free, slots.back()) > 0;
    };
    for (int along = 0; along < width; along++)
        if (!add(along, 0)) return {};
    for (int along = 0; along < width; along++)
        for (int across = 1; across < height; across++)
            if (!add(along, across)) return {};
    return slots;
}

}  // namespace

PlayerBoatBreakerEventOperation::PlayerBoatBreakerEventOperation(
    engine::Ref<PlayerMiniGameData> data, engine::Ref<PlayerWorldData> worldData,
    engine::Ref<PlayerGeneralRankOperation> generalRankOperation)
    : PlayerMiniGameEventOperationBase(
          {Runtime::EventId::BoatBreaker, QuestGroupType::BoatBreaker, ResourceEarnSourceType::StartBoatBreaker,
           ResourceEarnSourceType::DailyBoatBreaker, ResourceEarnSourceType::ClaimMilestoneBoatBreaker,
           ResourceEarnSourceType::QuestBoatBreaker},
          {Runtime::RewardAdsType::GetBoatBreakerCoin, ResourceEarnSourceType::BoatBreakerBuyCoin,
           ResourceSpendSourceType::BoatBreakerBuyCoin},
          MINI_EVENT_SEASON_FIELDS(data, BoatBreaker), MINI_EVENT_BOARD_FIELDS(data, BoatBreaker), data, worldData,
          generalRankOperation) {
    // The methods here use these three without a null test, so they must exist before any of them
    // runs.
    MakeIfAbsent(data->BoatBreakerBoatPositions, data->BoatBreakerCurrentSlotRevealedIndeces,
                 data->BoatBreakerClaimedFoundBoatRewards);
}

engine::Task<bool> PlayerBoatBreakerEventOperation::CheckAndInitBoatBreakerEvent(int eventId, int dataId, int visualId,
                                                                                 engine::DateTime startTime,
                                                                                 engine::DateTime endTime) {
    // Row() and RowOf() read the table without waiting, so it has to be loaded before the season
    // is checked.
    co_await Get<DataConfigManager>().Load<BoatBreakerEventConfig>();
    co_return CheckAndInit({eventId, dataId, visualId, startTime, endTime, 2, dataId != 0 && visualId != 0});
}

const BoatBreakerEventConfigItem& PlayerBoatBreakerEventOperation::Row() const {
    return Get<DataConfigManager>().GetData<BoatBreakerEventConfig>()->GetData(DataId());
}

MiniEventSeason::SeasonRow PlayerBoatBreakerEventOperation::RowOf(int dataId) const {
    return SeasonRow::Of(Get<DataConfigManager>().GetData<BoatBreakerEventConfig>()->GetData(dataId));
}

PlayerMiniGameEventOperationBase::CoinRow PlayerBoatBreakerEventOperation::Coins() const {
    return CoinRow::Of(Row(), Row().coinNumberInPack);
}

void PlayerBoatBreakerEventOperation::AnnounceProgress() const {
    WorldMessenger::Publish(BoatBreakerScope{}, UpdateBoatBreakerProgressStateMessage{});
}

void PlayerBoatBreakerEventOperation::BeginGame() { GenerateNewBoard(Row()); }

// Deals boats only when none are stored, and unlike GenerateNewBoard leaves uncovered slots and
// claims as they are.
void PlayerBoatBreakerEventOperation::RepairGame() {
    if (BoatPositions().empty()) GenerateBoatPositions(Row());
}

// ---- Dealing

void PlayerBoatBreakerEventOperation::GenerateNewBoard(const BoatBreakerEventConfigItem& configItem) {
    PositionRevealed().clear();
    _data->BoatBreakerClaimedFoundBoatRewards.clear();
    GenerateBoatPositions(configItem);
    AnnounceDaily();
}

// Boats are placed in table order and each takes its slots out of the free list, so they can't
// overlap and later ones get what room is left.
void PlayerBoatBreakerEventOperation::GenerateBoatPositions(const BoatBreakerEventConfigItem& configItem) {
    BoatPositions().clear();
    std::vector<int32_t> free(SIDE * SIDE);
    std::iota(free.begin(), free.end(), 0);
    for (const BoatBreakerBoatType& boat : configItem.boats)
        CreateBoat(boat.boatIndex, boat.boatWidth, boat.boatHeight, free);
}

void PlayerBoatBreakerEventOperation::CreateBoat(int index, int width, int height,
                                                 std::vector<int32_t>& availableIndeces) {
    // Failed starts are dropped from a copy only, because such a slot may still be covered by a
    // boat that starts elsewhere. Each round drops one, so the loop ends, and a boat stays without
    // an entry only when no start fits it either way.
    for (std::vector<int32_t> candidates = availableIndeces; !candidates.empty();) {
        const int start = candidates[size_t(engine::Random::range(0, int(candidates.size())))];
        std::erase(candidates, start);
        const bool isTurnedFirst = engine::Random::range(0, 2) == 0;
        // Both directions are tried before a start is given up; the coin toss only decides which
        // goes first.
        for (const bool isTurned : {isTurnedFirst, !isTurnedFirst}) {
            const std::vector<int32_t> slots = BoatSlotsFrom(start, isTurned, width, height, availableIndeces);
            if (slots.empty()) continue;
            for (const int32_t slot : slots) std::erase(availableIndeces, slot);
            // Keyed by the table's boatIndex, which must differ between boats or the later one
            // replaces the earlier.
            BoatPositions()[index] = engine::List<int32_t>::make(slots);
            return;
        }
    }
}

// ---- Digging

engine::Map<int32_t, engine::List<int32_t>> PlayerBoatBreakerEventOperation::BoatPositions() const {
    // Callers clear and fill the saved map through this handle, so it must go on sharing the map
    // and not copy it.
    return _data->BoatBreakerBoatPositions;
}

engine::List<int32_t> PlayerBoatBreakerEventOperation::PositionRevealed() const {
    return _data->BoatBreakerCurrentSlotRevealedIndeces;
}

// Gives -1 for a slot without a boat. As boats don't overlap, the first match is the only one.
int PlayerBoatBreakerEventOperation::BoatAt(int index) const {
    for (const auto& [boatIndex, slots] : _data->BoatBreakerBoatPositions)
        if (slots && slots.contains(index)) return boatIndex;
    return -1;
}

// Trusts the caller's boatIndex and doesn't look it up; one that was not dealt, such as the -1
// from BoatAt, is a miss. The slot is recorded before IsBoatFound is asked, so the last slot of a
// boat reports it as found. A repeated slot changes nothing.
PlayerBoatBreakerEventOperation::Revealed PlayerBoatBreakerEventOperation::RevealSlot(int index, int boatIndex) {
    if (IsRevealedSlot(index)) return {.wasRevealed = true};
    PositionRevealed().add(index);
    if (!BoatPositions().contains(boatIndex)) return {};
    WorldMessenger::Publish(BoatBreakerScope{}, UpdateBoatClaimStateMessage{});
    return {.isHit = true, .isBoatFound = IsBoatFound(boatIndex)};
}

// A boat on 23, 24 and 25 with 23 and 25 uncovered isn't found until 24 is. An index that was not
// dealt is never found.
bool PlayerBoatBreakerEventOperation::IsBoatFound(int boatIndex) const {
    const engine::List<int32_t>* slots = _data->BoatBreakerBoatPositions.find(boatIndex);
    return slots && *slots && std::ranges::all_of(*slots, [this](int slot) { return IsRevealedSlot(slot); });
}

// Only slots under boats count, not the empty ones. With no boats dealt this is true.
bool PlayerBoatBreakerEventOperation::IsFoundAllAvailableSlots() const {
    return std::ranges::all_of(BoatPositions(), [this](const auto& boat) { return IsBoatFound(boat.first); });
}

bool PlayerBoatBreakerEventOperation::IsClaimedBoatRevealed(int boatIndex) const {
    const bool* isClaimed = _data->BoatBreakerClaimedFoundBoatRewards.find(boatIndex);
    return isClaimed && *isClaimed;
}

// Checks neither that the boat is found nor that it is unclaimed, and a second call pays again, so
// the caller must ask first. Progress is announced after the payment so that listeners see the new
// balance.
void PlayerBoatBreakerEventOperation::ClaimRevealBoatRewards(int boatIndex) {
    _data->BoatBreakerClaimedFoundBoatRewards[boatIndex] = true;
    Get<SaveLoadManager>().PlayerResourceOperation->AddResource(MilestoneMoneyType(), 1, ResourceEarnSourceType::None);
    WorldMessenger::Publish(BoatBreakerScope{}, UpdateBoatClaimStateMessage{});
    AnnounceProgress();
}

// By the boats that were dealt, not by the table's: one of those may have found no room.
bool PlayerBoatBreakerEventOperation::ShouldClaimCompleteBoardReward() const {
    // Without the test for empty, a board with no boats would count as fully claimed.
    return !BoatPositions().empty() &&
           std::ranges::all_of(BoatPositions(), [this](const auto& boat) { return IsClaimedBoatRevealed(boat.first); });
}

}  // namespace Runtime
