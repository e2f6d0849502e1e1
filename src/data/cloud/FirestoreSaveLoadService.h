#pragma once
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/cloud/Documents.h"

namespace Runtime {

/// The game's documents in the hosted database. Names may come from outside: one that would lead elsewhere is refused
/// like a failed request. Records are turned into fields before the call returns, so they may change while it runs.
class FirestoreSaveLoadService : public engine::Shared {
public:
    engine::cloud::Collection Collection(const std::string& collectionName) const;
    engine::cloud::Document GetDocumentReference(const std::string& collectionName,
                                                 const std::string& documentId) const;
    /// None when the read failed, which is logged.
    engine::Task<std::optional<engine::cloud::Snapshot>> GetDocumentSnapshot(std::string collectionName,
                                                                             std::string documentId);
    /// The same for the documents that a player has in some collections, all of one moment.
    engine::Task<std::optional<engine::cloud::Look>> GetDocumentSnapshots(std::vector<std::string> collectionNames,
                                                                          std::string documentId);
    /// Replaces them, or deletes those without fields: all or none. False when they were refused.
    engine::Task<bool> SaveDocuments(std::map<std::string, engine::json::Value> byCollection, std::string documentId,
                                     int64_t serial);

    // The arena's players of a season.
    engine::cloud::Collection PVPCollection(const std::string& seasonCollectionName) const;
    engine::Task<std::optional<engine::cloud::Snapshot>> PVPGetDocumentSnapshot(std::string seasonCollectionName,
                                                                                std::string documentId);
    engine::Task<bool> PVPSaveDocument(std::string seasonCollectionName, std::string documentId,
                                       engine::json::Value fields);
    /// Changes some fields, without waiting.
    void PVPUpdateDocument(const std::string& seasonCollectionName, const std::string& documentId,
                           const engine::json::Value::Object& updates);
};

}  // namespace Runtime
