/*
 * Moves one document between memory, the device store and the form the cloud keeps. On the way out
 * the document is turned to text, compared by digest with what was last stored, stamped with the
 * time and written; on the way in the digest is taken from the stored text, so that an unchanged
 * document isn't written again. The service keeps only the time of its last turn; the digest lives
 * in the document.
 */
#include "data/save/SaveLoadService.h"

#include "core/Get.h"
#include "core/config/GameConfig.h"
#include "data/save/DeviceStore.h"
#include "engine/base/Log.h"
#include "engine/json/Json.h"
#include "engine/text/Digest.h"

namespace Runtime {
namespace {

using engine::DateTime;

/// Descriptions work on the address of the whole record.
void* whole(const SaveLoadService::Document& document) { return dynamic_cast<void*>(document.get()); }

}  // namespace

void SaveLoadService::ResetSaveSchedule(double initialDelaySeconds) {
    _lastSave =
        DateTime::utcNow() + engine::TimeSpan::fromSeconds(initialDelaySeconds - SaveLoadConstant::SAVE_INTERVAL);
}

bool SaveLoadService::Update(const Document& document) {
    const double passed = (DateTime::utcNow() - _lastSave).totalSeconds();
    // After the clock was set back the turn is due, else nothing would be saved for hours.
    return (passed < 0 || passed >= SaveLoadConstant::SAVE_INTERVAL) && SaveToDevice(document, false);
}

bool SaveLoadService::SaveToDevice(const Document& document, bool ignoreCheckHash) {
    // The turn is used up even if nothing has changed, so Update serializes an idle document once
    // per interval and not at each call.
    _lastSave = DateTime::utcNow();
    return Write(document, ignoreCheckHash);
}

bool SaveLoadService::Write(const Document& document, bool ignoreCheckHash) const {
    const GameConfig& config = Get<GameConfig>();
    std::string text;
    if (!config.allowHashBeforeSaveLoad)
        text = engine::json::write(_kind.Type(), whole(document));
    else if (!CheckAndSetHash(document, ignoreCheckHash, text))
        return false;
    if (config.allowSaveLoadDevice) DeviceStore::Write(_kind.Collection, std::move(text));
    return true;
}

// The time is stamped only after a change was found, else the stamp itself would count as one. The
// text is then made again, so that the digest kept covers the new time.
bool SaveLoadService::CheckAndSetHash(const Document& document, bool ignoreCheckHash,
                                      std::string& serializedData) const {
    serializedData = engine::json::write(_kind.Type(), whole(document));
    if (!ignoreCheckHash && engine::digest(serializedData) == document->Hash) return false;
    document->SnapshotTime = DateTime::localNow();
    serializedData = engine::json::write(_kind.Type(), whole(document));
    document->Hash = engine::digest(serializedData);
    return true;
}

engine::json::Value SaveLoadService::ToCloud(const Document& document) const {
    return engine::cloud::toFields(_kind.Type().record(), whole(document));
}

// Nothing stored gives no document, while unreadable text gives an empty one with IsSuccess false.
SaveLoadService::LoadResult SaveLoadService::LoadFromDevice(const std::string& playerId) const {
    if (!Get<GameConfig>().allowSaveLoadDevice) return {};
    LoadResult result{true, _kind.Create()};
    try {
        const std::string text = DeviceStore::Read(_kind.Collection, _kind.Type(), whole(result.Snapshot));
        if (text.empty()) return {};
        result.Snapshot->Hash = engine::digest(text);
    } catch (const std::exception&) {
        engine::log::exception(std::string(_kind.Collection) + " can't be read; it begins anew");
        result = {false, _kind.Create()};
    }
    result.Snapshot->PlayerId = playerId;
    return result;
}

// A document the cloud lacks is a success without a snapshot. An unreadable one is a failure and
// is not replaced by an empty one, so LoadDocuments gives up.
SaveLoadService::LoadResult SaveLoadService::FromCloud(const engine::cloud::Snapshot& stored,
                                                       const std::string& playerId) const {
    if (!stored.exists) return {true, {}};
    const Document document = _kind.Create();
    try {
        engine::cloud::fromFields(stored.fields, _kind.Type().record(), whole(document),
                                  engine::json::Source::Progress);
    } catch (const std::exception&) {
        engine::log::exception(std::string(_kind.Collection) + " of the cloud can't be read");
        return {};
    }
    document->PlayerId = playerId;
    return {true, document};
}

}  // namespace Runtime
