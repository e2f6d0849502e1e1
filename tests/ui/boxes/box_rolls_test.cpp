/*
 * Checks what boxes yield without opening a window. A test gives the player boxes, opens them
 * through BoxRolls and compares the returned rows, written out as text, or the sums over many
 * rows. Several tests rewrite config tables or the player's counters first, so that the result is
 * fixed. Failed openings matter too: the box has to remain with the player. The last test goes
 * through the real tables and looks for a model, a name and sound rate rows.
 */
#include "BoxTest.h"
#include "core/tables/characters/CharacterConfig.h"
#include "core/tables/characters/CharacterGachaBoxConfig.h"
#include "core/tables/characters/CostumeConfig.h"
#include "core/tables/characters/StageChestConfig.h"
#include "data/documents/LootingRecords.h"
#include "data/documents/PlayerLootingData.h"
#include "data/documents/PlayerSegmentData.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/operations/event_offer/PlayerEventOfferOperation.h"
#include "data/operations/events/PlayerGeneralRankOperation.h"
#include "data/operations/events/PlayerIntervalTournamentEventOperation.h"
#include "engine/templates/Templates.h"
#include "ui/common/resources/ResourceInfo.h"
#include "ui/rewards/boxes/GachaBoxHolder.h"

namespace Runtime {
namespace {

struct BoxRollsTest : BoxTest {
    // Keeps the order of the rows and ends each with a comma and a space, so expected texts end
    // that way as well; no rows give an empty text.
    static std::string told(const ResourceRows& rows) {
        std::string words;
        for (const ResourceData& row : rows)
            words += std::string(engine::enumName(row.resourceType)) + " " + std::to_string(row.resourceId) + " x" +
                     std::to_string(row.resourceNumber) + ", ";
        return words;
    }
    // Hands over the box first, so a successful opening leaves the player with as many as before.
    static std::string openOne(ResourceId box) {
        give(box);
        return told(BoxRolls::OpenOne(box));
    }
};

// Every chest row gets the same content, so any difference between the boss box and the arena box
// comes from the code and not from the tables.
TEST_F(BoxRollsTest, OnlyASingleBossBoxHoldsTheGiftAndAllAreAddedUp) {
    const ResourceId bossBox(ResourceType::GachaBox, 107), arenaBox(ResourceType::GachaBox, 109);
    for (ChestConfigItem& box : table<ChestConfig>().items) {
        // A rate of 0 must never be drawn and a rate of 1 always, which makes the expected text
        // exact: the five Rare items don't appear, the two blueprints do.
        box.rates = {
            {.rate = 0, .boxRarity = RarityType::Rare, .itemNumber = 5},
            {.rate = 1, .boxRarity = RarityType::Epic, .itemNumber = 2, .isBlueprint = true, .forceEquipmentId = 1006}};
        box.bonusRewards = {{MoneyType::Gem, 100}};
    }
    const std::string usual = "Money 2 x100, Blueprint 1006 x2, ";
    EXPECT_EQ(openOne(bossBox), usual);
    // This alone adds the costume to the next boss box; the arena box opened after it still gives
    // the usual rows.
    player().PlayerData->Looting()->LootingEnemyIdNumber = 3;
    EXPECT_EQ(openOne(bossBox), "Money 2 x100, Costume 3004 x1, Blueprint 1006 x2, ");
    EXPECT_EQ(openOne(arenaBox), usual);

    // Answers that the tournament is open without needing real event data; the last three
    // dependencies are null.
    struct OpenTournament : PlayerIntervalTournamentEventOperation {
        OpenTournament()
            : PlayerIntervalTournamentEventOperation(engine::make<PlayerSegmentData>(), nullptr, nullptr, nullptr) {}
        bool CanAccess() const override { return true; }
    };
    player().PlayerIntervalTournamentEventOperation = engine::make<OpenTournament>();
    // Seven boxes are merged into one row per resource: 7 x 100 gems, 7 x 2 blueprints and, with
    // the tournament open, 7 x 2 of Money 33. The costume is absent although the counter is still
    // 3.
    give(bossBox, 7);
    EXPECT_EQ(told(BoxRolls::OpenAll(bossBox)), "Money 2 x700, Blueprint 1006 x14, Money 33 x14, ");
    EXPECT_EQ(owned(bossBox), 0);
    // With no box left, opening returns no rows and doesn't throw.
    EXPECT_EQ(told(BoxRolls::OpenOne(bossBox)), "");
}

TEST_F(BoxRollsTest, SurvivorsComeFromTheStagesReachedAndTheBoxesThatNameThem) {
    EXPECT_EQ(openOne({ResourceType::CharacterGachaBox, 10}), "Skin 1 x2, Skin 2 x1, ");
    for (const uint16_t id : {1, 5}) {
        const ResourceId box(ResourceType::CharacterGachaBox, id);
        const CharacterGachaBoxConfigItem& row = table<CharacterGachaBoxConfig>().GetData(id);
        // Box 5 has to yield at least one special survivor below, and a large batch makes that
        // likelier than a single box would.
        give(box, 60);
        int64_t cards = 0, specials = 0;
        for (const ResourceData& card : BoxRolls::OpenAll(box)) {
            const CharacterConfigItem& survivor = table<CharacterConfig>().GetItem(card.resourceId);
            // Pairs compare the world first and the stage second: (0, 9) passes, (1, 2) fails.
            EXPECT_LE(std::pair(survivor.unlockWorldId, survivor.unlockStageId), std::pair(1, 1));
            cards += card.resourceNumber;
            // Adds one for each row with the flag set, whatever its card number; only zero or more
            // than zero matters.
            specials += survivor.ignoredNormalPool;
        }
        EXPECT_EQ(cards, 60 * row.itemNumber);
        EXPECT_EQ(specials > 0, id == 5);
    }
}

// The counter starts at 35, so the six boxes are draws 36 to 41. The fortieth is the fifth pet,
// index 4; it sets the counter back to 0 and the sixth pet brings it to 1.
TEST_F(BoxRollsTest, TheFortiethPetIsEpic) {
    const ResourceId box(ResourceType::PetGachaBox, 1);
    player().PlayerData->Looting()->LootingPetChestEpicItemDrawNumber = 35;
    give(box, 6);
    // Ten are asked for but six are held, and only those are opened.
    const auto pets = BoxRolls::OpenPetBoxes(1, 10);
    ASSERT_EQ(pets.size(), 6u);
    EXPECT_EQ(pets[4]->RarityType, RarityType::Epic);
    EXPECT_EQ(player().PlayerData->Looting()->LootingPetChestEpicItemDrawNumber, 1);
    EXPECT_EQ(owned(box), 0);
}

TEST_F(BoxRollsTest, AnEventBoxKnowsTheStallsAndWhatTheTablesLackStaysShut) {
    // The opening has to fail before the box is taken. The box is then removed by hand so that it
    // can't affect later counts.
    const auto staysShut = [](ResourceId box) {
        give(box);
        EXPECT_THROW(BoxRolls::OpenOne(box), std::exception);
        EXPECT_EQ(owned(box), 1);
        setOwned(box, 0);
    };
    staysShut({ResourceType::GachaBox, 99});
    staysShut({ResourceType::StageChest, 99});
    // The same box opens further down, once the season has supplied its chests and managers.
    staysShut(EVENT_BOX);
    beginEventSeason();
    // Chest 2 is listed in the season, with a single Legendary card, and must still be refused and
    // kept.
    staysShut({ResourceType::EventOfferGachaBox, 2});
    const PlayerEventOfferOperation& event = *player().PlayerEventOfferOperation;
    EXPECT_FALSE(event.TryGetPlayerRenovateData(1));
    EXPECT_FALSE(event.TryGetAnyUpgradableManager());

    // These are the rows of chest 1: 4 shards, 8 Rare cards for manager 2, 1 Epic card for manager
    // 1 and 5 gems.
    EXPECT_EQ(openOne(EVENT_BOX),
              "EventMachineShard 1 x4, EventCharacterCard 2 x8, EventCharacterCard 1 x1, Money 2 x5, ");
    // Manager 2, with eight cards, is the one reported as upgradable, where nobody was before the
    // box.
    EXPECT_EQ(event.TryGetAnyUpgradableManager(), event.TryGetPlayerManagerData(2));
}

TEST_F(BoxRollsTest, EveryBoxHasAModelAndANameAndEveryFineBlueprintDrops) {
    using enum ResourceType;
    const auto check = [](ResourceId box) {
        // The address is computed in code, so a missing or wrongly built template would otherwise
        // show only when that box is opened.
        const std::string address = GachaBoxHolder::AddressOf(box);
        EXPECT_TRUE(engine::the<engine::Templates>().get(address)->create()->get<GachaBoxHolder>()) << address;
        EXPECT_NE(ResourceInfo::Name(box), "") << address;
    };
    for (const ResourceId box : BoxRolls::Boxes({GachaBox, StageChest, PetGachaBox, CharacterGachaBox})) check(box);
    // Event boxes are checked under each visual, 6 x 4 combinations, with the visual set before
    // the address is asked for.
    for (int visual = 1; visual <= 6; ++visual) {
        player().PlayerData->EventOffer()->CurrentVisualId = visual;
        for (uint16_t id = 1; id <= 4; ++id) check({EventOfferGachaBox, id});
    }

    std::set<RarityType> blueprints;
    for (const ChestConfigItem& box : table<ChestConfig>().items) {
        std::set<RarityType> listed;  // its window has one row for each
        for (const ChestRateConfigItem& rate : box.rates) {
            // insert reports false for a rarity already seen in this box, which would need a
            // second row in the window.
            EXPECT_TRUE(listed.insert(rate.boxRarity).second) << "box " << box.id;
            if (rate.isBlueprint) blueprints.insert(rate.boxRarity);
        }
    }
    // One box with such a blueprint row is enough for each of the three rarities.
    for (const RarityType rarity : {RarityType::Legendary, RarityType::Ultimate, RarityType::Mythic})
        EXPECT_TRUE(blueprints.contains(rarity)) << engine::enumName(rarity);
}

}  // namespace
}  // namespace Runtime
