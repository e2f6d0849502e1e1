/*
 * Checks promises that no single table can keep alone: a pack is worth what its sticker says,
 * rewards can be used where they are given, sure prizes can be reached, and rarer things are not
 * likelier. The fixture turns shop prices into dollars for one unit of a thing, and the first
 * tests add up packs with them. Its other helpers turn features into the stages that open them,
 * look at the shape of a list of chances, and count the wheel spins of a season. Prices are worked
 * out once from the tables and then shared by all tests.
 */
#include <algorithm>
#include <map>
#include <set>

#include "Tables.h"
#include "core/config/DataConfigKeys.h"
#include "core/tables/characters/CharacterConfig.h"
#include "core/tables/characters/CharacterGachaBoxConfig.h"
#include "core/tables/characters/ChestConfig.h"
#include "core/tables/characters/CostumeConfig.h"
#include "core/tables/characters/StageChestConfig.h"
#include "core/tables/event_offer/EventsOfferMatrixConfig.h"
#include "core/tables/event_offer/EventsOfferStageRewardsConfig.h"
#include "core/tables/events/BoatBreakerEventConfig.h"
#include "core/tables/events/EasterEggEventConfig.h"
#include "core/tables/events/MiniEventLuckyWheelConfig.h"
#include "core/tables/events/RushEventConfig.h"
#include "core/tables/events/RushShopEventConfig.h"
#include "core/tables/events/SlotMachineEventConfig.h"
#include "core/tables/features/BattlePassConfig.h"
#include "core/tables/features/ClaimHoursConfig.h"
#include "core/tables/features/IntervalActivityEventConfig.h"
#include "core/tables/looting/ArenaItemPackConfig.h"
#include "core/tables/looting/LootingBoxLevelConfig.h"
#include "core/tables/looting/LootingEquipmentConfig.h"
#include "core/tables/looting/LootingPetChestConfig.h"
#include "core/tables/looting/LootingTacticalChestConfig.h"
#include "core/tables/shop/FirstPurchaseConfig.h"
#include "core/tables/shop/IAPConfig.h"
#include "core/tables/shop/PiggyBankConfig.h"
#include "core/tables/shop/ShopIntervalRewardsConfig.h"
#include "core/tables/shop/ShopNormalConfig.h"
#include "core/tables/shop/SubscriptionIAPConfig.h"
#include "core/tables/world/CurrencyGuideConfig.h"
#include "core/tables/world/TemplateStallsWorldConfig.h"
#include "core/tables/world/TemplateUpgradesWorldConfig.h"
#include "core/tables/world/UnlockFeatureConfig.h"
#include "core/tables/world/WorldInfoConfig.h"
#include "core/tables/world/WorldStageQuestConfig.h"
#include "core/util/Constants.h"

namespace Runtime {
namespace {

/// What several tables promise together. No row is named, so that the next mistake is found too.
class Promises : public Tables {
protected:
    using enum ResourceType;
    using Stage = std::pair<int, int>;  // world and stage

    // Data sets are numbered from 1 to this. It is both the end of a loop and the number of the
    // last set, which one test uses alone.
    static constexpr int EVENT_DATA_SETS = 3;
    static const EventsOfferMatrixConfigItem& EventPacks(int dataId) {
        return Read<EventsOfferMatrixConfig>(DataConfigKeys::GetEventOfferMatrixConfig(dataId)).GetData();
    }

    // ---- What things are worth, in dollars, by what the game's own shops ask. What nobody sells is worth nothing.

    static constexpr std::array PACKS_OF_ONE_KIND{IAPProductId::BuyGem2,        IAPProductId::BuySkipAds2,
                                                  IAPProductId::BuyArenaTicket, IAPProductId::BuyTacticalTicket,
                                                  IAPProductId::BuyPetTicket,   IAPProductId::BuyPetBones,
                                                  IAPProductId::BuyThread,      IAPProductId::BuyShovels};

    // Adds price times amount for each row: 100 gems at 0.01 and 2 tickets at 0.50 make 2 dollars.
    // A row without a price adds 0, so it can only lower the worth of a pack and never helps a
    // sticker.
    static float Worth(const ResourceRows& rows) {
        float sum = 0;
        for (const ResourceData& row : rows) sum += WorthOfOne(row) * float(row.resourceNumber);
        return sum;
    }

