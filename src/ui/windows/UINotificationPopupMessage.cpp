#include "UINotificationPopupMessage.h"

#include "core/WindowIndex.h"
#include "engine/ComponentType.h"
#include "engine/Panel.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UINotificationPopupMessage);

void UINotificationPopupMessage::CreatePopup(SceneObject& parent, const std::string& msg, std::optional<int> depth) {
    Create<UINotificationPopupMessage>(parent, Game::NewResources::ResourceID::NotificationPopup,
                                       [=](UINotificationPopupMessage& popup) { popup.Setup(msg, depth); });
}

void UINotificationPopupMessage::TellOverPages(const std::string& msg) {
    constexpr int kOverPages = 5000;
    if (const auto windows = WindowManager::GetInstance())
        CreatePopup(windows->GetObject(), msg, kOverPages);
}

void UINotificationPopupMessage::Setup(const std::string& msg, std::optional<int> depth) {
    panel->depth = depth.value_or(defaultDepth);
    Play(msg);
}
