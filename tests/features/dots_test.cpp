/*
 * Checks the dots that lead a player to something worth a tap. The tests change what the player
 * owns or has reached and read the dot's level with dotOn, where 0 means no dot and a higher level
 * wins over a lower one. Some ask NotificationCheckFactory directly, others look at the home
 * screen, at a small window defined for the purpose, or press what is marked and look at what
 * opens. Most steps sit just below and just at a price, so amounts carry over from one check to
 * the next.
 */
#include <unistd.h>

#include "app/ui/Window.h"
#include "core/messages/RowMessages.h"
#include "core/tables/world/VaultConfig.h"
#include "data/operations/features/PlayerDailyRewardsOperation.h"
#include "data/operations/world/PlayerVaultOperation.h"
#include "features/notifications/NotificationCheckFactory.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stage/Worlds.h"
#include "play/player/ControlLooks.h"
#include "support/FeatureTest.h"
#include "support/LatePlayer.h"
#include "support/SeenOffers.h"

namespace Runtime {
namespace {

struct Dots : FeatureTest {
    static GameplayManager& stage() { return Get<GameplayManager>(); }
    void raiseAllStalls() {
        // Loops over a copy of the list, so that raising a stall cannot disturb the loop.
        for (const StallConfigItem& stall : std::vector(stage().CurrentStallsConfig()))
            raiseStall(stall.stallId, stage().CurrentStallMaxLevel());
    }
    void askEveryCheck() {
        using enum NotificationType;
        // Walks the enum itself, so a newly added type fails here until it gets a check or joins
        // the retired ones. A check found for a retired type fails as well.
        for (const engine::EnumEntry& type : engine::enumInfo<NotificationType>().entries()) {
            const auto check = NotificationCheckFactory::TryGetNotificationCheck(NotificationType(type.value));
            const bool isRetired =
                std::ranges::count(std::array{None, CanPlayBoatBreaker, CanPlaySlotMachine, CanPlayEasterEgg},
                                   NotificationType(type.value));
            EXPECT_EQ(!check, isRetired) << type.name << " needs a check, and a retired type none";
            if (!check) continue;
            EXPECT_NO_THROW(finish(check->CheckUpdate({}), 1)) << type.name;
            EXPECT_TRUE(check->Level() >= 1 && check->Level() <= 3) << type.name;
        }
    }
};

TEST_F(Dots, EveryCheckAnswersForANewPlayer) {
    askEveryCheck();
    goToStage(1, 7);
    askEveryCheck();
    EXPECT_FALSE(finish(NotificationCheckFactory::Ask(NotificationType::ShouldDiscordJoin))) << "it is switched off";
}

TEST_F(Dots, LeadToSomethingThatCanBeHad) {
    restartWithRemote(LatePlayer::Events());
    LatePlayer::Make();
    restart();
    LatePlayer::FinishStage();
    stage().StartSelectFavoriteFood(1);  // foods are chosen by their pictures
    closeWindows();
    // The paths are gathered first and pressed later, because opening and closing windows may
    // change the controls the first loop walks through.
    std::vector<std::string> marked;
    for (const Ref<engine::Clickable>& button : find(ScreenIds::HOME)->findAllBelow<engine::Clickable>()) {
        std::string path;
        // Climbs from the button to the screen and puts each name in front, so a button b inside a
        // becomes "/a/b". It ends because the search began below HOME.
        for (const Object* part = &button->object(); part->name() != ScreenIds::HOME; part = part->parent())
            path = "/" + part->name() + path;
        const std::string& name = button->object().name();
        const bool opensWindow = name != "fold" && name != "_boostProfitAdsBtn";
        if (HasDot(*button) && opensWindow) marked.push_back(ScreenIds::HOME + path);
    }
    // An empty list would let the loop below pass without pressing anything.
    EXPECT_GT(marked.size(), 10u);
    const auto isWorthATap = [](const Ref<engine::Clickable>& control) {
        return HasDot(*control) || (LooksInviting(*control) && !LooksRefused(*control) && !IsTooDear(*control, true));
    };
    for (const std::string& button : marked) {
        press(button);
        run(1);
        settle();
        ASSERT_TRUE(Get<UIManager>().IsOpenedAModal()) << button;  // some are explained by a second window
        EXPECT_TRUE(std::ranges::any_of(find("Modals")->findAllBelow<engine::Clickable>(), isWorthATap)) << button;
        closeWindows();
    }
}

TEST_F(Dots, ShowTheHighestLevelAndCatchUpAfterBeingHidden) {
    // One of the types in both tabs is retired and has no check. It must be passed over: alone it
    // gives no dot, and beside others it does not hide theirs.
    engine.define("dotted", R"(<template from="window" title="settings"><StandInWindow/>
        <row expandWidth="true">
          <tab name="both" label="settings" dots="CanPlayBoatBreaker, UnlockVault, CanUnlockUpgrade"/>
          <tab name="idle" label="settings" dots="CanPlayBoatBreaker"/>
        </row></template>)");
    setOwned(MoneyType::Gold, 1000);
    EXPECT_FALSE(finish(NotificationCheckFactory::Ask(NotificationType::CanUnlockUpgrade))) << "a stall comes first";
    raiseStall(1, 1);
    setOwned(MoneyType::Gold, 0);
    open("dotted");
    EXPECT_EQ(dotOn("both"), 1) << "the first vault is free";
    EXPECT_EQ(dotOn("idle"), 0);
    setOwned(MoneyType::Gold, stage().UpgradeConfigItems()[0].goldRequiredBigInt);
    // The free vault still counts as 1 and the upgrade as 2, so the dot shows the highest and not
    // the sum of 3.
    EXPECT_EQ(dotOn("both"), 2);

    const Ref<Object> tab = find("both");
    tab->setActive(false);
    // The gold goes while the tab is hidden, so the tab has to ask again when it is shown or it
    // would still say 2.
    setOwned(MoneyType::Gold, 0);
    tab->setActive(true);
    EXPECT_EQ(dotOn("both"), 1);

    setOwned(MoneyType::Gold, 1000000000);  // and what it buys is written down after the last message
    for (const StageUpgradeConfigItem& upgrade : stage().UpgradeConfigItems())
        stage().CompleteUpgrade(upgrade.upgradeId);
    step();
    EXPECT_EQ(dotOn("both"), 1);
}

TEST_F(Dots, FollowWhatThePlayerCanPayAtHome) {
    unlock(UnlockFeatureType::Vaults);
    const StageUpgradeConfigItem first = stage().UpgradeConfigItems()[0];
    setOwned(MoneyType::Gold, first.goldRequiredBigInt - 1);
    EXPECT_EQ(dotOn("_upgradesBtn"), 0);
    give(MoneyType::Gold, 1);
    EXPECT_EQ(dotOn("_upgradesBtn"), 2);
    step();
    stage().CompleteUpgrade(first.upgradeId);  // as an ad does, without any gold
    // CompleteUpgrade is called directly here, so the test publishes the message that tells the
    // dot to look again. The gold is still there; the dot goes out because the upgrade is done.
    WorldMessenger::Publish(DataScope{}, UpdatedUpgradeMessage{first});
    EXPECT_EQ(dotOn("_upgradesBtn"), 0);

    setOwned(MoneyType::Gem, 0);
    EXPECT_EQ(dotOn("_vaultItemControl"), 1);
    // The first level was free and the next costs 10 gems, so 9 give no dot and 10 do.
    player().PlayerVaultOperation->UnlockVault(Get<DataConfigManager>().GetData<VaultConfig>()->Data().items[0]);
    setOwned(MoneyType::Gem, 9);
    EXPECT_EQ(dotOn("_vaultItemControl"), 0);
    setOwned(MoneyType::Gem, 10);
    EXPECT_EQ(dotOn("_vaultItemControl"), 1) << "its second level";

    // Going on needs both the gold and fully raised stalls: the gold alone gives no dot, and later
    // one coin too few puts it out again.
    setOwned(MoneyType::Gold, stage().CurrentCompleteStageGoldRequired());
    EXPECT_EQ(dotOn("_nextMapItemControl"), 0);
    raiseAllStalls();
    EXPECT_EQ(dotOn("_nextMapItemControl"), 2);
    savePicture("dots-home");
    setOwned(MoneyType::Gold, stage().CurrentCompleteStageGoldRequired() - 1);
    EXPECT_EQ(dotOn("_nextMapItemControl"), 0);

    goToStage(1, 7);
    raiseAllStalls();
    setOwned(MoneyType::Gold, 0);
    EXPECT_EQ(dotOn("_nextMapItemControl"), HasWorldAfter(1) ? 2 : 0) << "going on from a world's end is free";
}

TEST_F(Dots, LeadToTheCommunitiesAndTheSignInFromTheSecondStage) {
    restartWithRemote(R"({"social_config": {"discord": {"enable": true}, "facebook": {"enable": true}}})");
    EXPECT_EQ(dotOn("_menuBtn"), 0);
    finishSevenDays();
    goToStage(1, 2);
    // Claimed beforehand so that the dot on the menu can come from the communities and the sign-in
    // alone.
    player().PlayerDailyRewardsOperation->ClaimDailyStreakReward(1);  // it lights the menu too
    player().Save(true);
    EXPECT_EQ(dotOn("_menuBtn"), 1);
    press("_menuBtn");
    EXPECT_EQ(dotOn("_accountButton"), 1);
    EXPECT_EQ(dotOn("_settingsButton"), 1);
    press("_settingsButton");
    waitFor(ModalIds::SETTINGS);
    savePicture("dots-settings");
    for (const char* community : {"_discordButton", "_facebookButton"}) {
        EXPECT_EQ(dotOn(community), 1);
        press(community);
        EXPECT_EQ(dotOn(community), 0);
    }
    EXPECT_EQ(dotOn("_saveLoadButton"), 1);
    press("_saveLoadButton");
    EXPECT_EQ(dotOn("_loginWithGoogleButton"), 1);
    tap("_loginWithGoogleButton");
    tap("accounts[0]");
    // The sign-in needs real time and not just game frames, so each look first sleeps for 2
    // milliseconds.
    runUntil([&] { return usleep(2000), bool(find(ModalIds::RECEIVED_ITEMS)); }, 60);
    closeWindows();
    EXPECT_EQ(dotOn("_menuBtn"), 0);
}

}  // namespace
}  // namespace Runtime
