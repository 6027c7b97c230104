/*
 * Takes effects through their life: requested by id, loaded, played, put to sleep, woken for a
 * later request and finally deleted. Requests go to the root controller, which reports back
 * through a notification, and Make waits for that. An effect with a target also has a transform
 * controller that follows it and ends the effect with it. Other tests add controllers for chains,
 * weapons, lamps, lines and gates to an object and look at what appears in the scene. Waiting
 * moves the frames, while the server clock is moved by hand to make sleepers old.
 */
#include "battle/party/PlayerBattleData.h"
#include "characters/actions/MotionController.h"
#include "core/LayerUtility.h"
#include "core/constants/EffectID.h"
#include "core/settings/Config.h"
#include "direction/cameras/CameraComponent.h"
#include "direction/cameras/CameraRootComponent.h"
#include "engine/Animation.h"
#include "engine/Effects.h"
#include "engine/Physics.h"
#include "field/weather/WeatherManager.h"
#include "masterdata/ModelZodoEffectData.h"
#include "masterdata/Rows.h"
#include "masterdata/WeatherData.h"
#include "tests/GameTest.h"
#include "tests/core/ServerClock.h"
#include "tests/core/TestFolder.h"
#include "tests/masterdata/MasterDataTest.h"
#include "tests/world/InWorld.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRootController.h"
#include "world/effects/EffectTargetController.h"
#include "world/effects/EffectTransformController.h"
#include "world/effects/EnigumaController.h"
#include "world/effects/EquipmentEffectController.h"
#include "world/effects/ModelZodoEffectController.h"
#include "world/effects/MoveLineEffectController.h"
#include "world/effects/WarpEffectController.h"

using namespace Norwend::Zoz;

namespace {

// It is Tracked because the fixture itself is handed over with its callbacks.
class EffectsTest : public GameTest, public Tracked {
protected:
    // root is declared last, so folder, tables and clock are there before the controller is added.
    EffectsTest() : root(scene.Root().AddChild("Effects").Add<EffectRootController>()) {}

    // As soon as it is there.
    Ref<EffectController> Make(const EffectRequest& request) {
        Ref<EffectController> made;
        // Kept apart from the effect, because a refused request is answered too, with an empty
        // Ref. Without it such an answer would look like none at all.
        bool isThere = false;
        const EffectLoadNotification notify(this, [&](Ref<EffectController> effect) {
            made = effect;
            isThere = true;
        });
        // An effect with a target needs the call that also gives it a transform controller.
        if (request.target || request.targetObjectData)
            root.CreateTransformEffectToController(request, notify);
        else
            root.CreateEffectToController(request, notify);
        // The answer may come within the call or some frames later; after 60 frames the test fails
        // instead of hanging.
        for (int i = 0; i < 60 && !isThere; ++i)
            Frames();
        EXPECT_TRUE(isThere);
        return made;
    }
    std::size_t Count(int id) const {
        const auto all = scene.FindAll<EffectController>();
        return static_cast<std::size_t>(
            std::count_if(all.begin(), all.end(), [id](const auto* effect) { return effect->EffectId == id; }));
    }
    // A body with two bones.
    SceneObject& MakeModel(SceneObject& parent) {
        auto& model = parent.AddChild("Model");
        auto& hip = model.AddChild("Hips");
        auto& hand = hip.AddChild("RightHand_01");
        // The hand is one above the hip, which shows whether an effect follows the bone or only
        // the model.
        hand.SetLocalPosition({0, 1, 0});
        model.AddChild("Body").Add<SkinnedRenderer>().SetBones(hip, {&hip, &hand});
        return model;
    }

    const TestFolder folder;
    const MasterData tables{kSampleWorld};
    ServerClock clock{1'700'000'000'000};
    EffectRootController& root;
};

}  // namespace

