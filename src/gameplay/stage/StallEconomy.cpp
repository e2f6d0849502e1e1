#include <cmath>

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
#include "gameplay/stage/GameplayManager.h"

namespace Runtime {
namespace {

using engine::BigInt;
using engine::Ref;
using Gameplay::StatType;

// Everything here is reckoned in single precision: balance values were set with its error.

/// None when the stall doesn't earn.
template <class StallData>
BigInt ProfitPerSecond(const StallData& stall) {
    if (!stall.IsUnlocked || stall.Level < 1 || stall.StallId < 1 || stall.ProduceTime <= 0) return 0;
    return MathHelper::Multiply(stall.GetGoldGainIncludeBonusProfit(), 1 / stall.ProduceTime);
}

template <class Stalls>
int BestEarningStall(const Stalls& stalls) {
    int best = 0;
    BigInt bestProfit = 0;
    if (!stalls) return best;
    for (const auto& [id, stall] : stalls)
        if (const BigInt profit = ProfitPerSecond(*stall); profit > bestProfit) {
            best = id;
            bestProfit = profit;
        }
    return best;
}

/// How profit and price grow with a stall's level.
struct LevelFactors {
    LevelFactors(const StallConfigItem& config, const DefaultConfigItem& defaults, bool isInEventWorld)
        : profit(config.customFactor ? config.customGoldProfitFactor : defaults.goldProfitFactor),
          upgrade(config.customFactor ? config.customGoldUpgradeFactor
                  : isInEventWorld    ? defaults.goldUpgradeFactorWorldEvent
                                      : defaults.goldUpgradeFactor) {}

    void RaiseProfit(PlayerStallData& stall, int levels) const {
        for (int i = 0; i < levels; ++i)
            stall.CurrentGoldGain = MathHelper::MultiplyCeil(stall.CurrentGoldGain, profit);
    }
    void SetPrice(PlayerStallData& stall, const StallConfigItem& config) const {
        stall.CurrentGoldUpgrade =
            MathHelper::MultiplyCeil(config.baseGoldUpgradeRequiredBigInt, std::pow(double(upgrade), stall.Level - 1));
    }

