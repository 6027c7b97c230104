#pragma once
#include "engine/Rendering.h"

// The waves of the sea: each frame its normals are drawn out of the heights of three layers, which move apart.
class OceanController : public Component {
public:
    Setting<std::string> HeightHeightTexture{"HeightHeightTexture"};  // its path
    Setting<Shared<Material>> NormalMakeMaterial{"NormalMakeMaterial"};
    BoundList<MeshRenderer> TargetMeshes{"TargetMeshes", 0};
    Setting<float> NormalMapScale{"NormalMapScale", 1}, HeightR{"HeightR", 8};
    Setting<float> SamplingOffset{"SamplingOffset", 1};  // pixels of the heights
    Setting<Vector2> SpeedR{"SpeedR", {0.04f, 0.06f}}, SpeedG{"SpeedG", {-0.015f, 0.01f}};
    Setting<Vector2> SpeedB{"SpeedB", {0.01f, -0.015f}};  // a second
    Shared<RenderTarget> NormalTexture;

private:
    void OnFirstFrame() override;
    void OnFrame() override;
    Shared<Texture> heights_;
    Vector2 scrolls_[3] = {{0.1f, 0.02f}, {0.1f, 0.02f}, {0.1f, 0.02f}};
};
