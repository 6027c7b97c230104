#include "EyeController.h"

#include "engine/ComponentType.h"

COMPONENT(EyeController);

void EyeController::OnFirstFrame() {
    const Shared<Material>& wanted = TargetMaterial.Get();
    if (!wanted)
        return;
    for (auto* component : GetObject().Components())
        if (auto* renderer = dynamic_cast<SkinnedRenderer*>(component))
            for (const auto& material : renderer->Materials())
                if (material && material->name == wanted->name + " (Instance)")
                    internalMaterial_ = material;  // the last one wins
    if (texture_)
        SetTexture(texture_);
}

void EyeController::SetOffset(Vector2 offset) {
    if (internalMaterial_)
        internalMaterial_->textureOffsets["_MainTex"] = offset;
}

void EyeController::SetTexture(Shared<Texture> texture) {
    texture_ = std::move(texture);
    if (internalMaterial_)
        internalMaterial_->Set("_MainTex", texture_);
}
