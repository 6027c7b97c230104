/*
 * Puts players, monsters, villagers, servants and norwends on a flat plain and checks how they
 * walk, look, follow, make way and leave traces. The fixture builds the managers and supplies
 * tables, a server clock and sample records; its makers build a character from a record and enter
 * it in the field. Tests then send notices as a server would, or set objects down directly, and
 * compare places, angles, states and shown models. Changes take effect as frames pass, so the
 * waits and their lengths are part of what is tested.
 */
#include "characters/actions/ActionController.h"
#include "characters/actions/ActionIds.h"
#include "characters/actions/MotionController.h"
#include "characters/looks/EventCharacters.h"
#include "characters/looks/FieldFishPlayerCharacter.h"
#include "characters/looks/FieldMobCharacter.h"
#include "characters/looks/FieldNorwendParts.h"
#include "characters/looks/FieldPlayerCharacters.h"
#include "characters/looks/NorwendCharacter.h"
#include "characters/looks/PlayerModelLoader.h"
#include "characters/looks/RangeSwitchModelControlBase.h"
#include "characters/parts/CharaMaterialControl.h"
#include "characters/parts/CharacterMaterialColorController.h"
#include "characters/parts/MobPartObjectController.h"
#include "core/LayerUtility.h"
#include "core/NetworkManager.h"
#include "core/settings/Config.h"
#include "devtools/FieldRecords.h"
#include "direction/cameras/CameraComponent.h"
#include "direction/cameras/CameraRootComponent.h"
#include "engine/Camera.h"
#include "engine/CharacterController.h"
#include "engine/Collider.h"
#include "engine/Rendering.h"
#include "engine/ShapeText.h"
#include "field/blocks/ActiveBlockEventLocation.h"
#include "field/blocks/BlockManager.h"
#include "field/blocks/MapGroundAttributeSetting.h"
#include "field/scene/FieldManager.h"
#include "field/weather/WeatherManager.h"
#include "masterdata/BattleTableData.h"
#include "masterdata/CharacterData.h"
#include "masterdata/MapGroundAttributeInfo.h"
#include "masterdata/NorwendLevelTableData.h"
#include "masterdata/OBJECT_APPEARANCE_TYPE.h"
#include "masterdata/WeatherData.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/norwend/NorwendInventoryInfos.h"
#include "protocol/item_struct.h"
#include "protocol/vector3_direction_struct.h"
#include "tests/GameTest.h"
#include "tests/core/ServerClock.h"
#include "tests/core/TestFolder.h"
#include "tests/masterdata/MasterDataTest.h"
#include "tests/world/InWorld.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRootController.h"
#include "world/objects/AnotherPlayerFieldData.h"
#include "world/objects/EventCharacterData.h"
#include "world/objects/FieldFishCharcterData.h"
#include "world/objects/MobFieldData.h"
#include "world/objects/NorwendFieldData.h"
#include "world/objects/NorwendMoveController.h"
#include "world/objects/NorwendPartsController.h"
#include "world/objects/NpcFieldData.h"
#include "world/objects/RemoteObjectController.h"
#include "world/objects/SelfPlayerFieldData.h"
#include "world/objects/ServantFieldData.h"
#include "world/objects/ServantMoveController.h"
#include "world/states/ObjectStateController.h"

using namespace Norwend;
using namespace Norwend::Zoz;
using enum Norwend::ObjectState::OBJECT_STATE;

namespace {

// A plain with everybody of the records on it.
class FieldObjects : public GameTest {
protected:
    using Path = RemoteObjectController::Path;

    // The instance is set before field is used, because field looks it up anew at each call.
    FieldObjects() {
        LayGround();
        FieldManager::SetInstance(Shared<FieldManager>::Make());
        field->ObjectPoolControl.InitializeManager(scene.Root());
        BlockManager::SetInstance(Shared<BlockManager>::Make());
    }
    // Wires the mover, enables the data and lists it with the field, in this order, so that the
    // field meets a character that can already be sent about. Servants and norwends in the tests
    // below are mostly made without it.
    template <class Data>
    Data& Enter(Data& data) {
        data.RemoteCtrl = data.GetObject().template Require<RemoteObjectController>();
        data.IsEnable = true;
        field->AddCharacterList(data);
        return data;
    }
    // Beyond entering him, this makes him the field's own player, from whom the distances to
    // monsters are measured further down.
    SelfPlayerFieldData& MakeSelf() {
        auto& self = Enter(FieldSelfPlayerCharacter::MakePlayerCharacter(records.self, {}));
        field->Self = self;
        return self;
    }
    AnotherPlayerFieldData& MakeAnother() {
        return Enter(FieldAnotherPlayerCharacter::MakePlayerCharacter(records.another));
    }
    MobFieldData& MakeMob() { return Enter(*FieldMobCharacter::MakeCharacter(records.monsters[0], {})); }
    // Seconds until it has arrived.
    float Walk(FieldObjectData& who, const Path& path, float seconds, bool isOwn = false) {
        // The notice names a moment of arrival in server milliseconds, not a duration: 3 seconds
        // become now + 3000.
        const auto arrival = GameTime::Now().ConvertToServerTime() + static_cast<std::uint64_t>(seconds * 1000);
        who.RemoteCtrl->OnRecvMoveNotify(arrival, {}, path, false, isOwn);
        int frames = 0;
        // Gives up after 1200 frames, so that one who never arrives yields a time far too long
        // instead of hanging the test. One who has already arrived yields 0.
        while (!who.RemoteCtrl->isArrived() && ++frames < 1200)
            Frames();
        return static_cast<float>(frames) * kFrame;
    }

    const TestFolder folder;
    const MasterData tables{kSampleWorld};
    const ServerClock clock{1'700'000'000'000};
    FieldRecords records{{}};
    // Fetches the current manager at each use instead of keeping one, so it can be a member
    // although the instance is set later, in the constructor.
    struct {
        FieldManager* operator->() const { return FieldManager::GetInstance().Get(); }
    } field;
};

Vector3 Place(const FieldObjectData& data) {
    return data.GetObject().Position();
}

}  // namespace

