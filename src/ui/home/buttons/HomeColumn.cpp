#include <algorithm>

#include "core/bus/WorldMessenger.h"
#include "core/messages/EffectMessages.h"
#include "core/messages/GameplayMessages.h"
#include "core/messages/Scopes.h"
#include "core/util/UIExtensions.h"
#include "engine/controls/Button.h"
#include "engine/frame/FrameLoop.h"
#include "engine/frame/Screen.h"
#include "engine/graphics/Text.h"
#include "engine/input/Input.h"
#include "engine/reflect/FieldLists.h"
#include "engine/tween/ObjectTweens.h"
#include "engine/ui/LayoutGroups.h"
#include "ui/common/money/CurrencyParticleTarget.h"
#include "ui/home/buttons/HomeButtonNeed.h"
#include "ui/rewards/FlyIconTarget.h"

namespace Runtime {

/// The buttons on one side of the home screen. They keep to its upper half, for the lower one belongs to the stalls.
/// With more than there is room for they become a little smaller. Of those that still don't fit the least needed fold
/// away, so that the player sees the stage; a tap on the last button brings them out, in short columns further inside,
/// and back, as does a stall whose panel opens. Visitors come last, and further inside where the column is full, so
/// that nobody makes way for them. Nothing moves while a finger is down.
class HomeColumn : public engine::LayoutGroup {
public:
    int kept = 0;      ///< so many of the first never fold away
    int visitors = 0;  ///< so many of the last come and go

    engine::Layout::Wish wish(engine::Axis) const override { return {}; }

    void onStart() override {
        UIExtensions::SetClickListener(_foldButton, [this] { Toggle(); });
        _subscriptions +=
            WorldMessenger::Subscribe<DisplayCurrencyParticleMessage>(UIScope{}, [this](const auto& flight) {
                AwaitFlight<CurrencyParticleTarget>(
                    [&](const CurrencyParticleTarget& target) { return target.MoneyType() == flight.MoneyType; });
            });
        _subscriptions += WorldMessenger::Subscribe<ResourceStartFlyIconMessage>(UIScope{}, [this](const auto& flight) {
            AwaitFlight<IBaseFlyIconTriggered>([&](const IBaseFlyIconTriggered& target) {
                return target.Receives(FlyIconType::Chest) && target.Kind() == int(flight.ResourceId.ResourceType());
            });
        });
        const auto makeRoom = [this] {
            if (_isOpen) Toggle();
        };
        _subscriptions += WorldMessenger::Subscribe<StallClickMessage>(StallScope{}, makeRoom);
        _subscriptions += WorldMessenger::Subscribe<EventOfferStallClikcMessage>(StallScope{}, makeRoom);
    }
    void onDestroy() override { _subscriptions.dispose(); }

    void onUpdate() override {
        constexpr float LOOK_EVERY = 0.4f;
        if (engine::input().touched()) return;
        if (_isLate) return changed();
        if (engine::frameTime().time < _nextLook) return;
        _nextLook = engine::frameTime().time + LOOK_EVERY;
        if (!_isOpen && Trade(HomeButtonNeed::RunsOut)) changed();
        _foldDot->setActive(std::ranges::any_of(arranged(), [](const engine::Rect* button) {
            return button->hidden() && HomeButtonNeed::Of(button->object()).isLit;
        }));
    }

