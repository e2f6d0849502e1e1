/*
 * Turns either the player's save or another player's profile into the same plain ids, so that
 * whoever dresses a figure needs to know neither source. Both factories list all worn gear in
 * gearIds and repeat in hiddenIds what must not be seen. The hat functions search the first list
 * and edit only the second.
 */
#include "characters/HeroLook.h"

#include "core/Get.h"
#include "core/config/DataConfigManager.h"
#include "core/tables/looting/LootingEquipmentConfig.h"
#include "core/util/CostumeIds.h"
#include "data/documents/LootingRecords.h"
#include "data/documents/PVPPlayer.h"
#include "data/operations/characters/PlayerCostumeOperation.h"
#include "data/operations/looting/PlayerLootingOperation.h"
#include "data/save/SaveLoadManager.h"

namespace Runtime {

HeroLook HeroLook::OfPlayer() {
    const SaveLoadManager& player = Get<SaveLoadManager>();
    HeroLook look{.characterId = player.PlayerCostumeOperation->CurrentSkinId()};
    const auto worn = player.PlayerLootingOperation->GetLootingEquipmentsDictionaryData();
    for (const auto& [slot, gear] : worn) {
        if (!gear) continue;
        look.gearIds.push_back(gear->Id);
        // Gear of a newer game has no model.
        const bool isKnown = Get<DataConfigManager>().GetData<LootingEquipmentConfig>()->map.contains(gear->Id);
        // An id that the config table lacks is treated like one that was switched off: it is in
        // both lists, and Shows answers false for it.
        if (gear->TurnOffVisual || !isKnown) look.hiddenIds.push_back(gear->Id);
    }
    return look;
}

HeroLook HeroLook::OfProfile(const PVPPlayer& profile) {
    HeroLook look{.characterId = profile.PlayerAvatarId, .bellId = profile.BellId};
    if (!profile.Equipments) return look;
    for (const PVPPlayerEquipmentData& gear : profile.Equipments) {
        look.gearIds.push_back(gear.Id);
        if (gear.TurnOffVisual) look.hiddenIds.push_back(gear.Id);
    }
    return look;
}

int32_t HeroLook::HatId() const {
    for (const int32_t id : gearIds)
        if (CostumeConfigExtensions::GetLootingCostumeType(id) == LootingEquipmentCostumeType::Hat) return id;
    return 0;
}

void HeroLook::ShowHat(bool shown) {
    // Erasing first keeps the id from piling up when the hat is hidden twice. gearIds stays as it
    // is, so HatId still finds a hidden hat.
    std::erase(hiddenIds, HatId());
    if (!shown) hiddenIds.push_back(HatId());
}

bool HeroLook::Shows(int32_t gearId) const { return std::ranges::find(hiddenIds, gearId) == hiddenIds.end(); }

}  // namespace Runtime
