/*
 * Checks the ways that lead a player from a quest, a currency or a guide to the place where
 * something can be done about it, and the messages given where no way is open. Routes looks at
 * windows, scenes and toasts, mostly with empty windows in place of the real ones. WaysToStalls
 * works on the stage itself, with its camera, panels and crates. WaysFromEverywhere collects ways
 * from the game's own tables and follows them from several starting places until a fitting button
 * can be reached. As ways need several frames, tests wait for windows to come to rest before they
 * judge.
 */
#include <regex>
#include <set>

#include "app/ui/BaseModal.h"
#include "app/ui/UIManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/DataConfigManager.h"
#include "core/ids/WindowIds.h"
#include "core/messages/EffectMessages.h"
#include "core/messages/Scopes.h"
#include "core/tables/world/CurrencyGuideConfig.h"
#include "core/util/CurrentPlayer.h"
#include "data/documents/LootingRecords.h"
#include "data/documents/PlayerData.h"
#include "data/documents/PlayerEventOfferData.h"
#include "data/documents/PlayerQuestData.h"
#include "data/operations/DataUtils.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/PlayerSettingsOperation.h"
#include "data/operations/looting/PlayerLootingOperation.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/assets/Catalogue.h"
#include "engine/camera/Camera.h"
#include "engine/frame/Screen.h"
#include "engine/graphics/Text.h"
#include "engine/text/Format.h"
#include "event_offer/EventMapTest.h"
#include "gameplay/points/StaffSpawnPoint.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stage/StageContainer.h"
#include "gameplay/stage/StageUpgradeSale.h"
#include "gameplay/stalls/NewBox.h"
#include "gameplay/stalls/Stall.h"
#include "gameplay/stalls/StallUI.h"
#include "looting/scene/LootingPVPArenaEntitiesManager.h"
#include "play/player/ControlLooks.h"
#include "pvp/ui/ArenaWindowData.h"
#include "shop/ui/ProductCards.h"
#include "support/FeatureTest.h"
#include "support/GameTest.h"
#include "support/LatePlayer.h"
#include "support/StandInWindow.h"
#include "ui/common/resources/ResourceItemControl.h"
#include "ui/routes/MoneyGuideModalData.h"
#include "ui/routes/Route.h"

namespace Runtime {
namespace {

using engine::make;
using engine::Object;
using engine::Ref;

// The player's shop with its offers under a test's control. Everything else is copied from the
// usual shop and behaves as before.
struct ShopWithSale : PlayerShopOperation {
    explicit ShopWithSale(const PlayerShopOperation& usual) : PlayerShopOperation(usual) {}
    TriggerAnswer sale;
    bool hasClubOffer = false;

    // The arguments don't matter here. Since IsShowingFlashSale reads the same answer, setting
    // IsTriggered steers both, while IsJustTriggered tells a sale that has just begun from one
    // that was running before.
    TriggerAnswer CheckAndTriggerFlashSale(MoneyType, bool, bool) override { return sale; }
    bool IsShowingFlashSale() const override { return sale.IsTriggered; }
    bool IsTriggeredBunkerClub() const override { return hasClubOffer; }
};

// toast and data hold the latest toast and the arguments of the window asked for last. goHome
// empties the toast but leaves data alone, so data can still come from an earlier step.
struct Routes : GameTest {
    Routes() {
        start();
        heard += WorldMessenger::Subscribe<ShowToastMessage>(UIScope{},
                                                             [this](const ShowToastMessage& m) { toast = m.Message; });
        heard += WorldMessenger::Subscribe<ShowModalMessage>(UIScope{},
                                                             [this](const ShowModalMessage& m) { data = m.Args; });
    }

    static SaveLoadManager& player() { return Get<SaveLoadManager>(); }
    static UIManager& windows() { return Get<UIManager>(); }
    // An empty string means that no window is open, so one comparison covers both the path and its
    // absence.
    static std::string top() { return windows().IsOpenedAModal() ? windows().CurrentModal()->path() : ""; }
    // An absent object gives "(hidden)", which keeps it apart from a text that is there but empty.
    static std::string textOf(const char* place) {
        return find(place) ? find(place)->get<engine::Text>()->text() : "(hidden)";
    }
    static void beAt(int worldId, int stageId) { player().PlayerWorldOperation->SetStageIdForCheat(worldId, stageId); }
    static void standIn(std::initializer_list<const char*> ids) {
        for (const char* id : ids) StandInWindow::define(id);
    }
    // Swaps the shop in the running game. The player owns the new one, so the reference is good
    // only until that shop is replaced.
    static ShopWithSale& shopWithSale() {
        const auto shop = make<ShopWithSale>(*player().PlayerShopOperation);
        player().PlayerShopOperation = shop;
        return *shop;
    }
    /// Until no window has moved for a few frames.
    void settle() {
        // Counts still frames in a row and starts over whenever a window moves: still, still,
        // moving gives 1, 2, 0. It ends at 4. A single still frame wouldn't do, because one window
        // may have closed just before the next one starts to open.
        int calm = 0;
        runUntil([&] { return (calm = windows().IsTransitioning() ? 0 : calm + 1) > 3; });
    }
    void goHome() {
        WorldMessenger::Publish(UIScope{}, GameSceneChangedMessage{GameSceneType::DefaultGame, false});
        settle();
        // Cleared last, so that a toast raised on the way home is dropped as well.
        toast.clear();
    }
    void openGuide(MoneyType money) {
        // The false asks for the guide itself. Without it, lacking something can bring up a
        // purchase or a sale instead, as a later test shows.
        DataUtils::TriggerGoToLackResource(money, false);
        settle();
    }

