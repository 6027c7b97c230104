#pragma once
#include "engine/DateTime.h"
#include "models/friend/FriendInfo.h"
#include "models/guild/GuildMemberInfo.h"
#include "protocol/mail_struct.h"

namespace Norwend::Models {

// One person of a mail, or one to choose from.
struct MailUserInfo {
    MailUserInfo() = default;
    explicit MailUserInfo(const Network::mission_protocol::mail_user_struct& user);
    explicit MailUserInfo(const GuildMemberInfo& member);
    explicit MailUserInfo(const FriendInfo& info);
    MailUserInfo(std::uint32_t id, std::string name, std::string displayId)
        : UserName(std::move(name)), UserId(id), DisplayId(std::move(displayId)) {}

    std::string UserName;
    std::uint32_t UserId = 0;  // 0: those who run the game
    std::string DisplayId;
    std::string LoginTime;  // how long ago, in words
    bool IsSelected = false;

    const std::string& GetLastLoginTime();  // of a friend or guild member
};

// A mail, or the draft of one.
struct MailInfo {
    MailInfo() = default;
    explicit MailInfo(const Network::mission_protocol::mail_struct& mail);

    std::uint64_t Id = 0;
    std::uint64_t ParentId = 0;  // that it answers
    std::vector<MailUserInfo> SendToList;
    MailUserInfo FromInfo;
    DateTime SentAt;          // local
    bool IsSendMail = false;  // by the player
    bool IsLocked = false;    // it can't be deleted
    bool IsRead = false;
    bool IsReplyable = true;
    bool IsOffical = false;
    bool IsReplyed = false;  // it is an answer
    std::string Title, Content;

    void ResetMailInfo();
    void SetParentID(std::uint64_t id);
    void SetUpTitleAndContent(const std::string& title, const std::string& content);
    std::string GetSendDialogMsg() const;  // needs a recipient
    std::string GetSendToString() const;
    void SetDefaultTitle();
    bool CheckTitleContentLength();  // cuts what is too long; false when it did
};

}  // namespace Norwend::Models
