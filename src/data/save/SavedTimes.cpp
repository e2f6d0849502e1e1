#include "data/save/SavedTimes.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <optional>
#include <utility>

#include "core/Get.h"
#include "core/config/EventTriggerData.h"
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

constexpr double SECONDS_OF_A_JUMP = 60, SECONDS_OF_A_MEMBERSHIP = 30 * 86400;
constexpr const char* CLOCK = "clock";  // among the names of times

/// Where a time is saved.
struct Place {
    const Place* above;
    std::string_view name;

    std::string Text() const { return (above ? above->Text() + "/" : std::string()) + std::string(name); }
};

/// They go by their calendar, as does the day that a season's quests are of. It is the same for everybody; but a new
/// player's own seasons began by his clock.
bool IsOfSeason(const TypeInfo& record, std::string_view name) {
    if (&record == &engine::typeInfo<EventTriggerData>()) return false;
    const bool isQuestDay = name.ends_with("LastTimeResetQuests") && name != "LastTimeResetQuests";
    return isQuestDay || name.ends_with("EventStartTime") || name.ends_with("EventEndTime") || name == "StartTime" ||
           name == "EndTime" || name == "PiggyBankData" || name == "IntervalActivityEventNonTycoonData";
}

using Visit = std::function<void(DateTime&, const Place&)>;

void EachTime(const TypeInfo& type, void* value, const Place& place, const Visit& visit) {
    if (&type == &engine::typeInfo<DateTime>()) return visit(*static_cast<DateTime*>(value), place);
    if (&type == &engine::typeInfo<engine::Ref<PlayerClockData>>()) return;
    const bool isReference = type.kind == Kind::Reference;
    if (isReference || type.kind == Kind::Record) {
        void* record = isReference ? type.target(value) : value;
        if (!record) return;
        for (const engine::FieldInfo& field : type.record().fields)
            if (!IsOfSeason(type, field.name)) EachTime(*field.type, field.in(record), {&place, field.name}, visit);
    } else if (type.kind == Kind::Map && !type.absent(value)) {
        type.eachEntry(value, [&](const void* key, void* entry) {
            const TypeInfo& keys = type.key();
            const std::string name = keys.kind == Kind::Text ? keys.text(key) : engine::integerText(keys, key);
            EachTime(type.element(), entry, {&place, name}, visit);
        });
    } else if (type.kind == Kind::List && !type.absent(value)) {
        for (size_t i = 0; i < type.size(value); ++i) EachTime(type.element(), type.at(value, i), place, visit);
    }
}

void EachTime(PlayerData& player, PlayerSettingsData* device, const Visit& visit) {
    for (size_t i = 0; i < DocumentKind::Count; ++i) {
        const DocumentKind& kind = DocumentKind::Of(DocumentType(i));
        const engine::Ref<BasePlayerComponent> document = player.Document(DocumentType(i));
        EachTime(kind.Type(), dynamic_cast<void*>(document.get()), {nullptr, kind.Collection}, visit);
    }
    if (device) EachTime(engine::typeInfo<PlayerSettingsData>(), device, {nullptr, "device"}, visit);
}

/// For saves from before times were watched, by the names that fields had then: they may hold a time from the year that
/// a wrong clock showed.
bool HadHappened(const Place& place) {
    if (place.name == "LastTimeTriggeredExclusivePack") return false;  // that one is scheduled
    return place.name.find("Last") != place.name.npos || (place.above && HadHappened(*place.above));
}

/// Days of a membership cost money. Other times that were set by a wrong clock may run out too early.
bool IsPaidFor(const Place& place) {
    return place.name == "ExpiredBunkerClub" || (place.above && place.above->name == "ExpiredSubscriptions");
}

/// The device slept, the game was closed, or somebody set the clock.
struct Jump {
    DateTime from, to;
    bool isRightAgain = false;

    double Seconds() const { return (to - from).totalSeconds(); }

    /// Follows what the clock itself shows, to tell a jump that sets it right from time that has passed.
    void FollowClock(PlayerTimeLeftData& shown) {
        isRightAgain = Undone(shown).has_value();
        DateTime time = from;
        Correct(time, shown, false);
    }

