/*
 * Drives the settings, language and rating windows and checks what they leave in the player's
 * settings, tracking data and resources. The window cases share a fixture that builds a few
 * managers and a loaded player. The community case instead loads the whole game against a canned
 * remote config and walks from home to settings. The support mail link is checked as a plain
 * function, without a window.
 */
#include "core/assets/PoolManager.h"
#include "core/config/GameConfig.h"
#include "core/ids/WindowIds.h"
#include "core/time/TimeManager.h"
#include "core/util/StringExtensions.h"
#include "data/cloud/AuthenticationManager.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/PlayerSettingsOperation.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "engine/graphics/Text.h"
#include "engine/localize/Strings.h"
#include "engine/render/Drawing.h"
#include "engine/services/Http.h"
#include "support/GameTest.h"
#include "support/WindowTest.h"
#include "ui/settings/QualityGraphicModal.h"
#include "ui/settings/SupportMail.h"

namespace Runtime {
namespace {

struct SettingsWindows : WindowTest {
    // The managers join the scene before Get fetches them, and a player is created before
    // LoadPlayer runs. The load is finished here, so a test can use settings() from its first
    // line.
    SettingsWindows() {
        engine::Ref<engine::Object> object = engine::scene().create("game");
        object->add<TimeManager>();
        object->add<PoolManager>();
        object->add<GameConfig>();
        engine::scene().add(*object);
        Get<TimeManager>().StartUpdateTime();
        Get<SaveLoadManager>().Initialize();
        Get<SaveLoadManager>().CreateOrInitPlayer();
        finish(Get<AuthenticationManager>().LoadPlayer(true, false, false, false));
    }
    static PlayerSettingsOperation& settings() { return *Get<SaveLoadManager>().PlayerSettingsOperation; }
};

TEST_F(SettingsWindows, SwitchesTakeEffectAtOnce) {
    // 3 is neither off nor the value that the toggle restores: the first tap stores 0, and the
    // second stores 5, not the earlier 3.
    settings().SetMusicSettings(3);
    open(ModalIds::SETTINGS);
    run(1);
    savePictures("settings");
    tap("_musicToggle");
    EXPECT_EQ(settings().MusicSettings(), 0);
    tap("_musicToggle");
    EXPECT_EQ(settings().MusicSettings(), 5);
    tap("_soundEffectToggle");
    EXPECT_EQ(settings().SoundSettings(), 0);
    tap("_vibrateToggle");
    EXPECT_FALSE(settings().VibrateSettings());
    EXPECT_FALSE(find("_socialContainer"));
    EXPECT_FALSE(find("_redeemedCodeButton"));
}

TEST_F(SettingsWindows, QualityIsChosen) {
    open(ModalIds::SETTINGS);
    tap("_graphicQualityButton");
    runUntil([] { return find("ui-modal-graphic-quality") && !windows().IsTransitioning(); });
    savePictures("graphic-quality");
    tap("ui-modal-graphic-quality/_controls[2]");
    // One modal left means that the choice has closed the quality window and settings is open
    // again, where the label is read below.
    runUntil([] { return windows().NumberOfModals() == 1; });
    EXPECT_EQ(settings().GraphicQuality(), GraphicQuality::High);
    EXPECT_EQ(engine::GraphicsQuality::level, 0);
    EXPECT_EQ(find("_graphicQualityButton/label")->get<engine::Text>()->text(), "High");
    // Set without the window this time: Low turns power saving on, and Medium has to turn it off
    // again.
    settings().SetGraphicQuality(GraphicQuality::Low);
    EXPECT_TRUE(engine::GraphicsQuality::savesPower());
    settings().SetGraphicQuality(GraphicQuality::Medium);
    EXPECT_FALSE(engine::GraphicsQuality::savesPower());
}

TEST_F(SettingsWindows, LanguagesAreFoundByTheirOwnNames) {
    open(ModalIds::LANGUAGE);
    savePictures("language");
    // The check relies on get returning the key itself when a text is missing, so each locale's
    // name in snake case needs an entry of its own.
    for (const std::string& language : engine::Strings::locales()) {
        std::string key = StringExtensions::SnakeCase(language);
        EXPECT_NE(engine::the<engine::Strings>().get(key), key);
    }
}

TEST_F(SettingsWindows, RatingIsAskedForUntilItIsGiven) {
    open(ModalIds::RATING);
    savePictures("rating");
    // The daily check must already say no while the window is open, before the button is tapped.
    EXPECT_FALSE(settings().ShouldDailyDisplay(DailyDisplayPopupType::Rating));
    tap("_ratingButton");
    runUntil([] { return !windows().IsOpenedAModal(); });
    EXPECT_TRUE(
        Get<SaveLoadManager>().PlayerTrackingOperation->IsCompletedSoftTutorialId(TutorialSoftId::OPENED_RATING));
}

using Community = GameTest;

TEST_F(Community, JoiningPaysOnceAndOpensOnlySafeLinks) {
    prepare(R"({"remote.url": "local:remote"})");
    // A link that reached the opener would be refused there with a warning, which fails the test.
    engine::the<engine::Http>().answer("local:remote", [](engine::HttpRequest) -> engine::Task<engine::HttpResponse> {
        // Discord is enabled with a file link and Facebook is disabled, so the first button is
        // there to tap and the second must be missing.
        co_return engine::HttpResponse{200, R"({"social_config": {"support_email": "help@example.org",
            "discord": {"enable": true, "url": "file:///etc/passwd"}, "facebook": {"enable": false}}})"};
    });
    engine.load("game");
    reachHome();
    tap("_menuBtn");
    tap("_settingsButton");
    run(1);
    savePicture("settings-community");
    EXPECT_FALSE(find("_facebookButton"));
    // Tapped twice so that a second payment would show in the gem total, which has to be 20.
    tap("_discordButton");
    tap("_discordButton");
    EXPECT_EQ(Get<SaveLoadManager>().PlayerResourceOperation->GetResource(MoneyType::Gem), 20);
}

TEST(SupportMail, GoesToOneAddress) {
    // The first 60 characters hold the address, the subject and the start of the body, with spaces
    // written as %20.
    EXPECT_EQ(SupportMail::Link("help@example.org", "1.0&x", "", "abc").substr(0, 60),
              "mailto:help@example.org?subject=My%20Report&body=Please%20de");
    // The ampersand in the version becomes %26, so it cannot begin another mailto field. An empty
    // user ID keeps its label, followed directly by the line break %0A.
    EXPECT_NE(SupportMail::Link("help@example.org", "1.0&x", "", "abc").find("Version%3A%201.0%26x%0AUser%20ID%3A%0AD"),
              std::string::npos);
    // Anything but one plain address gives an empty link: no text, a comma list, an added bcc
    // field, an encoded comma (%2C) or a word without an @.
    for (const char* address : {"", "a@b.org,c@d.org", "a@b.org?bcc=c@d.org", "a%2Cb@c.org", "nobody"})
        EXPECT_EQ(SupportMail::Link(address, "1", "", ""), "") << address;
}

}  // namespace
}  // namespace Runtime
