/*
 * Checks how BlockArt builds scenery from text lists, switches it by the game clock and keeps it
 * across reloads. The fixture puts prefabs and lists into the resource cache, Build runs one
 * reload to its end, and Clock sets the hour and lets updates follow. Whatever a list names has to
 * be in the cache before Build runs, and the tests judge the outcome by looking up objects by name
 * under the scene root.
 */
#include "art/Models.h"
#include "core/assets/ResourceStore.h"
#include "core/settings/Config.h"
#include "engine/Effects.h"
#include "engine/SceneObject.h"
#include "field/blocks/BlockArt.h"
#include "models/GameDateTimeManager.h"
#include "protocol/gametime_struct.h"
#include "sound/SEGenerator.h"
#include "tests/GameTest.h"
#include "tests/core/TestFolder.h"
#include "tests/masterdata/MasterDataTest.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRootController.h"
#include "world/effects/PointLights.h"

using namespace Norwend::Zoz;

namespace {

class BlockArtTest : public GameTest {
protected:
    // The members are built before this body runs, so master data and art already exist here; the
    // prefabs need only be cached before the first Build.
    BlockArtTest() {
        GameDateTimeManager::SetInstance(Shared<GameDateTimeManager>::Make());
        GameDateTimeManager::GetInstance()->SyncServerDateTime({.minuterate = 1'000'000}, 0);
        scene.Root().AddChild("Effects").Add<EffectRootController>();
        Offer("House",
              [](SceneObject& house) { house.Add<MeshRenderer>().sharedMaterials = {Shared<Material>::Make()}; });
        Offer("Lamps_PL", [](SceneObject& lamps) {
            lamps.Add<Norwend::PointLightManager>();
            lamps.AddChild("Lamp").Add<Norwend::PointLight>().Radius = 5;
        });
        Offer("EP_7", [](SceneObject& fire) {
            fire.Add<EffectController>();
            fire.Add<EffectInstance>().duration = 0.5f;
        });
        Config::GetGameConfig().CacheMode.SetValue(GameConfig::CACHE_MODE_LV3);
    }
    static void Offer(const std::string& name, Models::Fill fill) {
        const auto prefab = Models::MakePrefab(std::move(fill));
        prefab->name = name + ".prefab";
        ResourceStore::Instance()->SaveResourceToCache("Art/" + name + ".prefab", prefab);
    }
    // The end holds the fields after the scale. For the house it is "18:00,6:00,,0,,,", so its
    // line closes with "1,1,1,18:00,6:00,,0,,,".
    static std::string Line(const std::string& name, const std::string& end = ",,,") {
        return "Assets/ExternalResources/Art/" + name + ".prefab,0,0,0,0,0,0,1,1,1," + end + "\n";
    }
    static void List(const std::string& name, const std::string& lines) {
        ResourceStore::Instance()->SaveResourceToCache(name + ".txt", Shared<TextAsset>::Make(lines));
    }
    void Build(const char* list, BlockArt::CacheType type) {
        HeldRoutine run(art.Reload({list}, type));
        while (run.Step())
            Frames();
    }
    // The art is a plain member here, so its OnUpdate is called by hand after each frame.
    void Clock(std::uint32_t hour) {
        GameDateTimeManager::GetInstance()->Set(hour, 0);
        for (int i = 0; i < 300; ++i) {
            Frames();
            art.OnUpdate();
        }
    }
    const TestFolder folder;
    const MasterData tables{kSampleWorld};
    BlockArt art;
};

}  // namespace

TEST_F(BlockArtTest, WhatHasHoursComesBackEachDayLitByItsLamps) {
    // The span runs over midnight: 12 lies outside it and 20 inside.
    const std::string night = "18:00,6:00,";
    // No prefab is offered for se_10010; its line has to yield an object named Sound.
    List("village", Line("Lamps_PL") + Line("House", night + ",0,,,") + Line("EP_7", night) + Line("se_10010", night));
    Clock(12);
    Build("village", 1);
    const auto is = [&](const char* name) { return scene.Root().FindDescendant(name)->IsActive(); };
    // Looked up once and still used after both days, so hiding the house must not destroy it.
    const auto* house = scene.Root().FindDescendant("House");
    for (int day = 0; day < 2; ++day) {
        Clock(12);
        EXPECT_FALSE(is("House") || is("EP_7") || is("Sound")) << day;
        Clock(20);
        ASSERT_TRUE(scene.Root().FindDescendant("EP_7"));
        EXPECT_TRUE(is("House") && is("EP_7") && is("Sound")) << day;
        EXPECT_TRUE(scene.Root().FindDescendant("EP_7")->Get<EffectInstance>().IsPlaying());
    }
    // The w is the Radius of 5 that the lamp was given, which has to reach the material of the
    // house.
    EXPECT_EQ(house->Find<MeshRenderer>()->GetMaterial()->Vector("_PointLight1_XYZ_R").w, 5);
}

TEST_F(BlockArtTest, AFieldThatGivesWayToBattlesComesBackWhole) {
    List("village", Line("House") + Line("EP_7"));
    List("arena", Line("House"));
    {
        // Dropped after two steps, this load never finishes. The later loads must not take the
        // half-built village for a whole one, which is why EP_7, the last in its list, is looked
        // for.
        HeldRoutine halfway(art.Reload({"village"}, 1));
        halfway.Step();
        Frames();
        halfway.Step();
    }
    Build("arena", 2);
    Build("village", 1);
    EXPECT_TRUE(scene.Root().FindDescendant("EP_7"));
    const Ref<SceneObject> village = art.Root();
    // Two battles in a row must not push out the village that was kept.
    Build("arena", 2);
    Build("arena", 2);
    Build("village", 1);
    // The same root shows that the village was reused, not built again, and the check below that
    // it was also switched on again.
    EXPECT_EQ(village, art.Root());
    ASSERT_TRUE(scene.Root().FindDescendant("EP_7"));
    EXPECT_TRUE(scene.Root().FindDescendant("EP_7")->IsActiveInHierarchy());
}