    void arrange(engine::Axis axis) override {
        std::vector<engine::Rect*> buttons = arranged();
        if (axis == engine::Axis::Horizontal) _isLate = engine::input().touched() && _arrangedSize == rect().size();
        if (_isLate) return HideNewcomers(buttons);
        if (axis == engine::Axis::Horizontal) {
            // Only their width: the heights decide where they stand.
            for (engine::Rect* button : buttons) engine::Layout::put(*button, axis, 0, WIDTH);
            return;
        }
        _arrangedSize = rect().size();
        const Plan plan = FindRoom(buttons);
        if (plan.scale != object().localScale().x) object().setLocalScale(plan.scale);
        for (size_t i = 0; i < buttons.size(); ++i) {
            Put(*buttons[i], plan.places[i], HeightOf(*buttons[i]));
            buttons[i]->setHidden(plan.places[i].isFolded);
        }
        engine::Rect& fold = *engine::Rect::of(_foldButton->object());
        fold.setHidden(_order.empty());
        if (_order.empty()) return;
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
        Plan plan{scale, {}, {0}};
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

    /// Until the finger is lifted. What goes meanwhile leaves its place free.
    static void HideNewcomers(const std::vector<engine::Rect*>& buttons) {
        for (engine::Rect* button : buttons)
            if (button->height() <= 0) button->setHidden(true);
    }

    /// Brings the buttons into the order of their places.
    Plan FindRoom(std::vector<engine::Rect*>& buttons) {
        const std::vector<engine::Rect*> residents(buttons.begin(), buttons.end() - visitors);
        Plan plan = PlanAt(1, residents, 0);
        while (!plan.IsGood()) plan = PlanAt(plan.scale - SCALE_STEP, residents, 0);
        const bool folds = plan.filled.size() > 1;
        if (folds) {
            _room = RoomOf(0, plan.scale) / plan.scale - FOLD_HEIGHT;
            Choose(residents);
            std::ranges::copy(_order, buttons.begin());
            // Visitors stand before those that fold away.
            if (!_isOpen) std::rotate(buttons.begin() + InSight(), buttons.end() - visitors, buttons.end());
        } else {
            _order.clear();
            _present.clear();
        }
        const std::ptrdiff_t shown = folds && !_isOpen ? InSight() + visitors : std::ssize(buttons);
        plan = PlanAt(plan.scale, {buttons.begin(), buttons.begin() + shown}, folds ? FOLD_HEIGHT : 0);
        for (auto folded = buttons.begin() + shown; folded != buttons.end(); ++folded)
            plan.places.push_back({0, plan.filled[0], HeightOf(**folded) > 0});  // where icons fly to it
        return plan;
    }

    // ---- Who stays in sight

    /// Those in sight come first. There as in the fold each keeps to the markup's order, so that the player finds it
    /// again.
    void Choose(const std::vector<engine::Rect*>& residents) {
        std::vector<std::pair<engine::Rect*, bool>> present;
        for (engine::Rect* button : residents) present.emplace_back(button, HeightOf(*button) > 0);
        const bool isNewSet = std::exchange(_present, present) != present;
        if (isNewSet) _order = residents;
        for (size_t i = 0; i < _order.size(); ++i)
            if (!Trade(isNewSet ? HomeButtonNeed::None : HomeButtonNeed::RunsOut)) break;

        const auto folded = _order.begin() + InSight();
        const auto byMarkup = [&](engine::Rect* button) { return std::ranges::find(residents, button); };
        std::ranges::sort(_order.begin(), folded, {}, byMarkup);
        std::ranges::sort(folded, _order.end(), {}, byMarkup);
    }

    /// How many of the first have room.
    std::ptrdiff_t InSight() const {
        float left = _room;
        return std::ranges::find_if(_order, [&](engine::Rect* button) { return (left -= HeightOf(*button)) < 0; }) -
               _order.begin();
    }

    /// The folded button that is needed most takes the place of the one in sight that is needed least, if its reason is
    /// good enough.
    bool Trade(HomeButtonNeed::Reason least) {
        engine::Rect **worst = nullptr, **best = nullptr;
        HomeButtonNeed worstNeed, bestNeed;
        const auto folded = _order.begin() + InSight();
        for (auto button = _order.begin() + std::min<std::ptrdiff_t>(kept, InSight()); button != folded; ++button) {
            const HomeButtonNeed need = NeedOf(**button);
            if (HeightOf(**button) <= 0 || (worst && need.IsStrongerThan(worstNeed))) continue;
            worst = &*button;
            worstNeed = need;
        }
        if (!worst) return false;
        for (auto button = folded; button != _order.end(); ++button) {
            const HomeButtonNeed need = NeedOf(**button);
            if (HeightOf(**button) <= 0 || HeightOf(**button) > HeightOf(**worst)) continue;
            if (need.reason < least || !need.IsStrongerThan(best ? bestNeed : worstNeed)) continue;
            best = &*button;
            bestNeed = need;
        }
        if (best) std::swap(*worst, *best);
        return best;
    }

    HomeButtonNeed NeedOf(const engine::Rect& button) const {
        HomeButtonNeed need = HomeButtonNeed::Of(button.object());
        if (&button == _flownTo && engine::frameTime().time < _flownUntil && need.reason <= HomeButtonNeed::RunsOut)
            need = {HomeButtonNeed::RunsOut, 0};
        return need;
    }

    /// Icons fly to a part of one of the buttons.
    template <class Target, class IsMeant>
    void AwaitFlight(IsMeant isMeant) {
        constexpr double STAYS = 30;
        if (_order.empty()) return;
        for (const engine::Rect* button : arranged())
            for (const engine::Ref<Target>& target : button->object().findAllBelow<Target>()) {
                if (!isMeant(*target)) continue;
                _flownTo = button;
                _flownUntil = engine::frameTime().time + STAYS;
                return changed();
            }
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
    std::vector<engine::Rect*> _order;                     ///< while some fold away: all but the visitors
    std::vector<std::pair<engine::Rect*, bool>> _present;  ///< the same by the markup, and whether each shows
    float _room = 0;                                       ///< for those in sight
    const engine::Rect* _flownTo = nullptr;                ///< only to compare
    double _flownUntil = 0;
    engine::Subscriptions _subscriptions;
    engine::vec2 _arrangedSize{0};
    bool _isLate = false;  ///< a finger keeps it from changing
    double _nextLook = 0;
    bool _isOpen = false;
};
COMPONENT(HomeColumn);

void HomeColumn::describe(engine::Fields<HomeColumn>& f) {
    f.base<engine::LayoutGroup>();
    f.field<&HomeColumn::kept>("kept");
    f.field<&HomeColumn::visitors>("visitors");
    FIELD_LIST(HomeColumn, _foldButton, _foldArrow, _foldDot, _foldCount)
}

}  // namespace Runtime
