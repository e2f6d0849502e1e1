#pragma once
#include <filesystem>

#include "engine/cloud/Documents.h"
#include "engine/store/Database.h"
#include "engine/task/Worker.h"

namespace engine::cloud {

/// The document database without any server: a file that all players of this machine share. It belongs to them, so it
/// checks no rights.
class LocalDocuments final : public Client {
public:
    explicit LocalDocuments(const std::filesystem::path& file);

    Task<Snapshot> get(std::string path) override;
    Task<Look> getAll(std::vector<std::string> paths) override;
    Task<> setAll(Writes documents, int64_t serial) override;
    Task<> update(std::string path, Changes changes) override;
    Task<std::vector<Snapshot>> find(std::string collection, Query query) override;
    Task<int64_t> count(std::string collection, Query query) override;

private:
    std::optional<json::Value> read(const std::string& path);
    Snapshot snapshotOf(const std::string& path);
    void write(const std::string& path, const json::Value& fields);
    void erase(const std::string& path);
    std::vector<std::string> findPaths(const std::string& collection, const Query& query);

    Database file_;  // used by the worker's thread only
    Worker worker_;
};

}  // namespace engine::cloud
