#pragma once
#include "UITutorialMenuBase.h"

class UIEquipmentBoard;

// Tutorials on the board of a piece of equipment.
class RuneTutorial : public UITutorialMenuBase {
protected:
    using Slots = std::vector<std::uint32_t>;
    using UITutorialMenuBase::UITutorialMenuBase;

    static UIEquipmentBoard& Board();                                      // gives up when it has closed
    static bool CanSetRunes(const Slots& places, bool countsGold);         // all of them; none is set yet
    Routine TouchPlace(std::uint32_t slotCode, std::string_view textKey);  // then it asks whether to set a rune there
};
