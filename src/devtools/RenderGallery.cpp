/*
 * Builds a show scene in which figures in different conditions, ground marks, a mirror, interface
 * pieces and looping effects stand side by side, to be looked at through one camera. OnWake builds
 * it all and sets up that camera before the exhibits, since one of them needs it. After that
 * OnFrame writes fog and ambient light from weather_, and three camera callbacks apply the effect
 * chosen by post_. Some effects need the scene drawn into picture_ first: the callback before
 * drawing redirects the camera there, the one after drawing undoes this and draws the result. The
 * film looks work on the finished picture instead, through film_.
 */
#include "RenderGallery.h"

#include <cmath>

#include "devtools/SceneViewCameraController.h"
#include "direction/cameras/ImageEffects.h"
#include "engine/Animation.h"
#include "engine/Camera.h"
#include "engine/ComponentType.h"
#include "engine/Effects.h"
#include "engine/Interface.h"
#include "engine/PictureEffects.h"
#include "engine/Random.h"
#include "engine/Scene.h"
#include "engine/ShapeBuilder.h"
#include "field/scenery/MirrorReflection.h"
#include "ui/features/equipment/EquipmentBoardDecorations.h"

COMPONENT(RenderGallery);

namespace {

class Restorer : public ImageEffects::RestoreCameraRT {
    void RestoreRT() override {}  // the camera has its own target again already
};

// A flat piece of a ring on the ground: of a whole one, or seen ahead.
Shared<Mesh> Sector(float degrees, float near, float far) {
    // Corners come in pairs, the near one at an even index and the far one after it. The angle is
    // centred on the z axis, so 70 degrees run from -35 to 35. With 360 the first and the last
    // pair meet behind, which closes the ring.
    std::vector<Vector3> corners;
    std::vector<int> triangles;
    constexpr int kPieces = 36;
    for (int i = 0; i <= kPieces; ++i) {
        const float angle = (static_cast<float>(i) / kPieces - 0.5f) * degrees * Maths::kDegreesToRadians;
        const Vector3 way{std::sin(angle), 0, std::cos(angle)};
        corners.push_back(way * near);
        corners.push_back(way * far);
        // 36 pieces need 37 pairs, so the last pair starts no piece: its k is 72, and k + 3 would
        // point past the 74 corners.
        if (const int k = i * 2; i < kPieces)
            triangles.insert(triangles.end(), {k, k + 1, k + 3, k, k + 3, k + 2});
    }
    return Shared<Mesh>::Make(corners, triangles);
}

Shared<Material> Marks(const Color& color) {
    // Each call makes a new material, so a texture or scale set on one mark doesn't show on
    // another.
    const auto material = Shared<Material>::Make();
    material->shader = "Sprites/Default";
    material->Set("_Color", color);
    return material;
}

// Sixteen numbered tiles would need a font: these have colours.
Shared<Texture> Tiles() {
    constexpr int kSize = 64;
    std::vector<std::uint32_t> pixels;
    for (int y = 0; y < kSize; ++y)
        for (int x = 0; x < kSize; ++x) {
            // The first two pixels of every 16 are dark, which draws lines between four by four
            // tiles.
            const bool isEdge = x % 16 < 2 || y % 16 < 2;
            // The integer division comes first, so the value is the same all over a tile: 40 / 16
            // is 2, which gives 180. The largest is 240 and still fits into its byte.
            const auto part = [](int i) { return static_cast<std::uint32_t>(60 + i / 16 * 60); };
            pixels.push_back(isEdge ? 0xFF202020 : 0xFF000000 | part(x) << 16 | part(y) << 8 | 0x60);
        }
    return Shared<Texture>::Make(kSize, kSize, pixels);
}

}  // namespace

SceneObject& RenderGallery::Add(const char* name, Vector3 place, const Shared<Mesh>& mesh,
                                const Shared<Material>& material) {
    auto& object = GetScene().Root().AddChild(name);
    object.SetLocalPosition(place);
    auto& renderer = object.Add<MeshRenderer>();
    renderer.mesh = mesh;
    // Without a material the renderer keeps what it started with.
    if (material)
        renderer.sharedMaterials = {material};
    return object;
}

