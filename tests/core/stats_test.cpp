/*
 * Pins the text that a buff is shown with, where the stat and the kind of change together choose
 * between a percentage, a plain number and a factor.
 */
#include <gtest/gtest.h>

#include "core/types/StatExtensions.h"

using namespace Runtime;
using Gameplay::StatType;

TEST(StatExtensions, ShowABuffByStatAndKind) {
    // The same 0.1 of MoveSpeed reads +0.1 as a TotalBonus but +10% as a BaseMultiply. The row
    // with 0.125 pins the rounding: 12.5 percent must read 12, not 13.
    const struct {
        StatType stat;
        StatModifyType kind;
        float value;
        const char* text;
    } cases[] = {
        {StatType::AllProfitMultiplier, StatModifyType::BaseBonus, 0.2f, "+20%"},
        {StatType::AllProfitMultiplier, StatModifyType::BaseBonus, 0.125f, "+12%"},
        {StatType::AllProfitMultiplier, StatModifyType::TotalMultiplyWithBase, 1.5f, "x1.5"},
        {StatType::MoveSpeed, StatModifyType::TotalBonus, 0.1f, "+0.1"},
        {StatType::MoveSpeed, StatModifyType::BaseMultiply, 0.1f, "+10%"},
        {StatType::StartingCash, StatModifyType::BaseMultiplyWithBase, 2, "x2"},
    };
    for (const auto& c : cases) EXPECT_EQ(StatTypeExtensions::GetStatValueText(c.stat, c.kind, c.value), c.text);
    EXPECT_EQ(StatTypeExtensions::GetStatDescription("Profit {0}", StatType::AllProfitMultiplier,
                                                     StatModifyType::BaseBonus, 0.2f),
              "Profit +20%");
}
