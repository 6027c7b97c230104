/*
 * Turns the records of mails, guild members and friends into what can be shown of them, and
 * prepares drafts, which share their type with received mails. Account id 0 stands for the game's
 * own team: such a person gets a translated name, and a mail from there is official. The texts
 * about sending depend on how many recipients SendToList holds.
 */
#include "MailInfo.h"

#include "core/GameTime.h"
#include "engine/TextFormat.h"
#include "engine/Utf8.h"
#include "engine/WallClock.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/TextOf.h"
#include "models/friend/FriendModel.h"
#include "models/guild/GuildModel.h"
#include "protocol/enum_mail_object_status.h"
#include "protocol/enum_mail_protect_type.h"

namespace Norwend::Models {

using namespace Network::mission_protocol;
using Zoz::GameSettingsHelper;
using Zoz::TextOf;

// ---- People

MailUserInfo::MailUserInfo(const Network::mission_protocol::mail_user_struct& user)
    : UserName(user.accountid ? user.name : TextOf("DIC_CMN_NAME_MANAGEMENT_TEAM")),
      UserId(user.accountid),
      DisplayId(user.displayid) {}
// DisplayId stays empty for a guild member, unlike for a friend.
MailUserInfo::MailUserInfo(const GuildMemberInfo& member)
    : UserName(member.Name), UserId(member.AccountId), LoginTime(member.LastLoginString()) {}
MailUserInfo::MailUserInfo(const FriendInfo& info)
    : UserName(info.AccountName),
      UserId(info.AccountId),
      DisplayId(info.DisplayID),
      LoginTime(info.LastLoginString()) {}

// Looks the person up anew at each call, in the guild first, then among friends. Whoever is in
// neither gets an empty text, so that an old time doesn't linger.
const std::string& MailUserInfo::GetLastLoginTime() {
    if (const auto member = GuildModel::Get().GetGuildMember(UserId))
        LoginTime = member->LastLoginString();
    else if (const auto info = FriendModel::Get().GetFriend(UserId))
        LoginTime = info->LastLoginString();
    else
        LoginTime.clear();
    return LoginTime;
}

// ---- A mail

MailInfo::MailInfo(const Network::mission_protocol::mail_struct& mail)
    : Id(mail.mailid),
      ParentId(mail.parent_mailid),
      FromInfo(mail.from),
      SentAt(WallClock::ToLocal(UnixTime::Convert(mail.time))),
      IsSendMail(mail.mailtype == 0),
      IsLocked(mail.protect != enum_mail_protect_type::unprotect),
      IsRead(mail.status != enum_mail_object_status::new_mail),
      IsReplyable(mail.can_response != 0),
      IsOffical(mail.from.accountid == 0),
      IsReplyed(mail.parent_mailid != 0),
      Title(mail.title),
      Content(mail.text) {
    for (const auto& user : mail.to)
        SendToList.emplace_back(user);
}

// Starts from a default mail and carries three fields over. Recipients, texts, ids and marks fall
// back to their defaults, and so will a field added later unless it is copied here.
void MailInfo::ResetMailInfo() {
    MailInfo fresh;
    fresh.IsReplyable = IsReplyable;
    fresh.IsOffical = IsOffical;
    fresh.SentAt = SentAt;
    *this = fresh;
}
void MailInfo::SetParentID(std::uint64_t id) {
    // Both change together: id 0 means that the mail answers none.
    ParentId = id;
    IsReplyed = id != 0;
}
void MailInfo::SetUpTitleAndContent(const std::string& title, const std::string& content) {
    Title = title;
    Content = content;
}
void MailInfo::SetDefaultTitle() {
    Title = TextOf("DIC_MAIL_TEXT_NO_TITLE");
}

// One recipient is named, three appear as the number 3. With none, at(0) throws.
std::string MailInfo::GetSendDialogMsg() const {
    return SendToList.size() < 2 ? FormatText(TextOf("DIC_MAIL_TEXT_SEND_REQUEST"), SendToList.at(0).UserName)
                                 : FormatText(TextOf("DIC_MAIL_TEXT_SEND_REQUEST_MANY"), SendToList.size());
}
std::string MailInfo::GetSendToString() const {
    return SendToList.empty()       ? ""
           : SendToList.size() == 1 ? SendToList[0].UserName
                                    : TextOf("DIC_MAIL_TEXT_SELECTING_MANY");
}

// A text above its limit loses one character more than it has too many. A limit of 0 is none.
static bool Cut(std::string& text, std::uint32_t limit) {
    // Counts UTF-16 units, not bytes. With a limit of 20, a text of 20 units passes and one of 21
    // is cut to 19.
    if (!limit || Utf8::Utf16Length(text) <= limit)
        return false;
    text = Utf8::Utf16Prefix(text, limit - 1);
    return true;
}
bool MailInfo::CheckTitleContentLength() {
    return !Cut(Title, GameSettingsHelper::MailTitleCharaLimit()) &&
           !Cut(Content, GameSettingsHelper::MailContentCharaLimit());
}

}  // namespace Norwend::Models
