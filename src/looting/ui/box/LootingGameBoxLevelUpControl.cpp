/*
 * Shows the level of the loot box and its charm, with a progress bar while a level-up runs, and
 * opens the box page of the level modal on a tap. Initialize subscribes to the messages and draws
 * once; UpdateUI then reads everything anew from Loot() and keeps no copy.
 */
#include "looting/ui/box/LootingGameBoxLevelUpControl.h"

#include "core/tables/looting/LootingBoxLevelConfig.h"
#include "engine/controls/Slider.h"
#include "engine/reflect/FieldLists.h"
#include "looting/ui/LootingWindow.h"
#include "looting/ui/box/LootingBoxLevelInfoModalData.h"

namespace Runtime {

COMPONENT(LootingGameBoxLevelUpControl);

void LootingGameBoxLevelUpControl::describe(engine::Fields<LootingGameBoxLevelUpControl>& f) {
    FIELD_LIST(LootingGameBoxLevelUpControl, _clickButton, _upgradingObject, _upgradedObject, _currentLevelText,
               _currentLevelSimpleText, _nextLevelSimpleText, _currentBoxCharmLevel, _progressSlider)
}

void LootingGameBoxLevelUpControl::Initialize() {
    BeginLife();
    UIExtensions::SetClickListener(_clickButton, [] {
        OpenModal(ModalIds::LOOTING_BOX_LEVEL_INFO,
                  make<LootingBoxLevelInfoModalData>(LootingBoxLevelInfoModalData::BOX_SHEET));
    });
    Listen<UpgradedLootingBoxMessage>(LootingScope{}, [this] { UpdateUI(); });
    Listen<UpgradedLootingBoxCharmMessage>(LootingScope{}, [this] { UpdateUI(); });
    Listen<TickSecondMessage>(DataScope{}, [this] {  // a level that a wrong clock had ended goes on
        // The active object still marks a level-up that has just ended, so one more redraw puts it
        // away.
        if (_upgradingObject->active() || Loot().IsLootingBoxLevelUp()) UpdateUI();
    });
    UpdateUI();
}

void LootingGameBoxLevelUpControl::UpdateUI() {
    const int level = Loot().LootingBoxLevel();
    const bool isUpgrading = Loot().IsLootingBoxLevelUp();
    _currentLevelText->setText(LevelText(level));
    _currentBoxCharmLevel->setText(LevelText(Loot().LootingBoxCharmLevel()));
    _upgradingObject->setActive(isUpgrading);
    _upgradedObject->setActive(!isUpgrading);
    // What follows describes only a running level-up, and its texts lie unused otherwise.
    if (!isUpgrading) return;
    _currentLevelSimpleText->setText(std::to_string(level));
    _nextLevelSimpleText->setText(std::to_string(level + 1));
    // Minutes become seconds, and the floor of 1 avoids dividing by zero. With 10 minutes in all
    // and 150 seconds left, the bar stands at 1 - 150 / 600 = 0.75.
    const double wait = std::max(Loot().GetCurrentStateBoxLevel().timeWaitingUnlockInMinutes * 60, 1);
    _progressSlider->setValue(float(1 - Loot().GetLootingBoxLevelUpRemainTime() / wait));
}

}  // namespace Runtime
