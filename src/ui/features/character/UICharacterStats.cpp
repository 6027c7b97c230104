/*
 * Fills the page of one character from a private copy and reacts to the buttons on it. SetUp
 * stores the copy and its type first, then runs the Show methods, which read those members and so
 * can't come earlier. ShowLevel and ShowValues run again when a level is tried out, ShowAnima when
 * the inventory reports a change. The buttons open other windows, which get the serial or the
 * copy; after a beast is let go, the lists of the active character window are told whom to show.
 * For collected characters, a second screen can take the place of the basic one.
 */
#include "UICharacterStats.h"

#include <algorithm>

#include "CharacterWindow.h"
#include "CharacterWindowLists.h"
#include "UIAbilityList.h"
#include "UICharacterCheckStats.h"
#include "UICharacterMultiSelectWindow.h"
#include "UICharacterStaminaView.h"
#include "UIIndividualStatusLotteryWindow.h"
#include "UIStaminaRecoveryWindow.h"
#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ShortAbsence.h"
#include "engine/Slider.h"
#include "masterdata/CharacterData.h"
#include "masterdata/CharacterExpData.h"
#include "masterdata/LeaderSkillData.h"
#include "masterdata/LibraryTabData.h"
#include "masterdata/LimitBreakData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Library.h"
#include "masterdata/lookups/Skills.h"
#include "models/character/LevelGauge.h"
#include "models/formation/BattlePowerUtility.h"
#include "models/hud/BadgeManager.h"
#include "models/inventory/CharacterSorting.h"
#include "models/inventory/InventoryFilterModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/inventory/OwnedNorwend.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "protocol/enum_norwendfacility_effect_type.h"
#include "ui/features/inventory/UIUniversalAnimaChangeWindow.h"
#include "ui/features/shop/UIRecycleMonsterWindow.h"
#include "ui/widgets/HoldPressButton.h"
#include "ui/widgets/StatusIcons.h"
#include "ui/widgets/UIBalloon.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Zoz;
using namespace Norwend::Models;

COMPONENT(UICharacterStats);

// ---- Its life

void UICharacterStats::OnWake() {
    if (levelUpButton)
        levelUpButton->SetActionHoldPress(this, &UICharacterStats::LevelUp);
    if (levelDownButton)
        levelDownButton->SetActionHoldPress(this, &UICharacterStats::LevelDown);
}
void UICharacterStats::OnShown() {
    auto& inventory = ItemInventoryModel::Get();
    Follow(inventory.OnDeleteCharacterInventoryInfo, &UICharacterStats::OnDeleteCharacterInventoryInfo);
    Follow(inventory.OnUpdateAnimaDic, &UICharacterStats::OnUpdateAnima);
    // The player's choice can be kept or dropped here but not switched on: it stays true if it was
    // true and IsOver agrees.
    isDisplayDetailAbilityInfo_ &= ShortAbsence::IsOver(&GetObject());
    abilityList->ShowDetails(isDisplayDetailAbilityInfo_);
}
void UICharacterStats::OnFrame() {
    if (descrpitionBalloon)
        descrpitionBalloon->UpdateTime();
}
// Somebody has left the inventory, so the lists are built anew; without an active character window
// there is nothing to do.
void UICharacterStats::OnDeleteCharacterInventoryInfo() {
    if (const auto window = WindowManager::GetActiveCharacterWindow())
        window->lists->SetupCharacterLists(window->IsColosseum);
}

// ---- Filling

void UICharacterStats::SetUp(const Shared<Character>& characterInfo, AbilityCharacterType characterType, bool editable,
                             bool /*isLibraryCharacter*/, const Characters& characterInfos) {
    // Trying out levels and marking the character as collected below change this clone, not the
    // caller's character.
    character_ = characterInfo->Clone();
    type_ = characterType;
    isEditable_ = editable;
    const bool isCollected = characterType == AbilityCharacterType::LibraryCharacter;
    // A mark that the character already carries is kept, whatever the type.
    character_->IsLibrary |= isCollected;
    // Must be set before SetTriedOut, which hides the switch button when this list is empty. For
    // the other types it is emptied, so nothing remains from a collected character shown before.
    characterInfos_ = isCollected ? characterInfos : Characters();
    BadgeManager::CheckCharacter(OrEmpty(character_->Data).baseCharacterCode);

    UIUtility::SetActive(infoButton, !isCollected);
    UIUtility::SetActive(levelAdjustWidget, isCollected);
    SetTriedOut(false);
    ShowLevel();
    ShowExperience();
    ShowKind();
    ShowAnima();
    ShowLeaderSkill();
    ShowButtons();
    ShowValues();
    staminaObjs->SetUp(character_->Stamina);
    // Switched on again each time, as SetUpForOthers may have hidden both for the character
    // before.
    UIUtility::SetActive(animaObjs, true);
    SetStaminaEnabled(true);
}