    // Most things are looked up directly by their id. Gear, skins and costumes are not sold under
    // their own id, so they get their price from the way in which they can be had. Add a case here
    // for a new kind of that sort, or it falls to the default and counts as 0 when no shop sells
    // it.
    static float WorthOfOne(const ResourceData& item) {
        const int id = item.resourceId;
        const auto price = [](ResourceId of) { return Prices().contains(of.raw) ? Prices().at(of.raw) : 0; };
        switch (item.resourceType) {
            case LootingSkin:
                // The map is built anew for this call, so a tier that nobody sells is simply added
                // to the copy with 0.
                return SkinPrices()[Read<LootingEquipmentConfig>().GetData(id).tierType];
            case Costume:
                return CostumePrice(Read<CostumeConfig>().GetData(id).rarityType);
            case LootingItemPack:
                return CratesUntil(Read<ArenaItemPackConfig>().GetData(id)) * price(MoneyType::LootingTicket);
            // All gold of the giving event is priced as the one with id 1, whatever id the row
            // has.
            case GivingGoldEvent:
                return price({GivingGold, uint16_t(1)});
            case EventCharacterCard:
            case EventMachineShard:
                return 10 * price(MoneyType::Gem);  // as much as in the event's boxes
            default:
                return price(item.ResourceId());
        }
    }

    // Built on the first call, and the order of the steps matters. Packs for dollars come first,
    // since the normal shop needs the price of the currency it takes, and the rush shop comes
    // last. Because the first price stays, a thing sold for dollars keeps its dollar price even if
    // a shop sells it for less. Nothing called while the map is being filled may call Prices()
    // again, as the static is not ready yet.
    static const std::map<uint32_t, float>& Prices() {
        static const std::map<uint32_t, float> prices = [] {
            std::map<uint32_t, float> found;  // the first price of a thing counts
            const auto sell = [&](const ResourceData& item, float dollars) {
                // Turns the price of a lot into the price of one: 500 gems for 5 dollars make
                // 0.01. emplace leaves an entry that is already there untouched.
                found.emplace(item.ResourceId().raw, dollars / float(item.resourceNumber));
            };
            for (const IAPProductId id : PACKS_OF_ONE_KIND)
                sell(Read<IAPConfig>().GetData(id).rewards.at(0), Read<IAPConfig>().GetData(id).cost);
            // at() throws when the currency has no price yet, so a row may only cost something
            // from the packs or from a row above it. 100 gems at 0.01 for 4 pieces make 0.25 each.
            for (const ShopNormalConfigItem& row : Read<ShopNormalConfig>().items)
                sell(row.reward, found.at(row.cost.ResourceId().raw) * float(row.cost.resourceNumber));
            // A reward with raw id 0 is no plain resource and gets no price here; random skins are
            // priced by tier in SkinPrices.
            for (const auto& season : Read<RushShopEventConfig>().GetData().dataIds)
                for (const RushShopEventRewardConfigItem& row : season.rewards)
                    if (row.reward.ResourceId().raw != 0) sell(row.reward, float(row.cost) * RushCoin());
            found.emplace(ResourceId(MoneyType::RushEventCoin).raw, RushCoin());
            return found;
        }();
        return prices;
    }

    /// By what the rush shop asks for gems.
    static float RushCoin() {
        // Reads the gem pack itself, not Prices(), which calls this while it is being built. With
        // gems at 0.01, a row that gives 50 gems for 100 coins makes a coin worth 50 * 0.01 / 100
        // = 0.005. Only the first season counts, and without gems in it a coin is worth 0.
        const IAPConfigItem& gems = Read<IAPConfig>().GetData(IAPProductId::BuyGem2);
        for (const RushShopEventRewardConfigItem& row : Read<RushShopEventConfig>().GetData().dataIds.at(0).rewards)
            if (row.reward.ResourceId() == MoneyType::Gem)
                return gems.cost / float(gems.rewards.at(0).resourceNumber) * float(row.reward.resourceNumber) /
                       float(row.cost);
        return 0;
    }

