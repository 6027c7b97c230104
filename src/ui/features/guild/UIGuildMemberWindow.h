/*
 * Declares the window that lists the guild's members. Its mode is a CellType, which it hands on to
 * the list, and model events and sort clicks meet in ShowMembers.
 */
#pragma once
#include "UIGuildMember.h"
#include "ui/windows/WindowBase.h"

class PopupList;

// The members of the player's guild: to look at, to manage, or to choose the next master among.
class UIGuildMemberWindow : public WindowBase {
public:
    using CellType = UIGuildMemberCell::CellType;
    static void Show(CellType type);
    void Setup(CellType type);
    void Close() override;

private:
    void OnShown() override;
    // `fromStart` is true for a new setup or another order, and false when the model has merely
    // been updated.
    void ShowMembers(bool fromStart);
    void OnMembers();
    void OnClickSortName();
    void OnClickSortOrderName();
    void OnClickClose() { Close(); }

    Bound<UIGuildMember> uiGuildMember{"uiGuildMember"};
    Bound<Label> centerLavel{"centerLavel"};
    Bound<PopupList> sortTypeList{"sortTypeList"};
    Bound<SceneObject> ascSortButtonWidget{"ascSortButtonWidget"}, descSortButtonWidget{"descSortButtonWidget"};
    using Me = UIGuildMemberWindow;
    Handler onClickSortName_{"OnClickSortName", this, &Me::OnClickSortName, Absent};
    Handler onClickSortOrderName_{"OnClickSortOrderName", this, &Me::OnClickSortOrderName, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};

    // Holds a valid mode before Setup, so an early model event would just draw the list.
    CellType cellType = CellType::Member;
};
