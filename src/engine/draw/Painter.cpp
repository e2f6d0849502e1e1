/*
 * Draws lists of quads, each quad as one instance of a four-cornered strip. begin() comes first in
 * a round and brings the atlas pages up to date; beginLayers() may follow to use depth; then
 * draw() is called for each list, from the lowest to the uppermost. upload() splits a list into
 * runs that share a texture and a range of clip rectangles. The batches are reused by their turn
 * in the round, so a list that comes at the same turn with the same version is not uploaded again.
 */
#include "engine/draw/Painter.h"

#include <GLES3/gl3.h>

#include <cstddef>

#include "engine/draw/Atlas.h"
#include "engine/draw/DistanceField.h"
#include "engine/gl/Target.h"
#include "engine/gl/Texture.h"

namespace engine {

namespace {

// Must match the length of `clips` in the vertex program.
constexpr size_t ClipsPerRun = 64;

// Windows lie on panels that lie on panels. So that software renderers need not work out each of them for every pixel,
// the solid middles of all boxes come first, with their place in the order as depth: nothing below them is drawn.
constexpr int DepthSteps = 1 << 18;
constexpr float SmallestMiddle = 40;

// Each quad becomes the upright rectangle around it, cut to the clip rectangle; the local place in it then tells the
// fragment program everything, also for turned quads.
constexpr const char* VertexSource = R"(
layout(location = 0) in vec4 axes;
layout(location = 1) in vec2 origin;
layout(location = 2) in vec4 area;
layout(location = 3) in vec4 picture;
layout(location = 4) in uint texture_;
layout(location = 5) in vec4 top;
layout(location = 6) in vec4 bottom;
layout(location = 7) in vec4 edge;
layout(location = 8) in vec4 shape;  // radius, border, softness, grey
layout(location = 9) in vec2 cutRange;
layout(location = 10) in uint clip;
layout(location = 11) in uvec2 kinds;  // kind, cut
layout(location = 12) in float light;

uniform mat4 toScreen;
uniform vec4 clips[64];
uniform int firstClip;
uniform vec2 letterScale;  // page size, kept distance
uniform float order;       // of the first quad
uniform float depthStep;
uniform bool middles;      // only the solid middle of each box; its place in the order stands in `picture`

out vec2 local;
out vec2 cell;
out vec4 fill;
out vec2 cut;
flat out vec4 border;
flat out vec4 channel;
flat out vec4 form;    // half size, radius, grey
flat out vec4 look;    // border, softness, distance scale, light
flat out vec4 switches;  // letter, picture, inset or outside, narrow cut
flat out float page;

void main() {
    uint kind = kinds.x;
    bool letter = kind == 2u;
    vec2 middle = (area.xy + area.zw) * 0.5, halfSize = (area.zw - area.xy) * 0.5;
    mat2 turn = mat2(axes.xy, axes.zw);
    vec2 centre = origin + turn * middle;
    // Letters come with room for outlines and shadows, of which only what is used gets drawn.
    float texels = max((picture.z - picture.x) * letterScale.x, 1.0);
    float room = letterScale.y * 0.5 * halfSize.x * 2.0 / texels;
    float beyond = shape.z * 0.5 + 1.5;
    vec2 reach = halfSize + (letter ? min(shape.x + shape.y + beyond - room, 0.0) : kind == 3u ? 0.0 : beyond);
    if (middles) reach = halfSize - shape.y - max(shape.x - shape.y, 0.0) * 0.3 - 3.0;
    reach = kind == 4u ? vec2(1e5) : abs(axes.xy) * reach.x + abs(axes.zw) * reach.y;
    vec4 bounds = clips[int(clip) - firstClip];
    vec2 corner = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0 - 1.0;
    vec2 point = clamp(centre + corner * reach, bounds.xy, bounds.zw);
    float area2 = determinant(turn);
    if (abs(area2) < 1e-9 || halfSize.x <= 0.0 || halfSize.y <= 0.0) {
        gl_Position = vec4(2, 2, 2, 1);
        return;
    }
    local = inverse(turn) * (point - centre);
    gl_Position = toScreen * vec4(point, 0, 1);
    float place = order + (middles ? picture.x + 0.5 : float(gl_InstanceID));
    if (depthStep > 0.0) gl_Position.z = 1.0 - place * depthStep;

    vec2 part = local / halfSize * 0.5 + 0.5;
    uint channelNumber = texture_ >> 8 & 7u;
    cell = mix(picture.xy, picture.zw, part);
    page = float(texture_ & 255u);
    channel = vec4(channelNumber == 1u, channelNumber == 2u, channelNumber == 3u, channelNumber == 4u);
    fill = mix(bottom, top, part.y);
    border = edge;
    form = vec4(halfSize, letter ? shape.x : min(shape.x, min(halfSize.x, halfSize.y)), shape.w);
    look = vec4(shape.yz, letter ? room * 2.0 : 0.0, light);
    switches = vec4(letter, kind == 1u, kind == 3u ? 1.0 : kind == 4u ? -1.0 : 0.0, 1);

    cut = vec2(1e5);
    if (kinds.y == 1u || kinds.y == 3u) {
        float across = part.x - (kinds.y == 3u ? local.y / halfSize.x * 0.25 : 0.0);
        cut = (vec2(across, 1.0 - across) - vec2(cutRange.x, 1.0 - cutRange.y)) * halfSize.x * 2.0;
    } else if (kinds.y == 2u && cutRange.y - cutRange.x < 1.0) {
        vec2 angle = cutRange * 6.2831853;
        cut = vec2(dot(local, vec2(cos(angle.x), -sin(angle.x))), dot(local, vec2(-cos(angle.y), sin(angle.y))));
        switches.w = cutRange.y - cutRange.x > 0.5 ? -1.0 : 1.0;
        if (cutRange.y <= cutRange.x) cut = vec2(-1e5);
    }
}
)";

// Works with a signed distance in local pixels, negative inside: for boxes from the rounded
// corners, for letters from the atlas, where 0.50196 is 128 / 255, the outline itself. Coverage
// comes from that distance, over one pixel or over the softness, and the border is what lies less
// than its width inside the edge. Colours leave multiplied by their opacity; `light` then lowers
// only the opacity, so at 1 the colour is added to what is there.
constexpr const char* FragmentSource = R"(
in vec2 local;
in vec2 cell;
in vec4 fill;
in vec2 cut;
flat in vec4 border;
flat in vec4 channel;
flat in vec4 form;
flat in vec4 look;
flat in vec4 switches;
flat in float page;
out vec4 result;

void main() {
    vec4 texel = PICTURE;
    float pixel = max(length(dFdx(local)), 1e-4);
    vec2 corner = abs(local) - form.xy + form.z;
    float box = length(max(corner, 0.0)) + min(max(corner.x, corner.y), 0.0) - form.z;
    // A turned letter is drawn on an upright rectangle, whose corners reach into its neighbours in the atlas.
    float depth = dot(texel, channel) * step(max(corner.x, corner.y), form.z);
    float letter = (depth < 0.003 ? 1e3 : (0.50196 - depth) * look.z) - form.z - look.x;  // 0: further than kept
    float distance = mix(box, letter, switches.x);

    float soft = max(look.y, pixel);
    float inside = clamp(0.5 - distance / (switches.z > 0.0 ? pixel : soft), 0.0, 1.0);
    if (look.y > pixel && switches.z <= 0.0) inside = inside * inside * (3.0 - 2.0 * inside);
    if (switches.z > 0.0) {
        float fall = clamp(1.0 + distance / soft, 0.0, 1.0);
        inside *= fall * fall;
    } else if (switches.z < 0.0) {
        inside = 1.0 - inside;
    }
    float cutAt = switches.w * min(switches.w * cut.x, switches.w * cut.y);
    inside *= clamp(cutAt / pixel + 0.5, 0.0, 1.0);

    vec4 colour = mix(vec4(fill.rgb * fill.a, fill.a), texel * vec4(fill.rgb * fill.a, fill.a), switches.y);
    float core = look.x > 0.0 ? clamp(0.5 - (distance + look.x) / pixel, 0.0, 1.0) : 1.0;
    colour = mix(vec4(border.rgb * border.a, border.a), colour, core) * inside;
    colour.rgb = mix(colour.rgb, vec3(dot(colour.rgb, vec3(0.3, 0.59, 0.11))), form.w);
    result = vec4(colour.rgb, colour.a * (1.0 - look.w));
}
)";

