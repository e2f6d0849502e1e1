// What the hosted database allows, and how its client takes a database that is away.
#include <gtest/gtest.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <sys/un.h>
#include <unistd.h>

#include <future>

#include "engine/cloud/PostgresDocuments.h"
#include "engine/frame/Core.h"
#include "engine/frame/FrameLoop.h"
#include "engine/services/HostedSignIn.h"
#include "engine/text/Digest.h"
#include "support/TempFolder.h"
#include "support/TestHost.h"

using namespace engine;

namespace {

using json::Value;
using Clock = std::chrono::steady_clock;

template <class T>
T answerOf(const Task<T>& task) {
    for (const auto end = Clock::now() + std::chrono::seconds(30); !task.isDone() && Clock::now() < end; usleep(500))
        the<FrameLoop>().step(1 / 60.f);
    return task.result();
}

SignIn::Credential credentialOf(const std::string& account) { return {account + " " + digest("nonce"), "nonce"}; }

struct HostedDevice {
    explicit HostedDevice(const std::string& setting) : database(setting) {}
    std::string signInAs(const std::string& account) {
        return answerOf(account.empty() ? signIn.signInAnonymously() : signIn.signIn(credentialOf(account))).id;
    }

    TempFolder folder;
    cloud::PostgresDocuments database;
    HostedSignIn signIn{folder / "sign-in.db", database, nullptr};
};

struct Host : testing::Test {
    TestHost host;
    Core core;
    HostedDevice ann{host.player}, guest{host.player}, nobody{host.player}, developer{host.developer};
    const std::string annsId = ann.signInAs("Ann"), guestsId = guest.signInAs("");
    const std::string season = "pvp_season/1/pvp_col", tables = "general_rank/rush/data";
    const Value some = Value::Object{{"elo", 1000}};

