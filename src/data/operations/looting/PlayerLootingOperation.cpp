/*
 * Holds the rules for the hero's level, the boss queue, the loot box and the shop offers that
 * depend on them. The constructor first repairs the saved document, and the other methods rely on
 * its collections being there. Waits are stored as the moment they end and compared with the
 * current time on each question, so nothing has to run when one is over. The box level is stored
 * already raised while its wait runs, and LootingBoxLevel takes that back until the time has come.
 */
#include "data/operations/looting/PlayerLootingOperation.h"

#include <limits>
#include <ranges>

#include "core/messages/DataMessages.h"
#include "core/tables/looting/LootingBoxLevelConfig.h"
#include "core/tables/looting/LootingBoxLevelUpConfig.h"
#include "core/tables/looting/LootingCharacterLevelConfig.h"
#include "core/tables/looting/LootingEnemyConfig.h"
#include "core/tables/looting/LootingTacticalChestConfig.h"
#include "data/documents/PlayerResourceInventoryData.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/looting/LootingRules.h"

namespace Runtime {
using namespace LootingRules;
using engine::TimeSpan;

namespace {

const LootingBoxLevelConfigItem& BoxLevelRow(int level) {
    return NearestRow(Table<LootingBoxLevelConfig>().items, level);
}

}  // namespace

PlayerLootingOperation::PlayerLootingOperation(engine::Ref<PlayerLootingData> lootingData,
                                               engine::Ref<PlayerWorldData> worldData,
                                               engine::Ref<PlayerResourceInventoryData> resourceData)
    : _data(std::move(lootingData)), _worldData(std::move(worldData)), _resourceData(std::move(resourceData)) {
    InitData();
    InitFlags();
    InitZombiePetData();
}

PlayerLootingOperation::~PlayerLootingOperation() = default;

void PlayerLootingOperation::InitData() {
    MakeIfAbsent(_data->LootingTacticalEquipments);
    MakeIfAbsent(_data->EquippedLootingTacticalEquipments);
    MakeIfAbsent(_data->LootingEquipments);
    // Has to be asked before the list is created, since afterwards its absence can't be seen.
    // Without a list no saved uid can belong to a pet.
    if (!_data->LootingPets) _data->EquippedPetUid = -1;
    MakeIfAbsent(_data->LootingPets);
    MakeIfAbsent(_data->SkinOwned);
    MakeIfAbsent(_data->NewSkins);
    _data->LootingEquipmentBoxLevel = std::max(_data->LootingEquipmentBoxLevel, 1);
    _data->LootingEquipmentBoxCharmLevel = std::max(_data->LootingEquipmentBoxCharmLevel, 1);
    // The table is consulted only for a level above 1; lower values stay as they are.
    if (int32_t& chestLevel = _data->LootingTacticalChestLevel; chestLevel > 1)
        chestLevel = std::min(chestLevel, Table<LootingTacticalChestConfig>().GetMaxLevel());
    UpdateAutoLootSettings(
        {.crowbarNumber = 1, .rarityType = RarityType::Common, .stars = 1, .matchPowerOrAllSelectedSettings = true});
    // What the hero wears counts as owned, and the check keeps an id from being added twice.
    // SkinOwned must exist by now.
    for (const int id : GetEquippedEquipmentIds())
        if (!IsOwnedSkin(id)) _data->SkinOwned.add(id);
}

// The hero

int PlayerLootingOperation::LootingPlayerLevel() const { return _data->LootingPlayerLevel; }
int PlayerLootingOperation::CurrentLevelLootingTimes() const { return _data->CurrentLevelLootingExp; }

// Searches from the highest row down, so the rows must ascend. Pairs compare the world first:
// stage 1 of world 3 is past stage 10 of world 2.
int PlayerLootingOperation::GetMaxPlayerLevel() const {
    const std::pair reached(_worldData->CurrentWorldId, _worldData->CurrentStageId);
    for (const auto& row : Table<LootingCharacterLevelConfig>().items | std::views::reverse)
        if (std::pair(row.unlockedWorldId, row.unlockedStageId) <= reached) return row.level;
    return 1;
}

int PlayerLootingOperation::MaxPlayerLevelCanReach() const {
    return Table<LootingCharacterLevelConfig>().items.back().level;
}

const LootingCharacterLevelConfigItem& PlayerLootingOperation::GetNextMaxPlayerLevelConfig() const {
    return NearestRow(Table<LootingCharacterLevelConfig>().items, GetMaxPlayerLevel() + 1);
}

// At the cap this answers the cap's own row rather than one that can't be reached yet.
const LootingCharacterLevelConfigItem& PlayerLootingOperation::GetNextPlayerLevelConfigItem() const {
    return NearestRow(Table<LootingCharacterLevelConfig>().items,
                      std::min(LootingPlayerLevel() + 1, GetMaxPlayerLevel()));
}

bool PlayerLootingOperation::AddPlayerExp(int exp) {
    // Added in 64 bits and then clamped, so a large gain stops at the highest int32 and a negative
    // one at 0.
    const int64_t sum = int64_t(_data->CurrentLevelLootingExp) + exp;
    _data->CurrentLevelLootingExp = int32_t(std::clamp<int64_t>(sum, 0, std::numeric_limits<int32_t>::max()));
    // At the cap the experience goes on growing, so once a new stage lifts the cap the next call
    // can level up at once. Below it, 8 plus 5 against a required 10 gives one level and leaves 0,
    // not 3.
    const bool isLevelUp = LootingPlayerLevel() < GetMaxPlayerLevel() &&
                           _data->CurrentLevelLootingExp >= GetNextPlayerLevelConfigItem().requiredLootTime;
    if (isLevelUp) {
        ++_data->LootingPlayerLevel;
        _data->CurrentLevelLootingExp = 0;
    }
    Tell(UpdateCharacterExpMessage{});
    if (isLevelUp) Tell(UpdateCharacterLevelUpMessage{});
    return isLevelUp;
}

// Bosses

int PlayerLootingOperation::LootingEnemyIdNumber() const {
    // Although const, this writes the lower bound of 1 back into the document.
    _data->LootingEnemyIdNumber = std::max(_data->LootingEnemyIdNumber, 1);
    return _data->LootingEnemyIdNumber;
}

LootingEnemyConfigItem PlayerLootingOperation::GetCurrentEnemyConfigItem() const {
    return Table<LootingEnemyConfig>().GetLootingEnemyConfigItem(LootingEnemyIdNumber());
}

void PlayerLootingOperation::DefeatEnemy() {
    SetEnemyIdNumber(LootingEnemyIdNumber() + 1);
    WorldMessenger::Publish(DataScope{}, LifeTimeBattlePassMilestoneUpdatedMessage{});
}

// Tells of a won boss for whatever number is set, not only when DefeatEnemy moves on by one.
void PlayerLootingOperation::SetEnemyIdNumber(int enemyIdNumber) {
    _data->LootingEnemyIdNumber = std::max(enemyIdNumber, 1);
    Tell(WinBossMessage{});
}

void PlayerLootingOperation::DefeatedByEnemy() {
    _data->TimeContinueFightBoss =
        Get<TimeManager>().Now() + TimeSpan::fromSeconds(GetCurrentEnemyConfigItem().delayWhenDefeated);
}

double PlayerLootingOperation::GetRemainTimeToFightBoss() const {
    return (_data->TimeContinueFightBoss - Get<TimeManager>().Now()).totalSeconds();
}

// Moves the end of the wait forward: with 300 seconds left and an adsMinusTime of 120, 180 remain.
// The end may fall into the past, which simply means that the boss can be fought.
void PlayerLootingOperation::SkipAdsToFightBoss() {
    if (!CanFightBoss())
        _data->TimeContinueFightBoss -= TimeSpan::fromSeconds(GetCurrentEnemyConfigItem().adsMinusTime);
}

// The loot box

int PlayerLootingOperation::LootingBoxLevel() const {
    // With 6 stored, the box works as level 5 until EndTimeLevelUpBox has passed and then as 6,
    // without any further call.
    return _data->LootingEquipmentBoxLevel - (IsLootingBoxLevelUp() ? 1 : 0);
}

// Uses the level in force, so it is still false during the wait for the last level.
bool PlayerLootingOperation::IsLootingBoxAtMaxLevel() const {
    return LootingBoxLevel() >= Table<LootingBoxLevelConfig>().GetMaxLevel();
}

const LootingBoxLevelConfigItem& PlayerLootingOperation::GetCurrentStateBoxLevel() const {
    return BoxLevelRow(_data->LootingEquipmentBoxLevel);
}

const LootingBoxLevelConfigItem& PlayerLootingOperation::GetRealCurrentStateBoxLevel() const {
    return BoxLevelRow(LootingBoxLevel());
}

double PlayerLootingOperation::GetLootingBoxLevelUpRemainTime() const {
    return (_data->EndTimeLevelUpBox - Get<TimeManager>().Now()).totalSeconds();
}

// Must not be called while a wait runs: LootingBoxLevel takes back only one level, so the one
// still waited for would take effect early.
void PlayerLootingOperation::UpgradeLootingBoxLevel() {
    Raise(_data->LootingEquipmentBoxLevel, 1, Table<LootingBoxLevelConfig>().GetMaxLevel());
    // Reads the wait from the row of the level just raised to, so the raise has to come first.
    _data->EndTimeLevelUpBox =
        Get<TimeManager>().Now() + TimeSpan::fromMinutes(GetCurrentStateBoxLevel().timeWaitingUnlockInMinutes);
    Get<QuestManager>().UpdateQuests(QuestType::LevelUpLootingBoxToLevel, _data->LootingEquipmentBoxLevel, 1);
    Tell(UpgradedLootingBoxMessage{});
}

// Also ends a running wait, so a pending level takes effect together with the new ones. The count
// starts from the stored level because UpgradeLootingBoxLevel has already counted the pending one:
// with 6 pending and 2 more, it goes from 6 to 8.
void PlayerLootingOperation::LevelUpImmediateBoxLevel(int numberLevelUp) {
    const int before = _data->LootingEquipmentBoxLevel;
    Raise(_data->LootingEquipmentBoxLevel, numberLevelUp, Table<LootingBoxLevelConfig>().GetMaxLevel());
    SkipNowBoxLevelUp();
    CountLevels(QuestType::LevelUpLootingBoxToLevel, before, LootingBoxLevel());
}

void PlayerLootingOperation::SkipNowBoxLevelUp() {
    // Leaves no time remaining, and a level-up counts as running only while more than 0 seconds
    // remain.
    _data->EndTimeLevelUpBox = Get<TimeManager>().Now();
    Tell(UpgradedLootingBoxMessage{});
}

void PlayerLootingOperation::SkipAdsBoxLevelUp() {
    // The reduction comes from the coming level's row, like the wait itself.
    if (IsLootingBoxLevelUp())
        _data->EndTimeLevelUpBox -= TimeSpan::fromMinutes(GetCurrentStateBoxLevel().adsReduceInMinutes);
    Tell(UpgradedLootingBoxMessage{});
}

// What the shop offers

IAPProductId PlayerLootingOperation::GetCurrentSuitableIAPArenaItemOffer() const {
    constexpr int FIRST_BOSS_WITH_OFFER = 5;
    if (LootingEnemyIdNumber() < FIRST_BOSS_WITH_OFFER) return IAPProductId::None;
    std::pair best(RarityType::None, 0);
    // Pairs compare rarity before stars, so this finds the best piece worn, and the checks below
    // depend on RarityType ascending. Epic with 1 star leads to ArenaWeapon1, Epic with 2 to
    // ArenaWeapon2 and Legendary with 1 to ArenaWeapon3. From Ultimate with 1 star on there is no
    // offer.
    for (const auto& [slot, gear] : _data->LootingEquipments) best = std::max(best, {gear->RarityType, gear->Stars});
    if (best < std::pair(RarityType::Epic, 2)) return IAPProductId::ArenaWeapon1;
    if (best < std::pair(RarityType::Legendary, 1)) return IAPProductId::ArenaWeapon2;
    if (best < std::pair(RarityType::Legendary, 2)) return IAPProductId::ArenaWeapon3;
    if (best < std::pair(RarityType::Ultimate, 1)) return IAPProductId::ArenaWeapon4;
    return IAPProductId::None;
}

const LootingBoxLevelUpConfigItem& PlayerLootingOperation::GetCurrentSuitableIAPLootingBoxLevelUpOffer() const {
    // During a level-up the search is skipped and the empty row answers. Otherwise the first row
    // whose range holds the level wins, with both ends included.
    if (!IsLootingBoxLevelUp())
        for (const LootingBoxLevelUpConfigItem& row : Table<LootingBoxLevelUpConfig>().items)
            if (row.minLevel <= LootingBoxLevel() && LootingBoxLevel() <= row.maxLevel) return row;
    return EmptyRow<LootingBoxLevelUpConfigItem>();
}

}  // namespace Runtime
