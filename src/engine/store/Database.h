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
    /// Opens or makes the file, readable by its owner only. One that is damaged is put aside as "….damaged".
    Database(const std::filesystem::path& file, const char* schema);
    ~Database();
    Database(const Database&) = delete;
    Database& operator=(const Database&) = delete;

    using Row = std::vector<std::string_view>;
    void run(const char* statement, const std::vector<std::string_view>& values = {},
             const std::function<void(const Row&)>& row = {});
    /// All of it is written or nothing.
    void transaction(const std::function<void()>& changes);

private:
    void open(const std::filesystem::path& file, const char* schema);
    void close();

    sqlite3* connection_ = nullptr;
};

}  // namespace engine
