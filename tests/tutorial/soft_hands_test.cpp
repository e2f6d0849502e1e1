#include "engine/ui/Rect.h"
#include "support/FeatureTest.h"
#include "support/SeenOffers.h"
#include "support/StandInWindow.h"

namespace Runtime {
namespace {

struct SoftHands : FeatureTest {};

TEST_F(SoftHands, AskForATapOnANewButtonAndGoForGood) {
    const std::string hand = "_dailyTasksControl/_graphic";
    markOffersAsSeen();
    unlock(UnlockFeatureType::DailyTasks);
    EXPECT_TRUE(find(hand));
    savePicture("lesson-soft-hand");
    press("_dailyTasksControl/_clickButton");
    closeWindows();
    EXPECT_FALSE(find(hand));
    restart();
    EXPECT_TRUE(find("_dailyTasksControl/_clickButton"));
    EXPECT_FALSE(find(hand));
}

TEST_F(SoftHands, OnlyOnePointsInTheMenu) {
    markOffersAsSeen();
    unlock(UnlockFeatureType::ClaimHours);
    for (const char* id : {ModalIds::ONLINE_STREAK, ModalIds::CLAIM_HOURS}) StandInWindow::define(id);
    press("_menuBtn");
    savePicture("lesson-soft-menu");
    EXPECT_FALSE(find("_onlineStreakButton/_graphic")->get<engine::Rect>()->hidden());
    EXPECT_TRUE(find("_claimHoursButton/_graphic")->get<engine::Rect>()->hidden());
}

}  // namespace
}  // namespace Runtime
