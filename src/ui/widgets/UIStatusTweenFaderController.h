#pragma once
#include "core/NorwendBehaviour.h"

class Sprite;
class Tween;

// Whether a value gets better or worse, and how much: one to three arrows that shine by turns.
class UIStatusTweenFaderController : public NorwendBehaviour {
public:
    void SetupUpLevel(bool isUp, int level);
    void SetLevel(int level);  // 0: much, 3: not at all
    void ResetToHead();

private:
    Setting<Color> upColor{"upColor"}, downColor{"downColor"};
    Bound<Sprite> sprite1{"sprite1"}, sprite2{"sprite2"}, sprite3{"sprite3"};
    Bound<Tween> tween1{"tween1", Absent}, tween2{"tween2", Absent}, tween3{"tween3", Absent};
};
