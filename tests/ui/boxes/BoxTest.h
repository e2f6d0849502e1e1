/*
 * Shared ground for the box tests: it names the boxes they use, hands out config tables that can
 * be edited in place, and sets up an event season on request. The season rests partly on
 * CurrentStage::EventOfferChests, a hook that outlives a test, so the fixture keeps the hook it
 * found and puts it back at the end.
 */
#pragma once
#include "core/config/DataConfigManager.h"
#include "core/tables/characters/ChestConfig.h"
#include "core/util/CurrentStage.h"
#include "data/documents/PlayerData.h"
#include "data/documents/PlayerEventOfferData.h"
#include "data/documents/PlayerResourceInventoryData.h"
#include "data/documents/ResourceRecords.h"
#include "data/operations/characters/BoxRolls.h"
#include "data/operations/event_offer/EventOfferTables.h"
#include "data/operations/event_offer/PlayerEventOfferOperation.h"
#include "support/FeatureTest.h"

namespace Runtime {

class BoxTest : public FeatureTest {
protected:
    static inline const ResourceId COMMON_BOX{ResourceType::GachaBox, 1}, LEGENDARY_BOX{ResourceType::GachaBox, 6},
        STAGE_CHEST{ResourceType::StageChest, 2}, PET_BOX{ResourceType::PetGachaBox, 3},
        EVENT_BOX{ResourceType::EventOfferGachaBox, 1};

    ~BoxTest() override { CurrentStage::EventOfferChests = chests_; }

    // The reference is mutable, so a test can rewrite rows before the code under test reads them.
    template <class Table>
    static Table& table() {
        return *Get<DataConfigManager>().GetData<Table>();
    }

    static int costumes() {
        int number = 0;
        // Counts pieces and not stacks: stacks of 3 and 1 make 4.
        for (const auto& [uid, stack] : player().PlayerData->Resource()->Equipments) number += stack->Number;
        return number;
    }

    /// Manager 1 helps everywhere, 2 runs the first stall and 3 the third. The box always gives all that it can.
    static void beginEventSeason() {
        using enum EventOfferCardBuffType;
        player().PlayerData->EventOffer()->CurrentVisualId = 1;
        const auto tables = engine::make<EventOfferTables>();
        tables->managers.cards = {{1, BuffSpeed, 0, {{1}, {2, 2}}},
                                  {2, BonusProfitStation, 1, {{1}, {2, 2}}},
                                  {3, BonusProfitStation, 3, {}}};
        player().PlayerEventOfferOperation->UseTables(tables);
        // The bounds are narrow so that the outcome can be compared exactly: with minGem 5 and
        // maxGem 6 the roll test expects 5 gems.
        CurrentStage::EventOfferChests = [] {
            return std::vector<EventsOfferChestsChestConfigItem>{
                {.chestId = 1,
                 .minGivingCurrency = 9,
                 .maxGivingCurrency = 9,
                 .maxGem = 6,
                 .minGem = 5,
                 .shardChance = 1,
                 .shardNumber = 4,
                 .cards = {{RarityType::Rare, 1, 8}, {RarityType::Epic, 1, 1}}},
                {.chestId = 2, .shardChance = 1, .shardNumber = 1, .cards = {{RarityType::Legendary, 1, 1}}}};
        };
    }

private:
    // Initialised before the test body runs, so it holds the hook as it was before
    // beginEventSeason replaces it.
    decltype(CurrentStage::EventOfferChests) chests_ = CurrentStage::EventOfferChests;
};

}  // namespace Runtime
