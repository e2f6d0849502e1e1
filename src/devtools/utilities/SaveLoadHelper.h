#pragma once
#include <filesystem>
#include <optional>

#include "engine/debug/DebugGroup.h"
#include "engine/store/KeyValueStore.h"

namespace Runtime {

/// Named snapshots of all that the device holds of the player, as XML property lists.
class SaveLoadHelper : public engine::DebugGroup {
public:
    std::string _savedId;

    void SaveGame() const;
    engine::Task<> LoadGame();  ///< the running game goes on with it
    static void ListSavedGames();
    void DeleteSave() const;
    static void OpenSaveFolder();
    static void OpenPreferencesFolder();

    static std::filesystem::path SaveDirectory();
    static std::filesystem::path GetSavePath(const std::string& saveId);
    /// Empty unless the whole file could be read. Numbers and flags come as digits.
    static engine::KeyValueStore::Texts ParsePlistFile(const std::filesystem::path& plistPath);
    /// The text of a list that is XML; none for a binary one.
    static std::optional<std::string> ConvertBinaryPlistToXml(const std::filesystem::path& plistPath);

    void describePage(engine::DebugPage& page) override;
    FIELDS(SaveLoadHelper, _savedId)

private:
    bool CheckId() const;
};

}  // namespace Runtime
