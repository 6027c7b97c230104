#include "FieldGallery.h"

#include <algorithm>
#include <cmath>

#include "engine/Animation.h"
#include "engine/Camera.h"
#include "engine/Collider.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Label.h"
#include "engine/Panel.h"
#include "engine/Rendering.h"
#include "engine/Scene.h"
#include "engine/ShapeBuilder.h"
#include "engine/Sprite.h"
#include "engine/Viewport.h"

COMPONENT(FieldGallery);

namespace {

constexpr float kWater = -0.7f;
constexpr Vector3 kPond{-13, 0, 9};
constexpr int kPortraitLayer = 20;

// ---- Chance that is the same each time

float Chance(int x, int z) {
    std::uint32_t h = static_cast<std::uint32_t>(x) * 374761393u + static_cast<std::uint32_t>(z) * 668265263u;
    h = (h ^ h >> 13) * 1274126177u;
    return static_cast<float>((h ^ h >> 16) & 0xFFFF) / 65535;
}
float Smooth(float from, float to, float x) {
    const float t = Maths::Clamp01((x - from) / (to - from));
    return t * t * (3 - 2 * t);
}
float Noise(float x, float z) {
    const float fx = std::floor(x), fz = std::floor(z), u = Smooth(0, 1, x - fx), v = Smooth(0, 1, z - fz);
    const int ix = static_cast<int>(fx), iz = static_cast<int>(fz);
    return Maths::Lerp(Maths::Lerp(Chance(ix, iz), Chance(ix + 1, iz), u),
                       Maths::Lerp(Chance(ix, iz + 1), Chance(ix + 1, iz + 1), u), v);
}
float PathAt(float x) {
    return std::sin(x / 8) * 3 - 1;
}

// ---- Shapes

constexpr std::uint32_t Glowing(std::uint32_t color) {
    return (color & 0xFFFFFF) | 0x60000000;
}

Shared<Mesh> Tree(bool isPine, int seed) {
    ShapeBuilder b;
    b.unevenness = 0.1f;
    b.turn = static_cast<float>(seed * 47);
    b.Tube({0, -0.3f, 0}, {0, 1.4f, 0}, 0.2f, 0.13f, 6, 0xFF6B4A32);
    if (isPine) {
        for (int i = 0; i < 4; ++i) {
            const auto step = static_cast<float>(i);
            b.Tube({0, 0.8f + step * 0.85f, 0}, {0, 2.3f + step * 0.85f, 0}, 1.35f - step * 0.3f, 0.02f, 8,
                   ShapeBuilder::Mix(0xFF2E5B3A, 0xFF4C8750, step / 3));
        }
    } else {
        b.Ball({0, 2.3f, 0}, {1.25f, 1.1f, 1.25f}, 0xFF6E9E3E, 1, 0.25f);
        b.Ball({0.6f, 3.0f, 0.2f}, {0.85f, 0.8f, 0.85f}, 0xFF83B04A, 1, 0.25f);
        b.Ball({-0.5f, 2.8f, -0.4f}, {0.8f, 0.75f, 0.8f}, 0xFF5F8E3A, 1, 0.25f);
    }
    return b.Make();
}

Shared<Mesh> House(std::uint32_t wall, std::uint32_t roof) {
    constexpr std::uint32_t kBeams = 0xFF6A4B35, kLight = Glowing(0xFFE0A050);
    ShapeBuilder b;
    b.Box({0, 0.1f, 0}, {4.3f, 1.0f, 5.3f}, 0xFF8A8478);
    b.Box({0, 1.7f, 0}, {4, 2.4f, 5}, wall);
    for (const float x : {-2.0f, 2.0f})
        for (const float z : {-2.5f, 2.5f})
            b.Box({x, 1.7f, z}, {0.22f, 2.4f, 0.22f}, kBeams);
    b.Box({0, 2.85f, 0}, {4.25f, 0.2f, 5.25f}, kBeams);
    b.Roof({0, 3.9f, 0}, {5.1f, 2.0f, 6.0f}, roof);
    b.Box({1.1f, 4.3f, 1.2f}, {0.5f, 1.6f, 0.5f}, 0xFF93897C);
    b.Box({0, 1.3f, -2.52f}, {0.95f, 1.8f, 0.1f}, 0xFF573B28);
    for (const float x : {-1.3f, 1.3f}) {
        b.Box({x, 1.75f, -2.52f}, {0.75f, 0.8f, 0.12f}, kBeams);
        b.Box({x, 1.75f, -2.56f}, {0.58f, 0.63f, 0.1f}, kLight);
    }
    for (const float z : {-1.1f, 1.1f})
        for (const float x : {-2.0f, 2.0f}) {
            b.Box({x, 1.75f, z}, {0.14f, 0.85f, 0.85f}, kBeams);
            b.Box({x * 1.02f, 1.75f, z}, {0.1f, 0.65f, 0.65f}, kLight);
        }
    return b.Make();
}

Shared<Mesh> Lantern() {
    ShapeBuilder b;
    b.Tube({0, -0.2f, 0}, {0, 2.2f, 0}, 0.07f, 0.05f, 6, 0xFF4A4038);
    b.Box({0, 2.35f, 0}, {0.26f, 0.3f, 0.26f}, 0x20FFC070);
    b.Tube({0, 2.5f, 0}, {0, 2.68f, 0}, 0.24f, 0.02f, 4, 0xFF3A3430);
    return b.Make();
}

// What lies on or in the ground has its height already. It is cut into pieces, so that only those in view are drawn.
class Pieces {
public:
    static constexpr float kSize = 19;  // metres
    ShapeBuilder& At(float x, float z) { return pieces_[{std::lround(x / kSize), std::lround(z / kSize)}]; }
    void Make(SceneObject& parent, const char* name) {
        for (auto& [place, builder] : pieces_) {
            auto& renderer = parent.AddChild(name).Add<MeshRenderer>();
            renderer.mesh = builder.Make();
            renderer.castsShadows = false;
        }
    }

private:
    std::map<std::pair<long, long>, ShapeBuilder> pieces_;
};

}  // namespace

