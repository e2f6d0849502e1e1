/*
 * Makes up an arena rival out of the local player's profile. A limited copy of the loadout comes
 * first, then name, rating, face, level and gear are drawn around the player's own values, within
 * the offsets of one randomly chosen bot row. The caller's wishes are shared between calls: a bot
 * that isn't a test takes its name out of them, and the neighbours listed there rule out ratings
 * and faces. A new bot isn't added to the neighbours here. FitGear is a separate step, which
 * scales finished gear towards a wanted power.
 */
#include "data/operations/pvp/PVPBots.h"

#include "core/tables/characters/CostumeConfig.h"
#include "core/tables/looting/LootingEquipmentConfig.h"
#include "core/tables/looting/LootingFlagConfig.h"
#include "core/tables/looting/LootingPetConfig.h"
#include "core/tables/looting/LootingRarityEquipmentConfig.h"
#include "core/tables/looting/LootingRarityFlagConfig.h"
#include "core/tables/looting/LootingRarityPetConfig.h"
#include "core/tables/looting/LootingZombieConfig.h"
#include "core/tables/pvp/PVPFakePlayerConfig.h"
#include "core/util/CharacterLootingConstant.h"
#include "data/operations/looting/LootingRules.h"
#include "data/operations/pvp/PVPArenaConstant.h"
#include "data/operations/pvp/PVPProfiles.h"
#include "data/operations/pvp/PlayerPVPArenaOperation.h"
#include "engine/number/Random.h"

