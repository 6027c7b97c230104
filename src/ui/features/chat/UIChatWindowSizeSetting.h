#pragma once
#include "core/NorwendBehaviour.h"

class Box;

// Where the chat stands and how large it is. While the player changes that, a plain frame stands for it: he drags it
// by its middle and pulls at its corner.
class UIChatWindowSizeSetting : public NorwendBehaviour {
public:
    void ShowStored();    // moved in, where the screen was larger before
    void FollowScreen();  // which may have been turned, or a battle has begun
    void Begin();
    void Finish();  // without a change

private:
    void OnFrame() override;
    void OnClickOk();
    void OnClickCancel() { Finish(); }
    Vector2 ScreenSize() const;
    float Room() const;
    Rect Within(Rect place) const;
    Vector2 CornerOf(const Rect& place) const;
    Vector2 MiddleOf(const Rect& place) const;
    void ShowChat();
    void ShowFrame();

    Bound<Box> chatWindowContents{"chatWindowContents"}, beside{"beside"}, above{"above"},
        below{"below"};  // the room around it
    Bound<Box> background{"background"};
    Bound<SceneObject> sizeDragObject{"sizeDragObject"};
    Setting<int> minWindowWidth{"minWindowWidth", 600}, minWindowHeight{"minWindowHeight", 600};
    Setting<Rect> place{"place"};  // at first
    using Me = UIChatWindowSizeSetting;
    Handler onClickOk_{"OnClickOk", this, &Me::OnClickOk, Absent},
        onClickCancel_{"OnClickCancel", this, &Me::OnClickCancel, Absent};

    Vector2 screen_;         // where the chat has found its place
    float room_ = 0;         // that there was above the skills
    Rect now_, changed_;     // from the left and the top of the screen
    bool isChosen_ = false;  // by the player; until then the chat is as high as it wants to be
};
