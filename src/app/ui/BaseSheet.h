#pragma once
#include "app/ui/WindowData.h"
#include "app/ui/WindowLife.h"
#include "core/util/MemoryExtensions.h"
#include "engine/scene/Object.h"
#include "engine/windows/View.h"

namespace Runtime {

/// Base of one page of a tabbed window, which is handed a record of the type T when it is loaded.
template <class T>
class BaseSheet : public ViewWithLife<engine::SheetView> {
public:
    engine::Task<> Initialize(engine::Args args) override {
        BeginLife();
        object().setLocalRotation(engine::NoRotation);
        engine::Ref<T> data;
        MemoryExtensions::BeginGet(args, this).Get(data);
        co_await BaseInitialize(data);
    }
    engine::Task<> Cleanup(engine::Args) override { return EndLife(); }

    FIELDS_AND_BASE(BaseSheet, engine::SheetView)

protected:
    virtual engine::Task<> BaseInitialize(engine::Ref<T>) { return {}; }
};

}  // namespace Runtime