namespace Runtime {

using engine::List;
using engine::Random;
using engine::Ref;
using LootingRules::Table;

namespace {

using BotRow = PVPFakePlayerConfigItem;

// Reached through Get, so that all calls draw from one sequence. It lives in memory only.
struct BotCounter : engine::Shared {
    int32_t next = 0;
};

// The upper end of the range is left out, so three choices give an index of 0, 1 or 2. An empty
// list has no valid index, and at() answers that with std::out_of_range.
template <class T>
const T& AnyOf(const std::vector<T>& choices) {
    return choices.at(size_t(Random::range(0, int(choices.size()))));
}

template <class T>
T TakeAnyOf(std::vector<T>& choices) {
    // The reference points into the vector, so the value is copied before erase moves the later
    // elements over it. The distance from data() gives back the index that was drawn.
    const T& drawn = AnyOf(choices);
    const T taken = drawn;
    choices.erase(choices.begin() + (&drawn - choices.data()));
    return taken;
}

// With a value of 40 and an offset of 5 this gives 35 to 40, never more than the value itself.
int LessByUpTo(int value, int offset) { return value + Random::range(-offset, 1); }

/// Not every rarity has every number of stars; then the player's own stays.
template <class Steps>
RarityType LowerRarity(RarityType own, int stars, int offset) {
    // An own rarity of 4 with an offset of 2 gives 2, 3 or 4.
    const auto lower = RarityType(std::clamp(LessByUpTo(int(own), offset), 1, 5));
    const auto& steps = Table<Steps>();
    // The table hands back a row whatever is asked. Comparing addresses tells whether it is one of
    // the table's own rows, and thus whether this rarity exists with these stars.
    const auto* step = &steps.GetData(lower, stars);
    return std::ranges::any_of(steps.items, [step](const auto& row) { return &row == step; }) ? lower : own;
}

// Takes a pointer to a member, so that one test serves ratings and faces alike. Each neighbour is
// dereferenced, so none may be null.
template <class T>
bool IsTaken(const PVPBotWishes& wishes, T PVPPlayer::* what, const T& value) {
    return std::ranges::any_of(wishes.neighbours, [&](const auto& other) { return (*other).*what == value; });
}

/// The first rivals of a season stand above the rating that all begin with, so that there is a way up.
int BotElo(int ownElo, int offset, const PVPBotWishes& wishes) {
    int highest = std::max(ownElo, PVPArenaConstant::PVP_BASE_ELO + offset);
    // The limit is applied before the draw, so it also caps the lift above the base rating. With a
    // limit of 1200 and an offset of 50 the draw is 1150 to 1200; if 1180 is drawn and taken, the
    // loop goes on to 1179.
    if (wishes.maxElo >= 1) highest = std::min(highest, wishes.maxElo);
    int elo = LessByUpTo(highest, offset);
    while (IsTaken(wishes, &PVPPlayer::Elo, elo)) --elo;
    return std::max(elo, 1);
}

int BotFace(const BotRow& row, const PVPBotWishes& wishes) {
    std::vector<PVPFakeSkinId> faces = row.skinIds;
    std::erase_if(faces, [&](const auto& face) { return IsTaken(wishes, &PVPPlayer::PlayerAvatarId, face.skinId); });
    // When the neighbours wear every face of the row, a repeated one is accepted rather than none.
    return faces.empty() ? row.GetRandomSkinId() : AnyOf(faces).skinId;
}

void NameAndRate(PVPPlayer& bot, const PVPPlayer& local, const BotRow& row, PVPBotWishes& wishes) {
    bot.IsBot = !wishes.isTest;
    bot.SeasonTableId = local.SeasonTableId;
    bot.SeasonStartRank = wishes.isTest ? wishes.rankId : local.SeasonStartRank;
    bot.SeasonPlatform = wishes.isTest ? wishes.seasonPlatform : local.SeasonPlatform;
    // A test bot gets its rating straight from the wished range and leaves the list of names
    // untouched. Any other bot needs at least one name left in it.
    if (wishes.isTest) {
        bot.PlayerName = "Bots_" + std::to_string(Random::range(1000, 9999));
        bot.Elo = Random::range(wishes.minElo, wishes.maxElo);
        return;
    }
    bot.PlayerName = TakeAnyOf(wishes.names);
    bot.Elo = BotElo(local.Elo, row.eloOffset, wishes);
}

// The thousands of an id are its slot: 3012 / 1000 is 3, so that piece fits slot 3. A slot that
// the set doesn't fill gets a random piece of tier B or lower, and keeps the player's own id if
// the table has none.
int32_t BotGearId(const std::vector<EquipmentId>& set, const PVPPlayerEquipmentData& own) {
    for (const EquipmentId& piece : set)
        if (piece.equipmentId / 1000 == own.Slot) return piece.equipmentId;
    std::vector<int32_t> plain;
    for (const auto& [id, row] : Table<LootingEquipmentConfig>().map)
        if (row.SlotTypeInByte() == own.Slot && row.tierType <= SkinTierType::B) plain.push_back(id);
    return plain.empty() ? own.Id : AnyOf(plain);
}

void GiveBotGear(PVPPlayer& bot, const BotRow& row, bool isStrong) {
    // Drawn once for the whole bot, so that its pieces come from the same set.
    const auto& set = isStrong ? AnyOf(row.strongSetIds).equipmentIds : AnyOf(row.weakSetIds).equipmentIds;
    for (PVPPlayerEquipmentData& gear : bot.Equipments) {
        const FakeEquipmentData& spread = row.GetEquipmentData(LootingEquipmentCostumeType(gear.Slot));
        gear.RarityType =
            LowerRarity<LootingRarityEquipmentConfig>(gear.RarityType, gear.Stars, spread.gearRarityOffset);
        gear.Level = std::max(LessByUpTo(gear.Level, spread.gearLevelOffset), spread.gearMinLevel);
        // The bot's level has the last word, even over the row's minimum, so PlayerLevel must be
        // set before this runs. A level of 33 with a minimum of 38 rises to 38, and falls to 36 on
        // a bot of level 36.
        gear.Level = std::min(gear.Level, bot.PlayerLevel);
        // Looked up after rarity and level are settled, because health, attack and effects all
        // follow from them.
        const auto& worth = Table<LootingRarityEquipmentConfig>().GetData(gear.RarityType, gear.Stars);
        gear.Hp = worth.GetHpEffect(gear.Level, true);
        gear.Atk = worth.GetAtkEffect(gear.Level, true);
        gear.EffectStatsData = List<PlayerEffectStatData>::make();
        for (const auto& effect : worth.GetEffectStatsData(gear.Level))
            gear.EffectStatsData.add({effect.statType, effect.statBuffValue});
        gear.Id = BotGearId(set, gear);
        gear.TurnOffVisual = false;
    }
    for (PVPPlayerTacticalEquipmentData& item : bot.TacticalEquipments) {
        const FakeTacticalEquipmentData& spread = row.GetTacticalEquipmentData(item.Id);
        item.Level = std::max(LessByUpTo(item.Level, spread.tacticalLevelOffset), spread.tacticalMinLevel);
        item.Level = std::min(item.Level, CharacterLootingConstant::MAX_LOOTING_TACTICAL_EQUIPMENT_LEVEL);
    }
}

/// An attribute, a resistance, another attribute and one more of either kind.
std::array<Looting::StatType, 4> DrawBotPetStats() {
    using enum Looting::StatType;
    // Each draw removes its stat, so the four are all different, even when two or three come from
    // the same kind.
    std::vector attributes{Stun, Combo, Steal, Poison, Dodge, Regen, Crit};
    std::vector resistances{AntiStun, AntiCombo, AntiSteal, AntiPoison, AntiDodge, AntiRegen, AntiCrit};
    return {TakeAnyOf(attributes), TakeAnyOf(resistances), TakeAnyOf(attributes),
            TakeAnyOf(Random::range(0, 2) == 0 ? attributes : resistances)};
}

int NearbyLevel(int own, int offset, int lowest, int highest) {
    return std::min(std::max(own + Random::range(-offset, offset), lowest), highest);
}

void GiveBotPet(PVPPlayerPetData& pet, const BotRow& row) {
    pet.Id = Table<LootingPetConfig>().GetRandomData();
    pet.RarityType = LowerRarity<LootingRarityPetConfig>(pet.RarityType, pet.Stars, row.petRarityOffset);
    // The highest level depends on the rarity, so it is read after that has been lowered.
    const int highest = Table<LootingRarityPetConfig>().GetData(pet.RarityType, pet.Stars).maxLevel;
    pet.Level = NearbyLevel(pet.Level, row.petLevelOffset, row.petMinLevel, highest);
    const auto types = DrawBotPetStats();
    // Each stat is replaced by a new object, since the copied list still refers to those of the
    // source profile. KnownPartOf has dropped null stats and kept at most four, which is as many
    // as there are types.
    for (size_t i = 0; i < pet.UnlockedStatsData.size(); ++i)
        pet.UnlockedStatsData[i] =
            engine::make<PlayerLootingPetStatData>(types.at(i), pet.UnlockedStatsData[i]->NumberOfLevelUpdatedTimes);
}

void GiveBotFlag(PVPPlayerFlagData& flag, const BotRow& row) {
    flag.Id = Table<LootingFlagConfig>().GetRandomData().id;
    flag.RarityType = LowerRarity<LootingRarityFlagConfig>(flag.RarityType, flag.Stars, row.flagRarityOffset);
    const int highest = Table<LootingRarityFlagConfig>().GetData(flag.RarityType, flag.Stars).GetMaxLevel();
    flag.Level = NearbyLevel(flag.Level, row.flagLevelOffset, row.flagMinLevel, highest);
}

// Costumes are alike when the thousands of their ids and their rarities agree: 2005 and 2011 both
// give 2. The own costume qualifies too, so the list has an entry for any id that the table knows.
int32_t SimilarCostumeId(int32_t ownId) {
    const CostumeConfig& costumes = Table<CostumeConfig>();
    std::vector<int32_t> similar;
    for (const auto& [id, row] : costumes.map)
        if (id / 1000 == ownId / 1000 && row.rarityType == costumes.GetData(ownId).rarityType) similar.push_back(id);
    return AnyOf(similar);
}

/// The player's loadout in lists of its own, to be changed piece by piece.
Ref<PVPPlayer> WithLoadoutOf(const PVPPlayer& local) {
    const Ref<PVPPlayer> known = PVPProfiles::KnownPartOf(local);
    const auto bot = engine::make<PVPPlayer>();
    // The tie holds references, so one assignment copies these members and no others. Name, rating
    // and season stay at their defaults until NameAndRate fills them.
    const auto loadout = [](PVPPlayer& p) {
        return std::tie(p.Equipments, p.TacticalEquipments, p.Pet, p.Flag, p.Stage, p.Costumes, p.Survivors,
                        p.ZombiePets);
    };
    loadout(*bot) = loadout(*known);
    return bot;
}

}  // namespace

// Measures the power with whole and with halved gear; twice the difference is the share that comes
// from gear. This takes power to grow evenly with health and attack. With 1000 whole and 700
// halved the share is 600, so a target of 1300 needs the gear 1.5 times.
void PVPBots::FitGear(PVPPlayer& bot, float power) {
    const auto scale = [&bot](float factor) {
        for (PVPPlayerEquipmentData& gear : bot.Equipments) gear.Hp *= factor, gear.Atk *= factor;
        return PlayerPVPArenaOperation::GetCombatPower(bot);
    };
    const float whole = scale(1);
    const float ofGear = 2 * (whole - scale(0.5f));
    // The gear is still halved from the measurement, hence the factor of 2: 1.5 times the original
    // is 3 times what is there now. A target below what the rest is worth stops at gear worth
    // nothing.
    if (ofGear > 0) scale(2 * std::max(1 + (power - whole) / ofGear, 0.f));
}

std::string PVPBots::GetFakePlayerId() { return std::to_string(Get<BotCounter>().next++); }

// The wishes are held by reference across the wait, so the caller must keep them alive until the
// task ends. Cancelling is noticed once, after the table has loaded and before a name is taken.
engine::Task<Ref<PVPPlayer>> PVPBots::CreatePlayerWithFakeDataAsync(Ref<PVPPlayer> localPVPPlayer, PVPBotWishes& wishes,
                                                                    engine::Token token) {
    const auto table = co_await Get<DataConfigManager>().Load<PVPFakePlayerConfig>();
    token.throwIfCancelled();
    const BotRow& row = table->GetRandomData();
    const Ref<PVPPlayer> bot = WithLoadoutOf(*localPVPPlayer);
    NameAndRate(*bot, *localPVPPlayer, row, wishes);
    bot->PlayerId = GetFakePlayerId();
    bot->PlayerAvatarId = wishes.avatarId != 0 ? wishes.avatarId : BotFace(row, wishes);
    // Set ahead of the gear, whose levels it caps.
    bot->PlayerLevel = std::max(LessByUpTo(localPVPPlayer->PlayerLevel, row.levelOffset), 1);
    GiveBotGear(*bot, row, !wishes.isWeak && localPVPPlayer->Power > PVPArenaConstant::POWER_SEEM_STRONG);
    if (bot->Pet.Id > 0) GiveBotPet(bot->Pet, row);
    if (bot->Flag.Id > 0) GiveBotFlag(bot->Flag, row);
    for (PVPPlayerCostumeData& costume : bot->Costumes) costume.Id = SimilarCostumeId(costume.Id);
    for (PVPPlayerZombiePetData& zombie : bot->ZombiePets) zombie.Id = Table<LootingZombieConfig>().GetRandomData().id;
    co_return bot;
}

}  // namespace Runtime
