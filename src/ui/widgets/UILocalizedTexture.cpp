/*
 * Loads the texture from its path at the first frame, if both widget and path are set.
 */
#include "UILocalizedTexture.h"

#include "core/assets/ResourceStore.h"
#include "engine/ComponentType.h"
#include "engine/Sprite.h"
#include "engine/Texture.h"

COMPONENT(UILocalizedTexture);

void UILocalizedTexture::OnFirstFrame() {
    if (!IsDataSet())
        return;
    // Off until the load answers, so that no earlier texture is seen meanwhile.
    uiTexture->SetEnabled(false);
    Norwend::Zoz::ResourceStore::Instance()->LoadResourceAsync<Texture>(
        texturePath, Callback<Shared<Texture>>(this, [this](Shared<Texture> texture) {
            uiTexture->texture = std::move(texture);
            uiTexture->SetEnabled(true);
        }));
}