float FieldGallery::HeightAt(float x, float z) {
    const float far = std::sqrt(x * x + z * z);
    float height = (Noise(x / 9, z / 9) - 0.4f) * 1.8f * Smooth(8, 20, far) +
                   Smooth(24, 46, far) * (3 + 9 * Noise(x / 14 + 7, z / 14));
    const float pond = Distance(Vector3{x, 0, z}, kPond);
    height = Maths::Lerp(std::min(height, -1.9f), height, Smooth(3, 8.5f, pond));
    return Maths::Lerp(height, height * 0.4f, Smooth(2.6f, 1.2f, std::abs(z - PathAt(x))) * Smooth(8, 12, pond));
}

SceneObject& FieldGallery::Place(const char* name, const Shared<Mesh>& mesh, float x, float z, float turn,
                                 float scale) {
    auto& object = world_->AddChild(name);
    object.SetLocalPose({{x, HeightAt(x, z), z}, Quaternion::Euler(0, turn, 0), Vector3::One() * scale});
    object.Add<MeshRenderer>().mesh = mesh;
    return object;
}

void FieldGallery::AddGround() {
    constexpr int kCells = 76;
    constexpr float kCell = 1.25f;
    const auto point = [](int x, int z) {
        const float px = (static_cast<float>(x) - kCells / 2.0f + (Chance(x, z) - 0.5f) * 0.5f) * kCell;
        const float pz = (static_cast<float>(z) - kCells / 2.0f + (Chance(z, x + 99) - 0.5f) * 0.5f) * kCell;
        return Vector3{px, HeightAt(px, pz), pz};
    };
    Pieces pieces;
    std::vector<Vector3> corners;
    std::vector<int> triangles;
    const auto add = [&](Vector3 a, Vector3 b, Vector3 c) {
        const Vector3 m = (a + b + c) / 3, normal = Cross(b - a, c - a).Normalized();
        const float path = Smooth(1.9f, 1.1f, std::abs(m.z - PathAt(m.x))) * Smooth(9, 11, Distance(m.Flat(), kPond));
        std::uint32_t color = ShapeBuilder::Mix(0xFF6F9A45, 0xFF9DB856, Noise(m.x / 5, m.z / 5));
        color = ShapeBuilder::Mix(color, 0xFFC4A878, path);
        color = ShapeBuilder::Mix(color, 0xFFD8C898, Smooth(kWater + 0.45f, kWater + 0.1f, m.y));
        color = ShapeBuilder::Mix(color, 0xFF8E8A80, Smooth(0.86f, 0.74f, normal.y));
        ShapeBuilder& piece = pieces.At(m.x, m.z);
        piece.unevenness = 0.04f;
        piece.Triangle(a, b, c, color);
        for (const Vector3 corner : {a, b, c}) {
            triangles.push_back(static_cast<int>(corners.size()));
            corners.push_back(corner);
        }
    };
    for (int x = 0; x < kCells; ++x)
        for (int z = 0; z < kCells; ++z) {
            const Vector3 a = point(x, z), b = point(x, z + 1), c = point(x + 1, z + 1), d = point(x + 1, z);
            const bool isTurned = (x + z) % 2;
            add(a, b, isTurned ? c : d);
            add(isTurned ? a : b, c, d);
        }
    pieces.Make(*world_, "Ground");
    world_->AddChild("Ground").Add<MeshCollider>().mesh =
        std::make_shared<Mesh>(std::move(corners), std::move(triangles));

    ShapeBuilder water;
    constexpr float kHalf = 9;
    water.Triangle({-kHalf, 0, -kHalf}, {-kHalf, 0, kHalf}, {kHalf, 0, kHalf}, 0xFFFFFFFF);
    water.Triangle({-kHalf, 0, -kHalf}, {kHalf, 0, kHalf}, {kHalf, 0, -kHalf}, 0xFFFFFFFF);
    auto& pond = Place("Pond", water.Make(), kPond.x, kPond.z);
    pond.SetLocalPosition(kPond + Vector3{0, kWater, 0});
    const auto material = Shared<Material>::Make();
    material->shader = "Water";
    material->renderQueue = 3000;
    material->Set("_Color", Color{0.25f, 0.55f, 0.6f, 1});
    pond.Get<MeshRenderer>().sharedMaterials = {material};
}

