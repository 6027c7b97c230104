#include "UIMailInfoCellList.h"

#include <algorithm>

#include "UIMailMainWIndow.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/TextOf.h"
#include "models/mail/MailModel.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WhyGrey.h"

COMPONENT(UIMailInfoCell);
COMPONENT(UIMailInfoCellList);

using Norwend::Models::MailModel;
using Norwend::Zoz::TextOf;

void UIMailInfoCell::SetupInfo(const Mail& info) {
    mailInfo = info;
    const bool isSent = info->IsSendMail;
    fromToLabel->text = TextOf(isSent ? "DIC_MAIL_TEXT_TO" : "DIC_MAIL_TEXT_FROM");
    nameLabel->text = isSent ? info->GetSendToString() : info->FromInfo.UserName;
    displayIdLabel->text =
        isSent || info->IsOffical ? "" : FormatText(TextOf("DIC_LOGINMENU_ID_LABEL_FORMAT"), info->FromInfo.DisplayId);
    titleLabel->text = info->Title;
    timeLabel->text = MailModel::TimeText(info->SentAt);
    readMark->SetActive(!isSent && info->IsRead);
    unreadMark->SetActive(!isSent && !info->IsRead);
    sentMark->SetActive(isSent);
    lockMark->SetActive(info->IsLocked);
    WhyGrey::EnableButton(deleteButton, !info->IsLocked, "DIC_WHY_LOCKED_MAIL");
}
void UIMailInfoCell::OnClickOpen() {
    if (const auto window = UIMailMainWIndow::GetInstance())
        window->HideReciveAndOpenDetail(true, mailInfo);
}
void UIMailInfoCell::OnClickDelete() {
    auto& model = MailModel::Get();
    model.RequestDeleteMail(*mailInfo, {&model, [](bool isDeleted) {
                                            if (isDeleted)
                                                MailModel::Get().RequestUpdateList();
                                        }});
}

// ---- The list

void UIMailInfoCellList::SetupList(bool isSent) {
    isSent_ = isSent;
    MailModel::Get().listingType = isSent ? MailModel::Send : MailModel::Received;
    headerLabel->text = TextOf(isSent ? "DIC_MAIL_ITEM_SEND_LIST" : "DIC_MAIL_ITEM_RECEIVE_LIST");
    UIUtility::SetActive(updateButton, !isSent);  // nobody else sends in the player's name
    Show(true);
}
void UIMailInfoCellList::OnShown() {
    Follow(MailModel::Get().OnUpdateMailList, &Me::OnUpdateMailList);
    Show(false);  // what was read or locked meanwhile
}
void UIMailInfoCellList::Show(bool fromStart) {
    const auto& model = MailModel::Get();
    const auto& mails = isSent_ ? model.GetMailSendList() : model.GetMailReceiveList();
    countLabel->text = std::to_string(mails.size());
    UIUtility::SetActive(noMailLabel, mails.empty());
    noMailLabel->text = isSent_ ? "You haven't written to anybody yet." : "You don't have any mail.";
    UIUtility::SetActive(deleteAllButton, std::any_of(mails.begin(), mails.end(), [](const auto& mail) {
                             return !mail->IsLocked && (mail->IsSendMail || mail->IsRead);
                         }));
    rows_.Show(
        *table, cell, mails, [](UIMailInfoCell& row, const UIMailInfoCell::Mail& mail) { row.SetupInfo(mail); },
        fromStart);
}
void UIMailInfoCellList::OnClickDeleteAll() {
    if (isSent_)
        MailModel::Get().RequestDeleteSendMailAll({});
    else
        MailModel::Get().RequestDeleteReadMailAll({});
}
void UIMailInfoCellList::OnClickUpdate() {
    MailModel::Get().RequestUpdateList();
}
