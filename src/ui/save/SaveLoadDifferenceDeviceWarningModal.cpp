#include "ui/save/SaveLoadDifferenceDeviceWarningModal.h"

#include "core/ids/LocalizeKeys.h"
#include "core/l10n/LocalizationManager.h"
#include "core/util/UIExtensions.h"
#include "engine/text/Format.h"

namespace Runtime {

using engine::Task;

COMPONENT(SaveLoadDifferenceDeviceWarningModal);

Task<> SaveLoadDifferenceDeviceWarningModal::BaseInitialize(engine::Ref<Data> data) {
    _data = data;
    _isRefused = true;
    _isAnswered = false;
    _modelObject->setActive(!data->deviceModel.empty());
    const std::string pattern = LocalizationManager::GetLocalize(LocalizeKeys::KEY_PREVIOUS_DEVICE_MODEL);
    _descriptionText->setText(engine::formatText(pattern, data->deviceModel));
    UIExtensions::SetClickListener(_confirmButton, [this] { Answer(true); });
    UIExtensions::SetClickListener(_refuseButton, [this] { Answer(false); });
    return {};
}

/// The first tap counts, also one while the window still opens; none counts once it leaves.
void SaveLoadDifferenceDeviceWarningModal::Answer(bool isConfirmed) {
    if (std::exchange(_isAnswered, true)) return;
    _isRefused = !isConfirmed;
    CloseOnceOpen();
}

Task<> SaveLoadDifferenceDeviceWarningModal::WillPopExit(engine::Args args) {
    _isAnswered = true;
    return BaseModal::WillPopExit(args);
}

Task<> SaveLoadDifferenceDeviceWarningModal::Cleanup() {
    co_await BaseModal::Cleanup();
    const engine::Ref<Data> data = std::exchange(_data, nullptr);
    const auto& action = _isRefused ? data->cancelAction : data->confirmAction;
    if (action) action();
}

}  // namespace Runtime
