/*
 * Renders a template into pixels on the processor. takePicture() builds the subject, gathers its
 * enabled models into one mesh turned to the view, scales that to a square of samples and feeds it
 * to a Film triangle by triangle. The film keeps the nearest depth and its colour for each sample.
 * Only when all triangles are in can develop() compare neighbouring depths for the line and
 * average the samples into pixels. meshOf() uses the same gathering without a view.
 */
#include "engine/render/ModelPicture.h"

#include <glm/gtc/matrix_transform.hpp>

#include "engine/render/Model.h"
#include "engine/sprites/Sprite.h"
#include "engine/templates/Templates.h"

namespace engine {
namespace {

constexpr int SamplesAcross = 2;  // of a pixel
constexpr float Nothing = 1e9f;   // the depth of the ground
const vec3 LineColour(0.2f, 0.15f, 0.27f);

/// Triangles drawn by hand: x and y are samples, z is the distance in the same unit.
class Film {
public:
    // The sizes come from row_, which works because the integers are declared before the two
    // buffers. Colours start uninitialised; inked() reads one only where a depth was written.
    explicit Film(int side)
        : side_(side),
          depths_(size_t(row_ * row_), Nothing),
          colours_(std::make_unique_for_overwrite<vec3[]>(depths_.size())) {}

    void add(const vec3 (&corners)[3], const vec3 (&colours)[3]) {
        const vec2 a = corners[0], b = vec2(corners[1]) - a, c = vec2(corners[2]) - a;
        const float area = b.x * c.y - b.y * c.x;
        if (area > -1e-6f) return;  // its back
        const vec3 depth(corners[0].z, corners[1].z - corners[0].z, corners[2].z - corners[0].z);
        // The box is cut to the picture, so the margin around it keeps the depth of the ground.
        const ivec2 low = glm::max(ivec2(a + glm::min(vec2(0), glm::min(b, c))), 0);
        const ivec2 high = glm::min(ivec2(a + glm::max(vec2(0), glm::max(b, c))), side_ - 1);
        const vec2 alongB = vec2(c.y, -c.x) / area, alongC = vec2(-b.y, b.x) / area;
        for (int y = low.y; y <= high.y; ++y)
            for (int x = low.x; x <= high.x; ++x) {
                const vec2 point = vec2(x, y) + 0.5f - a;
                // u and v are the weights of the second and third corner at the sample's centre.
                // The small tolerance lets neighbours overlap on a shared edge rather than leave a
                // gap.
                const float u = glm::dot(point, alongB), v = glm::dot(point, alongC);
                if (u < -1e-4f || v < -1e-4f || u + v > 1.0001f) continue;
                const float distance = depth.x + depth.y * u + depth.z * v;
                const size_t at = sampleAt(x, y);
                if (distance >= depths_[at]) continue;
                depths_[at] = distance;
                colours_[at] = colours[0] + (colours[1] - colours[0]) * u + (colours[2] - colours[0]) * v;
            }
    }

    Picture develop(bool round) const {
        const int side = side_ / SamplesAcross;
        Picture picture{ivec2(side), {}};
        picture.pixels.reserve(size_t(side * side * 4));
        const float middle = float(side) / 2;
        for (int y = 0; y < side; ++y)
            for (int x = 0; x < side; ++x) {
                vec4 sum(0);
                for (int i = 0; i < SamplesAcross * SamplesAcross; ++i)
                    sum += inked(x * SamplesAcross + i % SamplesAcross, y * SamplesAcross + i / SamplesAcross);
                // Colour is already multiplied by cover, since clear samples add zeros: one
                // covered sample of four gives an alpha of 255 / 4, rounded to 64. The round mask
                // therefore scales all four channels, from 1 to 0 over the last pixel before the
                // circle's edge.
                if (round) sum *= std::clamp(middle - glm::length(vec2(x, y) + 0.5f - middle), 0.f, 1.f);
                for (int i = 0; i < 4; ++i)
                    picture.pixels.push_back(uint8_t(sum[i] * 255 / (SamplesAcross * SamplesAcross) + 0.5f));
            }
        return picture;
    }

private:
    size_t sampleAt(int x, int y) const { return size_t((y + line_) * row_ + x + line_); }

    /// What lies just beside something much nearer is darker, and the ground there is the line.
    vec4 inked(int x, int y) const {
        const size_t at = sampleAt(x, y);
        const float* depth = &depths_[at];
        const float nearest = std::min({depth[line_], depth[-line_], depth[above_], depth[-above_], depth[rising_],
                                        depth[-rising_], depth[falling_], depth[-falling_]});
        if (*depth == Nothing) return nearest == Nothing ? vec4(0) : vec4(LineColour, 1);
        // Steps of up to four line widths change nothing, and from eight on the full 30 % applies:
        // with line_ 2, a gap of 12 gives 12 / 8 - 1 = 0.5 and so 15 %.
        const float step = std::clamp((*depth - nearest) / float(line_ * 4) - 1, 0.f, 1.f);
        return {glm::mix(colours_[at], LineColour, step * 0.3f), 1};
    }

