#pragma once
#include <optional>

#include "ui/windows/WindowBase.h"

class Label;

namespace Norwend::Models {
class FieldPartyInfo;
}

// An invitation into a party, on its way or received. The game goes on below it.
class UIFieldPartyNotifycationWindow : public WindowBase {
public:
    void OpenUpSendInviteJoinParty(const std::string& userName);
    // Who doesn't answer in time declines.
    void OpenUpRecieveInviteJoinParty(const Norwend::Models::FieldPartyInfo& info, const Callback<>& actionYes,
                                      const Callback<>& actionNo);

private:
    void OnHidden() override;
    void OnFrame() override;
    void ShowTime();
    void Answer(bool isYes);
    void OnClickYes() { Answer(true); }
    void OnClickNo() { Answer(false); }

    Bound<SceneObject> sendInviteJoingParty{"sendInviteJoingParty"}, recieveInviteJointParty{"recieveInviteJointParty"};
    Bound<Label> sendInviteNameLabel{"sendInviteNameLabel"}, recieveInviteLabel{"recieveInviteLabel"},
        timeLeftLabel{"timeLeftLabel"};
    Handler onClickYes_{"OnClickYes", this, &UIFieldPartyNotifycationWindow::OnClickYes};
    Handler onClickNo_{"OnClickNo", this, &UIFieldPartyNotifycationWindow::OnClickNo};
    Callback<> ActionOnClickYes, ActionOnClickNo;
    std::optional<float> timeLeft_;  // while an answer is owed
};
