/*
 * Turns shapes into a shared mesh and adds one instance of it to each drawing that sees it. A
 * model that finds a Scenery above it when enabled reports changes to that and draws nothing
 * itself. Meshes are looked up at the first draw in each detail, and the placement is worked out
 * again only after the object has moved.
 */
#include "engine/render/Model.h"

#include "engine/render/Drawing.h"
#include "engine/render/Scenery.h"

namespace engine {

COMPONENT(Model);

void Model::onEnable() {
    Renderer::onEnable();
    scenery_ = object().findAbove<Scenery>();
    if (scenery_) scenery_->changed();
}

void Model::onDisable() {
    Renderer::onDisable();
    if (scenery_) scenery_->changed();
}

void Model::setMaterials(std::vector<Ref<Material>> materials) {
    materials_ = std::move(materials);
    // The new materials may be shared with other models, so none counts as an own copy any more.
    owned_.clear();
}

Material& Model::ownMaterial(size_t index) {
    materials_.resize(std::max(materials_.size(), index + 1));
    owned_.resize(materials_.size());
    Ref<Material>& material = materials_[index];
    // Copies only at the first call for this index; later calls return the same copy with what was
    // written to it.
    if (!owned_[index]) material = material ? make<Material>(*material) : make<Material>();
    owned_[index] = true;
    return *material;
}

void Model::recolour(std::initializer_list<Colour> colours) {
    // More colours than shapes make at() throw.
    for (size_t i = 0; i < colours.size(); ++i) shape.at(i).colour = colours.begin()[i];
    // The next draw asks Mesh::of again, which also puts the new inks into the instance.
    meshes_[0] = meshes_[1] = nullptr;
}

void Model::place(const Mesh& mesh) {
    placeVersion_ = object().placeVersion();
    const mat4& world = object().worldMatrix();
    const mat4 rows = glm::transpose(world);
    for (int i = 0; i < 3; ++i) instance_.rows[i] = rows[i];
    centre_ = vec3(world * vec4(mesh.centre(), 1));
    const vec3 scale = object().worldScale();
    // The largest scale keeps the sphere big enough: scales of 1, 3 and 1 triple the radius.
    radius_ = mesh.radius() * std::max({scale.x, scale.y, scale.z});
}

void Model::draw(Drawing& drawing) {
    if (scenery_ || shape.empty()) return;
    Ref<Mesh>& mesh = meshes_[size_t(drawing.detail())];
    if (!mesh) mesh = Mesh::of(shape, drawing.detail(), instance_);
    // Needs the mesh first, because place reads its centre and radius.
    if (placeVersion_ != object().placeVersion()) place(*mesh);
    if (!drawing.sees(centre_, radius_)) return;
    static const Material plain;
    const Ref<Material>& material = materials_.empty() ? Ref<Material>() : materials_[0];
    (material ? *material : plain).dress(instance_);
    drawing.add(*mesh, instance_);
}

}  // namespace engine
