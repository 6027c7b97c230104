#include "UINotificationPopupMessage.h"

#include "core/WindowIndex.h"
#include "engine/ComponentType.h"
#include "engine/Panel.h"

COMPONENT(UINotificationPopupMessage);

void UINotificationPopupMessage::CreatePopup(SceneObject& parent, const std::string& msg, std::optional<int> depth) {
    Create<UINotificationPopupMessage>(parent, Game::NewResources::ResourceID::NotificationPopup,
                                       [=](UINotificationPopupMessage& popup) { popup.Setup(msg, depth); });
}

void UINotificationPopupMessage::Setup(const std::string& msg, std::optional<int> depth) {
    panel->depth = depth.value_or(defaultDepth);
    Play(msg);
}
