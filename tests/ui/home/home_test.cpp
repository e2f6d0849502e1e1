/*
 * Plays through the home screen as a player would: stage changes, the mode bar, the top row of
 * balances, hints, visitors and the quest line. The fixture starts a game and offers helpers that
 * change the data, publish the matching message and tap buttons once windows have settled. Tests
 * then look up objects by name and compare what is shown with what the save data holds. A last
 * test, which needs no running game, checks how an amount is split among currency particles.
 */
#include "app/ui/UIManager.h"
#include "app/world/InputManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/WindowIds.h"
#include "core/messages/DataMessages.h"
#include "core/messages/EffectMessages.h"
#include "core/messages/GameplayMessages.h"
#include "core/messages/QuestMessages.h"
#include "core/messages/Scopes.h"
#include "data/documents/PlayerDailyRewardsData.h"
#include "data/documents/PlayerData.h"
#include "data/documents/PlayerGeneralData.h"
#include "data/documents/PlayerQuestData.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/DataUtils.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/QuestManager.h"
#include "data/operations/features/PlayerDailyRewardsOperation.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/controls/Slider.h"
#include "engine/frame/StillPicture.h"
#include "engine/graphics/Text.h"
#include "engine/ui/Canvas.h"
#include "gameplay/objects/MainStageTarget.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stage/StageContainer.h"
#include "looting/ui/IVisitorHost.h"
#include "shop/ui/ShopWindowData.h"
#include "support/GameTest.h"
#include "support/SeenOffers.h"
#include "support/StandInWindow.h"
#include "ui/common/money/CurrencyParticle.h"
#include "ui/home/HomeStageQuestItemControl.h"

namespace Runtime {
namespace {

// A looting window that can receive the visitors of the home screen: both visuals are hung below
// its own object, so a test can find them under the window's path. The empty task means that the
// move is over at once.
struct LootingStandIn : StandInWindow, IVisitorHost {
    engine::Task<> MoveAdsOfferToVisual(engine::Ref<engine::Rect> offer, engine::Ref<engine::Rect> investor) override {
        for (const auto& visual : {offer, investor}) visual->object().setParent(&object(), false);
        return {};
    }
    FIELDS_AND_BASE(LootingStandIn, StandInWindow)
};
COMPONENT(LootingStandIn);

struct Home : GameTest {
    Home() { start(); }

    void goToStage(int stageId) {
        // Done before the stage changes, so that offers don't open over the two windows tapped
        // below.
        markOffersAsSeen();
        WorldMessenger::Publish(GameplayScope{}, ChangeStageMessage{1, 1, stageId, false, true});
        tapWindow("_collectButton");
        tapWindow("_startButton");
        run(3);
    }
    /// Their windows leave the bottom bar free.
    void addModes() {
        // The modes' windows get a backdrop with nothing in it to catch taps, which the tests need
        // to reach the bar while a mode is open.
        engine.define("no-backdrop", "<template><Rect/><ModalBackdrop/></template>");
        for (const char* id : {ModalIds::SHOP, ModalIds::CHARACTER, ModalIds::LOOTING_GAME, ModalIds::PVP_ARENA_GAME,
                               ModalIds::RECEIVE_STAGE_REWARDS_MODE})
            StandInWindow::define(id, R"(shouldDisableHomeProgress="true" backdrop="no-backdrop")");
    }
    void switchScene(GameSceneType scene) {
        WorldMessenger::Publish(UIScope{}, GameSceneChangedMessage{scene, false});
        run(1);
    }
    // Any opacity above zero counts as seen, so a group in the middle of a fade is still seen. The
    // group has to be findable, since the result of find is used unchecked.
    static bool isSeen(const char* group) { return find(group)->get<engine::CanvasGroup>()->opacity() > 0; }
    // Joins the names of the parts that are found, in this fixed order and not in their order on
    // screen, which lets one string comparison check presence and absence together, as in "gold
    // _menuBtn".
    static std::string topRow() {
        std::string shown;
        for (const std::string name :
             {"avatar", "gold", "gems", "tickets", "arena-tickets", "all-balances", "_settingBtn", "_menuBtn"})
            if (find("_moneyDisplayerContainer/" + name)) shown += (shown.empty() ? "" : " ") + name;
        return shown;
    }

