#pragma once
#include "core/ids/WindowIds.h"
#include "core/util/CharacterLootingConstant.h"
#include "looting/ui/SimpleStatPanelItem.h"

namespace engine {
class ControlContainer;
}

namespace Runtime {

struct LootingSimpleStatBuffItem;
struct PlayerLootingEquipmentData;

/// Battle stats as the player reads them, in every window.
///
///     co_await StatList::Show(_statsContainer, StatList::OfGear(*gear));
struct StatList {
    using Rows = std::vector<engine::Ref<SimpleStatPanelItem::Data>>;

    static std::string Name(Looting::StatType type);
    static std::string ValueText(Looting::StatType type, float value);  ///< "1.2K" of health or attack, else "12.5%"
    static std::string PercentText(float fraction);                     ///< also of a chance
    static std::string WholeText(float value);                          ///< also of combat power

    static Rows OfGear(const PlayerLootingEquipmentData& gear);                  ///< health, attack, then its extras
    static Rows OfBonuses(const std::vector<LootingSimpleStatBuffItem>& buffs);  ///< of a skin or set: "+5%"
    /// Health, attack and speed, then so many of the highest of the rest; of equals, attributes come first.
    static Rows Main(const LootingStats& stats, size_t highest);
    /// Replaces what a column with a `<ControlContainer/>` shows. Of calls that overlap the last one stays, and the
    /// others end as cancelled.
    static engine::Task<> Show(engine::Ref<engine::ControlContainer> container, Rows rows,
                               std::string controlId = ControlIds::SIMPLE_STAT_PANEL_ITEM_2);

    // The first of the highest; None when all are 0.
    static Looting::StatType BestAttribute(const LootingStats& stats);
    static Looting::StatType BestResistance(const LootingStats& stats);
};

/// The behaviour of `<best-stats/>`: names a fighter's strongest attribute and resistance, or hides.
class BestStatsPanel : public engine::Component {
public:
    void Show(const LootingStats& stats);

    static void describe(engine::Fields<BestStatsPanel>& f);

private:
    engine::Ref<engine::Object> _bestBattleAttributePanel, _bestBattleResistancePanel;
    engine::Ref<engine::Text> _bestBattleAttributeText, _bestBattleResistanceText;
};

}  // namespace Runtime