TEST_F(EffectsTest, OneThatSleepsIsWokenAsNew) {
    const auto first = Make({.id = 7, .loop = true, .position = Vector3(1, 2, 3)});
    ASSERT_TRUE(first);
    first->OnFinished = {this, [](EffectController&) { ADD_FAILURE() << "that was another's"; }};
    // The scale and the reason for hiding are left behind by the first use; the second must not
    // inherit them.
    first->GetObject().SetLocalScale({9, 9, 9});
    first->SetEffectEnable(false, EffectController::HiddenWithTarget);
    // Once taken back, the callback must be reached neither by the sleep nor by the next use of
    // the same object.
    first->OnFinished = {};
    first->Dormancy();
    Frames();
    EXPECT_FALSE(first->GetObject().IsActive());

    const auto second = Make({.id = 7, .playSpeed = 2, .position = Vector3(4, 5, 6)});
    EXPECT_EQ(second, first);
    EXPECT_EQ(second->GetObject().Position(), Vector3(4, 5, 6));
    EXPECT_EQ(second->GetObject().LocalScale(), Vector3::One());
    EXPECT_TRUE(second->GetObject().Get<EffectInstance>().IsSeen());
    // Only a sleeper with the same id is used again: the first request finds it playing, the
    // second wants another id.
    EXPECT_NE(Make({.id = 7}), first);  // it plays
    EXPECT_NE(Make({.id = 8}), first);
    Wait(0.7f);  // half as long as usual
    EXPECT_FALSE(second->IsPlaying());
}

TEST_F(EffectsTest, SleepersGoWhenNobodyWantsThem) {
    const auto once = Make({.id = 7}), oftener = Make({.id = 8});
    Wait(2);
    ASSERT_TRUE(once && oftener && once->IsDormancy());
    // Being used again starts the wait anew, so this one falls asleep later than the other.
    EXPECT_EQ(Make({.id = 8}), oftener);
    Wait(2);
    // 45 are enough for the one that has slept since its first use, but not for the one woken in
    // between; 10 more are enough for that too. Each time frames must pass before the sleepers are
    // gone.
    clock.Advance(45);
    Wait(1.1f);
    EXPECT_FALSE(once);
    EXPECT_TRUE(oftener);
    clock.Advance(10);
    Wait(1.1f);
    EXPECT_FALSE(oftener);
}

TEST_F(EffectsTest, ALoopFadesAtItsEnd) {
    const auto effect = Make({.id = 7, .loop = true});
    Wait(3);
    int ends = 0;
    effect->OnFinished = {this, [&](EffectController&) { ++ends; }};
    effect->OnDormancy();
    // The second call changes nothing. The end is reported at once and only once, while the object
    // stays active to fade and sleeps about a second later.
    effect->OnDormancy();
    EXPECT_EQ(ends, 1);
    EXPECT_TRUE(effect->IsDormancyRequest() && effect->GetObject().IsActive());
    Wait(1.1f);
    EXPECT_TRUE(effect->IsDormancy());
    EXPECT_EQ(ends, 1);
}

TEST_F(EffectsTest, ThePlayerChoosesWhatIsSeenAndFromHowFar) {
    const MasterData options(
        R"({"EffectOptionTable": {"7": {"code": 7, "level": 6}, "8": {"code": 8, "level": 0, "range": 10},
                                  "9": {"code": 9, "level": 0, "range": 1000}}})");
    auto& camera = *Build<CameraRootComponent>(scene.Root(), "CameraRoot").NormalCameraRoot;
    camera.AttachCameraControl({});
    camera.SetTargetObject(scene.Root().AddChild("Player"));
    Frames();
    const Vector3 far(0, 0, 40), near(0, 0, 12);  // the player wants to see 15 metres
    EXPECT_FALSE(root.EffectOptionCheck(7, near));
    // The range of 10 in the row doesn't hold back an effect at 12, since the player's 15 reaches
    // farther.
    EXPECT_TRUE(root.EffectOptionCheck(8, near) && root.EffectOptionCheck(8, {}));
    EXPECT_FALSE(root.EffectOptionCheck(8, far));
    // A range of 1000 in the row reaches beyond the player's 15, and an id without a row isn't
    // limited at all.
    EXPECT_TRUE(root.EffectOptionCheck(9, far) && root.EffectOptionCheck(10, far));
    Config::GetGameConfig().EffectRangeIndex.SetValue(3);
    EXPECT_TRUE(root.EffectOptionCheck(8, far));
    // The request is answered, but with no effect, because the level of its row is refused.
    EXPECT_FALSE(Make({.id = 7}));
}

