/*
 * Declares the window for the current room. Its methods split the display by how it changes:
 * Refresh redraws the whole, while the time and the keyword have their own methods that can also
 * run alone.
 */
#pragma once
#include "UIFieldMenuMemberListDetailCell.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/WindowBase.h"

class ProgressBar;
class UIItemDataIcon;
class UIMinutesLeft;

// The room that the player is in: its boss, its members and its keyword.
class UIInstanceDungeonRoomDetailWindow : public WindowBase {
public:
    // Overridden so that the first drawing follows the opening; the handlers alone would wait for
    // the next event.
    void Open() override;

private:
    using Model = Norwend::Models::InstanceDungeonModel;
    void OnShown() override;
    void Refresh();
    // Apart from Refresh, so that a new time doesn't rebuild the member cells.
    void OnUpdateInstanceDungeonLimitTime(std::uint64_t limitTime);
    // Shared by Refresh and OnChangedKeyword, so both show the keyword by the same rule.
    void UpdateKeyword();
    void OnClickResetKeyword();
    void OnChangedKeyword(std::uint32_t result);
    void OnClickClose() { Close(); }

    Template<UIFieldMenuMemberListDetailCell> cellTemplate{"cellTemplate"};
    Bound<SceneObject> grid{"grid"}, passwordRoot{"passwordRoot"};
    Bound<Label> roomNameLabel{"roomNameLabel"}, bossNameLabel{"bossNameLabel"},
        joinMemberNumLabel{"joinMemberNumLabel"}, joinMemberMaxLabel{"joinMemberMaxLabel"},
        aliveMemberNumLabel{"aliveMemberNumLabel"}, passwordLabel{"passwordLabel"},
        totalContributionLabel{"totalContributionLabel"};
    Bound<UIItemDataIcon> bossIcon{"bossIcon"};
    Bound<ProgressBar> bossHpBar{"bossHpBar"};
    Bound<UIMinutesLeft> remainTimeLabel{"remainTimeLabel"};
    using Me = UIInstanceDungeonRoomDetailWindow;
    Handler onClickResetKeyword_{"OnClickResetKeyword", this, &Me::OnClickResetKeyword, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};
    // Holds the member cells between redraws; each Refresh gives it the present members.
    CellList<UIFieldMenuMemberListDetailCell> memberCells;
};
