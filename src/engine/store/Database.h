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
    /// When the disk has no room for a new one, every later use tries again. `schema` makes the tables and asks for
    /// their columns; where that fails, the file counts as damaged, too.
    Database(const std::filesystem::path& file, const char* schema);
    ~Database();
    Database(const Database&) = delete;
    Database& operator=(const Database&) = delete;

    using Row = std::vector<std::string_view>;
    void run(const char* statement, const std::vector<std::string_view>& values = {},
             const std::function<void(const Row&)>& row = {});
    /// All of it is written or nothing. On a full disk the changes may be made twice.
    void transaction(const std::function<void()>& changes);

    /// What the file held before it was opened is gone.
    bool wasDamaged() const { return wasDamaged_; }
    bool isMade() const { return connection_; }
    /// Keeps what it holds now under the name of a damaged file, and goes on.
    void keepAside();
    /// The file itself gets that name, which needs no room on the disk. The next use begins a new one.
    void putAside();

    // For a file that isn't open.
    /// Renames it to "….damaged", then "….damaged-2" and so on, for whoever may repair it. None is ever replaced.
    static void putAside(const std::filesystem::path& file);
    static void remove(const std::filesystem::path& file);

private:
    enum class Locking { Shared, Exclusive };
    /// False, and closed again, when the file is damaged.
    bool open(Locking locking = Locking::Shared);
    void make();
    void close();
    void attempt(const std::function<void()>& changes);

    std::filesystem::path file_;
    const char* schema_;
    bool wasDamaged_ = false;
    sqlite3* connection_ = nullptr;
};

}  // namespace engine
