// The part of the costume operation that makes costumes better by using up others.
#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/DataConfigManager.h"
#include "core/messages/CharacterMessages.h"
#include "core/tables/characters/CostumeConfig.h"
#include "core/tables/characters/CostumeForgeConfig.h"
#include "core/tables/characters/CostumeRarityConfig.h"
#include "core/util/CostumeIds.h"
#include "data/documents/PlayerResourceInventoryData.h"
#include "data/operations/QuestManager.h"
#include "data/operations/characters/PlayerCostumeOperation.h"

namespace Runtime {
namespace {

using engine::Ref;

Ref<CostumeRarityConfig> rarities() { return Get<DataConfigManager>().GetData<CostumeRarityConfig>(); }
Ref<CostumeForgeConfig> recipes() { return Get<DataConfigManager>().GetData<CostumeForgeConfig>(); }

}  // namespace

// Changes only the number of the stack. A caller that holds the reference can still read rarity,
// stars and exp after the stack has left the inventory, and Upgrade does so. It doesn't check that
// the stack holds enough.
void PlayerCostumeOperation::Take(const Ref<PlayerCostumeData>& stack, int number) {
    stack->Number -= number;
    // A window may still show those of the player before.
    if (stack->Number < 1 && TryGetData(stack->CostumeUid) == stack) _data->Equipments.remove(stack->CostumeUid);
}

// Each entry stands for one copy, whatever the number in its stack, so a stack that gives 3 copies
// has to be listed 3 times. A copy is worth the base of its own rarity and stars plus the exp it
// has gathered.
int PlayerCostumeOperation::ExpOfMaterials(const Costumes& selectedCostumes,
                                           const engine::Map<int32_t, int32_t>& blueprintMap) const {
    int exp = 0;
    for (const Ref<PlayerCostumeData>& material : selectedCostumes)
        exp += rarities()->GetData(material->RarityType, material->Stars).baseUsedUpgradeExp + material->CurrentExp;
    // The map itself may be absent, as when TierUp calls Upgrade.
    if (!blueprintMap) return exp;
    for (const auto& [costumeId, number] : blueprintMap)
        if (const Ref<PlayerCostumeBluePrintData> blueprint = TryGetBlueprintData(costumeId))
            exp += rarities()->GetData(blueprint->RarityType, 0).blueprintUsedUpgradeExp * number;
    return exp;
}

// Only foretells the growth and changes nothing. CurrentExp is a total over all levels, so the
// part before the present level is taken off first. With 120 exp, 100 more and a level that began
// at 100, 120 are left; steps of 50 and 60 give 2 levels, and the remaining 10 of the next 40 give
// a progress of 0.25.
PlayerCostumeOperation::Growth PlayerCostumeOperation::GrowthBy(const PlayerCostumeData& costume, int exp) {
    const CostumeRarityConfigItem& design = rarities()->GetData(costume.RarityType, costume.Stars);
    // Right after a rise in rarity, the total may lie below the start of the level in the new
    // table; it then counts as zero progress, not as a debt.
    int left = std::max(costume.CurrentExp + exp - design.GetPreviousMileStoneUpgrade(costume.Level), 0);
    for (int levels = 0;; ++levels) {
        const int required = design.GetRequiredExpUpgradeToNext(costume.Level + levels);
        // No further level to reach: the bar is full. This also ends the loop and keeps the
        // division below from a zero.
        if (required < 1) return {levels, 1};
        if (left < required) return {levels, float(left) / float(required)};
        left -= required;
    }
}

int PlayerCostumeOperation::LevelUp(const Ref<PlayerCostumeData>& costume, int exp) {
    // Only one copy may grow, so the others of its stack are parted from it first.
    if (costume->Number > 1) Split(costume);
    const CostumeRarityConfigItem& design = rarities()->GetData(costume->RarityType, costume->Stars);
    // Has to be worked out before Level and CurrentExp change, since GrowthBy starts from both.
    const int levels = GrowthBy(*costume, exp).Levels, levelBefore = costume->Level;
    costume->Level = std::min(costume->Level + levels, design.maxLevel);
    // In a higher rarity the same level begins later; further materials would vanish into that gap.
    costume->CurrentExp = std::max(costume->CurrentExp + exp, design.GetPreviousMileStoneUpgrade(costume->Level));
    // Waits until level and exp have their final values.
    MergeDuplicates(costume);
    if (levels > 0)
        Get<QuestManager>().UpdateQuests(QuestType::UpgradeItemToLevel, costume->Level, 1,
                                         {.previousValueTargetId = levelBefore});
    return levels;
}

// Uses up the materials first and then gives their exp to the costume. An unknown uid changes
// nothing and uses up nothing.
PlayerCostumeOperation::UpgradeAnswer PlayerCostumeOperation::Upgrade(
    int64_t uid, const Costumes& selectedCostumes, const engine::Map<int32_t, int32_t>& blueprintMap) {
    const Ref<PlayerCostumeData> costume = TryGetData(uid);
    if (!costume) return {};
    Costumes used;
    // The number is read anew for each entry, as Take lowers it. If the costume has 3 copies and
    // is itself listed 3 times, two are taken and the third entry is skipped.
    for (const Ref<PlayerCostumeData>& material : selectedCostumes) {
        if (material == costume && costume->Number < 2) continue;  // the last copy is the one that is upgraded
        used.push_back(material);
        Take(material, 1);
    }
    Get<QuestManager>().UpdateQuests(QuestType::SalvageItem, 0, int(used.size()));
    // Counts `used` and not the selection, so a skipped entry gives no exp.
    const int exp = ExpOfMaterials(used, blueprintMap);
    // The number stops at 0, and the entry of the blueprint stays.
    if (blueprintMap)
        for (const auto& [costumeId, number] : blueprintMap)
            if (const Ref<PlayerCostumeBluePrintData> blueprint = TryGetBlueprintData(costumeId))
                blueprint->Number = std::max(blueprint->Number - number, 0);
    const int levels = LevelUp(costume, exp);
    // Published after the level-up, so that listeners find the new state.
    WorldMessenger::Publish(EquipmentScope{}, UpdatedEquipmentMessage{uid, costume->CostumeId});
    WorldMessenger::Publish(EquipmentScope{}, ChangeEquipmentsNumberMessage{});
    // Says first whether the costume now stands at the highest level of its rarity and stars, then
    // how many levels it gained.
    return {costume->Level == rarities()->GetData(costume->RarityType, costume->Stars).maxLevel, levels};
}

// Every requirement must be met by costumes of the same type. One copy of the costume's own stack
// is left out, as it is the one that rises: a stack of 3 counts as 2. Without a next rarity the
// answer is no.
bool PlayerCostumeOperation::CanTierUp(const PlayerCostumeData& costume) const {
    const CostumeRarityConfigItem& next = rarities()->GetNextRarityForTierUp(costume.RarityType, costume.Stars);
    if (next.rarityType == RarityType::None) return false;
    return std::all_of(next.tierUpRequired.begin(), next.tierUpRequired.end(), [&](const auto& required) {
        int number = 0;
        for (const auto& material : GetEquipmentsButIncludeEquipped(
                 costume.CostumeType, required.requiredLevelUpRarityType, required.requiredLevelUpStar))
            number += material->Number - (material->CostumeUid == costume.CostumeUid);
        return number >= required.requiredLevelUpNumber;
    });
}

// Doesn't compare the materials with the requirements; CanTierUp answers that. At the highest
// rarity the costume comes back unchanged with an empty list, and no material is used up.
PlayerCostumeOperation::TierUpAnswer PlayerCostumeOperation::TierUp(int64_t uid, Costumes selectedCostumes) {
    const Ref<PlayerCostumeData> costume = TryGetData(uid);
    if (!costume) return {};
    const CostumeRarityConfigItem& next = rarities()->GetNextRarityForTierUp(costume->RarityType, costume->Stars);
    if (next.rarityType == RarityType::None) return {costume, {}};
    if (costume->Number > 1) {
        // Its other copies are no longer equal to it, but may be among the materials.
        const Ref<PlayerCostumeData> rest = Split(costume);
        // Upgrade skips the costume itself once it is down to one copy. Entries that still pointed
        // at it would not be used up, so they now point at the stack of the others.
        std::replace(selectedCostumes.begin(), selectedCostumes.end(), costume, rest);
    }
    // Rarity and stars change before Upgrade, so the exp of the materials is measured by the
    // levels of the new rarity.
    costume->RarityType = next.rarityType;
    costume->Stars = next.star;
    Upgrade(uid, selectedCostumes, {});
    return {costume, std::move(selectedCostumes)};
}

std::vector<int32_t> PlayerCostumeOperation::GetForgeableIds(CostumeType type) {
    const Ref<CostumeConfig> costumes = Get<DataConfigManager>().GetData<CostumeConfig>();
    std::vector<int32_t> ids;
    for (const CostumeConfigItem& row : costumes->_items)
        if (CostumeConfigExtensions::GetCostumeType(row.costumeId) == type && row.rarityType >= RarityType::Legendary &&
            row.rarityType <= RarityType::Mythic && recipes()->map.contains(row.costumeId))
            ids.push_back(row.costumeId);
    // Highest rarity first, and within a rarity the highest id first: a Mythic 10 stands before a
    // Legendary 30, and that before a Legendary 20.
    std::ranges::sort(ids, std::greater(), [&](int id) { return std::pair(costumes->GetData(id).rarityType, id); });
    return ids;
}

// Counts copies, not stacks; a stack that is worn is left out as a whole unless the caller wants
// it included.
int PlayerCostumeOperation::CountCopiesForForge(int costumeId, bool includeEquipped) const {
    int number = 0;
    for (const Ref<PlayerCostumeData>& stack : GetEquipmentsButIncludeEquipped(costumeId))
        if (includeEquipped || !stack->IsEquipped) number += stack->Number;
    return number;
}

bool PlayerCostumeOperation::HasAllToForge(int costumeId) const {
    const Ref<PlayerCostumeBluePrintData> blueprint = TryGetBlueprintData(costumeId);
    const CostumeForgeConfigItem* recipe = recipes()->map.find(costumeId);
    // A costume without a recipe gives a null pointer here, which has to be caught before its
    // items are read.
    if (!blueprint || blueprint->Number < 1 || !recipe) return false;
    return std::ranges::all_of(recipe->requiredItems, [this](const auto& item) {
        return CountCopiesForForge(item.requiredCostumeId, true) >= item.requiredNumber;
    });
}

void PlayerCostumeOperation::Forge(int costumeId) {
    const Ref<PlayerCostumeBluePrintData> blueprint = TryGetBlueprintData(costumeId);
    if (!blueprint || blueprint->Number < 1) return;
    --blueprint->Number;
    int exp = 0, used = 0;
    for (const auto& item : recipes()->GetData(costumeId).requiredItems) {
        int missing = item.requiredNumber;
        for (const Ref<PlayerCostumeData>& material : GetEquipmentsButNotEquipped(item.requiredCostumeId)) {
            // Copies that have gained stars are spared.
            if (material->Stars > 0) continue;
            // Goes from stack to stack until nothing is missing: with 3 needed and stacks of 2 and
            // 5, it takes 2 and then 1. Later stacks give 0 and stay as they are.
            const int taken = std::min(missing, material->Number);
            // Only the gathered exp passes on to the new costume, without the base worth that
            // ExpOfMaterials adds.
            exp += material->CurrentExp * taken;
            missing -= taken;
            used += taken;
            Take(material, taken);
        }
    }
    Get<QuestManager>().UpdateQuests(QuestType::SalvageItem, 0, used);
    // The new costume is added first and then gets the exp of its materials through LevelUp, so it
    // may start several levels higher.
    const Ref<PlayerCostumeData> forged = AddEquipment(costumeId, 1, 1, false);
    LevelUp(forged, exp);
    WorldMessenger::Publish(EquipmentScope{}, ChangeEquipmentsNumberMessage{});
    WorldMessenger::Publish(EquipmentScope{}, ForgeEquipmentMessage{forged});
}

}  // namespace Runtime
