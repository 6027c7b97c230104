#include "UIFriendRequestWindow.h"

#include "core/NetworkManager.h"
#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "masterdata/TextOf.h"
#include "models/friend/FriendModel.h"
#include "models/guild/GuildInfo.h"
#include "ui/widgets/LeaderIcon.h"

COMPONENT(UIFriendRequestWindow);

using namespace Norwend::Zoz;

void UIFriendRequestWindow::Setup(const Norwend::Models::FriendInfo& player, const Norwend::Models::GuildInfo& guild,
                                  Mode mode) {
    struct Texts {
        const char *title, *question;
    };
    static constexpr Texts kTexts[] = {{"DIC_FRIEND_REQUEST", "DIC_FRIEND_REQUEST_CONFIRM"},
                                       {"DIC_BLACKLIST_REGIST", "DIC_BLACKLIST_REGIST_CONFIRM"},
                                       {"DIC_BLACKLIST_UNREGIST", "DIC_BLACKLIST_UNREGIST_CONFIRM"}};
    this->mode = mode;
    account_ = player.AccountId;
    const Texts& texts = kTexts[static_cast<std::size_t>(mode)];
    titleLabel->text = TextOf(texts.title);
    confirmLabel->text = FormatText(TextOf(texts.question), player.AccountName);
    nameLabel->text = player.AccountName;
    lastLoginLabel->text = player.LastLoginString();
    ShowLeader(*playerIcon, player.LeaderCharacterData, player.LeaderCharacterLevel, player.AccountId);
    const bool isRequest = mode == Mode::FriendRequest;
    guildNameLabel->text = !isRequest      ? ""
                           : guild.GuildId ? guild.GuildName
                                           : TextOf("DIC_GUILD_MEMBER_CELL_NOT_BELONG_GUILD");
    UIUtility::SetActive(commentInput, isRequest);
    commentInput->SetValue("", false);
}
void UIFriendRequestWindow::OnClickConfirm() {
    auto& model = Norwend::Models::FriendModel::Get();
    const std::string& comment = commentInput->Value();
    if (!Norwend::Zoz::NetworkManager::ExistSender())
        return;
    if (mode == Mode::FriendRequest)
        model.RequestFriend(account_, comment.empty() ? commentInput->defaultText.Get() : comment);
    else
        model.SetBlocked(account_, mode == Mode::BlackListRegist);
    OnClickClose();
}
void UIFriendRequestWindow::OnClickClose() {
    Close();
    OpenPreviousWindow();
}
