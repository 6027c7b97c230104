#pragma once
#include "TutorialWindow.h"

namespace Norwend::Models {
class CharacterInventoryInfo;
}

// Tutorials that lead through the game's own windows. Meanwhile the player's character stands still, and nothing
// answers but what is lit.
class UITutorialMenuBase : public TutorialWindow {
protected:
    using TutorialWindow::TutorialWindow;
    void Begin() override;
    // The player's own character, as the story has him; who came without a story has any. Null: he has none.
    static Shared<Norwend::Models::CharacterInventoryInfo> OwnFigure();

    // ---- Steps
    Routine OpenGameMenu(std::string_view textKey = {}, float positionY = 0);  // by its button; nothing when it is open
    Routine UntilAllIsTold();  // in the Norwend, of a new facility and a new level; then the player sees the floor
    Routine Buy(std::uint32_t shopItemCode, std::string_view textKey = {}, float positionY = 0,
                std::string_view confirmTextKey = {});      // in the open shop
    Routine LetPlayUntil(std::function<bool()> condition);  // he may do everything meanwhile
    Routine PressOk();                                      // of a dialog

private:
    void OnShown() override;
    void OnHidden() override;
    void HoldWorld() { screen_.Want({ScreenState::ActivedMenu, ScreenState::InvalidTouchCharacter}); }
    ScreenHold screen_;
};
