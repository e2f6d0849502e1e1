#include "RankTest.h"
#include "data/operations/events/PlayerGeneralRankOperation.h"
#include "support/FailingCloud.h"
#include "ui/save/AccountActions.h"

namespace Runtime {
namespace {

struct Leaderboards : RankTest {
    const RankBoard board{EventId::BoatBreaker, 9000};
    std::string me = signIn(), tableId;
    int place = 0;

    engine::Task<bool> request(int score) {
        const auto store = [this](std::string id) {
            tableId = id;
            return engine::Task<>();
        };
        const auto rank = [=, this](const auto& table) { place = Ranking::Of(score, {}, table).playerRank; };
        return ranks().JoinOrRefresh({board, tableId, score, store, rank});
    }
    bool load(int score) { return finish(request(score)); }
    std::string sent() { return hosted(board, tableId)["member"][me]["3"].text(); }
    size_t tables() { return finish(ranks().GetAllRankBoards(board)).size(); }
};

TEST_F(Leaderboards, JoinsTheEmptiestTableWithRoomOnce) {
    host(board, "full", R"({"count_joined": 50, "platform": 0})");
    host(board, "foreign", R"({"count_joined": 1, "platform": 4})");
    const auto twin = request(5);
    ASSERT_TRUE(load(5));
    EXPECT_EQ(tables(), 3u);
    EXPECT_EQ(hosted(board, tableId)["count_joined"].integer(), 1);

    finish(tablesOf(board).document(std::exchange(tableId, "")).remove());
    host(board, "seven", R"({"count_joined": 7, "platform": 0})");
    host(board, "three", R"({"count_joined": 3, "platform": 0})");
    ASSERT_TRUE(load(12345));
    EXPECT_EQ(tableId, "three");
    EXPECT_EQ(hosted(board, tableId)["count_joined"].integer(), 4);
    EXPECT_EQ(sent(), "12.3K");

    const RankBoard unlimited{RushEventType::Star, 1};
    host(unlimited, "all that a host takes", R"({"count_joined": 500, "platform": 0})");
    finish(ranks().TryGetOrCreateNewRankTable(unlimited, 5));
    EXPECT_EQ(finish(ranks().GetAllRankBoards(unlimited)).size(), 2u);
}

TEST_F(Leaderboards, ReadsOnceInTheDelayAndLeavesATableThatHasGone) {
    ASSERT_TRUE(load(5));
    sendAs("Ada", board, tableId, "9");
    ASSERT_TRUE(load(6));
    EXPECT_EQ(place, 1);
    EXPECT_EQ(sent(), "6");
    skipHours(0.1);
    ASSERT_TRUE(load(6));
    EXPECT_EQ(place, 2);

    // The player's other device has sent less, then more.
    for (const auto& [other, kept] : {std::pair("2", "6"), {"8", "8"}}) {
        sendAs(me, board, tableId, other);
        skipHours(0.1);
        ASSERT_TRUE(load(6));
        EXPECT_EQ(sent(), kept);
    }

    finish(tablesOf(board).document(tableId).remove());
    skipHours(0.1);
    EXPECT_FALSE(load(6));
    EXPECT_EQ(tableId, "");
}

TEST_F(Leaderboards, WhatFailedLeavesNoTableAndCountsAsUnsent) {
    FailingCloud cloud;
    expectTrouble("Query failed");
    expectTrouble("exception:refused");
    cloud.fail(FailingCloud::Request::Find);
    EXPECT_FALSE(load(5));
    cloud.mend();
    EXPECT_EQ(tables(), 0u);

    const auto late = request(5);
    player().PlayerGeneralRankOperation->ClearDataForNewSeason(board.targetId);
    EXPECT_FALSE(finish(late));
    EXPECT_EQ(tableId, "");

    ASSERT_TRUE(load(5));
    cloud.fail(FailingCloud::Request::Update);
    EXPECT_TRUE(finish(ranks().CheckAndUpdateResource(board, tableId, 8)));
    cloud.mend();
    EXPECT_FALSE(finish(ranks().CheckAndUpdateResource(board, tableId, 8)));
    EXPECT_EQ(sent(), "8");
}

TEST_F(Leaderboards, WhoSignsInWhileAnotherJoinsHasAnEntryOfHisOwn) {
    const auto before = ranks().TryGetOrCreateNewRankTable(board, 5);
    engine::the<engine::SignIn>().signOut();
    const std::string next = signIn();
    ASSERT_NE(next, me);
    const auto answer = finish(ranks().TryGetOrCreateNewRankTable(board, 7));
    finish(before);
    EXPECT_EQ(hosted(board, answer.documentId)["member"][next]["3"].text(), "7");
}

TEST_F(Leaderboards, WhoseSignInFailsKeepsHisPlace) {
    ASSERT_TRUE(load(100));
    {
        FailingCloud cloud;
        cloud.fail(FailingCloud::Request::Get);
        expectTrouble("refused on purpose");
        engine::run(AccountActions::SignIn());
        waitFor("accounts[0]");
        tap("accounts[0]");
        runUntil([&] { return usleep(2000), !lastToast.empty(); }, 60);
    }
    closeWindows();
    EXPECT_FALSE(Get<AuthenticationManager>().IsAuthenticated());
    EXPECT_EQ(signIn(), me);
    skipHours(0.1);
    ASSERT_TRUE(load(100));
    EXPECT_EQ(place, 1) << "behind himself";
}

TEST_F(Leaderboards, BelievesNoStranger) {
    host(board, "t", R"({"member": {"poser": {"0": 9999, "1": ")" + me + R"(", "2": "<size=900>x", "3": "7"},
        "upper": {"3": "5AB"}, "vast": {"3": "1zzzzzz"}, "endless": {"3": "300000000000000000000000000000000T"},
        "broken": {"0": []}, "none": 4}})");
    const auto members = finish(ranks().GetRankData(board, "t")).table->Members;
    ASSERT_EQ(members.size(), 4u);
    EXPECT_EQ(members["poser"]->UserId, "poser");
    EXPECT_EQ(members["poser"]->AvatarId, 1);
    EXPECT_EQ(members["poser"]->UserName.find('<'), std::string::npos);
    for (const char* name : {"upper", "vast", "endless"}) EXPECT_EQ(members[name]->value, 0) << name;
}

}  // namespace
}  // namespace Runtime
