/*
 * Checks the hands that point at newly unlocked buttons: one goes for good once its button was
 * pressed and the player came back, and when two are due in the menu, a single one is seen.
 */
#include "engine/ui/Rect.h"
#include "support/FeatureTest.h"
#include "support/SeenOffers.h"
#include "support/StandInWindow.h"

namespace Runtime {
namespace {

struct SoftHands : FeatureTest {};

TEST_F(SoftHands, AskForATapOnANewButtonAndGoForGood) {
    const std::string buttons[] = {"_dailyTasksControl", "_selectFavoriteItemControl", "_inviteHelperItemControl"};
    markOffersAsSeen();
    unlock(UnlockFeatureType::DailyTasks);
    savePicture("lesson-soft-hand");
    for (const std::string& button : buttons) {
        EXPECT_TRUE(find(button + "/_graphic")) << button;
        press(button + "/_clickButton");
        pressBack();
        settle();
        EXPECT_FALSE(find(button + "/_graphic")) << button;
    }
    restart();
    for (const std::string& button : buttons) {
        // The button itself is looked for too; otherwise a missing control would pass for a hand
        // that is gone.
        EXPECT_TRUE(find(button + "/_clickButton")) << button;
        EXPECT_FALSE(find(button + "/_graphic")) << button;
    }
}

TEST_F(SoftHands, OnlyOnePointsInTheMenu) {
    markOffersAsSeen();
    unlock(UnlockFeatureType::ClaimHours);
    for (const char* id : {ModalIds::ONLINE_STREAK, ModalIds::CLAIM_HOURS}) StandInWindow::define(id);
    press("_menuBtn");
    savePicture("lesson-soft-menu");
    // Both graphics exist; the second is merely hidden while the first points.
    EXPECT_FALSE(find("_onlineStreakButton/_graphic")->get<engine::Rect>()->hidden());
    EXPECT_TRUE(find("_claimHoursButton/_graphic")->get<engine::Rect>()->hidden());
}

}  // namespace
}  // namespace Runtime
