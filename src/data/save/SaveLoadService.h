#pragma once
#include "data/documents/PlayerData.h"
#include "engine/cloud/Documents.h"

namespace Runtime {

struct SaveLoadConstant {
    static constexpr double SAVE_INTERVAL = 10;  ///< seconds between two turns of a document
    static constexpr double SAVE_STAGGER_STEP = 0.8f;
};

/// Writes and reads one of the eleven documents on the device, and turns it into that of the cloud and back.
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

    struct LoadResult {
        bool IsSuccess = false;  ///< a document that the cloud lacks is no failure
        Document Snapshot;
    };
    LoadResult LoadFromDevice(const std::string& playerId) const;
    LoadResult FromCloud(const engine::cloud::Snapshot& stored, const std::string& playerId) const;
    engine::json::Value ToCloud(const Document& document) const;

    const char* Collection() const { return _kind.Collection; }

private:
    bool CheckAndSetHash(const Document& document, bool ignoreCheckHash, std::string& serializedData) const;

    const DocumentKind& _kind;
    engine::DateTime _lastSave;  ///< the latest turn, written or not
};

}  // namespace Runtime
