#include "UIMailInfoDetail.h"

#include "UIMailMainWIndow.h"
#include "UIMailUserInfoListWindow.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/TextOf.h"
#include "models/mail/MailModel.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIMailInfoDetail);

using Norwend::Models::MailModel;
using Norwend::Zoz::GameSettingsHelper;
using Norwend::Zoz::TextOf;

// The server writes the end of a line as two characters.
static std::string WithLines(std::string text) {
    for (std::size_t at = 0; (at = text.find("\\n", at)) != text.npos; ++at)
        text.replace(at, 2, "\n");
    return text;
}

void UIMailInfoDetail::SetupInfo(const Mail& info) {
    mailInfo = info;
    const bool isSent = info->IsSendMail;
    titleLabel->text = info->Title;
    fromToLabel->text = TextOf(isSent ? "DIC_MAIL_TEXT_TO" : "DIC_MAIL_TEXT_FROM");
    nameLabel->text = isSent ? info->GetSendToString() : info->FromInfo.UserName;
    displayIdLabel->text = isSent && info->SendToList.size() == 1 ? info->SendToList[0].DisplayId : "";
    timeLabel->text = MailModel::TimeText(info->SentAt);
    noteLabel->text = info->IsReplyable ? "" : TextOf("DIC_MAIL_ITEM_CAN_NOT_REPLY");
    contentLabel->text = WithLines(info->Content);
    if (auto* scroll = contentLabel->GetObject().FindAbove<ScrollView>())
        scroll->ResetPosition();
    UIUtility::SetActive(sendToDetailBtn, isSent);
    UIUtility::SetActive(replyButton, !isSent);
    UIUtility::EnableButton(replyButton, info->IsReplyable);
    ShowLock();
    if (!isSent && !info->IsRead)
        MailModel::Get().RequestOpenMail(*info, {});
}
void UIMailInfoDetail::ShowLock() {
    UIUtility::SetActive(lockButton, !mailInfo->IsLocked);
    UIUtility::SetActive(unlockButton, mailInfo->IsLocked);
    WhyGrey::EnableButton(deleteButton, !mailInfo->IsLocked, "DIC_WHY_LOCKED_MAIL");
}

void UIMailInfoDetail::OnClickLock() {
    auto& model = MailModel::Get();
    const bool isLocked = !mailInfo->IsLocked;
    if (isLocked && model.GetLockedMailCount() >= GameSettingsHelper::MailProtectionLimit())
        return CommonDialogManager::Open_Ok(
            FormatText(TextOf("DIC_MAIL_TEXT_MAX_PROTECT"), GameSettingsHelper::MailProtectionLimit()));
    model.RequestLockMail(*mailInfo, isLocked, {this, [this, isLocked, mail = mailInfo](bool isDone) {
                                                    if (!isDone)
                                                        return;
                                                    mail->IsLocked = isLocked;
                                                    ShowLock();
                                                }});
}
void UIMailInfoDetail::OnClickReply() {
    if (const auto window = UIMailMainWIndow::GetInstance())
        window->HideDetailAndOpenReply(true, mailInfo);
}
void UIMailInfoDetail::OnClickDelete() {
    MailModel::Get().RequestDeleteMail(*mailInfo,
                                       {this, [this, mail = mailInfo](bool isDeleted) {
                                            if (isDeleted && mail == mailInfo && GetObject().IsActiveInHierarchy())
                                                OnClickClose();
                                        }});
}
void UIMailInfoDetail::OnClickClose() {
    if (const auto window = UIMailMainWIndow::GetInstance())
        window->HideReciveAndOpenDetail(false, nullptr);
}
void UIMailInfoDetail::OnClickSelectedList() {
    WindowManager::CreateAndOpen<UIMailUserInfoListWindow>(
        [users = mailInfo->SendToList](UIMailUserInfoListWindow& window) { window.UpdateAsCustomer(users); });
}
