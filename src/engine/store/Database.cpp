#include "engine/store/Database.h"

#include <sqlite3.h>

#include <fstream>

#include "engine/base/Error.h"
#include "engine/base/Log.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

void check(int result, sqlite3* connection) {
    if (result != SQLITE_OK && result != SQLITE_DONE && result != SQLITE_ROW)
        throw std::runtime_error(connection ? sqlite3_errmsg(connection) : sqlite3_errstr(result));
}

bool isDamaged(sqlite3* connection) {
    const int code = sqlite3_errcode(connection);
    return code == SQLITE_CORRUPT || code == SQLITE_NOTADB;
}

void makePrivate(const fs::path& file) {
    if (!file.parent_path().empty() && fs::create_directories(file.parent_path()))
        fs::permissions(file.parent_path(), fs::perms::owner_all);
    if (!fs::exists(file)) std::ofstream(file, std::ios::app);
    fs::permissions(file, fs::perms::owner_read | fs::perms::owner_write);
}

std::uintmax_t sizeOf(const fs::path& file) { return fs::exists(file) ? fs::file_size(file) : 0; }

/// SQLite would read the missing end as zeros, or drop the journal of a file that is gone, without a word.
bool isCut(const fs::path& file) {
    constexpr int PageSize = 4096;
    const bool hasJournal = sizeOf(file.string() + "-wal") > 0;  // it completes a page that was half written
    return hasJournal ? sizeOf(file) == 0 : sizeOf(file) % PageSize != 0;
}

std::string nameAside(const fs::path& file) {
    for (int number = 1;; ++number) {
        const std::string name = file.string() + ".damaged" + (number > 1 ? "-" + std::to_string(number) : "");
        if (!fs::exists(name) && !fs::exists(name + "-wal")) return name;
    }
}

}  // namespace

Database::Database(const fs::path& file, const char* schema) : file_(file) {
    bool isNew = false;
    try {
        isNew = !fs::exists(file);
        wasDamaged_ = !isNew && sizeOf(file) == 0;
        if (isCut(file) || !open(schema)) {
            wasDamaged_ = true;
            putAside(file);
            if (!open(schema)) throw std::runtime_error("a new file is damaged, too");
        }
    } catch (const std::exception& problem) {
        close();
        std::error_code ignored;
        if (isNew && fs::file_size(file, ignored) == 0) fs::remove(file, ignored);  // or it would pass for emptied
        throw InputError("can't open the store " + file.string() + ": " + problem.what());
    }
    if (wasDamaged_) log::error("the store " + file.filename().string() + " is damaged");
}

Database::~Database() { close(); }

bool Database::open(const char* schema) {
    makePrivate(file_);
    check(sqlite3_open(file_.c_str(), &connection_), nullptr);
    sqlite3_busy_timeout(connection_, 5000);
    bool isSound = false;
    try {
        run("pragma quick_check(1)", {}, [&](const Row& row) { isSound = row[0] == "ok"; });
    } catch (const std::exception&) {
        if (!isDamaged(connection_)) throw;
    }
    if (!isSound) {
        sqlite3_db_config(connection_, SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, 1, nullptr);  // it stays as it was found
        close();
        return false;
    }
    for (const char* statement : {"pragma journal_mode = wal", "pragma synchronous = full", schema}) run(statement);
    return true;
}

void Database::keepAside() {
    const std::string name = nameAside(file_);
    try {
        makePrivate(name);
        run("vacuum into ?", {name});
    } catch (const std::exception& problem) {
        remove(name);
        throw std::runtime_error("the damaged " + file_.filename().string() + " can't be put aside: " + problem.what());
    }
}

void Database::putAside(const fs::path& file) {
    const std::string name = nameAside(file);
    if (sizeOf(file.string() + "-wal") > 0) fs::rename(file.string() + "-wal", name + "-wal");
    if (fs::exists(file)) fs::rename(file, name);
    remove(file);
}

void Database::remove(const fs::path& file) {
    for (const char* part : {"-wal", "-shm", ""}) fs::remove(file.string() + part);
}

void Database::close() {
    sqlite3_close(connection_);
    connection_ = nullptr;
}

void Database::run(const char* text, const std::vector<std::string_view>& values,
                   const std::function<void(const Row&)>& row) {
    sqlite3_stmt* made = nullptr;
    check(sqlite3_prepare_v2(connection_, text, -1, &made, nullptr), connection_);
    const std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)> statement(made, sqlite3_finalize);
    for (size_t i = 0; i < values.size(); ++i)
        check(sqlite3_bind_text(made, int(i) + 1, values[i].data() ? values[i].data() : "", int(values[i].size()),
                                SQLITE_STATIC),
              connection_);
    int result;
    while ((result = sqlite3_step(made)) == SQLITE_ROW) {
        if (!row) continue;
        Row cells;
        for (int i = 0; i < sqlite3_column_count(made); ++i) {
            const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(made, i));
            cells.emplace_back(text ? text : "", size_t(sqlite3_column_bytes(made, i)));
        }
        row(cells);
    }
    check(result, connection_);
}

void Database::transaction(const std::function<void()>& changes) {
    run("begin immediate");
    try {
        changes();
        run("commit");
    } catch (...) {
        if (!sqlite3_get_autocommit(connection_)) run("rollback");
        throw;
    }
}

}  // namespace engine
