// Taps, drags, holds and presses back at random. MONKEY_SEED and MONKEY_MOVES in the environment give other and longer
// runs; MONKEY_REPORT lists what was tapped.
#include <deque>
#include <random>

#include "app/ui/Window.h"
#include "app/world/IClickable.h"
#include "core/tables/world/UnlockFeatureConfig.h"
#include "core/util/Constants.h"
#include "data/documents/PlayerData.h"
#include "data/documents/PlayerResourceInventoryData.h"
#include "engine/camera/Camera.h"
#include "engine/frame/Screen.h"
#include "engine/input/Input.h"
#include "engine/physics/BoxCollider.h"
#include "engine/ui/Canvases.h"
#include "gameplay/stage/GameplayManager.h"
#include "support/FeatureTest.h"

namespace Runtime {
namespace {

using engine::vec2;

// Plays at random from one seeded generator. A test calls play(), which repeats a move, a pause
// and the checks; control() and thingOnStage() choose what to tap, and note() keeps the trail that
// is printed after a failure.
class Monkey : public FeatureTest {
protected:
    Monkey() : FeatureTest("{}", Lessons::Taught) {}

    /// Ends at the first failure, and tells the moves that led to it.
    void play() {
        fit.excuse("ui-modal-current-world/panel/stages");  // a guided player can't scroll this list
        fit.excuse("all-balances/_panel");                  // drawn in front of the mode's window
        const int moves = setting("MONKEY_MOVES", 1500);
        int luckAt = 200;
        for (int done = 1; done <= moves && !HasFailure(); ++done) {
            move();
            pause();
            expectNoDebts();
            expectAWayOut();
            if (done % 50 == 0) expectAFreeScreen();
            // Luck waits for a move that ends at the stage: due from move 200, it may come at 207,
            // and is then due again from 327.
            if (done < luckAt || !isAtStage()) continue;
            luckAt = done + 120;
            beLucky();
        }
        if (setting("MONKEY_REPORT", 0))
            for (const auto& [name, times] : tapped_) std::cout << times << "\t" << name << "\n";
        if (!HasFailure()) return;
        savePicture("monkey");
        std::cout << "MONKEY_SEED=" << seed_ << ", build/pictures/monkey.png; the last moves:\n";
        for (const std::string& line : lastMoves_) std::cout << "  " << line << "\n";
    }

    /// Every feature of the unlock table, so that new ones are played without a word here.
    void becomeLate() {
        lessons = Lessons::Recorded;
        // A copy, so that sorting leaves the loaded table as it is. The features are then unlocked
        // from the latest world and stage back to the earliest.
        std::vector rows = finish(Get<DataConfigManager>().Load<UnlockFeatureConfig>())->items;
        std::ranges::stable_sort(rows, std::greater(),
                                 [](const auto& row) { return std::pair(row.unlockWorldId, row.unlockStageId); });
        for (const UnlockFeatureConfigItem& row : rows)
            if (row.unlockWorldId <= Constants::MAX_WORLD) unlock(row.featureType);
        for (const engine::EnumEntry& money : engine::enumInfo<MoneyType>().entries())
            if (owned(MoneyType(money.value)) < 300) setOwned(MoneyType(money.value), 300);
        // Has to follow the loop, which would lift a 2 to 300 again.
        setOwned(MoneyType::SkipAds, 2);                             // so that ads are shown, too
        avoided_.insert({"_logoutButton", "_deleteAccountButton"});  // they would make a new player of it
    }

private:
    struct Target {
        std::string name;
        vec2 point;
    };

    // Text that isn't a number reads as 0, so MONKEY_MOVES=abc makes no moves at all.
    static int setting(const char* name, int usual) {
        const char* value = std::getenv(name);
        return value ? std::atoi(value) : usual;
    }
    // From 0 to limit - 1; limit must be above 0. A plain remainder gives the same numbers with
    // each standard library, which the library's distributions don't promise.
    int below(int limit) { return int(chance_() % unsigned(limit)); }
    vec2 anywhere() {
        // Drawn in a statement of its own, because the order in which arguments are evaluated is
        // open and a seed must give the same point everywhere.
        const int x = below(engine::screen().width());
        return vec2(x, below(engine::screen().height()));
    }

    // ---- Moves

