// Whatever happens to the files on the device, the player gets progress back or is told why not.
#include <csignal>
#include <fstream>
#include <set>

#include "app/ui/UIManager.h"
#include "data/cloud/AuthenticationManager.h"
#include "data/documents/PlayerAuthData.h"
#include "data/documents/PlayerData.h"
#include "data/documents/PlayerResourceInventoryData.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/PlayerSettingsOperation.h"
#include "data/save/SaveRecovery.h"
#include "engine/app/RunApplication.h"
#include "engine/graphics/Text.h"
#include "engine/services/Store.h"
#include "engine/store/FolderLock.h"
#include "gameplay/stage/GameplayManager.h"
#include "support/FullDisk.h"
#include "support/GameTest.h"
#include "support/SavedGame.h"
#include "tutorial/TutorialManager.h"
#include "ui/common/Words.h"
#include "ui/save/AccountActions.h"

namespace Runtime {
namespace {

namespace fs = std::filesystem;

// Works on the store as a plain database, past the game's own code, so it is used while the game
// is closed. The "select 1" fills the place of a setup statement and changes nothing.
void editStore(const fs::path& data, const char* statement) {
    engine::Database(data / "preferences.db", "select 1").run(statement);
}

// Overwrites bytes 4096 to 8191, the second page at SQLite's usual page size, and leaves the
// header on the first page whole. Opening with both in and out matters: out alone would empty the
// file.
void scrambleSecondPage(const fs::path& file) {
    std::fstream(file, std::ios::in | std::ios::out).seekp(4096) << std::string(4096, '\x5a');
}

// The first 40 characters are kept, so the JSON breaks off in the middle and can't be parsed.
constexpr const char* CUT_WORLD = "update texts set value = substr(value, 1, 40) where key = 'player_world'";
// The JSON stays sound and can be read; only the stage in it doesn't exist. This shows up when the
// stage is built, as "1-99", and not when the document is parsed.
constexpr const char* STAGE_99 = R"(update texts set value = json_set(value, '$."0"', 99) where key = 'player_world')";

// The save is installed but the game isn't started yet, so a test can damage the files first.
// Troubles have to be announced with expectTrouble() before the start that logs them.
struct RecoveryTest : GameTest {
    RecoveryTest() { installSave("stage-4", dataFolder()); }

    static PlayerData& player() { return *Get<SaveLoadManager>().PlayerData; }
    static engine::BigInt gems() { return player().Resource()->GetResource(MoneyType::Gem); }
    static int stage() { return Get<GameplayManager>().CurrentStageId(); }
    fs::path file(const char* name) const { return dataFolder() / name; }

    // The comma makes each check sleep half a millisecond and then give the condition's value. The
    // wait ends after 60 at the latest, whether the condition holds or not, so callers check the
    // outcome themselves.
    void waitFor(const std::function<bool()>& condition) {
        runUntil([&] { return usleep(500), condition(); }, 60);  // stores and the cloud need real time
    }
    // A notice is known by its text, which is looked up by the subject. The picture is taken only
    // the first time in a test, because the loops below meet the same notice again and again.
    void expectNotice(const std::string& subject) {
        waitFor([] { return bool(find("save-notice")); });
        EXPECT_EQ(find("save-notice/_description")->get<engine::Text>()->text(), Words(subject + "_description"));
        if (pictured.insert(subject).second) savePicture(subject);
    }
    /// The game is closed, with a player in the cloud and a damaged one without a copy on the device.
    void damageSignedInPlayer() {
        start();
        const auto signedIn = AccountActions::SignIn();
        tap("accounts[0]");
        waitFor([&] { return signedIn.isDone(); });
        // The upload must succeed before the device's store is damaged, or there would be nothing
        // in the cloud to offer.
        EXPECT_EQ(saveToCloud(false), SaveLoadStateType::Success);
        end();
        editStore(dataFolder(), CUT_WORLD);
        // With this copy in place the game would mend itself on the device and not ask about the
        // cloud.
        fs::remove(file("preferences.good.db"));
        expectTrouble("player_world can't be read");
    }
    SaveLoadStateType saveToCloud(bool isManual) {
        auto saved = Get<SaveLoadManager>().TryToSaveCloud(false, isManual);
        waitFor([&] { return saved.isDone(); });
        return saved.result();
    }

