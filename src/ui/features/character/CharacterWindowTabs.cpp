/*
 * Moves the character window from one tab to another and fills the panel that belongs to it.
 * Requests from outside turn on a toggle through Select; ShowTab then records the tab and has the
 * lists set up for it. ClearAreas leaves the former tab and hides the panels, and FillTab shows
 * the current one for the character chosen in the lists. These steps share currentTab_ and
 * beforeTab_, so SetCurrentTab has to run before them. Outfits have no toggle and come in by their
 * own path, which turns the toggles off and finishes in a routine some frames later.
 */
#include "CharacterWindow.h"
#include "CharacterWindowLists.h"
#include "CharacterWindowTeams.h"
#include "CharacterWindowView.h"
#include "core/constants/UserFlagKey.h"
#include "engine/Toggle.h"
#include "engine/Tween.h"
#include "engine/Until.h"
#include "masterdata/CampaignType.h"
#include "models/formation/BattleFormationModel.h"
#include "models/hud/BadgeManager.h"
#include "models/login/UserFlagModel.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "tutorial/TutorialManager.h"
#include "ui/features/character/UICharacterEvolution.h"
#include "ui/features/character/UICharacterLimitBreak.h"
#include "ui/features/character/UICharacterOutfit.h"
#include "ui/features/character/UICharacterStats.h"
#include "ui/features/character/UILevelUp.h"
#include "ui/features/equipment/UIEquipmentListController.h"
#include "ui/features/skill/UISkillInfo.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Models;
using Norwend::Zoz::BadgeManager;
using Norwend::Zoz::TutorialManager;
using NorwendData::CampaignType;

// What belongs to each tab, in their order.
struct CharacterWindow::TabRow {
    // Passed on to the lists when the tab is shown.
    InventorySortType sortType = InventorySortType::Default;
    // SetCurrentTab hands this over even when it is None, so the target of the tab before does not
    // stay behind.
    CampaignType campaign = CampaignType::None;  // that its cells tell of
    // An empty key makes ShowTab start no tutorial.
    const char* tutorialKey = "";
};
// Indexed by the numeric value of Tab with no bounds check, so a new tab needs its row at the same
// position. Outfit needs a row as well, though it has no toggle, because SetCurrentTab reads the
// table for it too.
const CharacterWindow::TabRow CharacterWindow::kTabs[] = {
    {.tutorialKey = UserFlagKey::IndexTutorialMenuCharaFormation},
    {.tutorialKey = UserFlagKey::IndexTutorialMenuCharaStatus},
    {InventorySortType::CharacterEquipment, CampaignType::RuneBoard},
    {.campaign = CampaignType::Skill, .tutorialKey = UserFlagKey::IndexTutorialMenuCharaSkill},
    {InventorySortType::CharacterLevelUp, CampaignType::LevelUp},
    {InventorySortType::CharacterEvolution, CampaignType::CharacterEvolution,
     UserFlagKey::IndexTutorialMenuCharaEvolution},
    {InventorySortType::CharacterLimitBreak, CampaignType::CharacterLimitBreak},
    {}};

std::string CharacterWindow::TutorialKeyOf(Tab tab) {
    return kTabs[static_cast<std::size_t>(tab)].tutorialKey;
}

// Keeps the former tab in beforeTab_, which ClearAreas cleans up and the outfit button returns to.
// Going from Skill to LevelUp leaves beforeTab_ at Skill; setting LevelUp once more would make
// both of them LevelUp.
void CharacterWindow::SetCurrentTab(Tab tab) {
    BadgeManager::UpdateCampaignTarget(kTabs[static_cast<std::size_t>(tab)].campaign);
    beforeTab_ = std::exchange(currentTab_, tab);
    isTabChosen_ = true;
}

// ---- Which tabs there are

void CharacterWindow::SetTabTypes(PageStatus formation, PageStatus stats, PageStatus equipmentAndSkills,
                                  PageStatus growth) {
    // In the order of the tabs: the two middle ones share a status, and so do the three of growth.
    // An entry of tabData_ past these seven keeps the type it has.
    const PageStatus types[] = {formation, stats, equipmentAndSkills, equipmentAndSkills, growth, growth, growth};
    for (std::size_t i = 0; i < tabData_.size() && i < std::size(types); ++i)
        tabData_[i].SetTabType(types[i]);
}
// Any status other than Active counts as not operable. FillTab passes the answer to the equipment
// and skill panels.
bool CharacterWindow::IsOperable(Tab tab) const {
    return tabData_.at(static_cast<std::size_t>(tab)).tabType() == PageStatus::Active;
}

