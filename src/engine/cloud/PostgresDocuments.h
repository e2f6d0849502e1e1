#pragma once
#include "engine/cloud/Documents.h"
#include "engine/cloud/PostgresLine.h"
#include "engine/task/Worker.h"

namespace engine::cloud {

/// The document database on PostgreSQL, through the functions of hosted/database.sql, which check the rights. Every
/// call ends within its patience, the wait behind earlier ones included. Members of objects lose their order there.
class PostgresDocuments final : public Client {
public:
    static constexpr float Patience = 8;  ///< seconds

    explicit PostgresDocuments(const std::string& setting) : line_(setting) {}

    Task<Snapshot> get(std::string path) override;
    Task<Look> getAll(std::vector<std::string> paths) override;
    Task<> setAll(Writes documents, int64_t serial) override;
    Task<> update(std::string path, Changes changes) override;
    Task<std::vector<Snapshot>> find(std::string collection, Query query) override;
    Task<int64_t> count(std::string collection, Query query) override;
    Task<> listen(std::string path, Listener listener, Token stop) override;

    /// One of the other functions there; answers its first row, or null.
    Task<json::Value> call(const char* function, std::vector<std::string> arguments, float patience = Patience);

    std::string token;                     ///< says who makes the next calls; secret
    std::function<void()> onUnknownToken;  ///< its user was deleted, or the host is another one

private:
    using Rows = std::shared_ptr<json::Value::Array>;  // each task on the way would copy them, within a frame
    struct Watch;

    Task<Rows> ask(const char* function, std::vector<std::string> arguments, float patience = Patience);
    Task<> write(json::Value::Array writes, int64_t serial);
    Task<bool> hasChanged(std::shared_ptr<Watch> watch);
    Task<> stopListening(std::string path);
    template <class Result>
    Task<Result> onTheLine(std::function<Result(PostgresLine::Deadline)> work, float patience);

    std::map<std::string, int> listeners_;  // by path
    PostgresLine line_;                     // used by the worker's thread only
    Worker worker_;
};

}  // namespace engine::cloud
