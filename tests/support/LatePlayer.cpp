/*
 * Turns the loaded player into one who is far along, by calling the game's own operations instead
 * of writing save files. Make sets lessons, stage, possessions, name and offers and then saves;
 * FinishStage later works on the stage that is running and publishes the messages that go with
 * each change. Events stands apart: it only builds JSON text and needs no game. The other methods
 * need the services with a loaded player.
 */
#include "support/LatePlayer.h"

#include <ranges>

#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/DataConfigManager.h"
#include "core/ids/AssetKeys.h"
#include "core/messages/DataMessages.h"
#include "core/messages/RowMessages.h"
#include "core/messages/Scopes.h"
#include "core/tables/characters/CharacterConfig.h"
#include "core/tables/characters/CostumeConfig.h"
#include "core/tables/characters/PetConfig.h"
#include "core/tables/looting/LootingFlagConfig.h"
#include "core/tables/looting/LootingPetConfig.h"
#include "core/tables/looting/LootingTacticalEquipmentConfig.h"
#include "core/tables/looting/LootingZombieConfig.h"
#include "core/tables/world/ConversationTutConfig.h"
#include "core/util/Constants.h"
#include "data/documents/LootingRecords.h"
#include "data/documents/PlayerAuthData.h"
#include "data/documents/PlayerData.h"
#include "data/documents/PlayerResourceInventoryData.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/operations/QuestManager.h"
#include "data/operations/looting/PlayerLootingOperation.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/assets/Catalogue.h"
#include "gameplay/stage/GameplayManager.h"
#include "support/SeenOffers.h"
#include "tutorial/LessonRegistry.h"
#include "tutorial/TutorialManager.h"

