/*
 * Finds the model's own copy of a given material in the first frame, and from then on shifts the
 * main texture on it.
 */
#include "EyeController.h"

#include "engine/ComponentType.h"

COMPONENT(EyeController);

void EyeController::OnFirstFrame() {
    const Shared<Material>& wanted = TargetMaterial.Get();
    if (!wanted)
        return;
    // The copy is known by its name alone: for "Eye" it is "Eye (Instance)".
    for (auto* component : GetObject().Components())
        if (auto* renderer = dynamic_cast<SkinnedRenderer*>(component))
            for (const auto& material : renderer->Materials())
                if (material && material->name == wanted->name + " (Instance)")
                    internalMaterial_ = material;  // the last one wins
}

void EyeController::SetOffset(Vector2 offset) {
    if (internalMaterial_)
        internalMaterial_->textureOffsets["_MainTex"] = offset;
}
