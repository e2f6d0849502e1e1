#include "data/save/SavedTimes.h"

#include <algorithm>
#include <map>
#include <utility>

#include "core/Get.h"
#include "core/time/TimeManager.h"
#include "data/documents/PlayerData.h"
#include "data/documents/PlayerGeneralData.h"
#include "data/operations/PlayerSettingsOperation.h"
#include "engine/reflect/Fields.h"

namespace Runtime {

using engine::DateTime;
using engine::Kind;
using engine::TimeSpan;
using engine::TypeInfo;

namespace {

constexpr double SECONDS_BETWEEN_LOOKS = 1, SECONDS_OF_A_JUMP = 60;

/// Where a time is saved: a chain of names, which becomes a text only for the few that need it.
struct Place {
    const Place* above;
    std::string_view name;

    std::string Text() const { return (above ? above->Text() + "/" : std::string()) + std::string(name); }
};

bool IsTime(const TypeInfo& type) { return &type == &engine::typeInfo<DateTime>(); }

/// Most records hold no time at all, and lists of players are long.
bool HoldsTimes(const TypeInfo& type) {
    static std::map<const TypeInfo*, bool> known;
    const auto [entry, isNew] = known.try_emplace(&type, false);  // a record within itself adds nothing
    if (!isNew) return entry->second;
    bool holds = IsTime(type);
    if (type.kind == Kind::Record || type.kind == Kind::Reference)
        holds = std::ranges::any_of(type.record().fields, [](const auto& field) { return HoldsTimes(*field.type); });
    if (type.kind == Kind::List || type.kind == Kind::Map) holds = HoldsTimes(type.element());
    return known[&type] = holds;
}

bool IsOfSeason(std::string_view name) {
    return name.ends_with("EventStartTime") || name.ends_with("EventEndTime") || name == "StartTime" ||
           name == "EndTime" || name == "OnboardEventData";
}

/// Saves from before their times were watched may still hold one from the year that a wrong clock showed.
bool HasHappened(const Place& place) {
    if (place.name == "LastTimeTriggeredExclusivePack") return false;  // that one is scheduled
    return place.name.find("Last") != place.name.npos || (place.above && HasHappened(*place.above));
}

/// One look at all times of a player.
class Look {
public:
    Look(const PlayerClockData& clock, DateTime seen, DateTime now)
        : _left(clock.TimesLeft),
          _seen(seen),
          _now(now),
          _hasJumpedAhead((now - seen).totalSeconds() > SECONDS_OF_A_JUMP) {}

    void At(const TypeInfo& type, void* value, const Place& place) const {
        if (!HoldsTimes(type)) return;
        if (IsTime(type)) return Correct(*static_cast<DateTime*>(value), place);
        if (type.kind == Kind::Record) return AtFields(type, value, place);
        if (type.kind == Kind::Reference) {
            if (void* record = type.target(value)) AtFields(type, record, place);
            return;
        }
        if (type.absent(value)) return;
        if (type.kind == Kind::Map)
            type.eachEntry(value, [&](const void* key, void* entry) {
                const TypeInfo& keys = type.key();
                const std::string name = keys.kind == Kind::Text ? keys.text(key) : engine::integerText(keys, key);
                At(type.element(), entry, {&place, name});
            });
        else
            for (size_t i = 0; i < type.size(value); ++i) At(type.element(), type.at(value, i), place);
    }

private:
    void AtFields(const TypeInfo& type, void* record, const Place& place) const {
        for (const engine::FieldInfo& field : type.record().fields)
            if (!IsOfSeason(field.name) && field.type != &engine::typeInfo<engine::Ref<PlayerClockData>>())
                At(*field.type, field.in(record), {&place, field.name});
    }

    void Correct(DateTime& time, const Place& place) const {
        const bool mayReturn = _hasJumpedAhead && !_left.empty();
        if (time <= _now && time <= _seen && !mayReturn) return;
        const std::string name = place.Text();
        const engine::Ref<PlayerTimeLeftData>* found = _left.find(name);
        const engine::Ref<PlayerTimeLeftData> known = found && (*found)->Time == time ? *found : nullptr;
        if (known && known->Before != DateTime() && _now >= known->Before - TimeSpan::fromSeconds(known->Seconds)) {
            time = known->Time = std::min(_now + std::max(time - _seen, TimeSpan()), known->Before);
            known->Before = DateTime();
        }
        if (time > _now) return LimitWhatIsLeft(time, name, known, HasHappened(place));
        // It ran out before the game's eyes. One that a jump has passed by may go on when the clock is set right.
        if (!_hasJumpedAhead || !known) _left.remove(name);
    }

    void LimitWhatIsLeft(DateTime& time, const std::string& name, const engine::Ref<PlayerTimeLeftData>& known,
                         bool hasHappened) const {
        TimeSpan most = std::max(time - std::max(_seen, _now), TimeSpan());
        if (known) most = TimeSpan::fromSeconds(known->Seconds);
        if (hasHappened) most = TimeSpan();
        const bool isTooLong = time - _now > most;
        if (known && !isTooLong) return;
        const auto left = engine::make<PlayerTimeLeftData>();
        left->Seconds = most.totalSeconds();
        if (isTooLong) left->Before = std::exchange(time, _now + most);
        left->Time = time;
        _left[name] = left;
    }

    const engine::Map<std::string, engine::Ref<PlayerTimeLeftData>> _left;
    const DateTime _seen, _now;
    const bool _hasJumpedAhead;
};

}  // namespace

void SavedTimes::Load(PlayerData& player) {
    _seen = player.General()->GeneralLastOnlineTime;
    Correct(player, Get<TimeManager>().Now());
}

bool SavedTimes::Follow(PlayerData& player) {
    const DateTime now = Get<TimeManager>().Now();
    const double passed = (now - _seen).totalSeconds();
    if (passed >= 0 && passed < SECONDS_BETWEEN_LOOKS) return false;
    Correct(player, now);
    return passed < -SECONDS_OF_A_JUMP;
}

void SavedTimes::Correct(PlayerData& player, DateTime now) {
    const Look look(*player.General()->Clock, _seen, now);
    for (size_t i = 0; i < DocumentKind::Count; ++i) {
        const DocumentKind& kind = DocumentKind::Of(DocumentType(i));
        const engine::Ref<BasePlayerComponent> document = player.Document(DocumentType(i));
        look.At(kind.Type(), dynamic_cast<void*>(document.get()), {nullptr, kind.Collection});
    }
    if (Device) look.At(engine::typeInfo<PlayerSettingsData>(), Device.get(), {nullptr, "device"});
    _seen = now;
}

}  // namespace Runtime