// Needs no coverage, since the vertex program draws the rectangle in by the border, 0.3 of the
// radius beyond it and 3 pixels more. A square corner fits inside a round one from about 0.293 of
// the radius.
constexpr const char* MiddleSource = R"(
in vec4 fill;
out vec4 result;
void main() { result = fill; }
)";

// The array of atlas pages takes the page as third coordinate, a texture of its own does not; the
// rest of the program is shared.
std::string fragmentSource(bool atlas) {
    std::string source = FragmentSource;
    const std::string mark = "PICTURE";
    source.replace(source.find(mark), mark.size(),
                   atlas ? "texture(source, vec3(cell, page))" : "texture(source, cell)");
    return (atlas ? "uniform mediump sampler2DArray source;\n" : "uniform sampler2D source;\n") + source;
}

// Middles are drawn without blending and as plain upright rectangles, so whatever would let
// something show through, change the colour or turn the box rules it out. With a radius of 8 the
// shorter side must exceed 48.
bool hasSolidMiddle(const Quad& quad) {
    const vec2 size = quad.high - quad.low;
    return quad.kind == Quad::Box && std::min(size.x, size.y) > SmallestMiddle + quad.radius + quad.softness &&
           quad.top >> 24 == 255 && quad.bottom >> 24 == 255 && quad.cut == Quad::Whole && quad.grey == 0 &&
           quad.light == 0 && quad.softness == 0 && quad.place.x.y == 0 && quad.place.y.x == 0;
}

