#pragma once
#include "data/documents/PlayerData.h"
#include "engine/json/Value.h"
#include "engine/task/Task.h"

namespace Runtime {

struct SaveLoadConstant {
    static constexpr double SAVE_INTERVAL = 10;  ///< seconds between two turns of a document
    static constexpr double SAVE_STAGGER_STEP = 0.8f;
};

/// Writes and reads one of the eleven documents, on the device and in the cloud.
class SaveLoadService {
public:
    using Document = engine::Ref<BasePlayerComponent>;

    explicit SaveLoadService(DocumentType type) : _kind(DocumentKind::Of(type)) {}

    void ResetSaveSchedule(double initialDelaySeconds);
    /// Writes the document if its turn has come and it has changed, and answers whether it did. Nobody has to announce
    /// a change, so that none is forgotten. The other documents must follow before the store is flushed.
    bool Update(const Document& document);
    /// A turn before its time.
    bool SaveToDevice(const Document& document, bool ignoreCheckHash);
    /// Along with another document; its own turn stays when it is.
    bool Write(const Document& document, bool ignoreCheckHash) const;

    /// The document as it is now, to be uploaded by SaveToCloud.
    engine::json::Value ToCloud(const Document& document) const;
    engine::Task<bool> SaveToCloud(std::string playerId, engine::json::Value fields) const;

    struct LoadResult {
        bool IsSuccess = false;  ///< a document that the cloud lacks is no failure
        Document Snapshot;
    };
    engine::Task<LoadResult> Load(std::string playerId, bool fromDevice) const;
    /// Of both places; of none when the cloud refuses.
    engine::Task<bool> DeleteData(std::string playerId, bool isInCloud) const;

private:
    bool CheckAndSetHash(const Document& document, bool ignoreCheckHash, std::string& serializedData) const;
    LoadResult LoadFromDevice(const std::string& playerId) const;
    engine::Task<LoadResult> LoadFromFirestore(std::string playerId) const;

    const DocumentKind& _kind;
    engine::DateTime _lastSave;  ///< the latest turn, written or not
};

}  // namespace Runtime
