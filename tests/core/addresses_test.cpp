/*
 * Checks that what the code and the tables name is really there: files for addresses, words for
 * text keys, models and pictures for foods. Constants are found by searching the source text
 * itself, so one that is declared but never named isn't checked. The tests over searched text
 * guard against finding too little, since an empty list would pass. The last test rents effects
 * and waits for them to end.
 */
#include <filesystem>
#include <fstream>
#include <regex>
#include <set>
#include <sstream>

#include "core/assets/PoolManager.h"
#include "core/config/DataConfigKeys.h"
#include "core/config/DataConfigManager.h"
#include "core/ids/AssetKeys.h"
#include "core/ids/WindowIds.h"
#include "core/tables/world/WorldStallConfig.h"
#include "engine/assets/Catalogue.h"
#include "engine/localize/Strings.h"
#include "engine/sprites/Sprites.h"
#include "support/WindowTest.h"

namespace Runtime {
namespace {

namespace fs = std::filesystem;

// A file that can't be opened gives an empty string, not an error.
std::string contentOf(const fs::path& file) { return (std::ostringstream() << std::ifstream(file).rdbuf()).str(); }

struct Addresses : WindowTest {
    Addresses() {
        // The last test rents its effects from this PoolManager; the template has to be defined
        // before it is loaded.
        engine.define("pool", "<template><PoolManager/></template>");
        engine.load("pool");
    }
    static const engine::Catalogue& catalogue() { return engine::the<engine::Catalogue>(); }
    static void expectFile(const std::string& address, const char* extension = ".xml") {
        EXPECT_TRUE(catalogue().has(address, extension)) << address << extension;
    }

    /// The values of the constants of core/ids that some source names as `OWNER::NAME`.
    std::set<std::string> usedOf(const std::string& owner, const char* header) {
        const fs::path sources = engine.assets().parent_path() / "src";
        // Read once and kept for later calls with other owners.
        if (code.empty())
            for (const auto& entry : fs::recursive_directory_iterator(sources))
                if (entry.is_regular_file()) code += contentOf(entry);
        const std::string ids = contentOf(sources / "core/ids" / header);
        // Starts at the owner's struct, so a like-named constant declared further up isn't taken.
        // If the header has no such struct, substr throws.
        const std::string declared = ids.substr(ids.find("struct " + owner + " {"));
        std::set<std::string> names, values;
        // Takes the run of capitals, digits and underscores after the owner. A function such as
        // PrefabKeys::GetFood gives "G", which has no declaration and drops out below.
        for (size_t at = 0; (at = code.find(owner + "::", at)) != std::string::npos;) {
            at += owner.size() + 2;
            names.insert(code.substr(at, code.find_first_not_of("ABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789_", at) - at));
        }
        for (const std::string& name : names) {
            // The " =" keeps a name from matching a longer one that begins with it.
            const size_t line = declared.find("char* " + name + " =");
            if (line == std::string::npos) continue;
            const size_t from = declared.find('"', line) + 1;
            values.insert(declared.substr(from, declared.find('"', from) - from));
        }
        EXPECT_FALSE(values.empty()) << owner;
        return values;
    }