// ---- Ways

TEST_F(FieldObjects, APathTakesAsLongAsTheServerSays) {
    auto& mob = MakeMob();
    Frames(2);
    const Vector3 here = Place(mob);
    Path path;  // with points as close as those of a curve
    // 61 points 0.1 apart make 6 metres, to be walked in 3 seconds. Time lost at each point would
    // add up and break the limit of 0.06 s.
    for (int i = 0; i <= 60; ++i)
        path.push_back(NetworkManager::c3sVector(here + Vector3(0.1f * static_cast<float>(i), 0, 0)));
    EXPECT_NEAR(Walk(mob, path, 3), 3, 0.06f);
    EXPECT_NEAR(Place(mob).x, here.x + 6, 0.01f);
    EXPECT_NEAR(Place(mob).y, 0, 0.01f);
    // Time to come to rest after the arrival. Angles count from +z, so a way along +x leaves it
    // facing 90 degrees.
    Frames(40);
    EXPECT_EQ(mob.StateCtrl->GetActiveState(), IDLE);
    EXPECT_NEAR(mob.GetObject().Angles().y, 90, 0.1f);

    auto& hill = scene.Root().AddChild("Hill");  // begins where the monster stands, and rises by half a metre each
    hill.layer = LayerUtility::MapHit.Layer();
    hill.SetPosition(Place(mob));
    // A rise of 0.5 per metre is an angle of about 26.6 degrees. Eight metres along x then lie 4
    // metres up, which is the point called top.
    hill.SetLocalAngles({0, 0, std::atan(0.5f) * Maths::kRadiansToDegrees});
    hill.Add<BoxCollider>().size = Vector3(40, 0.02f, 4);
    const Vector3 top = Place(mob) + Vector3(8, 4, 0);
    EXPECT_NEAR(Walk(mob, {NetworkManager::c3sVector(Place(mob)), NetworkManager::c3sVector(top)}, 3), 3, 0.06f);
    EXPECT_NEAR(Distance(Place(mob), top), 0, 0.05f);
}

TEST_F(FieldObjects, WhoHearsOfAnArrivalMaySendItOn) {
    struct Patrol : Tracked {
        // Sends the monster on from inside the notice of its arrival. The first order leads to x =
        // 3, the first two arrivals send it to 1 and then to 2, and the third lets it rest: three
        // rounds, x = 2, facing 270.
        void OnArrived() {
            if (++rounds < 3)
                mob->RemoteCtrl->OnRecvMoveCancelNotify({static_cast<float>(rounds), 0, 0, 270});
        }
        Ref<MobFieldData> mob;
        int rounds = 0;
    } patrol;
    auto& mob = MakeMob();
    Frames(2);
    patrol.mob = mob;
    mob.RemoteCtrl->onMoveArrived.Add(&patrol, &Patrol::OnArrived);
    mob.RemoteCtrl->OnRecvMoveCancelNotify({3, 0, 0, 90});
    Wait(8);
    EXPECT_EQ(patrol.rounds, 3);
    EXPECT_NEAR(Place(mob).x, 2, 0.01f);
    EXPECT_NEAR(mob.GetObject().Angles().y, 270, 0.1f);
    EXPECT_EQ(mob.StateCtrl->GetActiveState(), IDLE);
}

TEST_F(FieldObjects, ThePlayerStartsRunsAndBrakes) {
    auto& self = MakeSelf();
    Wait(0.5f);
    ASSERT_TRUE(self.MotionCtrl);
    const Vector3 here = Place(self);
    // Gathered frame by frame, because the start and the brake play for a short while and a look
    // at the end would find neither.
    std::set<MOTION_ID> motions;
    self.RemoteCtrl->OnRecvMoveNotify(
        GameTime::Now().ConvertToServerTime() + 2000, {},
        {NetworkManager::c3sVector(here), NetworkManager::c3sVector(here + Vector3(0, 0, 8))}, false, true);
    // Ends at the arrival, so the braking motion expected below has to begin before he is there.
    for (int i = 0; i < 300 && !self.RemoteCtrl->isArrived(); ++i) {
        Frames();
        if (const auto motion = self.MotionCtrl->NowMotion())
            motions.insert(*motion);
    }
    Wait(1.5f);
    EXPECT_TRUE(motions.contains(MOTION_ID::F_RUN_S_L3) || motions.contains(MOTION_ID::F_RUN_S_R3));  // he looked away
    EXPECT_TRUE(motions.contains(MOTION_ID::F_RUN));
    EXPECT_TRUE(motions.contains(MOTION_ID::F_RUN_E_L));
    EXPECT_EQ(self.StateCtrl->GetActiveState(), IDLE);
    EXPECT_NEAR(Place(self).z, here.z + 8, 0.4f);
    EXPECT_NEAR(Place(self).y, 0, 0.1f);
}

TEST_F(FieldObjects, MovesWaitForTheirObjectAndBadOnesAreLeftOut) {
    // Made without Enter, and told of its way before a single frame has passed.
    auto& mob = *FieldMobCharacter::MakeCharacter(records.monsters[0], {});
    auto& ways = mob.GetObject().Require<RemoteObjectController>();
    mob.RemoteCtrl = ways;
    // With the arrival already past, the whole way counts as done and it is put at the end, x = 5.
    ways.OnRecvMoveNotify(1, {}, {{0, 0, 0}, {5, 0, 0}}, false, false);  // long ago
    Wait(0.3f);
    EXPECT_NEAR(Place(mob).x, 5, 0.01f);
    // No points, a single point, and ends that are not a number or infinite: none of them may move
    // it from x = 5, nor may the teleport that follows.
    for (const Path& path : {Path{}, Path{{1, 0, 1}}, Path{{0, 0, 0}, {NAN, 0, 0}}, Path{{0, 0, 0}, {INFINITY, 0, 0}}})
        Walk(mob, path, 1);
    ways.OnRecvTeleport({0, NAN, 0});
    EXPECT_NEAR(Place(mob).x, 5, 0.01f);
}

