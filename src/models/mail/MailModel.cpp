/*
 * Sends, lists, opens, locks and deletes mails, and keeps the received and sent lists in step with
 * the server's answers. The handlers aren't told which request an answer belongs to, so the model
 * remembers: listing_ and opening_ are queues answered in order, while changing_ holds a single
 * lock, delete or send. A handler takes its request out first, then updates the lists and reports
 * through onResult and the events. Writing works on truckMailInfo, with the recipients from
 * selectedMailUserInfoList.
 */
#include "MailModel.h"

#include <algorithm>

#include "core/Culture.h"
#include "engine/Contains.h"
#include "engine/TextFormat.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/TextOf.h"
#include "models/ResultTexts.h"
#include "models/friend/FriendModel.h"
#include "models/guild/GuildModel.h"
#include "models/login/UserInfoModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/enum_mail_protect_type.h"
#include "ui/windows/CommonDialogManager.h"

namespace Norwend::Models {

using namespace Network::mission_protocol;
using Ids = std::vector<std::uint64_t>;
using Zoz::GameSettingsHelper;
using Zoz::TextOf;

MailModel::MailModel() {
    On(&DispatcherClient::A2C_response_mail_send, &MailModel::OnSent);
    On(&DispatcherClient::A2C_response_mail_protection, &MailModel::OnProtected);
    On(&DispatcherClient::A2C_response_mail_delete, &MailModel::OnDeleted);
    On(&DispatcherClient::A2C_response_mail_get_list, &MailModel::OnList);
    On(&DispatcherClient::A2C_response_mail_open, &MailModel::OnOpened);
}

std::string MailModel::TimeText(DateTime time) {
    return Culture::ShortTime(GameSettingsHelper::GameCultureCharacterSetting(), time);
}

void MailModel::OnSetupReceiver() {
    IModel::OnSetupReceiver();
    // The connection can drop while the receivers stay, so OnRemoveReceiver alone wouldn't clear
    // the requests.
    if (const auto network = Zoz::NetworkManager::GetInstance())
        network->OnDisconnectedActionServer.Add(this, &MailModel::OnDisconnected);
}
void MailModel::OnRemoveReceiver() {
    IModel::OnRemoveReceiver();
    ForgetRequests();
}
void MailModel::OnDisconnected() {
    ForgetRequests();
}

// Their answers are lost: the next ones belong to later requests.
void MailModel::ForgetRequests() {
    // The callers' onResult isn't run for what is dropped here.
    listing_.clear();
    opening_.clear();
    changing_ = {};
}

// ---- The lists

void MailModel::RequestUpdateList(std::uint32_t requestType, std::uint32_t start, std::uint32_t end) {
    // The type is noted once the request is out, so that the queue holds one entry for each
    // expected answer. listingType keeps the last one for the overload without arguments and for
    // lists that come unasked.
    if (IModel::Send([=](SenderClient& sender) { sender.C2A_request_mail_get_list(start, end, requestType); }))
        listing_.push_back(*(listingType = requestType));
}
void MailModel::RequestUpdateList() {
    if (listingType)
        RequestUpdateList(*listingType, 0, GameSettingsHelper::MailRequestCountLimit());
}

// Every answer is a whole list. Mails of blocked players are never seen.
void MailModel::OnList(std::uint32_t /*begin*/, std::uint32_t /*end*/, const std::vector<Record>& mails) {
    // A list without an open request takes the type last asked for, and is ignored when there is
    // none.
    const bool isAsked = !listing_.empty();
    if (!isAsked && !listingType)
        return;
    const std::uint32_t type = isAsked ? listing_.front() : *listingType;
    if (isAsked)
        listing_.pop_front();
    Mails sent, received;
    for (const Record& record : mails) {
        if (FriendModel::Get().IsInBlackList(record.from.accountid))
            continue;
        const auto mail = Shared<MailInfo>::Make(record);
        // In an asked list of one kind the request decides; in a mixed or unasked one each mail's
        // own IsSendMail does.
        const bool isSent = isAsked && type != All ? type == Send : mail->IsSendMail;
        (isSent ? sent : received).push_back(mail);
    }
    // Of new mails the server tells by itself, whichever list the player looks at.
    if (type != Received || !sent.empty())
        sendMailInfoList_ = std::move(sent);
    // With type Send and no received mail in the answer, the received list stays as it is. If an
    // unasked list brings a received mail while the type is Send, it replaces that list.
    if (type != Send || !received.empty())
        receiveMailInfoList_ = std::move(received);
    OnUpDateMailInfoGameMenu.Raise();
    OnUpdateMailList.Raise();
}

std::size_t MailModel::GetUnReadMailCount() const {
    return static_cast<std::size_t>(std::count_if(receiveMailInfoList_.begin(), receiveMailInfoList_.end(),
                                                  [](const auto& mail) { return !mail->IsRead; }));
}
std::size_t MailModel::GetLockedMailCount() const {
    std::ptrdiff_t count = 0;
    for (const Mails* list : {&receiveMailInfoList_, &sendMailInfoList_})
        count += std::count_if(list->begin(), list->end(), [](const auto& mail) { return mail->IsLocked; });
    return static_cast<std::size_t>(count);
}

// ---- Opening and locking

void MailModel::RequestOpenMail(const MailInfo& info, const Result& onResult) {
    // Queued only when sent: an entry without a request would shift all later answers to the wrong
    // mail.
    if (IModel::Send([&](SenderClient& sender) { sender.C2A_request_mail_open({info.Id}); }))
        opening_.push_back({{info.Id}, onResult});
}
void MailModel::OnOpened(std::uint32_t result) {
    if (opening_.empty())
        return;
    // Taken out before onResult runs, so that the callback can open another mail.
    const Request request = std::move(opening_.front());
    opening_.pop_front();
    if (!result) {
        for (const auto& mail : receiveMailInfoList_)
            mail->IsRead |= Contains(request.ids, mail->Id);
        OnUpDateMailInfoGameMenu.Raise();
    }
    request.onResult(!result);
    OnUpdateMailList.Raise();
}

void MailModel::RequestLockMail(const MailInfo& info, bool islock, const Result& onResult) {
    // changing_ is shared with deleting and sending, so it is written only when AskOnce has let
    // the request through.
    if (AskOnce([&](SenderClient& sender) { sender.C2A_request_mail_protection(islock, {info.Id}); }))
        changing_ = {{info.Id}, onResult};
}
void MailModel::OnProtected(std::uint32_t result, std::uint32_t protect) {
    Answered();
    // Emptied before onResult, so that a request started there can fill it again.
    const Request request = std::exchange(changing_, {});
    // The new state comes from the answer's protect, not from the islock that was asked for. A
    // refusal leaves the mails as they are.
    if (!TellRefusal(result))
        for (const auto& mail : receiveMailInfoList_)
            if (Contains(request.ids, mail->Id))
                mail->IsLocked = protect == enum_mail_protect_type::protect;
    request.onResult(!result);
    OnUpdateMailList.Raise();
}

// ---- Deleting

void MailModel::Delete(const char* question, const Ids& ids, const Result& onResult, const Callback<>& onCancel) {
    // Without a connection there is no question, and neither callback runs. Otherwise the dialog's
    // callback holds copies of the ids and onResult, as it may run after the caller's own are
    // gone.
    if (!Zoz::NetworkManager::ExistSender())
        return;
    CommonDialogManager::Open_OkCancel(TextOf(question), {this, [=, this] { RequestDeleteMail(ids, onResult); }},
                                       onCancel);
}
void MailModel::RequestDeleteMail(const Ids& idList, const Result& onResult) {
    if (AskOnce([&](SenderClient& sender) { sender.C2A_request_mail_delete(idList); }))
        changing_ = {idList, onResult};
}

void MailModel::RequestDeleteMail(const MailInfo& info, const Result& onResult) {
    Delete(info.IsSendMail ? "DIC_MAIL_TEXT_ASK_DELETE_SEND"
           : info.IsRead   ? "DIC_MAIL_TEXT_ASK_DELETE_RECEIVE"
                           : "DIC_MAIL_TEXT_ASK_DELETE_RECEIVE_UNREAD",
           {info.Id}, onResult);
}
void MailModel::RequestDeleteReadMailAll(const Result& onResult) {
    // Unread and locked mails are left out. The ids are fixed before the question, so a mail that
    // arrives while it is open isn't among them.
    Ids ids;
    for (const auto& mail : receiveMailInfoList_)
        if (mail->IsRead && !mail->IsLocked)
            ids.push_back(mail->Id);
    Delete("DIC_MAIL_TEXT_ASK_DELETE_ALL_RECEIVE", ids, onResult, {this, [this] { OnUpdateMailList.Raise(); }});
}
void MailModel::RequestDeleteSendMailAll(const Result& onResult) {
    Ids ids;
    for (const auto& mail : sendMailInfoList_)
        if (!mail->IsLocked)
            ids.push_back(mail->Id);
    Delete("DIC_MAIL_TEXT_ASK_DELETE_ALL_SEND", ids, onResult, {this, [this] { OnUpdateMailList.Raise(); }});
}

void MailModel::OnDeleted(std::uint32_t result) {
    Answered();
    const Request request = std::exchange(changing_, {});
    // The mails are removed here without asking for the lists again. Both lists are searched, as
    // the request holds nothing but ids.
    if (!result)
        for (Mails* list : {&receiveMailInfoList_, &sendMailInfoList_})
            std::erase_if(*list, [&](const auto& mail) { return Contains(request.ids, mail->Id); });
    // onResult is tied to this dialog, while the update event below is raised at once.
    CommonDialogManager::Open_Ok(
        TextOf(result ? "DIC_MAIL_TEXT_DELETE_RESULT_FAILED" : "DIC_MAIL_TEXT_DELETE_RESULT_SUCESS"),
        {this, [=] { request.onResult(!result); }});
    OnUpdateMailList.Raise();
}

// ---- Writing

void MailModel::RequestSendMail(const Result& onResult, bool isReply, const Shared<MailInfo>& sendInfo) {
    // A given mail becomes the kept draft; with null the one kept so far is used.
    if (sendInfo)
        truckMailInfo = sendInfo;
    if (!Zoz::NetworkManager::ExistSender() || !truckMailInfo)
        return;
    MailInfo& draft = *truckMailInfo;
    // The chosen users replace the recipients that the draft had. The check for none has to stay
    // ahead of GetSendDialogMsg, which throws on an empty list.
    draft.SendToList = selectedMailUserInfoList;
    if (draft.SendToList.empty()) {
        CommonDialogManager::Open_Ok(TextOf("DIC_MAIL_TEXT_ADD_TO"));
        return;
    }
    // A missing title is filled in, whereas missing content stops the sending.
    if (draft.Title.empty())
        draft.SetDefaultTitle();
    if (draft.Content.empty()) {
        CommonDialogManager::Open_Ok(GetDefaultContentText());
        return;
    }
    draft.CheckTitleContentLength();
    std::vector<std::uint32_t> to;
    for (const MailUserInfo& user : draft.SendToList)
        to.push_back(user.UserId);
    // The recipients' ids are fixed now, but title and content are read from the shared draft when
    // the player agrees. Holding it here keeps it in use even if truckMailInfo is replaced
    // meanwhile. The request has no ids, since OnSent looks for no existing mail.
    const Callback<> onOk(this, [=, this, mail = truckMailInfo] {
        if (AskOnce([&](SenderClient& sender) {
                sender.C2A_request_mail_send(to, mail->Title, mail->Content, mail->ParentId);
            }))
            changing_ = {{}, onResult};
    });
    CommonDialogManager::Open_OkCancel(isReply ? TextOf("DIC_MAIL_TEXT_ASK_SEND") : draft.GetSendDialogMsg(), onOk);
}

void MailModel::OnSent(std::uint32_t result, const Record& mail) {
    Answered();
    const Request request = std::exchange(changing_, {});
    if (!result) {
        // The next mail starts from an empty draft. After a failure the old one stays, so that its
        // text isn't lost.
        truckMailInfo = Shared<MailInfo>::Make();
        sendMailInfoList_.push_back(Shared<MailInfo>::Make(mail));
        // Newest first. The new mail is appended and the sort is stable, so it comes last among
        // those with the same time.
        std::stable_sort(sendMailInfoList_.begin(), sendMailInfoList_.end(),
                         [](const auto& a, const auto& b) { return a->SentAt > b->SentAt; });
    }
    CommonDialogManager::Open_Ok(
        TextOf(result ? "DIC_MAIL_TEXT_SEND_RESULT_FAILED" : "DIC_MAIL_TEXT_SEND_RESULT_SUCESS"));
    if (!result)
        OnUpdateMailList.Raise();
    // Not tied to the dialog's button, unlike in OnDeleted.
    request.onResult(!result);
}

std::vector<MailUserInfo> MailModel::GetGuildMemberAsMailUserInfo() const {
    std::vector<MailUserInfo> users;
    for (const auto& [id, member] : GuildModel::Get().GuildMemberInfoDict)
        if (id != UserInfoModel::Get().AccountId)
            users.emplace_back(*member);
    // The empty list is still returned after the dialog, so the caller has to expect it.
    if (users.empty())
        CommonDialogManager::Open_Ok(TextOf("DIC_FIELD_PARTY_DIALOG_SEARCH_NOTH_IN_GUILD"));
    return users;
}
std::vector<MailUserInfo> MailModel::GetGuildFriendAsMailUserInfo() const {
    std::vector<MailUserInfo> users;
    for (const auto& [id, info] : FriendModel::Get().FriendInfoDict)
        users.emplace_back(*info);
    if (users.empty())
        CommonDialogManager::Open_Ok(TextOf("DIC_FIELD_PARTY_DIALOG_SEARCH_NOTH_IN_FRIEND"));
    return users;
}

std::string MailModel::GetDefaultTitleText() {
    return FormatText(TextOf("DIC_MAIL_TEXT_INPUT_TITLE_IN_CHARA"), GameSettingsHelper::MailTitleCharaLimit());
}
std::string MailModel::GetDefaultContentText() {
    // RequestSendMail also shows this text when the content is empty.
    return FormatText(TextOf("DIC_MAIL_TEXT_INPUT_CONTENT_IN_CHARA"), GameSettingsHelper::MailContentCharaLimit());
}

}  // namespace Norwend::Models
