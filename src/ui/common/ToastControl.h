/*
 * Each notice comes as a pair: a shared data object handed over at showing, and a control that
 * takes what it needs from it in Initialize. The place and the clean action pass through both.
 * DidEnter puts the control at the place, and ReturnPool calls the action with the control's own
 * instanceId, so the owner knows which one to hide.
 */
#pragma once
#include "app/ui/BaseControl.h"
#include "core/types/Features.h"
#include "engine/graphics/Text.h"

namespace Runtime {

using ToastCleanAction = std::function<void(int32_t controlId)>;

struct ToastControlData : engine::Shared {
    ToastControlData(std::string message, engine::Ref<engine::Object> place, ToastType type,
                     ToastCleanAction cleanAction)
        : message(std::move(message)), place(std::move(place)), type(type), cleanAction(std::move(cleanAction)) {}

    // May hold colour tags, which do not count towards its length.
    std::string message;
    engine::Ref<engine::Object> place;  ///< moves with its camera
    ToastType type;
    ToastCleanAction cleanAction;
};

/// A few words with a mark for success, warning or failure. Its animation ends with ReturnPool.
class ToastControl : public BaseControl {
public:
    engine::Task<> Initialize(engine::Args args) override;
    void DidEnter(engine::Args) override;
    // Calling an empty std::function throws, so Initialize must have run with a clean action in
    // the data.
    void ReturnPool() { _cleanAction(instanceId()); }

    // _place and _cleanAction are not listed, since they come from the data of each showing.
    FIELDS_AND_BASE(ToastControl, BaseControl, _failedObject, _warningObject, _successObject, _contentText)
    CALLS(ToastControl, ReturnPool)

private:
    // At most one of these is active, chosen by the ToastType.
    engine::Ref<engine::Object> _failedObject, _warningObject, _successObject;
    engine::Ref<engine::Text> _contentText;
    engine::Ref<engine::Object> _place;
    ToastCleanAction _cleanAction;
};

// ToastManager opens the notice for a profit change with this data too.
struct ToastChangePowerData : engine::Shared {
    ToastChangePowerData(int32_t currentPower, int32_t deltaPower, engine::Ref<engine::Object> place,
                         ToastCleanAction cleanAction)
        : currentPower(currentPower),
          deltaPower(deltaPower),
          place(std::move(place)),
          cleanAction(std::move(cleanAction)) {}

    // currentPower is the value after the change: 150 with a delta of 50 counts up from 100.
    int32_t currentPower, deltaPower;
    engine::Ref<engine::Object> place;
    ToastCleanAction cleanAction;
};

/// A number that counts up or down to its new value.
class ToastChangePowerControl : public BaseControl {
public:
    engine::Task<> Initialize(engine::Args args) override;
    void DidEnter(engine::Args) override;
    void ReturnPool() { _cleanAction(instanceId()); }

    FIELDS_AND_BASE(ToastChangePowerControl, BaseControl, _upObject, _downObject, _upColor, _downColor, _deltaText,
                    _currentText, _textFormat, _textBonusFormat)
    CALLS(ToastChangePowerControl, ReturnPool)

private:
    // Runs on its own beside the control and waits on the lifeCycleCts token.
    engine::Task<> Count(int32_t target, int32_t delta);
    // Takes 64 bits because the starting value, target minus delta, may not fit in 32.
    void ShowNumber(int64_t value);

    engine::Ref<engine::Object> _upObject, _downObject;
    engine::Colour _upColor{0.36f, 0.79f, 0.26f, 1};
    engine::Colour _downColor{0.94f, 0.31f, 0.25f, 1};
    engine::Ref<engine::Text> _deltaText, _currentText;
    std::string _textFormat = "{0}";
    std::string _textBonusFormat = "{0}";
    engine::Ref<engine::Object> _place;
    ToastCleanAction _cleanAction;
};

}  // namespace Runtime
