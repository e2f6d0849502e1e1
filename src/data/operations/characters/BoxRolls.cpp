/*
 * Opens boxes: it rolls their contents from the tables, adds what open events give, grants it all,
 * removes the boxes and asks for a save. The draw helpers only build rows; OpenBoxes picks one by
 * the kind of box and hands its rows to a shared step that grants first and spends last, so a draw
 * that throws leaves the player as before. Pet boxes go their own way, since they yield pets and
 * not rows, but end in the same SpendBoxes. The tables have to be loaded before the first call.
 */
#include "data/operations/characters/BoxRolls.h"

#include <algorithm>
#include <stdexcept>

#include "core/Get.h"
#include "core/config/DataConfigManager.h"
#include "core/tables/characters/CharacterConfig.h"
#include "core/tables/characters/CharacterGachaBoxConfig.h"
#include "core/tables/characters/ChestConfig.h"
#include "core/tables/characters/StageChestConfig.h"
#include "core/tables/looting/LootingPetChestConfig.h"
#include "core/tables/looting/LootingPetConfig.h"
#include "core/util/Constants.h"
#include "core/util/CurrentStage.h"
#include "core/util/MathHelper.h"
#include "data/documents/LootingRecords.h"
#include "data/documents/PlayerEventOfferData.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/event_offer/PlayerEventOfferOperation.h"
#include "data/operations/events/MiniGameEventOperations.h"
#include "data/operations/events/PlayerIntervalTournamentEventOperation.h"
#include "data/operations/looting/PlayerLootingOperation.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/number/Random.h"
#include "engine/text/Format.h"

