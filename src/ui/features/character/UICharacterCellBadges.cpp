/*
 * Keeps the texts that a cell's badge may show, together with the wish for a red dot, and lets
 * them take turns. The updates fill badgeTexts_ and isNotificationWanted_; ActivateTextBadge then
 * starts from the first text, or leaves that to OnShown while the cell is inactive. Each start of
 * the badge's animation counts as a pulse, and after enough pulses badgeTurn_ moves on. The index
 * just past the last text is the turn of the dot.
 */
#include <algorithm>

#include "UICharacterCellBase.h"
#include "core/ComponentExtensions.h"
#include "masterdata/CharacterData.h"
#include "masterdata/GameSettings.h"
#include "masterdata/TextOf.h"
#include "models/hud/BadgeManager.h"
#include "ui/widgets/Badges.h"
#include "ui/widgets/UIUtility.h"

using Norwend::Zoz::BadgeManager;

// The badges of a cell. They pulse, and take turns after some pulses.

static std::string TextOfBadge(UICharacterCellBase::BadgeText text) {
    // In the order of the enum BadgeText, whose value is the index here; a new text needs its key
    // at the same position.
    static constexpr const char* keys[] = {"DIC_CMN_NEW", "DIC_CHARACTER_MENU_BUTTON_EVOLVABLE",
                                           "DIC_CMN_CAMPAIGN_SALE"};
    return Norwend::Zoz::TextOf(keys[static_cast<std::size_t>(text)]);
}

void UICharacterCellBase::HideBadges() {
    UIUtility::SetActive(newBadgeController, false);
    UIUtility::SetActive(notificationBadgeController, false);
    UIUtility::SetActive(buffBadgeController, false);
    isNotificationWanted_ = false;
}

bool UICharacterCellBase::CanShowBadges() const {
    return newBadgeController && notificationBadgeController && characterInfo;
}

void UICharacterCellBase::SetBadgeText(BadgeText text, bool isWanted) {
    // Erased first, so that a repeated update can't list a text twice. A text that is still wanted
    // moves to the end of the turns.
    std::erase(badgeTexts_, text);
    if (isWanted)
        badgeTexts_.push_back(text);
}

void UICharacterCellBase::UpdateNewBadge() {
    if (!CanShowBadges())
        return;
    // Takes the dot away, so UpdateLimitBreakableBadge has to come after this and after
    // UpdateEvolvableBadge, or its dot is lost.
    UpdateNotificationBadge(false);
    SetBadgeText(BadgeText::New, characterInfo->Data &&
                                     !BadgeManager::ContainsCheckedCharacter(characterInfo->Data->baseCharacterCode));
}
void UICharacterCellBase::UpdateEvolvableBadge() {
    if (!CanShowBadges())
        return;
    UpdateNotificationBadge(false);
    SetBadgeText(BadgeText::Evolvable, BadgeManager::IsEvolvableCharacter(*characterInfo));
}
void UICharacterCellBase::UpdateCampaignBadge() {
    if (newBadgeController && characterInfo && characterInfo->Data)
        SetBadgeText(BadgeText::Campaign,
                     BadgeManager::IsCharacterCampaignTarget(characterInfo->Data->baseCharacterCode));
}
void UICharacterCellBase::UpdateLimitBreakableBadge() {
    UpdateNotificationBadge(characterInfo && BadgeManager::CanLimitBreak(*characterInfo));
}

void UICharacterCellBase::UpdateNotificationBadge(bool active) {
    if (!CanShowBadges())
        return;
    UIUtility::SetActive(notificationBadgeController, active);
    notificationBadgeController->SetVisible(active);
    isNotificationWanted_ = active;
}
void UICharacterCellBase::UpdateBuffBadge(bool active, bool force) {
    // With force, a cell without a character can show this badge too.
    if (!buffBadgeController || !(force || characterInfo))
        return;
    UIUtility::SetActive(buffBadgeController, active);
    buffBadgeController->SetVisible(active);
}
void UICharacterCellBase::ClearBadge() {
    badgeTexts_.clear();
    HideBadges();
}

void UICharacterCellBase::ActivateTextBadge() {
    if (!newBadgeController)
        return;
    if (!GetObject().IsActiveInHierarchy()) {
        activatesBadgeWhenShown_ = true;
        return;
    }
    badgeTurn_ = badgePulses_ = 0;
    UIUtility::SetActive(newBadgeController, !badgeTexts_.empty());
    // An earlier round may have left its callback here, and a text that is alone must not take
    // turns.
    newBadgeController->ResetActionOnStartAnimation();
    if (badgeTexts_.empty())
        return;
    // One text and the dot make 1 + 1 = 2, enough for turns; one text alone makes 1 and stays.
    if (badgeTexts_.size() + isNotificationWanted_ > 1)
        newBadgeController->SetActionOnStartAnimation({this, &UICharacterCellBase::OnStartBadgeAnimation});
    ComponentExtensions::DelayNextFrame(*this, {this, &UICharacterCellBase::ShowBadgeOfTurn});  // it is there by then
}

void UICharacterCellBase::ShowBadgeOfTurn() {
    const bool isText = badgeTurn_ < badgeTexts_.size();
    newBadgeController->SetText(isText ? TextOfBadge(badgeTexts_[badgeTurn_]) : "");
    if (isNotificationWanted_)
        notificationBadgeController->SetVisible(!isText);
}

void UICharacterCellBase::OnStartBadgeAnimation() {
    const auto pulses = Norwend::Zoz::GameSettings::Get<std::uint32_t>("GAMEMENU_CAMPAIGN_BADGE_CYCLE_COUNT", 0, "2");
    // With a count of 2 the first pulse returns here and the second moves the turn; 0 and 1 both
    // move it at every pulse.
    if (++badgePulses_ < pulses)
        return;
    badgePulses_ = 0;
    // Two texts and the dot go 0, 1, 2, 0. The lower bound of 1 avoids a division by zero if the
    // badges were cleared while the animation still runs.
    badgeTurn_ = (badgeTurn_ + 1) % std::max<std::size_t>(badgeTexts_.size() + isNotificationWanted_, 1);
    ShowBadgeOfTurn();
}
