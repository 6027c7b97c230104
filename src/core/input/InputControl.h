#pragma once
#include "core/Instances.h"
#include "engine/Interface.h"

namespace Norwend::Zoz {

// Where cameras, battles and editors hear of touches on the 3D world. Objects are those of the interface under the
// finger, null for the bare world; positions are pixels of the screen.
class InputControl : public Game::Manager::ManagerBase<InputControl> {
public:
    enum class EventType { Pressed, Tapped, Dragged, DragEnd, Pinched, Scrolled };

    static void makeInstance();  // unless there is one
    static void deleteInstance() { SetInstance(nullptr); }

    Event<SceneObject*, bool, Vector2> ScreenPressed;
    Event<SceneObject*, Vector2> ScreenTapped;
    // Where the drag began, what the finger is over now, how far it has moved, and where it is.
    Event<SceneObject*, SceneObject*, Vector2, Vector2> ScreenDragged;
    Event<SceneObject*, SceneObject*, Vector2, Vector2, const Pointer&> ScreenDraggedAnything;  // pinches too
    Event<SceneObject*, SceneObject*, Vector2, Vector2> ScreenDraggedMouseRightButton;
    Event<SceneObject*, SceneObject*> ScreenDragEnd;
    Event<SceneObject*, SceneObject*, Vector2> ScreenDragOut;  // off the screen
    Event<SceneObject*, Vector2, Vector2> ScreenPinched;
    Event<SceneObject*, float> ScreenScrolled;

    // Everything passes here first; a handler that wants to keep it from the game sets the last argument to false.
    Event<EventType, Vector2, bool&> Validator;
    bool Pause = false;  // nothing passes

    bool Validate(EventType eventType, Vector2 touchPos) const;
    static bool IsInScreen(Vector2 touchPos);  // its edges are part of it

    void OnScreenPressed(SceneObject* ui, bool pressed, Vector2 pos);
    void OnScreenTapped(SceneObject* ui, Vector2 pos);
    void OnScreenDragged(SceneObject* startUi, SceneObject* hoverUi, Vector2 delta, Vector2 pos, bool isRightButton);
    void OnScreenDraggedAnything(SceneObject* startUi, SceneObject* hoverUi, Vector2 delta, Vector2 pos,
                                 const Pointer& touch);
    void OnScreenDragEnd(SceneObject* startUi, SceneObject* hoverUi, Vector2 pos);
    void OnScreenScrolled(float delta, Vector2 pos, SceneObject* ui);
    void OnScreenPinched(SceneObject* startUi, Vector2 pos1, Vector2 pos2);
    static void InputUpdate();  // once a frame
};

}  // namespace Norwend::Zoz
