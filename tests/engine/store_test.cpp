/*
 * Checks that a key-value store keeps its data through reopening, background saves, damaged files,
 * a nearly full disk and sudden kills. Each test works in its own temporary folder and mostly
 * judges the store by opening the same file again. The kill test forks a child that saves numbered
 * rounds without end, kills it at a random moment, and then reads back which round the file holds.
 * That number is the state passed from one child to the next, so it may never fall.
 */
#include "engine/store/KeyValueStore.h"

#include <gtest/gtest.h>
#include <signal.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <fstream>
#include <utility>

#include "engine/number/Random.h"
#include "support/FullDisk.h"
#include "support/TempFolder.h"

using namespace engine;

namespace {

// No save() is called here: closing the store at the end of each scope has to be enough for the
// next one to find the values.
TEST(KeyValueStore, HoldsWhatWasSavedAndNothingElse) {
    TempFolder folder;
    const auto file = folder / "data" / "preferences.db";
    {
        KeyValueStore store(file);
        store.setString("player_auth", "{\"0\":\"Anna\"}");
        store.setString("old", "x");
        EXPECT_EQ(store.getString("player_auth"), "{\"0\":\"Anna\"}");
        store.deleteKey("old");
        EXPECT_EQ(store.getString("old", "none"), "none");
    }
    {
        KeyValueStore store(file);
        EXPECT_EQ(store.getString("player_auth"), "{\"0\":\"Anna\"}");
        EXPECT_FALSE(store.hasKey("old"));
        // Order matters: what is set after deleteAll() must survive it, while player_auth from the
        // earlier session must not come back.
        store.deleteAll();
        store.setString("player_settings", "kept");
    }
    KeyValueStore store(file);
    EXPECT_FALSE(store.hasKey("player_auth"));
    EXPECT_EQ(store.getString("player_settings"), "kept");
    // Masks out the owner's bits. Mode 0600 leaves nothing and passes, 0640 would leave the
    // group's read bit and fail.
    const auto others = std::filesystem::perms::group_all | std::filesystem::perms::others_all;
    EXPECT_EQ(std::filesystem::status(file).permissions() & others, std::filesystem::perms::none);
}

TEST(KeyValueStore, SavesInTheBackground) {
    TempFolder folder;
    const auto file = folder / "preferences.db";
    KeyValueStore store(file);
    for (int round = 1; round <= 200; ++round) {
        store.setString("round", std::to_string(round));
        // Rounds 50, 100, 150 and 200 save in the foreground, the others in the background. As
        // round 200 is one of the former, its value must be in the file when the loop ends, and no
        // older background save may overwrite it.
        if (round % 50)
            store.saveInBackground();
        else
            store.save();
    }
    EXPECT_EQ(KeyValueStore(file).getString("round"), "200");
}

TEST(KeyValueStore, PutsADamagedFileAside) {
    TempFolder folder;
    const auto file = folder / "preferences.db";
    // The temporary stream closes at the end of the statement, so the 5000 bytes are on disk
    // before the store opens the file.
    std::ofstream(file) << std::string(5000, '?');
    KeyValueStore store(file);
    store.setString("a", "b");
    EXPECT_TRUE(store.save());
    EXPECT_TRUE(std::filesystem::exists(file.string() + ".damaged"));
}

TEST(KeyValueStore, OneWrongBitBringsTheCopyBack) {
    TempFolder folder;
    const auto file = folder / "preferences.db";
    const struct {
        const char* what;
        // Answers the offset of the byte to spoil. The last case has to search for it, as its
        // place depends on how the file is laid out.
        std::function<size_t(const std::string& bytes)> place;
    } cases[] = {
        {"may be written", [](auto&) { return 18; }},
        {"format of the tables", [](auto&) { return 47; }},
        {"a column's name", [](const std::string& bytes) { return bytes.find("value text"); }},
    };
    // The cases share one file: each begins with what the one before left, where gems is 8, and
    // sets it to 7 again before renewing the copy.
    for (const auto& [what, place] : cases) {
        SCOPED_TRACE(what);
        {
            KeyValueStore store(file);
            store.setString("gems", "7");
            store.renewCopy();
        }
        std::fstream stream(file, std::ios::in | std::ios::out | std::ios::binary);
        const std::string bytes(std::istreambuf_iterator<char>(stream), {});
        // Flips a single bit, so 0x01 would become 0x09. The seek is also needed because a file
        // stream that has just read must be repositioned before it writes.
        stream.seekp(std::streamoff(place(bytes))).put(char(bytes[place(bytes)] ^ 8));
        stream.close();
        KeyValueStore store(file);
        EXPECT_EQ(store.repair(), KeyValueStore::Repair::Restored);
        EXPECT_EQ(store.getString("gems"), "7");
        // Being readable again is not enough, the restored file must also take new values.
        store.setString("gems", "8");
        EXPECT_TRUE(store.save());
    }
}

TEST(KeyValueStore, SavesOnWhileTheDiskIsNearlyFull) {
    TempFolder folder;
    KeyValueStore store(folder / "preferences.db");
    for (const rlim_t room : {500'000, 100'000}) {  // the journal is folded back early, and when it finds no room
        const FullDisk disk(room);
        for (int round = 0; round < 100; ++round) {
            // A hundred rounds of 30,000 characters come to 3,000,000, far above either limit, so
            // saving can't go on by growing the files. The changing letter makes each value differ
            // from the one before.
            store.setString("player_world", std::string(30'000, char('a' + round % 26)));
            ASSERT_TRUE(store.save()) << round;
        }
    }
}

/// Documents of one round all hold the round's number, so a half-written save shows.
std::string document(int round) { return std::to_string(round) + std::string(3000, char('a' + round % 26)); }
const char* const Keys[] = {"player_auth", "player_world", "player_shop"};

/// Until the test kills it or ends. Writes to the pipe `progress` when the first save is through.
[[noreturn]] void saveForEver(const std::filesystem::path& file, int progress) {
    // The child loops without end, so the kernel is told to kill it if the test process dies
    // first.
    prctl(PR_SET_PDEATHSIG, SIGKILL);
    KeyValueStore store(file);
    // Goes on after the last saved round. atoi() stops at the first letter, so "12mmm..." gives 12
    // and the child starts with 13; an empty store starts with 1.
    for (int round = std::atoi(store.getString(Keys[0], "0").c_str()) + 1;; ++round) {
        for (const char* key : Keys) store.setString(key, document(round));
        // exchange() leaves -1 behind, so the sign is written just once. _exit() skips the exit
        // handlers that the child copied from the test process.
        if (store.save() && progress >= 0 && write(std::exchange(progress, -1), "!", 1) != 1) _exit(1);
    }
}

/// Answers the saved round after checking that all documents hold it.
int savedRound(const std::filesystem::path& file) {
    KeyValueStore store(file);
    const int round = std::atoi(store.getString(Keys[0], "0").c_str());
    // Round 0 means that no save got through, and then none of the documents may be there.
    for (const char* key : Keys) EXPECT_EQ(store.getString(key), round ? document(round) : "") << key;
    return round;
}

#if __has_feature(address_sanitizer)
constexpr int Kills = 50;  // a watched process is slow to copy
#else
constexpr int Kills = 1000;
#endif

TEST(KeyValueStore, SurvivesAThousandKillsWhileItSaves) {
    TempFolder folder;
    const auto file = folder / "preferences.db";
    // A fixed seed gives the same row of pauses in each run.
    SeededRandom random(7);
    int reached = 0;
    for (int kill = 0; kill < Kills && !HasFailure(); ++kill) {
        int progress[2];
        ASSERT_EQ(pipe(progress), 0);
        const pid_t child = fork();
        if (child == 0) saveForEver(file, progress[1]);
        // With the parent's writing end closed, read() returns 0 if the child dies early instead
        // of waiting for ever.
        close(progress[1]);
        // On a busy machine most kills would come before the first save.
        const bool hasSaved = kill % 4 == 0;
        char sign;
        if (hasSaved) EXPECT_EQ(read(progress[0], &sign, 1), 1);
        usleep(useconds_t(random.range(0, 4000)));
        ::kill(child, SIGKILL);
        // The child must be gone before the file is opened here, or two processes could use it at
        // once.
        waitpid(child, nullptr, 0);
        close(progress[0]);
        const int round = savedRound(file);
        // If 41 was reached, the child began with 42. Once it has reported a save, 42 is the least
        // allowed; without a report 41 may still stand.
        EXPECT_GE(round, reached + hasSaved) << "an older save came back";
        reached = round;
    }
}

}  // namespace