void FieldGallery::AddLamp(SceneObject& parent, Vector3 place, const Color& color) {
    auto& lamp = parent.AddChild("Lamp");
    lamp.SetLocalPosition(place);
    auto& light = lamp.Add<Light>();
    light.color = color;
    light.range = 9;
    lamps_.push_back(lamp);
}

void FieldGallery::AddVillage() {
    struct Site {
        float x, z, turn;
        std::uint32_t wall, roof;
    };
    for (const Site& site : {Site{7, 7, 200, 0xFFE8DCC0, 0xFFB0563E}, Site{14, 4, 250, 0xFFDCD0B8, 0xFF5A6E8C},
                             Site{1, 12, 170, 0xFFE4D4B0, 0xFF9A6A3C}, Site{10, -10, 330, 0xFFE8E0CC, 0xFF7A8A4E},
                             Site{-9, -11, 30, 0xFFD8CCB4, 0xFFB0563E}}) {
        auto& collider = Place("House", House(site.wall, site.roof), site.x, site.z, site.turn).Add<BoxCollider>();
        collider.center = {0, 1.9f, 0};
        collider.size = {4, 3.8f, 5};
    }
    const Shared<Mesh> trees[] = {Tree(true, 1), Tree(true, 2), Tree(false, 3), Tree(false, 4)};
    for (int i = 0; i < 330; ++i) {
        const float x = (Chance(i, 1) - 0.5f) * 84, z = (Chance(i, 2) - 0.5f) * 84, far = std::sqrt(x * x + z * z);
        if (far < 15 || std::abs(z - PathAt(x)) < 4 || Distance(Vector3{x, 0, z}, kPond) < 10 ||
            Noise(x / 8, z / 8) < 0.45f)
            continue;
        const int kind = (Noise(x / 20 + 3, z / 20) > 0.5f ? 0 : 2) + i % 2;
        auto& collider =
            Place("Tree", trees[kind], x, z, Chance(i, 3) * 360, 0.8f + Chance(i, 4) * 0.7f).Add<CapsuleCollider>();
        collider.center = {0, 1.5f, 0};
        collider.radius = 0.4f;
        collider.height = 3;
    }
    const Shared<Mesh> lantern = Lantern();
    for (const Vector2 place : {Vector2{3.2f, 2.9f}, {11.5f, -0.8f}, {-5.5f, -5.5f}})
        AddLamp(Place("Lantern", lantern, place.x, place.y), {0, 2.4f, 0}, {1, 0.75f, 0.45f, 1});
}