    engine::Subscriptions heard;
    std::string toast;
    Ref<IModalData> data;  ///< of the window that was asked for last
};

TEST_F(Routes, SwitchTheSceneAndOpenTheirWindowsInOrder) {
    using enum GameSceneType;
    standIn({ModalIds::SHOP, ModalIds::LOOTING_GAME, ModalIds::PVP_ARENA_GAME, ModalIds::PVP_ARENA_REWARDS,
             ModalIds::CLAIM_HOURS, ModalIds::LOOTING_TACTICAL_EQUIPMENT, ModalIds::LOOTING_TACTICAL_CHEST,
             ModalIds::LOOTING_PET, ModalIds::LOOTING_PET_CHEST, ModalIds::LOOTING_FIGHT_BOSS_INFO});
    // Far enough into the game for the features behind these ways to be unlocked; at the start
    // they would only raise a toast.
    beAt(3, 1);
    auto& looting = Get<LootingPVPArenaEntitiesManager>();
    // Checks the scene, the window on top and how many are open. The count matters because a
    // window left over from an earlier way would lie unseen below the right one.
    const auto arrives = [&](GameSceneType scene, const char* window, int count) {
        settle();
        EXPECT_EQ(windows().CurrentGameSceneType, scene) << window;
        EXPECT_EQ(top(), window);
        EXPECT_EQ(windows().NumberOfModals(), count) << window;
    };

    DataUtils::TriggerGoToUse(MoneyType::TacticalTicket);
    arrives(LootingGame, ModalIds::LOOTING_GAME, 1);  // it waits for the scene to be built
    goHome();
    DataUtils::TriggerGoToUse(MoneyType::LootingTicket);
    // From here on the scene counts as built, so ways into looting no longer stop at its first
    // window but go on to their last.
    looting.IsHaveVisual = true;
    arrives(LootingGame, ModalIds::LOOTING_GAME, 1);  // who turned back on his way finds no window left over

    // Opens a whole stack, with the chest third. The next way leads to the first window of that
    // stack and has to take the other two away again, so the count falls from 3 to 1.
    DataUtils::TriggerGoToUse(MoneyType::TacticalTicket);
    arrives(LootingGame, ModalIds::LOOTING_TACTICAL_CHEST, 3);
    DataUtils::TriggerGoTo(MoneyType::Gem, GoToType::ByLootingGear);
    arrives(LootingGame, ModalIds::LOOTING_GAME, 1);

    // Without a pet, bones are of no use, so the way ends where pets come from. Once a pet is made
    // below, the same call leads to the pet.
    DataUtils::TriggerGoToUse(MoneyType::PetBone);
    arrives(LootingGame, ModalIds::LOOTING_PET_CHEST, 2);
    player().PlayerLootingOperation->CreateNewLootingPetData(1, RarityType::Common, 1);
    DataUtils::TriggerGoToUse(MoneyType::PetBone);
    arrives(LootingGame, ModalIds::LOOTING_PET, 2);
    // The pet window is still open from the step before, and the chest opens on top of it as the
    // third.
    DataUtils::TriggerGoToUse(MoneyType::PetTicket);
    arrives(LootingGame, ModalIds::LOOTING_PET_CHEST, 3);

    DataUtils::TriggerGoToQuest(QuestType::KillBoss, 3, 1, true);
    arrives(LootingGame, ModalIds::LOOTING_FIGHT_BOSS_INFO, 2);
    // The same quest as before, but in this state the boss's window must not open, and the way
    // ends at the game window.
    looting.LootingStateType = LootingStateType::Looting;
    DataUtils::TriggerGoToQuest(QuestType::KillBoss, 3, 1, true);
    arrives(LootingGame, ModalIds::LOOTING_GAME, 1);

    DataUtils::TriggerGoTo(MoneyType::Gem, GoToType::TopRankSeasonly);
    arrives(PVPArenaGame, ModalIds::PVP_ARENA_REWARDS, 2);
    // The window is shared by several ways, so the sheet it starts on is part of the result.
    EXPECT_EQ(data.as<PVPArenaRewardsModalData>()->sheetType, PVPArenaRewardSheetType::Seaonly);
    // Two ways follow each other without a pause. The second has to win: the shop stands alone,
    // with no trace of the window that the first one was about to open.
    DataUtils::TriggerGoTo(MoneyType::Gem, GoToType::ClaimHours);
    DataUtils::TriggerGoToLackResource(MoneyType::Gem);  // while windows still move
    arrives(ShopPanelBuyGem, ModalIds::SHOP, 1);
    // The toast was last cleared at goHome, so this covers every way since then: none of them was
    // refused.
    EXPECT_EQ(toast, "");
}

TEST_F(Routes, TellWhyNot) {
    standIn({ModalIds::SHOP, ModalIds::CLAIM_HOURS, ModalIds::EVENT_OFFER_GATE});
    // The player is at the very beginning, so the first ways are locked. The toast has to name
    // both the feature and the place where it opens.
    DataUtils::TriggerGoToQuest(QuestType::UpgradeVault, 0, 1, false);
    run(0.5f);
    EXPECT_EQ(toast, "<color=hint>Vaults</color>\nUnlocks at <color=hint>Fun Fair (1-4)</color>");
    savePicture("unlock-toast");
    DataUtils::TriggerGoTo(MoneyType::CharmCoin, GoToType::ByBurningSkins);
    run(0.5f);
    EXPECT_TRUE(toast.starts_with("<color=hint>Looting</color>")) << toast;
    DataUtils::TriggerGoToUse(MoneyType::LuckyWheelSpin);
    run(0.5f);
    EXPECT_TRUE(toast.starts_with("<color=hint>Lucky Wheel</color>")) << toast;
    // Nothing can be opened for this quest, so its task is told instead, with 1500 shortened to
    // 1.5K.
    DataUtils::TriggerGoToQuest(QuestType::WatchAds, 0, 1500, true);
    EXPECT_EQ(toast, "Watch <color=marked>1.5K</color> ads");

    // Moves past the locks, so that the refusals below have other reasons than a feature not yet
    // unlocked.
    beAt(3, 1);
    // Takes the event away, so that ways into it have nowhere to lead.
    player().PlayerData->EventOffer()->EventEndTime = {};
    DataUtils::TriggerGoTo(MoneyType::Gem, GoToType::TopRankEvents);
    EXPECT_EQ(toast, "The next event is coming soon!");
    // The question whether the player is on the event map is a replaceable function. The old one
    // is kept and put back after the loop, because the checks that follow are meant for a player
    // who isn't on the map.
    const auto before = std::exchange(CurrentPlayer::IsInEventOffer, [] { return true; });
    for (const GoToType way : {GoToType::ClaimHours, GoToType::PassingLocations, GoToType::AcquireCurrencyShop,
                               GoToType::ByPurchase, GoToType::ByLootingGear, GoToType::ByLevelUpTactical}) {
        // Each pass expects the same text, so without this a way that says nothing would pass on
        // the toast of the one before.
        toast.clear();
        DataUtils::TriggerGoTo(MoneyType::Thread, way);
        EXPECT_EQ(toast, "Leave the event map first.") << engine::enumName(way);
    }
    CurrentPlayer::IsInEventOffer = before;
    DataUtils::TriggerGoToUse(MoneyType::EventCurrency);
    EXPECT_EQ(toast, "The next event is coming soon!");
    DataUtils::TriggerGoToUse(MoneyType::ZombieHuntTicket);
    EXPECT_TRUE(toast.starts_with("Zombie Hunt begins in ")) << toast;
    // A refused way must leave things as they are: no window may have opened, and the scene may
    // not have changed.
    settle();
    EXPECT_EQ(top(), "");
    EXPECT_EQ(windows().CurrentGameSceneType, GameSceneType::DefaultGame);
}

TEST_F(Routes, LeadAPlayerWhoLacksGoldToTheStall) {
    DataUtils::TriggerGoToLackResource(MoneyType::Gold);
    settle();
    savePicture("guide-gold");
    tap("_goToButton");
    // Both have to hold at once: the guide is gone and the panel of the first stall is open.
    runUntil([&] { return top().empty() && Get<GameplayManager>().CurrentStalls().front()->UI()->IsShowing(); });
}

TEST_F(Routes, GuidesListOnlyWhatLeadsSomewhere) {
    DataUtils::TriggerGoToLackResource(MoneyType::Gem, false);
    settle();
    savePicture("guide-gems");
    EXPECT_EQ(textOf("ribbon/title"), "Get Gems");
    EXPECT_EQ(find("ui-modal-money-guide/_container")->children().size(), 4u);
    EXPECT_TRUE(find("_unlockFeatureText")) << "where the shop opens";
    tap("_goToButton");
    settle();
    // The button leads on to another window, and the count of 1 shows that the guide was closed
    // rather than covered.
    EXPECT_EQ(top(), ModalIds::CURRENT_WORLD);
    EXPECT_EQ(windows().NumberOfModals(), 1);

    goHome();
    // A currency that nothing leads to must say so openly instead of showing an empty list.
    openGuide(MoneyType::ValentineMilestone);
    savePicture("guide-no-way");
    EXPECT_TRUE(find("_noWayObject"));
    EXPECT_FALSE(find("_howToUseButton"));

    goHome();
    standIn({ModalIds::SHOP, ModalIds::LOOTING_GAME, ModalIds::CLAIM_HOURS, ModalIds::DAILY_TASKS,
             ModalIds::ONLINE_STREAK});
    // The player hasn't reached looting yet. The ways stay listed, but say where the feature
    // opens, and no product is offered.
    openGuide(MoneyType::LootingTicket);
    savePicture("guide-locked");
    EXPECT_EQ(find("ui-modal-money-guide/_container")->children().size(), 4u);
    EXPECT_TRUE(find("_howToUseButton"));
    EXPECT_EQ(textOf("_unlockFeatureText"),
              "<color=danger>Looting</color> - Unlocks at <color=danger>Moonlit Graveyard (1-3)</color>");
    EXPECT_FALSE(find("_iapObject"));

    goHome();
    beAt(3, 1);
    openGuide(MoneyType::PVPTicker);
    // The card is searched for among inactive objects too. Its product has to fit the currency,
    // and its button has to show a price.
    EXPECT_EQ(find(ModalIds::MONEY_GUIDE)->findBelow<CustomShopIAPItemControl>(true)->ProductId(),
              IAPProductId::BuyArenaTicket);
    EXPECT_EQ(textOf("_iapObject/_buyBtn/label"), "$4.99");
    savePicture("guide-product");

    goHome();
    DataUtils::TriggerGoToQuest(QuestType::GetStar, 0, 1, false);
    settle();
    savePicture("guide-stars");
    EXPECT_EQ(find("ui-modal-simple-guide/_container")->children().size(), 2u)
        << "the stalls here, and those of the event";
}

TEST_F(Routes, OfferWhatFitsAfterAnAdOrALack) {
    // Waits for the follow-up, notes which window it ended in and goes home, so that each offer
    // starts from an empty screen. Called with an empty task, it judges what the line before has
    // set off.
    const auto offered = [&](engine::Task<> followUp) {
        finish(std::move(followUp));
        settle();
        const std::string window = top();
        goHome();
        return window;
    };
    ShopWithSale& shop = shopWithSale();
    standIn({ModalIds::FLASH_SALE, ModalIds::SHOP_OFFER_ADS, ModalIds::SHOP_OFFER_BUNKER_CLUB, ModalIds::QUICK_IAP});
    // With one skip in the purse, the two calls below differ only in their argument: true brings
    // nothing, false brings the offer.
    player().PlayerResourceOperation->SetResource(MoneyType::SkipAds, 1, false);
    EXPECT_EQ(offered(DataUtils::ShowOfferAds(true)), "");
    EXPECT_EQ(offered(DataUtils::ShowOfferAds(false)), ModalIds::SHOP_OFFER_ADS);
    // Notes that the offer has been shown in this session. The same call then stays silent, so a
    // player isn't asked after each ad.
    player().PlayerSettingsOperation->AddSessionDisplay(SessionDisplayPopupType::OfferAds);
    EXPECT_EQ(offered(DataUtils::ShowOfferAds(false)), "");
    EXPECT_EQ(offered(DataUtils::ShowOffserBunkerClub(false)), "");
    shop.hasClubOffer = true;
    EXPECT_EQ(offered(DataUtils::ShowOffserBunkerClub(false)), ModalIds::SHOP_OFFER_BUNKER_CLUB);
    // Unlike openGuide, this leaves offers allowed, and a quick purchase takes the place of the
    // guide.
    DataUtils::TriggerGoToLackResource(MoneyType::LootingTicket);
    EXPECT_EQ(offered({}), ModalIds::QUICK_IAP);

    // The club's offer is still on, yet a sale that has just begun goes before it.
    shop.sale = {.IsTriggered = true, .IsJustTriggered = true};
    EXPECT_EQ(offered(DataUtils::ShowOffserBunkerClub(false)), ModalIds::FLASH_SALE);
    shop.sale.IsJustTriggered = false;
    EXPECT_EQ(offered(DataUtils::ShowOfferAds(false)), "") << "a sale that runs isn't pushed after every ad";
    // A running sale isn't brought up by itself, but it is when something is lacking, and then it
    // goes before the quick purchase.
    DataUtils::TriggerGoToLackResource(MoneyType::LootingTicket);
    EXPECT_EQ(offered({}), ModalIds::FLASH_SALE);
}

TEST_F(Routes, ShowTheProfilesOfALeaderboard) {
    standIn({ModalIds::PVP_ARENA_FIGHT_PLAYER_INFO});
    // Gives the player shown in the profile window, or null if another window came. The arguments
    // asked for last are then of another type, and the conversion yields nothing.
    const auto profileOf = [&](const std::string& id, bool isBot) {
        goHome();
        finish(DataUtils::ShowUserInfo(7, id, "Nora", 3, isBot, 5, {}));
        settle();
        const auto shown = data.as<PVPArenaPlayerInfoModalData>();
        return shown ? shown->selectedPVPPlayer : nullptr;
    };
    const std::string myId = player().PlayerSettingsOperation->PlayerId();
    // One's own profile is found by the id of the player, without asking for anybody else's.
    EXPECT_EQ(profileOf(myId, false)->PlayerId, myId);
    const Ref<PVPPlayer> bot = profileOf("bot-1", true);
    EXPECT_EQ(bot->PlayerName, "Nora");
    // Asking for the same bot again has to give the same player object, not one made up anew, or
    // its profile could change between two looks.
    EXPECT_EQ(profileOf("bot-1", true), bot);

    // Neither the player nor a bot, and unknown here, so a message appears instead of a profile.
    EXPECT_FALSE(profileOf("stranger", false));
    EXPECT_EQ(top(), ModalIds::CONFIRM_ACTION);
    tap("closeButton");  // input is free again
    settle();
    EXPECT_EQ(top(), "");

    WorldMessenger::Publish(UIScope{}, ShowModalMessage(ModalIds::PVP_ARENA_FIGHT_PLAYER_INFO, data));  // still moves
    // Asked for while another window is still on its way in. The message has to wait for it and
    // still end up on top.
    finish(DataUtils::ShowUserInfo(7, "stranger", "Nora", 3, false, 5, {}));
    settle();
    EXPECT_EQ(top(), ModalIds::CONFIRM_ACTION);
}

TEST_F(Routes, CountLevelsThatThePlayerHasAlready) {
    // In world 3, world 2 has been passed and world 3 has not. The first two checks stand on
    // either side of that line, although the quest itself has counted nothing yet.
    beAt(3, 1);
    PlayerQuestData quest;
    EXPECT_EQ(DataUtils::GetQuestProgress(QuestType::PassWorld, 2, quest), 1);
    EXPECT_EQ(DataUtils::GetQuestProgress(QuestType::PassWorld, 3, quest), 0);
    // For display, the world reached is given instead of a mere done or not done, hence 3 rather
    // than 1.
    EXPECT_EQ(DataUtils::GetQuestProgressSpecialForDisplay(QuestType::PassWorld, 2, quest), 3);
    EXPECT_EQ(DataUtils::GetQuestProgress(QuestType::ReachedArena, 1, quest), 1);
    // Level 0 counts as reached from the start, level 1 does not.
    EXPECT_EQ(DataUtils::GetQuestProgress(QuestType::UpgradePetToLevel, 0, quest), 1);
    EXPECT_EQ(DataUtils::GetQuestProgress(QuestType::UpgradePetToLevel, 1, quest), 0);
    EXPECT_EQ(DataUtils::GetQuestProgress(QuestType::UnlockFullSetLootingSkin, 0, quest), 0);
    EXPECT_GT(DataUtils::GetQuestProgress(QuestType::CollectCharacter, 0, quest), 0);
    // Now the quest has a count of its own. For display, 7 takes the place of the 3 from above,
    // and a quest such as SellFood simply passes its count on.
    quest.CurrentValue = 7;
    EXPECT_EQ(DataUtils::GetQuestProgressSpecialForDisplay(QuestType::PassWorld, 2, quest), 7);
    EXPECT_EQ(DataUtils::GetQuestProgress(QuestType::SellFood, 0, quest), 7);
}

// Ways on the stage itself, where panels hang over stalls and the camera has to move.
struct WaysToStalls : FeatureTest {
    static bool isOpen(int stallId) {
        // Stalls are numbered from 1 but listed from 0.
        return Get<GameplayManager>().CurrentStalls().at(stallId - 1)->UI()->IsShowing();
    }
};

TEST_F(WaysToStalls, BeginAtTheHandOverTheFirstOne) {
    press("_placeHolderGO/pointer");
    EXPECT_TRUE(isOpen(1));
}

TEST_F(WaysToStalls, OpenTheirPanelAlsoWhenItIsOpenAndYieldToATap) {
    goToStage(1, 3);
    raiseStall(4, 10);
    // With stall 1 at its top level, the way has to pass it over and choose the next one.
    raiseStall(1, Get<GameplayManager>().CurrentStallMaxLevel());
    setOwned(MoneyType::Gold, 0);
    // The second round starts with the panel already open. A way that merely toggled it would
    // close it then.
    for (int time = 0; time < 2; ++time) {
        DataUtils::TriggerGoToQuest(QuestType::UpgradeStall, 0, 1, false);
        run(2);
        EXPECT_TRUE(isOpen(2)) << "the first one is at its top";
    }

    // Scrolls the stage away first, so that the way has to move the camera. Only 0.1 seconds into
    // that, the player taps stall 4, and the tap wins: its panel opens, and the way to stall 1 is
    // given up.
    drag("540 1500", "540 700");
    DataUtils::TriggerGoToQuest(QuestType::UpgradeStallToLevel, 1, 20, false);
    run(0.1f);
    Get<GameplayManager>().CurrentStalls().at(3)->Click();
    run(3);
    EXPECT_TRUE(isOpen(4) && !isOpen(1));
    // A way that was broken off must hand the camera back. The opposite drag has to move it by
    // more than one unit, which it couldn't if scrolling were still held.
    const float view = engine::mainCamera()->object().position().z;
    drag("540 700", "540 1500");
    run(1);
    EXPECT_GT(std::abs(engine::mainCamera()->object().position().z - view), 1) << "the stage scrolls again";
}

TEST_F(WaysToStalls, LeadToTheCrateOfAWorkerWhoIsPaidForAlready) {
    goToStage(1, 6);
    raiseStall(1, 1);
    setOwned(MoneyType::Gold, 1000000);
    const Ref<StaffSpawnPoint> worker = Get<GameplayManager>().StageContainer()->StaffSpawnPoints().at(1);
    // The same quest is followed twice: before the worker is paid for, and after.
    const auto go = [&] {
        DataUtils::TriggerGoToQuest(QuestType::HireStaff, worker->CharacterId(), 1, false);
        run(2);
    };
    go();
    ASSERT_TRUE(find(ModalIds::UPGRADES));
    const auto& upgrades = Get<GameplayManager>().UpgradeConfigItems();
    // Gives the upgrade that brings this worker without going through the window. Its crate
    // appears only some time later, which the next line waits for.
    StageUpgradeSale::Give(FirstRow(upgrades, &StageUpgradeConfigItem::upgradeId, worker->TriggeredUpgradeId()));
    runUntil([&] { return bool(worker->Crate()); });
    // Now the way must not lead to the upgrades again but to the crate, which calls with a text.
    go();
    EXPECT_FALSE(find(ModalIds::UPGRADES));
    EXPECT_TRUE(find("new-box-new-staff/_textContainer"));
    savePicture("crate-calls");

    // A stall's arrow hangs over it.
    const engine::vec3 crate = worker->object().position() + engine::vec3(0, 0.5f, 0);
    const engine::vec3 point = engine::mainCamera()->worldToScreen(crate);
    // The camera counts y from the bottom of the screen and the tap from the top, so y is turned
    // round: at a height of 1920, 500 becomes 1420.
    doubleTap(engine::formatText("{0} {1}", int(point.x), engine::screen().height() - int(point.y)));
    run(1);
    EXPECT_FALSE(worker->Crate());
    // The taps fall where a stall's arrow hangs too. They have to go to the crate and must not
    // open the stall.
    EXPECT_FALSE(isOpen(1));
}

TEST_F(WaysToStalls, LeadFromTheFirstQuestAndLeaveTheButtonsBesideThemFree) {
    goToStage(1, 2);
    press("_clickGuideButton");
    run(2);
    ASSERT_TRUE(isOpen(1)) << "nobody can be served before it is open";
    const Ref<engine::Rect> panel = find("_panelContainer/body")->get<engine::Rect>();
    const float icons = engine::Rect::of(*find("_boostProfitAdsBtn/icon"))->worldCorners()[2].x;
    // The panel hangs in the world, so its left corner goes through the camera before it is
    // compared with the right edge of the icon, which is taken as it is. At least as large means
    // that the panel doesn't cover the buttons.
    EXPECT_GE(engine::mainCamera()->worldToScreen(panel->worldCorners()[0]).x, icons);
}

TEST_F(WaysToStalls, AreNoneForAQuestThatPlayingOnAdvances) {
    goToStage(1, 5);
    raiseStall(1, 1);
    press("_clickGuideButton");
    // There is no place to lead to for such a quest, so the button only tells the task.
    EXPECT_EQ(lastToast, "Serve <color=marked>10</color> orders");
}

/// Somebody late in the game, with every event in season, whom quests and guides send about.
class WaysFromEverywhere : public EventMapTest {
protected:
    // The order counts. The events have to be in season before the player is made, and the restart
    // after that lets the game come up with this player. The stall and the closed windows give
    // each test the same quiet start.
    WaysFromEverywhere() {
        restartWithRemote(LatePlayer::Events());
        LatePlayer::Make();
        restart();
        raiseStall(1, 2);
        closeWindows();
    }

