#pragma once
#include "ui/features/colosseum/UIColosseumTeamFormationList.h"

class ScrollPageController;

// One of the player's decks, as the menu shows it.
class UIColosseumDeckPage : public NorwendBehaviour {
public:
    Bound<Label> teamNameLabel{"teamNameLabel"};
    Bound<UIColosseumTeamFormationList> teamFormationList{"teamFormationList"};
};

// The player's decks, one page each. The one that is seen fights.
class UIColosseumDeckPages : public NorwendBehaviour {
public:
    using Formation = Norwend::Models::ColosseumFormation;
    Callback<int> onSelect;  // another one is seen, counted from 0
    void SetupDeck(const Formation& formation, const UIColosseumTeamFormationList::Options& options);
    void TurnTo(int index);

private:
    void OnSwipe();
    void OnTurned(int index);
    Bound<ScrollPageController> pageController{"pageController"};
    Bound<SceneObject> uiGrid{"uiGrid"};
    Template<UIColosseumDeckPage> deckPage{"deckPage"};
    std::vector<Ref<UIColosseumDeckPage>> pages_;
};