// Gives 0 for all quads from the atlas, whatever their page or channel, so that they can share a
// run.
uint32_t runTexture(const Quad& quad) { return quad.texture >> 31 ? quad.texture : 0; }

}  // namespace

// The numbers are the locations in the vertex program. Several inputs read neighbouring fields of
// Quad as one: `low` with `high`, `radius` to `grey`, `cutFrom` with `cutTo`, `kind` with `cut`.
// Moving one of these fields apart breaks the drawing without an error.
Painter::Run::Run() {
    using Type = Attribute::Type;
    constexpr uint32_t Shape = offsetof(Quad, radius);
    inputs.add(quads, sizeof(Quad),
               {{0, 4, offsetof(Quad, place)},
                {1, 2, offsetof(Quad, place) + offsetof(Place2D, origin)},
                {2, 4, offsetof(Quad, low)},
                {3, 4, offsetof(Quad, picture)},
                {4, 1, offsetof(Quad, texture), Type::Integer32},
                {5, 4, offsetof(Quad, top), Type::Fraction8},
                {6, 4, offsetof(Quad, bottom), Type::Fraction8},
                {7, 4, offsetof(Quad, edge), Type::Fraction8},
                {8, 4, Shape},
                {9, 2, offsetof(Quad, cutFrom)},
                {10, 1, offsetof(Quad, clip), Type::Integer16},
                {11, 2, offsetof(Quad, kind), Type::Integer8},
                {12, 1, offsetof(Quad, light), Type::Fraction8}},
               true);
}

Painter::Painter()
    : atlasShader_(VertexSource, fragmentSource(true)),
      textureShader_(VertexSource, fragmentSource(false)),
      middleShader_(VertexSource, MiddleSource) {}

void Painter::begin() {
    turn_ = 0;
    layered_ = false;
    updateAtlas();
}

void Painter::beginLayers() {
    clearDepth();
    layered_ = true;
    // Place 0 would lie exactly on the far plane, so the first quad starts just in front of it.
    order_ = 1;
}

void Painter::draw(const DrawList& list, const mat4& toScreen, uint64_t version) {
    if (list.quads().empty()) return;
    if (turn_ == batches_.size()) batches_.push_back(std::make_unique<Batch>());
    Batch& batch = *batches_[turn_++];
    // Version 0 uploads every time. With other versions the caller must raise the number when the
    // list changes, or the old quads are drawn.
    if (version == 0 || batch.list != &list || batch.version != version) upload(batch, list);
    batch.list = &list;
    batch.version = version;

    // Depth runs from 1 down to -1 in DepthSteps places. A list that would not fit any more is
    // drawn without depth, simply in order.
    const bool layered = layered_ && order_ + list.quads().size() < DepthSteps;
    if (layered && batch.middles.count > 0) {
        setBlend(Blend::None);
        setDepth(true, true);
        // A middle takes the place of its box plus a half. With `order_` at 1, quad 3 has place 4
        // and its middle 4.5: in front of the box, which is thus not worked out there again, but
        // behind quad 4 at place 5.
        drawRun(batch.middles, middleShader_, list, toScreen, true);
    }
    setBlend(Blend::Premultiplied);
    setDepth(layered, false);
    for (size_t i = 0; i < batch.used; ++i) {
        const Run& run = *batch.runs[i];
        drawRun(run, run.texture ? textureShader_ : atlasShader_, list, toScreen, layered);
    }
    // Counts on even without layers, so that the next list lies above this one.
    order_ += list.quads().size();
}

