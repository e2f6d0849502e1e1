/*
 * Works out how far the player has come, for quests and for conditions tied to a stage. The quest
 * functions first ask LevelFor, which answers only for types that want a level; the other types
 * fall through to CountFor. Both read the loaded player's operations anew at each call, and the
 * result is then weighed against the value stored in the quest. Nothing here changes the player's
 * data.
 */
#include "data/operations/DataUtils.h"

#include <algorithm>

#include "core/Get.h"
#include "data/documents/LootingRecords.h"
#include "data/documents/PlayerQuestData.h"
#include "data/documents/PlayerWorldData.h"
#include "data/documents/ResourceRecords.h"
#include "data/operations/characters/PlayerCostumeOperation.h"
#include "data/operations/characters/PlayerSurvivalFamilyOperation.h"
#include "data/operations/features/PlayerHelperOperation.h"
#include "data/operations/looting/PlayerLootingOperation.h"
#include "data/operations/pvp/PlayerPVPArenaOperation.h"
#include "data/operations/world/PlayerVaultOperation.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "data/save/SaveLoadManager.h"

namespace Runtime {
namespace {

// Starts from 0, so a player who owns none of these things counts as level 0.
int HighestLevel(const auto& things) {
    int highest = 0;
    for (const auto& thing : things) highest = std::max(highest, thing->Level);
    return highest;
}

/// The player's level in what a quest of this type asks a level of; none for other quests.
std::optional<int> LevelFor(QuestType type) {
    const SaveLoadManager& player = Get<SaveLoadManager>();
    switch (type) {
        case QuestType::UpgradeItemToLevel:
            return HighestLevel(player.PlayerCostumeOperation->GetAllEquipments());
        case QuestType::UpgradePetToLevel:
            return HighestLevel(player.PlayerLootingOperation->GetLootingPetsData());
        case QuestType::LevelUpLootingBoxToLevel:
            return player.PlayerLootingOperation->LootingBoxLevel();
        case QuestType::LevelUpTacticalBoxLevel:
            return player.PlayerLootingOperation->LootingTacticalChestLevel();
        case QuestType::LevelUpCharmBoxLevel:
            return player.PlayerLootingOperation->LootingBoxCharmLevel();
        case QuestType::PassWorld:
            return player.PlayerWorldOperation->CurrentWorldId();
        case QuestType::ReachedArena:
            return player.PlayerPVPArenaOperation->Rank();
        default:
            return std::nullopt;
    }
}

/// How many the player has of what a quest of this type collects.
int CountFor(QuestType type) {
    const SaveLoadManager& player = Get<SaveLoadManager>();
    switch (type) {
        case QuestType::CollectCharacter:
            return int(player.PlayerSurvivalFamilyOperation->OwnedCharacters().size());
        case QuestType::CollectCharacterFamily:
            return int(std::ranges::count_if(player.PlayerSurvivalFamilyOperation->Families(),
                                             [](const auto& family) { return family.second.Level > 0; }));
        case QuestType::UnlockVault:
            return int(std::ranges::count_if(player.PlayerVaultOperation->GetVaultData(),
                                             [](const auto& vault) { return vault.second > 0; }));
        case QuestType::UnlockFullSetLootingSkin:
            return int(player.PlayerLootingOperation->GetAllLootingSetOwned().size());
        case QuestType::InviteHelper:
            return player.PlayerHelperOperation->GetInviteCount();
        case QuestType::CollectZombies: {
            int zombies = 0;  // at least those that are left were caught
            for (const auto& stack : player.PlayerLootingOperation->ListLootingZombiePets()) zombies += stack->Number;
            return zombies;
        }
        // A type that neither switch knows gets 0 here, which leaves the quest's stored value to
        // decide its progress.
        default:
            return 0;
    }
}

}  // namespace

bool DataUtils::CheckNormalTriggeredCondition(int requiredWorldId, int requiredStageId, int requiredStallId,
                                              int requiredStallLevel,
                                              const PlayerWorldOperation& playerWorldOperation) {
    const std::pair current(playerWorldOperation.CurrentWorldId(), playerWorldOperation.CurrentStageId());
    const std::pair required(requiredWorldId, requiredStageId);
    // Pairs compare the world first and the stage second, so world 2 stage 1 is beyond world 1
    // stage 9. The stall matters only when both numbers are equal; on a later stage it is not
    // looked at.
    if (current != required) return current > required;
    if (requiredStallId == 0) return true;
    const engine::Ref<PlayerStallData> stall = playerWorldOperation.TryGetStallData(requiredStallId);
    // A stall without data fails the condition, even when the required level is 0.
    return stall && stall->Level >= requiredStallLevel;
}

engine::BigInt DataUtils::GetQuestProgress(QuestType type, int targetId, const PlayerQuestData& quest) {
    const std::optional<int> level = LevelFor(type);
    // With target 3 the wanted world is 4: in world 3 the quest stands at 0, and on entering world
    // 4 at 1.
    const int wanted = type == QuestType::PassWorld ? targetId + 1 : targetId;  // a world is passed in the next one
    // Level quests yield 0 or 1, not the level: for target 10, level 9 gives 0 and level 12 gives
    // 1. The maximum keeps progress from falling below the stored value when the player has fewer
    // things than before.
    return std::max<engine::BigInt>(quest.CurrentValue, level ? int(*level >= wanted) : CountFor(type));
}

engine::BigInt DataUtils::GetQuestProgressSpecialForDisplay(QuestType type, int, const PlayerQuestData& quest) {
    // CountFor is evaluated even when there is a level, but its result is then dropped. The stored
    // value still wins when it is higher.
    return std::max<engine::BigInt>(quest.CurrentValue, LevelFor(type).value_or(CountFor(type)));
}

}  // namespace Runtime