// Stones, grass, flowers and a fence: far too many for objects of their own.
void FieldGallery::AddSmallThings() {
    Pieces pieces;
    for (int i = 0; i < 60; ++i) {
        const float x = (Chance(i, 11) - 0.5f) * 70, z = (Chance(i, 12) - 0.5f) * 70,
                    size = 0.15f + Chance(i, 13) * 0.55f;
        if (std::abs(z - PathAt(x)) > 1.8f && Distance(Vector2{x, z}, Vector2{6, 3}) > 12)
            pieces.At(x, z).Ball({x, HeightAt(x, z) + size * 0.2f, z}, {size, size * 0.75f, size * 0.9f}, 0xFF98948C, 1,
                                 0.4f);
    }
    for (int i = 0; i < 900; ++i) {
        const float x = (Chance(i, 21) - 0.5f) * 60, z = (Chance(i, 22) - 0.5f) * 60, y = HeightAt(x, z);
        if (std::abs(z - PathAt(x)) < 1.6f || y < kWater + 0.4f)
            continue;
        const float size = 0.18f + Chance(i, 23) * 0.2f;
        const Vector3 side = Quaternion::Euler(0, Chance(i, 24) * 360, 0) * Vector3{size * 0.35f, 0, 0};
        const Vector3 foot{x, y - 0.02f, z}, top = foot + Vector3{side.z * 0.5f, size, side.x * 0.5f};
        const std::uint32_t green = ShapeBuilder::Mix(0xFF7FA848, 0xFFB4C860, Chance(i, 25));
        ShapeBuilder& b = pieces.At(x, z);
        b.Triangle(foot - side, top, foot + side, green);
        b.Triangle(foot + side, top, foot - side, green);
        if (i % 7 == 0)
            b.Ball(top, Vector3::One() * 0.07f, i % 2 ? 0xFFF0E8F0 : 0xFFE8B040, 0);
    }
    const auto post = [](int i) {
        const float x = static_cast<float>(i) * 1.6f + 5, z = PathAt(x) + 2.6f;
        return Vector3{x, HeightAt(x, z), z};
    };
    for (int i = -5; i < 6; ++i) {
        const Vector3 here = post(i), next = post(i + 1);
        ShapeBuilder& b = pieces.At(here.x, here.z);
        b.Box(here + Vector3{0, 0.4f, 0}, {0.12f, 1, 0.12f}, 0xFF8A6848);
        for (const float y : {0.45f, 0.75f})
            if (i < 5)
                b.Tube(here + Vector3{0, y, 0}, next + Vector3{0, y, 0}, 0.045f, 0.045f, 4, 0xFF9A7852);
    }
    pieces.Make(*world_, "Small things");
}

