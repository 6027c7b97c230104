/*
 * Tells the player that the time in an area has run out and then leads him out of it. The static
 * opener closes the drama window, opens this one and hands it the current block's name. SetUp
 * writes the message and starts the wait, at whose end the field is told and the window closes
 * itself.
 */
#include "UIAreaTimeoutMessageWindow.h"

#include "WindowManager.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "field/scene/FieldScene.h"
#include "masterdata/StringTableHelper.h"

using Norwend::Zoz::FieldScene;

COMPONENT(UIAreaTimeoutMessageWindow);

void UIAreaTimeoutMessageWindow::OpenAreaTimeoutMessageWindow() {
    WindowManager::Close(WindowIndex::Drama);
    WindowManager::CreateAndOpen<UIAreaTimeoutMessageWindow>(WindowIndex::AreaTimeOut, {},
                                                             [](UIAreaTimeoutMessageWindow& window) {
                                                                 // The name comes from the running field; with no
                                                                 // field there is nothing to leave, so the window
                                                                 // closes again at once.
                                                                 if (const auto field = FieldScene::GetInstance())
                                                                     window.SetUp(field->GetCurrentBlockName());
                                                                 else
                                                                     window.Close();
                                                             });
}

void UIAreaTimeoutMessageWindow::SetUp(const std::string& areaName) {
    messageLabel->text =
        FormatText(Norwend::Zoz::StringTableHelper::Get("DIC_FIELD_AREA_TIMEOUT_MESSAGE_FORMAT1", true), areaName);
    // A second SetUp starts the wait afresh; without the stop, two waits would run and the field
    // would get the answer twice.
    StopRoutines();
    Start(LeaveLater());
}

Routine UIAreaTimeoutMessageWindow::LeaveLater() {
    co_await Seconds(waitToCloseSecond);
    // Looked up anew, as the field may have gone during the wait; the window closes either way.
    if (const auto field = FieldScene::GetInstance())
        field->ResponseLeaveAreaLimitedTime();
    Close();
}
