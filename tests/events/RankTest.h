#pragma once
#include "data/cloud/AuthenticationManager.h"
#include "data/cloud/FirestoreSaveLoadService.h"
#include "data/leaderboards/GeneralRankService.h"
#include "support/FeatureTest.h"

namespace Runtime {

/// A player among others on the hosted leaderboards.
class RankTest : public FeatureTest {
protected:
    static GeneralRankService& ranks() { return Get<GeneralRankService>(); }
    static engine::cloud::Collection tablesOf(const RankBoard& board) {
        return Get<FirestoreSaveLoadService>().Collection("general_rank").document(board.document).collection("data");
    }

    /// `fields` is JSON.
    void host(const RankBoard& board, const std::string& tableId, const std::string& fields) {
        finish(tablesOf(board).document(tableId).set(engine::json::Value::parse(fields)));
    }
    engine::json::Value hosted(const RankBoard& board, const std::string& tableId) {
        return finish(tablesOf(board).document(tableId).get()).fields;
    }
    /// As a stranger's device does it.
    void sendAs(const std::string& name, const RankBoard& board, const std::string& tableId, const std::string& score,
                int avatarId = 2) {
        const engine::cloud::Fields entry{{"0", avatarId}, {"1", name}, {"2", name}, {"3", score}};
        finish(tablesOf(board).document(tableId).update({{{"member", name}, entry}}));
    }
    static std::string myId() { return Ranking::PlayerRow(0)->Id; }
    void waitUntilLoaded(const std::string& window, Place place = Place::current()) {
        waitFor(window, place);
        runUntil([&] { return !find(window + "/_loading"); }, 10, place);
        settle(place);
    }
    std::string signIn() {
        const std::string id = finish(engine::the<engine::SignIn>().signInAnonymously()).id;
        Get<AuthenticationManager>().SetUpPlayerIdAndNotReload();
        return id;
    }
};

}  // namespace Runtime
