#include "UIAreaTimeoutMessageWindow.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "field/scene/FieldScene.h"
#include "masterdata/TextOf.h"
#include "ui/features/drama/UIDrama.h"
#include "ui/windows/WindowManager.h"

using Norwend::Zoz::FieldScene;

COMPONENT(UIAreaTimeoutMessageWindow);

void UIAreaTimeoutMessageWindow::OpenAreaTimeoutMessageWindow() {
    UIDrama::Stop();
    WindowManager::CreateAndOpen<UIAreaTimeoutMessageWindow>([](UIAreaTimeoutMessageWindow& window) {
        if (const auto field = FieldScene::GetInstance())
            window.SetUp(field->GetCurrentBlockName());
        else
            window.Close();
    });
}

void UIAreaTimeoutMessageWindow::SetUp(const std::string& areaName) {
    messageLabel->text = FormatText(Norwend::Zoz::TextOf("DIC_FIELD_AREA_TIMEOUT_MESSAGE_FORMAT1"), areaName);
    isAnswered_ = false;
    StopRoutines();
    Start(LeaveLater());
}

Routine UIAreaTimeoutMessageWindow::LeaveLater() {
    co_await Seconds(waitToCloseSecond);
    Close();
}

// The server waits for it, whoever has closed the window.
void UIAreaTimeoutMessageWindow::OnHidden() {
    if (const auto field = FieldScene::GetInstance(); field && !std::exchange(isAnswered_, true))
        field->ResponseLeaveAreaLimitedTime();
}
