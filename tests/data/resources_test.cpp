/*
 * Checks how PlayerResourceOperation grants and spends resources of different kinds. A grant goes
 * in as an id and an amount and comes back as rows, which may name another kind than was asked
 * for; the tests compare them with the player documents, the messages, the quests counting along
 * and the tracked events. The config tables are so small that a draw by rarity has one candidate,
 * which makes those random grants predictable.
 */
#include "PlayerTest.h"
#include "core/messages/DataMessages.h"
#include "core/tables/characters/CharacterConfig.h"
#include "core/tables/characters/CostumeConfig.h"
#include "core/tables/looting/ArenaItemPackConfig.h"
#include "core/tables/looting/LootingEquipmentConfig.h"
#include "core/tables/looting/LootingZombieConfig.h"
#include "core/types/TypeExtensions.h"
#include "data/documents/PlayerEventOfferData.h"
#include "data/documents/PlayerLootingData.h"
#include "data/documents/PlayerPVPArenaData.h"
#include "data/documents/PlayerResourceInventoryData.h"
#include "data/documents/PlayerShopData.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/looting/PlayerLootingOperation.h"

using namespace Runtime;
using enum ResourceType;

namespace {

struct Resources : PlayerTest {
    // Rarity and tier decide what the draws can yield: rarity 2 leads to costume 1001 and zombie
    // pet 5, tier 2 to skin 4002. A second row with the same rarity would make the expected texts
    // a matter of luck.
    Resources()
        : PlayerTest({
              {"CostumeConfig", R"({"_items": [{"costumeId": 1001, "rarityType": 2}, {"costumeId": 1002}]})"},
              {"CostumeRarityConfig", R"({"items": []})"},
              {"PetConfig", R"({"_items": [{"petId": 1, "startRarity": 1}]})"},
              {"LootingEquipmentConfig", R"({"_items": [{"id": 4001, "tierType": 1}, {"id": 4002, "tierType": 2}]})"},
              {"LootingSkinSetConfig", R"({"items": []})"},
              {"LootingBoxCharmLevelConfig", R"({"items": [{"duplicates": [{}, {}, {"tierDuplicateCoin": 6}]}]})"},
              {"LootingFlagConfig", R"({"_items": [{"id": 1}, {"id": 7}]})"},
              {"LootingZombieRarityConfig", R"({"_items": []})"},
              {"LootingZombieConfig", R"({"_items": [{"id": 1, "rarity": 1}, {"id": 5, "rarity": 2}]})"},
              {"LootingCharacterLevelConfig", R"({"items": [{"level": 1, "maxLootingItemLevel": 6}]})"},
              {"LootingRarityEquipmentConfig", R"({"items": []})"},
              {"ArenaItemPackConfig", R"({"items": [{"id": 1, "equipmentId": 3007, "level": 4, "rarity": 3, "hp": 10,
                                       "presetStats": [{"statType": 1, "value": 0.5}]}]})"},
          }) {}

    static PlayerResourceOperation& gate() { return *player().PlayerResourceOperation; }
    // Flattens the returned rows so that kind, id, number and order are compared at once. A kind
    // without a name, such as ResourceType(40), makes the text start with a space.
    static std::string add(ResourceId id, int64_t amount) {
        std::string text;
        for (const ResourceData& row : gate().AddResource(id, amount, ResourceEarnSourceType::GiftCode))
            text += std::string(engine::enumName(row.resourceType)) + " " + std::to_string(row.resourceId) + " x" +
                    std::to_string(row.resourceNumber) + ", ";
        return text;
    }
    // Puts the player into an event with two manager cards, tied to stalls 9 and 1 by their third
    // value. Draws meant for the ordinary world have to come before this call.
    void enterEventWorld() {
        set(CurrentPlayer::IsInEventOffer, [] { return true; });
        set(CurrentStage::EventOfferManagerCards, [] {
            using Cards = std::vector<EventsOfferManagersCardConfigItem>;
            return Cards{{2, EventOfferCardBuffType::BonusProfitStation, 9, {}},
                         {3, EventOfferCardBuffType::BonusProfitStation, 1, {}}};
        });
    }
};

