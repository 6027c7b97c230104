#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Ptr.h"

class Label;
class ProgressBar;

// How many heroes and beasts live aboard, and for how many there is room.
class UINorwendCapacity : public NorwendBehaviour {
private:
    void OnShown() override;
    void OnInventoryUpdated();
    Bound<ProgressBar> gauge{"gauge"};
    Bound<Label> countLabel{"countLabel"}, capacityLabel{"capacityLabel"};
};
