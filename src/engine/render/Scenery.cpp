/*
 * Bakes the models below the object into world-space meshes, one for each stretch of 8 along z,
 * and draws those in view. Pieces are built for a detail on the first draw that needs them and
 * stay until changed() drops them.
 */
#include "engine/render/Scenery.h"

#include <cmath>

#include "engine/render/Drawing.h"
#include "engine/render/Model.h"

namespace engine {

COMPONENT(Scenery);

namespace {

constexpr float PieceLength = 8;  // along z, the way the camera scrolls

}  // namespace

void Scenery::changed() {
    for (const size_t detail : {0, 1}) {
        pieces_[detail].clear();
        isBuilt_[detail] = false;
    }
}

void Scenery::build(Detail detail) {
    std::map<int, MeshData> pieces;
    for (const Ref<Model>& model : object().findAllBelow<Model>()) {
        if (!model->enabled()) continue;
        // Rounding down keeps pieces equally long across zero: -1 falls into piece -1 and 7.9 into
        // piece 0.
        const int piece = int(std::floor(model->object().position().z / PieceLength));
        pieces[piece].add(buildMesh(model->shape, detailFactor(detail)), model->object().worldMatrix());
    }
    for (auto& [number, data] : pieces) {
        if (!isSeenFromManySides_) data.dropBacks(way_);
        pieces_[size_t(detail)].push_back(make<Mesh>(data));
    }
    isBuilt_[size_t(detail)] = true;
}

/// Nearly all scenery is only ever seen one way. What a second camera sees from elsewhere is built whole.
void Scenery::meet(const vec3& way) {
    if (isSeenFromManySides_ || glm::distance(way, way_) < 0.001f) return;
    // A new direction while pieces exist means a second view, and from then on no backs are
    // dropped. When nothing is built yet, the direction is merely noted.
    isSeenFromManySides_ = isBuilt_[0] || isBuilt_[1];
    way_ = way;
    changed();
}

void Scenery::draw(Drawing& drawing) {
    meet(drawing.camera().forward());
    const Detail detail = drawing.detail();
    if (!isBuilt_[size_t(detail)]) build(detail);
    static const Material plain;
    MeshInstance instance = plainInstance();
    plain.dress(instance);
    for (const Ref<Mesh>& piece : pieces_[size_t(detail)])
        if (drawing.sees(piece->centre(), piece->radius())) drawing.add(*piece, instance);
}

}  // namespace engine
