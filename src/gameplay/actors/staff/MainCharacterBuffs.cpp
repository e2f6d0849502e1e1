/*
 * Turns vaults, families, costumes and pets of the player into buffs on the main character's
 * stats. The UpdateStats methods go through everything owned at the start, and the BuffStat
 * methods apply one thing, also when a message reports a change. Each buff is known by stat,
 * source and number, and a removal must build the same three to find it. Costumes and pets are
 * numbered by position, so what leaves a position must be removed before its successor is added.
 * The profit last told is kept, so that the player sees only real changes.
 */
#include <algorithm>
#include <optional>

#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/DataConfigManager.h"
#include "core/messages/CharacterMessages.h"
#include "core/messages/EffectMessages.h"
#include "core/messages/GameplayMessages.h"
#include "core/tables/characters/CharacterFamilyConfig.h"
#include "core/tables/characters/CostumeConfig.h"
#include "core/tables/characters/CostumeRarityConfig.h"
#include "core/tables/characters/PetConfig.h"
#include "core/tables/characters/PetRarityConfig.h"
#include "core/tables/world/VaultConfig.h"
#include "core/util/MathHelper.h"
#include "data/documents/ResourceRecords.h"
#include "data/operations/characters/PlayerCostumeOperation.h"
#include "data/operations/characters/PlayerPetOperation.h"
#include "data/operations/characters/PlayerSurvivalFamilyOperation.h"
#include "data/operations/world/PlayerVaultOperation.h"
#include "data/save/SaveLoadManager.h"
#include "gameplay/actors/staff/CharacterMain.h"
#include "gameplay/stage/GameplayManager.h"