// ---- Models

TEST_F(FieldObjects, ABlankBodyStandsInAndTheNewestLookCounts) {
    auto& another = MakeAnother();
    Wait(0.2f);
    ASSERT_TRUE(another.MotionCtrl);
    // By now the blank body has given way to the real one, which is the single child left.
    EXPECT_FALSE(another.GetObject().FindChild("BlankPlayer"));
    EXPECT_EQ(another.GetObject().Children().size(), 1u);
    auto character = records.another.displayinfo.displayercharacter;
    // Two looks in the same frame, so the second comes while the first is still on its way. One
    // body may remain, and it has to be that of the second code, whichever finishes loading first.
    for (const std::uint64_t code : {60000000403, 60000000503}) {
        character.code = code;
        another.OnUpdateAvatar(character, 0);
    }
    Wait(0.2f);
    EXPECT_EQ(another.GetObject().Children().size(), 1u);
    EXPECT_EQ(another.charaData()->code, 60000000503u);
    EXPECT_EQ(another.FacePatternPersonCode, 1050u);

    // Counts for those made from here on. The blank body then stays and there is no MotionCtrl, so
    // code that deals with other players has to do without one.
    Config::GetGameConfig().DisplayAnotherPlayerType.SetValue(PlayerModelLoader::KeepBlankModel);
    auto& simple = MakeAnother();
    Wait(0.2f);
    EXPECT_TRUE(simple.GetObject().FindChild("BlankPlayer"));
    EXPECT_FALSE(simple.MotionCtrl);
}

TEST_F(FieldObjects, MonstersAreSeenAsTheirDistanceAllows) {
    using enum NorwendData::OBJECT_APPEARANCE_TYPE;
    WeatherManager::SetInstance(Shared<WeatherManager>::Make());
    // The weather sets the limits of sight: near up to 20, far up to 40, unseen beyond. The
    // distances 5, 25 and 45 lie well inside the three bands.
    auto& weather = *(WeatherManager::GetInstance()->nowWeatherData = Shared<NorwendData::WeatherData>::Make());
    weather.sightDistantDistance = 20;
    weather.sightInvisibleDistance = 40;
    auto& self = MakeSelf();
    auto& mob = MakeMob();
    Frames(2);
    auto& range = *mob.RangeSwithModelCtrl;
    // Moves the player and not the monster, then waits for the switch of models, which isn't done
    // at once.
    const auto at = [&](float distance) {
        self.GetObject().SetPosition(Place(mob) + Vector3(distance, 0, 0));
        Wait(0.6f);
        return range.ActiveAppearanceType();
    };
    // Kept to show later that coming near again brings back the same object and not another of its
    // kind.
    const Ref<SceneObject> near = range.ActiveRootObject();
    EXPECT_EQ(at(5), NEAR);
    EXPECT_EQ(at(25), FAR);
    EXPECT_FALSE(range.IsActiveEmptyModel());
    EXPECT_NE(range.ActiveRootObject(), near.Get());
    EXPECT_EQ(at(45), INVISIBLE);
    EXPECT_TRUE(range.IsActiveEmptyModel());
    EXPECT_EQ(at(5), NEAR);
    EXPECT_EQ(range.ActiveRootObject(), near.Get());  // out of the pool
    EXPECT_TRUE(near->IsActiveInHierarchy());
    EXPECT_TRUE(mob.MotionCtrl->IsExistMotionClip(MOTION_ID::F_WALK));
    // An empty record names no monster, and the maker answers null.
    EXPECT_FALSE(FieldMobCharacter::MakeCharacter({}, {}));
}

TEST_F(FieldObjects, TheLimbsOfAGiantHangOnTheBodyThatIsShown) {
    WeatherManager::SetInstance(Shared<WeatherManager>::Make());
    auto& weather = *(WeatherManager::GetInstance()->nowWeatherData = Shared<NorwendData::WeatherData>::Make());
    weather.sightDistantDistance = 20;
    weather.sightInvisibleDistance = 40;
    auto& self = MakeSelf();
    auto record = records.monsters[0];
    // Works on the one record captured by reference, so what is set between two calls carries over
    // into the next. The object id equals the code, which lets the limb name 201 as its parent.
    const auto make = [&](std::uint32_t code) -> MobFieldData& {
        record.baseinformatin.code = code;
        record.baseinformatin.objectid = code;
        return Enter(*FieldMobCharacter::MakeCharacter(record, {}));
    };
    auto& body = make(201);
    record.baseinformatin.modelsocket.parentobjectid = 201;
    auto& limb = make(203);
    limb.MobPartObjectCtrl->SetParent(body);
    // Climbs from the socket through its parents until it meets the model that is shown now. A
    // bone of a model that was put away doesn't count, and neither does an empty socket.
    const auto isAttached = [&] {
        const auto* bone = limb.MobPartObjectCtrl->Socket().Get();
        while (bone && bone != body.RangeSwithModelCtrl->ActiveRootObject())
            bone = bone->GetParent();
        return bone != nullptr;
    };
    // At 25 and 45 the limb has to be loose, at 5 attached again. The way back is taken from both,
    // since the model shown before differs.
    for (const float distance : {5, 45, 5, 25, 5}) {
        self.GetObject().SetPosition(Place(body) + Vector3(distance, 0, 0));
        Wait(1.2f);
        // Emptied at each distance, so the limb can't rely on a model that was kept from an
        // earlier one.
        field->OnClearGameCaches();
        EXPECT_EQ(isAttached(), distance < 20) << distance;
    }
}