    // thing is the name by which buttonsFor finds the buttons that end the way: a quest type, a
    // way of earning, or a currency with "buy" or "use" before it.
    struct Way {
        std::string thing;
        std::function<void()> go;
    };

    /// One for each type of quest in any table.
    static std::vector<Way> waysOfQuests() {
        // The first group is the type, the second its target, which is matched only where it
        // follows directly. The pattern contains a bracket followed by a quote, which would end a
        // plain raw string, hence the delimiter.
        static const std::regex quest(R"re("questType": "(\w+)"(?:, "questTargetId": (\d+))?)re");
        std::map<QuestType, int> targets;
        const engine::Catalogue& files = engine::the<engine::Catalogue>();
        for (const std::string& table : files.addresses(".json")) {
            // Kept in a variable because the iterator below points into the text for as long as it
            // runs.
            const std::string rows = files.read(table, ".json");
            for (std::sregex_iterator row(rows.begin(), rows.end(), quest), none; row != none; ++row) {
                // Where a row has no target, the group is empty and atoi gives 0.
                const int target = std::atoi((*row)[2].str().c_str());
                // emplace keeps an entry that is already there, and either way its value comes
                // back by reference. Targets 5 and then 2 for the same type leave 2, so each type
                // is followed once, with its lowest target.
                int& first =
                    targets.emplace(engine::parseEnum<QuestType>((*row)[1].str()).value(), target).first->second;
                first = std::min(first, target);
            }
        }
        std::vector<Way> ways;
        // The values are copied into the function, as the map is gone by the time it is called.
        for (const auto& [type, target] : targets)
            ways.push_back(
                {std::string(engine::enumName(type)), [=] { DataUtils::TriggerGoToQuest(type, target, 1, true); }});
        return ways;
    }