/// Every kind of grant: the rows that come back, and where it went.
TEST_F(Resources, EachKindReachesItsOwner) {
    const auto inventory = documents()->Resource();
    const auto looting = documents()->Looting();
    const auto event = documents()->EventOffer();
    set(CurrentStage::UnitToGivingGold, [] { return engine::BigInt(50); });
    set(CurrentStage::UnitToGivingGoldEventMiniGame, [] { return engine::BigInt(7); });
    const auto held = [&](ResourceId id) { return gate().GetResource(id).toInt64(); };
    const auto costumes = [&] {
        int64_t number = 0;
        for (const auto& [uid, costume] : inventory->Equipments) number += costume->Number;
        return number;
    };
    // The rows run in order on one player, and the expected values are running totals. Two eggs
    // and two pets make 4 pets, 100 gold and then 14 make 114, and 5 gems become 405 when flag 7
    // arrives a second time and is paid out as 400 gems. Moving or removing a row can change the
    // numbers after it.
    const struct {
        ResourceId id;
        int64_t amount;
        // What the caller gets back, after conversion. GivingGold 2 is two units of 50, so 100
        // gold; the event kind uses units of 7, so 14. Three draws from tier 2 meet skin 4002 each
        // time: the first is granted, the other two pay 6 coins each, reported as one row of 12.
        const char* granted;
        // A function and not a value, since it has to look after the grant has been made.
        std::function<int64_t()> kept;
        // Can differ from the amount: 4 skins leave 3 cards on character 12, and the pack with
        // level 4 gives an item of level 6, which is the maxLootingItemLevel set above.
        int64_t expected;
    } cases[] = {
        {MoneyType::Gem, 5, "Money 2 x5, ", [&] { return held(MoneyType::Gem); }, 5},
        {{GachaBox, 4}, 2, "GachaBox 4 x2, ", [&] { return held({GachaBox, 4}); }, 2},
        {{ResourceType(40), 4}, 2, " 4 x2, ", [&] { return held({ResourceType(40), 4}); }, 2},
        {{Costume, 1002}, 3, "Costume 1002 x3, ", costumes, 3},
        {{RandomCostume, 2}, 2, "Costume 1001 x1, Costume 1001 x1, ", costumes, 5},
        {{Blueprint, 1002}, 3, "Blueprint 1002 x3, ", [&] { return inventory->BluePrints[1002]->Number; }, 3},
        {{RandomBlueprint, 2}, 1, "Blueprint 1001 x1, ", [&] { return inventory->BluePrints[1001]->Number; }, 1},
        {{Egg, 2}, 2, "Egg 2 x2, ", [&] { return int64_t(inventory->Pets.size()); }, 2},
        {{Pet, 1}, 2, "Pet 1 x2, ", [&] { return int64_t(inventory->Pets.size()); }, 4},
        {{Skin, 12}, 4, "Skin 12 x4, ", [&] { return inventory->OwnedCharacters[12]->CurrentCard; }, 3},
        {{BoostProfit, 1},
         60,
         "BoostProfit 1 x60, ",
         [&] { return int64_t((documents()->Shop()->BoostProfitEndTime[1] - phone.now).totalSeconds()); },
         60},
        {{GivingGold, 0}, 2, "Money 1 x100, ", [&] { return held(MoneyType::Gold); }, 100},
        {{GivingGoldEvent, 0}, 2, "Money 1 x14, ", [&] { return held(MoneyType::Gold); }, 114},
        {{Flag, 7}, 1, "Flag 7 x1, ", [&] { return int64_t(looting->LootingFlags.size()); }, 2},
        {{Flag, 7}, 1, "Money 2 x400, ", [&] { return held(MoneyType::Gem); }, 405},
        {{ArenaBell, 2}, 1, "ArenaBell 2 x1, ", [&] { return documents()->PVPArena()->BellId; }, 2},
        {{LootingItemPack, 1}, 1, "LootingItemPack 1 x1, ", [&] { return looting->LootingEquipments[3]->Level; }, 6},
        {{LootingSkin, 4001}, 1, "LootingSkin 4001 x1, ", [&] { return looting->SkinOwned.contains(4001); }, 1},
        {{RandomLootingSkin, 2},
         3,
         "LootingSkin 4002 x1, Money 21 x12, ",
         [&] { return looting->SkinOwned.contains(4002); },
         1},
        {{ZombiePet, 1}, 1, "ZombiePet 1 x1, ", [&] { return held({ZombiePet, 1}); }, 1},
        {{RandomZombiePet, 2},
         2,
         "ZombiePet 5 x1, ZombiePet 5 x1, ",
         [&] { return looting->LootingZombiePets.at(1)->Number; },
         2},
        {{EventCharacterCard, 3}, 4, "EventCharacterCard 3 x4, ", [&] { return event->Managers[3]->CurrentCard; }, 4},
        {{EventMachineShard, 2}, 4, "EventMachineShard 2 x4, ", [&] { return event->Renovates[2]->CurrentCard; }, 4},
        {{RandomEventMachineShard, 0},
         3,
         "EventMachineShard 1 x3, ",
         [&] { return event->Renovates[1]->CurrentCard; },
         3},
        {{CharacterGachaBoxBaseEvent, 9},
         2,
         "CharacterGachaBox 5 x2, ",
         [&] { return held({CharacterGachaBox, 5}); },
         2},
    };
    engine::BigInt gemsHeard;
    subscriptions += WorldMessenger::Subscribe<UpdatedResourceMessage>(DataScope{}, [&](const auto& message) {
        // The message carries the new total, not the gain, so after grants of 5 and 400 the last
        // value heard is 405.
        if (message.ResourceId == MoneyType::Gem) gemsHeard = message.ResourceValue;
    });
    for (const auto& [id, amount, granted, kept, expected] : cases) {
        SCOPED_TRACE(granted);
        EXPECT_EQ(add(id, amount), granted);
        EXPECT_EQ(kept(), expected);
    }
    EXPECT_EQ(gemsHeard, 405) << "counters go by what they hear";
}