    static GameplayManager& stage() { return Get<GameplayManager>(); }
    static PlayerResourceOperation& purse() { return *Get<SaveLoadManager>().PlayerResourceOperation; }
    static void setGold(int64_t amount) { purse().SetResource(MoneyType::Gold, amount, true); }
    static std::string gems() { return find("gems/_valueText")->get<engine::Text>()->text(); }
    // Adds levels instead of setting one. The data changes first, and the message then carries the
    // level that was reached, so listeners and data agree.
    static void raise(int stallId, int levels) {
        stage().AddLevelToStall(stallId, stage().GetStallConfig(stallId), levels);
        WorldMessenger::Publish(DataScope{},
                                UpdatedStallLevelMessage{stallId, stage().TryGetStallData(stallId)->Level});
    }
    // Waits until the button exists and no window is in transition, because a tap during a
    // transition might not reach it. If the wait runs out, the tap goes ahead anyway.
    void tapWindow(const char* button) {
        runUntil([&] { return find(button) && !Get<UIManager>().IsTransitioning(); }, 20);
        tap(button);
    }
};

TEST_F(Home, LeadsFromTheFirstStageToTheNextAndItsQuests) {
    finishSevenDays();
    EXPECT_FALSE(find("_nextMapItemControl/_clickButton")) << "there is nothing to go on with";
    savePicture("home-first");
    // Walks over a copy of the stall list, so the loop doesn't depend on what raising levels does
    // to the stage.
    for (const StallConfigItem& stall : std::vector(stage().CurrentStallsConfig()))
        raise(stall.stallId, stage().CurrentStallMaxLevel());
    // Half of the price: having the stalls at their top level isn't enough to mark the next stage
    // as ready.
    setGold(1000);
    run(0.1f);
    EXPECT_FALSE(find("_canNextStageContainer")) << "2000 are asked for";
    tapWindow("_nextMapItemControl/_clickButton");
    run(1);
    savePicture("world-poor");
    setGold(1000000);
    savePicture("world-rich");
    tapWindow("_goldButton");
    tapWindow("_collectButton");
    tapWindow("_startButton");
    EXPECT_EQ(stage().CurrentStageId(), 2);
    EXPECT_EQ(purse().GetResource(MoneyType::Gem), 20);

    raise(1, 1);
    run(3);
    savePicture("home-quest");
    // Ten sales complete the running quest, which brings up the claim button tapped below.
    Get<QuestManager>().UpdateQuests(QuestType::SellFood, 0, 10);
    run(1);
    savePicture("home-claim");
    tapWindow("_claimButton");
    // The label lags behind the claim: it still reads 20 while the gems fly and 23 once they have
    // landed, when it matches the purse again.
    EXPECT_EQ(gems(), "20") << "they are on their way";
    run(0.7f);
    savePicture("home-gems");
    run(2);
    EXPECT_EQ(gems(), "23");
    EXPECT_EQ(purse().GetResource(MoneyType::Gem), 23);
    EXPECT_FALSE(find("_claimButton")) << "the next quest has just begun";
}

TEST_F(Home, TheBarSwitchesBetweenModes) {
    addModes();
    goToStage(4);
    EXPECT_EQ(find("modes/arena/_disableText")->get<engine::Text>()->text(), "1-4");
    std::string hint;
    engine::Subscriptions listening;
    // Keeps the text of the latest toast, since a locked mode answers a tap with a toast and not
    // with a window.
    listening += WorldMessenger::Subscribe<ShowToastMessage>(
        UIScope{}, [&](const ShowToastMessage& toast) { hint = toast.Message; });
    tap("modes/arena/_disableBtn");
    EXPECT_FALSE(Get<UIManager>().IsOpenedAModal());
    EXPECT_TRUE(hint.ends_with("\nBeat the big zombie of this stage.")) << hint;
    // Killing the stage's main target unlocks the arena, whose entry button then takes the place
    // of the disabled one.
    Get<GameplayManager>().StageContainer()->MainStageTarget()->ForceKill();
    runUntil([] { return bool(find("modes/arena/_entryBtn")); });

    // Remembered to show that opening looting leaves this factor alone, although the world on
    // screen is another one.
    const float bubbles = Get<InputManager>().ScaleUIGameObjectFollowOrthoSizeFactor();
    tap("modes/looting/_entryBtn");
    run(1);
    EXPECT_TRUE(find("looting-world"));
    EXPECT_EQ(Get<InputManager>().ScaleUIGameObjectFollowOrthoSizeFactor(), bubbles)
        << "guests still come to the stage";
    EXPECT_FALSE(isSeen("_homeScreenMainContentCanvasGroup"));
    EXPECT_EQ(topRow(), "avatar gold gems all-balances _settingBtn");

    switchScene(GameSceneType::ShopPanelBuyGold);
    // One window after a switch from looting to the shop means that the first mode was closed and
    // not left underneath. The window data shows that the scene type also chose the page for
    // buying gold.
    EXPECT_EQ(Get<UIManager>().NumberOfModals(), 1);
    EXPECT_EQ(find(ModalIds::SHOP)->get<StandInWindow>()->data.as<ShopModalData>()->openType, ShopOpenType::BuyGold);
    // In the bar the open mode has a close button and the others an entry button, so looting has
    // to be back to its entry button.
    EXPECT_TRUE(find("modes/looting/_entryBtn"));
    EXPECT_FALSE(find("modes/looting/_closeBtn"));
    EXPECT_FALSE(isSeen("_homeScreenMainContentCanvasGroup"));

    tap("modes/shop/_closeBtn");
    run(1);
    EXPECT_TRUE(find("stall-world"));
    EXPECT_TRUE(find("modes/shop/_entryBtn"));
    EXPECT_TRUE(isSeen("_homeScreenMainContentCanvasGroup"));
    EXPECT_EQ(topRow(), "avatar gold gems all-balances _menuBtn");

    switchScene(GameSceneType::PVPArenaGame);
    EXPECT_EQ(topRow(), "avatar gems arena-tickets all-balances _settingBtn");
    tap("all-balances/_button");
    run(0.3f);
    savePicture("home-balances");
    // The choice opens the money guide on top of the arena and folds the balance panel away.
    // Closing the guide has to leave the arena as it was, which the top row confirms further down.
    tap("all-balances/_toggles[1]");  // over the mode's window
    run(1);
    EXPECT_TRUE(find(ModalIds::MONEY_GUIDE));
    EXPECT_FALSE(find("all-balances/_displayPanel"));
    BaseModal<>::Close(false);
    run(0.5f);
    tap("_moneyDisplayerContainer/avatar");
    run(1);
    EXPECT_EQ(Get<UIManager>().CurrentModal()->path(), ModalIds::PLAYER_INFO);
    BaseModal<>::Close(false);
    run(1);
    EXPECT_EQ(topRow(), "avatar gems arena-tickets all-balances _settingBtn") << "the arena is still open";
    switchScene(GameSceneType::ReceiveStageRewards);
    // Receiving stage rewards hides the whole home content, whereas looting and the shop are only
    // checked to hide the main group.
    EXPECT_FALSE(isSeen("_homeScreenAllContentCanvasGroup"));
    switchScene(GameSceneType::DefaultGame);
    EXPECT_TRUE(isSeen("_homeScreenAllContentCanvasGroup"));
}

TEST_F(Home, NothingLiesBareBetweenTwoModes) {
    addModes();
    goToStage(4);
    tap("modes/looting/_entryBtn");
    run(1);
    for (const GameSceneType mode : {GameSceneType::ShopPanel, GameSceneType::PVPArenaGame}) {
        // Published directly, because switchScene would run on for a while and the frames of
        // interest lie right after the message.
        WorldMessenger::Publish(UIScope{}, GameSceneChangedMessage{mode, true});
        for (int frame = 0; frame < 20; ++frame) {
            step();
            const auto window = Get<UIManager>().CurrentModal();
            const auto fade = window ? window->get<engine::CanvasGroup>() : nullptr;
            // A window covers the screen if it has no canvas group or if its group is fully
            // opaque. At 0.9 it would let the gap show through, so a kept still picture has to be
            // there instead.
            const bool isCovered = window && (!fade || fade->opacity() == 1);
            EXPECT_TRUE(isCovered || engine::StillPicture::isKept()) << "frame " << frame;
        }
    }
}

TEST_F(Home, AModeStaysInReachWhenOnlyItsWindowCloses) {
    addModes();
    goToStage(4);
    tap("modes/looting/_entryBtn");
    run(1);
    // Closes the window without using the bar or a scene message; the bar must still notice and
    // offer the entry again.
    BaseModal<>::Close(false);
    run(1);
    EXPECT_TRUE(find("modes/looting/_entryBtn"));
    EXPECT_FALSE(find("modes/looting/_closeBtn"));
}

TEST_F(Home, AReloadInAnotherModeLeadsBackToAWholeStage) {
    addModes();
    goToStage(4);
    // Returns the sprite itself, so the comparison after the reload tells one costume from another
    // and not just whether an icon is there.
    const auto face = [] { return find("avatar/_characterIcon")->get<engine::Image>()->sprite(); };
    const auto before = face();
    switchScene(GameSceneType::LootingGame);
    finish(DataUtils::ReloadGame());
    run(1);
    EXPECT_TRUE(stage().CharacterMain());
    EXPECT_TRUE(find("modes/looting/_entryBtn"));
    EXPECT_TRUE(isSeen("_homeScreenMainContentCanvasGroup"));
    EXPECT_EQ(face(), before) << "the avatar wore the first stage's costume until now";
}

TEST_F(Home, TheVisitorsComeBackFromLooting) {
    engine.define(ModalIds::LOOTING_GAME, "<template><Rect/><LootingStandIn/></template>");
    goToStage(2);
    // The sizes of both containers are added up, so one comparison shows whether they have
    // regained their room once the visitors are back.
    const auto room = [] {
        return find("_investorContainer")->get<engine::Rect>()->size() +
               find("_adsOfferContainer")->get<engine::Rect>()->size();
    };
    const engine::vec2 before = room();
    switchScene(GameSceneType::LootingGame);
    EXPECT_TRUE(find("ui-modal-looting-game/_investorItemControl"));
    switchScene(GameSceneType::DefaultGame);
    EXPECT_TRUE(find("_investorContainer/_investorItemControl"));
    EXPECT_TRUE(find("_adsOfferContainer/_loopAdsOfferItemControl"));
    EXPECT_EQ(room(), before);
}

TEST_F(Home, TheFirstStageRevealsItsButtonsOneByOne) {
    // Turns the upgrade step back to unlearnt. The button is hidden by hand as well, since the
    // game has already started with it completed.
    Get<SaveLoadManager>().PlayerData->General()->CompletedTutorialIds.remove(int(TutorialId::UNLOCK_UPGRADE));
    find("_upgradesBtn")->setActive(false);
    EXPECT_EQ(topRow(), "gold _menuBtn");
    setGold(0);
    // Levels alone don't reveal the upgrade button while there is no gold; the change of gold that
    // follows does.
    raise(1, 10);
    EXPECT_FALSE(find("_upgradesBtn"));
    setGold(1000000);
    EXPECT_TRUE(find("_introduceUpgradeAgainObject"));
    tapWindow("_upgradesBtn");
    run(1);
    pressBack();
    run(1);
    // The new amount makes the screen look at the hint again, and after a visit to the upgrades it
    // has to stay away.
    setGold(2000000);
    EXPECT_FALSE(find("_introduceUpgradeAgainObject")) << "the hand has done its work";

    // Levels add up: 10 and 4 make 14 raised, which is one short of what brings up the way to the
    // next stage.
    raise(1, 4);
    EXPECT_FALSE(find("_nextMapItemControl/_clickButton"));
    raise(1, 1);
    tapWindow("_nextMapItemControl/_clickButton");
    run(1);
    EXPECT_EQ(topRow(), "gold _settingBtn");
    pressBack();
    run(1);
    EXPECT_EQ(topRow(), "gold _menuBtn");
}

TEST_F(Home, HintsMakeWayForWindowsAndForTheirFlyingIcon) {
    struct Daily : PlayerDailyRewardsOperation {
        Daily()
            : PlayerDailyRewardsOperation(engine::make<PlayerDailyRewardsData>(),
                                          Get<SaveLoadManager>().PlayerTrackingOperation) {}
        // The flag for something new is handed out once and then reset, so a second question in
        // the same round gets false.
        TriggerAnswer CheckAndTriggerClaimHours() override { return {true, std::exchange(isNew, false)}; }
        bool isNew = false;
    };
    const auto daily = engine::make<Daily>();
    // The typed pointer stays with the test, which sets isNew on the same object that the game
    // asks.
    Get<SaveLoadManager>().PlayerDailyRewardsOperation = daily;
    int flights = 0;
    engine::Subscriptions listening;
    listening += WorldMessenger::Subscribe<StartFlyIconMessage>(UIScope{}, [&] { ++flights; });

    raise(1, 1);
    EXPECT_TRUE(find("_claimHoursTutObject"));
    for (const bool isNew : {false, true}) {
        tapWindow("_menuBtn");
        run(1);
        EXPECT_FALSE(find("_claimHoursTutObject"));
        // Set while the menu is open, so the screen meets the new answer only after going back.
        daily->isNew = isNew;
        pressBack();
        run(1);
        raise(1, 1);
        // In the first round nothing is new: the hint returns and no icon flies. In the second an
        // icon flies and the hint gives way to it, which makes one flight in total.
        EXPECT_EQ(bool(find("_claimHoursTutObject")), !isNew);
        EXPECT_EQ(flights, int(isNew));
    }
    listening.dispose();
}

TEST_F(Home, TheQuestLineMovesOnToTheEndOfTheStage) {
    goToStage(2);
    const auto line = [] {
        std::vector<int> ids;
        for (const auto& cell : find("_stageQuestsItemControl")->findAllBelow<HomeStageQuestItemControl>(false))
            ids.push_back(cell->QuestId());
        return ids;
    };
    const std::vector<QuestConfigItem> quests = stage().CurrentStageQuestsConfig();
    for (const QuestConfigItem& quest : quests) {
        const std::vector<int> ids = line();
        EXPECT_LE(ids.size(), 9u);
        EXPECT_EQ(std::ranges::count(ids, quest.questId), 1);
        // A cell with id 0 stands behind the real quests, so it is sorted as 1000: 5, 6, 0 counts
        // as 5, 6, 1000 and passes, while 0, 5, 6 fails. This needs quest ids that stay below
        // 1000.
        EXPECT_TRUE(std::ranges::is_sorted(ids, {}, [](int id) { return id == 0 ? 1000 : id; }));
        // Writes the state straight into the save data, with no need to play each kind of quest.
        // The message below comes after it, so whoever reads the quest on hearing it finds the
        // claimable state.
        Get<SaveLoadManager>().PlayerWorldOperation->TryGetPlayerQuestData(quest.questId)->QuestStateType =
            QuestStateType::CanClaim;
        WorldMessenger::Publish(TutorialScope{}, CompleteTutorialMessage{TutorialId::UNLOCK_UPGRADE});
        tapWindow("_claimButton");
        run(1);
    }
    // With the last quest claimed, the line ends in a cell without a quest and shows the final
    // icon.
    EXPECT_EQ(line().back(), 0);
    EXPECT_TRUE(find("_finalIcon"));
    for (const StallConfigItem& stall : std::vector(stage().CurrentStallsConfig()))
        raise(stall.stallId, stage().CurrentStallMaxLevel());
    EXPECT_FALSE(find("_infoObject"));
}

TEST_F(Home, TheQuestBarKeepsProgressThatComesRightAfterAClaim) {
    goToStage(2);
    // Adds a share of what the quest requires, multiplying before dividing: for a requirement of
    // 10, 50 percent gives 5.
    const auto advance = [](int index, int percent) {
        const QuestConfigItem& quest = stage().CurrentStageQuestsConfig()[index];
        Get<QuestManager>().UpdateQuests(quest.questType, quest.questTargetId,
                                         quest.DefaultLevel().questRequireNumberBigInt * percent / 100);
    };
    advance(0, 100);
    tapWindow("_claimButton");
    // No frame runs between the claim and this progress, so it arrives while the bar is still busy
    // with the claimed quest.
    advance(1, 50);
    run(1);
    const float part = find("_infoSlider")->get<engine::Slider>()->value();
    // Stops here if the second quest shows no progress, since the comparison below would then
    // prove nothing about it.
    ASSERT_GT(part, 0);
    // The line has nine places: one finished quest plus the shown part of the next. With a part of
    // 0.5 that is 1.5 / 9, or about 0.167.
    EXPECT_NEAR(find("line/_progressSlider")->get<engine::Slider>()->value(), (1 + part) / 9, 0.001f);
}

TEST(CurrencyParticles, CarryTheWholeAmount) {
    // Amounts below 10 give one share per unit, so 3 makes three shares and 0 makes none. Larger
    // ones give ten, and 25 or 1005, which ten doesn't divide, show that the remainder isn't lost.
    for (const int value : {0, 3, 10, 15, 25, 1005, 50000}) {
        engine::BigInt sum = 0;
        const auto shares = CurrencyParticle::Split(value, 10);
        for (const engine::BigInt& share : shares) sum += share;
        EXPECT_EQ(sum, value);
        EXPECT_EQ(shares.size(), size_t(std::min(value, 10)));
    }
}

}  // namespace
}  // namespace Runtime
