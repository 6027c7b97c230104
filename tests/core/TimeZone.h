/*
 * Sets the TZ variable while an object lives and puts the earlier text back in its destructor.
 */
#pragma once
#include <cstdlib>
#include <ctime>
#include <string>

// The device's time zone for a while.
class TimeZone {
public:
    explicit TimeZone(const std::string& zone) : before_(std::getenv("TZ") ? std::getenv("TZ") : "") { Set(zone); }
    ~TimeZone() { Set(before_); }
    TimeZone(const TimeZone&) = delete;

private:
    static void Set(const std::string& zone) {
        setenv("TZ", zone.c_str(), 1);
        // Makes the C library take up the changed variable.
        tzset();
    }
    std::string before_;
};
