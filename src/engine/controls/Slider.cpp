/*
 * Turns a value between `min` and `max` into a share from 0 to 1, which sets the image's fill and
 * the handle's horizontal anchors.
 */
#include "engine/controls/Slider.h"

namespace engine {
COMPONENT(Slider);

void Slider::describe(Fields<Slider>& f) {
    f.field<&Slider::min>("min");
    f.field<&Slider::max>("max");
    f.field<&Slider::value_>("value");
    f.optional<&Slider::fill>("fill");
    f.optional<&Slider::handle>("handle");
}

void Slider::onCreate() {
    if (fill && fill->fillKind == FillKind::none) fill->fillKind = FillKind::across;
    setValue(value_);
}

void Slider::setValue(float value) {
    // A `max` below `min` counts as `min`, since `std::clamp` needs ordered bounds.
    value_ = std::clamp(value, min, std::max(min, max));
    show();
}

void Slider::show() {
    // From 10 to 30, a value of 15 gives 0.25.
    const float part = max > min ? std::clamp((value_ - min) / (max - min), 0.f, 1.f) : 0;
    if (fill) fill->setFill(part);
    if (handle) handle->setAnchors({part, handle->anchorMin.y}, {part, handle->anchorMax.y});
}

}  // namespace engine
