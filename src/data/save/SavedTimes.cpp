#include "data/save/SavedTimes.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <limits>
#include <optional>
#include <utility>

#include "core/Get.h"
#include "core/time/TimeManager.h"
#include "data/documents/PlayerData.h"
#include "data/documents/PlayerGeneralData.h"
#include "data/operations/PlayerSettingsOperation.h"
#include "data/save/SavedNames.h"
#include "engine/reflect/Fields.h"

namespace Runtime {

using engine::DateTime;
using engine::Kind;
using engine::TimeSpan;
using engine::TypeInfo;

namespace {

constexpr double SECONDS_OF_A_JUMP = 60, SECONDS_TO_SET_A_CLOCK = 180, SECONDS_OF_A_MEMBERSHIP = 30 * 86400;

using Visit = std::function<void(DateTime&, const SavedPlace&)>;

void EachTime(const TypeInfo& type, void* value, const SavedPlace& place, const Visit& visit) {
    if (&type == &engine::typeInfo<DateTime>()) return visit(*static_cast<DateTime*>(value), place);
    if (&type == &engine::typeInfo<engine::Ref<PlayerClockData>>()) return;
    const bool isReference = type.kind == Kind::Reference;
    if (isReference || type.kind == Kind::Record) {
        void* record = isReference ? type.target(value) : value;
        if (!record) return;
        for (const engine::FieldInfo& field : type.record().fields)
            if (!SavedNames::IsOfSeason(type, field.name) && !SavedNames::TellsPlayersApart(field.name))
                EachTime(*field.type, field.in(record), {&place, field.name}, visit);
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

/// The device slept, the game was closed, or somebody set the clock.
class Jump {
public:
    Jump(DateTime from, DateTime to, const PlayerClockData& clock) : _from(from), _to(to), _clock(clock) {}

    double Seconds() const { return (_to - _from).totalSeconds(); }
    /// Surely set; forward only if a clock that was set back shows again what it had shown before.
    bool IsSet() const { return Seconds() < 0 || HasCaughtUp(); }

    /// What is left of a time that the jump may change; none when there is nothing to correct.
    engine::Ref<PlayerTimeLeftData> LeftOf(DateTime time, const engine::Ref<PlayerTimeLeftData>* known,
                                           bool isPaidFor) const {
        const bool isKnown = known && (*known)->Time == time;
        if (!isKnown && time <= std::min({_from, _to, HasCaughtUp() ? _clock.Since : _to})) return nullptr;
        const auto left = isKnown ? *known : engine::make<PlayerTimeLeftData>();
        if (!isKnown) left->Seconds = std::max((time - _from).totalSeconds(), 0.);
        if (!isKnown && known && isPaidFor) AddTo(*left, **known, time);
        if (IsSet()) NoteBefore(time, *left, isKnown);
        return left;
    }

    void Correct(DateTime& time, PlayerTimeLeftData& left, bool isKeptInDoubt) const {
        const DateTime was = time;
        time = std::min(Undone(left, isKeptInDoubt).value_or(time), _to + TimeSpan::fromSeconds(left.Seconds));
        CountOn(left);
        if (time != was) left.Before[int64_t(-Seconds())] = was;
        left.Time = time;
    }

    void Remember(PlayerClockData& clock) const {
        if (!HasCaughtUp()) clock.Ahead = std::max(clock.Ahead, int64_t(Seconds()));
        if (!IsSet() && clock.SetBy < 0) return;  // away, with a clock that is still behind
        const double forward = double(clock.SetBy);
        const bool isRightAgain = forward > 0 && std::abs(Seconds() + forward) < Inaccuracy(forward);
        clock.SetBy = int64_t(Seconds()) + (Seconds() < 0 ? std::min<int64_t>(clock.SetBy, 0) : 0);
        if (isRightAgain) clock.SetBy = 0;  // an absence of just as long is only an absence
        clock.Since = _to;
    }

private:
    bool HasCaughtUp() const {
        const double behind = double(-_clock.SetBy);
        return behind > 0 && ((_to - _clock.Since).totalSeconds() > behind - SECONDS_OF_A_JUMP || EndsDelay(behind));
    }

    /// For a way back of so many seconds.
    static double Inaccuracy(double turn) { return SECONDS_TO_SET_A_CLOCK + std::abs(turn) / 1000; }

    /// A clock that was set back by more than it can have been ahead was behind since then. Now it may be right, and
    /// the player was away for some time, too.
    bool EndsDelay(double behind) const {
        const double ahead = double(_clock.Ahead);
        return behind > ahead && Seconds() > behind - std::min(ahead, behind / 2) - Inaccuracy(behind);
    }

    /// Also where a clock that ran ahead let pass what was left.
    void AddTo(PlayerTimeLeftData& left, const PlayerTimeLeftData& known, DateTime time) const {
        const TimeSpan bought = time - std::max(known.Time, _from);
        const double passed = known.Seconds - std::max((known.Time - _from).totalSeconds(), 0.);
        left.Seconds += std::clamp(passed, 0., SECONDS_OF_A_MEMBERSHIP);
        const auto add = [&](int64_t turn, DateTime before) {
            left.Before[turn] = std::max(before, _from + TimeSpan::fromSeconds(double(turn))) + bought;
        };
        if (_clock.SetBy > 0) add(-_clock.SetBy, known.Time);
        for (const auto& [turn, before] : known.Before) add(turn, before);
    }

    /// What the time is by the clock as it was before it was last set: what happened since then happened there, too.
    void NoteBefore(DateTime time, PlayerTimeLeftData& left, bool isKnown) const {
        if (_clock.SetBy == 0 || left.Before.contains(-_clock.SetBy)) return;
        const bool isNew = time > _clock.Since && (_clock.SetBy < 0 ? left.Before.empty() : !isKnown);
        left.Before[-_clock.SetBy] = isNew ? time - TimeSpan::fromSeconds(double(_clock.SetBy)) : time;
    }

    /// The ways back to what the clock showed earlier have become longer or shorter. The last ones are kept.
    void CountOn(PlayerTimeLeftData& left) const {
        constexpr size_t most = 3;
        auto counted = decltype(left.Before)::make();
        for (const auto& [turn, before] : left.Before) {
            const int64_t now = IsSet() ? turn - int64_t(Seconds()) : turn;
            if (IsSet() ? std::abs(double(now)) > SECONDS_OF_A_JUMP : now > 0 && before > _to) counted[now] = before;
        }
        while (counted.size() > most) counted.remove(counted.begin()->first);
        left.Before = counted;
    }

    /// The clock shows again what it showed before it was set. Nobody stays away for just as long by chance.
    std::optional<DateTime> Undone(const PlayerTimeLeftData& left, bool isKeptInDoubt) const {
        std::optional<DateTime> undone;
        double closest = std::numeric_limits<double>::max();
        for (const auto& [turn, before] : left.Before) {
            const double beyond = Seconds() - double(turn);
            const bool isThisWay = (turn > 0) == (Seconds() > 0);
            const bool isThere =
                std::abs(beyond) < Inaccuracy(double(turn)) || EndsDelay(double(turn)) || (isKeptInDoubt && beyond > 0);
            if (!isThisWay || !isThere || std::abs(beyond) >= closest) continue;
            closest = std::abs(beyond);
            undone = before;
        }
        return undone;
    }

    DateTime _from, _to;
    const PlayerClockData& _clock;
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
    EachTime(player, Device.get(), [now](DateTime& time, const SavedPlace& place) {
        if (time > now && SavedNames::HadHappened(place)) time = now;
    });
}

bool SavedTimes::Follow(PlayerData& player) {
    PlayerClockData& clock = *player.General()->Clock;
    const DateTime now = Get<TimeManager>().Now();
    const Jump jump(std::exchange(_seen, now), now, clock);
    if (std::abs(jump.Seconds()) < SECONDS_OF_A_JUMP) return false;
    const auto kept = decltype(clock.TimesLeft)::make();
    EachTime(player, Device.get(), [&](DateTime& time, const SavedPlace& place) {
        const std::string name = place.Text();
        const engine::Ref<PlayerTimeLeftData> left =
            jump.LeftOf(time, clock.TimesLeft.find(name), SavedNames::IsPaidFor(place));
        if (!left) return;
        jump.Correct(time, *left, SavedNames::IsHisUntilThen(place));
        if (left->Seconds > SECONDS_OF_A_JUMP || left->Before.size() > 0) kept[name] = left;
    });
    clock.TimesLeft = kept;
    clock.Seen = now;  // together with the times: the game may end at once
    jump.Remember(clock);
    return true;
}

}  // namespace Runtime
