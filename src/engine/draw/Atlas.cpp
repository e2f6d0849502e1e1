#include "engine/draw/Atlas.h"

#include "engine/base/Error.h"
#include "engine/draw/DistanceField.h"

namespace engine {

namespace {

// Cells start at multiples of this, so that the smallest version of a page never mixes neighbours.
constexpr int Grid = 1 << (Atlas::Levels - 1);

int roundUp(int length) { return (length + Grid - 1) / Grid * Grid; }

// Outlines are coarser than their pictures, so that shadows reach far enough.
constexpr int OutlineStep = 4;

ivec2 outlineSize(ivec2 picture) { return (picture + OutlineStep - 1) / OutlineStep + 2 * DistanceField::Spread; }

}  // namespace

AtlasCell Atlas::addPicture(ivec2 size, const uint8_t* pixels) {
    const AtlasCell cell = reservePicture(size);
    write(cell, pixels);
    return cell;
}

AtlasCell Atlas::reservePicture(ivec2 size) { return reserve(pictures_, size, 4); }

void Atlas::fill(const AtlasCell& picture, const uint8_t* pixels) {
    write(picture, pixels);
    if (const auto outline = outlines_.find(keyOf(picture)); outline != outlines_.end())
        write(outline->second.cell, drawOutline(picture).data());
}

AtlasCell Atlas::addLetter(ivec2 size, const uint8_t* distances) {
    const AtlasCell cell = reserve(letters_, size, 1);
    write(cell, distances);
    return cell;
}

AtlasCell Atlas::reserve(std::vector<Sheet>& sheets, ivec2 size, int channels) {
    const ivec2 room(roundUp(size.x + 1), roundUp(size.y + 1));
    if (room.x > PageSize || room.y > PageSize) throw InputError("a picture is too large for the atlas");
    ivec2 low;
    auto sheet = std::find_if(sheets.begin(), sheets.end(), [&](Sheet& s) { return place(s, room, low); });
    if (sheet == sheets.end()) {
        const size_t old = sheets.size();
        addPage(sheets, channels);
        sheet = sheets.begin() + std::ptrdiff_t(old);
        place(*sheet, room, low);
    }

    return {sheet->texture, vec4(low, low + size) / float(PageSize)};
}

void Atlas::write(const AtlasCell& cell, const uint8_t* pixels) {
    const ivec2 low = lowOf(cell), size = sizeOf(cell);
    const ivec2 room(roundUp(size.x + 1), roundUp(size.y + 1));
    Page& page = pages_[pageOf(cell.texture)];
    const int channel = std::max(0, channelOf(cell.texture)), channels = channelOf(cell.texture) < 0 ? 4 : 1;
    for (int y = 0; y < size.y; ++y)
        for (int x = 0; x < size.x; ++x)
            for (int c = 0; c < channels; ++c)
                page.pixels[0][size_t(((low.y + y) * PageSize + low.x + x) * 4 + channel + c)] = *pixels++;
    shrink(page, low, room);
    page.changedLow = glm::min(page.changedLow, low);
    page.changedHigh = glm::max(page.changedHigh, low + room);
}

ivec2 Atlas::lowOf(const AtlasCell& cell) { return glm::round(vec2(cell.picture) * float(PageSize)); }

ivec2 Atlas::sizeOf(const AtlasCell& cell) {
    return ivec2(glm::round(vec2(cell.picture.z, cell.picture.w) * float(PageSize))) - lowOf(cell);
}

uint64_t Atlas::keyOf(const AtlasCell& picture) {
    const ivec2 low = lowOf(picture);
    return uint64_t(picture.texture) << 32 | uint64_t(low.y) << 16 | uint64_t(low.x);
}

const Atlas::Outline& Atlas::outlineOf(const AtlasCell& picture) {
    const auto [entry, isNew] = outlines_.try_emplace(keyOf(picture));
    if (isNew) {
        const ivec2 size = sizeOf(picture);
        entry->second = {addLetter(outlineSize(size), drawOutline(picture).data()),
                         vec2(DistanceField::Spread * OutlineStep) / vec2(size)};
    }
    return entry->second;
}

/// From the half-sized version of the picture, which is smooth already.
std::vector<uint8_t> Atlas::drawOutline(const AtlasCell& picture) const {
    const ivec2 low = lowOf(picture), size = sizeOf(picture);
    const size_t row = size_t(PageSize / 2) * 4;
    const uint8_t* opacity = &pages_[pageOf(picture.texture)].pixels[1][size_t(low.y / 2) * row + size_t(low.x) * 2];
    DistanceField field(outlineSize(size));
    field.addPicture(size / 2, opacity + 3, 4, row, 2.f / OutlineStep, vec2(DistanceField::Spread));
    return field.bytes();
}

bool Atlas::place(Sheet& sheet, ivec2 size, ivec2& low) {
    Shelf* best = nullptr;
    for (Shelf& shelf : sheet.shelves)
        if (shelf.height >= size.y && shelf.height <= size.y * 3 / 2 && shelf.used + size.x <= PageSize &&
            (!best || shelf.height < best->height))
            best = &shelf;
    if (!best) {
        if (sheet.top + size.y > PageSize) return false;
        best = &sheet.shelves.emplace_back(Shelf{sheet.top, size.y, 0});
        sheet.top += size.y;
    }
    low = {best->used, best->y};
    best->used += size.x;
    return true;
}

void Atlas::addPage(std::vector<Sheet>& sheets, int channels) {
    const auto number = uint32_t(pages_.size());
    Page& page = pages_.emplace_back();
    for (int level = 0; level < Levels; ++level)
        page.pixels[size_t(level)].resize(size_t(PageSize >> level) * size_t(PageSize >> level) * 4);
    if (channels == 4)
        sheets.push_back({.texture = number, .shelves = {}});
    else
        for (uint32_t channel = 0; channel < 4; ++channel)
            sheets.push_back({.texture = number | (channel + 1) << 8, .shelves = {}});
}

void Atlas::shrink(Page& page, ivec2 low, ivec2 size) {
    for (int level = 1; level < Levels; ++level) {
        const auto& larger = page.pixels[size_t(level - 1)];
        auto& smaller = page.pixels[size_t(level)];
        const size_t row = size_t(PageSize >> (level - 1)) * 4;
        for (int y = low.y >> level; y < (low.y + size.y) >> level; ++y)
            for (int x = (low.x >> level) * 4; x < ((low.x + size.x) >> level) * 4; ++x) {
                const uint8_t* from = &larger[size_t(y) * 2 * row + size_t(x / 4 * 8 + x % 4)];
                smaller[size_t(y) * row / 2 + size_t(x)] =
                    uint8_t((from[0] + from[4] + from[row] + from[row + 4] + 2) / 4);
            }
    }
}

}  // namespace engine