    static Value tableOf(const std::string& member, int joined = 1) {
        return Value::Object{{"count_joined", joined}, {"platform", 0}, {"member", Value::Object{{member, 1}}}};
    }
    static std::string refusalOf(const std::function<void()>& attempt) {
        try {
            attempt();
        } catch (const cloud::Refusal& refusal) {
            return refusal.code;
        }
        return "none";
    }
};

TEST_F(Host, RefusesAllThatIsNotAllowed) {
    const std::string save = "player_world/" + annsId, profile = season + "/" + annsId, table = tables + "/t";
    answerOf(ann.database.set(save, some));
    answerOf(ann.database.set(profile, some));
    answerOf(ann.database.set(table, tableOf(annsId)));
    answerOf(guest.database.update(profile, {{{"elo"}, 990}, {{"season_log"}, "[]"}, {{"mms"}, 5}}));
    answerOf(guest.database.update(table, {cloud::increment({"count_joined"}, 1), {{"member", guestsId}, 2}}));
    answerOf(developer.database.set("gift_code/hello", some));
    EXPECT_TRUE(answerOf(developer.database.get(save)).exists);

    cloud::PostgresLine raw(host.player);
    const auto sql = [&](const char* statement) {
        return raw.run(statement, {}, Clock::now() + std::chrono::seconds(20));
    };
    constexpr int64_t NextSerial = cloud::Client::NextSerial;
    cloud::PostgresDocuments &owner = ann.database, &other = guest.database, &tools = developer.database;
#define ATTEMPT(...) {#__VA_ARGS__, [&] { __VA_ARGS__; }}
    const std::pair<const char*, std::function<void()>> attempts[] = {
        ATTEMPT(answerOf(other.get(save))),
        ATTEMPT(answerOf(other.getAll({profile, save}))),
        ATTEMPT(answerOf(nobody.database.get(save))),
        ATTEMPT(answerOf(owner.find("player_world", {}))),
        ATTEMPT(answerOf(other.set(save, some))),
        ATTEMPT(answerOf(other.update(save, {{{"elo"}, 1}}))),
        ATTEMPT(answerOf(other.remove(save))),
        ATTEMPT(answerOf(owner.setAll({{profile, {}}, {"player_world/" + guestsId, some}}, NextSerial))),
        ATTEMPT(answerOf(other.call("listen", {"player_world", annsId}))),
        ATTEMPT(answerOf(other.set("player_world/" + guestsId, some))),  // anonymous
        ATTEMPT(answerOf(tools.set(save, some))),
        ATTEMPT(answerOf(owner.set(save, Value::Object{{"text", std::string(1 << 20, 'x')}}))),
        ATTEMPT(answerOf(owner.set(profile, Value::Object{{"text", std::string(1 << 16, 'x')}}))),
        ATTEMPT(answerOf(other.update(profile, {{{"season_log"}, std::string(1 << 15, 'x')}}))),

        ATTEMPT(answerOf(nobody.database.get(profile))),
        ATTEMPT(answerOf(nobody.database.count(season, {}))),
        ATTEMPT(answerOf(nobody.database.update(profile, {{{"elo"}, 1}}))),
        ATTEMPT(answerOf(other.set(profile, some))),
        ATTEMPT(answerOf(other.remove(profile))),
        ATTEMPT(answerOf(other.update(profile, {{{"elo"}, 1}, {{"name"}, "x"}}))),
        ATTEMPT(answerOf(other.call("update", {season, annsId, R"([{"field":["elo"],"value":1},{"value":1}])"}))),
        ATTEMPT(answerOf(other.update(profile, {{{"elo"}, "x"}}))),
        ATTEMPT(answerOf(other.update(profile, {{{"season_log"}, some}}))),
        ATTEMPT(answerOf(other.set(season + "/bot", some))),
        ATTEMPT(answerOf(tools.set(profile, some))),

        ATTEMPT(answerOf(nobody.database.find(tables, {}))),
        ATTEMPT(answerOf(nobody.database.set(tables + "/new", tableOf("")))),
        ATTEMPT(answerOf(other.set(table, tableOf(guestsId)))),
        ATTEMPT(answerOf(other.set(tables + "/new", tableOf(annsId)))),
        ATTEMPT(answerOf(other.set(tables + "/new", tableOf(guestsId, -5)))),
        ATTEMPT(answerOf(other.update(table, {{{"member", annsId}, 0}}))),
        ATTEMPT(answerOf(other.update(table, {{{"member"}, Value::Object()}}))),
        ATTEMPT(answerOf(other.update(table, {{{"platform"}, 1}}))),
        ATTEMPT(answerOf(other.update(table, {{{"member", guestsId}, std::string(2000, 'x')}}))),
        ATTEMPT(answerOf(other.update(table, {{{"member", guestsId}, Value::parse("[[[[1]]]]")}}))),
        ATTEMPT(answerOf(other.set(tables + "/..", tableOf(guestsId)))),
        ATTEMPT(answerOf(owner.remove(table))),

        ATTEMPT(answerOf(owner.get("gift_code/hello"))),
        ATTEMPT(answerOf(owner.find("gift_code", {}))),
        ATTEMPT(answerOf(owner.set("gift_code/mine", some))),
        ATTEMPT(answerOf(owner.update("gift_code/hello", {{{"elo"}, 0}}))),
        ATTEMPT(answerOf(other.call("redeem", {"hello"}))),  // anonymous

        ATTEMPT(answerOf(owner.set("elsewhere/" + annsId, some))),
        ATTEMPT(answerOf(owner.set(save + "/below/" + annsId, some))),
        ATTEMPT(answerOf(tools.get("accounts/Ann"))),
        ATTEMPT(nobody.signInAs("Mallory")),
        ATTEMPT(sql("select * from inside.documents")),
        ATTEMPT(sql("select inside.new_token_for('x')")),
        ATTEMPT(sql("create temporary table documents ()")),
        ATTEMPT(sql("create table public.mine ()")),
        ATTEMPT(sql("set role gravelot_developer")),
        ATTEMPT(sql("select pg_terminate_backend(1)")),
        ATTEMPT(sql("select pg_advisory_lock(1)")),
        ATTEMPT(sql("select client_addr from pg_stat_activity")),
        ATTEMPT(sql("select pg_stat_get_backend_client_addr(1)")),
    };
#undef ATTEMPT
    for (const auto& [what, attempt] : attempts) EXPECT_EQ(refusalOf(attempt), "42501") << what;
    if (sql("show server_version_num").at(0) < "16")  // later ones let every role change its own password
        EXPECT_EQ(refusalOf([&] { sql("alter role gravelot_player password 'mine'"); }), "42501");
    EXPECT_EQ(answerOf(owner.get(profile)).fields["elo"].integer(), 990);

    const Value deep = Value::parse(R"({"mms": 1})");
    answerOf(other.set(season + "/" + guestsId, deep));
    const std::string nested = std::string(600, '[') + std::string(600, ']');
    answerOf(other.call("update", {season, guestsId, R"([{"field":["elo"],"value":)" + nested + "}]"}));
    EXPECT_EQ(answerOf(owner.find(season, {})).size(), 1u) << "what can't be read spoils no query";
}

TEST_F(Host, StrangersCantFillAnArenaTableOrSkipOne) {
    const auto enters = [&](int table) {
        const Value profile = Value::Object{
            {"season_start_rank", 1}, {"season_platform", 0}, {"season_table_range_type", 0}, {"season_table", table}};
        return refusalOf([&] { answerOf(guest.database.set(season + "/" + guestsId, profile)); }) == "none";
    };
    EXPECT_FALSE(enters(INT32_MAX));
    EXPECT_TRUE(enters(1));
    host.run(
        "insert into inside.documents select collection, i, null, fields from inside.documents,"
        " generate_series(1, 500) i where id = '" +
        guestsId + "'");
    EXPECT_FALSE(enters(1));
    EXPECT_TRUE(enters(2));
}

TEST_F(Host, ALeaderboardCountsItsMembersWhateverTheySay) {
    answerOf(ann.database.set(tables + "/t", tableOf(annsId)));
    const cloud::Change join = cloud::increment({"count_joined"}, 1), entry{{"member", guestsId}, 1};
    const std::pair<cloud::Changes, int> cases[] = {{{join, join}, 1}, {{entry}, 2}, {{join, entry}, 2}};
    for (const auto& [changes, count] : cases) {
        answerOf(guest.database.update(tables + "/t", changes));
        EXPECT_EQ(answerOf(ann.database.get(tables + "/t")).fields["count_joined"].integer(), count);
    }
}

TEST_F(Host, AFullTableTakesLongerScoresButNobodyNew) {
    answerOf(ann.database.set(tables + "/t", tableOf(annsId)));
    host.run(
        "update inside.documents set fields = jsonb_set(fields, '{member}', fields -> 'member' ||"
        " (select jsonb_object_agg(id, repeat('x', 1000)) from generate_series(1, 499) id)) where id = 't'");
    answerOf(ann.database.update(tables + "/t", {{{"member", annsId}, std::string(1000, '9')}}));
    const cloud::Changes join{cloud::increment({"count_joined"}, 1), {{"member", guestsId}, 1}};
    EXPECT_EQ(refusalOf([&] { answerOf(guest.database.update(tables + "/t", join)); }), "42501");
}

TEST_F(Host, NobodyKeepsItFromTheOthers) {
    const std::string profile = season + "/" + annsId;
    answerOf(ann.database.set(profile, some));
    const std::string locks = "select * from game.update('" + guest.database.token + "', '" + season + "', '" + annsId +
                              R"(', '[{"field": ["elo"], "value": 1}]'))";
    const auto run = [](cloud::PostgresLine& line, const std::vector<std::string>& statements) {
        for (const auto& statement : statements) line.run(statement, {}, Clock::now() + std::chrono::seconds(5));
    };
    cloud::PostgresLine greedy(host.player), spiteful(host.player);
    run(greedy, {"set statement_timeout = 0", "set idle_in_transaction_session_timeout = 0", "begin", locks});
    const auto isFree = [&] { return refusalOf([&] { answerOf(ann.database.set(profile, some)); }) == "none"; };
    const auto start = Clock::now();
    EXPECT_FALSE(isFree());
    EXPECT_LT(Clock::now() - start, std::chrono::seconds(5)) << "a player isn't kept waiting";
    while (!isFree() && Clock::now() - start < std::chrono::seconds(20)) continue;
    EXPECT_LT(Clock::now() - start, std::chrono::seconds(15));

    for (const char* setting :
         {"local_preload_libraries = 'none'", "default_transaction_read_only = on", "statement_timeout = 1",
          "idle_session_timeout = 1", "default_transaction_isolation = serializable"})
        run(spiteful, {std::string("alter role gravelot_player set ") + setting});
    HostedDevice late(host.player);
    EXPECT_FALSE(late.signInAs("").empty());
    cloud::PostgresLine line(host.player);
    EXPECT_EQ(line.run("show transaction_isolation", {}, Clock::now() + std::chrono::seconds(5)).at(0),
              "read committed");

    std::atomic isRenewed = false;
    auto isRenewedInTime = std::async(std::launch::async, [&] {
        cloud::PostgresLine holder(host.player);
        for (const auto end = Clock::now() + std::chrono::seconds(20); !isRenewed && Clock::now() < end;) try {
                run(holder, {"begin", "alter role gravelot_player set work_mem = 64"});
            } catch (const std::exception&) {
                usleep(1000);
            }
        return isRenewed.load();
    });
    EXPECT_NO_THROW(host.start());
    isRenewed = true;
    EXPECT_TRUE(isRenewedInTime.get());
}

TEST_F(Host, AChangedPasswordHoldsNoGameUpAndEndsWithTheNextRun) {
    // From PostgreSQL 16 on any player can do this. The number is how often each check hashes the password.
    host.run("update pg_authid set rolpassword = replace(rolpassword, '$4096:', '$10000000:')");
    const auto start = Clock::now();
    EXPECT_THROW(answerOf(cloud::PostgresDocuments(host.player).call("time", {}, 0.5f)), std::runtime_error);
    EXPECT_LT(Clock::now() - start, std::chrono::seconds(3)) << "a game can't even end while it hashes";
    host.start();
    EXPECT_FALSE(nobody.signInAs("").empty());
}

TEST_F(Host, AWriteThatWasDelayedReplacesNoLaterOne) {
    const std::string save = "player_world/" + annsId;
    HostedDevice tablet{host.player};
    tablet.signInAs("Ann");
    for (HostedDevice* later : {&ann, &tablet}) {
        const int64_t delayed = answerOf(ann.database.getAll({save})).serial;
        answerOf(later->database.set(save, some));
        answerOf(later->database.set(season + "/" + annsId, some));
        EXPECT_EQ(refusalOf([&] { answerOf(ann.database.setAll({{save, {}}}, delayed)); }), "GL002");
        EXPECT_TRUE(answerOf(ann.database.get(save)).exists);
    }
    const int64_t decided = answerOf(ann.database.getAll({save})).serial;
    answerOf(ann.database.set(season + "/" + annsId, some));
    answerOf(ann.database.setAll({{save, {}}}, decided));
    EXPECT_FALSE(answerOf(ann.database.get(save)).exists) << "what else was written meanwhile doesn't matter";
}

TEST_F(Host, AccountsAndTokensOutlastTheSetUpButNotTheirUser) {
    EXPECT_FALSE(answerOf(guest.signIn.link(credentialOf("Ann"))));
    EXPECT_EQ(guest.signInAs("Ann"), annsId);
    guest.signIn.undoSignIn();
    EXPECT_EQ(answerOf(guest.signIn.link(credentialOf("Ben")))->id, guestsId);
    answerOf(guest.database.set("player_world/" + guestsId, some));
    EXPECT_EQ(nobody.signInAs("Ann"), annsId);
    host.run("select 1 / (count(*) = 0)::int from inside.tokens t where t::text like '%" + ann.database.token + "%'");

    const std::string setting = host.player;
    host.start("--test-accounts off");
    EXPECT_EQ(host.player, setting);
    EXPECT_TRUE(answerOf(guest.database.get("player_world/" + guestsId)).exists);
    EXPECT_EQ(refusalOf([&] { developer.signInAs("Cleo"); }), "42501");

    const std::string given = guest.database.token;
    guest.signIn.signOut();
    guest.database.token = given;
    EXPECT_EQ(refusalOf([&] { answerOf(guest.database.find(season, {})); }), "GL001");

    answerOf(nobody.signIn.deleteUser());
    EXPECT_THROW(answerOf(ann.database.find(season, {})), cloud::Refusal);
    EXPECT_FALSE(ann.signIn.currentUser()) << "else this device could never sign in again";
    EXPECT_NE(ann.signInAs(""), annsId);
}

TEST_F(Host, ACopyOfItsFolderStartsBesideIt) {
    const std::string save = "player_world/" + annsId;
    answerOf(ann.database.set(save, some));
    TestHost copy;
    copy.stop();
    const std::string into = copy.folder().string();
    ASSERT_EQ(std::system(("rm -r " + into + " && cp -r " + host.folder().string() + " " + into).c_str()), 0);
    copy.start();
    cloud::PostgresDocuments there(copy.player);
    there.token = ann.database.token;
    EXPECT_TRUE(answerOf(there.get(save)).exists);
    EXPECT_TRUE(answerOf(ann.database.get(save)).exists) << "the copied files name its process";
}

TEST_F(Host, IsRunByItsOwnerAlone) {
    if (geteuid() != 0) GTEST_SKIP() << "needs a second user";
    const std::string folder = host.folder().string();
    EXPECT_THROW(host.stop("nobody"), std::runtime_error) << "it still runs";
    host.stop();
    ASSERT_EQ(std::system(("chown -R nobody " + folder).c_str()), 0);
    EXPECT_THROW(host.start(), std::runtime_error);
    EXPECT_EQ(std::system(("test $(stat -c %U " + folder + ") = nobody").c_str()), 0) << "the owner is locked out";
    ASSERT_EQ(std::system(("chown -R root " + folder + " && chmod -R a+rX " + folder).c_str()), 0);
    EXPECT_NO_THROW(host.start()) << "root has restored it from a backup";
}

TEST_F(Host, AGiftsLimitHoldsWhenManyRedeemAtOnce) {
    std::deque<HostedDevice> devices;
    for (int i = 0; i < 12; ++i) devices.emplace_back(host.player).signInAs("");
    host.run("update inside.users set account = id where account is null");
    const std::pair<std::string, std::string> codes[] = {
        {"five", R"({"limit": 5, "user_id": null, "expired_time": ""})"},
        {"old", R"({"has_expired": true, "expired_time": "2020-01-01T00:00:00Z"})"},
        {"anns", R"({"user_id": ")" + annsId + "\"}"}};
    for (const auto& [code, fields] : codes)
        answerOf(developer.database.set("gift_code/" + code, Value::parse(fields)));

