#include "UIStandaloneRecommendationWindow.h"

#include "core/settings/Config.h"
#include "engine/ComponentType.h"
#include "engine/Device.h"
#include "engine/Label.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/TextOf.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/UIWebView.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIStandaloneRecommendationWindow);

using namespace Norwend::Zoz;

void UIStandaloneRecommendationWindow::Show() {
    WindowManager::CreateAndOpen<UIStandaloneRecommendationWindow>(
        [](UIStandaloneRecommendationWindow& window) { window.Setup(); });
}
void UIStandaloneRecommendationWindow::Show(BenchmarkResult result, float averageFrameRate) {
    WindowManager::CreateAndOpen<UIStandaloneRecommendationWindow>(
        [=](UIStandaloneRecommendationWindow& window) { window.Setup(result, averageFrameRate); });
}

void UIStandaloneRecommendationWindow::Setup() {
    benchmarkResult = BenchmarkResult::Normal;
    const auto chosen =
        static_cast<BenchmarkTester::GraphicsQuality>(Config::GetGameConfig().GlobalGraphicsSettingData.value());
    Fill(FormatText(TextOf("DIC_STANDALONE_RECOMMENDATION_BENCHMARK_SKIP"), BenchmarkTester::GetSettingLabel(chosen)));
}

void UIStandaloneRecommendationWindow::Setup(BenchmarkResult result, float averageFrameRate) {
    benchmarkResult = result;
    const auto quality = BenchmarkTester::GetRecommendGraphicsSettings(result);
    Fill(result == BenchmarkResult::Worst
             ? TextOf("DIC_STANDALONE_RECOMMENDATION_NOT_SUPPORT")
             : FormatText(TextOf("DIC_STANDALONE_RECOMMENDATION_SUPPORT"), static_cast<int>(averageFrameRate),
                          BenchmarkTester::GetSettingLabel(quality)));
}

void UIStandaloneRecommendationWindow::Fill(const std::string& text) {
    const bool isSupported = benchmarkResult != BenchmarkResult::Worst;
    UIUtility::SetLabelText(resultLabel, text);
    UIUtility::SetLabelText(additionalExplanationLabel,
                            TextOf(isSupported ? "DIC_STANDALONE_RECOMMENDATION_SUPPORT_ADDITIONAL"
                                               : "DIC_STANDALONE_RECOMMENDATION_NOT_SUPPORT_ADDTIONAL"));
    UIUtility::SetLabelText(additionalExplanationLabel2,
                            TextOf(isSupported ? "DIC_STANDALONE_RECOMMENDATION_SUPPORT_ADDTIONAL_2"
                                               : "DIC_STANDALONE_RECOMMENDATION_NOT_SUPPORT_ADDTIONAL_2"));
    UIUtility::SetActive(supportRoot, isSupported);
    UIUtility::SetActive(notSupportRoot, !isSupported);
}

void UIStandaloneRecommendationWindow::OnClickDownload() {
    Close();
}

void UIStandaloneRecommendationWindow::OnClickOrisonSite() {
    Device::OpenUrl(UIWebView::GetUrl(UIWebView::UrlType::Community) +
                    (benchmarkResult == BenchmarkResult::Worst
                         ? GameSettingsHelper::RecommedationStandaloneSpecNgUrl()
                         : GameSettingsHelper::RecommedationStandaloneSpecOkUrl()));
}
