#pragma once
#include "RuneTutorial.h"

// The first runes, on something that a character wears.
class UITutorialEquipStrengthening : public RuneTutorial {
public:
    UITutorialEquipStrengthening();

private:
    Routine Teach() override;
    Routine OpenBoard();
    Routine SetRune(std::uint32_t slotCode, float positionY);
    Setting<std::vector<std::uint64_t>> playerCharacterCodeList{
        "playerCharacterCodeList"};         // one of them, if he is there
    Setting<Slots> slotCodes{"slotCodes"};  // all can be paid; the first and the last get their runes
};