TEST_F(EffectsTest, EffectsFollowBonesAndEndWithTheirTarget) {
    auto& data = InWorld<NorwendObjectData>();
    data.Initialize();
    auto& model = MakeModel(data.GetObject());
    const auto effect = Make({.id = 7, .loop = true, .targetObjectData = data, .positionOffSet = {0, 0, 2}});
    ASSERT_TRUE(effect && effect->myTransformCtrl);
    EXPECT_EQ(data.AttachedEffectTransformCtrl.size(), 1u);
    // The bone is called RightHand_01, so a name without its ending has to be enough.
    effect->myTransformCtrl->targetBoneName = "RightHand";
    data.GetObject().SetPosition({5, 0, 0});
    Frames(3);
    // 5 from the object, 1 from the hand above the hip and 2 from the offset.
    EXPECT_EQ(effect->GetObject().Position(), Vector3(5, 1, 2));

    auto& ring = effect->GetObject().AddChild("Ring").Add<MeshRenderer>();
    // Below the bone the effect is part of the body, so hiding and showing the body reaches it and
    // its ring too. Both must be back afterwards.
    effect->GetObject().SetParent(*model.FindDescendant("RightHand_01"));
    data.SetVisible(false);
    data.SetVisible(true);
    EXPECT_TRUE(ring.IsEnabled() && effect->GetObject().IsActive());
    // It has to leave the bone again, or it would be destroyed together with the model below
    // instead of ending by itself.
    effect->GetObject().SetParent(root.GetObject());

    const auto& look = effect->GetObject().Get<EffectInstance>();
    // The effect is no child of the model now, so it must notice by itself that its target is
    // hidden.
    model.SetActive(false);
    Frames(2);
    EXPECT_FALSE(look.IsSeen());
    model.SetActive(true);
    Frames(2);
    EXPECT_TRUE(look.IsSeen());
    // Model and bone both change, so it doesn't matter which of them the effect takes its layer
    // from.
    model.layer = LayerUtility::UiModel.Layer();
    model.FindDescendant("RightHand_01")->layer = LayerUtility::UiModel.Layer();
    Frames();
    EXPECT_EQ(effect->GetObject().layer, LayerUtility::UiModel.Layer());

    // Losing the target lets the effect fade and sleep, and its controller leaves the list of the
    // data.
    model.DestroyNow();
    Wait(1.2f);
    EXPECT_TRUE(effect->IsDormancy());
    EXPECT_TRUE(data.AttachedEffectTransformCtrl.empty());
    EXPECT_EQ(effect->myTransformCtrl->targetBoneName.Get(), "");  // the next one may want another
}

TEST_F(EffectsTest, WhatBelongsToSomebodyForGoodIsSpared) {
    auto& target = scene.Root().AddChild("Somebody");
    const auto lasting = Make({.id = 7, .loop = true, .target = target});
    const auto other = Make({.id = 8, .loop = true, .target = target}), normal = Make({.id = 9, .loop = true});
    // This flag alone decides in which of the two lists an effect with a target appears. The
    // normal one has no target and is in neither.
    lasting->myTransformCtrl->isPresistentEffect = true;
    EXPECT_EQ(root.GetTransformEnchantEffects(), std::vector{lasting->myTransformCtrl});
    EXPECT_EQ(root.GetTransformEffects(), std::vector{other->myTransformCtrl});
    root.ForceDormancy(EffectDeleteType::PresistentEffectExclusion);
    EXPECT_TRUE(other->IsDormancy() && normal->IsDormancy() && !lasting->IsDormancy());
    // Deleting also takes those that are already asleep, while ForceDormancy leaves them in
    // existence.
    root.DeleteAllEffect(EffectDeleteType::PresistentEffectExclusion);
    EXPECT_TRUE(lasting && !other && !normal);
    // The deleted sleeper must not be handed out again; a new effect has to come.
    EXPECT_TRUE(Make({.id = 9}));
    root.DeleteAllEffect(EffectDeleteType::All);
    EXPECT_FALSE(lasting);
}

