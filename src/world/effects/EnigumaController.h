#pragma once
#include "engine/Rendering.h"

// The glow that runs over an enigma, and its two looks.
class EnigumaController : public Component {
public:
    Setting<Color> BloomColor{"BloomColor", {1, 0.6f, 0.3f, 1}};
    Setting<float> BloomPower{"BloomPower", 2}, FogInfluence{"FogInfluence", 0.3f};
    Setting<Vector2> MaskStart{"MaskStart", {0, 0.1f}}, MaskEnd{"MaskEnd", {0, -1}};
    Setting<Vector2> MaskSpeed{"MaskSpeed", {0, 0.01f}}, PatternSpeed{"PatternSpeed"};  // a second
    Setting<Shared<Material>> normalMaterial{"normalMaterial"}, transMaterial{"transMaterial"};
    BoundList<SkinnedRenderer> changeSkinMeshRenders{"changeSkinMeshRenders", 0};

    void ChangeTransparencyMaterial(bool isTransparency);  // the glow begins anew

private:
    void OnShown() override;
    void OnFrame() override;
    std::vector<Shared<Material>> materials_;
    Vector4 maskOffset_;  // of the mask, then of its pattern
};
