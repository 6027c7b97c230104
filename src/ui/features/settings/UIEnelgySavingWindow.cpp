/*
 * Blacks out the main camera, silences the sound and counts battles while the window is up.
 * Setup() saves the camera's layers before clearing them, and OnHidden() leads to Restore(), which
 * puts them back and lifts the silence. Meanwhile the window follows the chat log to keep its
 * badge current, and can open the chat above itself.
 */
#include "UIEnelgySavingWindow.h"

#include "core/input/KeyInputTransfer.h"
#include "direction/cameras/InGameMainCamera.h"
#include "engine/Camera.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Panel.h"
#include "engine/TextFormat.h"
#include "masterdata/TextOf.h"
#include "models/chat/ChatLogModel.h"
#include "ui/features/chat/UIChatWindow.h"
#include "ui/windows/WindowManager.h"

using Norwend::Models::ChatLogModel;
using Norwend::Zoz::KeyInputTransfer;

COMPONENT(UIEnelgySavingWindow);

static void LockMask(const Camera& camera, bool isLocked) {
    if (auto* main = camera.GetObject().Find<InGameMainCamera>())
        main->IsCameraMaskLock = isLocked;
}

void UIEnelgySavingWindow::Setup() {
    // A second Setup() without Restore() must not save again: it would save the cleared layers, 0,
    // and the picture would stay black.
    if (auto* camera = Camera::Main(); camera && !darkened_) {
        darkened_ = camera;
        saveCullingMask = camera->layers;
        camera->layers = 0;
        LockMask(*camera, true);
    }
    silence_.emplace();
    // IncrementBattleCount() adds one before it writes, so the label starts at 0.
    battleCount = -1;
    IncrementBattleCount();
}

void UIEnelgySavingWindow::Restore() {
    if (darkened_) {
        darkened_->layers = saveCullingMask;
        LockMask(*darkened_, false);
        darkened_ = nullptr;
    }
    silence_.reset();
}

void UIEnelgySavingWindow::IncrementBattleCount() {
    labelBattleCount->text = FormatText(Norwend::Zoz::TextOf("DIC_ENELGYSAVING_BATTLECOUNT"), ++battleCount);
}

void UIEnelgySavingWindow::OnShown() {
    // The signals tell only of later changes, so the badge is set once by hand.
    OnUpdateChatNotification();
    auto& chat = ChatLogModel::Get();
    Follow(chat.WisperUpdated, &UIEnelgySavingWindow::OnUpdateChatNotification);
    Follow(chat.LogConfirmUpdated, &UIEnelgySavingWindow::OnUpdateChatNotification);
}

void UIEnelgySavingWindow::OnHidden() {
    Restore();
}

void UIEnelgySavingWindow::OnUpdateChatNotification() {
    const auto& chat = ChatLogModel::Get();
    chatNotificationControler->SetVisible(chat.ShouldShowBadgeWhisper() || chat.ShouldShowBadgeAnyOne());
}

std::vector<FieldActionType> UIEnelgySavingWindow::UsingKeyCodes() const {
    return KeyInputTransfer::BlockKeyInputPriorityInfo(
               {FieldActionType::Chat1, FieldActionType::Chat2, FieldActionType::ScreenShot})
        .UsingKeyCodes();
}

void UIEnelgySavingWindow::OnClickChat() {
    UIChatWindow::ToggleChatWindow();
    // The toggle may just as well have closed the chat. Only an open one is raised, one above this
    // window's depth, so that it isn't covered.
    if (WindowManager::IsActiveWindow(WindowIndex::ChatWindow))
        WindowManager::PerformedToWindow<WindowBase>(WindowIndex::ChatWindow,
                                                     {this, [this](WindowBase& window) {
                                                          if (const auto panel = window.uiPanel())
                                                              panel->depth = NowPanelDepth() + 1;
                                                      }});
}
