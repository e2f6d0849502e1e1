// For some days after a larger purchase, further dollars reach milestones.
#include "core/bus/WorldMessenger.h"
#include "core/messages/ShopMessages.h"
#include "core/tables/shop/UpsaleConfig.h"
#include "data/documents/PlayerShopData.h"
#include "data/operations/SeasonShelf.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "data/operations/shop/ShopRuleHelpers.h"

namespace Runtime {

using namespace ShopRules;

static const UpsaleConfigItem& UpsaleRules() { return Table<UpsaleConfig>().Data(); }

/// What was spent and claimed.
static SeasonShelf UpsaleShelf(PlayerShopData& data) {
    // UpsaleTriggeredTime isn't among these values. When an upsale runs out, StartUpsaleCooldown
    // leaves that time as it was, so it still fits if the upsale comes back.
    return SeasonShelf("upsale")
        .Value("triggered", data.IsTriggeredUpsale)
        .Value("group", data.UpsaleGroup)
        .Value("spent", data.UpsaleAccumulateDollars)
        .Value("spent before", data.BaseDollarWhenTriggerUpsale)
        .Value("claimed", data.ListUpsaleGroupClaimed);
}

/// Only a clock that ran ahead can have ended one whose time isn't over.
static void ReturnToUpsale(PlayerShopData& data) {
    const auto start = SeasonShelf::Unfinished("upsale", UpsaleRules().duration);
    if (!start) return;
    // Read before ReturnTo puts the old total back. If 30 dollars were shelved and 5 were spent
    // since, the total becomes 35.
    const float spentSince = data.UpsaleAccumulateDollars;
    UpsaleShelf(data).ReturnTo(*start);
    data.UpsaleAccumulateDollars += spentSince;
}

bool PlayerShopOperation::CheckAndTriggerUpsale(const IAPConfigItem& item) {
    // IsShowingUpsale does more than answer: it closes an upsale whose time is over, which also
    // clears the dollars.
    if (_data->IsTriggeredUpsale && !IsShowingUpsale()) return false;
    // Added before the checks below, so purchases count towards milestones while an upsale runs,
    // and towards the next trigger during the cooldown.
    const float dollars = _data->UpsaleAccumulateDollars += item.cost;
    if (_data->IsTriggeredUpsale || GetRemainUpsaleCooldownTime() > 0) return false;
    if (dollars < UpsaleRules().minMoneyTriggeredRequired || !HasPurchasedStarterPack()) return false;

    int groupId = 1;
    // The last group that fits wins, so groups must be listed by rising moneyRequired. With groups
    // at 10, 50 and 100 dollars, 60 dollars choose the second. When none fits, group 1 stays.
    for (const UpsaleGroupItem& group : UpsaleRules().upsaleGroups)
        if (group.moneyRequired <= dollars) groupId = group.dataRewardId;
    SetUpsaleGroup(groupId);
    return true;
}

void PlayerShopOperation::SetUpsaleGroup(int upsaleGroupId) {
    _data->UpsaleGroup = upsaleGroupId;
    _data->IsTriggeredUpsale = true;
    _data->UpsaleTriggeredTime = Now();
    // The purchase that triggers the upsale is part of this base, so milestones count only what is
    // spent afterwards.
    _data->BaseDollarWhenTriggerUpsale = _data->UpsaleAccumulateDollars;
    WorldMessenger::Publish(ShopScope{}, UpdateUpsaleTriggeredMessage{});
}

bool PlayerShopOperation::HasPurchasedStarterPack() const {
    using enum IAPProductId;
    return IsBought(StarterPackAmethyst) || IsBought(StarterPackTopaz) || IsBought(StarterPackRuby);
}

// Not a plain question: it may bring back a shelved upsale or end the current one, which is why it
// isn't const.
bool PlayerShopOperation::IsShowingUpsale() {
    if (!_data->IsTriggeredUpsale) ReturnToUpsale(*_data);
    if (!_data->IsTriggeredUpsale || _data->UpsaleGroup <= 0) return false;
    if (GetRemainTimeToEndUpsale() > 0) return true;
    // Must come before StartUpsaleCooldown, which clears the values to be shelved.
    UpsaleShelf(*_data).Leave(_data->UpsaleTriggeredTime.unixSeconds());
    StartUpsaleCooldown();
    return false;
}

double PlayerShopOperation::GetRemainTimeToEndUpsale() const {
    return SecondsUntil(After(_data->UpsaleTriggeredTime, UpsaleRules().duration));
}

double PlayerShopOperation::GetRemainUpsaleCooldownTime() const {
    // The time to the end is negative once the upsale is over, so the sum shrinks from there. One
    // that ended an hour ago with a 24-hour cooldown gives 23 hours.
    return GetRemainTimeToEndUpsale() + UpsaleRules().cooldownDisplayNextTime;
}

// Serves both ends, by time and by the last claim. With a duration of 3 days, an upsale finished
// on its first day gets a start 3 days before now; one that ran out keeps its start. The group id
// is left in place, so IsTriggeredUpsale must be asked before it.
void PlayerShopOperation::StartUpsaleCooldown() {
    _data->IsTriggeredUpsale = false;
    // One that ends early seems to have begun earlier, so that the cooldown counts from now.
    _data->UpsaleTriggeredTime = std::min(_data->UpsaleTriggeredTime, After(Now(), -UpsaleRules().duration));
    _data->UpsaleAccumulateDollars = _data->BaseDollarWhenTriggerUpsale = 0;
    _data->ListUpsaleGroupClaimed.clear();
}

const UpsaleGroupItem& PlayerShopOperation::GetCurrentUpsaleGroup() const {
    return FirstRow(UpsaleRules().upsaleGroups, &UpsaleGroupItem::dataRewardId, _data->UpsaleGroup);
}

float PlayerShopOperation::UpsaleAccumulateDollars() const { return _data->UpsaleAccumulateDollars; }
float PlayerShopOperation::GetBaseDollarWhenTriggerUpsale() const { return _data->BaseDollarWhenTriggerUpsale; }
int PlayerShopOperation::UpSaleGroupId() const { return _data->UpsaleGroup; }
const IAPConfigItem& PlayerShopOperation::GetMinIAPConfigItem() const { return Product(IAPProductId::HiddenStash1); }

bool PlayerShopOperation::IsMilestoneGroupClaimed(int milestoneGroupId) const {
    return _data->ListUpsaleGroupClaimed.contains(milestoneGroupId);
}

// Tells whether the milestone is reached, not whether it was claimed. With a base of 20 dollars
// and an offset of 15, it is reached at a total of 35.
bool PlayerShopOperation::CanClaimUpsale(int milestoneGroupId) const {
    const UpsaleGroupItem& group = GetCurrentUpsaleGroup();
    const float offset = FirstRow(group.milestones, &UpsaleMilestoneItem::rewardId, milestoneGroupId).moneyOffset;
    // A dataRewardId of 0 marks a group that wasn't found; without this test nothing would have to
    // be spent for it.
    return group.dataRewardId != 0 && UpsaleAccumulateDollars() >= GetBaseDollarWhenTriggerUpsale() + offset;
}

// Leaves out milestones already claimed, unlike CanClaimUpsale.
bool PlayerShopOperation::CanClaimAnyUpsaleReward() const {
    return std::ranges::any_of(GetCurrentUpsaleGroup().milestones, [this](const UpsaleMilestoneItem& milestone) {
        return UpsaleAccumulateDollars() > GetBaseDollarWhenTriggerUpsale() + milestone.moneyOffset &&
               !IsMilestoneGroupClaimed(milestone.rewardId);
    });
}

void PlayerShopOperation::ClaimUpsale(int milestoneGroupId) {
    // Added before the check below, so the claim that completes the group also ends the upsale.
    _data->ListUpsaleGroupClaimed.add(milestoneGroupId);
    const auto isClaimed = [this](const UpsaleMilestoneItem& step) { return IsMilestoneGroupClaimed(step.rewardId); };
    if (std::ranges::all_of(GetCurrentUpsaleGroup().milestones, isClaimed)) {
        // Clears the list of claims, so it may run only after the milestones have been compared
        // with it.
        StartUpsaleCooldown();
        WorldMessenger::Publish(ShopScope{}, UpdateUpsaleTriggeredMessage{});
    }
    WorldMessenger::Publish(ShopScope{}, UpdateUpsaleClaimedMessage{});
}

}  // namespace Runtime
