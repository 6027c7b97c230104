#include "core/settings/Config.h"
#include "direction/cameras/CameraUtil.h"
#include "engine/Camera.h"
#include "engine/Effects.h"
#include "engine/Label.h"
#include "engine/Panel.h"
#include "engine/Rendering.h"
#include "engine/Screen.h"
#include "engine/ShapeBuilder.h"
#include "engine/Sprite.h"
#include "engine/Viewport.h"
#include "tests/GameTest.h"

namespace {

constexpr std::uint32_t kRed = 0xFFFF0000, kGreen = 0xFF00FF00;

// Counts what is seen of each colour.
class WorldPainterTest : public GameTest {
protected:
    WorldPainterTest() {
        GetRenderSettings() = {};
        eye.SetLocalPosition({0, 0, -5});
    }
    ~WorldPainterTest() override { GetRenderSettings() = {}; }

    SceneObject& AddBox(std::uint32_t color, Vector3 place, float size = 1) {
        ShapeBuilder builder;
        builder.unevenness = 0;
        builder.Box({}, Vector3::One() * size, color);
        auto& box = scene.Root().AddChild("box");
        box.SetLocalPosition(place);
        box.Add<MeshRenderer>().mesh = builder.Make();
        return box;
    }
    Material& MaterialOf(const SceneObject& box) {
        box.Get<Renderer>().sharedMaterials = {Shared<Material>::Make()};
        return *box.Get<Renderer>().GetMaterial();
    }

    void MakeItDark() { GetRenderSettings().fogColor = GetRenderSettings().ambientLight = Color::Black(); }

    struct Seen {
        int count = 0;
        Vector2 middle;  // from the bottom left, in pixels
    };
    Seen Look(std::uint32_t color) {
        const Texture picture = screen.TakePicture();
        Seen seen;
        for (int i = 0; i < picture.Width() * picture.Height(); ++i) {
            const std::uint32_t pixel = picture.Pixels()[static_cast<std::size_t>(i)];
            const auto isClose = [&](int shift) {
                return (color >> shift & 255) ? (pixel >> shift & 255) > 100 : (pixel >> shift & 255) < 40;
            };
            if (!isClose(0) || !isClose(8) || !isClose(16))
                continue;
            ++seen.count;
            seen.middle += {static_cast<float>(i % picture.Width()) + 0.5f,
                            static_cast<float>(picture.Height() - i / picture.Width()) - 0.5f};
        }
        if (seen.count)
            seen.middle = seen.middle / static_cast<float>(seen.count);
        return seen;
    }
    int Count(std::uint32_t color) { return Look(color).count; }

    Screen screen{"test", {160, 120}};
    SceneObject& eye = scene.Root().AddChild("eye");
    Camera& camera = eye.Add<Camera>();
};

}  // namespace

TEST_F(WorldPainterTest, WhatIsNearHidesWhatIsFar) {
    auto& near = AddBox(kRed, {});
    AddBox(kGreen, {0, 0, 3});
    EXPECT_GT(Count(kRed), 300);
    EXPECT_EQ(Count(kGreen), 0);
    near.SetLocalPosition({0, 0, 6});
    EXPECT_EQ(Count(kRed), 0);
    EXPECT_GT(Count(kGreen), 100);
}

TEST_F(WorldPainterTest, CamerasSeeTheirLayers) {
    AddBox(kRed, {-1, 0, 0});
    AddBox(kGreen, {1, 0, 0}).layer = 7;
    camera.layers = 1;
    EXPECT_GT(Count(kRed), 300);
    EXPECT_EQ(Count(kGreen), 0);
    camera.layers = 0;
    EXPECT_EQ(Count(kRed), 0);
}

