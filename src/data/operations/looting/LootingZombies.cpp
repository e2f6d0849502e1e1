/*
 * Keeps the player's zombie pets as stacks of equal copies, puts them into slots, feeds them and
 * turns them into food. InitZombiePetData runs at construction and fills in the rarity by which
 * the look-ups filter. Equipping and feeding work on one copy: they split the others off first and
 * merge equal stacks afterwards. Where a zombie sits is recorded twice, in the map from slot to
 * uid and in the stack's EquippedSlotId, and both have to change together.
 */
#include <map>

#include "core/tables/looting/LootingZombieConfig.h"
#include "core/tables/looting/LootingZombieRarityConfig.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/BetterThanInUse.h"
#include "data/operations/events/MiniGameEventOperations.h"
#include "data/operations/looting/LootingRules.h"
#include "data/save/SaveLoadManager.h"

namespace Runtime {
using namespace LootingRules;

namespace {

/// Only stacks that our table knows are given a rarity.
bool IsKnownZombie(const PlayerLootingZombiePetData& zombie) { return zombie.RarityType != RarityType::None; }

// Needs a zombie whose RarityType is already set, which is why AddZombie and InitZombiePetData
// assign it before they come here.
const LootingZombieRarityConfigItem& RarityRowOf(const PlayerLootingZombiePetData& zombie) {
    return Table<LootingZombieRarityConfig>().GetData(zombie.RarityType);
}

// Counts the experience of all levels so far and ignores Number. With a recycleFactor of 0.5, a
// baseExp of 20 and 101 experience the sum is 70.5, which is cut to 70.
int FoodForOneCopy(const PlayerLootingZombiePetData& zombie) {
    const LootingZombieRarityConfigItem& rarity = RarityRowOf(zombie);
    return MathHelper::Truncate(rarity.recycleFactor * float(zombie.CurrentExp) + float(rarity.baseExp));
}

}  // namespace

// Brings the saved stacks in line with the slot map and the tables. The duplicate check comes last
// because it lists only stacks whose rarity the loop has filled in.
void PlayerLootingOperation::InitZombiePetData() {
    MakeIfAbsent(_data->LootingZombiePets);
    MakeIfAbsent(_data->EquippedLootingZombiePets);
    for (const auto& [uid, zombie] : _data->LootingZombiePets) {
        // The slot map decides and the field follows. GetEquippedZombieIndex alone can't tell slot
        // 0 from no slot, so IsZombieEquipped is asked first.
        zombie->EquippedSlotId = IsZombieEquipped(uid) ? GetEquippedZombieIndex(uid) : -1;
        const LootingZombieConfigItem* kind = Table<LootingZombieConfig>().map.find(zombie->ZombieId);
        zombie->RarityType = kind ? kind->rarity : RarityType::None;
        // An unknown stack keeps its saved level, experience and number.
        if (!kind) continue;
        const LootingZombieRarityConfigItem& rarity = RarityRowOf(*zombie);
        const int start = rarity.GetPreviousMileStoneUpgrade(zombie->Level);
        // CurrentExp is a running total, so it must lie between the level's first point and the
        // last one before the next level. A level that starts at 100 and needs 50 allows 100 to
        // 149. If nothing were required, last would be 99 and the outer max would settle on 100.
        // The sum is 64 bits wide so that it can't overflow.
        const int64_t last = int64_t(start) + rarity.GetRequiredExpUpgradeToNext(zombie->Level) - 1;
        zombie->CurrentExp = std::max(start, int(std::min<int64_t>(zombie->CurrentExp, last)));
        zombie->Number = std::max(zombie->Number, 1);
    }
    CheckAndUpdateDuplicates();
}

/// Of equal stacks the given one stays, else the oldest.
void PlayerLootingOperation::CheckAndUpdateDuplicates(const Zombie& prioritizeZombiePet) {
    std::map<std::tuple<int32_t, int32_t, int32_t>, Zombie> kept;
    if (prioritizeZombiePet) kept[prioritizeZombiePet->GetCheckDuplicateKey()] = prioritizeZombiePet;
    // This list is a copy, so stacks can leave the document during the walk. The first stack of a
    // key becomes its keeper and meets itself here, which must not double its number. Stacks of 2
    // and 3 with the same key end as one of 5.
    for (const Zombie& zombie : ListLootingZombiePets()) {
        const Zombie& keeper = kept.try_emplace(zombie->GetCheckDuplicateKey(), zombie).first->second;
        if (keeper == zombie) continue;
        keeper->Number += zombie->Number;
        _data->LootingZombiePets.remove(zombie->ZombieUid);
    }
}

// The given stack keeps its uid and one copy, so a slot that holds the uid still means that copy.
// Of a stack of 5, one stays and 4 move to a new uid.
void PlayerLootingOperation::SplitOffOtherCopies(const Zombie& zombie) {
    if (zombie->Number < 2) return;
    const auto others = engine::make<PlayerLootingZombiePetData>(*zombie);
    others->ZombieUid = ++_data->ZombiePetCurrentUid;
    others->Number = std::exchange(zombie->Number, 1) - 1;
    // The record was copied whole, so without this the rest would claim the same slot.
    others->EquippedSlotId = -1;
    others->IsNew = false;
    _data->LootingZombiePets[others->ZombieUid] = others;
}

std::vector<PlayerLootingOperation::Zombie> PlayerLootingOperation::ListLootingZombiePets() const {
    std::vector<Zombie> zombies;
    for (const auto& [uid, zombie] : _data->LootingZombiePets)
        if (IsKnownZombie(*zombie)) zombies.push_back(zombie);
    return zombies;
}

std::vector<PlayerLootingOperation::Zombie> PlayerLootingOperation::ListLootingZombiePetsButNotEquipped() const {
    std::vector<Zombie> zombies = ListLootingZombiePets();
    // Goes by EquippedSlotId and not by the slot map, so it depends on the two agreeing.
    std::erase_if(zombies, [](const Zombie& zombie) { return zombie->EquippedSlotId != -1; });
    return zombies;
}

PlayerLootingOperation::Zombie PlayerLootingOperation::TryGetLootingZombiePetData(int64_t zombieUid) const {
    const Zombie* zombie = _data->LootingZombiePets.find(zombieUid);
    return zombie && IsKnownZombie(**zombie) ? *zombie : nullptr;
}

PlayerLootingOperation::Zombie PlayerLootingOperation::TryGetEquippedLootingZombiePetData(uint8_t slotIndex) const {
    const int64_t* uid = _data->EquippedLootingZombiePets.find(slotIndex);
    return uid ? TryGetLootingZombiePetData(*uid) : nullptr;
}

engine::Map<uint8_t, int64_t> PlayerLootingOperation::GetDictEquippedZombie() const {
    return _data->EquippedLootingZombiePets;
}

int PlayerLootingOperation::GetMaxZombieSlotCanEquipped() const {
    // Worlds below 3 give one slot, 3 and 4 give two, and from 5 on there are three.
    return _worldData->CurrentWorldId >= 5 ? 3 : _worldData->CurrentWorldId >= 3 ? 2 : 1;
}

PlayerLootingOperation::Zombie PlayerLootingOperation::BetterZombie() const {
    std::vector<Zombie> inUse;
    // An open slot without a zombie goes in as an empty reference.
    for (uint8_t slot = 0; slot < GetMaxZombieSlotCanEquipped(); ++slot)
        inUse.push_back(TryGetEquippedLootingZombiePetData(slot));
    return BetterThanInUse(inUse, ListLootingZombiePetsButNotEquipped(), [](const PlayerLootingZombiePetData& zombie) {
        return CharacterLootingConstant::GetCombatPower(
            {{Looting::StatType::Health, RarityRowOf(zombie).GetHealth(zombie.Level)},
             {Looting::StatType::Attack, RarityRowOf(zombie).GetAttack(zombie.Level)}});
    });
}

bool PlayerLootingOperation::IsZombieEquipped(int64_t zombieUid) const {
    return SlotOf(_data->EquippedLootingZombiePets, zombieUid).has_value();
}

uint8_t PlayerLootingOperation::GetEquippedZombieIndex(int64_t zombieUid) const {
    return SlotOf(_data->EquippedLootingZombiePets, zombieUid).value_or(0);
}

bool PlayerLootingOperation::HasNewPet() const {
    return std::ranges::any_of(ListLootingZombiePets(), [](const Zombie& zombie) { return zombie->IsNew; });
}

// Compares the food with what is missing from the running total: if the next level begins at 150
// and the zombie has 120, 30 is enough.
bool PlayerLootingOperation::CanLevelUpZombiePet(const Zombie& zombie, const engine::BigInt& food) const {
    const LootingZombieRarityConfigItem& rarity = RarityRowOf(*zombie);
    return zombie->Level < rarity.maxLevel &&
           food >= rarity.GetPreviousMileStoneUpgrade(zombie->Level + 1) - zombie->CurrentExp;
}

PlayerLootingOperation::Zombie PlayerLootingOperation::AddZombie(int zombieId, int number, int level,
                                                                 bool publishEvent) {
    const auto added = engine::make<PlayerLootingZombiePetData>();
    added->RarityType = Table<LootingZombieConfig>().GetData(zombieId).rarity;
    added->ZombieUid = ++_data->ZombiePetCurrentUid;
    added->ZombieId = zombieId;
    added->Number = number;
    added->Level = level;
    // The total at which the level begins, so the new zombie has no progress within it yet.
    added->CurrentExp = RarityRowOf(*added).GetPreviousMileStoneUpgrade(level);
    Get<SaveLoadManager>().PlayerZombieHuntEventOperation->FoundZombie(number);

    Zombie holder = added;
    // The new stack is stored only after this search, or it would find itself. With 4 copies in an
    // equal stack and 2 added, the older uid ends up holding 6 and is what the caller gets.
    for (const auto& [uid, zombie] : _data->LootingZombiePets)
        if (zombie->GetCheckDuplicateKey() == added->GetCheckDuplicateKey()) holder = zombie;
    _data->LootingZombiePets[added->ZombieUid] = added;
    CheckAndUpdateDuplicates(holder);
    if (publishEvent) Tell(ChangeZombiePetsNumberMessage{});
    Get<QuestManager>().UpdateQuests(QuestType::CollectZombies, 0, 1);
    return holder;
}

void PlayerLootingOperation::EquipZombiePet(uint8_t positionIndex, int64_t zombieUid) {
    const Zombie zombie = TryGetLootingZombiePetData(zombieUid);
    if (!zombie || IsZombieEquipped(zombieUid)) return;
    const Zombie replaced = TryGetEquippedLootingZombiePetData(positionIndex);
    // Merging waits until the new zombie is in its slot. Done here, it could fold that zombie into
    // the stack just taken out, and the slot would point to a removed uid. The event is held back
    // too, because the message below names both zombies.
    if (replaced) UnequipZombiePet(replaced->ZombieUid, true, false);
    _data->EquippedLootingZombiePets[positionIndex] = zombieUid;
    // Only one copy goes into the slot; the others stay available under a new uid.
    SplitOffOtherCopies(zombie);
    zombie->EquippedSlotId = positionIndex;
    Tell(UpdatedZombiePetMessage{zombieUid, zombie->ZombieId, true, false, positionIndex,
                                 replaced ? replaced->ZombieUid : 0});
    CheckAndUpdateDuplicates();
    Tell(ChangeZombiePetsNumberMessage{});
}

void PlayerLootingOperation::UnequipZombiePet(int64_t zombieUid, bool shouldNotCheckDuplicate, bool fireEvent) {
    const Zombie zombie = TryGetLootingZombiePetData(zombieUid);
    if (!zombie) return;
    zombie->EquippedSlotId = -1;
    if (!shouldNotCheckDuplicate) CheckAndUpdateDuplicates();
    // The merge above may have removed this stack in favour of an equal one, but the slot map
    // still holds its uid and the local reference keeps its data readable for the message.
    if (const std::optional<uint8_t> slot = SlotOf(_data->EquippedLootingZombiePets, zombieUid)) {
        _data->EquippedLootingZombiePets.remove(*slot);
        if (fireEvent) Tell(UpdatedZombiePetMessage{zombieUid, zombie->ZombieId, false, true, *slot, 0});
    }
    if (!shouldNotCheckDuplicate) Tell(ChangeZombiePetsNumberMessage{});
}

PlayerLootingOperation::FedZombie PlayerLootingOperation::AddExpToZombie(int64_t zombieUid, int bonusExp) {
    const Zombie zombie = TryGetLootingZombiePetData(zombieUid);
    if (!zombie) return {};
    const LootingZombieRarityConfigItem& rarity = RarityRowOf(*zombie);
    const int levels = UpgradeZombie(zombie, bonusExp, rarity);
    Tell(UpdatedZombiePetMessage{zombieUid, zombie->ZombieId});
    Tell(ChangeZombiePetsNumberMessage{});
    return {zombie->Level >= rarity.maxLevel, levels};
}

/// Answers the levels that the experience pays for, also those beyond the highest.
int PlayerLootingOperation::UpgradeZombie(const Zombie& zombie, int bonusExp,
                                          const LootingZombieRarityConfigItem& rarity) {
    // Food goes to a single copy, so the others must leave before the experience changes.
    SplitOffOtherCopies(zombie);
    zombie->CurrentExp += bonusExp;
    Get<QuestManager>().UpdateQuests(QuestType::FeedZombie, 0, bonusExp, {.force = true});
    int levels = 0;
    // Pays level after level from the experience gained within the current one. With 35 left and
    // steps of 10, 20 and 30, two levels are paid and 5 remain. A requirement below 1 ends the
    // loop, which otherwise would never stop there.
    for (int left = zombie->CurrentExp - rarity.GetPreviousMileStoneUpgrade(zombie->Level);; ++levels) {
        const int required = rarity.GetRequiredExpUpgradeToNext(zombie->Level + levels);
        if (required < 1 || left < required) break;
        left -= required;
    }
    Raise(zombie->Level, levels, rarity.maxLevel);
    // The fed stack is given priority so that its uid survives if it now equals another.
    CheckAndUpdateDuplicates(zombie);
    return levels;
}

// Adds up every entry it is given, whereas RemoveZombiesToConvertToExp passes over equipped and
// missing ones, so the two agree only for a selection without those.
int PlayerLootingOperation::CalculateZombiesToConvertToExp(const std::vector<Zombie>& selectedZombies) const {
    int food = 0;
    for (const Zombie& zombie : selectedZombies) food += FoodForOneCopy(*zombie);
    return food;
}

int PlayerLootingOperation::RemoveZombiesToConvertToExp(const std::vector<int64_t>& selectedZombieUids) {
    Get<QuestManager>().UpdateQuests(QuestType::SellZombie, 0, int(selectedZombieUids.size()), {.force = true});
    int food = 0;
    for (const int64_t uid : selectedZombieUids) {
        // Looked up anew for each entry, because a uid may be listed several times. A stack of 2
        // listed three times pays twice, and the third look-up finds nothing.
        const Zombie zombie = TryGetLootingZombiePetData(uid);
        if (!zombie || IsZombieEquipped(uid)) continue;
        food += FoodForOneCopy(*zombie);
        if (--zombie->Number < 1) _data->LootingZombiePets.remove(uid);
    }
    Tell(ChangeZombiePetsNumberMessage{});
    return food;
}

}  // namespace Runtime
