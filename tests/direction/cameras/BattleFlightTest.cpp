#include "battle/party/BattleManager.h"
#include "battle/party/PlayerBattleData.h"
#include "battle/party/VictoryPose.h"
#include "characters/actions/ActionController.h"
#include "characters/actions/ActionData.h"
#include "characters/actions/ActionFiles.h"
#include "characters/actions/ActionIds.h"
#include "characters/looks/CharacterBase.h"
#include "characters/looks/CharacterModels.h"
#include "characters/parts/CharacterMaterialColorController.h"
#include "core/LayerUtility.h"
#include "core/assets/ResourceStore.h"
#include "direction/cameras/BattleCameraControl.h"
#include "direction/cameras/CameraComponent.h"
#include "direction/cameras/CameraRootComponent.h"
#include "engine/Collider.h"
#include "masterdata/lookups/Skills.h"
#include "tests/GameTest.h"
#include "tests/masterdata/MasterDataTest.h"
#include "world/states/ObjectStateController.h"

using namespace Norwend::Zoz;

// A camera that flies with a hero's skill.
class BattleFlightTest : public GameTest {
protected:
    BattleFlightTest() {
        scene.Root().Require<ResourceStore>();
        BattleManager::SetInstance(Shared<BattleManager>::Make());
        CameraAttributeHolder attributes;
        attributes.ControlType = CameraControlType::Battle;
        rig.AttachCameraControl(attributes);
        rig.Stop = false;
        Frames(2);
    }
    PlayerBattleData& MakeFighter(Vector3 place) {
        PlayerModelData look;
        look.fullBody = 101'0001'01;
        auto& data = NorwendObjectData::SetupObjectComponent<PlayerBattleData>(scene.Root().AddChild("Hero"),
                                                                               ObjectKind::BattlePlayer);
        static_cast<NorwendObjectData&>(data).Initialize();
        data.IdleActionID = ACTION_ID::B_IDLE;
        ActionFiles(ActionSet::BattlePlayer, look).LoadAction(*data.ActionCtrl);
        CharacterBase::BindModel(data, *CharacterModels::Make(look), look);
        data.MaxHp = 100;
        data.SetNowHp(100);
        data.IsEnable = true;
        data.GetObject().SetPosition(place);
        Frames(2);
        return data;
    }
    BattleCameraControl& Begin(PlayerBattleData& user, PlayerBattleData& target) {
        using namespace Norwend::ObjectState;
        const auto skill = SkillTableHelper::GetSkillData(7);
        user.StateCtrl->ForceChangeStateAndUpdate(OBJECT_STATE::SP_ATK_REMOTE, SkillExtend{skill, target, {}});
        ActionCameraEffectData flight;
        flight.HeavySkillAnimationCode = 1;
        float time = 0;
        auto& eye = *rig.GetCameraControl<BattleCameraControl>();
        eye.IsAutoPositioning = true;
        eye.PreparationSkillCameraAnimation(user, flight, time);
        eye.StartSkillCameraAnimation(user, flight);
        return eye;
    }
    void Fly(PlayerBattleData& user, PlayerBattleData& target) { ASSERT_TRUE(Begin(user, target).UseSkill); }
    const MasterData skills{R"({
        "SkillActionTable": {"71": {"code": 71, "actionFileId": 1001, "trackingTarget": 1}},
        "SkillTable": {"7": {"code": 7, "skillActions": [{"skillActionCode": 71, "groupCode": 1}]}}})"};
    CameraComponent& rig = *Build<CameraRootComponent>(scene.Root(), "CameraRoot").NormalCameraRoot;
};

TEST_F(BattleFlightTest, WhoStandsBeforeTheLensIsntSeen) {
    auto& user = MakeFighter({});
    auto& other = MakeFighter({0.9f, 0, -3.4f});  // where the flight begins
    auto& body = other.GetObject().AddChild("Body");
    body.layer = LayerUtility::Enemy.Layer();
    auto& box = body.Add<BoxCollider>();
    box.size = Vector3(1, 4, 1);
    Fly(user, other);
    Frames(5);
    EXPECT_FALSE(box.IsEnabled());  // it goes with the body
}

