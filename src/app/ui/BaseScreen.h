#pragma once
#include "app/ui/WindowData.h"
#include "app/ui/WindowLife.h"
#include "core/util/MemoryExtensions.h"
#include "engine/windows/View.h"

namespace Runtime {

/// Asks for the top screen to be closed.
void CloseScreen(bool animation);
engine::Task<> CloseScreenAsync(bool animation);
/// Fits a screen that has a safe area to the device's.
void FitSafeArea(engine::View& screen);

/// Base of a full-screen view that is opened with a record of the type T.
template <class T>
class BaseScreen : public ViewWithLife<engine::ScreenView> {
public:
    static void Close(bool animation = true) { CloseScreen(animation); }
    static engine::Task<> CloseAsync(bool animation = true) { return CloseScreenAsync(animation); }

    engine::Task<> Initialize(engine::Args args) override {
        BeginLife();
        engine::Ref<T> data;
        MemoryExtensions::BeginGet(args, this).Get(data);
        co_await BaseInitialize(data);
    }
    void DidPushEnter(engine::Args) override { FitSafeArea(*this); }
    engine::Task<> Cleanup() override { return EndLife(); }

    FIELDS_AND_BASE(BaseScreen, engine::ScreenView)

protected:
    virtual engine::Task<> BaseInitialize(engine::Ref<T>) { return {}; }
};

}  // namespace Runtime
