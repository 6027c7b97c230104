/*
 * Runs the guide's main window with its tabs for heroes, for travel and for everything else. Open
 * chooses a tab, and ShowTab shows either the page of the heroes or the plain list, which
 * ShowGoals filters by currentTab_ and sorts. A refreshed list of goals only marks the badges as
 * stale; OnLateFrame then works them out, so several changes in a frame cost one update. The
 * badges of heroes rely on speciesOfHeroes_, which FindHeroes builds anew after a refresh.
 */
#include "UIAdventurerGuideWindow.h"

#include <algorithm>

#include "UIAdventureGuideCharacter.h"
#include "UIAdventureGuideList.h"
#include "core/LayerUtility.h"
#include "engine/ComponentType.h"
#include "engine/Toggle.h"
#include "masterdata/AdventurerGuideData.h"
#include "masterdata/LibraryData.h"
#include "models/library/CharacterLibraryManager.h"
#include "models/login/UserFlagModel.h"
#include "ui/widgets/RaceTabs.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

COMPONENT(UIAdventurerGuideWindow);

// ---- Opening

void UIAdventurerGuideWindow::OpenAdventureGuideWindow() {
    WindowManager::CreateAndOpen(WindowIndex::AdventurerGuideWindow);
}
void UIAdventurerGuideWindow::ShowOwnPeople() {
    constexpr std::uint32_t kPeoples[] = {1, 2, 3, 4};
    // The first match counts: if AlreadyCreatedAvatar accepts 2 and 4, people 2 is taken.
    const auto* own = std::find_if(std::begin(kPeoples), std::end(kPeoples), &UserSenarioModel::AlreadyCreatedAvatar);
    topPageTab->Set(true, false);
    // This has to come before the people is chosen, because ShowTab itself goes to the first one.
    // That one stays if no match was found.
    ShowTab(TabType::Character);
    if (own != std::end(kPeoples))
        characterRoot->SetupTutorialAdventurerGuideSpeciesTab(*own);
}
// Where a reward waits, else where something is left to do. Goals of heroes come last, since they lie behind portraits.
UIAdventurerGuideWindow::TabType UIAdventurerGuideWindow::FirstTab() const {
    constexpr TabType kTabs[] = {TabType::Other, TabType::Travel, TabType::Character};
    const auto& goals = AdventurerGuideModel::Get().adventurerGuideInfoList;
    // The order of kTabs decides, not that of the goals: with rewards waiting under both Travel
    // and Character, Travel is opened.
    const auto find = [&](const auto& isWanted) {
        return std::ranges::find_if(kTabs, [&](TabType tab) {
            return std::ranges::any_of(goals,
                                       [&](const auto& goal) { return goal->GetTabType() == tab && isWanted(*goal); });
        });
    };
    const auto* tab = find([](const AdventurerGuideInfo& goal) { return goal.CanRewardRecived(); });
    if (tab == std::end(kTabs))
        tab = find([](const AdventurerGuideInfo& goal) { return !goal.IsRewardRecived; });
    // With every reward received, the tab of the heroes is opened.
    return tab == std::end(kTabs) ? TabType::Character : *tab;
}
void UIAdventurerGuideWindow::Open() {
    WindowBase::Open();
    AdventurerGuideModel::Get().RefreshAdventurerGuideInfos();
    const TabType tab = FirstTab();
    (tab == TabType::Other ? otherPageTab : tab == TabType::Travel ? travelPageTab : topPageTab)->Set(true, false);
    ShowTab(tab);
}
void UIAdventurerGuideWindow::Close() {
    // The window can be closed while a hero's goals are open, without OnClickBack, so they are
    // flagged here as well.
    characterRoot->UpdateAllReserveLookedInfoList();
    WindowBase::Close();
}
void UIAdventurerGuideWindow::OnShown() {
    WindowBase::OnShown();
    auto& model = AdventurerGuideModel::Get();
    Follow(model.OnRefreshAdventureGuideInfoList, &UIAdventurerGuideWindow::OnRefreshAdventureGuideInfoList);
    Follow(model.OnUpdateAdventurerInfo, &UIAdventurerGuideWindow::OnUpdateAdventurerInfo);
    Follow(model.OnRewardWindowClose, &UIAdventurerGuideWindow::OnRewardWindowClose);
    areBadgesStale_ = true;  // it heard nothing while it was hidden
}

// ---- Tabs

