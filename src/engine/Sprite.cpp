#include "Sprite.h"

#include "ComponentType.h"
#include "NotBuilt.h"

void Sprite::MakeNativeSize() {
    NOT_BUILT("Sprite::MakeNativeSize");
}

void Sprite::Paint(Painter&) const {
    NOT_BUILT("Sprite::Paint");
}

void TextureWidget::MakeNativeSize() {
    NOT_BUILT("TextureWidget::MakeNativeSize");
}

void TextureWidget::Paint(Painter&) const {
    NOT_BUILT("TextureWidget::Paint");
}

COMPONENT(Sprite);
COMPONENT(TextureWidget);
