#pragma once
#include <cstdlib>
#include <ctime>
#include <string>

/// Runs with a time zone and goes back to the old one.
struct Zone {
    explicit Zone(const std::string& name) { choose(name); }
    ~Zone() { choose(old_); }

private:
    static void choose(const std::string& name) {
        setenv("TZ", name.c_str(), 1);
        tzset();
    }

    const std::string old_ = std::getenv("TZ");  // main() has set one
};
