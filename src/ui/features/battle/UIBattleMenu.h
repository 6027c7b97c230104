#pragma once
#include "core/NorwendBehaviour.h"

class UIBattleColisionWindow;
class UIBattleMonitorWindow;

// The way to the chat from a battle, and what developers look at.
class UIBattleMenu : public NorwendBehaviour {
    void OnShown() override;
    void OnFrame() override;
    void OnHidden() override;
    void OnClickChat();
    void OnClickOpenBattleMonitor();
    void OnClickOpenCollisionWindow();
    void OnClickPopMonster();  // one more of those who are there
    void OnClickBattleDebugMenu();

    Bound<SceneObject> chatButton{"chatButton"};
    Bound<SceneObject> developerRoot{"developerRoot"};  // while they have their display on, or no server
    Bound<UIBattleMonitorWindow> _battleMonitorWindow{"_battleMonitorWindow"};
    Bound<UIBattleColisionWindow> colisionWindow{"colisionWindow"};
    Handler onClickChat_{"OnClickChat", this, &UIBattleMenu::OnClickChat};
    Handler onClickMonitor_{"OnClickOpenBattleMonitor", this, &UIBattleMenu::OnClickOpenBattleMonitor};
    Handler onClickCollision_{"OnClickOpenCollisionWindow", this, &UIBattleMenu::OnClickOpenCollisionWindow};
    Handler onClickMonster_{"OnClickPopMonster", this, &UIBattleMenu::OnClickPopMonster};
    Handler onClickDebug_{"OnClickBattleDebugMenu", this, &UIBattleMenu::OnClickBattleDebugMenu, Absent};
};
