#pragma once
#include "engine/Button.h"

// A button that also tells when a finger comes and goes.
class UINorwendBattleFieldMenuButton : public Button {
public:
    Callback<bool> OnStartEndPress;
    bool IsPressed() const { return isPressed_; }
    void OnPress(bool down) override;

private:
    void OnShown() override { isPressed_ = false; }  // nobody has told it of a finger that has left meanwhile
    bool isPressed_ = false;
};
