#pragma once
#include <filesystem>
#include <future>
#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "engine/store/Database.h"

namespace engine {

/// Texts under keys in a file on this device. What is set is visible at once and durable after save(), also when the
/// process or the machine stops in the middle: each key then holds its old or its new text, all of one save together.
class KeyValueStore {
public:
    explicit KeyValueStore(const std::filesystem::path& file);
    ~KeyValueStore();  ///< saves

    std::string getString(std::string_view key, std::string fallback = "") const;
    bool hasKey(std::string_view key) const;
    std::vector<std::string> keys(std::string_view beginning = "") const;
    void setString(std::string_view key, std::string text);
    void deleteKey(std::string_view key);
    void deleteAll();
    bool save();  ///< false when the system refused; the changes wait for the next save
    /// The same without waiting for the disk, which may take longer than a frame. While one is being written, further
    /// changes wait for the next call.
    void saveInBackground();
    void finishBackground();  ///< waits for what was begun

private:
    using Changes = std::map<std::string, std::optional<std::string>, std::less<>>;  ///< none: delete the key
    void write(const Changes& changes);

    Database file_;
    std::map<std::string, std::string, std::less<>> texts_;
    Changes changes_;
    Changes beingWritten_;
    std::future<void> writing_;
};

/// The store of the player's documents and settings. Log-out empties it, so nothing else may live there.
class Preferences : public KeyValueStore {
    using KeyValueStore::KeyValueStore;
};

/// A second store beside it, emptied together with it.
class FilePreferences : public KeyValueStore {
    using KeyValueStore::KeyValueStore;
};

}  // namespace engine
