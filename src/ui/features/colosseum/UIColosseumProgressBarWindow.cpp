#include "UIColosseumProgressBarWindow.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Slider.h"
#include "engine/TextFormat.h"
#include "masterdata/TextOf.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIColosseumProgressBarWindow);

void UIColosseumProgressBarWindow::Open() {
    SetProgress(0);
    WindowBase::Open();
}
void UIColosseumProgressBarWindow::Closed() {
    WindowBase::Closed();
    if (!IsOpen())
        WindowManager::Delete(WindowIndex::ColosseumProgressBarWindow);
}

void UIColosseumProgressBarWindow::SetProgress(float progress) {
    percentLabel->text = FormatText(Norwend::Zoz::TextOf("DIC_CMN_PERCENT_FORMAT1"), static_cast<int>(progress * 100));
    progressbar->SetValue(progress);
}
void UIColosseumProgressBarWindow::SetMessage(const std::string& text) {
    messageLabel->text = text;
}