TEST_F(EffectsTest, OneBetweenTwoReachesFromTheFirstToTheSecond) {
    auto &from = InWorld<PlayerBattleData>(), &to = InWorld<PlayerBattleData>();
    auto& object = scene.Root().AddChild("Chain");
    auto& chain = object.Add<EffectTargetController>();
    auto& aim = object.AddChild("Aim");
    chain.aimTransform.Set(&aim);
    chain.lengthMin = 1;
    chain.lengthMax = 5;
    auto& effect = object.Add<EffectController>();
    effect.Initialize(7);
    effect.Begin(true);
    from.GetObject().SetPosition({1, 0, 0});
    to.GetObject().SetPosition({1, 0, 3});
    chain.AttachSource(from);
    chain.AttachTarget(to);
    // The distance of 3 lies within the limits, so the aim is exactly at the target, and that
    // without waiting for a frame.
    EXPECT_LT(Distance(aim.Position(), {1, 0, 3}), 0.001f);
    // A distance of 0.5 is stretched to 1 and puts the aim at x = 0; one of 20 is cut to 5 and
    // puts it at x = -4.
    for (const auto& [distance, length] : {std::pair{0.5f, 1.0f}, {20, 5}}) {
        to.GetObject().SetPosition({1 - distance, 0, 0});
        Frames();
        EXPECT_LT(Distance(aim.Position(), {1 - length, 0, 0}), 0.001f);
    }
    // Taken beforehand, because the effect itself can't be asked once it has ended with its
    // source.
    const Life life = effect.GetLife();
    from.GetObject().DestroyNow();
    Frames(2);
    EXPECT_FALSE(IsAlive(life));
}

TEST_F(EffectsTest, ABladeBurnsInTheHandOfWhoOwnsIt) {
    auto& data = InWorld<NorwendObjectData>();
    data.Initialize();
    auto& model = MakeModel(data.GetObject());
    auto& motion = model.Require<MotionController>();
    auto& effects = data.GetObject().Add<EquipmentEffectController>();
    constexpr int kFire = 10005011;
    effects.OnResetModel(data, motion, {.personCode = 1020, .weaponRight = 20003}, true);
    Frames(5);
    EXPECT_FALSE(effects.IsLoading());
    ASSERT_EQ(effects.WeaponAttachedEffectControllers().size(), 1u);
    const auto fire = effects.WeaponAttachedEffectControllers()[0];
    EXPECT_EQ(fire->ModelID, 20003u);
    EXPECT_TRUE(fire->IsEqualsTarget(*model.FindDescendant("RightHand_01")));
    // An empty look with false as the last argument leaves the weapon's effect as it is.
    effects.OnResetModel(data, motion, {}, false);                      // the same model
    root.DeleteAllEffect(EffectDeleteType::PresistentEffectExclusion);  // of the last place
    Frames(2);
    // Exactly one: it was spared by the deletion, and the second reset didn't add another.
    EXPECT_EQ(Count(kFire), 1u);
    // The weapon is the same and only the person differs, so the effect depends on both.
    effects.SetupEffects({.personCode = 1030, .weaponRight = 20003});
    Wait(1.5f);
    EXPECT_EQ(Count(kFire), 0u);
}

