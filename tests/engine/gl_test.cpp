/*
 * Draws through the OpenGL wrappers in one test and compares single pixels read back at each
 * stage; the window comes first, because the buffers, shaders and targets after it need its
 * context.
 */
#include <gtest/gtest.h>

#include "engine/gl/Buffer.h"
#include "engine/gl/Picture.h"
#include "engine/gl/Shader.h"
#include "engine/gl/Target.h"
#include "engine/gl/Window.h"

using namespace engine;

// The whole chain without a display: a coloured triangle into a target, that target onto the screen, back and to a
// file.
TEST(Gl, DrawsOffScreenAndKeepsThePicture) {
    Window window({.title = "test", .size = {32, 64}, .offscreen = true});
    EXPECT_EQ(window.size(), ivec2(32, 64));

    Buffer corners;
    // The slanted edge runs from the lower right to the upper left corner, so pixel (0, 0) is
    // inside the triangle and (7, 7) outside.
    const vec2 lowerLeftHalf[] = {{-1, -1}, {1, -1}, {-1, 1}};
    corners.fill(std::span<const vec2>(lowerLeftHalf));
    VertexArray triangle;
    // Location 0 must match the layout of "corner" in the vertex shader below.
    triangle.add(corners, sizeof(vec2), {{.location = 0, .count = 2, .offset = 0}});
    Shader shader("layout(location = 0) in vec2 corner; void main() { gl_Position = vec4(corner, 0, 1); }",
                  "uniform vec4 colour; out vec4 result; void main() { result = colour; }");

    DrawTarget target({8, 8});
    target.use();
    // Cleared to an alpha of 0, so a pixel that the triangle didn't touch can be told by its
    // alpha.
    clearTarget({0, 0, 0, 0});
    shader.use();
    shader.set("colour", vec4(1, 0.5f, 0, 1));
    triangle.drawTriangles(0, 3);
    const Picture drawn = readPicture({8, 8});
    EXPECT_EQ(drawn.at(0, 0)[0], 255);
    EXPECT_EQ(drawn.at(7, 7)[3], 0);

    const auto file = std::filesystem::temp_directory_path() / "gravelot-gl-test.png";
    writePng(drawn, file, true);
    EXPECT_EQ(readPng(file).pixels, drawn.pixels);
    std::filesystem::remove(file);

    // Drawing went to the target until here, so the screen has to be chosen again before it is
    // cleared.
    useScreen(window.size());
    clearTarget({0, 0, 1, 1});
    // (31, 63) is the last pixel of a screen of 32 by 64, so the clear must have reached the far
    // corner.
    EXPECT_EQ(readPicture({1, 1}, {31, 63}).at(0, 0)[2], 255);
}
