/*
 * Keeps the player's state inside a world event: the stage with its stalls and upgrades, the
 * favourite food timer, and the stall levels that the race is ranked by. CalculateStars works out
 * the level totals from config and stalls, and IncreaseTotalLevelStall then raises the player's
 * total step by step. Only the current stage's stalls are stored, so earlier stages are counted as
 * fully built.
 */
#include <algorithm>

#include "core/Get.h"
#include "core/config/DataConfigManager.h"
#include "core/tables/events/StallsEventWorldConfig.h"
#include "core/tables/world/DefaultConfig.h"
#include "core/time/TimeManager.h"
#include "core/types/TypeExtensions.h"
#include "data/documents/PlayerWorldEventData.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/QuestManager.h"
#include "data/operations/events/PlayerWorldEventOperation.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "data/save/SaveLoadManager.h"

namespace Runtime {

int PlayerWorldEventOperation::CurrentWorldId() const { return EventIdExtenstions::GetWorldId(EventId()); }
int PlayerWorldEventOperation::CurrentStageId() const { return _data->CurrentStageId; }
engine::Map<int32_t, engine::Ref<PlayerStallData>> PlayerWorldEventOperation::Stalls() const { return _data->Stalls; }
engine::List<int32_t> PlayerWorldEventOperation::GetUpgrades() const { return _data->Upgrades; }

// The first and last arguments are ignored. Stalls and upgrades are replaced by new containers
// rather than emptied, so what was fetched through Stalls() earlier still shows the old stage.
void PlayerWorldEventOperation::SetStageId(int, int stageId, bool) {
    _data->CurrentStageId = stageId;
    _data->Stalls = decltype(_data->Stalls)::make();
    _data->Upgrades = decltype(_data->Upgrades)::make();
    SkipDelaySelectFavoriteFood();
}

engine::Ref<PlayerStallData> PlayerWorldEventOperation::TryGetStallData(int stallId) const {
    return _data->Stalls.contains(stallId) ? _data->Stalls.at(stallId) : nullptr;
}

bool PlayerWorldEventOperation::IsCompletedUpgrade(int upgradeId) const {
    // Ids below 1 count as done, so CompleteUpgrade(0) returns false without touching quests or
    // the piggy bank.
    return upgradeId < 1 || _data->Upgrades.contains(upgradeId);
}

bool PlayerWorldEventOperation::CompleteUpgrade(int upgradeId) {
    if (IsCompletedUpgrade(upgradeId)) return false;
    _data->Upgrades.add(upgradeId);
    Get<QuestManager>().UpdateQuests(QuestType::UnlockUpgrade, 0, 1);
    Get<SaveLoadManager>().PlayerShopOperation->AddPiggyBankGemAfterUpgrade(upgradeId);
    return true;
}

bool PlayerWorldEventOperation::ShouldApplyStartData(int64_t startGold) const {
    // Stalls at level 0 don't count as built, and a stage without stalls passes as well.
    return std::ranges::none_of(_data->Stalls, [](const auto& entry) { return entry.second->Level >= 1; }) &&
           Get<SaveLoadManager>().PlayerResourceOperation->GetResource(MoneyType::GoldWorldEvent) < startGold;
}

// ---- The favourite food

int PlayerWorldEventOperation::SelectedFavoriteStallId() const { return _data->SelectedFavoriteStallId; }

engine::DateTime PlayerWorldEventOperation::TimeStartSelectedFavoriteFood() const {
    return _data->TimeStartSelectedFavoriteFood;
}

void PlayerWorldEventOperation::StartSelectFavoriteFood(int stallId) {
    _data->SelectedFavoriteStallId = stallId;
    _data->TimeStartSelectedFavoriteFood = Get<TimeManager>().Now();
}

void PlayerWorldEventOperation::StopSelectFavoriteFood() {
    const float duration = Get<DataConfigManager>().GetData<DefaultConfig>()->Data().favoriteFoodDuration;
    // Only the duration is taken off. With a duration of 60 seconds and a delay of 300, the start
    // now lies 60 seconds back and the delay is still to come; SkipDelaySelectFavoriteFood would
    // put it 360 seconds back.
    _data->TimeStartSelectedFavoriteFood = Get<TimeManager>().Now() - engine::TimeSpan::fromSeconds(duration);
}

void PlayerWorldEventOperation::SkipDelaySelectFavoriteFood() {
    const DefaultConfigItem& times = Get<DataConfigManager>().GetData<DefaultConfig>()->Data();
    const float both = times.favoriteFoodDelay + times.favoriteFoodDuration;
    _data->TimeStartSelectedFavoriteFood = Get<TimeManager>().Now() - engine::TimeSpan::fromSeconds(both);
}

// ---- How far the player has come

void PlayerWorldEventOperation::CalculateStars() {
    int total = 0, reached = 0;
    for (const auto& [stageId, stage] : StallsConfig().stageStallMachineMap) {
        // The last star is taken as the highest, so stars must be listed in ascending order. If it
        // requires level 50 and the stage has 4 stalls, full is 200.
        const int full = stage.stars.empty() ? 0 : stage.stars.back().starLevelRequired * int(stage.stalls.size());
        total += full;
        if (stageId < CurrentStageId()) reached += full;
    }
    // With two such stages and the player on the second, its stalls at 30 and 20, reached is 200 +
    // 50 = 250 of 400.
    for (const auto& [id, stall] : _data->Stalls) reached += stall->Level;
    _data->TotalStallLevels = total;
    _data->PlayerTotalStallLevel = CurrentEventMode() == EventMode::None ? 0 : reached;
}

void PlayerWorldEventOperation::IncreaseTotalLevelStall(int levels) {
    // CalculateStars must have run before, since a total of 0 would count as reached at once. A
    // negative time means not finished yet, so FinishedEvent isn't called again once a time is
    // recorded.
    _data->PlayerTotalStallLevel += levels;
    // Those who build everything are ranked by their time.
    if (PlayerStallLevel() >= TotalLevels() && PlayerTimeToFinishedEvent() < 0) FinishedEvent();
}

int PlayerWorldEventOperation::TotalLevels() const { return _data->TotalStallLevels; }
int PlayerWorldEventOperation::PlayerStallLevel() const { return _data->PlayerTotalStallLevel; }
int64_t PlayerWorldEventOperation::PlayerTimeToFinishedEvent() const { return _data->TimeSpendToFinished; }

}  // namespace Runtime