    for (int round = 0; round < 2; ++round) {  // who was counted may ask again
        std::vector<Task<Value>> answers;
        for (HostedDevice& device : devices) answers.push_back(device.database.call("redeem", {"five"}));
        const auto isGranted = [](const auto& answer) { return answerOf(answer)["code"].integer() == 200; };
        EXPECT_EQ(std::ranges::count_if(answers, isGranted), 5);
        for (const auto& answer : answers) EXPECT_TRUE(answer.result()["data"]["used_by"].isNull());
    }
    EXPECT_EQ(answerOf(developer.database.get("gift_code/five")).fields["used_number"].integer(), 5);
    const auto redeem = [](HostedDevice& by, const char* code) {
        return answerOf(by.database.call("redeem", {code}))["code"].integer();
    };
    EXPECT_EQ(redeem(ann, "old"), 405);
    EXPECT_EQ(redeem(ann, "unknown"), 404);
    EXPECT_EQ(redeem(guest, "anns"), 404);
    EXPECT_EQ(redeem(ann, "anns"), 200);
}

TEST_F(Host, AListenerCatchesUpAfterAnOutage) {
    const std::string profile = season + "/" + annsId;
    answerOf(ann.database.set(profile, some));
    int64_t heard = 0;
    CancelSource stop;
    cloud::Document(guest.database, profile)
        .listen([&](auto& now) { heard = now.fields["elo"].integer(); }, stop.token());
    const auto hears = [&](int elo) -> Task<> { co_await waitUntil([&] { return heard == elo; }); };
    answerOf(hears(1000));
    host.stop();
    EXPECT_THROW(answerOf(ann.database.get(profile)), std::runtime_error);
    host.start();
    for (const int elo : {1010, 1020}) {
        answerOf(ann.database.update(profile, {{{"elo"}, elo}}));
        answerOf(hears(elo));
    }
}