void UICharacterStats::SetUpForOthers(const Shared<Character>& characterInfo, AbilityCharacterType characterType) {
    // SetUp comes first because it shows the anima and stamina parts that are hidden next; the
    // other way round they would stay visible.
    SetUp(characterInfo, characterType, false, false);
    UIUtility::SetActive(animaObjs, false);
    SetStaminaEnabled(false);
}
void UICharacterStats::SetStaminaEnabled(bool enabled) {
    UIUtility::SetActive(staminaObjs, enabled);
}

void UICharacterStats::ShowValues() {
    // Counted from the copy, so a level that is being tried out changes the power, too.
    battlePowerLabel->text = AmountText(BattlePowerUtility::GetCharacterBattlePower(character_.get()));
    abilityList->SetUp(*character_, type_ == AbilityCharacterType::LibraryCharacter
                                        ? UIAbilityList::Kind::WithoutDetails
                                        : UIAbilityList::Kind::All);
    abilityList->ShowDetails(isDisplayDetailAbilityInfo_);
}

// ---- Level and experience

void UICharacterStats::ShowLevel() {
    // One just won shows the maximum of its master data. For others the level itself may be the
    // higher number: at level 70 with a MaxLevel of 60, 70 is shown as the highest, so the level
    // never stands above its maximum.
    const std::uint32_t highest = type_ == AbilityCharacterType::NewCharacter
                                      ? static_cast<std::uint32_t>(OrEmpty(character_->Data).maxLevel)
                                      : std::max(character_->Level, character_->MaxLevel());
    levelLabel->text = std::to_string(character_->Level);
    maxLevelLabel->text = FormatText(TextOf("DIC_CMN_MAX_FORMAT"), highest);
    // The up button goes by the last limit break, not by the present maximum: with 60 now and 80
    // possible, it works up to 79 and is disabled at 80. The down button stops at 1.
    const std::uint32_t possible = OrEmpty(character_->MaxLimitBreakData()).maxLevel;
    if (levelUpButton)
        UIUtility::EnableButton(levelUpButton->UiButton(), character_->Level < possible);
    if (levelDownButton)
        UIUtility::EnableButton(levelDownButton->UiButton(), character_->Level > 1);
}
void UICharacterStats::AjustLevel(int change) {
    // The buttons are bound on waking, so a press may come before SetUp; hence the null check.
    // When AdjustLevel refuses the change, nothing is drawn again.
    if (!character_ || !character_->AdjustLevel(change))
        return;
    ShowLevel();
    ShowValues();
}