// Flags of the server hide some of them.
void CharacterWindow::ShowAllowedTabs() {
    const auto flags = UserFlagModel::GetCategory(UserFlagKey::CategoryMenuItem);
    const std::pair<Tab, const char*> hidden[] = {{Tab::Evolution, UserFlagKey::IndexMenuCharacterEvolution},
                                                  {Tab::LimitBreak, UserFlagKey::IndexMenuCharacterOverLimit},
                                                  {Tab::TeamFormation, UserFlagKey::IndexMenuItemTeamFormation}};
    // A flag that is set hides its tab, hence the negation. Select can still bring a hidden one
    // back.
    for (const auto& [tab, key] : hidden)
        UIUtility::SetActive(tabs.Get(static_cast<std::size_t>(tab)), !flags->GetFlag(key));
}

// With no toggle on, a ShowTab that is still to come returns at its first check and cannot replace
// the outfits.
void CharacterWindow::DeactivateActiveTab() {
    for (std::size_t i = 0; i < tabs.size(); ++i)
        UIUtility::SetToggleValue(tabs.Get(i), false);
}

// ---- From outside

void CharacterWindow::Select(Tab tab) {
    isTabChosen_ = true;  // also while the tabs still wait for their first frame
    ::Toggle& toggle = tabs[static_cast<std::size_t>(tab)];
    toggle.GetObject().SetActive(true);  // the game leads there before the player could go by himself
    toggle.Set(true);
}
void CharacterWindow::SetToggleActive(Tab tab) {
    // Teams take the longer way, so that the field scene flag and the regulation left by an
    // earlier call are reset. Outfit is passed over because it has no toggle; the other tabs leave
    // the flag as it is.
    if (tab == Tab::TeamFormation)
        ToggleToTeamFormation(false, 0);
    else if (tab != Tab::Outfit)
        Select(tab);
}
void CharacterWindow::ToggleToTeamFormation(bool isCalledFromFieldScene, std::uint64_t regulationId) {
    isCalledFromFieldScene_ = isCalledFromFieldScene;
    // The regulation and the flag are in place before the toggle goes on.
    teams->SetRegulationId(regulationId);
    Select(Tab::TeamFormation);
}
void CharacterWindow::ToggleToStatsTab() {
    Select(Tab::States);
}
void CharacterWindow::ToggleToEquipmentInfoTab(bool isCalledFromFieldScene) {
    isCalledFromFieldScene_ = isCalledFromFieldScene;
    Select(Tab::Equipment);
}
// The type of the argument picks the overload: a bool is the field scene flag, 64 bits are a
// character's code. A plain int converts equally well to both and does not compile, so callers
// must give the exact type.
void CharacterWindow::ToggleToEquipmentInfoTab(std::uint64_t baseCharacterCode) {
    Select(Tab::Equipment);
    Start(SelectLater(baseCharacterCode));
}
Routine CharacterWindow::SelectLater(std::uint64_t baseCharacterCode) {
    constexpr float WaitSecond = 0.5f;
    // The choice is made among those who are listed after the wait, not at the time of the call.
    co_await Seconds(WaitSecond);
    lists->ChangeSelectCharacter(baseCharacterCode);
}
void CharacterWindow::ToggleToSkillInfoTab() {
    Select(Tab::Skill);
}
void CharacterWindow::ToggleToLevelUpTab(bool isCalledFromFieldScene) {
    isCalledFromFieldScene_ = isCalledFromFieldScene;
    Select(Tab::LevelUp);
}
void CharacterWindow::ToggleToCharacterEvolutionTab(bool isCalledFromFieldScene) {
    isCalledFromFieldScene_ = isCalledFromFieldScene;
    Select(Tab::Evolution);
}
void CharacterWindow::ToggleToCharacterLimitBreakTab() {
    Select(Tab::LimitBreak);
}

// ---- Showing one

void CharacterWindow::ShowPartyFormationTab() {
    if (tabs[static_cast<std::size_t>(Tab::TeamFormation)].IsOn())
        teams->ShowPartyFormationTab();
}

