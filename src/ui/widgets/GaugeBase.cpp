/*
 * Divides the next value by the maximum to get a fill counted in bars, moves the shown fill
 * towards it and paints it in layers. The setters only set the aim and mark the gauge as changed;
 * UpdateGauge does the rest in each frame until both fills are equal.
 */
#include "GaugeBase.h"

#include <algorithm>
#include <cmath>

#include "UIUtility.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Slider.h"
#include "engine/Sprite.h"
#include "engine/Time.h"
#include "masterdata/TextOf.h"

using Norwend::Zoz::TextOf;

COMPONENT(GaugeBase);

void GaugeBase::SetMaxValue(float value) {
    if (maxValue_ == value)
        return;
    maxValue_ = value;
    SetIsUpdate(true);
}

void GaugeBase::SetNextValue(float value) {
    if (nextValue_ == value)
        return;
    nextValue_ = value;
    SetIsUpdate(true);
}

void GaugeBase::SetIsUpdate(bool isUpdate) {
    if (isUpdate)
        Aim();
    isUpdate_ = isUpdate;
}

void GaugeBase::UpdateGauge() {
    // With a maximum of 0 or less nothing is painted, but the mark stays, so the gauge catches up
    // once a usable maximum is set.
    if (!isUpdate_ || !m_gaugeProgress || maxValue_ <= 0)
        return;
    if (!std::exchange(isInitialized_, true)) {
        gaugeSpriteName_ = m_gaugeSprite->spriteName;
        lerpRate_ = limitRate_;  // the first value is there at once
    }
    Move();
    ShowLayers();
    OnUpdateGauge();
}

void GaugeBase::Move() {
    // At a speed of 1, going from 1 to 2.5 bars takes one and a half seconds.
    lerpRate_ = m_isLerpMove ? Maths::MoveTowards(lerpRate_, limitRate_, m_lerpRateSpeed * Time::Delta()) : limitRate_;
    isUpdate_ = lerpRate_ != limitRate_;
}

void GaugeBase::ShowLayers() {
    // A fill of 2.5 has 2 bars behind and shows 0.5. A fill of exactly 2 has 1 behind and a full
    // bar in front, not 2 behind an empty one; 0 would give -1 and is held at 0.
    const int behind = std::max(0, static_cast<int>(std::ceil(lerpRate_)) - 1);
    UIUtility::SetActive(m_backSprite, behind > 0);
    const auto& colors = m_gaugeColors.Get();
    if (m_backSprite && m_gaugeCountLabel && colors.size() >= 2) {
        if (behind > 0) {
            m_gaugeCountLabel->text = FormatText(TextOf("DIC_CMN_NUMBER_FORMAT3"), behind);
            // With three colours, 2 bars behind use colour 2 in front and colour 1 at the back; 5
            // behind are held at the same pair, so the last colours repeat.
            const auto layer = std::min(static_cast<std::size_t>(behind), colors.size() - 1);
            m_backSprite->color = colors[layer - 1];
            m_backSprite->spriteName = layer >= 2 ? m_frontSpriteName.Get() : gaugeSpriteName_;
            m_gaugeSprite->color = colors[layer];
            m_gaugeSprite->spriteName = m_frontSpriteName;
        } else {
            m_gaugeSprite->color = colors[0];
            m_gaugeSprite->spriteName = gaugeSpriteName_;
        }
    }
    m_gaugeProgress->SetValue(lerpRate_ - static_cast<float>(behind));
}
