#pragma once
#include "ui/features/tutorial/UITutorialMenuBase.h"

class UIColosseumTeamFormation;

// The first deck for the colosseum. Whoever has one begins at once.
class UIColosseumMenuTutorial : public UITutorialMenuBase {
private:
    Routine Teach() override;
    Routine MakeDeck();
    Routine PutOne(Ref<UIColosseumTeamFormation> editor);
    Setting<int> dramaId{"dramaId"};
};
