#pragma once
#include <chrono>
#include <map>
#include <memory>
#include <stdexcept>
#include <string>
#include <vector>

struct pg_conn;

namespace engine::cloud {

/// The database has answered, with no.
struct Refusal : std::runtime_error {
    Refusal(const std::string& message, std::string code) : runtime_error(message), code(std::move(code)) {}
    std::string code;  ///< five signs, such as "42501" for a missing right
};

/// One connection, made whenever it is needed and missing. It blocks its thread, but never beyond a deadline.
class PostgresLine {
public:
    using Deadline = std::chrono::steady_clock::time_point;
    using Texts = std::vector<std::string>;

    /// A libpq connection string, which no message repeats. A host other than this machine has to show a certificate.
    explicit PostgresLine(std::string setting);

    /// The first column of each row. Nothing is sent twice: after a failure it may have taken effect, or not.
    Texts run(const std::string& statement, const Texts& values, Deadline deadline);

    /// Grows with each notification on a channel. Waits for nothing.
    int64_t heardOn(const std::string& channel);
    /// Differs for each connection, as none listens to what the one before did; 0 without one.
    int64_t number() const { return connection_ ? connections_ : 0; }

private:
    void connect(Deadline deadline);
    void takeNews();
    void waitFor(short events, Deadline deadline);
    Texts takeResults(Deadline deadline);
    [[noreturn]] void hangUp(const std::string& why);

    std::map<std::string, std::string> options_;
    std::unique_ptr<pg_conn, void (*)(pg_conn*)> connection_;
    int64_t connections_ = 0;
    std::map<std::string, int64_t> heard_;
};

}  // namespace engine::cloud
