/*
 * Keeps together what one stall works with at run time: the player's data for it, its
 * configuration, its machines and its UI. Initialize receives the player data through a Ref and
 * the configuration by value, and the getters then hand out const references to the members. Such
 * a reference is good only as long as the stall lives, and it shows later changes to the member.
 * Being both a Component and an IClickable, the stall takes part in the scene and also answers
 * taps, through Click.
 */
#pragma once
#include "app/world/IClickable.h"
#include "core/tables/world/DefaultConfig.h"
#include "core/tables/world/WorldStallConfig.h"
#include "engine/bus/Hub.h"
#include "engine/scene/Object.h"
#include "engine/task/Task.h"

namespace engine {
// Declarations are enough here, since the class refers to these types only through Ref.
class Image;
}

namespace Runtime {

struct PlayerStallData;
class StallMachine;
class StallUI;

/// Sells one kind of goods, which its machines make.
class Stall : public engine::Component, public IClickable {
public:
    // The configuration comes by value because a task can outlive the caller's statement;
    // references could dangle once it has been suspended.
    engine::Task<> Initialize(engine::Ref<PlayerStallData> playerStallData, StallConfigItem configData,
                              std::vector<StallStarConfig> starConfigs, DefaultConfigItem defaultConfigItem);
    void DeInitialize();
    void ApplyDataToVisual();

    int StallId() const { return _stallId; }
    const engine::Ref<StallUI>& UI() const { return _ui; }
    bool IsUnlocked() const;
    bool IsAvalable() const;  ///< bought, with a machine that works
    bool SelfServed() const { return _selfServed; }
    const std::vector<engine::Ref<StallMachine>>& Machines() const { return _machines; }
    const engine::Ref<PlayerStallData>& PlayerData() const { return _playerStallData; }
    const StallConfigItem& ConfigData() const { return _configData; }
    const std::vector<StallStarConfig>& StarConfigs() const { return _starConfigs; }
    const DefaultConfigItem& DefaultConfig() const { return _defaultConfigItem; }
    // Gives a plain reference, so unlike with UI() there is no empty Ref for a caller to test.
    engine::Object& Icon() const;
    const engine::Ref<engine::Object>& VisualBlockContainer() const { return _visualBlockContainer; }
    // The return type needs its namespace, because inside the class the method's own name hides
    // the type.
    Runtime::FoodType FoodType() const { return _configData.foodType; }

    bool IgnoreWhenClickThroughUI() const override { return true; }
    bool ShouldGetParent() const override { return false; }
    void Click() override;
    // Letting go has no effect; whatever a tap does has to happen in Click.
    void UnClick(bool) override {}

    static void describe(engine::Fields<Stall>& f);

private:
    bool _selfServed = false;
    int _stallId = 1;
    engine::Ref<StallUI> _ui;
    engine::Ref<engine::Image> _iconImage, _placeholderIconImage;
    engine::Ref<engine::Object> _animContainer;  ///< plays the tap animation when it is switched on
    engine::Ref<engine::Object> _iconGO, _placeHolderGO, _pedestalGO;
    engine::Ref<engine::Object> _emptyLotGO;  ///< until the stall is for sale
    engine::Ref<engine::Image> _lotIconImage;
    std::vector<engine::Ref<StallMachine>> _machines;
    engine::Ref<engine::Object> _visualBlockContainer;
    engine::Ref<PlayerStallData> _playerStallData;
    // The stall's own copy, and the source of FoodType().
    StallConfigItem _configData;
    std::vector<StallStarConfig> _starConfigs;
    DefaultConfigItem _defaultConfigItem;
    engine::Subscriptions _subscriptions;
};

}  // namespace Runtime
