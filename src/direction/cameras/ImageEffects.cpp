/*
 * Turns a picture into full-screen passes, each raised through onScreenPass with its source,
 * target, material and pass number. Bloom shrinks and blurs the picture down a chain of ever
 * smaller targets and mixes these back in two rounds, the second of which reads what the first has
 * changed. Its material and targets are made when needed and dropped on hiding. Vignetting needs
 * one pass, with the material of its type.
 */
#include "ImageEffects.h"

#include <algorithm>

#include "engine/ComponentType.h"

COMPONENT(ImageEffects::Bloom);
COMPONENT(ImageEffects::Vignetting);

namespace ImageEffects {

namespace {

// The passes of the shader.
constexpr int kFirstGlow = 0, kGlow = 1, kShrink = 2, kBlurAcross = 3, kBlurDown = 4;

}  // namespace

bool Bloom::CheckResources() {
    if (!material_ && !BloomShader->empty()) {
        material_ = Shared<Material>::Make();
        material_->shader = BloomShader;
    }
    return material_ != nullptr;
}

void Bloom::OnHidden() {
    material_ = nullptr;
    std::fill(std::begin(targets_), std::end(targets_), nullptr);
}

// They stay until the size of the picture changes.
void Bloom::CreateRenderTarget(const RenderTarget& source) {
    // The half-size target speaks for the whole chain, since all of them are made together from
    // one source size.
    if (targets_[kHalf] && targets_[kHalf]->Width() == source.Width() / 2 &&
        targets_[kHalf]->Height() == source.Height() / 2)
        return;
    int part = 1;
    for (auto& target : targets_) {
        // Doubled before use, so that kHalf gets 2 and kThirtySecond 32: a source of 1920 x 1080
        // gives 960 x 540 down to 60 x 33.
        part *= 2;
        target = Shared<RenderTarget>::Make(std::max(1, source.Width() / part), std::max(1, source.Height() / part));
        target->name = "Bloom:RT_div" + std::string(part < 10 ? "0" : "") + std::to_string(part);
    }
}

void Bloom::Draw(const Shared<RenderTarget>& source, const Shared<RenderTarget>& target, int pass) const {
    onScreenPass.Raise({source, target, material_.get(), pass});
}

void Bloom::Shrink(Size from, Size to) const {
    const auto& target = targets_[to];
    Draw(targets_[from], target, kShrink);
    // A pass shouldn't read the target it writes, so the blur goes across into this one and comes
    // back down into targets_[to].
    const auto between = Shared<RenderTarget>::Make(target->Width(), target->Height());
    Draw(target, between, kBlurAcross);
    Draw(between, target, kBlurDown);
}

bool Bloom::OnRenderImageImpl(const Shared<RenderTarget>& source, RestoreCameraRT& camera) {
    if (!CheckResources())
        return false;
    CreateRenderTarget(*source);
    const auto setParameter = [this](Vector4 value) { material_->Set("_Parameter", value); };

    // A first, small glow becomes part of the picture itself.
    setParameter({0, 0, threshold, intensity});
    Draw(source, targets_[kHalf], kShrink);
    setParameter({blurSize * 0.5f, 0, 0, 1});
    Shrink(kHalf, kQuarter);
    Shrink(kQuarter, kEighth);
    material_->Set("_Small_4", Shared<Texture>(targets_[kQuarter]));
    material_->Set("_Small_8", Shared<Texture>(targets_[kEighth]));
    Draw(nullptr, source, kFirstGlow);

    // A second, wide one lies over it.
    setParameter({0, 0, 1, 1});
    // The half-size target is filled again because the source now contains the first glow.
    Draw(source, targets_[kHalf], kShrink);
    setParameter({1.5f, 0, 0, 1});
    // Each size reads the one before it in the enum, so the order of both matters.
    for (const Size size : {kQuarter, kEighth, kSixteenth, kThirtySecond})
        Shrink(static_cast<Size>(size - 1), size);
    camera.RestoreRT();
    material_->Set("_Small_16", Shared<Texture>(targets_[kSixteenth]));
    material_->Set("_Small_32", Shared<Texture>(targets_[kThirtySecond]));
    Draw(source, nullptr, kGlow);
    return true;
}

void Vignetting::OnRenderImageImpl(const Shared<RenderTarget>& source, const Shared<RenderTarget>& destination) const {
    // The list must hold its materials in the order Add, Sub, Mul; at() throws if it is too short.
    const auto& material = m_VignetteMaterial->at(static_cast<std::size_t>(m_VignetteType.Get()));
    material->Set("_BaseTex", Shared<Texture>(source));
    material->Set("_MaskTex", m_VignetteTexture);
    material->Set("_Strength", m_Strength.Get());
    onScreenPass.Raise({source, destination, material.get(), 0});
}

}  // namespace ImageEffects
