#include "UIMailInfoEditors.h"

#include <algorithm>

#include "UIMailMainWIndow.h"
#include "UIMailUserInfoListWindow.h"
#include "core/GameTime.h"
#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "engine/Utf8.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/NgwordTableHelper.h"
#include "masterdata/TextOf.h"
#include "models/mail/MailModel.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIMailInfoEditor);
COMPONENT(UIMailInfoCreate);
COMPONENT(UIMailInfoReply);

using namespace Norwend::Zoz;
using Norwend::Models::MailInfo;
using Norwend::Models::MailModel;

static MailInfo& Draft() {
    auto& draft = MailModel::Get().truckMailInfo;
    if (!draft)
        draft = Shared<MailInfo>::Make();
    return *draft;
}

// ---- What both have

void UIMailInfoEditor::OnShown() {
    titleInput->defaultText = MailModel::GetDefaultTitleText();
    titleInput->characterLimit = static_cast<int>(GameSettingsHelper::MailTitleCharaLimit());
    contentInput->defaultText = MailModel::GetDefaultContentText();
    contentInput->characterLimit = static_cast<int>(GameSettingsHelper::MailContentCharaLimit());
    OnUpdateInput();
}
void UIMailInfoEditor::BeginDraft() {
    MailModel::Get().truckMailInfo = nullptr;
    OnUpdateInput();
}
void UIMailInfoEditor::OnUpdateInput() {
    std::string title = titleInput->Value();
    std::erase_if(title, [](char letter) { return letter == '\n' || letter == '\r'; });
    titleInput->SetValue(title, false);
    Draft().SetUpTitleAndContent(title, contentInput->Value());
}
void UIMailInfoEditor::ClearInputingInfo() {
    titleInput->SetValue("", false);
    contentInput->SetValue("", false);
    Draft().ResetMailInfo();
}
void UIMailInfoEditor::Send(bool isReply, const Callback<>& onSent) {
    constexpr std::string_view kStars = "****";
    if (!isReply)
        titleInput->SetValue(NgwordTableHelper::ReplaceNGWord(titleInput->Value(), kStars), false);
    contentInput->SetValue(NgwordTableHelper::ReplaceNGWord(contentInput->Value(), kStars), false);
    OnUpdateInput();
    MailModel::Get().RequestSendMail({this,
                                      [this, onSent](bool isSent) {
                                          if (!isSent)
                                              return;
                                          ClearInputingInfo();
                                          onSent();
                                      }},
                                     false);
}
void UIMailInfoEditor::AskToGiveUp(const Callback<>& onGivenUp) {
    CommonDialogManager::Open_OkCancel(TextOf("DIC_MAIL_ASK_GIVE_UP_UPDATE"), {this, [this, onGivenUp] {
                                                                                   ClearInputingInfo();
                                                                                   onGivenUp();
                                                                               }});
}

// ---- A new one

void UIMailInfoCreate::OnShown() {
    UIMailInfoEditor::OnShown();
    timeLabel->text = MailModel::TimeText(Norwend::GameTime::DateTimeNow());
    ConfirmSelectionCallBack();
}
void UIMailInfoCreate::ClearInputingInfo() {
    UIMailInfoEditor::ClearInputingInfo();
    MailModel::Get().selectedMailUserInfoList.clear();
}
void UIMailInfoCreate::ConfirmSelectionCallBack() {
    const auto& users = MailModel::Get().selectedMailUserInfoList;
    sendToLabel->text = users.empty()       ? TextOf("DIC_MAIL_TEXT_ADD_TO")
                        : users.size() == 1 ? users[0].UserName
                                            : TextOf("DIC_MAIL_TEXT_SELECTING_MANY");
}
void UIMailInfoCreate::OnClickSelectDestination() {
    WindowManager::CreateAndOpen<UIMailUserInfoListWindow>(
        {this, [this](UIMailUserInfoListWindow& window) {
             window.UpdateAsFriend({this, &Me::ConfirmSelectionCallBack});
         }});
}
static Callback<> BackToInbox() {
    const auto window = UIMailMainWIndow::GetInstance();
    return window ? Callback<>(window.Get(), &UIMailMainWIndow::OnClickReciveTab) : Callback<>();
}
void UIMailInfoCreate::OnClickSend() {
    Send(false, BackToInbox());
}
void UIMailInfoCreate::OnClickCancel() {
    AskToGiveUp(BackToInbox());
}

// ---- An answer

void UIMailInfoReply::SetupInfo(const Mail& comeFrom) {
    const auto begun = HalfAnswered();
    answered_ = comeFrom;
    if (!begun || begun->Id != comeFrom->Id) {
        const std::string title = comeFrom->IsReplyed ? comeFrom->Title : TextOf("DIC_MAIL_TEXT_RE") + comeFrom->Title;
        const std::uint32_t limit = GameSettingsHelper::MailTitleCharaLimit();
        titleInput->SetValue(limit ? Utf8::Utf16Prefix(title, limit) : title, false);
        contentInput->SetValue("", false);
    }
    BeginDraft();
    sendToLabel->text = comeFrom->FromInfo.UserName;
    Draft().SetParentID(comeFrom->Id);
}
UIMailInfoReply::Mail UIMailInfoReply::HalfAnswered() const {
    const auto& mails = MailModel::Get().GetMailReceiveList();
    const auto isAnswered = [&](const Mail& mail) { return answered_ && mail->Id == answered_->Id; };
    return !contentInput->Value().empty() && std::ranges::any_of(mails, isAnswered) ? answered_ : nullptr;
}
// Whoever is chosen for a new mail stays so.
void UIMailInfoReply::OnClickSend() {
    const auto window = UIMailMainWIndow::GetInstance();
    const auto& to = answered_->FromInfo;
    auto& selected = MailModel::Get().selectedMailUserInfoList;
    const auto chosen = std::exchange(selected, {{to.UserId, to.UserName, to.DisplayId}});
    Send(true, {window.Get(), &UIMailMainWIndow::OnClickSendTab});
    selected = chosen;
}
void UIMailInfoReply::OnClickCancel() {
    const auto window = UIMailMainWIndow::GetInstance();
    AskToGiveUp({window.Get(), [window] { window->HideDetailAndOpenReply(false, nullptr); }});
}
