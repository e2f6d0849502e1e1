/*
 * Lets one set of live fields and balances serve several seasons of an event in turn. Fields and
 * Balances collect what belongs to a season and have to be called before a switch, since only what
 * they collected is stored. ChangeTo and Leave write those values as text into the player's clock
 * data, the latest in front; ChangeTo and ReturnTo read a season back into the live data. Each
 * stored season notes which one followed it, so the front one tells which is running. A separate
 * list per event remembers paid seasons.
 */
#include "data/operations/SeasonShelf.h"

#include <algorithm>

#include "core/Get.h"
#include "core/time/TimeManager.h"
#include "data/documents/BasePlayerComponent.h"
#include "data/documents/PlayerData.h"
#include "data/documents/PlayerGeneralData.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/save/SaveLoadManager.h"
#include "data/save/SavedNames.h"
#include "engine/base/Log.h"
#include "engine/json/Json.h"
#include "engine/reflect/Enum.h"

namespace Runtime {

using engine::Ref;

namespace {

using Seasons = std::vector<Ref<PlayerSeasonAsideData>>;

// `MOST_ASIDE` includes the season at the front, so at most two are kept as older ones.
constexpr size_t MOST_ASIDE = 3, MOST_PAID = 8;

PlayerClockData& ClockData() { return *Get<SaveLoadManager>().PlayerData->General()->Clock; }
// Returned by value, yet it is a handle: Keep and ReturnTo change the document's own map through
// it.
engine::Map<std::string, Ref<PlayerSeasonAsideData>> Shelves() { return ClockData().Seasons; }

/// The last one first.
Seasons SeasonsAside(const std::string& event) {
    Seasons seasons;
    if (const Ref<PlayerSeasonAsideData>* last = Shelves().find(event)) seasons.push_back(*last);
    if (const auto* older = ClockData().OlderSeasons.find(event))
        seasons.insert(seasons.end(), older->begin(), older->end());
    return seasons;
}

// Needs at least one season, which PutAside ensures by inserting first. Of four seasons the first
// goes to `Seasons`, the second and third to `OlderSeasons`, and the fourth is dropped.
void Keep(const std::string& event, const Seasons& seasons) {
    const auto end = seasons.begin() + std::ptrdiff_t(std::min(seasons.size(), MOST_ASIDE));
    Shelves()[event] = seasons.front();
    ClockData().OlderSeasons[event] = engine::List<Ref<PlayerSeasonAsideData>>::make({seasons.begin() + 1, end});
}

/// Takes it from the shelf, if it stands there.
Ref<PlayerSeasonAsideData> Take(Seasons& seasons, int64_t seasonId) {
    const auto found = std::ranges::find(seasons, seasonId, &PlayerSeasonAsideData::SeasonId);
    if (found == seasons.end()) return nullptr;
    // A copy of the reference, because erasing makes `found` invalid.
    const Ref<PlayerSeasonAsideData> season = *found;
    seasons.erase(found);
    return season;
}

// Balances are saved under the number of the enum value, so renumbering `MoneyType` would give
// stored amounts to other money.
std::string NameOf(MoneyType money) { return "balance " + std::to_string(int(money)); }

}  // namespace

SeasonShelf& SeasonShelf::Fields(const engine::RecordInfo& info, void* record, std::string_view prefix) {
    static const engine::RecordInfo& ofAllDocuments = engine::recordInfo<BasePlayerComponent>();
    // Takes the fields with this prefix that belong to a season, but none that all documents
    // share. The addresses point into `record`, which must therefore outlive this shelf.
    for (const engine::FieldInfo& field : info.fields)
        if (field.name.starts_with(prefix) && SavedNames::GoesWithItsSeason(field.name) &&
            !ofAllDocuments.find(field.name))
            _values.push_back({std::string(field.name), field.type, field.in(record)});
    return *this;
}

SeasonShelf& SeasonShelf::Balances(std::initializer_list<MoneyType> money) {
    _balances.insert(_balances.end(), money);
    return *this;
}

bool SeasonShelf::Holds(const std::string& event, int64_t seasonId) {
    const Seasons seasons = SeasonsAside(event);
    // A season can be stored and running at once, and then it doesn't count as held. The count
    // comes first, so `front()` is never asked of an empty list.
    return std::ranges::count(seasons, seasonId, &PlayerSeasonAsideData::SeasonId) > 0 &&
           seasons.front()->RunningSeasonId != seasonId;
}

std::optional<int64_t> SeasonShelf::FirstSince(const std::string& event, int64_t seasonId) {
    std::optional<int64_t> first;
    for (const Ref<PlayerSeasonAsideData>& season : SeasonsAside(event))
        if (season->SeasonId >= seasonId) first = season->SeasonId;
    return first;
}

std::optional<int64_t> SeasonShelf::Unfinished(const std::string& event, int64_t seconds) {
    const auto isNow = [seconds, now = Get<TimeManager>().NowInSeconds()](int64_t start) {
        // The id of a season is its start in seconds, and the end is excluded. With a length of
        // 100 and a time of 1050, a start at 1000 is still on, while one at 950 is over.
        return start <= now && now - start < seconds;
    };
    const Seasons seasons = SeasonsAside(event);
    // Nothing is left unfinished while the season that runs is itself within its time.
    if (seasons.empty() || isNow(seasons.front()->RunningSeasonId)) return {};
    const auto found = std::ranges::find_if(seasons, isNow, &PlayerSeasonAsideData::SeasonId);
    return found == seasons.end() ? std::nullopt : std::optional((*found)->SeasonId);
}

void SeasonShelf::PutAside(Seasons& seasons, int64_t seasonId, int64_t nextSeasonId) const {
    const auto season = engine::make<PlayerSeasonAsideData>();
    season->SeasonId = seasonId;
    season->RunningSeasonId = nextSeasonId;
    season->Values = decltype(season->Values)::make();
    // Reads the live values, so this must happen before Restore overwrites them.
    for (const Saved& saved : _values) season->Values[saved.name] = engine::json::write(*saved.type, saved.value);
    for (const MoneyType money : _balances)
        season->Values[NameOf(money)] = Get<SaveLoadManager>().PlayerResourceOperation->GetResource(money).toString();
    // An earlier copy of the same season is removed, so each one stands on the shelf once, with
    // its latest values.
    Take(seasons, seasonId);
    seasons.insert(seasons.begin(), season);
    Keep(_event, seasons);
}

bool SeasonShelf::Restore(const Ref<PlayerSeasonAsideData>& season) const {
    // False means that nothing was stored and the live values are untouched; beginning the season
    // anew is then up to the caller.
    if (!season || !season->Values) return false;
    for (const Saved& saved : _values) {
        const std::string* text = season->Values.find(saved.name);
        // A field that wasn't stored with the season keeps its present value.
        if (!text) continue;
        // Where the text has nothing, nothing may stay of the other season.
        if (saved.type->clear) saved.type->clear(saved.value);
        // Caught for each field, so one unreadable text doesn't keep the others from being
        // restored.
        try {
            engine::json::read(*text, *saved.type, saved.value, engine::json::Source::Progress);
        } catch (const engine::json::JsonError&) {
            engine::log::exception(saved.name + " of a season that stood aside begins anew");
        }
    }
    // Not only `_balances`: a season in another look has other coins.
    for (const engine::EnumEntry& money : engine::enumInfo<MoneyType>().entries())
        if (const std::string* amount = season->Values.find(NameOf(MoneyType(money.value))))
            Get<SaveLoadManager>().PlayerResourceOperation->SetResource(
                MoneyType(money.value), engine::BigInt::parse(*amount).value_or(0), false);
    return true;
}

int64_t SeasonShelf::IdOfPeriod(int64_t number, int64_t seconds, engine::DateTime countedFrom) {
    // A period's id is its start, as Unfinished expects: period 3 of 100 seconds each, counted
    // from 1000, has the id 1300.
    return countedFrom.unixSeconds() + number * seconds;
}

bool SeasonShelf::ChangePeriodTo(int64_t seasonId, int64_t runningSeasonId) const {
    const Seasons seasons = SeasonsAside(_event);
    // What the shelf noted at the last switch goes before the caller's idea of the running season,
    // which counts only while the shelf is empty.
    return ChangeTo(seasonId, seasons.empty() ? runningSeasonId : seasons.front()->RunningSeasonId);
}

bool SeasonShelf::ChangeTo(int64_t seasonId, int64_t runningSeasonId) const {
    if (runningSeasonId == seasonId) return true;
    Seasons seasons = SeasonsAside(_event);
    // Taken out before the running season goes in; otherwise a full shelf could drop the very
    // season that is wanted. With B, C, D aside and A running, a change to D leaves A, B, C.
    const Ref<PlayerSeasonAsideData> known = Take(seasons, seasonId);
    PutAside(seasons, runningSeasonId, seasonId);
    return Restore(known);
}

void SeasonShelf::Leave(int64_t seasonId) const {
    Seasons seasons = SeasonsAside(_event);
    // The 0 notes that no season follows. The live values are stored but not cleared.
    PutAside(seasons, seasonId, 0);
}

void SeasonShelf::ReturnTo(int64_t seasonId) const {
    Seasons seasons = SeasonsAside(_event);
    // Empties the whole shelf of this event, so the other seasons are forgotten too. `seasons` is
    // a copy and still has the wanted one; if it isn't there, the live values stay.
    Shelves().remove(_event);
    ClockData().OlderSeasons.remove(_event);
    Restore(Take(seasons, seasonId));
}

void SeasonShelf::NotePaid(const std::string& event, int64_t seasonId) {
    if (HasPaid(event, seasonId)) return;
    engine::List<int64_t>& paid = ClockData().PaidSeasons[event];
    // A new entry of the map is a list without storage, which has to be made before use.
    if (!paid) paid = engine::List<int64_t>::make();
    // At eight entries the oldest makes room, so HasPaid knows only the latest eight of an event.
    if (paid.size() >= MOST_PAID) paid.items().erase(paid.begin());
    paid.add(seasonId);
}

bool SeasonShelf::HasPaid(const std::string& event, int64_t seasonId) {
    const engine::List<int64_t>* paid = ClockData().PaidSeasons.find(event);
    return paid && *paid && paid->contains(seasonId);
}

}  // namespace Runtime
