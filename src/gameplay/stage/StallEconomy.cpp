/*
 * Reckons what the stalls of a stage earn, cost and unlock, and keeps the results in the player's
 * stall records. AddLevelToStall is the main path: it raises the level, renews profit and price,
 * lets Calculate apply stars and bought upgrades, and then opens stalls that waited for this one.
 * The profit getters read those stored values and multiply them by staff stats and boosts. Most
 * methods go through _currentWorldOperation, which must be set before they are called, while event
 * offers keep their stalls elsewhere.
 */
#include "gameplay/stage/StallEconomy.h"

#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/DataConfigManager.h"
#include "core/messages/DataMessages.h"
#include "core/messages/Scopes.h"
#include "core/tables/shop/ShopBoostProfitConfig.h"
#include "core/tracking/FirebaseManager.h"
#include "core/util/Constants.h"
#include "core/util/MathHelper.h"
#include "data/documents/PlayerEventOfferData.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/PlayerGeneralOperation.h"
#include "data/operations/QuestManager.h"
#include "data/operations/event_offer/PlayerEventOfferOperation.h"
#include "data/operations/events/PlayerWorldEventOperation.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/base/Log.h"
#include "gameplay/actors/staff/CharacterHelper.h"
#include "gameplay/actors/staff/CharacterMain.h"
#include "gameplay/stage/StallFormulas.h"

