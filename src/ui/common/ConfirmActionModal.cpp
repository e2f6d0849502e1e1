/*
 * Fills a dialog from its data and lets one answer through per opening. Ask only publishes a
 * message; BaseInitialize later sets the texts and ties the buttons to their actions. Both buttons
 * and the closing handler compete for _isClicked, and the first to take it decides which action
 * runs.
 */
#include "ui/common/ConfirmActionModal.h"

#include "app/ui/UIManager.h"
#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/LocalizeKeys.h"
#include "core/l10n/LocalizationManager.h"
#include "core/util/UIExtensions.h"
#include "engine/base/Log.h"
#include "engine/task/Scheduler.h"

namespace Runtime {

using engine::Ref;
using engine::Task;

COMPONENT(ConfirmActionModal);

void ConfirmActionModal::describe(engine::Fields<ConfirmActionModal>& f) {
    using Self = ConfirmActionModal;
    f.base<BaseModal<>>();
    f.field<&Self::title>("title");
    f.field<&Self::description>("description");
    // Labels may be missing from a layout, which is why BaseInitialize checks them for null.
    f.optional<&Self::cancelLabel>("cancelLabel");
    f.optional<&Self::confirmLabel>("confirmLabel");
    f.field<&Self::closeButton>("closeButton");
    f.field<&Self::cancelButton>("cancelButton");
    f.field<&Self::confirmButton>("confirmButton");
}

void ConfirmActionModal::Ask(Ref<Data> data, const char* modalId) {
    WorldMessenger::Publish(UIScope{}, ShowModalMessage{modalId, data, true, true});
}

void ConfirmActionModal::Tell(std::string description, std::string title) {
    if (title.empty()) title = LocalizationManager::GetLocalize(LocalizeKeys::KEY_INFORMATION);
    Ask(engine::make<Data>(std::move(title), std::move(description)));
}

Task<> ConfirmActionModal::BaseInitialize(Ref<Data> data) {
    // The same dialog can be opened again, and would ignore every button if the last answer still
    // counted.
    _isClicked = false;
    title->setText(data->title);
    description->setText(data->description);
    const auto label = [](const Ref<engine::Text>& text, const std::string& words, const char* usual) {
        if (text) text->setText(words.empty() ? LocalizationManager::GetLocalize(usual) : words);
    };
    label(cancelLabel, data->cancelText, "cancel");
    label(confirmLabel, data->confirmText, "confirm");
    // Only closes: the cancel action follows from the closing handler below, if it applies.
    UIExtensions::SetClickListener(closeButton, [] { Close(); });
    Bind(cancelButton, data->cancelAction, true);
    Bind(confirmButton, data->confirmAction, !data->ignoreAutoClose);
    // After a button was used, TakeClick is false here, so closing the dialog doesn't run the
    // cancel action on top of the confirmation.
    WhenClosed([this, data] {
        if (TakeClick() && data->cancelAction && !data->onlyButtonCancels) data->cancelAction();
    });
    return {};
}

void ConfirmActionModal::Bind(const Ref<engine::Button>& button, const Data::Action& action, bool closes) {
    button->object().setActive(bool(action));
    UIExtensions::SetClickListener(button, [this, action, closes] {
        if (!TakeClick()) return;
        // Taken before the action, because Life() could belong to a new opening afterwards, and
        // the new question would be closed instead of the old one.
        const engine::Token opening = Life();  // the action may close this dialog and ask anew with it
        action();
        // The action may just have opened another window. Then this one goes, unseen, when it is on top again.
        const UIManager& windows = Get<UIManager>();
        if (closes && !opening.isCancelled())
            CloseOnceOpen(!windows.IsTransitioning() && windows.CurrentModal() == this);
    });
}

// The exchange returns the old value: the first call finds false and gets true as its answer, and
// later calls get false until the next opening.
bool ConfirmActionModal::TakeClick() { return !std::exchange(_isClicked, true); }

}  // namespace Runtime
