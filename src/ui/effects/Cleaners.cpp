// What pooled objects showed in their last life must not flash up in the next.
#include "engine/gl/RenderTexture.h"
#include "engine/graphics/Image.h"
#include "engine/render/Particles.h"
#include "engine/render/Ribbon.h"

namespace Runtime {
namespace {

using engine::Ref;

class RawImageClean : public engine::Component {
public:
    void onDisable() override {
        if (_rawImage->texture()) _rawImage->texture()->clear();
    }
    FIELDS(RawImageClean, _rawImage)

private:
    Ref<engine::RawImage> _rawImage;
};
COMPONENT(RawImageClean);

class ParticleTurnOffTrail : public engine::Component {
public:
    void onEnable() override {
        // What is below becomes active only after this hook.
        _particles = object().findAllBelow<engine::Particles>(true);
        _trailRenderers = object().findAllBelow<engine::Trail>(true);
        Clear();
    }
    void onDisable() override { Clear(); }
    FIELDS(ParticleTurnOffTrail)

private:
    void Clear() {
        for (const auto& particles : _particles) particles->clear();
        for (const auto& trail : _trailRenderers) trail->clear();
    }

    std::vector<Ref<engine::Particles>> _particles;
    std::vector<Ref<engine::Trail>> _trailRenderers;
};
COMPONENT(ParticleTurnOffTrail);

}  // namespace
}  // namespace Runtime