// Pointers and names rely on it.
TEST_F(WorldPainterTest, ThingsAreSeenWhereTheCameraSays) {
    const auto& box = AddBox(kRed, {0.5f, 1, 0}, 0.3f);
    const auto check = [&] {
        const Vector3 expected = camera.WorldToScreenPoint(box.Position());
        EXPECT_LT(Distance(Look(kRed).middle, Vector2(expected)), 2);
        EXPECT_LT(Distance(camera.ScreenToWorldPoint(expected), box.Position()), 0.01f);
    };
    check();
    camera.lensShift = {0.2f, -0.1f};
    check();
    camera.part = {0.5f, 0.25f, 0.5f, 0.75f};
    check();
}

TEST_F(WorldPainterTest, WithoutPerspectiveDistanceChangesNothing) {
    camera.orthographicSize = 2;
    auto& box = AddBox(kRed, {1, 0.5f, 0});
    const Seen near = Look(kRed);
    box.SetLocalPosition({1, 0.5f, 60});
    const Seen far = Look(kRed);
    EXPECT_GT(near.count, 500);  // a quarter of the height each way
    EXPECT_EQ(near.count, far.count);
    const Vector3 told = camera.WorldToScreenPoint({1, 0.5f, 60});
    EXPECT_NEAR(told.x, far.middle.x, 1);
    EXPECT_NEAR(told.y, far.middle.y, 1);
    const Ray ray = camera.ScreenPointToRay(far.middle);
    EXPECT_NEAR(ray.direction.z, 1, 1e-5f);
    EXPECT_NEAR(ray.origin.x, 1, 0.05f);
}

TEST_F(WorldPainterTest, MirrorsShowWhatStandsBeforeThem) {
    eye.SetLocalPosition({0, 1, -5});
    AddBox(kRed, {0.5f, 1, 0}, 0.5f);
    AddBox(kGreen, {-0.5f, -1, 0}, 0.5f);  // behind the mirror
    const Vector3 expected = camera.WorldToScreenPoint({0.5f, -1, 0});
    camera.mirror = Camera::Mirror{Vector3::Up(), 0};
    EXPECT_LT(Distance(Look(kRed).middle, Vector2(expected)), 2);
    EXPECT_EQ(Count(kGreen), 0);
}

TEST_F(WorldPainterTest, LaterCamerasDrawOverEarlierOnes) {
    AddBox(kRed, {}, 3);
    AddBox(kGreen, {0, 0, 1}, 3).layer = 7;
    camera.layers = 1;
    const int whole = Count(kRed);
    auto& second = eye.AddChild("second").Add<Camera>();
    second.depth = 1;
    second.layers = 1 << 7;
    second.part = {0.5f, 0, 0.5f, 1};
    EXPECT_NEAR(Count(kRed), whole / 2, 10);
    second.part = {0, 0, 1, 1};
    EXPECT_EQ(Count(kRed), 0);
    second.keepsPicture = true;
    EXPECT_GT(Count(kRed), 100);  // around what is farther away
    EXPECT_GT(Count(kGreen), 1000);
}

TEST_F(WorldPainterTest, ABoneMovesItsPart) {
    ShapeBuilder builder;
    builder.Box({-1, 0, 0}, Vector3::One(), kRed);
    builder.bone = 1;
    builder.Box({1, 0, 0}, Vector3::One(), kGreen);
    auto& body = scene.Root().AddChild("body");
    auto &root = body.AddChild("root"), &arm = root.AddChild("arm");
    arm.SetLocalPosition({1, 0, 0});
    auto& skin = body.Add<SkinnedRenderer>();
    skin.mesh = builder.Make({{}, {1, 0, 0}});
    EXPECT_EQ(Count(kRed), 0);  // nothing carries it yet
    skin.SetBones(root, {&root, &arm});
    const Seen red = Look(kRed), green = Look(kGreen);
    EXPECT_GT(red.count, 300);
    EXPECT_NEAR(red.count, green.count, 20);
    arm.SetLocalPosition({1, 0.5f, 0});
    EXPECT_EQ(Look(kRed).middle, red.middle);
    EXPECT_GT(Look(kGreen).middle.y, green.middle.y + 5);
}

