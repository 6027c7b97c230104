#pragma once
#include "ui/widgets/CellList.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"
#include "world/effects/HeldEffect.h"

class Label;
class ScrollView;
class UIIcon;

// What a character's day gives everybody.
class UIAnniversaryInfoPart : public NorwendBehaviour {
public:
    void Setup(const std::string& title, const std::string& effect, std::uint32_t characterCode);

private:
    Bound<Label> titleLabel{"titleLabel"}, effectLabel{"effectLabel"};
    Bound<UIIcon> characterIcon{"characterIcon"};
};

// Whose day it is, what that gives, and how long it still lasts. Then it asks for the next one.
class UIAnniversaryInfoWindow : public WindowBase {
public:
    void Open() override;

private:
    void OnFrame() override;
    void OnHidden() override { resultEffect_.End(); }
    void Ask();
    void Initialize();
    void SetupContents();
    void SetupRestTimeLable();

    Bound<Label> dateLabel{"dateLabel"}, restTimeLabel{"restTimeLabel"};
    Bound<SceneObject> noneObject{"noneObject"}, contentTable{"contentTable"};
    Bound<ScrollView> scrollView{"scrollView"};
    Template<UIAnniversaryInfoPart> infoPartTemplate{"infoPartTemplate"};
    BackHandler onClickClose_{"OnClickClose", this, &UIAnniversaryInfoWindow::OnClickClose};
    WhileShown screen_{this, {FieldMenuPart::ForceCloseFieldMenuBar}};
    void OnClickClose() { Close(); }

    CellList<UIAnniversaryInfoPart> parts_;
    HeldEffect resultEffect_;
    RoutineHandle asking_;
    double nextRequest_ = 0;
};
