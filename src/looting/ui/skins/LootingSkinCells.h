#pragma once
#include "ui/common/ItemFace.h"
#include "ui/lists/Cell.h"

namespace engine {
class Button;
class GradientFill;
}  // namespace engine

namespace Runtime {

struct LootingEquipmentConfigItem;
struct WornSkinSet;

/// A skin in the colour of its tier, locked while it isn't owned and marked while it is worn.
class LootingSkinControlData : public CellData {
public:
    LootingSkinControlData(int index, const LootingEquipmentConfigItem& configItem, bool lockClick)
        : CellData(index), configItem(configItem), lockClick(lockClick) {}
    const LootingEquipmentConfigItem& configItem;  ///< a row of the table
    bool lockClick;                                ///< else a tap tells more about it
};

class LootingSkinControl : public BaseCell<LootingSkinControlData> {
public:
    using Data = LootingSkinControlData;

    /// For one that stands in a window, not in a list.
    void Show(const LootingEquipmentConfigItem& skin, bool lockClick, bool disableAll = false);
    void UpdateUI(bool disableAll = false);  ///< `disableAll`: neither lock nor mark
    void OnBecomeVisible(ScrollerPanelSide) override { UpdateUI(); }

    static void describe(engine::Fields<LootingSkinControl>& f);

private:
    engine::Task<> Fill(engine::Ref<Data> data) override;

    engine::Ref<ItemFace> _face;
    engine::Ref<engine::Image> _tierImage;
    engine::Ref<engine::Object> _lockObject, _inUseObject, _inSetObject;
    engine::Ref<engine::Button> _clickButton;
    LoadedIcon _tier;
    int32_t _skinId = 0;
};

/// What `ControlIds::LOOTING_AUTO_LOOT_SKIN` shows: a skin that pops up in a container.
struct LootingSkinSimpleControlData : engine::Shared {
    explicit LootingSkinSimpleControlData(const LootingEquipmentConfigItem& configItem) : configItem(configItem) {}
    const LootingEquipmentConfigItem& configItem;
};

/// A set's sign, on a plate that tells how much of the set is worn.
class LootingSkinSetSymbol : public engine::Component {
public:
    struct VisualData {
        engine::Ref<engine::Object> visualGameObject;
        engine::Colour iconColor;
        int32_t setType = 0;
        FIELDS(VisualData, visualGameObject, iconColor, setType)
    };

    void SetUp(int setId, int sameEquipment);  ///< hidden below two pieces

    static void describe(engine::Fields<LootingSkinSetSymbol>& f);

private:
    std::vector<VisualData> _visuals;
    engine::Ref<engine::Image> _icon;
    engine::Ref<engine::Object> _visualContainer;
    LoadedIcon _loadedIcon;
};

/// The same with the set's name, to be tapped.
class LootingSkinSetTag : public engine::Component {
public:
    using OnClick = std::function<void(int setId, int sameEquipment)>;

    void SetUp(int setId, int sameEquipment, OnClick onClick);
    /// All that a hero wears: a tag for each set, a notice when there is none, and a plate in a whole set's colours.
    static void ShowAll(const std::vector<WornSkinSet>& sets, const std::vector<engine::Ref<LootingSkinSetTag>>& tags,
                        engine::Object& noSet, const engine::Ref<engine::GradientFill>& fullSet);

    static void describe(engine::Fields<LootingSkinSetTag>& f);

private:
    engine::Ref<LootingSkinSetSymbol> _symbol;
    engine::Ref<engine::Text> _skinNameText;
    engine::Ref<engine::Button> _skinSetButton;
};

}  // namespace Runtime
