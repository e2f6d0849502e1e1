/*
 * Buys an upgrade by its place in the window's list: the tap goes to the button in its row, or a
 * drag moves the list if that can't be reached. A call makes one gesture, so Buy is repeated until
 * the upgrade is bought. IsOpen has to hold before it, for Buy takes the current modal as given.
 */
#include "play/player/UpgradesWindow.h"

#include "app/ui/BaseModal.h"
#include "app/ui/UIManager.h"
#include "core/Get.h"
#include "core/ids/WindowIds.h"
#include "engine/app/Finger.h"
#include "gameplay/stage/GameplayManager.h"
#include "play/player/ControlLooks.h"
#include "ui/lists/UnlimitedScroller.h"

namespace Runtime {

using engine::Ref;

/// Those that were bought are gone.
static int RowOf(int upgradeId) {
    // With upgrades 7, 8 and 9 and only 7 bought, 9 stands in row 1.
    int row = 0;
    for (const StageUpgradeConfigItem& upgrade : Get<GameplayManager>().UpgradeConfigItems()) {
        if (upgrade.upgradeId == upgradeId) break;
        row += !Get<GameplayManager>().IsCompletedUpgrade(upgrade.upgradeId);
    }
    return row;
}

bool UpgradesWindow::IsOpen() {
    const Ref<BaseModal<>> window = Get<UIManager>().CurrentModal();
    return window && window->path() == ModalIds::UPGRADES && !Get<UIManager>().IsTransitioning();
}

engine::Task<> UpgradesWindow::Open() { return engine::finger::tap("ui-screen-home/_upgradesBtn"); }
engine::Task<> UpgradesWindow::Close() { return engine::finger::tap("ui-modal-upgrades/_closeBtn"); }

engine::Task<> UpgradesWindow::Buy(int upgradeId) {
    const auto list = Get<UIManager>().CurrentModal()->object().findBelow<BaseUnlimitedScroller>();
    const int row = RowOf(upgradeId);
    for (const BaseUnlimitedScroller::Cell& cell : list->CurrentCells()) {
        if (cell.number != row) continue;
        const Ref<engine::Clickable> button = cell.go->find("_upgradeBtn")->get<engine::Clickable>();
        if (const std::optional<engine::vec2> point = ReachablePoint(*button)) return engine::finger::tap(*point);
    }
    // The first row counts as above: if its button was out of reach, the list has to go back.
    const bool isBelow = row > list->FirstRow();
    return isBelow ? engine::finger::drag("540 1400", "540 900") : engine::finger::drag("540 900", "540 1400");
}

}  // namespace Runtime
