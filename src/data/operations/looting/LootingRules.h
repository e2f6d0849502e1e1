#pragma once
#include <optional>
#include <vector>

#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/DataConfigManager.h"
#include "core/messages/LootingMessages.h"
#include "core/time/TimeManager.h"
#include "core/util/MathHelper.h"
#include "data/documents/PlayerLootingData.h"
#include "data/operations/QuestManager.h"
#include "data/operations/looting/PlayerLootingOperation.h"
#include "engine/number/BigInt.h"
#include "engine/number/Random.h"

/// What the sources of `PlayerLootingOperation` share.
namespace Runtime::LootingRules {

template <class Config>
const Config& Table() {
    return *Get<DataConfigManager>().GetData<Config>();
}

template <class Message>
void Tell(const Message& message) {
    WorldMessenger::Publish(LootingScope{}, message);
}

template <class Collection>
void MakeIfAbsent(Collection& collection) {
    if (!collection) collection = Collection::make();
}

/// The row of a level that counts from 1; a level that the table lacks gets its first or last one.
template <class Row>
const Row& NearestRow(const std::vector<Row>& rows, int level) {
    return rows.at(size_t(std::max(std::min(level, int(rows.size())), 1)) - 1);
}

template <class Row>
const Row& DrawByWeight(const std::vector<Row>& rows, float Row::* weight) {
    std::vector<float> weights;
    for (const Row& row : rows) weights.push_back(row.*weight);
    return rows.at(size_t(MathHelper::RandomChoiceFollowingDistribution(weights)));
}

/// Adds the id of any row that fits, if there is one.
template <class Row, class Fits>
void DrawId(const std::vector<Row>& rows, Fits fits, std::vector<int32_t>& drawn) {
    std::vector<int32_t> ids;
    for (const Row& row : rows)
        if (fits(row)) ids.push_back(row.id);
    if (!ids.empty()) drawn.push_back(ids[size_t(engine::Random::range(0, int(ids.size())))]);
}

/// The first slot that holds the id.
template <class Id>
std::optional<uint8_t> SlotOf(const engine::Map<uint8_t, Id>& slots, Id id) {
    for (const auto& [slot, held] : slots)
        if (held == id) return slot;
    return std::nullopt;
}

/// Not beyond the table's last level; one that a newer game has put beyond it stays.
inline void Raise(int32_t& level, int by, int highest) { level = std::max(level, std::min(level + by, highest)); }

/// Several levels may be gained at once, and each has quests of its own.
inline void CountLevels(QuestType type, int before, int now) {
    for (int level = before + 1; level <= now; ++level) Get<QuestManager>().UpdateQuests(type, level, 1);
}

/// Clears a count of draws when an interval has turned since it was last cleared.
inline bool ClearEachInterval(int32_t& count, engine::DateTime& lastCleared, int interval) {
    const TimeManager& time = Get<TimeManager>();
    if (time.GetTimeInInterval(lastCleared, interval) >= time.NowInInterval(interval)) return false;
    lastCleared = time.Now();
    count = 0;
    return true;
}

}  // namespace Runtime::LootingRules
