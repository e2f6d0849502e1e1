/*
 * Keeps three sets of values: defaults, fetched and active. A fetch fills only the second, so
 * nothing that the game reads changes until activate. Lookups go through value, and getString also
 * turns a season rule into a list for the time asked.
 */
#include "engine/services/RemoteConfig.h"

#include <cmath>

#include "engine/base/Log.h"
#include "engine/frame/FrameLoop.h"

namespace engine {
namespace {

constexpr int PastSeasons = 4, ComingSeasons = 2;

}  // namespace

// With "first" 2026-01-05, "every_days" 7 and "days" 6, on 2026-02-10 36 days have passed and 36 /
// 7 gives season 5, from 02-09 to 02-15. The list then runs from season 1 to season 7.
json::Value expandSeasons(const json::Value& rule, DateTime now) {
    DateTime first;
    // Without "days" a season lasts until the next one begins.
    const double every = rule["every_days"].number(), days = rule["days"].number(every);
    if (!fromText(rule["first"].text(), first) || every <= 0) throw std::runtime_error("a season rule is incomplete");
    // Rounded down, not towards zero: three days before the first season is -1, not 0.
    const int64_t current = int64_t(std::floor((now - first).totalDays() / every));
    json::Value::Array seasons;
    // No season comes before the first. Long before it the list is empty: with `current` -3 the
    // end is -1.
    for (int64_t index = std::max<int64_t>(0, current - PastSeasons); index <= current + ComingSeasons; ++index) {
        const DateTime start = first + TimeSpan::fromDays(double(index) * every);
        const json::Value& firstId = rule["first_id"];
        // A start at 2026-01-05T00:00Z gives the id 490992; with "first_id" 10, season 5 gets 15.
        json::Value::Object season{{"id", firstId.isNull() ? start.unixSeconds() / 3600 : firstId.integer() + index}};
        for (const char* name : {"data_id", "visual_id"})
            if (const auto* ids = rule[name].as<json::Value::Array>(); ids && !ids->empty())
                season.emplace_back(name, (*ids)[size_t(index) % ids->size()]);
        season.emplace_back("start_time", start);
        season.emplace_back("end_time", start + TimeSpan::fromDays(days));
        seasons.emplace_back(std::move(season));
    }
    return seasons;
}

Task<> RemoteConfig::fetch(double timeoutSeconds) {
    const Task<std::string> text = read_();
    const double end = frameTime().unscaledTime + timeoutSeconds;
    const auto isOver = [text, end] { return text.isDone() || frameTime().unscaledTime >= end; };
    co_await waitUntil(isOver);
    if (!text.isDone()) throw std::runtime_error("the remote configuration didn't answer in time");
    // Assigned only once the text has been parsed, so a failed fetch leaves the earlier fetched
    // values in place.
    fetched_ = json::Value::parse(text.result());
}

// A null among the active values counts as missing and gives way to the default. The reference
// leads into the members, so it must not be kept across activate or setDefaults.
const json::Value& RemoteConfig::value(const std::string& key) const {
    const json::Value& active = active_[key];
    return active.isNull() ? defaults_[key] : active;
}

std::string RemoteConfig::getString(const std::string& key, DateTime now) const {
    const json::Value& found = value(key);
    if (found.as<json::Value::Array>()) return found.toJson();
    if (!found.as<json::Value::Object>()) return found.text();
    const json::Value* seasons = found.find("seasons");
    if (!seasons || !seasons->as<json::Value::Object>()) return found.toJson();
    // A copy, so the rule itself stays and is worked out anew for each `now`.
    json::Value calendar = found;
    calendar.set("seasons", expandSeasons(*seasons, now));
    return calendar.toJson();
}

}  // namespace engine
