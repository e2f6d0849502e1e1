/*
 * Takes a snapshot of the running game as a flat map from names to texts, and compares two such
 * maps. Now hands one shared map to three helpers, which add saved fields, feature clocks and home
 * buttons under prefixes of their own, and then adds language, mode and music itself.
 * DifferencesTo walks the names of both maps together, so a thing that exists on one side only is
 * reported too. The services must be running and the object "music" must exist when Now is called.
 */
#include "support/GameState.h"

#include <regex>

#include "app/ui/UIManager.h"
#include "core/ids/WindowIds.h"
#include "core/l10n/LocalizationManager.h"
#include "core/time/TimeManager.h"
#include "data/documents/PlayerData.h"
#include "data/save/SaveLoadManager.h"
#include "engine/app/Finger.h"
#include "engine/audio/AudioSource.h"
#include "engine/base/TypeName.h"
#include "engine/controls/Button.h"
#include "engine/json/Json.h"
#include "gameplay/timers/FeatureTimer.h"

namespace Runtime {
namespace {

using Things = std::map<std::string, std::string>;

/// Of times that are over it doesn't matter when they were; of others, the second doesn't.
std::string WithoutPast(const std::string& text) {
    // The quotes belong to the match, so a replaced date stands in the result without them.
    static const std::regex date(R"re("\d{4}-\d\d-\d\dT[^"]*")re");
    const engine::DateTime now = engine::DateTime::utcNow();
    std::string result;
    auto end = text.begin();
    // `end` marks where the last match stopped, so the text between two dates is copied unchanged.
    // A date still to come is cut to 16 characters, as in "2026-01-05T10:30", which drops the
    // seconds.
    for (std::sregex_iterator found(text.begin(), text.end(), date), none; found != none; ++found) {
        result.append(end, (*found)[0].first);
        engine::DateTime time;
        engine::fromText(found->str().substr(1, found->length() - 2), time);
        result += time <= now ? "over" : engine::toText(time.toUtc()).substr(0, 16);
        end = (*found)[0].second;
    }
    return result.append(end, text.end());
}

void AddSaved(Things& things) {
    for (size_t i = 0; i < DocumentKind::Count; ++i) {
        const DocumentKind& kind = DocumentKind::Of(DocumentType(i));
        // The cast to void* gives the address of the complete object, whatever base the reference
        // points to; the field is then located from that address.
        void* document = dynamic_cast<void*>(Get<SaveLoadManager>().PlayerData->Document(DocumentType(i)).get());
        for (const engine::FieldInfo& field : kind.Type().record().fields)
            things[std::string(kind.Collection) + "/" + std::string(field.name)] =
                WithoutPast(engine::json::write(*field.type, field.in(document)));
    }
}

void AddClocks(Things& things) {
    std::map<std::string, int> counts;
    // Clocks are counted by their dynamic type, because several of one type would otherwise
    // overwrite each other under the same name.
    for (const auto& clock : Get<TimeManager>().Registered())
        if (const auto* timer = dynamic_cast<const FeatureTimer*>(clock.raw()))
            ++counts["clock " + engine::typeName(typeid(*timer))];
    for (const auto& [name, count] : counts) things[name] = std::to_string(count);
}

void AddButtons(Things& things) {
    // Naming the key is enough to add it, with an empty value: a button's presence is the whole
    // fact. A screen that is not found adds nothing.
    for (const char* id : {ScreenIds::HOME, ScreenIds::HOME_EVENT_OFFER})
        if (const engine::Ref<engine::Object> home = engine::finger::find(id))
            for (const auto& button : home->findAllBelow<engine::Button>())
                things["button " + button->object().parent()->name() + "/" + button->object().name()];
}

}  // namespace

GameState GameState::Now() {
    GameState state;
    AddSaved(state.things);
    AddClocks(state.things);
    AddButtons(state.things);
    state.things["language"] = LocalizationManager::SelectedLocale();
    state.things["mode"] = std::to_string(int(Get<UIManager>().CurrentGameSceneType));
    const auto music = engine::finger::find("music")->get<engine::AudioSource>();
    state.things["music"] = (music->mute() ? "off " : "on ") + std::to_string(music->isPlaying());
    return state;
}

std::string GameState::DifferencesTo(const GameState& other,
                                     const std::function<bool(const std::string&)>& isExcused) const {
    // Only the names in this union matter; the values are looked up again on each side.
    Things all = things;
    all.insert(other.things.begin(), other.things.end());
    const auto valueIn = [](const Things& these, const std::string& name) {
        const auto found = these.find(name);
        return found == these.end() ? "none" : found->second;
    };
    std::string lines;
    for (const auto& [name, value] : all) {
        const std::string here = valueIn(things, name), there = valueIn(other.things, name);
        // Whole values are compared; the cut to 800 characters only shortens the report.
        if (here != there && !isExcused(name))
            lines += name + "\n    " + here.substr(0, 800) + "\n    " + there.substr(0, 800) + "\n";
    }
    return lines;
}

}  // namespace Runtime
