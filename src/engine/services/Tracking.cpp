/*
 * Writes analytics and attribution as lines of JSON to a local file. Events, properties and
 * attribution values all end in `write`, which adds the time and the user and starts a new file
 * once the present one is long enough.
 */
#include "engine/services/Tracking.h"

#include "engine/time/DateTime.h"

namespace engine {

TrackingLog::TrackingLog(std::filesystem::path file, size_t longest) : file_(std::move(file)), longest_(longest) {
    if (!file_.parent_path().empty()) std::filesystem::create_directories(file_.parent_path());
    stream_.open(file_, std::ios::app);
}

void TrackingLog::logEvent(const std::string& name, Parameters parameters) {
    if (!isOn_) return;
    write("event", name, std::move(parameters));
}

void TrackingLog::setUserProperty(const std::string& name, const std::optional<std::string>& value) {
    // The members move into a JSON value for its lookup by name and move back below, so no return
    // may come in between.
    json::Value properties(std::move(properties_));
    // Callers repeat all of them before each event: only what changed is written.
    const bool isNew = value ? properties[name].text() != *value : !properties[name].isNull();
    properties.set(name, value ? json::Value(*value) : json::Value());
    properties_ = std::move(*properties.as<json::Value::Object>());
    if (isNew && isOn_) write("property", name, value ? json::Value(*value) : json::Value());
}

void Attribution::reportAdRevenue(const std::string& network, const std::string& mediation, double revenue,
                                  std::map<std::string, std::string> values) {
    // Inserting leaves keys that are there already: a caller's own "currency" wins over the one
    // given here.
    values.insert({{"monetization_network", network},
                   {"mediation_network", mediation},
                   {"currency", "USD"},
                   {"revenue", json::Value(revenue).toJson()}});
    send("ad_revenue", values);
}

void TrackingLog::send(const std::string& name, const std::map<std::string, std::string>& values) {
    json::Value::Object members;
    for (const auto& [key, value] : values) members.emplace_back(key, value);
    write("attribution", name, std::move(members));
}

void TrackingLog::write(const char* kind, const std::string& name, json::Value values) {
    json::Value::Object line{{"time", DateTime::utcNow()}, {kind, name}, {"values", std::move(values)}};
    if (!userId_.empty()) line.emplace_back("user", userId_);
    // Flushed line by line, so that a crash of the game loses none written before it.
    stream_ << json::Value(std::move(line)).toJson() << '\n' << std::flush;
    if (!stream_) return stream_.clear();  // a full disk has room again some time
    // The line that reaches the limit still belongs to the old file, which may thus be a little
    // longer than `longest_`.
    if (size_t(stream_.tellp()) < longest_) return;
    // Closed first, because Windows doesn't rename a file that is open like this.
    stream_.close();
    std::error_code ignored;  // then the old lines stay in front
    std::filesystem::rename(file_, file_.string() + ".old", ignored);
    stream_.open(file_, std::ios::app);
}

}  // namespace engine