TEST_F(WorldPainterTest, BlendShapesStretchTheirParts) {
    ShapeBuilder builder;
    builder.stretch = {1, 3};
    builder.Box({}, {1, 0.2f, 1}, kRed);
    auto& skin = scene.Root().AddChild("face").Add<SkinnedRenderer>();
    skin.mesh = builder.Make();
    skin.blendShapes = {"eye", "mouth"};
    const int shut = Count(kRed);
    skin.SetBlendShapeWeight(0, 100);
    EXPECT_EQ(Count(kRed), shut);
    skin.SetBlendShapeWeight(1, 100);
    EXPECT_GT(Count(kRed), 2 * shut);
}

TEST_F(WorldPainterTest, MaterialsChangeWhatIsSeen) {
    Material& material = MaterialOf(AddBox(0xFFFFFFFF, {}));
    material.Set("_Modulate", Color{1, 0, 0, 1});
    const int all = Count(kRed);
    EXPECT_GT(all, 300);
    material.Set("_Gray", 1);
    EXPECT_EQ(Count(kRed), 0);
    material.Set("_Gray", 0);
    AddBox(kGreen, {0, 0, 3}, 0.5f);
    material.Set("_Opacity", 0.5f);
    EXPECT_LT(Count(kRed), all);
    EXPECT_EQ(Count(kGreen), 0);
    material.Set("_Opacity", 0.0f);
    EXPECT_GT(Count(kGreen), 30);
}

TEST_F(WorldPainterTest, FogHidesWhatIsFar) {
    AddBox(kRed, {-1, 0, 0});
    AddBox(kGreen, {3, 0, 10}, 2);
    EXPECT_GT(Count(kGreen), 100);
    RenderSettings& settings = GetRenderSettings();
    settings.fog = true;
    settings.fogStart = 8;
    settings.fogEnd = 12;
    EXPECT_GT(Count(kRed), 300);
    EXPECT_EQ(Count(kGreen), 0);
}

TEST_F(WorldPainterTest, ThingsInTheSunCastShadows) {
    AddBox(0xFFFFFFFF, {0, -11, 5}, 20);
    eye.SetLocalPose({{0, 6, 0}, Quaternion::Euler(60, 0, 0)});
    GetRenderSettings().ambientLight = {0.1f, 0.1f, 0.1f, 1};
    auto& sun = scene.Root().AddChild("sun");
    sun.SetLocalAngles({60, 0, 0});
    sun.Add<Light>().range = 0;
    const auto countDark = [this] { return Count(0xFF000000); };
    EXPECT_EQ(countDark(), 0);
    auto& cloud = AddBox(0xFFFFFFFF, {0, 7, -2}, 2);  // above the camera
    EXPECT_GT(countDark(), 100);
    cloud.Get<MeshRenderer>().castsShadows = false;
    EXPECT_EQ(countDark(), 0);
}

TEST_F(WorldPainterTest, LampsDontBurnOutTheColoursOfPeople) {
    MakeItDark();
    Material& skin = MaterialOf(AddBox(0xFFFFC090, {}));
    skin.Set("_CharaLight", Color{0.9f, 1, 1.2f, 1});
    skin.Set("_CharaAmbient", Color{0.1f, 0.12f, 0.12f, 1});
    for (const float x : {-1.0f, 0.0f, 1.0f}) {
        auto& lamp = scene.Root().AddChild("lamp");
        lamp.SetLocalPosition({x, 0.5f, -2});
        auto& light = lamp.Add<Light>();
        light.range = 9;
        light.intensity = 3;
    }
    const Texture picture = screen.TakePicture();
    const std::uint32_t face =
        picture.Pixels()[static_cast<std::size_t>(picture.Height() / 2 * picture.Width() + picture.Width() / 2)];
    const auto red = face >> 16 & 255, green = face >> 8 & 255, blue = face & 255;
    EXPECT_GT(red, 200);  // in the light
    EXPECT_GT(red, green + 20);
    EXPECT_GT(green, blue + 20);
}

