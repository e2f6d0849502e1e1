#pragma once
#include "app/ui/BaseControl.h"
#include "core/types/Features.h"
#include "engine/controls/Button.h"
#include "ui/common/LoadedIcon.h"

namespace Runtime {

/// The badge of a feature that the next stage opens. A tap says what it is.
class UnlockFeatureItemControl : public BaseControl {
public:
    struct Data : engine::Shared {
        explicit Data(UnlockFeatureType featureType) : featureType(featureType) {}
        UnlockFeatureType featureType;
    };

    engine::Task<> Initialize(engine::Args args) override;

    FIELDS_AND_BASE(UnlockFeatureItemControl, BaseControl, _icon, _button)

private:
    void OnClick() const;

    engine::Ref<engine::Image> _icon;
    engine::Ref<engine::Button> _button;
    LoadedIcon _loadedIcon;
    engine::Ref<Data> _data;
};

}  // namespace Runtime
