#include "UIFishingActionWindow.h"

#include <cmath>

#include "UIFishingWindow.h"
#include "core/constants/EffectID.h"
#include "core/constants/SEID.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Slider.h"
#include "engine/Sprite.h"
#include "engine/TextFormat.h"
#include "engine/Time.h"
#include "engine/Tween.h"
#include "field/scene/FieldFishing.h"
#include "masterdata/FishGaugeData.h"
#include "masterdata/FishRodTableData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Fishing.h"
#include "ui/widgets/UIEffectPlace.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIFishingActionWindow);

using namespace Norwend::Zoz;
using Norwend::EffectID;

// ---- Its life

void UIFishingActionWindow::OnShown() {
    fishingWindow = WindowManager::GetWindow<UIFishingWindow>();
    if (fishingWindow)
        fishingWindow->LockOperation();
    fishing_ = FieldFishing::GetInstance();
    if (fishing_) {
        Follow(fishing_->OnRequestFishingRodactionStart, &UIFishingActionWindow::OnRequestFishingRodActionStart);
        Follow(fishing_->OnResponseFishingResultImediatly, &UIFishingActionWindow::OnResponseFishingResult);
    }
    UIUtility::EnableButton(pullUpButton, false);
    UIUtility::EnableButton(cancelButton, true);
}
void UIFishingActionWindow::OnHidden() {
    if (fishingWindow)
        fishingWindow->UnLockOperation();
    if (fishing_)
        fishing_->UpdateFishExp();
    if (popMsgContainer)  // else all ends
        Reset();
}

void UIFishingActionWindow::Reset() {
    ClearCorountine();
    popMsgContainer->SetActive(false);
    gaugeContainerObj->SetActive(false);
    UIUtility::EnableButton(cancelButton, true);
    SetupZoneSprite(0, 100, *level2Sprite);
    SetupZoneSprite(0, 100, *level3Sprite);
    slider->SetValue(0);
    fishHpSlider->SetValue(1);
}
void UIFishingActionWindow::ClearCorountine() {
    for (auto* routine : {&RunFishDamageRoutine, &RunGaugeTimeLeftRoutine, &RunGaugeRoutine})
        routine->Stop();
}

// ---- A phase begins

void UIFishingActionWindow::OnRequestFishingRodActionStart(std::uint32_t, std::uint32_t phase, std::uint32_t startTime,
                                                           std::uint32_t endTime, std::uint32_t gaugeCode,
                                                           float hpRate) {
    currentGaugeData = FishingTableHelper::GetFishGaugeData(gaugeCode);
    const auto rod = fishing_->GetFishRodTableData();
    if (!rod || !currentGaugeData)
        return GiveUp();
    const auto& gauge = *currentGaugeData;
    SetupZoneSprite(static_cast<float>(gauge.dangerLower), static_cast<float>(gauge.dangerUper), *level2Sprite);
    SetupZoneSprite(static_cast<float>(gauge.safeLower), static_cast<float>(gauge.safeUper), *level3Sprite);
    SetupJustImpactPoint(static_cast<float>(gauge.justImpactPoint));
    const float speed = static_cast<float>(gauge.gaugeBaseSpeed) / 100 * static_cast<float>(rod->barSpeedRate) / 100;
    // Both are the last digits of a clock, which may begin anew in between.
    const auto milliseconds = static_cast<std::int32_t>(endTime - startTime);
    RunGauge(GameSettingsHelper::FishingActionPrepareTime() / 1000, speed, static_cast<float>(milliseconds) / 1000);
    constexpr int kSounds[] = {Sound::SEID::Phase1Active, Sound::SEID::Phase2Active, Sound::SEID::Phase3Active};
    if (phase >= 1 && phase <= std::size(kSounds))
        PlaySE(kSounds[phase - 1]);
    RunDamage(hpRate / 100);
}

// The middle of the gauge is its origin.
static void PlaceOn(const Sprite& gauge, SceneObject& mark, float percent) {
    const Vector3 middle = gauge.GetObject().LocalPosition();
    const float width = static_cast<float>(gauge.Width());
    mark.SetLocalPosition({middle.x + (percent / 100 - 0.5f) * width, middle.y, middle.z});
}
void UIFishingActionWindow::SetupZoneSprite(float left, float right, Sprite& zone) {
    auto& object = zone.GetObject();
    object.SetActive(left != right);
    PlaceOn(*level1Sprite, object, (left + right) / 2);
    const Vector3 scale = object.LocalScale();
    object.SetLocalScale({(right - left) / 100, scale.y, scale.z});
}
void UIFishingActionWindow::SetupJustImpactPoint(float point) {
    PlaceOn(*level1Sprite, justImpactSprite->GetObject(), point);
}

