#pragma once
#include "core/NorwendBehaviour.h"

// The look of a tab that its window switches.
class UIWindowContentTabController : public NorwendBehaviour {
public:
    void SetIsSelected(bool selected);
    void SetIsDisabled(bool disabled);

private:
    Bound<SceneObject> selectedRootObj{"selectedRootObj"};
    Bound<SceneObject> selectedDisableFilterRootObj{"selectedDisableFilterRootObj"},
        defaultDisableFilterRootObj{"defaultDisableFilterRootObj"};
    bool isSelected = false;
};
