// The arena as players meet it, by taps.
#include "ArenaWindows.h"
#include "app/ui/BaseModal.h"
#include "app/ui/UIManager.h"
#include "core/audio/AudioManager.h"
#include "core/tables/looting/LootingZombieConfig.h"
#include "core/time/TimeManager.h"
#include "data/documents/PlayerAuthData.h"
#include "data/documents/PlayerLootingData.h"
#include "data/operations/DataUtils.h"
#include "data/operations/QuestManager.h"
#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/services/SignIn.h"
#include "looting/combat/CharacterBattleFightingManager.h"
#include "looting/scene/LootingPVPArenaEntitiesManager.h"
#include "looting/ui/StatList.h"
#include "support/SeenOffers.h"

namespace Runtime {
namespace {

// Follows one defeat from both sides. Ben attacks Anna while she is away, then Anna comes back,
// finds the attack in her log and avenges it. Both play on this machine through the same hosted
// folder, so each sees what the other has really stored.
TEST_F(ArenaWindows, TwoPlayersFightAndTakeRevenge) {
    becomeFighter("Anna", 400, 40);
    EXPECT_EQ(dotOn("modes/arena"), 2);
    enterLobby();
    EXPECT_EQ(Get<AudioManager>().CurrentEnvironmentType(), AudioEnvironmentType::Arena);
    EXPECT_EQ(text(lobby + "_eloPointText"), "1000");
    const std::string anna = ownId();
    // Written straight to the host, so that Ben meets Anna at 1100 while he starts at 1000.
    hosted(documentOf(anna).update({{{"elo"}, 1100}, {{"mms"}, 706}}));

    changePlayers();
    becomeFighter("Ben", 1200, 400);
    enterLobby();
    EXPECT_EQ(text("podium/first/_nameText"), "Anna");
    EXPECT_EQ(text(lobby + "ui-control-pvp-arena-fight-player/_nameText"), "Anna");
    press(lobby + "_fightButton");
    // The gain is promised before the fight and has to match the result below: 1000 + 16 = 1016
    // for Ben and 1100 - 16 = 1084 for Anna.
    EXPECT_EQ(text(profile + "_eloGainControl"), "16");
    press(profile + "_openStatsPanelButton");
    for (int keys = 0; keys < 2; ++keys) pressBack(), settle();
    EXPECT_FALSE(find("ui-modal-looting-player-stats-info"));
    EXPECT_TRUE(find(profile + "_fightButton")) << "it closes what stands above the profile, not the profile";
    tap(profile + "_fightButton");
    watchFight();
    savePicture("arena-won");
    EXPECT_EQ(text(result + "_localSide/_eloPointText"), "1016 <color=dark-green>(+16)</color>");
    EXPECT_EQ(text(result + "_opponentSide/_eloPointText"), "1084 <color=dark-red>(-16)</color>");
    EXPECT_FALSE(find(result + "_lootingButton"));
    // The chest is already owned while the result is still open, and the back key neither takes it
    // away nor closes the result, whose button takeChest needs next.
    pressBack();
    const ResourceId freeChest(ResourceType::GachaBox, 109);
    EXPECT_EQ(owned(freeChest), 1) << "in case that the game ends now";
    takeChest();
    EXPECT_EQ(owned(freeChest), 0);
    // Of the three tickets the fight has used one.
    EXPECT_EQ(owned(MoneyType::PVPTicker), 2);
    EXPECT_GT(owned(MoneyType::MasterPoint), 0);

    // Anna's own folder comes back, with the local data from before the attack. Her 1084 can
    // therefore only have come from the host.
    changePlayers();
    // The skipped time is what the log later shows as 1h 30m.
    skipHours(1.5);
    wear(1001, 5000, 3000);
    enterLobby();
    EXPECT_EQ(text(lobby + "_eloPointText"), "1084");
    press("_playerAvatarItemControl/_visual");
    press("_editNameButton");
    find("_nameInputField")->get<engine::InputField>()->setText("Annabel");
    press("_submitButton");
    closeTop();
    // The podium below the profile takes up the new name without the lobby being entered again.
    EXPECT_EQ(text("podium/first/_nameText"), "Annabel");
    // One defeat waits for revenge. The dot goes out once it is avenged.
    EXPECT_EQ(dotOn("_arenaLogButton"), 1);
    look(lobby + "_arenaLogButton", "log");
    EXPECT_EQ(text("_defeatEloDecreaseText"), "-16");
    EXPECT_EQ(text("_logTimeText"), "1h 30m");
    press("_revengeButton");
    // The button is kept and clicked twice at once, as by a quick double tap. Just one fight may
    // start, which the two tickets left of three confirm below.
    const auto fight = find(profile + "_fightButton")->get<engine::Button>();
    for (int taps = 0; taps < 2; ++taps) fight->onPointerClick({});
    watchFight();
    takeChest();
    EXPECT_EQ(owned(MoneyType::PVPTicker), 2);
    EXPECT_EQ(dotOn("_arenaLogButton"), 0);

    restart();
    enterLobby();
    // The revenge was worth 10 points, 1084 + 10. After the restart the number is loaded again, so
    // it was stored and not merely shown.
    EXPECT_EQ(text(lobby + "_eloPointText"), "1094");
    EXPECT_EQ(text(lobby + "_rankText"), "#1");
    press(lobby + "_arenaLogButton");
    EXPECT_TRUE(find("_emptyLogPanel"));
    closeTop();

    // Puts a defeat by Cleo into the local data, as if the host had sent it, so that the log has
    // an entry again.
    const auto own = arena().GetMyCurrentPlayer();
    own->SeasonLogData = PVPProfiles::WriteLog({{"Cleo", false, -9, 0}});
    arena().UpdateLocalPlayerEloFromServer(*own);
    FailingCloud cloud;
    // Each document now takes 8 seconds, and the log is closed before anything can arrive. Just
    // the lobby may be left.
    cloud.secondsOfDocument = 8;
    press(lobby + "_arenaLogButton");
    closeTop();
    EXPECT_EQ(Get<UIManager>().NumberOfModals(), 1) << "nobody waits for a silent server";
}

// Walks through a whole season: tasks and milestones on the first day, the daily reward on the
// second, the season's reward after a week. After each payment the test moves the clock or
// restarts the game to see that nothing is paid twice.
TEST_F(ArenaWindows, TasksDaysAndSeasonsPayOnce) {
    becomeFighter("Anna", 400, 40);
    const std::string place = "ui-modal-pvp-arena-rewards/_currentItemControl/_rankText";
    {
        FailingCloud host;
        // The host doesn't answer at all, so the rewards open before the table is known. The place
        // has to show question marks and be filled in once the answers come.
        host.isSilent = true;
        DataUtils::TriggerGoTo(MoneyType::Gem, GoToType::TopRankDaily);
        waitFor("ui-modal-pvp-arena-rewards");
        EXPECT_EQ(text(place), "???") << "no table yet";
        host.isSilent = false;
        waitForLobby();
        waitUntil([&] { return text(place) != "???"; });
    }
    closeTop();
    addRival("Ben", 1200);
    addRival("Cleo", 900);
    // With Ben at 1200 and Cleo at 900, a rating of 1100 puts the player in second place.
    hosted(documentOf(ownId()).update({{{"elo"}, 1100}}));

    give(MoneyType::MasterPoint, 140);
    Get<QuestManager>().UpdateQuests(QuestType::FightArena, 0, 5);
    EXPECT_EQ(dotOn("_arenaMasterRewardButton"), 2);
    look(lobby + "_arenaMasterRewardButton", "tasks");
    press("ui-modal-pvp-arena-tasks/_claimButton");
    closeTop();
    press(lobby + "ui-control-pvp-arena-fame-milestone/_claimButton");
    // One tap claims each milestone reached so far. The third is still out of reach and must stay
    // open for later.
    EXPECT_TRUE(arena().IsClaimedMasterMilestone(1) && arena().IsClaimedMasterMilestone(2));
    EXPECT_FALSE(arena().IsClaimedMasterMilestone(3));
    while (Get<UIManager>().NumberOfModals() > 1) pressBack(), settle();

    // The day changes while the lobby is open, so the game has to notice it by itself and load the
    // lobby again.
    skipHours(24);
    waitUntil([] { return !arena().ShouldUpdateDaily(); });
    waitForLobby();
    EXPECT_EQ(text(lobby + "_rankText"), "#2");
    look(lobby + "_arenaSeasonRewardButton", "season-rewards");
    EXPECT_EQ(dotOn("ui-modal-pvp-arena-rewards/_toggles[1]"), 2);
    look("ui-modal-pvp-arena-rewards/_toggles[1]", "daily-rewards");
    engine::BigInt gems = owned(MoneyType::Gem);
    press("ui-sheet-pvp-arena-daily-rewards/_claimButton");
    EXPECT_GT(owned(MoneyType::Gem), gems);
    // The first round looks right after the claim, the second a day earlier, the third on the
    // claimed day again. Neither turning the clock back nor coming forward again may bring the
    // claim button back.
    for (const double hours : {0, -24, 24}) {  // the clock had been ahead
        skipHours(hours);
        run(1.5f);
        waitForLobby();
        EXPECT_FALSE(find("ui-sheet-pvp-arena-daily-rewards/_claimButton")) << "after " << hours << " hours";
    }

    // The rating changes on the host after the lobby was last loaded. The final standings must
    // show these 1090 and not the 1100 known locally.
    hosted(documentOf(ownId()).update({{{"elo"}, 1090}}));  // attacked in the last minute
    // One day of the season has already passed, so six more complete its seven.
    restart(engine::TimeSpan::fromDays(6));
    enterLobby();
    const std::string standings = "ui-modal-pvp-arena-finished-season-rank-info";
    waitFor(standings);
    savePicture("arena-season-over");
    EXPECT_EQ(text(standings + "/_yourRankItemControl/_eloPointText"), "1090");
    // The rows count from 0, so this is the second place, and it has to agree with the player's
    // own row.
    EXPECT_EQ(text(standings + "/_topRanks[1]/_eloPointText"), "1090");
    press(standings + "/_yourRankItemControl/_infoButton");
    EXPECT_EQ(text("ui-modal-pvp-arena-fight-player-info/_nameText"), "Anna");
    closeTop();
    // A new day must neither close the standings nor open them a second time over themselves. That
    // is why exactly two windows are expected, the lobby and the standings.
    skipHours(24);  // the lobby loads again below it
    waitUntil([] { return !arena().ShouldUpdateDaily(); });
    waitForLobby();
    EXPECT_EQ(Get<UIManager>().NumberOfModals(), 2);
    gems = owned(MoneyType::Gem);
    press(standings + "/_nextButton");
    waitFor("ui-modal-pvp-arena-finished-season-rewards");
    savePicture("arena-season-reward");
    press("ui-modal-pvp-arena-finished-season-rewards/_claimButton");
    EXPECT_GT(owned(MoneyType::Gem), gems);
    // Remembered after the payment, so that entering again after a restart can be shown to pay
    // nothing more.
    gems = owned(MoneyType::Gem);

    restart();
    enterLobby();
    run(0.5f);
    EXPECT_FALSE(find(standings));
    EXPECT_EQ(owned(MoneyType::Gem), gems);
    EXPECT_EQ(text(lobby + "_arenaNameText"), "2.Scrap Pit");
    EXPECT_EQ(arena().BellId(), 1);
    // The bell raises the arena's power above that of the gear alone, so the two texts differ.
    EXPECT_NE(text(lobby + "_combatPowerText"), StatList::WholeText(looting().GetCombatPower())) << "the bell counts";
    EXPECT_EQ(dotOn("_arenaScenaryButton"), 2);
    look(lobby + "_arenaScenaryButton", "arenas");
    look("ui-modal-pvp-arena-scenary-info/_infoButton", "rules");
    // These texts state the same borders as the rules do: in arena 4 place 20 moves up and 71
    // drops.
    EXPECT_EQ(text("rank-4/rule"), "The best 20 move up. Place 71 and all below drop.");
    EXPECT_EQ(text("rank-6/rule"), "The top arena. All below place 125 drop.");
    closeTop();
    closeTop();
    EXPECT_EQ(dotOn("_arenaScenaryButton"), 0);

    restart(engine::TimeSpan::fromDays(1));
    markOffersAsSeen();
    closeWindows();
    // Three rivals at 5000 push the player to fourth place or lower, where the number is written
    // out and can be compared with the lobby's.
    for (const char* better : {"Dora", "Eve", "Finn"}) addRival(better, 5000);  // the first three wear no number
    DataUtils::TriggerGoTo(MoneyType::Gem, GoToType::TopRankDaily);
    waitFor("ui-modal-pvp-arena-rewards");
    waitForLobby();
    waitFor(place);
    EXPECT_EQ("#" + text(place), text(lobby + "_rankText"));
    closeTop();

    // The link opens the window of tasks while the lobby is still loading the new day below it.
    // This loading closes windows with yesterday's content and has to spare one that was just
    // opened.
    DataUtils::TriggerGoTo(MoneyType::PVPTicker, GoToType::CollectFamePoints);
    const std::string tasks = "ui-modal-pvp-arena-master-rewards-info";
    waitFor(tasks);
    waitForLobby();
    run(1.5f);
    EXPECT_TRUE(find(tasks)) << "a new day closes only yesterday's";
}

// The task can be claimed twice a day. The game restarts after each claim, so the count has to be
// saved and not merely kept in memory.
TEST_F(ArenaWindows, ATaskThatPaysTwiceADayLeadsToBoostsOfTheStalls) {
    becomeFighter("Anna", 400, 40);
    give(MoneyType::MasterPoint, 570);
    const std::string tasks = "ui-modal-pvp-arena-tasks/";
    for (const char* completed : {"Completed: 0/2", "Completed: 1/2"}) {
        enterLobby();
        press(lobby + "_arenaMasterRewardButton");
        // The 60 finds are added while the window of tasks is open, so its claim button has to
        // become usable without the window being opened again.
        Get<QuestManager>().UpdateQuests(QuestType::Looting, 0, 60);
        EXPECT_EQ(text(tasks + "_currentCompletedText"), completed);
        press(tasks + "_claimButton");
        restart();
    }
    enterLobby();
    press(lobby + "_arenaMasterRewardButton");
    // After the second claim the counter disappears until the next day.
    EXPECT_FALSE(find(tasks + "_currentCompletedText")) << "done for today";
    closeTop();

    press(lobby + "ui-control-pvp-arena-fame-milestone/_claimButton");
    restart();
    // The claimed boost triples the profit and lasts no longer than an hour. After the skipped
    // hour the same window shows x1.
    for (const char* profit : {"x3", "x1"}) {
        closeWindows();
        open(ModalIds::BOOST_INFO);
        EXPECT_EQ(text("_totalValueText"), profit);
        skipHours(1);
    }
}

// The daily reward isn't paid at the change of seasons, since the season's own reward is due then.
// The next one comes a day later.
TEST_F(ArenaWindows, TheLastDayOfASeasonPaysNoDailyReward) {
    becomeFighter("Anna", 400, 40);
    // Half an hour of the season is left. With the first day of the next season that makes 24.5
    // hours, which the window shows as 1d 0h.
    skip(engine::TimeSpan::fromSeconds(arena().GetRemainTimeToResetSeason() - 1800));
    enterLobby();
    press(lobby + "_arenaSeasonRewardButton");
    press("ui-modal-pvp-arena-rewards/_toggles[1]");
    EXPECT_NE(text("ui-sheet-pvp-arena-daily-rewards/_remainTimeText").find("1d 0h"), std::string::npos);
}

// Looks at rich profiles from the ranking and then fights one of them, with a zombie whose effect
// lasts for several turns. The player is weak in attack, so the fight is lost and lasts long
// enough to watch the counter.
TEST_F(ArenaWindows, ProfilesAndAFightWithZombies) {
    unlock(UnlockFeatureType::SpeedUp);
    becomeFighter("Anna", 4000, 100);
    enterLobby();
    // One that strikes once comes first, so that the next one's slot and position differ.
    const auto zombies = Get<DataConfigManager>().GetData<LootingZombieConfig>()->GetAllZombieConfigItems();
    // Both zombies are picked by what they do and not by id, so the test survives changes in the
    // table. The table must hold one of each kind, as the results are used without a check.
    const auto& once = *std::ranges::find_if(zombies, &LootingZombieConfigItem::IsOneShot);
    // At least two turns are needed to see the counter go down to x1 before it disappears.
    const auto& lasting = *std::ranges::find_if(
        zombies, [](const auto& zombie) { return !zombie.IsOneShot() && zombie.skillIncreaseAttack.turnNumber >= 2; });
    const std::string loadout = R"("pet": {"id": 3, "level": 4, "rarity": 2, "stars": 1}, "bell_id": 2, "level": 12,
        "flag": {"id": 2, "level": 1, "rarity": 1, "stars": 1}, "avatar_id": 5, "stage": 2005,
        "tactical_equipments": [{"id": 2, "slot": 1, "level": 3, "is_equipped": true}],
        "costumes": [{"id": 1003, "level": 22, "rarity": 3, "stars": 1}],
        "equipments": [{"id": 1013, "hp": 9000, "atk": 400, "level": 9, "rarity": 3, "stars": 1}, {"id": 3013, "level": 8, "rarity": 2, "stars": 1},
                       {"id": 4013, "level": 9}],
        "zombie_pet_data": [{"id": )" +
                                std::to_string(once.id) + R"(, "level": 1}, {"slot_id": 1, "level": 1, "id": )" +
                                std::to_string(lasting.id) + "}]";
    // With 1120 against Cleo's 1130 this rival is second on the podium. As the closest above the
    // player's 1000 it is also the first opponent, the one fought below.
    addRival("Grave Digger of the North", 1120, R"({"mms": 706, )" + loadout + "}");
    addRival("Cleo", 1130,
             R"({"avatar_id": 8, "pet": {"id": 6, "level": 1, "rarity": 1, "stars": 1}, "bell_id": 1, "mms": 900})");
    // A refresh costs 10 gems. Two quick clicks may charge it once, which leaves 19, and 9 gems
    // later are one too few.
    setOwned(MoneyType::Gem, 29);
    give(MoneyType::MasterPoint, 210);
    for (int taps = 0; taps < 2; ++taps) find("_rerollButton")->get<engine::Button>()->onPointerClick({});
    waitForLobby();
    EXPECT_EQ(owned(MoneyType::Gem), 19) << "paid once";
    setOwned(MoneyType::Gem, 9);
    press(lobby + "_rerollButton");
    EXPECT_EQ(Get<UIManager>().NumberOfModals(), 2) << "led to more gems";
    closeTop();
    run(1);
    fit.savePictures("arena-lobby");
    look(lobby + "_arenaLeaderboardButton", "ranking");
    closeTop();

    press("podium/second/_clickButton");
    // The name is cut after 24 characters, so the last letter is missing.
    EXPECT_EQ(text(profile + "_nameText"), "Grave Digger of the Nort");
    EXPECT_EQ(text(profile + "_rankText"), "#2");
    // A profile opened from the podium is for looking. The fight starts from the opponents' cards.
    EXPECT_FALSE(find(profile + "_fightButton"));
    press(profile + "_petControl/_clickButton");
    EXPECT_TRUE(find(ModalIds::SIMPLE_BATTLE_ITEM));
    BaseModal<>::Close();
    settle();
    look(profile + "_toggles[1]", "chef");
    EXPECT_EQ(text(profile + "_stageText"), "2-5");
    EXPECT_NE(text(profile + "_totalProfitText"), "+0%");
    // One costume is worn, so its own profit and the total have to be the same.
    EXPECT_EQ(text("ui-control-equipment-show-profit/_profitText"), text(profile + "_totalProfitText"));
    press("ui-control-equipment-show-profit");
    EXPECT_EQ(text("ui-modal-equipment-info/_levelLimitText"), "Lv.22/35") << "of the quality that it has reached";
    BaseModal<>::Close();
    settle();
    closeTop();

    look(lobby + "_fightButton", "profile");
    player().PlayerData->Looting()->LootingEnemyIdNumber = 5;  // from here on weapons are for sale
    // The player's document can't be read once the fight begins. The fight goes on all the same,
    // but unrated, so the result shows 1000 with -0 and a message explains it.
    FailingCloud cloud;
    cloud.fail(Request::Get);
    tap(profile + "_fightButton");
    const std::string counter = battle + "_opponentSide/_textTurn";
    waitFor(counter);
    // The counter starts with the zombie's full number of turns. It appears at all because the
    // slot is taken from slot_id and not from the position in the list.
    EXPECT_EQ(text(counter), "x" + std::to_string(lasting.skillIncreaseAttack.turnNumber));
    waitUntil([&] { return text(counter) == "x1"; });
    savePicture("arena-battle");
    // The text holds the present health before the slash and the full health after it. They must
    // differ once the fight has gone on for some turns.
    const std::string health = text(battle + "_localSide/_healthText");
    EXPECT_NE(health.substr(0, health.find('/')), health.substr(health.find('/') + 1));
    // Speeding up has to be unlocked first, which happened at the start of the test.
    press(battle + "_speedUpButton");
    EXPECT_EQ(text(battle + "_speedUpButton"), "x2");
    waitUntil([&] { return !find(counter); });
    EXPECT_FALSE(find(result + "_nextButton")) << "the slot goes when its effect ends, not with the fight";
    watchFight();
    savePicture("arena-lost");
    EXPECT_EQ(text(result + "_localSide/_eloPointText"), "1000 <color=dark-red>(-0)</color>");
    EXPECT_NE(lastToast.find("won't change your rating"), std::string::npos);
    cloud.mend();
    // The result offers a weapon. Going on without buying declines it, and the lobby must not open
    // the offer once more.
    EXPECT_TRUE(find(result + "_shopArenaItemControl/_buyBtn"));
    press(result + "_nextButton");
    waitForLobby();
    EXPECT_EQ(Get<UIManager>().NumberOfModals(), 1) << "the weapon that was declined isn't offered again";
}

// The players shown in the ranking must not change from visit to visit, and the place shown in the
// lobby has to be the one that counts when the season ends.
TEST_F(ArenaWindows, WhoStandsInTheRankingStaysAndCountsAtTheEnd) {
    becomeFighter("Anna", 400, 40);
    enterLobby();
    hosted(documentOf(ownId()).update({{{"elo"}, 1030}}));  // some fights were won
    restart();
    enterLobby();
    // Collects name and rating of everyone but the player by id. The map keeps the ids sorted,
    // which the comparison of both rankings relies on.
    const auto ranking = [] {
        std::map<std::string, std::pair<std::string, int>> others;
        for (const auto& player : arena().GetPlayerCurrentRank(arena().GetMyCurrentPlayer()).players)
            if (player->PlayerId != ownId()) others[player->PlayerId] = {player->PlayerName, player->Elo};
        return others;
    };
    const auto before = ranking();
    const std::string place = text(lobby + "_rankText");
    EXPECT_EQ(before.size(), 15u);
    // Exactly enough for the three refreshes at 10 gems each.
    setOwned(MoneyType::Gem, 30);
    for (int refreshes = 0; refreshes < 3; ++refreshes) {
        press(lobby + "_rerollButton");
        waitForLobby();
    }
    const auto after = ranking();
    EXPECT_EQ(after.size(), 25u) << "new opponents join, and come again";
    // Whole entries are compared, so it isn't enough that the 15 are still there: their names and
    // ratings must be the same too.
    EXPECT_TRUE(std::ranges::includes(after, before));

    EXPECT_EQ(text(lobby + "_rankText"), place) << "nobody pays for a worse place";
    // First place would hide a mistake, since somebody who leads easily keeps the place. The check
    // makes sure that the comparison at the end means something.
    EXPECT_NE(place, "#1");
    restart(engine::TimeSpan::fromDays(7));
    enterLobby();
    waitFor(ModalIds::PVP_ARENA_FINISHED_SEASON_RANK_INFO);
    EXPECT_EQ("#" + std::to_string(arena().PreviousSeasonRankOrder()), place);
}

// A sign-in that answers after 12 seconds, longer than the arena is willing to wait. A test can
// set the user meanwhile, and the late answer then names that one instead of making a new
// anonymous user.
struct SlowSignIn : engine::SignIn {
    engine::Task<User> signInAnonymously() override {
        co_await engine::delay(12);
        if (!user) user = User{"abcdefghij0123456789", true};
        co_return *user;
    }
    std::optional<User> currentUser() const override { return user; }
    std::optional<User> user;
};

// Leaving must not wait for the sign-in. Both ways out are tried while it is still pending, and
// the home screen has to react right afterwards.
TEST_F(ArenaWindows, WhoLeavesWhileAServerIsSilentIsFreeAtOnce) {
    unlock(UnlockFeatureType::Arena);
    SlowSignIn signIn;
    const engine::Provided<engine::SignIn> provided(signIn);
    for (const bool byKey : {true, false}) {
        SCOPED_TRACE(byKey ? "by the back key" : "by the bar's way back");
        tapArena();
        run(2);
        EXPECT_TRUE(find("_loadingProgressBarSlider"));
        byKey ? pressBack() : tap("ui-screen-home/modes/arena/_closeBtn");
        run(0.5f);
        // Half a second after leaving, long before the 12 seconds are over, the lobby has to be
        // gone.
        EXPECT_FALSE(find(ModalIds::PVP_ARENA_GAME));
        press("_menuBtn");
        EXPECT_TRUE(Get<UIManager>().IsOpenedAModal());
    }
    signIn.user = engine::SignIn::User{"account", false};  // whose player is still being loaded
    // Both visits were left, but their requests go on in the background and each of them still
    // ends with a timeout.
    for (int visit = 0; visit < 2; ++visit) expectTrouble("timed out");
    // Gives the abandoned sign-ins time to finish. The late answer must not make this account the
    // current player.
    run(12);
    EXPECT_NE(ownId(), "account");
}

// Goes through three obstacles in turn: a sign-in that is too slow, a query that is refused, and a
// player without tickets. Each must leave the windows usable.
TEST_F(ArenaWindows, FailuresGiveAMessageAndNeverFreeze) {
    SlowSignIn signIn;
    unlock(UnlockFeatureType::Arena);
    expectTrouble("timed out");
    expectTrouble("refused on purpose");
    const engine::Provided<engine::SignIn> provided(signIn);
    tapArena();
    waitUntil([] { return bool(find(ModalIds::CONFIRM_ACTION_CUSTOM)); });
    EXPECT_FALSE(find("_retryLoadingButton"));
    // By now the 12 seconds of the sign-in are over. Its answer came after the message but is
    // still taken, because no other user had been named.
    run(3);
    EXPECT_EQ(ownId(), "abcdefghij0123456789") << "a late sign-in still names the player";
    for (int windows = 0; windows < 2; ++windows) pressBack(), settle();

    FailingCloud cloud;
    cloud.fail(Request::Find);
    tapArena();
    waitUntil([] { return bool(find(ModalIds::CONFIRM_ACTION)); });
    settle();
    pressBack();
    // The host works again before the retry, so the button alone has to bring the lobby back
    // without leaving the arena.
    cloud.mend();
    run(2);
    savePicture("arena-failed");
    press("_retryLoadingButton");
    waitForLobby();
    // The first visit succeeds with seven rivals for the first fights, although the attempts
    // before it had failed.
    EXPECT_TRUE(arena().PlayersForTut().size() == 7 && find(lobby + "_fightButton"));
    // Starts with the names of all bots and then adds those of the first rivals. An insertion
    // fails when a name is already taken, so nobody may appear twice.
    std::set<std::string> names;
    for (const auto& bot : arena().GetAllBots()) names.insert(bot->PlayerName);
    for (const auto& bot : arena().PlayersForTut())
        EXPECT_TRUE(names.insert(bot->PlayerName).second) << "stands on the podium as well";
    // Without a ticket the fight button must not lead to the opponent's profile.
    setOwned(MoneyType::PVPTicker, 0);
    press(lobby + "_fightButton");
    EXPECT_FALSE(find(ModalIds::PVP_ARENA_FIGHT_PLAYER_INFO));
}

// The remote settings hold a single season of four and a half hours, so the arena is seen before,
// during and after it while its window stays open.
TEST_F(ArenaWindows, ItOpensAndClosesWithItsSeason) {
    unlock(UnlockFeatureType::Arena);
    restartWithRemote(
        R"({"pvp_season": {"seasons": [{"id": 1, "start_time": "2026-06-05T15:30:00Z", "end_time": "2026-06-05T20:00:00Z"}]}})");
    tapArena();
    waitFor(ModalIds::CONFIRM_ACTION);
    pressBack();
    run(2.5f);
    EXPECT_EQ(text("_loadingTitleText"), "The next season starts in 2d 3h.");
    EXPECT_FALSE(find("_retryLoadingButton") || find(ModalIds::CONFIRM_ACTION));
    // 2d 3h are 51 hours, so 52 lie past the start, and the open window has to become the lobby by
    // itself.
    skipHours(52);
    waitForLobby();
    // Four more hours go past the end. No other season is listed, so there is no start to count
    // down to.
    skipHours(4);
    waitFor("_loadingTitleText");
    EXPECT_EQ(text("_loadingTitleText"), "Coming soon!");
}

// Seasons have to change without a restart, and the host's time decides when the device's clock is
// wrong.
TEST_F(ArenaWindows, SeasonsGoOnInAGameThatNeverStopsAndByTheHostsTime) {
    becomeFighter("Ann", 1000, 100);
    skipHours(24 * 40);
    enterLobby();
    const std::string power = text(lobby + "_combatPowerText");
    // A fifth piece is put on while the lobby is open, and the power shown there has to follow.
    wear(5001, 500, 100);
    run(1);
    EXPECT_NE(text(lobby + "_combatPowerText"), power) << "gear that came while the lobby was open";
    const int64_t season = arena().SeasonId();
    // The host is 40 days ahead. With seasons of 7 days at least 5 whole ones fit in, so the
    // number has to grow by 5 or more.
    Get<TimeManager>().ServerTimeDeltaInSeconds = 40 * 86400;  // the device's clock is slow
    enterLobby();
    EXPECT_GE(arena().SeasonId(), season + 5);
}

// The season ends while another window covers the lobby. The standings must not jump in between,
// but the covering window already shows the new arena.
TEST_F(ArenaWindows, ASeasonsResultWaitsUntilThePlayerIsBackInTheLobby) {
    becomeFighter("Anna", 400, 40);
    enterLobby();
    press(lobby + "_arenaScenaryButton");
    // The items count from 0: the player is in the first arena here and in the second after the
    // season.
    EXPECT_TRUE(find("_itemControls[0]/_youAreHere"));
    skipHours(24 * 7);
    run(5);
    EXPECT_FALSE(find(ModalIds::PVP_ARENA_FINISHED_SEASON_RANK_INFO));
    EXPECT_TRUE(find("_itemControls[1]/_youAreHere")) << "who was first moves up";
    pressBack();
    waitFor(ModalIds::PVP_ARENA_FINISHED_SEASON_RANK_INFO);
}

// With the device's clock a week ahead the season only seems to be over. Once the clock is right
// again, the same season has to go on, and its result comes at the real end.
TEST_F(ArenaWindows, ASeasonThatOnlyAWrongClockEndedIsNotPaidYet) {
    becomeFighter("Anna", 400, 40);
    enterLobby();
    const int64_t season = arena().SeasonId();
    closeWindows();
    skipHours(24 * 7);
    {
        FailingCloud cloud;
        // The write is refused, so the new season's document isn't stored and the game stays
        // between two seasons. This is the state from which it has to find its way back.
        cloud.fail(Request::Set);
        expectTrouble("refused on purpose");
        tapArena();
        waitUntil([] { return bool(find(ModalIds::CONFIRM_ACTION)); });
    }
    EXPECT_TRUE(arena().IsBetweenSeasons());
    closeWindows();
    // Back at the right time, the arena has to return to the old season and must not show its
    // standings.
    skipHours(-24 * 7);
    enterLobby();
    run(1);
    EXPECT_EQ(arena().SeasonId(), season);
    EXPECT_FALSE(find(ModalIds::PVP_ARENA_FINISHED_SEASON_RANK_INFO));
    // Now the week really passes, and the standings that were held back have to appear.
    restart(engine::TimeSpan::fromDays(7));
    enterLobby();
    waitFor(ModalIds::PVP_ARENA_FINISHED_SEASON_RANK_INFO);
}

}  // namespace
}  // namespace Runtime
