#include "core/tables/looting/LootingTacticalChestAdsConfig.h"
#include "core/tables/looting/LootingTacticalChestConfig.h"
#include "core/tables/looting/LootingTacticalEquipmentConfig.h"
#include "data/operations/BetterThanInUse.h"
#include "data/operations/looting/LootingRules.h"

namespace Runtime {
using namespace LootingRules;

namespace {

const LootingTacticalChestAdsConfigItem& TacticalAds() { return Table<LootingTacticalChestAdsConfig>().Data(); }

void DrawOneTactical(PlayerLootingData& data, std::vector<int32_t>& drawn) {
    using Rate = LootingTacticalChestRarityConfigItem;
    const auto& rates =
        NearestRow(Table<LootingTacticalChestConfig>().items, data.LootingTacticalChestLevel).rarityConfigItems;
    int32_t& draws = data.LootingTacticalChestLegendItemDrawNumber;
    const bool isPromised = ++draws >= CharacterLootingConstant::TACTICAL_CHEST_LEGEND_ITEM_DRAW_NUMBER;
    if (isPromised) draws = 0;
    const Rate& step =
        isPromised ? FirstRarityRow(rates, &Rate::rarity, RarityType::Legendary, 1) : DrawByWeight(rates, &Rate::rate);
    const auto fits = [&](const auto& item) { return item.rarity == step.rarity && item.star == step.star; };
    DrawId(Table<LootingTacticalEquipmentConfig>()._items, fits, drawn);
}

/// True for a new level.
bool AddTacticalChestExp(PlayerLootingData& data, int exp) {
    const auto& chest = Table<LootingTacticalChestConfig>();
    int32_t& level = data.LootingTacticalChestLevel;
    const int before = level;
    data.LootingTacticalChestLevelExp += exp;
    while (level < chest.GetMaxLevel() && data.LootingTacticalChestLevelExp >= chest.GetData(level + 1).required)
        data.LootingTacticalChestLevelExp -= chest.GetData(++level).required;
    CountLevels(QuestType::LevelUpTacticalBoxLevel, before, level);
    return level != before;
}

}  // namespace

// The chest

int PlayerLootingOperation::LootingTacticalChestLevel() const { return _data->LootingTacticalChestLevel; }
int PlayerLootingOperation::LootingTacticalChestLevelExp() const { return _data->LootingTacticalChestLevelExp; }

int PlayerLootingOperation::LootingTacticalChestLegendItemDrawNumber() const {
    return _data->LootingTacticalChestLegendItemDrawNumber;
}

PlayerLootingOperation::DrawnTacticals PlayerLootingOperation::DrawTacticals(int number, bool fromAds) {
    Get<QuestManager>().UpdateQuests(QuestType::DrawTactical, 0, number, {.force = true});
    if (fromAds) {
        CheckAndUpdateWatchAdsTactical();  // the ad may have run past midnight
        _data->LastTimeTacticalWatchedAds = Get<TimeManager>().Now();
        ++_data->LootingTacticalWatchedAds;
        ++_data->DailyWatchedAdsTactical;
        Tell(UpdatedTacticalWatchAdsMessage{});
    }
    DrawnTacticals drawn;
    for (int i = 0; i < number; ++i) DrawOneTactical(*_data, drawn.Ids);
    drawn.IsChestLevelUp = AddTacticalChestExp(*_data, number);
    AddLootingTacticalEquipments(drawn.Ids);
    return drawn;
}

void PlayerLootingOperation::IncreaseLootingTacticalChest() {
    Raise(_data->LootingTacticalChestLevel, 1, Table<LootingTacticalChestConfig>().GetMaxLevel());
}

bool PlayerLootingOperation::CheckAndResetLegendTactical() {
    return ClearEachInterval(_data->LootingTacticalChestLegendItemDrawNumber,
                             _data->LootingTacticalChestLegendResetTime, TacticalAds().intervalResetLegend);
}

int64_t PlayerLootingOperation::GetRemainTimeToResetLegendTactical() const {
    return Get<TimeManager>().RemainTimeToNextInterval(TacticalAds().intervalResetLegend);
}

// Draws for ads

int PlayerLootingOperation::CurrentDailyWatchedAdsTactical() const { return _data->DailyWatchedAdsTactical; }
int PlayerLootingOperation::GetCurrentTacticalWatchedAds() const { return _data->LootingTacticalWatchedAds; }

const LootingTacticalChestAdsLevelConfigItem& PlayerLootingOperation::GetCurrentTacticalAdsItem() const {
    const auto isReached = [this](const auto& row) { return row.required <= GetCurrentTacticalWatchedAds(); };
    return NearestRow(TacticalAds().levels, int(std::ranges::count_if(TacticalAds().levels, isReached)));
}

const LootingTacticalChestAdsLevelConfigItem& PlayerLootingOperation::GetNextTacticalAdsItem() const {
    for (const auto& row : TacticalAds().levels)
        if (row.required > GetCurrentTacticalWatchedAds()) return row;
    return TacticalAds().levels.back();
}

double PlayerLootingOperation::GetRemainTimeToWatchAdsTacticalDaily() const {
    return TacticalAds().intervalWatchAds -
           (Get<TimeManager>().Now() - _data->LastTimeTacticalWatchedAds).totalSeconds();
}

bool PlayerLootingOperation::CheckAndUpdateWatchAdsTactical() {
    const TimeManager& time = Get<TimeManager>();
    if (_data->DailyWatchedAdsTactical == 0) return false;
    if (time.GetTimeInInterval(_data->LastTimeTacticalWatchedAds, time.DayInSeconds()) >= time.NowInDay()) return false;
    _data->DailyWatchedAdsTactical = 0;
    Tell(UpdatedTacticalWatchAdsMessage{});
    return true;
}

// The items

engine::Map<int32_t, PlayerLootingOperation::Tactical> PlayerLootingOperation::GetLootingTacticalEquipments() const {
    const auto known = engine::Map<int32_t, Tactical>::make();
    for (const auto& [id, item] : _data->LootingTacticalEquipments)
        if (TryGetLootingTacticalEquipmentData(id)) known[id] = item;
    return known;
}

engine::Map<uint8_t, int32_t> PlayerLootingOperation::GetEquippedLootingTacticalEquipments() const {
    return _data->EquippedLootingTacticalEquipments;
}

PlayerLootingOperation::Tactical PlayerLootingOperation::TryGetLootingTacticalEquipmentData(int id) const {
    const Tactical* item = _data->LootingTacticalEquipments.find(id);
    return item && Table<LootingTacticalEquipmentConfig>().map.contains(id) ? *item : nullptr;
}

PlayerLootingOperation::Tactical PlayerLootingOperation::TryGetEquippedLootingTacticalEquipmentData(
    uint8_t positionId) const {
    const int32_t* id = _data->EquippedLootingTacticalEquipments.find(positionId);
    return id ? TryGetLootingTacticalEquipmentData(*id) : nullptr;
}

bool PlayerLootingOperation::IsTacticalEquipped(int id) const {
    return SlotOf(_data->EquippedLootingTacticalEquipments, id).has_value();
}

PlayerLootingOperation::Tactical PlayerLootingOperation::BetterTactical() const {
    std::vector<Tactical> inUse, owned;
    for (uint8_t slot = 0; slot < CharacterLootingConstant::TACTICAL_EQUIPMENT_SLOTS_COUNT; ++slot)
        inUse.push_back(TryGetEquippedLootingTacticalEquipmentData(slot));
    for (const auto& [id, item] : GetLootingTacticalEquipments()) owned.push_back(item);
    return BetterThanInUse(inUse, owned, [](const PlayerLootingTacticalEquipmentData& item) {
        const auto& row = Table<LootingTacticalEquipmentConfig>().GetData(item.Id);
        return CharacterLootingConstant::GetCombatPower(
            {{Looting::StatType::Health, 1}, {row.inUsedStatType, row.GetInUsedStatEffect(item.Level)}});
    });
}

uint8_t PlayerLootingOperation::GetEquippedLootingTacticalEquipmentPosition(int id) const {
    return SlotOf(_data->EquippedLootingTacticalEquipments, id).value_or(0);
}

void PlayerLootingOperation::AddLootingTacticalEquipments(const std::vector<int32_t>& ids) {
    for (const int id : ids) {
        Tactical& item = _data->LootingTacticalEquipments[id];
        if (item) {
            ++item->Fragments;
            continue;
        }
        item = engine::make<PlayerLootingTacticalEquipmentData>();
        item->Id = id;
        item->Level = 1;
    }
    Tell(ChangeLootingTacticalEquipmentsNumberMessage{});
}

std::optional<TacticalUpgradeData> PlayerLootingOperation::UpgradeLootingTacticalEquipment(int id,
                                                                                           bool publishedEvent) {
    const Tactical item = TryGetLootingTacticalEquipmentData(id);
    if (!item || !item->CanLevelUp()) return std::nullopt;
    const int before = item->Level;
    while (item->CanLevelUp()) item->Fragments -= item->Level++;
    if (publishedEvent) Tell(UpdatedLootingTacticalEquipmentMessage{.Id = id, .IsUpgraded = true});
    const LootingTacticalEquipmentConfigItem& row = Table<LootingTacticalEquipmentConfig>().GetData(id);
    return TacticalUpgradeData{id, before, item->Level, row.rarity, row.star};
}

std::vector<TacticalUpgradeData> PlayerLootingOperation::UpgradeAllTacticalEquipments() {
    std::vector<TacticalUpgradeData> upgrades;
    for (const LootingTacticalEquipmentConfigItem& row : Table<LootingTacticalEquipmentConfig>()._items)
        if (const auto upgrade = UpgradeLootingTacticalEquipment(row.id, false)) upgrades.push_back(*upgrade);
    Tell(ChangeLootingTacticalEquipmentsNumberMessage{});
    return upgrades;
}

bool PlayerLootingOperation::CanEnhanceAllTactical() const {
    for (const auto& [id, item] : _data->LootingTacticalEquipments)
        if (item->CanLevelUp() && TryGetLootingTacticalEquipmentData(id)) return true;
    return false;
}

void PlayerLootingOperation::EquipLootingTacticalEquipment(int id, uint8_t equippedPositionId) {
    if (!TryGetLootingTacticalEquipmentData(id)) return;
    UnequipLootingTacticalEquipment(id);  // it can't be in two slots
    if (const Tactical replaced = TryGetEquippedLootingTacticalEquipmentData(equippedPositionId))
        UnequipLootingTacticalEquipment(replaced->Id);
    _data->EquippedLootingTacticalEquipments[equippedPositionId] = id;
    Tell(UpdatedLootingTacticalEquipmentMessage{.Id = id, .Equipped = true});
}

void PlayerLootingOperation::UnequipLootingTacticalEquipment(int id) {
    if (!TryGetLootingTacticalEquipmentData(id) || !IsTacticalEquipped(id)) return;
    _data->EquippedLootingTacticalEquipments.remove(GetEquippedLootingTacticalEquipmentPosition(id));
    Tell(UpdatedLootingTacticalEquipmentMessage{.Id = id, .UnEquipped = true});
}

}  // namespace Runtime