namespace {

// What the saving bar shows: its fill and the text beside it. The defaults stand for nothing
// saved, and ShowExperience hides the bar for a gauge of 0.
struct Savings {
    float gauge = 0;
    std::string text;
};

// Experience beyond the highest level is kept for levels to come: how many it makes, and how much of the next one.
Savings SavingsOf(const UICharacterStats::Character& character) {
    using Levels = CharacterExpTableHelper;
    constexpr std::uint32_t kLast = 998;
    // Besides saving work, this keeps the level below kLast, which the clamp further down needs
    // for its bounds to be in order.
    if (!character.ExpSaving || character.Level >= kLast)
        return {};
    const std::uint32_t curve = OrEmpty(character.Data).expCode, level = character.Level;
    // The saved part counts from the start of the present level: if that begins at 10,000 and 500
    // are saved, the level is looked up for 10,500.
    const std::uint64_t total =
        OrEmpty(Levels::GetCharacterLevelParamByLevel(curve, level)).totalExp + character.ExpSaving;
    const std::uint32_t reached = OrEmpty(Levels::GetCharacterLevelParamByNowTotalExp(curve, total)).level;
    // Clamped from below so that the unsigned difference can't wrap round: from level 60, a
    // reached 63 gives 3 more, while anything under 60 gives 0. Levels beyond kLast aren't
    // counted.
    const std::uint32_t more = std::clamp(reached, level, kLast) - level;
    const float gauge = reached < kLast ? LevelGauge(curve, total) : 0;
    // A full gauge with at most one level more has no text, just the bar.
    if (gauge >= 1)  // there are no more levels
        return {1, more > 1 ? TextOf("DIC_CMN_MAX") : ""};
    // Saved experience that doesn't make a whole level yet fills the gauge but leaves the text
    // empty.
    return {gauge, more ? FormatText(TextOf("DIC_CMN_NUMBER_FORMAT3"), more) : ""};
}

}  // namespace

void UICharacterStats::ShowExperience() {
    const bool isAtMaximum = character_->Level >= character_->MaxLevel();
    // Below the maximum the savings stay at their defaults, so the second bar is hidden and the
    // first shows the way to the next level. At the maximum the first is simply full.
    const Savings savings = isAtMaximum ? SavingsOf(*character_) : Savings();
    expBar->SetValue(isAtMaximum ? 1 : LevelGauge(OrEmpty(character_->Data).expCode, character_->Expericence), false);
    UIUtility::SetProgressBarValue(expSavingBar, savings.gauge);
    UIUtility::SetActive(expSavingBar, savings.gauge > 0);
    UIUtility::SetLabelText(expSavingLabel, savings.text);
}

// ---- What kind of character it is. A touch tells what an icon means.

void UICharacterStats::ShowKind() {
    const auto& data = OrEmpty(character_->Data);
    // Roll and height type are plain numbers in the master data and are cast unchecked, so the
    // enums of the icons must keep the same numbering.
    rollIcon->SetRoll(static_cast<UIRollIcon::Roll>(data.roll));
    elementIcon->SetAttribute(data.attribute);
    heightTypeIcon->SetHeightType(static_cast<UIHeightTypeIcon::HeightType>(data.heightType));
    UIResistIcon::ShowAll(resistIcons, {data.resistSlash, data.resistBlow, data.resistStab, data.resistMagic});
    // The balloon gets the three single icons and the resistances in one list. It holds plain
    // pointers to icons that are bound to this view.
    std::vector<UIStatusIcon*> icons{rollIcon.Get(), heightTypeIcon.Get(), elementIcon.Get()};
    for (auto& icon : resistIcons)
        icons.push_back(&icon);
    if (descrpitionBalloon)
        descrpitionBalloon->Explain(icons);
    const std::string species = TextOf("DIC_SPECIES_TYPE_" + std::to_string(data.species));
    // For a monster this label tells just that it is one; its species goes to a label of its own,
    // which is shown for monsters alone.
    UIUtility::SetLabelText(raceLabel, character_->IsMonster ? TextOf("DIC_CMN_MONSTER") : species);
    UIUtility::SetActive(legendLabel, data.isLegendCharacter);
    UIUtility::SetActive(speciesObjs, character_->IsMonster);
    UIUtility::SetLabelText(speciesLabel, species);
    constexpr std::uint32_t kBeasts = 2;
    // Cleared first, since a species without a tab would otherwise keep the icon of the character
    // before.
    if (speciesIcon)
        speciesIcon->Clear();
    // The icon is borrowed from the library's tabs: the tab with the same species number lends its
    // own. If several matched, the last would win.
    for (const auto& tab : LibraryTableHelper::GetSpeciesTabs(kBeasts))
        if (speciesIcon && tab->species == static_cast<std::uint32_t>(data.species))
            speciesIcon->Set(tab->icon);
}

