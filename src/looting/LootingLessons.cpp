/*
 * Starts two looting lessons through the TutorialManager, the second only once the button it
 * points at is found.
 */
#include "looting/LootingLessons.h"

#include "core/Get.h"
#include "engine/ui/Rect.h"
#include "tutorial/TutorialManager.h"

namespace Runtime {

void TeachLootingAgain() {
    TutorialManager& lessons = Get<TutorialManager>();
    if (!lessons.IsShowing()) lessons.StartQuickTutorial(TutorialId::INTRODUCE_LOOTING_AFTER_LOSE);
}

void TeachSkin(LootingEquipmentCostumeType slot) {
    constexpr TutorialKey key = TutorialKey::LOOTING_EQUIPMENT_ITEM;
    TutorialManager& lessons = Get<TutorialManager>();
    // The button's name is the key's name, an underscore and the slot's name, so every slot has
    // its own under one shared key.
    const auto control =
        lessons.TryGetButton(std::string(engine::enumName(key)) + "_" + std::string(engine::enumName(slot)));
    if (!control) return;  // the slot is empty
    lessons.DefineButton(key, control);
    lessons.StartQuickTutorial(TutorialId::INTRODUCE_LOOTING_SKIN);
}

}  // namespace Runtime
