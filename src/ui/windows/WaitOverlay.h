#pragma once
#include "WindowBase.h"

class Tween;
class Widget;

// Lies over the whole screen while the player has to wait: it fades in, takes all touches, and is gone at once.
class WaitOverlay : public WindowBase {
public:
    BoundList<Tween> tweens{"tweens", 0};
    BoundList<Widget> widgets{"widgets", 0};

    WaitOverlay() { opensInFront = false; }
    void Open() override;
    void Close() override;
    void OnDefaultBuild() override;

private:
    struct Faded {
        Ref<Widget> widget;
        float alpha;
    };
    std::vector<Faded> faded_;
};
