#pragma once
#include "ui/common/resources/ResourceItemControl.h"
#include "ui/lists/UnlimitedScroller.h"

namespace Runtime {

class LootingEquipmentInfoItemControl;

/// A resource as a cell of a list of any length.
class ResourceUnlimitedItemControl : public engine::Component, public ICell {
public:
    struct Data : CellData {
        Data(int index, engine::Ref<ResourceItemControl::Data> controlData)
            : CellData(index), controlData(std::move(controlData)) {}
        engine::Ref<ResourceItemControl::Data> controlData;
    };

    engine::Task<> GenerateAsync(engine::Ref<CellData> cellData) override;
    engine::Task<> CleanupAsync() override { return _resourceItemControl->Cleanup({}); }

    FIELDS(ResourceUnlimitedItemControl, _resourceItemControl)

private:
    engine::Ref<ResourceItemControl> _resourceItemControl;
};

/// A pack of looting gear with its stars, level and tier. It is handed a ResourceItemControl::Data.
class LootingEquipmentResourceItemControl : public BaseControl {
public:
    engine::Task<> Initialize(engine::Args args) override;

    static void describe(engine::Fields<LootingEquipmentResourceItemControl>& f);

private:
    engine::Ref<LootingEquipmentInfoItemControl> _control;
    engine::Ref<engine::Button> _clickButton;
    engine::Ref<ResourceItemControl::Data> _controlData;
};

/// Explains the boost of a world event when it is tapped.
class BoostProfitEventResourceItemControl : public engine::Component {
public:
    void onEnable() override;

    static void describe(engine::Fields<BoostProfitEventResourceItemControl>& f);

private:
    engine::Ref<engine::Button> _clickButton;
};

}  // namespace Runtime
