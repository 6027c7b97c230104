#pragma once
#include "ui/windows/PlainWindow.h"

namespace Norwend::Models {
class FieldPartyInfo;
}

// An invitation into a party, on its way or received.
class UIFieldPartyNotifycationWindow : public PlainWindow {
public:
    void OpenUpSendInviteJoinParty(const std::string& userName);
    void OpenUpRecieveInviteJoinParty(const Norwend::Models::FieldPartyInfo& info, const Callback<>& actionYes,
                                      const Callback<>& actionNo);
};
