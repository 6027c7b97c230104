#pragma once
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class FieldMenuControls;
class Label;
class TweenAlpha;
class UIFieldItemRequestNotification;
class UIFieldSubscriptionBuff;
class UINotificationBadgeController;

namespace NorwendData {
struct StackItem;
}
namespace Norwend::Models {
class FieldNotificationModel;
class MenuSettingsModel;
}  // namespace Norwend::Models

// The display of the field. It holds the parts that stand around the view, each of which follows its own subject, and
// hides them for windows that need the room.
class UIFieldMenu : public WindowBase, public WindowWithParts {
public:
    Bound<FieldMenuControls> controls{"controls"};
    Bound<UIFieldItemRequestNotification> itemRequestNotification{"itemRequestNotification"};
    Bound<UIFieldSubscriptionBuff> subscriptionBuff{"subscriptionBuff"};
    Bound<SceneObject> gameMenuButton{"gameMenuButton"};

    void ShowPart(int part, bool on) override;
    void ShowFieldUIElements();
    void HideFieldUIElements();
    void SwitchHomeButton(bool isHomeButton);  // the button leads out of the editor of facilities
    void CreateFailureAutoSellNotification();
    void CloseDuelHeldNotification();                       // if it is shown
    void CreateReserveDuelHeldFeed(std::uint32_t seconds);  // tells of the next duel when it opens
    void CreateReserveDuelHeldNotification(std::uint32_t seconds);
    bool IsMenuOpened() const;
    void OnClickGameMenu();
    void OnClickRaid();
    void TransitionToFacilityEdit();  // the editor of the Norwend's facilities takes its place
    void UpdateSubScriptionBadge();

    // ---- What the field tells
    void SetQuestObjective(const std::string& text);
    void ShowSightNotification(const std::string& text);  // the name of the place that the player comes to
    void PushMaterialNotification(const NorwendData::StackItem& item, std::uint32_t base, std::uint32_t bonus);
    void CreateFailureMaterialNotification();
    void OnEnigmaCharacterNotAvailable();
    static void CheckTutorialEvolutionLevel();

private:
    void OnShown() override;
    void OnHidden() override;
    void OnFrame() override;
    void OnNotificationUpdate(Norwend::Models::FieldNotificationModel& model);
    void OnUpdateMenu(Norwend::Models::MenuSettingsModel&) { ShowMode(); }
    void ShowMode();
    void UpdateMenuBadge();
    Routine GoToFacilityEdit();

    Bound<TweenAlpha> MenuItemRoot{"MenuItemRoot"};  // what goes while a window needs the room
    Bound<SceneObject> questRootObject{"questRootObject"}, fieldpatyRootObject{"fieldpatyRootObject"};
    Bound<UINotificationBadgeController> gameMenuNotificationControler{"gameMenuNotificationControler"};
    Bound<SceneObject> menuMark{"menuMark"}, homeMark{"homeMark"};
    Bound<Label> questLabel{"questLabel"}, placeLabel{"placeLabel"}, noticeLabel{"noticeLabel"};
    Bound<SceneObject> noticeArea{"noticeArea"};
    Handler onClickGameMenu_{"OnClickGameMenu", this, &UIFieldMenu::OnClickGameMenu};
    bool isChangedHomeButton_ = false;
    float placeSeconds_ = 0, noticeSeconds_ = 0;
};
