#include "UIFriendCell.h"

#include "UIFriendRequestWindow.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldPeople.h"
#include "masterdata/TextOf.h"
#include "models/friend/FriendModel.h"
#include "models/hud/ProfileModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/enum_result_state.h"
#include "protocol/target_field_player_information_struct.h"
#include "ui/features/guild/UIGuildInviteDialog.h"
#include "ui/features/hud/UIUserInformation.h"
#include "ui/widgets/LeaderIcon.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIFriendCell);

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;
using Norwend::Zoz::FieldManager;
using Norwend::Zoz::TextOf;

void UIFriendCell::OnShown() {
    Follow(FriendModel::Get().OnUpdateFriendInfo, &Me::OnUpdateFriendInfo);
}
void UIFriendCell::OnUpdateFriendInfo(const Info& info) {
    if (friendInfo && friendInfo->AccountId == info->AccountId)
        SetUp(info);
}
void UIFriendCell::SetUp(const Info& info) {
    friendInfo = info;
    nameLabel->text = info->AccountName;
    lastLoginLabel->text = info->LastLoginString();
    displayIdLabel->text = info->DisplayID;
    commentLabel->text = info->RequestComment;
    ShowLeader(*leaderIcon, info->LeaderCharacterData, info->LeaderCharacterLevel, info->AccountId);
    for (std::size_t i = 0; i < buttonContainers.size(); ++i)
        buttonContainers[i].SetActive(i == static_cast<std::size_t>(info->Status));
    const char* whyNotInvite = UIGuildInviteDialog::WhyNot(info->AccountId, 0);
    WhyGrey::EnableButton(guildInviteButton, !whyNotInvite, whyNotInvite);
}

// ---- Who he is

void UIFriendCell::OnClickDetail() {
    UIUserInformation::Show(friendInfo->AccountId);
}
// With the answer the list of friends is filled anew, which hides this cell for a moment.
void UIFriendCell::AskWho(Then then) {
    GetObject().FindAbove<WindowBase>()->Start(AskWho(friendInfo, then));
}
// Meanwhile the field shows only whom else the player has asked for.
Routine UIFriendCell::AskWho(Info info, Then then) {
    const auto field = FieldManager::GetInstance();
    if (!field)
        co_return;
    const auto showOther = [id = info->AccountId](std::uint32_t result, const Player& player) {
        if (result == enum_result_state::success && player.player_info.account_id != id)
            UIUserInformation::ShowAnswer(player);
    };
    const Waiter waiter;
    field->People->ChangeResponseFieldPlayerInformation({&waiter, showOther});
    const auto answer = ProfileModel::AskPlayer(info->AccountId);
    co_await answer;
    if (answer.Worked({{enum_result_state::error_player_not_found, "DIC_ERROR_FIELD_PLAYER_NOT_FOUND"}}))
        then(info, std::get<1>(*answer));
}
void UIFriendCell::SetFriendRequestWindow(const Info& info, const Player& target_info) {
    WindowManager::CreateAndOpen<UIFriendRequestWindow>(
        [info, guild = GuildInfo(target_info.guild_info)](auto& window) {
            window.Setup(*info, guild, UIFriendRequestWindow::Mode::FriendRequest);
        });
}
void UIFriendCell::SetGuildInviteWindow(const Info&, const Player& target_info) {
    if (target_info.guild_info.guild_id)
        return CommonDialogManager::Open_Ok(TextOf("DIC_GUILD_DIALOG_JOINED"));
    WindowManager::CreateAndOpen<UIGuildInviteDialog>([target_info](auto& window) { window.SetUp(target_info); });
}
void UIFriendCell::OpenBlacklist(bool isBlocked) {
    using Mode = UIFriendRequestWindow::Mode;
    WindowManager::CreateAndOpen<UIFriendRequestWindow>([=, info = friendInfo](auto& window) {
        window.Setup(*info, {}, isBlocked ? Mode::BlackListRegist : Mode::BlackListRemove);
    });
}

// ---- What changes how he stands to the player. The model hears what comes of it.

void UIFriendCell::OnClickCancel() {
    CommonDialogManager::Open_OkCancel(TextOf("DIC_FRIEND_REQUEST_CANCEL"),
                                       {this, [id = friendInfo->AccountId] { FriendModel::Get().CancelRequest(id); }});
}
void UIFriendCell::OnClickApprove() {
    FriendModel::Get().AnswerRequest(friendInfo->AccountId, true);
}
void UIFriendCell::OnClickDeny() {
    FriendModel::Get().AnswerRequest(friendInfo->AccountId, false);
}
void UIFriendCell::OnClickRemove() {
    CommonDialogManager::Open_OkCancel(TextOf("DIC_FRIEND_REMOVE_CONFIRM"),
                                       {this, [id = friendInfo->AccountId] { FriendModel::Get().RemoveFriend(id); }});
}
