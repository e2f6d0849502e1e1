#pragma once
#include <cstdint>
#include <filesystem>
#include <vector>

#include "engine/base/Math.h"

namespace engine {

/// Pixels in memory, four bytes each, the lowest row first.
struct Picture {
    ivec2 size{0};
    std::vector<uint8_t> pixels;

    const uint8_t* at(int x, int y) const { return &pixels[(size_t(y) * size_t(size.x) + size_t(x)) * 4]; }
};

/// Reads back what was drawn to the target in use.
Picture readPicture(ivec2 size, ivec2 low = {0, 0});

Picture readPng(const std::filesystem::path& file);
void writePng(const Picture& picture, const std::filesystem::path& file, bool keepOpacity = false);

}  // namespace engine
