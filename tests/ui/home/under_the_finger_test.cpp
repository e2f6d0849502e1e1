/*
 * Holds a finger on the upgrade button of a stall's panel and watches what the gained levels set
 * off. Windows that a level brings must wait until the finger is lifted or the open window is
 * closed, and an offer that has run out by then must not come. The helpers turn the place of an
 * object into a point on the screen, since the simulated input goes by position. The last test
 * turns to the panel itself, which closes under the finger.
 */
#include "app/ui/UIManager.h"
#include "data/documents/PlayerWorldData.h"
#include "engine/camera/Camera.h"
#include "engine/input/Input.h"
#include "event_offer/EventMapTest.h"
#include "gameplay/event_offer/EventOfferStall.h"
#include "gameplay/event_offer/EventOfferStallUI.h"
#include "gameplay/stalls/Stall.h"
#include "gameplay/stalls/StallUI.h"

namespace Runtime {
namespace {

/// A player who holds "Upgrade", and whom a level brings something.
struct UnderTheFinger : EventMapTest {
    // Ids count from 1 and the list from 0, so stall 5 is at index 4.
    static Stall& stallAtHome(int id) { return *gameplay().CurrentStalls().at(size_t(id) - 1); }
    static engine::vec2 onScreen(const engine::Object& object) {
        return engine::vec2(engine::mainCamera()->worldToScreen(object.position()));
    }
    static engine::vec2 upgradeButton(const engine::Component& panel) {
        return onScreen(*panel.object().find("_panelContainer/body/_upgradeButton"));
    }
    static int openPanels() {
        return int(
            std::ranges::count_if(gameplay().CurrentStalls(), [](const auto& s) { return s->UI()->IsShowing(); }));
    }
};

TEST_F(UnderTheFinger, TheQuestionForARatingWaits) {
    goToStage(1, 5);
    for (int id = 1; id <= 4; ++id) raiseStall(id, 20);
    // Close below 60, so that the held button needs only a few more levels to make the question
    // due.
    raiseStall(5, 57);
    setOwned(MoneyType::Gold, engine::BigInt(1e24));
    stallAtHome(5).UI()->Show();
    run(1);
    const engine::vec2 finger = upgradeButton(*stallAtHome(5).UI());
    engine::input().press(finger);
    runUntil([] { return stallAtHome(5).PlayerData()->Level >= 60; });
    // Gives the window a second in which it could wrongly open under the finger.
    run(1);
    EXPECT_FALSE(Get<UIManager>().IsOpenedAModal());
    engine::input().release(finger);
    waitFor(ModalIds::RATING);
}

TEST_F(UnderTheFinger, APackOfTheEventsMapWaitsAndComesOnce) {
    standOnMap();
    player().PlayerTrackingOperation->CompleteTutorialId(
        TutorialConstants::GetTutorialIdForIntroduceEventOffPack(int(IAPProductId::EventOfferStarterPack)), false);
    buildStall(1, 20);
    run(1);
    setOwned(MoneyType::GoldEventOffer, engine::BigInt(1e18));
    stall(1).UI()->Show();
    run(1);
    const engine::vec2 finger = upgradeButton(*stall(1).UI());
    engine::input().press(finger);
    runUntil([] { return event().StallLevel(1) > 50; });  // past the pack's level and that of its reminder
    EXPECT_FALSE(Get<UIManager>().IsOpenedAModal());
    engine::input().release(finger);
    waitFor(ModalIds::EVENT_OFFER_SINGLE_PACK);
    pressBack();
    // Time for a second window: neither the pack again nor its reminder may follow the one just
    // closed.
    run(2);
    EXPECT_FALSE(Get<UIManager>().IsOpenedAModal());
}

TEST_F(UnderTheFinger, APackThatRunsOutMeanwhileStaysAway) {
    standOnMap();
    buildStall(1, 49);
    setOwned(MoneyType::GoldEventOffer, engine::BigInt(1e18));
    open(ModalIds::SETTINGS);
    // The level is gained while the settings are open, so the pack has to wait. The 25 hours pass
    // before they are closed, and its time is over when its turn comes.
    stall(1).UI()->OnUpgrade();
    skipHours(25);
    pressBack();
    run(2);
    EXPECT_FALSE(Get<UIManager>().IsOpenedAModal()) << "it would say that it is sold out";
}

TEST_F(UnderTheFinger, ALevelThatClosesThePanelOpensNoOther) {
    goToStage(1, 4);
    for (int id = 1; id <= 4; ++id) raiseStall(id, 10);
    raiseStall(5, 23);
    setOwned(MoneyType::Gold, engine::BigInt(1e18));
    finish(engine::finger::drag(engine::vec2(540, 700), engine::vec2(540, 900)));
    run(1);
    finish(engine::finger::tap(onScreen(stallAtHome(5).object())));
    run(1);
    // Read only after the drag, which moves the view and with it the button.
    const engine::vec2 finger = upgradeButton(*stallAtHome(5).UI()) + engine::vec2(22, -44);
    engine::input().press(finger);
    runUntil([] { return stallAtHome(5).PlayerData()->Level >= 25; });
    run(0.1f);
    EXPECT_EQ(openPanels(), 0);
    engine::input().release(finger);
    run(0.2f);
    // The panel is gone, so this tap falls on whatever lies behind it. It must not open the panel
    // of another stall.
    finish(engine::finger::tap(finger));  // it goes on tapping
    run(0.8f);
    EXPECT_EQ(openPanels(), 0);
}

}  // namespace
}  // namespace Runtime