void UICharacterStats::OnUpdateAnima() {
    // The inventory is followed from OnShown on, so its news may arrive before there is a
    // character.
    if (character_)
        ShowAnima();
}
void UICharacterStats::ShowAnima() {
    const auto& owned = ItemInventoryModel::Get();
    const auto& data = character_->Data;
    const auto code = ItemInventoryModel::GetAnimaCode(OrEmpty(data).baseCharacterCode);
    UIUtility::SetLabelText(animaLabel, AmountText(owned.GetAnimaCount(code)));
    const auto any = owned.GetUniversalAnimaInfo(data), limited = owned.GetTimeLimitedUniversalAnimaInfo(data);
    // Offered if the player has at least one of this character and some universal anima to change,
    // with or without a time limit. Either entry may be missing, so it is tested before its count.
    UIUtility::SetActive(universalAnimaButton, owned.GetPossessionCount(character_->ItemCode) > 0 &&
                                                   ((any && any->Count) || (limited && limited->Count)));
}

void UICharacterStats::ShowLeaderSkill() {
    // Data, skill and leader skill may each be missing. OrEmpty stands in for them, and without a
    // leader skill the whole block is hidden.
    const auto skill =
        LeaderSkillTableHelper::GetLeaderSkillData(OrEmpty(OrEmpty(character_->Data).skill).leaderSkillCode);
    UIUtility::SetActive(leaderSkillRoot, static_cast<bool>(skill));
    UIUtility::SetLabelText(leaderSkillLabel, OrEmpty(skill).name);
    UIUtility::SetLabelText(leaderSkillDescriptionLabel, OrEmpty(skill).description);
}

// ---- What the player can do with it

void UICharacterStats::ShowButtons() {
    using Effect = Norwend::Network::mission_protocol::enum_norwendfacility_effect_type;
    // The type alone doesn't prove that the beast is the player's, so its serial is looked up in
    // the inventory, too. Mercenaries and collected ones are left out.
    const bool isOwnBeast = isEditable_ && character_->IsMonster && !character_->IsMercenary() &&
                            type_ != AbilityCharacterType::LibraryCharacter &&
                            ItemInventoryModel::Get().IsOwnedCharacter(character_->Serial);
    // A locked beast, or one that can't be discarded, doesn't get these buttons at all; the
    // lottery button below stays visible for it.
    SetBeastButtonsEnabled(isOwnBeast && !character_->IsLocked() && character_->CanDiscarded());
    const auto mills = NorwendFacilityInstallModel::GetInstalledFacilitySerial(Effect::recycle_monster);
    // One facility being reinforced is enough to disable the button, even if another stands idle.
    const bool isAtWork = std::any_of(
        mills.begin(), mills.end(), [](std::uint32_t serial) { return OwnedNorwend::IsReinForceNorwendParts(serial); });
    // Visibility was settled above; this decides whether the visible button works. A missing
    // facility is told before a busy one.
    WhyGrey::EnableButton(recycleButton, !mills.empty() && !isAtWork,
                          mills.empty() ? "DIC_WHY_NO_FAREWELL_GATE" : "DIC_WHY_FAREWELL_GATE_BUSY");
    UIUtility::SetActive(ivStatusLotteryButton, isOwnBeast);
    // Both conditions must hold, but one reason is told: for a beast that is locked and not
    // evolved, it is the lock.
    WhyGrey::EnableButton(ivStatusLotteryButton, !character_->IsLocked() && character_->IsEvolved(),
                          character_->IsLocked() ? "DIC_WHY_LOCKED_BEAST" : "DIC_WHY_NOT_EVOLVED");
}
// Changes visibility alone. The next SetUp decides anew, so a caller who wants them hidden must
// call this after it.
void UICharacterStats::SetBeastButtonsEnabled(bool enabled) {
    UIUtility::SetActive(dischargeButton, enabled);
    UIUtility::SetActive(recycleButton, enabled);
}

