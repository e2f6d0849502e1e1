// What every client of the document database must do.
#include <gtest/gtest.h>
#include <unistd.h>

#include "engine/cloud/LocalDocuments.h"
#include "engine/cloud/PostgresDocuments.h"
#include "engine/frame/Core.h"
#include "support/TempFolder.h"
#include "support/TestHost.h"

using namespace engine;

namespace {

/// The order of members is no part of the contract.
std::string sortedJson(json::Value fields) {
    // Sorting by key gives one fixed text to compare, whatever order a database hands the members
    // back in.
    std::ranges::sort(*fields.as<cloud::Fields>(), {}, &json::Value::Member::first);
    return fields.toJson();
}

// The suite runs once for each database named at its instantiation. Members are built in the order
// they are declared, so folder and host must stand before the clients, because connect() reads
// both of them. They are also destroyed after the clients that use them.
struct CloudContract : testing::TestWithParam<std::string> {
    TempFolder folder;
    // A null host marks the Local run. connect() and the query test branch on it.
    std::unique_ptr<TestHost> host = GetParam() == "Postgres" ? std::make_unique<TestHost>() : nullptr;
    Core core;
    std::unique_ptr<cloud::Client> client = connect(), other = connect();
    // Where a host lets developers do all.
    cloud::Collection players{*client, "pvp_season/1", "pvp_col"}, playersOfOther{*other, "pvp_season/1", "pvp_col"};