namespace Runtime {
namespace {

using engine::Ref;
using Gameplay::StatType;

template <class Table>
Ref<Table> TableOf() {
    return Get<DataConfigManager>().GetData<Table>();
}

/// The number of a costume's or pet's buff, by where it is worn.
template <class Position>
int SubStatId(Position position, size_t index) {
    // The second buff (index 1) at position 3 gets 31. Positions stay apart while a thing has at
    // most ten buffs.
    return int(position) * 10 + int(index);
}

/// Where something is worn; none when it isn't.
template <class Position>
std::optional<Position> PositionOf(const engine::Map<uint8_t, int64_t>& equipped, int64_t uid) {
    // The map leads from position to uid, so finding a position means going through it.
    for (const auto& [position, wornUid] : equipped)
        if (wornUid == uid) return Position(position);
    return {};
}

}  // namespace

// Begins with the stats of a worker and adds those of the whole stage. Chances and extra amounts
// start at 0 and multipliers at 1, so they change nothing until buffed; only the profit of the ads
// boost starts at 2. Each type gets its own stat object, as they are buffed separately.
StatsMap CharacterMain::StartStats(float speed) {
    StatsMap stats = WorkerStats(speed, 1);
    const auto add = [&](float value, std::initializer_list<StatType> types) {
        for (const StatType type : types) stats[type] = engine::make<EntityStat>(value);
    };
    using enum StatType;
    add(0, {TipRate, InvestorGemRate, StartingCash, GoldenCustomerRate, GreedyCustomerRate, AnotherOrderRate,
            LoopAdsTicketRate, LootGenerateTicketRate, BombAppearRate});
    add(1, {OfflineDurationMultiplier, BoostAdsDurationMultiplier, TipProfitMultiplier, OfflineProfitMultiplier,
            GuestMoveSpeedMultiplier, InvestorProfitMultiplier, AttackZombieMultiplier});
    add(2, {BoostAdsProfitMultiplier});
    return stats;
}

void CharacterMain::UpdateStatsFromVaults() {
    for (const VaultConfigItem& item : TableOf<VaultConfig>()->Data().items) BuffStatByVault(item);
}

/// A vault that wasn't bought has a value, too.
void CharacterMain::BuffStatByVault(const VaultConfigItem& item) {
    const int level = Get<SaveLoadManager>().PlayerVaultOperation->GetVaultLevel(item.vaultId);
    // The vault's id is the number, so an update message addresses the same buff as the pass at
    // the start.
    BuffStat(item.statType, item.GetBuffValue(level), item.statModifyType, EntityBuffSourceType::Vault, item.vaultId);
}

void CharacterMain::UpdateStatsFromCharacterFamily() {
    for (const CharacterFamilyDetailConfigItem& family : TableOf<CharacterFamilyConfig>()->GetData().families)
        BuffStatByFamily(family);
}

void CharacterMain::BuffStatByFamily(const CharacterFamilyDetailConfigItem& family) {
    const auto* owned = Get<SaveLoadManager>().PlayerSurvivalFamilyOperation->TryGetPlayerFamilyData(family.familyId);
    // A family that isn't owned or is still at level 0 gives nothing.
    if (!owned || owned->Level == 0) return;
    for (const BuffTycoonStatByStepConfigItem& buff : family.tycoonBuffs)
        BuffStat(buff.tycoonBuffStatType, buff.GetBuffValue(owned->Level), buff.tycoonBuffBonusType,
                 EntityBuffSourceType::CharacterFamily, family.familyId);
}

void CharacterMain::UpdateStatsFromEquipments() {
    const PlayerCostumeOperation& costumes = *Get<SaveLoadManager>().PlayerCostumeOperation;
    // A position whose uid has no costume data is skipped.
    for (const auto& [position, uid] : costumes.GetEquippedEquipments())
        if (const auto costume = costumes.TryGetData(uid)) BuffStatByEquipment(*costume, CostumePositionType(position));
}

// The main stat grows with rarity, stars and level, while the further buffs come from the
// costume's own row. Both are numbered by the position and not by the costume, unlike those of the
// invited helper.
void CharacterMain::BuffStatByEquipment(const PlayerCostumeData& costume, CostumePositionType position) {
    const auto& rarity = TableOf<CostumeRarityConfig>()->GetData(costume.RarityType, costume.Stars);
    BuffStat(StatType::AllProfitMultiplier, rarity.GetBuffProfit(costume.Level), StatModifyType::BaseBonus,
             EntityBuffSourceType::CostumeMainStat, int(position));
    const auto& buffs = TableOf<CostumeConfig>()->GetData(costume.CostumeId).buffs;
    for (size_t i = 0; i < buffs.size(); ++i)
        BuffStat(buffs[i].statType, buffs[i].statBuffValue, buffs[i].statModifyType,
                 EntityBuffSourceType::CostumeSubStat, SubStatId(position, i));
}

// The costume's id is needed only to learn which stats its further buffs touched; the position
// gives the numbers.
void CharacterMain::RemoveBuffStatByEquipment(int costumeId, CostumePositionType position) {
    RemoveBuffStat(StatType::AllProfitMultiplier, EntityBuffSourceType::CostumeMainStat, int(position));
    const auto& buffs = TableOf<CostumeConfig>()->GetData(costumeId).buffs;
    for (size_t i = 0; i < buffs.size(); ++i)
        RemoveBuffStat(buffs[i].statType, EntityBuffSourceType::CostumeSubStat, SubStatId(position, i));
}

// These buffs are numbered by the costume's id, since they belong to no position of the main
// character.
void CharacterMain::RemoveBuffStatByStaffCostume(int costumeId) {
    RemoveBuffStat(StatType::AllProfitMultiplier, EntityBuffSourceType::StaffCostume, costumeId);
}

// Handles three cases: put on, taken off, or changed in itself. Looks and stats are updated
// together, and the player is told of the profit once at the end, so a swap shows only its net
// effect.
void CharacterMain::OnUpdatedEquipment(const UpdatedEquipmentMessage& message) {
    _currentTotalProfit = WholePercentProfit();  // pets and vaults change it untold
    const PlayerCostumeOperation& costumes = *Get<SaveLoadManager>().PlayerCostumeOperation;
    const Ref<PlayerCostumeData> costume = costumes.TryGetData(message.Uid);
    if (message.Equipped) {
        Wear(message.PositionType, message.Id);
        // Must come before the new buffs: both costumes use the numbers of this position, so
        // removing afterwards would take the new main stat away.
        if (const auto previous = costumes.TryGetData(message.PreviousPositionUid))
            RemoveBuffStatByEquipment(previous->CostumeId, message.PositionType);
        if (costume) BuffStatByEquipment(*costume, message.PositionType);
    } else if (message.UnEquipped) {
        Wear(message.PositionType, 0);
        RemoveBuffStatByEquipment(message.Id, message.PositionType);  // it may have joined an older stack already
    } else if (costume) {
        // A changed costume counts only if it is worn; for one in the bag no position is found and
        // nothing happens.
        const auto position = PositionOf<CostumePositionType>(costumes.GetEquippedEquipments(), message.Uid);
        if (position) BuffStatByEquipment(*costume, *position);
    }
    CheckProfit();
}

void CharacterMain::UpdateStatsFromPets() {
    const auto& workers = Get<GameplayManager>().CurrentCharacters();
    // Only Staff are counted, the same test as in the message handler that adds later arrivals.
    // Main character, helpers or others who aren't Staff don't raise the number.
    _numberOfWorker = float(std::ranges::count_if(workers, [](const auto& w) { return bool(w.template as<Staff>()); }));
    _guestOrderInstantly = 0;  // one may have been equipped while the stage was built
    _percentBuffedForEachWorker = 0;
    const PlayerPetOperation& pets = *Get<SaveLoadManager>().PlayerPetOperation;
    for (const auto& [position, uid] : pets.GetEquippedPets())
        if (const auto pet = pets.TryGetData(uid)) BuffStatByPet(*pet, PetPositionType(position));
}

// Adds to two counters besides the buffs, so each call needs exactly one matching
// RemoveBuffStatByPet. With 0.5 per worker and 4 workers, PercentProfitBuffedForWorkerHired gives
// 2.
void CharacterMain::BuffStatByPet(const PlayerPetData& pet, PetPositionType position) {
    // Returns before the table is asked; the removal has the same guard, which keeps the counters
    // even.
    if (pet.PetId == 0) return;
    const PetConfigItem& row = TableOf<PetConfig>()->GetData(pet.PetId);
    _guestOrderInstantly += row.guestOrderInstant;
    // A negative value in the table counts as 0.
    _percentBuffedForEachWorker += std::max(row.bonusProfitEachHiredWorker, 0.f);
    BuffStat(StatType::AllProfitMultiplier, TableOf<PetRarityConfig>()->GetData(pet.PetRarity).GetBuffProfit(pet.Level),
             StatModifyType::BaseBonus, EntityBuffSourceType::PetMainStat, int(position));
    for (size_t i = 0; i < row.buffs.size(); ++i)
        BuffStat(row.buffs[i].statType, row.buffs[i].statBuffValue, row.buffs[i].statModifyType,
                 EntityBuffSourceType::PetSubStat, SubStatId(position, i));
}

// Mirrors BuffStatByPet step by step. The same lower limit of 0 is needed here, or a negative
// table value would raise the sum when the pet leaves.
void CharacterMain::RemoveBuffStatByPet(const PlayerPetData& pet, PetPositionType position) {
    if (pet.PetId == 0) return;
    const PetConfigItem& row = TableOf<PetConfig>()->GetData(pet.PetId);
    _guestOrderInstantly -= row.guestOrderInstant;
    _percentBuffedForEachWorker -= std::max(row.bonusProfitEachHiredWorker, 0.f);
    RemoveBuffStat(StatType::AllProfitMultiplier, EntityBuffSourceType::PetMainStat, int(position));
    for (size_t i = 0; i < row.buffs.size(); ++i)
        RemoveBuffStat(row.buffs[i].statType, EntityBuffSourceType::PetSubStat, SubStatId(position, i));
}

// Equipping adds, unequipping removes, and any other change of a worn pet takes its buffs off and
// puts them on again with the current data. A pet that isn't worn changes no stats.
void CharacterMain::OnUpdatedPet(const UpdatedPetMessage& message) {
    const PlayerPetOperation& pets = *Get<SaveLoadManager>().PlayerPetOperation;
    const Ref<PlayerPetData> pet = pets.TryGetData(message.Uid);
    // Decides whether the pets on the stage must load their data again. A mere rise in level
    // doesn't need it.
    bool isOtherPet = message.Equipped || message.Unequipped || message.Hatched;
    if (message.Equipped) {
        if (pet) BuffStatByPet(*pet, message.PositionType);
    } else if (message.Unequipped) {
        if (pet) RemoveBuffStatByPet(*pet, message.PositionType);
    } else if (const auto position = PositionOf<PetPositionType>(pets.GetEquippedPets(), message.Uid);
               pet && position) {
        // A worn pet that counts 1 towards instant orders goes from 1 to 0 and back to 1 with the
        // next call. Skipping the removal would leave 2.
        if (!message.Hatched) RemoveBuffStatByPet(*pet, *position);  // the egg gave nothing
        BuffStatByPet(*pet, *position);
        // A merge matters for the looks only when the pet is worn, so it is added in this branch.
        isOtherPet |= message.Merged;
    }
    if (isOtherPet) ReloadPets();
}

// A multiplier of 1.5 becomes 150. Comparing whole numbers keeps tiny float differences from being
// told as changes.
int CharacterMain::WholePercentProfit() const {
    return MathHelper::Truncate(GetTotalStatValue(StatType::AllProfitMultiplier) * 100);
}

// The caller must have stored the old profit before it changed the buffs. From 150 to 175 the
// message carries 175 and a difference of 25; without a change nothing is sent.
void CharacterMain::CheckProfit() {
    const int profit = WholePercentProfit();
    if (profit == _currentTotalProfit) return;
    WorldMessenger::Publish(UIScope{}, ShowProfitChangeMessage{float(profit), float(profit - _currentTotalProfit)});
    // The next change is measured from what was just told.
    _currentTotalProfit = profit;
}

}  // namespace Runtime
