/*
 * Edits the player's name in a text field and stores it if it passes the checks. The submit button
 * and the field's own submit event lead to the same method, which either shows why the name was
 * refused and leaves the window open, or sets the name, saves and closes.
 */
#include "app/ui/Window.h"
#include "characters/ui/CharacterWindowData.h"
#include "data/operations/PlayerAuthOperation.h"
#include "engine/controls/InputField.h"

namespace Runtime {
namespace {

/// Takes the name under which others see the player.
struct EditUserNameModal : BaseModal<EditUserNameModalData> {
    static constexpr int MAX_LENGTH = 16;

    Ref<engine::InputField> _nameInputField;
    Ref<Button> _submitButton, _closeButton;

    Task<> BaseInitialize(Ref<EditUserNameModalData> data) override {
        // Runs on closing, whether or not a name was submitted, so the opener's callback has to
        // allow for an unchanged name.
        if (data && data->updateUIAction) WhenClosed(data->updateUIAction);
        UIExtensions::SetClickListener(_closeButton, [this] { CloseOnceOpen(); });
        UIExtensions::SetClickListener(_submitButton, [this] { OnSubmit(); });
        // Cleared first, so that opening the window again doesn't leave two handlers and submit
        // twice.
        _nameInputField->submitted.removeAll();
        _nameInputField->submitted.add([this] { OnSubmit(); });
        _nameInputField->setText(Get<SaveLoadManager>().PlayerAuthOperation->PlayerName());
        co_return;
    }

    void DidPushEnter(Args args) override {
        BaseModal::DidPushEnter(args);
        _nameInputField->focus();
    }

    void OnSubmit() {
        const std::string name = _nameInputField->text();
        if (const char* refusal = RefusalOf(name)) return ShowToast(Words(refusal));
        // The name goes into the player's data before the save that is to include it.
        Get<SaveLoadManager>().PlayerAuthOperation->SetPlayerName(name);
        Get<SaveLoadManager>().Save(false, false);
        CloseOnceOpen();
    }

    /// The key of the words that say what is wrong with it; none for a good name.
    static const char* RefusalOf(const std::string& name) {
        int units = 0;  // of UTF-16: one for a letter, two for one that takes four bytes
        // Bytes of the form 10xxxxxx continue a letter and add nothing. A two-byte letter thus
        // counts 1 and a four-byte one 2, so eight of the latter fill the 16.
        for (const unsigned char byte : name) units += ((byte & 0xC0) != 0x80) + (byte >= 0xF0);
        if (units > MAX_LENGTH) return LocalizeKeys::USERNAME_RESTRICT_CHAR;
        // Must come before the check of letters, because all_of is true for an empty name.
        if (name.empty()) return LocalizeKeys::USERNAME_SHOULD_NOT_BE_EMPTY;
        // Plain ASCII ranges, so every byte of an accented or non-Latin letter is refused, as are
        // spaces.
        const auto isPlain = [](char c) {
            return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9');
        };
        return std::ranges::all_of(name, isPlain) ? nullptr
                                                  : LocalizeKeys::USERNAME_SHOULD_NOT_CONTAINS_SPECIAL_CHARACTER;
    }

    FIELDS_AND_BASE(EditUserNameModal, BaseModal, _nameInputField, _submitButton, _closeButton)
};
COMPONENT(EditUserNameModal);

}  // namespace
}  // namespace Runtime
