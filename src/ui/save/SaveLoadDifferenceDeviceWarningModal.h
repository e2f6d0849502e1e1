#pragma once
#include "app/ui/BaseModal.h"
#include "engine/controls/Button.h"
#include "engine/graphics/Text.h"

namespace Runtime {

struct DifferenceDeviceData : IModalData {
    std::string deviceModel, question;
    std::function<void()> confirmAction, cancelAction;
};

/// Asks whether this device takes a player over from the one that saved it last. Any way of closing it but the button
/// means no.
class SaveLoadDifferenceDeviceWarningModal : public BaseModal<DifferenceDeviceData> {
public:
    using Data = DifferenceDeviceData;

    FIELDS_AND_BASE(SaveLoadDifferenceDeviceWarningModal, BaseModal<>, _questionText, _descriptionText, _modelObject,
                    _confirmButton, _refuseButton)

protected:
    engine::Task<> BaseInitialize(engine::Ref<Data> data) override;

private:
    void Answer(bool isConfirmed);

    engine::Ref<engine::Text> _questionText, _descriptionText;
    engine::Ref<engine::Object> _modelObject;
    engine::Ref<engine::Button> _confirmButton, _refuseButton;
    bool _isRefused = true;
};

}  // namespace Runtime