void FieldGallery::AddFire() {
    ShapeBuilder b;
    for (int i = 0; i < 7; ++i) {
        const Vector3 way = Quaternion::Euler(0, static_cast<float>(i) * 51, 0) * Vector3::Forward();
        b.Ball(way * 0.55f + Vector3{0, 0.05f, 0}, {0.17f, 0.14f, 0.17f}, 0xFF7E7A74, 0);
        if (i < 4)
            b.Tube(way * 0.4f + Vector3{0, 0.05f, 0}, way * -0.1f + Vector3{0, 0.35f, 0}, 0.07f, 0.05f, 5, 0xFF4A3426);
    }
    auto& fire = Place("Fire", b.Make(), 1.5f, -4.5f);
    AddLamp(fire, {0, 0.8f, 0}, {1, 0.6f, 0.3f, 1});
    const auto add = [&](const char* name, float height) -> SparkRenderer& {
        auto& object = fire.AddChild(name);
        object.SetLocalPosition({0, height, 0});
        return object.Add<SparkRenderer>();
    };
    auto& flames = add("Flames", 0.2f);
    flames.life = 0.9f;
    flames.size = 0.3f;
    flames.spread = 0.28f;
    flames.growth = 0.2f;
    flames.velocity = {0, 1.3f, 0};
    flames.color = {0.9f, 0.45f, 0.12f, 0};
    flames.endColor = {0.5f, 0.05f, 0, 0};
    auto& smoke = add("Smoke", 1.1f);
    smoke.count = 16;
    smoke.life = 3.5f;
    smoke.size = 0.25f;
    smoke.growth = 3.5f;
    smoke.velocity = {0.25f, 0.9f, 0.1f};
    smoke.color = {0.05f, 0.05f, 0.055f, 0.16f};
}

// ---- Who lives there

static SceneObject& Make(SceneObject& parent, const std::string& path) {
    return std::dynamic_pointer_cast<Prefab>(Assets::Load(path))->Make(parent);
}

void FieldGallery::Add(const std::string& model, int motion, const std::string& name, Vector3 middle, float radius) {
    const std::string folder = "Chara/" + model.substr(0, 1) + "00/" + model.substr(4, 4);
    auto& object = Make(*world_, folder + "/prefab/CP_" + model + ".prefab");
    const std::string clip = folder + "/anim/CA_" + std::to_string(1000 + motion).substr(1) + ".anim";
    auto& animation = object.Get<Animation>();
    animation.AddClip(std::dynamic_pointer_cast<AnimationClip>(Assets::Load(clip)), "move");
    animation.Play("move");
    auto& label = GetObject().AddChild("Name").Add<Label>();
    label.text = name;
    label.fontSize = 24;
    label.overflow = Label::Overflow::ResizeFreely;
    label.effect = Label::Effect::Outline;
    label.color = model[0] == '2' ? Color{1, 0.56f, 0.5f, 1} : Color::White();
    const float speed = motion == 50 ? 2.6f : 1.1f, phase = static_cast<float>(inhabitants_.size()) * 140;
    inhabitants_.push_back({object, label, middle, radius, speed, phase});
}

void FieldGallery::AddInhabitants() {
    constexpr int kIdle = 0, kWalk = 10, kRun = 50, kAttack = 200, kHappy = 300, kDeath = 126;
    Add("401_0001_01", kIdle, "Arvid", {1, 0, -1.5f}, 0);
    Add("401_0002_01", kWalk, "Linnea", {1, 0, -1.5f}, 3.4f);
    Add("401_0003_01", kWalk, "Old Tomas", {4.5f, 0, -3}, 1.5f);
    Add("401_0004_01", kIdle, "Maren", {-1.6f, 0, 0.4f}, 0);
    Add("401_0005_01", kRun, "Scout", {0, 0, 3}, 3.5f);
    Add("401_0006_01", kIdle, "Smith", {3.6f, 0, 1.2f}, 0);
    Add("401_0007_01", kAttack, "Guard", {-1.9f, 0, -2}, 0);
    Add("401_0009_01", kHappy, "Bard", {4.4f, 0, -2.4f}, 0);
    Add("201_0001_01", kIdle, "Moorling Lv. 3", {-6.4f, 0, 4}, 0);
    Add("201_0002_01", kAttack, "Moorling Lv. 4", {-3.8f, 0, -1.8f}, 0);
    Add("201_0003_01", kRun, "Moorling Lv. 5", {-2.5f, 0, 7}, 2);
    Add("201_0005_01", kDeath, "Moorling Lv. 2", {-4.2f, 0, 1.4f}, 0);
    for (const char* armed : {"CP_401_0001_01", "CP_401_0007_01"})
        Make(*world_->FindChild(armed)->FindDescendant("S01"), "Item/01/prefab/CP_01_0002_01.prefab");
    for (const char* part : {"001", "002"}) {
        auto& wagon = Make(*world_, std::string("Chara/300/01/") + part + "/prefab/CP_300_01_" + part + "_01.prefab");
        wagon.SetLocalPose({{9, HeightAt(9, 0.5f), 0.5f}, Quaternion::Euler(0, 250, 0)});
    }
}

