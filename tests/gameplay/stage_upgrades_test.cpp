/*
 * Buys the upgrades of every stage one after another and compares the stage with what each upgrade
 * promises. Figures::Now takes a snapshot of the running stage, and With works out from it what
 * the upgrade should make of it. The buy method takes the first snapshot, gives the upgrade, opens
 * the crates that come with it and compares again. Since upgrades pile up, each is measured
 * against the state just before it, not against a fresh stage.
 */
#include <algorithm>

#include "BusyStageTest.h"
#include "core/types/TypeExtensions.h"
#include "core/util/Constants.h"
#include "gameplay/actors/staff/Staff.h"
#include "gameplay/stage/StageUpgradeSale.h"
#include "gameplay/stalls/NewBox.h"
#include "gameplay/stalls/Stall.h"
#include "gameplay/upgrades/TriggeredByUpgrade.h"

namespace Runtime {
namespace {

using engine::Ref;

/// What an upgrade may change.
struct Figures {
    std::map<StaffType, int> staff;
    int places = 0;  ///< for guests
    float speed = 0;
    std::map<int, std::pair<float, float>> stalls;  ///< bonus profit and cooking time

    static Figures Now() {
        Figures now;
        for (const Ref<Character>& worker : Get<GameplayManager>().CurrentCharacters())
            if (worker.as<Staff>()) {
                ++now.staff[worker->StaffType()];
                // Each worker overwrites the last one's speed, so this is the speed of the last
                // staff member found, or 0 without staff.
                now.speed = worker->moveSpeed;
            }
        now.places = int(std::ranges::count_if(engine::scene().findAll<TriggeredByUpgrade>(),
                                               [](const auto& place) { return place->IsAvailable(); }));
        for (const Ref<Stall>& stall : Get<GameplayManager>().CurrentStalls())
            now.stalls[stall->StallId()] = {stall->PlayerData()->BonusProfit, stall->PlayerData()->ProduceTime};
        return now;
    }

    /// As the upgrade's words promise it.
    Figures With(const StageUpgradeConfigItem& upgrade) const {
        using enum UpgradeType;
        // Speed is copied unchanged, because buy only checks that it rises.
        Figures promised = *this;
        const UpgradeType type = upgrade.upgradeType;
        // The index operator creates a missing entry. It is reached only for the matching type,
        // since an extra entry of 0 would make the staff maps unequal.
        if (type == BonusCashier) promised.staff[StaffType::CanDoBoth_Cashier] += int(upgrade.buffValue);
        if (type == BonusChef) promised.staff[StaffType::CanProduceAllOrSome_Chef] += int(upgrade.buffValue);
        if (type == BonusWaiter) promised.staff[StaffType::CanOrderAndProduceSome_Waiter] += int(upgrade.buffValue);
        if (type == BonusCustomer) ++promised.places;
        for (auto& [stallId, figures] : promised.stalls) {
            const bool isForIt = upgrade.target == stallId;
            // buffValue is a factor here, not a sum: a profit of 3 with buffValue 2 becomes 6.
            if (type == BonusProfitAll || (type == BonusProfit && isForIt)) figures.first *= upgrade.buffValue;
            if (type == DecreaseProduceTimeAll || (type == DecreaseProduceTime && isForIt))
                figures.second *= upgrade.buffValue;
        }
        return promised;
    }
};

struct StageUpgrades : BusyStageTest, testing::WithParamInterface<int> {
    void openCrates() {
        // Ends once no crate has been seen for about a second. Finding one resets the count, so
        // crates that appear late, or are still opening, are waited for.
        for (int calm = 0; calm < 10; ++calm) {
            run(0.1f);
            for (const Ref<NewBox>& crate : engine::scene().findAll<NewBox>()) {
                crate->Click();
                calm = 0;
            }
        }
    }

    void buy(const StageUpgradeConfigItem& upgrade) {
        SCOPED_TRACE(std::string(engine::enumName(upgrade.upgradeType)) + " " + std::to_string(upgrade.upgradeId));
        const Figures before = Figures::Now(), promised = before.With(upgrade);
        StageUpgradeSale::Give(upgrade);
        openCrates();
        const Figures now = Figures::Now();
        EXPECT_EQ(now.staff, promised.staff);
        // Only a lower limit: more places may open than the one that With adds.
        EXPECT_GE(now.places, promised.places);
        if (UpgradeTypeExtensions::ShouldUpdateForNewCharacters(upgrade.upgradeType)) {
            EXPECT_GT(now.speed, before.speed);
        }
        for (const auto& [stallId, figures] : promised.stalls) {
            // Compared as a ratio, so that the tolerance is one in a thousand for small and large
            // figures alike.
            EXPECT_NEAR(now.stalls.at(stallId).first / figures.first, 1, 1e-3) << "profit of stall " << stallId;
            EXPECT_NEAR(now.stalls.at(stallId).second / figures.second, 1, 1e-3) << "time of stall " << stallId;
        }
    }
};

TEST_P(StageUpgrades, DoWhatTheyPromise) {
    for (int stage = 1; stage <= 7; ++stage) {
        SCOPED_TRACE("stage " + std::to_string(GetParam()) + "-" + std::to_string(stage));
        build(stage, GetParam());
        // Every stall gets a level before the rebuild, so that the stage opens with its stalls
        // already bought.
        for (const StallConfigItem& stall : game().CurrentStallsConfig())
            game().AddLevelToStall(stall.stallId, stall, 1);
        rebuild();
        open();
        openCrates();
        // A copy, so the loop does not depend on what buying does to the stage's own list.
        const std::vector<StageUpgradeConfigItem> upgrades = game().UpgradeConfigItems();
        for (const StageUpgradeConfigItem& upgrade : upgrades) buy(upgrade);
    }
}

// The end of the range is exclusive, hence the + 1 to include the last world.
INSTANTIATE_TEST_SUITE_P(Of, StageUpgrades, testing::Range(1, Constants::MAX_WORLD + 1));

}  // namespace
}  // namespace Runtime
