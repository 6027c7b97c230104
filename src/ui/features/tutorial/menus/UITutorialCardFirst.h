#pragma once
#include "ui/features/tutorial/UITutorialMenuBase.h"

class CardWindow;

// The first card: into a deck, a level up, and on to the team.
class UITutorialCardFirst : public UITutorialMenuBase {
private:
    Routine Teach() override;
    Routine PutIntoDeck();
    Routine LevelUp();
    static CardWindow& Cards();  // gives up when they have closed
    static bool AddMaterial();
    static Ref<SceneObject> YoungCard();  // of those that are seen
    WhileShown announcements_{this, {WindowIndex::DailyAnnounceWindow, WindowIndex::FlagGachaAnnounceWindow}};
};
