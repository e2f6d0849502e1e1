/*
 * Shows the account panel built from its template and waits for the player's choice. The answer is
 * the chosen account, or an empty text when the panel is closed by its button or by Escape.
 */
#include "engine/controls/Button.h"
#include "engine/graphics/Text.h"
#include "engine/input/Input.h"
#include "engine/services/PanelSignIn.h"
#include "engine/task/Scheduler.h"
#include "engine/templates/Templates.h"

namespace engine {
namespace {

class AccountPanel : public Component {
public:
    std::vector<Ref<Button>> accounts;
    Ref<Button> closeButton;

    FIELDS(AccountPanel, accounts, closeButton)
};
COMPONENT(AccountPanel);

}  // namespace

Task<std::string> askOnAccountPanel(std::vector<std::string> accounts) {
    const Ref<Object> object = the<Templates>().get("account-panel")->create();
    const Ref<AccountPanel> panel = object->get<AccountPanel>();
    scene().add(*object);
    // Shared with the click handlers, which may outlive this routine. The optional tells "not
    // answered yet" from the empty answer of the close button.
    const auto answer = std::make_shared<std::optional<std::string>>();
    panel->closeButton->onClick.add([answer] { *answer = ""; });
    for (size_t i = 0; i < panel->accounts.size(); ++i) {
        const Ref<Button>& button = panel->accounts[i];
        // The template fixes the number of buttons: with two accounts and three buttons, the third
        // is hidden.
        button->object().setActive(i < accounts.size());
        if (i >= accounts.size()) continue;
        button->object().findBelow<Text>()->setText(accounts[i]);
        button->onClick.add([answer, account = accounts[i]] { *answer = account; });
    }
    const KeyFocus keys;
    const auto isAnswered = [&] { return answer->has_value() || keys.wentDown(Key::Escape); };
    co_await waitUntil(isAnswered, panel->destroyToken());
    scene().destroy(*object);
    co_return answer->value_or("");
}

}  // namespace engine
