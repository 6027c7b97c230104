/*
 * Loads a finger guide, makes it under a parent and hands it over with its depth and layer already
 * set on both sprites.
 */
#include "UIFingerNavigation.h"

#include "core/WindowIndex.h"
#include "engine/ComponentType.h"
#include "engine/Sprite.h"

COMPONENT(UIFingerNavigation);

using Game::NewResources::ResourceID;
using Game::NewResources::ResourcesManager;

void UIFingerNavigation::LoadNavigation(int depth, SceneObject& parent, const Callback<UIFingerNavigation&>& onResult) {
    // The callback is bound to the parent, since the lambda keeps a reference to it that must not
    // be used once it is gone.
    const Callback<Shared<Prefab>> show(&parent, [depth, &parent, onResult](const Shared<Prefab>& prefab) {
        auto* guide = prefab ? prefab->Make(parent).Find<UIFingerNavigation>() : nullptr;
        // Without a prefab or a guide in it onResult isn't called, so a caller can't count on an
        // answer.
        if (!guide)
            return;
        guide->SetDepth(depth);
        guide->SetLayer(parent.layer);
        onResult(*guide);
    });
    ResourcesManager::GetInstance().DataLoad(ResourceID::FingerNavigation, show);
}

void UIFingerNavigation::SetLayer(int layer) {
    for (const auto* sprite : {&fingerSprite, &circleSprite})
        (*sprite)->GetObject().layer = layer;
}

void UIFingerNavigation::SetDepth(int depth) {
    for (const auto* sprite : {&fingerSprite, &circleSprite})
        (*sprite)->depth = depth;
}
