/*
 * Draws one place of a team from a slot that may be empty, held by an owned character, or filled
 * without one. SetUp takes the slot, puts back the marks of the former one and then shows the
 * icon, so callers add wounds, use and texts after it. A routine keeps the stamina mask up to
 * date. It is started by SetUp on a cell that is seen, else by OnShown.
 */
#include "UITeamFormationCell.h"

#include "core/ComponentExtensions.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Slider.h"
#include "engine/Sprite.h"
#include "masterdata/CharacterData.h"
#include "ui/features/character/UICharacterInfoWindow.h"
#include "ui/widgets/HoldPressButton.h"
#include "ui/widgets/StaminaMask.h"
#include "ui/widgets/StatusIcons.h"
#include "ui/widgets/UIButtonExtentions.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

using Norwend::Zoz::OrEmpty;

COMPONENT(UITeamFormationCell);

void UITeamFormationCell::OnShown() {
    if (holdPressButton)
        holdPressButton->SetActionHoldPress(this, &UITeamFormationCell::ShowCharacterInfo);
    // A cell that was set up while hidden gets its routine here. The test keeps a second one from
    // running beside the first.
    if (showsStamina_ && !stamina_.IsRunning())
        stamina_ = Start(FollowStamina());
}
void UITeamFormationCell::OnHidden() {
    UIUtility::SetActive(formationEffectFrame, false);
    if (holdPressButton)
        holdPressButton->ClearHoldPressAction();
}

void UITeamFormationCell::SetUp(int index, const Slot& slot, const Options& options) {
    Index = index;
    SlotInfo = slot;
    // Whether the cell reacts to taps is settled here, so OnClickCellEvent has to be set before
    // SetUp is called.
    UIButtonExtentions::LetReact(*this, static_cast<bool>(OnClickCellEvent));
    parameterLimit_ = options.parameterLimit;
    const auto owned = SlotInfo.InventoryInfo();
    UIUtility::SetActive(character, !slot.IsEmpty());
    UIUtility::SetActive(baseObject, slot.IsEmpty());
    UIUtility::SetActive(elementIcon, !slot.IsEmpty());
    UIUtility::SetActive(spriteplusObject, slot.IsEmpty() && !options.hidesPlus);
    UIUtility::SetActive(mercenaryFrame, owned && owned->IsMercenary());
    UIUtility::SetActive(legendFrame, owned && OrEmpty(owned->Data).isLegendCharacter);
    UIUtility::SetActive(statusDownObject, Norwend::Models::CharacterParameterInfo::IsParameterLimit(
                                               owned.get(), options.parameterLimit));
    // What the former slot left is put out here. SetupHp, ShowNoHpMask, ShowEventStamina and
    // SetupFrontLabel have an effect only when called after this.
    UIUtility::SetActive(hpBar, false);
    UIUtility::SetActive(formationEffectFrame, false);
    ShowNoHpMask(false);
    ShowEventStamina("");
    SetupFrontLabel("");
    SetStatus(Status::Normal);
    if (!slot.IsEmpty())
        ShowIcon(options);
    showsStamina_ = owned && options.showsStamina;
    // The old routine goes first, then the mask is drawn at once, since the routine waits before
    // it draws.
    stamina_.Stop();
    ShowStamina();
    if (showsStamina_ && IsShown())
        stamina_ = Start(FollowStamina());
}

void UITeamFormationCell::ShowIcon(const Options& options) {
    const auto owned = SlotInfo.InventoryInfo();
    const auto data = SlotInfo.CharacterData();
    UIUtility::SetActive(elementIcon, static_cast<bool>(data));
    if (!data)
        return uiIcon->Clear();
    // Without an owned character the level comes from the slot, which may have none. Then the
    // level is hidden, and an empty optional never equals the highest: 80 of 80 counts as full, no
    // level doesn't.
    const auto level = owned ? std::optional(owned->Level) : SlotInfo.Level;
    const std::uint32_t highest = owned ? owned->MaxLevel() : static_cast<std::uint32_t>(data->maxLevel);
    uiIcon->SetupWithLevel(*data, static_cast<int>(level.value_or(0)));
    uiIcon->SetupLevel(level.has_value(), static_cast<int>(level.value_or(0)), level == highest);
    uiIcon->ShowLeaderIcon = options.isLeader;
    uiIcon->ShowLockIcon = owned && owned->IsMonster && owned->IsFavorite();
    if (elementIcon)
        elementIcon->SetAttribute(data->attribute);
}

void UITeamFormationCell::ShowCharacterInfo() {
    if (const auto owned = SlotInfo.InventoryInfo())
        WindowManager::CreateAndOpen<UICharacterInfoWindow>(
            [owned, limit = parameterLimit_](UICharacterInfoWindow& window) { window.SetCharacter(owned, limit); });
}

// ---- What is marked on it

void UITeamFormationCell::SetupFrontLabel(const std::string& text) {
    UIUtility::SetActive(frontLabel, !text.empty());
    UIUtility::SetLabelText(frontLabel, text);
}
void UITeamFormationCell::SetupHp(float value) {
    UIUtility::SetActive(hpBar, !SlotInfo.IsEmpty());
    UIUtility::SetProgressBarValue(hpBar, value);
}
void UITeamFormationCell::ShowNoHpMask(bool active) {
    UIUtility::SetActive(noHpObject, active);
}
void UITeamFormationCell::ShowEventStamina(const std::string& text) {
    UIUtility::SetActive(eventStaminaLabel, !text.empty());
    UIUtility::SetLabelText(eventStaminaLabel, text);
}
void UITeamFormationCell::ShowArrow(int arrowState) {
    uiIcon->SetArrowState(arrowState);
}
void UITeamFormationCell::ShowFormationEffect() {
    constexpr float kSeconds = 1.5f;
    UIUtility::SetActive(formationEffectFrame, true);
    ComponentExtensions::Delay(*this, kSeconds, {this, [this] { UIUtility::SetActive(formationEffectFrame, false); }});
}

// ---- Stamina

void UITeamFormationCell::ShowStamina() {
    // Without stamina to show, the mask gets 1, the same as for somebody fully rested.
    const auto owned = showsStamina_ ? SlotInfo.InventoryInfo() : nullptr;
    ShowStaminaMask(staminaStatusMask, owned ? owned->Stamina.NormalizedStamina() : 1);
}
Routine UITeamFormationCell::FollowStamina() {
    // The character is read anew in each round. The loop ends when the slot has none or the
    // stamina is full, and by then the full value has been drawn.
    for (auto owned = SlotInfo.InventoryInfo(); owned && !owned->Stamina.IsMax(); owned = SlotInfo.InventoryInfo()) {
        // The interval is turned from thousandths into seconds: 2500 waits 2.5 s. At 0 it still
        // waits 0.1 s, so the loop can't spin.
        co_await RealSeconds(std::max(static_cast<float>(owned->Stamina.RestInterval()) / 1000, 0.1f));
        ShowStamina();
    }
}
