#pragma once
#include "Rendering.h"

// Effects on a whole picture, for the camera that has drawn it: source and target may be the same, and no target is
// what the camera draws on. They are passes of these shaders, whose values a material of its own may set as well:
//   "Copy"            "_MainTex" in place of a source; "_BaseColor" is multiplied into it, its alpha lets through
//   "SolidQuad"       "_BaseColor" alone
//   "Blur"            "_Parameter": how far, in pixels across and down
//   "RadialBlur"      "_Center" (0.5/0.5), "_Strength"
//   "DepthOfField"    "_FocalDistance" and "_FocalSize" in metres, "_Strength"
//   "Bloom"           passes 0 to 4, as ImageEffects::Bloom has them
//   "MaskAdd", "MaskSub", "MaskMul"    "_MaskTex" and "_Strength" on "_BaseTex"
//   "Vignette"        "_VignetteTex" and "_VignetteStrength", the tone curve ("_ShoulderStrength" to "_LinearWhite"),
//                     with the keyword "ENABLE_NOISE" "_GrainTex", "_ScratchTex" and "_NoiseIntensity", with
//                     "ENABLE_GRAYSCALE" "_GrayscaleColor" and "_GrayscaleColorBlendMode" (multiplied, as light,
//                     overlaid); "_PostEffectStrength" fades the last two
// The word may stand anywhere in the name of a shader. Pictures that nobody gives (grain, scratches, a mask) are plain
// ones of our own.

// As if seen without glasses.
class PictureBlur : public Component {
public:
    Setting<int> iterations{"iterations", 2};
    Setting<float> spread{"spread", 1};  // in pixels of the half picture that it works on
    void Draw(const Shared<RenderTarget>& source, const Shared<RenderTarget>& target) const;
    Shared<RenderTarget> Shrink(
        const Shared<RenderTarget>& source) const;  // blurred, half as large, until the next one

private:
    mutable Shared<RenderTarget> halves_[2];
};

// Blurred away from a point, as if one rushed towards it.
class PictureRadialBlur : public Component {
public:
    Setting<Vector2> center{"center", {0.5f, 0.5f}};  // from the bottom left
    Setting<float> strength{"strength", 0.1f};
    void Draw(const Shared<RenderTarget>& source, const Shared<RenderTarget>& target) const;
};

// Sharp at one distance only. It stands on the camera, and takes the distances that the last camera has drawn.
class PictureDepthOfField : public Component {
public:
    Ref<SceneObject> focalTarget;  // else `focalDistance`
    Setting<float> focalDistance{"focalDistance", 10}, focalSize{"focalSize", 0.1f}, strength{"strength", 1};
    void Draw(const Shared<RenderTarget>& source, const Shared<RenderTarget>& target) const;
};
