#pragma once
#include "engine/Callback.h"
#include "engine/Component.h"

// Tells when a text field loses the keys.
class InputHelper : public Component {
public:
    Callback<> onDeselected;
    void OnSelect(bool isSelected) override;
};
