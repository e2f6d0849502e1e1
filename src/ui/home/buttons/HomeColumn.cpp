#include <algorithm>

#include "engine/frame/Screen.h"
#include "engine/ui/LayoutGroups.h"

namespace Runtime {

/// The buttons on one side of the home screen. They keep to its upper half, for the lower one belongs to the stalls.
/// With more than there is room for they become a little smaller, and then go on in short columns further inside.
class HomeColumn : public engine::LayoutGroup {
public:
    engine::Layout::Wish wish(engine::Axis) const override { return {}; }

    void arrange(engine::Axis axis) override {
        const std::vector<engine::Rect*> buttons = arranged();
        if (axis == engine::Axis::Horizontal) {
            // Only their width: the heights decide where they stand.
            for (engine::Rect* button : buttons) engine::Layout::put(*button, axis, 0, WIDTH);
            return;
        }
        Plan plan = PlanAt(1, buttons);
        while (!plan.IsGood()) plan = PlanAt(plan.scale - SCALE_STEP, buttons);

        if (plan.scale != object().localScale().x) object().setLocalScale(plan.scale);
        const bool isRight = rect().pivot.x > 0.5f;
        for (size_t i = 0; i < buttons.size(); ++i) {
            const float fromEdge = float(plan.places[i].column) * WIDTH;
            const float left = isRight ? rect().width() - WIDTH - fromEdge : fromEdge;
            engine::Layout::put(*buttons[i], engine::Axis::Horizontal, left, WIDTH);
            engine::Layout::put(*buttons[i], axis, plan.places[i].top, HeightOf(*buttons[i]));
        }
    }

    FIELDS(HomeColumn)

private:
    static constexpr float WIDTH = 140;
    static constexpr float SCALE_STEP = 0.05f;
    static constexpr float THUMB_SCALE = 0.81f;  ///< smaller only where the columns would meet in the middle
    static constexpr size_t MOST_COLUMNS = 4;
    // In pixels from the middle of the screen.
    static constexpr float STALLS_TOP = 20, STALLS_SIDE = 520, GUESTS_TOP = 340;

    struct Place {
        size_t column;
        float top;
    };
    struct Plan {
        float scale;
        std::vector<Place> places;
        std::vector<float> filled;  ///< of each column

        bool IsGood() const {
            return filled.size() <= 1 || (scale < THUMB_SCALE && filled.size() <= MOST_COLUMNS) || scale < 0.5f;
        }
    };

    static float HeightOf(engine::Rect& button) {
        return engine::Layout::wish(button, engine::Axis::Vertical).preferred;
    }

    /// How far down a column may reach. On a wide screen the outer one stands beside the stage.
    float RoomOf(size_t column, float scale) const {
        const engine::Screen& screen = engine::screen();
        const float toMiddle = float(screen.height()) / 2 - screen.unsafeHigh.y + rect().upperRightOffset().y;
        if (column > 0) return toMiddle - GUESTS_TOP;
        const bool isBeside = float(screen.width()) / 2 - WIDTH * scale > STALLS_SIDE;
        return isBeside ? rect().height() : toMiddle - STALLS_TOP;
    }

    Plan PlanAt(float scale, const std::vector<engine::Rect*>& buttons) const {
        Plan plan{scale, {}, {}};
        for (engine::Rect* button : buttons) {
            const float height = HeightOf(*button);
            size_t column = 0;
            while (column < plan.filled.size() && (plan.filled[column] + height) * scale > RoomOf(column, scale))
                ++column;
            if (column == plan.filled.size()) plan.filled.push_back(0);
            plan.places.push_back({column, plan.filled[column]});
            plan.filled[column] += height;
        }
        return plan;
    }
};
COMPONENT(HomeColumn);

}  // namespace Runtime
