/*
 * Declares a list cell that shows one person of a guild's lists together with the buttons that fit
 * the list. One of the SetUp overloads fills it from a member, an outsider or a gift with its
 * giver, and the CellType passed along tells which list it stands in. Clicks come in through the
 * handlers at the end, and what takes longer runs as a Routine that is handed the person's id and
 * name as arguments.
 */
#pragma once
#include "core/NorwendBehaviour.h"
#include "models/guild/GuildItemRequestHistoryInfo.h"
#include "models/guild/GuildMemberInfo.h"
#include "models/guild/GuildRequestInfo.h"

class Button;
class Label;
class Sprite;
class UIItemDataIcon;

// Somebody in a guild's lists, a member or not, with what can be done about him there.
class UIGuildMemberCell : public NorwendBehaviour {
public:
    // UIGuildMemberWindow uses this as its own mode too, and there sets MasterChange and
    // MemberMaintenance apart from the rest.
    enum class CellType {
        Member,
        MemberMaintenance,
        Apply,          // wants to join
        Invite,         // has been invited
        InviteConfirm,  // is about to be
        MasterChange,
        InviteSearch,  // was found by his name
        ItemSupportResult,
        OtherGuildMember
    };
    using Member = Shared<Norwend::Models::GuildMemberInfo>;
    using Outsider = Shared<Norwend::Models::GuildRequestInfo>;
    using Gift = Norwend::Models::GuildItemRequestHistoryInfo;

    // `small`: he is only shown.
    void SetUp(const Member& member, CellType type, bool small = false);
    void SetUp(const Outsider& outsider, CellType type, bool small = false);
    void SetUp(const Gift& gift, const Member& giver);  // who may have left the guild meanwhile

private:
    // Takes loose values and no model, so it is tied neither to GuildMemberInfo nor to
    // GuildRequestInfo.
    void ShowPerson(const std::string& name, Ptr<const NorwendData::CharacterData> leader, std::uint32_t level,
                    const std::string& lastLogin);
    // The cell keeps neither argument in a field, so whatever depends on them has to be settled
    // while SetUp runs.
    void SetupButtonContainer(CellType type, bool small);
    std::uint32_t GetAccountID() const;

    void OnClickDetail();
    void OnClickAuthLevelUpdate();
    void OnClickExpulsion();
    void OnClickMasterChange();
    void OnClickInvite();
    void OnClickInviteCnacel();
    // Accepting and refusing share one path and differ in the flag alone.
    void OnClickRequestApply() { AnswerApplication(true); }
    void OnClickRequestDeny() { AnswerApplication(false); }
    // The number of arguments picks the overload: this one serves the two clicks, the one with
    // three is the routine.
    void AnswerApplication(bool accepts);
    // The routines take their arguments by value because a coroutine keeps copies of these, while
    // a reference could dangle after the first co_await. It also fixes whom the request is about,
    // even if the cell is set up for somebody else while it runs.
    Routine HandOver(std::uint32_t accountId);
    Routine CancelInvitation(std::uint32_t accountId, std::string name);
    Routine AnswerApplication(std::uint32_t accountId, std::string name, bool accepts);

    Bound<UIItemDataIcon> memberLeaderIcon{"memberLeaderIcon"};
    Bound<Label> memberNameLabel{"memberNameLabel"}, memberLastLoginLabel{"memberLastLoginLabel"};
    Bound<SceneObject> memberInfoContainer{"memberInfoContainer"}, outsiderInfoContainer{"outsiderInfoContainer"};
    Bound<Sprite> memberRankIcon{"memberRankIcon"};
    Bound<Label> memberRankLabel{"memberRankLabel"}, memberTotalHelpLabel{"memberTotalHelpLabel"},
        memberTotalGuildDuelLabel{"memberTotalGuildDuelLabel"}, memberTotalPresentLabel{"memberTotalPresentLabel"},
        memberTotalContributeLabel{"memberTotalContributeLabel"};
    Bound<Label> outsiderBelongGuildLabel{"outsiderBelongGuildLabel"}, outsiderMessageLabel{"outsiderMessageLabel"};
    Bound<SceneObject> memberButtonContainer{"memberButtonContainer"},
        memberMaintenanceButtonContainer{"memberMaintenanceButtonContainer"},
        applyRequestButtonContainer{"applyRequestButtonContainer"},
        inviteRequestButtonContainer{"inviteRequestButtonContainer"},
        masterChangeButtonContainer{"masterChangeButtonContainer"},
        InviteSearchButtonContainer{"InviteSearchButtonContainer"},
        itemSupportResultContainer{"itemSupportResultContainer"};
    Bound<Button> InviteButton{"InviteButton"};
    Bound<UIItemDataIcon> uiIcon{"uiIcon"};
    using Me = UIGuildMemberCell;
    // The compiler checks the methods but not the strings, so renaming a method leaves its string
    // as it was. The two must be kept in step by hand.
    Handler onClickDetail_{"OnClickDetail", this, &Me::OnClickDetail, Absent},
        onClickAuthLevelUpdate_{"OnClickAuthLevelUpdate", this, &Me::OnClickAuthLevelUpdate, Absent},
        onClickExpulsion_{"OnClickExpulsion", this, &Me::OnClickExpulsion, Absent},
        onClickMasterChange_{"OnClickMasterChange", this, &Me::OnClickMasterChange, Absent},
        onClickInvite_{"OnClickInvite", this, &Me::OnClickInvite, Absent},
        onClickInviteCancel_{"OnClickInviteCnacel", this, &Me::OnClickInviteCnacel, Absent},
        onClickRequestApply_{"OnClickRequestApply", this, &Me::OnClickRequestApply, Absent},
        onClickRequestDeny_{"OnClickRequestDeny", this, &Me::OnClickRequestDeny, Absent};

    Member memberInfo;  // one of the two, or neither
    Outsider requestInfo;
};