TEST_F(Resources, ManagerCardsFollowTheBuiltStalls) {
    int cards = 0;
    // Outside an event the draw is random and may spread the cards over several rows, so the sum
    // and the range of ids are checked instead of a text.
    for (const ResourceData& row :
         gate().AddResource({RandomEventCharacterCard, 0}, 50, ResourceEarnSourceType::GiftCode)) {
        cards += int(row.resourceNumber);
        EXPECT_TRUE(row.resourceId >= 1 && row.resourceId <= 7);
    }
    EXPECT_EQ(cards, 50);
    enterEventWorld();
    EXPECT_EQ(add({RandomEventCharacterCard, 0}, 5), "EventCharacterCard 3 x5, ");
    set(CurrentStage::HighestProfitPerSecondStallId, [] { return 9; });
    // The optimized draw goes for the stall that earns the most: stall 9 belongs to card 2, while
    // the random draw before gave card 3.
    EXPECT_EQ(add({OptimizeEventCharacterCard, 0}, 5), "EventCharacterCard 2 x5, ");
}

TEST_F(Resources, NothingToDrawGrantsAndTellsNothing) {
    // No row in the tables names rarity 6, or rarity 4 for zombie pets, and the optimized draw
    // runs outside an event. The result is an empty list, not a fallback item.
    for (const ResourceId id : {ResourceId(RandomCostume, 6), ResourceId(RandomBlueprint, 6),
                                ResourceId(RandomZombiePet, 4), ResourceId(OptimizeEventCharacterCard, 0)})
        EXPECT_EQ(add(id, 2), "");
    EXPECT_TRUE(tracker.events.empty());
}

