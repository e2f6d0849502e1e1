/*
 * Looks over the stored player's documents before they are loaded, and swaps in the last good copy
 * when they are damaged or older than it. MendDevice does this at the launch and keeps its
 * findings in `_damage`; when it fails, GiveUpDamaged works from them. A launch that fails later
 * can call FallBackToCopy, until StartCopying takes the player for good and lets the copy be
 * renewed. The notice and the hold on uploads are stored as preferences, not as members.
 */
#include "data/save/SaveRecovery.h"

#include <algorithm>

#include "core/Get.h"
#include "core/config/GameConfig.h"
#include "core/util/Constants.h"
#include "core/util/CurrentStage.h"
#include "data/documents/PlayerData.h"
#include "data/documents/PlayerWorldData.h"
#include "data/save/DeviceStore.h"
#include "data/save/SaveLoadManager.h"
#include "engine/base/Log.h"
#include "engine/json/Json.h"
#include "engine/json/Value.h"
#include "engine/services/SignIn.h"

namespace Runtime {
namespace {

using Notice = SaveRecovery::Notice;
using Repair = engine::KeyValueStore::Repair;
using engine::json::Source;
using engine::json::Value;

constexpr const char* NOTICE_PREF_KEY = "save_notice";
constexpr const char* BEGUN_ANEW_PREF_KEY = "save_begun_anew";
constexpr float COPY_INTERVAL = 180;             // seconds
constexpr int MOST_SAVES_BETWEEN_COPIES = 1000;  // after more it couldn't be renewed, as on a full disk

engine::Preferences& preferences() { return engine::the<engine::Preferences>(); }

/// The graver of two notices is told.
void note(Notice notice) {
    // The order of the enum is the ranking: with Restored (3) pending, Repaired (1) changes
    // nothing. The flush runs either way, so Restore and GiveUpDamaged end with one even when the
    // notice stays.
    if (notice > SaveRecovery::PendingNotice()) DeviceStore::Write(NOTICE_PREF_KEY, std::to_string(int(notice)));
    DeviceStore::Flush();
}

void noteRepairs() {
    const engine::SignIn& signIn = engine::the<engine::SignIn>();
    if (signIn.wasRepaired()) note(signIn.currentUser() ? Notice::Repaired : Notice::SignedOut);
    if (engine::the<engine::FilePreferences>().repair() != Repair::None) note(Notice::Repaired);
    if (preferences().repair() == Repair::Restored) note(Notice::Restored);
}

// Works through all depths: `{"a":[1,null],"b":null}` becomes `{"a":[1]}`. A list that loses its
// last item stays as an empty list, and a null at the very top is left alone.
bool dropNulls(Value& value) {
    bool isAny = false;
    if (auto* items = value.as<Value::Array>()) {
        isAny = std::erase_if(*items, [](const Value& item) { return item.isNull(); }) > 0;
        for (Value& item : *items) isAny |= dropNulls(item);
    } else if (auto* members = value.as<Value::Object>()) {
        isAny = std::erase_if(*members, [](const auto& member) { return member.second.isNull(); }) > 0;
        for (auto& [name, member] : *members) isAny |= dropNulls(member);
    }
    return isAny;
}

/// Takes out the `null` that stands for each lost record of a list, and answers whether there was any.
bool dropLostRecords(std::string& document) {
    // Spares most of the parsing. A "null" inside a string gets past this, but then dropNulls
    // finds nothing and the text stays as it was.
    if (document.find("null") == document.npos) return false;
    try {
        Value value = Value::parse(document);
        const bool isAny = dropNulls(value);
        if (isAny) document = value.toJson();
        return isAny;
    } catch (const std::exception&) {
        return false;  // all of it is lost
    }
}

/// None when it can't be read.
engine::Ref<BasePlayerComponent> readDocument(const std::string& text, const DocumentKind& kind, Source source) {
    try {
        const engine::Ref<BasePlayerComponent> document = kind.Create();
        // Casting to `void*` gives the address of the whole object, not of its base part; the
        // fields of `kind.Type()` are those of the whole object.
        void* const record = dynamic_cast<void*>(document.get());
        if (engine::json::read(text, kind.Type(), record, source)) return document;
    } catch (const std::exception&) {
        // The caller names it.
    }
    return {};
}

template <class Records>
bool hasGap(const Records& records) {
    if (records)
        for (const auto& [id, record] : records)
            if (!record) return true;
    return false;
}

}  // namespace

std::string SaveRecovery::ObstacleIn(const PlayerWorldData& world) {
    // Stage 0 without stalls is a player who hasn't begun, so his stage needn't exist.
    const bool isNew = world.CurrentStageId == 0 && (!world.Stalls || world.Stalls.empty());
    if (!isNew && !CurrentStage::Exists(world.CurrentWorldId, world.CurrentStageId))
        return "the saved game is on stage " + std::to_string(world.CurrentWorldId) + "-" +
               std::to_string(world.CurrentStageId) + ", which this version doesn't have";
    if (world.VisualWorldId < 0 || world.VisualWorldId > Constants::MAX_WORLD)
        return "the saved game looks like world " + std::to_string(world.VisualWorldId) + ", which doesn't exist";
    if (hasGap(world.Stalls)) return "a stall of the saved game is damaged";
    if (hasGap(world.StageQuests)) return "a quest of the saved game is damaged";
    return {};
}

// ---- At the launch

std::string SaveRecovery::Damage::Text() const {
    std::string text = Obstacle;
    for (const std::string& key : LostKeys) text += (text.empty() ? "" : "; ") + key + " can't be read";
    for (const auto& [key, mended] : Mended) text += (text.empty() ? "" : "; ") + key + " has lost entries";
    return text;
}

SaveRecovery::Damage SaveRecovery::Inspect(const Texts& texts, Source source) {
    Damage damage;
    for (size_t i = 0; i < DocumentKind::Count; ++i) {
        const DocumentKind& kind = DocumentKind::Of(DocumentType(i));
        const auto stored = texts.find(kind.Collection);
        std::string text = stored == texts.end() ? "" : stored->second;
        // Noted before the text is read, so one document can be both in Mended and in LostKeys.
        if (dropLostRecords(text)) damage.Mended[kind.Collection] = text;
        const auto document = readDocument(text, kind, source);
        if (!document)
            damage.LostKeys.push_back(kind.Collection);
        else if (DocumentType(i) == DocumentType::World)
            damage.Obstacle = ObstacleIn(*document.as<PlayerWorldData>());
    }
    return damage;
}

bool SaveRecovery::MendDevice() {
    if (!Get<GameConfig>().allowSaveLoadDevice) return true;
    noteRepairs();
    const bool isUnused =
        !DeviceStore::HasPlayer() && preferences().repair() == Repair::None && preferences().readCopy().texts.empty();
    if (isUnused) return true;
    _damage = Inspect(preferences().texts(), Source::Current);
    const bool fits = !_damage.IsAny();
    // The second look replaces the first: a store that fails only as Current counts as playable,
    // and `fits` alone remembers the difference.
    if (!fits) _damage = Inspect(preferences().texts(), Source::Progress);
    if (!_damage.IsAny()) {
        // The texts are kept only when no copy was brought back; without them FallBackToCopy does
        // nothing.
        if (!BringBackLostSaves(fits)) _atLaunch = preferences().texts();
        return true;
    }
    engine::log::error("the saved player is damaged: " + (DeviceStore::HasPlayer() ? _damage.Text() : "it is gone"));
    return Restore(preferences().readCopy());
}

bool SaveRecovery::Restore(const engine::KeyValueStore::Copy& copy) {
    // The copy is checked before anything is touched, so an unusable one leaves the store as it
    // is. What the store held is put aside before the copy replaces it.
    if (Inspect(copy.texts, Source::Progress).IsAny()) return false;
    preferences().putAside();
    preferences().restore(copy);
    note(Notice::Restored);
    return true;
}

/// For a store that can be played with. `fits`: nothing of it begins anew or is left out.
bool SaveRecovery::BringBackLostSaves(bool fits) {
    engine::KeyValueStore::Copy copy;
    try {
        copy = preferences().readCopy();
    } catch (const std::exception&) {
        engine::log::exception("the last good copy can't be opened");  // that keeps nobody from playing
    }
    // Negative when the copy is ahead of the store, which is reason enough to restore it. With 20
    // saves missed, the copy wins only if the store doesn't fit and the copy does; from 1000 on,
    // the store stays. A copy that couldn't be opened is empty here, and Restore refuses it.
    const int missed = preferences().savesSince(copy);
    const bool isOlder = missed < 0;
    // After an update the copy doesn't fit either.
    const bool isDamaged = !fits && missed < MOST_SAVES_BETWEEN_COPIES && !Inspect(copy.texts, Source::Current).IsAny();
    if ((!isOlder && !isDamaged) || !Restore(copy)) return false;
    engine::log::error(isOlder ? "the saved player had gone back in time" : "the saved player had a damaged value");
    return true;
}

void SaveRecovery::GiveUpDamaged() {
    if (std::exchange(_isPutAside, true)) return;
    if (DeviceStore::HasPlayer()) preferences().keepAside();
    preferences().putCopyAside();
    // With only an obstacle, the documents stay as they are and uploads aren't held.
    if (_damage.LostKeys.empty() && _damage.Mended.empty()) return;
    // This must come before the deletion: a document that is in both lists has to end up deleted.
    for (const auto& [key, text] : _damage.Mended) preferences().setString(key, text);
    for (const std::string& key : _damage.LostKeys) preferences().deleteKey(key);
    DeviceStore::Write(BEGUN_ANEW_PREF_KEY, "1");
    note(Notice::BegunAnew);
}

bool SaveRecovery::FallBackToCopy() {
    // When the copy is what has just failed, the fault lies elsewhere.
    if (_atLaunch.empty() || PendingNotice() == Notice::Restored) return false;
    const auto copy = preferences().readCopy();
    // A copy with the same texts would only fail in the same way again.
    return copy.texts != _atLaunch && Restore(copy);
}

// ---- The last good copy

void SaveRecovery::StartCopying() {
    // From here on FallBackToCopy has nothing to go by. `_isCopying` must be set before RenewCopy,
    // which does nothing without it.
    _atLaunch.clear();
    _isCopying = true;
    RenewCopy();
}

void SaveRecovery::RenewCopy() {
    // Reset even when no copy is made, so Update tries again after another 180 seconds and not in
    // the next frame. A player with an obstacle isn't copied, as that would replace a copy that
    // can still be played.
    _sinceCopy = 0;
    const engine::Ref<PlayerData> player = Get<SaveLoadManager>().PlayerData;
    if (!_isCopying || !player || !DeviceStore::HasPlayer() || !ObstacleIn(*player->World()).empty()) return;
    preferences().renewCopy();
    engine::the<engine::FilePreferences>().renewCopy();
}

void SaveRecovery::Update(float deltaTime) {
    _sinceCopy += deltaTime;
    if (_sinceCopy >= COPY_INTERVAL) RenewCopy();
}

// ---- What the player must know and decide

Notice SaveRecovery::PendingNotice() {
    // Text that isn't a number counts as 0, which is None; a number beyond the enum is brought
    // into it, so 9 becomes BegunAnew (4).
    const int stored = std::atoi(preferences().getString(NOTICE_PREF_KEY).c_str());
    return Notice(std::clamp(stored, int(Notice::None), int(Notice::BegunAnew)));
}

void SaveRecovery::ForgetNotice() { preferences().deleteKey(NOTICE_PREF_KEY); }
// Only the presence of the key counts. Forgetting the notice doesn't remove it, so uploads stay
// held until AllowUploads.
bool SaveRecovery::HoldsUploads() { return preferences().hasKey(BEGUN_ANEW_PREF_KEY); }
void SaveRecovery::AllowUploads() { preferences().deleteKey(BEGUN_ANEW_PREF_KEY); }

}  // namespace Runtime
