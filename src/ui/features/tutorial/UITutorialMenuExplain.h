#pragma once
#include "TutorialTarget.h"

class Label;
class Widget;

// What a tutorial says. It stands where it was wanted, unless the player couldn't see there what he is to press.
class UITutorialMenuExplain : public NorwendBehaviour {
public:
    Bound<Label> messageLabel{"messageLabel"};
    Bound<Widget> messageWidjet{"messageWidjet"};
    Bound<TutorialTarget> target{"target", Absent};
    TutorialTarget::Place leavesFree;  // where there is something to see, but nothing to press
    float aside = 0;                   // of the middle of a wide screen, until it is hidden

    void SetUp(const std::string& message, float positionY);  // unseen until it plays
    void Play();

private:
    void OnLateFrame() override;
    float wantedY_ = 0;
};