void RenderGallery::AddStates() {
    const auto person = std::dynamic_pointer_cast<Prefab>(Assets::Load("Chara/400/0003/prefab/CP_401_0003_01.prefab"));
    const auto idle = std::dynamic_pointer_cast<AnimationClip>(Assets::Load("Chara/400/0003/anim/CA_000.anim"));
    const char* kStates[] = {"",     "Frozen", "Stone",    "Stealth", "Crystal", "Barrier",
                             "Edge", "Rim",    "Negative", "Faded",   "Web"};
    for (int i = 0; i < 11; ++i) {
        auto& object = person->Make(GetScene().Root());
        // Centres the row: the first of the eleven stands at -5.75, the last at 5.75.
        object.SetLocalPosition({static_cast<float>(i) * 1.15f - 5.75f, 0, 1});
        object.SetLocalAngles({0, 180, 0});
        object.Get<Animation>().AddClip(idle, "idle");
        object.Get<Animation>().Play("idle");
        const std::string state = kStates[i];
        // Where this comes out null, the figure keeps its own materials, and its state can only
        // show through the values set below.
        const auto material = std::dynamic_pointer_cast<Material>(
            Assets::Load("Condition/" + state + "/CH_Condition_" + state + "01.mat"));
        for (auto* renderer : object.FindAllBelow<Renderer>()) {
            if (material)
                renderer->sharedMaterials = {material};
            // Asked for after the replacement above, not before it, because the values below go to
            // whatever comes back here.
            const auto own = renderer->GetMaterial();
            if (!own)
                continue;
            if (state == "Edge")
                own->Set("_EdgeColor", Color{1, 0.3f, 0.1f, 1});
            else if (state == "Rim")
                own->Set("_RimLight", Color{1.5f, 1.2f, 0.3f, 0.6f});
            else if (state == "Negative")
                own->Set("_Negative", 1.0f);
            else if (state == "Faded")
                own->Set("_Opacity", 0.45f);
            else if (state == "Web") {
                own->Set("_BloomColor", Color{0.7f, 0.3f, 1, 1});
                own->Set("_MaskTexOffset", Vector4{0, -0.4f, 0, 0});
            }
        }
    }
}

void RenderGallery::AddMarks() {
    // The marks lie a little above the ground, and the pond between the two at 0.02, so that
    // surfaces at the same height don't flicker through each other.
    Add("Sector", {-4.5f, 0.05f, -2.6f}, Sector(70, 0.5f, 2.4f), Marks({1, 0.2f, 0.1f, 0.35f}));
    Add("Ring", {-2, 0.05f, -1.6f}, Sector(360, 0.8f, 1), Marks({0.2f, 0.6f, 1, 0.7f}));
    ShapeBuilder box;
    box.unevenness = 0;
    box.Box({0, 0.6f, 0}, {1, 1.2f, 1}, 0xFFFFFFFF);
    Add("Box", {0.2f, 0, -1.6f}, box.Make(), Marks({0.1f, 0.9f, 0.5f, 0.3f}));
    Mesh::Look look;
    // In the same order as the four corners below: bottom left, top left, top right, bottom right.
    look.texturePlaces = {{0, 0}, {0, 1}, {1, 1}, {1, 0}};
    const auto quad =
        Shared<Mesh>::Make(std::vector<Vector3>{{-0.6f, 0, 0}, {-0.6f, 1.2f, 0}, {0.6f, 1.2f, 0}, {0.6f, 0, 0}},
                           std::vector{0, 1, 2, 0, 2, 3}, look);
    const auto whole = Marks(Color::White()), tile = Marks(Color::White());
    whole->Set("_MainTex", Tiles());
    tile->Set("_MainTex", Tiles());
    // A quarter of the texture each way, starting at 0.5 and 0.75: the quad shows only the third
    // column and the fourth row of the tiles, while the one beside it shows all sixteen.
    tile->textureScales["_MainTex"] = {0.25f, 0.25f};
    tile->textureOffsets["_MainTex"] = {0.5f, 0.75f};
    ShapeBuilder pond;
    pond.unevenness = 0;
    pond.Triangle({-6.4f, 0, -1}, {-6.4f, 0, 1}, {6.4f, 0, 1}, 0xFFFFFFFF);
    pond.Triangle({-6.4f, 0, -1}, {6.4f, 0, 1}, {6.4f, 0, -1}, 0xFFFFFFFF);
    auto& mirror = Add("Pond", {0, 0.02f, -0.2f}, pond.Make(), Material::FromText("shader Mirror\n_Color #BFD8E8"))
                       .Add<MirrorReflection>();
    mirror.Call_StartRef = true;
    mirror.renderTextureSize = 512;
    Add("Tiles", {1.9f, 0.1f, -1.6f}, quad, whole);
    Add("Tile", {3.3f, 0.1f, -1.6f}, quad, tile);
    const auto add = [](const char* look, SceneObject& parent) -> SceneObject& {
        return std::dynamic_pointer_cast<Prefab>(Assets::Load("UI/Parts_EquipmentBoard/Prefab/" + std::string(look)))
            ->Make(parent);
    };
    auto& spline = add("Spline.prefab", GetScene().Root());
    spline.SetLocalPosition({4.2f, 0.3f, -1.6f});
    spline.Get<EquipmentBoardSpline>().LineAnimation();
    auto& label = add("EffectLabel.prefab", GetObject()).Get<UIEffectLabel>();
    label.SetLabelText("Curve");
    label.Object3D = spline;
    // This is why OnWake gives eye_ its Camera before it calls AddMarks.
    label.ViewCamera = eye_->Get<Camera>();
}

