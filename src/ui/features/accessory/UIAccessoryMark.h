#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "ui/windows/WindowBase.h"

class Sprite;

// The marks that the player has given to an accessory, to find it again.
class UIAccessoryMark : public NorwendBehaviour {
public:
    enum eMarkType : std::uint32_t { None, One = 1, Two = 2, Three = 4, Four = 8, Five = 16, Six = 32 };  // bits
    BoundList<Sprite> markSprites{"markSprites", 7};  // the first one stands for none
    Setting<eMarkType> defaultMark{"defaultMark"};

    void SetMark(std::uint32_t type);

private:
    void OnWake() override { SetMark(defaultMark); }
};

// Lets the player choose a mark.
class UIAccessoryMarkWindow : public WindowBase {
public:
    void Setup(const Callback<std::uint32_t>& selectAct);

private:
    void OnClickMark();
    void OnClickClose() { Close(); }
    Handler onClickMark_{"OnClickMark", this, &UIAccessoryMarkWindow::OnClickMark, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &UIAccessoryMarkWindow::OnClickClose};
    Callback<std::uint32_t> selectAction_;
};
