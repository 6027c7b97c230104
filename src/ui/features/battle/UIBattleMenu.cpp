#include "UIBattleMenu.h"

#include "app/GameMainObject.h"
#include "battle/party/BattleManager.h"
#include "battle/party/Fighters.h"
#include "devtools/DebugManager.h"
#include "devtools/UIBattleColisionWindow.h"
#include "devtools/UIBattleMonitorWindow.h"
#include "engine/ComponentType.h"
#include "masterdata/MobData.h"
#include "ui/features/chat/UIChatWindow.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIBattleMenu);

void UIBattleMenu::OnFrame() {
    developerRoot->SetActive(GameMainObject::IsOfflineMode() ||
                             DebugManager::IsMenuActive(DebugManager::OptionTypes::DebugInfo));
}
void UIBattleMenu::OnHidden() {
    if (colisionWindow)
        colisionWindow->Clear();
}
void UIBattleMenu::OnClickChat() {
    if (!WindowManager::IsActiveWindow(WindowIndex::ChatWindow))
        UIChatWindow::OpenChatWindow();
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
