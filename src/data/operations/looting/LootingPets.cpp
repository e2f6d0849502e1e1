/*
 * Creates, feeds, fuses and equips pets, and counts the draws towards a promised epic one. Pets
 * live in the saved list and are found by uid; those that the tables don't know are passed over
 * but stay saved. Feeding and fusing both raise levels through GrowPet. Automatic fusing has two
 * stages: GetAutoFusedItems plans groups of three without changing anything, and AutoFusePets
 * carries the plan out, taking each new step from CalculateNextPetAfterAutoFuse.
 */
#include "core/tables/looting/LootingPetConfig.h"
#include "core/tables/looting/LootingPetLevelConfig.h"
#include "core/tables/looting/LootingRarityPetConfig.h"
#include "core/tables/looting/LootingTacticalChestAdsConfig.h"
#include "core/types/LootingStatExtensions.h"
#include "data/operations/looting/LootingRules.h"

namespace Runtime {
using namespace LootingRules;

namespace {

constexpr int PET_STARS_PER_RARITY = 2;

int MaxLevelOf(const PlayerLootingPetData& pet) {
    return Table<LootingRarityPetConfig>().GetData(pet.RarityType, pet.Stars).maxLevel;
}

/// Tells pets that our tables know from others. Made once for a list, which can be thousands long.
struct IsKnownPet {
    const LootingPetConfig& kinds = Table<LootingPetConfig>();
    const LootingRarityPetConfig& steps = Table<LootingRarityPetConfig>();

