#pragma once
#include "ui/windows/WindowBase.h"

// A picture with its text, which a drama shows to the player.
class UIDramaDescription : public WindowBase {
public:
    void Open() override;

private:
    void OnClickClose() { Close(); }
    BackHandler onClickClose_{"OnClickClose", this, &UIDramaDescription::OnClickClose};
};