    // The first row that names a tier sets its price, through all seasons in order.
    static std::map<SkinTierType, float> SkinPrices() {
        std::map<SkinTierType, float> prices;
        for (const auto& season : Read<RushShopEventConfig>().GetData().dataIds)
            for (const RushShopEventRewardConfigItem& row : season.rewards)
                prices.emplace(row.randomSkinRewardsTierType, float(row.cost) * RushCoin());
        return prices;
    }

    /// The cheapest box that always holds one.
    static float CostumePrice(RarityType rarity) {
        // Infinity means that no box was found yet, so the first fitting price always replaces it;
        // if none fits, it becomes 0 and does not spoil a sum. A row fits when its rate is at
        // least 1 and it gives the costume itself, not a blueprint.
        float price = INFINITY;
        for (const auto& [id, dollars] : Prices())
            if (ResourceId(id).ResourceType() == GachaBox)
                for (const ChestRateConfigItem& row : Read<ChestConfig>().GetData(ResourceId(id).Id()).rates)
                    if (row.boxRarity == rarity && row.rate >= 1 && !row.isBlueprint) price = std::min(price, dollars);
        return std::isfinite(price) ? price : 0;
    }

    /// On the level where crates begin to drop such gear; a sixth of it is for its slot.
    static float CratesUntil(const ArenaItemPackConfigItem& gear) {
        // Goes through the levels from the first and stops at the first one with a chance above 0.
        // A chance of 0.02 there means 6 / 0.02 = 300 crates, which WorthOfOne multiplies by the
        // price of a ticket. Rows with a chance of 0 are passed over, which also keeps the
        // division sound.
        for (const LootingBoxLevelConfigItem& box : Read<LootingBoxLevelConfig>().items)
            for (const LootingBoxLevelRarityConfigItem& row : box.rarityConfigItems)
                if (row.rarity == gear.rarity && row.star == gear.star && row.chance > 0) return 6 / row.chance;
        return 0;
    }

    // The sale and the value are two promises, and the larger one counts. For a cost of 10, a sale
    // of 0.5 claims an old price of 20 and a value of 3 claims 30, so the rows must be worth 30.
    // One cent is allowed for rounding. The sale is a fraction below 1, as 1 would divide by zero.
    static void ExpectWorth(std::string_view pack, const ResourceRows& rows, float cost, float sale, float value) {
        EXPECT_GE(Worth(rows) + 0.01f, std::max(cost / (1 - sale), cost * value)) << pack;
    }

    // ---- When things can be used

    static Stage Opens(UnlockFeatureType feature) {
        // World stands first in the pair, so comparing two stages puts (1, 7) before (2, 1).
        const UnlockFeatureConfigItem& row = Read<UnlockFeatureConfig>().GetData(feature);
        return {row.unlockWorldId, row.unlockStageId};
    }

    // Names the feature that must be open before a reward is of any use. Money other than gems
    // asks the currency guide. A resource type not listed here counts as None, so a new one that
    // needs a feature has to be added, or ExpectUse will not notice that it comes too early.
    static UnlockFeatureType FeatureThatUses(const ResourceData& item) {
        switch (item.resourceType) {
            case Money:  // gems are of use everywhere
                return item.ResourceId() == MoneyType::Gem
                           ? UnlockFeatureType::None
                           : Read<CurrencyGuideConfig>().GetData(MoneyType(item.resourceId)).restrictFeatureType;
            case Costume:
            case Blueprint:
            case GachaBox:
            case RandomCostume:
                return UnlockFeatureType::Equipments;
            case CharacterGachaBox:
                return UnlockFeatureType::SquadCollection;
            case LootingItemPack:
            case LootingSkin:
                return UnlockFeatureType::Looting;
            case PetGachaBox:
                return UnlockFeatureType::BattlePet;
            case RandomZombiePet:
                return UnlockFeatureType::ZombieCollection;
            case EventOfferGachaBox:
                return UnlockFeatureType::EventOffer;
            default:
                return UnlockFeatureType::None;
        }
    }

