#pragma once
#include "app/ui/WindowLife.h"
#include "ui/common/LoadedIcon.h"

namespace engine {
class ControlContainer;
}

namespace Runtime {

struct ChestConfigItem;
struct CostumeGachaRateItemControl;

/// A box, how likely each rarity is in it, and what always comes with it.
class GachaRateContent : public BaseWidget {
public:
    engine::Task<> Initialize(const ChestConfigItem& chest);

    static void describe(engine::Fields<GachaRateContent>& f);

private:
    engine::Ref<engine::Image> _iconImage;
    engine::Ref<engine::Object> _iconContainer, _bonusGo;
    std::vector<engine::Ref<CostumeGachaRateItemControl>> _rarityItems;
    engine::Ref<engine::ControlContainer> _bonusContainer;
    LoadedIcon _icon;
};

}  // namespace Runtime
