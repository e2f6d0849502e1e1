#pragma once
#include <string>
#include <vector>

#include "data/documents/PlayerPVPArenaData.h"

namespace engine::cloud {
struct Snapshot;
}

namespace Runtime {

using PVPPlayers = std::vector<engine::Ref<PVPPlayer>>;

/// Where public profiles come from: the player's own documents, another profile, the hosted database.
struct PVPProfiles {
    static constexpr int LONGEST_NAME = 24;  ///< letters
    static constexpr int HIGHEST_ELO = 1'000'000'000;

    /// All that the player wears and owns. The score is made from the rating that the profile has already.
    static void PopulateWithLocalData(PVPPlayer& profile);
    /// All but who it is and where in the season.
    static void PopulateWithOtherData(PVPPlayer& profile, const PVPPlayer& newer);
    /// Enough to find or show a place.
    static engine::Ref<PVPPlayer> Light(int elo, std::string playerId, int avatarId, int seasonTableId);

    /// Other clients write these documents, the player's own too, so this is the only way to read one. None, and a line
    /// in the log, when it is no profile.
    static engine::Ref<PVPPlayer> FromDocument(const engine::cloud::Snapshot& document);
    /// A copy with only what our tables know and the game can hold. It has all its lists.
    static engine::Ref<PVPPlayer> KnownPartOf(const PVPPlayer& profile);
    static std::string PlainName(const std::string& name);  ///< one short line in which no tag can begin

    /// In the stored order. A text that is no log is an empty one.
    static std::vector<PVPLogItemData> ReadLog(const std::string& seasonLogData);
    static std::string WriteLog(const std::vector<PVPLogItemData>& log);
    static void SortNewestFirst(std::vector<PVPLogItemData>& log);
};

}  // namespace Runtime
