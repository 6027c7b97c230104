#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"

class Label;

// An action of some kind and its key; a touch chooses another one.
template <class Action>
class KeyInfo : public NorwendBehaviour {
public:
    Setting<Action> actionType{"actionType"};
    Bound<Label> actionTypeLabel{"actionTypeLabel"}, keyCodeLabel{"keyCodeLabel"};
    Bound<SceneObject> messageLabel{"messageLabel"};  // another action has the same key
    Callback<Action> onChosen;

private:
    void OnClickKey() { onChosen(actionType); }
    Handler onClickKey_{"OnClickKey", this, &KeyInfo::OnClickKey};
};
