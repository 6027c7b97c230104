#include <gtest/gtest.h>

#include <ctime>

#include "engine/Profiler.h"

__attribute__((noinline)) static unsigned WorkHard() {
    volatile unsigned sum = 0;
    const std::clock_t end = std::clock() + CLOCKS_PER_SEC / 5;
    while (std::clock() < end)
        for (unsigned i = 0; i < 200'000; ++i)
            sum = sum + i;
    return sum;
}

TEST(ProfilerTest, TheBusiestFunctionComesFirst) {
    Profiler::Begin();
    WorkHard();
    const std::string report = Profiler::End();
    EXPECT_NE(report.substr(0, report.find('\n')).find("WorkHard()"), report.npos) << report;
    EXPECT_EQ(Profiler::End(), "");
}
