#pragma once
#include <functional>
#include <string>

#include "engine/json/Value.h"
#include "engine/task/Scheduler.h"

namespace engine {

/// Values that the makers of the game may change without a new version. They answer what is active: the fetched values
/// after activate(), before that and after a failed fetch the defaults, else "", false and 0.
class RemoteConfig {
public:
    /// `read` gives a JSON object of all values; wherever it comes from.
    using Source = std::function<Task<std::string>()>;
    explicit RemoteConfig(Source read) : read_(std::move(read)) {}

    void setDefaults(json::Value::Object values) { defaults_ = std::move(values); }
    Task<> fetch(double timeoutSeconds = 10);
    void activate() { active_ = fetched_; }

    /// Objects and arrays as JSON, with the seasons around `now` in place of a rule.
    std::string getString(const std::string& key, DateTime now = DateTime::utcNow()) const;
    bool getBool(const std::string& key) const { return value(key).flag(); }
    int64_t getInt64(const std::string& key) const { return value(key).integer(); }
    double getDouble(const std::string& key) const { return value(key).number(); }

private:
    const json::Value& value(const std::string& key) const;

    Source read_;
    json::Value defaults_, fetched_, active_;
};

/// Calendars may be written as a rule in place of a list: "seasons": {"first": "2026-01-05T00:00:00Z", "every_days": 7,
/// "days": 6, "data_id": [1, 2], "visual_id": [1]}. It becomes the last four seasons, the current one and the next two,
/// the lists taken in turn. The hour in which a season begins is its id, so none comes again when a calendar changes;
/// with a "first_id" they are counted.
json::Value expandSeasons(const json::Value& rule, DateTime now);

}  // namespace engine
