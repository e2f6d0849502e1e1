#pragma once
#include <set>

#include "data/documents/BasePlayerComponent.h"
#include "data/documents/PlayerQuestData.h"
#include "engine/base/List.h"
#include "engine/base/Map.h"
#include "engine/number/BigInt.h"
#include "engine/reflect/Fields.h"
#include "engine/time/DateTime.h"

namespace Runtime {

/// A stall of the stage. What is not saved is computed while the stage runs.
struct PlayerStallData : engine::Shared {
    int32_t StallId = 0;
    int32_t Level = 0;  ///< 0 until bought
    bool IsUnlocked = false;
    engine::List<int32_t> JustOpenedMachines;
    engine::BigInt CurrentGoldGain;     ///< for one item, without BonusProfit
    engine::BigInt CurrentGoldUpgrade;  ///< gold cost of the next level
    float BonusProfit = 0;              ///< profit multiplier of the stall
    int32_t MachineNumber = 0;
    float ProduceTime = 0;  ///< seconds
    int32_t Star = 0;
    std::set<int32_t> DisplayedNewBox;  ///< machines that show their marker

    engine::BigInt GetGoldGainIncludeBonusProfit() const;
    engine::BigInt GetGoldUpgrade() const { return CurrentGoldUpgrade; }

    static void describe(engine::Fields<PlayerStallData>& f);
};

/// The player's place in the worlds and the state of the current stage.
struct PlayerWorldData : BasePlayerComponent {
    int32_t CurrentStageId = 0;  ///< 0 before the first stage
    int32_t CurrentWorldId = 0;
    engine::Map<int32_t, engine::Ref<PlayerStallData>> Stalls;
    engine::List<int32_t> Upgrades;                                  ///< in the order of their completion
    engine::Map<int32_t, int32_t> Vaults;                            ///< levels by vault
    engine::Map<int32_t, engine::Ref<PlayerQuestData>> StageQuests;  ///< by quest
    engine::List<int32_t> StageQuestsClaimedRewardsWithSavedIds;
    engine::DateTime TimeEndExtraWorker;
    engine::DateTime TimeEndProductive;
    float TimePlayInSeconds = 0;       ///< on this stage
    engine::BigInt CurrentKillTarget;  ///< dealt to the target of the stage so far
    bool IsFinishedTarget = false;
    int32_t VisualWorldId = 0;  ///< whose look the stage has
    engine::DateTime TimeStartSelectedFavoriteFood;
    int32_t SelectedFavoriteStallId = 0;

    static void describe(engine::Fields<PlayerWorldData>& f);
};

}  // namespace Runtime
