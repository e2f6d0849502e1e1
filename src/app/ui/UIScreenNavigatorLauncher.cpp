/*
 * Installs the window settings on creation and, at the start, adds one layer for each entry of the
 * layer settings. onCreate throws when either settings object is unset, so onStart can read the
 * layers untested.
 */
#include "app/ui/UIScreenNavigatorLauncher.h"

#include "engine/windows/Windows.h"

namespace Runtime {

COMPONENT(UIScreenNavigatorLauncher);

void UIScreenNavigatorLauncher::onCreate() {
    if (!navigatorSettings) throw engine::NullReference("UIScreenNavigatorLauncher: navigatorSettings is not set");
    if (!windowContainerSettings)
        throw engine::NullReference("UIScreenNavigatorLauncher: windowContainerSettings is not set");
    engine::the<engine::Windows>().install(navigatorSettings);
}

void UIScreenNavigatorLauncher::onStart() {
    for (const engine::WindowLayer& layer : windowContainerSettings->layers) {
        // Any kind besides Modal and Screen is looked up among the activities.
        const auto& placed = layer.kind == engine::WindowKind::Modal    ? modalContainers
                             : layer.kind == engine::WindowKind::Screen ? screenContainers
                                                                        : activityContainers;
        // A container without a name matches no layer, not even a nameless one.
        const auto found = std::find_if(placed.begin(), placed.end(), [&](const PreContainer& one) {
            return !one.Name.empty() && one.Name == layer.name;
        });
        addLayer(layer, found == placed.end() ? nullptr : found->container);
    }
}

}  // namespace Runtime