// Shows the tab whose toggle is on. The tab is recorded before the lists are prepared, since
// FillTab and ClearAreas go by currentTab_ and beforeTab_.
void CharacterWindow::ShowTab(Tab tab) {
    if (!tabs[static_cast<std::size_t>(tab)].IsOn())
        return;  // another one has taken its place
    SetCurrentTab(tab);
    MoveTab(tabs[static_cast<std::size_t>(tab)].GetObject());
    lists->ClearAndEnableCharacterListAreas(kTabs[static_cast<std::size_t>(tab)].sortType);
    UIUtility::SetActive(lists->switchDisplayStyleButton, !IsRanking);
    if (const std::string key = TutorialKeyOf(tab); !key.empty())
        TutorialManager::StartMenuTutorial(key);
    SetTutorialButton();
    UpdateTabBadges();
    if (tab == Tab::Equipment)
        OnEquipView.Raise();
    if (tab == Tab::Evolution)
        OnEvolutionView.Raise();
}

// Copies range and settings of the shared tween to the tab's own, so the movement is set in one
// place. Without the shared one the tab simply does not move.
void CharacterWindow::MoveTab(SceneObject& tab) {
    if (!tabCommonTweenScale)
        return;
    auto& tween = tab.Require<TweenScale>();
    tween.from = tabCommonTweenScale->from;
    tween.to = tabCommonTweenScale->to;
    tween.CopySettings(*tabCommonTweenScale);
    tween.PlayForward();
    tween.ResetToBeginning();
}

// Everything that belongs to the tab before.
void CharacterWindow::ClearAreas() {
    // The exchange clears the mark, so the check runs once for each time FillTab has shown the
    // player's own stats, however often the areas are cleared.
    if (std::exchange(isOpenedStatsTab_, false))
        BadgeManager::CheckAllCharacter();
    // Takes the former tab, not the current one: SetCurrentTab has already moved on by now.
    LeaveTab(beforeTab_);
    // Panels are only hidden, not destroyed; Panel finds them again and turns on the one it needs.
    for (auto* panel : tabArea->Children())
        panel->SetActive(false);
    teams->HideLists();
    UpdateCurrencyMenu();
}

// The player has chosen another one, or closed the window. Who only looks at something over it finds all as it was.
void CharacterWindow::LeaveTab(Tab tab) {
    // Panels are made on first use, so one that was never opened is still null here. The fitting
    // ends whichever tab is left.
    if (tab == Tab::TeamFormation)
        teams->LeaveTab();
    else if (tab == Tab::LevelUp && levelUpView_)
        levelUpView_->ResetCellsCount();
    else if (tab == Tab::Outfit && characterOutfitView_)
        characterOutfitView_->CloseClear();
    view->EndFitting();
}

template <class T>
T& CharacterWindow::Panel(Ref<T>& panel, Template<T>& base) {
    // The first call makes the panel under tabArea, later ones reuse it with whatever state it has
    // kept. It must be activated each time, because ClearAreas turns off all children of tabArea.
    if (!panel)
        panel = UIUtility::Instantiate(tabArea, base);
    panel->GetObject().SetActive(true);
    return *panel;
}

void CharacterWindow::FillTab() {
    // A copy of the shared pointer, so the character stays alive while the panel is set up, even
    // if the lists choose another. With nobody chosen no panel is opened.
    const auto character = lists->ActiveCharacter();
    if (!character)
        return;
    switch (currentTab_) {
        case Tab::States: {
            auto& stats = Panel(characterStatsView_, characterStatsBase);
            constexpr auto kType = UICharacterStats::AbilityCharacterType::PartyCharacter;
            if (IsOthers())
                stats.SetUpForOthers(character, kType);
            else
                stats.SetUp(character, kType, true, false);
            // Others' characters leave no mark, so ClearAreas does not check the badges after
            // them.
            isOpenedStatsTab_ = !IsOthers();
            break;
        }
        case Tab::Equipment:
            Panel(equipInfoListView_, equipInfoListBase).Initialize(character, IsOperable(Tab::Equipment));
            break;
        case Tab::Skill:
            Panel(skillInfoView_, skillInfoBase)
                .SetUp(*character, NorwendFacilityInstallModel::Get().UnlockSkillLevel().has_value(), false,
                       IsOperable(Tab::Skill));
            break;
        case Tab::LevelUp:
            Panel(levelUpView_, levelUpBase).SetUp(character, BattleFormationModel::IsInTeam(character->Serial));
            break;
        case Tab::Evolution:
            Panel(characterEvolutionView_, characterEvolutionBase).SetUp(character);
            break;
        case Tab::LimitBreak:
            Panel(characterLimitBreakView_, characterLimitBreakBase).SetUp(character);
            break;
        case Tab::Outfit:
            Panel(characterOutfitView_, characterOutfitBase)
                .SetUp(character, {view.Get(), &CharacterWindowView::SetDisplayCharacterForOutfitWindow}, false);
            break;
        // Teams have no panel here; they are shown by their own component.
        case Tab::TeamFormation:
            break;
    }
}

