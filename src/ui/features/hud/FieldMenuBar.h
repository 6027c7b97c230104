#pragma once
#include "core/NorwendBehaviour.h"

class UINotificationBadgeController;

// The ways into all that the player can do: a button for each subject that is open to him where he is, with a mark
// where something is new.
class FieldMenuBar : public NorwendBehaviour {
public:
    enum enumMainMenuButton {
        characterMenuButton,
        guildMenuButton,
        colosseumMenuButton,
        inventoryMenuButton,
        shopMenuButton,
        achievementMenuButton,
        lotteryButton,
        etcMenuButton,
        exitMenuButton,
        max
    };
    void InitializeGameMenu();  // those that lead somewhere from here are shown
    SceneObject& ButtonOf(enumMainMenuButton button) const { return menuButtons[button]; }

private:
    void OnShown() override;
    void OnUpdateMenu() { InitializeGameMenu(); }
    void UpdateBadges();

    BoundList<SceneObject> menuButtons{"menuButtons", max};
    Bound<SceneObject> lotteryButtonDisableObject{"lotteryButtonDisableObject"};  // no Norwend, no lottery
    Bound<UINotificationBadgeController> characterMenuNotificationControler{"characterMenuNotificationControler"},
        guildMenuNotificationControler{"guildMenuNotificationControler"},
        achievementntNotificationControler{"achievementntNotificationControler"},
        flagGachaNotificationControler{"flagGachaNotificationControler"},
        raidNotificationControler{"raidNotificationControler"},
        othersNotificationControler{"othersNotificationControler"};
};
