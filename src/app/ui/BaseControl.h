#pragma once
#include "core/util/MemoryExtensions.h"
#include "engine/windows/View.h"

namespace Runtime {

/// Base of cells and other small views that come and go. Override Initialize, call this one in it, and read your data
/// with MemoryExtensions::BeginGet(args).Get(data).
class BaseControl : public engine::ControlView {
public:
    engine::Task<> Initialize(engine::Args args) override;
    engine::Task<> Cleanup(engine::Args args) override;

    FIELDS_AND_BASE(BaseControl, engine::ControlView)

protected:
    engine::CancelSource lifeCycleCts;  ///< a new one at each start, cancelled at the clean-up
};

/// Base of what covers the whole screen for a while: loading, a change of stage.
class BaseActivity : public engine::ActivityView {
public:
    FIELDS_AND_BASE(BaseActivity, engine::ActivityView)
};

/// The shade behind a modal: a tap on it closes the top modal.
class BaseModalBackDrop : public engine::ModalBackdrop {
public:
    void CallClickBackdropEvent() override;
    FIELDS_AND_BASE(BaseModalBackDrop, engine::ModalBackdrop)
};

}  // namespace Runtime
