#include "UIWarningMessageWindow.h"

#include "ReadingTime.h"
#include "WindowManager.h"
#include "core/WindowIndex.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"

COMPONENT(UIWarningMessageWindow);

void UIWarningMessageWindow::OpenWarningMessageWindow(const std::string& message, Type type) {
    WindowManager::CreateAndOpen<UIWarningMessageWindow>(
        [message, type](UIWarningMessageWindow& window) { window.SetUp(message, type); });
}

void UIWarningMessageWindow::OnWake() {
    if (anim->clips->empty())
        anim->clips = std::vector<std::string>{"UI/Parts_Common/Animation/Message.anim"};
    anim->onFinished.Add(this, &UIWarningMessageWindow::Close);
}

void UIWarningMessageWindow::SetUp(const std::string& message, Type type) {
    messageLabel->text = message;
    for (const SettingData& setting : settings)
        if (setting.type == type) {
            messageLabel->color = setting.color;
            SetReadingSpeed(*anim, message, setting.animationSpeed);
            break;
        }
    anim->Stop();
    anim->Play();
}