    /// Each way of earning, the shop's for each currency, and of spending.
    static std::vector<Way> waysOfMoney() {
        constexpr GoToType shop = GoToType::AcquireCurrencyShop;
        constexpr GoToType retired = GoToType::CompleteBattlePass;  // no guide names it, nor has it a stage
        std::vector<Way> ways;
        // The shop is left out here because that way depends on the currency, and none is given.
        // It gets its own entry for each currency below.
        for (const GoToType type : engine::enumValues<GoToType>())
            if (type != shop && type != retired && DataUtils::CanGoTo(MoneyType::None, type))
                ways.push_back(
                    {std::string(engine::enumName(type)), [type] { DataUtils::TriggerGoTo(MoneyType::None, type); }});
        for (const CurrencyGuideConfigItem& row : Get<DataConfigManager>().GetData<CurrencyGuideConfig>()->items) {
            const MoneyType money = row.moneyType;
            const std::string name(engine::enumName(money));
            // A shop entry needs both: the guide of this currency lists the shop, and the way can
            // be taken.
            if (std::ranges::count(row.items, shop, &CurrencyGuideGoToConfigItem::goToType) &&
                DataUtils::CanGoTo(money, shop))
                ways.push_back(
                    {"buy" + name, [money] { DataUtils::TriggerGoTo(money, GoToType::AcquireCurrencyShop); }});
            if (row.haveUseGoToButton) ways.push_back({"use" + name, [money] { DataUtils::TriggerGoToUse(money); }});
        }
        return ways;
    }

