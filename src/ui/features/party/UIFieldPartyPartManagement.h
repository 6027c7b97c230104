#pragma once
#include "ui/features/party/UIFieldPartySettings.h"
#include "ui/widgets/CellList.h"

class Label;
class Toggle;
class UIFieldPartyMemberInfo;
namespace Norwend::Models {
class FieldPartyModel;
}

// The party that the player is in: its members, and its settings, which the leader changes.
class UIFieldPartyPartManagement : public NorwendBehaviour {
public:
    using Party = Shared<Norwend::Models::FieldPartyInfo>;
    using Member = Norwend::Models::FieldPartyMemberInfo;

private:
    void OnShown() override;
    void OnHidden() override;
    void ActionUpdatePartyInfo(const Party& party);
    void ShowSettings(bool isLeader);
    void ShowMembers();
    void ShowMemberSettings();

    void RequestGetSelfPartyInfo() { SafeStartRoutine(IERequestGetSelfPartyInfo()); }
    void RequestUpdatePartySettings();
    void RequestLeaveParty();
    void RequestReMoveMember(const Member& member);
    void RequestChangeLeaderTo(const Member& member);
    void SafeStartRoutine(Routine next);  // in place of the one before
    Routine IERequestGetSelfPartyInfo();
    Routine Await(bool (*isThere)(const Norwend::Models::FieldPartyModel& model));
    Routine IERequestUpdatePartySettings();
    Routine IERequestRemoveMember(std::uint32_t accountId);
    Routine IEChangLeader(std::uint32_t accountId);
    void LeaveParty();
    void OnClickSettingJoinBattle();

    Template<UIFieldPartyMemberInfo> memberTemplate{"memberTemplate"};
    Bound<SceneObject> memberTable{"memberTable"};
    Bound<UIFieldPartySettings> settings{"settings"};
    Bound<Label> partyMemberCountLabel{"partyMemberCountLabel"};
    Bound<Toggle> alwaysJoinBtl{"alwaysJoinBtl"};
    Bound<SceneObject> saveButton{"saveButton"}, refreshButton{"refreshButton"};  // for the leader, and for the others
    Bound<SceneObject> frontFilterWaitingObj{"frontFilterWaitingObj"};
    Handler onUpdate_{"OnClickUpdate", this, &UIFieldPartyPartManagement::RequestUpdatePartySettings, Absent};
    Handler onJoinBattle_{"OnClickSettingJoinBattle", this, &UIFieldPartyPartManagement::OnClickSettingJoinBattle,
                          Absent};
    Party dispFieldPartyInfo;
    std::optional<std::pair<UIFieldPartySettings::Values, bool>> shownSettings_;  // and whether for the leader
    CellList<UIFieldPartyMemberInfo> members_;
    RoutineHandle routine;
};