void RenderGallery::AddEffects() {
    ShapeBuilder stone;
    stone.Tube({0, -0.1f, 0}, {0, 0.08f, 0}, 0.6f, 0.55f, 12, 0xFF8A8478);
    const auto mesh = stone.Make();
    for (int i = 0; i < 10; ++i) {
        auto& object = Add("Effect", {static_cast<float>(i) * 2.1f - 9.4f, 0, 5}, mesh);
        auto& effect = object.AddChild("Look").Add<EffectInstance>();
        // The looks are taken by number, so this counts on EffectLook having values 0 to 9;
        // another order there moves them along the row.
        effect.look = static_cast<EffectLook>(i);
        effect.loop = true;
        effect.Play();
    }
}

void RenderGallery::OnWake() {
    auto& root = GetScene().Root();
    auto& sun = root.AddChild("Sun");
    sun.SetLocalAngles({42, 30, 0});
    sun.Add<Light>().range = 0;
    sun.Get<Light>().color = {1, 0.95f, 0.85f, 1};
    ShapeBuilder ground;
    for (int x = -10; x < 10; ++x)
        for (int z = -6; z < 14; ++z) {
            const auto at = [](int px, int pz) {
                return Vector3{static_cast<float>(px) * 2, 0, static_cast<float>(pz) * 2};
            };
            ground.Triangle(at(x, z), at(x, z + 1), at(x + 1, z + 1), 0xFF7E9A5A);
            ground.Triangle(at(x, z), at(x + 1, z + 1), at(x + 1, z), 0xFF7E9A5A);
        }
    Add("Ground", {}, ground.Make());
    eye_ = root.AddChild("Eye");
    eye_->SetLocalPosition({0, 4.2f, -9.5f});
    eye_->LookAt({0, 0.9f, 1});
    eye_->Add<SceneViewCameraController>();
    auto& camera = eye_->Add<Camera>();
    camera.fieldOfView = 45;
    // The three callbacks share post_ and picture_, and the second relies on what the first did to
    // the camera's target.
    camera.onBeforeDrawing.Add(this, &RenderGallery::OnBeforeDrawing);
    camera.onAfterDrawing.Add(this, &RenderGallery::OnAfterDrawing);
    camera.onFinishing.Add(this, &RenderGallery::OnFinishing);
    eye_->Add<ImageEffects::Bloom>().BloomShader = "Bloom";
    AddStates();
    AddMarks();
    AddEffects();
    film_ = Shared<Material>::Make();
    film_->shader = "Vignette";
    // These values stay the same for each look, so they are set once; OnFinishing changes only the
    // rest.
    const std::pair<const char*, float> curve[] = {
        {"_ShoulderStrength", 6.2f}, {"_LinearStrength", 1.7f}, {"_LinearAngle", 0.3f},  {"_ToeStrength", 5},
        {"_ToeNumerator", 0.02f},    {"_ToeDenominator", 0.3f}, {"_LinearWhite", 11.2f}, {"_VignetteStrength", 0.5f}};
    for (const auto& [name, value] : curve)
        film_->Set(name, value);
}