    /// What is pressed for it: the names of buttons, some with those of their cards. Empty for what playing on
    /// advances.
    static std::set<std::string> buttonsFor(const std::string& thing) {
        // things is one string of names with blanks between them. A button may fill several rows,
        // and a thing may stand in more than one: LevelUpLootingBoxToLevel ends at either of two
        // buttons.
        struct Row {
            const char *button, *things;
        };
        static constexpr Row rows[]{
            {"_upgradeBtn", "HireStaff UnlockUpgrade"},
            {"_upgradeButton", "UnlockStall UpgradeStall UpgradeStallToLevel LevelUpStall UpgradeVault useCharmCoin"},
            {"_upgradeButton",
             "UnlockVault LevelUpCharmBoxLevel FinishStageEvent PassTierOneEventOffer PassTierTwoEventOffer"},
            {"_upgradeButton",
             "JoiningEventLevelUpStallsInEvent CompleteStageEvents LevelUpLootingBoxToLevel TopRankEvents"},
            {"_guideLevelUpButton", "LevelUpLootingBoxToLevel"},
            {"_buyOneButton", "OpenGacha OpenCostume AcquireChests"},
            {"_equipmentButton", "SalvageItem UpgradeItemToLevel"},
            {"_lootButton", "Looting UnlockFullSetLootingSkin useLootingTicket ByBurningSkins ByLootingGear"},
            {"_fightEnemyButton", "DefeatingZombies"},
            {"_fightButton",
             "KillBoss FightArena WinArena WinArenaStreak ReachedArena usePVPTicker DefeatingOtherPlayers"},
            {"_smallFeedButton", "FeedPet UpgradePetToLevel usePetBone ByLevelUpPet"},
            {"_smallDrawButton", "DrawTactical LevelUpTacticalBoxLevel useTacticalTicket ByLevelUpTactical"},
            {"_freeButton", "SpinWheel LuckyWheel useLuckyWheelSpin InviteHelper"},
            {"_goToButton", "GetStar ByLevelUpStar ByOpenBox DailyTasks FinishZombieHuntTasks CollectFamePoints"},
            {"ui-control-looting-zombie-character-item", "FeedZombie useZombieFood"},
            {"_sellButton", "SellZombie"},
            {"_purchaseButton", "BunkerClub"},
            {"_infoButtons[0]", "PurchasingSpecialOffer"},
            {"_goToButton", "ByCompleteAchievementQuest"},
            {"_clickButton", "UpgradeCharacterLevel CollectCharacter CollectCharacterFamily"},
            {"_closeBtn", "PassWorld"},  // the last stage is only looked at
            {"_claimButton", "ClaimHours LoggingDaily"},
            {"Looting", "TopRushEvent useRushEventCoin ByCompleteRushStarEvent ByCompleteRushEventCurrencyEvent"},
            {"_toggles[1]", "TopRankDaily TopRankSeasonly"},
            {"_levelUpButton", "useThread useGoldThread"},
            {"_buyButton", "BuyInZombieHuntShop useZombieSerum"},
            {"_claimStartRewardButton", "useZombieHuntTicket useZombieHuntSlowTicket"},
            {"_buyBtn", "usePetTicket AcquireArenaOffer ByPurchase GetEventCurrency AcquireRepeatOffer"},
            {"BuyGem1/_buyBtn", "buyGem"},
            {"BuySkipAds1/_buyBtn", "buySkipAds"},
            {"BuyTacticalTicket/_buyBtn", "buyTacticalTicket"},
            {"BuyShovel/_buyBtn", "buyLootingTicket SpendMoney"},
            {"BuyPetTicket/_buyBtn", "buyPetTicket"},
            {"BuyPetBones/_buyBtn", "buyPetBone"},
            {"BuyThread/_buyBtn", "buyThread"},
            {"EventCurrency1/_buyBtn", "buyEventCurrency buyEventsOfferPlayCoin"},  // the coins are right below
            {"_enterButton", "AutomateStall Renovate PlayMiniEventOfferGame GetEventCurrency UpgradeEventCard"},
            {"_enterButton",
             "SpendEventCurrency useEventCurrency JoiningEventLevelUpStallsInEvent CompleteStageEvents TopRankEvents"},
            {"_enterButton", "FinishStageEvent PassTierOneEventOffer PassTierTwoEventOffer"},
            {"_redirectButton", "AutomateStall"},
            {"_renovateButton", "Renovate"},
            {"_spinButton", "PlayMiniEventOfferGame"},
            {"_clickButton", "UpgradeEventCard SpendEventCurrency useEventCurrency"},
            {"_inprogressGameObject", "CompleteQuests"},
        };
        std::set<std::string> buttons;
        // The blanks put round both sides make only whole names match. Without them, UpgradeStall
        // would also be found inside UpgradeStallToLevel and accept the wrong button.
        for (const Row& row : rows)
            if ((std::string(" ") + row.things + " ").find(" " + thing + " ") != std::string::npos)
                buttons.insert(row.button);
        return buttons;
    }

