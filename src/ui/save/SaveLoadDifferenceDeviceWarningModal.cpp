/*
 * Puts a yes-or-no question to the player: a button stores the answer and closes the window, and
 * the closing callback then runs one of the two actions.
 */
#include "ui/save/SaveLoadDifferenceDeviceWarningModal.h"

#include "core/ids/LocalizeKeys.h"
#include "core/l10n/LocalizationManager.h"
#include "core/util/UIExtensions.h"
#include "engine/text/Format.h"

namespace Runtime {

using engine::Task;

COMPONENT(SaveLoadDifferenceDeviceWarningModal);

Task<> SaveLoadDifferenceDeviceWarningModal::BaseInitialize(engine::Ref<Data> data) {
    // Set at each opening, so that a yes from an earlier one can't count.
    _isRefused = true;
    _questionText->setText(data->question);
    _modelObject->setActive(!data->deviceModel.empty());
    const std::string pattern = LocalizationManager::GetLocalize(LocalizeKeys::KEY_PREVIOUS_DEVICE_MODEL);
    _descriptionText->setText(engine::formatText(pattern, data->deviceModel));
    UIExtensions::SetClickListener(_confirmButton, [this] { Answer(true); });
    UIExtensions::SetClickListener(_refuseButton, [this] { Answer(false); });
    // Capturing data keeps the actions alive until then; an empty one is skipped.
    WhenClosed([this, data] {
        if (const auto& action = _isRefused ? data->cancelAction : data->confirmAction) action();
    });
    return {};
}

// The answer must be stored before closing, as the callback reads it.
void SaveLoadDifferenceDeviceWarningModal::Answer(bool isConfirmed) {
    _isRefused = !isConfirmed;
    CloseOnceOpen();
}

}  // namespace Runtime
