/*
 * Holds the tween that starts over whenever this component is shown.
 */
#pragma once
#include "engine/Component.h"

class Tween;

class UITweenRestarter : public Component {
public:
    Bound<Tween> tween{"tween"};

private:
    void OnShown() override;
};
