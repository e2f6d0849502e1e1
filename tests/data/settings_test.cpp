/*
 * Checks settings and daily limits on a simulated phone whose clock the tests move by hand. Values
 * are set through the player's operations and read back, some after a restart and some after a
 * jump of a day. The fixture's small config tables supply the limit that the fast upgrades are
 * counted against.
 */
#include "PlayerTest.h"
#include "core/config/RemoteConfigManager.h"
#include "data/operations/PlayerLocalTestOperation.h"
#include "data/operations/PlayerSettingsOperation.h"
#include "data/operations/world/PlayerWorldOperation.h"

using namespace Runtime;

namespace {

struct SettingsTest : PlayerTest {
    SettingsTest()
        : PlayerTest({{"DefaultConfig", R"({"items":[{"numberFastUpgradeStallInDay":2,
        "numberFastUpgradeStallInDayEvent":1,"openStallAdsCooldown":300}]})"},
                      {"HelperConfig", R"({"items":[{"openedWorldId":9}]})"}}) {}

    static PlayerSettingsOperation& settings() { return *player().PlayerSettingsOperation; }
};

TEST_F(SettingsTest, StayOnTheDevice) {
    EXPECT_EQ(settings().MusicSettings(), 5);
    EXPECT_TRUE(settings().VibrateSettings());
    settings().SetMusicSettings(0);
    settings().SetVibrateSettings(false);
    settings().SetGraphicQuality(GraphicQuality::High);
    // Of these arguments, 2 comes back as the length in days and 5 as the VisualId.
    player().PlayerLocalTestOperation->SelectEvent(3, EventId::EasterEgg, 2, phone.now, 4, 5);
    phone.kill();
    phone.load();
    EXPECT_EQ(settings().MusicSettings(), 0);
    // Still at the default of 5: setting the music to 0 must not touch the sound.
    EXPECT_EQ(settings().SoundSettings(), 5);
    EXPECT_FALSE(settings().VibrateSettings());
    EXPECT_EQ(settings().GraphicQuality(), GraphicQuality::High);
    const EventTriggerData season = player().PlayerLocalTestOperation->GetEventTime(EventId::EasterEgg);
    EXPECT_EQ(season.VisualId, 5);
    EXPECT_EQ((season.EndTime - season.StartTime).totalDays(), 2);
    player().PlayerLocalTestOperation->TurnOffUseCustomEvent();
    EXPECT_EQ(player().PlayerLocalTestOperation->GetEventTriggerSeasonConfig(EventId::EasterEgg).at(0).Id, 0);
}

TEST_F(SettingsTest, CountAndWait) {
    EXPECT_TRUE(settings().ShouldDailyDisplay(DailyDisplayPopupType::Rating));
    settings().SetDisplayPopup(DailyDisplayPopupType::Rating);
    EXPECT_FALSE(settings().ShouldDailyDisplay(DailyDisplayPopupType::Rating));
    EXPECT_TRUE(settings().ShouldOfferAds(LoopAdsOfferType::GemOffer, 600));
    settings().OfferAds(LoopAdsOfferType::GemOffer);
    EXPECT_FALSE(settings().ShouldOfferAds(LoopAdsOfferType::GemOffer, 600));
    // No manual save has been made yet, so the wait is already over and the remaining time is
    // negative.
    EXPECT_LT(settings().GetRemainTimeToNextSaveToCloudManual(), 0);
    settings().SetSaveToClouTimeManual();
    EXPECT_EQ(settings().GetRemainTimeToNextSaveToCloudManual(), 300);
    EXPECT_FALSE(settings().ShouldAutoSaveToCloud(300));
    // One jump of a day clears the daily popup limit as well as the waits of 600 and 300 seconds.
    phone.now += engine::TimeSpan::fromDays(1);
    EXPECT_TRUE(settings().ShouldDailyDisplay(DailyDisplayPopupType::Rating));
    EXPECT_TRUE(settings().ShouldOfferAds(LoopAdsOfferType::GemOffer, 600));
    EXPECT_TRUE(settings().ShouldAutoSaveToCloud(300));
}

TEST_F(SettingsTest, LimitFastUpgradesADay) {
    phone.finish(Get<RemoteConfigManager>().Initialize());
    player().PlayerWorldOperation->SetStageIdForCheat(1, 3);
    // The offer stays hidden at stage 3 although nothing has been used yet; the same question at
    // stage 4 gets a yes.
    EXPECT_FALSE(settings().ShouldDisplayFastUpgradeStall(false));
    player().PlayerWorldOperation->SetStageIdForCheat(1, 4);
    for (int used = 0; used < 2; ++used) {
        EXPECT_TRUE(settings().ShouldDisplayFastUpgradeStall(false));
        // Uses up one of the 2 a day from the config, so the question is yes before the first and
        // the second use and no after them.
        settings().WatchAdsFastUpgradeStall(false);
    }
    EXPECT_FALSE(settings().ShouldDisplayFastUpgradeStall(false));
    // The event keeps its own count, so the two uses outside it leave its limit of 1 untouched.
    EXPECT_TRUE(settings().ShouldDisplayFastUpgradeStall(true));
    phone.now += engine::TimeSpan::fromDays(1);
    EXPECT_TRUE(settings().ShouldDisplayFastUpgradeStall(false));
}

}  // namespace
