/*
 * Draws a tactical item on an item face and runs the slot for one in use. ShowTactical takes
 * rarity and star from the item's table row. UpdateUI fills or empties the slot and hands the
 * caller's action to the button; ShowInfoOnly builds on it with an action that opens a modal with
 * the item's stats.
 */
#include "looting/ui/collections/tactical/LootingTacticalEquipmentInUsedControl.h"

#include "core/tables/looting/LootingTacticalEquipmentConfig.h"
#include "engine/reflect/FieldLists.h"
#include "looting/ui/LootingWindow.h"
#include "ui/common/resources/SimpleBattleItemModal.h"

namespace Runtime {

COMPONENT(LootingTacticalEquipmentInUsedControl);

void ShowTactical(ItemFace& face, int id, int level) {
    const auto& item = LootTable<LootingTacticalEquipmentConfig>().GetData(id);
    face.Show(UISpriteKeys::GetLootingTacticalEquipmentIcon(id), item.rarity, item.star,
              level > 0 ? std::to_string(level) : "");
}

void LootingTacticalEquipmentInUsedControl::describe(engine::Fields<LootingTacticalEquipmentInUsedControl>& f) {
    FIELD_LIST(LootingTacticalEquipmentInUsedControl, _face)
}

void LootingTacticalEquipmentInUsedControl::UpdateUI(int equippedId, int level, std::function<void()> selectAction) {
    // Asks the table and not the sign of the id, so -1 and an id that the table lacks both hide
    // the face, and ShowTactical is reached only with a known id.
    const bool isFilled = LootTable<LootingTacticalEquipmentConfig>().map.contains(equippedId);
    _face->object().setActive(isFilled);
    if (isFilled) ShowTactical(*_face, equippedId, level);
    UIExtensions::SetClickListener(get<Button>(), std::move(selectAction));
}

void LootingTacticalEquipmentInUsedControl::ShowInfoOnly(int equippedId, int level) {
    UpdateUI(equippedId, level, [equippedId, level] {
        const auto& item = LootTable<LootingTacticalEquipmentConfig>().GetData(equippedId);
        const SimpleBattleItemModalData::Stats stats{{Looting::StatType::Health, item.GetOwnedHpEffect(level)},
                                                     {Looting::StatType::Attack, item.GetOwnedAtkEffect(level)},
                                                     {item.inUsedStatType, item.GetInUsedStatEffect(level)}};
        OpenModal(ModalIds::SIMPLE_BATTLE_ITEM,
                  make<SimpleBattleItemModalData>(Words(LocalizeKeys::GetTacticalName(item.id)), stats, item.rarity,
                                                  item.star));
    });
    // The action looks up the row of equippedId, so the button may answer only if UpdateUI has
    // just left the face active.
    get<Button>()->interactable = _face->object().active();
}

}  // namespace Runtime
