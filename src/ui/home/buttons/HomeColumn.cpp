#include <algorithm>

#include "core/util/UIExtensions.h"
#include "engine/controls/Button.h"
#include "engine/frame/FrameLoop.h"
#include "engine/frame/Screen.h"
#include "engine/graphics/Text.h"
#include "engine/reflect/FieldLists.h"
#include "engine/tween/ObjectTweens.h"
#include "engine/ui/LayoutGroups.h"
#include "ui/effects/PointingHand.h"

namespace Runtime {

/// The buttons on one side of the home screen. They keep to its upper half, for the lower one belongs to the stalls.
/// With more than there is room for they become a little smaller. Those that still don't fit fold away, so that the
/// player sees the stage; a tap on the last button brings them out, in short columns further inside, and back.
class HomeColumn : public engine::LayoutGroup {
public:
    engine::Layout::Wish wish(engine::Axis) const override { return {}; }

    void onStart() override {
        UIExtensions::SetClickListener(_foldButton, [this] { Toggle(); });
    }

    void onUpdate() override {
        constexpr float LOOK_EVERY = 0.4f;
        if (engine::frameTime().time < _nextLook) return;
        _nextLook = engine::frameTime().time + LOOK_EVERY;
        if (_pointedAt != PointedAt(arranged())) changed();
        _foldDot->setActive(std::ranges::any_of(
            arranged(), [](const engine::Rect* button) { return button->hidden() && IsLit(button->object()); }));
    }

    void arrange(engine::Axis axis) override {
        const std::vector<engine::Rect*> buttons = arranged();
        if (axis == engine::Axis::Horizontal) {
            // Only their width: the heights decide where they stand.
            for (engine::Rect* button : buttons) engine::Layout::put(*button, axis, 0, WIDTH);
            return;
        }
        _pointedAt = PointedAt(buttons);
        Plan plan = PlanAt(1, buttons, 0);
        while (!plan.IsGood()) plan = PlanAt(plan.scale - SCALE_STEP, buttons, 0);
        const bool folds = plan.filled.size() > 1;
        if (folds) {
            plan = PlanAt(plan.scale, buttons, FOLD_HEIGHT);
            if (!_isOpen) Fold(plan, buttons);
        }

        if (plan.scale != object().localScale().x) object().setLocalScale(plan.scale);
        for (size_t i = 0; i < buttons.size(); ++i) {
            Put(*buttons[i], plan.places[i], HeightOf(*buttons[i]));
            buttons[i]->setHidden(plan.places[i].isFolded);
        }
        engine::Rect& fold = *engine::Rect::of(_foldButton->object());
        fold.setHidden(!folds);
        if (!folds) return;
        Put(fold, {0, plan.filled[0]}, FOLD_HEIGHT);
        ShowFold(std::ranges::count_if(plan.places, &Place::isFolded));
    }

    static void describe(engine::Fields<HomeColumn>& f);

private:
    static constexpr float WIDTH = 140;
    static constexpr float FOLD_HEIGHT = 92;
    static constexpr float SCALE_STEP = 0.05f;
    static constexpr float THUMB_SCALE = 0.81f;  ///< smaller only where the columns would meet in the middle
    static constexpr size_t MOST_COLUMNS = 4;
    // In pixels from the middle of the screen. Who stands over the stalls needs room for what he says.
    static constexpr float STALLS_TOP = 100, STALLS_SIDE = 520, GUESTS_TOP = 340;

    struct Place {
        size_t column = 0;
        float top = 0;
        bool isFolded = false;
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

    /// `reserved`: what the outer column keeps free at its end.
    Plan PlanAt(float scale, const std::vector<engine::Rect*>& buttons, float reserved) const {
        Plan plan{scale, {}, {}};
        for (engine::Rect* button : buttons) {
            const float height = HeightOf(*button);
            size_t column = 0;
            while (column < plan.filled.size() &&
                   (plan.filled[column] + height + (column == 0 ? reserved : 0)) * scale > RoomOf(column, scale))
                ++column;
            if (column == plan.filled.size()) plan.filled.push_back(0);
            plan.places.push_back({column, plan.filled[column]});
            plan.filled[column] += height;
        }
        return plan;
    }

    /// Leaves the outer column. A button that a hand points at takes the place of the last one there.
    void Fold(Plan& plan, const std::vector<engine::Rect*>& buttons) const {
        size_t last = 0;
        for (size_t i = 0; i < buttons.size(); ++i) {
            plan.places[i].isFolded = plan.places[i].column > 0;
            if (!plan.places[i].isFolded && HeightOf(*buttons[i]) > 0) last = i;
        }
        const auto pointedAt = std::ranges::find(buttons, _pointedAt);
        if (pointedAt != buttons.end()) {
            Place& place = plan.places[size_t(pointedAt - buttons.begin())];
            if (place.isFolded) {
                std::swap(place, plan.places[last]);
                plan.filled[0] = place.top + HeightOf(**pointedAt);
            }
        }
        for (Place& place : plan.places)
            if (place.isFolded) place = {0, plan.filled[0], true};  // where icons fly to it
    }

    static engine::Rect* PointedAt(const std::vector<engine::Rect*>& buttons) {
        for (const engine::Object* part = SeenHand(); part; part = part->parent())
            for (engine::Rect* button : buttons)
                if (&button->object() == part) return button;
        return nullptr;
    }

    /// Whether its `<dot/>` shows.
    static bool IsLit(const engine::Object& button) {
        return button.visitBelow(false, [](const engine::Object& part) { return part.name() == "graphicObject"; });
    }

    void Put(engine::Rect& button, const Place& place, float height) const {
        const float fromEdge = float(place.column) * WIDTH;
        const bool isRight = rect().pivot.x > 0.5f;
        engine::Layout::put(button, engine::Axis::Horizontal, isRight ? rect().width() - WIDTH - fromEdge : fromEdge,
                            WIDTH);
        engine::Layout::put(button, engine::Axis::Vertical, place.top, height);
    }

    void ShowFold(std::ptrdiff_t folded) const {
        _foldCount->setText(folded > 0 ? "+" + std::to_string(folded) : "");
        const bool pointsInside = !_isOpen;
        const bool isRight = rect().pivot.x > 0.5f;
        _foldArrow->setLocalScale({pointsInside == isRight ? -1 : 1, 1, 1});
    }

    void Toggle() {
        _isOpen = !_isOpen;
        changed();
        if (!_isOpen) return;
        for (const engine::Rect* button : arranged())
            if (button->hidden()) engine::punchScale(engine::Ref(&button->object()), {0.15f, 0.15f, 0}, 0.3f);
    }

    engine::Ref<engine::Button> _foldButton;
    engine::Ref<engine::Object> _foldArrow, _foldDot;
    engine::Ref<engine::Text> _foldCount;
    const engine::Rect* _pointedAt = nullptr;  ///< only to compare
    double _nextLook = 0;
    bool _isOpen = false;
};
COMPONENT(HomeColumn);

void HomeColumn::describe(engine::Fields<HomeColumn>& f) {
    f.base<engine::LayoutGroup>();
    FIELD_LIST(HomeColumn, _foldButton, _foldArrow, _foldDot, _foldCount)
}

}  // namespace Runtime
