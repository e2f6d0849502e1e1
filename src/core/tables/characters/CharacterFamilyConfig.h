/*
 * Holds the families of survivors, their buffs and the rewards for raising them. A caller takes
 * the one data set from GetData, then asks it for a family by id or for the rewards of a rarity
 * and level. The level look-up finds the rarity's row first and leaves the choice between listed
 * and constant rewards to RewardsOfLevel, which works for other row types with the same two
 * fields.
 */
#pragma once
#include "core/resources/ResourceData.h"
#include "core/tables/Rows.h"
#include "core/tables/StatRows.h"

namespace Runtime {

struct FamilyCharacterId {
    int32_t familyCharacterId = 0;
    FIELDS(FamilyCharacterId, familyCharacterId)
};

/// A group of survivors that gives buffs of its own.
struct CharacterFamilyDetailConfigItem {
    int32_t familyId = 0;
    RarityType rarityType{};
    std::vector<BuffBattleStatByStepConfigItem> battleBuffs;
    std::vector<BuffTycoonStatByStepConfigItem> tycoonBuffs;
    std::vector<FamilyCharacterId> familyCharacterIds;
    FIELDS(CharacterFamilyDetailConfigItem, familyId, rarityType, battleBuffs, tycoonBuffs, familyCharacterIds)
};

struct LevelCharacterFamilyRewardConfigItem {
    int32_t levelRewardMilestone = 0;
    ResourceRows rewards;
    FIELDS(LevelCharacterFamilyRewardConfigItem, levelRewardMilestone, rewards)
};

struct LevelCharacterFamilyRarityRewardConfigItem {
    RarityType levelRarityType{};
    std::vector<LevelCharacterFamilyRewardConfigItem> levelRewards;  ///< one for each level from 1
    ResourceRows constantRewards;                                    ///< for every later level
    FIELDS(LevelCharacterFamilyRarityRewardConfigItem, levelRarityType, levelRewards, constantRewards)
};

/// The rewards of a level: a row for each level from 1, then always the same.
template <class Row>
const ResourceRows& RewardsOfLevel(const std::vector<Row>& rows, const ResourceRows& constant, int level) {
    // Only the last milestone is compared, so rows must run from level 1 without gaps. With three
    // rows ending at milestone 3, level 3 takes the third row and level 4 the constant rewards. A
    // level below 1 makes RowAt throw if there are such rows.
    const bool isListed = !rows.empty() && rows.back().levelRewardMilestone >= level;
    return isListed ? RowAt(rows, level).rewards : constant;
}

struct CharacterFamilyConfigItem {
    int32_t dataId = 0;
    std::vector<CharacterFamilyDetailConfigItem> families;
    std::vector<LevelCharacterFamilyRarityRewardConfigItem> rarityRewards;

    // Ids must count from 1 in row order; an id outside the list throws.
    const CharacterFamilyDetailConfigItem& GetFamily(int familyId) const { return RowAt(families, familyId); }
    const ResourceRows& GetLevelReward(RarityType rarity, int level) const {
        // A rarity without a row yields the shared row of zeros, whose lists are both empty, so
        // the answer is an empty list and the reference stays valid.
        const auto& row = FirstRow(rarityRewards, &LevelCharacterFamilyRarityRewardConfigItem::levelRarityType, rarity);
        return RewardsOfLevel(row.levelRewards, row.constantRewards, level);
    }
    FIELDS(CharacterFamilyConfigItem, dataId, families, rarityRewards)
};

struct CharacterFamilyConfig : engine::Table {
    std::vector<CharacterFamilyConfigItem> items;

    // Throws when the table has no rows.
    const CharacterFamilyConfigItem& GetData() const { return items.at(0); }
    FIELDS(CharacterFamilyConfig, items)
};

}  // namespace Runtime
