/*
 * Plays long stretches with the test player and checks how far it came and which windows it used.
 */
#include "play/EverythingTest.h"

namespace Runtime {
namespace {

TEST_F(EverythingTest, TheFirstHourLeadsThroughAllThatOpens) {
    start();
    play(60);
    EXPECT_GE(Get<GameplayManager>().CurrentStageId(), 4);
    std::string taps;
    for (const auto& [name, times] : player.Windows().Taps()) taps += std::to_string(times) + " " + name + "\n";
    for (const char* used : {"ui-modal-daily-tasks", "ui-modal-lucky-wheel-new", "ui-modal-looting-equipment-reward",
                             "ui-modal-menu", "ui-modal-online-streak", "ui-modal-pvp-arena-game", "ui-modal-shop"})
        EXPECT_NE(taps.find(used), taps.npos) << used << " wasn't used, only\n" << taps;
}

TEST_F(EverythingTest, TheRoadLeadsIntoTheSecondWorld) {
    constexpr int LIMIT = 60;
    startAt(1, 7);
    int minutes = 0;
    while (Get<GameplayManager>().CurrentWorldId() == 1 && ++minutes < LIMIT) play(1);
    // With world 1 still current after 59 played minutes, the loop leaves minutes at LIMIT, and
    // this fails.
    ASSERT_LT(minutes, LIMIT);
    play(5);
    // Up to ten more minutes let an event visit end before the stalls are counted.
    for (int left = 10; left > 0 && Get<GameplayManager>().IsInEventOffer(); --left) play(1);
    EXPECT_GT(player.PurchasesLeft(), 0);
}

}  // namespace
}  // namespace Runtime
