/*
 * Turns a table row into the hero data of a trial fighter. GetItem finds the row, and
 * GetCharacterData then fills a PVPArenaHeroData from it, unwrapping the rows of gear and zombie
 * ids into plain lists and taking the stats from GetStatsDictionary.
 */
#include "core/tables/pvp/SimulateBattleConfig.h"

#include "core/config/TableTypes.h"
#include "core/types/FighterData.h"
#include "engine/base/Log.h"

namespace Runtime {

TABLE(SimulateBattleConfig);

engine::Map<Looting::StatType, float> SimulateBattleConfigItem::GetStatsDictionary() const {
    auto values = engine::Map<Looting::StatType, float>::make();
    // Later entries of a stat are skipped: one listed with 10 and then with 20 stays at 10.
    for (const StatItem& stat : stats)
        if (!values.contains(stat.statType)) values[stat.statType] = stat.statValue;
    return values;
}

engine::Ref<Looting::PVPArenaHeroData> SimulateBattleConfigItem::GetCharacterData(bool isHeroOpponent) const {
    const auto data = engine::make<Looting::PVPArenaHeroData>();
    data->id = characterId;
    data->isFemale = isFemale;
    data->isHeroOpponent = isHeroOpponent;
    // The row has no value for the third member, so it is set to 0.
    data->petInfo = {petId, petChanceAttack, 0};
    // A reference, so the assignments below fill data itself and not a copy.
    Looting::CharacterEquipmentStatInfo& info = data->statInfo;
    info.hatId = hatId;
    info.flagId = flagId;
    info.meleeEquipmentId = meleeEquipmentId;
    info.equipmentMeleeAttackType = meleeAttackType;
    info.rangedEquipmentId = rangedEquipmentId;
    info.equipmentRangedAttackType = rangedAttackType;
    info.statsDictionary = GetStatsDictionary();
    for (const EquipmentId& piece : equipmentIds) info.equipmentIds.push_back(piece.equipmentId);
    for (const ZombieId& zombie : listZombiePetIds) info.listZombieIds.push_back(zombie.zombieId);
    return data;
}

const SimulateBattleConfigItem& SimulateBattleConfig::GetItem(int id) const {
    const SimulateBattleConfigItem& item = FirstRow(items, &SimulateBattleConfigItem::dataId, id);
    // A dataId of 0 is taken as no match. The miss is only logged and the row is still returned,
    // so a caller that must know has to check dataId itself.
    if (item.dataId == 0)
        engine::log::error("SimulateBattleConfig: Item with id " + std::to_string(id) + " not found.");
    return item;
}

}  // namespace Runtime
