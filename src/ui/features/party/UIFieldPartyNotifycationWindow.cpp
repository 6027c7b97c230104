/*
 * Shows either an invitation the player has sent or one he has received. timeLeft_ carries the
 * state: it has a value only while a received invitation waits for an answer. Buttons, timeout and
 * closing all meet in Answer, which empties it and so runs just one of the two callbacks.
 */
#include "UIFieldPartyNotifycationWindow.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "engine/Time.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/TextOf.h"
#include "models/party/FieldPartyInfo.h"

using Norwend::Models::FieldPartyInfo;
using Norwend::Zoz::TextOf;

COMPONENT(UIFieldPartyNotifycationWindow);

void UIFieldPartyNotifycationWindow::OpenUpSendInviteJoinParty(const std::string& userName) {
    // Without a time neither OnFrame nor Answer does anything, so closing this view calls no
    // callback.
    timeLeft_.reset();
    recieveInviteJointParty->SetActive(false);
    sendInviteJoingParty->SetActive(true);
    sendInviteNameLabel->text = FormatText(TextOf("DIC_FIELD_PARTY_DIALOG_REQUEST_WAITING"), userName);
}

void UIFieldPartyNotifycationWindow::OpenUpRecieveInviteJoinParty(const FieldPartyInfo& info,
                                                                  const Callback<>& actionYes,
                                                                  const Callback<>& actionNo) {
    const auto leader = info.GetLeaderInfo();
    sendInviteJoingParty->SetActive(false);
    recieveInviteJointParty->SetActive(true);
    recieveInviteLabel->text =
        FormatText(TextOf("DIC_FIELD_PARTY_DIALOG_RECIEVE_INVITE"), leader ? leader->Name : info.PartyName);
    ActionOnClickYes = actionYes;
    ActionOnClickNo = actionNo;
    timeLeft_ = static_cast<float>(Norwend::Zoz::GameSettingsHelper::FieldPartyWaitTimeRequestJoin());
    ShowTime();
}

void UIFieldPartyNotifycationWindow::OnFrame() {
    if (!timeLeft_)
        return;
    *timeLeft_ -= Time::Delta();
    // Returns before ShowTime, which needs a value in timeLeft_, while Answer has just emptied it.
    if (*timeLeft_ <= 0)
        return Answer(false);
    ShowTime();
}
void UIFieldPartyNotifycationWindow::ShowTime() {
    // Cuts off the fraction: 9.98 shows 9, and during the last second it shows 0.
    timeLeftLabel->text = std::to_string(static_cast<int>(*timeLeft_));
}

void UIFieldPartyNotifycationWindow::Answer(bool isYes) {
    // Emptied before the callback and Close: when closing leads to OnHidden, its Answer(false)
    // ends here and no refusal follows a yes.
    if (!std::exchange(timeLeft_, std::nullopt))
        return;
    (isYes ? ActionOnClickYes : ActionOnClickNo)();
    Close();
}
// Whatever else closes it declines, too.
void UIFieldPartyNotifycationWindow::OnHidden() {
    Answer(false);
}
