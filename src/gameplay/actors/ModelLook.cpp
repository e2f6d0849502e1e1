/*
 * Covers a thing's models with one material and puts the old ones back; Remember must run first,
 * as it records what they wear at that moment.
 */
#include "gameplay/actors/ModelLook.h"

#include "engine/render/Model.h"

namespace Runtime {

using engine::Ref;

void ModelLook::Remember(const engine::Object& thing) {
    for (const Ref<engine::Model>& model : thing.findAllBelow<engine::Model>(true))
        _parts.push_back({model, model->materials()});
}

void ModelLook::Cover(const Ref<engine::Material>& material) {
    // A model with three materials gets this one three times.
    for (const Part& part : _parts) part.model->setMaterials(std::vector(part.materials.size(), material));
}

void ModelLook::Restore() {
    for (const Part& part : _parts) part.model->setMaterials(part.materials);
}

}  // namespace Runtime
