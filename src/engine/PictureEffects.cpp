#include "PictureEffects.h"

#include "Camera.h"
#include "ComponentType.h"
#include "SceneObject.h"

COMPONENT(PictureBlur);
COMPONENT(PictureRadialBlur);
COMPONENT(PictureDepthOfField);

static Shared<Material> ShaderNamed(const char* name) {
    const auto material = Shared<Material>::Make();
    material->shader = name;
    return material;
}

// Of half the size, where a blur costs a quarter and reaches twice as far.
Shared<RenderTarget> PictureBlur::Shrink(const Shared<RenderTarget>& source) const {
    if (!halves_[0] || halves_[0]->Width() != source->Width() / 2 || halves_[0]->Height() != source->Height() / 2)
        for (auto& half : halves_)
            half = Shared<RenderTarget>::Make(std::max(source->Width() / 2, 1), std::max(source->Height() / 2, 1));
    static const Shared<Material> copy = ShaderNamed("Copy"), blur = ShaderNamed("Blur");
    onScreenPass.Raise({source, halves_[0], copy.get()});
    for (int i = 0; i < iterations; ++i) {
        const float far = spread * static_cast<float>(i + 1);
        blur->Set("_Parameter", Vector4{far, 0, 0, 0});
        onScreenPass.Raise({halves_[0], halves_[1], blur.get()});
        blur->Set("_Parameter", Vector4{0, far, 0, 0});
        onScreenPass.Raise({halves_[1], halves_[0], blur.get()});
    }
    return halves_[0];
}

void PictureBlur::Draw(const Shared<RenderTarget>& source, const Shared<RenderTarget>& target) const {
    static const Shared<Material> copy = ShaderNamed("Copy");
    onScreenPass.Raise({Shrink(source), target, copy.get()});
}

void PictureRadialBlur::Draw(const Shared<RenderTarget>& source, const Shared<RenderTarget>& target) const {
    static const Shared<Material> blur = ShaderNamed("RadialBlur");
    blur->Set("_Center", Vector4{center->x, center->y, 0, 0});
    blur->Set("_Strength", strength.Get());
    onScreenPass.Raise({source, target, blur.get()});
}

void PictureDepthOfField::Draw(const Shared<RenderTarget>& source, const Shared<RenderTarget>& target) const {
    static const Shared<Material> field = ShaderNamed("DepthOfField");
    const float distance =
        focalTarget ? Distance(focalTarget->Position(), GetObject().Position()) : focalDistance.Get();
    field->Set("_BlurredTex", Shared<Texture>(GetObject().Require<PictureBlur>().Shrink(source)));
    field->Set("_FocalDistance", distance);
    field->Set("_FocalSize", focalSize.Get());
    field->Set("_Strength", strength.Get());
    onScreenPass.Raise({source, target, field.get()});
}