    std::string code;
};

// Modals and screens aren't among them: who asks for one that the game lacks is told so.
TEST_F(Addresses, ThatTheCodeNamesHaveAFile) {
    const std::set<std::string> askedForOnlyIfThere = {ControlIds::EQUIPMENT_SHOW_PROFIT};
    const struct {
        const char *owner, *header, *extension;
    } families[] = {{"PrefabKeys", "AssetKeys.h", ".xml"},
                    {"ControlIds", "WindowIds.h", ".xml"},
                    {"ActivityIds", "WindowIds.h", ".xml"},
                    {"SoundIds", "SoundIds.h", ".sound"}};
    for (const auto& [owner, header, extension] : families)
        for (const std::string& address : usedOf(owner, header))
            if (!askedForOnlyIfThere.contains(address)) expectFile(address, extension);
}

// Those that carry an id or a name are checked with the tables and types that they come from.
TEST_F(Addresses, OfTextsHaveWords) {
    // Has to come first: usedOf also fills code, which the loop below searches for keys written
    // out in calls.
    std::set<std::string> keys = usedOf("LocalizeKeys", "LocalizeKeys.h");
    for (const std::string_view call : {"Words(\"", "GetLocalize(\""})
        for (size_t at = 0; (at = code.find(call, at)) != std::string::npos;) {
            at += call.size();
            keys.insert(code.substr(at, code.find('"', at) - at));
        }
    const engine::Strings strings;
    // get returns the key itself when it has no words. Keys with a brace or a trailing underscore
    // are completed at run time and left out.
    for (const std::string& key : keys)
        if (key.find('{') == std::string::npos && !key.ends_with('_')) EXPECT_NE(strings.get(key), key);
}

TEST_F(Addresses, OfTheFirstWorldHaveAFile) {
    const auto table = finish(Get<DataConfigManager>().Load<WorldStallConfig>(DataConfigKeys::GetStageStallConfig(1)));
    ASSERT_FALSE(table->_items.empty());
    for (const StageStallConfig& stage : table->_items) expectFile(PrefabKeys::GetStage(1, stage.stageId));
}

TEST_F(Addresses, OfEveryFoodOnSaleHaveAModelAndAPictureOfIt) {
    std::set<std::string> sold;
    const std::regex sells("\"foodType\": *\"([^\"]+)\"");
    for (const auto& entry : fs::recursive_directory_iterator(engine.assets() / "tables")) {
        if (!entry.is_regular_file()) continue;
        const std::string table = contentOf(entry);
        for (std::sregex_iterator row(table.begin(), table.end(), sells); row != std::sregex_iterator(); ++row)
            sold.insert((*row)[1]);
    }
    // Guards the regex: if the tables were written differently, sold would stay nearly empty and
    // most foods would be skipped below.
    EXPECT_GT(sold.size(), 70u);
    for (const FoodType food : engine::enumValues<FoodType>()) {
        // Leans on the order of the enum. A food that is neither sold nor at or after FireSword is
        // skipped, and one that isn't sold needs no machine.
        const bool onEventMap = food >= FoodType::FireSword;  // whose stalls show the food itself
        const bool atStalls = sold.contains(std::string(engine::enumName(food)));
        if (atStalls) expectFile(PrefabKeys::GetMachine(food));
        if (!atStalls && !onEventMap) continue;
        expectFile(PrefabKeys::GetFood(food));
        const auto picture = engine::the<engine::Sprites>().find(UISpriteKeys::GetSpriteFood(food));
        EXPECT_EQ(picture->layers.front().kind, engine::SpriteLayer::Model) << engine::enumName(food);
    }
}

// Whoever shows an effect forgets it. One that stayed would be made anew each time, for as long as the game runs.
TEST_F(Addresses, OfEffectsGoBackToTheirPool) {
    // Has to match the whole path: a file below one of the two effects folders, or one ending in
    // -burst.xml or -puff.xml.
    const std::regex isEffect("(actors|stalls)/effects/.*|.*-(burst|puff)\\.xml");
    std::map<std::string, engine::Ref<engine::Object>> effects;
    for (const std::string& address : catalogue().addresses(".xml"))
        if (std::regex_match(catalogue().file(address, ".xml"), isEffect))
            effects[address] = finish(Get<PoolManager>().Rent(address));
    effects.erase(PrefabKeys::PREFAB_EFFECT_SPEED_UP);  // stays with its worker while the boost lasts
    ASSERT_GT(effects.size(), 10u);
    // Five seconds must be enough for each effect to end; being inactive is the sign that it went
    // back.
    run(5);
    for (const auto& [address, effect] : effects) EXPECT_FALSE(effect->active()) << address;
}

}  // namespace
}  // namespace Runtime
