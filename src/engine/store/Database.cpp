#include "engine/store/Database.h"

#include <sqlite3.h>

#include <fstream>

#include "engine/base/Error.h"
#include "engine/base/Log.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

/// What SQLite refused, with its extended code.
struct Failure : std::runtime_error {
    Failure(int code, const char* message) : std::runtime_error(message), code(code) {}
    int kind() const { return code & 0xff; }
    int code;
};

void check(int result, sqlite3* connection) {
    if (result == SQLITE_OK || result == SQLITE_DONE || result == SQLITE_ROW) return;
    if (!connection) throw Failure(result, sqlite3_errstr(result));
    throw Failure(sqlite3_extended_errcode(connection), sqlite3_errmsg(connection));
}

/// The fault lies with the system around the file, such as a full disk. Any other means that the file is damaged: one
/// wrong bit can make it read-only, or rename a column.
bool isOutside(const Failure& failure) {
    switch (failure.kind()) {
        case SQLITE_IOERR:
            return failure.code != SQLITE_IOERR_READ;
        case SQLITE_READONLY:
            return failure.code != SQLITE_READONLY;  // the system lets us write to the file itself
        case SQLITE_FULL:
        case SQLITE_CANTOPEN:
        case SQLITE_PERM:
        case SQLITE_BUSY:
        case SQLITE_LOCKED:
        case SQLITE_PROTOCOL:
        case SQLITE_NOMEM:
            return true;
        default:
            return false;
    }
}

/// Programs that share an open file need 32 kB more on the disk; one alone doesn't.
bool isTooFullToShare(const Failure& failure) {
    return failure.code == SQLITE_IOERR_SHMOPEN || failure.code == SQLITE_IOERR_SHMSIZE ||
           failure.code == SQLITE_IOERR_SHMMAP;
}

constexpr const char* Settings[] = {
    "pragma journal_mode = wal", "pragma synchronous = full",
    // In pages of 4 kB. The journal is folded back early, so that it finds room on a disk that is nearly full.
    "pragma wal_autocheckpoint = 64"};

void makePrivate(const fs::path& file) {
    if (!file.parent_path().empty() && fs::create_directories(file.parent_path()))
        fs::permissions(file.parent_path(), fs::perms::owner_all);
    if (!fs::exists(file)) std::ofstream(file, std::ios::app);
    fs::permissions(file, fs::perms::owner_read | fs::perms::owner_write);
}

std::uintmax_t sizeOf(const fs::path& file) { return fs::exists(file) ? fs::file_size(file) : 0; }

bool isNew(const fs::path& file) { return sizeOf(file) == 0 && sizeOf(file.string() + "-wal") == 0; }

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

Database::Database(const fs::path& file, const char* schema) : file_(file), schema_(schema) {
    try {
        if (!isNew(file)) {
            if (!isCut(file) && open()) return;
            wasDamaged_ = true;
            putAside(file);
            log::error("the store " + file.filename().string() + " is damaged");
        }
    } catch (const std::exception& problem) {
        close();
        throw InputError("can't open the store " + file.string() + ": " + problem.what());
    }
    try {
        make();
    } catch (const std::exception&) {
        // Whoever uses it hears of it.
    }
}

Database::~Database() { close(); }

void Database::make() {
    const bool isOurs = isNew(file_);
    try {
        if (!open()) throw std::runtime_error("a new file is damaged, too");
    } catch (const std::exception&) {
        close();
        if (isOurs) remove(file_);  // a half made one would keep the next start from trying
        throw;
    }
}

bool Database::open(Locking locking) {
    makePrivate(file_);
    check(sqlite3_open(file_.c_str(), &connection_), nullptr);
    sqlite3_busy_timeout(connection_, 5000);
    try {
        if (locking == Locking::Exclusive) run("pragma locking_mode = exclusive");
        bool isSound = false;
        run("pragma quick_check(1)", {}, [&](const Row& row) { isSound = row[0] == "ok"; });
        if (isSound) {
            for (const char* statement : Settings) run(statement);
            check(sqlite3_exec(connection_, schema_, nullptr, nullptr, nullptr), connection_);
            for (const char* statement : {"begin immediate", "pragma user_version = 1", "rollback"}) run(statement);
            return true;
        }
    } catch (const Failure& failure) {
        if (locking == Locking::Shared && isTooFullToShare(failure)) {
            close();
            return open(Locking::Exclusive);
        }
        if (isOutside(failure)) throw;
    }
    sqlite3_db_config(connection_, SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, 1, nullptr);  // it stays as it was found
    close();
    return false;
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

void Database::putAside() {
    close();
    putAside(file_);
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
    if (!connection_) make();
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
    try {
        attempt(changes);
    } catch (const Failure& failure) {
        if (failure.kind() != SQLITE_FULL && failure.kind() != SQLITE_IOERR) throw;
        run("pragma wal_checkpoint(truncate)");  // the journal's room may be all that is missing
        attempt(changes);
    }
}

void Database::attempt(const std::function<void()>& changes) {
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