    void move() {
        // Out of 100, 4 go back, 6 drag and 8 tap anywhere. At a stage 32 go for a thing on it and
        // 50 for a control; elsewhere all 82 go for a control. Without a target nothing is
        // touched.
        const int dice = below(100);
        if (dice < 4) {
            note("back");
            engine::input().keyDown(engine::Key::Escape);
        } else if (dice < 10) {
            const vec2 from = anywhere();
            touch({"drag", from}, 4, anywhere());
        } else if (dice < 18) {
            touch({"anywhere", anywhere()}, 1);
        } else if (const std::optional<Target> target = dice < 50 && isAtStage() ? thingOnStage() : control()) {
            ++tapped_[target->name];
            // Rolls of 32, 48, 64, 80 and 96 hold for 16 steps, or 0.8 seconds; those such as 25
            // or 33 touch twice.
            touch(*target, dice % 16 == 0 ? 16 : 1);
            if (dice % 8 == 1) touch(*target, 1);
        }
    }

    void touch(const Target& target, int frames, std::optional<vec2> to = {}) {
        const Ref<Object> hit = topAt(target.point);
        // Goes by the name of the object hit, so that it holds for random taps and drags as well
        // as for chosen controls.
        if (hit && avoided_.contains(hit->name())) return;
        note(target.name + (frames > 1 ? " (long)" : "") + " on " + (hit ? hit->name() : "the stage"));
        const vec2 end = to.value_or(target.point);
        engine::input().press(target.point);
        for (int frame = 1; frame <= frames; ++frame) {
            step(STRIDE);
            // A drag of 4 frames passes 25, 50, 75 and 100 percent of the way, so the finger is at
            // the end before it lifts.
            if (to) engine::input().move(glm::mix(target.point, end, float(frame) / float(frames)));
        }
        engine::input().release(end);
        step(STRIDE);
    }

    /// Mostly too short for windows to come to rest. An ad is mostly seen to its end.
    void pause() {
        // Two times in three an ad is watched for 24 steps of 0.25, six seconds; otherwise 0 to 3
        // steps of 0.1 pass.
        const bool watches = find("test-panel") && below(3) > 0;
        for (int frames = watches ? 24 : below(4); frames > 0; --frames) step(watches ? 0.25f : 2 * STRIDE);
    }

    /// What would take hours: gold, stalls that let the player go on, a night away.
    void beLucky() {
        const GameplayManager& stage = Get<GameplayManager>();
        note("luck");
        give(MoneyType::Gold, stage.CurrentCompleteStageGoldRequired() * 10);
        if (const int dice = below(4); dice == 0) {
            // The list is copied first, so the loop doesn't depend on the stage's own while stalls
            // are raised.
            for (const StallConfigItem& stall : std::vector(stage.CurrentStallsConfig()))
                raiseStall(stall.stallId, stage.CurrentStallMaxLevel());
        } else if (dice == 1) {
            // The focus goes before the skipped hours and comes back after them, as when the game
            // is left for 1 to 30 hours.
            engine::scene().tellFocus(false);
            skipHours(1 + below(30));
            engine::scene().tellFocus(true);
        }
    }

    void note(std::string line) {
        lastMoves_.push_back(std::move(line));
        if (lastMoves_.size() > 15) lastMoves_.pop_front();
    }

    // ---- What can be touched

    bool isAtStage() const {
        const UIManager& windows = Get<UIManager>();
        return !windows.IsOpenedAModal() && !windows.IsTransitioning() && isAtHome() && !find(ActivityIds::NEXT_STAGE);
    }

    static Ref<Object> topAt(vec2 point) {
        const std::vector<Ref<Object>> hits = engine::the<engine::Canvases>().raycastAll(point);
        return hits.empty() ? nullptr : hits[0];
    }
    static bool isOnScreen(vec2 point) {
        return point.x >= 0 && point.y >= 0 && point.x < float(engine::screen().width()) &&
               point.y < float(engine::screen().height());
    }

