#pragma once
#include "engine/Component.h"

// Stands on what keeps fingers from the field. As long as it is shown, keys do nothing there either: the player may be
// about to write, and hasn't touched the text yet.
class KeepsFieldKeys : public Component {
public:
    static bool IsAnyShown();

private:
    void OnShown() override;
    void OnHidden() override;
};
