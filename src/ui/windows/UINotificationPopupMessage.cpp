#include "UINotificationPopupMessage.h"

#include "core/WindowIndex.h"
#include "engine/ComponentType.h"
#include "engine/Panel.h"
#include "models/hud/FieldNotificationModel.h"
#include "ui/windows/InTheWay.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UINotificationPopupMessage);

void UINotificationPopupMessage::CreatePopup(SceneObject& parent, const std::string& msg, std::optional<int> depth) {
    Create<UINotificationPopupMessage>(parent, Game::NewResources::ResourceID::NotificationPopup,
                                       [=](UINotificationPopupMessage& popup) { popup.Setup(msg, depth); });
}

// A dialog would answer the question that is open. The field's banner waits until all pages are closed: over these he
// reads it at once.
void UINotificationPopupMessage::TellOnTheWay(const std::string& msg) {
    constexpr int kOverPages = 5000;
    if (WindowManager::IsFieldCovered() || WindowManager::IsActiveWindow(IsPage))
        CreatePopup(WindowManager::GetInstance()->GetObject(), msg, kOverPages);
    else
        Norwend::Models::FieldNotificationModel::Get().Add(msg);
}

void UINotificationPopupMessage::Setup(const std::string& msg, std::optional<int> depth) {
    panel->depth = depth.value_or(defaultDepth);
    Play(msg);
}
