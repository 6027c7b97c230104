#pragma once
#include "engine/Rendering.h"

// Effects on the whole picture that a camera has drawn. They say what has to be drawn, pass by pass; the shaders come
// with the content, and without them the picture stays as it is.

namespace ImageEffects {

// A camera that draws through such an effect.
class RestoreCameraRT {
public:
    virtual void RestoreRT() = 0;  // draws to its own target again

protected:
    ~RestoreCameraRT() = default;
};

// Bright parts glow.
class Bloom : public Component {
public:
    Setting<float> threshold{"threshold", 0.1f}, intensity{"intensity", 2}, blurSize{"blurSize", 2};
    Setting<std::string> BloomShader{"BloomShader"};

    bool OnRenderImageImpl(const Shared<RenderTarget>& source, RestoreCameraRT& camera);  // false: not supported
    bool CheckResources();

private:
    enum Size { kHalf, kQuarter, kEighth, kSixteenth, kThirtySecond, kSizes };

    void OnHidden() override;
    void CreateRenderTarget(const RenderTarget& source);
    void Draw(const Shared<RenderTarget>& source, const Shared<RenderTarget>& target, int pass) const;
    void Shrink(Size from, Size to) const;  // and blur

    Shared<Material> material_;
    Shared<RenderTarget> targets_[kSizes];
};

// Darkens, lightens or tints the picture through a mask.
class Vignetting : public Component {
public:
    enum class eType { Add, Sub, Mul };
    Setting<eType> m_VignetteType{"m_VignetteType"};
    Setting<std::vector<Shared<Material>>> m_VignetteMaterial{"m_VignetteMaterial"};  // by type
    Setting<float> m_Strength{"m_Strength", 0.5f};
    Shared<Texture> m_VignetteTexture;

    void OnRenderImageImpl(const Shared<RenderTarget>& source, const Shared<RenderTarget>& destination) const;
};

}  // namespace ImageEffects
