/*
 * Reads the tables of one data set of the event into a single shared object and keeps it by data
 * id and segment type, so later requests get the same object without reading again. The packs are
 * worked out once during that read, from the matrix or from the segments, and each pack carries a
 * copy of the whole chain it takes turns in. Lookups for missing rows give shared empty rows
 * instead of failing. Progress among the stages is computed from a table and a score, with no
 * state of its own.
 */
#include "data/operations/event_offer/EventOfferTables.h"

#include <map>

#include "core/Get.h"
#include "core/config/DataConfigKeys.h"
#include "core/config/DataConfigManager.h"

namespace Runtime {
namespace {

// The row is written only after the wait, so whatever `row` refers to must still exist then.
// `ReadTables` ensures this by holding the whole set in its own frame.
template <class Table, class Row>
engine::Task<> ReadFirstRow(std::string name, Row& row) {
    const engine::Ref<Table> table = co_await Get<DataConfigManager>().Load<Table>(std::move(name));
    row = table->items.at(0);
}

EventOfferPack PackIn(int slotId, const EventsOfferPackContent& content, std::vector<EventOfferPack::Link> chain) {
    EventOfferPack pack;
    // Assigns only the part that a pack shares with its table row. The fields of `EventOfferPack`
    // itself keep their defaults until they are set here or by the caller.
    static_cast<EventsOfferPackContent&>(pack) = content;
    pack.slotId = slotId;
    pack.chain = std::move(chain);
    return pack;
}

// The key is the data id and then the segment type, since the same data set has different packs
// for different segments.
struct LoadedEventTables : engine::Shared {
    std::map<std::pair<int, int>, engine::Ref<EventOfferTables>> sets;
};

}  // namespace

// Two passes over each slot, because every pack needs the complete chain, including the links
// after it. A slot with three contents gives three packs, each with the same three links. Matrix
// links have no cooldown, hence the 0.
std::vector<EventOfferPack> EventOfferPack::AllOf(const EventsOfferMatrixConfigItem& matrix) {
    std::vector<EventOfferPack> packs;
    for (const EventsOfferMatrixSlotConfigItem& slot : matrix.slots) {
        std::vector<Link> links;
        for (const auto& row : slot.contents) links.push_back({row.contentId, row.iapProductId, row.duration, 0});
        for (const auto& row : slot.contents)
            packs.emplace_back(PackIn(slot.slotId, row, links)).isStartPack = row.isStartPack;
    }
    return packs;
}

// A chain here belongs to one user type within a slot, not to the whole slot. A slot with two
// contents for one type and three for another gives five packs, with chains of two and three
// links. The packs of all user types are returned, each marked with its own.
std::vector<EventOfferPack> EventOfferPack::AllOf(const EventsOffersSegementsConfigItem& segments) {
    std::vector<EventOfferPack> packs;
    for (const EventsOffersSegmentsSlotConfigItem& slot : segments.slots)
        for (const EventsOffersSegmentsSlotUserConfigItem& users : slot.userConfigs) {
            std::vector<Link> links;
            for (const auto& row : users.contents)
                links.push_back({row.contentId, row.iapProductId, row.duration, row.cooldownToNext});
            for (const auto& row : users.contents) {
                // The reference holds only until the next `emplace_back`, which may move the
                // vector's elements.
                EventOfferPack& pack = packs.emplace_back(PackIn(slot.slotId, row, links));
                pack.isSegment = true;
                pack.userType = users.userType;
                pack.disableIds = row.disableIds;
            }
        }
    return packs;
}

// Walks the stages in table order and stops at the first that costs more than the score, so
// milestones must ascend across all tiers. A score equal to a milestone has reached it: with 10,
// 20 and 30, a score of 20 has reached 20 and has 30 next. With 5 the reached rows are empty; with
// 30 or more the next ones are.
EventOfferProgress EventOfferProgress::Of(const EventsOfferStageRewardsConfigItem& table, int adaptiveDataId,
                                          const engine::BigInt& score) {
    // `next` and `nextTier` stay on the empty rows; they are what the last line returns once every
    // stage is reached.
    const Stage *reached = &EmptyRow<Stage>(), *next = reached;
    const Tier *reachedTier = &EmptyRow<Tier>(), *nextTier = reachedTier;
    for (const Tier& tier : table.GetSuitableAdaptiveTierItem(adaptiveDataId).tiers)
        for (const Stage& stage : tier.rewards) {
            if (stage.requireCurrencyMilestoneBigInt > score) return {*reached, stage, *reachedTier, tier};
            reached = &stage;
            reachedTier = &tier;
        }
    return {*reached, *next, *reachedTier, *nextTier};
}

// Reads the tables one after another into a set that nobody else sees until it is complete. The
// matrix is read in either case; the segment type decides only where the packs come from.
static engine::Task<engine::Ref<EventOfferTables>> ReadTables(int dataId, int segmentType) {
    using Keys = DataConfigKeys;
    const auto all = engine::make<EventOfferTables>();
    co_await ReadFirstRow<EventsOfferStallsConfig>(Keys::GetEventOfferStallsConfig(dataId), all->stalls);
    co_await ReadFirstRow<EventsOfferManagersConfig>(Keys::GetEventOfferManagerConfig(dataId), all->managers);
    co_await ReadFirstRow<EventsOfferGeneralConfig>(Keys::GetEventOfferGeneralConfig(dataId), all->general);
    co_await ReadFirstRow<EventsOfferChestsConfig>(Keys::GetEventOfferChestsConfig(dataId), all->chests);
    co_await ReadFirstRow<EventsOfferMatrixConfig>(Keys::GetEventOfferMatrixConfig(dataId), all->matrix);
    co_await ReadFirstRow<EventsOfferMiniGameConfig>(Keys::GetEventOfferMiniGameConfig(dataId), all->miniGame);
    co_await ReadFirstRow<EventsOfferRankRewardsConfig>(Keys::GetEventOfferRankRewardsConfig(dataId), all->rankRewards);
    co_await ReadFirstRow<EventsOfferRenovatesConfig>(Keys::GetEventOfferRenovatesConfig(dataId), all->renovates);
    co_await ReadFirstRow<EventsOfferStageRewardsConfig>(Keys::GetEventOfferStageRewardsConfig(dataId),
                                                         all->stageRewards);
    co_await ReadFirstRow<EventsOfferQuestsConfig>(Keys::GetEventOfferQuestConfig(dataId), all->quests);
    co_await ReadFirstRow<EventsOfferShopConfig>(Keys::GetEventOfferShopConfig(dataId), all->shop);
    if (segmentType < 1) {
        all->packs = EventOfferPack::AllOf(all->matrix);
    } else {
        const auto segments = co_await Get<DataConfigManager>().Load<EventsOffersSegmentsConfig>(
            Keys::GetEventOfferSegmentsConfig(dataId));
        all->packs = EventOfferPack::AllOf(segments->GetData(dataId, segmentType));
    }
    co_return all;
}

// Two callers may both miss and both read the set. `emplace` keeps the first one stored, so both
// still end up with the same object. The map is fetched again after the wait, and no iterator is
// held across it.
engine::Task<engine::Ref<EventOfferTables>> EventOfferTables::Load(int dataId, int segmentType) {
    const std::pair key(dataId, segmentType);
    const auto& loaded = Get<LoadedEventTables>().sets;
    if (const auto found = loaded.find(key); found != loaded.end()) co_return found->second;
    const auto tables = co_await ReadTables(dataId, segmentType);
    co_return Get<LoadedEventTables>().sets.emplace(key, tables).first->second;
}

const EventsOfferStallsMachineConfigItem& EventOfferTables::Stall(int stallId) const {
    return FirstRow(stalls.machines, &EventsOfferStallsMachineConfigItem::stallId, stallId);
}

const EventsOfferManagersCardConfigItem& EventOfferTables::Manager(int managerId) const {
    return FirstRow(managers.cards, &EventsOfferManagersCardConfigItem::id, managerId);
}

// The target alone isn't enough: a card with another buff type is passed over even if its target
// id matches. The first card that fits wins.
const EventsOfferManagersCardConfigItem& EventOfferTables::ManagerOfStall(int stallId) const {
    for (const EventsOfferManagersCardConfigItem& card : managers.cards)
        if (card.type == EventOfferCardBuffType::BonusProfitStation && card.buffProfitTargetId == stallId) return card;
    return EmptyRow<EventsOfferManagersCardConfigItem>();
}

const EventsOfferRenovatesStallConfigItem& EventOfferTables::Renovation(int stallId) const {
    return FirstRow(renovates.stalls, &EventsOfferRenovatesStallConfigItem::stallId, stallId);
}

const EventOfferPack& EventOfferTables::Pack(IAPProductId productId) const { return PackOf(packs, productId); }

}  // namespace Runtime
