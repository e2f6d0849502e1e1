#pragma once
#include "app/ui/BaseControl.h"
#include "core/ids/WindowIds.h"
#include "core/resources/ResourceData.h"
#include "ui/common/LoadedIcon.h"

namespace engine {
class Button;
class ControlContainer;
class DropShadow;
class GradientEffect;
class Text;
}  // namespace engine

namespace Runtime {

/// A reward, a price or something owned, with its amount, in the frame of its rarity. A tap tells more about it.
class ResourceItemControl : public BaseControl {
public:
    struct Data : engine::Shared {
        Data(ResourceId resourceId, engine::BigInt resourceVale, RarityType controlRarityType = RarityType::None,
             int32_t customVisualId = 0, bool forceChangeRarity = false)
            : resourceId(resourceId),
              resourceVale(std::move(resourceVale)),
              controlRarityType(controlRarityType),
              customVisualId(customVisualId),
              forceChangeRarity(forceChangeRarity) {}
        Data(ResourceType type, uint16_t id, engine::BigInt resourceVale,
             RarityType controlRarityType = RarityType::None, int32_t customVisualId = 0,
             bool forceChangeRarity = false)
            : Data(ResourceId(type, id), std::move(resourceVale), controlRarityType, customVisualId,
                   forceChangeRarity) {}
        explicit Data(const ResourceData& row) : Data(row.ResourceId(), row.ResourceNumberBigInt()) {}

        ResourceId resourceId;
        engine::BigInt resourceVale;
        RarityType controlRarityType;  ///< of money; of everything when it is forced
        int32_t customVisualId;        ///< the event whose character box is meant; below 1: the one that runs
        bool forceChangeRarity;
    };

    /// Replaces what a container shows by one cell for each row.
    static engine::Task<> ShowAll(engine::Ref<engine::ControlContainer> container, ResourceRows rows,
                                  std::string controlId = ControlIds::RESOURCE_ITEM);

    /// An event's character box is told as the box that it stands for.
    const engine::Ref<Data>& ControlData() const { return _data; }
    engine::Task<> Initialize(engine::Args args) override;
    void OnClick();

    static void describe(engine::Fields<ResourceItemControl>& f);

private:
    void ShowOverlays(ResourceType type);
    void ShowSimpleBackground(ResourceType type);
    void ShowRarity();
    void LoadIcons();

    bool _isSimple = false;
    bool _textFollowRarity = false;
    engine::Ref<engine::Object> _resourceContainer, _chestContainer, _equipmentContainer;  ///< of the simple look
    engine::Ref<engine::Text> _resourceValueText;
    engine::Ref<engine::Object> _iconObject, _blueprintObject;
    std::vector<engine::Ref<engine::Image>> _resourceIcons;
    std::vector<engine::Ref<engine::Object>> _questionObjects;
    engine::Ref<engine::Image> _skinTierImage;
    engine::Ref<engine::Object> _skinPresentObject, _skinRandomObject, _zombieContainer, _zombieRandomContainer;
    std::vector<engine::Ref<engine::DropShadow>> _dropShadowFilters;
    std::vector<engine::Ref<engine::GradientEffect>> rarityImages;
    engine::Ref<engine::Button> _clickButton;
    LoadedIcon _icon, _tier;
    engine::Ref<Data> _data;
};

}  // namespace Runtime
