#pragma once
#include <deque>

#include "ui/windows/WindowBase.h"

class Label;
class Widget;

// News of the server that run across the screen, one after the other.
class UINewsWindow : public WindowBase {
public:
    static void PushMessage(const std::string& message);
    void Push(const std::string& message);
    void Open() override;

private:
    void OnFrame() override;
    void Begin(const std::string& message);

    Setting<int> repeatCount{"repeatCount", 1};
    Setting<float> moveSpeed{"moveSpeed", 200}, intervalSeconds{"intervalSeconds", 1};
    Bound<Widget> background{"background"};
    Bound<Label> messageLabel{"messageLabel"};

    std::deque<std::string> messageQueue;
    float moveDistance = 0;  // that is left of the message
};
