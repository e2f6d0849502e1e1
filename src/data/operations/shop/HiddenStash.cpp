// Arena wins open the steps of a stash, one after the other. Each period brings the next type of stash.
#include "core/bus/WorldMessenger.h"
#include "core/messages/DataMessages.h"
#include "core/tables/shop/HiddenStashConfig.h"
#include "data/documents/PlayerShopData.h"
#include "data/operations/SeasonShelf.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "data/operations/shop/ShopRuleHelpers.h"

namespace Runtime {

using namespace ShopRules;

// Keeps the progress of the arena stash: the wins, the last step claimed, the chosen option and
// the type in turn. The stash is triggered once, when its feature is unlocked, and that moment is
// the starting point from which its periods are counted. CheckAndResetHiddenStash moves the
// progress to a new period, with SeasonShelf taking part in the change. Within a period wins add
// up, and a step can be claimed once the wins reach its requirement.
static const HiddenStashConfigItem& StashRules() { return Table<HiddenStashConfig>().Data(); }
static void TellOfStash() { WorldMessenger::Publish(DataScope{}, UpdatedHiddenStashMessage{}); }

TriggerAnswer PlayerShopOperation::CheckAndTriggerHiddenStash() {
    if (_data->IsHiddenStashTriggered) return {.IsTriggered = true};
    if (!IsReached(UnlockFeatureType::HiddenStash)) return {};
    _data->IsHiddenStashTriggered = true;
    // Must be set before periods are worked out, as both the reset and the remaining time count
    // from it.
    _data->HiddenStashTriggeredTime = Now();
    Get<SaveLoadManager>().Save();
    WorldMessenger::Publish(DataScope{}, TriggeredFeatureMessage{UnlockFeatureType::HiddenStash});
    return {.IsTriggered = true, .IsJustTriggered = true};
}

bool PlayerShopOperation::CheckAndResetHiddenStash() {
    const auto periodOf = [this](engine::DateTime time) {
        return Get<TimeManager>().GetTimeInIntervalWithStartPoint(time, StashRules().duration,
                                                                  _data->HiddenStashTriggeredTime);
    };
    const auto idOf = [this](int64_t period) {
        return SeasonShelf::IdOfPeriod(period, StashRules().duration, _data->HiddenStashTriggeredTime);
    };
    const int64_t period = periodOf(Now()), last = periodOf(_data->HiddenStashResetTime);
    // Even when the last reset isn't older than the current period, the change goes ahead if the
    // shelf holds something for this period.
    if (last >= period && !SeasonShelf::Holds("hidden_stash", idOf(period))) return false;
    // Runs before the fields are cleared below, so the shelf still meets the old progress. With
    // last 4 and period 5 it changes from 4 to 5; with last 7 and period 5, std::min gives 5 for
    // both.
    const bool isBack = SeasonShelf("hidden_stash")
                            .Fields(*_data, "HiddenStash")
                            .ChangePeriodTo(idOf(period), idOf(std::min(last, period)));
    // Written after the shelf has worked on the fields, so the reset time ends up as now on both
    // paths.
    _data->HiddenStashResetTime = Now();
    // On this path the progress and the type stay as the shelf left them: nothing is cleared and
    // the type doesn't advance.
    if (isBack) {
        TellOfStash();
        return true;
    }
    _data->HiddenStashCurrentKilled = _data->HiddenStashClaimedMilestoneId = _data->HiddenStashSelectOptionId = 0;
    _data->HiddenStashIAPBought.clear();
    IncreaseHiddenStashType();
    return true;
}

double PlayerShopOperation::GetRemainTimeToResetHiddenStash() const {
    return double(Get<TimeManager>().RemainTimeToNextIntervalWithStartPoint(StashRules().duration,
                                                                            _data->HiddenStashTriggeredTime));
}

const HiddenStashRewardConfigItem& PlayerShopOperation::GetCurrentHiddenStashRewardItem() const {
    const HiddenStashTypeConfigItem& type = StashRules().GetTypeData(HiddenStashCurrentType());
    // With five rewards, 2 claimed gives step 3, while 5 claimed gives step 5 again instead of a
    // sixth. The type needs at least one reward, because std::clamp requires its lower bound not
    // to exceed the upper.
    return type.GetReward(std::clamp(HiddenStashClaimedId() + 1, 1, int(type.rewards.size())));
}

bool PlayerShopOperation::CanClaimAnyHiddenStash() const {
    const HiddenStashRewardConfigItem& step = GetCurrentHiddenStashRewardItem();
    // The second test turns down the last step once it is claimed: with 5 of 5 claimed the step is
    // still 5, not 6. Claiming uses up no wins, so requiredWinMatch is measured against the total
    // of the period.
    return HiddenStashKilled() >= step.requiredWinMatch && step.rewardId == HiddenStashClaimedId() + 1;
}

void PlayerShopOperation::IncreaseHiddenStashKill() {
    ++_data->HiddenStashCurrentKilled;
    TellOfStash();
}

void PlayerShopOperation::ClaimedHiddenStashMilestone(int milestoneId) {
    _data->HiddenStashClaimedMilestoneId = milestoneId;
    TellOfStash();
}

void PlayerShopOperation::SelectHiddenStashOption(int optionId) {
    _data->HiddenStashSelectOptionId = optionId;
    TellOfStash();
}

void PlayerShopOperation::IncreaseHiddenStashType() {
    // With three types, 1 leads to 2 and 3 back to 1. A stored 0 becomes 1.
    _data->HiddenStashType = HiddenStashCurrentType() % int(StashRules().types.size()) + 1;
    TellOfStash();
}

// An empty reset time makes the next check see an older period, while the trigger time and the
// period borders stay put.
void PlayerShopOperation::UpdateHiddenStashStartTimeForTest() { _data->HiddenStashResetTime = {}; }

bool PlayerShopOperation::IsTriggeredHiddenStash() const { return _data->IsHiddenStashTriggered; }
int PlayerShopOperation::HiddenStashClaimedId() const { return _data->HiddenStashClaimedMilestoneId; }
int PlayerShopOperation::HiddenStashKilled() const { return _data->HiddenStashCurrentKilled; }

int PlayerShopOperation::HiddenStashSelectOptionId() const {
    const int option = _data->HiddenStashSelectOptionId;
    // The choice is stored unchecked, so one outside the table reads as 0, which stands for no
    // option.
    return option >= 1 && option <= int(StashRules().options.size()) ? option : 0;
}

int PlayerShopOperation::HiddenStashCurrentType() const {
    // If the table has fewer types than the stored number, the first is used: a stored 4 with
    // three types reads as 1.
    return _data->HiddenStashType <= int(StashRules().types.size()) ? _data->HiddenStashType : 1;
}

}  // namespace Runtime
