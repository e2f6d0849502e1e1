/*
 * Checks that the event tables can be played through: seasons of small events, the zombie hunt,
 * rushes, the tournament and the event worlds. CheckSeason holds what the hunt and the small
 * events share, and CheckGame calls it and adds the lucky wheel and the battle pass. Event worlds
 * keep a separate set of tables for each data id, so they are read by an address built from that
 * id. The last two tests fill rows by hand instead, to pin which row is used when the one asked
 * for is not there.
 */
#include <set>

#include "Tables.h"
#include "core/config/DataConfigKeys.h"
#include "core/tables/event_offer/EventsOfferBotsConfig.h"
#include "core/tables/event_offer/EventsOfferManagersConfig.h"
#include "core/tables/event_offer/EventsOfferMatrixConfig.h"
#include "core/tables/event_offer/EventsOfferMiniGameConfig.h"
#include "core/tables/event_offer/EventsOfferQuestsConfig.h"
#include "core/tables/event_offer/EventsOfferRenovatesConfig.h"
#include "core/tables/event_offer/EventsOfferStageRewardsConfig.h"
#include "core/tables/event_offer/EventsOfferStallsConfig.h"
#include "core/tables/events/BoatBreakerEventConfig.h"
#include "core/tables/events/EasterEggEventConfig.h"
#include "core/tables/events/IntervalTournamentEventConfig.h"
#include "core/tables/events/MiniEventLuckyWheelConfig.h"
#include "core/tables/events/RushEventConfig.h"
#include "core/tables/events/RushShopEventConfig.h"
#include "core/tables/events/SlotMachineEventConfig.h"
#include "core/tables/events/SpecialEventOfferConfig.h"
#include "core/tables/events/ZombieHuntEventConfig.h"
#include "core/tables/events/ZombieZoneConfig.h"
#include "core/tables/features/IntervalActivityEventConfig.h"
#include "core/tables/looting/LootingZombieConfig.h"
#include "core/tables/shop/IAPConfig.h"
#include "core/util/Constants.h"
#include "core/util/EventExtensions.h"