TEST_F(WorldPainterTest, LampsPaleInTheSun) {
    MakeItDark();
    AddBox(kGreen, {}, 3);
    auto& lamp = scene.Root().AddChild("lamp");
    lamp.SetLocalPosition({0, 0, -3});
    lamp.Add<Light>();
    EXPECT_GT(Count(kGreen), 300);
    GetRenderSettings().globals.Set("_EmissiveColor", Color{0.1f, 0.1f, 0.1f, 1});
    EXPECT_EQ(Count(kGreen), 0);
}

// Each channel for itself would end at white.
TEST_F(WorldPainterTest, SandStaysYellowInTheSun) {
    AddBox(0xFFE0C080, {}, 3);
    GetRenderSettings().ambientLight = Color::White();
    GetRenderSettings().ambientIntensity = 3;
    const Texture picture = screen.TakePicture();
    const std::uint32_t sand =
        picture.Pixels()[static_cast<std::size_t>(picture.Height() / 2 * picture.Width() + picture.Width() / 2)];
    EXPECT_GT(sand >> 16 & 255, 220);
    EXPECT_LT(sand & 255, 180);
}

TEST_F(WorldPainterTest, WindowsShowModels) {
    AddBox(kRed, {0, 0, 100}).layer = 7;
    camera.layers = 1;
    auto& second = scene.Root().AddChild("second").Add<Camera>();
    second.GetObject().SetLocalPosition({0, 0, 98});
    second.layers = 1 << 7;
    second.depth = -1;
    auto& view = ui.AddChild("view").Add<Viewport>();
    view.SetSize(360, 360);  // a third of the screen's height
    view.GetObject().SetLocalPosition({300, 0, 0});
    view.sourceCamera.Set(&second.GetObject());
    const Seen seen = Look(kRed);
    EXPECT_GT(seen.count, 200);
    EXPECT_LT(seen.count, 40 * 40);
    EXPECT_LT(Distance(seen.middle, {80 + 300 / 9.0f, 60}), 1);
}

TEST_F(WorldPainterTest, WidgetsShowWhatACameraHasDrawn) {
    AddBox(kRed, {0, 1, 0});
    auto& picture = ui.AddChild("picture").Add<TextureWidget>();
    picture.SetSize(540, 540);
    picture.texture = camera.target = Shared<RenderTarget>::Make(64, 64);
    EXPECT_EQ(Camera::Main(), nullptr);
    const Seen seen = Look(kRed);
    EXPECT_GT(seen.count, 100);
    EXPECT_NEAR(seen.middle.x, 80, 1);
    EXPECT_GT(seen.middle.y, 65);
    EXPECT_LT(seen.middle.y, 90);
}

TEST_F(WorldPainterTest, AViewShowsAllThatFitsIn) {
    auto& view = ui.AddChild("view").Add<Panel>();
    view.SetClipRegion({}, {400, 330});
    auto& plate = view.GetObject().AddChild("plate").Add<Sprite>();
    plate.SetSize(400, 330);
    plate.color = Color{1, 0, 0, 1};
    for (float aside = 0; aside < 9; aside += 2) {  // nine are a pixel
        view.GetObject().SetLocalPosition({aside, aside, 0});
        view.clips = false;
        const int whole = Count(kRed);
        view.clips = true;
        EXPECT_EQ(Count(kRed), whole);
    }
}

TEST_F(WorldPainterTest, TwoBonesBendWhatHangsOnBoth) {
    Mesh::Look look;
    look.colors.assign(4, kRed);
    look.bones.assign(4, 0);
    look.joins = {{1, 0}, {1, 1}, {1, 1}, {1, 0}};  // the upper edge follows the second bone
    look.bonePlaces = {{}, {0, 1, 0}};
    auto& body = scene.Root().AddChild("body");
    auto &root = body.AddChild("root"), &tip = root.AddChild("tip");
    tip.SetLocalPosition({0, 1, 0});
    auto& skin = body.Add<SkinnedRenderer>();
    skin.mesh = Shared<Mesh>::Make(std::vector<Vector3>{{-1, 0, 0}, {-1, 1, 0}, {1, 1, 0}, {1, 0, 0}},
                                   std::vector{0, 1, 2, 0, 2, 3}, look);
    skin.SetBones(root, {&root, &tip});
    const int before = Count(kRed);
    EXPECT_GT(before, 300);
    tip.SetLocalPosition({0, 2, 0});
    EXPECT_NEAR(Count(kRed), 2 * before, before / 10);  // stretched, and not torn off
}

