#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "ui/features/settings/UIGraphicsSetupWindow.h"

// Measures how well this device plays a fixed scene in an empty field, and picks the graphics for it. It is added to
// the main object for one run, since the way leads through several scenes.
class BenchmarkTester : public NorwendBehaviour {
public:
    enum class BenchmarkResult { Best, Good, Normal, Bad, Worst };
    using GraphicsQuality = UIGraphicsSetupWindow::GraphicsQuality;

    float AverageFps = 0;  // the scene's own command writes it

    // A dry run changes no settings.
    void Execute(bool isDryRun, const Callback<>& onComplete);
    BenchmarkResult GetBenchmarkResult() const;
    static GraphicsQuality GetRecommendGraphicsSettings(BenchmarkResult result);
    static std::string GetSettingLabel(GraphicsQuality quality);

private:
    Routine ExecuteBenchmarkTest(bool isDryRun, Callback<> onComplete);
    Routine Measure();
    Routine ShowCommonResult(BenchmarkResult result, Callback<> onComplete);
    Routine ShowResultForAWhile(std::string text);
    Routine RecommendStandalone(BenchmarkResult result, Callback<> onComplete);

    bool isPlayed_ = false, isBack_ = false, isAnswered_ = false;
};
