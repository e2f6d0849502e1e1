/*
 * Keeps a model's look as a few numbers found by name, packs them into the bytes of a mesh
 * instance and reads them from text files. The names stand only in find, which number, has and
 * setNumber share, so a name added there works in files as well.
 */
#include "engine/render/Material.h"

#include <cmath>
#include <sstream>

#include "engine/theme/LineReader.h"

namespace engine {

float* Material::find(std::string_view name) {
    if (name == "_Brightness") return &brightness_;
    if (name == "_RimSize") return &rimSize_;
    if (name == "_Cover") return &cover_;
    return nullptr;
}

float Material::number(std::string_view name) const {
    const float* number = const_cast<Material*>(this)->find(name);
    return number ? *number : 0;
}

bool Material::has(std::string_view name) const { return const_cast<Material*>(this)->find(name); }

void Material::setNumber(std::string_view name, float value) {
    if (float* number = find(name)) *number = value;
}

void Material::dress(MeshInstance& instance) const {
    // Clamps first, since a value outside 0 to 1 would not fit the byte, then rounds to the
    // nearest step.
    const auto byte = [](float value) { return uint8_t(std::clamp(value, 0.f, 1.f) * 255 + 0.5f); };
    const float cover[] = {colour_.r, colour_.g, colour_.b, cover_};
    for (int i = 0; i < 4; ++i) instance.cover[i] = byte(cover[i]);
    // Scaled to fit a byte: brightness 1 becomes 0.25 and is stored as 64, and anything above 4 is
    // stored like 4.
    const float look[] = {brightness_ / 4, rimSize_ / 10};
    for (int i = 0; i < 2; ++i) instance.look[i] = byte(look[i]);
}

Ref<Material> AssetType<Material>::read(const std::string& address) {
    const Ref<Material> material = make<Material>();
    std::istringstream text(the<Catalogue>().read(address, ".material"));
    std::string line;
    for (int number = 1; std::getline(text, line); ++number) {
        LineReader words(line, the<Catalogue>().file(address, ".material") + ":" + std::to_string(number));
        if (words.done() || line.starts_with('#')) continue;
        if (words.take("colour")) {
            material->setColour(words.colour());
            continue;
        }
        const std::string name(words.word());
        // setNumber silently ignores unknown names, so a misspelt one has to be caught here.
        if (!material->has(name)) words.fail("a material has no number \"" + name + "\"");
        material->setNumber(name, words.number());
    }
    return material;
}

}  // namespace engine