namespace Runtime {
namespace {

using engine::BigInt;
using engine::Ref;
using Gameplay::StatType;

/// None when the stall doesn't earn.
template <class StallData>
BigInt ProfitPerSecond(const StallData& stall) {
    // Testing ProduceTime also keeps the division below from dividing by zero.
    if (!stall.IsUnlocked || stall.Level < 1 || stall.StallId < 1 || stall.ProduceTime <= 0) return 0;
    // A gain of 30 gold every 1.5 seconds comes to 20 per second.
    return MathHelper::Multiply(stall.GetGoldGainIncludeBonusProfit(), 1 / stall.ProduceTime);
}

template <class Stalls>
int BestEarningStall(const Stalls& stalls) {
    int best = 0;
    BigInt bestProfit = 0;
    if (!stalls) return best;
    // Only a strictly higher profit replaces the best, so the first of two equal stalls is kept.
    // If none earns, the answer is 0, which is no stall's id, as ProfitPerSecond counts ids below
    // 1 as earning nothing.
    for (const auto& [id, stall] : stalls)
        if (const BigInt profit = ProfitPerSecond(*stall); profit > bestProfit) {
            best = id;
            bestProfit = profit;
        }
    return best;
}

/// A damaged save may hold any level, and reckoning takes time for each. Those above a top that was lowered stay.
void LimitLevel(PlayerStallData& stall) {
    constexpr int FAR_ABOVE_ANY_TOP = 1000;
    // The exchange keeps the old level for the comparison and the warning. A saved 1500 becomes
    // 1000 and a saved -3 becomes 0.
    const int saved = std::exchange(stall.Level, std::clamp(stall.Level, 0, FAR_ABOVE_ANY_TOP));
    if (saved != stall.Level)
        engine::log::warning("stall " + std::to_string(stall.StallId) + " can't have level " + std::to_string(saved));
}

void LogUnlock(const PlayerStallData& stall, int star) {
    Get<FirebaseManager>().LogEvent(FirebaseEvents::UNLOCK_UPGRADE_MACHINE,
                                    {{"machine_id", stall.StallId}, {"star", star}});
}

}  // namespace

bool StallEconomy::IsFirstStage() const { return CurrentWorldId() == 1 && CurrentStageId() == 1; }
bool StallEconomy::IsInEventOffer() const { return CurrentPlayer::IsInEventOffer(); }
bool StallEconomy::IsInEventWorld() const { return ConstanstExtensions::IsWorldEventId(CurrentWorldId()); }
MoneyType StallEconomy::StageGold() const { return IsInEventWorld() ? MoneyType::GoldWorldEvent : MoneyType::Gold; }
int StallEconomy::CurrentWorldId() const { return _currentWorldOperation->CurrentWorldId(); }
int StallEconomy::CurrentStageId() const { return _currentWorldOperation->CurrentStageId(); }
int StallEconomy::CurrentVisualWorldId() const { return _currentWorldOperation->VisualWorldId(); }

bool StallEconomy::IsCompletedUpgrade(int upgradeId) const {
    return _currentWorldOperation->IsCompletedUpgrade(upgradeId);
}
bool StallEconomy::CompleteUpgrade(int upgradeId) { return _currentWorldOperation->CompleteUpgrade(upgradeId); }
Ref<PlayerStallData> StallEconomy::TryGetStallData(int stallId) const {
    return _currentWorldOperation->TryGetStallData(stallId);
}

Ref<PlayerStallData> StallEconomy::AddStall(int stallId) {
    // A reference into the stored stalls, so filling it below stores the new record. An id that
    // wasn't there yet starts as a null entry.
    Ref<PlayerStallData>& stall = _currentWorldOperation->Stalls()[stallId];
    if (!stall) {
        stall = engine::make<PlayerStallData>();
        stall->StallId = stallId;
    }
    return stall;
}

// Makes sure that each configured stall has a record and unlocks those whose condition is met.
// Called with true it also resets what belongs to a fresh start of the stage. AddLevelToStall
// passes false, so boxes already shown stay marked.
void StallEconomy::CheckAndAddStalls(bool isInitializedStage) {
    for (const StallConfigItem& config : _currentStallsConfig) {
        const Ref<PlayerStallData> stall = AddStall(config.stallId);
        if (isInitializedStage) {
            stall->DisplayedNewBox.clear();
            LimitLevel(*stall);
        }
        const Ref<PlayerStallData> before = TryGetStallData(config.unlockConditionStallId);
        // A condition below 1 means that the stall waits for no other. A stall that waits for
        // stall 1 opens once stall 1 has reached level 1.
        const bool isOpen = config.unlockConditionStallId < 1 || (before && before->Level >= 1);
        if (!isOpen || stall->IsUnlocked) continue;
        // The flag stays set, so later calls skip the stall and the message goes out once per
        // unlocking.
        stall->IsUnlocked = true;
        WorldMessenger::Publish(DataScope{}, AddedStallMessage{config.stallId});
    }
}

// Rebuilds both values from the config and the level alone, whatever was stored before.
// AddLevelToStall instead carries the stored profit forward.
void StallEconomy::CalculateProfitAndUpgradeGoldRequired(int stallId, const StallConfigItem& config) {
    const Ref<PlayerStallData> stall = TryGetStallData(stallId);
    if (!stall) return;
    const LevelFactors factors(config, _defaultConfig, IsInEventWorld());
    // Level 1 earns the base profit, so level 4 is 3 steps above it.
    stall->CurrentGoldGain = factors.ProfitAfter(stall->Level - 1, config.baseGoldProfitBigInt);
    stall->CurrentGoldUpgrade = factors.PriceAt(stall->Level, config);
}

// Works out star, machines, bonus and time from scratch, stores them and returns how they differ
// from the values stored before. It reads stall->Level, so the level must be raised before the
// call.
StallEconomy::StallChange StallEconomy::Calculate(int stallId, const StallConfigItem& config) {
    const Ref<PlayerStallData> stall = TryGetStallData(stallId);
    if (!stall) return {};
    StallRates rates(config, stall->Level, _currentStarsConfig, _defaultConfig);
    const engine::List<int32_t> bought = _currentWorldOperation->GetUpgrades();
    // Only upgrades that are both configured for this stage and bought are applied. The list of
    // bought ones may be null.
    for (const StageUpgradeConfigItem& upgrade : _currentUpgradeConfigs)
        if (bought && bought.contains(upgrade.upgradeId)) rates.Apply(upgrade, stallId);

    // A record that has never been reckoned holds no bonus yet. It counts as 1, which also avoids
    // dividing by zero.
    const float before = stall->BonusProfit > 0 ? stall->BonusProfit : 1;
    // Must be taken before the fields are overwritten, or there would be no difference left. A
    // bonus that goes from 2 to 6 gives a ratio of 3, and going from 1 machine to 2 gives 1.
    const StallChange change{rates.bonusProfit / before, rates.machines - stall->MachineNumber,
                             rates.star != stall->Star};
    stall->Star = rates.star;
    stall->MachineNumber = rates.machines;
    stall->BonusProfit = rates.bonusProfit;
    stall->ProduceTime = rates.produceTime;
    return change;
}

StallEconomy::StallChange StallEconomy::AddLevelToStall(int stallId, const StallConfigItem& config, int level) {
    const Ref<PlayerStallData> stall = TryGetStallData(stallId);
    // A missing stall changes nothing: the profit ratio is 1 and no machine is added.
    if (!stall) return {1, 0, false};
    const LevelFactors factors(config, _defaultConfig, IsInEventWorld());
    stall->Level += level;
    if (IsInEventWorld()) WorldEventOperation->IncreaseTotalLevelStall(level);
    const bool isNew = stall->Level == 1;
    // A stall that has just been built starts from the base profit. One that goes from level 3 to
    // 5 moves its stored profit on by 2 steps, so that value must be up to date before the call.
    stall->CurrentGoldGain = isNew ? config.baseGoldProfitBigInt : factors.ProfitAfter(level, stall->CurrentGoldGain);
    stall->CurrentGoldUpgrade = factors.PriceAt(stall->Level, config);
    if (isNew) LogUnlock(*stall, 0);

    const StallChange change = Calculate(stallId, config);
    // Comes after the level has been raised, as a stall that waits for this one looks at its
    // level.
    CheckAndAddStalls(false);
    if (change.starChanged) {
        LogUnlock(*stall, stall->Star);
        Get<QuestManager>().UpdateQuests(QuestType::GetStar, 0, 1, {.force = true});
    }
    return change;
}

bool StallEconomy::IsEnableBoostProfit(NormalProductId productId) const {
    // In an event world either source is enough: the event's own record is asked first, then the
    // shop's.
    if (IsInEventWorld() && WorldEventOperation->IsEnableBoostProfit(productId)) return true;
    return Get<SaveLoadManager>().PlayerShopOperation->IsActiveNormalBoostProfit(productId, IsInEventWorld());
}

// Adds up the main character and the helper. Whoever is absent counts as 0, so this also works
// before the staff has joined.
float StallEconomy::GetStageStat(StatType statType) const {
    const float main = _characterMain ? _characterMain->GetTotalStatValue(statType) : 0;
    return _characterHelper ? main + _characterHelper->GetTotalStatValue(statType) : main;
}

bool StallEconomy::HasOpenStall() const {
    // Works for both kinds of stall record. A missing list counts as having no built stall.
    const auto anyBuilt = [](const auto& stalls) {
        return stalls &&
               std::any_of(stalls.begin(), stalls.end(), [](const auto& stall) { return stall.second->Level > 0; });
    };
    if (IsInEventOffer()) return anyBuilt(Get<SaveLoadManager>().PlayerEventOfferOperation->Stalls());
    return anyBuilt(_currentWorldOperation->Stalls());
}

// Boosts multiply each other instead of adding up: an ad boost of 2 and an active product of 3
// give 6. The ad boost takes its size from the main character, so without one it stays at 1.
float StallEconomy::GetBoostMultiplierProfit() const {
    const SaveLoadManager& save = Get<SaveLoadManager>();
    float boost = 1;
    if (save.PlayerGeneralOperation->IsBoostingAds() && _characterMain)
        boost = _characterMain->GetTotalStatValue(StatType::BoostAdsProfitMultiplier);
    if (save.PlayerShopOperation->IsBoostAllProfitPermanentX2()) boost *= Constants::SHOP_BUFF_ALL_PROFIT_MULTIPLIER;
    if (save.PlayerShopOperation->IsBoostAllProfitPermanentX4()) boost *= Constants::SHOP_BUFF_ALL_PROFIT_MULTIPLIER_X4;
    // If the shop table isn't available, its products are left out and the other boosts still
    // count.
    if (const auto products = Get<DataConfigManager>().GetData<ShopBoostProfitConfig>())
        for (const ShopBoostProfitConfigItem& product : products->items)
            if (IsEnableBoostProfit(product.productId)) boost *= product.profitMultiplier;
    return boost;
}

float StallEconomy::GetGlobalMultiplierProfit() const {
    // The stat is a fraction on top of 1: a boost of 4 with a stat of 0.5 gives 6.
    return GetBoostMultiplierProfit() * (1 + GetStageStat(StatType::AllProfitMultiplier));
}

// A higher result stands for faster work, as CalculateGoldGainInSecond multiplies profit by the
// same stat.
float StallEconomy::GetGlobalMultiplierProduceFoodTime() const {
    const float speed = 1 + GetStageStat(StatType::AllProduceFoodTime);
    const bool isBoosted = Get<SaveLoadManager>().PlayerWorldOperation->IsEnableProductive();
    return isBoosted ? speed * Constants::PRODUCTIVE_PRODUCE_TIME_MULTIPLIER : speed;
}

BigInt StallEconomy::CalculateGoldGainInSecond() const {
    BigInt sum = 0;
    if (const auto stalls = _currentWorldOperation->Stalls())
        for (const auto& [id, stall] : stalls) sum += ProfitPerSecond(*stall);
    // The temporary boost from IsEnableProductive is left out here, unlike in
    // GetGlobalMultiplierProduceFoodTime. Stalls that earn 100 per second, with a stat of 0.5 and
    // a global multiplier of 2, give 100 * 1.5 * 2 = 300.
    const float factor = (1 + GetStageStat(StatType::AllProduceFoodTime)) * GetGlobalMultiplierProfit();
    const BigInt profit = MathHelper::Multiply(sum, factor);
    // At least 1, so that amounts derived from it don't start from zero while no stall earns.
    return profit > 0 ? profit : BigInt(1);
}

BigInt StallEconomy::CalculateUnitToGivingGold() const {
    const BigInt profit = IsInEventOffer() ? CalculateGoldGainInSecondEventOffer(false) : CalculateGoldGainInSecond();
    return MathHelper::Multiply(profit, _defaultConfig.givingCoinProfitFactor);
}

BigInt StallEconomy::CalculateUnitToGivingGoldEventMiniGame() const {
    return MathHelper::Multiply(CalculateGoldGainInSecondEventOffer(true), _defaultConfig.givingCoinProfitFactor);
}

// Asks the main character alone, whereas GetStageStat adds the helper. In an event offer the value
// comes from the offer's own stats, and one that isn't listed counts as 0.
double StallEconomy::GetMainStatValue(StatType statType) const {
    if (IsInEventOffer()) {
        const auto stat = _eventOfferStats.find(statType);
        return stat == _eventOfferStats.end() ? 0 : stat->second->TotalValue();
    }
    return _characterMain ? _characterMain->GetTotalStatValue(statType) : 0;
}

float StallEconomy::GetOptimalPercent() const {
    // Matched by the visual world id, which is read separately from the current one. Without a
    // matching row the result is 1.
    for (const StageInfo& stage : _currentStagesInWorldConfig)
        if (stage.worldId == CurrentVisualWorldId() && stage.stageId == CurrentStageId()) return stage.optimalPlay;
    return 1;
}

int StallEconomy::GetHighestProfitPerSecondStallId() const {
    if (IsInEventOffer()) return BestEarningStall(Get<SaveLoadManager>().PlayerEventOfferOperation->Stalls());
    return BestEarningStall(_currentWorldOperation->Stalls());
}

bool StallEconomy::IsJustOpened(int stallId, int machineIndex) const {
    const Ref<PlayerStallData> stall = TryGetStallData(stallId);
    return stall && stall->JustOpenedMachines && stall->JustOpenedMachines.contains(machineIndex);
}

// The list is made on first use, so a null list simply means that nothing was opened. An unknown
// stall is ignored.
void StallEconomy::AddJustOpened(int stallId, int machineIndex) {
    const Ref<PlayerStallData> stall = TryGetStallData(stallId);
    if (!stall) return;
    if (!stall->JustOpenedMachines) stall->JustOpenedMachines = engine::List<int32_t>::make();
    stall->JustOpenedMachines.add(machineIndex);
}

void StallEconomy::RemoveJustOpened(int stallId, int machineIndex) {
    const Ref<PlayerStallData> stall = TryGetStallData(stallId);
    // Erases every entry with this index, so it also clears one that was added twice.
    if (stall && stall->JustOpenedMachines) std::erase(stall->JustOpenedMachines.items(), machineIndex);
}

// Answers from the marks that AddDisplayedBox sets, which last until CheckAndAddStalls runs for a
// fresh start of the stage.
bool StallEconomy::IsDisplayingNewBox(int stallId, int machineIndex) const {
    const Ref<PlayerStallData> stall = TryGetStallData(stallId);
    return stall && stall->DisplayedNewBox.contains(machineIndex);
}

void StallEconomy::AddDisplayedBox(int stallId, int machineIndex) {
    if (const Ref<PlayerStallData> stall = TryGetStallData(stallId)) stall->DisplayedNewBox.insert(machineIndex);
}

}  // namespace Runtime
