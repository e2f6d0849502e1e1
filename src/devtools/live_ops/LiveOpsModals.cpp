/*
 * Builds the developer windows for live operations and the debug page whose commands open them. A
 * command hides the cheat panel and then opens a modal by its id; the modal checks for a developer
 * build before it touches any of its controls. One window switches between two sheets by tabs. The
 * other reads a collection and an id from its input fields, fetches that document, shows it as
 * JSON and puts it on the clipboard.
 */
#include "app/ui/SheetContainerModal.h"
#include "core/util/UIExtensions.h"
#include "data/cloud/FirestoreSaveLoadService.h"
#include "devtools/cheats/DebugGroups.h"
#include "engine/controls/InputField.h"
#include "engine/debug/DeveloperScene.h"
#include "engine/services/Links.h"
#include "ui/common/CharacterTabToggle.h"

namespace Runtime {
namespace {

/// Nothing of a player's build asks for these windows; should a link ever do so, they stay shut.
void RequireDeveloperBuild() {
    if (!engine::isDeveloperBuild()) throw std::runtime_error("this window is only for developers");
}

struct LiveOpsModal : SheetContainerModal<EmptyModalData> {
    // Pages start at 1 because place 0 in _toggles belongs to the hidden toggle.
    static constexpr int LIVE_OPS_GIFT_CODE_SHEET_INDEX = 1, LIVE_OPS_OTHER_SHEET_INDEX = 2;

    Ref<Button> _closeButton;
    std::vector<Ref<CharacterTabToggle>> _toggles;  ///< the first is hidden and has no page

    bool LoadAllSheetsFromBegin() const override { return true; }
    Pages SheetDictionary() const override {
        return {{LIVE_OPS_GIFT_CODE_SHEET_INDEX, {SheetIds::LIVE_OPS_GIFT_CODE}},
                {LIVE_OPS_OTHER_SHEET_INDEX, {SheetIds::LIVE_OPS_OTHER}}};
    }

    Task<> BaseInitialize(Ref<EmptyModalData> data) override {
        // Comes before the base call, so that in any other build the exception is thrown before
        // the base starts its work and before a listener is attached.
        RequireDeveloperBuild();
        co_await SheetContainerModal::BaseInitialize(data);
        UIExtensions::SetClickListener(_closeButton, [this] { CloseOnceOpen(); });
        // The index a toggle hands over goes unchanged to LoadSheetByIndex, so it has to be one of
        // the keys of SheetDictionary.
        const auto show = [this](int index) { return LoadSheetByIndex(index, true); };
        co_await CharacterTabToggle::InitAll(_toggles, LIVE_OPS_GIFT_CODE_SHEET_INDEX, show, Life());
    }

    FIELDS_AND_BASE(LiveOpsModal, SheetContainerModal, _closeButton, _toggles)
};
COMPONENT(LiveOpsModal);

struct LiveOpsOtherSheet : BaseSheet<EmptySheetData> {
    FIELDS_AND_BASE(LiveOpsOtherSheet, BaseSheet)
};
COMPONENT(LiveOpsOtherSheet);

/// Shows any hosted document, and copies it.
struct LiveOpsRevertPlayerDataModal : BaseModal<EmptyModalData> {
    Ref<engine::InputField> _playerIdInputField, _playerDataCollectionInputField;
    Ref<Button> _getPlayerWorldDataButton, _revertButton, _closeButton;  ///< reverting does nothing
    Ref<Text> _infoText;

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        RequireDeveloperBuild();
        _playerDataCollectionInputField->setText("player_world");
        _playerIdInputField->setText("");
        _infoText->setText("");
        UIExtensions::SetClickListener(_getPlayerWorldDataButton, [this] { run(Fetch()); });
        UIExtensions::SetClickListener(_closeButton, [this] { CloseOnceOpen(); });
        co_return;
    }

    /// The same JSON, in which no tag of our texts can begin.
    static std::string WithoutTags(const std::string& json) {
        std::string plain;
        for (const char letter : json) plain += letter == '<' ? "\\u003c" : std::string(1, letter);
        return plain;
    }

    Task<> Fetch() {
        co_await Newest();
        // Both fields are copied before the request is awaited, so typing in the meantime can't
        // change what is asked for. The collection is checked first: with both empty, only its
        // message appears.
        const std::string collection = _playerDataCollectionInputField->text(), playerId = _playerIdInputField->text();
        if (collection.empty()) co_return _infoText->setText("Please enter a valid collection name.");
        if (playerId.empty()) co_return _infoText->setText("Please enter a valid player ID.");
        const auto document = co_await Get<FirestoreSaveLoadService>().GetDocumentSnapshot(collection, playerId);
        // A missing document only brings up the toast; the text shown before and the clipboard
        // stay as they were.
        if (!document || !document->exists) co_return ShowToast("Player Not Found!");
        const std::string json = document->fields.toJson();
        // Only the shown text is escaped. The clipboard gets the JSON as it came.
        _infoText->setText(WithoutTags(json));
        engine::Clipboard::setText(json);
        ShowToast("Copied Info", ToastType::Success);
    }

    FIELDS_AND_BASE(LiveOpsRevertPlayerDataModal, BaseModal, _playerIdInputField, _playerDataCollectionInputField,
                    _getPlayerWorldDataButton, _revertButton, _closeButton, _infoText)
};
COMPONENT(LiveOpsRevertPlayerDataModal);

}  // namespace

void DebugLiveOps::describePage(DebugPage& page) {
    const auto opener = [](const char* id) {
        // The command keeps the pointer and not a copy of the characters, so an id has to live as
        // long as the page does.
        return [id] {
            Cheats::HidePanel();
            OpenModal(id);
        };
    };
    page.title = "LiveOps";
    page.command("OpenPopup", opener(ModalIds::LIVE_OPS));
    page.command("OpenPopupRevertData", opener(ModalIds::LIVE_OPS_REVERT_DATA));
}

}  // namespace Runtime
