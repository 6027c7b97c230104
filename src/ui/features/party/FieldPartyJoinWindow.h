#pragma once
#include "models/party/FieldPartyInfo.h"
#include "ui/windows/WindowBase.h"

class Label;

// One who is in the party, or a place that is free.
class FieldPartyJoinMember : public NorwendBehaviour {
public:
    void Setup(const Norwend::Models::FieldPartyMemberInfo& member);

private:
    Bound<Label> nameLabel{"nameLabel"}, battlepowerLabel{"battlepowerLabel"};
    Bound<SceneObject> deactivateWidget{"deactivateWidget"};  // lies over a free place
};

// A party that the player may join.
class FieldPartyJoinWindow : public WindowBase {
public:
    using Party = Shared<Norwend::Models::FieldPartyInfo>;
    void Setup(const Party& party);

private:
    void OnClickJoin();
    void OnJoinToPartyResult(bool success);
    void OnClickClose() { Close(); }

    Bound<Label> recruitLabel{"recruitLabel"}, purposeLabel{"purposeLabel"}, moodLabel{"moodLabel"},
        nameLabel{"nameLabel"};
    BoundList<FieldPartyJoinMember> uiMembers{"uiMembers", 5};
    Handler onClickJoin_{"OnClickJoin", this, &FieldPartyJoinWindow::OnClickJoin};
    BackHandler onClickClose_{"OnClickClose", this, &FieldPartyJoinWindow::OnClickClose};
    Party current;
};
