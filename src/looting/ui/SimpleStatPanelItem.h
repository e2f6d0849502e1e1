#pragma once
#include "app/ui/BaseControl.h"
#include "core/types/LootingStats.h"
#include "ui/common/LoadedIcon.h"

namespace engine {
class Text;
}

namespace Runtime {

/// One line of a list of battle stats: name and value, marked when it is better, worse or a bonus.
class SimpleStatPanelItem : public BaseControl {
public:
    struct Data : engine::Shared {
        Data(Looting::StatType statType, float statValue, bool isUp = false, bool isDown = false,
             bool isHighLightBonus = false, bool isPercentBuff = false)
            : statType(statType),
              statValue(statValue),
              isUp(isUp),
              isDown(isDown),
              isHighLightBonus(isHighLightBonus),
              isPercentBuff(isPercentBuff) {}
        Looting::StatType statType;
        float statValue;
        bool isUp, isDown;
        bool isHighLightBonus;  ///< in the colour of a gain, without arrows
        bool isPercentBuff;     ///< such a bonus reads "+12%", whatever the stat
    };

    engine::Task<> Initialize(engine::Args args) override;

    static void describe(engine::Fields<SimpleStatPanelItem>& f);

private:
    engine::Ref<engine::Image> _statIcon;
    LoadedIcon _icon;
    engine::Ref<engine::Text> _statNameText, _statValueText;
    engine::Ref<engine::Object> _updownContainer, _statIncreaseIconGameObject, _statDecreaseIconGameObject;
    engine::Colour _valueIncreaseTextColor, _valueDecreaseTextColor, _defaultTextColor;
};

}  // namespace Runtime
