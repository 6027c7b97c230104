/*
 * Draws the sea's normal map anew each frame from one height texture. The first frame loads the
 * heights, makes a target of their size and gives it to the sea's materials; the frame step then
 * sets three scrolling offsets and raises the pass that fills it.
 */
#include "OceanController.h"

#include <cmath>

#include "engine/ComponentType.h"
#include "engine/Time.h"

COMPONENT(OceanController);

void OceanController::OnFirstFrame() {
    heights_ = std::dynamic_pointer_cast<Texture>(Assets::Load(HeightHeightTexture));
    // With no heights there is no target, and OnFrame returns early.
    if (!heights_ || heights_->Width() <= 0)
        return;
    NormalTexture = Shared<RenderTarget>::Make(heights_->Width(), heights_->Height());
    for (std::size_t i = 0; i < TargetMeshes.size(); ++i)
        if (auto* sea = TargetMeshes.Get(i))
            for (const auto& material : sea->Materials())
                if (material)
                    material->Set("_normal_tex", Shared<Texture>(NormalTexture));
}

void OceanController::OnFrame() {
    const auto& material = NormalMakeMaterial.Get();
    if (!NormalTexture || !material)
        return;
    const auto width = static_cast<float>(NormalTexture->Width()), height = static_cast<float>(NormalTexture->Height());
    material->Set("_HeightTex", heights_);
    // Pixels become texture coordinates: 1 pixel of a 512 wide map is 1 / 512.
    material->Set("_TextureSize", Vector4{SamplingOffset / width, SamplingOffset / height, 0, NormalMapScale});
    constexpr const char* kLayers[] = {"_OffetParameterR", "_OffetParameterG", "_OffetParameterB"};
    const Vector2 speeds[] = {SpeedR, SpeedG, SpeedB};
    for (std::size_t i = 0; i < 3; ++i) {
        Vector2& scroll = scrolls_[i];
        material->Set(kLayers[i], Vector4{scroll.x, scroll.y, 0, i == 0 ? HeightR.Get() : 0});
        scroll = scroll + speeds[i] * Time::Delta();
        // Drops whole rounds so that the offset stays small and exact; fmod keeps the sign, so
        // negative speeds stay between -1 and 0.
        scroll = {std::fmod(scroll.x, 1.0f), std::fmod(scroll.y, 1.0f)};
    }
    onScreenPass.Raise({.source = {}, .target = NormalTexture, .material = material.get()});
}
