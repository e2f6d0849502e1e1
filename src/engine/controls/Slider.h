#pragma once
#include "engine/ui/Rect.h"

namespace engine {

/// A progress bar: `fill` covers its parent from the left as far as the value has come, `handle` stands at its end.
class Slider : public Component {
public:
    float min = 0;
    float max = 1;
    Ref<Rect> fill;
    Ref<Rect> handle;

    float value() const { return value_; }
    void setValue(float value);  ///< kept between min and max

    static void describe(Fields<Slider>& f);
    void onCreate() override { show(); }

private:
    void show();

    float value_ = 0;
};

}  // namespace engine
