/*
 * Draws one character's stamina from the copy that SetUp keeps, and redraws it about once a
 * second, because the recovery goes on while it is looked at. SetUp and the frame countdown both
 * end in UpdateStaminaStatus, which asks the copy anew and restarts the countdown. Before SetUp,
 * frames draw nothing.
 */
#include "UICharacterStaminaView.h"

#include <algorithm>

#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Slider.h"
#include "engine/Sprite.h"
#include "engine/TextFormat.h"
#include "engine/Time.h"
#include "models/character/StaminaStatus.h"
#include "ui/widgets/UIRemainingTime.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WhyGrey.h"

using Norwend::Models::CharacterStamina;
using Norwend::Models::StaminaStatusOf;

COMPONENT(UICharacterStaminaView);

void UICharacterStaminaView::SetUp(const Norwend::Models::CharacterStamina& stamina) {
    stamina_ = stamina;
    isSetUp_ = true;
    UpdateStaminaStatus();
}

void UICharacterStaminaView::OnFrame() {
    nextUpdate_ -= Time::Delta();
    if (isSetUp_ && nextUpdate_ <= 0)
        UpdateStaminaStatus();
}

// Whole days aren't told.
std::string UICharacterStaminaView::TimeText(std::int64_t milliseconds) {
    // The remainder drops whole days: 90,061,000 ms are 90,061 s, which leaves 3,661 s, or
    // 1:01:01. A negative time counts as 0.
    constexpr std::uint64_t kDay = 86'400;
    return ClockText(static_cast<std::uint64_t>(std::max<std::int64_t>(milliseconds, 0)) / 1000 % kDay);
}

void UICharacterStaminaView::UpdateStaminaStatus() {
    nextUpdate_ = 1;
    const std::uint32_t now = stamina_.Now(), max = stamina_.Max();
    const float value = stamina_.NormalizedStamina();
    // Stamina can exceed its maximum, so the bar is capped at full; the number, colour and extra
    // mark tell the rest.
    staminaBar->SetValue(std::min(value, 1.0f), false);
    if (staminaGaugeSub)
        staminaGaugeSub->SetValue(std::min(value + stamina_.NormalizedRecoveryUnit(), 1.0f), false);
    UIUtility::SetActive(staminaRestTimeLabel, !stamina_.IsMax());
    staminaRestTimeLabel->text = TimeText(stamina_.RestInterval());
    staminaPercentLabel->text = now > max ? std::to_string(now) : FormatText("{0}/{1}", now, max);
    UIUtility::SetActive(moreThanFull, now > max);
    if (staminaBarColorSprite)
        staminaBarColorSprite->color = now > max ? staminaBarLimitColor : staminaBarDefaultColor;
    const bool isAlert = StaminaStatusOf(value) <= CharacterStamina::Status::VeryLow;
    UIUtility::SetSprite(staminaBarColorSprite, isAlert ? "item_bar_alert" : "item_bar_stamina", true);
    // With a maximum of 0 the button is disabled and no reason is passed.
    WhyGrey::EnableButton(restoreStaminaButton, stamina_.IsRecoverable() && max > 0,
                          max > 0 ? "DIC_WHY_STAMINA_LIMIT" : nullptr);
}
