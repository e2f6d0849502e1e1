/*
 * Opens the confirm dialog and publishes toast messages as the game would, then checks which
 * callbacks ran and what is left on the screen. The dialog callbacks from question() append a word
 * to one shared string, so a single comparison shows both the order of the answers and how often
 * they came. Closing and counting take time, so results are read only after the clock has been run
 * on.
 */
#include "core/ids/WindowIds.h"
#include "core/messages/EffectMessages.h"
#include "engine/templates/Templates.h"
#include "engine/windows/ControlContainer.h"
#include "support/WindowTest.h"
#include "ui/common/ConfirmActionModal.h"
#include "ui/common/ToastControl.h"
#include "ui/common/ToastManager.h"

namespace Runtime {
namespace {

struct Dialogs : WindowTest {
    std::string answers;

    // Without withCancel the dialog gets an empty std::function, and the cases below then expect
    // no cancel button. The callbacks capture the fixture, so the data must not be used after the
    // test.
    engine::Ref<ConfirmActionData> question(bool withCancel = true, bool staysOpen = false) {
        std::function<void()> cancel;
        if (withCancel) cancel = [this] { answers += "no "; };
        return engine::make<ConfirmActionData>(
            "Title", "Text", cancel, [this] { answers += "yes "; }, "", "", staysOpen);
    }
    void settle() {
        runUntil([] { return !windows().IsTransitioning(); });
    }
};

TEST_F(Dialogs, AnswerOnceHoweverTheyClose) {
    const struct {
        const char* button;  // "" is the back key
        bool withCancel;
        const char* answer;
    } cases[] = {{"confirmButton", true, "yes "}, {"cancelButton", true, "no "},
                 {"closeButton", true, "no "},    {"", true, "no "},
                 {"closeButton", false, ""},      {"confirmButton", false, "yes "}};
    // One fixture serves all six cases, so answers is cleared first; otherwise the second case
    // would read "yes no ".
    for (const auto& c : cases) {
        answers.clear();
        open(ModalIds::CONFIRM_ACTION, question(c.withCancel));
        EXPECT_EQ(bool(find("cancelButton")), c.withCancel);
        if (*c.button)
            tap(c.button);
        else
            WorldMessenger::Publish(UIScope{}, BackKeyMessage{});
        // The closing transition has to end as well, because the next case opens the same window
        // again.
        runUntil([] { return !windows().IsOpenedAModal() && !windows().IsTransitioning(); });
        EXPECT_EQ(answers, c.answer) << c.button;
    }
}

TEST_F(Dialogs, StayOpenWhenTheirCallerClosesThem) {
    // With staysOpen the confirm tap leaves the window up, yet it uses up the answer: neither the
    // cancel tap nor the final close adds "no ".
    open(ModalIds::CONFIRM_ACTION, question(true, true));
    tap("confirmButton");
    tap("cancelButton");
    EXPECT_TRUE(windows().IsOpenedAModal());
    tap("closeButton");
    runUntil([] { return !windows().IsOpenedAModal(); });
    EXPECT_EQ(answers, "yes ");
}

TEST_F(Dialogs, GoOnceTheWindowThatTheyOpenedHasClosed) {
    const auto asked = engine::make<ConfirmActionData>(
        "Title", "Text", nullptr, [this] { ConfirmActionModal::Ask(question(), ModalIds::CONFIRM_ACTION_CUSTOM); });
    open(ModalIds::CONFIRM_ACTION, asked);
    // Both dialogs have a confirmButton, so the path names the window that is meant. The first one
    // stays below the second, which makes two modals, and goes without another tap.
    tap("ui-modal-confirm-action/confirmButton");
    settle();
    EXPECT_EQ(windows().NumberOfModals(), 2);
    tap("ui-modal-confirm-action-custom/confirmButton");
    runUntil([] { return !windows().IsOpenedAModal(); });
}

TEST_F(Dialogs, CanAskTheNextQuestionFromAnAnswer) {
    open(ModalIds::CONFIRM_ACTION, engine::make<ConfirmActionData>("Title", "Text", nullptr, [this] {
             // The running answer closes its own window before it asks again. It writes nothing to
             // answers itself, so the "yes " at the end can only come from the second question.
             ConfirmActionModal::Close(false);
             ConfirmActionModal::Ask(question());
         }));
    tap("confirmButton");
    run(1);
    tap("confirmButton");
    EXPECT_EQ(answers, "yes ");
}

TEST_F(Dialogs, ToastsLiveAsLongAsTheirAnimation) {
    Get<ToastManager>().Initialize();
    const auto shown = [] { return engine::scene().findAll<engine::ControlView>(); };
    for (const ToastType type : {ToastType::Err, ToastType::Warning, ToastType::Success})
        WorldMessenger::Publish(UIScope{}, ShowToastMessage{"Hello", type});
    WorldMessenger::Publish(UIScope{}, ShowPowerChangeMessage{100, -45});
    run(0.3f);
    EXPECT_EQ(shown().size(), 4u);
    EXPECT_TRUE(find("ui-control-toast-power-change/_downObject"));
    // The number counts towards 100: it is still on its way after 0.3 seconds and has arrived
    // after 0.8. The negative change of -45 selects _downObject.
    EXPECT_NE(find("_currentText")->get<engine::Text>()->text(), "100");
    run(0.5f);
    EXPECT_EQ(find("_currentText")->get<engine::Text>()->text(), "100");
    EXPECT_NE(find("_currentText")->localScale().x, 1) << "it jumps at the end of the count";
    run(2);
    EXPECT_EQ(shown().size(), 0u);
    const std::string advice = "Raise the stall <color=hint>Smoothies</color> to level 25 first.";
    WorldMessenger::Publish(UIScope{}, ShowToastMessage{advice, ToastType::Warning});
    run(3.5f);
    EXPECT_EQ(shown().size(), 1u) << "there is more to read";
    run(1);
    EXPECT_EQ(shown().size(), 0u);
    // The advice alone stays for more than 3.5 seconds. Here "Hello" follows after 0.8 seconds, so
    // the one toast left 0.8 seconds later means that the older one was replaced.
    for (const std::string& words : {advice, std::string("Hello")}) {
        WorldMessenger::Publish(UIScope{}, ShowToastMessage{words, ToastType::Warning});
        run(0.8f);
    }
    EXPECT_EQ(shown().size(), 1u) << "the newer one has its place";
    run(2);

    // A window that waited for the same moment comes first, so that the notice finds a place beside its words.
    WorldMessenger::Publish(UIScope{}, ShowPowerChangeMessage{100, 45});
    // The notice is published 0.05 seconds before the question. It is still held back at 0.2
    // seconds and visible at 0.9.
    run(0.05f);
    ConfirmActionModal::Ask(engine::make<ConfirmActionData>("Title", "Text", nullptr, [] {}));
    run(0.15f);
    EXPECT_FALSE(find("ui-control-toast-power-change"));
    run(0.7f);
    EXPECT_TRUE(find("ui-control-toast-power-change"));
}

}  // namespace
}  // namespace Runtime
