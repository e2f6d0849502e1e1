#include "engine/render/Material.h"

#include <cmath>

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

void Material::setNumber(std::string_view name, float value) {
    if (float* number = find(name)) *number = value;
}

void Material::dress(MeshInstance& instance) const {
    const auto byte = [](float value) { return uint8_t(std::clamp(value, 0.f, 1.f) * 255 + 0.5f); };
    const float cover[] = {colour_.r, colour_.g, colour_.b, cover_};
    for (int i = 0; i < 4; ++i) instance.cover[i] = byte(cover[i]);
    const float look[] = {brightness_ / 4, rimSize_ / 10, offset_.x - std::floor(offset_.x),
                          offset_.y - std::floor(offset_.y)};
    for (int i = 0; i < 4; ++i) instance.look[i] = byte(look[i]);
}

}  // namespace engine