    // The subjects whose picture this test already has.
    std::set<std::string> pictured;
};

// Never change the save to make this pass: players have it.
TEST_F(RecoveryTest, ASaveOfTheFirstVersionLoadsWithItsProgress) {
    start();
    EXPECT_FALSE(find("save-notice"));
    EXPECT_EQ(player().Auth()->PlayerName, "Player6098");
    EXPECT_EQ(Get<SaveLoadManager>().PlayerSettingsOperation->PlayerId(), "4rdvn9ddfdimllhlu38njeps7vfraqh8");
    EXPECT_EQ(stage(), 4);
    EXPECT_EQ(gems(), 156);
    // Gold has only a lower bound, since it may grow while the game starts, whereas the gems have
    // to match exactly.
    EXPECT_GE(player().Resource()->GetResource(MoneyType::Gold), 6605038);
    EXPECT_EQ(player().Resource()->OwnedCharacters.size(), 3u);
    const auto world = player().World();
    for (const auto& [stall, level] : {std::pair(1, 40), {2, 38}, {3, 22}, {4, 0}})
        EXPECT_EQ(world->Stalls[stall]->Level, level);
    EXPECT_EQ(world->Upgrades.size(), 9u);
    EXPECT_EQ(world->StageQuestsClaimedRewardsWithSavedIds.size(), 7u);
    run(10);  // and it plays, without a warning
}

TEST_F(RecoveryTest, ASaveFromBeforeTheLessonsIsNotTaughtWhatItIsPast) {
    lessons = Lessons::Taught;
    start();
    runUntil([] { return !Get<TutorialManager>().TutorialSteps().empty(); });
    // The front of the list is the first lesson still to come, so everything before the vault must
    // count as learnt.
    EXPECT_EQ(Get<TutorialManager>().TutorialSteps().front(), int(TutorialId::UNLOCK_VAULT));
    EXPECT_TRUE(find("_mainStageTarget/grave"));
}

TEST_F(RecoveryTest, TheLastGoodCopyComesBackWhole) {
    const fs::path store = file("preferences.db");
    // Gives back a function and doesn't edit at once, because the damage may be done only after
    // end() has closed the store. The statement is captured by value, as it is run long after this
    // call.
    const auto edit = [&](const char* statement) { return [=, this] { editStore(dataFolder(), statement); }; };
    // Each case names the damage and the troubles it must log. They run one after another on the
    // same folder, and the file names checked after the loop depend on their order.
    const struct {
        std::function<void()> damage;
        std::vector<std::string> log;
    } cases[] = {
        {edit(CUT_WORLD), {"player_world can't be read"}},
        {edit("delete from texts where key = 'player_auth'"), {"player_auth can't be read"}},
        {edit(STAGE_99), {"stage 1-99"}},
        {edit(R"(update texts set value = json_set(value, '$."19"', 17) where key = 'player_world')"), {"world 17"}},
        {edit(R"(update texts set value = json_set(value, '$."2"."1"', null) where key = 'player_world')"),
         {"player_world has lost entries"}},
        {edit(R"(update texts set value = '{"1": "balances"}' where key = 'player_resource')"),
         {"begins anew", "had a damaged value"}},
        {edit(R"(update texts set value = '{"balances": {}}' where key = 'player_resource')"), {"had a damaged value"}},
        {[&] { fs::resize_file(store, 7000); }, {"preferences.db is damaged", "restored"}},
        {[&] { scrambleSecondPage(store); }, {"preferences.db is damaged", "restored"}},
        {[&] { fs::resize_file(store, 0); }, {"restored"}},
        {[&] { fs::remove(store); }, {"restored"}},
    };
    start();
    for (const auto& [damage, log] : cases) {
        SCOPED_TRACE(log[0]);
        // One gem more in each round tells its copy from those of earlier rounds: 156 becomes 157
        // in the first and 167 in the eleventh. An old copy that came back would show a smaller
        // number.
        player().Resource()->AddResource(MoneyType::Gem, 1);
        const engine::BigInt kept = gems();
        end();
        // Unless the damage itself rewrites or destroys them, the resources in the store can be
        // read but are empty. The gems can therefore come only from the copy, which proves that it
        // replaces the whole store and not just the damaged document.
        editStore(dataFolder(), R"(update texts set value = '{}' where key = 'player_resource')");  // sound, but other
        damage();
        for (const std::string& line : log) expectTrouble(line);
        start();
        EXPECT_EQ(stage(), 4);
        EXPECT_EQ(gems(), kept);
        expectNotice("save_restored");
        tap("save-notice/_okButton");
        run(0.1f);
    }
    // A damaged store is put aside under a new number and not over an earlier one. The first case
    // left the world cut to 40 characters; the eighth cut the file to 7000 bytes.
    EXPECT_EQ(engine::KeyValueStore(file("preferences.db.damaged")).getString("player_world").size(), 40u);
    EXPECT_EQ(fs::file_size(file("preferences.db.damaged-8")), 7000u);
    start();
    EXPECT_FALSE(find("save-notice"));
}

TEST_F(RecoveryTest, WhatTheCopyCantMendCostsOnlyItsField) {
    // A word stands where a number is expected. The document can still be parsed, and only
    // TotalGemEarned can't be read from it.
    const char* misfit = R"(update texts set value = json_set(value, '$."1"', 'much') where key = 'player_resource')";
    // Either way the copy is no help: in the first case it has the same misfit, in the second the
    // store's version number is far ahead of the copy's. Going back would then cost more than the
    // one field.
    const std::function<void()> cases[] = {
        // This version reads it differently.
        [&] { engine::Database(file("preferences.good.db"), "select 1").run(misfit); },
        // The copy couldn't be renewed for long.
        [&] { editStore(dataFolder(), "pragma user_version = 5000"); },
    };
    for (const auto& prepareCopy : cases) {
        start();
        player().Resource()->AddResource(MoneyType::Gem, 1);
        const engine::BigInt kept = gems();
        end();
        editStore(dataFolder(), misfit);
        prepareCopy();
        // The field is complained of twice in a single start, so two troubles are announced for
        // each case.
        for (int reading = 0; reading < 2; ++reading) expectTrouble("TotalGemEarned begins anew");
        start();
        // The gem added just before is still there and there is no notice, so the store itself was
        // kept and only the field began anew.
        EXPECT_EQ(gems(), kept);
        EXPECT_FALSE(find("save-notice"));
        end();
    }
}

TEST_F(RecoveryTest, TheCopyFollowsThePlayAndGoesWithTheLogOut) {
    start();
    player().Resource()->AddResource(MoneyType::Gem, 7);
    // A little more than three minutes of play, in steps of a second, give the running game time
    // to renew its copy without being closed.
    for (int second = 0; second < 185; ++second) step(1);
    // The copy is written in the background. Without this wait the kill could come before it is
    // complete.
    engine::the<engine::Preferences>().finishBackground();
    // kill() and not end(), so that no orderly close gets to store the gems: 156 and 7 make 163
    // only if the copy was renewed during play.
    kill();
    editStore(dataFolder(), CUT_WORLD);
    expectTrouble("player_world");
    start();
    EXPECT_EQ(gems(), 163);
    kill();
    start();
    expectNotice("save_restored");  // it wasn't read yet
    pressBack();
    run(0.1f);
    EXPECT_FALSE(find("save-notice"));

    // The copy belongs to the player who leaves. If it stayed, his progress could come back for
    // whoever plays next.
    finish(AccountActions::LogOut());
    EXPECT_FALSE(fs::exists(file("preferences.good.db")));
}

TEST_F(RecoveryTest, TheCopyHoldsAtOnceWhatWasPaid) {
    start();
    // The purchase is handed to the store service as already paid and brings 160 gems. Unlike in
    // the test before, no minutes of play follow, so the payment itself must have renewed the
    // copy.
    engine::the<engine::Store>().delivered({engine::Store::Outcome::Paid, "BuyGem1", "paid", true});
    waitFor([] { return gems() == 156 + 160; });
    engine::the<engine::Preferences>().finishBackground();
    kill();
    editStore(dataFolder(), CUT_WORLD);
    expectTrouble("player_world");
    start();
    EXPECT_EQ(gems(), 156 + 160);
}

TEST_F(RecoveryTest, AStoreThatWentBackInTimeIsToldAndMended) {
    start();
    end();
    const fs::path store = file("preferences.db"), old = file("old");
    // Taken while the game is closed, so the file is complete. It is a sound store, which nothing
    // but its age gives away.
    fs::copy(store, old);
    start();
    player().Resource()->AddResource(MoneyType::Gem, 7);
    end();
    fs::rename(old, store);
    expectTrouble("gone back in time");
    start();
    // The seven gems were added after the old store was set aside, so 163 shows that the newer
    // copy won over a store that could be read.
    EXPECT_EQ(gems(), 163);
    expectNotice("save_restored");
    tap("save-notice/_okButton");
    end();
    start();
    EXPECT_FALSE(find("save-notice"));
}

TEST_F(RecoveryTest, AStoreThatIsGoneWithADamagedCopyIsToldAndAnEmptyFileIsNot) {
    start();
    end();
    fs::remove(file("preferences.db"));
    // Now neither file can be used. The game begins at stage 1, and because something was there
    // before, the player is told.
    scrambleSecondPage(file("preferences.good.db"));
    for (const char* line : {"preferences.good.db is damaged", "it is gone"}) expectTrouble(line);
    start();
    EXPECT_EQ(stage(), 1);
    expectNotice("save_anew");
    end();

    fs::remove_all(dataFolder());
    fs::create_directory(dataFolder());
    // Opening for append creates an empty file. Without a copy beside it nothing points to earlier
    // progress, so this is an ordinary new player who gets no notice.
    std::ofstream(file("preferences.db"), std::ios::app);
    start();
    EXPECT_FALSE(find("save-notice"));
}

TEST_F(RecoveryTest, WithoutACopyOnlyWhatIsLostBeginsAnew) {
    // Each case takes something different out of the save, and the damage adds up over the rounds.
    // The stage, the gems and the level of stall 1 are touched by none of them and must survive
    // them all.
    const struct {
        const char *damage, *log;
    } cases[] = {
        {"delete from texts where key = 'player_auth'", "player_auth can't be read"},
        {R"(update texts set value = json_set(value, '$."11"."7"', null, '$."32"."8"', null, '$."36"."4"', null)
            where key = 'player_resource')",
         "player_resource has lost entries"},
        {R"(update texts set value = json_set(value, '$."2"."4"', null, '$."11"."8"', null) where key = 'player_world')",
         "player_world has lost entries"},
        {R"(update texts set value = json_set(value, '$."14"', json('[null]')) where key = 'player_looting')",
         "player_looting has lost entries"},
    };
    for (const auto& [damage, log] : cases) {
        SCOPED_TRACE(log);
        editStore(dataFolder(), damage);
        // The start of the round before may have left a good copy, which would mend the damage.
        // Removing a file that isn't there is no error, so the first round needs no exception.
        fs::remove(file("preferences.good.db"));
        expectTrouble(log);
        start();
        expectNotice("save_anew");
        tap("save-notice/_okButton");
        EXPECT_EQ(stage(), 4);
        EXPECT_EQ(gems(), 156);
        EXPECT_EQ(player().World()->Stalls[1]->Level, 40);
        end();
    }
    // Four cases leave four stores put aside; the last one has the number 4.
    EXPECT_TRUE(fs::exists(file("preferences.db.damaged-4")));
}

TEST_F(RecoveryTest, AnAbsurdLevelKeepsNobodyFromPlaying) {
    editStore(dataFolder(),
              R"(update texts set value = json_set(value, '$."2"."1"."1"', 2000000000) where key = 'player_world')");
    expectTrouble("stall 1 can't have level 2000000000");
    start();
    EXPECT_EQ(player().World()->Stalls[1]->Level, 1000);
}

TEST_F(RecoveryTest, TheCloudIsOffered) {
    damageSignedInPlayer();
    // The launch is taken step by step here, because the offer appears before home is reached.
    // reachHome() can follow only when the player has chosen.
    prepare();
    engine.load("game");
    expectNotice("save_offer");
    tap("save-notice/_cloudButton");
    reachHome();
    EXPECT_EQ(stage(), 4);
    EXPECT_FALSE(find("save-notice"));
    // Taking the player from the cloud leaves nothing in doubt, so saving there goes on without a
    // question.
    EXPECT_EQ(saveToCloud(false), SaveLoadStateType::Success);

    end();
    // These two stores lie beside the player's own. The sign-in is restored and still holds
    // afterwards, and the notice speaks of a repair and not of lost progress.
    scrambleSecondPage(file("sign-in.db"));
    scrambleSecondPage(file("files.db"));
    for (const char* line : {"sign-in.db is damaged", "restored", "files.db is damaged"}) expectTrouble(line);
    start();
    expectNotice("save_repaired");
    EXPECT_TRUE(Get<AuthenticationManager>().IsAuthenticated());
}

TEST_F(RecoveryTest, WhatBeganAnewIsUploadedOnlyAtThePlayersWord) {
    damageSignedInPlayer();
    prepare();
    engine.load("game");
    expectNotice("save_offer");
    tap("save-notice/_deviceButton");
    reachHome();
    tap("save-notice/_okButton");
    start();
    EXPECT_EQ(stage(), 1);
    // An upload that nobody asked for is refused, because it would put a player at stage 1 over
    // the good one in the cloud.
    EXPECT_EQ(saveToCloud(false), SaveLoadStateType::Failed);
    for (const bool agrees : {false, true}) {
        // saveToCloud() can't be used here: it waits for the result, which doesn't come before the
        // question is answered.
        auto saved = Get<SaveLoadManager>().TryToSaveCloud(false, true);
        // A tap during the transition could miss the button, so the window must have settled.
        // Below, the question must also be gone, or the next round would find the old one.
        waitFor([] { return find("confirmButton") && !Get<UIManager>().IsTransitioning(); });
        if (agrees) savePicture("save_upload");
        tap(agrees ? "confirmButton" : "cancelButton");
        waitFor([&] { return saved.isDone() && !find("confirmButton"); });
        EXPECT_EQ(saved.result() == SaveLoadStateType::Success, agrees);
        // The answer holds for the saves that follow. After "no" the automatic one still fails;
        // after "yes" it works again.
        EXPECT_EQ(saveToCloud(false) == SaveLoadStateType::Success, agrees);
    }
}

TEST_F(RecoveryTest, APlayerWhoCannotBePlayedStaysAsItIs) {
    editStore(dataFolder(), STAGE_99);
    for (const char* line : {"is damaged", "the launch failed"}) expectTrouble(line);
    prepare();
    // Read after prepare() and before the launch, as the text that must still be there at the end.
    const std::string world = engine::the<engine::Preferences>().getString("player_world");
    engine.load("game");
    waitFor([] { return bool(find("retry/_reasonText")); });
    EXPECT_NE(find("retry/_reasonText")->get<engine::Text>()->text().find("1-99"), std::string::npos);
    run(1);
    savePicture("launch-failed");
    end();
    // The store is opened afresh after the game has ended, so neither the failed launch nor the
    // closing may have rewritten the world.
    EXPECT_EQ(engine::KeyValueStore(file("preferences.db")).getString("player_world"), world);
}

TEST_F(RecoveryTest, AFullDiskIsToldOnceAndSavingGoesOn) {
    start();
    engine::Preferences& store = engine::the<engine::Preferences>();
    // Writes still under way are finished first, so that only what comes after the disk is full
    // can fail.
    store.finishBackground();
    expectTrouble("nothing was saved");
    // What is seen goes into these two variables and is checked only when the disk has room again,
    // since a failed check has to be printed.
    bool isTold = false, isToldAgain = false;
    {
        const FullDisk disk;  // the test's own output may be a file, too
        player().Resource()->AddResource(MoneyType::Gem, 7);
        waitFor([] { return bool(find("save-notice")); });
        isTold = bool(find("save-notice"));
        tap("save-notice/_okButton");
        // Saving keeps failing for 25 more seconds. The notice was put away and must not come back
        // for the same trouble.
        run(25);
        isToldAgain = bool(find("save-notice"));
    }
    EXPECT_TRUE(isTold);
    EXPECT_FALSE(isToldAgain);
    // The store tries again by itself. Only when it no longer fails is the game killed, so the
    // gems must have been written without an orderly close.
    waitFor([&] { return !store.isFailing(); });
    kill();
    start();
    EXPECT_EQ(gems(), 163);
}

TEST_F(RecoveryTest, AGameThatStartsOnAFullDiskSaysSo) {
    start();
    end();
    // The first round has a player at stage 4, the second an empty folder. Both have to start and
    // say that nothing can be stored.
    for (const bool isNew : {false, true}) {
        SCOPED_TRACE(isNew);
        if (isNew) fs::remove_all(dataFolder());
        if (isNew) fs::create_directory(dataFolder());
        bool isTold = false;
        {
            const FullDisk disk(2);  // for the settings, "{}"
            expectTrouble("nothing was saved");
            start();
            waitFor([] { return bool(find("save-notice")); });
            isTold = bool(find("save-notice"));
            EXPECT_EQ(stage(), isNew ? 1 : 4);
        }
        EXPECT_TRUE(isTold);
        // Once there is room the store must recover within the same run. The gems added after that
        // are looked for in the next start.
        waitFor([&] { return !engine::the<engine::Preferences>().isFailing(); });
        player().Resource()->AddResource(MoneyType::Gem, 7);
        const engine::BigInt kept = gems();
        end();
        start();
        EXPECT_EQ(gems(), kept);
        end();
    }
}

TEST_F(RecoveryTest, TheCopyComesBackOnAFullDiskToo) {
    start();
    end();
    editStore(dataFolder(), CUT_WORLD);
    for (const char* line : {"player_world can't be read", "nothing was saved", "restored"}) expectTrouble(line);
    {
        // The copy can be read but not written back, so the game has to play from it all the same.
        const FullDisk disk(2);  // for the settings, "{}"
        start();
        EXPECT_EQ(stage(), 4);
        engine::the<engine::Preferences>().finishBackground();
    }
    // The disk has room again, but the restored player may not have been stored. The next start
    // must reach the same end, with the notice, and put the damaged store aside.
    kill();
    start();
    EXPECT_EQ(stage(), 4);
    EXPECT_EQ(gems(), 156);
    expectNotice("save_restored");
    EXPECT_TRUE(fs::exists(file("preferences.db.damaged")));
}

// Runs the program through runApplication(), without the game that the other tests keep, so it
// needs a folder of its own.
struct ProgramTest : testing::Test {
    ProgramTest() { installSave("stage-4", data.path()); }

