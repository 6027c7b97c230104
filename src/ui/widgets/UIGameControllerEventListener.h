#pragma once
#include "core/NorwendBehaviour.h"

// Lets the buttons of a game pad press those on the screen. Of all listeners, the one whose button lies nearest to the
// player acts, unless something covers it.
class UIGameControllerEventListener : public NorwendBehaviour {
public:
    enum class GameControllerButton {
        None,
        PauseButton,
        ButtonY,
        ButtonA,
        ButtonX,
        ButtonB,
        LeftShoulder,
        RightShoulder,
        Up,
        Down,
        Left,
        Right,
        All = 255,  // whichever it is
    };
    struct GameControllerObject {
        Bound<SceneObject> target{"target", Absent};
        Setting<GameControllerButton> button{"button"};
    };
    static constexpr std::size_t kMostButtons = 16;

    static inline bool isSupported = false;  // one kind of phone alone has it; elsewhere the listener removes itself

    GroupList<GameControllerObject, kMostButtons> gameControllerObject{"gameControllerObject"};

    static const GameControllerObject* GetTopBoundButton(GameControllerButton button);
    static bool isClearRaycastFromCamera(const SceneObject* target);
    static bool IsIgnoreObject(const SceneObject& object);

private:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnRemoved() override;
    bool Owns(const GameControllerObject& bound) const;
};
