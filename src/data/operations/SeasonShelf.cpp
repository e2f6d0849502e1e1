#include "data/operations/SeasonShelf.h"

#include "core/Get.h"
#include "core/time/TimeManager.h"
#include "data/documents/BasePlayerComponent.h"
#include "data/documents/PlayerData.h"
#include "data/documents/PlayerGeneralData.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/json/Json.h"

namespace Runtime {

using engine::Ref;

namespace {

engine::Map<std::string, Ref<PlayerSeasonAsideData>> Shelves() {
    return Get<SaveLoadManager>().PlayerData->General()->Clock->Seasons;
}

/// Not what the season before still owes, nor rankings, which are read anew.
bool GoesAlong(std::string_view name) {
    return name.find("Prev") == name.npos && !name.ends_with("RankOrder") && name.find("CacheRank") == name.npos;
}

std::string NameOf(MoneyType money) { return "balance " + std::to_string(int(money)); }

}  // namespace

SeasonShelf& SeasonShelf::Fields(const engine::RecordInfo& info, void* record, std::string_view prefix) {
    static const engine::RecordInfo& ofAllDocuments = engine::recordInfo<BasePlayerComponent>();
    for (const engine::FieldInfo& field : info.fields)
        if (field.name.starts_with(prefix) && GoesAlong(field.name) && !ofAllDocuments.find(field.name))
            _values.push_back({std::string(field.name), field.type, field.in(record)});
    return *this;
}

SeasonShelf& SeasonShelf::Balances(std::initializer_list<MoneyType> money) {
    _balances.insert(_balances.end(), money);
    return *this;
}

bool SeasonShelf::Holds(const std::string& event, int64_t seasonId) {
    const Ref<PlayerSeasonAsideData>* shelf = Shelves().find(event);
    return shelf && (*shelf)->SeasonId == seasonId && (*shelf)->RunningSeasonId != seasonId;
}

std::optional<int64_t> SeasonShelf::Aside(const std::string& event) {
    const Ref<PlayerSeasonAsideData>* shelf = Shelves().find(event);
    return shelf && (*shelf)->SeasonId ? std::optional((*shelf)->SeasonId) : std::nullopt;
}

std::optional<int64_t> SeasonShelf::Unfinished(const std::string& event, int64_t seconds) {
    const std::optional<int64_t> start = Aside(event);
    const int64_t now = Get<TimeManager>().NowInSeconds();
    return start && *start <= now && now - *start < seconds ? start : std::nullopt;
}

bool SeasonShelf::ChangeTo(int64_t seasonId, int64_t runningSeasonId) const {
    PlayerResourceOperation& purse = *Get<SaveLoadManager>().PlayerResourceOperation;
    const auto aside = engine::make<PlayerSeasonAsideData>();
    aside->SeasonId = runningSeasonId;
    aside->RunningSeasonId = seasonId;
    aside->Values = decltype(aside->Values)::make();
    for (const Saved& saved : _values) aside->Values[saved.name] = engine::json::write(*saved.type, saved.value);
    for (const MoneyType money : _balances) aside->Values[NameOf(money)] = purse.GetResource(money).toString();

    const Ref<PlayerSeasonAsideData> known = std::exchange(Shelves()[_event], aside);
    if (known && runningSeasonId == seasonId)
        aside->SeasonId = known->RunningSeasonId;  // the clock doesn't tell any more
    if (!known || known->SeasonId != seasonId || !known->Values) return false;
    for (const Saved& saved : _values) {
        const std::string* text = known->Values.find(saved.name);
        if (!text) continue;
        // Where the text has nothing, nothing may stay of the other season.
        if (saved.type->clear) saved.type->clear(saved.value);
        engine::json::read(*text, *saved.type, saved.value);
    }
    for (const MoneyType money : _balances)
        if (const std::string* amount = known->Values.find(NameOf(money)))
            purse.SetResource(money, engine::BigInt::parse(*amount).value_or(0), false);
    return true;
}

}  // namespace Runtime
