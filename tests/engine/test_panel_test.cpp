/*
 * Plays through the test panel's answers: it opens the panel, lets time pass, taps a button or
 * presses back, and reads the yes or no from the task.
 */
#include "engine/services/TestPanel.h"
#include "support/EngineTest.h"

using namespace engine;

namespace {

struct TestPanelTest : EngineTest {};

TEST_F(TestPanelTest, AcceptsOnlyAfterItsCountdown) {
    Task<bool> answer = askOnTestPanel("This is a test ad.", "Close", 2);
    step();
    tap("acceptButton");
    // About one of the two seconds has passed, so the tap above must have had no effect.
    run(1);
    EXPECT_FALSE(answer.isDone());
    savePicture("test-panel");
    run(1.5f);
    tap("acceptButton");
    step();
    EXPECT_TRUE(answer.result());

    for (const float seconds : {1.f, 3.f}) {
        answer = askOnTestPanel("This is a test ad.", "Close", 2);
        run(seconds);
        // The back key counts as a no after 1 second and as a yes after 3.
        finish(finger::pressBack());
        step();
        EXPECT_EQ(answer.result(), seconds > 2) << "the back key after " << seconds << " seconds";
    }
    answer = askOnTestPanel("A test purchase.", "Buy", 0);
    step();
    tap("closeButton");
    step();
    EXPECT_FALSE(answer.result());
}

}  // namespace