TEST_F(FieldObjects, AGestureWithoutItsMovementEnds) {
    auto& monster = MakeMob();
    Frames(2);
    ActionData wave;
    wave.actionID = 7;
    wave.motionID = MOTION_ID::F_FISH_THROW;
    // A copy is extended and attached in place of the old list, so the list the monster came with
    // stays as it was.
    auto list = Shared<ActionList>::Make(*monster.ActionCtrl->GetActionList());
    list->push_back(Shared<const ActionData>::Make(wave));
    monster.ActionCtrl->AttachActionList(list);
    // Without its loader the motion can't be fetched. The reaction then has no end of a movement
    // to wait for and must still fall back to IDLE.
    monster.MotionCtrl->motionLoader.reset();
    monster.StateCtrl->ForceChangeState(REACTION, ObjectState::ReactionExtend{7, 7});
    Frames(10);
    EXPECT_EQ(monster.StateCtrl->GetActiveState(), IDLE);
}

TEST_F(FieldObjects, TheNorwendKeepsThePartsThatStayMounted) {
    auto& self = MakeSelf();
    Network::mission_protocol::item_struct body;
    body.serial = 1;
    body.itemcode = 20000000001;
    // The body with serial 1 isn't in the inventory yet, so there is no norwend to make. The next
    // lines put it there under that serial.
    EXPECT_FALSE(SelfFieldNorwend::MakeCharacter(self.NorwendInfo, self));  // not owned
    Models::ItemInventoryModel::Get().NorwendBodyInventoryDic[1] = Shared<Models::NorwendBodyInventoryInfo>::Make(body);
    auto& norwend = *SelfFieldNorwend::MakeCharacter(self.NorwendInfo, self);
    // Code 0 names no cover, and the code told afterwards shows that one was chosen in its place.
    NorwendCharacter::AddNorwendCover(norwend, 0);
    EXPECT_EQ(self.NorwendCoverCode, 23000100101u);
    NorwendCharacter::AddNorwendCover(norwend, 23000000001);
    Wait(0.2f);
    const auto& canvas = norwend.GetObject().FindDescendant("CM_300_01_001_01")->Get<SkinnedRenderer>().Materials();
    ASSERT_EQ(canvas.size(), 3u);
    EXPECT_EQ(canvas[1]->Number("_Gray"), 1);
    auto parts = self.NorwendInfo.equipparts;
    // Faded out before the parts are mounted, so that they have to take over the opacity of the
    // body they join instead of appearing in full.
    norwend.ColorCtrl->SetAlpha(0, 1000);  // it is too near the camera
    Frames(2);
    FieldNorwendParts::MakeNorwendParts(norwend, parts);
    ASSERT_EQ(norwend.NorwendPartsData.size(), 2u);
    const auto cannon = norwend.NorwendPartsData[0], harpoon = norwend.NorwendPartsData[1];
    EXPECT_EQ(CharaMaterialControl::Find(cannon->GetObject())->opacity, 0);
    // The cannon is taken off and the harpoon stays, followed by a copy of it under an unknown
    // code. The list becomes harpoon and unknown, of which one part remains.
    parts.erase(parts.begin());
    parts.push_back(parts[0]);
    parts.back().code = 5;  // unknown
    FieldNorwendParts::MakeNorwendParts(norwend, parts);
    Frames();
    ASSERT_EQ(norwend.NorwendPartsData.size(), 1u);
    // The same object as before, so a part that stays mounted isn't built anew. The reference to
    // the cannon is empty because its object is gone.
    EXPECT_EQ(norwend.NorwendPartsData[0], harpoon);
    EXPECT_FALSE(cannon);
}

TEST_F(FieldObjects, PartsThatHangInTheAirAreSeenOnTheBodyBelow) {
    auto& self = MakeSelf();
    auto& norwend = *AnotherFieldNorwend::MakeCharacter({.main_body = 20000000003, .level = 1}, self);
    const SceneObject& wagon = norwend.GetObject();
    auto& parts = self.NorwendInfo.equipparts;
    const auto* bone = wagon.FindDescendant(parts[0].grid.bone);
    // Mounts two parts on one bone at the given heights and returns where they are seen, lower one
    // first. The upper one is entry 0 of the list and the lower one entry 1, so the result can't
    // depend on the supporting part being mounted first.
    const auto heightsFrom = [&](float below, float above) {
        for (const auto& [part, height] : {std::pair(&parts[0], above), {&parts[1], below}}) {
            part->grid.bone = bone->name;
            // The heights are meant in the norwend's space but a part is stored relative to its
            // bone, so the point goes through the world into the bone's space.
            part->grid.position = NetworkManager::c3sVector(bone->ToLocal(wagon.ToWorld({0, height, 0})));
        }
        FieldNorwendParts::MakeNorwendParts(norwend, parts);
        const auto heightOf = [&](std::size_t number) {
            const auto& part = norwend.NorwendPartsData[number];
            // The stored position has to stay as it was told; it is the visible object alone that
            // comes down.
            EXPECT_EQ(part->GetPartsGridStruct().position, parts[number].grid.position);
            return wagon.ToLocal(part->GetObject().Position()).y;
        };
        return std::pair(heightOf(1), heightOf(0));
    };
    constexpr float kOnIt = 0.4f;  // and not on the body
    // Both hang at 4.5, well above the body. Where the lower one ends up is taken as the height of
    // the roof.
    const float roof = heightsFrom(4.5f, 4.5f).first;
    EXPECT_LT(roof, 4);
    // Once on the roof and once a metre above it. Were the roof at 2.5, parts at 3.5 and 3.9 would
    // be seen at 2.5 and 2.9: they come down together and keep their distance.
    for (const float height : {roof, roof + 1}) {
        const auto [below, above] = heightsFrom(height, height + kOnIt);
        EXPECT_NEAR(below, roof, 0.01f);
        EXPECT_NEAR(above, roof + kOnIt, 0.01f);
    }
}

TEST_F(FieldObjects, WhoTapsAnothersNorwendDoesntMeanWhatLiesBehindIt) {
    auto& self = MakeSelf();
    auto& norwend = *AnotherFieldNorwend::MakeCharacter({.main_body = 20000000001, .level = 1}, self);
    norwend.SetLayer(LayerUtility::Friend.Layer());
    // A ray straight down from 20 metres above, which sees the one layer. It must end at the
    // norwend's own object, so that a tap can be told to belong to it.
    const auto hit =
        Physics::Raycast({Place(norwend) + Vector3(0, 20, 0), Vector3(0, -1, 0)}, 40, LayerUtility::Friend.Mask());
    ASSERT_TRUE(hit);
    EXPECT_EQ(&hit->GetObject(), &norwend.GetObject());
}

