#include "LoadingWindow.h"

#include "ScreenCover.h"
#include "core/LayerUtility.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Panel.h"
#include "engine/Slider.h"
#include "engine/Time.h"
#include "masterdata/TextOf.h"
#include "models/UITextAnalysis.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(LoadingWindow);

void LoadingWindow::OnDefaultBuild() {
    GetObject().layer = Norwend::Zoz::LayerUtility::GuiCommon.Layer();
    GetObject().Require<Panel>().depth = ScreenCover::kLoadingDepth;
    AddScreenCover(GetObject(), 1);
}

void LoadingWindow::SetProgress(float rate, bool isImmediate) {
    targetProgress = Maths::Clamp01(rate);
    if (isImmediate)
        ShowProgress(targetProgress);
}

void LoadingWindow::OnFrame() {
    const float value = loadingProgressBar->Value(), way = targetProgress - value;
    if (way <= 0)
        return;
    const Clock& clock = Time::GetClock();
    const float frames = clock.delta * static_cast<float>(clock.targetRate > 0 ? clock.targetRate : 60);
    ShowProgress(value + way * Maths::Clamp01(1 - std::pow(1 - loadingProgressBarSpeed, frames)));
}

void LoadingWindow::ShowProgress(float value) {
    UIUtility::SetActive(loadingProgressBar, true);
    UIUtility::SetActive(loadingProgressBarLabel, true);
    loadingProgressBar->SetValue(value);
    loadingProgressBarLabel->text =
        FormatText(Norwend::Zoz::TextOf("DIC_CMN_PERCENT_FORMAT1"), Maths::RoundToInt(value * 100));
}

void LoadingWindow::HideProgress() {
    targetProgress = 0;
    loadingProgressBar->SetValue(0);
    UIUtility::SetActive(loadingProgressBar, false);
    UIUtility::SetActive(loadingProgressBarLabel, false);
}

void LoadingWindow::ShowTip(const std::string& title, const std::string& text) {
    titleLabel->text = UITextAnalysis::Analysis(title);
    tipsLabel->text = UITextAnalysis::Analysis(text);
}

void LoadingWindow::Close() {
    WindowBase::Close();
    HideProgress();
}