TEST_F(BattleFlightTest, WhoeverIsHitIsInThePictureToo) {
    auto& user = MakeFighter({});
    const Vector3 enemy{0, 0.5f, 2.5f};
    Fly(user, user);
    for (int i = 0; i < 16; ++i) {
        Wait(0.1f);
        const Vector3 place = Camera::Main()->WorldToViewportPoint(enemy);
        EXPECT_GT(place.z, 0);
        EXPECT_NEAR(place.x, 0.5f, 0.4f) << i;
        EXPECT_NEAR(place.y, 0.5f, 0.3f) << i;
    }
}

// Only a flight shows him from so near.
TEST_F(BattleFlightTest, AFriendInTheCornerOfTheLensFades) {
    auto& user = MakeFighter({});
    auto& healer = MakeFighter({});
    healer.PlayerID = 1;
    auto& eye = *rig.GetCameraControl<BattleCameraControl>();
    eye.IsAutoPositioning = false;
    BattleManager::GetInstance()->AddCharacterList(healer);
    Wait(1);
    EXPECT_EQ(healer.ColorCtrl->TargetAlpha(), 1);
    const Vector3 lens = Camera::Main()->GetObject().Position();
    const auto standAt = [&](float before) {
        healer.GetObject().SetPosition({lens.x, 0, lens.z + before});
        Frames(3);
        return Camera::Main()->WorldToViewportPoint(healer.GetObject().Position()).y;
    };
    float before = 1;
    while (standAt(before) < -0.05f)
        before += 0.1f;
    EXPECT_LT(standAt(before), 0);
    EXPECT_EQ(healer.ColorCtrl->TargetAlpha(), 1);  // only his feet are cut off
    standAt(1);
    EXPECT_EQ(healer.ColorCtrl->TargetAlpha(), 0);
    Fly(healer, user);
    Frames(3);
    EXPECT_EQ(healer.ColorCtrl->TargetAlpha(), 1);
}

TEST_F(BattleFlightTest, BesideAGiantThereIsNoRoomForIt) {
    auto& user = MakeFighter({});
    auto& giant = MakeFighter({2, 0, 0});
    giant.TeamId = BattleManager::GetInstance()->SelfTeamID + 1;
    giant.BodyRadius = 1.5f;
    BattleManager::GetInstance()->AddCharacterList(giant);
    EXPECT_FALSE(Begin(user, giant).UseSkill);
}

TEST_F(BattleFlightTest, ItEndsBeforeAVictoryIsSeen) {
    auto& user = MakeFighter({6, 0, 3});
    Fly(user, user);
    Wait(0.5f);
    rig.Stop = true;
    VictoryPose().Take();
    const Vector3 place = rig.GetObject().Position();
    Wait(3);
    EXPECT_LT(Distance(rig.GetObject().Position(), place), 0.01f);
}

TEST_F(BattleFlightTest, ItStaysBeforeWalls) {
    auto& user = MakeFighter({});
    auto& wall = scene.Root().AddChild("Wall");
    wall.layer = LayerUtility::MapHit.Layer();
    wall.SetPosition({4, 0, 0});  // the flight reaches further
    wall.Add<BoxCollider>().size = Vector3(2, 20, 20);
    rig.GetCameraControl<BattleCameraControl>()->SetMapSize({30, 30});
    Fly(user, user);
    float furthest = 0;
    for (int i = 0; i < 20; ++i) {
        Wait(0.1f);
        furthest = std::max(furthest, rig.GetObject().Position().x);
    }
    EXPECT_GT(furthest, 2);
    EXPECT_LT(furthest, 3);
}
