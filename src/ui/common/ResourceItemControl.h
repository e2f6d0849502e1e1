#pragma once
#include "app/ui/BaseControl.h"
#include "core/resources/ResourceData.h"
#include "ui/common/LoadedIcon.h"

namespace engine {
class Text;
}

namespace Runtime {

/// A reward, a price or something owned, with its amount, in the frame of its rarity.
class ResourceItemControl : public BaseControl {
public:
    struct Data : engine::Shared {
        Data(ResourceId resourceId, engine::BigInt resourceVale, RarityType controlRarityType = RarityType::None,
             bool forceChangeRarity = false)
            : resourceId(resourceId),
              resourceVale(std::move(resourceVale)),
              controlRarityType(controlRarityType),
              forceChangeRarity(forceChangeRarity) {}
        ResourceId resourceId;
        engine::BigInt resourceVale;
        RarityType controlRarityType;  ///< of money; of everything when it is forced
        bool forceChangeRarity;
    };

    const engine::Ref<Data>& ControlData() const { return _data; }
    engine::Task<> Initialize(engine::Args args) override;

    static void describe(engine::Fields<ResourceItemControl>& f);

private:
    std::string AmountText() const;
    RarityType Rarity() const;

    engine::Ref<engine::Text> _resourceValueText;
    engine::Ref<engine::Image> _resourceIcon, _rarityImage;
    engine::Ref<engine::Object> _questionObject;  ///< for what is drawn by chance
    LoadedIcon _icon, _frame;
    engine::Ref<Data> _data;
};

}  // namespace Runtime