namespace Runtime {
namespace {

using engine::Random;

// Compared for equality with the number of the current looting enemy: at 2 or 4 a box holds no
// gift.
constexpr int BOSS_AFTER_GIFT = 3;
constexpr uint16_t BOSS_GIFT = 3004;

// Dereferences what the config manager holds, without a check, so the table must already be
// loaded.
template <class Table>
const Table& BoxTable() {
    return *Get<DataConfigManager>().GetData<Table>();
}

// The answer refers into `rows`, so the caller has to keep them alive as long as it uses the row.
// If several rows share an id, the first one wins.
template <class Rows, class Row>
const Row& RowOfBox(const Rows& rows, int32_t Row::* key, int boxId) {
    const auto row = std::ranges::find(rows, boxId, key);
    if (row == rows.end()) throw std::runtime_error("the tables have no box " + std::to_string(boxId));
    return *row;
}

const ChestConfigItem& GachaBoxRow(int id) { return RowOfBox(BoxTable<ChestConfig>().items, &ChestConfigItem::id, id); }

bool Succeeds(float chance) { return Random::value() <= chance; }

// Guards the draws below: with an empty pool, an index would point at nothing.
void RequireChoice(const auto& pool) {
    if (pool.empty()) throw std::runtime_error("a box has nothing to draw from");
}

// The size is passed as the upper end, so this relies on the integer range leaving that end out:
// of 3 ids, the indices are 0, 1 and 2.
uint16_t AnyOf(const std::vector<int>& ids) {
    RequireChoice(ids);
    return uint16_t(ids[size_t(Random::range(0, int(ids.size())))]);
}

// The weights are copied in the order of the rows, so the index that is drawn from them fits
// `rows` too. The answer refers into `rows`.
template <class Row>
const Row& ByWeight(const std::vector<Row>& rows, float Row::* weight) {
    RequireChoice(rows);
    std::vector<float> weights;
    for (const Row& row : rows) weights.push_back(row.*weight);
    return rows[size_t(MathHelper::RandomChoiceFollowingDistribution(weights))];
}

// For rewards that aren't rolled: 5 boxes with 20 of something add one row of 100, not five rows.
void AppendTimes(ResourceRows& to, const ResourceRows& rows, int times) {
    for (const ResourceData& row : rows) to.emplace_back(row.ResourceId(), row.resourceNumber * times);
}

// The fixed rewards are multiplied by the count, but each rate is rolled anew for each box: 3
// boxes with 4 rates make 12 rolls, and one box may yield several items or none of them. The boss
// gift needs all three: a caller that allows it, a boss reward box and the right enemy number.
ResourceRows DrawGachaBoxes(int boxId, int count, bool withBossGift) {
    const ChestConfigItem& box = GachaBoxRow(boxId);
    const bool holdsGift = withBossGift && ChestConfigItemExtentions::IsBossFightReward(box) &&
                           Get<SaveLoadManager>().PlayerLootingOperation->LootingEnemyIdNumber() == BOSS_AFTER_GIFT;
    ResourceRows rows;
    AppendTimes(rows, box.bonusRewards, count);
    for (int i = 0; i < count; ++i)
        for (const ChestRateConfigItem& rate : box.rates) {
            using enum ResourceType;
            // Asked before the roll, so the gift is certain: it takes the place of the Rare row,
            // whatever its rate. Without a forced id, the row is of a random kind and carries the
            // rarity where the id would stand.
            if (holdsGift && rate.boxRarity == RarityType::Rare)
                rows.emplace_back(Costume, BOSS_GIFT, 1);
            else if (!Succeeds(rate.rate))
                continue;
            else if (rate.forceEquipmentId != 0)
                rows.emplace_back(rate.isBlueprint ? Blueprint : Costume, rate.forceEquipmentId, rate.itemNumber);
            else
                rows.emplace_back(rate.isBlueprint ? RandomBlueprint : RandomCostume, uint16_t(rate.boxRarity),
                                  rate.itemNumber);
        }
    return rows;
}

ResourceRows DrawStageChests(int chestId, int count) {
    const StageChestConfigItem& chest = BoxTable<StageChestConfig>().GetData(chestId);
    ResourceRows rows;
    AppendTimes(rows, chest.guaranteedRewards, count);
    // Each rate is rolled by itself, once for each chest; the amount is drawn only after the roll
    // has succeeded.
    for (int i = 0; i < count; ++i)
        for (const StageChestRateConfigItem& rate : chest.rates)
            if (Succeeds(rate.rate))
                rows.emplace_back(rate.resourceType, rate.resourceId,
                                  Random::range(rate.minResourceNumber, rate.maxResourceNumber));
    return rows;
}

/// Epic managers help everywhere; the rare ones run a stall, at most the next to be built.
std::vector<int> ManagersToDraw(RarityType rarity, int lastBuiltStall) {
    // Any rarity but Rare and Epic leaves this list empty.
    std::vector<int> ids;
    for (const EventsOfferManagersCardConfigItem& card : CurrentStage::EventOfferManagerCards()) {
        // The type of the card decides which rule holds: a stall's card is drawn only as Rare, any
        // other only as Epic. With stall 2 as the last one built, cards for stalls up to 3 pass;
        // with none built, only those up to stall 1.
        const bool runsStall = card.type == EventOfferCardBuffType::BonusProfitStation;
        if (runsStall ? rarity == RarityType::Rare && card.buffProfitTargetId <= lastBuiltStall + 1
                      : rarity == RarityType::Epic)
            ids.push_back(card.id);
    }
    return ids;
}

ResourceRows DrawEventBox(int boxId) {
    // Kept in a local, since `box` refers into it until the end of the draw.
    const auto boxes = CurrentStage::EventOfferChests();
    const auto& box = RowOfBox(boxes, &EventsOfferChestsChestConfigItem::chestId, boxId);
    std::vector<int> stalls = Get<SaveLoadManager>().PlayerEventOfferOperation->BuiltStallIds();
    const int lastBuiltStall = stalls.empty() ? 0 : std::ranges::max(stalls);
    // Shards need some stall to belong to, so the first one stands in when none is built. This has
    // to come after `lastBuiltStall` is set: otherwise that would be 1 instead of 0, and managers
    // of stall 2 would be drawn too early.
    if (stalls.empty()) stalls = {1};

    ResourceRows rows;
    for (int i = 0; i < box.shardNumber; ++i)
        if (Succeeds(box.shardChance)) rows.emplace_back(ResourceType::EventMachineShard, AnyOf(stalls), 1);
    // The managers are gathered once for each row of cards and then drawn with repeats. An empty
    // list throws only if a roll succeeds, and even then nothing has been granted yet.
    for (const EventsOfferChestsChestCardConfigItem& cards : box.cards) {
        const std::vector<int> managers = ManagersToDraw(cards.cardRarityType, lastBuiltStall);
        for (int i = 0; i < cards.cardNumber; ++i)
            if (Succeeds(cards.cardChance)) rows.emplace_back(ResourceType::EventCharacterCard, AnyOf(managers), 1);
    }
    // A range from 0 to 0 adds no row, so the player isn't shown a reward of nothing.
    if (box.maxGivingCurrency > box.minGivingCurrency)
        rows.emplace_back(MoneyType::EventCurrency, Random::range(box.minGivingCurrency, box.maxGivingCurrency));
    if (box.givingGold > 0) rows.emplace_back(ResourceType::GivingGold, 0, box.givingGold);
    if (box.maxGem > box.minGem) rows.emplace_back(MoneyType::Gem, Random::range(box.minGem, box.maxGem));
    return rows;
}

bool IsSpecialIn(const CharacterGachaBoxConfigItem& box, int characterId) {
    return std::ranges::count(box.specialCharacterIds, characterId, &SpecialCharacterId::specialCharacterId) > 0;
}

// A survivor that is kept out of the normal pool can be drawn only from a box that names it as
// special. The pairs compare the world first and then the stage: at world 2, stage 1, one unlocked
// at (1, 5) passes and one at (2, 2) doesn't.
std::vector<int> SurvivorsToDraw(const CharacterGachaBoxConfigItem& box, RarityType rarity) {
    const PlayerWorldOperation& world = *Get<SaveLoadManager>().PlayerWorldOperation;
    const std::pair reached(world.CurrentWorldId(), world.CurrentStageId());
    std::vector<int> ids;
    for (const auto& [id, row] : BoxTable<CharacterConfig>().map)
        if (row.rarityType == rarity && row.canCollect && (!row.ignoredNormalPool || IsSpecialIn(box, id)) &&
            std::pair(row.unlockWorldId, row.unlockStageId) <= reached)
            ids.push_back(id);
    return ids;
}

// Draws the rarity first, by weight, and then a survivor of that rarity.
uint16_t DrawSurvivor(const CharacterGachaBoxConfigItem& box) {
    RarityType rarity = ByWeight(box.rates, &CharaccterGachaBoxRateConfigItem::boxRate).boxRarityType;
    std::vector<int> ids = SurvivorsToDraw(box, rarity);
    // Early on, a rarity may have nobody who is unlocked yet. The rarity of the first rate row is
    // the fallback, so that row should have someone from the start; if it has nobody either, AnyOf
    // throws.
    if (ids.empty()) {
        rarity = box.rates.front().boxRarityType;
        ids = SurvivorsToDraw(box, rarity);
    }
    if (box.specialCharacterIds.empty()) return AnyOf(ids);
    // Asked with the rarity that is really used, after the fallback. The answer picks one side,
    // either the special survivors or the others.
    const bool wantsSpecial = EventOfferConstant::ShouldChooseCharacterOnEvent(rarity);
    // A copy, because the filter may remove everyone; then the draw goes back to the full list and
    // ignores the wish.
    std::vector<int> wanted = ids;
    std::erase_if(wanted, [&](int id) { return IsSpecialIn(box, id) != wantsSpecial; });
    return AnyOf(wanted.empty() ? ids : wanted);
}

// Forced survivors replace the random draw altogether: each comes once for each box, and
// `itemNumber` plays no part. Without them, 3 boxes with 2 items each make 6 separate draws.
ResourceRows DrawSurvivorBoxes(int boxId, int count) {
    const CharacterGachaBoxConfigItem& box = BoxTable<CharacterGachaBoxConfig>().GetData(boxId);
    ResourceRows rows;
    for (const ForceCharacterId& forced : box.forceCharacterIds)
        rows.emplace_back(ResourceType::Skin, forced.forceCharacterId, count);
    if (!rows.empty()) return rows;
    for (int i = 0; i < count * box.itemNumber; ++i) rows.emplace_back(ResourceType::Skin, DrawSurvivor(box), 1);
    return rows;
}

// The last step of an opening, so the save it asks for comes after both the grant and the removal.
void SpendBoxes(ResourceId box, int count, ResourceSpendSourceType source) {
    Get<SaveLoadManager>().PlayerResourceOperation->RemoveResource(box, count, source, std::to_string(box.Id()));
    Get<SaveLoadManager>().Save(false, false);
}

// Opens all `count` boxes or none: asking for 5 with 4 owned gives an empty answer and spends
// nothing.
ResourceRows OpenBoxes(ResourceId box, int count, bool withBossGift) {
    if (count < 1 || BoxRolls::Owned(box) < count) return {};
    std::string sourceId = std::to_string(box.Id());
    // The draw is an argument, so it has finished before this runs. Whatever may throw over
    // missing rows, the event bonuses included, comes before AddResources. `sourceId` is captured
    // by reference, so a case may still change it before the call.
    const auto grant = [&](ResourceRows drawn, ResourceEarnSourceType earned, ResourceSpendSourceType spent) {
        AppendTimes(drawn, BoxRolls::EventBonuses(box), count);
        const ResourceRows granted = Get<SaveLoadManager>().PlayerResourceOperation->AddResources(
            ResourceDataExtenstions::MergeRewards({drawn}), earned, sourceId);
        SpendBoxes(box, count, spent);
        return granted;
    };
    using Earned = ResourceEarnSourceType;
    using Spent = ResourceSpendSourceType;
    switch (box.ResourceType()) {
        case ResourceType::GachaBox:
            return grant(DrawGachaBoxes(box.Id(), count, withBossGift), Earned::Gacha, Spent::Gacha);
        case ResourceType::StageChest:
            return grant(DrawStageChests(box.Id(), count), Earned::StageChest, Spent::StageChest);
        // Merged once more after the grant, so equal rewards among the granted rows come back as
        // one.
        case ResourceType::CharacterGachaBox:
            return ResourceDataExtenstions::MergeRewards(
                {grant(DrawSurvivorBoxes(box.Id(), count), Earned::CharacterGachaBox, Spent::Gacha)});
        case ResourceType::EventOfferGachaBox: {
            const PlayerEventOfferOperation& event = *Get<SaveLoadManager>().PlayerEventOfferOperation;
            // Rewards are booked under the event and the box together, while SpendBoxes still
            // books the removal under the id of the box alone.
            sourceId = engine::formatText("{0}_{1}_{2}", event.DataId(), event.VisualId(), sourceId);
            return grant(DrawEventBox(box.Id()), Earned::EventOfferGachaBox, Spent::EventOfferGachaBox);
        }
        // Pet boxes end here too, unspent; they are opened by OpenPetBoxes.
        default:
            return {};
    }
}

// A bonus needs both a number in the row and an event that the player can access. The ticket comes
// only along with the serum, one for each box.
ResourceRows BonusesOfRow(const auto& row, bool withTicket = false) {
    const SaveLoadManager& player = Get<SaveLoadManager>();
    ResourceRows rows;
    if (row.bonusZombieHunt > 0 && player.PlayerZombieHuntEventOperation->CanAccess()) {
        rows.emplace_back(MoneyType::ZombieSerum, row.bonusZombieHunt);
        if (withTicket) rows.emplace_back(MoneyType::ZombieHuntTicket, 1);
    }
    if (row.bonusTournamentPoint > 0 && player.PlayerIntervalTournamentEventOperation->CanAccess())
        rows.emplace_back(MoneyType::IntervalTournamentCoin, row.bonusTournamentPoint);
    return rows;
}

}  // namespace

// The first three loads are started before anything is awaited, and the task ends only when all
// four tables are there. The tables of survivors and pets, which the draws read too, aren't loaded
// here.
engine::Task<> BoxRolls::LoadTables() {
    DataConfigManager& tables = Get<DataConfigManager>();
    const auto gachaBoxes = tables.Load<ChestConfig>();  // all at once: the player waits
    const auto stageChests = tables.Load<StageChestConfig>();
    const auto survivorBoxes = tables.Load<CharacterGachaBoxConfig>();
    co_await tables.Load<LootingPetChestConfig>();
    co_await gachaBoxes;
    co_await stageChests;
    co_await survivorBoxes;
}

// Follows the order of `kinds`; a kind that is named twice is listed twice, and one without a
// branch below adds nothing.
std::vector<ResourceId> BoxRolls::Boxes(std::initializer_list<ResourceType> kinds) {
    std::vector<ResourceId> boxes;
    for (const ResourceType kind : kinds) {
        using enum ResourceType;
        const auto add = [&](const auto& table, auto id) {
            for (const auto& row : table.items) boxes.emplace_back(kind, uint16_t(row.*id));
        };
        if (kind == GachaBox) add(BoxTable<ChestConfig>(), &ChestConfigItem::id);
        if (kind == StageChest) add(BoxTable<StageChestConfig>(), &StageChestConfigItem::id);
        if (kind == PetGachaBox) add(BoxTable<LootingPetChestConfig>(), &LootingPetChestConfigItem::id);
        if (kind == CharacterGachaBox)
            add(BoxTable<CharacterGachaBoxConfig>(), &CharacterGachaBoxConfigItem::gachaBoxId);
    }
    return boxes;
}

// Counts for a single box; OpenBoxes multiplies it by the number opened.
ResourceRows BoxRolls::EventBonuses(ResourceId box) {
    switch (box.ResourceType()) {
        case ResourceType::GachaBox: {
            const ChestConfigItem& row = GachaBoxRow(box.Id());
            return BonusesOfRow(row, ChestConfigItemExtentions::IsBossFightReward(row));
        }
        case ResourceType::StageChest:
            return BonusesOfRow(BoxTable<StageChestConfig>().GetData(box.Id()));
        case ResourceType::CharacterGachaBox:
            return BonusesOfRow(BoxTable<CharacterGachaBoxConfig>().GetData(box.Id()));
        default:
            return {};
    }
}

ResourceRows BoxRolls::OpenOne(ResourceId box) { return OpenBoxes(box, 1, true); }

// Needs an owned box and spends it like a real opening.
void BoxRolls::OpenEventBoxForTest(int boxId) {
    const ResourceId box(ResourceType::EventOfferGachaBox, uint16_t(boxId));
    if (Owned(box) < 1) return;
    Get<SaveLoadManager>().PlayerResourceOperation->AddResources(
        ResourceDataExtenstions::MergeRewards({DrawEventBox(boxId)}), ResourceEarnSourceType::None);
    SpendBoxes(box, 1, ResourceSpendSourceType::EventOfferGachaBox);
}

// Event boxes are refused because DrawEventBox draws for a single box, while OpenBoxes would spend
// the whole count.
ResourceRows BoxRolls::OpenAll(ResourceId box) {
    if (box.ResourceType() == ResourceType::EventOfferGachaBox) return {};
    return ResourceDataExtenstions::MergeRewards({OpenBoxes(box, Owned(box), false)});
}

// Unlike OpenBoxes, it lowers a count that is too high: asked for 10 with 4 owned, it opens 4.
std::vector<BoxRolls::Pet> BoxRolls::OpenPetBoxes(int boxId, int count) {
    const ResourceId box(ResourceType::PetGachaBox, uint16_t(boxId));
    count = std::min(count, Owned(box));
    if (count < 1) return {};
    const auto& rates = BoxTable<LootingPetChestConfig>().GetData(boxId).rates;
    RequireChoice(rates);  // before the first draw is counted
    PlayerLootingOperation& looting = *Get<SaveLoadManager>().PlayerLootingOperation;
    std::vector<Pet> pets;
    for (int i = 0; i < count; ++i) {
        // Lives as long as the turn of the loop, since `drawn` may refer to it until the pet is
        // created.
        const LootingPetChestRarityConfigItem promised{.rarity = RarityType::Epic, .petStar = 1};
        // GachaPet is asked once for each box. When it says yes, the promised Epic pet replaces
        // the weighted draw; the kind of pet is drawn apart from the rarity either way.
        const auto& drawn = looting.GachaPet() ? promised : ByWeight(rates, &LootingPetChestRarityConfigItem::rate);
        const int petId = BoxTable<LootingPetConfig>().GetRandomData();
        pets.push_back(looting.CreateNewLootingPetData(petId, drawn.rarity, drawn.petStar));
    }
    SpendBoxes(box, count, ResourceSpendSourceType::Gacha);
    return pets;
}

// Openings count whole boxes, so the stored number becomes an int here.
int BoxRolls::Owned(ResourceId box) {
    return MathHelper::Truncate(float(Get<SaveLoadManager>().PlayerResourceOperation->GetResource(box).toDouble()));
}

}  // namespace Runtime
