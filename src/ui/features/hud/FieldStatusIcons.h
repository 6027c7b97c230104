#pragma once
#include "core/NorwendBehaviour.h"

class Label;

bool IsCallForHelp(std::uint32_t state);  // enum_blockobjectstate_type

// Somebody in battle calls for help: how badly, and where he is as seen from the sign.
class UIFieldSosStatusIcon : public NorwendBehaviour {
public:
    enum class Direction { Left, Top, Right, Bottom };
    void SetSOSLevel(int level);
    void SetDirection(Direction direction);

private:
    Bound<Label> sosLabel{"sosLabel"};
    Bound<SceneObject> balloonPivot{"balloonPivot"};
};

// Whether a player fights, and calls for help.
class UIFieldBattleStatusIcon : public NorwendBehaviour {
public:
    void SetState(std::uint32_t state);  // enum_blockobjectstate_type
    void SetBattleActive();
    void SetEnd();

private:
    Bound<SceneObject> battleIcon{"battleIcon"};
    Bound<UIFieldSosStatusIcon> sosIcon{"sosIcon"};
};
