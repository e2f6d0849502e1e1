#pragma once
#include "engine/graphics/Image.h"

namespace engine {

/// A progress bar: the image `fill` shows as much as the value has come, `handle` stands at its end.
class Slider : public Component {
public:
    float min = 0;
    float max = 1;
    Ref<Image> fill;
    Ref<Rect> handle;

    float value() const { return value_; }
    void setValue(float value);  ///< kept between min and max

    static void describe(Fields<Slider>& f);
    void onCreate() override;

private:
    void show();

    float value_ = 0;
};

}  // namespace engine
