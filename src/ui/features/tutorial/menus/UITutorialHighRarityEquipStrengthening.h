#pragma once
#include "RuneTutorial.h"

// What the board of a rare piece has besides. The player only looks at it.
class UITutorialHighRarityEquipStrengthening : public RuneTutorial {
public:
    UITutorialHighRarityEquipStrengthening();

private:
    Routine Teach() override;
    Routine LookAt(std::uint32_t slotCode);
    Setting<Slots> slotCodes{"slotCodes"};                      // the first one is shown
    Setting<std::uint32_t> secondSlotCodes{"secondSlotCodes"};  // and this one
};