TEST_F(FieldObjects, TheNorwendTrotsLeapsAndStepsAside) {
    auto& self = MakeSelf();
    auto& norwend = *AnotherFieldNorwend::MakeCharacter({.main_body = 20000000001, .level = 1}, self);
    const auto& mover = norwend.GetObject().Get<NorwendMoveController>();
    const auto distance = [&] { return Distance(Place(norwend), Place(self)); };
    Frames(2);
    EXPECT_NEAR(distance(), 4, 0.1f);  // near enough
    // The player moves 16 metres off. The norwend sets out but stops once it is within about 12,
    // without coming back to the 4 it began with.
    self.GetObject().SetPosition(Place(self) + Vector3(16, 0, 0));
    Wait(0.5f);
    EXPECT_EQ(norwend.StateCtrl->GetActiveState(), MOVE_REMOTE);
    Wait(4);
    EXPECT_NEAR(distance(), 12, 0.2f);
    EXPECT_EQ(norwend.StateCtrl->GetActiveState(), IDLE);

    // A copy of the table's row, changed for this norwend alone. It is referred to by address, so
    // it has to live as long as the norwend reads it.
    auto level = *norwend.NorwendLevelData;
    level.landingDistance = 3;  // nearer than it would walk to him
    norwend.NorwendLevelData = &level;
    // Too far to walk, so it leaps: 0.4 s later it is more than 5 metres up, and after landing it
    // is back to walking.
    self.GetObject().SetPosition(Place(self) + Vector3(40, 0, 0));
    Wait(0.4f);
    EXPECT_EQ(mover.MoveState(), NorwendMoveController::MOVE_STATE::JUMP);
    EXPECT_GT(Place(norwend).y, 5);
    Wait(8);
    EXPECT_EQ(mover.MoveState(), NorwendMoveController::MOVE_STATE::WALK);
    EXPECT_NEAR(Place(norwend).y, 0, 0.1f);

    auto& mob = MakeMob();
    mob.GetObject().SetPosition(Place(norwend) - Vector3(0.5f, 0, 0));  // with room on the other side
    Wait(2.5f);
    // The two need about a body's radius each between their centres, with 0.2 of tolerance.
    EXPECT_GE((Place(norwend) - Place(mob)).Length(), 2 * norwend.BodyRadius - 0.2f);
}

TEST_F(FieldObjects, OnesOwnNorwendHidesNobodyNearby) {
    auto& rig = *Build<CameraRootComponent>(scene.Root(), "CameraRoot").NormalCameraRoot;
    rig.AttachCameraControl({});
    // Keeps the camera where the test puts it, although it has a target to follow.
    rig.Stop = true;
    auto& self = MakeSelf();
    auto& another = MakeAnother();
    rig.SetTargetObject(&self.GetObject());
    auto& villager = Enter(*FieldNpcCharacter::MakeCharacter(records.villagers[0], {}));
    for (FieldObjectData* owner : std::initializer_list<FieldObjectData*>{&self, &another}) {
        auto& norwend = *AnotherFieldNorwend::MakeCharacter({.main_body = 20000000001, .level = 1}, *owner);
        // The camera stands at x = 6, z = -14 and the norwend at x = 6, z = -3. A villager at x =
        // 6, z = 3 is right behind it; for one at x = -2 the line of sight passes the norwend
        // about 5 metres to the side.
        for (const bool isBehind : {false, true}) {
            self.GetObject().SetPosition({});
            another.GetObject().SetPosition({2, 0, 2});
            norwend.GetObject().SetPosition({6, 0, -3});
            villager.GetObject().SetPosition({isBehind ? 6.0f : -2.0f, 0, 3});
            Camera::Main()->GetObject().SetPosition({6, 2, -14});
            Frames();
            // One frame has passed, so the test asks for the opacity it is heading for and not the
            // one it has. Another player's norwend stays as it is in both places.
            EXPECT_EQ(norwend.ColorCtrl->TargetAlpha() < 1, isBehind && owner == &self);
        }
        // Gone at once, so that it doesn't stand in the view during the round of the next owner.
        norwend.GetObject().DestroyNow();
    }
}

TEST_F(FieldObjects, TheNorwendWaitsBeforeTheWaterAndLeapsOverIt) {
    // The water reaches from z = 20 to z = 60; kHalf is the margin the expectations leave for the
    // norwend's body.
    constexpr float kFrom = 20, kTo = 60, kHalf = 2;
    auto& river = scene.Root().AddChild("River");
    river.layer = LayerUtility::Water.Layer();
    river.SetPosition({0, 0.5f, (kFrom + kTo) / 2});
    river.Add<BoxCollider>().size = Vector3(800, 1, kTo - kFrom);
    auto& self = MakeSelf();
    self.GetObject().SetPosition({0, 0, 10});
    auto& norwend = *AnotherFieldNorwend::MakeCharacter({.main_body = 20000000001, .level = 1}, self);
    norwend.GetObject().SetPosition({0, 0, 6});
    // The player is in the middle of the water, where the norwend can't follow. It has to wait on
    // the near bank, between z = 12 and z = 18.
    self.GetObject().SetPosition({0, 0, 40});
    Wait(6);
    EXPECT_LT(Place(norwend).z, kFrom - kHalf);
    EXPECT_GT(Place(norwend).z, kFrom - 4 * kHalf);
    EXPECT_EQ(norwend.StateCtrl->GetActiveState(), IDLE);
    // Now there is ground beside him on the far side, so it leaps across and comes down beyond z =
    // 62.
    self.GetObject().SetPosition({0, 0, 65});
    Wait(10);
    EXPECT_GT(Place(norwend).z, kTo + kHalf);
    EXPECT_NEAR(Place(norwend).y, 0, 0.1f);
}

