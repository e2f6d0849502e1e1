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

/// Keeps the file for whoever may repair it.
void putAside(const fs::path& file) {
    log::error("the store " + file.filename().string() + " is damaged; it is put aside and a new one begins");
    fs::rename(file, file.string() + ".damaged");
    for (const char* part : {"-wal", "-shm"}) fs::remove(file.string() + part);
}

}  // namespace

Database::Database(const fs::path& file, const char* schema) {
    try {
        makePrivate(file);
        open(file, schema);
    } catch (const std::exception& problem) {
        const bool damaged = connection_ && isDamaged(connection_);
        close();
        if (!damaged) throw InputError("can't open the store " + file.string() + ": " + problem.what());
        putAside(file);
        makePrivate(file);
        open(file, schema);
    }
}

Database::~Database() { close(); }

void Database::open(const fs::path& file, const char* schema) {
    check(sqlite3_open(file.c_str(), &connection_), nullptr);
    sqlite3_busy_timeout(connection_, 5000);
    for (const char* statement : {"pragma journal_mode = wal", "pragma synchronous = full", schema}) run(statement);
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
