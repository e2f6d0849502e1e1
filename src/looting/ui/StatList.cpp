/*
 * Turns raw stat numbers into text and into rows, and fills a container with those rows. OfGear,
 * Main and OfBonuses only build Data objects; Show hands them to the container, and each
 * SimpleStatPanelItem then formats its own through Name, ValueText and PercentText. BestStatsPanel
 * uses the same names for the strongest attribute and resistance.
 */
#include "looting/ui/StatList.h"

#include "core/tables/StatRows.h"
#include "core/types/LootingStatExtensions.h"
#include "engine/reflect/FieldLists.h"
#include "looting/CharacterLootingExtensions.h"
#include "looting/ui/LootingWindow.h"

namespace Runtime {

COMPONENT(BestStatsPanel);

namespace {

// The strict comparison starts from 0, so zero and negative values never win and the first of
// equals stays. Empty stats give None.
Looting::StatType HighestOfKind(const LootingStats& stats, bool (*isOfKind)(Looting::StatType)) {
    std::pair best(Looting::StatType::None, 0.f);
    for (const auto& stat : stats)
        if (isOfKind(stat.first) && stat.second > best.second) best = stat;
    return best.first;
}

}  // namespace

std::string StatList::Name(Looting::StatType type) { return Words(LocalizeKeys::GetLootingStatName(type)); }

std::string StatList::ValueText(Looting::StatType type, float value) {
    if (CharacterLootingStatTypeExtensions::IsPercentValue(type)) return PercentText(value);
    // Only a value that rounds to less than ten and keeps a fraction shows its tenth: 5.25 gives
    // 5.3, while 5.02 rounds to 5 and 12.34 is too large, so both go to WholeText.
    const float tenths = std::round(value * 10) / 10;  // the first pieces of gear differ in no more
    return std::abs(tenths) < 10 && tenths != std::trunc(tenths) ? formatText("{0}", tenths) : WholeText(value);
}

std::string StatList::PercentText(float fraction) {
    return formatText("{0}%", CharacterLootingExtensions::RoundPercentFloat(fraction));
}

std::string StatList::WholeText(float value) {
    // The formatter gets the absolute value, so the sign is added here. Values between -1 and 0,
    // such as -0.5, get no minus.
    return (value <= -1 ? "-" : "") + NumberExtensions::GetFormatNumber(BigInt(std::abs(value)));
}

StatList::Rows StatList::OfGear(const PlayerLootingEquipmentData& gear) {
    using Row = SimpleStatPanelItem::Data;
    // Health and attack get a row even at 0; the extras follow in the order the gear holds them.
    Rows rows{make<Row>(Looting::StatType::Health, gear.Hp), make<Row>(Looting::StatType::Attack, gear.Atk)};
    if (!gear.EffectStatsData) return rows;
    for (const PlayerEffectStatData& extra : gear.EffectStatsData)
        rows.push_back(make<Row>(extra.EffectStatType, extra.EffectStatValue));
    return rows;
}

StatList::Rows StatList::Main(const LootingStats& stats, size_t highest) {
    using enum Looting::StatType;
    // Seventeen types are listed and the loop below doesn't check the end, so `highest` may be 14
    // at most. Attributes stand before resistances, which decides the order of equals.
    std::vector types{Health, Attack,   Speed,     Stun,      Combo,      Steal,     Poison,    Dodge,   Regen,
                      Crit,   AntiStun, AntiCombo, AntiSteal, AntiPoison, AntiDodge, AntiRegen, AntiCrit};
    const auto valueOf = [&](Looting::StatType type) { return CharacterLootingConstant::GetStat(stats, type); };
    // The first three keep their places. With Stun 0.1, Crit 0.3, AntiStun 0.1 and the rest 0, the
    // sorted part begins with Crit, Stun, AntiStun.
    std::ranges::stable_sort(types.begin() + 3, types.end(), std::greater(), valueOf);
    Rows rows;
    for (size_t i = 0; i < 3 + highest; ++i)
        rows.push_back(engine::make<SimpleStatPanelItem::Data>(types[i], valueOf(types[i])));
    return rows;
}

StatList::Rows StatList::OfBonuses(const std::vector<LootingSimpleStatBuffItem>& buffs) {
    Rows rows;
    for (const LootingSimpleStatBuffItem& buff : buffs)
        rows.push_back(make<SimpleStatPanelItem::Data>(buff.statType, buff.statBuffValue, false, false, true, true));
    return rows;
}

Task<> StatList::Show(Ref<ControlContainer> container, Rows rows, std::string controlId) {
    // All is asked for at once, so that a later call finds every row of this one to remove.
    std::vector<Task<>> steps{container->cleanup()};
    // Drops the int that show yields, so that all steps fit one vector. It captures nothing and
    // takes its task by value, because the steps can outlive this call and the lambda with it.
    const auto add = [](Task<int> shown) -> Task<> { co_await shown; };
    for (const auto& row : rows) steps.push_back(add(container->show({controlId, false}, {row})));
    return engine::whenAll(std::move(steps));
}

Looting::StatType StatList::BestAttribute(const LootingStats& stats) {
    return HighestOfKind(stats, CharacterLootingStatTypeExtensions::IsBattleAttribute);
}

Looting::StatType StatList::BestResistance(const LootingStats& stats) {
    return HighestOfKind(stats, CharacterLootingStatTypeExtensions::IsBattleResistance);
}

void BestStatsPanel::describe(engine::Fields<BestStatsPanel>& f) {
    FIELD_LIST(BestStatsPanel, _bestBattleAttributePanel, _bestBattleResistancePanel, _bestBattleAttributeText,
               _bestBattleResistanceText)
}

void BestStatsPanel::Show(const LootingStats& stats) {
    const auto show = [](Looting::StatType best, Object& panel, Text& name) {
        panel.setActive(best != Looting::StatType::None);
        if (panel.active()) name.setText(StatList::Name(best));
    };
    show(StatList::BestAttribute(stats), *_bestBattleAttributePanel, *_bestBattleAttributeText);
    show(StatList::BestResistance(stats), *_bestBattleResistancePanel, *_bestBattleResistanceText);
    // The whole hides only when neither panel has a name to show.
    object().setActive(_bestBattleAttributePanel->active() || _bestBattleResistancePanel->active());
}

}  // namespace Runtime
