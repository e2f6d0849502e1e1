/*
 * Moves pictures between the graphics card, memory and PNG files, always as four bytes a pixel.
 * OpenGL delivers the lowest row first, as `Picture` keeps it, while PNG starts at the top, so
 * reading and writing files both flip the rows through a negative stride.
 */
#include "engine/gl/Picture.h"

#include <GLES3/gl3.h>
#include <png.h>

#include "engine/base/Error.h"

namespace engine {

Picture readPicture(ivec2 size, ivec2 low) {
    Picture picture{size, std::vector<uint8_t>(size_t(size.x) * size_t(size.y) * 4)};
    // Rows must follow one another without padding, as `Picture::at` reckons.
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    glReadPixels(low.x, low.y, size.x, size.y, GL_RGBA, GL_UNSIGNED_BYTE, picture.pixels.data());
    return picture;
}

Picture readPng(const std::filesystem::path& file) {
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    if (!png_image_begin_read_from_file(&image, file.c_str())) throw InputError(file.string() + ": " + image.message);
    image.format = PNG_FORMAT_RGBA;
    Picture picture{{int(image.width), int(image.height)}, std::vector<uint8_t>(PNG_IMAGE_SIZE(image))};
    // With a negative stride libpng puts the first row at the end of the buffer: for a width of
    // 100 each next row lies 400 bytes lower.
    const int upwards = -int(image.width) * 4;  // files start with the top row
    if (!png_image_finish_read(&image, nullptr, picture.pixels.data(), upwards, nullptr))
        throw InputError(file.string() + ": " + image.message);
    return picture;
}

void writePng(const Picture& picture, const std::filesystem::path& file, bool keepOpacity) {
    Picture opaque;
    // `opaque` lives outside the block below because `source` may point into it until the file is
    // written.
    const Picture* source = &picture;
    if (!keepOpacity) {
        opaque = picture;
        for (size_t i = 3; i < opaque.pixels.size(); i += 4) opaque.pixels[i] = 255;
        source = &opaque;
    }
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = uint32_t(picture.size.x);
    image.height = uint32_t(picture.size.y);
    image.format = PNG_FORMAT_RGBA;
    image.flags = PNG_IMAGE_FLAG_FAST;  // tests write hundreds
    if (!png_image_write_to_file(&image, file.c_str(), 0, source->pixels.data(), -picture.size.x * 4, nullptr))
        throw InputError(file.string() + ": " + image.message);
}

}  // namespace engine
