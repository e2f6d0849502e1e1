#pragma once
#include "engine/windows/WindowContainers.h"

namespace Runtime {

/// A container that stands in the scene already, for the layer of that name.
struct PreContainer {
    std::string Name;
    engine::Ref<engine::Component> container;
    FIELDS(PreContainer, Name, container)
};

/// Builds the layers of screens, modals, activities and toasts when the scene starts.
class UIScreenNavigatorLauncher : public engine::WindowContainers {
public:
    std::vector<PreContainer> modalContainers;
    std::vector<PreContainer> screenContainers;
    std::vector<PreContainer> activityContainers;
    engine::Ref<engine::WindowSettings> navigatorSettings;
    engine::Ref<engine::WindowLayers> windowContainerSettings;

    void onCreate() override;
    void onStart() override;

    FIELDS_AND_BASE(UIScreenNavigatorLauncher, engine::WindowContainers, modalContainers, screenContainers,
                    activityContainers, navigatorSettings, windowContainerSettings)
};

}  // namespace Runtime
