#pragma once
#include <map>
#include <set>
#include <variant>

#include "Component.h"
#include "Event.h"
#include "Mesh.h"
#include "Texture.h"

// What the game asks of a graphics card. It is kept as it was asked: WorldPainter draws of it what it knows, and
// nothing in the game depends on a pixel.

// A picture that a camera draws into. It lies on the graphics card alone.
class RenderTarget : public Texture {
public:
    RenderTarget(int width, int height) : Texture(width, height, {}) {}
};

// Values that a shader reads, by name.
class ShaderValues {
public:
    using Value = std::variant<int, float, Color, Vector4, Shared<Texture>>;

    void Set(const std::string& name, Value value) { values_[name] = std::move(value); }
    template <class T>
    const T* Find(const std::string& name) const {  // null when it was never set, or as something else
        const auto found = values_.find(name);
        return found == values_.end() ? nullptr : std::get_if<T>(&found->second);
    }
    template <class T>
    T Get(const std::string& name) const {  // an empty value then
        const T* value = Find<T>(name);
        return value ? *value : T();
    }
    bool Has(const std::string& name) const { return values_.contains(name); }
    void SetKeyword(const std::string& keyword, bool on) {
        on ? (void)keywords_.insert(keyword) : (void)keywords_.erase(keyword);
    }
    bool HasKeyword(const std::string& keyword) const { return keywords_.contains(keyword); }

private:
    std::map<std::string, Value> values_;
    std::set<std::string> keywords_;
};

// How a surface looks: "_Color", "_HairColor0" and "_Modulate" are multiplied into it, "_Additional" is added,
// "_RimLight" lies on its edges, "_Gray" takes its colours and "_Opacity" lets through what is behind. A character's
// light is "_CharaLight" and "_CharaAmbient", else that of the world. The shader "Water" makes waves. Those of a
// renderer's own bear the name of the shared one with " (Instance)".
class Material : public Asset, public ShaderValues {
public:
    std::string shader;
    int renderQueue = 2000;
    std::map<std::string, Vector2> textureOffsets;  // by the name of the texture's value
};

bool ParseSetting(Shared<Material>& value, std::string_view path);  // in a layout: the path of an asset

struct ShadowSettings {
    enum class Kind { None, Hard, HardAndSoft };
    enum class Resolution { Low, Medium, High, VeryHigh };
    Kind kind = Kind::HardAndSoft;
    Resolution resolution = Resolution::High;
    int cascades = 4;
    float distance = 150;
};

// What all shaders read, the light of the world, and how well all of it is drawn.
struct RenderSettings {
    ShaderValues globals;
    ShadowSettings shadows;
    Vector2 resolution;  // that the game is drawn in, whatever the size of its window; 0: that of the window
    int vSyncCount = 0;
    bool fog = false;
    Color fogColor, ambientLight;
    float fogStart = 0, fogEnd = 300, ambientIntensity = 1;
};
RenderSettings& GetRenderSettings();

// One pass of a material over a whole picture. Without a target it goes to that of the camera.
struct ScreenPass {
    Shared<RenderTarget> source, target;
    const Material* material;
    int pass;
};
inline Event<const ScreenPass&> onScreenPass;  // in the order of drawing, for whoever has a graphics card

// Shows something of the world.
class Renderer : public Component {
public:
    Setting<std::vector<Shared<Material>>> sharedMaterials{"sharedMaterials"};
    Setting<bool> castsShadows{"castsShadows", true};

    // Copies that only this renderer has, made at the first call.
    std::vector<Shared<Material>>& Materials();
    Shared<Material> GetMaterial() { return Materials().empty() ? nullptr : Materials()[0]; }
    const Material* ShownMaterial() const;  // the first one, whoever it belongs to; null without any
    virtual const Mesh* ShownMesh() const { return nullptr; }

    static const std::vector<Renderer*>& AllShown();  // of all scenes, in the order that they came

private:
    void OnShown() override;
    void OnHidden() override;
    std::vector<Shared<Material>> own_;
};

class MeshRenderer : public Renderer {
public:
    Setting<Shared<Mesh>> mesh{"mesh"};
    const Mesh* ShownMesh() const override { return mesh->get(); }
};

// A shape that bones move, with forms that it can be drawn towards.
class SkinnedRenderer : public Renderer {
public:
    Setting<Shared<Mesh>> mesh{"mesh"};
    Setting<std::vector<std::string>> blendShapes{"blendShapes"};  // their names
    Bound<SceneObject> rootBone{"rootBone", Absent};
    BoundList<SceneObject> bones{"bones", 0};

    void SetBones(SceneObject& root, const std::vector<SceneObject*>& all);
    void SetBlendShapeWeight(std::size_t index, float weight);  // 0 to 100
    float BlendShapeWeight(std::size_t index) const { return index < weights_.size() ? weights_[index] : 0; }
    const Mesh* ShownMesh() const override { return mesh->get(); }

private:
    std::vector<float> weights_;
};

// Sparks, flames and smoke as a formula of time: nothing has to be kept between two frames.
class SparkRenderer : public Renderer {
public:
    struct Spark {
        Vector3 place;
        float size;
        Color color;
    };
    Setting<int> count{"count", 40};
    Setting<float> life{"life", 1}, size{"size", 0.1f}, spread{"spread", 0.2f};
    Setting<float> growth{"growth", 0.5f};  // how large it is in the end, as a part of its first size
    Setting<Vector3> velocity{"velocity", {0, 1, 0}};
    Setting<Color> color{"color"}, endColor{"endColor", {0, 0, 0, 0}};  // alpha 0: light that hides nothing

    Spark At(int number, float time) const;
};

class LineRenderer : public Renderer {
public:
    std::vector<Vector3> positions;
    Setting<float> startWidth{"startWidth", 1}, endWidth{"endWidth", 1};
    Setting<Color> startColor{"startColor"}, endColor{"endColor"};
};

class Light : public Component {
public:
    Setting<Color> color{"color"};
    Setting<float> intensity{"intensity", 1};
    Setting<float> range{"range", 10};  // 0: the sun's, which shines everywhere along its object's forward axis
};