    /// All clients share one database, as processes do.
    std::unique_ptr<cloud::Client> connect() const {
        if (host) return std::make_unique<cloud::PostgresDocuments>(host->developer);
        return std::make_unique<cloud::LocalDocuments>(folder / "documents.db");
    }
    // The condition is checked before the first step, so one that already holds costs no frame.
    // Running out of frames reports nothing: after 20000 sleeps of half a millisecond, at least
    // ten seconds, it just returns, and the caller's own expectations have to notice.
    void stepUntil(const std::function<bool()>& isDone, int frames = 20000) {
        for (int i = 0; i < frames && !isDone(); ++i) {
            core.step();
            usleep(500);
        }
    }
    // A failed task throws from result(), and that is how the tests catch failures with
    // EXPECT_THROW around wait().
    template <class T>
    T wait(const Task<T>& task) {
        stepUntil([&] { return task.isDone(); });
        return task.result();
    }
    // Document ids in the query test are single letters, so the length of the joined text is the
    // number of documents found. That lets each query also check count() against find(), limits
    // included.
    std::string idsOf(const cloud::Query& query) {
        std::string ids;
        for (const cloud::Snapshot& found : wait(players.find(query))) ids += found.id;
        EXPECT_EQ(wait(players.count(query)), int64_t(ids.size()));
        return ids;
    }
};
// The generator returns the parameter itself, so test names end in Local or Postgres.
INSTANTIATE_TEST_SUITE_P(, CloudContract, testing::Values("Local", "Postgres"),
                         [](const auto& of) { return of.param; });

TEST_P(CloudContract, WritesTakeEffectInTheirOrder) {
    const cloud::Document anna = players.document("anna");
    EXPECT_FALSE(wait(anna.get()).exists);
    // An update needs an existing document, while set() creates one.
    EXPECT_THROW(wait(anna.update({{{"level"}, 1}})), std::runtime_error);
    const DateTime time(2026, 1, 2, 3, 4, 5, DateTime::Mark::Utc);
    // None of these three writes is waited for, yet the read started after them must see them all.
    // The second set replaces the whole document, so "old" is gone.
    run(anna.set(json::Value::Object{{"old", 1}}));
    run(anna.set(json::Value::Object{{"since", time}, {"level", 1}}));
    // A path is a list of keys, so the dot in "a.b" belongs to the key and opens no further level.
    run(anna.update({{{"level"}, 2}, {{"member", "a.b"}, "x"}}));
    const Task<cloud::Snapshot> read = anna.get();
    EXPECT_FALSE(read.isDone());
    const cloud::Snapshot snapshot = wait(read);
    EXPECT_EQ(snapshot.id, "anna");
    EXPECT_EQ(sortedJson(snapshot.fields), R"({"level":2,"member":{"a.b":"x"},"since":"2026-01-02T03:04:05Z"})");
    // The JSON text would look the same for a plain string, so the type is checked apart.
    EXPECT_TRUE(snapshot.fields["since"].as<DateTime>());
    wait(anna.remove());
    EXPECT_FALSE(wait(anna.get()).exists);
}

TEST_P(CloudContract, WhatBelongsTogetherIsWrittenAndReadAsOne) {
    const std::vector<std::string> paths{"pvp_season/1/pvp_col/gems", "pvp_season/1/pvp_col/gear"};
    const auto writeBoth = [&](const json::Value& fields) {
        return client->setAll({{paths[0], fields}, {paths[1], fields}}, cloud::Client::NextSerial);
    };
    std::vector<Task<cloud::Look>> looks;
    for (int moment = 0; moment < 100; ++moment) {
        // The writes aren't waited for, so reads by the other client fall between them. A look may
        // catch any moment, but both documents must show the same one.
        run(writeBoth(json::Value::Object{{"moment", moment}}));
        looks.push_back(other->getAll(paths));
    }
    for (const Task<cloud::Look>& look : looks) {
        const std::vector<cloud::Snapshot> both = wait(look).documents;
        EXPECT_EQ(both.at(0).fields["moment"].text(), both.at(1).fields["moment"].text());
    }
    // Writing an empty value in place of fields removes the document.
    wait(writeBoth({}));
    EXPECT_FALSE(wait(players.document("gear").get()).exists);
}

TEST_P(CloudContract, NamesCantLeadElsewhere) {
    for (const char* bad : {"", ".", "..", "a/b", "a\n"}) {
        // The refusal comes from the call itself, before there is a task to wait for.
        EXPECT_THROW(players.document(bad), std::invalid_argument);
        EXPECT_THROW(players.document("anna").collection(bad), std::invalid_argument);
    }
}

TEST_P(CloudContract, QueriesFilterOrderAndLimit) {
    using enum cloud::Query::Is;
    using Order = cloud::Query::Order;
    // The ids are stored out of order, to show that results are sorted. 700 and 700.0 must tie,
    // 1e3 must count as 1000, "f" has no score, and "g" holds texts where the others hold numbers.
    const std::pair<const char*, const char*> documents[] = {
        {"d", R"({"table":1,"score":700})"},    {"b", R"({"table":1,"score":700.0,"name":"x' or 1=1 --"})"},
        {"a", R"({"table":1,"score":90.5})"},   {"c", R"({"table":1,"score":1e3})"},
        {"e", R"({"table":2,"score":800})"},    {"f", R"({"table":1})"},
        {"g", R"({"table":"1","score":"900"})"}};
    for (const auto& [id, fields] : documents) run(players.document(id).set(json::Value::parse(fields)));
    const json::Value elsewhere = json::Value::Object{{"table", 1}, {"score", 750}};
    if (!host) run(players.document("a").collection("pets").document("x").set(elsewhere));  // a host has no such place
    // "pvp_season/12" begins with the text "pvp_season/1", so matching paths by a bare prefix
    // would let "y" into the results.
    run(cloud::Collection(*client, "pvp_season/12", "pvp_col").document("y").set(elsewhere));

    const cloud::Query::Filter first{"table", Equal, 1};
    EXPECT_EQ(idsOf({}), "abcdefg");
    EXPECT_EQ(idsOf({{first}}), "abcdf");
    // Ordering by score leaves out "f", which has none. The rest run 90.5, 700, 700, 1000, and the
    // tie between b and d is settled by id.
    EXPECT_EQ(idsOf({{first}, Order{"score"}}), "abdc");
    // Only the scores are reversed: the tied b and d still come in rising order of id.
    EXPECT_EQ(idsOf({{first, {"score", LessOrEqual, 700}}, Order{"score", true}}), "bda");
    // The "900" of "g" is text and so isn't greater than a number, which leaves c with 1000 and e
    // with 800.
    EXPECT_EQ(idsOf({{{"score", Greater, 700.0}}, Order{"score", true}}), "ce");
    EXPECT_EQ(idsOf({{first}, Order{"score", true}, 2}), "cb");
    EXPECT_EQ(idsOf({{{"name", Equal, "x' or 1=1 --"}}}), "b");
    // Quotes in a field's name must not break out of the query any more than those in a value.
    EXPECT_EQ(idsOf({{{"') or 1=1 --", Equal, 1}}}), "");

    run(players.document("a").update({{{"table"}, 2}}));
    run(players.document("b").set(json::Value::Object{{"score", 1}}));
    run(players.document("c").remove());
    // "a" moved to table 2, "b" lost its table because set() replaces the whole document, and "c"
    // is gone.
    EXPECT_EQ(idsOf({{first}}), "df");
    EXPECT_EQ(sortedJson(wait(players.find({{{"table", Equal, 2}}})).at(0).fields), R"({"score":90.5,"table":2})");
}

TEST_P(CloudContract, IncrementsOfSeveralClientsAllCount) {
    const std::string id = wait(players.add(json::Value::Object{{"platform", 0}}));
    EXPECT_NE(wait(players.add(json::Value::Object())), id);
    std::vector<Task<>> joins;
    // Odd numbers go through one client and even ones through the other, all begun before the
    // first is waited for. The counter doesn't exist yet, so it starts from nothing and must reach
    // 20. Each update also writes a member of its own, so an overwritten one would show in the
    // size.
    for (int i = 0; i < 20; ++i)
        joins.push_back((i % 2 ? players : playersOfOther)
                            .document(id)
                            .update({cloud::increment({"joined"}, 1), {{"member", std::to_string(i)}, i}}));
    for (const Task<>& join : joins) wait(join);
    const json::Value table = wait(players.document(id).get()).fields;
    EXPECT_EQ(table["joined"].integer(), 20);
    EXPECT_EQ(table["member"].as<json::Value::Object>()->size(), 20u);
}

TEST_P(CloudContract, AListenerHearsTheStateThenOthersChangesUntilItsStopOrTheClients) {
    std::vector<std::string> heard;
    CancelSource stop;
    players.document("anna").listen(
        [&](const auto& now) { heard.push_back(now.exists ? now.fields.toJson() : "none"); }, stop.token());
    // The first call tells the present state, here that there is no document. Waiting for it keeps
    // the later write from being taken for the first state.
    stepUntil([&] { return heard.size() == 1; });
    wait(playersOfOther.document("anna").set(json::Value::Object{{"level", 1}}));
    stepUntil([&] { return heard.size() == 2; });
    // A hundred idle frames give a repeated telling time to show up.
    stepUntil([] { return false; }, 100);
    stop.cancel();
    wait(playersOfOther.document("anna").remove());
    stepUntil([] { return false; }, 100);
    EXPECT_EQ(heard, (std::vector<std::string>{"none", R"({"level":1})"}));

    players.document("anna").listen([&](const auto&) { heard.push_back("late"); }, {});
    // This listener has no stop token, so only the end of its client can silence it. No step runs
    // in between, so not even its first state is heard. players refers to the client and mustn't
    // be used from here on.
    client.reset();  // the game starts anew
    stepUntil([] { return false; }, 100);
    EXPECT_EQ(heard.size(), 2u);
}

}  // namespace
