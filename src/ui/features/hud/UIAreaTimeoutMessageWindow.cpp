#include "UIAreaTimeoutMessageWindow.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "field/scene/FieldScene.h"
#include "field/scene/FieldWarps.h"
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

// The server waits for it, whoever has closed the window. But it would end a fight that has begun meanwhile.
void UIAreaTimeoutMessageWindow::OnHidden() {
    const auto field = FieldScene::GetInstance();
    if (field && !std::exchange(isAnswered_, true) && !field->Warps->IsFighting())
        field->ResponseLeaveAreaLimitedTime();
}
