#pragma once
#include "core/assets/ResourcesManager.h"

class Sprite;

// A finger that shows the player where to tap. Whoever asked for one keeps it, hides it and destroys it.
class UIFingerNavigation : public NorwendBehaviour {
public:
    Bound<Sprite> fingerSprite{"fingerSprite"}, circleSprite{"circleSprite"};

    // Lies over its parent, once it is loaded; never when the parent is gone by then.
    static void LoadNavigation(int depth, SceneObject& parent, const Callback<UIFingerNavigation&>& onResult);
    void Show(bool show) { GetObject().SetActive(show); }
    void SetLayer(int layer);
    void SetDepth(int depth);
};
