/*
 * Packs pictures and letters into square pages and queues what was written for the graphics
 * memory. reserve() looks for room through place() and adds a page when no sheet has any; write()
 * stores the pixels and queues a change; takeChanges() adds the smaller levels, hands the queue
 * over and empties it. Each of the four channels of a letter page is a sheet of its own. Outlines
 * are drawn from the kept opacity of pictures and stored as letters.
 */
#include "engine/draw/Atlas.h"

#include "engine/base/Error.h"
#include "engine/draw/DistanceField.h"

namespace engine {

namespace {

// Cells start at multiples of this, so that the smallest version of a page never mixes neighbours.
constexpr int Grid = 1 << (Atlas::Levels - 1);

// With four levels the grid is 8: 8 stays 8, 9 becomes 16. As roomFor() adds one first, a picture
// 8 wide takes 16.
int roundUp(int length) { return (length + Grid - 1) / Grid * Grid; }

// Outlines are coarser than their pictures, so that shadows reach far enough.
constexpr int OutlineStep = 4;

/// A cell with a clear margin.
ivec2 roomFor(ivec2 picture) { return {roundUp(picture.x + 1), roundUp(picture.y + 1)}; }

/// The picture at half its size.
std::vector<uint8_t> halved(const uint8_t* pixels, ivec2 size) {
    std::vector<uint8_t> half;
    half.reserve(size_t(size.x * size.y));
    const int row = size.x * 4;
    // Both sides must be even, as each step reads the next column and row too. A room 8 wide
    // halves to 4, 2 and 1.
    for (int y = 0; y < size.y; y += 2)
        for (int x = 0; x < size.x; x += 2)
            for (int channel = 0; channel < 4; ++channel) {
                const uint8_t* from = pixels + y * row + x * 4 + channel;
                half.push_back(uint8_t((from[0] + from[4] + from[row] + from[row + 4] + 2) / 4));
            }
    return half;
}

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
    // An outline made earlier shows the old pixels. It is drawn again into the same cell, so cells
    // already handed out stay valid.
    if (const auto outline = outlines_.find(keyOf(picture)); outline != outlines_.end())
        write(outline->second.cell, drawOutline(picture).data());
}

AtlasCell Atlas::addLetter(ivec2 size, const uint8_t* distances) {
    const AtlasCell cell = reserve(letters_, size, 1);
    write(cell, distances);
    return cell;
}

AtlasCell Atlas::reserve(std::vector<Sheet>& sheets, ivec2 size, int channels) {
    const ivec2 room = roomFor(size);
    if (room.x > PageSize || room.y > PageSize) throw InputError("a picture is too large for the atlas");
    ivec2 low;
    auto sheet = std::find_if(sheets.begin(), sheets.end(), [&](Sheet& s) { return place(s, room, low); });
    if (sheet == sheets.end()) {
        // addPage() may move the sheets, which ends the iterator, and adds four of them for
        // letters; the old count finds the first new one.
        const size_t old = sheets.size();
        addPage(sheets, channels);
        sheet = sheets.begin() + std::ptrdiff_t(old);
        place(*sheet, room, low);
    }

    // The cell leaves out the margin. lowOf() and sizeOf() turn these fractions back into pixels.
    return {sheet->texture, vec4(low, low + size) / float(PageSize)};
}

void Atlas::write(const AtlasCell& cell, const uint8_t* pixels) {
    const ivec2 low = lowOf(cell), size = sizeOf(cell), room = roomFor(size);
    std::vector<uint8_t>& kept = kept_[pageOf(cell.texture)];
    Change& change = changes_.emplace_back(Change{pageOf(cell.texture), low, room, {}});
    // A letter's change stays without pixels. takeChanges() copies all four channels of its
    // rectangle from the kept page, so neighbours in the other channels survive.
    if (const int channel = channelOf(cell.texture); channel >= 0) {
        for (int y = 0; y < size.y; ++y)
            for (int x = 0; x < size.x; ++x)
                kept[size_t(((low.y + y) * PageSize + low.x + x) * 4 + channel)] = *pixels++;
        return;
    }
    change.pixels.resize(size_t(room.x * room.y * 4));
    for (int y = 0; y < size.y; ++y)
        std::copy_n(pixels + y * size.x * 4, size.x * 4, &change.pixels[size_t(y * room.x * 4)]);
    const std::vector<uint8_t> half = halved(change.pixels.data(), room);
    // Starts at 3 to take the opacity of each pixel.
    for (int y = 0, i = 3; y < room.y / 2; ++y)
        for (int x = 0; x < room.x / 2; ++x, i += 4)
            kept[size_t((low.y / 2 + y) * PageSize / 2 + low.x / 2 + x)] = half[size_t(i)];
}

void Atlas::takeChanges(const std::function<void(const Change&)>& take) {
    for (Change& change : changes_) {
        std::vector<uint8_t>& pixels = change.pixels;
        if (pixels.empty())
            for (int y = change.low.y; y < change.low.y + change.size.y; ++y) {
                const uint8_t* row = &kept_[change.page][size_t((y * PageSize + change.low.x) * 4)];
                pixels.insert(pixels.end(), row, row + change.size.x * 4);
            }
        size_t larger = 0;
        for (int level = 1; level < Levels; ++level) {
            // A 16 by 16 change holds 1024 bytes, then 256, 64 and 16; `larger` is where the level
            // before begins.
            const std::vector<uint8_t> half = halved(&pixels[larger], change.size >> (level - 1));
            larger = pixels.size();
            pixels.insert(pixels.end(), half.begin(), half.end());
        }
        take(change);
        pixels = {};
    }
    changes_.clear();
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
        // The margin of a picture 32 wide is 9 * 4 / 32 = 1.125 of its width on each side.
        entry->second = {addLetter(outlineSize(size), drawOutline(picture).data()),
                         vec2(DistanceField::Spread * OutlineStep) / vec2(size)};
    }
    return entry->second;
}

std::vector<uint8_t> Atlas::drawOutline(const AtlasCell& picture) const {
    const ivec2 low = lowOf(picture), size = sizeOf(picture);
    constexpr size_t Row = PageSize / 2;
    const uint8_t* opacity = &kept_[pageOf(picture.texture)][size_t(low.y / 2) * Row + size_t(low.x / 2)];
    // A kept pixel is two picture pixels wide, so half an outline pixel: 32 become 16 kept, then
    // 8, and 26 with 9 on both sides.
    DistanceField field(outlineSize(size));
    field.addPicture(size / 2, opacity, Row, 2.f / OutlineStep, vec2(DistanceField::Spread));
    return field.bytes();
}

bool Atlas::place(Sheet& sheet, ivec2 size, ivec2& low) {
    Shelf* best = nullptr;
    // Takes the lowest shelf that fits and is at most half as high again, so 16 rows go on shelves
    // of 16 to 24.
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
    constexpr size_t Pixels = PageSize * PageSize;
    const bool isForPictures = channels == 4;
    const auto number = uint32_t(kept_.size());
    kept_.emplace_back(isForPictures ? Pixels / 4 : Pixels * 4);
    // The whole page is queued before anything written to it, so that it starts out clear.
    changes_.push_back({number, {0, 0}, ivec2(PageSize), std::vector<uint8_t>(isForPictures ? Pixels * 4 : 0)});
    if (isForPictures)
        sheets.push_back({.texture = number, .shelves = {}});
    else
        for (uint32_t channel = 0; channel < 4; ++channel)
            sheets.push_back({.texture = number | (channel + 1) << 8, .shelves = {}});
}

}  // namespace engine
