#pragma once
#include "core/WindowIndex.h"
#include "models/party/FieldPartyInfo.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Label;
class ScrollView;
class UIFieldPartyMemberInfo;

// A party that somebody has told of, to look at and to join.
class UIFieldPartySimpleViewWindow : public WindowBase {
public:
    using Party = Shared<Norwend::Models::FieldPartyInfo>;
    void Setup(const Party& party);
    Callback<bool> OnViewWindowClose;  // whether the player has joined it

private:
    void OnHidden() override { fieldPartyInfo = nullptr; }
    void OnClickClose();
    void OnclickJoin();
    void OnJoined(bool success);

    Template<UIFieldPartyMemberInfo> cellTemplate{"cellTemplate"};
    Bound<SceneObject> memberTable{"memberTable"};
    Bound<ScrollView> scrollView{"scrollView"};
    Bound<Label> partyNameLabel{"partyNameLabel"}, memberCountLabel{"memberCountLabel"},
        memberMaxCountLabel{"memberMaxCountLabel"};
    BackHandler onClickClose_{"OnClickClose", this, &UIFieldPartySimpleViewWindow::OnClickClose};
    Handler onclickJoin_{"OnclickJoin", this, &UIFieldPartySimpleViewWindow::OnclickJoin};
    WhileShown screen_{this, {WindowIndex::CharacterWindow}};
    Party fieldPartyInfo;
    CellList<UIFieldPartyMemberInfo> memberList;
};
