#include <algorithm>

#include "engine/controls/ScrollView.h"
#include "engine/ui/Rect.h"

namespace Runtime {

/// A side column of the home screen. With more buttons than it has room for, they become a little smaller; where that
/// isn't enough, it scrolls.
struct HomeColumn : engine::Component {
    static constexpr float SMALLEST = 0.8f;  ///< still good for a thumb

    engine::Ref<engine::ScrollView> _scrollView;
    engine::Ref<engine::Object> _moreBelow;

    void onLateUpdate() override {
        engine::Rect& buttons = *_scrollView->content;
        const float room = _scrollView->viewport->height();
        const float fitting = buttons.height() > room ? room / buttons.height() : 1;
        const float scale = std::max(fitting, SMALLEST);
        if (scale != buttons.object().localScale().x) buttons.object().setLocalScale(scale);
        _moreBelow->setActive(fitting < SMALLEST && _scrollView->verticalPosition() > 0.02f);
    }

    FIELDS(HomeColumn, _scrollView, _moreBelow)
};
COMPONENT(HomeColumn);

}  // namespace Runtime