TEST_F(FieldObjects, NobodySeesTheNorwendVanishFromWhereItCantStay) {
    auto& self = MakeSelf();
    auto& norwend = *AnotherFieldNorwend::MakeCharacter({.main_body = 20000000001, .level = 1}, self);
    for (const int layer : {LayerUtility::MapHit.Layer(), LayerUtility::Enemy.Layer()}) {  // a crate, an inhabitant
        Wait(1);
        // Read anew in each pass, since the norwend has moved away from the first obstacle, which
        // stays in the scene.
        const Vector3 before = Place(norwend);
        auto& other = scene.Root().AddChild("Other");
        other.layer = layer;
        other.SetPosition(before);
        other.Add<BoxCollider>();
        float longest = 0;
        for (int i = 0; i < 300; ++i) {
            const Vector3 place = Place(norwend);
            Frames();
            // The longest way along the ground within one frame. Below half a metre it has walked
            // aside; a larger step would be seen as a jump.
            longest = std::max(longest, (Place(norwend) - place).Flat().Length());
        }
        EXPECT_GT((Place(norwend) - before).Flat().Length(), norwend.BodyRadius);
        EXPECT_LT(longest, 0.5f);
        // Set back into the obstacle from outside, where it has to get out again, this time within
        // half a second.
        norwend.GetObject().SetPosition(before);  // as an arrival does
        Wait(0.5f);
        EXPECT_GT((Place(norwend) - before).Flat().Length(), norwend.BodyRadius);
    }
}

TEST_F(FieldObjects, TheNorwendDoesntHideWhomTheCameraLooksAt) {
    auto& self = MakeSelf();
    auto& norwend = *AnotherFieldNorwend::MakeCharacter({.main_body = 20000000001, .level = 1}, self);
    auto& rig = Build<CameraRootComponent>(scene.Root(), "CameraRoot");
    auto& camera = *rig.NormalCameraRoot;
    camera.AttachCameraControl({});
    camera.SetTargetObject(self.GetObject());
    camera.Stop = true;
    // Puts the eye in place and waits out the fade, so the opacity read is the one it settles at.
    const auto opacityFrom = [&](Vector3 eye) {
        camera.GetObject().SetPosition(eye);
        Wait(1.5f);
        return norwend.GetObject().FindBelow<CharaMaterialControl>(true)->opacity;
    };
    // Twice the way from the player to the norwend, and 2 metres up, so the norwend stands between
    // the eye and the player. The same offset turned by 180 degrees looks at him from the free
    // side.
    const Vector3 behind = (Place(norwend) - Place(self)) * 2 + Vector3(0, 2, 0);
    EXPECT_LT(opacityFrom(Place(self) + behind), 0.5f);
    EXPECT_EQ(opacityFrom(Place(self) + Quaternion::Euler(0, 180, 0) * behind), 1);
    const float radius = norwend.BodyRadius;
    // Laid out in the norwend's own space: player and eye are both off to its side, so it isn't
    // between them. An eye half a metre from its flank still makes it vanish, one 4 metres off
    // doesn't.
    self.GetObject().SetPosition(norwend.GetObject().ToWorld({radius, 0, 3 * radius}));
    camera.GetObject().SetRotation(norwend.GetObject().Rotation());
    EXPECT_EQ(opacityFrom(norwend.GetObject().ToWorld({radius + 0.5f, 2, 0})), 0) << "it fills a corner";
    EXPECT_EQ(opacityFrom(norwend.GetObject().ToWorld({radius + 4, 2, 0})), 1);
}

TEST_F(FieldObjects, WhoStandsBeforeThePlayerLetsHimBeSeen) {
    auto& self = MakeSelf();
    auto& other = MakeAnother();
    auto& servant = FieldServantCharacter::MakeServantCharacter(records.another.servantinfo, self);
    // Otherwise it would walk back to its master from the places where the test puts it.
    servant.MoveCtrl->SetEnabled(false);
    auto& rig = Build<CameraRootComponent>(scene.Root(), "CameraRoot");
    auto& camera = *rig.NormalCameraRoot;
    camera.AttachCameraControl({});
    camera.SetTargetObject(self.GetObject());
    camera.Stop = true;
    camera.GetObject().SetPosition(Place(self) + Vector3(0, 2, -6));
    for (auto* one : {&other.GetObject(), &servant.GetObject()}) {
        const auto opacityAt = [&](Vector3 place) {
            one->SetPosition(Place(self) + place);
            Wait(1.5f);
            return one->FindBelow<CharaMaterialControl>(true)->opacity;
        };
        // At 1.7 before the player one stands in the line from the camera and fades; 1.3 to the
        // side the view is free and the opacity stays at exactly 1.
        EXPECT_LT(opacityAt({0, 0, -1.7f}), 0.5f) << one->name;
        EXPECT_EQ(opacityAt({1.3f, 0, -1.1f}), 1) << one->name;
    }
}

TEST_F(FieldObjects, APartKeepsToItsMountAndLooksAtWhatItShootsAt) {
    auto& body = scene.Root().AddChild("Norwend");
    auto& bone = body.AddChild("Bone");
    auto& part = scene.Root().AddChild("Part");
    auto& target = scene.Root().AddChild("Target");
    target.SetPosition({10, 2, 0});
    auto& mount = part.Add<NorwendPartsController>();
    const auto row = DatabaseAsset::GetInstance().Database->NorwendPartsTable.Find(21000000001);
    mount.Mount(body, "Bone", {0, 1, 0}, Quaternion::Euler(0, 90, 0), row);
    // The part sits 1 above the bone and is turned by 90 degrees against it. With the bone at
    // height 1 and turned by 30, that makes height 2 and 120 degrees.
    bone.SetLocalPose({{0, 1, 0}, Quaternion::Euler(0, 30, 0), Vector3::One()});
    Frames();
    EXPECT_EQ(part.Position(), Vector3(0, 2, 0));
    EXPECT_NEAR(part.Angles().y, 120, 0.1f);
    bone.SetLocalAngles({});
    body.SetPosition({0, 0, 0});
    // The target lies along +x, which is 90 degrees, and with the bone straight again this is also
    // the direction of the mount.
    mount.OnAttackAction(target);
    Wait(0.5f);
    EXPECT_NEAR(part.Angles().y, 90, 0.1f);
    // The part goes on following a target that moves: along +z means 0 degrees. Some seconds
    // without another attack bring it back to the 90 of its mount.
    target.SetPosition({0, 2, 10});
    Wait(0.3f);
    EXPECT_NEAR(part.Angles().y, 0, 0.1f);
    Wait(4);
    EXPECT_NEAR(part.Angles().y, 90, 0.1f);
    // The mount must get through the frames after its bone is gone and leave nothing behind on the
    // body.
    bone.Destroy();
    Frames(3);
    EXPECT_TRUE(body.Children().empty());
}

