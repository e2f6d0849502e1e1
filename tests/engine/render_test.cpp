/*
 * Checks meshes by their geometry and rendering by the pixels it leaves. The mesh tests call
 * `buildMesh` directly and need no window. The others share a fixture with an offscreen window, a
 * core, a renderer and one orthographic camera: they place boxes, draw a frame and compare colours
 * at points where a box must or must not appear. Several draw the same scene twice and compare the
 * two pictures, which avoids fixed colour values.
 */
#include <gtest/gtest.h>

#include "engine/base/Error.h"
#include "engine/camera/Camera.h"
#include "engine/frame/Core.h"
#include "engine/gl/Picture.h"
#include "engine/gl/Window.h"
#include "engine/render/Model.h"
#include "engine/render/Scenery.h"
#include "engine/render/WorldRenderer.h"

using namespace engine;

TEST(Shapes, TilesCoverAFloorLikeAChessboard) {
    const MeshData mesh = buildMesh({{.kind = ShapeKind::Tile,
                                      .colour = {0, 0, 0, 1},
                                      .second = {1, 1, 1, 1},
                                      .times = 2,
                                      .step = {1, 0, 0},
                                      .rows = 2,
                                      .rowStep = {0, 0, 1}}});
    ASSERT_EQ(mesh.corners.size(), 4u * 6);
    // Vertex 14 is the third of tile 3 (3 * 4 + 2). That tile is centred on one step in both
    // directions, (1, 0, 1), and half a tile further gives 1.5.
    EXPECT_EQ(mesh.vertices[14].position, vec3(1.5f, 0, 1.5f));
    // On a board of two by two, tiles 0 and 3 share the first colour and tiles 1 and 2 have the
    // second, which is what `tile % 3` tells apart.
    for (const size_t tile : {0, 1, 2, 3}) EXPECT_EQ(mesh.vertices[tile * 4].colour[0], tile % 3 ? 255 : 0) << tile;
}

TEST(Shapes, CloseAroundTheirVolume) {
    for (const ShapeKind kind : enumValues<ShapeKind>()) {
        // These two are left out, as the test asks for a closed body with a height and a volume.
        if (kind == ShapeKind::Tile || kind == ShapeKind::Patch) continue;
        SCOPED_TRACE(enumName(kind));
        const MeshData mesh =
            buildMesh({{.kind = kind, .on = {3, 1, 0}, .size = {1, 0.5f, 0.8f}, .turn = {0, 90, 0}, .mirror = true}});
        vec3 low(1e9f), high(-1e9f);
        for (const MeshVertex& vertex : mesh.vertices) {
            low = glm::min(low, vertex.position);
            high = glm::max(high, vertex.position);
        }
        // The shape stands on y = 1 and is 0.5 high, so it has to end near 1.5; the tolerances
        // leave room for round shapes.
        EXPECT_NEAR(low.y, 1, 0.05f);
        EXPECT_NEAR(high.y, 1.5f, 0.08f);
        EXPECT_NEAR(low.x, -high.x, 1e-3f) << "the mirrored copy";

        double volume = 0;  // of all tetrahedra to the origin: positive when every side looks outwards
        for (size_t i = 0; i < mesh.corners.size(); i += 3) {
            const auto corner = [&](size_t c) { return mesh.vertices[mesh.corners[i + c]].position; };
            // Signed volume of the tetrahedron between this triangle and the origin. Over a closed
            // surface the sum is the volume wherever the body lies. If mirroring left the winding
            // as it was, the copy would count negatively and cancel the first.
            volume += glm::dot(corner(0), glm::cross(corner(1), corner(2))) / 6;
        }
        EXPECT_GT(volume, 0.05) << "both copies together";
        // A full box has 1 * 0.5 * 0.8 = 0.4, so two copies can reach 0.8 at most.
        EXPECT_LT(volume, 0.81);
    }
}

namespace {

struct RenderTest : testing::Test {
    // Members are built in this order, so the window exists before the core and the renderer, and
    // it goes after them.
    Window window{{.title = "test", .size = {40, 40}, .offscreen = true}};
    Core core;
    WorldRenderer renderer;
    Ref<Camera> camera = add("camera")->add<Camera>();

    RenderTest() {
        core.screen->setResolution(40, 40, false);
        camera->object().setPosition({0, 0, -10});
        // Half the visible height: 4 units fall on 40 pixels, 10 pixels to a unit. A box at x = -1
        // is therefore centred on pixel 10, and one at x = 1 on pixel 30.
        camera->orthographicSize = 2;
        camera->background = {0, 0, 0, 1};
    }

    static Ref<Object> add(const char* name, Object* parent = nullptr) {
        return scene().create(name, parent ? parent : &scene().root());
    }
    static Ref<Model> box(const vec3& place, Object* parent = nullptr) {
        const Ref<Model> model = add("box", parent)->add<Model>();
        model->shape = {{.size = vec3(0.8f), .colour = {0.8f, 0.2f, 0.2f, 1}}};
        model->object().setPosition(place);
        return model;
    }
    Picture picture() {
        renderer.draw({40, 40});
        return readPicture({40, 40});
    }
};

}  // namespace

