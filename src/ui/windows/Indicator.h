#pragma once
#include "WindowBase.h"

class Label;
class Sprite;

// Something takes its time.
class Indicator : public WindowBase {
public:
    Bound<Sprite> icon{"icon"};  // turns
    Bound<Label> message{"message"};
    Setting<float> anglePerSecond{"anglePerSecond", 180};
    static void OpenWnd(const std::string& msg);
    static void CloseWnd();
    static bool IsOpened();
    void SetMessage(const std::string& msg);

private:
    void OnFrame() override;
};
