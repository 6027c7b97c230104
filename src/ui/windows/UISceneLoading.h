#pragma once
#include "UILoadingBase.h"

// The loading screen between the scenes of the game: what it tells depends on where the player comes from and goes.
class UISceneLoading : public UILoadingBase {
public:
    Bound<SceneObject> defaultNorwendAnimationObject{"defaultNorwendAnimationObject"};
    Bound<SceneObject> warpNorwendAnimationObject{"warpNorwendAnimationObject"};

private:
    void OnSetUp() override;
    std::optional<TipsList> GetTipsList() override;
};
