#pragma once
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Label;
class UIFieldItemRequestNotification;

namespace NorwendData {
struct StackItem;
}
namespace Norwend::Models {
class FieldNotificationModel;
}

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
    void CloseDuelHeldNotification();                       // if it is shown
    void CreateReserveDuelHeldFeed(std::uint32_t seconds);  // tells of the next duel when it opens
    void CreateReserveDuelHeldNotification(std::uint32_t seconds);
    bool IsMenuOpened() const;
    void OnClickGameMenu();
    void TransitionToFacilityEdit();  // the editor of the Norwend's facilities takes its place
    void UpdateSubScriptionBadge();

    // ---- What the field tells
    void SetQuestObjective(const std::string& text);
    void ShowSightNotification(const std::string& text);  // the name of the place that the player comes to
    void PushMaterialNotification(const NorwendData::StackItem& item, std::uint32_t base, std::uint32_t bonus);
    void CreateFailureMaterialNotification();
    void OnEnigmaCharacterNotAvailable();

private:
    void OnShown() override;
    void OnHidden() override;
    void OnFrame() override;
    void OnNotificationUpdate(Norwend::Models::FieldNotificationModel& model);
    void OnDirectMove(bool released, Vector2 origin, Vector2 direction, float power);

    Bound<Label> questLabel{"questLabel", Absent}, placeLabel{"placeLabel", Absent},
        noticeLabel{"noticeLabel", Absent};
    Bound<SceneObject> noticeArea{"noticeArea", Absent}, stick{"stick", Absent}, knob{"knob", Absent};
    Handler onClickGameMenu_{"OnClickGameMenu", this, &UIFieldMenu::OnClickGameMenu};
    float placeSeconds_ = 0, noticeSeconds_ = 0;
};
