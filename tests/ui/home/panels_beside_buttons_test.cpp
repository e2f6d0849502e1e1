/*
 * Opens the panels of stalls one after another and casts rays at five points of each button on
 * them, so that anything lying over a button shows up as the first hit. The fixture prepares and
 * saves a player, `expectFreeOnEachScreen` takes a list of stalls through the narrowest and the
 * widest screen, and `expectFree` judges the one panel that is open. The two tests differ only in
 * where the stalls come from: the plans of eight stages, or the event map.
 */
#include "app/world/InputManager.h"
#include "data/documents/PlayerEventOfferData.h"
#include "data/documents/ResourceRecords.h"
#include "data/operations/characters/PlayerCostumeOperation.h"
#include "engine/camera/Camera.h"
#include "engine/controls/Clickable.h"
#include "engine/frame/Screen.h"
#include "engine/ui/Canvases.h"
#include "event_offer/EventMapTest.h"
#include "gameplay/event_offer/EventOfferStall.h"
#include "gameplay/event_offer/EventOfferStallUI.h"
#include "gameplay/stage/StageContainer.h"
#include "gameplay/stalls/Stall.h"
#include "gameplay/stalls/StallUI.h"
#include "support/LatePlayer.h"

namespace Runtime {
namespace {

using engine::Ref;
using engine::vec2;
using engine::vec3;

/// A late player, whose home screen has the most buttons, and whose panels have the most cards beside them.
struct PanelsBesideButtons : EventMapTest {
    PanelsBesideButtons() {
        restartWithRemote(LatePlayer::Events());
        LatePlayer::Make();
        for (const auto& costume : player().PlayerCostumeOperation->GetAllEquipments())
            player().PlayerCostumeOperation->Equip(costume->CostumeUid);
        player().Save(true, false);
    }

    /// Each button of the open panel takes taps in its middle and near its corners.
    static void expectFree(const StallPanel& panel) {
        // A failed ASSERT leaves only this helper, so the caller still closes the panel and goes
        // on with the next stall.
        ASSERT_TRUE(panel.IsShowing());
        for (const Ref<engine::Clickable>& button : panel.object().findAllBelow<engine::Clickable>()) {
            const auto corners = engine::Rect::of(button->object())->worldCorners();
            for (const vec2 part : {vec2(0.5f), vec2(0.15f), vec2(0.15f, 0.85f), vec2(0.85f, 0.15f), vec2(0.85f)}) {
                // Corner 0 is the origin, corner 3 lies along x and corner 1 along y. The part
                // (0.15, 0.85) is thus 15% of the way to corner 3 and 85% of the way to corner 1.
                const vec3 place = corners[0] + (corners[3] - corners[0]) * part.x + (corners[1] - corners[0]) * part.y;
                const auto hits =
                    engine::the<engine::Canvases>().raycastAll(vec2(engine::mainCamera()->worldToScreen(place)));
                ASSERT_FALSE(hits.empty());
                // The first hit may be a label or picture inside the button, so the nearest
                // Clickable at or above it is compared.
                EXPECT_EQ(hits[0]->findAbove<engine::Clickable>(), button)
                    << button->object().name() << " lies below " << hits[0]->name();
            }
        }
    }
    template <class Stalls>
    void expectFreeOnEachScreen(const Stalls& stalls) {
        for (const int width : {engine::Screen::LeastWidth, engine::Screen::MostWidth}) {
            engine::screen().setResolution(width, engine::Screen::LeastHeight, false);
            run(0.2f);
            for (const auto& stall : stalls) {
                SCOPED_TRACE("stall " + std::to_string(stall->StallId()) + ", " + std::to_string(width) + " wide");
                Get<InputManager>().ForceClick(Ref<IClickable>(stall));
                // The panel needs time to open, or its buttons would be measured on their way.
                run(1);
                expectFree(*stall->UI());
                Get<InputManager>().UnClickAll();
                run(0.3f);
            }
        }
        // The next stage of the calling test is entered after this, and would otherwise be entered
        // on the widest screen.
        engine::screen().setResolution(engine::Screen::LeastWidth, engine::Screen::LeastHeight, false);
    }
};

TEST_F(PanelsBesideButtons, StandFreeOnEachPlanOfAStage) {
    for (const auto& [world, stage] : {std::pair(9, 1), {9, 2}, {9, 3}, {9, 4}, {9, 5}, {9, 6}, {9, 7}, {8, 4}}) {
        SCOPED_TRACE("stage " + std::to_string(world) + "-" + std::to_string(stage));
        goToStage(world, stage);
        const auto& stalls = gameplay().StageContainer()->Stalls();
        raiseStall(int(stalls.size()), 1);
        closeWindows();
        expectFreeOnEachScreen(stalls);
    }
}

TEST_F(PanelsBesideButtons, StandFreeOnTheEventMap) {
    restart();
    closeWindows();
    enterMap();
    buildStall(5, 1);
    for (const auto& row : event().Tables().managers.cards) event().AddEventOfferManager(row.id, 1);
    // A window left open would lie over the panels and take the first hit.
    closeWindows();
    expectFreeOnEachScreen(std::vector{&stall(1), &stall(2), &stall(3), &stall(4), &stall(5)});
}

}  // namespace
}  // namespace Runtime