// ---- Those who live there

TEST_F(FieldObjects, AMonsterChasesForAWhile) {
    auto& mob = MakeMob();
    Frames(2);
    // The chase still holds at 4.5 s and is over at 5.5 s, when the monster walks again instead of
    // running.
    mob.OnRecvEmotion(300, 7);
    EXPECT_EQ(mob.MoveActionID, ACTION_ID::F_RUN);
    Wait(4.5f);
    EXPECT_TRUE(mob.IsChasing());
    Wait(1);
    EXPECT_EQ(mob.MoveActionID, ACTION_ID::F_WALK);
    EXPECT_EQ(mob.battleData()->code, 1001u);
}

TEST_F(FieldObjects, WhoIsRunIntoStepsAsideOnceForEachContact) {
    auto& self = MakeSelf();
    auto& mob = MakeMob();
    Frames(2);
    // The first touch switches off the monster's collision for about a second, so that the player
    // gets past.
    self.OnTouchCharacter(mob);
    EXPECT_FALSE(mob.CharacterCtrl->IsEnabled());
    Wait(1.1f);
    // Still the same contact, so the collision stays on. It takes an untouch and a new touch to
    // switch it off once more.
    self.OnTouchCharacter(mob);
    EXPECT_TRUE(mob.CharacterCtrl->IsEnabled());
    self.OnUntouchCharacter(mob);
    self.OnTouchCharacter(mob);
    EXPECT_FALSE(mob.CharacterCtrl->IsEnabled());
    // A player who is hidden can no longer report the end of the contact, so the collision has to
    // come back at that moment.
    self.GetObject().SetActive(false);
    EXPECT_TRUE(mob.CharacterCtrl->IsEnabled());
}

TEST_F(FieldObjects, AServantFollowsItsMaster) {
    auto& another = MakeAnother();
    auto& servant = FieldServantCharacter::MakeServantCharacter(records.another.servantinfo, another);
    // Servant and master share one id, so the id alone doesn't tell them apart.
    EXPECT_EQ(servant.ObjectID, another.ObjectID);
    const auto& follow = *servant.MoveCtrl;
    // Measured along the ground to the place the servant means to stand at beside its master, not
    // to the master himself.
    const auto gap = [&] { return Distance(Place(servant).Flat(), follow.GetMasterLovPosition().Flat()); };
    Wait(1);
    another.GetObject().SetPosition({10, 0, 0});
    Wait(3.5f);
    EXPECT_LT(gap(), 0.05f);
    EXPECT_EQ(servant.StateCtrl->GetActiveState(), IDLE);
    // The gap is closed within 0.1 s, so it was set down near him and did not walk.
    another.GetObject().SetPosition({60, 0, 60});  // too far to walk
    Wait(0.1f);
    EXPECT_LT(gap(), 0.5f);
    Wait(6);
    EXPECT_NEAR(Place(servant).y, 0, 0.01f);
    const auto spot = Shared<ActiveBlockEventLocation>::Make();
    spot->location.locationtype = 11;  // a material
    spot->rectInfo.gameObj = scene.Root().AddChild("Herb");
    spot->rectInfo.gameObj->SetPosition({63, 0, 60});
    // The herb lies 3 metres from where the master comes to stand again. The servant then leaves
    // its place beside him and goes to stand at the herb.
    BlockManager::GetInstance()->ActiveEventLocationList = {spot};
    another.GetObject().SetPosition({60, 0, 70});  // and he comes back
    Wait(6);
    another.GetObject().SetPosition({60, 0, 60});
    Wait(10);
    EXPECT_LT(Distance(Place(servant), {63, 0, 60}), 0.1f);
}

TEST_F(FieldObjects, ExperienceIsToldAsOneGain) {
    SelfPlayerFieldData::NorwendExpNotify gain;
    // Two gains before anybody has read them become one: the first old value and the last new one
    // are kept, 10 to 35.
    gain.Set(10, 20);
    gain.Set(20, 35);
    EXPECT_EQ(gain.OldExp, 10u);
    EXPECT_EQ(gain.NewExp, 35u);
    auto& self = MakeSelf();
    self.SetNorwendExp(350);
    EXPECT_EQ(self.NorwendLevel, 3u);
}

// ---- Feet

