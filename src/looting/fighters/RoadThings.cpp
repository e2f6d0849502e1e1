/*
 * Gives the time bar and the tombstone their behaviour: the bar passes progress and visibility on
 * to its CharacterUI, and the stone asks the arena's manager to remove it when its time is up.
 */
#include "looting/fighters/RoadThings.h"

#include "core/Get.h"
#include "engine/reflect/FieldLists.h"
#include "gameplay/actors/CharacterUI.h"
#include "looting/scene/LootingPVPArenaEntitiesManager.h"

namespace Runtime::Looting {

COMPONENT(LootCrate);
COMPONENT(CrateLootingTimeBar);
COMPONENT(TombStone);
COMPONENT(PVPTombStone);

void CrateLootingTimeBar::describe(engine::Fields<CrateLootingTimeBar>& f) {
    FIELD_LIST(CrateLootingTimeBar, _healthBarUI)
}

void CrateLootingTimeBar::UpdateProgress(float ratio) { _healthBarUI->UpdateProgress(ratio); }

void CrateLootingTimeBar::SetVisibility(bool isVisible) {
    if (isVisible)
        _healthBarUI->SetEnableProgress();
    else
        _healthBarUI->HideUI();
}

void TombStone::onEnable() {
    // Started at each enabling, so a stone that is used again gets its full duration.
    if (!notDead) callLater(duration, [this] { InvokeReturnPool(); });
}

void TombStone::InvokeReturnPool() { Get<LootingPVPArenaEntitiesManager>().RemoveTombeStone(*this); }

}  // namespace Runtime::Looting
