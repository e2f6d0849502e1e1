/*
 * Keeps named snapshots of the preferences store as XML property lists and puts one back into the
 * running game. Saving first lets the player write its state, then copies all keys and texts of
 * the store into a file named after the id. Loading parses that file completely before GameReload
 * runs the exchange, in which the store is replaced and the player is made anew from it. The id
 * typed on the debug page is shared by saving, loading and deleting, and each checks it before it
 * touches a file.
 */
#include "devtools/utilities/SaveLoadHelper.h"

#include <fstream>
#include <pugixml.hpp>

#include "core/l10n/LocalizationManager.h"
#include "data/operations/PlayerSettingsOperation.h"
#include "data/save/SaveRecovery.h"
#include "devtools/Numbers.h"
#include "devtools/cheats/DebugBehavior.h"
#include "engine/services/Links.h"
#include "engine/services/Services.h"
#include "ui/save/GameReload.h"

namespace Runtime {

namespace fs = std::filesystem;
using engine::KeyValueStore;

COMPONENT(SaveLoadHelper);

namespace {

std::string Tagged(const std::string& message) { return "[SaveLoadHelper] " + message; }

// An element has no value of its own, its text sits in child nodes. Joining them all keeps a text
// whole that the parser has split, such as plain text followed by a CDATA section.
std::string InnerText(pugi::xml_node node) {
    std::string text = node.value();
    for (const pugi::xml_node child : node.children()) text += InnerText(child);
    return text;
}

std::string PlistValue(pugi::xml_node element) {
    const std::string kind = element.name(), text = InnerText(element);
    // A flag is told by the name of its element, as <true/> has no text inside.
    if (kind == "true" || kind == "false") return kind == "true" ? "1" : "0";
    // Read in 64 bits and cut to the lower 32, so 4294967295 comes out as "-1". Text that is no
    // number gives "0".
    if (kind == "integer") return std::to_string(int32_t(TypedNumber<int64_t>(text).value_or(0)));
    if (kind == "real") return engine::formatInvariant("{0}", float(TypedNumber<double>(text).value_or(0)));
    // Strings, and all other kinds of element, are taken by their text alone.
    return text;
}

/// Beside the file first: a failure leaves an older snapshot of that name whole.
void WritePlist(const fs::path& file, const KeyValueStore::Texts& texts) {
    pugi::xml_document document;
    pugi::xml_node list = document.append_child("plist");
    list.append_attribute("version") = "1.0";
    pugi::xml_node dict = list.append_child("dict");
    for (const auto& [key, text] : texts) {
        dict.append_child("key").text() = key.c_str();
        dict.append_child("string").text() = text.c_str();
    }
    // The draft lies in the same folder, so the rename stays within one file system and replaces
    // the old file in one step. Its extension is ".part", so ListSavedGames passes over one that
    // was left behind.
    const fs::path draft = file.string() + ".part";
    fs::create_directories(file.parent_path());
    // save_file reports failure only by its result. Without the throw, a broken draft would be
    // renamed over the good snapshot.
    if (!document.save_file(draft.c_str())) throw std::runtime_error("can't write " + draft.string());
    fs::rename(draft, file);
}

/// In one save, and without the running player, who would write over it.
Task<> ReplacePlayer(KeyValueStore::Texts texts) {
    SaveLoadManager& manager = Cheats::Player();
    manager.PlayerData = nullptr;
    auto& store = engine::the<engine::Preferences>();
    // The store is replaced and saved before CreateOrInitPlayer, so the new player starts from the
    // restored texts and not from the old ones.
    store.replaceAll(texts);
    store.save();
    manager.CreateOrInitPlayer();
    co_await manager.LoadPlayer(manager.PlayerSettingsOperation->PlayerId(), true, true, false, false);
    LocalizationManager::InitSelectedLocale();
    // Comes last, so the copy is renewed only if loading the player didn't throw.
    Get<SaveRecovery>().RenewCopy();
}

void OpenFolder(const fs::path& folder) {
    engine::log::info(Tagged("Opening folder: " + folder.string()));
    // The path is made absolute so that it doesn't depend on the working directory of the program
    // that opens it.
    if (!engine::startProgram({"xdg-open", fs::absolute(folder).string()}))
        engine::log::error(Tagged("No program opens folders"));
}

}  // namespace

void SaveLoadHelper::describePage(DebugPage& page) {
    page.title = "Snapshots";
    page.input("Saved Id", _savedId);
    page.command("SaveGame", [this] { SaveGame(); });
    page.command("LoadGame", [this] { return LoadGame(); });
    page.command("ListSavedGames", ListSavedGames);
    page.command("DeleteSave", [this] { DeleteSave(); });
    page.command("OpenSaveFolder", OpenSaveFolder);
    page.command("OpenPreferencesFolder", OpenPreferencesFolder);
}

fs::path SaveLoadHelper::SaveDirectory() { return engine::the<engine::Folders>().data / "SavedGames"; }
fs::path SaveLoadHelper::GetSavePath(const std::string& saveId) { return SaveDirectory() / (saveId + ".plist"); }

/// It becomes the name of a file.
bool SaveLoadHelper::CheckId() const {
    // The test for ASCII comes first, so the locale can't let other letters in. "level_12-a"
    // passes, while "a/b" and "a.b" are refused; the path from GetSavePath thus stays inside
    // SaveDirectory.
    const auto isAllowed = [](uint8_t c) { return (c < 128 && std::isalnum(c)) || c == '-' || c == '_'; };
    if (!_savedId.empty() && std::ranges::all_of(_savedId, isAllowed)) return true;
    engine::log::error(Tagged(_savedId.empty() ? "Save ID is empty!" : "Save ID may hold letters, digits, - and _"));
    return false;
}

void SaveLoadHelper::SaveGame() const {
    if (!CheckId()) return;
    try {
        // The player has to write its state into the store first, or the snapshot would hold that
        // of an earlier save. An exception here or while writing the file ends as a line in the
        // log.
        Cheats::Player().Save(true, false);
        const fs::path file = GetSavePath(_savedId);
        WritePlist(file, engine::the<engine::Preferences>().texts());
        engine::log::info(Tagged("Game saved successfully with ID: " + _savedId + "\nSaved to: " + file.string()));
    } catch (const std::exception& failure) {
        engine::log::error(Tagged(std::string("Failed to save game: ") + failure.what()));
    }
}

Task<> SaveLoadHelper::LoadGame() {
    if (!CheckId()) co_return;
    // A copy, since the field on the page may be edited while the reload is awaited.
    const std::string id = _savedId;
    const fs::path file = GetSavePath(id);
    if (!fs::exists(file)) co_return engine::log::error(Tagged("Save file not found: " + file.string()));
    const KeyValueStore::Texts texts = ParsePlistFile(file);
    // An empty result is refused before the reload begins, because replacing the store with it
    // would wipe the player. Until here the running game is untouched.
    if (texts.empty()) co_return engine::log::error(Tagged("Failed to parse plist or no data found!"));
    // The lambda may hold texts by reference because this coroutine keeps them until the await is
    // over. ReplacePlayer takes its own copy.
    const bool isLoaded = co_await GameReload::Run([&texts] { return ReplacePlayer(texts); });
    if (!isLoaded) co_return engine::log::error(Tagged("Failed to load game: " + id));
    engine::log::info(Tagged(formatText("Game loaded with ID: {0} ({1} keys restored)", id, texts.size())));
}

std::optional<std::string> SaveLoadHelper::ConvertBinaryPlistToXml(const fs::path& plistPath) {
    std::ifstream file(plistPath, std::ios::binary);
    const std::string text(std::istreambuf_iterator<char>(file), {});
    // A binary property list starts with "bplist". A file that can't be opened reads as empty and
    // is turned down in the same way.
    if (text.empty() || text.starts_with("bplist")) return {};
    return text;
}

KeyValueStore::Texts SaveLoadHelper::ParsePlistFile(const fs::path& plistPath) {
    const auto refuse = [](const std::string& reason) {
        engine::log::error(Tagged(reason));
        return KeyValueStore::Texts();
    };
    const std::optional<std::string> xml = ConvertBinaryPlistToXml(plistPath);
    if (!xml) return refuse("Failed to convert plist to XML");
    pugi::xml_document document;
    // By default the parser drops text made only of white space. The extra flag keeps it where it
    // is the only child, so a stored " " doesn't come back as "".
    const pugi::xml_parse_result result =
        document.load_buffer(xml->data(), xml->size(), pugi::parse_default | pugi::parse_ws_pcdata_single);
    if (!result) return refuse(std::string("Error parsing plist: ") + result.description());
    // Takes the first dict of the document, at whatever depth it lies.
    const pugi::xml_node dict = document.select_node("//dict").node();
    if (!dict) return refuse("Invalid plist format: no dict node found");

    KeyValueStore::Texts texts;
    std::string key;
    for (const pugi::xml_node element : dict.children()) {
        if (element.type() != pugi::node_element) continue;
        const bool isKey = std::string_view(element.name()) == "key";
        // A value belongs to the key directly before it. From key a, key b, string 1 only b = 1
        // results, and a value without a key is skipped, since key is emptied after each value. Of
        // a repeated key the last value stays.
        if (!isKey && !key.empty()) texts[key] = PlistValue(element);
        key = isKey ? InnerText(element) : "";
    }
    return texts;
}

void SaveLoadHelper::ListSavedGames() {
    std::vector<fs::path> files;
    if (fs::exists(SaveDirectory()))
        for (const fs::directory_entry& entry : fs::directory_iterator(SaveDirectory()))
            if (entry.path().extension() == ".plist") files.push_back(entry.path());
    if (files.empty()) return engine::log::info(Tagged("No saved games found."));
    engine::log::info(Tagged(formatText("Found {0} saved game(s):", files.size())));
    for (const fs::path& file : files) {
        // The file clock may count from another epoch, so the time is converted to the system
        // clock before it is read as Unix seconds. Fractions are rounded down.
        const auto written = std::chrono::file_clock::to_sys(fs::last_write_time(file)).time_since_epoch();
        const auto time = engine::DateTime::fromUnixSeconds(std::chrono::floor<std::chrono::seconds>(written).count());
        engine::log::info(formatText("  - {0} (Saved: {1:yyyy-MM-dd HH:mm:ss})", file.stem().string(), time.toLocal()));
    }
}

void SaveLoadHelper::DeleteSave() const {
    if (!CheckId()) return;
    // remove returns false when there was no such file, which is only worth a warning.
    if (!fs::remove(GetSavePath(_savedId))) return engine::log::warning(Tagged("Save not found: " + _savedId));
    engine::log::info(Tagged("Deleted save: " + _savedId));
}

void SaveLoadHelper::OpenSaveFolder() {
    // Before the first save the folder doesn't exist yet, and there would be nothing to open.
    fs::create_directories(SaveDirectory());
    OpenFolder(SaveDirectory());
}

void SaveLoadHelper::OpenPreferencesFolder() { OpenFolder(engine::the<engine::Folders>().data); }

}  // namespace Runtime