namespace Runtime {
namespace {

// The result is dereferenced at once, so this suits only tables that GetData can hand out without
// waiting; LearnLessons awaits Load instead.
template <class Table>
const Table& Rows() {
    return *Get<DataConfigManager>().GetData<Table>();
}

// Tries worlds and stages from the top down and takes the first that has a file. If the highest
// world had stages 1 to 7, then 10, 9 and 8 would be tried in vain and 7 chosen. If no file is
// found, the stage stays as it is.
void GoToLastStage() {
    const engine::Catalogue& files = engine::the<engine::Catalogue>();
    for (int world = Constants::MAX_WORLD; world > 0; --world)
        for (int stage = 10; stage > 0; --stage)
            if (files.has(PrefabKeys::GetStage(world, stage), ".xml"))
                return Get<SaveLoadManager>().PlayerWorldOperation->SetStageIdForCheat(world, stage);
}

// Returns a view into `rows`, not a copy, so the table must outlive the loop over it. A table with
// fewer rows than `kinds` is taken whole.
template <class Things>
auto FirstOf(const Things& rows, size_t kinds) {
    return std::views::take(rows, std::ptrdiff_t(kinds));
}

/// Of everything that the tables know, up to so many kinds each.
void OwnThings(size_t kinds) {
    const SaveLoadManager& save = Get<SaveLoadManager>();
    PlayerResourceOperation& resources = *save.PlayerResourceOperation;
    // The entry with the value 0 is left out.
    for (const engine::EnumEntry& money : engine::enumInfo<MoneyType>().entries())
        if (money.value) resources.SetResource(MoneyType(money.value), 20000, false);
    const auto give = [&](ResourceType type, const auto& rows, int count) {
        for (const auto& [id, row] : FirstOf(rows, kinds))
            resources.AddResource(ResourceId(type, uint16_t(id)), count, ResourceEarnSourceType::None);
    };
    give(ResourceType::Costume, Rows<CostumeConfig>().map, 2);
    // Has to follow the costumes, since it goes through the equipment the player has by now. The
    // stars depend on the uid being odd or even: uid 6 gets 0 and uid 7 gets 1, so both cases
    // occur.
    for (const auto& [uid, costume] : save.PlayerData->Resource()->Equipments) costume->Stars = int(uid % 2);
    give(ResourceType::Pet, Rows<PetConfig>().map, 2);
    give(ResourceType::Skin, Rows<CharacterConfig>().map, 3);
    give(ResourceType::Flag, Rows<LootingFlagConfig>().map, 1);

    PlayerLootingOperation& looting = *save.PlayerLootingOperation;
    // This number is fixed; `kinds` does not limit it.
    for (int crate = 0; crate < 60; ++crate) looting.AddLootingEquipment(looting.CreateNewLootingEquipmentData());
    // Each kind is created three times, and each copy is equipped through the Uid it has just
    // received.
    for (const auto& [id, row] : FirstOf(Rows<LootingPetConfig>().map, kinds))
        for (int copy = 0; copy < 3; ++copy)
            looting.EquipLootingPet(looting.CreateNewLootingPetData(id, RarityType::Common, 1)->Uid);
    for (const auto& [id, row] : FirstOf(Rows<LootingZombieConfig>().map, kinds)) looting.AddZombie(id, 2, 1, false);
    std::vector<int32_t> gadgets;
    for (const auto& [id, row] : FirstOf(Rows<LootingTacticalEquipmentConfig>().map, kinds)) gadgets.push_back(id);
    looting.AddLootingTacticalEquipments(gadgets);
}

}  // namespace

std::string LatePlayer::Events() {
    std::string values = "{";
    // Each entry ends with a comma, so the last one, "pvp_season", is added after the loop without
    // one and closes the object.
    for (const char* key :
         {"event_offer", "boat_breaker_event", "easter_egg_event", "slot_machine_event", "zombie_hunt_event",
          "special_offer_event", "event_tournament", "event_rush_tactical", "event_rush_looting", "event_rush_arena",
          "event_rush_feed_pet", "event_rush_star", "event_rush_event_currency"})
        values += '"' + std::string(key) + R"(": {"number_in_table": 50, "bot_in_table": 49, "seasons": )" +
                  R"({"first": "2026-01-05T00:00:00Z", "every_days": 28, "data_id": [1], "visual_id": [1]}}, )";
    return values + R"("pvp_season": {"seasons": {"first": "2026-01-05T00:00:00Z", "every_days": 7}}})";
}

engine::Task<> LatePlayer::LearnLessons() {
    // Held across the wait below, so both loops write to the same operation even if another player
    // is loaded meanwhile.
    const engine::Ref<PlayerTrackingOperation> records = Get<SaveLoadManager>().PlayerTrackingOperation;
    // Enum values for which no lesson is registered are passed over.
    for (const engine::EnumEntry& id : engine::enumInfo<TutorialId>().entries())
        if (LessonRegistry::Has(int(id.value))) records->CompleteTutorialId(int(id.value), true);
    // The ids of these talks are computed from stage and world. Note the order: stage first here,
    // but world first in SetStageIdForCheat.
    const auto talks = co_await Get<DataConfigManager>().Load<ConversationTutConfig>();
    for (const ConversationTutConfigItem& talk : talks->items)
        records->CompleteTutorialId(
            TutorialConstants::GetTutorialIdForConversationTutNewStage(talk.stageId, talk.worldId), true);
}

void LatePlayer::Make(size_t kinds) {
    engine::run(LearnLessons());
    GoToLastStage();
    OwnThings(kinds);
    Get<SaveLoadManager>().PlayerData->Auth()->PlayerName = "Late";
    markOffersAsSeen();
    // markOffersAsSeen saves as well, but before it marks the session offers; this save comes
    // after those marks.
    Get<SaveLoadManager>().Save(true, false);
}

// Opens the lower stalls first, by recursion: RaiseStall(3, 5) brings stalls 1 and 2 to at least
// level 1, in that order, before it raises stall 3. A stall that is already higher is never
// lowered.
void LatePlayer::RaiseStall(int stallId, int level) {
    GameplayManager& stage = Get<GameplayManager>();
    if (stallId > 1) RaiseStall(stallId - 1, 1);
    if (!stage.TryGetStallData(stallId)) stage.AddStall(stallId);
    // From level 0 to 5 this adds 1 and then 4, with a message after each step. If `level` is 1,
    // the second round finds nothing missing and is skipped.
    for (const int goal : {1, level}) {  // the first level opens it
        const int missing = goal - stage.TryGetStallData(stallId)->Level;
        if (missing <= 0) continue;
        stage.AddLevelToStall(stallId, stage.GetStallConfig(stallId), missing);
        WorldMessenger::Publish(DataScope{}, UpdatedStallLevelMessage{stallId, goal});
    }
}

void LatePlayer::FinishStage() {
    GameplayManager& stage = Get<GameplayManager>();
    // Loops over a copy, so the calls inside may change the stage's own list without upsetting the
    // loop. The same holds for the upgrades below.
    for (const StallConfigItem& stall : std::vector(stage.CurrentStallsConfig()))
        RaiseStall(stall.stallId, stage.CurrentStallMaxLevel());
    // The message goes out only for upgrades that CompleteUpgrade accepted.
    for (const StageUpgradeConfigItem& upgrade : std::vector(stage.UpgradeConfigItems()))
        if (stage.CompleteUpgrade(upgrade.upgradeId))
            WorldMessenger::Publish(DataScope{}, UpdatedUpgradeMessage{upgrade});
    for (const QuestType ofStalls : {QuestType::UpgradeStall, QuestType::GetStar})  // as after a tap
        Get<QuestManager>().UpdateQuests(ofStalls, 0, 0);
    Get<SaveLoadManager>().Save();
}

}  // namespace Runtime
