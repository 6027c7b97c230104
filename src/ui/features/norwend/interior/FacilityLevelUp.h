#pragma once
#include "FacilityEditPart.h"
#include "engine/Ptr.h"
#include "masterdata/Forward.h"

namespace NorwendData {
struct NorwendLevelTableData;
}

// The Norwend has a new level while the player looks at it: he reads of it, and sees how the floor grows. It waits
// until he has done what he is at.
class FacilityLevelUp : public FacilityEditPart {
public:
    using Level = Ptr<const NorwendData::NorwendLevelTableData>;
    static constexpr std::uint32_t AnimaCanBeEnhancedAfter = 15;

    void Begin(Level before);  // one that runs begins anew, from where the first one began
    void GoOn();               // with what the player hasn't read, since he was elsewhere
    bool IsRunning() const { return routine_.IsRunning(); }

private:
    Routine UpdateNorwendExpNotify();
    Routine ShowNewFloor();
    Routine OpenDialogOk(std::string text);

    Level before_;  // null: he knows all
    RoutineHandle routine_;
};
