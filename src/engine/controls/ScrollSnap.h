#pragma once
#include "engine/controls/ScrollView.h"

namespace engine {

/// Brings the scroll view beside it to rest with a row in the middle. Only the content's active rows count.
class ScrollSnap : public Component {
public:
    void goToPage(int index);
    void turnPages(int count);  ///< onwards, or back when negative; not beyond the ends

    FIELDS(ScrollSnap)
    void onLateUpdate() override;

private:
    std::vector<Rect*> pages(const ScrollView& scroll) const;
    float positionOf(const ScrollView& scroll, const Rect& page) const;
    int nearest(const ScrollView& scroll) const;

    int page_ = -1;  // on the way to this one
    bool dragged_ = false;
};

}  // namespace engine
