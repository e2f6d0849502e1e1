/*
 * Checks how buffs combine into a stat's total, for the actors' kind and for the big-number kind,
 * and that buffs are kept by source.
 */
#include <gtest/gtest.h>

#include "gameplay/actors/EntityStat.h"

using namespace Runtime;

namespace {

template <class Stat>
void buffAll(Stat& stat) {
    int id = 0;
    const auto buff = [&](double value, StatModifyType type) {
        // Each buff gets its own id, because a second one from the same source and id would
        // replace the first.
        stat.BuffValue(value, type, EntityBuffSourceType::Vault, ++id);
    };
    buff(1, StatModifyType::BaseBonus);
    buff(0.5, StatModifyType::BaseMultiply);
    buff(2, StatModifyType::BaseMultiplyWithBase);
    buff(3, StatModifyType::TotalBonus);
    buff(0.1, StatModifyType::TotalMultiply);
    buff(0.5, StatModifyType::TotalMultiplyWithBase);
}

TEST(EntityStat, TotalsFollowOneFormula) {
    EntityStat stat(2);
    EntityStatBig big(2);
    buffAll(stat);
    buffAll(big);
    // Worked through: ((2 + 1) * 1.5 * 2 + 3) * 1.1 = 13.2. The last factor of 0.5 counts as 1
    // here, while the big stat applies it and gets 6.6.
    EXPECT_FLOAT_EQ(stat.TotalValue(), 13.2f) << "an actor's factor never lowers";
    EXPECT_DOUBLE_EQ(big.TotalValue(), 6.6);
}

TEST(EntityStat, ASourceHasOneBuff) {
    const auto stat = engine::make<EntityStat>(1.f);
    int told = 0;
    {
        const StatListener listener(stat, [&] { ++told; });
        stat->BuffValue(5, StatModifyType::BaseBonus, EntityBuffSourceType::Upgrades, 3);
        stat->BuffValue(2, StatModifyType::BaseMultiply, EntityBuffSourceType::Upgrades, 3);
        // The factor has replaced the bonus of 5: 1 * (1 + 2) = 3. The next bonus gives (1 + 1) *
        // 3 = 6.
        EXPECT_EQ(stat->TotalValue(), 3);
        stat->BuffValue(1, StatModifyType::BaseBonus, EntityBuffSourceType::Upgrades, 4);
        EXPECT_EQ(stat->TotalValue(), 6);
        stat->RemoveBuff(EntityBuffSourceType::Upgrades, 3);
        EXPECT_EQ(stat->TotalValue(), 2);
    }
    stat->RemoveBuff(EntityBuffSourceType::Upgrades, 4);
    // Three buffs and one removal were heard. The fifth change came after the listener's scope had
    // ended.
    EXPECT_EQ(told, 4) << "a listener that is gone hears nothing";
}

}  // namespace
