#pragma once
#include "masterdata/Forward.h"
#include "ui/windows/WindowBase.h"

class Label;
class UIIcon;
class Widget;
namespace NorwendData {
struct IconData;
}

// What a character says in passing, with its face. It goes by itself, and covers nothing that has to be read.
class UIRealTimeTalkBalloon : public WindowBase {
public:
    // Dropped while Duvar tells of a battle. Only aboard the Norwend the player can close it.
    void Request(const std::string& text, const NorwendData::IconData& iconData, bool isEnabledClickClose,
                 float leastSeconds = 0);
    void Open() override;
    void Close() override;

private:
    void OnFrame() override;
    void AllowTouch(bool isAllowed);
    Routine AutoClose();

    Bound<Label> textLabel{"textLabel"};
    Bound<UIIcon> characterIcon{"characterIcon"};
    Setting<float> autoCloseTime{"autoCloseTime", 3};  // seconds
    Bound<SceneObject> closeButton{"closeButton"};
    BoundList<SceneObject> inField{"inField", 0}, aboard{"aboard", 0};  // what moves it to its place there
    Bound<SceneObject> besideLists{"besideLists"};                      // those of the field
    Bound<SceneObject> moved{"moved"};                                  // from its place there to a free one
    Bound<Widget> words{"words"};
    BackHandler onClickClose_{"OnClickClose", this, &UIRealTimeTalkBalloon::Close, Absent};
    RoutineHandle autoClose_;
    float leastSeconds_ = 0;
    bool isInField_ = false;  // where it was said
    double nextLook_ = 0;     // at what lies there
};
