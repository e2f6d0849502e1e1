/*
 * Builds arena profiles and brings those from elsewhere within the game's limits. The player's own
 * profile is collected from the save's operations, while a hosted document is decoded and then
 * passed through KnownPartOf, which limits numbers, drops entries that the tables don't know and
 * leaves every list non-null. The Keep functions do this by rebuilding lists through Accepted, so
 * the source profile's lists aren't edited. The log of fights travels inside a profile as JSON
 * text and is filtered each time it is read.
 */
#include "data/operations/pvp/PVPProfiles.h"

#include <cmath>
#include <set>

#include "core/tables/characters/CharacterConfig.h"
#include "core/tables/characters/CostumeConfig.h"
#include "core/tables/characters/CostumeRarityConfig.h"
#include "core/tables/looting/LootingEquipmentConfig.h"
#include "core/tables/looting/LootingFlagConfig.h"
#include "core/tables/looting/LootingPetConfig.h"
#include "core/tables/looting/LootingRarityFlagConfig.h"
#include "core/tables/looting/LootingRarityPetConfig.h"
#include "core/tables/looting/LootingTacticalEquipmentConfig.h"
#include "core/tables/looting/LootingZombieConfig.h"
#include "data/documents/ResourceRecords.h"
#include "data/operations/PlayerAuthOperation.h"
#include "data/operations/PlayerSettingsOperation.h"
#include "data/operations/characters/PlayerCostumeOperation.h"
#include "data/operations/characters/PlayerSurvivalFamilyOperation.h"
#include "data/operations/looting/LootingRules.h"
#include "data/operations/looting/PlayerLootingOperation.h"
#include "data/operations/pvp/PVPArenaConstant.h"
#include "data/operations/pvp/PlayerPVPArenaOperation.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/base/Log.h"
#include "engine/cloud/Documents.h"
#include "engine/json/Json.h"

