#pragma once
#include <string>
#include <vector>

#include "engine/windows/Transition.h"

namespace engine {

/// How one kind of view behaves unless its template says otherwise.
struct ViewSettings {
    bool pooling = true;  ///< keeps closed instances, with all their fields, for the next time
    Ref<Transition> enter;
    Ref<Transition> exit;  ///< none: the way it came

    static void describe(Fields<ViewSettings>& f) {
        f.field<&ViewSettings::pooling>("pooling");
        f.optional<&ViewSettings::enter>("enter");
        f.optional<&ViewSettings::exit>("exit");
    }
};

/// The program-wide settings of all windows.
struct WindowSettings : Shared {
    std::string backdrop;  ///< the template beneath modals; empty: nothing
    ViewSettings modal, screen, activity, sheet, control;
    FIELDS(WindowSettings, backdrop, modal, screen, activity, sheet, control)
};

ENUM(WindowKind, int32_t, Modal, Screen, Activity)

/// One layer of windows. Later ones in the list are drawn above earlier ones.
struct WindowLayer {
    std::string name;
    WindowKind kind = WindowKind::Modal;
    std::string sortingLayer = "UI";
    int32_t sortingOrder = 0;
    FIELDS(WindowLayer, name, kind, sortingLayer, sortingOrder)
};

struct WindowLayers : Shared {
    std::vector<WindowLayer> layers;
    FIELDS(WindowLayers, layers)
};

}  // namespace engine