TEST_F(EffectsTest, LampsOfAModelAreLitWhileItIsDark) {
    WeatherManager::SetInstance(Shared<WeatherManager>::Make());
    // The manager keeps the data, and the reference lets the test change the light while the
    // controller is running.
    auto& weather = *(WeatherManager::GetInstance()->nowWeatherData = Shared<NorwendData::WeatherData>::Make());
    auto& data = InWorld<NorwendObjectData>();
    data.Initialize();
    auto& lamps = data.GetObject().Add<ModelZodoEffectController>();
    const NorwendData::ModelZodoEffectData& row = Tables().NorwendZodoEffectTable.Find(3000100201)[0];
    lamps.Initialize(data);
    lamps.AddFixingZodoEffects({&row});
    const auto countAt = [&](std::uint8_t level) {
        weather.weatherLightingLevel = level;
        // Long enough for a lamp to appear or to fade away.
        Wait(2.5f);
        return Count(static_cast<int>(row.effectCode));
    };
    EXPECT_EQ(countAt(0), 0u);
    EXPECT_EQ(countAt(1), 1u);
    // Getting darker still must not light a second lamp.
    EXPECT_EQ(countAt(2), 1u);
    // The controller has to notice that its lamp is gone and light it again, although the level
    // stays the same.
    root.DeleteAllEffect(EffectDeleteType::All);  // by somebody else
    EXPECT_EQ(countAt(2), 1u);
    EXPECT_EQ(countAt(0), 0u);
}

TEST_F(EffectsTest, TheLineOfAWayGetsShorter) {
    using enum MoveLineEffectController::UseType;
    auto& walker = scene.Root().AddChild("Walker");
    auto& lines = walker.Add<MoveLineEffectController>();
    const auto shown = [&]() -> std::vector<Vector3> {
        Frames(3);
        const auto* line = scene.Find<LineRenderer>();
        return line ? line->positions : std::vector<Vector3>();
    };
    const MoveLineEffectController::Points way{{0, 0, 0}, {0, 0, 2}, {0, 0, 4}, {0, 0, 6}};
    lines.Set(AutoMove, way, true);
    // The four points and the place of the walker in front of them.
    EXPECT_EQ(shown().size(), 5u);
    walker.SetPosition({0, 0, 2.5f});
    // The points at 0 and 2 are behind the walker and drop out; the line begins where it stands,
    // 0.3 above the points.
    EXPECT_EQ(shown(), (std::vector<Vector3>{{0, 0.3f, 2.5f}, {0, 0.3f, 4}, {0, 0.3f, 6}}));
    lines.Set(TutorialMove, {{9, 0, 9}}, false);
    // While both ways are set the tutorial's is shown; once it is cleared, the other one is back
    // without being set again.
    EXPECT_EQ(shown().back(), Vector3(9, 0.3f, 9));
    lines.Clear(TutorialMove);
    EXPECT_EQ(shown().back(), Vector3(0, 0.3f, 6));
    LayGround(1);
    // The plane's top is at 1. The gap from 4 to 6 gets a point in its middle, at 1 + 0.3, while
    // the gap of 1.5 before it gets none.
    EXPECT_EQ(shown(), (std::vector<Vector3>{{0, 0.3f, 2.5f}, {0, 0.3f, 4}, {0, 1.3f, 5}, {0, 0.3f, 6}}))
        << "a hill between two points";
    lines.Clear(AutoMove);
    EXPECT_TRUE(shown().empty());
    EXPECT_FALSE(lines.GetPoints(AutoMove));
}

TEST_F(EffectsTest, AWarpGateIsAsWideAsItsPlaceAndStandsOnTheGround) {
    LayGround(-2);
    auto& place = scene.Root().AddChild("Place");
    place.SetLocalScale({3, 2, 1});
    auto& object = place.AddChild("Gate");
    auto& gate = object.Add<WarpEffectController>();
    gate.m_RelativeDistance = 0.5f;
    gate.m_PassableEffectID = 7;
    gate.m_CanNotPassEffectID = 8;
    for (const bool isPassable : {true, false}) {
        gate.IsPassable = isPassable;
        // Asks for the row to be built again, now with the other effect. There must be seven once
        // more, not fourteen.
        gate.IsReset = true;
        Frames(5);
        // A width of 3 at steps of 0.5 has six gaps and so seven effects, from -1.5 to 1.5. The
        // loop below relies on that number.
        ASSERT_EQ(object.Children().size(), 7u);
        for (std::size_t i = 0; i < 7; ++i)
            EXPECT_LT(Distance(object.Children()[i]->Position(), {-1.5f + 0.5f * static_cast<float>(i), -1, 0}), 0.01f);
    }
}

