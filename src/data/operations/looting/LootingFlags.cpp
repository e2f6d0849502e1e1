/*
 * Keeps the player's flags and the one level object that they share. InitFlags repairs the saved
 * data and ties each flag to that object, and the other methods rely on it having run, since they
 * read the list and the level without a null check. A rise is written once to the shared object
 * and thereby reaches all flags. Reads leave out flags that the table doesn't know, though these
 * stay in the save.
 */
#include "core/tables/looting/LootingFlagConfig.h"
#include "core/tables/looting/LootingRarityFlagConfig.h"
#include "data/operations/BetterThanInUse.h"
#include "data/operations/looting/LootingRules.h"

namespace Runtime {
using namespace LootingRules;

namespace {

constexpr int EVERYBODYS_FLAG = 1;

// Common with 1 star passes without a look at the table, so it counts even if its row has the id
// 0. For the other steps the id 0 means that there is no such row.
bool NamesFlagStep(const PlayerLootingFlagLevelData& level) {
    if (level.RarityType == RarityType::None) return false;
    const bool isFirst = level.RarityType == RarityType::Common && level.Stars == 1;
    return isFirst || Table<LootingRarityFlagConfig>().GetData(level.RarityType, level.Stars).id != 0;
}

void AppendFlag(PlayerLootingData& data, int flagId) {
    const auto flag = engine::make<PlayerLootingFlagData>();
    flag->Id = flagId;
    // The flag gets a reference to the shared object, not a copy, so later rises reach it without
    // further work.
    flag->OwnerLootingFlagLevelData = data.PlayerLootingFlagLevelData;
    data.LootingFlags.add(flag);
}

}  // namespace

void PlayerLootingOperation::InitFlags() {
    // A reference to the field itself: assigning to it below replaces the object in the save.
    auto& shared = _data->PlayerLootingFlagLevelData;
    if (!_data->LootingFlags || !shared) {
        _data->EquippedFlagId = -1;
        _data->LootingFlags = engine::List<Flag>::make();
        shared = engine::make<PlayerLootingFlagLevelData>();
    }
    // Early saves hold a level of zeros and no flag.
    if (!NamesFlagStep(*shared)) {
        shared->Level = 1;
        shared->RarityType = RarityType::Common;
        shared->Stars = 1;
    }
    // Has to follow the replacement above. A flag that pointed to another object would miss what
    // UpgradeLootingFlag writes.
    for (const Flag& flag : _data->LootingFlags) flag->OwnerLootingFlagLevelData = shared;
    if (std::ranges::none_of(_data->LootingFlags, [](const Flag& flag) { return flag->Id == EVERYBODYS_FLAG; }))
        AppendFlag(*_data, EVERYBODYS_FLAG);
}

engine::Ref<PlayerLootingFlagLevelData> PlayerLootingOperation::GetGeneralLootingFlagData() const {
    return _data->PlayerLootingFlagLevelData;
}

RarityType PlayerLootingOperation::FlagRarity() const { return _data->PlayerLootingFlagLevelData->RarityType; }

engine::List<PlayerLootingOperation::Flag> PlayerLootingOperation::GetLootingFlagsData() const {
    const auto flags = engine::List<Flag>::make();
    for (const Flag& flag : _data->LootingFlags)
        if (Table<LootingFlagConfig>().map.contains(flag->Id)) flags.add(flag);
    return flags;
}

PlayerLootingOperation::Flag PlayerLootingOperation::GetLootingFlagData(int flagId) const {
    for (const Flag& flag : _data->LootingFlags)
        if (flag->Id == flagId && Table<LootingFlagConfig>().map.contains(flagId)) return flag;
    return nullptr;
}

int PlayerLootingOperation::EquippedFlagId() const { return _data->EquippedFlagId; }

/// Flags share all but the resistance that each is best at. One that has none would be worse than the others.
PlayerLootingOperation::Flag PlayerLootingOperation::BetterFlag() const {
    return BetterThanInUse(std::vector{GetEquippedLootingFlagData()}, GetLootingFlagsData(), [](const auto& flag) {
        return Table<LootingFlagConfig>().GetData(flag.Id).OwnedBattleStatType() == Looting::StatType::None ? 1.f : 2.f;
    });
}

void PlayerLootingOperation::AddFlag(int flagId) {
    // A flag that is already owned is neither added twice nor announced.
    if (HasLootingFlagData(flagId)) return;
    AppendFlag(*_data, flagId);
    Tell(ChangeLootingFlagsNumberMessage{});
}

void PlayerLootingOperation::EquipLootingFlag(int flagId) {
    _data->EquippedFlagId = flagId;
    Tell(EquipFlagMessage{flagId});
}

void PlayerLootingOperation::UpgradeLootingFlag(int upgradedLevel, RarityType upgradedRarityType, int upgradedStars) {
    PlayerLootingFlagLevelData& shared = *_data->PlayerLootingFlagLevelData;
    // Compared before the fields are overwritten, or it would always be false. Going from 1 star
    // to 2 within a rarity counts as a rise in rarity too; going from level 10 to 11 on the same
    // step doesn't.
    const bool isRarity = upgradedRarityType != shared.RarityType || upgradedStars != shared.Stars;
    shared.Level = upgradedLevel;
    shared.RarityType = upgradedRarityType;
    shared.Stars = upgradedStars;
    Tell(LevelUpFlagMessage{isRarity});
}

}  // namespace Runtime
