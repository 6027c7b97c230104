#pragma once
#include "core/NorwendBehaviour.h"
#include "models/friend/FriendInfo.h"
#include "ui/windows/WindowBase.h"

class Button;
class Label;
class UIItemDataIcon;

// Another player, with what can be done about him: it depends on how he stands to this one.
class UIFriendCell : public NorwendBehaviour {
public:
    using Info = Shared<Norwend::Models::FriendInfo>;
    void SetUp(const Info& info);

private:
    using Player = Norwend::Network::mission_protocol::target_field_player_information_struct;

    void OnShown() override;
    void OnUpdateFriendInfo(const Info& info);
    // His record of this moment, for the dialogs that show more of him than the list knows.
    using Then = void (*)(const Info& info, const Player& player);
    void AskWho(Then then);
    static Routine AskWho(Info info, Then then);
    static void SetFriendRequestWindow(const Info& info, const Player& target_info);
    static void SetGuildInviteWindow(const Info& info, const Player& target_info);
    void OpenBlacklist(bool isBlocked);

    void OnClickDetail();
    void OnClickRequest() { AskWho(&SetFriendRequestWindow); }
    void OnClickGuildInvite() { AskWho(&SetGuildInviteWindow); }
    void OnClickCancel();
    void OnClickApprove();
    void OnClickDeny();
    void OnClickRemove();
    void OnClickBlacklistAdd() { OpenBlacklist(true); }
    void OnClickBlacklistRemove() { OpenBlacklist(false); }

    Bound<UIItemDataIcon> leaderIcon{"leaderIcon"};
    Bound<Label> nameLabel{"nameLabel"}, lastLoginLabel{"lastLoginLabel"}, displayIdLabel{"displayIdLabel"},
        commentLabel{"commentLabel"};
    BoundList<SceneObject> buttonContainers{"buttonContainers", 5};  // in the order of FriendInfo::FriendStatus
    Bound<Button> guildInviteButton{"guildInviteButton"};
    using Me = UIFriendCell;
    Handler onClickDetail_{"OnClickDetail", this, &Me::OnClickDetail, Absent},
        onClickRequest_{"OnClickRequest", this, &Me::OnClickRequest, Absent},
        onClickCancel_{"OnClickCancel", this, &Me::OnClickCancel, Absent},
        onClickApprove_{"OnClickApprove", this, &Me::OnClickApprove, Absent},
        onClickDeny_{"OnClickDeny", this, &Me::OnClickDeny, Absent},
        onClickRemove_{"OnClickRemove", this, &Me::OnClickRemove, Absent},
        onClickBlacklistAdd_{"OnClickBlacklistAdd", this, &Me::OnClickBlacklistAdd, Absent},
        onClickBlacklistRemove_{"OnClickBlacklistRemove", this, &Me::OnClickBlacklistRemove, Absent},
        onClickGuildInvite_{"OnClickGuildInvite", this, &Me::OnClickGuildInvite, Absent};

    Info friendInfo;
};