void RenderGallery::OnFrame() {
    using FogMode = RenderSettings::FogMode;
    auto& settings = GetRenderSettings();
    // The remainder picks the weather: 0 is clear, 1 fog that grows evenly from 8 to 40, 2 fog by
    // density. So 4 is the even one again. Start and end matter only to the first kind, the
    // density only to the second.
    settings.fog = weather_ % 3 > 0;
    settings.fogMode = weather_ % 3 == 1 ? FogMode::Linear : FogMode::ExponentialSquared;
    settings.fogStart = 8;
    settings.fogEnd = 40;
    settings.fogDensity = 0.06f;
    settings.fogColor = {0.76f, 0.85f, 0.92f, 1};
    settings.ambientLight = {0.74f, 0.85f, 1, 1};
    settings.ambientIntensity = 0.55f;
}

// ---- Effects on the whole picture

void RenderGallery::OnBeforeDrawing(Camera& camera) {
    const Vector2 size = Display::Size();
    // Made anew only when the display's size changes. Both sides are compared as whole numbers, so
    // a fractional size doesn't cause a new target for each picture.
    if (!picture_ || picture_->Width() != static_cast<int>(size.x) || picture_->Height() != static_cast<int>(size.y))
        picture_ = Shared<RenderTarget>::Make(static_cast<int>(size.x), static_cast<int>(size.y));
    // Relies on the order of the values: whatever comes from Blur on is drawn into picture_, and
    // OnAfterDrawing treats those that are neither Blur nor Rush as depth of field.
    if (post_ == Bloom || post_ >= Blur)
        camera.target = picture_;
}

void RenderGallery::OnAfterDrawing(Camera& camera) {
    // Empties the target and tells in one step whether there was one. It has to be empty before
    // the effects draw, or they would write into the picture they read from. Null means that the
    // scene wasn't redirected and nothing is left to do.
    if (!std::exchange(camera.target, nullptr))
        return;
    Restorer restorer;
    if (post_ == Bloom)
        eye_->Get<ImageEffects::Bloom>().OnRenderImageImpl(picture_, restorer);
    else if (post_ == Blur)
        eye_->Require<PictureBlur>().Draw(picture_, nullptr);
    else if (post_ == Rush)
        eye_->Require<PictureRadialBlur>().Draw(picture_, nullptr);
    else
        eye_->Require<PictureDepthOfField>().Draw(picture_, nullptr);
}

void RenderGallery::OnFinishing(Camera& /*camera*/, const Shared<RenderTarget>& picture) {
    if (post_ != Film && post_ != Tint)
        return;
    // Both looks share one material, so every value in which they differ is set for either, or the
    // earlier look would linger after a switch.
    film_->SetKeyword("ENABLE_NOISE", post_ == Film);
    film_->SetKeyword("ENABLE_GRAYSCALE", true);
    film_->Set("_GrayscaleColor", post_ == Film ? Color{1, 0.88f, 0.7f, 1} : Color{0.25f, 0.45f, 0.9f, 1});
    film_->Set("_GrayscaleColorBlendMode", post_ == Film ? 0.0f : 2.0f);
    film_->Set("_PostEffectStrength", post_ == Film ? 1.0f : 0.7f);
    film_->Set("_NoiseIntensity", Vector4{0.25f, 0.8f, 0, 0});
    constexpr auto chance = &Random::Value;
    // New random values for each picture make the grain jump instead of sticking to the screen.
    // The scratches below keep their scale and only change place.
    film_->textureScales["_GrainTex"] = {12 + chance() * 4, 12 + chance() * 4};
    film_->textureOffsets["_GrainTex"] = {chance(), chance()};
    film_->textureScales["_ScratchTex"] = {2, 0.1f};
    film_->textureOffsets["_ScratchTex"] = {chance(), chance()};
    // The pass gets a bare pointer, and film_ remains the owner, so the material must live until
    // the pass is done.
    onScreenPass.Raise({picture, nullptr, film_.get()});
}