    /// The exit code of the whole program.
    int play() {
        const char* const arguments[] = {"gravelot", "--offscreen", "--for", "5", "--data", data.path().c_str()};
        // The function is called once for each start within the same run, so the counter shows
        // whether the program began again by itself.
        const int code = engine::runApplication(6, arguments, [this] {
            ++starts;
            return std::make_shared<engine::Installed<Singles>>();
        });
        // SIGINT and SIGTERM get their default handling back, so that they can stop the test
        // program itself again.
        for (const int signal : {SIGINT, SIGTERM}) std::signal(signal, SIG_DFL);
        return code;
    }

    TempFolder data;
    int starts = 0;
};

TEST_F(ProgramTest, ItsExitCodeTellsWhyItDidNotPlay) {
    {
        // Holds the folder as another running game would, and the program leaves with 2. The lock
        // ends with the block; otherwise the second call would stop at it, too.
        const engine::FolderLock first(data.path());
        EXPECT_EQ(play(), 2);
    }
    editStore(data.path(), STAGE_99);
    // No launch has succeeded yet, so there is no good copy to go back to and the broken stage
    // ends the program with 1.
    EXPECT_EQ(play(), 1);
}

TEST_F(ProgramTest, StartsAgainFromTheCopyWhenThePlayerBreaksTheLaunch) {
    // This run does more than check the code: it leaves the good copy that the second run needs.
    EXPECT_EQ(play(), 0);
    editStore(data.path(),
              R"(update texts set value = json_set(value, '$."32"."1"', json('{}')) where key = 'player_resource')");
    // The first run was counted too. From zero, 2 means one launch that failed and one from the
    // copy.
    starts = 0;
    EXPECT_EQ(play(), 0);
    EXPECT_EQ(starts, 2);
    EXPECT_TRUE(fs::exists(data / "preferences.db.damaged"));
}

}  // namespace
}  // namespace Runtime
