/*
 * Checks where the buttons of the home screen lie: that a finger can reach them on several screen
 * shapes, that they cover no stall, and which of them stay in sight when the columns are too
 * short. One fixture switches everything on at once and casts rays from buttons and stalls to see
 * what the home screen has there. The other plays into the game and compares the buttons in sight
 * before and after something happens. Positions are read after a short run, since the layout needs
 * frames to settle.
 */
#include "app/world/CameraManager.h"
#include "app/world/InputManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/messages/EffectMessages.h"
#include "engine/camera/Camera.h"
#include "engine/controls/Button.h"
#include "engine/frame/Screen.h"
#include "engine/ui/Canvases.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stage/StageContainer.h"
#include "gameplay/stalls/Stall.h"
#include "support/FeatureTest.h"

namespace Runtime {
namespace {

using engine::Object;
using engine::Ref;

struct HomeLayout : GameTest {
    // Width over height goes from about 0.43 for the tallest to 0.75 for the widest. The first is
    // also the one used for the folded columns.
    static constexpr engine::ivec2 Shapes[] = {{1080, 2520}, {1080, 1920}, {1260, 1920}, {1440, 1920}};

    /// More than any player sees at once.
    HomeLayout() {
        // Set before the start, so that the launch itself runs on the widest shape.
        engine::screen().setResolution(1440, 1920, false);
        start();
        EXPECT_EQ(engine::screen().height(), 1920) << "the launch must not take height from a wide screen";
        run(1);
        // Takes the first button found below each child of the columns, switched off or not, and
        // passes over children without one.
        for (const char* side : {"left", "right"})
            for (const Ref<Object>& widget : named(home(), side)->childList())
                if (const auto button = widget->findBelow<engine::Button>(true)) buttons.push_back(&button->object());
        // The folds sit in the same columns but are switches for them, and the test taps them
        // itself.
        std::erase_if(buttons, [](const auto& button) { return button->name() == "fold"; });
        for (const char* name : {"_upgradesBtn", "_clickGuideButton"}) buttons.push_back(named(home(), name));
        // The name _clickButton is used in many widgets, so the search has to begin at the right
        // one.
        buttons.push_back(named(*named(home(), "_nextMapItemControl"), "_clickButton"));
        for (const char* mode : {"character", "looting", "arena", "shop"}) {
            const Ref<Object> slot = named(*named(home(), "modes"), mode);
            // Switches off what a slot can show. showAllAt later switches on just the entry button
            // and what lies above it, so the different faces of a slot don't cover one another.
            for (const Ref<Object>& face : slot->childList()) face->setActive(false);
            buttons.push_back(named(*slot, "_entryBtn"));
        }
    }

    static Object& home() { return *find("ui-screen-home"); }
    /// Also when it is switched off.
    static Ref<Object> named(const Object& top, std::string_view name) {
        Ref<Object> found;
        // Gives an empty result when nothing has the name. Callers that use it directly rely on
        // the name being there.
        top.visitBelow(true, [&](const Object& object) {
            if (object.name() == name) found = const_cast<Object*>(&object);
            return bool(found);
        });
        return found;
    }
    void showAllAt(engine::ivec2 size) {
        engine::screen().setResolution(size.x, size.y, false);
        // An object shows only if all those above it are active, so the walk goes from the button
        // up to the root. It is repeated for each size because the game may have switched
        // something off in the meantime.
        for (const Ref<Object>& button : buttons)
            for (Object* part = button.raw(); part; part = part->parent()) part->setActive(true);
        run(0.05f);
    }
    // Turns a place in the world into a point on the screen and returns the first thing hit there
    // that belongs to the home screen. Hits on other screens are passed over, and an empty result
    // means that the home screen leaves the place free.
    static Ref<Object> homeAt(const engine::vec3& place) {
        const engine::vec2 point(engine::mainCamera()->worldToScreen(place));
        for (const Ref<Object>& hit : engine::the<engine::Canvases>().raycastAll(point))
            if (isBelow(*hit, home())) return hit;
        return nullptr;
    }
    // An object counts as below itself, so a hit on the button and a hit on a label inside it are
    // treated alike.
    static bool isBelow(const Object& object, const Object& top) {
        return &object == &top || (object.parent() && isBelow(*object.parent(), top));
    }