void FieldGallery::AddInterface() {
    GetObject().Require<Panel>();
    const auto plate = [this](Vector2 place, int width, int height, const Color& color, const char* text, int size) {
        auto& object = GetObject().AddChild("Plate");
        object.SetLocalPosition(place);
        auto& sprite = object.Add<Sprite>();
        sprite.SetSize(width, height);
        sprite.color = color;
        sprite.depth = 5;
        auto& label = object.AddChild("Text").Add<Label>();
        label.text = text;
        label.fontSize = size;
        label.depth = 6;
        label.SetSize(width - 16, height);
    };
    constexpr Color kDark{0.08f, 0.1f, 0.16f, 0.75f};
    plate({-760, 490}, 360, 70, kDark, "Arvid   Lv. 12", 30);
    plate({-760, 435}, 360, 22, {0.3f, 0.75f, 0.35f, 0.9f}, "", 12);
    plate({800, 490}, 260, 70, kDark, "Kilnworth", 28);
    plate({-640, -430}, 600, 170, kDark,
          "[90E090]Linnea:[-] Who comes along to the old tower?\nMaren: I'll bring the wagon.", 24);
}

// A model inside the interface, as windows have them.
void FieldGallery::AddPortrait() {
    auto& stage = world_->AddChild("Stage");
    auto& model = Make(stage, "Chara/400/0001/prefab/CP_401_0001_01.prefab");
    model.SetLocalAngles({0, 200, 0});
    for (auto* skin : model.FindAllBelow<SkinnedRenderer>())
        skin->GetObject().layer = kPortraitLayer;
    auto& eye = stage.AddChild("Eye").Add<Camera>();
    eye.GetObject().SetLocalPosition({0, 1.5f, -1.9f});
    eye.fieldOfView = 38;
    eye.layers = 1 << kPortraitLayer;
    eye.depth = -1;
    auto& frame = GetObject().AddChild("Portrait");
    frame.SetLocalPosition({-860, 280, 0});
    auto& plate = frame.Add<Sprite>();
    plate.SetSize(160, 200);
    plate.color = {0.2f, 0.25f, 0.36f, 0.9f};
    plate.depth = 5;
    auto& view = frame.AddChild("View").Add<Viewport>();
    view.SetSize(160, 200);
    view.depth = 6;
    view.sourceCamera.Set(&eye.GetObject());
}

void FieldGallery::OnWake() {
    world_ = GetScene().Root().AddChild("World");
    sun_ = world_->AddChild("Sun");
    sun_->Add<Light>().range = 0;
    eye_ = world_->AddChild("Eye");
    auto& eye = eye_->Add<Camera>();
    eye.fieldOfView = 45;
    eye.farPlane = 140;
    eye.layers = ~(1 << kPortraitLayer);
    AddGround();
    AddVillage();
    AddSmallThings();
    AddFire();
    AddInhabitants();
    AddInterface();
    AddPortrait();
}

// ---- The day

