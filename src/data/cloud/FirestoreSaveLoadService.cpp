/*
 * Carries the requests for a player's documents and for the arena profiles of a season to the
 * shared cloud client, and turns exceptions into plain answers. References to documents are built
 * first, inside the guarded part of each request, so a refused name ends like a failed one. Reads
 * catch for themselves and give none, while writes pass a lambda to succeeds, which gives false.
 * PVPUpdateDocument is the exception: its outcome reaches only the log.
 */
#include "data/cloud/FirestoreSaveLoadService.h"

#include "data/documents/BasePlayerComponent.h"
#include "engine/base/Log.h"
#include "engine/base/The.h"

namespace Runtime {
namespace {

using namespace engine::cloud;
using engine::Task;
using engine::json::Value;

std::string place(const std::string& collectionName, const std::string& documentId) {
    return " with collection: " + collectionName + ", documentId: " + documentId;
}

/// Runs a request and answers whether it worked. `start` may throw, too.
template <class Start>
Task<bool> succeeds(Start start, std::string what) {
    // The lambdas passed in refer to their callers' parameters, and those callers return once this
    // coroutine waits. So start() has to run before the first co_await and may not be called again
    // after it.
    try {
        const Task<> request = start();
        co_await request;
        co_return true;
    } catch (const std::exception& problem) {
        engine::log::warning(what + ": " + problem.what());
        co_return false;
    }
}

}  // namespace

Collection FirestoreSaveLoadService::Collection(const std::string& collectionName) const {
    return {engine::the<Client>(), collectionName};
}

Document FirestoreSaveLoadService::GetDocumentReference(const std::string& collectionName,
                                                        const std::string& documentId) const {
    // Inside the class, Collection means the method above, which hides the cloud type of that
    // name.
    return Collection(collectionName).document(documentId);
}

// Each season is a document with its own collection of players: player "p7" of season "s1" lies at
// pvp_season/s1/pvp_col/p7.
engine::cloud::Collection FirestoreSaveLoadService::PVPCollection(const std::string& seasonCollectionName) const {
    return GetDocumentReference(CollectionName::PVP_SEASON, seasonCollectionName).collection("pvp_col");
}

// The names are taken by value because the coroutine still needs them after the wait, for the log.
// None means that the read failed; a document that doesn't exist comes back as a Snapshot whose
// exists is false.
Task<std::optional<Snapshot>> FirestoreSaveLoadService::GetDocumentSnapshot(std::string collectionName,
                                                                            std::string documentId) {
    try {
        const Task<Snapshot> request = GetDocumentReference(collectionName, documentId).get();
        co_return co_await request;
    } catch (const std::exception& problem) {
        engine::log::error(std::string("Error getting document snapshot: ") + problem.what() +
                           place(collectionName, documentId));
        co_return std::nullopt;
    }
}

Task<std::optional<Look>> FirestoreSaveLoadService::GetDocumentSnapshots(std::vector<std::string> collectionNames,
                                                                         std::string documentId) {
    try {
        std::vector<std::string> paths;
        // One path for each collection, in the order given, all ending in the same id. A single
        // name that throws here fails the whole look.
        for (const std::string& name : collectionNames) paths.push_back(GetDocumentReference(name, documentId).path());
        const Task<Look> request = engine::the<Client>().getAll(paths);
        co_return co_await request;
    } catch (const std::exception& problem) {
        engine::log::error(std::string("Error getting the documents of ") + documentId + ": " + problem.what());
        co_return std::nullopt;
    }
}

Task<bool> FirestoreSaveLoadService::SaveDocuments(std::map<std::string, Value> byCollection, std::string documentId,
                                                   int64_t serial) {
    const auto start = [&] {
        Writes documents;
        // The fields are moved out of the map, so start can run only once; a second try would send
        // emptied values.
        for (auto& [name, fields] : byCollection)
            documents.emplace_back(GetDocumentReference(name, documentId).path(), std::move(fields));
        return engine::the<Client>().setAll(std::move(documents), serial);
    };
    return succeeds(start, "The documents of " + documentId + " were not saved");
}

Task<std::optional<Snapshot>> FirestoreSaveLoadService::PVPGetDocumentSnapshot(std::string seasonCollectionName,
                                                                               std::string documentId) {
    try {
        const Task<Snapshot> request = PVPCollection(seasonCollectionName).document(documentId).get();
        co_return co_await request;
    } catch (const std::exception&) {
        // Not logged, unlike in GetDocumentSnapshot: the caller learns of the failure from the
        // missing value alone.
        co_return std::nullopt;
    }
}

Task<bool> FirestoreSaveLoadService::PVPSaveDocument(std::string seasonCollectionName, std::string documentId,
                                                     Value fields) {
    const auto start = [&] { return PVPCollection(seasonCollectionName).document(documentId).set(std::move(fields)); };
    return succeeds(start, "An arena profile was not saved" + place(seasonCollectionName, documentId));
}

void FirestoreSaveLoadService::PVPUpdateDocument(const std::string& seasonCollectionName, const std::string& documentId,
                                                 const Value::Object& updates) {
    Changes changes;
    // Each name becomes a path of one step, so only fields at the top of the profile can be
    // changed here.
    for (const auto& [name, value] : updates) changes.push_back({{name}, value});
    const auto start = [&] { return PVPCollection(seasonCollectionName).document(documentId).update(changes); };
    engine::run(succeeds(start, "An arena profile was not updated" + place(seasonCollectionName, documentId)));
}

}  // namespace Runtime
