#pragma once
#include <cstdlib>
#include <ctime>

/// Runs with a time zone and goes back to the old one.
struct Zone {
    explicit Zone(const char* name) {
        setenv("TZ", name, 1);
        tzset();
    }
    ~Zone() {
        unsetenv("TZ");
        tzset();
    }
};
