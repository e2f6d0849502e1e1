#pragma once
#include "ui/common/LoadedIcon.h"

namespace engine {
class GradientFill;
}

namespace Runtime {

struct LootingSkinSetConfigItem;

/// The behaviour of `<skin-set-face/>`: a set's picture on its own two colours.
class LootingSkinSetFace : public engine::Component {
public:
    void Show(const LootingSkinSetConfigItem& set);

    static void describe(engine::Fields<LootingSkinSetFace>& f);

private:
    engine::Ref<engine::GradientFill> _gradient;
    engine::Ref<engine::Image> _setImage;
    LoadedIcon _icon;
};

}  // namespace Runtime