// The list chooses somebody else, when this one is gone.
void UICharacterStats::OnClickDischarge() {
    WindowManager::CreateAndOpen<UICharacterMultiSelectWindow>([](UICharacterMultiSelectWindow& window) {
        window.OpenAsBeastDischargeMode();
        window.ActionOnClose = {&window, [](WindowBase& closed) {
                                    // Emptied as it runs, so the window doesn't keep it for a
                                    // later closing.
                                    closed.ActionOnClose = {};
                                    if (const auto characters = WindowManager::GetActiveCharacterWindow())
                                        characters->lists->ReSetActiveCharacter(0);
                                }};
    });
}
// A filter that leaves no beast would leave that window empty, too.
void UICharacterStats::OnClickRecycleMonster() {
    // The serial is copied because this may run after the player has answered a dialog, when the
    // view may show another character.
    const auto open = [serial = character_->Serial] {
        constexpr std::uint32_t kRecycling =
            Norwend::Network::mission_protocol::enum_norwendfacility_effect_type::recycle_monster;
        const auto showList = [=] {
            if (const auto characters = WindowManager::GetActiveCharacterWindow()) {
                // The beast may have been let go in that window. If so, 0 is passed instead of a
                // serial that the inventory no longer has.
                const bool isThere = ItemInventoryModel::Get().IsOwnedCharacter(serial);
                characters->lists->ReSetActiveCharacter(isThere ? serial : 0);
                characters->lists->SetupCharacterLists(true);
            }
        };
        UIRecycleMonsterWindow::Show(NorwendFacilityInstallModel::GetInstalledFacilityData(kRecycling), serial,
                                     {WindowManager::GetInstance().Get(), showList});
    };
    const auto characters = WindowManager::GetActiveCharacterWindow();
    const auto listed = characters ? CharacterSorting::SortedCharacterInventoryInfoDic(
                                         characters->lists->GetSortKey(), true, InventorySortType::RecycleMonster)
                                   : ItemInventoryModel::List<CharacterInventoryInfo>();
    // Opens at once if the filtered list still holds a beast, or if there is no character window
    // to take a list from. Otherwise the player is asked first.
    if (!characters || std::any_of(listed.begin(), listed.end(), [](const auto& one) { return one->IsMonster; }))
        return open();
    CommonDialogManager::Open_Ok(TextOf("DIC_RECYCLE_CLEAR_FILTER_MESSAGE"),
                                 {this, [open] {
                                      // The filter goes before the window opens, so the beasts it
                                      // hid are there to be listed.
                                      InventoryFilterModel::Get().Character.ClearFilterOnly();
                                      open();
                                  }});
}
void UICharacterStats::OnClickLotteryStatusBonus() {
    WindowManager::CreateAndOpen<UIIndividualStatusLotteryWindow>(
        [serial = character_->Serial](UIIndividualStatusLotteryWindow& window) { window.Setup(serial); });
}
void UICharacterStats::OnClickRestoreStaminaButton() {
    WindowManager::CreateAndOpen<UIStaminaRecoveryWindow>(
        [character = character_](UIStaminaRecoveryWindow& window) { window.Setup(character); });
}
void UICharacterStats::OnClickUniversalAnimaButton() {
    WindowManager::CreateAndOpen<UIUniversalAnimaChangeWindow>(
        [character = character_](UIUniversalAnimaChangeWindow& window) { window.Setup(*character); });
}

void UICharacterStats::OnClickInfoButton() {
    // Kept in a member because ShowValues applies it again whenever the abilities are refilled,
    // for instance after a level change.
    isDisplayDetailAbilityInfo_ = !isDisplayDetailAbilityInfo_;
    abilityList->ShowDetails(isDisplayDetailAbilityInfo_);
}
void UICharacterStats::OnClickSwitchButton() {
    if (!checkStatsScreen || characterInfos_.empty())
        return;
    // Whether the screen is active serves as the state, so the same click leads there and back.
    const bool isTried = !checkStatsScreen->GetObject().IsActive();
    SetTriedOut(isTried);
    // Filled each time it is opened, after it has become active; going back needs no filling.
    if (isTried)
        checkStatsScreen->SetUp(characterInfos_);
}
// Swaps the two screens: what belongs to one is hidden while the other shows. The switch button
// also needs characters to try, so it stays hidden for an empty list.
void UICharacterStats::SetTriedOut(bool isTried) {
    UIUtility::SetActive(checkStatsScreen, isTried);
    UIUtility::SetActive(switchBackButton, isTried);
    UIUtility::SetActive(switchButton, !isTried && !characterInfos_.empty());
    for (const auto& own : {basicStatsScreen.Get(), levelRow.Get(), powerRow.Get()})
        UIUtility::SetActive(own, !isTried);
}
