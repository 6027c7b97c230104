#pragma once
#include "engine/Maths.h"

class Material;

// The grain and the scratches of an old film, other ones in each picture.
class FilmGrain {
public:
    void Renew(Material& film);  // the values of its shader

private:
    // Scratches jump to another place a few times a second, and run down from there.
    float scratchTimeLeft_ = 0, scratchTilingY_ = 0;
    Vector2 scratchOffset_, scratchScrollSpeed_;
};