// Fills the panel anew only while it is the one in view; on another tab FillTab would set up that
// tab's panel instead.
void CharacterWindow::RefreshSkillInfoView() {
    if (skillInfoView_ && currentTab_ == Tab::Skill)
        FillTab();
}
void CharacterWindow::UpdateEquipInfoListView() {
    if (equipInfoListView_ && currentTab_ == Tab::Equipment)
        FillTab();
}

// In the list view the effect belongs on the chosen cell, otherwise on the model.
SceneObject* CharacterWindow::GetLevelUpEffectTarget() const {
    return lists->IsListView() ? lists->ActiveCell() : view->ModelRoot();
}

// ---- Outfits, which have a button in place of a tab

void CharacterWindow::OnClickOutfit() {
    isOutfitOfPage_ = true;
    ShowCharacterOutfitView();
}

void CharacterWindow::ShowCharacterOutfitViewFromOutside(const Shared<Character>& character,
                                                         std::optional<std::uint64_t> selectPremiumCostumeItemCode,
                                                         int delayFrame) {
    isOutfitOfPage_ = false;
    // Also makes sure that currentTab_ is not Outfit, so the call below opens the outfits even if
    // they are open already, where the button would close them.
    SetCurrentTab(Tab::States);  // where it leads back to
    ShowCharacterOutfitView(character, selectPremiumCostumeItemCode, delayFrame);
}

void CharacterWindow::ShowCharacterOutfitView(const Shared<Character>& character,
                                              std::optional<std::uint64_t> selectPremiumCostumeItemCode,
                                              int delayFrame) {
    DeactivateActiveTab();
    // A second press leads back. From Skill, the first press stores Skill in beforeTab_ and Outfit
    // in currentTab_; the second finds Outfit and selects Skill again.
    if (currentTab_ == Tab::Outfit)
        return SetToggleActive(beforeTab_);
    SetCurrentTab(Tab::Outfit);
    lists->ClearAndEnableCharacterListAreas(InventorySortType::Default, character);
    // An earlier request may still be waiting for its frames or for the model; stopped here, it
    // cannot select its costume over the new one.
    outfitRoutine_.Stop();
    outfitRoutine_ = Start(ShowOutfitLater(selectPremiumCostumeItemCode, delayFrame));
    SetTutorialButton();
    UpdateTabBadges();
}

Routine CharacterWindow::ShowOutfitLater(std::optional<std::uint64_t> premiumCostume, int delayFrame) {
    // With 2 it waits two frames; with 0 or less it goes on at once.
    while (delayFrame-- > 0)
        co_await NextFrame();
    lists->SwitchToSmallCellCharacterListMode();
    UIUtility::SetActive(lists->switchDisplayStyleButton, false);
    // Read only after the wait, so it is whoever is chosen by then. The outfit panel exists only
    // once FillTab has made it; without it or a character there is nothing to select.
    const auto character = lists->ActiveCharacter();
    if (!character || !characterOutfitView_)
        co_return;
    // With no premium costume asked for, the one he wears is selected.
    if (!premiumCostume) {
        characterOutfitView_->OnChangedCostume(character, character->CostumeCode());
        co_return;
    }
    // The costume is selected only once the view allows its model to change, and one frame after
    // that.
    co_await Until([this] { return !view->UnChangeableModel(); });
    co_await NextFrame();
    characterOutfitView_->SelectPremiumCostumeCell(*premiumCostume);
}
