#pragma once
#include "ui/framework/WindowBase.h"

// The display of the field with its menus.
class UIFieldMenu : public WindowBase {
public:
    void InitializeGameMenu();
    void OpenFieldMenuBar();
    void CloseFieldMenuBar();
    void RepositionChatTable();
    void ShowFieldUIElements();
    void HideFieldUIElements();
    void SwitchHomeButton(bool isHomeButton);
    void CreateFailureAutoSellNotification();
};
