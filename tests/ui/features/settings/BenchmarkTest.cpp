/*
 * Checks how an average frame rate is put into a class by limits from the master data, and how
 * FPSCounter measures that rate. The counter is one shared object, switched on and off by
 * SetActive.
 */
#include "app/FPSCounter.h"
#include "tests/GameTest.h"
#include "tests/masterdata/MasterDataTest.h"
#include "ui/features/settings/BenchmarkTester.h"

using Result = BenchmarkTester::BenchmarkResult;

class BenchmarkTest : public GameTest {};

TEST_F(BenchmarkTest, AverageOnTheBorderIsInTheLowerClass) {
    const MasterData data(R"({"GameSettings": {
        "BENCHMARK_ANDROID_BEST_SCORE": ["50"], "BENCHMARK_ANDROID_GOOD_SCORE": ["40"],
        "BENCHMARK_ANDROID_NORMAL_SCORE": ["30"], "BENCHMARK_ANDROID_BAD_SCORE": ["20"]}})");
    auto& tester = scene.Root().Add<BenchmarkTester>();
    // A limit has to be exceeded: 50.5 is Best but 50 is Good, and 30 falls to Bad.
    for (const auto& [fps, result] : {std::pair(50.5f, Result::Best),
                                      {50, Result::Good},
                                      {31, Result::Normal},
                                      {30, Result::Bad},
                                      {20, Result::Worst}}) {
        tester.AverageFps = fps;
        EXPECT_EQ(tester.GetBenchmarkResult(), result) << fps;
    }
}

TEST_F(BenchmarkTest, FramesAreCountedInHalfSeconds) {
    FPSCounter::SetActive(true);
    const auto counter = FPSCounter::GetInstance();
    FPSCounter::SetActive(true);
    EXPECT_EQ(FPSCounter::GetInstance(), counter);
    // 32 frames of 1/64 second fill exactly half a second, with no rounding. The expected values
    // are about 62.06 and 60.24.
    for (int i = 0; i < 32; ++i)
        scene.Frame(1 / 64.0f);
    EXPECT_FLOAT_EQ(counter->CurrentFps, 64 * 32 / 33.0f);  // the count of frames begins at one
    EXPECT_FLOAT_EQ(counter->AverageFps(), 64 * 32 / 34.0f);
    scene.Frame(0.1f);
    EXPECT_FLOAT_EQ(counter->AverageFps(), 64 * 32 / 34.0f);  // not over yet
    FPSCounter::SetActive(false);
    EXPECT_FALSE(FPSCounter::GetInstance());
}
