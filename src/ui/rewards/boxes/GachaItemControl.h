#pragma once
#include "app/ui/BaseControl.h"
#include "core/resources/ResourceData.h"

namespace engine {
class Text;
}

namespace Runtime {

struct GachaItemControlData : engine::Shared {
    GachaItemControlData(int index, ResourceData resourceData) : index(index), resourceData(std::move(resourceData)) {}
    int index;  ///< its place among all rewards of the box, where it waits to appear; -1 when it is shown alone
    ResourceData resourceData;
};

/// What came out of a box. The cards of the event world have looks of their own.
class GachaItemControl : public DataControl<GachaItemControlData> {
public:
    void PresentAppear();

    static void describe(engine::Fields<GachaItemControl>& f);

private:
    engine::Task<> BaseInitialize(engine::Ref<GachaItemControlData> data) override;

    engine::Ref<engine::Object> _contentContainer;
    engine::Ref<BaseControl> _resourceItemControl, _eventOfferRenovateItemControl, _eventOfferManagerItemControl;
    engine::Ref<engine::Text> _numberOfCardText;
};

}  // namespace Runtime