    // Every row must be usable at the stage where it is given; opening at that very stage is early
    // enough. None goes through the same lookup as the features.
    static void ExpectUse(const std::string& where, Stage stage, const ResourceRows& rows) {
        for (const ResourceData& row : rows)
            EXPECT_LE(Opens(FeatureThatUses(row)), stage)
                << where << ": " << engine::enumName(row.resourceType) << " " << row.resourceId;
    }

    // ---- Chances

    /// By rarity, they may rise to a peak and fall from there.
    template <class Row>
    static void ExpectOnePeak(const std::string& box, const std::vector<Row>& rows, float Row::* chance) {
        // Finds the first place where a chance is larger than the next one. From there on nothing
        // may rise again: 0.1, 0.5, 0.3, 0.1 passes, and 0.5, 0.3, 0.4 fails. Equal neighbours are
        // fine. A list that never falls has no peak to leave and is accepted. The rows must
        // already be in order of rarity, since only neighbours are compared.
        const auto falls = [=](const Row& row, const Row& rarer) { return row.*chance > rarer.*chance; };
        const auto peak = std::ranges::adjacent_find(rows, falls);
        if (peak == rows.end()) return;
        EXPECT_TRUE(std::is_sorted(peak, rows.end(), [=](const Row& a, const Row& b) { return a.*chance > b.*chance; }))
            << box << ": something rarer is likelier";
    }

    // ---- The wheel that the small events share

    static int Spins(const ResourceRows& rows) {
        // Counts only spins of the shared wheel; all other rewards in the rows are passed over.
        int spins = 0;
        for (const ResourceData& row : rows)
            if (row.ResourceId() == MoneyType::MiniEventLuckyWheelSpin) spins += int(row.resourceNumber);
        return spins;
    }

