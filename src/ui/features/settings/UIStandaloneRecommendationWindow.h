#pragma once
#include "ui/features/settings/BenchmarkTester.h"
#include "ui/windows/WindowBase.h"

class Label;

// Tells how well this device plays the game, and that there is a version for computers.
class UIStandaloneRecommendationWindow : public WindowBase {
public:
    using BenchmarkResult = BenchmarkTester::BenchmarkResult;

    static void Show();  // after a benchmark that was skipped
    static void Show(BenchmarkResult result, float averageFrameRate);
    void Setup();
    void Setup(BenchmarkResult result, float averageFrameRate);

private:
    void Fill(const std::string& text);
    void OnClickDownload();
    void OnClickOrisonSite();

    Bound<Label> resultLabel{"resultLabel"}, additionalExplanationLabel{"additionalExplanationLabel"},
        additionalExplanationLabel2{"additionalExplanationLabel2"};
    Bound<SceneObject> supportRoot{"supportRoot"}, notSupportRoot{"notSupportRoot"};
    BackHandler onClickDownload_{"OnClickDownload", this, &UIStandaloneRecommendationWindow::OnClickDownload};
    Handler onClickOrisonSite_{"OnClickOrisonSite", this, &UIStandaloneRecommendationWindow::OnClickOrisonSite};

    BenchmarkResult benchmarkResult = BenchmarkResult::Normal;
};
