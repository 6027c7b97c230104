/*
 * Declares the window for the current Enigma and the cell for a member's score. The window holds
 * the cells and makes them from a template, and Setup fills all of it in one go.
 */
#pragma once
#include "protocol/enigma_ally_information_struct.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/WindowBase.h"

class Label;
class ProgressBar;
class ScrollView;
class UIEnigmaEffectiveInfo;
class UIItemDataIcon;

// Has no logic of its own: its labels are public because the window's Setup writes to them
// directly.
class UIEnigmaFieldDetailMemberCell : public NorwendBehaviour {
public:
    Bound<Label> nameLabel{"nameLabel"}, scoreLabel{"scoreLabel"};
};

// How the Enigma stands that the player is in: its boss, and what each member of the guild has earned there.
class UIEnigmaFieldDetailWindow : public WindowBase {
public:
    // Takes only the members' rows; the Enigma itself is the model's current one, which must be
    // set before.
    void Setup(const std::vector<Norwend::Network::mission_protocol::enigma_ally_information_struct>& datas);

private:
    void OnClickClose() { Close(); }

    Bound<Label> titleLabel{"titleLabel"}, allyCountLabel{"allyCountLabel"}, bossNameLabel{"bossNameLabel"};
    Bound<UIItemDataIcon> bossIcon{"bossIcon"};
    Bound<ProgressBar> bossHpBar{"bossHpBar"};
    Bound<ScrollView> scrollView{"scrollView"};
    Bound<SceneObject> memberGrid{"memberGrid"};
    Template<UIEnigmaFieldDetailMemberCell> memberCellTemplate{"memberCellTemplate"};
    Bound<UIEnigmaEffectiveInfo> effectiveInfo{"effectiveInfo"};
    BackHandler onClickClose_{"OnClickClose", this, &UIEnigmaFieldDetailWindow::OnClickClose};
    CellList<UIEnigmaFieldDetailMemberCell> memberCells;
};
