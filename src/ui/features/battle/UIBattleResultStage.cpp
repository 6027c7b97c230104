/*
 * Moves a result page through its life: Begin shows it and starts the growth, OnOpened follows,
 * and OnConfTap calls OnClosing and starts the shrinking. isMove_ stays true from Begin until the
 * page is hidden.
 */
#include "UIBattleResultStage.h"

#include <algorithm>

#include "core/settings/Config.h"
#include "engine/Interface.h"
#include "engine/Tween.h"
#include "ui/windows/WindowManager.h"

static constexpr float kSeconds = 0.1f;

void UIBattleResultStage::Begin() {
    isMove_ = true;
    isClosing_ = false;
    GetObject().SetActive(true);
    SwitchConfirmButtonActive(!Norwend::Zoz::Config::GetGameConfig().AutoResultSpeed.value());
    constexpr float kBelowMiddle = 350, kAboveEdge = 190;  // on an upright screen it is below the team, near the thumb
    // On a root 1600 high the button sits at -610 (800 - 190); on one 900 high 260 would be too
    // little, so it is -350.
    if (const auto* root = InterfaceRoot::Above(GetObject()))
        confirmButtonObject->SetLocalPosition({0, -std::max(kBelowMiddle, root->Size().y / 2 - kAboveEdge), 0});
    Start(FadeIn());
}
void UIBattleResultStage::SwitchConfirmButtonActive(bool isActive) {
    confirmButtonObject->SetActive(isActive);
}
bool UIBattleResultStage::IsLookedInto() {
    return WindowManager::IsActiveWindow(WindowIndex::QuestRewardDetailWindow);
}
void UIBattleResultStage::OnConfTap() {
    // The exchange lets one tap through; later ones find isClosing_ set.
    if (!isMove_ || std::exchange(isClosing_, true))
        return;
    OnClosing();
    Start(FadeOut());
}

Routine UIBattleResultStage::FadeIn() {
    GetObject().SetLocalScale({});
    TweenScale::Begin(GetObject(), kSeconds, {1, 1, 1});
    co_await Seconds(kSeconds);
    OnOpened();
}
Routine UIBattleResultStage::FadeOut() {
    TweenScale::Begin(GetObject(), kSeconds, {});
    // Twice the tween's time, so the shrinking is over before the page is hidden.
    co_await Seconds(2 * kSeconds);
    isMove_ = false;
    GetObject().SetActive(false);
}
