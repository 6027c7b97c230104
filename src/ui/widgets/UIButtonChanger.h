#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Signal.h"

class Button;
class Sprite;

// What a button is in one status.
class UIButtonChangerElement : public Component {
public:
    Setting<std::string> spriteName{"spriteName"};
    Signal onClick{"onClick"};
};

// Gives a button another handler and sprite for each status of its owner.
class UIButtonChanger : public NorwendBehaviour {
public:
    BoundList<UIButtonChangerElement> changerElements{"changerElements", 0};
    Bound<Button> buttonTarget{"buttonTarget", Absent};
    Bound<Sprite> spriteTarget{"spriteTarget", Absent};

    void UpdateButtonStatus(int status);
    int Status() const { return status_; }

private:
    int status_ = 0;
};
