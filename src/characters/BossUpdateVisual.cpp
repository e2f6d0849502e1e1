/*
 * Gives one of two layers, chosen by a flag and looked up by name, to the object of every model
 * below.
 */
#include "characters/BossUpdateVisual.h"

#include "engine/render/Model.h"
#include "engine/scene/Scene.h"

namespace Runtime {

COMPONENT(BossUpdateVisual);

void BossUpdateVisual::UpdateVisual(bool isUI) {
    const int layer = engine::layerNamed(isUI ? "UICamera" : "Default");
    for (const auto& model : object().findAllBelow<engine::Model>(true)) model->object().setLayer(layer);
}

}  // namespace Runtime