    /// Tries the corners and edges of its floor and its roof.
    static void expectFree(const Object& stall, const std::string& where) {
        for (const float x : {-1.6f, 0.f, 1.6f})
            for (const engine::vec3& offset : {engine::vec3(x, 0, -0.8f), {x, 0, 0.4f}, {x, 2, 1}}) {
                // Three places across times three offsets make nine points per stall: two rows on
                // the floor and one at height 2. A point outside the view fails too, because a
                // stall beyond the edge can't be tapped even if nothing covers it.
                const engine::vec3 place = stall.position() + offset;
                const engine::vec2 seen(engine::mainCamera()->worldToViewport(place));
                EXPECT_TRUE(seen.x > 0 && seen.x < 1 && seen.y > 0 && seen.y < 1) << where;
                if (const Ref<Object> cover = homeAt(place)) ADD_FAILURE() << where << " is under " << cover->name();
            }
    }

    std::vector<Ref<Object>> buttons;
};

TEST_F(HomeLayout, AllButtonsAtOnceCanBeTapped) {
    showAllAt(Shapes[0]);
    run(0.5f);  // some grow as they come
    fit.savePictures("home-folded");
    // The columns start folded, so both are opened before the buttons are tried in all shapes.
    for (const char* fold : {"left/fold", "right/fold"}) tap(fold);
    run(0.5f);
    for (const engine::ivec2 size : Shapes) {
        showAllAt(size);
        for (const Ref<Object>& button : buttons) {
            const auto corners = engine::Rect::of(*button)->worldCorners();
            // Corners 0 and 2 are opposite, so half their sum is the centre: (0, 0) and (200, 100)
            // give (100, 50). The hit there has to be the button or a part of it, and not a
            // neighbour that overlaps it.
            const Ref<Object> hit = homeAt((corners[0] + corners[2]) / 2.f);
            EXPECT_TRUE(hit && isBelow(*hit, *button)) << button->parent()->name() << " at " << size.x << "x" << size.y;
            // Dividing by the scale of the home screen gives the width in its own units, so the
            // minimum of 100 means the same in every shape.
            const float width = glm::distance(corners[0], corners[3]) / home().worldScale().x;
            EXPECT_GE(width, 100) << button->parent()->name();
        }
    }
    fit.savePictures("home-all-buttons");
}

TEST_F(HomeLayout, EveryStallOfEveryStageLiesFree) {
    int stalls = 0;
    for (const auto& file : std::filesystem::recursive_directory_iterator(engine.assets() / "stages")) {
        const std::string name = file.path().stem();
        if (!name.starts_with("stage_")) continue;
        const Ref<Object> stage = engine::the<engine::Templates>().get(name)->create();
        // Stages differ in width, and the camera has to fit this one before places are turned into
        // points on the screen.
        Get<CameraManager>().SetupCamera(stage->get<StageContainer>()->UnitWidth());
        for (const engine::ivec2 size : Shapes) {
            showAllAt(size);
            for (const Ref<Stall>& stall : stage->findAllBelow<Stall>(true)) {
                expectFree(stall->object(),
                           "a stall of " + name + " at " + std::to_string(size.x) + "x" + std::to_string(size.y));
                ++stalls;
            }
        }
        // Removed before the next is made, so that the tried stages don't pile up in the scene.
        engine::scene().destroy(*stage);
    }
    // Guards against passing without a look at anything, for instance if no file matched. Each
    // stall counts once per shape, so more than 100 takes at least 26 stalls.
    EXPECT_GT(stalls, 100);
}

/// With more buttons than there is room for.
struct HomeColumns : FeatureTest {
    HomeColumns() {
        goToStage(2, 3);
        raiseStall(1, 25);
        closeWindows();
        run(1);
    }
    static Ref<Object> widget(const std::string& name) { return find("ui-screen-home/" + name); }
    // A column without room leaves a widget active but hides it or gives it no height, so the
    // rectangle is asked and not the active flag.
    static bool isInSight(const std::string& name) {
        const engine::Rect& rect = *engine::Rect::of(*widget(name));
        return !rect.hidden() && rect.height() > 0;
    }
    /// Of every button in sight.
    static std::map<std::string, engine::vec3> places() {
        // The names are the keys, so they have to differ between the two columns.
        std::map<std::string, engine::vec3> found;
        for (const char* side : {"left", "right"})
            for (const Ref<Object>& child : find(side)->childList())
                if (child->active() && isInSight(child->name())) found[child->name()] = child->position();
        return found;
    }
};

TEST_F(HomeColumns, WhatWaitsOrEndsSoonIsInSight) {
    savePicture("home-needed");
    // Rewards that wait come first. When they are switched off, their room goes to events that
    // end, while the chests and the vault still find none.
    const std::vector<std::string> rewards{"_dailyTasksControl", "_sevenDaysRewardItemControl",
                                           "_lifetimeBattlePassItemControl", "_miniGameEventContainers[1]"};
    for (const std::string& name : rewards) EXPECT_TRUE(isInSight(name)) << name;
    for (const std::string& name : rewards) widget(name)->setActive(false);
    run(0.1f);
    for (const char* name : {"_eventOfferItemControl", "_eventRushItemControl", "_tournamentItemControl"})
        EXPECT_TRUE(isInSight(name)) << name;
    for (const char* name : {"_homeGachaItemControl", "_vaultItemControl"}) EXPECT_FALSE(isInSight(name)) << name;

    // An icon on its way needs a place to land, so the message alone must bring the chest button
    // into sight.
    WorldMessenger::Publish(UIScope{}, ResourceStartFlyIconMessage{{}, ResourceId(ResourceType::GachaBox, 1), true, 1});
    run(0.1f);
    EXPECT_TRUE(isInSight("_homeGachaItemControl")) << "a box flies there";
}

TEST_F(HomeColumns, FoldWhenAPanelNeedsTheRoom) {
    EXPECT_FALSE(isInSight("_vaultItemControl"));
    tap("left/fold");
    tap("right/fold");
    run(0.1f);
    EXPECT_TRUE(isInSight("_vaultItemControl"));
    // The click on a stall opens its panel, which takes the room again, so the opened columns must
    // fold without a tap on them.
    Get<InputManager>().ForceClick(Ref<IClickable>(Get<GameplayManager>().CurrentStalls().front()));
    run(0.1f);
    EXPECT_FALSE(isInSight("_vaultItemControl"));
}

TEST_F(HomeColumns, NoButtonMovesForAVisitorOrUnderAFinger) {
    auto before = places();
    // The visitor comes in his own time, hence the long wait. Erasing his button must remove
    // exactly one entry, which proves that it is in sight; the rest must then be where they were.
    runUntil([] { return bool(find("_investorContainer/_visual")); }, 80);
    run(0.1f);
    auto after = places();
    EXPECT_EQ(after.erase("_investorContainer"), 1u);
    EXPECT_EQ(after, before);

    engine::input().press({540, 900});
    run(0.1f);
    // The widget loses its button while a finger is down. Its place must stay taken for the whole
    // second, since closing the gap would slide another button under the finger. It goes once the
    // finger is lifted.
    find("_inviteHelperItemControl/_clickButton")->setActive(false);
    run(1);
    after = places();
    // This time the result of erase isn't checked, as the visitor may or may not still be there.
    after.erase("_investorContainer");
    EXPECT_EQ(after, before);
    engine::input().release({540, 900});
    run(0.1f);
    EXPECT_FALSE(isInSight("_inviteHelperItemControl"));
}

}  // namespace
}  // namespace Runtime
