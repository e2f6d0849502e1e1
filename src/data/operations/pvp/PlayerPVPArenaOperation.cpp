#include "data/operations/pvp/PlayerPVPArenaOperation.h"

#include "data/documents/PVPPlayer.h"
#include "data/documents/PlayerAuthData.h"
#include "data/documents/PlayerPVPArenaData.h"
#include "data/operations/PlayerSettingsOperation.h"
#include "data/operations/looting/LootingStatTotals.h"

namespace Runtime {

PlayerPVPArenaOperation::PlayerPVPArenaOperation(engine::Ref<PlayerPVPArenaData> data,
                                                 engine::Ref<PlayerAuthData> authData,
                                                 engine::Ref<PlayerSettingsOperation> settingsOperation)
    : _data(std::move(data)), _authData(std::move(authData)), _settingsOperation(std::move(settingsOperation)) {
    if (_data->SeasonStartRank == 0) _data->SeasonStartRank = 1;
}

PlayerPVPArenaOperation::~PlayerPVPArenaOperation() = default;

void PlayerPVPArenaOperation::SetBellId(int bellId) { _data->BellId = bellId; }

int PlayerPVPArenaOperation::CurrentFight() const { return _data->CurrentFight; }

int PlayerPVPArenaOperation::Rank() const { return _data->SeasonStartRank; }

engine::Ref<PVPPlayer> PlayerPVPArenaOperation::GetMyCurrentPlayer() const {
    const auto me = engine::make<PVPPlayer>();
    me->PlayerId = _settingsOperation->PlayerId();
    me->PlayerName = _authData->PlayerName;
    me->SeasonId = _data->SeasonId;
    me->SeasonTableId = _data->SeasonTableId;
    me->SeasonStartRank = _data->SeasonStartRank;
    me->SeasonPlatform = _data->SeasonPlatform;
    me->SeasonTableRangeType = _data->SeasonRangeType;
    me->SeasonLogData = _data->SeasonLogData;
    me->PlayDay = _data->PlayDay;
    me->BellId = _data->BellId;
    me->Elo = _data->Elo;
    return me;
}

int PlayerPVPArenaOperation::Elo() const { return _data->Elo; }

int PlayerPVPArenaOperation::PreviousSeasonRankOrder() const { return _data->PreviousSeasonRankOrder; }

// ---- Fights

engine::Ref<PVPPlayer> PlayerPVPArenaOperation::CurrentOpponentPlayer() const { return _currentOpponentPlayer; }

void PlayerPVPArenaOperation::SetCurrentOpponentPlayerId(engine::Ref<PVPPlayer> pvpPlayer) {
    _currentOpponentPlayer = std::move(pvpPlayer);
}

void PlayerPVPArenaOperation::RemoveCurrentOpponentsCanSelectPVPPlayerIds(const std::vector<std::string>& ids) {
    if (!_data->CurrentOpponentsCanSelectPlayerIds) return;
    for (const std::string& id : ids) std::erase(_data->CurrentOpponentsCanSelectPlayerIds.items(), id);
}

void PlayerPVPArenaOperation::IncreaseCurrentFight(bool isWin) {
    ++(isWin ? _data->SeasonWinNumber : _data->SeasonLoseNumber);
    ++_data->CurrentFight;
}

LootingStats PlayerPVPArenaOperation::GetPVPPlayerStatsDictionary(const PVPPlayer& player) {
    const auto each = [](const auto& list, auto add) {
        if (list) std::ranges::for_each(list.items(), add);
    };
    LootingStatTotals totals;
    std::vector<int32_t> wornIds;
    each(player.Equipments, [&](const PVPPlayerEquipmentData& gear) {
        totals.AddGear(gear.Hp, gear.Atk, gear.EffectStatsData);
        totals.AddSkin(gear.Id);
        wornIds.push_back(gear.Id);
    });
    totals.AddWornSets(wornIds);
    each(player.TacticalEquipments,
         [&](const auto& item) { totals.AddTactical(item.Id, item.Level, item.IsEquipped); });
    each(player.ZombiePets, [&](const auto& zombie) { totals.AddZombie(zombie.Id, zombie.Level); });
    if (const auto& pet = player.Pet; pet.Id > 0)
        totals.AddPet(pet.RarityType, pet.Stars, pet.Level, pet.UnlockedStatsData);
    if (const auto& flag = player.Flag; flag.Id > 0) totals.AddFlag(flag.Id, flag.RarityType, flag.Stars, flag.Level);
    LootingStatTotals::SurvivorLevels survivors;
    each(player.Survivors, [&](const auto& survivor) { survivors.emplace(survivor.Id, survivor.Level); });
    totals.AddSurvivors(survivors);
    if (player.BellId == 1 || player.BellId == 2)
        totals.AddBuff(Looting::StatType::Health, player.BellId == 1 ? 0.15f : 0.2f);
    return totals.Result();
}

CharacterPetInfo PlayerPVPArenaOperation::GetPetInfo(const PVPPlayer& player) {
    const PVPPlayerPetData& pet = player.Pet;
    return pet.Id < 1 ? CharacterPetInfo()
                      : LootingStatTotals::GetPetInfo(pet.Id, pet.RarityType, pet.Stars, pet.Level);
}

}  // namespace Runtime
