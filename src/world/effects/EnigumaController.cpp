#include "EnigumaController.h"

#include "engine/ComponentType.h"
#include "engine/Time.h"

COMPONENT(EnigumaController);

void EnigumaController::OnShown() {
    maskOffset_ = {MaskStart->x, MaskStart->y, 0, 0};
    materials_.clear();
    const auto take = [this](Renderer* renderer) {
        if (renderer)
            materials_.insert(materials_.end(), renderer->Materials().begin(), renderer->Materials().end());
    };
    take(GetObject().FindBelow<MeshRenderer>());
    take(GetObject().FindBelow<SkinnedRenderer>());
}

void EnigumaController::OnFrame() {
    const float seconds = Time::Delta();
    maskOffset_ = {std::max(maskOffset_.x - MaskSpeed->x * seconds, MaskEnd->x),
                   std::max(maskOffset_.y - MaskSpeed->y * seconds, MaskEnd->y),
                   maskOffset_.z - PatternSpeed->x * seconds, maskOffset_.w - PatternSpeed->y * seconds};
    const Color bloom{BloomColor->r * BloomPower, BloomColor->g * BloomPower, BloomColor->b * BloomPower, 1};
    for (const auto& material : materials_) {
        if (!material)
            continue;
        material->Set("_MaskTexOffset", maskOffset_);
        material->Set("_BloomColor", bloom);
        material->Set("_FogInfluence", FogInfluence.Get());
    }
}

void EnigumaController::ChangeTransparencyMaterial(bool isTransparency) {
    const auto& look = (isTransparency ? transMaterial : normalMaterial).Get();
    if (normalMaterial.Get() && transMaterial.Get())
        for (std::size_t i = 0; i < changeSkinMeshRenders.size(); ++i)
            if (auto* renderer = changeSkinMeshRenders.Get(i))
                for (auto& material : renderer->Materials())
                    material = std::make_shared<Material>(*look);
    OnShown();
}
