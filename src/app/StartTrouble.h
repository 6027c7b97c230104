#pragma once
#include <string>

#include "engine/Component.h"

class Label;

// What the player sees in place of the game when it can't begin.
class StartTrouble : public Component {
public:
    static void Show(SceneObject& top, const std::string& reason);

private:
    void OnClickClose();

    Bound<Label> reasonLabel{"reasonLabel"};
    Handler onClickClose_{"OnClickClose", this, &StartTrouble::OnClickClose};
};