    // Gives what the player has before him: the window on top, otherwise an open stall panel,
    // otherwise the home screen of the map he is on. It changes as windows move, so it is asked
    // anew each time instead of being kept.
    static const Object& inFront() {
        if (Get<UIManager>().IsOpenedAModal()) return Get<UIManager>().CurrentModal()->object();
        for (const Ref<StallPanel>& panel : engine::scene().findAll<StallPanel>())
            if (panel->IsShowing()) return panel->object();
        return *find(CurrentPlayer::IsInEventOffer() ? ScreenIds::HOME_EVENT_OFFER : ScreenIds::HOME);
    }

    static bool isReachable(const std::set<std::string>& buttons) {
        if (inFront().name() == ModalIds::MONEY_GUIDE) return false;  // it led nowhere
        return std::ranges::any_of(inFront().findAllBelow<engine::Clickable>(), [&](const auto& control) {
            // A plain name fits a button in any card, while a longer one such as BuyGem1/_buyBtn
            // accepts only the button in that card. Being there isn't enough: it must also be
            // enabled and have a point where a tap gets through to it.
            const std::string& name = control->object().name();
            const std::string withCard = control->object().parent()->name() + "/" + name;
            return (buttons.contains(name) || buttons.contains(withCard)) && control->canClick() &&
                   ReachablePoint(*control);
        });
    }

