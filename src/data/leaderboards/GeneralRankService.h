#pragma once
#include <functional>
#include <map>
#include <optional>

#include "core/config/RemoteGeneralConfig.h"
#include "data/leaderboards/GeneralRankConstants.h"
#include "data/operations/events/Ranking.h"
#include "engine/task/Task.h"

namespace Runtime {

struct PVPPlayer;

/// The hosted leaderboards of all events: tables of limited size, in which each player writes one entry. It always acts
/// for the loaded player. Most callers need only JoinOrRefresh and a ScoreUpload.
class GeneralRankService : public engine::Shared {
public:
    /// No table and no failure: it doesn't exist.
    struct Answer {
        engine::Ref<CloudRankData> table{};
        std::string documentId{};
        bool failed = false;
    };
    /// The player in an event's running season.
    struct Seat {
        RankBoard board;
        std::string documentId;  ///< empty until a table is joined
        engine::BigInt score;
        /// Keeps the id of the joined table, or "" for one that has gone. May be a routine; a save follows.
        std::function<engine::Task<>(std::string documentId)> store;
        std::function<void(const engine::Ref<CloudRankData>& table)> rank{};
    };

    void Initialize();                              ///< takes the settings as they are now
    int UploadDelay(GenerateDelayType type) const;  ///< seconds

    /// Joins a table or refreshes the joined one, has it ranked and sends the score. False: tell the player, and offer
    /// to try again. Nothing is stored when the event's cache was cleared for a new season meanwhile.
    engine::Task<bool> JoinOrRefresh(Seat seat);
    /// The emptiest table of the player's platform that has room, or a new one. Who asks meanwhile gets the same.
    engine::Task<Answer> TryGetOrCreateNewRankTable(RankBoard board, engine::BigInt currentValue);
    /// The device's copy, which is read anew once in the board's delay.
    engine::Task<Answer> CheckAndUpdateCloudRankData(RankBoard board, std::string documentId);
    /// Sends the score unless it is the one sent last. True when that failed.
    engine::Task<bool> CheckAndUpdateResource(RankBoard board, std::string documentId, engine::BigInt currentValue);
    /// Writes the player's own entry and nothing else; false when it was refused. A hosted database must hold clients
    /// to the same: of `member` only the key that is the signed-in user's id, and `count_joined` only up by one.
    engine::Task<bool> UpdateRankData(RankBoard board, std::string documentId, engine::BigInt currentValue);
    engine::Task<Answer> GetRankData(RankBoard board, std::string documentId);
    /// By table id. A failed read fails the task.
    engine::Task<std::map<std::string, engine::Ref<CloudRankData>>> GetAllRankBoards(RankBoard board);
    /// Tells the table as it is, then after each change, until it is stopped; never one that is missing or unreadable.
    void StartListen(const RankBoard& board, const std::string& documentId,
                     std::function<void(const engine::Ref<CloudRankData>&)> callback, engine::Token stop);

    /// None when nothing is hosted under this id, or it can't be read. No device uploads its profile.
    engine::Task<engine::Ref<PVPPlayer>> GetDetailedPlayerInfo(int targetId, std::string userId);

private:
    engine::Task<Answer> Join(RankBoard board, engine::BigInt currentValue);
    int ReadDelay(GenerateDelayType type) const;

    RemoteGeneralConfig _remoteGeneralConfig;
    std::map<std::pair<std::string, std::string>, engine::Task<Answer>> _joins;  // by board and player
};

}  // namespace Runtime
