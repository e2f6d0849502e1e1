/*
 * Makes, wears and compares looting gear, and adds up the hero's stats from all that contributes
 * to them. A found piece is created without being stored; AddLootingEquipment puts it into its
 * slot. Comparisons go through GetCombatPower, which has GetLootingPlayerStatsDictionary work out
 * the totals as if the options were true, so trying a piece or a pet changes nothing in the save.
 * The slot, derived from the piece's id, is the key of the worn gear throughout.
 */
#include "core/tables/looting/LootingBoxLevelConfig.h"
#include "core/tables/looting/LootingCharacterLevelConfig.h"
#include "core/tables/looting/LootingEquipmentConfig.h"
#include "core/tables/looting/LootingRarityEquipmentConfig.h"
#include "core/util/CostumeIds.h"
#include "data/documents/PlayerResourceInventoryData.h"
#include "data/operations/looting/LootingRules.h"

namespace Runtime {
using namespace LootingRules;

namespace {

// CreateNewLootingEquipmentData fills empty slots in this order, so a new player finds 1001 first,
// then 2008. Each id must belong to a slot of its own.
constexpr std::array STARTER_GEAR{1001, 2008, 3003, 4001, 5001, 6001};  // in the order of the slots

uint8_t GearSlot(int id) { return uint8_t(CostumeConfigExtensions::GetLootingCostumeType(id)); }

bool HasSelectedStats(const PlayerLootingEquipmentData& gear, const PlayerLootingAutoLootSettingsData& settings) {
    using enum Looting::StatType;
    const std::pair<Looting::StatType, bool> wishes[] = {
        {Speed, settings.isSpeedStatSelected}, {Combo, settings.isComboStatSelected},
        {Dodge, settings.isDodgeStatSelected}, {Regen, settings.isRegenStatSelected},
        {Crit, settings.isCritStatSelected},   {Steal, settings.isStealStatSelected},
        {Stun, settings.isStunStatSelected},   {Poison, settings.isPoisonStatSelected}};
    // A stat that isn't selected asks for nothing, so with no selection every piece passes. With
    // Speed and Crit selected, a piece that has Speed and Combo fails for want of Crit.
    return std::ranges::all_of(wishes, [&](const auto& wish) {
        return !wish.second ||
               std::ranges::count(gear.EffectStatsData, wish.first, &PlayerEffectStatData::EffectStatType) > 0;
    });
}

/// With this piece, if any, in place of what its slot wears.
std::vector<engine::Ref<PlayerLootingEquipmentData>> WornGear(const PlayerLootingData& data,
                                                              const engine::Ref<PlayerLootingEquipmentData>& piece) {
    // Works on a list of its own and leaves the worn gear alone. Without a piece it holds just
    // what is worn; a piece for an empty slot is simply added.
    std::vector<engine::Ref<PlayerLootingEquipmentData>> worn;
    for (const auto& [slot, gear] : data.LootingEquipments)
        if (!piece || slot != GearSlot(piece->Id)) worn.push_back(gear);
    if (piece) worn.push_back(piece);
    return worn;
}

}  // namespace

engine::Map<uint8_t, PlayerLootingOperation::Gear> PlayerLootingOperation::GetLootingEquipmentsDictionaryData() const {
    return _data->LootingEquipments;
}

PlayerLootingOperation::Gear PlayerLootingOperation::GetLootingEquipmentData(uint8_t slotIndex) const {
    const Gear* gear = _data->LootingEquipments.find(slotIndex);
    return gear ? *gear : nullptr;
}

std::vector<int32_t> PlayerLootingOperation::GetEquippedEquipmentIds() const {
    std::vector<int32_t> ids;
    for (const auto& [slot, gear] : _data->LootingEquipments) ids.push_back(gear->Id);
    return ids;
}

int PlayerLootingOperation::HighestFoundGearLevel() const {
    return NearestRow(Table<LootingCharacterLevelConfig>().items, LootingPlayerLevel()).maxLootingItemLevel;
}

// While a slot is empty, its starter piece is given at level 1, Common, 1 star, with no draw. Only
// when all slots are filled does chance decide, which is why the code after the loop may read the
// worn piece without a null check.
PlayerLootingOperation::Gear PlayerLootingOperation::CreateNewLootingEquipmentData() const {
    bool hasRareGear = false;
    for (const int starter : STARTER_GEAR) {
        const Gear worn = GetLootingEquipmentData(GearSlot(starter));
        if (!worn) return CreateNewLootingEquipmentData(starter, 1, RarityType::Common, 1);
        hasRareGear |= worn->RarityType > RarityType::Common;
    }
    // The upper bound is left out of the draw: with six starters the index runs from 0 to 5.
    const int starter = STARTER_GEAR[size_t(engine::Random::range(0, int(STARTER_GEAR.size())))];
    const int wornId = GetLootingEquipmentData(GearSlot(starter))->Id;
    // A find has the id of what the slot already wears, so only its level, rarity and stats
    // differ. The starter steps in when the table no longer holds the worn id.
    const int id = Table<LootingEquipmentConfig>().map.contains(wornId) ? wornId : starter;

    // The first level that the player pays for must show what it is good for.
    using Rate = LootingBoxLevelRarityConfigItem;
    const std::vector<Rate>& rates = GetRealCurrentStateBoxLevel().rarityConfigItems;
    const Rate& found = LootingBoxLevel() == 2 && !hasRareGear ? FirstRow(rates, &Rate::rarity, RarityType::Rare)
                                                               : DrawByWeight(rates, &Rate::chance);
    const auto& hero = NearestRow(Table<LootingCharacterLevelConfig>().items, LootingPlayerLevel());
    // One is added because the upper bound is left out: for levels 5 to 8 the call is range(5, 9).
    const int level = engine::Random::range(hero.minLootingItemLevel, hero.maxLootingItemLevel + 1);
    return CreateNewLootingEquipmentData(id, level, found.rarity, found.star);
}

PlayerLootingOperation::Gear PlayerLootingOperation::CreateNewLootingEquipmentData(int equipmentId, int level,
                                                                                   RarityType rarity, int star,
                                                                                   bool isRandom) const {
    const LootingRarityEquipmentConfigItem& step = Table<LootingRarityEquipmentConfig>().GetData(rarity, star);
    const float hp = step.GetHpEffect(level, isRandom), attack = step.GetAtkEffect(level, isRandom);
    const auto stats = engine::List<PlayerEffectStatData>::make();
    for (const LootingSimpleStatBuffItem& effect : step.GetEffectStatsData(level))
        stats.add({effect.statType, effect.statBuffValue});
    return CreateNewLootingEquipmentData(equipmentId, level, rarity, star, hp, attack, stats);
}

PlayerLootingOperation::Gear PlayerLootingOperation::CreateNewLootingEquipmentData(
    int equipmentId, int level, RarityType rarity, int star, float hp, float attack,
    engine::List<PlayerEffectStatData> stats) const {
    auto equipment = engine::make<PlayerLootingEquipmentData>();
    equipment->Id = equipmentId;
    equipment->Level = level;
    equipment->RarityType = rarity;
    equipment->Stars = star;
    equipment->Hp = hp;
    equipment->Atk = attack;
    // Without a list the new piece keeps the one that it was made with.
    if (stats) equipment->EffectStatsData = stats;
    return equipment;
}

int64_t PlayerLootingOperation::AddLootingEquipment(Gear equipment, bool reallyNewSkins) {
    const uint8_t slot = GearSlot(equipment->Id);
    // Whatever the slot wore is overwritten here, so a caller who needs the old piece must fetch
    // it first.
    _data->LootingEquipments[slot] = equipment;
    const AddedSkins skins = AddSkins(equipment->Id, 1);
    Tell(UpdatedLootingEquipmentMessage{slot, equipment->Id});
    // The coins are reported only to a caller who asks for them; the skin is added either way.
    return reallyNewSkins ? skins.CharmCoins : 0;
}

// Compares two whole totals rather than two pieces, so a skin set that the change completes or
// breaks counts as well. Null for the current piece means the hero as he is: 1200 with the fresh
// piece against 1150 now gives 50.
float PlayerLootingOperation::CalculateNewEquipmentCombatPowerDelta(const Gear& current, const Gear& fresh) const {
    return GetCombatPower({.withGear = fresh}) - GetCombatPower({.withGear = current});
}

PlayerLootingAutoLootSettingsData PlayerLootingOperation::PlayerLootingAutoLootSettingsData() const {
    return _data->PlayerLootingAutoLootSettingsData;
}

void PlayerLootingOperation::UpdateAutoLootSettings(const Runtime::PlayerLootingAutoLootSettingsData& settings) {
    _data->PlayerLootingAutoLootSettingsData = settings;
}

bool PlayerLootingOperation::CheckNewLootingEquipmentMatched(
    const Gear& fresh, const Runtime::PlayerLootingAutoLootSettingsData& settings) const {
    const auto& wanted = _data->PlayerLootingAutoLootSettingsData;
    // Pairs compare rarity first and stars only when rarities are equal, so Rare with 1 star
    // satisfies a wish for Common with 2.
    const bool isWanted = std::pair(fresh->RarityType, fresh->Stars) >= std::pair(wanted.rarityType, wanted.stars) &&
                          HasSelectedStats(*fresh, wanted);
    // Left uncalled until a mode needs it, since it adds up all stats twice.
    const auto isStronger = [&] {
        return CalculateNewEquipmentCombatPowerDelta(GetLootingEquipmentData(GearSlot(fresh->Id)), fresh) > 0;
    };
    // The first mode that is set wins. With none set, the last line comes down to the selected
    // settings alone.
    if (settings.matchAllSelectedSettings) return isWanted;
    if (settings.matchPowerAndAllSelectedSettings) return isWanted && isStronger();
    return isWanted || (settings.matchPowerOrAllSelectedSettings && isStronger());
}

LootingStats PlayerLootingOperation::GetLootingPlayerStatsDictionary(const LootingStatOptions& options) const {
    LootingStatTotals totals;
    std::vector<int32_t> wornIds;
    for (const Gear& gear : WornGear(*_data, options.withGear)) {
        // A skin from the options stands in for the worn one when both belong to the same slot;
        // the piece's own stats still count.
        const auto isInItsPlace = [slot = GearSlot(gear->Id)](int id) { return GearSlot(id) == slot; };
        const auto other = std::ranges::find_if(options.withSkins, isInItsPlace);
        wornIds.push_back(other == options.withSkins.end() ? gear->Id : *other);
        const LootingEquipmentCostumeType slot = CostumeConfigExtensions::GetLootingCostumeType(gear->Id);
        // The id is already in the list by now, so a slot that is left out gives no stats yet
        // still counts towards the worn sets.
        if (slot == options.withoutEquipmentType) continue;
        totals.AddGear(gear->Hp, gear->Atk, gear->EffectStatsData);
        // A selected skin changes this slot's skin bonus but isn't put into the list of worn ids,
        // so it has no effect on the sets.
        totals.AddSkin(slot == options.selectSkinEquipmentType ? options.selectSkinId : wornIds.back());
    }
    // Tactical items all go in, worn or not; the last argument tells the totals which it is.
    for (const auto& [id, item] : _data->LootingTacticalEquipments)
        totals.AddTactical(id, item->Level, IsTacticalEquipped(id));
    for (const auto& [slot, uid] : _data->EquippedLootingZombiePets)
        if (const Zombie zombie = TryGetLootingZombiePetData(uid)) totals.AddZombie(zombie->ZombieId, zombie->Level);
    // The uid 0 means the equipped pet. Another uid that can't be found leaves the totals without
    // any pet, not with the equipped one.
    if (const Pet pet = options.withPetUid ? GetLootingPetData(options.withPetUid) : GetEquippedLootingPetData())
        totals.AddPet(pet->RarityType, pet->Stars, pet->Level, pet->UnlockedStatsData());
    if (const Flag flag = GetEquippedLootingFlagData())
        totals.AddFlag(flag->Id, flag->RarityType(), flag->Stars(), flag->Level());
    totals.AddSurvivors(GetSurvivorLevels());
    // Comes before the choice of a set, so it wins even when a set id is given too.
    if (options.withoutSkinSet) return totals.Result();

    // A set from the options replaces the worn sets and isn't added to them.
    if (options.withSkinSetId != 0)
        totals.AddSet(options.withSkinSetId, options.withSkinSetType);
    else
        totals.AddWornSets(wornIds);
    return totals.Result();
}

float PlayerLootingOperation::GetCombatPower(const LootingStatOptions& options) const {
    return CharacterLootingConstant::GetCombatPower(GetLootingPlayerStatsDictionary(options));
}

std::vector<WornSkinSet> PlayerLootingOperation::GetCurrentSetsSkin() const {
    return LootingStatTotals::GetWornSets(GetEquippedEquipmentIds());
}

float PlayerLootingOperation::GetStatBuffFromCharacters(Looting::StatType statType) const {
    return CharacterLootingConstant::GetStat(LootingStatTotals::GetSurvivorBuffs(GetSurvivorLevels()), statType);
}

LootingStatTotals::SurvivorLevels PlayerLootingOperation::GetSurvivorLevels() const {
    LootingStatTotals::SurvivorLevels levels;
    // The map of survivors can be null; the hero then gets nothing from them.
    if (!_resourceData->OwnedCharacters) return levels;
    for (const auto& [id, survivor] : _resourceData->OwnedCharacters) levels[id] = survivor->Level;
    return levels;
}

}  // namespace Runtime
