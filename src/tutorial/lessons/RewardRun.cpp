/*
 * Queues a talk of three lines between two speakers, followed by a pointer at the button that
 * starts the run.
 */
#include "tutorial/lessons/Lesson.h"

namespace Runtime::Lesson {
namespace {

/// Started by the window that leads into the run.
struct TutorialStep_IntroduceReceiveStageRewardsMode : TutorialStepController {
    void SetupTutorial() override {
        // Two windows are named, so the talk can stand over either of them.
        Add(Talk{.gate = {.over = {ModalIds::RECEIVE_STAGE_REWARDS_MODE_START, ModalIds::RECEIVE_STAGE_REWARDS_MODE}},
                 .lines = {First("conversation_receive_stage_reward_tut_1_1"),
                           Second("conversation_receive_stage_reward_tut_2_1"),
                           First("conversation_receive_stage_reward_tut_1_2")}});
        // Names only the second of the talk's windows, so the hand is not shown over the start
        // window.
        Add(Focus{.gate = {.in = ModalIds::RECEIVE_STAGE_REWARDS_MODE},
                  .control = TutorialKey::START_RECEIVE_STAGE_REWARD_MODE_BUTTON,
                  .hand = Hand::Down});
    }
};
QUICK_LESSON(INTRODUCE_RECEIVE_STAGE_REWARD_MODE, TutorialStep_IntroduceReceiveStageRewardsMode);

}  // namespace
}  // namespace Runtime::Lesson
