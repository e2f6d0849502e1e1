/*
 * Runs one statement at a time over a libpq connection that does not block, so that poll can bound
 * each wait by the caller's deadline. `run` takes in what has arrived, connects if there is no
 * connection, sends the statement and gathers the rows. A failure while connecting, sending or
 * waiting ends in `hangUp`, which drops the connection and throws; the next `run` makes a new one.
 * A refusal by the database leaves the connection in use. The counts in `heard_` outlive
 * connections.
 */
#include "engine/cloud/PostgresLine.h"

#include <poll.h>
#include <postgresql/libpq-fe.h>
#include <sys/socket.h>

#include <optional>

#include "engine/base/Error.h"

namespace engine::cloud {
namespace {

using Options = std::map<std::string, std::string>;

/// Those that are set and not among the options yet.
void addOptions(PQconninfoOption* list, Options& options) {
    // `emplace` leaves existing keys alone, so the connection string wins over the defaults added
    // after it. A null list adds nothing.
    for (const PQconninfoOption* option = list; option && option->keyword; ++option)
        if (option->val && *option->val) options.emplace(option->keyword, option->val);
    PQconninfoFree(list);
}

// A comma makes a list of hosts, so "/tmp,elsewhere" does not count as one socket, though it
// starts like a path.
bool isThisMachine(const std::string& host) {
    const bool isOneSocket = host.empty() || (host.starts_with('/') && host.find(',') == host.npos);
    return isOneSocket || host == "localhost" || host == "127.0.0.1" || host == "::1";
}

/// Without the first part of the message, which names the host.
std::string reasonOf(const PGconn* connection) {
    std::string message = PQerrorMessage(connection);
    // Without a line break `find` gives `npos`, for which `erase` would throw; the minimum makes
    // it erase nothing.
    message.erase(std::min(message.find('\n'), message.size()));
    constexpr std::string_view Mark = "failed: ";
    const size_t mark = message.find(Mark);
    return mark == message.npos ? "no connection" : message.substr(mark + Mark.size());
}

}  // namespace

PostgresLine::PostgresLine(std::string setting) : connection_(nullptr, PQfinish) {
    PQconninfoOption* given = PQconninfoParse(setting.c_str(), nullptr);
    if (!given) throw InputError("the setting hosted.database is no connection string");
    addOptions(given, options_);
    addOptions(PQconndefaults(), options_);  // the environment can name a host too
    options_["client_encoding"] = "UTF8";
    // All players share one role, and any of them can change what it starts with. `connect` undoes the rest.
    options_["options"] += " -c local_preload_libraries= -c jit=off -c statement_timeout=7s -c idle_session_timeout=0";
    // A service can name a host in its own file, so having one counts as leading elsewhere. The
    // lookups leave empty entries behind, which libpq treats as not given.
    if (isThisMachine(options_["host"]) && isThisMachine(options_["hostaddr"]) && options_["service"].empty()) return;
    // Who moves to another network keeps a connection that leads nowhere. After 75 seconds no call waits for it.
    options_.emplace("keepalives_idle", "30");
    // 30 seconds of silence and Linux's usual nine probes, 9 × 5 = 45, make the 75.
    options_.emplace("keepalives_interval", "5");
    options_["sslmode"] = "verify-full";
    // libpq prefers GSS encryption where it is possible, whatever `sslmode` says, and then no
    // certificate would be checked.
    options_["gssencmode"] = "disable";
    options_.emplace("sslrootcert", "/etc/ssl/certs/ca-certificates.crt");
}

void PostgresLine::hangUp(const std::string& why) {
    // What counts as failed is not sent on behind the caller's back.
    const linger drop{1, 0};
    // With a linger time of zero, closing discards unsent bytes instead of letting the kernel
    // deliver them later.
    if (connection_) setsockopt(PQsocket(connection_.get()), SOL_SOCKET, SO_LINGER, &drop, sizeof drop);
    connection_.reset();
    throw std::runtime_error("the hosted database is away: " + why);
}

void PostgresLine::waitFor(short events, Deadline deadline) {
    // Asked for at each call, as libpq may change the socket while it connects.
    pollfd socket{PQsocket(connection_.get()), events, 0};
    while (true) {
        // Rounded up, so that 0.3 ms left still waits 1 ms instead of counting as over.
        const auto left = std::chrono::ceil<std::chrono::milliseconds>(deadline - Deadline::clock::now()).count();
        if (left <= 0) hangUp("no answer in time");
        if (poll(&socket, 1, int(left)) > 0) return;
    }
}

void PostgresLine::connect(Deadline deadline) {
    std::vector<const char*> names, values;
    for (const auto& [name, value] : options_) {
        names.push_back(name.c_str());
        values.push_back(value.c_str());
    }
    names.push_back(nullptr);
    connection_.reset(PQconnectStartParams(names.data(), values.data(), false));
    PGconn* line = connection_.get();
    if (PQstatus(line) == CONNECTION_BAD) hangUp(reasonOf(line));
    PQsetNoticeProcessor(line, [](void*, const char*) {}, nullptr);
    // libpq wants the first wait to be for writing, before `PQconnectPoll` is called at all.
    for (auto state = PGRES_POLLING_WRITING; state != PGRES_POLLING_OK; state = PQconnectPoll(line)) {
        if (state == PGRES_POLLING_FAILED) hangUp(reasonOf(line));
        waitFor(state == PGRES_POLLING_READING ? POLLIN : POLLOUT, deadline);
    }
    PQsetnonblocking(line, true);
    ++connections_;
    run("select set_config(name, boot_val, false) from pg_settings where context = 'user' and source like '%user'", {},
        deadline);
}

void PostgresLine::takeNews() {
    if (!connection_) return;
    // A database that has ended said goodbye first: only the second reading finds the connection closed.
    if (!PQconsumeInput(connection_.get()) || !PQconsumeInput(connection_.get())) return connection_.reset();
    while (PGnotify* news = PQnotifies(connection_.get())) {
        ++heard_[news->relname];
        PQfreemem(news);
    }
}

int64_t PostgresLine::heardOn(const std::string& channel) {
    takeNews();
    return heard_[channel];
}

PostgresLine::Texts PostgresLine::run(const std::string& statement, const Texts& values, Deadline deadline) {
    // Thrown without `hangUp`: nothing was sent yet, so a good connection survives a call that
    // comes too late.
    if (Deadline::clock::now() >= deadline) throw std::runtime_error("the hosted database is away: no answer in time");
    takeNews();
    if (!connection_) connect(deadline);
    PGconn* line = connection_.get();
    std::vector<const char*> bound;
    for (const std::string& value : values) bound.push_back(value.c_str());
    if (!PQsendQueryParams(line, statement.c_str(), int(bound.size()), nullptr, bound.data(), nullptr, nullptr, 0))
        hangUp("the connection broke");
    // Input is read while sending too, since a server stuck on its own output would stop reading
    // ours.
    while (const int unsent = PQflush(line)) {
        if (unsent < 0 || !PQconsumeInput(line)) hangUp("the connection broke");
        waitFor(POLLIN | POLLOUT, deadline);
    }
    return takeResults(deadline);
}

PostgresLine::Texts PostgresLine::takeResults(Deadline deadline) {
    PGconn* line = connection_.get();
    Texts rows;
    std::optional<Refusal> refusal;
    // Reads on until there is no further result, even after a refusal, because libpq takes no new
    // statement before that.
    while (true) {
        while (PQisBusy(line)) {
            waitFor(POLLIN, deadline);
            if (!PQconsumeInput(line)) hangUp("the connection broke");
        }
        const std::unique_ptr<PGresult, void (*)(PGresult*)> result(PQgetResult(line), PQclear);
        if (!result) break;
        const auto told = [&](int field) {
            const char* text = PQresultErrorField(result.get(), field);
            return std::string(text ? text : "");
        };
        if (PQresultStatus(result.get()) == PGRES_FATAL_ERROR)
            refusal.emplace("the hosted database says: " + told(PG_DIAG_MESSAGE_PRIMARY), told(PG_DIAG_SQLSTATE));
        for (int row = 0; row < PQntuples(result.get()); ++row) rows.push_back(PQgetvalue(result.get(), row, 0));
    }
    if (refusal) throw *refusal;
    return rows;
}

}  // namespace engine::cloud
