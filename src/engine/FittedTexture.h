#pragma once
#include "Texture.h"

// A picture that is drawn for each place where it is seen.
class FittedTexture : public Texture {
public:
    using Texture::Texture;
    virtual const Texture& For(int width, int height) const = 0;  // what to show on so many pixels of the screen
};