void FieldGallery::SetHour(float hour) {
    struct Moment {
        float hour, sun, sky;
        Color sunColor, skyColor, fog;
    };
    constexpr Color kMoon{0.5f, 0.62f, 0.95f, 1}, kNight{0.42f, 0.5f, 0.8f, 1}, kNoon{0.74f, 0.85f, 1, 1};
    static constexpr Moment kDay[] = {
        {0, 0.35f, 0.32f, kMoon, kNight, {0.16f, 0.2f, 0.34f, 1}},
        {4.5f, 0.3f, 0.34f, kMoon, kNight, {0.2f, 0.24f, 0.38f, 1}},
        {6.5f, 1.1f, 0.5f, {1, 0.72f, 0.5f, 1}, {0.72f, 0.74f, 0.88f, 1}, {0.86f, 0.72f, 0.66f, 1}},
        {10, 1.1f, 0.55f, {1, 0.95f, 0.84f, 1}, kNoon, {0.76f, 0.85f, 0.92f, 1}},
        {15, 1.1f, 0.55f, {1, 0.93f, 0.8f, 1}, kNoon, {0.78f, 0.85f, 0.9f, 1}},
        {18.2f, 1.15f, 0.45f, {1, 0.62f, 0.36f, 1}, {0.66f, 0.66f, 0.86f, 1}, {0.88f, 0.62f, 0.48f, 1}},
        {20.5f, 0.35f, 0.34f, kMoon, kNight, {0.2f, 0.22f, 0.38f, 1}},
        {24, 0.35f, 0.32f, kMoon, kNight, {0.16f, 0.2f, 0.34f, 1}}};
    const auto* next = std::find_if(kDay + 1, std::end(kDay) - 1, [hour](const Moment& m) { return m.hour >= hour; });
    const auto& before = next[-1];
    const float t = (hour - before.hour) / (next->hour - before.hour);
    auto& sun = sun_->Get<Light>();
    sun.intensity = Maths::Lerp(before.sun, next->sun, t);
    sun.color = Lerp(before.sunColor, next->sunColor, t);
    const bool isDay = hour > 4.5f && hour < 19.5f;
    const float way = isDay ? (hour - 4.5f) / 15 : std::fmod(hour + 4.5f, 24.0f) / 9;  // from one horizon to the other
    sun_->SetLocalAngles({20 + 32 * std::sin(way * Maths::kPi), Maths::Lerp(-30, 160, way), 0});
    auto& settings = GetRenderSettings();
    settings.fog = true;
    settings.fogStart = 22;
    settings.fogEnd = 95;
    settings.fogColor = Lerp(before.fog, next->fog, t);
    settings.ambientLight = Lerp(before.skyColor, next->skyColor, t);
    settings.ambientIntensity = Maths::Lerp(before.sky, next->sky, t);
    for (const auto& lamp : lamps_)
        lamp->Get<Light>().intensity = 1.5f * (1 - Smooth(5, 7, hour) + Smooth(17.5f, 19.5f, hour));
}

void FieldGallery::OnFrame() {
    const auto time = static_cast<float>(Time::Now());
    SetHour(hour_ >= 0 ? hour_ : std::fmod(9 + time / 2, 24.0f));
    for (const Inhabitant& one : inhabitants_) {
        const float way = one.radius > 0 ? time * one.speed / one.radius * Maths::kRadiansToDegrees : 0;
        const float angle = one.phase + way;
        Vector3 place = one.middle + Quaternion::Euler(0, angle, 0) * Vector3{0, 0, one.radius};
        place.y = HeightAt(place.x, place.z);
        one.object->SetLocalPosition(place);
        one.object->SetLocalAngles({0, angle + 90, 0});
    }
    const Vector3 target{1, HeightAt(1, -1.5f) + 1.3f, -1.5f};
    eye_->SetLocalPosition(target + Quaternion::Euler(0, hour_ >= 0 ? 0 : time * 6, 0) * Vector3{0, 3.4f, -8.8f});
    eye_->LookAt(target + Vector3{0, 0.4f, 0});
}

void FieldGallery::OnLateFrame() {
    const auto* root = GetScene().Find<InterfaceRoot>();
    for (const Inhabitant& one : inhabitants_) {
        const Vector3 head = one.object->FindDescendant("Head")->Position();
        const Vector3 pixels = eye_->Get<Camera>().WorldToScreenPoint(head + Vector3{0, 0.65f, 0});
        one.name->SetAlpha(pixels.z > 1 && pixels.z < 22 ? 1.0f : 0.0f);
        one.name->GetObject().SetLocalPosition(root->FromScreen(Vector2(pixels)));
    }
}
