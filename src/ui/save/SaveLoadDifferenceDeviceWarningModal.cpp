#include "ui/save/SaveLoadDifferenceDeviceWarningModal.h"

#include "core/ids/LocalizeKeys.h"
#include "core/l10n/LocalizationManager.h"
#include "core/util/UIExtensions.h"
#include "engine/text/Format.h"

namespace Runtime {

using engine::Task;

COMPONENT(SaveLoadDifferenceDeviceWarningModal);

Task<> SaveLoadDifferenceDeviceWarningModal::BaseInitialize(engine::Ref<Data> data) {
    _isRefused = true;
    const auto words = LocalizationManager::GetLocalize;
    _questionText->setText(data->replaced ? engine::formatText(words(LocalizeKeys::KEY_SAVE_WARNING), *data->replaced)
                                          : words("different_device_warning"));
    _modelObject->setActive(!data->deviceModel.empty());
    _descriptionText->setText(engine::formatText(words(LocalizeKeys::KEY_PREVIOUS_DEVICE_MODEL), data->deviceModel));
    UIExtensions::SetClickListener(_confirmButton, [this] { Answer(true); });
    UIExtensions::SetClickListener(_refuseButton, [this] { Answer(false); });
    WhenClosed([this, data] {
        if (const auto& action = _isRefused ? data->cancelAction : data->confirmAction) action();
    });
    return {};
}

void SaveLoadDifferenceDeviceWarningModal::Answer(bool isConfirmed) {
    _isRefused = !isConfirmed;
    CloseOnceOpen();
}

}  // namespace Runtime