TEST_F(EffectsTest, WhatIsForSomebodyWhoHasGoneEnds) {
    auto& walker = scene.Root().AddChild("Walker");
    const EffectRequest request{.id = 7, .loop = true, .target = walker};
    walker.DestroyNow();
    Ref<EffectController> ring;
    // Called directly and not through Make, so that the path for a target is taken even though the
    // target is already gone.
    root.CreateTransformEffectToController(request, {this, [&](Ref<EffectController> effect) { ring = effect; }});
    Wait(1.5f);
    EXPECT_EQ(Count(7), 0u);
}

TEST_F(EffectsTest, ATriggerLeadsToTheNextPartAndANewUseToTheFirst) {
    const auto effect = Make({.id = Norwend::EffectID::NorwendFacilityBuildUp1, .loop = true, .position = Vector3()});
    using enum EffectLook;
    // Gives the looks that can be seen after two frames. Comparing the whole list also shows that
    // the part before has gone.
    const auto seen = [&] {
        Frames(2);
        std::vector<EffectLook> looks;
        for (const auto* look : effect->GetObject().FindAllBelow<SeenEffect>())
            if (look->IsSeen())
                looks.push_back(look->look);
        return looks;
    };
    EXPECT_EQ(seen(), std::vector{Dust});
    effect->KickTrigger(2);
    EXPECT_EQ(seen(), std::vector{Heal});
    // This trigger waits for the end: OnDormancy sets it off, so Smoke is seen before the effect
    // sleeps.
    effect->SetFinishKickTrigger(3);
    effect->IsCashe = true;
    effect->OnDormancy();
    EXPECT_EQ(seen(), std::vector{Smoke});
    Wait(1.5f);
    EXPECT_TRUE(effect->IsDormancy());
    // The new use must begin with the first part again, not with the one that was seen last.
    effect->RecycleInitialize({.loop = true});
    EXPECT_EQ(seen(), std::vector{Dust});
    effect->KickTrigger(2);
    EXPECT_TRUE(effect->GetObject().FindBelow<EffectInstance>()->loop);  // again
}

TEST_F(EffectsTest, TheGlowOfAnEnigmaRunsToItsEnd) {
    auto& object = scene.Root().AddChild("Enigma");
    auto& skin = object.Add<SkinnedRenderer>();
    const auto plain = Shared<Material>::Make(), clear = Shared<Material>::Make();
    plain->shader = "Plain";
    clear->shader = "Clear";
    skin.sharedMaterials = {plain};
    auto& enigma = object.Add<EnigumaController>();
    enigma.normalMaterial = plain;
    enigma.transMaterial = clear;
    // The renderer goes in together with its life.
    enigma.changeSkinMeshRenders.refs = {{&skin, &skin, skin.GetLife()}};
    const auto offset = [&] { return skin.GetMaterial()->Get<Vector4>("_MaskTexOffset").y; };
    scene.Frame(10);
    EXPECT_NEAR(offset(), 0, 0.001f);
    enigma.ChangeTransparencyMaterial(true);
    EXPECT_EQ(skin.GetMaterial()->shader, "Clear");
    // The offset counts from the change of material: 5 make 0.05, and the 10 before it add
    // nothing.
    scene.Frame(5);
    EXPECT_NEAR(offset(), 0.05f, 0.001f);
    scene.Frame(200);
    // At the same pace it would be far above 1 by now; the run is over and leaves exactly -1.
    EXPECT_EQ(offset(), -1);
}
