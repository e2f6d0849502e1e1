/*
 * Fills a data folder from a named folder of saves. Each .json file becomes a value in
 * preferences.db, under its file name without the extension; other files are copied as they are.
 */
#include "support/SavedGame.h"

#include <fstream>

#include "engine/assets/Catalogue.h"
#include "engine/store/KeyValueStore.h"

namespace Runtime {

namespace fs = std::filesystem;

void installSave(const std::string& name, const fs::path& data) {
    engine::KeyValueStore store(data / "preferences.db");
    for (const auto& file : fs::directory_iterator(engine::Catalogue::findFolder() / "../tests/saves" / name)) {
        if (file.path().extension() != ".json") {
            fs::copy(file.path(), data);
            continue;
        }
        std::string text;
        // Reads the first line only, so a document must be written on a single line.
        std::getline(std::ifstream(file.path()), text);
        store.setString(file.path().stem().string(), text);
    }
}

}  // namespace Runtime
