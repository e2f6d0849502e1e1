/*
 * Stores the game's records as JSON texts in the engine's preferences, one text under each key,
 * and reads them back through type information. Writes only change the preferences; a separate
 * flush saves them.
 */
#include "data/save/DeviceStore.h"

#include "data/documents/PlayerData.h"
#include "engine/base/Log.h"
#include "engine/base/The.h"
#include "engine/json/Json.h"
#include "engine/store/KeyValueStore.h"

namespace Runtime {

std::string DeviceStore::Read(const std::string& key, const engine::TypeInfo& type, void* record) {
    const std::string text = engine::the<engine::Preferences>().getString(key);
    try {
        return engine::json::read(text, type, record, engine::json::Source::Progress) ? text : "";
    } catch (const std::exception&) {
        // The copy is flushed before the exception goes on, so it is kept even if the failure ends
        // the game. The text under the original key stays as it was.
        Write(key + "_damaged", text);
        Flush();
        throw;
    }
}

bool DeviceStore::ReadOrLog(const std::string& key, const engine::TypeInfo& type, void* record) {
    try {
        return !Read(key, type, record).empty();
    } catch (const std::exception&) {
        // The caller gets the same answer as for a missing text.
        engine::log::exception(key + " can't be read");
        return false;
    }
}

bool DeviceStore::HasPlayer() {
    for (size_t i = 0; i < DocumentKind::Count; ++i)
        if (engine::the<engine::Preferences>().hasKey(DocumentKind::Of(DocumentType(i)).Collection)) return true;
    return false;
}

void DeviceStore::Write(const std::string& key, std::string text) {
    engine::the<engine::Preferences>().setString(key, std::move(text));
}

void DeviceStore::Flush() { engine::the<engine::Preferences>().save(); }
void DeviceStore::FlushInBackground() { engine::the<engine::Preferences>().saveInBackground(); }

}  // namespace Runtime
