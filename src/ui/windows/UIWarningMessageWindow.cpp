#include "UIWarningMessageWindow.h"

#include <algorithm>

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
            for (const auto& name : anim->ClipNames()) {
                auto& state = *anim->GetState(name);
                state.speed = std::min(setting.animationSpeed.Get(), state.Length() / SecondsToRead(message));
            }
            break;
        }
    anim->Stop();
    anim->Play();
}