    bool operator()(const PlayerLootingPetData& pet) const {
        return kinds.map.contains(pet.Id) && steps.GetData(pet.RarityType, pet.Stars).id != 0;
    }
};

/// Raises a pet as far as the experience pays and its step allows; answers how much of it was taken.
int GrowPet(PlayerLootingPetData& pet, int exp) {
    const int maxLevel = MaxLevelOf(pet);
    if (pet.Level >= maxLevel) return 0;
    pet.ExpFeedCount += exp;
    while (pet.Level < maxLevel) {
        const int cost = Table<LootingPetLevelConfig>().GetData(pet.Level + 1).requiredExp;
        if (pet.ExpFeedCount < cost) return exp;
        pet.ExpFeedCount -= cost;
        ++pet.Level;
        // Called once for each level gained, so one large meal updates the stats as often as many
        // small ones.
        pet.UpdateRandomStatDataOnLevelUp();
    }
    // What is left over may include experience from earlier meals and so exceed this one; the
    // lower bound of 0 keeps the answer from going negative.
    return std::max(exp - std::exchange(pet.ExpFeedCount, 0), 0);
}

int EpicPetInterval() { return Table<LootingTacticalChestAdsConfig>().Data().intervalResetPetEpic; }

}  // namespace

bool PlayerLootingOperation::GachaPet() {
    constexpr int PROMISED = CharacterLootingConstant::PET_CHEST_EPIC_ITEM_DRAW_NUMBER;
    // Counts this draw first, so the draw that reaches the promised number is itself the epic one.
    // If 10 were promised, a count of 9 becomes 10, answers true and goes back to 0.
    if (++_data->LootingPetChestEpicItemDrawNumber < PROMISED) return false;
    _data->LootingPetChestEpicItemDrawNumber -= PROMISED;
    return true;
}

int PlayerLootingOperation::LootingPetChestEpicItemDrawNumber() const {
    return _data->LootingPetChestEpicItemDrawNumber;
}

bool PlayerLootingOperation::CheckAndResetEpicPet() {
    return ClearEachInterval(_data->LootingPetChestEpicItemDrawNumber, _data->LootingPetChestEpicItemLastResetTime,
                             EpicPetInterval());
}

int64_t PlayerLootingOperation::GetRemainTimeToResetEpicPet() const {
    return Get<TimeManager>().RemainTimeToNextInterval(EpicPetInterval());
}

PlayerLootingOperation::Pet PlayerLootingOperation::CreateNewLootingPetData(int petId, RarityType rarityType,
                                                                            int star) {
    using Stats = CharacterLootingStatTypeExtensions;
    // The first and third stats come from one group and the second from the opposing one; the
    // fourth comes from either with equal chance. Each later draw is given the earlier picks of
    // its own group, so the order of these lines matters.
    const Looting::StatType first = Stats::GetLootingPetStatType({});
    const Looting::StatType second = Stats::GetLootingPetAntiStatType({});
    const Looting::StatType third = Stats::GetLootingPetStatType({first});
    const Looting::StatType fourth = engine::Random::range(0, 2) == 1 ? Stats::GetLootingPetAntiStatType({second})
                                                                      : Stats::GetLootingPetStatType({first, third});
    const auto pet = engine::make<PlayerLootingPetData>();
    // Raised before use: from 0 the first pet gets 1, and GetLootingPetData takes anything below 1
    // for no pet.
    pet->Uid = ++_data->LootingPetCurrentUid;
    pet->Id = petId;
    pet->Level = 1;
    pet->RarityType = rarityType;
    pet->Stars = star;
    pet->FirstStatData = engine::make<PlayerLootingPetStatData>(first, 1);
    pet->SecondStatData = engine::make<PlayerLootingPetStatData>(second, 1);
    pet->ThirdStatData = engine::make<PlayerLootingPetStatData>(third, 1);
    pet->FourStatData = engine::make<PlayerLootingPetStatData>(fourth, 1);
    _data->LootingPets.add(pet);
    Tell(ChangeLootingPetsNumberMessage{});
    return pet;
}

engine::List<PlayerLootingOperation::Pet> PlayerLootingOperation::GetLootingPetsData() const {
    const auto pets = engine::List<Pet>::make();
    if (_data->LootingPets.empty()) return pets;
    const IsKnownPet isKnown;
    for (const Pet& pet : _data->LootingPets)
        if (isKnown(*pet)) pets.add(pet);
    return pets;
}

PlayerLootingOperation::Pet PlayerLootingOperation::GetLootingPetData(int64_t petUid) const {
    if (petUid < 1) return nullptr;
    // A uid that is found ends the search even when the tables don't know the pet; the answer is
    // then null.
    for (const Pet& pet : _data->LootingPets)
        if (pet->Uid == petUid) return IsKnownPet()(*pet) ? pet : nullptr;
    return nullptr;
}

int64_t PlayerLootingOperation::EquippedPetUid() const { return _data->EquippedPetUid; }

/// Only the rarest is looked at: a player may have thousands.
PlayerLootingOperation::Pet PlayerLootingOperation::BetterPet() const {
    // Rarity decides, then stars, then level. The comparison is strict, so the equipped pet keeps
    // its place against an equal one.
    const auto quality = [](const Pet& pet) { return std::tuple(pet->RarityType, pet->Stars, pet->Level); };
    Pet rarest = GetEquippedLootingPetData();
    for (const Pet& pet : GetLootingPetsData())
        if (!rarest || quality(pet) > quality(rarest)) rarest = pet;
    // Null when there is nothing better. If the equipped pet is itself the rarest, both powers are
    // equal and the test fails.
    return rarest && GetCombatPower({.withPetUid = rarest->Uid}) > GetCombatPower() ? rarest : nullptr;
}

CharacterPetInfo PlayerLootingOperation::GetPetInfo() const {
    const Pet pet = GetEquippedLootingPetData();
    return pet ? LootingStatTotals::GetPetInfo(pet->Id, pet->RarityType, pet->Stars, pet->Level) : CharacterPetInfo();
}

void PlayerLootingOperation::EquipLootingPet(int64_t petUid) {
    if (!GetLootingPetData(petUid)) return;
    _data->EquippedPetUid = petUid;
    Tell(UpdatedLootingPetMessage{petUid, true});
}

PlayerLootingOperation::FedPet PlayerLootingOperation::FeedPet(int64_t petUid, int exp, bool isFuse) {
    const Pet pet = GetLootingPetData(petUid);
    // A pet at its maximum takes nothing and sends no message.
    if (!pet || pet->Level >= MaxLevelOf(*pet)) return {};
    const int before = pet->Level;
    const int taken = GrowPet(*pet, exp);
    // Needs the level from before GrowPet, which changes the pet in place.
    CountLevels(QuestType::UpgradePetToLevel, before, pet->Level);
    Tell(UpdatedLootingPetMessage{petUid, false});
    // Experience that comes from fusing doesn't count as feeding for the quests.
    if (!isFuse) Get<QuestManager>().UpdateQuests(QuestType::FeedPet, 0, taken, {.force = true});
    return {taken, pet->Level > before};
}

// Adds the price of each level up to the present one to what is kept for the next. At level 3,
// with rows costing 0, 50 and 60 and 20 kept, that is 130.
int PlayerLootingOperation::GetTotalExpFeededCount(const Pet& pet) const {
    if (!pet) return 0;
    int total = pet->ExpFeedCount;
    for (const LootingPetLevelConfigItem& row : Table<LootingPetLevelConfig>().items)
        if (row.level <= pet->Level) total += row.requiredExp;
    return total;
}

bool PlayerLootingOperation::FusePet(int64_t mainUid, int64_t firstUid, int64_t secondUid, RarityType fusedRarityType,
                                     int fusedStars, bool firedEventChangePetNumber) {
    const Pet main = GetLootingPetData(mainUid), first = GetLootingPetData(firstUid),
              second = GetLootingPetData(secondUid);
    // The three must be different pets: one used twice would pass its experience on twice.
    if (!main || !first || !second || main == first || main == second || first == second) return false;
    // The new step is set before feeding, because it decides the maximum level. The materials are
    // removed only after their experience has been counted.
    main->RarityType = fusedRarityType;
    main->Stars = fusedStars;
    FeedPet(mainUid, GetTotalExpFeededCount(first) + GetTotalExpFeededCount(second), true);
    _data->LootingPets.remove(first);
    _data->LootingPets.remove(second);
    // The equipped uid must not name a removed pet; -1 stands for none. A main pet that is
    // equipped stays so, as it keeps its uid.
    if (EquippedPetUid() == firstUid || EquippedPetUid() == secondUid) _data->EquippedPetUid = -1;
    // Needed besides the message from FeedPet, which sends none when the pet is already at its
    // maximum.
    Tell(UpdatedLootingPetMessage{mainUid, false});
    if (firedEventChangePetNumber) Tell(ChangeLootingPetsNumberMessage{});
    return true;
}

std::vector<LootingPetFuseItemData> PlayerLootingOperation::GetAutoFusedItems() const {
    const Pet equipped = GetEquippedLootingPetData();
    const auto isOtherKind = [&](const Pet& pet) { return !equipped || pet->Id != equipped->Id; };
    const auto stepOf = [](const Pet& pet) { return std::pair(pet->RarityType, pet->Stars); };

    // A list of its own, so emptying places below doesn't touch the saved pets.
    std::vector<Pet> left = GetLootingPetsData().items();
    // The equipped pet, locked pets and those above Rare are never fused automatically, neither as
    // target nor as material.
    std::erase_if(left, [&](const Pet& pet) {
        return pet == equipped || pet->RarityType > RarityType::Rare || pet->IsFuseLocked;
    });
    // Lowest step first, and within a step the highest level, so the most grown pet becomes the
    // target. At equal levels the equipped pet's kind comes first and is thus kept as target
    // rather than used up.
    std::ranges::stable_sort(left, {},
                             [&](const Pet& pet) { return std::tuple(stepOf(pet), -pet->Level, isOtherKind(pet)); });

    // Pets that the plan has taken leave an empty place.
    std::vector<LootingPetFuseItemData> plan;
    for (auto target = left.begin(); target != left.end(); ++target) {
        if (!*target) continue;
        std::vector<Pet*> materials;
        // The equipped pet's kind is spared while there are others.
        for (const bool otherKind : {true, false})
            for (auto pet = target + 1; pet != left.end() && materials.size() < 2; ++pet) {
                // The sorting puts equal steps side by side, so the first pet of another step ends
                // the search.
                if (*pet && stepOf(*pet) != stepOf(*target)) break;
                if (*pet && isOtherKind(*pet) == otherKind) materials.push_back(&*pet);
            }
        // Fewer than two materials leave the target unfused and its finds in place. Of five pets
        // on one step, one group of three is planned and two remain.
        if (materials.size() == 2)
            plan.push_back({*target, std::exchange(*materials[0], nullptr), std::exchange(*materials[1], nullptr)});
    }
    return plan;
}

PlayerLootingOperation::Pet PlayerLootingOperation::CalculateNextPetAfterAutoFuse(const Pet& target,
                                                                                  const Pet& firstMaterial,
                                                                                  const Pet& secondMaterial) const {
    const auto next = engine::make<PlayerLootingPetData>(*target);
    // The copied pet still refers to the stats of the real one. Without copies of these, growing
    // it below could change the saved pet.
    for (auto* stat : {&next->FirstStatData, &next->SecondStatData, &next->ThirdStatData, &next->FourStatData})
        *stat = engine::make<PlayerLootingPetStatData>(**stat);
    // 1 star becomes 2 within the same rarity; 2 would become 3, so the pet moves to the next
    // rarity with 1 star.
    if (++next->Stars > PET_STARS_PER_RARITY) {
        next->RarityType = RarityType(int(next->RarityType) + 1);
        next->Stars = 1;
    }
    GrowPet(*next, GetTotalExpFeededCount(firstMaterial) + GetTotalExpFeededCount(secondMaterial));
    return next;
}

std::vector<PlayerLootingOperation::Pet> PlayerLootingOperation::AutoFusePets(
    const std::vector<LootingPetFuseItemData>& items) {
    std::vector<Pet> fused;
    for (const auto& [target, first, second] : items) {
        // Only the new rarity and stars are used from this copy. FusePet feeds the real pet
        // itself.
        const Pet next = CalculateNextPetAfterAutoFuse(target, first, second);
        if (FusePet(target->Uid, first->Uid, second->Uid, next->RarityType, next->Stars, false))
            fused.push_back(GetLootingPetData(target->Uid));
    }
    // FusePet is told to keep quiet about the number of pets, so that listeners hear of it once
    // for the whole plan.
    Tell(ChangeLootingPetsNumberMessage{});
    return fused;
}

}  // namespace Runtime
