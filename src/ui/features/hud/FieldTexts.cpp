#include "FieldTexts.h"

#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Label.h"
#include "engine/ShortAbsence.h"
#include "engine/Time.h"
#include "engine/Tween.h"
#include "models/GameDateTimeManager.h"
#include "models/hud/FieldMessageModel.h"
#include "models/hud/FieldNotificationModel.h"
#include "ui/features/hud/FieldNotice.h"
#include "ui/features/hud/UIFieldMarks.h"
#include "ui/windows/ReadingTime.h"
#include "ui/windows/WindowManager.h"

using Norwend::Models::FieldMessageModel;
using Norwend::Models::FieldNotificationModel;
using Norwend::Zoz::GameDateTimeManager;

COMPONENT(UIFieldQuestObjective);
COMPONENT(UIFieldNotification);
COMPONENT(UIFieldStasisMessage);
COMPONENT(UIFieldFieldMessage);
COMPONENT(UIFieldClock);

void UIFieldQuestObjective::SetObjective(const std::string& text) {
    questObjectiveLabel->text = text;
    showing_.Stop();
    questObjectiveLabel->GetObject().SetActive(false);
    if (!text.empty() && IsShown())
        showing_ = Start(Show());
}
Routine UIFieldQuestObjective::Show() {
    constexpr float kSeconds = 3;
    for (bool isSeen = false; !isSeen;)
        co_await ShowOnce(questObjectiveLabel->GetObject(), kSeconds, &isSeen, &WindowManager::IsFieldCovered);
}

void UIFieldQuestObjective::OnHidden() {
    if (questObjectiveLabel)
        SetObjective("");
}

// ---- News

void UIFieldNotification::OnShown() {
    auto& model = FieldNotificationModel::Get();
    Follow(model.OnNotificationUpdate, &UIFieldNotification::OnNotificationUpdate);
    OnNotificationUpdate();
}
void UIFieldNotification::OnHidden() {
    if (notificationWindow)
        notificationWindow->SetActive(false);
}
void UIFieldNotification::OnNotificationUpdate() {
    if (!showing_.IsRunning())
        showing_ = Start(ShowAll());
}
// One that is hidden or covered before its end comes again.
Routine UIFieldNotification::ShowAll() {
    while (const auto text = FieldNotificationModel::Get().First()) {
        notificationText->text = *text;
        bool isSeen = false;
        co_await ShowOnce(notificationWindow, notificationDisplayTime, &isSeen, &WindowManager::IsFieldCovered);
        if (isSeen && FieldNotificationModel::Get().First() == text)  // else it was taken back meanwhile
            FieldNotificationModel::Get().Pop();
    }
}

// ---- The server

void UIFieldStasisMessage::OnShown() {
    auto& model = FieldMessageModel::Get();
    Follow(model.OnStasisMessage, &UIFieldStasisMessage::RecvStasisMessage);
    RecvStasisMessage(model.StasisMessage);
}
void UIFieldStasisMessage::RecvStasisMessage(const std::string& text) {
    labelMessage->text = text;
    objRoot->SetActive(!text.empty());
}

void UIFieldFieldMessage::OnShown() {
    Follow(FieldMessageModel::Get().OnFieldMessage, &UIFieldFieldMessage::RecvFieldMessage);
    if (!ShortAbsence::IsOver(&GetObject()))
        Show("");
}
// The server doesn't know what lies over it.
void UIFieldFieldMessage::RecvFieldMessage(const std::string& text) {
    if (text.empty())
        takenBack_ = Time::Now();
    else
        Show(text);
}
void UIFieldFieldMessage::OnFrame() {
    constexpr double kStale = 30;
    ShowOverField();
    if (objRoot->IsActive() && !IsViewTaken())
        readFor_ += Time::Delta();
    if (takenBack_ && (readFor_ >= SecondsToRead(labelMessage->text.Get()) || Time::Now() > *takenBack_ + kStale))
        Show("");
}
void UIFieldFieldMessage::Show(const std::string& text) {
    constexpr float kSeconds = 0.4f;
    readFor_ = 0;
    takenBack_.reset();
    labelMessage->text = text;
    ShowOverField();
    TweenAlpha::Begin(*objRoot, 0, 0);
    TweenAlpha::Begin(*objRoot, kSeconds, 1);
}
void UIFieldFieldMessage::ShowOverField() {  // not aboard, nor behind a page
    const auto marks = UIFieldMarks::GetInstance();
    belowBoss->SetActive(!Display::IsUpright() && marks && marks->IsBeforeRaidBoss());
    objRoot->SetActive(!labelMessage->text->empty() && !WindowManager::IsFieldCovered());
}

// ---- The clock

static std::string TwoDigits(int number) {
    return (number < 10 ? "0" : "") + std::to_string(number);
}
void UIFieldClock::OnFrame() {
    const auto clock = GameDateTimeManager::GetInstance();
    if (!clock)
        return;
    if (const int hour = clock->NowHour(); std::exchange(tempHour, hour) != hour)
        hourLabel->text = TwoDigits(hour);
    if (const int minute = clock->NowMinute(); std::exchange(tempMinute, minute) != minute)
        minuteLabel->text = TwoDigits(minute);
}
