/*
 * Builds a row of lights across a gate, anew whenever IsReset is set. Reset removes the old row
 * and asks for the effect that fits IsPassable; once that is loaded, CreateEffect sets copies of
 * it side by side over the gate's width.
 */
#include "WarpEffectController.h"

#include "core/assets/ResourcesManager.h"
#include "engine/ComponentType.h"
#include "world/effects/EffectController.h"
#include "world/objects/Places.h"

COMPONENT(WarpEffectController);

void WarpEffectController::OnFrame() {
    if (std::exchange(IsReset, false))
        Reset();
}

void WarpEffectController::Reset() {
    for (const auto& light : std::exchange(lights_, {}))
        if (light)
            light->Destroy();
    const auto take = [this, wasPassable = IsPassable](const Shared<Prefab>& look) {
        // Drops an effect that comes too late: IsPassable has changed since, or another load has
        // already built the row.
        if (look && lights_.empty() && IsPassable == wasPassable)
            CreateEffect(*look);
    };
    Game::NewResources::ResourcesManager::GetInstance().LoadEffect(
        IsPassable ? m_PassableEffectID : m_CanNotPassEffectID, Callback<Shared<Prefab>>(this, take));
}

// That of the place it was put in first: it takes the size of that off itself.
float WarpEffectController::Width() {
    auto& object = GetObject();
    // A new RecycleCount means a new use, so the width is worked out again.
    if (const auto* effect = object.Find<EffectController>(); effect && use_ != effect->RecycleCount) {
        use_ = effect->RecycleCount;
        width_ = 0;
    }
    if (width_ > 0)
        return width_;
    const Vector3 own = object.LocalScale();
    const auto* place = object.GetParent();
    if (own.x != 1.0f || !place)
        return width_ = own.x;
    const Vector3 above = place->LocalScale();
    const auto divide = [](float value, float by) { return by == 0.0f ? value : value / by; };
    // Cancels the parent's scale: for a parent of 4, own x becomes 0.25 and the width is 4. It
    // must be kept, as the next call would read 0.25 as the width.
    object.SetLocalScale({divide(own.x, above.x), divide(own.y, above.y), divide(own.z, above.z)});
    return width_ = above.x;
}

void WarpEffectController::CreateEffect(const Prefab& look) {
    constexpr int kMost = 500;
    const float width = Width();
    // With a distance of 0 the row would not advance; written this way, the test also stops one
    // that is not a number.
    if (!(m_RelativeDistance > 0) || !std::isfinite(width))
        return;
    const Vector3 size = GetObject().WorldScale();
    const auto unscaled = [](float by) { return by == 0.0f ? 1 : 1 / by; };
    const Vector3 scale{unscaled(size.x), unscaled(size.y), unscaled(size.z)};  // they are as large as they were made
    float way = 0;
    // A width of 2 and a distance of 0.5 give five lights, from -1 to 1.
    for (int i = 0; i < kMost && way <= width; ++i, way += m_RelativeDistance) {
        auto& light = look.Make(GetObject());
        light.SetLocalPose({{(way - width / 2) * scale.x, 0, 0}, {}, scale});
        // Where no ground is found, the light stays at the height of the gate.
        if (const auto ground = Places::Below(light.Position(), 0))
            light.SetPosition(ground->point + Vector3(0, m_MapHitOffsetHeight, 0));
        lights_.emplace_back(light);
    }
}
