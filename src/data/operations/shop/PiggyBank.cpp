// Upgrades fill the bank with gems. In the first hours of each period it can be bought, milestone by milestone.
#include <algorithm>
#include <cmath>

#include "core/bus/WorldMessenger.h"
#include "core/messages/ShopMessages.h"
#include "core/tables/shop/PiggyBankConfig.h"
#include "core/util/CurrentStage.h"
#include "data/documents/PlayerShopData.h"
#include "data/operations/SeasonShelf.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "data/operations/shop/ShopRuleHelpers.h"
#include "data/operations/world/PlayerWorldOperation.h"

namespace Runtime {

using namespace ShopRules;

static const PiggyBankConfigItem& PiggyRules() { return Table<PiggyBankConfig>().Data(); }

static double SecondsOfPiggyPeriod() { return (PiggyRules().timeToCollect + PiggyRules().timeToWaitingHours) * 3600.; }

/// When the period began that this time lies in.
static engine::DateTime PiggyPeriodAt(const PlayerPiggyBankData& bank, engine::DateTime time) {
    // Counts whole periods since the trigger. With a period of 72 hours, 100 hours after the
    // trigger gives floor(1.39) = 1, so the period began at hour 72. Rounding down also puts a
    // time before the trigger into an earlier period.
    const double periods = std::floor((time - bank.TimeTriggered).totalSeconds() / SecondsOfPiggyPeriod());
    return After(bank.TimeTriggered, periods * SecondsOfPiggyPeriod());
}

bool PlayerShopOperation::CheckAndTriggerPiggyBank() {
    PlayerPiggyBankData& bank = *_data->PiggyBankData;
    // Sets the flag and reads its old value in one step, so a second call ends here and can't move
    // the start of the periods. TimeTriggered has to be set before ResetPiggyBank, which counts
    // from it.
    if (std::exchange(bank.Triggered, true)) return false;
    bank.TimeTriggered = Now();
    ResetPiggyBank();
    WorldMessenger::Publish(ShopScope{}, UpdateTriggeredIAPPackageStateMessage{IAPProductId::PiggyBank});
    return true;
}

bool PlayerShopOperation::ShouldResetPiggyBank() const {
    const PlayerPiggyBankData& bank = *_data->PiggyBankData;
    // TimeToReset is the first moment of the next period, so one second less lies in the period it
    // was set for. Without that second the two sides would differ right after a reset.
    return bank.Triggered && PiggyPeriodAt(bank, Now()) != PiggyPeriodAt(bank, After(bank.TimeToReset, -1));
}

void PlayerShopOperation::ResetPiggyBank() {
    PlayerPiggyBankData& bank = *_data->PiggyBankData;
    // Both are worked out before TimeToReset is overwritten below, because the old value tells
    // which period the stored gems belong to.
    const engine::DateTime start = PiggyPeriodAt(bank, Now()),
                           before = PiggyPeriodAt(bank, After(bank.TimeToReset, -1));
    const bool isBack = SeasonShelf("piggy_bank")
                            .Value("CurrentGem", bank.CurrentGem)
                            .Value("PurchasedIds", bank.PurchasedIds)
                            .Value("CurrentTypeId", bank.CurrentTypeId)
                            .ChangeTo(start.unixSeconds(), before.unixSeconds());
    bank.TimeToReset = After(start, SecondsOfPiggyPeriod());
    if (!isBack) {
        bank.CurrentGem = 0;
        bank.PurchasedIds.clear();
        bank.CurrentTypeId = 1;
    }
    WorldMessenger::Publish(ShopScope{}, UpdatePiggyBankMessage{0});
}

const PiggyBankMilestoneConfigItem& PlayerShopOperation::GetMilestoneConfig(int currentTypeId) const {
    const bool isKnown = currentTypeId >= 1 && currentTypeId <= int(PiggyRules().milestones.size());
    return PiggyRules().GetMilestone(isKnown ? currentTypeId : 1);
}

const PiggyBankMilestoneConfigItem& PlayerShopOperation::GetCurrentMilestoneConfig() const {
    // The cloud keeps which ones were bought, but not which one is next.
    int id = _data->PiggyBankData->CurrentTypeId;
    while (id < int(PiggyRules().milestones.size()) && _data->PiggyBankData->PurchasedIds.contains(id)) ++id;
    // The loop stops at the last id even if that is bought. With 3 milestones, buying 1 and 2
    // gives 3, and buying all still gives 3, which IsPurchasedCurrentPiggyBank then reports as
    // bought.
    return GetMilestoneConfig(id);
}

void PlayerShopOperation::AddPiggyBankGemAfterUpgrade(int upgradeId) {
    PlayerPiggyBankData& bank = *_data->PiggyBankData;
    if (!bank.Triggered || IsMaxCurrentPiggyGem()) return;
    const PiggyBankMilestoneConfigItem& milestone = GetCurrentMilestoneConfig();
    // A bank at 490 with a bonus of 30 and a milestone of 500 ends at 500. The time isn't checked,
    // so gems also come in during the waiting hours.
    bank.CurrentGem = std::min(bank.CurrentGem + milestone.bonusEachUpgrade, milestone.gemMilestone);
    WorldMessenger::Publish(ShopScope{}, UpdatePiggyBankMessage{upgradeId});
}

void PlayerShopOperation::SetPiggyBankPurchase() {
    PlayerPiggyBankData& bank = *_data->PiggyBankData;
    // Read before the id is added, because GetCurrentMilestoneConfig skips bought ids and would
    // then name the next one.
    const int bought = GetCurrentMilestoneConfig().id;
    bank.PurchasedIds.add(bought);
    // CurrentGem stays, so the next milestone fills on from there. After the last of 3 the id
    // stays 3.
    bank.CurrentTypeId = std::min(bought + 1, int(PiggyRules().milestones.size()));
    WorldMessenger::Publish(ShopScope{}, UpdatePiggyBankMessage{0});
}

/// Nothing fills it any more once every upgrade of the last stage is bought.
static bool CanPiggyBankGrow() {
    return !CurrentStage::IsLastOfAll() || !std::ranges::all_of(CurrentStage::UpgradeIds(), [](int id) {
        return Get<SaveLoadManager>().PlayerWorldOperation->IsCompletedUpgrade(id);
    });
}

bool PlayerShopOperation::IsTriggeredPiggyBank() const {
    // A full bank can still be bought when no upgrades are left, while one that is partly full is
    // hidden then.
    return _data->PiggyBankData->Triggered && (IsMaxCurrentPiggyGem() || CanPiggyBankGrow());
}

bool PlayerShopOperation::IsPurchasedCurrentPiggyBank() const {
    return _data->PiggyBankData->PurchasedIds.contains(GetCurrentMilestoneConfig().id);
}

bool PlayerShopOperation::ShouldDisplayCollectPiggyBank() const {
    return IsTriggeredPiggyBank() && GetRemainTimeToFinishCollect() >= 0 && !IsPurchasedCurrentPiggyBank();
}

double PlayerShopOperation::GetRemainTimeToResetPiggyBank() const {
    return SecondsUntil(_data->PiggyBankData->TimeToReset);
}
double PlayerShopOperation::GetRemainTimeToFinishCollect() const {
    // With 48 hours to collect and 24 to wait, 30 hours in leaves 42 - 24 = 18 hours. At 60 hours
    // it is 12 - 24 = -12, and ShouldDisplayCollectPiggyBank turns false.
    return GetRemainTimeToResetPiggyBank() - PiggyRules().timeToWaitingHours * 3600.;
}

int PlayerShopOperation::GetCurrentPiggyBankGem() const { return _data->PiggyBankData->CurrentGem; }
int PlayerShopOperation::GetMaxCurrentPiggyBankGemAvailable() const { return GetCurrentMilestoneConfig().gemMilestone; }
bool PlayerShopOperation::IsMaxCurrentPiggyGem() const {
    return GetCurrentPiggyBankGem() >= GetMaxCurrentPiggyBankGemAvailable();
}

}  // namespace Runtime
