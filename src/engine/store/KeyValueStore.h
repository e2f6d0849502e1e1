#pragma once
#include <filesystem>
#include <future>
#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "engine/store/Database.h"
#include "engine/task/Cancel.h"
#include "engine/task/Task.h"

namespace engine {

/// Texts under keys in a file on this device. What is set is visible at once and durable after save(), also when the
/// process or the machine stops in the middle: each key then holds its old or its new text, all of one save together.
///
/// Its owner may keep a last good copy beside it ("preferences.good.db"), which takes the place of a file that is found
/// damaged, emptied or gone.
class KeyValueStore {
public:
    using Texts = std::map<std::string, std::string, std::less<>>;

    explicit KeyValueStore(const std::filesystem::path& file);
    ~KeyValueStore();  ///< saves

    std::string getString(std::string_view key, std::string fallback = "") const;
    bool hasKey(std::string_view key) const;
    std::vector<std::string> keys(std::string_view beginning = "") const;
    void setString(std::string_view key, std::string text);
    void deleteKey(std::string_view key);
    void deleteAll();  ///< and the copy, at once
    const Texts& texts() const { return texts_; }
    void replaceAll(const Texts& texts);

    bool save();  ///< false when the system refused; the changes wait for the next save
    /// The same without waiting for the disk, which may take longer than a frame. While one is being written, further
    /// changes wait for the next call.
    void saveInBackground();
    Task<> savedInBackground();  ///< ends when all changes are on the disk, or were refused
    void finishBackground();     ///< waits for what was begun
    /// The latest save was refused. Only the first refusal in a row is logged.
    bool isFailing() const { return isFailing_; }

    enum class Repair { None, Restored, Emptied };
    Repair repair() const { return repair_; }  ///< what opening had to do
    struct Copy {
        Texts texts;     ///< none when there is no copy, or only a damaged one
        int number = 0;  ///< of the latest save that it holds
    };
    /// The copy gets all texts as they are now, in the background. When that fails it stays as it was.
    void renewCopy();
    /// Throws when there is one that merely can't be opened now: going on without it would replace it.
    Copy readCopy();
    /// How many saves the copy lacks. Below zero the file has gone back in time.
    int savesSince(const Copy& copy) const { return number_ - copy.number; }
    void restore(const Copy& copy);
    void removeCopy();
    // For texts that their owner finds damaged; see Database.
    void keepAside();
    void putAside();  ///< restore must follow
    void putCopyAside();

private:
    using Changes = std::map<std::string, std::optional<std::string>, std::less<>>;  ///< none: delete the key
    void write(const Changes& changes);
    bool isWriting() const;
    void finishWriting();
    void noteSuccess();
    void noteRefusal();
    void finishCopying();

    Database file_;
    Texts texts_;
    int number_ = 0;  ///< of the latest save; each has a greater one
    Changes changes_;
    Changes beingWritten_;
    std::future<void> writing_;
    bool isFailing_ = false;
    Repair repair_ = Repair::None;

    std::filesystem::path copyFile_;
    std::future<void> copying_;
    CancelSource life_;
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
