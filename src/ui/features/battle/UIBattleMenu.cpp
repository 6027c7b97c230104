#include "UIBattleMenu.h"

#include "app/GameMainObject.h"
#include "battle/party/BattleManager.h"
#include "battle/party/Fighters.h"
#include "core/constants/UserFlagKey.h"
#include "devtools/DebugManager.h"
#include "devtools/UIBattleColisionWindow.h"
#include "devtools/UIBattleMonitorWindow.h"
#include "engine/ComponentType.h"
#include "masterdata/MobData.h"
#include "models/login/UserFlagModel.h"
#include "ui/features/chat/UIChatWindow.h"
#include "ui/windows/WindowManager.h"

using Norwend::Models::UserFlagKey;
using Norwend::Models::UserFlagModel;

COMPONENT(UIBattleMenu);

// As in the field: whoever has yet to see the menu is busy enough.
void UIBattleMenu::OnShown() {
    chatButton->SetActive(
        !UserFlagModel::GetCategory(UserFlagKey::CategoryMenuItem)->GetFlag(UserFlagKey::IndexMenuItemFieldMenuButton));
}
void UIBattleMenu::OnFrame() {
    developerRoot->SetActive(GameMainObject::IsOfflineMode() ||
                             DebugManager::IsMenuActive(DebugManager::OptionTypes::DebugInfo));
}
void UIBattleMenu::OnHidden() {
    if (colisionWindow)
        colisionWindow->Clear();
}
void UIBattleMenu::OnClickChat() {
    UIChatWindow::ToggleChatWindow();
}
void UIBattleMenu::OnClickOpenBattleMonitor() {
    _battleMonitorWindow->Open();
}
void UIBattleMenu::OnClickOpenCollisionWindow() {
    colisionWindow->Open();
}
void UIBattleMenu::OnClickPopMonster() {
    const auto battle = BattleManager::GetInstance();
    const auto known = battle->CharacterList.First([](const auto& one) { return one && one->mobData(); });
    if (known)
        battle->Objects->DebugPopMonster(known->mobData()->code, {});
}
void UIBattleMenu::OnClickBattleDebugMenu() {
    WindowManager::CreateAndOpen(WindowIndex::BattleDebug);
}
