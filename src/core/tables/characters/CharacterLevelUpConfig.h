/*
 * Describes, for each rarity, the cards a survivor needs to rise and the buffs and rewards that
 * come with it. GetItem picks the row of a rarity, which then answers for single levels. Both
 * answers use a list for the early levels and a general rule after it: a fixed step for cards,
 * constant rewards for the rest.
 */
#pragma once
#include "core/tables/characters/CharacterFamilyConfig.h"

namespace Runtime {

struct CustomLevelRequiredConfigItem {
    int32_t customLevel = 0, customCardRequired = 0;
    FIELDS(CustomLevelRequiredConfigItem, customLevel, customCardRequired)
};

struct LevelCharacterRewardConfigItem {
    int32_t levelRewardMilestone = 0;
    ResourceRows rewards;
    FIELDS(LevelCharacterRewardConfigItem, levelRewardMilestone, rewards)
};

/// How survivors of a rarity rise, and what that gives.
struct CharacterLevelUpConfigItem {
    RarityType rarityType{};
    // The base is used only when no custom levels are listed; the step also continues the list
    // after its last level.
    float baseCardRequired = 0, cardRequiredStep = 0;
    std::vector<BuffBattleStatByStepConfigItem> battleBuffs;
    std::vector<BuffTycoonStatByStepConfigItem> tycoonBuffs;
    // The position must match customLevel, since rows are fetched by position while the last
    // customLevel decides where the list ends.
    std::vector<CustomLevelRequiredConfigItem> customLevelRequireds;  ///< one for each level from 1
    std::vector<LevelCharacterRewardConfigItem> levelRewards;         ///< likewise
    ResourceRows constantRewards;                                     ///< for every later level

    int GetCardRequired(int level) const;
    const ResourceRows& GetLevelReward(int level) const { return RewardsOfLevel(levelRewards, constantRewards, level); }
    FIELDS(CharacterLevelUpConfigItem, rarityType, baseCardRequired, cardRequiredStep, battleBuffs, tycoonBuffs,
           customLevelRequireds, levelRewards, constantRewards)
};

struct CharacterLevelUpConfig : engine::Table {
    std::vector<CharacterLevelUpConfigItem> items;

    // An unknown rarity gives a row of zeros, which asks for 0 cards and has no rewards.
    const CharacterLevelUpConfigItem& GetItem(RarityType rarityType) const {
        return FirstRow(items, &CharacterLevelUpConfigItem::rarityType, rarityType);
    }
    FIELDS(CharacterLevelUpConfig, items)
};

}  // namespace Runtime