TEST_F(WorldPainterTest, SurfacesShowAPartOfTheirPicture) {
    Mesh::Look look;
    look.texturePlaces = {{0, 0}, {0, 1}, {1, 1}, {1, 0}};
    auto& object = scene.Root().AddChild("picture");
    object.Add<MeshRenderer>().mesh = Shared<Mesh>::Make(
        std::vector<Vector3>{{-1, -1, 0}, {-1, 1, 0}, {1, 1, 0}, {1, -1, 0}}, std::vector{0, 1, 2, 0, 2, 3}, look);
    Material& material = MaterialOf(object);
    material.shader = "Sprites/Default";
    material.Set("_MainTex", Shared<Texture>(Shared<Texture>::Make(2, 2, std::vector{kRed, kRed, kGreen, kGreen})));
    EXPECT_GT(Look(kRed).middle.y, Look(kGreen).middle.y);  // its first row is the upper one
    material.textureScales["_MainTex"] = {0.1f, 0.1f};
    EXPECT_EQ(Count(kRed), 0);
    const int whole = Count(kGreen);
    material.textureOffsets["_MainTex"] = {0, 0.9f};
    EXPECT_EQ(Count(kRed), whole);
}

TEST_F(WorldPainterTest, LinesAreAsWideAsTheySay) {
    auto& line = scene.Root().AddChild("line").Add<LineRenderer>();
    line.positions = {{-1, 0, 0}, {1, 0, 0}};
    line.startWidth = line.endWidth = 0.4f;
    line.startColor = line.endColor = Color{1, 0, 0, 1};
    const int straight = Count(kRed);
    EXPECT_GT(straight, 100);
    line.endWidth = 0;
    EXPECT_NEAR(Count(kRed), straight / 2, straight / 5);
    line.endColor = Color{0, 0, 1, 1};
    EXPECT_LT(Look(kRed).middle.x, 75);
}

TEST_F(WorldPainterTest, HiddenEffectsArentSeen) {
    auto& effect = scene.Root().AddChild("effect").Add<EffectInstance>();
    effect.GetObject().SetLocalPosition({0, -1, 0});
    effect.look = EffectLook::Flame;
    effect.tint = Color{1, 0, 0, 1};
    effect.duration = 2;
    MakeItDark();
    for (int i = 0; i < 10; ++i)
        scene.Frame(0.1f);
    EXPECT_GT(Count(kRed), 20);
    effect.SetEnable(false, 4);
    EXPECT_EQ(Count(kRed), 0);
    effect.SetEnable(true, 4);
    for (int i = 0; i < 12; ++i)
        scene.Frame(0.1f);
    EXPECT_EQ(Count(kRed), 0);  // it has ended
}

TEST_F(WorldPainterTest, EffectsOfAnInterfaceLieOverItsWidgets) {
    auto& plate = ui.AddChild("plate").Add<Sprite>();
    plate.SetSize(4000, 4000);
    plate.color = Color::Black();
    auto& object = ui.AddChild("effect");
    object.SetLocalPosition({-400, 0, 1});
    object.SetLocalScale(Vector3::One() * 1000);
    auto& effect = object.Add<EffectInstance>();
    effect.look = EffectLook::Flame;
    effect.tint = Color{1, 0, 0, 1};
    effect.loop = true;
    for (int i = 0; i < 10; ++i)
        scene.Frame(0.1f);
    const Seen seen = Look(kRed);
    EXPECT_GT(seen.count, 20);
    EXPECT_NEAR(seen.middle.x, 80 - 400 / 9.0f, 10);
    effect.look = EffectLook::Hit;  // at a chest in the world
    scene.Frame(0.1f);
    const Seen hit = Look(kRed);
    EXPECT_GT(hit.count, 20);
    EXPECT_NEAR(hit.middle.y, 60, 6);
}

