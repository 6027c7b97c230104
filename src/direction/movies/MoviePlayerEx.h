#pragma once
#include "engine/Movie.h"

// The first scene for presentations: the opening film, which any touch ends, and then the title.
class MoviePlayerEx : public Movie {
private:
    void OnFirstFrame() override;
    Routine GoToTitleAfterwards();
    void OnTouch();
    bool isTouched_ = false;
};
