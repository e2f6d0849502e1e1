/*
 * Follows the entries of the home menu to the windows they open. Each step taps an entry, lets the
 * change of windows finish and reads the path of the one window left, so an entry that stacked its
 * window on the menu would fail. Between entries the tests go back and open the menu afresh.
 */
#include "app/ui/BaseModal.h"
#include "app/ui/UIManager.h"
#include "core/ids/WindowIds.h"
#include "data/documents/PlayerData.h"
#include "data/documents/PlayerGeneralData.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/save/SaveLoadManager.h"
#include "support/GameTest.h"
#include "support/StandInWindow.h"

namespace Runtime {
namespace {

struct Menu : GameTest {
    Menu() { start(); }

    /// The only window that is open after the tap.
    std::string afterTap(const std::string& where) {
        tap(where);
        run(0.6f);
        EXPECT_EQ(Get<UIManager>().NumberOfModals(), 1) << where;
        return Get<UIManager>().CurrentModal()->path();
    }
    void openAnew() {
        pressBack();
        run(0.6f);
        EXPECT_EQ(afterTap("_menuBtn"), ModalIds::MENU);
    }
};

TEST_F(Menu, EachEntryTakesItsPlace) {
    openAnew();
    savePicture("menu");
    EXPECT_TRUE(find("ui-modal-menu/_rewardSignInContainer"));
    EXPECT_FALSE(find("ui-modal-menu/_giftCodeButton")) << "only for who is signed in";
    EXPECT_FALSE(find("ui-modal-menu/_claimHoursButton"));
    EXPECT_EQ(afterTap("ui-modal-menu/_settingsButton"), ModalIds::SETTINGS);
    openAnew();
    EXPECT_EQ(afterTap("ui-modal-menu/_accountButton"), ModalIds::SAVE_LOAD);
}

TEST_F(Menu, TheAvatarOpensTheProfileOnceLootingIsLearnt) {
    Get<SaveLoadManager>().PlayerData->General()->CompletedTutorialIds.remove(int(TutorialId::LOOTING));
    openAnew();
    EXPECT_EQ(afterTap("ui-modal-menu/_characterIcon"), ModalIds::MENU);
    // Completing the tutorial in the running game is enough: the same tap that left the menu open
    // before now leads to the profile, once the menu has been reopened.
    Get<SaveLoadManager>().PlayerTrackingOperation->CompleteTutorialId(TutorialId::LOOTING, false);
    openAnew();
    EXPECT_EQ(afterTap("ui-modal-menu/_characterIcon"), ModalIds::PLAYER_INFO);
}

}  // namespace
}  // namespace Runtime
