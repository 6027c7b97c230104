/*
 * Asks the server for the party list at a chosen interval and shows a notice when there are
 * parties. TryRun starts or stops the routine according to Interval, and changes of the party or
 * of the setting lead back to it. The deadline lives in askAt_, outside the routine, so that a new
 * routine can take it over.
 */
#include "UIFieldPartyAutoAnounce.h"

#include "core/NetworkManager.h"
#include "core/settings/Config.h"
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

// Seconds between two looks; 0: he has a party, or doesn't want to hear of any.
static float Interval() {
    constexpr float kIntervals[] = {0, 300, 600, 900};
    const auto setting = static_cast<std::size_t>(FieldPartyModel::GetPartyAnounceTimeSetting());
    // The setting is an index: 2 gives 600 seconds. A negative one becomes huge in the cast and
    // ends as 0, like others past the table.
    return FieldPartyModel::Get().isJoiningParty() || setting >= std::size(kIntervals) ? 0 : kIntervals[setting];
}

void UIFieldPartyAutoAnounce::OnShown() {
    if (!ShortAbsence::IsOver(&GetObject()))
        UIUtility::SetActive(anouceNotifyRootObj, false);
    TryRun();
    Follow(FieldPartyModel::Get().onJoinStateChanged, &UIFieldPartyAutoAnounce::TryRun);
    Follow(Norwend::Zoz::Config::GetGameConfig().AutoPartyAnounceTimeType.OnChange,
           &UIFieldPartyAutoAnounce::OnIntervalChanged);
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
    if (Interval() == 0)
        StopAnounceProcess();
    else if (!autoAnounceRoutine.IsRunning())
        autoAnounceRoutine = Start(Announce(Interval()));
}
void UIFieldPartyAutoAnounce::OnIntervalChanged() {
    // The routine got its seconds at the start, so a new interval needs a new routine.
    StopAnounceProcess();
    TryRun();
}
void UIFieldPartyAutoAnounce::StopAnounceProcess() {
    autoAnounceRoutine.Stop();
    askAt_.reset();
    UIUtility::SetActive(anouceNotifyRootObj, false);
}
Routine UIFieldPartyAutoAnounce::Announce(float seconds) {
    for (;;) {
        // Keeps a deadline left by an earlier routine: set at 1000 for 300 seconds, it stays 1300
        // even if a new routine starts at 1100.
        askAt_ = askAt_.value_or(Time::Now() + seconds);
        co_await Until([&] { return Time::Now() >= *askAt_; });
        // Cleared before the request, so that the next round counts a full interval.
        askAt_.reset();
        const auto answer = FieldPartyModel::Get().SendRequestGetPartyList(FieldPartyModel::PartyRequestCount);
        co_await answer;  // without one he hears of the parties next time
    }
}

void UIFieldPartyAutoAnounce::OnReceiveFieldPartyList(const Parties& parties) {
    // The list may arrive after he has joined a party or switched the notices off, so the interval
    // is checked again.
    anouceNotifyRootObj->SetActive(!parties.empty() && Interval() != 0);
}
void UIFieldPartyAutoAnounce::OnClickOpenPartyListForce() {
    UIFieldPartyWindow::ForceOpenPartyListWindow();
}
