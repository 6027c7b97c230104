#pragma once
#include "engine/Component.h"

// Stands on what keeps fingers from the field. As long as it is shown, keys do nothing there either: nobody sees what
// he would do, and whoever is about to write may not have touched the text yet.
class KeepsFieldKeys : public Component {
public:
    static bool IsAnyShown();

private:
    void OnShown() override;
    void OnHidden() override;
};
