/*
 * Takes a new player through the first stall by touch: the lesson is followed to its end, the
 * stall bought from its panel, its box opened and five gold awaited, with three pictures saved on
 * the way.
 */
#include "data/operations/PlayerResourceOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/input/Input.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stalls/NewBox.h"
#include "gameplay/stalls/Stall.h"
#include "gameplay/stalls/StallUI.h"
#include "support/GameTest.h"
#include "support/Pupil.h"

namespace Runtime {

struct FirstMinutesTest : GameTest {
    FirstMinutesTest() : GameTest(Lessons::Taught) {}

    static engine::Ref<Stall> stall(size_t index) { return Get<GameplayManager>().CurrentStalls().at(index); }
};

// As a newcomer does it: with a finger.
TEST_F(FirstMinutesTest, TheFirstStallIsBoughtAndSells) {
    start();
    // The emptiness test comes first because stall() uses at(), which throws on an empty list.
    runUntil([] { return !Get<GameplayManager>().CurrentStalls().empty() && stall(0)->object().active(); }, 30);
    runUntil([] { return Pupil::IsTalkShown(); });
    Pupil pupil;
    runUntil([&] { return !pupil.Follow(); });
    run(10);
    tapAt(stall(0)->object().position());
    run(0.5f);
    savePicture("first-panel");
    EXPECT_TRUE(stall(0)->UI()->IsShowing());
    tap("_upgradeButton");
    engine::Ref<NewBox> box;
    // The predicate keeps the box it finds, so the tap below has it at hand.
    runUntil([&] { return bool(box = engine::scene().find<NewBox>()); });
    run(2);
    savePicture("first-box");
    tapAt(box->object().position());
    const auto gold = [] { return Get<SaveLoadManager>().PlayerResourceOperation->GetResource(MoneyType::Gold); };
    runUntil([&] { return gold() >= 5; }, 30);
    savePicture("first-guest");
}

}  // namespace Runtime
