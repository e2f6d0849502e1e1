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
    _modelObject->setActive(!data->deviceModel.empty());
    const std::string pattern = LocalizationManager::GetLocalize(LocalizeKeys::KEY_PREVIOUS_DEVICE_MODEL);
    _descriptionText->setText(engine::formatText(pattern, data->deviceModel));
    UIExtensions::SetClickListener(_confirmButton, [this] {
        _isRefused = false;
        Close();
    });
    UIExtensions::SetClickListener(_refuseButton, [] { Close(); });
    return {};
}

Task<> SaveLoadDifferenceDeviceWarningModal::Cleanup() {
    co_await BaseModal::Cleanup();
    const engine::Ref<Data> data = std::exchange(_data, nullptr);
    const auto& action = _isRefused ? data->cancelAction : data->confirmAction;
    if (action) action();
}

}  // namespace Runtime
