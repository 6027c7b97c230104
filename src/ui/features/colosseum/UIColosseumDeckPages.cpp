/*
 * Fills a row of deck pages from a formation and reports the page that comes into view. SetupDeck
 * keeps the pages while their number fits the teams and rebuilds them otherwise; a turn then
 * reaches onSelect through OnTurned, as an index from 0.
 */
#include "UIColosseumDeckPages.h"

#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "sound/SoundManager.h"
#include "ui/widgets/ScrollPageController.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UIColosseumDeckPage);
COMPONENT(UIColosseumDeckPages);

void UIColosseumDeckPages::OnSwipe() {
    Norwend::Zoz::SoundManager::OneShotSE(Sound::SEID::Swipe);
}

void UIColosseumDeckPages::SetupDeck(const Formation& formation, const UIColosseumTeamFormationList::Options& options) {
    auto teams = formation.FormationTeams;
    // The team for one fight gets no page, so two teams and that one make two pages.
    std::erase_if(teams, [](const auto& team) { return team.TeamId == Formation::kTeamForOneFight; });
    // Team ids count from 1 and pages from 0: team 3 is on page 2.
    const int active = static_cast<int>(formation.ActiveTeamId) - 1;
    if (pages_.size() != teams.size()) {
        UIUtility::DeleteObjects(pages_);
        std::vector<SceneObject*> items;
        for (std::size_t i = 0; i < teams.size(); ++i) {
            auto& page = *UIUtility::Instantiate(uiGrid, deckPage);
            UIUtility::SetActive(page, true);
            pages_.emplace_back(page);
            items.push_back(&page.GetObject());
        }
        uiGrid->Get<Grid>().Reposition();
        // OnTurned is unhooked while the pages are rebuilt, so the first TurnTo isn't taken for a
        // choice of the player.
        pageController->OnUpdateSelectEffect.Remove(this, &UIColosseumDeckPages::OnTurned);
        pageController->Initialize(items);
        TurnTo(active);
        pageController->OnUpdateSelectEffect.Add(this, &UIColosseumDeckPages::OnTurned);
        auto& swipes = pageController->scrollView->onDragStarted;
        swipes.Add(this, &UIColosseumDeckPages::OnSwipe);
    }
    for (std::size_t i = 0; i < teams.size(); ++i) {
        pages_[i]->teamNameLabel->text = teams[i].TeamName;
        pages_[i]->teamFormationList->SetUp(teams[i], options);
    }
    if (pageController->SelectedIndex() != active)  // chosen elsewhere
        TurnTo(active);
}

void UIColosseumDeckPages::TurnTo(int index) {
    pageController->SetSelectIndex(index);
    pageController->ScrollToIndex(index);
}
void UIColosseumDeckPages::OnTurned(int index) {
    onSelect(index);
}
