/*
 * Checks that the profiler picks the longest frame and names both the function that waited in it
 * and its caller.
 */
#include <gtest/gtest.h>

#include <thread>

#include "engine/Profiler.h"

__attribute__((noinline)) static void WaitForADisk(int milliseconds) {
    std::this_thread::sleep_for(std::chrono::milliseconds(milliseconds));
    // Also keeps the sleep from becoming a tail call, which would take this function off the
    // stack. LoadPictures needs the same to appear as the caller.
    asm volatile("");  // it returns here
}
__attribute__((noinline)) static void LoadPictures(int milliseconds) {
    WaitForADisk(milliseconds);
    asm volatile("");
}

TEST(ProfilerTest, TheLongestFrameIsToldWithWhoWaitedAndWhoCalledHim) {
    Profiler::Begin();
    WaitForADisk(20);
    Profiler::NextFrame();
    LoadPictures(300);
    Profiler::NextFrame();
    WaitForADisk(20);
    // Closes the third frame, which had no NextFrame; a second End has nothing to report.
    const std::string report = Profiler::End();
    const std::string begin = "The longest of 3 frames took ";
    ASSERT_TRUE(report.starts_with(begin)) << report;
    EXPECT_GE(std::stoi(report.substr(begin.size())), 300) << report;
    const std::size_t caller = report.find("ms LoadPictures(int)\n"), called = report.find("ms WaitForADisk(int)\n");
    EXPECT_LT(caller, called) << report;
    EXPECT_LT(called, report.find("All of them")) << report;
    EXPECT_EQ(Profiler::End(), "");
}
