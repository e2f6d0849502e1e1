#pragma once
#include "app/ui/BaseModal.h"
#include "core/ids/WindowIds.h"
#include "engine/controls/Button.h"
#include "engine/graphics/Text.h"

namespace Runtime {

/// What ConfirmActionModal asks or explains. A button without an action isn't shown.
class ConfirmActionData : public IModalData {
public:
    using Action = std::function<void()>;

    ConfirmActionData(std::string title, std::string description, Action cancelAction = {}, Action confirmAction = {},
                      std::string confirmText = {}, std::string cancelText = {}, bool ignoreAutoClose = false)
        : title(std::move(title)),
          description(std::move(description)),
          cancelAction(std::move(cancelAction)),
          confirmAction(std::move(confirmAction)),
          confirmText(std::move(confirmText)),
          cancelText(std::move(cancelText)),
          ignoreAutoClose(ignoreAutoClose) {}

    std::string title, description;
    Action cancelAction;  ///< also runs when the window is closed in any other way, unless only its button means it
    Action confirmAction;
    std::string confirmText, cancelText;  ///< empty: the usual words
    bool ignoreAutoClose;                 ///< the caller closes it after a confirmation
    bool onlyButtonCancels = false;
};

/// The dialog for everything that is asked or explained. At most one of the two actions runs, once.
class ConfirmActionModal : public BaseModal<ConfirmActionData> {
public:
    using Data = ConfirmActionData;

    /// Opens it, in one of its three looks.
    static void Ask(engine::Ref<Data> data, const char* modalId = ModalIds::CONFIRM_ACTION);
    /// Only explains something. Without a title it is called "Information".
    static void Tell(std::string description, std::string title = {});

    static void describe(engine::Fields<ConfirmActionModal>& f);

protected:
    engine::Task<> BaseInitialize(engine::Ref<Data> data) override;

private:
    void Bind(const engine::Ref<engine::Button>& button, const Data::Action& action, bool closes);
    bool TakeClick();

    engine::Ref<engine::Text> title, description, cancelLabel, confirmLabel;
    engine::Ref<engine::Button> closeButton, cancelButton, confirmButton;
    bool _isClicked = false;
};

}  // namespace Runtime