TEST_F(FieldObjects, StepsAndWadersLeaveTheirTraces) {
    const auto& effects = scene.Root().AddChild("Effects").Add<EffectRootController>().GetObject();
    // Looks for a live effect with this id below the effects' root. An effect that has ended is
    // gone from there, so the answer can turn back to false.
    const auto seen = [&](std::uint32_t id) {
        const auto all = effects.FindAllBelow<EffectController>();
        return std::any_of(all.begin(), all.end(),
                           [id](const auto* one) { return one->EffectId == static_cast<int>(id); });
    };
    auto& self = MakeSelf();
    Frames(10);
    const auto grass = HitGroundInfo::GetMapGroundAttributeInfo(1, 0);
    // The same colour as the faces of the bed further down, so that what is under the feet decides
    // which traces are left.
    const auto sand = HitGroundInfo::GetMapGroundAttributeInfo(1, 0xDCCC9C);
    EXPECT_FALSE(seen(grass->groundEffect));
    const auto walk = [&](float x) { Walk(self, {NetworkManager::c3sVector(Place(self)), {x, 0, 0}}, 1, true); };
    walk(3);
    EXPECT_TRUE(seen(grass->groundEffect));

    auto& bed = scene.Root().AddChild("Bed");
    bed.layer = LayerUtility::MapHit.Layer();
    // A hundredth above the plain, so that the foot meets the bed first. Bed and water both cover
    // x from 4 to 8.
    bed.SetPosition({6, 0.01f, 0});
    bed.Add<MeshCollider>().mesh =
        ReadShapes("uneven 0\ncolor sand DCCC9C\nface -2/0/-9 -2/0/9 2/0/9 sand\nface -2/0/-9 2/0/9 2/0/-9 sand");
    bed.Add<MapGroundAttributeSetting>();
    auto& water = scene.Root().AddChild("Water");
    water.layer = LayerUtility::Water.Layer();
    water.SetPosition({6, 0.2f, 0});
    water.Add<BoxCollider>().size = Vector3(4, 0.1f, 18);
    walk(6);
    // Stepping in leaves a splash and a ring on the surface. The splash ends by itself, while the
    // ring stays as long as he stands in the water and goes after he has walked out to x = 12.
    EXPECT_TRUE(seen(sand->splashdownEffect) && seen(sand->waterSurfaceEffect));
    Wait(2);
    EXPECT_FALSE(seen(sand->splashdownEffect));
    EXPECT_TRUE(seen(sand->waterSurfaceEffect));
    walk(12);
    Wait(1.5f);
    EXPECT_FALSE(seen(sand->waterSurfaceEffect));
}

// ---- Those who come for a while

TEST_F(FieldObjects, FishersStandForPlayers) {
    auto& self = MakeSelf();
    int loaded = 0, waited = 0;
    auto& fisher =
        FieldFishPlayerCharacter::MakePlayerCharacter({.characterCode = 60000000303, .isSelf = false, .objectId = 7},
                                                      {&self, [&](ObjectStateController&) { ++loaded; }});
    Frames(20);
    EXPECT_EQ(loaded, 1);
    EXPECT_EQ(fisher.MotionCtrl->NowMotion(), MOTION_ID::F_FISH_IDLE);
    EXPECT_EQ(fisher.GetAllMotionIds().size(), 3u);
    // Linked to the player, the fisher takes over his direction when it is told to update, here 70
    // degrees.
    fisher.linkedFieldObjectData = self;
    self.GetObject().SetLocalAngles({0, 70, 0});
    fisher.UpdateFishCharacterRotation();
    EXPECT_NEAR(fisher.GetObject().Angles().y, 70, 0.01f);
    EXPECT_FALSE(fisher.IsCostumeChanged());
    // A second wait takes the place of the first: with both counted it would be 11, with the first
    // alone 10, and 1 is expected.
    fisher.WaitForMotion(0.5f, {&self, [&] { waited += 10; }});
    fisher.WaitForMotion(0.5f, {&self, [&] { ++waited; }});
    Wait(0.6f);
    EXPECT_EQ(waited, 1);
}

TEST_F(FieldObjects, ScenesBringWhomTheyNeed) {
    Ref<EventCharacterData> last;
    auto& host = scene.Root().AddChild("Scene").Add<EffectRootController>();
    const OnEventCharacter take(&host, [&](EventCharacterData& made) { last = made; });
    // Runs a maker as a routine of the host and returns whom it handed to the callback. The last
    // one is cleared first, so an earlier character can't be taken for the new one.
    const auto make = [&](Routine routine) -> EventCharacterData& {
        last = nullptr;
        host.Start(std::move(routine));
        Frames(20);
        return *last;
    };
    const auto hero = Tables().CharacterTable.Find(60000000203);
    PlayerModelData look;
    look.SetCharacterDataFromEditor(*hero, false, {});
    const EventActions wave{.LoadActionList = {201}};
    auto& player = make(EventPlayerCharacter::MakePlayerCharacter(hero, look, wave, take));
    EXPECT_EQ(player.MotionCtrl->NowMotion(), MOTION_ID::F_IDLE);
    EXPECT_TRUE(player.FaceCtrl && player.RemoteCtrl && player.StateCtrl);
    auto& mob = make(EventMobCharacter::MakeNpcCharacter(Tables().FieldNpcTable.Find(101), wave, take));
    EXPECT_EQ(mob.Name, "Mossling");
    EXPECT_TRUE(mob.GetObject().IsActive());
    auto& norwend =
        make(EventNorwendCharacter::MakeNorwendCharacter(Tables().NorwendTable.Find(20000000001), {}, take));
    EXPECT_FALSE(norwend.FaceCtrl);
    EXPECT_TRUE(norwend.MotionCtrl);
}

TEST_F(FieldObjects, ManaComesBackByAndBy) {
    // Mana of 3 out of 10 that fills up between two server times, as it stands now.
    const auto at = [](std::uint64_t from, std::uint64_t to) {
        const Network::mission_protocol::norwend_mana_struct record{
            .mana = 3, .maxmana = 10, .based_at = from, .recovery_time = to};
        return NorwendMana{record}.Now();
    };
    const std::uint64_t now = GameTime::Now().ConvertToServerTime();
    // Half of the time has passed: 3 + 7 / 2 = 6.5, told as 6.
    EXPECT_EQ(at(now - 1000, now + 1000), 6u);
    EXPECT_EQ(at(now - 2000, now - 1000), 10u);
    // A recovery time of 0 counts as already over, so the mana is full.
    EXPECT_EQ(at(now, 0), 10u);
    // Begin and end coincide, which leaves no span to divide by. As that moment is still to come,
    // the mana stays at 3, as it does before a recovery that hasn't begun.
    EXPECT_EQ(at(now + 1000, now + 1000), 3u);
    EXPECT_EQ(at(now + 1000, now + 2000), 3u);
}
