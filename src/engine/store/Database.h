#pragma once
#include <filesystem>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

struct sqlite3;

namespace engine {

/// A small database file that keeps every committed change, whatever stops the process. Values are bound, never pasted
/// into a statement.
class Database {
public:
    /// Opens or makes the file, readable by its owner only. One that is damaged is put aside, and a new one begins.
    Database(const std::filesystem::path& file, const char* schema);
    ~Database();
    Database(const Database&) = delete;
    Database& operator=(const Database&) = delete;

    using Row = std::vector<std::string_view>;
    void run(const char* statement, const std::vector<std::string_view>& values = {},
             const std::function<void(const Row&)>& row = {});
    /// All of it is written or nothing.
    void transaction(const std::function<void()>& changes);

    /// What the file held before it was opened is gone.
    bool wasDamaged() const { return wasDamaged_; }
    /// Keeps what it holds now under the name of a damaged file, and goes on.
    void keepAside();

    // For a file that isn't open.
    /// Renames it to "….damaged", then "….damaged-2" and so on, for whoever may repair it. None is ever replaced.
    static void putAside(const std::filesystem::path& file);
    static void remove(const std::filesystem::path& file);

private:
    bool open(const char* schema);  ///< false, and closed again, when the file is damaged
    void close();

    std::filesystem::path file_;
    bool wasDamaged_ = false;
    sqlite3* connection_ = nullptr;
};

}  // namespace engine