namespace Runtime {
namespace {

// The helpers are templates that touch a row only through its field names, so another event can
// use them if its row has the same fields.
class EventTables : public Tables {
protected:
    /// What all seasons of small events share. A track is chosen by its type and then looked up by its place.
    template <class Row>
    static void CheckSeason(const Row& row) {
        // A failed assertion leaves only this helper; CheckGame still goes on with the wheel and
        // the battle pass.
        ASSERT_FALSE(row.milestoneTypes.empty());
        for (size_t i = 0; i < row.milestoneTypes.size(); ++i) {
            // Tracks count from 0 but their milestones from 1: the third track must have type 2,
            // and its first milestone id 1.
            EXPECT_EQ(size_t(row.milestoneTypes[i].milestoneType), i);
            ExpectNumbered("milestones", row.milestoneTypes[i].milestones,
                           &MiniEventGameMilestoneConfigItem::milestoneId);
        }
        // Fails only when both lists are empty; either of them gives the player something to do.
        EXPECT_FALSE(row.quests.empty() || row.rankRewardItems.empty());
    }
    template <class Row>
    static void CheckGame(const Row& row) {
        CheckSeason(row);
        EXPECT_FALSE(Read<MiniEventLuckyWheelConfig>().GetConfigById(row.miniEventLuckyWheelDataId).rewards.empty());
        ExpectNumbered("battle pass", row.battlePassMilestones,
                       &MiniEventBattlePassMilestoneConfigItem::battlePassMilestoneId);
        for (const auto& level : row.battlePassMilestones) EXPECT_EQ(level.rewards.size(), 2u);
        // The rates of the wheel's prizes must add up to 1. They are compared with a tolerance
        // because floats do not add exactly: ten times 0.1f gives slightly more than 1.
        float chances = 0;
        for (const auto& prize : Read<MiniEventLuckyWheelConfig>().GetConfigById(row.miniEventLuckyWheelDataId).rewards)
            chances += prize.itemRate;
        EXPECT_NEAR(chances, 1, 1e-4);
    }
};

TEST_F(EventTables, SmallEventsCanBePlayed) {
    for (const BoatBreakerEventConfigItem& row : Read<BoatBreakerEventConfig>().items) {
        CheckGame(row);
        int cells = 0;
        // Adds up the cells of all boats, which may cover at most half of the 64: a 4 x 2 and a 3
        // x 2 boat take 8 + 6 = 14.
        for (const BoatBreakerBoatType& boat : row.boats) cells += boat.boatWidth * boat.boatHeight;
        // Boats are listed lying down and at least two cells wide: 2 x 1 passes, 1 x 1 is too
        // narrow, and 2 x 3 is taller than wide.
        for (const BoatBreakerBoatType& boat : row.boats) EXPECT_GE(boat.boatWidth, std::max(boat.boatHeight, 2));
        EXPECT_LE(cells, 32) << "boats must find a place on the 8 x 8 board";
    }
    for (const EasterEggEventConfigItem& row : Read<EasterEggEventConfig>().items) {
        CheckGame(row);
        ExpectNumbered("slots", row.slots, &EasterEggSlotConfigItem::slotId);
        ExpectNumbered("rolls", row.rolls, &EasterEggRollConfigItem::rollTypeId);
        // Maps the number of a set to how many slots carry a piece of it.
        std::map<int, int> sets;
        for (const EasterEggSlotConfigItem& slot : row.slots)
            if (slot.slotType == EasterEggSlotType::Set) ++sets[slot.slotValue];
        // Only a hidden slot may go without a positive value; for a slot of a set the value names
        // the set.
        for (const EasterEggSlotConfigItem& slot : row.slots)
            EXPECT_TRUE(slot.slotValue > 0 || slot.slotType == EasterEggSlotType::Hidden) << "slot " << slot.slotId;
        // A set with fewer pieces than this could never be completed.
        for (const auto& [set, pieces] : sets) EXPECT_GE(pieces, row.numberRequireMakeSet) << "set " << set;
        // The last reward must ask for exactly as many sets as there are: more could not be
        // reached, fewer would leave sets without a use. This needs the list to be filled and its
        // highest demand to stand last.
        EXPECT_EQ(sets.size(), size_t(row.setRewards.back().setRequired));
    }
    for (const SlotMachineEventConfigItem& row : Read<SlotMachineEventConfig>().items) {
        CheckGame(row);
        // The top level is included, so with a requirement of 3 the levels 0 to 3 are asked, each
        // for a match of two and of three dishes.
        for (int level = 0; level <= row.numberRequireMakeSet; ++level)
            for (int dishes : {2, 3}) EXPECT_GT(row.GetMatchTypeConfig(dishes, level).reward.resourceNumber, 0);
    }
    const ZombieHuntEventConfigItem& hunt = Read<ZombieHuntEventConfig>().GetData(1);
    // The hunt gets the season check alone, without wheel and battle pass; the next test makes
    // sure that it hands out no wheel tickets either.
    CheckSeason(hunt);
    ExpectNumbered("rarityChests", hunt.rarityChests, &ZombieHuntRarityChestLevelConfigItem::rarityChestLevel);
    ExpectNumbered("increaseSpots", hunt.increaseSpots, &ZombieHuntIncreaseSpotConfigItem::increaseSpotItemLevel);
    // Follows each zombie to its zone, which must name a world that unlocks it.
    for (const auto& [id, zombie] : Read<LootingZombieConfig>().map)
        EXPECT_GT(Read<ZombieZoneConfig>().GetData(zombie.zoneId).unlockWorldId, 0) << "zombie " << id;
}

TEST_F(EventTables, TheHuntReachesEveryZombieAndTradesInSerum) {
    const ZombieHuntEventConfigItem& hunt = Read<ZombieHuntEventConfig>().GetData(1);
    // Pairs of zone and rarity in which at least one zombie lives; several zombies of one pair
    // count once.
    std::set<std::pair<int, RarityType>> living;
    for (const auto& [id, zombie] : Read<LootingZombieConfig>().map) living.insert({zombie.zoneId, zombie.rarity});
    for (const auto& chest : hunt.rarityChests) {
        // One pointer to the field serves both directions below: FirstRow searches by it, and the
        // second loop reads it from a row.
        constexpr auto rarity = &ZombieHuntRarityChestLevelRarityRateConfigItem::rarityChestRarityType;
        // Every rarity that lives anywhere needs a chance above 0 at every chest level, or its
        // zombies would never turn up.
        for (const auto& [zone, lives] : living)
            EXPECT_GT(FirstRow(chest.rarityRates, rarity, lives).rarityChestRarityRate, 0);
        // The other direction: the first three rarities of a chest must live in every zone. With
        // fewer than three rows, at() throws and the test fails.
        for (const ZombieZoneConfigItem& zone : Read<ZombieZoneConfig>().items)
            for (size_t i = 0; i < 3; ++i) EXPECT_TRUE(living.contains({zone.zoneId, chest.rarityRates.at(i).*rarity}));
    }
    const ResourceId serum = MoneyType::ZombieSerum, wheelTicket = MoneyType::MiniEventLuckyWheelSpin;
    // The shop takes serum and must not sell it, or serum would buy serum.
    for (const auto& item : hunt.shopItems)
        EXPECT_TRUE(item.cost.ResourceId() == serum && item.reward.ResourceId() != serum);
    // Looks at the last level of each list only.
    EXPECT_TRUE(hunt.rarityChests.back().cost.ResourceId() == serum &&
                hunt.increaseSpots.back().cost.ResourceId() == serum);
    for (const auto& track : hunt.milestoneTypes)
        for (const auto& milestone : track.milestones) EXPECT_TRUE(milestone.reward.ResourceId() != wheelTicket);
    // A pack's rewards stand in the shop table, so they are reached through its product id.
    for (const auto& pack : hunt.iapBuyLimits)
        for (const ResourceData& reward : Read<IAPConfig>().GetData(pack.iapProductId).rewards)
            EXPECT_TRUE(reward.ResourceId() != wheelTicket);
}

TEST_F(EventTables, RushesAndTheTournamentHold) {
    for (const auto type : engine::enumValues<RushEventType>()) {
        const RushEventConfigItem& rush = Read<RushEventConfig>().GetItem(type);
        // An assertion, because the next line takes the first variant without asking whether there
        // is one.
        ASSERT_FALSE(rush.adaptiveDataItems.empty()) << engine::enumName(type);
        // The default variant must stand first, not merely somewhere in the list.
        EXPECT_EQ(rush.adaptiveDataItems[0].adaptiveDataId, AdaptiveDataIdEnum::Default);
        // Each variant needs at least one quest, as at() throws on an empty list, and the default
        // level of the first one must ask for more than 0.
        for (const RushEventAdaptiveDataConfigItem& variant : rush.adaptiveDataItems)
            EXPECT_GT(variant.questItems.at(0).DefaultLevel().questRequireNumberBigInt, 0);
    }
    EXPECT_GT(Read<RushShopEventConfig>().GetData().duration, 0);
    ExpectNumbered("RushShopEventConfig", Read<RushShopEventConfig>().GetData().dataIds,
                   &RushShopEventDataConfigItem::dataId);
    for (const IntervalTournamentEventRankTypeConfigItem& type :
         Read<IntervalTournamentEventConfig>().GetData().rankTypes)
        ExpectNumbered("IntervalTournamentEventConfig", type.rankConfigs,
                       &IntervalTournamentEventRankConfigItem::rankId);
}

TEST_F(EventTables, EveryEventWorldIsWhole) {
    for (int visualId = 1; visualId <= Constants::EVENT_OFFER_MAX_VISUAL_ID; ++visualId) {
        // Worlds are counted by visual id but their tables by data id. Should two visuals share a
        // data set, its tables are checked again from the cache, which goes by address.
        const int dataId = EventOfferConstant::GetDataIdFitWithVisualId(visualId);
        SCOPED_TRACE("data set " + std::to_string(dataId));
        const auto& stalls = Read<EventsOfferStallsConfig>(DataConfigKeys::GetEventOfferStallsConfig(dataId)).GetData();
        const auto& managers =
            Read<EventsOfferManagersConfig>(DataConfigKeys::GetEventOfferManagerConfig(dataId)).items.at(0).cards;
        const auto& renovates =
            Read<EventsOfferRenovatesConfig>(DataConfigKeys::GetEventOfferRenovatesConfig(dataId)).GetData().stalls;
        // The gold at the start must pay for the first stall, or nothing could ever be opened.
        EXPECT_GE(stalls.startGold, stalls.machines.at(0).unlockGoldRequiredBigInt);
        ExpectNumbered("stalls", stalls.machines, &EventsOfferStallsMachineConfigItem::stallId);
        ExpectNumbered("renovations", renovates, &EventsOfferRenovatesStallConfigItem::stallId);
        ExpectNumbered("managers", managers, &EventsOfferManagersCardConfigItem::id);
        // Both lists are numbered from 1, so equal sizes give each stall exactly one renovation.
        EXPECT_EQ(renovates.size(), stalls.machines.size());
        for (const EventsOfferStallsMachineConfigItem& stall : stalls.machines) {
            EXPECT_FALSE(stall.manuals.empty());
            EXPECT_GE(stall.stars.size(), 3u);
            EXPECT_EQ(stall.milestones.at(0).milestoneProfitLevel, 0) << "else the next price is nothing";
            // Exactly one manager must raise the profit of this stall; none fails as well as two.
            // Cards with another target are not counted.
            EXPECT_EQ(
                std::ranges::count(managers, stall.stallId, &EventsOfferManagersCardConfigItem::buffProfitTargetId), 1);
        }
        for (const EventsOfferManagersCardConfigItem& card : managers)
            ExpectText(EventOfferCardBuffTypeExtensions::GetLocalizeNameKey(card.type, card.buffProfitTargetId));

        // Shared by all columns, so an id that comes back in another column fails too; insert
        // answers false for an id already there.
        std::set<int> questIds;
        const auto& quests = Read<EventsOfferQuestsConfig>(DataConfigKeys::GetEventOfferQuestConfig(dataId)).GetData();
        for (const EventsOfferQuestsColumnConfigItem& column : quests.columns)
            for (const QuestConfigItem& quest : column.quests) EXPECT_TRUE(questIds.insert(quest.questId).second);
        const auto& matrix = Read<EventsOfferMatrixConfig>(DataConfigKeys::GetEventOfferMatrixConfig(dataId)).GetData();
        std::set<IAPProductId> packs;
        for (const EventsOfferMatrixSlotConfigItem& slot : matrix.slots)
            for (const EventsOfferMatrixSlotContentConfigItem& pack : slot.contents) {
                SCOPED_TRACE(engine::enumName(pack.iapProductId));
                EXPECT_TRUE(packs.insert(pack.iapProductId).second);
                // The two sides are unequal only if exactly one of the tables lists rewards. Both
                // filled would pay twice, and both empty would give nothing for the price.
                EXPECT_NE(pack.rewards.empty(), Read<IAPConfig>().GetData(pack.iapProductId).rewards.empty())
                    << "both tables are paid";
            }

        const auto& game =
            Read<EventsOfferMiniGameConfig>(DataConfigKeys::GetEventOfferMiniGameConfig(dataId)).GetData();
        ExpectNumbered("rewards", game.rewardsData, &EventsOfferMiniGameItemReward::slotId);
        // The id that comes back is compared to be sure that the pass has a row of its own.
        EXPECT_EQ(Read<IntervalActivityEventConfig>().GetData(game.activityPassId, false).dataId, game.activityPassId);
        const auto& stages =
            Read<EventsOfferStageRewardsConfig>(DataConfigKeys::GetEventOfferStageRewardsConfig(dataId)).GetData();
        // Declared outside both loops, so the amounts must rise from tier to tier and not just
        // within one: after a tier that ends at 500, the next must begin above 500. Starting from
        // 0 also demands that the first is positive.
        engine::BigInt last = 0;
        for (const auto& tier : stages.GetSuitableAdaptiveTierItem(0).tiers)
            for (const EventsOfferStageRewardsTierRewardConfigItem& reward : tier.rewards) {
                EXPECT_GT(reward.requireCurrencyMilestoneBigInt, last) << "stage " << reward.rewardId;
                last = reward.requireCurrencyMilestoneBigInt;
            }
        EXPECT_FALSE(
            Read<EventsOfferBotsConfig>(DataConfigKeys::GetEventOfferBotsConfig(dataId)).GetData().tiers.empty());
        // These four are only looked up in the catalogue; their contents are not read here.
        for (const std::string& address :
             {DataConfigKeys::GetEventOfferChestsConfig(dataId), DataConfigKeys::GetEventOfferGeneralConfig(dataId),
              DataConfigKeys::GetEventOfferRankRewardsConfig(dataId), DataConfigKeys::GetEventOfferShopConfig(dataId)})
            EXPECT_TRUE(engine::the<engine::Catalogue>().has(address, ".json")) << address;
    }
}

TEST_F(EventTables, SeasonsOfAKindWithoutRewardsUseTheNormalOnes) {
    EventsOfferStageRewardsConfigItem item;
    // The row with id 0 is put second on purpose: a request for 7 must find it by its id, which a
    // mere fallback to the first row, 5, would not do.
    item.adaptiveTierItems = {{.adaptiveDataId = 5}, {.adaptiveDataId = 0}, {.adaptiveDataId = 100}};
    EXPECT_EQ(item.GetSuitableAdaptiveTierItem(100).adaptiveDataId, 100);
    EXPECT_EQ(item.GetSuitableAdaptiveTierItem(7).adaptiveDataId, 0);
    // Only the row with id 5 is left, so without the wanted id and without 0 the first row has to
    // serve.
    item.adaptiveTierItems.resize(1);
    EXPECT_EQ(item.GetSuitableAdaptiveTierItem(7).adaptiveDataId, 5);
}

TEST_F(EventTables, UnknownSeasonsUseTheFirstRow) {
    BoatBreakerEventConfig table;
    // Two rows are enough to tell a match from the fallback: 2 must find the second row, while the
    // unknown 7 must give the first.
    table.items = {{.dataId = 1}, {.dataId = 2}};
    EXPECT_EQ(table.GetData(2).dataId, 2);
    EXPECT_EQ(table.GetData(7).dataId, 1);
}

}  // namespace
}  // namespace Runtime
