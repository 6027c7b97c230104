#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"

class Label;
class Toggle;

// One of a row of toggles, each for a page or a section of the collection.
class UICharacterLibraryPaginationToggle : public NorwendBehaviour {
public:
    Bound<::Toggle> toggle{"toggle"};
    Bound<Label> label{"label"};
    Setting<std::uint32_t> PageId{"PageId"};
    Callback<std::uint32_t> OnValueChange;

private:
    void OnChange();
    Handler onChange_{"OnChange", this, &UICharacterLibraryPaginationToggle::OnChange, Absent};
};