TEST_F(Resources, GrantsAndSpendingAreReportedAndTracked) {
    const auto earned = count(QuestType::EarnEventCurrency), got = count(QuestType::GetEventCurrency);
    const auto spun = count(QuestType::SpinWheel), opened = count(QuestType::OpenGacha);
    const auto gems = count(QuestType::SpendMoney, int(MoneyType::Gem));
    add(MoneyType::EventCurrency, 3);
    EXPECT_EQ(earned->CurrentValue, 3);
    EXPECT_EQ(got->CurrentValue, 3);
    // No gems are held here, yet spending 5 counts as 5 for the quest and the balance ends at 0,
    // not below. RemoveResource does not refuse, so a caller that cares has to ask
    // IsEnoughResource first.
    for (const ResourceId id : {ResourceId(MoneyType::LuckyWheelSpin), ResourceId(PetGachaBox, 1),
                                ResourceId(MoneyType::Gold), ResourceId(MoneyType::Gem)})
        gate().RemoveResource(id, 5, ResourceSpendSourceType::UnlockVault, "x");
    EXPECT_EQ(spun->CurrentValue, 5);
    EXPECT_EQ(opened->CurrentValue, 5);
    EXPECT_EQ(gems->CurrentValue, 5);
    add(MoneyType::Gold, 1000);
    gate().AddResource(MoneyType::Gem, 10, ResourceEarnSourceType::Iap, "pack");
    // The last two numbers are the amount and the balance after it. Gold and the pet box leave no
    // event, and the Iap source turns earn_resource into buy_resource. Where no detail was passed,
    // two spaces stand side by side.
    const std::vector<std::string> expected = {
        "earn_resource Money 20000 GiftCode  3 3", "spend_resource Money 26 UnlockVault x 5 0",
        "spend_resource Money 2 UnlockVault x 5 0", "buy_resource Money 2 Iap pack 10 10"};
    EXPECT_EQ(tracker.events, expected);
}

// Whoever hears of new gems may spend them at once.
TEST_F(Resources, ListenersMayChangeResourcesAgain) {
    std::vector<engine::BigInt> heard;
    subscriptions += WorldMessenger::Subscribe<UpdatedResourceMessage>(DataScope{}, [&](const auto& message) {
        heard.push_back(message.ResourceValue);
        // The removal sends its own message while this one is still being handled. IsAdded is
        // false there, which ends the chain; without the check the listener would set itself off
        // again and again.
        if (message.IsAdded) gate().RemoveResource(message.ResourceId, 4, ResourceSpendSourceType::UnlockVault);
    });
    add(MoneyType::Gem, 10);
    EXPECT_EQ(heard, (std::vector<engine::BigInt>{10, 6}));
    EXPECT_TRUE(gate().IsEnoughResource(MoneyType::Gem, 6));
    EXPECT_FALSE(gate().IsEnoughResource(ResourceData(MoneyType::Gem, 7)));
}

TEST_F(Resources, ListsSkipEmptyRowsAndUseTheEventTheyCameFrom) {
    // The gem row has number 0 and drops out. The second has id 0 and number 2, and the 6 passed
    // at the end makes it box 7; without that argument the same kind became box 5 above.
    const ResourceRows rows = gate().AddResources({{MoneyType::Gem, 0}, {CharacterGachaBoxBaseEvent, 0, 2}},
                                                  ResourceEarnSourceType::GiftCode, "", false, false, 6);
    ASSERT_EQ(rows.size(), 1u);
    EXPECT_EQ(rows[0].ResourceId(), ResourceId(CharacterGachaBox, 7));
}

TEST(ResourceRarity, FollowsIdOrRow) {
    CostumeConfigItem costume;
    costume.rarityType = RarityType::Mythic;
    LootingEquipmentConfigItem skin;
    skin.tierType = SkinTierType::AA;
    // The rows passed in decide for Costume and LootingSkin, where AA counts as Legendary. The
    // other kinds here go by kind and id, and the unknown kind 40 falls back to Common.
    const std::pair<ResourceId, RarityType> cases[] = {{MoneyType::Gem, RarityType::Legendary},
                                                       {MoneyType::MasterPoint, RarityType::Rare},
                                                       {{Costume, 1001}, RarityType::Mythic},
                                                       {{GachaBox, 6}, RarityType::Legendary},
                                                       {{GachaBox, 3}, RarityType::Common},
                                                       {{PetGachaBox, 3}, RarityType::Epic},
                                                       {{CharacterGachaBox, 0}, RarityType::Legendary},
                                                       {{LootingSkin, 4001}, RarityType::Legendary},
                                                       {{RandomLootingSkin, 3}, RarityType::Epic},
                                                       {{ResourceType(40), 1}, RarityType::Common}};
    for (const auto& [id, rarity] : cases)
        EXPECT_EQ(ResourceTypeExtensions::GetRarity(id, costume, skin, {}, {}, {}), rarity) << id.raw;
}

}  // namespace
