#include "engine/ui/Rect.h"

namespace Runtime {

/// A side column of the home screen. With more buttons than it has room for, all of them become smaller.
struct HomeColumn : engine::Component {
    float _reserved = 0;  ///< of its parent's height: what lies above and below it

    void onLateUpdate() override {
        const float room = engine::Rect::of(*object().parent())->size().y - _reserved;
        const float height = engine::Rect::of(object())->size().y;
        const float scale = height > room && room > 0 ? room / height : 1;
        if (scale != object().localScale().x) object().setLocalScale(scale);
    }

    FIELDS(HomeColumn, _reserved)
};
COMPONENT(HomeColumn);

}  // namespace Runtime