    const int side_;
    const int line_ = std::max(side_ / 80, 1);  // its width
    const int row_ = side_ + 2 * line_;         // samples in a row, with a margin for the line
    // The way to the samples that are a line's width away, besides those in the same row.
    const int aslant_ = (line_ * 3 + 2) / 4;
    // On the slant about 0.7 of the width goes each way, to keep the reach alike: a line_ of 4
    // gives 14 / 4 = 3 samples across and 3 up.
    const int above_ = line_ * row_, rising_ = aslant_ * (row_ + 1), falling_ = aslant_ * (row_ - 1);
    std::vector<float> depths_;
    std::unique_ptr<vec3[]> colours_;  // only where there is a depth
};

/// The world's light, but more from the front.
vec3 litForPicture(const MeshVertex& vertex) {
    const vec3 normal = vec3(vertex.normal[0], vertex.normal[1], vertex.normal[2]) / 127.f;
    const vec4 own = vec4(vertex.colour[0], vertex.colour[1], vertex.colour[2], vertex.colour[3]) / 255.f;
    // Facing the sun gives 1 and facing away 0, without a hard limit between. The vertex's alpha
    // is the share of light it takes, so 0 leaves its own colour as it is.
    const float sun = glm::dot(normal, vec3(-0.45f, 0.66f, -0.6f)) * 0.5f + 0.5f;
    const vec3 light = glm::mix(vec3(0.58f, 0.52f, 0.7f), vec3(1.16f, 1.12f, 1.05f), sun);
    return glm::min(vec3(own) * glm::mix(vec3(1), light, own.a), 1.f);
}

/// The model as the view wants it. Every picture is taken once, so that nothing of this is kept.
struct SubjectMarkup final : MarkupSource {
    explicit SubjectMarkup(const ModelView& view)
        : use("picture", "<template><object from=\"" + view.address + "\"" + view.attributes + "/></template>") {}
    const Markup* markup(const std::string& address) override {
        return address.empty() ? &use : the<Templates>().markup(address);
    }
    Markup use;
};

// The markup lives until create() is through, and parts that build themselves are prepared before
// the object is handed out, so that gatherModels() finds their models.
Ref<Object> subjectOf(const ModelView& view) {
    SubjectMarkup markup(view);
    const Ref<Object> subject = make<Template>("", markup)->create();
    the<Templates>().forgetOldMarkups();
    for (const Ref<PictureSubject>& part : subject->findAllBelow<PictureSubject>(true)) part->prepareForPicture();
    return subject;
}

// `place` is a copy, so each child starts from its parent's matrix. An inactive object, or one
// scaled to nothing, ends its whole branch.
void gatherModels(const Object& object, mat4 place, MeshData& mesh) {
    place = glm::translate(place, object.localPosition()) * glm::mat4_cast(object.localRotation());
    place = glm::scale(place, object.localScale());
    if (!object.active() || glm::determinant(place) == 0) return;
    for (const Ref<Model>& model : object.getAll<Model>())
        if (model->enabled()) mesh.add(buildMesh(model->shape, 1.5f), place);
    for (const Ref<Object>& child : object.childList()) gatherModels(*child, place, mesh);
}

}  // namespace

MeshData meshOf(const Object& object) {
    MeshData mesh;
    gatherModels(object, mat4(1), mesh);
    return mesh;
}

Picture takePicture(const ModelView& view) {
    const quat turn =
        fromDegrees({0, 0, view.turn.z}) * fromDegrees({-view.turn.y, 0, 0}) * fromDegrees({0, view.turn.x, 0});
    MeshData mesh;
    gatherModels(*subjectOf(view), glm::mat4_cast(turn), mesh);

    vec2 low(Nothing), high(-Nothing);
    for (const MeshVertex& vertex : mesh.vertices) {
        low = glm::min(low, vec2(vertex.position));
        high = glm::max(high, vec2(vertex.position));
    }
    const bool whole = view.height <= 0;
    // Without a given height the larger extent fills the picture, with 5 % to spare.
    const float height = whole ? std::max(high.x - low.x, high.y - low.y) * 1.05f : view.height;
    const vec3 centre = whole ? vec3((low + high) / 2.f, 0) : turn * vec3(0, view.centre, 0);

    const int side = view.pixels * SamplesAcross;
    Film film(side);
    for (size_t first = 0; first < mesh.corners.size(); first += 3) {
        vec3 corners[3], colours[3];
        for (size_t i = 0; i < 3; ++i) {
            const MeshVertex& vertex = mesh.vertices[mesh.corners[first + i]];
            // Puts the centre in the middle: with height 2 and side 256, a point 0.5 to its right
            // lands at (0.25 + 0.5) * 256 = 192. Depth gets the same scale, so that inked() can
            // compare it with line widths.
            corners[i] = ((vertex.position - centre) / height + 0.5f) * float(side);
            colours[i] = litForPicture(vertex);
        }
        film.add(corners, colours);
    }
    return film.develop(view.round);
}

}  // namespace engine
