#include "UIFieldPartyAutoAnounce.h"

#include "core/NetworkManager.h"
#include "engine/ComponentType.h"
#include "engine/ShortAbsence.h"
#include "engine/Time.h"
#include "engine/Until.h"
#include "models/login/UserInfoModel.h"
#include "models/party/FieldPartyModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/field_party_struct.h"
#include "ui/features/party/UIFieldPartyWindow.h"
#include "ui/widgets/UIUtility.h"

using Norwend::Models::FieldPartyModel;
using Norwend::Zoz::NetworkManager;

COMPONENT(UIFieldPartyAutoAnounce);

void UIFieldPartyAutoAnounce::OnShown() {
    if (!ShortAbsence::IsOver(&GetObject()))
        UIUtility::SetActive(anouceNotifyRootObj, false);
    TryRun();
    Follow(FieldPartyModel::Get().onJoinStateChanged, &UIFieldPartyAutoAnounce::TryRun);
    if (NetworkManager::ExistReceiver())
        Follow(NetworkManager::GetInstance()->GetReceiver().A2C_response_party_list,
               &UIFieldPartyAutoAnounce::OnReceiveFieldPartyList);
}
// While somebody talks or sells, the time goes on.
void UIFieldPartyAutoAnounce::OnHidden() {
    if (!ShortAbsence::IsOf(&GetObject()))
        StopAnounceProcess();
}

void UIFieldPartyAutoAnounce::TryRun() {
    constexpr float kIntervals[] = {0, 300, 600, 900};
    const auto setting = static_cast<std::size_t>(FieldPartyModel::GetPartyAnounceTimeSetting());
    const float seconds = setting < std::size(kIntervals) ? kIntervals[setting] : 0;
    if (FieldPartyModel::Get().isJoiningParty() || seconds == 0)
        StopAnounceProcess();
    else if (!autoAnounceRoutine.IsRunning())
        autoAnounceRoutine = Start(Announce(seconds));
}
void UIFieldPartyAutoAnounce::StopAnounceProcess() {
    autoAnounceRoutine.Stop();
    askAt_.reset();
    UIUtility::SetActive(anouceNotifyRootObj, false);
}
Routine UIFieldPartyAutoAnounce::Announce(float seconds) {
    for (;;) {
        askAt_ = askAt_.value_or(Time::Now() + seconds);
        co_await Until([&] { return Time::Now() >= *askAt_; });
        askAt_.reset();
        const auto answer = FieldPartyModel::Get().SendRequestGetPartyList(FieldPartyModel::PartyRequestCount);
        co_await answer;  // without one he hears of the parties next time
    }
}

void UIFieldPartyAutoAnounce::OnReceiveFieldPartyList(const Parties& parties) {
    anouceNotifyRootObj->SetActive(!parties.empty() && !FieldPartyModel::Get().isJoiningParty());
}
void UIFieldPartyAutoAnounce::OnClickOpenPartyListForce() {
    UIFieldPartyWindow::ForceOpenPartyListWindow();
}
