/*
 * Builds the window layers and keeps them as pairs of name and container. addLayer takes a
 * container that is given or has create make one, then writes the layer's sorting values to its
 * canvas. find walks the same list, so of two layers with one name the first is found.
 */
#include "engine/windows/WindowContainers.h"

#include "engine/ui/Canvas.h"
#include "engine/windows/ActivityContainer.h"
#include "engine/windows/StackContainer.h"

namespace engine {

COMPONENT(WindowContainers);

void WindowContainers::addLayer(const WindowLayer& layer, Ref<Component> existing) {
    const Ref<Component> container = existing ? existing : create(layer);
    if (const Ref<Canvas> canvas = container->get<Canvas>()) {
        canvas->sortingOverride = true;
        canvas->sortingLayer = layer.sortingLayer;
        canvas->sortingOrder = layer.sortingOrder;
    }
    containers_.emplace_back(layer.name, container);
}

Ref<Component> WindowContainers::create(const WindowLayer& layer) {
    const Ref<Object> made = scene().create(layer.name);
    const Ref<Rect> rect = made->add<Rect>();
    // Anchors at 0 and 1 without a size difference stretch the layer over its whole parent.
    rect->setAnchors(vec2(0), vec2(1));
    rect->setSizeDiff(vec2(0));
    made->add<Canvas>();
    made->add<RayReceiver>();
    scene().add(*made, &object());
    switch (layer.kind) {
        case WindowKind::Modal:
            return made->add<ModalContainer>();
        case WindowKind::Screen:
            return made->add<ScreenContainer>();
        case WindowKind::Activity:
            return made->add<ActivityContainer>();
    }
    throw InputError("window layer " + layer.name + " has no known kind");
}

}  // namespace engine