void UIAdventurerGuideWindow::OnChangeTab(TabType tab) {
    // A toggle that has just gone off must not switch the page. Without a current toggle the call
    // is taken as a choice.
    if (!Toggle::current || Toggle::current->IsOn())
        ShowTab(tab);
}

static bool IsBefore(const Shared<AdventurerGuideInfo>& a, const Shared<AdventurerGuideInfo>& b) {
    const auto place = [](const AdventurerGuideInfo& goal) {
        // False sorts before true, so goals with a notification badge come first: one with sort 30
        // stands before one without a badge and sort 5. Within each group the sort value decides.
        return std::pair(!goal.IsShowNotificationBadge(), goal.Data->sort);
    };
    return place(*a) < place(*b);
}
void UIAdventurerGuideWindow::ShowTab(TabType tab) {
    // Leaving the heroes for a list page doesn't pass through OnClickBack, so the goals seen there
    // are flagged here.
    characterRoot->UpdateAllReserveLookedInfoList();
    currentTab_ = tab;
    const bool isOfHeroes = tab == TabType::Character;
    UIUtility::SetActive(characterRoot, isOfHeroes);
    UIUtility::SetActive(listPage, !isOfHeroes);
    AdventurerGuideModel::Get().RefreshAdventurerGuideInfos();
    if (isOfHeroes)
        characterRoot->ShowFirstPeople();
    else
        ShowGoals(true);
}
void UIAdventurerGuideWindow::ShowGoals(bool withReceived) {
    Goals goals = AdventurerGuideModel::Get().adventurerGuideInfoList;
    // Received goals stay in the list when a tab is opened, and are dropped only when withReceived
    // is false. The erasing works on a copy, so the model keeps its goals.
    std::erase_if(goals, [=, this](const auto& goal) {
        return goal->GetTabType() != currentTab_ || (goal->IsRewardRecived && !withReceived);
    });
    std::stable_sort(goals.begin(), goals.end(), &IsBefore);
    adventureGuideList->SetUp(goals, ListOf(currentTab_));
}
// What is done leaves the list of all that doesn't belong together.
void UIAdventurerGuideWindow::OnRewardWindowClose() {
    if (currentTab_ == TabType::Other)
        ShowGoals(false);
}

// ---- Badges

void UIAdventurerGuideWindow::OnRefreshAdventureGuideInfoList() {
    FindHeroes();
    areBadgesStale_ = true;
}
void UIAdventurerGuideWindow::FindHeroes() {
    // Only heroes whose status is Open get an entry. The map is cleared first, so no entry
    // outlives a change of status.
    speciesOfHeroes_.clear();
    for (const std::uint32_t species : RaceTabs::kSpecies)
        for (const auto& hero : CharacterLibraryManager::HeroesOf(species))
            if (hero->Status == CharacterLibraryData::LibraryDataStatus::Open)
                speciesOfHeroes_[hero->LibraryData->code] = species;
}
void UIAdventurerGuideWindow::OnLateFrame() {
    // The flag is cleared before the update, so a change reported during it is kept for the next
    // frame.
    if (std::exchange(areBadgesStale_, false))
        UpdateTabBadgeStatus();
}
void UIAdventurerGuideWindow::UpdateTabBadgeStatus() {
    std::map<TabType, GuideNews> news;
    std::map<std::uint32_t, GuideNews> newsBySpecies;
    for (const auto& goal : AdventurerGuideModel::Get().adventurerGuideInfoList) {
        const auto tab = goal->GetTabType();
        if (tab == TabType::Character) {
            const auto hero = speciesOfHeroes_.find(goal->Data->characterCode);
            // Goals of a hero without an entry count neither for his people nor for the tab, as
            // the player couldn't find them behind a portrait that is open.
            if (hero == speciesOfHeroes_.end())
                continue;
            newsBySpecies[hero->second].Add(*goal);
        }
        news[tab].Add(*goal);
    }
    // A tab without goals gets an empty entry here, which clears its old marks. With both kinds of
    // news, this tab shows the new goals, while the other two show the reward.
    news[TabType::Character].ShowOn(topPageTab->GetObject());
    news[TabType::Travel].ShowOn(travelPageTab->GetObject(), true);
    news[TabType::Other].ShowOn(otherPageTab->GetObject(), true);
    if (characterRoot->IsShown())
        characterRoot->UpdateBadges(newsBySpecies);
}
