#pragma once
#include <map>
#include <optional>

#include "app/ui/WindowData.h"
#include "engine/task/Task.h"
#include "engine/windows/SheetContainer.h"

namespace Runtime {

/// The tabs of a window: which page belongs to which, loaded when it is first selected or all at the start.
class SheetTabs {
public:
    /// The page's address and what it is handed, by the tab's index: 0, 1, 2 ...
    struct Page {
        std::string path;
        engine::Ref<engine::Shared> data = engine::make<EmptySheetData>();
    };
    using Pages = std::map<int32_t, Page>;

    engine::Ref<engine::SheetContainer> container;  ///< where the pages show

protected:
    ~SheetTabs() = default;
    virtual bool LoadAllSheetsFromBegin() const { return false; }
    virtual Pages SheetDictionary() const = 0;

    engine::Task<> PrepareTabs();
    /// Dropped when another tab is being loaded, or this one is shown already. Without arguments of the caller's own
    /// the page is handed its data, when it is loaded as well as each time it is shown.
    engine::Task<> LoadTab(int32_t index, bool isOn, std::optional<engine::Args> loadArgs = {},
                           std::optional<engine::Args> showArgs = {});
    engine::Task<> ReleaseTabs(engine::Args args);
    void ResetSheetIds() { std::fill(sheetIds.begin(), sheetIds.end(), -1); }

private:
    engine::Task<> Register(int32_t index, std::string path, engine::Args args);

    std::vector<int32_t> sheetIds;
    bool isLoading = false;
};

}  // namespace Runtime
