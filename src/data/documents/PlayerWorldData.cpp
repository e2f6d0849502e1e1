/*
 * Lists which members of a stall and of the player's world record are saved, and under which names
 * and forms. The world record takes in its base component first and then keeps its stalls in a
 * map, whose entries follow the stall's own list. What is absent from these lists, such as a
 * stall's gold gain, has to be computed again once a record is loaded. Gold income is then read
 * through one method that joins two of those computed values.
 */
#include "data/documents/PlayerWorldData.h"

#include "core/util/MathHelper.h"

namespace Runtime {

void PlayerStallData::describe(engine::Fields<PlayerStallData>& f) {
    f.saved<&PlayerStallData::StallId>("StallId", "0", "stall_id");
    f.saved<&PlayerStallData::Level>("Level", "1", "level");
    f.saved<&PlayerStallData::IsUnlocked>("IsUnlocked", "2", "is_unlocked");
    f.saved<&PlayerStallData::JustOpenedMachines>("JustOpenedMachines", "3", "just_opened_machines");
}

void PlayerWorldData::describe(engine::Fields<PlayerWorldData>& f) {
    f.base<BasePlayerComponent>();
    // The numeric keys have gaps, 4 to 9 and 18. A new member needs a key that no other line of
    // this record uses.
    f.saved<&PlayerWorldData::CurrentStageId>("CurrentStageId", "0", "current_stage_id");
    f.saved<&PlayerWorldData::CurrentWorldId>("CurrentWorldId", "1", "current_world_id");
    f.saved<&PlayerWorldData::Stalls>("Stalls", "2", "stalls", engine::CloudForm::StringMap);
    f.saved<&PlayerWorldData::Upgrades>("Upgrades", "3", "upgrades");
    f.saved<&PlayerWorldData::Vaults>("Vaults", "10", "vaults", engine::CloudForm::StringMap);
    f.saved<&PlayerWorldData::StageQuests>("StageQuests", "11", "stage_quests", engine::CloudForm::StringMap);
    f.saved<&PlayerWorldData::StageQuestsClaimedRewardsWithSavedIds>("StageQuestsClaimedRewardsWithSavedIds", "12",
                                                                     "stage_quests_claimed_rewards");
    f.saved<&PlayerWorldData::TimeEndExtraWorker>("TimeEndExtraWorker", "13", "time_end_extra_worker");
    f.saved<&PlayerWorldData::TimeEndProductive>("TimeEndProductive", "14", "time_end_productive");
    f.saved<&PlayerWorldData::TimePlayInSeconds>("TimePlayInSeconds", "15", "time_play_in_seconds");
    f.saved<&PlayerWorldData::CurrentKillTarget>("CurrentKillTarget", "16", "current_kill_target",
                                                 engine::CloudForm::BigLenient);
    f.saved<&PlayerWorldData::IsFinishedTarget>("IsFinishedTarget", "17", "is_finished_target");
    f.saved<&PlayerWorldData::VisualWorldId>("VisualWorldId", "19", "19");
    f.saved<&PlayerWorldData::TimeStartSelectedFavoriteFood>("TimeStartSelectedFavoriteFood", "20", "20");
    f.saved<&PlayerWorldData::SelectedFavoriteStallId>("SelectedFavoriteStallId", "21", "21");
}

// Works out the product on each call and stores nothing, so a change to either factor shows at
// once. Neither factor is saved, and BonusProfit starts at 0 rather than 1, so both must be
// computed first.
engine::BigInt PlayerStallData::GetGoldGainIncludeBonusProfit() const {
    return MathHelper::MultiplyCeil(CurrentGoldGain, BonusProfit);
}

}  // namespace Runtime