    /// All spins of a season, with everything that it sells.
    template <class Season>
    static void ExpectWheelInTime(const Season& season) {
        // Adds the most spins that a season can give: each pack as often as its limit allows, all
        // levels of its pass, and the first track of milestones. A pack of 10 spins with a limit
        // of 3 brings 30.
        int spins = 0;
        for (const BoughtIAPProductIdEventLimit& pack : season.iapBuyLimits)
            spins += pack.limitBuyProductId * Spins(Read<IAPConfig>().GetData(pack.iapProductId).rewards);
        for (const auto& level : season.battlePassMilestones) spins += Spins(level.rewards);
        for (const auto& milestone : season.milestoneTypes.at(0).milestones) spins += Spins({milestone.reward});
        // The wheel belongs to the season by its data id. Both the final prize and the last
        // milestone must need no more than the sum above.
        const auto& wheel = Read<MiniEventLuckyWheelConfig>().GetConfigById(season.miniEventLuckyWheelDataId);
        EXPECT_LE(wheel.finalRewardRequired, spins) << "season " << season.dataId;
        EXPECT_LE(wheel.milestones.back().milestoneRequired, spins) << "season " << season.dataId;
    }
};

// Packs with no claim, or with no rewards listed in their row, are left out of the first loop. The
// packs of the event offer follow with their own reward lists, then subscriptions, then the
// premium tracks of activities.
TEST_F(Promises, StickersHold) {
    for (const IAPConfigItem& pack : Read<IAPConfig>().items)
        if (pack.valueProfit > 0 && !pack.rewards.empty())
            ExpectWorth(engine::enumName(pack.productId), pack.rewards, pack.cost, pack.sale, pack.valueProfit);
    for (int dataId = 1; dataId <= EVENT_DATA_SETS; ++dataId)
        for (const EventsOfferMatrixSlotConfigItem& slot : EventPacks(dataId).slots)
            for (const EventsOfferMatrixSlotContentConfigItem& pack : slot.contents) {
                const IAPConfigItem& product = Read<IAPConfig>().GetData(pack.iapProductId);
                // A pack of the event offer can have a value in its slot and in its product; the
                // higher claim has to be kept.
                const float value = std::max(pack.profitValue, product.valueProfit);
                if (value > 0)
                    ExpectWorth(engine::enumName(pack.iapProductId), pack.rewards, product.cost, product.sale, value);
            }
    for (const SubscriptionIAPConfigItem& club : Read<SubscriptionIAPConfig>().items) {
        // A copy, to which the daily claim is added once for each day: 30 days of 10 gems count as
        // 300 gems on top of what comes at once. Every club is checked, and without a value its
        // sale still counts.
        ResourceRows rows = club.rewards;
        for (int day = 0; day < club.durationInDays; ++day)
            rows.insert(rows.end(), club.claimRewards.begin(), club.claimRewards.end());
        ExpectWorth(engine::enumName(club.productId), rows, club.cost, club.sale, club.valueProfit);
    }
    for (const IntervalActivityEventConfigItem& activity : Read<IntervalActivityEventConfig>().items)
        for (const IntervalActivityMilestoneTypeEventConfigItem& track : activity.milestoneTypes) {
            // The estimate is in gems, so the dollars are divided by the price of one: 20 dollars
            // at 0.01 are 2000 gems. Each premium track has to reach the estimate alone.
            float worth = 0;
            for (const auto& milestone : track.milestones) worth += Worth(milestone.premiumRewards);
            EXPECT_GE(worth / Worth({{MoneyType::Gem, 1}}), activity.estimateGem)
                << "activity " << activity.dataId << ", premium track " << track.milestoneTypeId;
        }
}

/// Packs are of a kind when their names differ by the last digits. Gear is left out: which is sold depends on the
/// stage.
TEST_F(Promises, MoreMoneyBuysNoLessForADollar) {
    // The inner map sorts itself by price, and the comparison at the end relies on that.
    std::map<std::string, std::map<float, float>> kinds;  // worth for a dollar by price
    const auto add = [&](IAPProductId id, const ResourceRows& rows) {
        const float cost = Read<IAPConfig>().GetData(id).cost;
        std::string kind(engine::enumName(id));
        // Cuts the digits at the end, so BuyGem1 and BuyGem2 become one kind. A name without
        // digits stays whole, because the erase then starts at its end.
        kind.erase(kind.find_last_not_of("0123456789") + 1);
        // When two packs of a kind cost the same, the better one counts. The first use of a price
        // puts in 0, which any worth replaces.
        if (!rows.empty() && !std::ranges::count(rows, LootingItemPack, &ResourceData::resourceType))
            kinds[kind][cost] = std::max(kinds[kind][cost], Worth(rows) / cost);
    };
    for (const IAPConfigItem& pack : Read<IAPConfig>().items) add(pack.productId, pack.rewards);
    // Only the last data set is added, so the packs of the others do not mix into its kinds.
    for (const EventsOfferMatrixSlotConfigItem& slot : EventPacks(EVENT_DATA_SETS).slots)
        for (const EventsOfferMatrixSlotContentConfigItem& pack : slot.contents) add(pack.iapProductId, pack.rewards);
    for (const auto& [kind, prices] : kinds)
        for (auto dearer = prices.begin(); dearer != prices.end(); ++dearer)
            if (dearer != prices.begin()) {
                // Each price is compared with the next lower one only, and may fall short by 5
                // percent: after 2.00 for a dollar, 1.90 still passes.
                EXPECT_GE(dearer->second, std::prev(dearer)->second * 0.95f) << kind << " for $" << dearer->first;
            }
}

TEST_F(Promises, MoneyBuysNoLessThanTheGemsThatItBuys) {
    // A thing from these packs keeps its dollar price in Prices(), so Worth here is what it costs
    // in dollars. The shop row asks gems for the same thing. If 10 tickets cost 100 gems at 0.01,
    // they may cost at most 1 dollar when bought directly, or the way through gems would be
    // cheaper.
    const float gem = Worth({{MoneyType::Gem, 1}});
    for (const IAPProductId id : PACKS_OF_ONE_KIND)
        for (const ShopNormalConfigItem& row : Read<ShopNormalConfig>().items)
            if (row.reward.ResourceId() == Read<IAPConfig>().GetData(id).rewards.at(0).ResourceId())
                EXPECT_LE(Worth({row.reward}), float(row.cost.resourceNumber) * gem) << engine::enumName(id);
}

TEST_F(Promises, WhatIsSoldOrGivenCanBeUsedThere) {
    // An unlock stage of 0 ties a pack to no stage, so there is nothing to compare it with.
    for (const IAPConfigItem& pack : Read<IAPConfig>().items)
        if (pack.unlockStageId > 0)
            ExpectUse(std::string(engine::enumName(pack.productId)), {pack.unlockWorldId, pack.unlockStageId},
                      pack.rewards);
    // Both what comes at once and what is claimed each day must be usable from the stage where the
    // club opens.
    for (const SubscriptionIAPConfigItem& club : Read<SubscriptionIAPConfig>().items)
        for (const ResourceRows& rows : {club.rewards, club.claimRewards})
            ExpectUse(std::string(engine::enumName(club.productId)), {club.unlockWorldId, club.unlockStageId}, rows);
    // The offer is opened by a feature itself, so the stage comes from the same table as the
    // features it is compared with.
    ExpectUse("the first purchase", Opens(UnlockFeatureType::FirstPurchase),
              Read<FirstPurchaseConfig>().GetData().rewards);
    for (const ShopIntervalRewardsConfigItem& row : Read<ShopIntervalRewardsConfig>().items)
        ExpectUse("free in the shop", {row.unlockWorldId, row.unlockStageId}, {row.reward});
    // Each level of a gift has its own stage and is measured by that one, so a later level may
    // give what an earlier one may not.
    for (const ClaimHoursConfigItem& gift : Read<ClaimHoursConfig>().items)
        for (const ClaimHoursLevelConfigItem& level : gift.items)
            ExpectUse("gift " + std::to_string(gift.id), {level.unlockWorldId, level.unlockStageId}, {level.reward});
    // Walks the seven stages of the first world. Quest rewards come during a stage and must be of
    // use there. The reward for completing it may wait for the next one, and after stage 7 that is
    // the first stage of world 2.
    for (int stage = 1; stage <= 7; ++stage) {
        const std::string name = "stage " + std::to_string(stage);
        for (const QuestConfigItem& quest :
             Read<WorldStageQuestConfig>(DataConfigKeys::GetStageQuests(1)).GetData(stage).quests)
            ExpectUse(name, {1, stage}, quest.DefaultLevel().rewards);
        ExpectUse(name, stage < 7 ? Stage{1, stage + 1} : Stage{2, 1},
                  Read<WorldInfoConfig>(DataConfigKeys::GetStageInfo(1)).GetInfo(stage).completeRewards);
    }
}

TEST_F(Promises, EverySurvivorCanBeHad) {
    // Holds the survivors that some season really gives, not all that a season box could hold.
    std::set<int> inSeasons;
    for (int visual = 1; visual <= Constants::EVENT_OFFER_MAX_VISUAL_ID; ++visual) {
        const int dataId = EventOfferConstant::GetDataIdFitWithVisualId(visual);
        const auto& stages =
            Read<EventsOfferStageRewardsConfig>(DataConfigKeys::GetEventOfferStageRewardsConfig(dataId)).GetData();
        // The box counts only if some tier of the season hands it out. The tiers are those found
        // for the adaptive value 0.
        bool isGiven = false;
        for (const auto& tier : stages.GetSuitableAdaptiveTierItem(0).tiers)
            for (const auto& row : tier.rewards) isGiven |= row.reward.resourceType == CharacterGachaBoxBaseEvent;
        // The box depends on the visual, while the data set may serve several visuals, so both are
        // looked up for each visual.
        const int box = EventOfferConstant::GetEventCharacterGachaBox(visual, 1);
        for (const SpecialCharacterId& special : Read<CharacterGachaBoxConfig>().GetData(box).specialCharacterIds)
            if (isGiven) inSeasons.insert(special.specialCharacterId);
    }
    int survivors = 0;
    // Everyone who can be collected is counted. Those kept out of the normal pool must also be
    // found in a season, since they have no other way in here.
    for (const auto& [id, survivor] : Read<CharacterConfig>().map) {
        survivors += survivor.canCollect;
        if (survivor.canCollect && survivor.ignoredNormalPool) {
            EXPECT_TRUE(inSeasons.contains(id)) << id;
        }
    }
    // The last milestone of the collecting pass may not ask for more survivors than there are.
    EXPECT_GE(survivors, Read<BattlePassConfig>().GetData(BattlePassType::CollectCharacter).milestones.back().required);
}

TEST_F(Promises, SurePrizesComeInTheirTime) {
    // The three events have different row types, but the template needs only the members that it
    // names, so each is checked by the same sum.
    for (const auto& season : Read<BoatBreakerEventConfig>().items) ExpectWheelInTime(season);
    for (const auto& season : Read<EasterEggEventConfig>().items) ExpectWheelInTime(season);
    for (const auto& season : Read<SlotMachineEventConfig>().items) ExpectWheelInTime(season);

    // Nobody finishes more than three of the largest stages in the day of a piggy bank or the two of a rush.
    constexpr int STAGES = 3, STALLS = 6;
    // The bonus comes once for each upgrade. With a bonus of 2 and 50 upgrades in a stage, three
    // stages fill at most 300 gems, and no milestone may lie above that.
    const auto& upgrades = Read<TemplateUpgradesWorldConfig>(DataConfigKeys::GetTemplateUpgrades(601)).GetUpgrades();
    for (const PiggyBankMilestoneConfigItem& bank : Read<PiggyBankConfig>().Data().milestones)
        EXPECT_LE(bank.gemMilestone, bank.bonusEachUpgrade * STAGES * int(upgrades.upgrades.size()));
    // The stars of the last entry are the most that one stall can give; with 20 of them the limit
    // is 3 * 6 * 20 = 360.
    const auto* stalls =
        Read<TemplateStallsWorldConfig>(DataConfigKeys::GetTemplateStalls(STALLS)).TryGetStallsMachines(STALLS);
    for (const auto& variant : Read<RushEventConfig>().GetItem(RushEventType::Star).adaptiveDataItems)
        for (const QuestConfigItem& quest : variant.questItems)
            EXPECT_LE(quest.DefaultLevel().questRequireNumberBigInt, STAGES * STALLS * (stalls->stars.back().star));
}

// Each kind of box names its chance differently, so the member goes along as a pointer. The first
// four loops trust the order of the rows in the table; for looting boxes another test compares
// that order with the equipment rarities.
TEST_F(Promises, RarerIsNeverLikelier) {
    for (const auto& box : Read<LootingBoxLevelConfig>().items)
        ExpectOnePeak("crates " + std::to_string(box.level), box.rarityConfigItems,
                      &LootingBoxLevelRarityConfigItem::chance);
    for (const auto& box : Read<LootingTacticalChestConfig>().items)
        ExpectOnePeak("tactical chest " + std::to_string(box.level), box.rarityConfigItems,
                      &LootingTacticalChestRarityConfigItem::rate);
    for (const auto& box : Read<LootingPetChestConfig>().items)
        ExpectOnePeak("pet chest " + std::to_string(box.id), box.rates, &LootingPetChestRarityConfigItem::rate);
    for (const auto& box : Read<CharacterGachaBoxConfig>().items)
        ExpectOnePeak("survivor box " + std::to_string(box.gachaBoxId), box.rates,
                      &CharaccterGachaBoxRateConfigItem::boxRate);
    for (const auto& box : Read<StageChestConfig>().items) {
        // A stage chest mixes resource types in one list, and chances can only be compared within
        // a type, so the rows are split first.
        std::map<ResourceType, std::vector<StageChestRateConfigItem>> kinds;
        for (const StageChestRateConfigItem& row : box.rates) kinds[row.resourceType].push_back(row);
        // Money is taken out before the check, so its chances may go up and down freely.
        kinds.erase(Money);
        for (auto& [kind, rows] : kinds) {
            // ExpectOnePeak looks at neighbours, so the rows are put in order of resource id,
            // which stands for the rarity here.
            std::ranges::sort(rows, {}, &StageChestRateConfigItem::resourceId);
            ExpectOnePeak("stage chest " + std::to_string(box.id), rows, &StageChestRateConfigItem::rate);
        }
    }
}

}  // namespace
}  // namespace Runtime
