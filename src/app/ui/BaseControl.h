#pragma once
#include "app/ui/WindowLife.h"
#include "core/util/MemoryExtensions.h"
#include "engine/windows/View.h"

namespace Runtime {

/// Any cell or other small view that comes and goes. Most derive from DataControl; whoever overrides Initialize itself
/// calls this one first.
class BaseControl : public ViewWithLife<engine::ControlView> {
public:
    engine::Task<> Initialize(engine::Args args) override;
    engine::Task<> Cleanup(engine::Args args) override;
    engine::Task<> CloseWithWindow() override;

    FIELDS_AND_BASE(BaseControl, engine::ControlView)
};

/// Base of a control that shows a record of the type T.
template <class T>
class DataControl : public BaseControl {
public:
    engine::Task<> Initialize(engine::Args args) final {
        BeginLife();
        engine::Ref<T> data;
        MemoryExtensions::BeginGet(args).Get(data);
        return AsFilling(BaseInitialize(data));
    }

    FIELDS_AND_BASE(DataControl, BaseControl)

protected:
    /// Fills it. Stops after any wait once the control was cleaned up or filled anew.
    virtual engine::Task<> BaseInitialize(engine::Ref<T> data) = 0;
};

/// Base of what covers the whole screen for a while: loading, a change of stage. Call this Initialize first in yours.
class BaseActivity : public ViewWithLife<engine::ActivityView> {
public:
    engine::Task<> Initialize(engine::Args args) override;
    engine::Task<> Cleanup() override { return EndLife(); }

    FIELDS_AND_BASE(BaseActivity, engine::ActivityView)
};

/// The shade behind a modal: a tap on it closes the top modal.
class BaseModalBackDrop : public engine::ModalBackdrop {
public:
    void CallClickBackdropEvent() override;
    FIELDS_AND_BASE(BaseModalBackDrop, engine::ModalBackdrop)
};

}  // namespace Runtime
