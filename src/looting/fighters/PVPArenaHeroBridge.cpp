/*
 * Builds an arena fighter from its record instead of the player's save. Initialize stores the
 * record first, since Dress and GetPetPrefabName ask IsEnemy, which answers false as long as _data
 * is null. The zombies follow once the base has finished.
 */
#include "looting/fighters/PVPArenaHeroBridge.h"

#include "characters/CharacterLootingEquipmentHolder.h"
#include "core/Get.h"
#include "core/assets/PoolManager.h"
#include "core/ids/AssetKeys.h"
#include "core/util/TransformExtensions.h"
#include "looting/fighters/BattlePet.h"
#include "looting/scene/LootingPVPArenaEntitiesManager.h"

namespace Runtime::Looting {

using engine::Ref;
using engine::Task;

COMPONENT(PVPArenaHeroBridge);

Task<> PVPArenaHeroBridge::Initialize(Ref<CharacterData> data, engine::vec3 position, engine::Token token) {
    // Throws std::bad_cast on a record of another kind, so that a wrong one stops here and not at
    // a later use.
    _data = &dynamic_cast<PVPArenaHeroData&>(*data);
    co_await HeroBridge::Initialize(data, position, token);
    co_await GenerateZombiePet(token);
}

Task<> PVPArenaHeroBridge::Dress(Ref<CharacterData> data, engine::Token token) {
    const CharacterEquipmentStatInfo& worn = data->statInfo;
    HeroLook look{.characterId = id, .gearIds = worn.equipmentIds, .bellId = worn.bellId};
    // All gear starts out hidden, and the loop takes the three shown pieces off the list. With
    // gear 5, 7, 9 and only 7 shown, 5 and 9 stay hidden and the order becomes 5, 9, 7.
    look.hiddenIds = look.gearIds;
    for (const int32_t shown : {worn.meleeEquipmentId, worn.rangedEquipmentId, worn.hatId}) {
        if (shown < 1) continue;
        // Last, so that it wins its slot.
        std::erase(look.hiddenIds, shown);
        std::erase(look.gearIds, shown);
        look.gearIds.push_back(shown);
    }
    co_await equipmentHolder->Dress(look, false);
    // The holder got no token, so a cancelled entry has to stop here, before it touches the flag.
    token.throwIfCancelled();

    ModelHolder& flag = Get<LootingPVPArenaEntitiesManager>().ArenaFlagContainer(IsEnemy());
    // Cleared even when no new flag follows, or an earlier fighter's would stay up.
    flag.Clear();
    if (worn.flagId >= 1) co_await flag.Show(PrefabKeys::GetFlag(worn.flagId), token);
}

Task<> PVPArenaHeroBridge::GenerateZombiePet(engine::Token token) {
    const std::vector<int32_t> zombieIds = GetListZombieEquipped();
    // Surplus ids are dropped: of 4 zombies with 3 points, the first 3 appear.
    for (size_t slot = 0; slot < std::min(zombieIds.size(), zombiePetTransforms.size()); ++slot) {
        const Ref<engine::Object> holder = co_await Get<PoolManager>().Rent(PrefabKeys::PREFAB_ZOMBIE_PET, true, token);
        holder->setParent(zombiePetTransforms[slot].get(), false);
        TransformExtensions::SetUpVisual(*holder, false);
        const Ref<BattleZombiePet> zombie = holder->get<BattleZombiePet>();
        co_await zombie->UpdateVisual(zombieIds[slot], int(slot), token);
        zombie->SetAnimation("Walk", 2);
    }
}

const char* PVPArenaHeroBridge::GetPetPrefabName() const {
    return IsEnemy() ? PrefabKeys::PVP_FIGHT_PET : PrefabKeys::PVP_PET;
}

std::optional<PVPBattleFightingData> PVPArenaHeroBridge::PVPBattleFightingData() const {
    return Looting::PVPBattleFightingData{_data->battleFightPlayerId, _data->deltaEloPointWin,
                                          _data->deltaEloPointLose};
}

}  // namespace Runtime::Looting
