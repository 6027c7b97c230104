#pragma once
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class UIFieldItemRequestNotification;

// The display of the field with its menus.
class UIFieldMenu : public WindowBase, public WindowWithParts {
public:
    Bound<UIFieldItemRequestNotification> itemRequestNotification{"itemRequestNotification"};

    void ShowPart(int part, bool on) override;
    void InitializeGameMenu();
    void OpenFieldMenuBar();
    void CloseFieldMenuBar();
    void RepositionChatTable();
    void ShowFieldUIElements();
    void HideFieldUIElements();
    void SwitchHomeButton(bool isHomeButton);
    void CreateFailureAutoSellNotification();
    void CloseDuelHeldNotification();  // if it is shown
    void CreateReserveDuelHeldFeed(std::uint32_t seconds);  // tells of the next duel when it opens
    void CreateReserveDuelHeldNotification(std::uint32_t seconds);
    bool IsMenuOpened() const;
    void OnClickGameMenu();
    void TransitionToFacilityEdit();  // the editor of the Norwend's facilities takes its place
    void UpdateSubScriptionBadge();

private:
    void OnShown() override;
    void OnHidden() override;
};
