/*
 * Declares the cell that stands for one place in a party or one candidate. Its owner picks the
 * setup that fits: one for the player's own party and for candidates, one for a party merely
 * looked at, and one for the player before he has a party. What the player decides goes back
 * through the public callbacks, mostly with memberInfo, while profile, warp and channel move are
 * handled by the cell itself.
 */
#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "models/party/FieldPartyInfo.h"

class Label;
class UIExplorerRankCell;
class UIIcon;
class UIItemDataIcon;

// A place in a party, or somebody who may get one: who he is, where, whom he leads, and what can be done about him.
class UIFieldPartyMemberInfo : public NorwendBehaviour {
public:
    using Party = Norwend::Models::FieldPartyInfo;
    using Member = Norwend::Models::FieldPartyMemberInfo;

    // Of the player's own party or beside it. Without a member: an empty place, which its leader may fill.
    void SetUpCell(Ptr<const Member> member);
    // Of a party that is only looked at.
    void SetUpCell(const Party& party, Ptr<const Member> member);
    // Needs no party: it takes name, level, guild and rank from the player's own data and hides
    // the formation.
    void SetUpDummyCellAsSelf();

    // The owner sets these. The cell changes nothing in the party by itself; it only reports who
    // was meant.
    Callback<const Member&> RequestActionInvite, ActionChangeLeader, ActionRemoveMember;
    Callback<> ActionLeaveParty;
    // Call it after SetUpCell, which closes the invite button again.
    void ShowInvite(const Callback<const Member&>& invite);
    // Also to be called after SetUpCell, as ShowMember writes the guild anew.
    void HideGuild() { ShowGuild("", 0); }

private:
    void ShowPlace(Ptr<const Member> member, bool canInvite);
    void ShowMember(const Member& member, bool isLeader);
    void ShowWays(const Member& member);
    // A flagId of 0 means no flag; the name is shown as given.
    void ShowGuild(const std::string& name, std::uint64_t flagId);
    void SetUpFormation(const Member& member);
    void CloseButtons();
    void OnClickMember();
    void OnClickAddMember();
    void OnClickLeave() { ActionLeaveParty(); }
    // Hands over the stored copy, as do the two below, so the owner needn't know which cell was
    // tapped.
    void OnClickRemoveMember() { ActionRemoveMember(memberInfo); }
    void OnClickChangeLeader() { ActionChangeLeader(memberInfo); }
    void OnClickInvite() { RequestActionInvite(memberInfo); }
    void OnClickWarp();
    void OnClickChangeChanel();

    // characterCellObj and characterAddObj exclude each other, and so do addBtnObj and
    // freePlaceObj within an empty place.
    Bound<SceneObject> characterCellObj{"characterCellObj"}, characterAddObj{"characterAddObj"}, addBtnObj{"addBtnObj"},
        freePlaceObj{"freePlaceObj"};
    Bound<SceneObject> leaveBtnObj{"leaveBtnObj"}, removeBtnObj{"removeBtnObj"},
        changeLeaderBtnObj{"changeLeaderBtnObj"}, warpBtnObj{"warpBtnObj"}, channelMoveBtnObj{"channelMoveBtnObj"},
        inviteBtnObj{"inviteBtnObj"}, isLeaderSprObj{"isLeaderSprObj"};
    Bound<Label> characterLvLabel{"characterLvLabel"}, characterNameLabel{"characterNameLabel"},
        characterGuildNameLabel{"characterGuildNameLabel"}, leaderSkillNameLabel{"leaderSkillNameLabel"},
        blockNameLabel{"blockNameLabel"};
    Bound<UIIcon> guildFlagIcon{"guildFlagIcon"};
    Bound<UIItemDataIcon> characterIcon{"characterIcon"};
    Bound<UIExplorerRankCell> explorerRankCell{"explorerRankCell"};
    Bound<SceneObject> formationInfoRoot{"formationInfoRoot"};
    Bound<Label> formationNameLabel{"formationNameLabel"}, formationLevelLabel{"formationLevelLabel"};
    // The number of icons limits how many characters of a team are shown.
    BoundList<UIItemDataIcon> formationMemberIcon{"formationMemberIcon", 6};
    using Me = UIFieldPartyMemberInfo;
    Handler onMember_{"OnClickMember", this, &Me::OnClickMember, Absent},
        onAdd_{"OnClickAddMember", this, &Me::OnClickAddMember, Absent},
        onLeave_{"OnClickLeave", this, &Me::OnClickLeave, Absent},
        onRemove_{"OnClickRemoveMember", this, &Me::OnClickRemoveMember, Absent},
        onChangeLeader_{"OnClickChangeLeader", this, &Me::OnClickChangeLeader, Absent},
        onInvite_{"OnClickInvite", this, &Me::OnClickInvite, Absent},
        onWarp_{"OnClickWarp", this, &Me::OnClickWarp, Absent},
        onChannel_{"OnClickChangeChanel", this, &Me::OnClickChangeChanel, Absent};
    // Held by value, so a click doesn't depend on the Member passed to SetUpCell still being
    // alive.
    Member memberInfo;  // none for an empty place
};
