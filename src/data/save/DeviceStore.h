#pragma once
#include <string>

#include "engine/reflect/Fields.h"

namespace Runtime {

/// Records of the game as texts on this device.
struct DeviceStore {
    static constexpr const char* SETTINGS = "player_settings";

    /// Reads into a record; answers the text, which is empty when there is nothing. A text that can't be read is put
    /// aside under "<key>_damaged", and the failure goes on to the caller.
    static std::string Read(const std::string& key, const engine::TypeInfo& type, void* record);
    /// None when there is nothing, or nothing readable.
    template <class Record>
    static engine::Ref<Record> Read(const std::string& key) {
        auto record = engine::make<Record>();
        return ReadOrLog(key, engine::typeInfo<Record>(), record.get()) ? record : engine::Ref<Record>();
    }

    static bool HasPlayer();  ///< any of the documents

    /// Written texts are durable after Flush; a process that ends before leaves all of the old ones.
    static void Write(const std::string& key, std::string text);
    static void Flush();
    static void FlushInBackground();  ///< during play: a slow disk stops no frame

private:
    static bool ReadOrLog(const std::string& key, const engine::TypeInfo& type, void* record);
};

}  // namespace Runtime