TEST_F(RenderTest, ShowsModelsOfTheCamerasLayersWithTheirMaterials) {
    const Ref<Model> left = box({-1, 0, 0});
    const Ref<Model> right = box({1, 0, 0});
    const Picture plain = picture();
    EXPECT_GT(plain.at(10, 20)[0], 100);
    EXPECT_EQ(plain.at(20, 20)[0], 0);

    // Kept so that the shared materials can be put back after the model got its own.
    const auto before = right->materials();
    right->ownMaterial().setNumber("_Brightness", 0.5f);
    const Picture darker = picture();
    EXPECT_EQ(darker.at(10, 20)[0], plain.at(10, 20)[0]) << "its material is a copy of its own";
    EXPECT_LT(darker.at(30, 20)[0], plain.at(30, 20)[0]);
    right->setMaterials(before);
    // With the shared materials back, not a single pixel may differ from the first picture.
    EXPECT_EQ(picture().pixels, plain.pixels);

    left->object().setLayer(layerNamed("UICamera"));
    // Leaves only the lowest layer visible, and the left box has just moved to another.
    camera->layers.bits = 1;
    EXPECT_EQ(picture().at(10, 20)[0], 0);
}

TEST_F(RenderTest, PreviewCamerasFillTheTextureOfTheirName) {
    box({0, 0, 0})->object().setLayer(layerNamed("UICamera"));
    camera->layers.bits = 1;
    const Ref<Camera> preview = add("preview")->add<Camera>();
    preview->object().setPosition({0, 0, -10});
    preview->orthographicSize = 1;
    preview->background = {0, 0, 0, 0};
    EXPECT_TRUE(fromText("UICamera", preview->layers));
    EXPECT_TRUE(fromText("hero-preview", preview->target));
    EXPECT_EQ(picture().at(20, 20)[0], 0) << "on the screen that layer stays hidden";

    const Ref<RenderTexture> shown = RenderTexture::named("hero-preview");
    // Binds the texture's target first, because `readPicture` reads from whatever is bound.
    // Returns whether the pixel is clearly red, and its alpha.
    const auto shownPixel = [&](int x, int y) {
        shown->target()->use();
        const Picture pixel = readPicture({1, 1}, {x, y});
        return std::pair(pixel.pixels[0] > 100, int(pixel.pixels[3]));
    };
    EXPECT_EQ(shownPixel(256, 256), std::pair(true, 255));
    // Near the corner only the background is seen, and its alpha of 0 has to survive in the
    // texture.
    EXPECT_EQ(shownPixel(2, 2), std::pair(false, 0));
    shown->clear();
    EXPECT_EQ(shownPixel(256, 256), std::pair(false, 0));
}

TEST_F(RenderTest, MaterialsComeFromFiles) {
    Installed<Catalogue> catalogue("assets");
    const Ref<Material> gold = AssetType<Material>::read("gold_mat");
    EXPECT_GT(gold->number("_Cover"), 0.5f);
    const Ref<Model> model = box({-1, 0, 0});
    const Picture plain = picture();
    model->setMaterials({gold});
    // Compares green, of which the plain box has little.
    EXPECT_GT(picture().at(10, 20)[1], plain.at(10, 20)[1] + 50);
    EXPECT_THROW(AssetType<Material>::read("no-such"), InputError);
}

TEST_F(RenderTest, SceneryLooksLikeItsModelsFromAllSidesAndFollowsWhatIsHidden) {
    const Ref<Object> street = add("street");
    box({-1, 0, 0}, street.get());
    box({1, 0, 0}, street.get());
    // Mirrors the camera's position through the origin and turns it by half a circle, so it looks
    // at the same place from the other side. A second call brings it back.
    const auto walkBehind = [this] {
        camera->object().setPosition(-camera->object().position());
        camera->object().setRotation(fromDegrees({0, 180, 0}) * camera->object().rotation());
    };
    const Picture single = picture();
    walkBehind();
    const Picture behind = picture();
    walkBehind();

    scene().destroy(*street);
    // Destruction waits for the end of the frame. Without this step the old boxes would still be
    // drawn in the same places as the new ones.
    core.step();
    const Ref<Object> baked = add("street");
    baked->add<Scenery>();
    box({-1, 0, 0}, baked.get());
    const Ref<Model> hidden = box({1, 0, 0}, baked.get());
    const Picture together = picture();
    // Baked and single models may differ by rounding, so each channel has a tolerance of 2.
    for (size_t i = 0; i < together.pixels.size(); ++i) ASSERT_NEAR(together.pixels[i], single.pixels[i], 2);
    walkBehind();
    const Picture back = picture();
    for (size_t i = 0; i < back.pixels.size(); ++i) ASSERT_NEAR(back.pixels[i], behind.pixels[i], 2);
    walkBehind();
    // Switched off only after the scenery has been drawn, so the picture must follow a later
    // change too.
    hidden->object().setActive(false);
    EXPECT_EQ(picture().at(30, 20)[0], 0);
}
