#include "gameplay/upgrades/UpgradeFactory.h"

#include "core/Get.h"
#include "data/documents/PlayerWorldData.h"
#include "gameplay/actors/Character.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stalls/Stall.h"

namespace Runtime {

namespace {

/// Reckons stalls anew. That takes all bought upgrades into account, so that none of them has to say what it does.
class UpgradeStalls : public IUpgrade {
public:
    explicit UpgradeStalls(bool isForAll) : _isForAll(isForAll) {}

    void Execute(int target, float, bool isFromInit, int) override {
        if (isFromInit) return;  // building the stage has done it
        GameplayManager& gameplay = Get<GameplayManager>();
        for (const engine::Ref<Stall>& stall : gameplay.CurrentStalls()) {
            const int stallId = stall->PlayerData()->StallId;
            if (_isForAll || target <= 0 || target == stallId) gameplay.Calculate(stallId, stall->ConfigData());
        }
    }

private:
    bool _isForAll;
};

/// Makes every worker faster. The same upgrade replaces its earlier buff; different ones add up.
class UpgradeIncreaseSpeed : public IUpgrade {
public:
    void Execute(int, float value, bool, int upgradeId) override {
        for (const engine::Ref<Character>& worker : Get<GameplayManager>().CurrentCharacters())
            worker->BuffStat(Gameplay::StatType::MoveSpeed, value, StatModifyType::BaseMultiply,
                             EntityBuffSourceType::Upgrades, upgradeId);
    }
};

}  // namespace

std::unique_ptr<IUpgrade> UpgradeFactory::TryGetUpgrade(UpgradeType upgradeType) {
    switch (upgradeType) {
        case UpgradeType::DecreaseProduceTime:
        case UpgradeType::BonusProfit:
            return std::make_unique<UpgradeStalls>(false);
        case UpgradeType::DecreaseProduceTimeAll:
        case UpgradeType::BonusProfitAll:
            return std::make_unique<UpgradeStalls>(true);
        case UpgradeType::IncreaseCashierSpeed:
        case UpgradeType::IncreaseChefSpeed:
        case UpgradeType::IncreaseWaiterSpeed:
            return std::make_unique<UpgradeIncreaseSpeed>();
        default:
            return nullptr;
    }
}

}  // namespace Runtime
