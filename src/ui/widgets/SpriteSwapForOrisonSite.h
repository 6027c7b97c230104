#pragma once
#include "engine/SceneObject.h"

class Sprite;

// Another sprite in the build that the companion site distributes.
class SpriteSwapForOrisonSite : public Component {
public:
    Bound<Sprite> sprite{"sprite", Absent};  // else the one on the same object
    Setting<std::string> spriteName{"spriteName"};

private:
    void OnFirstFrame() override;
};

// Not to be seen while the store reviews the game.
class HiddenAtReview : public Component {
public:
    void Check();

private:
    void OnWake() override { Check(); }
    void OnShown() override { Check(); }
    void OnFrame() override { Check(); }
};
