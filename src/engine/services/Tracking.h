#pragma once
#include <filesystem>
#include <fstream>
#include <map>
#include <optional>
#include <string>

#include "engine/json/Value.h"

namespace engine {

/// Tells what players do, so that the game can be made better.
class Analytics {
public:
    using Parameters = json::Value::Object;  ///< texts, whole numbers and doubles, in order

    virtual ~Analytics() = default;
    virtual void logEvent(const std::string& name, Parameters parameters) = 0;
    virtual void setUserProperty(const std::string& name,
                                 const std::optional<std::string>& value) = 0;  ///< none clears
    virtual void setUserId(const std::string& id) = 0;
    virtual void setCollection(bool on) = 0;
    virtual void setSessionTimeout(double seconds) = 0;
};

/// Tells which advertisement brought a player.
class Attribution {
public:
    virtual ~Attribution() = default;
    virtual void send(const std::string& name, const std::map<std::string, std::string>& values) = 0;
    /// What one advertisement has earned, in US dollars. Unless a service has a call for that, it is an event.
    virtual void reportAdRevenue(const std::string& network, const std::string& mediation, double revenue,
                                 std::map<std::string, std::string> values);
};

class CrashReports {
public:
    virtual ~CrashReports() = default;
    virtual void setUserId(const std::string& id) = 0;
};

/// All three without any server: lines in a file on this device, which never leave it. The file starts anew when it is
/// full; the one before is kept.
class TrackingLog final : public Analytics, public Attribution, public CrashReports {
public:
    explicit TrackingLog(std::filesystem::path file, size_t longest = 1 << 20);

    void logEvent(const std::string& name, Parameters parameters) override;
    void setUserProperty(const std::string& name, const std::optional<std::string>& value) override;
    void setUserId(const std::string& id) override { userId_ = id; }
    void setCollection(bool on) override { isOn_ = on; }
    void setSessionTimeout(double) override {}  // a file has no sessions
    void send(const std::string& name, const std::map<std::string, std::string>& values) override;

private:
    void write(const char* kind, const std::string& name, json::Value values);

    std::filesystem::path file_;
    size_t longest_;
    std::ofstream stream_;
    json::Value::Object properties_;
    std::string userId_;
    bool isOn_ = true;
};

}  // namespace engine