    float profit;
    float upgrade;
};

/// A damaged save may hold any level, and reckoning takes time for each. Those above a top that was lowered stay.
void LimitLevel(PlayerStallData& stall) {
    constexpr int FAR_ABOVE_ANY_TOP = 1000;
    const int saved = std::exchange(stall.Level, std::clamp(stall.Level, 0, FAR_ABOVE_ANY_TOP));
    if (saved != stall.Level)
        engine::log::warning("stall " + std::to_string(stall.StallId) + " can't have level " + std::to_string(saved));
}

void LogUnlock(const PlayerStallData& stall, int star) {
    Get<FirebaseManager>().LogEvent(FirebaseEvents::UNLOCK_UPGRADE_MACHINE,
                                    {{"machine_id", stall.StallId}, {"star", star}});
}

}  // namespace

bool GameplayManager::IsCompletedUpgrade(int upgradeId) const {
    return _currentWorldOperation->IsCompletedUpgrade(upgradeId);
}
bool GameplayManager::CompleteUpgrade(int upgradeId) { return _currentWorldOperation->CompleteUpgrade(upgradeId); }
Ref<PlayerStallData> GameplayManager::TryGetStallData(int stallId) const {
    return _currentWorldOperation->TryGetStallData(stallId);
}

Ref<PlayerStallData> GameplayManager::AddStall(int stallId) {
    Ref<PlayerStallData>& stall = _currentWorldOperation->Stalls()[stallId];
    if (!stall) {
        stall = engine::make<PlayerStallData>();
        stall->StallId = stallId;
    }
    return stall;
}

void GameplayManager::CheckAndAddStalls(bool isInitializedStage) {
    for (const StallConfigItem& config : _currentStallsConfig) {
        const Ref<PlayerStallData> stall = AddStall(config.stallId);
        if (isInitializedStage) {
            stall->DisplayedNewBox.clear();
            LimitLevel(*stall);
        }
        const Ref<PlayerStallData> before = TryGetStallData(config.unlockConditionStallId);
        const bool isOpen = config.unlockConditionStallId < 1 || (before && before->Level >= 1);
        if (!isOpen || stall->IsUnlocked) continue;
        stall->IsUnlocked = true;
        WorldMessenger::Publish(DataScope{}, AddedStallMessage{config.stallId});
    }
}

void GameplayManager::CalculateProfitAndUpgradeGoldRequired(int stallId, const StallConfigItem& config) {
    const Ref<PlayerStallData> stall = TryGetStallData(stallId);
    if (!stall) return;
    const LevelFactors factors(config, _defaultConfig, IsInEventWorld());
    stall->CurrentGoldGain = config.baseGoldProfitBigInt;
    factors.RaiseProfit(*stall, stall->Level - 1);
    factors.SetPrice(*stall, config);
}

GameplayManager::StallChange GameplayManager::Calculate(int stallId, const StallConfigItem& config) {
    const Ref<PlayerStallData> stall = TryGetStallData(stallId);
    if (!stall) return {};
    StallStarConfig star;
    for (const StallStarConfig& row : _currentStarsConfig)
        if (row.starLevelRequired <= stall->Level) star = row;

    float bonus = std::pow(_defaultConfig.bonusProfitScaleMachineStar, float(star.star));
    float time = config.orderProduceTime;
    const engine::List<int32_t> bought = _currentWorldOperation->GetUpgrades();
    for (const StageUpgradeConfigItem& upgrade : _currentUpgradeConfigs) {
        if (!bought || !bought.contains(upgrade.upgradeId)) continue;
        const bool isForIt = upgrade.target == stallId;
        const UpgradeType type = upgrade.upgradeType;
        if (type == UpgradeType::DecreaseProduceTimeAll || (type == UpgradeType::DecreaseProduceTime && isForIt))
            time *= upgrade.buffValue;
        if (type == UpgradeType::BonusProfitAll || (type == UpgradeType::BonusProfit && isForIt))
            bonus *= upgrade.buffValue;
    }

    const float before = stall->BonusProfit > 0 ? stall->BonusProfit : 1;
    const StallChange change{bonus / before, star.starMachineNumber - stall->MachineNumber, star.star != stall->Star};
    stall->Star = star.star;
    stall->MachineNumber = star.starMachineNumber;
    stall->BonusProfit = bonus;
    stall->ProduceTime = time;
    return change;
}

GameplayManager::StallChange GameplayManager::AddLevelToStall(int stallId, const StallConfigItem& config, int level) {
    const Ref<PlayerStallData> stall = TryGetStallData(stallId);
    if (!stall) return {1, 0, false};
    const LevelFactors factors(config, _defaultConfig, IsInEventWorld());
    stall->Level += level;
    if (IsInEventWorld()) WorldEventOperation->IncreaseTotalLevelStall(level);
    if (stall->Level == 1) {
        stall->CurrentGoldGain = config.baseGoldProfitBigInt;
        LogUnlock(*stall, 0);
    } else {
        factors.RaiseProfit(*stall, level);
    }
    factors.SetPrice(*stall, config);

    const StallChange change = Calculate(stallId, config);
    CheckAndAddStalls(false);
    if (change.starChanged) {
        LogUnlock(*stall, stall->Star);
        Get<QuestManager>().UpdateQuests(QuestType::GetStar, 0, 1, {.force = true});
    }
    return change;
}

bool GameplayManager::IsEnableBoostProfit(NormalProductId productId) const {
    if (IsInEventWorld() && WorldEventOperation->IsEnableBoostProfit(productId)) return true;
    return Get<SaveLoadManager>().PlayerShopOperation->IsActiveNormalBoostProfit(productId, IsInEventWorld());
}

float GameplayManager::GetStageStat(StatType statType) const {
    const float main = _characterMain ? _characterMain->GetTotalStatValue(statType) : 0;
    return _characterHelper ? main + _characterHelper->GetTotalStatValue(statType) : main;
}

bool GameplayManager::HasOpenStall() const {
    const auto anyBuilt = [](const auto& stalls) {
        return stalls &&
               std::any_of(stalls.begin(), stalls.end(), [](const auto& stall) { return stall.second->Level > 0; });
    };
    if (IsInEventOffer()) return anyBuilt(Get<SaveLoadManager>().PlayerEventOfferOperation->Stalls());
    return anyBuilt(_currentWorldOperation->Stalls());
}

float GameplayManager::GetBoostMultiplierProfit() const {
    const SaveLoadManager& save = Get<SaveLoadManager>();
    float boost = 1;
    if (save.PlayerGeneralOperation->IsBoostingAds() && _characterMain)
        boost = _characterMain->GetTotalStatValue(StatType::BoostAdsProfitMultiplier);
    if (save.PlayerShopOperation->IsBoostAllProfitPermanentX2()) boost *= Constants::SHOP_BUFF_ALL_PROFIT_MULTIPLIER;
    if (save.PlayerShopOperation->IsBoostAllProfitPermanentX4()) boost *= Constants::SHOP_BUFF_ALL_PROFIT_MULTIPLIER_X4;
    if (const auto products = Get<DataConfigManager>().GetData<ShopBoostProfitConfig>())
        for (const ShopBoostProfitConfigItem& product : products->items)
            if (IsEnableBoostProfit(product.productId)) boost *= product.profitMultiplier;
    return boost;
}

float GameplayManager::GetGlobalMultiplierProfit() const {
    return GetBoostMultiplierProfit() * (1 + GetStageStat(StatType::AllProfitMultiplier));
}

float GameplayManager::GetGlobalMultiplierProduceFoodTime() const {
    const float speed = 1 + GetStageStat(StatType::AllProduceFoodTime);
    const bool isBoosted = Get<SaveLoadManager>().PlayerWorldOperation->IsEnableProductive();
    return isBoosted ? speed * Constants::PRODUCTIVE_PRODUCE_TIME_MULTIPLIER : speed;
}

BigInt GameplayManager::CalculateGoldGainInSecond() const {
    BigInt sum = 0;
    if (const auto stalls = _currentWorldOperation->Stalls())
        for (const auto& [id, stall] : stalls) sum += ProfitPerSecond(*stall);
    const float factor = (1 + GetStageStat(StatType::AllProduceFoodTime)) * GetGlobalMultiplierProfit();
    const BigInt profit = MathHelper::Multiply(sum, factor);
    return profit > 0 ? profit : BigInt(1);
}

BigInt GameplayManager::CalculateUnitToGivingGold() const {
    const BigInt profit = IsInEventOffer() ? CalculateGoldGainInSecondEventOffer(false) : CalculateGoldGainInSecond();
    return MathHelper::Multiply(profit, _defaultConfig.givingCoinProfitFactor);
}

BigInt GameplayManager::CalculateUnitToGivingGoldEventMiniGame() const {
    return MathHelper::Multiply(CalculateGoldGainInSecondEventOffer(true), _defaultConfig.givingCoinProfitFactor);
}

double GameplayManager::GetMainStatValue(StatType statType) const {
    if (IsInEventOffer()) {
        const auto stat = _eventOfferStats.find(statType);
        return stat == _eventOfferStats.end() ? 0 : stat->second->TotalValue();
    }
    return _characterMain ? _characterMain->GetTotalStatValue(statType) : 0;
}

float GameplayManager::GetOptimalPercent() const {
    for (const StageInfo& stage : _currentStagesInWorldConfig)
        if (stage.worldId == CurrentVisualWorldId() && stage.stageId == CurrentStageId()) return stage.optimalPlay;
    return 1;
}

int GameplayManager::GetHighestProfitPerSecondStallId() const {
    if (IsInEventOffer()) return BestEarningStall(Get<SaveLoadManager>().PlayerEventOfferOperation->Stalls());
    return BestEarningStall(_currentWorldOperation->Stalls());
}

bool GameplayManager::IsJustOpened(int stallId, int machineIndex) const {
    const Ref<PlayerStallData> stall = TryGetStallData(stallId);
    return stall && stall->JustOpenedMachines && stall->JustOpenedMachines.contains(machineIndex);
}

void GameplayManager::AddJustOpened(int stallId, int machineIndex) {
    const Ref<PlayerStallData> stall = TryGetStallData(stallId);
    if (!stall) return;
    if (!stall->JustOpenedMachines) stall->JustOpenedMachines = engine::List<int32_t>::make();
    stall->JustOpenedMachines.add(machineIndex);
}

void GameplayManager::RemoveJustOpened(int stallId, int machineIndex) {
    const Ref<PlayerStallData> stall = TryGetStallData(stallId);
    if (stall && stall->JustOpenedMachines) std::erase(stall->JustOpenedMachines.items(), machineIndex);
}

bool GameplayManager::IsDisplayingNewBox(int stallId, int machineIndex) const {
    const Ref<PlayerStallData> stall = TryGetStallData(stallId);
    return stall && stall->DisplayedNewBox.contains(machineIndex);
}

void GameplayManager::AddDisplayedBox(int stallId, int machineIndex) {
    if (const Ref<PlayerStallData> stall = TryGetStallData(stallId)) stall->DisplayedNewBox.insert(machineIndex);
}

}  // namespace Runtime