    /// One that nothing covers; those that were seldom tapped come first, so that the monkey gets around.
    std::optional<Target> control() {
        // Turns are drawn by lot: an untapped control draws from 0 to 99, one tapped nine times
        // from 0 to 999. Two may draw the same, hence the multimap.
        std::multimap<int, std::pair<std::string, Ref<engine::Clickable>>> byTurn;
        for (engine::Canvas* canvas : engine::the<engine::Canvases>().inDrawingOrder()) {
            // Nested canvases are reached through their root; taking them again would list their
            // controls twice.
            if (&canvas->root() != canvas) continue;
            for (const Ref<engine::Clickable>& control : canvas->object().findAllBelow<engine::Clickable>()) {
                if (!control->interactable || avoided_.contains(control->object().name())) continue;
                const std::string name = nameOf(control->object());
                const int times = tapped_.contains(name) ? tapped_[name] : 0;
                byTurn.insert({below(100 * (times + 1)), {name, control}});
            }
        }
        // The lowest turn with a free point wins, so the search ends at the first control that can
        // take a tap.
        for (const auto& [turn, entry] : byTurn)
            if (const std::optional<vec2> point = freePointOf(*entry.second)) return Target{entry.first, *point};
        return {};
    }

    static std::string nameOf(const Object& control) {
        const Ref<engine::View> view = control.findAbove<engine::View>();
        // Not unique: cells of a list with the same names share one count.
        return (view ? view->object().name() + "/" : "") + control.parent()->name() + "/" + control.name();
    }

    static std::optional<vec2> freePointOf(const engine::Clickable& control) {
        const engine::Rect& rect = *engine::Rect::of(control.object());
        const auto corners = rect.worldCorners();
        const engine::vec3 centre = (corners[0] + corners[2]) * 0.5f;
        const Ref<engine::Camera> camera = rect.canvas()->root().aimedAt();
        const vec2 point(camera ? camera->worldToScreen(centre) : centre);
        const Ref<Object> hit = isOnScreen(point) ? topAt(point) : nullptr;
        // A label or picture of the control itself may be on top; a part of another control may
        // not.
        if (hit && hit->findAbove<engine::Clickable>().raw() == &control) return point;
        return {};
    }

    std::optional<Target> thingOnStage() {
        auto boxes = engine::scene().root().findAllBelow<engine::BoxCollider>();
        std::erase_if(boxes,
                      [](const Ref<engine::BoxCollider>& box) { return !box->object().findAbove<IClickable>(); });
        if (boxes.empty() || !engine::mainCamera()) return {};
        const Ref<engine::BoxCollider> box = boxes[size_t(below(int(boxes.size())))];
        const vec2 point(engine::mainCamera()->worldToScreen(box->worldBounds().centre()));
        if (!isOnScreen(point)) return {};
        return Target{"stage/" + box->object().name(), point};
    }

    // ---- What must hold

    void expectNoDebts() {
        if (!player().PlayerData) return;  // the game starts anew
        for (const auto& [id, record] : player().PlayerData->Resource()->Resource)
            EXPECT_GE(owned(ResourceId(id)), 0) << "resource " << id;
    }

    void expectAFreeScreen() {
        constexpr float stride = 0.1f, patience = 40;
        // Each call of control() draws from the generator, so waiting here shifts the moves that
        // follow.
        for (float waited = 0; Get<UIManager>().IsTransitioning() || !control(); waited += stride) {
            ASSERT_LT(waited, patience) << "the screen stays blocked";
            step(stride);
        }
    }

    void expectAWayOut() {
        const Ref<BaseModal<>> top = Get<UIManager>().CurrentModal();
        const std::string name = top ? top->object().name() : "";
        // Counts the moves on one window by its name. Another name or no window sets it back to 0;
        // the 400th move after the first one there fails.
        movesInWindow_ = top && name == window_ ? movesInWindow_ + 1 : 0;
        window_ = name;
        EXPECT_LT(movesInWindow_, 400) << "nothing leads out of " << name;
    }

    static constexpr float STRIDE = 0.05f;
    // Declared before chance_, since members are initialised in the order of declaration and the
    // generator takes its seed from here.
    const int seed_ = setting("MONKEY_SEED", 1);
    std::mt19937 chance_{unsigned(seed_)};
    std::set<std::string> avoided_ = {"_copyToClipboardButton",
                                      "_copyButton"};  ///< controls that reach out of the test
    std::map<std::string, int> tapped_;
    std::deque<std::string> lastMoves_;
    std::string window_;
    int movesInWindow_ = 0;
};

TEST_F(Monkey, BreaksNothingOfANewPlayer) { play(); }

TEST_F(Monkey, BreaksNothingOfALatePlayer) {
    becomeLate();
    play();
}

}  // namespace
}  // namespace Runtime
