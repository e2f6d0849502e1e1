#pragma once
#include "engine/gl/Picture.h"
#include "engine/render/Mesh.h"

namespace engine {

class Object;
struct ModelView;

/// For components that put their model together by code. Who sits for a picture is in no scene, so no hook runs.
class PictureSubject {
public:
    virtual ~PictureSubject() = default;
    virtual void prepareForPicture() = 0;
};

/// The triangles of all models that an object shows, as its parent sees them.
MeshData meshOf(const Object& object);

/// A still of a template on a clear ground, with a thin dark line around it. Needs no graphics card.
Picture takePicture(const ModelView& view);

}  // namespace engine
