/*
 * Adapts objects to the build or to the account's state: one component swaps a sprite once and
 * then removes itself, the other switches its object off.
 */
#include "SpriteSwapForOrisonSite.h"

#include "core/settings/PlatformConfigs.h"
#include "engine/ComponentType.h"
#include "engine/Sprite.h"
#include "models/login/AccountModel.h"

COMPONENT(SpriteSwapForOrisonSite);
COMPONENT(HiddenAtReview);

void SpriteSwapForOrisonSite::OnFirstFrame() {
    auto* target = sprite ? sprite.Get() : GetObject().Find<Sprite>();
    if (PlatformConfigs::IsOrisonSiteApplication && target)
        target->spriteName = spriteName.Get();
    Destroy();
}

void HiddenAtReview::Check() {
    // Nothing here switches the object on again.
    if (Norwend::Models::AccountModel::Get().IsInReview)
        GetObject().SetActive(false);
}
