/*
 * Checks four separate pieces of the picture: point lights written into wall materials, an object
 * that shrinks near the camera, effects that collide with the map, and the passes of bloom. The
 * fixture itself is handed to bloom as the object that restores the camera, and it also listens to
 * screen passes. Both write into steps, so one string shows their common order.
 */
#include <map>

#include "core/LayerUtility.h"
#include "direction/cameras/ImageEffects.h"
#include "engine/Camera.h"
#include "engine/Effects.h"
#include "engine/Physics.h"
#include "tests/models/story/StoryTest.h"
#include "world/effects/EffectCollisionHelper.h"
#include "world/effects/PointLights.h"
#include "world/effects/SmallNearby.h"

using namespace Norwend;

class LightsAndEffectsTest : public StoryTest, public Tracked, public ImageEffects::RestoreCameraRT {
public:
    void RestoreRT() override { steps += "camera "; }
    void OnPass(const ScreenPass& pass) {
        // A pass with a target is written as number and width, such as "2:640 ", and one without a
        // target as the number alone, such as "1 ".
        steps += std::to_string(pass.pass) + (pass.target ? ":" + std::to_string(pass.target->Width()) : "") + " ";
    }

protected:
    std::string steps;
};

TEST_F(LightsAndEffectsTest, SurfacesTakeTheLightsThatReachThem) {
    auto& block = root.AddChild("Block");
    auto& lights = block.AddChild("Lights");
    auto& manager = lights.Add<PointLightManager>();
    for (int i = 0; i < 3; ++i) {
        auto& light = lights.AddChild("Light").Add<PointLight>();
        // Equal bounds leave the intensity no room to vary, so the colour below can be compared
        // exactly: 2 times (1, 0.5, 0) gives (2, 1, 0).
        light.MinIntensity = light.MaxIntensity = 2;
        light.Color = Color{1, 0.5f, 0, 1};
        light.GetObject().SetPosition({static_cast<float>(i), 0, 0});
    }
    const auto material = Shared<Material>::Make();
    std::map<int, Shared<Material>> lit;  // by the number of lights
    // There are lights 0 to 2. Index 9 matches none and leaves the second slot zero, while the
    // wall with three indexes gets nothing in slot 1 and the character's light in slot 3.
    for (const std::vector<int>& indexes : {std::vector{1, 9}, {0, 2}, {0, 1, 2}}) {
        auto& object = block.AddChild("Wall");
        object.Add<Renderer>().sharedMaterials = std::vector{material};
        object.Add<PointLightTarget>().PointLightIndex = indexes;
        // The size is read before the new entry is inserted, so the keys run 0, 1, 2 in the order
        // of the lists.
        lit[static_cast<int>(lit.size())] = object.Get<Renderer>().GetMaterial();
    }
    PointLightManager::CharaPointLight_XYZ_R = {7, 8, 9, 1};
    manager.Initialize(scene.Root());
    scene.Frame(0.1f);
    EXPECT_EQ(lit[0]->Get<Vector4>("_PointLight1_XYZ_R"), (Vector4{1, 0, 0, 5}));
    EXPECT_EQ(lit[0]->Get<Vector4>("_PointLight1_RGB"), (Vector4{2, 1, 0, 1}));
    EXPECT_EQ(lit[0]->Get<Vector4>("_PointLight2_RGB"), Vector4{});
    EXPECT_EQ(lit[1]->Get<Vector4>("_PointLight2_XYZ_R"), (Vector4{2, 0, 0, 5}));
    EXPECT_EQ(lit[2]->Get<Vector4>("_PointLight1_RGB"), Vector4{});
    EXPECT_EQ(lit[2]->Get<Vector4>("_PointLight3_XYZ_R"), (Vector4{7, 8, 9, 1}));
    // This value is static and would otherwise outlive the test.
    PointLightManager::CharaPointLight_XYZ_R = {};
}

TEST_F(LightsAndEffectsTest, AnArrowHidesNothingFromWhoStandsBelowIt) {
    auto& eye = root.AddChild("Camera");
    eye.Add<Camera>();
    auto& arrow = root.AddChild("Arrow");
    arrow.SetLocalScale({0.5f, 0.5f, 0.5f});
    arrow.Add<SmallNearby>();
    // The map runs by rising distance: 1, 4.25, 20. The arrow thus shrinks to 0 first and must
    // grow back to 0.5, which works only if its full size is remembered apart from its current
    // scale.
    for (const auto& [away, size] : std::map<float, float>{{20, 0.5f}, {4.25f, 0.25f}, {1, 0}}) {
        eye.SetPosition({0, 0, -away});
        scene.Frame(0.1f);
        EXPECT_FLOAT_EQ(arrow.LocalScale().y, size) << away;
    }
}

TEST_F(LightsAndEffectsTest, EffectsMeetTheMapAlone) {
    root.AddChild("Helper").Add<EffectCollisionHelper>();
    auto& wall = root.AddChild("Wall");
    wall.Add<BoxCollider>();
    wall.SetPosition({0, 0, 5});
    EffectRay ray{{0, 0, 0}, {0, 0, 10}};
    EXPECT_FALSE(EffectInstance::collisionCheck(ray));
    wall.layer = Zoz::LayerUtility::MapHit.Layer();
    EXPECT_TRUE(EffectInstance::collisionCheck(ray));
    EXPECT_NEAR(ray.hitPosition.z, 4.5f, 0.01f);
    EXPECT_NEAR(ray.hitNormal.z, -1, 0.01f);
    // Start and end are the same point in the middle of the wall, so the ray has no length and no
    // direction.
    EffectRay nowhere{{0, 0, 5}, {0, 0, 5}};
    EXPECT_FALSE(EffectInstance::collisionCheck(nowhere));

    auto& hit = root.AddChild("Hit").Add<EffectInstance>();
    hit.GetObject().SetPosition({0, -1, 4});
    scene.Frame(0.1f);
    scene.Frame(0.1f);
    std::vector<Spark> sparks;
    hit.AddSparks(sparks, hit.GetObject().WorldPose());
    // Without enough sparks the loop below would pass with nothing to check.
    EXPECT_GT(sparks.size(), 5u);
    for (const Spark& spark : sparks)  // none has flown through it
        EXPECT_FALSE(spark.place.z > 4.6f && std::abs(spark.place.x) < 0.4f && std::abs(spark.place.y) < 0.4f);
}

TEST_F(LightsAndEffectsTest, BloomKeepsItsPicturesAndTheirOrder) {
    auto& bloom = root.AddChild("Camera").Add<ImageEffects::Bloom>();
    const auto picture = Shared<RenderTarget>::Make(1280, 720);
    onScreenPass.Add(this, &LightsAndEffectsTest::OnPass);
    EXPECT_FALSE(bloom.OnRenderImageImpl(picture, *this));  // no shader
    EXPECT_EQ(steps, "");
    bloom.BloomShader = "Bloom";
    EXPECT_TRUE(bloom.OnRenderImageImpl(picture, *this));
    // Widths halve from 1280, down to 160 in the first row and 40 in the second. The camera must
    // be restored before pass 1, which has no target of its own.
    EXPECT_EQ(steps,
              "2:640 2:320 3:320 4:320 2:160 3:160 4:160 0:1280 "
              "2:640 2:320 3:320 4:320 2:160 3:160 4:160 2:80 3:80 4:80 2:40 3:40 4:40 camera 1 ");
    onScreenPass.Remove(this, &LightsAndEffectsTest::OnPass);
}