TEST_F(WorldPainterTest, AWideOutlineHasNoGaps) {
    auto& label = ui.AddChild("label").Add<Label>();
    label.text = "I";
    label.fontSize = 500;
    label.SetSize(1000, 800);
    label.color = Color{1, 0, 0, 1};
    label.effect = Label::Effect::Outline;
    label.effectColor = Color{0, 1, 0, 1};
    label.effectDistance = Vector2{90, 90};
    const Texture picture = screen.TakePicture();
    std::string colors;  // from the left to the right
    for (int x = 0; x < picture.Width(); ++x) {
        const std::uint32_t pixel =
            picture.Pixels()[static_cast<std::size_t>(picture.Height() / 2 * picture.Width() + x)];
        const bool isRed = (pixel >> 16 & 255) > 128, isGreen = (pixel >> 8 & 255) > 128;
        const char color = isRed == isGreen ? ' ' : isRed ? 'r' : 'g';
        if (colors.empty() || colors.back() != color)
            colors += color;
    }
    EXPECT_EQ(colors, " grg ");
}

// As the game's main camera does it: drawn aside, changed there, shown.
TEST_F(WorldPainterTest, PassesChangeWhatACameraHasDrawn) {
    struct Game : Tracked {
        void Begin(Camera& camera) { camera.target = picture; }
        void End(Camera& camera) {
            camera.target = nullptr;
            onScreenPass.Raise({picture, nullptr, &copy});
        }
        void Finish(Camera&, const Shared<RenderTarget>& source) {
            onScreenPass.Raise({source, nullptr, &copy, 0, {0, 0, 0.5f, 1}});
        }
        const Shared<RenderTarget> picture = Shared<RenderTarget>::Make(160, 120);
        Material copy;
    } game;
    game.copy.shader = "Copy";
    game.copy.Set("_BaseColor", Color{1, 0, 0, 1});
    MaterialOf(AddBox(0xFFFFFFFF, {0, 0.7f, 0})).shader = "Sprites/Default";
    MakeItDark();
    EXPECT_EQ(Count(kRed), 0);
    camera.onBeforeDrawing.Add(&game, &Game::Begin);
    camera.onAfterDrawing.Add(&game, &Game::End);
    const Seen red = Look(kRed);
    EXPECT_GT(red.count, 300);
    EXPECT_GT(red.middle.y, 65);
    camera.onFinishing.Add(&game, &Game::Finish);  // the whole picture on the left half
    EXPECT_NEAR(Count(kRed), red.count / 2, 30);
    EXPECT_NEAR(Look(kRed).middle.x, 40, 2);
}

TEST_F(WorldPainterTest, MenusLieOverABlurredWorld) {
    auto& simple = Norwend::Zoz::Config::GetGameConfig().GraphicsSimpleMenuBackGround;
    auto& box = AddBox(kRed, {0, 1.5f, 0}, 2.6f);
    MaterialOf(box).shader = "Sprites/Default";
    MakeItDark();
    CameraUtil::RebootBlur();  // the camera is a main one from now on
    const Seen sharp = Look(kRed);
    for (const bool isStill : {false, true}) {
        simple.SetValue(isStill);
        CameraUtil::SetEffectBlurEnabled(true);
        Seen blurred = Look(kRed);
        EXPECT_NEAR(blurred.middle.y, sharp.middle.y, 5);
        EXPECT_NE(blurred.count, sharp.count);
        box.SetLocalPosition({0, -1.5f, 0});
        EXPECT_EQ(Look(kRed).middle.y > 60, isStill);
        CameraUtil::SetEffectBlurEnabled(false);
        box.SetLocalPosition({0, 1.5f, 0});
        EXPECT_EQ(Count(kRed), sharp.count);
    }
    simple.SetValue(false);
}
