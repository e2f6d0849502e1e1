/*
 * Shows a question on a panel made from a template and turns the answer into a bool. The buttons
 * set flags on the component, which the waiting coroutine polls along with the Escape key before
 * it removes the panel.
 */
#include "engine/services/TestPanel.h"

#include "engine/controls/Button.h"
#include "engine/frame/FrameLoop.h"
#include "engine/graphics/Text.h"
#include "engine/input/Input.h"
#include "engine/templates/Templates.h"

namespace engine {
namespace {

class TestPanel : public Component {
public:
    Ref<Text> message;
    Ref<Button> acceptButton, closeButton;
    std::string accept;
    float left = 0;  ///< seconds until the button accepts
    bool isAnswered = false, isAccepted = false;

    void onStart() override {
        acceptButton->onClick.add([this] { answer(true); });
        closeButton->onClick.add([this] { answer(false); });
    }
    void onUpdate() override {
        left -= frameTime().unscaledDelta;
        acceptButton->interactable = left <= 0;
        // Rounds up to whole seconds: 4.2 left shows 5, and 0.3 shows 1.
        acceptButton->object().findBelow<Text>()->setText(left > 0 ? std::to_string(int(left) + 1) : accept);
    }
    FIELDS(TestPanel, message, acceptButton, closeButton)

private:
    void answer(bool yes) {
        isAnswered = true;
        isAccepted = yes;
    }
};
COMPONENT(TestPanel);

}  // namespace

Task<bool> askOnTestPanel(std::string text, std::string accept, float seconds) {
    const Ref<Object> object = the<Templates>().get("test-panel")->create();
    const Ref<TestPanel> panel = object->get<TestPanel>();
    panel->message->setText(text);
    panel->accept = accept;
    panel->left = seconds;
    scene().add(*object);
    const KeyFocus keys;
    const auto isAnswered = [&] { return panel->isAnswered || keys.wentDown(Key::Escape); };
    co_await waitUntil(isAnswered, panel->destroyToken());
    scene().destroy(*object);
    // Without the first test, a question with 0 seconds would count as accepted when closed, for
    // its time is up from the start. With 5 seconds, closing after 3 gives false and after 6 gives
    // true.
    const bool isSeen = seconds > 0 && panel->left <= 0;  // an ad has paid by then, however it is closed
    co_return panel->isAccepted || isSeen;
}

bool isTestPanelOpen() { return bool(scene().find<TestPanel>()); }

}  // namespace engine
