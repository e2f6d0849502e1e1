#pragma once
#include <variant>

#include "app/ui/BaseControl.h"
#include "core/tables/StatRows.h"
#include "ui/common/LoadedIcon.h"

namespace engine {
class ControlContainer;
class Text;
}  // namespace engine

namespace Runtime {

struct SurvivalFamilyStatItemControlData : engine::Shared {
    using Buff = std::variant<BuffBattleStatByStepConfigItem, BuffTycoonStatByStepConfigItem>;

    SurvivalFamilyStatItemControlData(int level, Buff buff, bool isFromFamily)
        : level(level), buff(buff), isFromFamily(isFromFamily) {}

    int level;
    Buff buff;
    bool isFromFamily;  ///< health and attack are then in percent, too
};

/// A buff of a survivor or a family at a level, beside what the next level makes of it.
class SurvivalFamilyStatItemControl : public DataControl<SurvivalFamilyStatItemControlData> {
public:
    using Data = SurvivalFamilyStatItemControlData;

    static engine::Task<int> Show(engine::ControlContainer& container, int level, Data::Buff buff, bool isFromFamily);
    static void UpdateAll(engine::ControlContainer& container, int level);
    void UpdateUI(int level);

    static void describe(engine::Fields<SurvivalFamilyStatItemControl>& f);

private:
    engine::Task<> BaseInitialize(engine::Ref<Data> data) override;
    std::string ValueText(int level) const;

    engine::Ref<engine::Text> _statNameText, _statValueText, _nextLevelStatValueText;
    engine::Ref<engine::Image> _battleStatIconImage;
    engine::Ref<engine::Object> _tycoonIcon;
    LoadedIcon _icon;
    engine::Ref<Data> _data;
};

}  // namespace Runtime
