/*
 * Sets the seed, the frame budget and the time zone anew before each test's fixture is made, so
 * that what an earlier test left behind has no effect on the next.
 */
#include "SameEachTime.h"

#include <gtest/gtest.h>

#include <cstdlib>

#include "core/FrameBudget.h"
#include "engine/Random.h"

static std::uint64_t Wish(const char* variable, std::uint64_t usual) {
    const char* wish = std::getenv(variable);
    return wish ? std::strtoull(wish, nullptr, 10) : usual;
}

DateTime DateOfTests() {
    constexpr std::uint64_t kWednesdayNoon = 1'799'841'600;  // 13 January 2027
    return DateTime::FromUnix(static_cast<std::int64_t>(Wish("TEST_DATE", kWednesdayNoon)));
}

class SameEachTime : public testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override {
        Random::Seed(Wish("TEST_SEED", 1));
        FrameBudget::piecesPerFrame = 4;
        const char* zone = std::getenv("TEST_ZONE");
        setenv("TZ", zone ? zone : "UTC", 1);
        tzset();
    }
};

// Runs while the program's globals are made, thus before the tests start. GoogleTest's list takes
// ownership of the listener.
static const bool isHeard = (testing::UnitTest::GetInstance()->listeners().Append(new SameEachTime), true);
