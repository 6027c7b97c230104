#pragma once
#include <deque>
#include <optional>

#include "engine/DateTime.h"
#include "models/Model.h"
#include "models/mail/MailInfo.h"

namespace Norwend::Models {

// The player's mails as the server last listed them, and the one that is being written.
class MailModel : public Model<MailModel> {
public:
    using Mails = std::vector<Shared<MailInfo>>;
    using Result = Callback<bool>;  // whether the server agreed
    enum RequestType : std::uint32_t { Received, Send, All };
    static std::string TimeText(DateTime time);  // as people of this region write it

    MailModel();

    std::optional<std::uint32_t> listingType;  // what the last list was asked for
    Shared<MailInfo> truckMailInfo;            // the draft; null without one
    std::vector<MailUserInfo> selectedMailUserInfoList;
    Event<> OnUpdateMailList, OnUpDateMailInfoGameMenu;

    // ---- Requests. Those that change something ask the player first.
    void RequestUpdateList(std::uint32_t requestType, std::uint32_t start, std::uint32_t end);
    void RequestUpdateList();  // the same list again
    void RequestOpenMail(const MailInfo& info, const Result& onResult);
    void RequestSendMail(const Result& onResult, bool isReply, const Shared<MailInfo>& sendInfo = {});
    void RequestLockMail(const MailInfo& info, bool islock, const Result& onResult);
    void RequestDeleteMail(const MailInfo& info, const Result& onResult);
    void RequestDeleteMail(const std::vector<std::uint64_t>& idList, const Result& onResult);  // without a question
    void RequestDeleteReadMailAll(const Result& onResult);
    void RequestDeleteSendMailAll(const Result& onResult);

    // ---- Questions
    std::size_t GetUnReadMailCount() const;
    std::size_t GetReciveMailCount() const { return receiveMailInfoList_.size(); }
    std::size_t GetLockedMailCount() const;
    const Mails& GetMailReceiveList() const { return receiveMailInfoList_; }
    const Mails& GetMailSendList() const { return sendMailInfoList_; }
    // Whom the player may write to; tells the player when there is nobody.
    std::vector<MailUserInfo> GetGuildMemberAsMailUserInfo() const;
    std::vector<MailUserInfo> GetGuildFriendAsMailUserInfo() const;
    static std::string GetDefaultTitleText();
    static std::string GetDefaultContentText();

    void OnSetupReceiver() override;
    void OnRemoveReceiver() override;

private:
    using Record = Network::mission_protocol::mail_struct;
    struct Request {  // its answer tells neither
        std::vector<std::uint64_t> ids;
        Result onResult;
    };

    void Delete(const char* question, const std::vector<std::uint64_t>& ids, const Result& onResult,
                const Callback<>& onCancel = {});
    void OnDisconnected();
    void ForgetRequests();
    void OnList(std::uint32_t begin, std::uint32_t end, const std::vector<Record>& mails);
    void OnOpened(std::uint32_t result);
    void OnSent(std::uint32_t result, const Record& mail);
    void OnProtected(std::uint32_t result, std::uint32_t protect);
    void OnDeleted(std::uint32_t result);

    Mails sendMailInfoList_, receiveMailInfoList_;
    Request changing_;  // one at a time
    // The answers to these keep their order.
    std::deque<Request> opening_;
    std::deque<std::uint32_t> listing_;  // which lists were asked for
};

}  // namespace Norwend::Models
