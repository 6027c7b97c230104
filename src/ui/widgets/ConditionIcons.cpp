/*
 * Shows conditions as a row of icons in a grid. UIConditionIconList goes through its input, takes
 * an icon for each entry it shows from ShowIcon, and lets Finish hide the rest and lay out the
 * grid. Icons are kept and used again, so a new Set starts over from the first one. The battle
 * kind of icon works out its times once in Set and then counts them down by itself in each frame.
 */
#include "ConditionIcons.h"

#include "UIUtility.h"
#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/Time.h"
#include "masterdata/ConditionEffectData.h"
#include "masterdata/IconData.h"
#include "world/TheBattle.h"

using Norwend::GameTime;
using Norwend::Zoz::StackedCondition;

COMPONENT(UIConditionIcon);
COMPONENT(UIBattleConditionIcon);
COMPONENT(UIConditionIconList);

// ---- An icon

void UIConditionIcon::OnWake() {
    iconSprite->spriteName = "";
}
std::string UIConditionIcon::GetConditionSpriteName(const NorwendData::IconData& icon) {
    // Type 2 with code 15 gives "2_15".
    return std::to_string(icon.type) + "_" + std::to_string(icon.code);
}
void UIConditionIcon::Set(const NorwendData::IconData& icon) {
    iconSprite->spriteName = GetConditionSpriteName(icon);
}
void UIConditionIcon::Set(const StackedCondition& condition, GameTime) {
    Set(NorwendData::OrEmpty(condition.ConditionEffect->icon));
}
void UIConditionIcon::SetFrame(const std::string& spriteName) {
    if (frameSprite)
        frameSprite->spriteName = spriteName;
}
void UIConditionIcon::Refresh() {
    iconSprite->spriteName = "";
    SetFrame("");
}

// ---- With its time

std::string UIBattleConditionIcon::RingOf(const NorwendData::ConditionEffectData& effect) const {
    // Codes count from 1, and 0 means no colour of its own: code 2 takes the second name. A code
    // beyond the list gives an empty name.
    if (const auto color = static_cast<std::size_t>(effect.iconOverwriteColorcode); color != 0)
        return color <= overWriteSpriteNames->size() ? overWriteSpriteNames.Get()[color - 1] : "";
    return effect.isDebuf ? debufSpriteName : bufSpriteName;
}

void UIBattleConditionIcon::Set(const StackedCondition& condition, GameTime now) {
    UIConditionIcon::Set(condition, now);
    if (timeSprite)
        timeSprite->spriteName = RingOf(*condition.ConditionEffect);
    // Times come in milliseconds and are kept in seconds: begin 1000, end 9000 and now 3000 give 6
    // left of 8. Without both times the total is 0, which UpdateTimeDisplay takes as having no
    // end.
    const bool hasTimes = condition.BeginTime && condition.EndTime;
    remainingTime_ = hasTimes ? static_cast<float>(condition.EndTime - now) / 1000 : 0;
    totalConditionTime_ = hasTimes ? static_cast<float>(condition.EndTime - condition.BeginTime) / 1000 : 0;
    UIUtility::SetLabelText(stackLabel,
                            condition.StackNumber > 1 ? std::to_string(condition.StackNumber) : std::string());
    UpdateTimeDisplay();
}

void UIBattleConditionIcon::OnFrame() {
    // This runs on below zero after the end; the clamp in UpdateTimeDisplay holds the ring at its
    // limit.
    remainingTime_ -= Time::Delta();
    UpdateTimeDisplay();
}

void UIBattleConditionIcon::UpdateTimeDisplay() {
    if (!timeSprite)
        return;
    const bool hasEnd = totalConditionTime_ > 0;
    const float left = hasEnd ? Maths::Clamp01(remainingTime_ / totalConditionTime_) : 1;
    // With 6 of 8 seconds left the ring is filled to 0.75, or to 0.25 if it shows what is over.
    // Without an end it is full either way.
    timeSprite->fillAmount = isDecrease || !hasEnd ? left : 1 - left;
}

void UIBattleConditionIcon::Refresh() {
    UIConditionIcon::Refresh();
    if (timeSprite)
        timeSprite->spriteName = "";
    UIUtility::SetLabelText(stackLabel, "");
}

// ---- The row

UIConditionIcon& UIConditionIconList::ShowIcon(std::size_t index) {
    // Callers count up from 0 without gaps, so at most one icon is lacking here. A larger index
    // would reach past the list.
    if (index == iconList_.size())
        iconList_.emplace_back(UIUtility::Instantiate(grid, iconTemplate));
    iconList_[index]->GetObject().SetActive(true);
    return *iconList_[index];
}

void UIConditionIconList::Finish(std::size_t count) {
    for (; count < iconList_.size(); ++count)
        iconList_[count]->GetObject().SetActive(false);
    // The grid comes last, once it is settled which icons are active.
    grid->Reposition();
}

void UIConditionIconList::Set(const std::vector<StackedCondition>& conditions) {
    const GameTime now = Norwend::TheBattle::Now();
    std::size_t count = 0;
    for (const auto& condition : conditions)
        if (NorwendData::OrEmpty(condition.ConditionEffect).isDisplayIconInBattle) {
            auto& icon = ShowIcon(count++);
            icon.Set(condition, now);
            icon.SetFrame(FrameSpriteName);
        }
    // Icons left over from a longer row are emptied before Finish hides them.
    for (std::size_t i = count; i < iconList_.size(); ++i)
        iconList_[i]->Refresh();
    Finish(count);
}

void UIConditionIconList::Set(const Norwend::Zoz::Rows<NorwendData::ConditionEffectData>& effects) {
    std::size_t count = 0;
    // Sets the picture alone, through the overload for icons: ring, stack number and frame stay
    // untouched.
    for (const auto& effect : effects)
        ShowIcon(count++).Set(NorwendData::OrEmpty(effect->icon));
    Finish(count);
}
