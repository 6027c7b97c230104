#include "UIEquipmentBoard.h"

#include "core/Constants.h"
#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"
#include "tutorial/TutorialManager.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIEquipmentBoard);

void UIEquipmentBoard::OpenFor(const Equipment& equipment) {
    WindowManager::CreateAndOpen<UIEquipmentBoard>(
        WindowIndex::EquipmentBoard, WindowIndex::CharacterWindow, [equipment](UIEquipmentBoard& window) {
            window.Set(equipment);
            if (!WindowManager::IsActiveWindow(WindowIndex::TutorialControl))
                Norwend::Zoz::TutorialManager::StartMenuTutorial(Norwend::Models::UserFlagKey::IndexTutorialMenuCharaEquipmentBoard);
        });
}
void UIEquipmentBoard::Set(const Equipment&) {
    NOT_BUILT("UIEquipmentBoard::Set");
}
