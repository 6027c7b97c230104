#pragma once
#include <array>
#include <bitset>

#include "core/NorwendBehaviour.h"
#include "engine/Rendering.h"
#include "masterdata/Forward.h"

namespace NorwendData {
struct CharacterMaterialColorData;
}

enum class CharaMaterialControlType { Field, UI_NorwendFacility, UI };  // whose light falls on it

// What colours a character's surface beside its own.
struct CharaColors {
    Color RimLight{0, 0, 0, 1}, Modulate, Additional{0, 0, 0, 1}, Edge{0, 0, 0, 1};
    float RimLightIntensity = 1, ModulateIntensity = 1, AdditionalIntensity = 1, EdgeIntensity = 1;
    float EdgeRate = 0;

    static CharaColors Of(const NorwendData::CharacterMaterialColorData& row);
    friend CharaColors Lerp(const CharaColors& a, const CharaColors& b, float t);
};

// The colours of one model. They reach its materials with the next frame, or at once when somebody asks for it; only
// what has changed is written, so that a surface keeps its own values until then.
class CharaMaterialControl : public Component {
public:
    enum class RendererTargetType { All, SkinnedMesh, Mesh };
    Setting<CharaMaterialControlType> charaMaterialControlType{"charaMaterialControlType"};
    Setting<RendererTargetType> rendererTargetType{"rendererTargetType"};

    CharaColors colors;
    float rimLightCurve = 1, opacity = 1;
    bool isGray = false;

    void SetupRenderers();  // after its materials have changed
    bool IsRenderersValid() const { return !renderers_.empty(); }
    const std::vector<Shared<Material>>& materials() const { return materials_; }  // of all its renderers
    void UpdateParameter();
    void OnUpdateParameter(CharaMaterialControl& other);  // looks like that one from now on
    void SetVisible(bool visible);

    static const std::vector<Ref<CharaMaterialControl>>& CharaMaterialControlList();  // all that there are
    static Ref<CharaMaterialControl> Find(const SceneObject& object);

private:
    using Values = std::array<ShaderValues::Value, 6>;
    Values GetValues() const;
    void OnWake() override;
    void OnRemoved() override;
    void OnFrame() override;

    std::vector<Ref<Renderer>> renderers_;
    std::vector<Shared<Material>> materials_;
    Values written_ = GetValues();
    std::bitset<std::tuple_size_v<Values>> isWritten_;  // those that have ever changed
};
