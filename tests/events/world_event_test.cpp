/*
 * Plays a timed event world from its gate to its end, through windows, bus messages and the
 * operations behind them. Each test starts at stage 4 of world 1, then a debug command starts the
 * event and travel() carries the player between the main stage and the event world. One player
 * owns both worlds, so tests note main values such as Gold before acting in the event and compare
 * them afterwards. Skipping hours lets the event run out, after which starting it again begins a
 * new season.
 */
#include "core/bus/WorldMessenger.h"
#include "core/ids/WindowIds.h"
#include "core/l10n/LocalizationManager.h"
#include "core/messages/GameplayMessages.h"
#include "core/messages/Scopes.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/PlayerGeneralOperation.h"
#include "data/operations/QuestManager.h"
#include "data/operations/events/PlayerWorldEventOperation.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "devtools/cheats/DebugGroups.h"
#include "gameplay/stage/GameplayManager.h"
#include "shop/ShopTest.h"
#include "ui/upgrades/UpgradesModal.h"

namespace Runtime {
namespace {

class WorldEvent : public ShopTest {
protected:
    WorldEvent() { goToStage(1, 4); }
    static GameplayManager& game() { return Get<GameplayManager>(); }
    // Holds nothing until an event has been started, so dereference it only after openGate() or
    // StartWorldEvent.
    static PlayerWorldEventOperation& event() { return *game().WorldEventOperation; }
    // Tests call this again while the event runs, to get back to the gate from whichever window
    // they opened last. Windows are closed first so that none lies over the gate.
    void openGate() {
        closeWindows();
        finish(DebugWorldEvent::StartWorldEvent(60));
        settle();
    }
    void travel(const std::string& button, bool toEvent) {
        tap(button);
        arrive(toEvent);
    }
    // The world flag alone is not enough: the transition must be gone too, or the next press would
    // meet its screen. A window that announces a new stage is then started, because it would cover
    // the map.
    void arrive(bool inEvent) {
        runUntil([&] { return game().IsInEventWorld() == inEvent && !find(ActivityIds::TRANSITION_TO_EVENT); });
        run(0.2f);
        settle();
        if (find(ModalIds::NEW_STAGE)) press("_startButton");
    }
    // Quest targets are 1000 plus the stall, so stall 1 is target 1001. The unlock is counted as
    // one more, while setValue makes the level the new value instead of adding it.
    static void reach(int stallId, int level) {
        Get<QuestManager>().UpdateQuests(QuestType::UnlockStall, 1000 + stallId, 1);
        Get<QuestManager>().UpdateQuests(QuestType::UpgradeStallToLevel, 1000 + stallId, level, {.setValue = true});
    }
    void look(const std::string& button, const std::string& window, const std::string& picture) {
        press(button);
        run(0.7f);
        EXPECT_TRUE(find(window));
        savePicture("world-event-" + picture);
    }
};

TEST_F(WorldEvent, HasItsOwnMapAndLeavesTheMainStageUntouched) {
    EXPECT_FALSE(game().WorldEventOperation);
    raiseStall(1, 5);
    openGate();
    travel("_enterButton", true);
    const engine::BigInt gold = owned(MoneyType::Gold);
    // The same id is refused in AWorldThatNoEventHoldsIsRefused, where no event has been started.
    EXPECT_EQ(game().CurrentWorldId(), 1000000006);
    EXPECT_EQ(owned(MoneyType::GoldWorldEvent), 50);
    EXPECT_FALSE(find(ModalIds::NEW_STAGE_RECEIVE_REWARDS));
    raiseStall(1, 9);
    game().CompleteUpgrade(2);
    // Emptying the purse proves that whatever appears next was earned by the event's stall, not
    // left over from the starting 50.
    setOwned(MoneyType::GoldWorldEvent, 0);
    closeWindows();
    runUntil([] { return owned(MoneyType::GoldWorldEvent) > 0; }, 40);
    savePicture("world-event-map");
    EXPECT_EQ(event().PlayerStallLevel(), 9);
    EXPECT_EQ(owned(MoneyType::Gold), gold);

    openGate();
    look("_rankingButton", ModalIds::WORLD_EVENT_LEADERBOARD, "ranking");
    EXPECT_TRUE(event().Ranking().front().IsPlayer);
    look("_rewardButton", ModalIds::WORLD_EVENT_LEADERBOARD_REWARDS, "rank-rewards");
    openGate();
    travel("_exitButton", false);
    // A restart makes the checks below read the saved state. Stall 1 must be back at 5, not at the
    // 9 it reached in the event, and upgrade 2 must count as completed only there.
    restart();
    EXPECT_FALSE(game().WorldEventOperation);
    EXPECT_EQ(game().CurrentStageId(), 4);
    EXPECT_EQ(game().TryGetStallData(1)->Level, 5);
    EXPECT_FALSE(game().IsCompletedUpgrade(2));
}

TEST_F(WorldEvent, TheShopSellsTheGoldOfItsStalls) {
    openGate();
    travel("_enterButton", true);
    const engine::BigInt gold = owned(MoneyType::Gold);
    setOwned(MoneyType::Gem, 100);
    EXPECT_EQ(text("_moneyDisplayerContainer/gold"), "50");
    open(ModalIds::UPGRADES, engine::make<UpgradesModalData>());
    EXPECT_EQ(text("ui-modal-upgrades/money"), "50");
    savePicture("world-event-upgrades");
    openShop(ShopOpenType::BuyGold);
    EXPECT_EQ(text("ui-modal-shop/balances/money"), "50");
    savePicture("world-event-shop");
    // The purchase has to land in the purse of the current world: the event's gold grows from 50
    // to at least 18000, while the main gold noted above stays as it was.
    press(card("BuyGoldByGem") + "/_buyBtn");
    EXPECT_GE(owned(MoneyType::GoldWorldEvent), 18000);
    EXPECT_EQ(owned(MoneyType::Gold), gold);
}

TEST_F(WorldEvent, AWorldThatNoEventHoldsIsRefused) {
    for (const int worldId : {1000000000, 1000000006}) {
        // The expected complaint is registered before the message is published, once for each
        // refused world.
        expectTrouble("no running event has the world");
        WorldMessenger::Publish(GameplayScope{}, ChangeStageMessage{1, worldId, 1, false, true});
        run(0.2f);
        EXPECT_EQ(player().PlayerWorldOperation->CurrentWorldId(), 1);
        EXPECT_FALSE(find(ActivityIds::TRANSITION_TO_EVENT));
    }
}

TEST_F(WorldEvent, QuestsPayBothTracksOnceAndTheirBadgesOpenTheNextMode) {
    openGate();
    event().SetMode(EventMode::Normal);
    // Unlocking stall 1 and bringing it to level 20 completes two of the six missions.
    reach(1, 20);
    openGate();
    run(0.6f);
    savePicture("world-event-gate");
    EXPECT_EQ(text("_missionCompleteText"), "Missions 2/6");
    const engine::BigInt tickets = owned(MoneyType::LootingTicket);
    press("_claimButton");
    EXPECT_EQ(owned(MoneyType::LootingTicket), tickets + 10);
    EXPECT_EQ(player().PlayerGeneralOperation->GetBadge(EventId::Plinko, EventMode::Normal), EventBadge::Bronze);
    openGate();
    EXPECT_FALSE(find("_claimButton"));
    buyInStore("_premiumButton");
    openGate();
    EXPECT_FALSE(find("_premiumButton"));
    press("_claimButton");
    // The free track paid 10 tickets before the purchase. Premium then adds 30 for the same two
    // missions, 40 in all, and a further claim must find nothing.
    EXPECT_EQ(owned(MoneyType::LootingTicket), tickets + 40);
    EXPECT_TRUE(event().ClaimReachedQuests().rewards.empty());

    event().SetMode(EventMode::None);
    // With the Gold badge of Normal, the enter button leads to a choice of modes instead of
    // straight to the map. Entry 1 of that choice is Hard.
    player().PlayerGeneralOperation->TrySetBadge(EventId::Plinko, EventMode::Normal, EventBadge::Gold);
    openGate();
    look("_badgeButton", ModalIds::WORLD_EVENT_BADGES, "badges");
    openGate();
    look("_enterButton", ModalIds::WORLD_EVENT_MODE_DISPLAY, "modes");
    look("_enterButtons[1]/_rewardInfoButton", ModalIds::WORLD_EVENT_REWARDS, "rewards");
    press(std::string(ModalIds::WORLD_EVENT_REWARDS) + "/_closeBtn");
    travel("_enterButtons[1]/_clickButton", true);
    EXPECT_EQ(event().CurrentEventMode(), EventMode::Hard);

    closeWindows();
    open(ModalIds::GetWorldEventOffer(EventId::Plinko));
    savePicture("world-event-offer");
    buyInStore("_buyBtn");
    EXPECT_TRUE(event().IsBoughtIAPPackage(IAPProductId::PlinkoBundle2));
}

TEST_F(WorldEvent, WhoChoosesAModeAfterItsEndIsToldSo) {
    openGate();
    player().PlayerGeneralOperation->TrySetBadge(EventId::Plinko, EventMode::Normal, EventBadge::Gold);
    press("_enterButton");
    // The choice of modes stays open while the event runs out, so the press that follows comes too
    // late.
    skipHours(2);
    press("_enterButtons[1]/_clickButton");
    EXPECT_EQ(lastToast, LocalizationManager::GetLocalize("world_event_is_over"));
}

TEST_F(WorldEvent, NoWayLeadsThereOrBackWhileAnotherModeHidesTheStalls) {
    const auto loot = [&] {
        closeWindows();
        press("modes/looting/_entryBtn");
        waitFor("_lootButton");
    };
    loot();
    // Starts the event directly because openGate() would close the looting window, and the journey
    // has to begin from there.
    finish(DebugWorldEvent::StartWorldEvent(60));
    settle();
    travel("_enterButton", true);
    EXPECT_TRUE(game().StageContainer());
    loot();
    // The event ends while looting is open. The player must stay in the event world until that
    // window is closed, and only then be taken home with a stage to show.
    skipHours(2);
    run(2);
    EXPECT_TRUE(find("_lootButton") && game().IsInEventWorld()) << "its end waits";
    press("modes/looting/_closeBtn");
    arrive(false);
    EXPECT_TRUE(game().StageContainer());
}

TEST_F(WorldEvent, ItsEndTakesThePlayerHomeAndWhatItOwesIsPaidOnce) {
    openGate();
    travel("_enterButton", true);
    for (const int stall : {1, 2, 3}) raiseStall(stall, 30);
    EXPECT_GE(event().PlayerTimeToFinishedEvent(), 0);
    // Two missions are completed and deliberately left unclaimed, so that the event ends owing
    // their rewards as well as the one for the rank.
    reach(1, 20);
    skipHours(2);
    press("ui-modal-seven-days-rewards/_closeButton");  // the journey waits for who looks at gifts
    arrive(false);

    openGate();  // the next season
    EXPECT_EQ(event().CurrentEventMode(), EventMode::None);
    EXPECT_EQ(text("_missionCompleteText"), "Missions 0/6");
    const engine::BigInt gems = owned(MoneyType::Gem);
    // These calls claim as well as report, so the order counts: the first pair pays, and the
    // second pair must come back empty. The 105 gems below are the sum of both payments.
    EXPECT_EQ(event().ClaimRewardsRank().second, 1);
    EXPECT_EQ(event().ClaimRewardsNotClaimed().size(), 2u);
    EXPECT_TRUE(event().ClaimRewardsRank().first.empty() && event().ClaimRewardsNotClaimed().empty());
    EXPECT_EQ(owned(MoneyType::Gem), gems + 105);
}

}  // namespace
}  // namespace Runtime