void UIFishingActionWindow::RequestTweenGauge(bool open) {
    gaugeTween->Play(open);
    UIUtility::EnableButton(pullUpButton, open);
}

// ---- The thumb

void UIFishingActionWindow::RunGauge(float delay, float speed, float timeLeft) {
    ClearCorountine();
    slider->SetValue(0);
    gaugeContainerObj->SetActive(true);
    popMsgContainer->SetActive(false);
    RequestTweenGauge(true);
    RunGaugeRoutine = Start(Gauge(delay, speed, timeLeft));
    sliderUpdatedEffectAnimation->Play();
    UIUtility::EnableButton(cancelButton, true);
}

Routine UIFishingActionWindow::Gauge(float delay, float speed, float timeLeft) {
    constexpr int kFull = 100'000, kThereAndBack = 2 * kFull;
    co_await Seconds(delay);
    RunGaugeTimeLeftRoutine = Start(TimeLeft(timeLeft));
    requestStopGauge = false;  // a touch that came too early doesn't count
    int way = 0;
    const auto place = [&] { return way <= kFull ? way : kThereAndBack - way; };
    while (true) {
        slider->SetValue(static_cast<float>(place()) / kFull);
        thumbSprite->GetObject().SetLocalScale({way > 0 && way < kFull ? 1.0f : -1.0f, 1, 1});
        co_await NextFrame();
        if (requestStopGauge)
            break;
        way = static_cast<int>(std::fmod(static_cast<float>(way) + Time::Delta() * speed * kFull, kThereAndBack));
    }
    UIUtility::EnableButton(cancelButton, false);
    OnGaugeTouchedStoped(place() * 100 / kFull);
    co_await Seconds(gaugeFreezeTime);
    RequestTweenGauge(false);
    RunGaugeTimeLeftRoutine.Stop();
}

void UIFishingActionWindow::OnGaugeTouchedStoped(int value) {
    CreateActionResultEffect(value);
    if (fishing_)
        fishing_->SendFishingRodactionGaugePointAt(static_cast<std::uint32_t>(value));
}

void UIFishingActionWindow::CreateActionResultEffect(int rate) {
    if (!currentGaugeData)
        return;
    const auto isWithin = [rate](std::uint32_t lower, std::uint32_t upper) {
        return std::cmp_greater_equal(rate, lower) && std::cmp_less_equal(rate, upper);
    };
    const auto& gauge = *currentGaugeData;
    actionResultEffect->Play(!isWithin(gauge.dangerLower, gauge.dangerUper) ? EffectID::FishActionBad
                             : !isWithin(gauge.safeLower, gauge.safeUper)   ? EffectID::FishActionGood
                                                                            : EffectID::FishActionExcellent);
}

// ---- The time, and the fish

Routine UIFishingActionWindow::TimeLeft(float seconds) {
    popMsgContainer->SetActive(true);
    const auto show = [&] {
        popMsgLabel->text = FormatText(TextOf("DIC_COLOSSEUMBATTLE_BOOST_TIME_MESSAGE1"), seconds);
    };
    show();
    while (seconds > 0) {
        co_await Seconds(timeUpdateSeconds);
        --seconds;
        show();
    }
    OnTimeOut();
}
// The server knows it, too, and lets the fish go.
void UIFishingActionWindow::OnTimeOut() {
    RequestTweenGauge(false);
    if (fishing_)
        fishing_->DeleteFishingHitingEffect();
    ClearCorountine();
}

void UIFishingActionWindow::RunDamage(float targetRate) {
    RunFishDamageRoutine.Stop();
    RunFishDamageRoutine = Start(Damage(targetRate));
}
Routine UIFishingActionWindow::Damage(float targetRate) {
    const float from = fishHpSlider->Value();
    for (float left = fishHpSliderAnimTime; left > 0; left -= Time::Delta()) {
        fishHpSlider->SetValue(targetRate + (from - targetRate) * left / fishHpSliderAnimTime);
        co_await NextFrame();
    }
    fishHpSlider->SetValue(targetRate);
}

// ---- The end

void UIFishingActionWindow::OnResponseFishingResult(std::uint32_t result) {
    if (result == 0)
        RunDamage(0);
}
// The back key comes here, too.
void UIFishingActionWindow::OnClickCancel() {
    if (cancelButton->IsClickable())
        GiveUp();
}
void UIFishingActionWindow::GiveUp() {
    if (fishing_)
        fishing_->SendRequestCancelFishing();
    Close();
}