namespace Runtime {

using engine::List;
using engine::Ref;
using LootingRules::Table;

// ---- The player's own

namespace {

void TakeLootingGear(PVPPlayer& profile, const PlayerLootingOperation& loot) {
    profile.Equipments = List<PVPPlayerEquipmentData>::make();
    // A slot can be present with nothing in it; such slots are left out of the profile.
    for (const auto& [slot, gear] : loot.GetLootingEquipmentsDictionaryData())
        if (gear)
            profile.Equipments.add({slot, gear->Id, gear->Level, gear->Hp, gear->Atk, gear->EffectStatsData,
                                    gear->RarityType, gear->Stars, gear->TurnOffVisual});
    profile.TacticalEquipments = List<PVPPlayerTacticalEquipmentData>::make();
    for (const auto& [id, item] : loot.GetLootingTacticalEquipments()) {
        const bool isInUse = loot.IsTacticalEquipped(id);
        // The position is asked for only when the item is in use. A slot of -1 marks one that is
        // owned but not equipped, which still counts among the profile's items.
        const int slot = isInUse ? loot.GetEquippedLootingTacticalEquipmentPosition(id) : -1;
        profile.TacticalEquipments.add({slot, id, item->Level, isInUse});
    }
}

void TakeCompanions(PVPPlayer& profile, const PlayerLootingOperation& loot) {
    const auto pet = loot.GetEquippedLootingPetData();
    profile.Pet = pet ? PVPPlayerPetData{pet->Id, pet->Level, pet->RarityType, pet->Stars, pet->UnlockedStatsData()}
                      : PVPPlayerPetData::Empty();
    const auto flag = loot.GetEquippedLootingFlagData();
    profile.Flag = flag ? PVPPlayerFlagData{flag->Id, flag->Level(), flag->RarityType(), flag->Stars()}
                        : PVPPlayerFlagData::Empty();
    profile.ZombiePets = List<PVPPlayerZombiePetData>::make();
    for (const auto& [slot, uid] : loot.GetDictEquippedZombie())
        if (const auto zombie = loot.TryGetLootingZombiePetData(uid))
            profile.ZombiePets.add({slot, zombie->ZombieId, zombie->Level});
}

List<PVPPlayerCostumeData> WornCostumes(const PlayerCostumeOperation& wardrobe) {
    const auto worn = List<PVPPlayerCostumeData>::make();
    for (const auto& [position, uid] : wardrobe.GetEquippedEquipments())
        if (const auto costume = wardrobe.TryGetData(uid))
            worn.add({costume->CostumeId, costume->Level, costume->Stars, int32_t(costume->RarityType)});
    return worn;
}

}  // namespace

// Leaves rating and season fields alone. Elo has to be in place before the call, because MMS is
// worked out from it.
void PVPProfiles::PopulateWithLocalData(PVPPlayer& profile) {
    const SaveLoadManager& player = Get<SaveLoadManager>();
    const PlayerLootingOperation& loot = *player.PlayerLootingOperation;
    profile.PlayerId = player.PlayerSettingsOperation->PlayerId();
    profile.PlayerAvatarId = player.PlayerCostumeOperation->CurrentSkinId();
    profile.PlayerName = player.PlayerAuthOperation->PlayerName();
    profile.PlayerLevel = loot.LootingPlayerLevel();
    TakeLootingGear(profile, loot);
    TakeCompanions(profile, loot);
    // World 3 and stage 12 give 3012.
    profile.Stage =
        player.PlayerWorldOperation->CurrentWorldId() * 1000 + player.PlayerWorldOperation->CurrentStageId();
    profile.Costumes = WornCostumes(*player.PlayerCostumeOperation);
    profile.Survivors = player.PlayerSurvivalFamilyOperation->GetPVPCharacterData();
    profile.Power = loot.GetCombatPower();
    // Comes after Power, which it reads.
    profile.MMS = float(player.PlayerPVPArenaOperation->GetMMS(profile.Elo, profile.Power));
}

void PVPProfiles::PopulateWithOtherData(PVPPlayer& profile, const PVPPlayer& newer) {
    const auto kept = [](auto& p) {
        return std::tie(p.PlayerId, p.SeasonId, p.SeasonTableId, p.SeasonStartRank, p.PlayDay, p.SeasonPlatform,
                        p.SeasonTableRangeType, p.IsBot);
    };
    // A real copy is needed: the tie holds only references, which would show the new values once
    // the profile is overwritten. Rating, log and everything else not named in the tie come from
    // the newer profile.
    const auto before = engine::make<PVPPlayer>(profile);
    profile = newer;
    kept(profile) = kept(*before);
}

// Everything not set here keeps its default, so the result says nothing about gear or power.
Ref<PVPPlayer> PVPProfiles::Light(int elo, std::string playerId, int avatarId, int seasonTableId) {
    const auto profile = engine::make<PVPPlayer>();
    profile->Elo = elo;
    profile->PlayerId = std::move(playerId);
    profile->PlayerAvatarId = avatarId;
    profile->SeasonTableId = seasonTableId;
    profile->SeasonStartRank = 0;
    return profile;
}

// ---- Those of strangers

namespace {

constexpr int HIGHEST_PROFILE_LEVEL = 9999, MOST_PROFILE_STARS = 5;
// A stored document decides how long its own lists are. These bounds keep the work and memory
// spent on one profile small.
constexpr size_t MOST_GEAR_EFFECTS = 16, MOST_PET_STATS = 4, MOST_COSTUMES = 8, MOST_LOG_ENTRIES = 50, LONGEST_ID = 128;
constexpr float HIGHEST_STAT = 1e9f;  // sums and products of it stay finite

// Finiteness is tested first, since clamp would let a NaN through. Infinity becomes 0, -5 becomes
// 0 and 1e12 becomes 1e9.
void LimitStat(float& value) { value = std::isfinite(value) ? std::clamp(value, 0.f, HIGHEST_STAT) : 0; }
void LimitLevel(int32_t& level) { level = std::clamp(level, 0, HIGHEST_PROFILE_LEVEL); }
// A stored number can lie outside the enumeration; it then has no name.
bool IsKnownStat(Looting::StatType type) { return !engine::enumName(type).empty(); }

/// The first entries that `accepts` agrees to, each as it left them.
template <class T, class Accepts>
List<T> Accepted(const List<T>& list, size_t most, Accepts accepts) {
    const auto kept = List<T>::make();
    if (list)
        for (T entry : list)
            if (kept.size() < most && accepts(entry)) kept.add(std::move(entry));
    return kept;
}

// Leaves one piece per slot and one of each tactical item, the first in either case. That bounds
// both lists, which is why they need no limit of their own.
void KeepKnownGear(PVPPlayer& profile) {
    std::set<int> slots, tacticals;
    profile.Equipments = Accepted(profile.Equipments, SIZE_MAX, [&](PVPPlayerEquipmentData& gear) {
        const auto* row = Table<LootingEquipmentConfig>().map.find(gear.Id);
        // The slot is claimed only after the id has been found, so an unknown piece can't block a
        // known one behind it.
        if (!row || !slots.insert(row->SlotTypeInByte()).second) return false;
        // The table decides the slot, whatever the profile says.
        gear.Slot = row->SlotTypeInByte();
        gear.RarityType = std::clamp(gear.RarityType, RarityType::Common, RarityType::Mythic);
        gear.Stars = std::clamp(gear.Stars, 0, MOST_PROFILE_STARS);
        LimitLevel(gear.Level);
        LimitStat(gear.Hp);
        LimitStat(gear.Atk);
        gear.EffectStatsData = Accepted(gear.EffectStatsData, MOST_GEAR_EFFECTS, [](PlayerEffectStatData& effect) {
            LimitStat(effect.EffectStatValue);
            return IsKnownStat(effect.EffectStatType);
        });
        return true;
    });
    profile.TacticalEquipments = Accepted(profile.TacticalEquipments, SIZE_MAX, [&](auto& item) {
        item.Level = std::clamp(item.Level, 1, CharacterLootingConstant::MAX_LOOTING_TACTICAL_EQUIPMENT_LEVEL);
        return Table<LootingTacticalEquipmentConfig>().map.find(item.Id) && tacticals.insert(item.Id).second;
    });
    // The set is used again, now for tactical positions. Two items that both claim position 0 are
    // both kept, but only the first stays equipped. The tests run from left to right, so an item
    // that isn't in use claims no position.
    slots.clear();
    for (PVPPlayerTacticalEquipmentData& item : profile.TacticalEquipments)
        item.IsEquipped = item.IsEquipped && item.Slot >= 0 &&
                          item.Slot < CharacterLootingConstant::TACTICAL_EQUIPMENT_SLOTS_COUNT &&
                          slots.insert(item.Slot).second;
}

void KeepKnownCompanions(PVPPlayer& profile) {
    PVPPlayerPetData& pet = profile.Pet;
    LimitLevel(pet.Level);
    pet.UnlockedStatsData = Accepted(pet.UnlockedStatsData, MOST_PET_STATS,
                                     [](const auto& stat) { return stat && IsKnownStat(stat->StatType); });
    // A row with id 0 means that the table has no such rarity with these stars. The whole pet is
    // then emptied, because its later lookups go by that pair.
    if (!Table<LootingPetConfig>().map.find(pet.Id) ||
        Table<LootingRarityPetConfig>().GetData(pet.RarityType, pet.Stars).id == 0)
        pet = PVPPlayerPetData::Empty();

    PVPPlayerFlagData& flag = profile.Flag;
    LimitLevel(flag.Level);
    if (!Table<LootingFlagConfig>().map.find(flag.Id) ||
        Table<LootingRarityFlagConfig>().GetData(flag.RarityType, flag.Stars).id == 0)
        flag = PVPPlayerFlagData::Empty();

    profile.ZombiePets = Accepted(profile.ZombiePets, PVPArenaConstant::ZOMBIE_SLOTS, [](auto& zombie) {
        LimitLevel(zombie.Level);
        return Table<LootingZombieConfig>().map.find(zombie.Id) != nullptr;
    });
}

void KeepKnownCharacters(PVPPlayer& profile) {
    const auto& characters = Table<CharacterConfig>().map;
    // An unknown face is replaced by character 1 rather than refused.
    if (!characters.find(profile.PlayerAvatarId)) profile.PlayerAvatarId = 1;
    profile.Survivors = Accepted(profile.Survivors, characters.size(), [&](auto& survivor) {
        LimitLevel(survivor.Level);
        return characters.find(survivor.Id) != nullptr;
    });
    profile.Costumes = Accepted(profile.Costumes, MOST_COSTUMES, [](auto& costume) {
        LimitLevel(costume.Level);
        const auto* row = Table<CostumeConfig>().map.find(costume.Id);
        if (!row) return false;
        // A rarity of 0 stands for the costume's own rarity from the table.
        const RarityType rarity = costume.RarityType == 0 ? row->rarityType : RarityType(costume.RarityType);
        // A highest level of 0 shows that this rarity and number of stars don't go together. The
        // costume stays, with both set back to 0.
        if (Table<CostumeRarityConfig>().GetData(rarity, costume.Stars).maxLevel == 0)
            costume.RarityType = costume.Stars = 0;
        return true;
    });
}

}  // namespace

// Counts letters as UTF-8 code points, not bytes. A code point takes at most 4 bytes, so 24
// letters fit into the first 96 and nothing beyond those has to be looked at.
std::string PVPProfiles::PlainName(const std::string& name) {
    std::string plain;
    int letters = 0;
    for (const char byte : name.substr(0, 4 * LONGEST_NAME)) {
        // Bytes of the form 10xxxxxx continue a letter, and any other byte begins one. The 25th
        // beginning ends the loop before any of its bytes is copied.
        const bool beginsLetter = (uint8_t(byte) & 0xC0) != 0x80;
        if (beginsLetter && ++letters > LONGEST_NAME) break;
        // The look-alike keeps the name readable while rich text finds no tag to open. Control
        // characters, line breaks among them, become spaces; the cast keeps bytes above 127 from
        // counting as negative.
        if (byte == '<')
            plain += "‹";
        else
            plain += uint8_t(byte) < ' ' ? ' ' : byte;
    }
    return plain;
}

// Fields not mentioned here are copied as they are. Running it on its own result is harmless, so
// callers may apply it to a profile that has been through it before.
Ref<PVPPlayer> PVPProfiles::KnownPartOf(const PVPPlayer& profile) {
    const auto known = engine::make<PVPPlayer>(profile);
    known->PlayerName = PlainName(profile.PlayerName);
    known->Elo = std::clamp(profile.Elo, 0, HIGHEST_ELO);
    known->SeasonStartRank =
        std::clamp(profile.SeasonStartRank, PVPArenaConstant::MIN_RANK, PVPArenaConstant::MAX_RANK);
    // Reading and writing again drops entries that ReadLog refuses and cuts the text to its limit.
    // An empty text is kept empty.
    known->SeasonLogData = profile.SeasonLogData.empty() ? "" : WriteLog(ReadLog(profile.SeasonLogData));
    known->Stage = std::max(profile.Stage, 0);
    if (profile.BellId != 1 && profile.BellId != 2) known->BellId = -1;
    for (float* number : {&known->Power, &known->MMS})
        if (!std::isfinite(*number)) *number = 0;
    LimitLevel(known->PlayerLevel);
    KeepKnownGear(*known);
    KeepKnownCompanions(*known);
    KeepKnownCharacters(*known);
    return known;
}

// Callers must expect null, which stands for a document whose fields don't decode.
Ref<PVPPlayer> PVPProfiles::FromDocument(const engine::cloud::Snapshot& document) {
    const auto stored = engine::make<PVPPlayer>();
    try {
        engine::cloud::fromFields(document.fields, *stored);
    } catch (const std::runtime_error& problem) {
        engine::log::warning("the profile " + document.id + " is left out: " + problem.what());
        return nullptr;
    }
    stored->PlayerId = document.id;  // whatever it claims to be
    return KnownPartOf(*stored);
}

// ---- The log of fights

std::vector<PVPLogItemData> PVPProfiles::ReadLog(const std::string& seasonLogData) {
    std::vector<PVPLogItemData> log;
    try {
        log = engine::json::read<std::vector<PVPLogItemData>>(seasonLogData).value_or(log);
    } catch (const engine::json::JsonError&) {
        return {};
    }
    // Filtered before the cut to 50, so that refused entries don't use up places. The cut keeps
    // the front of the list, so the stored order decides which fights are lost.
    std::erase_if(log, [](const PVPLogItemData& entry) {
        return !engine::cloud::isName(entry.PlayerId) || entry.PlayerId.size() > LONGEST_ID;
    });
    if (log.size() > MOST_LOG_ENTRIES) log.resize(MOST_LOG_ENTRIES);
    return log;
}

std::string PVPProfiles::WriteLog(const std::vector<PVPLogItemData>& log) { return engine::json::write(log); }

void PVPProfiles::SortNewestFirst(std::vector<PVPLogItemData>& log) {
    // Stable, so fights with the same time keep their order.
    std::ranges::stable_sort(log, std::greater(), &PVPLogItemData::LogTime);
}

}  // namespace Runtime
