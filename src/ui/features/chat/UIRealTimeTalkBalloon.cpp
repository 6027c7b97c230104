/*
 * Shows a line of speech with a face, closes by itself and keeps out of the way of other windows.
 * Request fills the balloon and calls Open, which starts the closing time afresh, so a new line
 * that replaces an old one gets its full time. While it is open, OnFrame looks for free room at
 * intervals and shifts the balloon there.
 */
#include "UIRealTimeTalkBalloon.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Time.h"
#include "engine/Widget.h"
#include "field/scene/FieldScene.h"
#include "models/UITextAnalysis.h"
#include "ui/features/hud/UINorwendAlertDuvar.h"
#include "ui/widgets/UIIcon.h"
#include "ui/windows/FreeRoom.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIRealTimeTalkBalloon);

void UIRealTimeTalkBalloon::Request(const std::string& text, const NorwendData::IconData& iconData,
                                    bool isEnabledClickClose, float leastSeconds) {
    if (UINorwendAlertDuvar::IsEventStacked())
        return;
    AllowTouch(isEnabledClickClose);
    const bool isAboard = isEnabledClickClose || WindowManager::IsActiveWindow(WindowIndex::GameMenu);
    isInField_ = !isAboard;
    for (auto& space : inField)
        space.SetActive(!isAboard);
    for (auto& space : aboard)
        space.SetActive(isAboard);
    const auto field = Norwend::Zoz::FieldScene::GetInstance();
    besideLists->SetActive(!isAboard && !(field && field->IsBattleScene()));  // where fighters stand instead
    textLabel->text = UITextAnalysis::Analysis(text);
    // Set before Open, whose routine reads it.
    leastSeconds_ = leastSeconds;
    Open();
    characterIcon->Set(iconData);
}

void UIRealTimeTalkBalloon::Open() {
    WindowBase::Open();
    // So the next frame looks for room at once and doesn't wait out an earlier pause.
    nextLook_ = 0;
    autoClose_.Stop();
    autoClose_ = Start(AutoClose());
    const auto duvar = WindowManager::GetWindow<UINorwendAlertDuvar>();
    if (duvar && duvar->IsOpen())
        duvar->Clear();
}
void UIRealTimeTalkBalloon::Close() {
    autoClose_.Stop();
    AllowTouch(false);
    WindowBase::Close();
}
Routine UIRealTimeTalkBalloon::AutoClose() {
    // The longer time wins: with autoCloseTime 3, a request for 5 seconds stays 5, and one for 0
    // stays 3.
    co_await Seconds(std::max<float>(autoCloseTime, leastSeconds_));
    Close();
}

void UIRealTimeTalkBalloon::OnFrame() {
    constexpr double kPause = 0.15;
    constexpr float kInset = 16, kMost = 900;
    const double now = Time::UnscaledNow();
    if (!IsOpen() || now < nextLook_)
        return;
    nextLook_ = now + kPause;
    if (isInField_ && WindowManager::IsActiveWindow(WindowIndex::GameMenu))
        return Close();  // nobody aboard has said it
    const Vector2 way(moved->LocalPosition());
    Rect wanted = FreeRoom::PlaceOf(*words);
    // The measured place includes the present shift. Taken off, it gives the place without one:
    // words at 120 with a shift of 20 belong at 100. Otherwise each look would build on the last
    // shift.
    wanted.x -= way.x;
    wanted.y -= way.y;
    const auto taken = FreeRoom::CoveredByWindows(&GetObject());
    moved->SetLocalPosition(FreeRoom::WayToRoom(
        wanted,
        {.taken = taken, .screen = FreeRoom::ScreenOf(GetObject(), kInset), .beside = 2, .most = kMost, .now = way}));
}

void UIRealTimeTalkBalloon::AllowTouch(bool isAllowed) {
    closeButton->SetActive(isAllowed);
}