    /// From a guide, from one with the place open below it, and in the place itself.
    void followAll(const std::function<void()>& goBack) {
        std::vector<Way> ways = waysOfQuests();
        for (Way& way : waysOfMoney()) ways.push_back(std::move(way));
        for (const Way& way : ways) {
            SCOPED_TRACE(way.thing);
            const std::set<std::string> buttons = buttonsFor(way.thing);
            // A way has ended when the event map refuses to let the player go, when a toast has
            // come for a thing without buttons, or when one of its buttons can be reached.
            const auto hasEnded = [&] {
                const bool mustLeave = CurrentPlayer::IsInEventOffer() && lastToast == "Leave the event map first.";
                return mustLeave || (buttons.empty() ? !lastToast.empty() : isReachable(buttons));
            };
            // Called once for each way and not for each round, because the later rounds need the
            // place that the first one has opened.
            goBack();
            for (const bool isFromGuide : {true, true, false}) {
                if (isFromGuide) open(ModalIds::MONEY_GUIDE, make<MoneyGuideModalData>(MoneyType::PetFood));
                // Cleared after the guide has opened and before the way begins, because any toast
                // left over could count as the end of this way.
                lastToast.clear();
                way.go();
                // Half a second passes first, so that a way which needs a moment to move its first
                // window isn't taken for one at rest.
                for (int i = 0; i < 5; ++i) step(0.1f);
                settle();
                // Notes the failure and goes on, so one run reports each way that ends in the
                // wrong place, together with the name from the trace.
                if (!runUntil(hasEnded)) ADD_FAILURE() << "it ends in " << inFront().name();
            }
        }
    }

