/*
 * Derives the shared answers about a mini event from the virtual getters that each event
 * overrides: whether its season runs, which milestone is next, what can still be bought and which
 * wheel rewards are due. Nothing is stored or changed here, so every call reflects what the
 * getters say at that moment.
 */
#include "data/operations/events/IPlayerMiniGameEventOperation.h"

#include <algorithm>

#include "core/Get.h"
#include "core/time/TimeManager.h"
#include "data/documents/PlayerQuestData.h"

namespace Runtime {

bool IPlayerMiniGameEventOperation::IsCanShow() const { return IsCanShow(StartTime(), EndTime()); }

bool IPlayerMiniGameEventOperation::IsCanShow(engine::DateTime startTime, engine::DateTime endTime) {
    // Read once so that both comparisons use the same instant; the start and the end themselves
    // count as inside.
    const engine::DateTime now = Get<TimeManager>().Now();
    return startTime <= now && now <= endTime;
}

double IPlayerMiniGameEventOperation::GetRemainTime() const {
    return (EndTime() - Get<TimeManager>().Now()).totalSeconds();
}

double IPlayerMiniGameEventOperation::GetRemainTimeToStart() const {
    return (StartTime() - Get<TimeManager>().Now()).totalSeconds();
}

// The id is taken before the claim is tested, so the last one remains when all are claimed. With
// ids 1, 2, 3 and only 1 claimed the answer is 2; without milestones it is 0.
int IPlayerMiniGameEventOperation::CurrentTargetMilestoneId() const {
    int id = 0;
    for (const MiniEventGameMilestoneConfigItem& milestone : GetMilestones()) {
        id = milestone.milestoneId;
        if (!IsClaimedMilestone(id)) break;
    }
    return id;
}

int IPlayerMiniGameEventOperation::GetProductBuyTimeLimit(IAPProductId productId) const {
    for (const BoughtIAPProductIdEventLimit& limit : GetIAPProductIds())
        if (limit.iapProductId == productId) return limit.limitBuyProductId;
    return 0;
}

bool IPlayerMiniGameEventOperation::CanBoughtProductId(IAPProductId productId) const {
    // A limit of 2 allows a purchase after one and refuses it after two. A product that isn't
    // listed has limit 0 and is refused.
    return GetCurrentBoughtTime(productId) < GetProductBuyTimeLimit(productId);
}

IPlayerMiniGameEventOperation::PassStep IPlayerMiniGameEventOperation::GetCurrentMileStoneId() const {
    const auto& none = EmptyRow<MiniEventBattlePassMilestoneConfigItem>();
    return {none, none};
}

engine::Ref<PlayerQuestData> IPlayerMiniGameEventOperation::TryGetPlayerQuestData(int) const { return nullptr; }

const MiniEventLuckyWheelConfigItem& IPlayerMiniGameEventOperation::GetLuckyWheelConfigItem() const {
    return EmptyRow<MiniEventLuckyWheelConfigItem>();
}

bool IPlayerMiniGameEventOperation::CanClaimLuckyWheelMilestoneReward(int milestoneId) const {
    const MiniEventLuckyWheelConfigItem& wheel = GetLuckyWheelConfigItem();
    // A dataId of 0 stands for no wheel. It has to be ruled out first, or 0 spins would satisfy a
    // requirement of 0.
    if (wheel.dataId == 0 || IsClaimedLuckyWheelMilestoneReward(milestoneId)) return false;
    const auto& row = FirstRow(wheel.milestones, &MiniEventLuckyWheelMilestoneConfigItem::milestoneId, milestoneId);
    return CurrentLuckyWheelSpin() >= row.milestoneRequired;
}

bool IPlayerMiniGameEventOperation::CanClaimAnyLuckyWheelMilestoneReward() const {
    return std::ranges::any_of(GetLuckyWheelConfigItem().milestones,
                               [this](const auto& row) { return CanClaimLuckyWheelMilestoneReward(row.milestoneId); });
}

}  // namespace Runtime
