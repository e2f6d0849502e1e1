/*
 * Loads the pages of a tabbed window and remembers the id the container gave each. PrepareTabs
 * must run first, as it sizes the id list that LoadTab indexes; -1 marks a page that isn't
 * registered yet.
 */
#include "app/ui/SheetTabs.h"

#include "app/ui/UIManager.h"
#include "core/Get.h"

namespace Runtime {
namespace {

/// Holds all other windows off while pages load, whatever end that takes.
class LoadingSheets {
public:
    LoadingSheets() { ++manager_->IsLoadingSheet; }
    ~LoadingSheets() { --manager_->IsLoadingSheet; }
    LoadingSheets(const LoadingSheets&) = delete;
    LoadingSheets& operator=(const LoadingSheets&) = delete;

private:
    engine::Ref<UIManager> manager_ = &Get<UIManager>();
};

// Clears the flag on every way out, an exception included.
class Raised {
public:
    explicit Raised(bool& flag) : flag_(flag) { flag_ = true; }
    ~Raised() { flag_ = false; }
    Raised(const Raised&) = delete;
    Raised& operator=(const Raised&) = delete;

private:
    bool& flag_;
};

}  // namespace

engine::Task<> SheetTabs::PrepareTabs() {
    isLoading = false;
    const Pages pages = SheetDictionary();
    // The map is sorted, so its last key sets the size: pages 0 and 2 give three entries, and
    // entry 1 stays at -1.
    sheetIds.assign(pages.empty() ? 0 : pages.rbegin()->first + 1, -1);  // a hidden tab may have no page
    if (!LoadAllSheetsFromBegin()) co_return;
    const LoadingSheets loading;
    for (const auto& [index, page] : pages) {
        co_await Register(index, page.path, {page.data});
        co_await container->show(sheetIds[index], false, {page.data});
    }
}

engine::Task<> SheetTabs::LoadTab(int32_t index, bool isOn, std::optional<engine::Args> loadArgs,
                                  std::optional<engine::Args> showArgs) {
    if (!isOn || isLoading || (container->activeId() && container->activeId() == sheetIds.at(index))) co_return;
    // Raised only after the check above: a dropped call must not clear the flag of the load that
    // is still running.
    const Raised busy(isLoading);
    const Page page = SheetDictionary().at(index);
    const LoadingSheets loading;
    const engine::Args own(page.data);
    if (sheetIds.at(index) < 0) co_await Register(index, page.path, loadArgs.value_or(own));
    co_await container->show(sheetIds[index], false, showArgs.value_or(own));
}

engine::Task<> SheetTabs::Register(int32_t index, std::string path, engine::Args args) {
    sheetIds.at(index) = co_await container->registerSheet({path}, args);
}

engine::Task<> SheetTabs::ReleaseTabs(engine::Args args) {
    // Reset before the wait, so a later load registers its page anew instead of showing an old id.
    ResetSheetIds();
    if (container) co_await container->cleanup(args);
}

}  // namespace Runtime
