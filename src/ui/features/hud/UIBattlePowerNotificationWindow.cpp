/*
 * Shows a change of battle power as a banner, one notice after another. The window passes each
 * change to the notification queue, which calls Play and Stop, or plays it directly if there is no
 * queue. Play picks the plus or minus view, waits, looks for free room, counts the number up and
 * watches the room until the animation ends. Hiding the banner is what reports the finish.
 */
#include "UIBattlePowerNotificationWindow.h"

#include <algorithm>

#include "engine/Animation.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Time.h"
#include "engine/Until.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/FreeRoom.h"

using Norwend::Models::BattlePowerNotificationInfo;
using Norwend::Models::BattlePowerNotificationModel;
using Norwend::Zoz::UINotificationManager;

COMPONENT(UIBattlePowerNotificationView);
COMPONENT(UIBattlePowerNotification);
COMPONENT(UIBattlePowerNotificationWindow);

void UIBattlePowerNotificationView::Setup(const Info& info) {
    battlePowerKindLabel->text = info.NotificationKindString();
    battlePowerDiffLabel->text = info.DiffBattlePowerString();
    battlePowerLabel->text = info.CurrentBattlePowerString(0);
    // An earlier count would go on writing its own numbers into the same label.
    StopRoutines();
    Start(CountUp(info));
}
// The info is taken by value, since the routine runs on after the caller's reference may be gone.
Routine UIBattlePowerNotificationView::CountUp(Info info) {
    co_await Seconds(countupWaitingDuration);
    for (float time = 0; time < countupDuration; time += Time::Delta()) {
        battlePowerLabel->text = info.CurrentBattlePowerString(time / countupDuration);
        co_await NextFrame();
    }
    // The loop ends before its share reaches 1, so the exact final value is set here. With a
    // duration of 0 the loop is skipped, and nothing is divided by it.
    battlePowerLabel->text = info.CurrentBattlePowerString(1);
}

void UIBattlePowerNotification::Play(const Info& info, const Shared<Notification>& data, const Finish& finish) {
    GetObject().SetActive(info.IsNeedNotification());
    BeginNotification(data, finish);
    // If no notice is needed, or a parent is hidden, it finishes at once instead of starting a
    // show that nobody sees.
    if (!GetObject().IsActiveInHierarchy())
        return FinishNotification();
    UIUtility::SetActive(plusView, info.IsPositive());
    UIUtility::SetActive(minusView, !info.IsPositive());
    StopRoutines();
    Start(StartShow(info));
}
// Where it covers nothing that the player reads, and in the middle if it can. It stays there as long as that is free.
void UIBattlePowerNotification::FindRoom() {
    constexpr float kMost = 1900, kGap = 14, kBeside = 8;  // an upright phone is that high
    constexpr int kTries = 500;
    // The gap widens the place on both sides: x = 100 and width 400 become 86 and 428.
    const Rect top = FreeRoom::PlaceOf(*place), wanted{top.x - kGap, top.y, top.width + 2 * kGap, top.height};
    const auto taken = FreeRoom::CoveredInFront(GetObject());
    const Vector3 way = band->LocalPosition();
    const Rect now{wanted.x + way.x, wanted.y + way.y, wanted.width, wanted.height};
    // An inactive band has no position worth keeping, so the first search of each show goes on to
    // find one.
    if (band->IsActive() && std::ranges::none_of(taken, [&](const Rect& one) { return FreeRoom::Overlap(one, now); }))
        return;
    band->SetLocalPosition(FreeRoom::WayToRoom(wanted, {.taken = taken,
                                                        .screen = FreeRoom::ScreenOf(GetObject()),
                                                        .beside = kBeside,
                                                        .most = kMost,
                                                        .tries = kTries}));
}
Routine UIBattlePowerNotification::StartShow(Info info) {
    constexpr float kClosing = 0.3f;  // of the window in which it was changed
    band->SetActive(false);
    co_await Seconds(kClosing);
    FindRoom();
    band->SetActive(true);
    (info.IsPositive() ? plusView : minusView)->Setup(info);
    anim->Play();
    constexpr float kPause = 0.25f;
    while (anim->IsPlaying()) {
        // The wait ends with the animation or after a quarter of a second, whichever comes first,
        // so the room is checked about four times a second.
        co_await Until([&] { return !anim->IsPlaying(); }, kPause);
        FindRoom();  // a list may have come, or another page
    }
    // This deactivates the object, and OnHidden then calls FinishNotification.
    Stop();
}

void UIBattlePowerNotificationWindow::OnShown() {
    battlePowerNotification->Stop();
    Follow(BattlePowerNotificationModel::Get().OnBattlePowerNotify,
           &UIBattlePowerNotificationWindow::OnBattlePowerNotify);
}
void UIBattlePowerNotificationWindow::OnBattlePowerNotify(const BattlePowerNotificationInfo& info) {
    auto* banner = battlePowerNotification.Get();
    if (const auto queue = UINotificationManager::GetInstance())
        queue->Add<UINotificationManager::NotificationBattlePower>({banner, &UIBattlePowerNotification::Play},
                                                                   {banner, &UIBattlePowerNotification::Stop}, info);
    else
        banner->Play(info, nullptr, {});
}
