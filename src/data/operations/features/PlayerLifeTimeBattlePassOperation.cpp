/*
 * Handles four lasting reward passes, each with a free, a premium and an elite track. Progress is
 * not stored here: it is read at each call from the world, looting and character data that other
 * parts of the game change. What the passes do store is the list of claimed milestones for each
 * track. A claim needs enough progress, an open track and a milestone not yet taken on that track,
 * and the shop's purchases decide which paid tracks are open. ClaimMilestone records the claim and
 * answers the reward without granting it.
 */
#include "data/operations/features/PlayerLifeTimeBattlePassOperation.h"

#include "core/tables/features/BattlePassConfig.h"
#include "data/documents/PlayerLootingData.h"
#include "data/documents/PlayerResourceInventoryData.h"
#include "data/documents/PlayerSegmentData.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/features/FeatureRules.h"
#include "data/operations/looting/PlayerLootingOperation.h"
#include "data/operations/shop/PlayerShopOperation.h"

namespace Runtime {

using namespace FeatureRules;
using engine::Ref;

namespace {

using Passes = PlayerLifeTimeBattlePassOperation;

// CanClaimAnyReward and GetClaimProgress go through this list, so a track that is missing here is
// neither offered nor counted.
constexpr BattlePassRewardType ALL_TRACKS[] = {BattlePassRewardType::Free, BattlePassRewardType::Premium,
                                               BattlePassRewardType::Elite};

}  // namespace

Passes::PlayerLifeTimeBattlePassOperation(Ref<PlayerSegmentData> data, Ref<PlayerWorldData> worldData,
                                          Ref<PlayerLootingData> lootingData,
                                          Ref<PlayerResourceInventoryData> resourceData,
                                          Ref<PlayerShopOperation> shopOperation,
                                          Ref<PlayerLootingOperation> lootingOperation)
    : _data(std::move(data)),
      _worldData(std::move(worldData)),
      _lootingData(std::move(lootingData)),
      _resourceData(std::move(resourceData)),
      _shopOperation(std::move(shopOperation)),
      _lootingOperation(std::move(lootingOperation)) {
    // Pointers to the stored references let the loop put a missing record into the player's data
    // itself. A pass added later needs its place here, in GetBattlePassData and in
    // GetCurrentProgress.
    for (Ref<PlayerLifeTimeBattlePassData>* pass :
         {&_data->LifeTimeBattlePassDefeatZombieData, &_data->LifeTimeBattlePassMapTycoonData,
          &_data->LifeTimeBattlePassCollectCharacterData, &_data->LifeTimeBattlePassLevelUpCrowbarData}) {
        if (!*pass) *pass = engine::make<PlayerLifeTimeBattlePassData>();
        Complete((*pass)->BattlePassClaimedMilestoneNormalRewards, (*pass)->BattlePassClaimedMilestoneProRewards,
                 (*pass)->BattlePassClaimedMilestoneEliteRewards);
    }
}

// A type without a pass gives null, which the claim methods test before they go on.
Ref<PlayerLifeTimeBattlePassData> Passes::GetBattlePassData(BattlePassType type) const {
    switch (type) {
        case BattlePassType::MapTycoon:
            return _data->LifeTimeBattlePassMapTycoonData;
        case BattlePassType::KillZombie:
            return _data->LifeTimeBattlePassDefeatZombieData;
        case BattlePassType::CollectCharacter:
            return _data->LifeTimeBattlePassCollectCharacterData;
        case BattlePassType::LevelUpCrowbar:
            return _data->LifeTimeBattlePassLevelUpCrowbarData;
        default:
            return nullptr;
    }
}

const BattlePassConfigItem& Passes::GetConfig(BattlePassType type) const {
    return FirstRow(RowsOf<BattlePassConfig>(), &BattlePassConfigItem::type, type);
}

const std::vector<BattlePassMilestoneConfigItem>& Passes::GetMilestones(BattlePassType type) const {
    return GetConfig(type).milestones;
}

int64_t Passes::GetCurrentProgress(BattlePassType type) const {
    switch (type) {
        case BattlePassType::MapTycoon:
            // World 3, stage 7 gives 307, and milestones of this pass must state their requirement
            // in the same form. The order holds as long as stages stay below 100: stage 100 of
            // world 3 would equal stage 0 of world 4.
            return int64_t(_worldData->CurrentWorldId) * 100 + _worldData->CurrentStageId;
        case BattlePassType::KillZombie:
            return _lootingData->LootingEnemyIdNumber;
        case BattlePassType::CollectCharacter:
            // The list of characters may not exist yet, which counts as owning none.
            return _resourceData->OwnedCharacters ? int64_t(_resourceData->OwnedCharacters.size()) : 0;
        case BattlePassType::LevelUpCrowbar:
            return _lootingOperation->LootingBoxLevel();
        default:
            return 0;
    }
}

MilestonePair<BattlePassMilestoneConfigItem> Passes::GetCurrentMilestone(BattlePassType type) const {
    return MilestonesAround(GetMilestones(type), &BattlePassMilestoneConfigItem::required, GetCurrentProgress(type));
}

// ---- Tracks

bool Passes::IsPremiumUnlocked(BattlePassType type) const {
    // The elite product includes the premium track, so its buyer can claim on both without buying
    // premium.
    return _shopOperation->IsBought(GetConfig(type).premiumIapProductId) || IsEliteUnlocked(type);
}

bool Passes::IsEliteUnlocked(BattlePassType type) const {
    return _shopOperation->IsBought(GetConfig(type).eliteIapProductId);
}

// A reward type outside the three tracks is refused, whatever has been bought.
bool Passes::HasTrack(BattlePassType type, BattlePassRewardType rewardType) const {
    if (rewardType == BattlePassRewardType::Premium) return IsPremiumUnlocked(type);
    if (rewardType == BattlePassRewardType::Elite) return IsEliteUnlocked(type);
    return rewardType == BattlePassRewardType::Free;
}

// ---- Claims

engine::List<int32_t> Passes::Claimed(BattlePassType type, BattlePassRewardType rewardType) const {
    // ClaimMilestone adds to the list that this answers, so the handle has to share its contents
    // with the stored one; a separate copy would lose the claim. Without a pass the handle is
    // empty, and callers must test for that.
    const Ref<PlayerLifeTimeBattlePassData> pass = GetBattlePassData(type);
    if (!pass) return {};
    return rewardType == BattlePassRewardType::Free    ? pass->BattlePassClaimedMilestoneNormalRewards
           : rewardType == BattlePassRewardType::Elite ? pass->BattlePassClaimedMilestoneEliteRewards
                                                       : pass->BattlePassClaimedMilestoneProRewards;
}

bool Passes::IsMilestoneClaimed(BattlePassType type, int milestoneId, BattlePassRewardType rewardType) const {
    const engine::List<int32_t> claimed = Claimed(type, rewardType);
    return claimed && claimed.contains(milestoneId);
}

bool Passes::CanClaimMilestone(BattlePassType type, int milestoneId, BattlePassRewardType rewardType) const {
    if (!GetBattlePassData(type) || IsMilestoneClaimed(type, milestoneId, rewardType)) return false;
    const auto& milestone = FirstRow(GetMilestones(type), &BattlePassMilestoneConfigItem::milestoneId, milestoneId);
    // The id test refuses a milestone that is not in the table, whose empty requirement any
    // progress would meet.
    return milestone.milestoneId != 0 && GetCurrentProgress(type) >= milestone.required && HasTrack(type, rewardType);
}

// An empty answer means that the claim was refused. The claim is recorded before the message goes
// out, so a listener already sees it as taken.
ResourceData Passes::ClaimMilestone(BattlePassType type, int milestoneId, BattlePassRewardType rewardType) {
    if (!CanClaimMilestone(type, milestoneId, rewardType)) return {};
    Claimed(type, rewardType).add(milestoneId);
    Announce(LifeTimeBattlePassMilestoneUpdatedMessage{type, milestoneId, rewardType});
    const auto& milestone = FirstRow(GetMilestones(type), &BattlePassMilestoneConfigItem::milestoneId, milestoneId);
    return rewardType == BattlePassRewardType::Free    ? milestone.freeReward
           : rewardType == BattlePassRewardType::Elite ? milestone.eliteReward
                                                       : milestone.premiumReward;
}

bool Passes::CanClaimAnyReward(BattlePassType type) const {
    const int64_t progress = GetCurrentProgress(type);
    for (const BattlePassMilestoneConfigItem& milestone : GetMilestones(type)) {
        // Relies on milestones sorted by rising requirement. With 5, 10 and 20 and a progress of
        // 12, the first two are tested and the loop stops at 20.
        if (milestone.required > progress) break;
        for (const BattlePassRewardType track : ALL_TRACKS)
            if (CanClaimMilestone(type, milestone.milestoneId, track)) return true;
    }
    return false;
}

// Tracks that are not open count on neither side. With 10 milestones the total is 10 for a free
// player, 20 with premium and 30 with elite, so a purchase raises the total and lowers the share
// already claimed.
Passes::ClaimProgress Passes::GetClaimProgress(BattlePassType type) const {
    ClaimProgress progress;
    for (const BattlePassRewardType track : ALL_TRACKS) {
        // The test for a pass also guards the next lines, which take the size of a list that would
        // not exist.
        if (!GetBattlePassData(type) || !HasTrack(type, track)) continue;
        progress.claimedCount += int(Claimed(type, track).size());
        progress.totalCount += int(GetMilestones(type).size());
    }
    return progress;
}

}  // namespace Runtime
