#include <fstream>
#include <regex>

#include "support/EngineTest.h"

namespace Runtime {
namespace {

/// Who may include what, against the levels.
const std::set<std::pair<std::string, std::string>> UPWARD_INCLUDES = {
    // The header for the windows' sources gathers shared controls, too.
    {"app/ui/Window.h", "ui/common/LoadedIcon.h"},
    {"app/ui/Window.h", "ui/common/Words.h"},
    {"app/ui/Window.h", "ui/common/money/PriceButton.h"},
    // A change of stage shows the road and its windows; a stall's unlock may be followed by an ad.
    {"gameplay/stage/StageChange.cpp", "ui/home/road/TransitionActivities.h"},
    {"gameplay/stage/StageData.cpp", "ui/home/road/NewStageModals.h"},
    {"gameplay/stalls/StallPurchases.cpp", "shop/ads/IAAManager.h"},
    // What comes by itself waits until the player has bought, seen an ad or loaded his save.
    {"ui/common/MayInterrupt.cpp", "shop/ads/IAAManager.h"},
    {"ui/common/MayInterrupt.cpp", "shop/purchase/Checkout.h"},
    {"ui/common/MayInterrupt.cpp", "ui/save/GameReload.h"},
    // Balances and rewards look different on an event's map.
    {"ui/common/money/MoneyDisplayControl.cpp", "gameplay/stage/GameplayManager.h"},
    {"ui/common/resources/ResourceItemVariants.cpp", "gameplay/stage/GameplayManager.h"},
    // Experience and gear are rewards like any other, shown by the looting mode's own controls.
    {"ui/common/money/LevelUpExpParticle.cpp", "looting/ui/LootingPlayerInfoControl.h"},
    {"ui/common/money/UIParticleActivity.cpp", "looting/ui/LootingPlayerInfoControl.h"},
    {"ui/common/resources/ResourceItemVariants.cpp", "looting/ui/LootingEquipmentInfoItemControl.h"},
    {"ui/common/resources/SimpleBattleItemModal.cpp", "looting/ui/SimpleStatPanelItem.h"},
};

struct Levels : engine::EngineTest {
    static constexpr int OF_DECLARATIONS = 10;

    Levels() {
        const std::regex row(R"(\| (\d*) ?\| (`[^|]*)\|.*)"), name("`([^`]+)`");
        std::ifstream readme(sources / "README.md");
        std::string root;
        int level = 0;
        for (std::string line; std::getline(readme, line);) {
            if (line.starts_with("| Level |")) root = line.starts_with("| Level | Engine") ? "engine/" : "";
            std::smatch cells;
            if (!std::regex_match(line, cells, row)) continue;
            if (cells[1].length() > 0) level = std::stoi(cells[1]);
            for (std::sregex_iterator found(cells[2].first, cells[2].second, name), end; found != end; ++found)
                modules[root + (*found)[1].str()] = level;
        }
    }

    std::optional<int> LevelOf(const std::string& file) const {
        auto folder = std::filesystem::path(file).parent_path();
        while (!folder.empty() && !modules.contains(folder)) folder = folder.parent_path();
        if (folder.empty()) return {};
        for (const char* end : {"Data.h", "/Route.h", "/TutorialManager.h", "/GameManager.h", "/FeatureTimers.h"})
            if (file.ends_with(end)) return std::min(modules.at(folder), OF_DECLARATIONS);
        return modules.at(folder);
    }

    const std::filesystem::path sources = engine.assets().parent_path() / "src";
    std::map<std::string, int> modules;
};

TEST_F(Levels, NoModuleIncludesAHigherOne) {
    auto unused = UPWARD_INCLUDES;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(sources)) {
        const std::string file = entry.path().lexically_relative(sources);
        if (!file.ends_with(".h") && !file.ends_with(".cpp")) continue;
        if (file == "main.cpp" || file == "engine/precompiled.h") continue;
        const std::optional<int> level = LevelOf(file);
        ASSERT_TRUE(level) << file << " belongs to no module of src/README.md";
        std::ifstream text(entry.path());
        for (std::string line; std::getline(text, line);) {
            if (!line.starts_with("#include \"")) continue;
            const std::string included = line.substr(10, line.find('"', 10) - 10);
            if (LevelOf(included).value_or(0) <= *level || unused.erase({file, included})) continue;
            ADD_FAILURE() << file << " (level " << *level << ") includes " << included;
        }
    }
    for (const auto& [file, included] : unused) ADD_FAILURE() << file << " needs no exception for " << included;
}

}  // namespace
}  // namespace Runtime