    void beHome() {
        WorldMessenger::Publish(UIScope{}, GameSceneChangedMessage{GameSceneType::DefaultGame, false});
        closeWindows();
    }
    void beIn(Route mode) {
        // Going home first makes each way start from the same state of that mode, whatever the one
        // before left open.
        beHome();
        finish(Route::Follow(std::move(mode)));
        settle();
    }
};

TEST_F(WaysFromEverywhere, DontLeadOnFromTheEndOfTheRoad) {
    // With the stage finished, the two hints below would send the player back to something already
    // done, so no currency's guide may show them.
    LatePlayer::FinishStage();
    for (const CurrencyGuideConfigItem& row : Get<DataConfigManager>().GetData<CurrencyGuideConfig>()->items) {
        // Closes the previous guide, so that inFront is the guide for this row.
        closeWindows();
        open(ModalIds::MONEY_GUIDE, make<MoneyGuideModalData>(row.moneyType));
        for (const auto& words : inFront().findAllBelow<engine::Text>())
            EXPECT_TRUE(words->text() != "Finish a stage and move on" && words->text() != "Level up your stalls")
                << engine::enumName(row.moneyType);
    }
}

TEST_F(WaysFromEverywhere, LeadToArenaTicketsInTheShop) {
    open(ModalIds::MONEY_GUIDE, make<MoneyGuideModalData>(MoneyType::PVPTicker));
    // The guide has several buttons of this name, and the number picks one of them.
    press("ui-modal-money-guide/_goToButton#3");
    const auto cells = find(ModalIds::SHOP)->findAllBelow<ResourceItemControl>();
    EXPECT_TRUE(std::ranges::any_of(cells, [](const auto& cell) {
        // A cell may not have been given its data yet, so that is checked before it is read.
        return cell->ControlData() && cell->ControlData()->resourceId == MoneyType::PVPTicker;
    }));
}

TEST_F(WaysFromEverywhere, LeadFromTheStages) {
    followAll([this] { beHome(); });
}

TEST_F(WaysFromEverywhere, LeadFromLooting) {
    followAll([this] { beIn(Route::Looting()); });
}

TEST_F(WaysFromEverywhere, LeadFromTheArena) {
    followAll([this] { beIn(Route::Arena()); });
}

TEST_F(WaysFromEverywhere, LeadFromTheEventMap) {
    // The map has to be entered and a stall built there first, as some quests look for one.
    enterMap();
    buildStall(1, 3);
    followAll([this] {
        // Returns to the event map instead of the home stage, so each way begins inside the event.
        // Ways to places outside may then end with the request to leave the map.
        WorldMessenger::Publish(UIScope{}, GameSceneChangedMessage{GameSceneType::EventOfferDefault, false});
        closeWindows();
    });
}

}  // namespace
}  // namespace Runtime
