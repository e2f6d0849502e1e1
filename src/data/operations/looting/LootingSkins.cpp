#include "core/tables/looting/LootingBoxCharmLevelConfig.h"
#include "core/tables/looting/LootingEquipmentConfig.h"
#include "core/tables/looting/LootingSkinSetConfig.h"
#include "core/util/CostumeIds.h"
#include "data/operations/looting/LootingRules.h"

namespace Runtime {
using namespace LootingRules;

namespace {

constexpr int LESSON_SKIN = 3031;
constexpr size_t SKINS_NEVER_MARKED_NEW = 6;  // those of the first gear
constexpr auto HAT_SLOT = uint8_t(LootingEquipmentCostumeType::Hat);

LootingEquipmentCostumeType SkinSlot(int id) { return CostumeConfigExtensions::GetLootingCostumeType(id); }

std::vector<int32_t> KnownSkinsOfSlot(const engine::List<int32_t>& skins, LootingEquipmentCostumeType slot) {
    const auto& known = Table<LootingEquipmentConfig>().map;
    std::vector<int32_t> ofSlot;
    for (const int id : skins)
        if (SkinSlot(id) == slot && known.contains(id)) ofSlot.push_back(id);
    return ofSlot;
}

}  // namespace

int PlayerLootingOperation::LootingCurrentNumberToNextSkin() const { return _data->LootingCurrentToNextSkin; }

int PlayerLootingOperation::LootingCurrentNumberToNextSkinRequired() const {
    return NearestRow(Table<LootingBoxCharmLevelConfig>().OpenRequires(), _data->LootingCurrentToNextSkinType + 1)
        .openSkinRequire;
}

int PlayerLootingOperation::IncreaseCurrentNextToSkin(int number) {
    const int lastStep = int(Table<LootingBoxCharmLevelConfig>().OpenRequires().size()) - 1;
    int32_t& crates = _data->LootingCurrentToNextSkin;
    crates += number;
    int skins = 0;
    for (int paid = 0; crates >= std::max(paid, LootingCurrentNumberToNextSkinRequired()); ++skins) {
        paid = LootingCurrentNumberToNextSkinRequired();
        crates -= paid;
        Raise(_data->LootingCurrentToNextSkinType, 1, lastStep);
    }
    Tell(ChangeLootingCurrentNumberToNextSkinMessage{});
    return skins;
}

std::vector<int32_t> PlayerLootingOperation::CreateSkinBasedOnNumber(int number, bool isTut) const {
    std::vector<int32_t> skins;
    if (isTut && number > 0 && !IsOwnedSkin(LESSON_SKIN)) skins.push_back(LESSON_SKIN);
    for (int i = int(skins.size()); i < number; ++i) {
        const SkinTierType tier =
            DrawByWeight(GetCurrentCharmLevel().rarityConfigItems, &LootingBoxCharmLevelRarityConfigItem::chance).tier;
        const auto fits = [&](const LootingEquipmentConfigItem& skin) {
            return skin.tierType == tier && _data->LootingEquipments.contains(uint8_t(SkinSlot(skin.id)));
        };
        DrawId(Table<LootingEquipmentConfig>()._items, fits, skins);
    }
    return skins;
}

PlayerLootingOperation::AddedSkins PlayerLootingOperation::GenerateSkins(int number, bool isTut) {
    return AddSkins(CreateSkinBasedOnNumber(IncreaseCurrentNextToSkin(number), isTut));
}

PlayerLootingOperation::AddedSkins PlayerLootingOperation::AddSkins(const std::vector<int32_t>& skinIds) {
    AddedSkins added;
    for (const int id : skinIds) {
        const LootingEquipmentConfigItem* skin = Table<LootingEquipmentConfig>().map.find(id);
        if (!skin) continue;
        if (std::ranges::count(added.GivenSkinIds, id) == 0) added.GivenSkinIds.push_back(id);
        if (IsOwnedSkin(id)) {
            ++added.Duplicates;
            added.CharmCoins += Table<LootingBoxCharmLevelConfig>().GetDuplicate(skin->tierType).tierDuplicateCoin;
            continue;
        }
        added.NewSkinIds.push_back(id);
        if (_data->SkinOwned.size() >= SKINS_NEVER_MARKED_NEW) _data->NewSkins.add(id);
        _data->SkinOwned.add(id);
        Get<QuestManager>().UpdateQuests(QuestType::UnlockFullSetLootingSkin, 0, int(GetAllLootingSetOwned().size()),
                                         {.setValue = true});
    }
    Tell(ChangeLootingSkinsNumberMessage{});
    return added;
}

PlayerLootingOperation::AddedSkins PlayerLootingOperation::AddSkins(int skinId, int64_t number) {
    return AddSkins(std::vector<int32_t>(size_t(std::max<int64_t>(number, 0)), skinId));
}

PlayerLootingOperation::AddedSkins PlayerLootingOperation::AddSkinsByTier(SkinTierType tier, int64_t number) {
    std::vector<int32_t> skins;
    for (int64_t i = 0; i < number; ++i)
        DrawId(Table<LootingEquipmentConfig>()._items, [&](const auto& skin) { return skin.tierType == tier; }, skins);
    return AddSkins(skins);
}

int PlayerLootingOperation::LootingBoxCharmLevel() const { return _data->LootingEquipmentBoxCharmLevel; }

bool PlayerLootingOperation::IsLootingBoxCharmAtMaxLevel() const {
    return LootingBoxCharmLevel() >= Table<LootingBoxCharmLevelConfig>().GetMaxLevel();
}

const LootingBoxCharmLevelConfigItem& PlayerLootingOperation::GetCurrentCharmLevel() const {
    return NearestRow(Table<LootingBoxCharmLevelConfig>().Levels(), LootingBoxCharmLevel());
}

void PlayerLootingOperation::UpgradeLootingBoxCharmLevel() {
    Raise(_data->LootingEquipmentBoxCharmLevel, 1, Table<LootingBoxCharmLevelConfig>().GetMaxLevel());
    Get<QuestManager>().UpdateQuests(QuestType::LevelUpCharmBoxLevel, LootingBoxCharmLevel(), 1, {.setValue = true});
    Tell(UpgradedLootingBoxCharmMessage{});
}

bool PlayerLootingOperation::ClearNewSkins(LootingEquipmentCostumeType slot) {
    if (std::erase_if(_data->NewSkins.items(), [&](int id) { return SkinSlot(id) == slot; }) == 0) return false;
    Tell(ChangeLootingSkinsNumberMessage{});
    return true;
}

int PlayerLootingOperation::NumberOfNewSkins(LootingEquipmentCostumeType slot) const {
    return int(KnownSkinsOfSlot(_data->NewSkins, slot).size());
}

std::vector<int32_t> PlayerLootingOperation::GetSkins(LootingEquipmentCostumeType slot) const {
    return KnownSkinsOfSlot(_data->SkinOwned, slot);
}

bool PlayerLootingOperation::IsOwnedSkin(int skinId) const { return _data->SkinOwned.contains(skinId); }

bool PlayerLootingOperation::IsSkinInUsed(int skinId) const {
    const Gear worn = GetLootingEquipmentData(uint8_t(SkinSlot(skinId)));
    return worn && worn->Id == skinId;
}

std::vector<int32_t> PlayerLootingOperation::GetAllLootingSetOwned() const {
    std::vector<int32_t> sets;
    for (const LootingSkinSetConfigItem& set : Table<LootingSkinSetConfig>().items)
        if (std::ranges::all_of(set.equipmentIds, [this](const auto& skin) { return IsOwnedSkin(skin.equipmentId); }))
            sets.push_back(set.id);
    return sets;
}

std::vector<int32_t> PlayerLootingOperation::GetUnwornSkins(int setId) const {
    std::vector<int32_t> skins;
    for (const LootingEquipmentId& piece : Table<LootingSkinSetConfig>().GetSet(setId).equipmentIds)
        if (IsOwnedSkin(piece.equipmentId) && !IsSkinInUsed(piece.equipmentId)) skins.push_back(piece.equipmentId);
    return skins;
}

int PlayerLootingOperation::BetterSkinSet() const {
    float power = GetCombatPower();
    int best = 0;
    for (const LootingSkinSetConfigItem& set : Table<LootingSkinSetConfig>().items) {
        const std::vector<int32_t> skins = GetUnwornSkins(set.id);
        const float withSet = skins.empty() ? 0 : GetCombatPower({.withSkins = skins});
        if (withSet <= power) continue;
        power = withSet;
        best = set.id;
    }
    return best;
}

void PlayerLootingOperation::UseSkins(const std::vector<int32_t>& skinIds) {
    for (const int id : skinIds)
        if (const Gear worn = GetLootingEquipmentData(uint8_t(SkinSlot(id)))) worn->Id = id;
    if (!skinIds.empty()) Tell(ChangeLootingSkinMessage{skinIds.size() == 1 ? skinIds[0] : 0});
}

void PlayerLootingOperation::SetVisualSkin(const Gear& equipment, bool turnOff) {
    equipment->TurnOffVisual = turnOff;
    Tell(ChangeLootingSkinMessage{equipment->Id});
}

bool PlayerLootingOperation::IsSkinHatVisualOff() const {
    const Gear hat = GetLootingEquipmentData(HAT_SLOT);
    return hat && hat->TurnOffVisual;
}

void PlayerLootingOperation::ToggleSkinHatVisual(bool turnOff) {
    if (const Gear hat = GetLootingEquipmentData(HAT_SLOT)) SetVisualSkin(hat, turnOff);
}

}  // namespace Runtime