TEST_F(Host, AnotherMachineMustShowACertificateThatFits) {
    const std::string files = host.folder().string() + "/server";
    const std::string certify =
        "openssl req -x509 -newkey ec -pkeyopt ec_paramgen_curve:P-256 -nodes -subj /CN=game.test"
        " -keyout " +
        files + ".key -out " + files + ".crt 2> /dev/null";
    ASSERT_EQ(std::system(certify.c_str()), 0);
    const int probe = socket(AF_INET, SOCK_STREAM, 0);
    sockaddr_in any{.sin_family = AF_INET};
    socklen_t size = sizeof any;
    ASSERT_EQ(bind(probe, reinterpret_cast<sockaddr*>(&any), size), 0);
    getsockname(probe, reinterpret_cast<sockaddr*>(&any), &size);
    listen(probe, 1);
    const std::string switches = "--name game.test --port " + std::to_string(ntohs(any.sin_port));
    EXPECT_THROW(host.start(switches), std::runtime_error) << "the port is taken";
    close(probe);
    host.start(switches);
    const std::string setting = host.player;
    host.start();
    EXPECT_EQ(host.player, setting) << "both switches are kept";

    const auto reaches = [&](const std::string& more) {
        cloud::PostgresDocuments database(host.player + " hostaddr=127.0.0.1 " + more);
        try {
            return !answerOf(database.call("time", {})).text().empty();
        } catch (const std::runtime_error& problem) {
            EXPECT_EQ(std::string(problem.what()).find(host.player.substr(host.player.rfind('=') + 1)),
                      std::string::npos);
            return false;
        }
    };
    EXPECT_TRUE(reaches("sslrootcert=" + files + ".crt"));
    cloud::PostgresLine line(host.player + " hostaddr=127.0.0.1 sslrootcert=" + files + ".crt");
    EXPECT_EQ(line.run("show tcp_keepalives_idle", {}, Clock::now() + std::chrono::seconds(5)).at(0), "60")
        << "who has lost the network gives the connection back";
    EXPECT_FALSE(reaches("sslmode=require"));
    EXPECT_FALSE(reaches("sslrootcert=" + files + ".crt sslmode=verify-ca host=other.test"));
    EXPECT_FALSE(reaches("sslmode=disable host=localhost")) << "the host takes nothing in the clear";
}

TEST(HostThatIsSilent, FailsEveryCallInTimeAndHoldsNoFrameUp) {
    const TempFolder folder;
    const Core core;
    const int silent = socket(AF_UNIX, SOCK_STREAM, 0);
    sockaddr_un address{.sun_family = AF_UNIX};
    (folder / ".s.PGSQL.5432").string().copy(address.sun_path, sizeof address.sun_path - 1);
    ASSERT_EQ(bind(silent, reinterpret_cast<sockaddr*>(&address), sizeof address), 0);
    listen(silent, 20);

    cloud::PostgresDocuments database("port=5432 host=" + folder.path().string());
    const auto start = Clock::now();
    std::vector<Task<Value>> calls;
    for (int i = 0; i < 20; ++i) calls.push_back(database.call("time", {}, 0.5f));
    EXPECT_FALSE(calls.front().isDone());
    for (const auto& call : calls) EXPECT_THROW(answerOf(call), std::runtime_error);
    EXPECT_LT(Clock::now() - start, std::chrono::seconds(5)) << "they don't each wait in turn";
    close(silent);
    EXPECT_THROW(cloud::PostgresDocuments("no setting"), InputError);
}

}  // namespace