    /// What is left of a time that the jump passes or finds ahead; none when there is nothing to correct.
    engine::Ref<PlayerTimeLeftData> LeftOf(DateTime time, const engine::Ref<PlayerTimeLeftData>* known,
                                           bool isPaidFor) const {
        if (known && (*known)->Time == time) return *known;
        if (time <= std::min(from, to)) return nullptr;
        const auto left = engine::make<PlayerTimeLeftData>();
        left->Seconds = std::max((time - from).totalSeconds(), 0.);
        if (known && isPaidFor) AddTo(*left, **known, time - std::max((*known)->Time, from));
        return left;
    }

    void Correct(DateTime& time, PlayerTimeLeftData& left, bool isPaidFor) const {
        const TimeSpan most = TimeSpan::fromSeconds(left.Seconds);
        const auto before = Undone(left);
        if (before || Seconds() < 0) CountOn(left);
        if (before) {
            time = *before;
        } else if (Seconds() < 0) {
            left.Before[int64_t(-Seconds())] = time;
            time = std::min(time, to + most);
        } else if (isRightAgain && isPaidFor && time > from) {
            time += to - from;  // it was bought by the wrong clock
        }
        left.Time = time;
    }

private:
    /// What was bought comes on top of what the right clock will find, also where a clock that ran ahead let it pass.
    void AddTo(PlayerTimeLeftData& left, const PlayerTimeLeftData& known, TimeSpan bought) const {
        const double passed = known.Seconds - std::max((known.Time - from).totalSeconds(), 0.);
        left.Seconds += std::clamp(passed, 0., SECONDS_OF_A_MEMBERSHIP);
        for (const auto& [turn, before] : known.Before)
            left.Before[turn] = std::max(before, from + TimeSpan::fromSeconds(double(turn))) + bought;
    }

    /// The way back to what the clock showed earlier has become longer, or a part of it is done.
    void CountOn(PlayerTimeLeftData& left) const {
        constexpr size_t most = 3;
        auto counted = decltype(left.Before)::make();
        for (const auto& [turn, before] : left.Before) {
            const int64_t now = turn - int64_t(Seconds());
            if (double(now) > SECONDS_OF_A_JUMP && counted.size() < most) counted[now] = before;
        }
        left.Before = counted;
    }

    /// The clock shows again what it showed before it went back. Nobody stays away for just as long by chance.
    std::optional<DateTime> Undone(const PlayerTimeLeftData& left) const {
        for (const auto& [turn, before] : left.Before)
            if (std::abs(Seconds() - double(turn)) < SECONDS_OF_A_JUMP + double(turn) / 1000) return before;
        return {};
    }
};

}  // namespace

void SavedTimes::Load(PlayerData& player) {
    const DateTime now = Get<TimeManager>().Now();
    engine::Ref<PlayerClockData>& clock = player.General()->Clock;
    const bool isWatched = bool(clock);
    if (!isWatched) clock = engine::make<PlayerClockData>();
    if (isWatched && clock->Seen == DateTime()) clock->Seen = player.General()->GeneralLastOnlineTime;
    if (clock->Seen == DateTime()) clock->Seen = now;
    _seen = clock->Seen;
    if (isWatched) return void(Follow(player));
    EachTime(player, Device.get(), [now](DateTime& time, const Place& place) {
        if (time > now && HadHappened(place)) time = now;
    });
}

bool SavedTimes::Follow(PlayerData& player) {
    const DateTime now = Get<TimeManager>().Now();
    Jump jump{std::exchange(_seen, now), now};
    if (std::abs(jump.Seconds()) < SECONDS_OF_A_JUMP) return false;
    player.General()->Clock->Seen = now;  // together with the times: the game may end at once
    auto& known = player.General()->Clock->TimesLeft;
    const auto kept = std::remove_reference_t<decltype(known)>::make();
    const engine::Ref<PlayerTimeLeftData>* shown = known.find(CLOCK);
    kept[CLOCK] = shown ? *shown : engine::make<PlayerTimeLeftData>();
    jump.FollowClock(*kept[CLOCK]);
    EachTime(player, Device.get(), [&](DateTime& time, const Place& place) {
        const std::string name = place.Text();
        const bool isPaidFor = IsPaidFor(place);
        const engine::Ref<PlayerTimeLeftData> left = jump.LeftOf(time, known.find(name), isPaidFor);
        if (!left) return;
        jump.Correct(time, *left, isPaidFor);
        if (left->Seconds > SECONDS_OF_A_JUMP || left->Before.size() > 0) kept[name] = left;
    });
    known = kept;
    return true;
}

}  // namespace Runtime
