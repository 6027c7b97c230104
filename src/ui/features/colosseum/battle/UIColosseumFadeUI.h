#pragma once
#include "core/NorwendBehaviour.h"

class Widget;

// What is in the way of whoever only watches a card battle: a tap shows it for some seconds. A finger on it moves the
// camera.
class UIColosseumFadeUI : public NorwendBehaviour {
public:
    void Initialize();
    void FinalizeUI();

private:
    void OnFrame() override;
    void OnRemoved() override { FinalizeUI(); }
    void Tapped();
    void Fade(float alpha);
    Bound<Widget> widget{"widget"};
    float left_ = 0;  // seconds until it goes
};
