#include "Texture.h"

#include "NotBuilt.h"

Vector2 SpriteSize(std::string_view, std::string_view) {
    return NOT_BUILT("SpriteSize");
}