void Painter::drawRun(const Run& run, Shader& shader, const DrawList& list, const mat4& toScreen, bool layered) {
    const auto& clips = list.clips();
    static_assert(sizeof(DrawList::Clip) == sizeof(vec4));
    shader.use();
    shader.set("toScreen", toScreen);
    // The second number is how many pixels of the distance field the full range of a texel spans:
    // 127 steps stand for 9 pixels, so 255 stand for about 18.07.
    shader.set("letterScale", vec2(Atlas::PageSize, 2.f * DistanceField::Spread * 255 / 254));
    // Instances are numbered from 0 in each run, so the quads before the run are added here.
    shader.set("order", float(order_ + run.first));
    shader.set("depthStep", layered ? 2.f / DepthSteps : 0.f);
    shader.set("middles", int(&shader == &middleShader_));
    shader.set("firstClip", int(run.firstClip));
    // Sends the rectangles from the run's lowest on, and no more than the list has; the vertex
    // program subtracts `firstClip` from each index.
    shader.set("clips[0]", std::span(reinterpret_cast<const vec4*>(&clips[run.firstClip]),
                                     std::min(ClipsPerRun, clips.size() - run.firstClip)));
    shader.set("source", 0);
    if (run.texture) {
        bindTexture(run.texture & ~(1u << 31), 0);
    } else {
        pages_.bind();
    }
    run.inputs.drawStrip(4, run.count);
}

void Painter::upload(Batch& batch, const DrawList& list) {
    const auto& quads = list.quads();
    batch.used = 0;
    for (size_t first = 0; first < quads.size();) {
        uint16_t lowest = quads[first].clip, highest = lowest;
        size_t end = first + 1;
        // Only neighbours are joined, which keeps the order: two quads from the atlas, one with
        // its own texture and another from the atlas make three runs.
        for (; end < quads.size() && runTexture(quads[end]) == runTexture(quads[first]); ++end) {
            const uint16_t low = std::min(lowest, quads[end].clip), high = std::max(highest, quads[end].clip);
            // Clips 10 to 73 fit into one run; a quad with clip 74 starts the next. The range is
            // widened only after this test, so that the quad left out does not count.
            if (size_t(high - low) >= ClipsPerRun) break;
            lowest = low;
            highest = high;
        }
        // Runs from earlier uploads are filled again; `used` tells how many of them hold something
        // now.
        if (batch.used == batch.runs.size()) batch.runs.push_back(std::make_unique<Run>());
        Run& run = *batch.runs[batch.used++];
        run.quads.fill(std::span(&quads[first], end - first), true);
        run.texture = runTexture(quads[first]);
        run.count = end - first;
        run.firstClip = lowest;
        run.first = first;
        first = end;
    }
    uploadMiddles(batch.middles, quads);
}

void Painter::uploadMiddles(Run& run, const std::vector<Quad>& quads) {
    // Keeps its memory between calls. As all painters share it, two of them must not upload at the
    // same time.
    static std::vector<Quad> middles;
    middles.clear();
    // The uppermost first, so that those below them are never worked out.
    for (size_t i = quads.size(); i-- > 0;) {
        // All middles go into one run, which reaches no further than 64 clip rectangles. A box
        // left out here loses nothing, as upload() puts every quad into a run as well.
        if (!hasSolidMiddle(quads[i]) || quads[i].clip >= ClipsPerRun) continue;
        middles.push_back(quads[i]);
        // A box has no use for `picture`, so the vertex program reads the place in the list from
        // it, which reversing the order would otherwise lose.
        middles.back().picture.x = float(i);
    }
    run.count = middles.size();
    if (run.count > 0) run.quads.fill(std::span<const Quad>(middles), true);
}

void Painter::updateAtlas() {
    Atlas& atlas = the<Atlas>();
    const int pages = atlas.pageCount();
    // Must come before the changes, which may lie on new pages. Three pages make room for four, so
    // that the next one costs no copy.
    if (pages > pages_.count() || pages_.count() == 0) pages_.grow(pages + pages % 2);  // rarely, as it copies them all
    atlas.takeChanges([this](const Atlas::Change& change) {
        pages_.update(int(change.page), change.low, change.size, change.pixels.data());
    });
}

}  // namespace engine
