/*
 * Shows one of two sprites and hides the other, so a favourite has LockButton and anything else
 * UnLockButton.
 */
#include "UIFavoriteButton.h"

#include "UIUtility.h"
#include "engine/ComponentType.h"
#include "engine/Sprite.h"

COMPONENT(UIFavoriteButton);

void UIFavoriteButton::ApplyLockSprite(bool favorite) {
    UIUtility::SetActive(LockButton, favorite);
    UIUtility::SetActive(UnLockButton, !favorite);
}
