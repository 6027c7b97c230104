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

    void Set(std::string_view name, Value value);
    template <class T>
    const T* Find(std::string_view name) const {  // null when it was never set, or as something else
        const auto found = values_.find(name);
        return found == values_.end() ? nullptr : std::get_if<T>(&found->second);
    }
    template <class T>
    T Get(std::string_view name) const {  // an empty value then
        const T* value = Find<T>(name);
        return value ? *value : T();
    }
    bool Has(std::string_view name) const { return values_.contains(name); }
    // As shaders take them, whatever they were set as.
    Vector4 Vector(std::string_view name, Vector4 usual = {}) const;
    float Number(std::string_view name, float usual = 0) const;
    const std::map<std::string, Value, std::less<>>& All() const { return values_; }

    void SetKeyword(const std::string& keyword, bool on) {
        on ? (void)keywords_.insert(keyword) : (void)keywords_.erase(keyword);
    }
    bool HasKeyword(std::string_view keyword) const { return keywords_.contains(keyword); }

private:
    std::map<std::string, Value, std::less<>> values_;
    std::set<std::string, std::less<>> keywords_;
};

// How a surface looks. A word in the name of its shader tells the kind:
//   "Transparent", "Fade"          lets through what is behind it, by the alpha of "_Color"
//   "Effect", "Sprites", "Marks"   the same in its plain colours, without light or fog and from both sides
//   "Water", "Ocean", "River"      has waves, which "_uv_scroll" moves; coloured by "_Color"
//   "Mirror"                       shows "_ReflectionTex" where it covers the screen, coloured by "_Color"
//   "Sky"                          lies behind everything: "_base_color" above, "_ambient_color" is added to it
//   "Plant"                        sways with "_PlantWaveOffset", the more the higher above its object
//   "InHouse"                      is lit by "_NorwendLightColor" and "_NorwendAmbientColor"
// Values of any surface:
//   "_MainTex"                     where the mesh has places in a picture; with an offset and a tiling
//   "_Color", "_Modulate", "_HairColor0"   are multiplied into it, "_HairColor1" into what lies in shadow
//   "_Additional", "_Add"          are added, "_BloomColor" shines; with "_MaskTexOffset" only in threads, which grow
//                                  upwards as y falls from 0 to -1 and drift by z and w
//   "_RimLight"                    lies on its edges (alpha: how narrow), "_EdgeColor" around it (alpha: how much)
//   "_SheenColor"                  as "_RimLight", for the material's own look
//   "_SpecularShinness"            how it glints, as long as the player wants that
//   "_Gray", "_Negative"           0 to 1; "_GrayColor" tints what is gray
//   "_Opacity"                     lets through what is behind it
//   "_FogInfluence"                how much of the fog it takes
//   "_CharaLight", "_CharaAmbient" its own light in place of the world's, "_ForceLightIntensity" strengthens it
//   "_PointLight1_XYZ_R", "_PointLight1_RGB" and so on to 3    lamps of its own
// Read from the globals of RenderSettings: "_LightPower" (of the sun), "_AmbientIntensity", "_EmissiveColor" and
// "_BloomPower" (of what shines by itself), "_CutsceneFakePointLightPosition" and "_CutsceneFakePointLightColor",
// "_EdgeNear" and "_EdgeFar" of outlines, "_FakeSpecularDirection_River", "_hatch_parameter_bg" and "_chara".
//
// Those of a renderer's own bear the name of the shared one with " (Instance)".
class Material : public Asset, public ShaderValues {
public:
    std::string shader;
    int renderQueue = 2000;
    std::map<std::string, Vector2> textureOffsets, textureScales;  // by the name of the texture's value

    // One value a line: "shader NAME", "queue 3000", "_Color #FF8800", "_Gray 0.5", "_MainTex PATH.png". Throws
    // std::runtime_error when a line is something else.
    static Shared<Material> FromText(std::string_view text);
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
    enum class FogMode { Linear = 1, Exponential, ExponentialSquared };
    bool fog = false;
    FogMode fogMode = FogMode::Linear;
    Color fogColor, ambientLight;
    float fogStart = 0, fogEnd = 300, fogDensity = 0.01f, ambientIntensity = 1;
    // The ambient light from the side and from below; from above comes `ambientLight`, which else does for all.
    enum class AmbientMode { Skybox, Trilight, Flat, Custom } ambientMode = AmbientMode::Flat;
    Color ambientEquator, ambientGround;
    Shared<Material> sky;  // without one, the sky follows light and fog
};
RenderSettings& GetRenderSettings();

// One pass of a material over a whole picture, drawn at once. Without a source it adds to the target; without a target
// it goes to what the camera draws on that is being drawn. PictureEffects.h has the shaders.
struct ScreenPass {
    Shared<RenderTarget> source, target;
    const Material* material;
    int pass = 0;
    Rect part{0, 0, 1, 1};  // of the target that it covers, from the bottom left
};
inline Event<const ScreenPass&> onScreenPass;  // raise it to draw one; WorldPainter hears it where there is a screen

// Shows something of the world.
class Renderer : public Component {
public:
    Setting<std::vector<Shared<Material>>> sharedMaterials{"sharedMaterials"};
    Setting<bool> castsShadows{"castsShadows", true}, receivesShadows{"receivesShadows", true};

    // Copies that only this renderer has, made at the first call.
    std::vector<Shared<Material>>& Materials();
    Shared<Material> GetMaterial() { return Materials().empty() ? nullptr : Materials()[0]; }
    // Of a part of the mesh, whoever it belongs to; the last one serves all further parts. Null without any.
    const Material* ShownMaterial(std::size_t part = 0) const;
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

// What fire, effects and lines are made of: a spot in the air.
struct Spark {
    enum Shape { Dot, Circle, Arc, Bar };
    Vector3 place;
    float size = 1;  // half of its width
    Color color;     // alpha 0: light that hides nothing
    Shape shape = Dot;
    Vector3 across{}, up{};  // where its sides lie, in parts of its size; none: it faces the eye
};

// Sparks, flames and smoke as a formula of time: nothing has to be kept between two frames.
class SparkRenderer : public Renderer {
public:
    Setting<int> count{"count", 40};
    Setting<float> life{"life", 1}, size{"size", 0.1f}, spread{"spread", 0.2f};
    Setting<float> growth{"growth", 0.5f};  // how large it is in the end, as a part of its first size
    Setting<Vector3> velocity{"velocity", {0, 1, 0}};
    Setting<Color> color{"color"}, endColor{"endColor", {0, 0, 0, 0}};

    Spark At(int number, float time) const;
};

// A line through the world that always shows its broad side. Its colours and widths go from one end to the other.
class LineRenderer : public Renderer {
public:
    std::vector<Vector3> positions;
    Setting<float> startWidth{"startWidth", 1}, endWidth{"endWidth", 1};
    Setting<Color> startColor{"startColor"}, endColor{"endColor"};
};

class Light : public Component {
public:
    static const std::vector<Light*>& AllShown();  // of all scenes
    Setting<Color> color{"color"};
    Setting<float> intensity{"intensity", 1};
    Setting<float> range{"range", 10};  // 0: the sun's, which shines everywhere along its object's forward axis

private:
    void OnShown() override;
    void OnHidden() override;
};
