#pragma once
#include <string>
#include <vector>

#include "core/types/CharacterPetInfo.h"
#include "core/util/CharacterLootingConstant.h"
#include "engine/task/Task.h"

namespace Runtime {

class PlayerSettingsOperation;
struct PVPPlayer;
struct PlayerAuthData;
struct PlayerPVPArenaData;

/// The player's side of the arena.
class PlayerPVPArenaOperation : public engine::Shared {
public:
    PlayerPVPArenaOperation(engine::Ref<PlayerPVPArenaData> data, engine::Ref<PlayerAuthData> authData,
                            engine::Ref<PlayerSettingsOperation> settingsOperation);
    ~PlayerPVPArenaOperation() override;

    engine::Task<> InitQuests() { co_return; }
    void SetBellId(int bellId);
    int CurrentFight() const;  ///< fights fought
    int Rank() const;          ///< the arena of this season, 1 to 6
    /// Who the player is and where in the arena, made anew. It tells nothing of gear yet.
    engine::Ref<PVPPlayer> GetMyCurrentPlayer() const;
    int Elo() const;
    int PreviousSeasonRankOrder() const;

    // Fights

    engine::Ref<PVPPlayer> CurrentOpponentPlayer() const;  ///< picked for the coming fight; not saved
    void SetCurrentOpponentPlayerId(engine::Ref<PVPPlayer> pvpPlayer);
    void RemoveCurrentOpponentsCanSelectPVPPlayerIds(const std::vector<std::string>& ids);
    void IncreaseCurrentFight(bool isWin);
    static LootingStats GetPVPPlayerStatsDictionary(const PVPPlayer& player);
    static CharacterPetInfo GetPetInfo(const PVPPlayer& player);

private:
    engine::Ref<PlayerPVPArenaData> _data;
    engine::Ref<PlayerAuthData> _authData;
    engine::Ref<PlayerSettingsOperation> _settingsOperation;
    engine::Ref<PVPPlayer> _currentOpponentPlayer;
};

}  // namespace Runtime
