#pragma once
#include "app/ui/BaseModal.h"
#include "app/ui/BaseScreen.h"
#include "app/ui/BaseSheet.h"
#include "app/ui/SheetTabs.h"

namespace Runtime {

/// Base of a modal with tabs. Name its pages in SheetDictionary(), then call LoadSheetByIndex from the tabs' toggles
/// and, at the end of your own BaseInitialize, for the tab to start with.
template <class T>
class SheetContainerModal : public BaseModal<T>, public SheetTabs {
public:
    engine::Task<> LoadSheetByIndex(int32_t index, bool isOn) { co_await LoadTab(index, isOn); }
    engine::Task<> Cleanup() override {
        co_await ReleaseTabs({});
        co_await BaseModal<T>::Cleanup();
    }

    static void describe(engine::Fields<SheetContainerModal>& f) {
        f.template base<BaseModal<T>>();
        f.template field<&SheetContainerModal::container>("container");
    }

protected:
    engine::Task<> BaseInitialize(engine::Ref<T>) override { co_await PrepareTabs(); }
};

/// The same for a page that has tabs of its own. A page shown again is handed the caller's arguments.
template <class T>
class SheetContainerSheet : public BaseSheet<T>, public SheetTabs {
public:
    engine::Task<> LoadSheetByIndex(int32_t index, bool isOn, engine::Args args) {
        co_await LoadTab(index, isOn, {}, args);
    }
    engine::Task<> Cleanup(engine::Args args) override {
        co_await ReleaseTabs(args);
        co_await BaseSheet<T>::Cleanup(args);
    }

    static void describe(engine::Fields<SheetContainerSheet>& f) {
        f.template base<BaseSheet<T>>();
        f.template field<&SheetContainerSheet::container>("container");
    }

protected:
    engine::Task<> BaseInitialize(engine::Ref<T>) override { co_await PrepareTabs(); }
};

/// The same for a screen, which reads no data of its own. Its pages are handed the caller's arguments only.
template <class T>
class SheetContainerScreen : public BaseScreen<T>, public SheetTabs {
public:
    engine::Task<> LoadSheetByIndex(int32_t index, bool isOn, engine::Args args) {
        co_await LoadTab(index, isOn, args, args);
    }
    engine::Task<> Initialize(engine::Args) override {
        this->BeginLife();
        co_await PrepareTabs();
    }
    engine::Task<> Cleanup() override {
        co_await ReleaseTabs({});
        co_await BaseScreen<T>::Cleanup();
    }

    static void describe(engine::Fields<SheetContainerScreen>& f) {
        f.template base<BaseScreen<T>>();
        f.template field<&SheetContainerScreen::container>("container");
    }
};

}  // namespace Runtime
