/*
 * Plays server messages into a running field and checks who stands there afterwards. A test
 * changes the sample records, sends them through server.sender, lets time pass with Step and then
 * looks in the field's lists or with Find. Messages do not take effect at once, so what is sent
 * between two steps decides many results: news can come before its object is made, while a place
 * is loading, or after somebody has left. What the client sends back arrives at server.receiver,
 * where the fixture counts it.
 */
#include "FieldGame.h"
#include "characters/actions/MotionController.h"
#include "characters/parts/CharacterMaterialColorController.h"
#include "core/LayerUtility.h"
#include "core/settings/Config.h"
#include "direction/talk/RealTimeTalkManager.h"
#include "field/scene/FieldScene.h"
#include "field/scene/FieldTouch.h"
#include "field/scene/SelfMovement.h"
#include "field/weather/WeatherManager.h"
#include "localworld/SampleInventory.h"
#include "masterdata/WeatherData.h"
#include "models/chat/ChatLogModel.h"
#include "protocol/block_move_stop_struct.h"
#include "protocol/block_move_struct.h"
#include "protocol/blockobject_change_state_struct.h"
#include "protocol/blockobject_position_struct.h"
#include "protocol/enum_baseobject_type.h"
#include "protocol/enum_chattype.h"
#include "protocol/enum_result_state.h"
#include "protocol/field_another_playerinformation_struct.h"
#include "protocol/serial_item_struct.h"
#include "protocol/setting_norwend_parts_struct.h"
#include "world/objects/AnotherPlayerFieldData.h"
#include "world/objects/NorwendFieldData.h"
#include "world/objects/ServantFieldData.h"
#include "world/states/ObjectStateController.h"

using namespace Norwend::Zoz;
using namespace Norwend::Network::mission_protocol;

class ObjectsInViewTest : public FieldGame {
public:
    void OnCostume() { ++costumes; }
    void OnPosition() { ++positions; }
    void OnTouch() { ++touches; }

protected:
    ObjectsInViewTest() {
        // Set before Enter and before a test copies or sends the record, so the other player comes
        // with a Norwend body wherever he is used.
        records.another.norwendinfo.main_body = 20000000001;
        // The listeners are added before Enter, so a report sent while entering would be counted
        // as well.
        server.receiver.C2A_block_update_position.Add(this, &ObjectsInViewTest::OnPosition);
        server.receiver.C2A_block_objecttouch.Add(this, &ObjectsInViewTest::OnTouch);
        Enter();
    }
    // Each test has a fixture of its own, so these start at zero. Within a test they only grow,
    // unless the test sets them back.
    int costumes = 0, positions = 0, touches = 0;
    // Both ids are copied before the constructor's body runs. A test that changes the records
    // later still looks for the old ids.
    const std::uint32_t another = records.another.displayinfo.blockobject.baseinformatin.objectid;
    const std::uint32_t monster = records.monsters[0].baseinformatin.objectid;
};

TEST_F(ObjectsInViewTest, ThePlayerComesWithNorwendAndServant) {
    ASSERT_TRUE(field->Self);
    EXPECT_NEAR(field->Self->GetObject().Position().y, 0, 0.1f);
    const auto norwend = field->Norwends->SelfNorwendFieldData();
    ASSERT_TRUE(norwend);
    // Later tests rely on these two parts: taking one from the record must leave one.
    EXPECT_EQ(norwend->NorwendPartsData.size(), 2u);
    EXPECT_EQ(FieldNorwends::NorwendBodySerial(), 1u);
}

TEST_F(ObjectsInViewTest, ThePlayerIsAsFarAsHisOwnCharacter) {
    auto grown = LocalWorld::SampleInventory();
    // Only the character in the inventory gets the new level; the account's level is not sent and
    // has to follow from it.
    grown.character.characters.front().level.level = 11;
    server.sender.A2C_update_inventory(grown, {});
    EXPECT_EQ(field->Self->PlayerInfo.displayinfo.account_level, 11u);
}

TEST_F(ObjectsInViewTest, OthersComeWithTheirsLeaveAndComeAgain) {
    // Set before anybody is sent, because a servant is expected beside the other player.
    Config::GetGameConfig().CreateFieldServant.SetValue(2);
    // The second round shows that leaving keeps nothing behind that would stop somebody from
    // coming again.
    for (int visits = 0; visits < 2; ++visits) {
        // The same player is named twice in one message and must still be made once.
        server.sender.A2C_area_pop_player({records.another, records.another});
        server.sender.A2C_block_pop_object(records.monsters);
        Step(2);
        ASSERT_TRUE(Find(another));
        EXPECT_TRUE(Find(another)->IsVisibleInField);
        ASSERT_TRUE(Find(monster));
        EXPECT_TRUE(field->Norwends->NorwendList.Get(another));
        EXPECT_TRUE(field->Servants->ServantList.Get(another));
        // Find would not notice a second copy made from the doubled record, but the count of
        // objects does.
        const auto objects = scene.Root().FindAllBelow<FieldObjectData>(true).size();
        EXPECT_EQ(objects, 4 + 3 + records.monsters.size());  // two of them are parts of the player's Norwend
        server.sender.A2C_block_remove_objects({another, monster});
        Step(0.1f);
        EXPECT_FALSE(Find(another));
        EXPECT_FALSE(field->Norwends->NorwendList.Get(another));
        EXPECT_FALSE(field->Servants->ServantList.Get(another));
        // The first monster left with a list, this one leaves with the message for a single
        // object, so both ways are tried.
        server.sender.A2C_block_remove_object(records.monsters[1].baseinformatin.objectid);
        Step(0.1f);
    }
    server.sender.A2C_area_pop_player({records.another});
    // One frame is too short for him to be made, so the next two messages meet a player who is
    // still waiting.
    Step();
    server.sender.A2C_blockobject_change_state({{.objectid = another, .newstate = 2}});
    server.sender.A2C_block_remove_object(another);  // before it was made
    Step(1);
    EXPECT_FALSE(Find(another));
    // Sends the player again and tells whether he stands there without state 2. A kept state from
    // before he left would show here. Find is asked first, so a missing player gives false and is
    // not dereferenced.
    const auto isIdle = [this] {
        server.sender.A2C_area_pop_player({records.another});
        Step(1);
        return Find(another) && Find(another)->BlockObjectState() != 2;
    };
    EXPECT_TRUE(isIdle());
    server.sender.A2C_block_remove_object(another);
    Step(0.1f);
    server.sender.A2C_area_pop_player({records.another});
    // No step lies between these messages and Clear, so both the waiting player and his early
    // state have to be forgotten, as with the removal above.
    server.sender.A2C_blockobject_change_state({{.objectid = another, .newstate = 2}});
    field->Objects->Clear();  // the player is led away
    EXPECT_TRUE(isIdle());
}

TEST_F(ObjectsInViewTest, ThePlayerSaysOnceThatMonstersAreNear) {
    // The instances are set before anything is reached through them, and the weather data before
    // its distances are written.
    RealTimeTalkManager::SetInstance(Shared<RealTimeTalkManager>::Make());
    RealTimeTalkManager::GetInstance()->OnFinishInitializeArea();
    WeatherManager::SetInstance(Shared<WeatherManager>::Make());
    WeatherManager::GetInstance()->nowWeatherData = Shared<NorwendData::WeatherData>::Make();
    WeatherManager::GetInstance()->nowWeatherData->sightDistantDistance = 60;
    WeatherManager::GetInstance()->nowWeatherData->sightInvisibleDistance = 90;
    // Lets one monster appear and tells whether the balloon opened. It closes the balloon before
    // returning, so the next answer cannot come from one that was still open.
    const auto isSaidOf = [&](std::size_t index) {
        server.sender.A2C_block_pop_object({records.monsters[index]});
        Step(1);
        const bool isOpen = IsOpen(WindowIndex::RealTimeTalkBalloon);
        if (isOpen)
            WindowManager::GetWindow(WindowIndex::RealTimeTalkBalloon)->Close();
        Step(0.5f);
        return isOpen;
    };
    EXPECT_TRUE(isSaidOf(0));
    // The second monster is new to the field, but the talk about monsters has been held already.
    EXPECT_FALSE(isSaidOf(1));
}

// The list of a place is older than what is told while that is being loaded.
TEST_F(ObjectsInViewTest, WhoLeavesWhileThePlaceIsLoadedIsntThere) {
    const std::uint32_t villager = records.villagers[0].baseinformatin.objectid;
    field->SetFieldLoading(true);
    // Neither of the two exists yet. The removal has to be remembered until the lists below are
    // worked through.
    server.sender.A2C_block_remove_objects({another, villager});
    Step(0.2f);
    // Both lists still hold those who left, as they would if they had been written before the
    // removal.
    field->Objects->CreateAreaBlockAnotherPlayer({records.another});
    Run(field->Objects->CreateAreaBlockNpc(records.villagers, {}, false));
    field->SetFieldLoading(false);
    Step(1);
    EXPECT_FALSE(Find(another) || Find(villager));
    // A message after loading is newer than the removal, so the remembered removal must not keep
    // the villager away.
    server.sender.A2C_block_pop_object(records.villagers);
    Step(1);
    EXPECT_TRUE(Find(villager));  // he has come back
}

TEST_F(ObjectsInViewTest, OtherPlayersComeOneAfterTheOther) {
    std::vector<field_another_playerinformation_struct> others(4, records.another);
    // The first keeps his id, so the four have the ids from another to another + 3, which is where
    // count looks.
    for (std::uint32_t i = 0; i < others.size(); ++i)
        others[i].displayinfo.blockobject.baseinformatin.objectid += i;
    const auto count = [&] {
        std::uint32_t found = 0;
        for (std::uint32_t i = 0; i < others.size(); ++i)
            found += Find(another + i) != nullptr;
        return found;
    };
    server.sender.A2C_area_pop_player(others);
    // The others are made with a pause between them: one after 0.4 seconds, two after 0.9 and the
    // remaining two by 2.9. Steps that end close to such a moment would make the counts uncertain.
    Step(0.4f);
    EXPECT_EQ(count(), 1u);
    Step(0.5f);
    EXPECT_EQ(count(), 2u);
    Step(2);
    EXPECT_EQ(count(), 4u);
}

TEST_F(ObjectsInViewTest, WhoeverIsReportedElsewhereDoesntCome) {
    // Three reasons not to come, one for each record: a position in another block, the id 0 and a
    // code that nothing is known about.
    records.another.displayinfo.blockobject.baseinformatin.position.blockid = 2;
    records.monsters[0].baseinformatin.objectid = 0;
    records.monsters[1].baseinformatin.code = 424242;  // unknown
    server.sender.A2C_area_pop_player({records.another});
    server.sender.A2C_block_pop_object(records.monsters);
    Step(1);
    // Empty entries of the list are left out of the count, so one is left.
    EXPECT_EQ(field->CharacterList.Select([](const auto& one) { return bool(one); }).size(), 1u);
}

TEST_F(ObjectsInViewTest, WhatIsToldOfThemTooEarlyWaitsForThem) {
    server.sender.A2C_area_pop_player({records.another});
    // He isn't made yet, so the path has to wait. Of its two positions the last one counts: he
    // must be at (7, 0, 3) a second later.
    server.sender.A2C_block_move_notfiy({{.objectid = another, .time = 1, .positions = {{1, 0, 1}, {7, 0, 3}}}});
    // One message speaks of two objects, and only the second was announced. His state and its
    // target are applied once he is there; the monster's state has to stay in the waiting list.
    server.sender.A2C_blockobject_change_state(
        {{.objectid = monster, .newstate = 2}, {.objectid = another, .newstate = 2, .statetarget = monster}});
    Step(1);
    ASSERT_TRUE(Find(another));
    EXPECT_EQ(Find(another)->BlockObjectState(), 2u);
    // The cast to a reference throws if somebody of another type was made, which fails the test as
    // well.
    EXPECT_EQ(
        dynamic_cast<AnotherPlayerFieldData&>(*Find(another)).PlayerInfo.displayinfo.blockobject.state_target_objectid,
        std::uint32_t{monster});
    EXPECT_EQ(Find(another)->GetObject().Position().Flat(), Vector3(7, 0, 3));
    // The monster never came, so its state is still kept under its id.
    EXPECT_EQ(field->UnusedNewStateList[monster], 2u);
}

TEST_F(ObjectsInViewTest, WhoChangesBeforeHeIsThereComesInHisNewClothes) {
    Config::GetGameConfig().CreateFieldServant.SetValue(2);
    auto clothes = records.another.displayinfo.displayercharacter, companion = records.another.servantinfo;
    // Serials that differ from each other show which update reached the player and which his
    // servant.
    clothes.serial = 501;
    companion.serial = 502;
    server.sender.A2C_area_pop_player({records.another});
    // Sent before any step, so both updates meet somebody who is still waiting to be made. He must
    // come with them and not with the record's serials.
    server.sender.A2C_update_avatar(another, clothes, 0);
    server.sender.A2C_update_servant(another, companion);
    Step(2);
    ASSERT_TRUE(Find(another) && field->Servants->ServantList.Get(another));
    const auto serial = [this] {
        return dynamic_cast<AnotherPlayerFieldData&>(*Find(another)).PlayerInfo.displayinfo.displayercharacter.serial;
    };
    EXPECT_EQ(serial(), 501u);
    EXPECT_EQ(field->Servants->ServantList.Get(another)->Info.serial, 502u);
    // While a place is loading, new clothes are kept back even for somebody who is there already:
    // 501 stays until loading ends, then 503 follows.
    field->SetFieldLoading(true);
    clothes.serial = 503;
    server.sender.A2C_update_avatar(another, clothes, 0);
    Step(0.1f);
    EXPECT_EQ(serial(), 501u);
    field->SetFieldLoading(false);
    Step(0.1f);
    EXPECT_EQ(serial(), 503u);
    field->Self->IsEnable = false;  // the place is there, but not seen yet
    field->SetFieldLoading(true);
    // This update is kept while loading, and the one with 504 arrives while Self is still
    // disabled. When both are free to be applied, the newer has to win: the kept 503 must not come
    // after it.
    server.sender.A2C_update_avatar(another, clothes, 0);
    Step(0.1f);
    field->SetFieldLoading(false);
    clothes.serial = 504;
    server.sender.A2C_update_avatar(another, clothes, 0);
    Step(0.1f);
    field->Self->IsEnable = true;
    Step(0.1f);
    EXPECT_EQ(serial(), 504u);
}

TEST_F(ObjectsInViewTest, TheyWalkWhereTheServerSaysOrJumpWhenTheyAreFarBehind) {
    server.sender.A2C_area_pop_player({records.another});
    Step(1);
    auto& other = Find(another)->GetObject();
    const Vector3 from = other.Position();
    // Five away is near enough to walk. After half a second he is somewhere between 0.5 and 4.5,
    // which rules out both standing still and jumping, and within 2.5 seconds he arrives.
    server.sender.A2C_block_update_position({{another, {from.x + 5, 0, from.z, 0}}});
    Step(0.5f);
    EXPECT_GT(other.Position().x, from.x + 0.5f);
    EXPECT_LT(other.Position().x, from.x + 4.5f);
    Step(2);
    EXPECT_NEAR(other.Position().x, from.x + 5, 0.1f);
    // A hundred away is jumped in a single frame. The second entry has no valid x and must be
    // ignored: a comparison with NAN is false, so taking it over would fail the next check.
    server.sender.A2C_block_update_position({{another, {from.x + 100, 0, from.z, 0}}, {another, {NAN, 0, 0, 0}}});
    Step();
    EXPECT_GT(other.Position().x, from.x + 99);
    Step(2);
    EXPECT_FALSE(Find(another)->IsVisibleInField);  // that is too far to be seen
    // He has to follow the server even while he isn't visible. The last value is the angle in
    // which he stops.
    server.sender.A2C_block_move_stop({{another, {from.x + 98, 0, from.z, 90}}});
    Step(2);
    EXPECT_NEAR(other.Position().x, from.x + 98, 0.1f);
    EXPECT_NEAR(other.Angles().y, 90, 1);
}

TEST_F(ObjectsInViewTest, AWholeBlockIsBuiltAtOnceButForPlainMonsters) {
    // Without an event argument this is a plain monster, while the first one keeps whatever it
    // has.
    records.monsters[1].eventarg.clear();
    auto all = records.villagers;
    all.insert(all.end(), records.monsters.begin(), records.monsters.end());
    // This villager has the player as his target. He must still be there when the characters are
    // cleared at the end and the monster goes.
    all[0].state_target_objectid = field->SelfObjectID;
    // The checks follow without a step, so they see only what was built by the time the call had
    // finished. The plain monster joins within the next second.
    Run(field->Objects->CreateAreaBlockNpc(all, {}, false));
    EXPECT_TRUE(Find(all[0].baseinformatin.objectid));
    EXPECT_TRUE(Find(monster));
    EXPECT_FALSE(Find(records.monsters[1].baseinformatin.objectid));
    Step(1);
    EXPECT_TRUE(Find(records.monsters[1].baseinformatin.objectid));
    field->Objects->RequestDestoryCharacters(false, true, true, false);
    EXPECT_FALSE(Find(monster));
    EXPECT_TRUE(Find(all[0].baseinformatin.objectid));
}

// A touch in the first moment would mean the ground behind it.
TEST_F(ObjectsInViewTest, TheBossOfARaidStandsThereAsSoonAsThePlaceIsSeen) {
    auto boss = records.monsters[0];
    boss.baseinformatin.type = enum_baseobject_type::raid;
    // Cleared as for the plain monster in the test before, which came later. So it is the type
    // that makes the boss stand there at once.
    boss.eventarg.clear();
    Run(field->Objects->CreateAreaBlockNpc({boss}, {}, false));
    EXPECT_TRUE(Find(monster));
}

// ---- The player among them

TEST_F(ObjectsInViewTest, WhoWalksReportsItAndMeetsAMonsterOnceForAWhile) {
    auto& self = *field->Self;
    Step(0.5f);
    // The goal is far enough away that he is still walking when the reports are counted. Two
    // seconds give 6 to 10 of them, about four a second.
    field->Movement->SendObjectMoveRequest(self, {self.GetObject().Position() + Vector3(0, 0, 60)}, 1);
    Step(2);
    EXPECT_NEAR(positions, 8, 2);
    field->Movement->SelfMoveStop(false);
    // Leaves time for a last report after stopping. Only then is the counter set back, so that a
    // standing player is seen to send none.
    Step(0.5f);
    positions = 0;
    Step(2);
    EXPECT_EQ(positions, 0);

    server.sender.A2C_block_pop_object(records.monsters);
    Step(1);
    field->Touches->SetFocusedCharacter(Find(monster));
    // Standing on the monster gives one touch within two seconds and a second one before the third
    // is over, so touches repeat, but not with each frame.
    self.GetObject().SetPosition(Find(monster)->GetObject().Position());
    Step(2);
    EXPECT_EQ(touches, 1);
    Step(1);
    EXPECT_EQ(touches, 2);
}

TEST_F(ObjectsInViewTest, WhoDeclinesAFightIsLeftAloneUntilHeHasGoneAndComesBack) {
    server.sender.A2C_block_pop_object({records.monsters[0]});
    Step(1);
    // Asks for the monster's position each time, so the player goes to where it stands now.
    const auto meet = [&] { field->Self->GetObject().SetPosition(Find(monster)->GetObject().Position()); };
    meet();
    Step(0.5f);
    EXPECT_EQ(touches, 1);
    field->Touches->LeaveAlone();
    // Twice as long as it took in the test before to be touched again, and still nothing may be
    // sent while he stays.
    Step(6);
    EXPECT_EQ(touches, 1);
    field->Self->GetObject().SetPosition(Find(monster)->GetObject().Position() + Vector3(0, 0, 8));
    // The field has to see him away for a moment. Without this step he would be back before his
    // absence was noticed.
    Step(0.5f);
    meet();
    Step(0.5f);
    EXPECT_EQ(touches, 2);
}

// A talk begins on the way.
TEST_F(ObjectsInViewTest, WhoStepsBackFromSomebodyStillTurnsToHim) {
    const auto& self = field->Self->GetObject();
    Step(0.5f);
    // A step towards -z with the angle 0 means walking with his face at 180 and turning round at
    // the end. The stop a moment later cuts the walk short, but the turn must still be made.
    field->Movement->SelfMoveStop(self.Position() + Vector3(0, 0, -1), 0, false);
    Step(0.1f);
    field->Movement->SelfMoveStop(false);
    Step(1);
    // DeltaAngle takes 359.5 and 0 as half a degree apart, where a plain difference would fail.
    EXPECT_NEAR(Maths::DeltaAngle(self.Angles().y, 0), 0, 1);
}

// ---- The Norwend

TEST_F(ObjectsInViewTest, ANewBodyKeepsTheParts) {
    // Kept for comparison: the new body has to be put on this same object, not on one made in its
    // place.
    const auto before = field->Norwends->SelfNorwendFieldData();
    field->Norwends->SendRequestNorwendEquip(2);
    auto info = records.self.norwendinfo;
    info.main_body_serial = 2;
    // The answer names the new body but no parts. They must not vanish from the Norwend meanwhile.
    info.equipparts.clear();
    server.sender.A2C_update_self_norwend(field->SelfObjectID, info);  // the old parts are asked for again
    Step(0.5f);
    EXPECT_EQ(before->NorwendPartsData.size(), 2u);
    info = records.self.norwendinfo;
    info.equipparts.pop_back();
    info.main_cover_code = 23000100101;
    // Added after the first update, so only the one with the new cover is counted.
    field->Norwends->NotifyUpdateNorwendCover.Add<ServerGame>(this, &ServerGame::Hear);
    server.sender.A2C_update_self_norwend(field->SelfObjectID, info);
    Step(0.5f);
    EXPECT_EQ(field->Norwends->SelfNorwendFieldData(), before);
    EXPECT_EQ(before->NorwendPartsData.size(), 1u);
    EXPECT_EQ(Heard(), 1);
}

TEST_F(ObjectsInViewTest, ANewBodyComesWithoutThePartsThatAreRefused) {
    field->Norwends->SendRequestNorwendEquip(2);
    auto info = records.self.norwendinfo;
    info.main_body_serial = 2;
    info.equipparts.clear();
    server.sender.A2C_update_self_norwend(field->SelfObjectID, info);
    Step(0.5f);
    // The new body has arrived, but it isn't shown while the answer about the parts is open. A
    // refusal ends the waiting, and the body then comes without them.
    EXPECT_EQ(FieldNorwends::NorwendBodySerial(), 1u);
    server.sender.A2C_response_set_norwend_parts(enum_result_state::error_invalid, {});
    Step(0.5f);
    EXPECT_EQ(FieldNorwends::NorwendBodySerial(), 2u);
}

TEST_F(ObjectsInViewTest, NobodyTouchesANorwendThatIsntDrawn) {
    auto& norwend = *field->Norwends->SelfNorwendFieldData();
    // The ray falls from 20 above and stays the same for both checks. Nothing moves between them,
    // so only the alpha can make the difference.
    const Ray fromAbove{norwend.GetObject().Position() + Vector3(0, 20, 0), {0, -1, 0}};
    const int norwends = LayerUtility::Friend.Mask();
    norwend.ColorCtrl->SetAlpha(1, 1);
    EXPECT_TRUE(SelfMovement::FirstSeen(fromAbove, norwends));
    norwend.ColorCtrl->SetAlpha(0, 1);
    EXPECT_FALSE(SelfMovement::FirstSeen(fromAbove, norwends));
}

TEST_F(ObjectsInViewTest, TheNorwendGoesAndComesWithItsSetting) {
    auto& isShown = Config::GetGameConfig().CreateFieldNorwend;
    // The Norwend is there at the start, so the first round has to take it away and the second to
    // make it again.
    for (const bool on : {false, true}) {
        isShown.SetValue(on);
        field->Norwends->ShowSelfNorwend();
        Step(1);
        EXPECT_EQ(static_cast<bool>(field->Norwends->SelfNorwendFieldData()), on);
    }
}

TEST_F(ObjectsInViewTest, WindowsHearOfANorwendThatNobodySees) {
    Config::GetGameConfig().CreateFieldNorwend.SetValue(false);
    field->Norwends->ShowSelfNorwend();
    // Added after the Norwend was hidden, so the one call heard belongs to the message and not to
    // the hiding.
    field->Norwends->NotifyUpdateSelfNorwend.Add<ServerGame>(this, &ServerGame::Hear);
    server.sender.A2C_update_self_norwend(field->SelfObjectID, records.self.norwendinfo);
    Step(0.5f);
    EXPECT_EQ(Heard(), 1);
}

// ---- Its looks

TEST_F(ObjectsInViewTest, WhatHangsOnThePlayerOutlastsHisBody) {
    Step(1);
    // These references turn false when their object is destroyed, so they may be asked after the
    // body was replaced.
    const Ref<SceneObject> camera = field->Self->GetObject().AddChild("Camera"),
                           body = field->Self->MotionCtrl->GetObject();
    server.sender.A2C_update_avatar(field->SelfObjectID, records.another.displayinfo.displayercharacter, 0);
    Step(2);
    EXPECT_TRUE(camera);
    EXPECT_FALSE(body);
    // The camera and one body. An old body left behind would make three.
    EXPECT_EQ(field->Self->GetObject().Children().size(), 2u);
}

TEST_F(ObjectsInViewTest, SomeCharactersChangeTheirCostumeByThemselves) {
    scene.Root().AddChild("Field").Add<FieldScene>();
    FieldScene::GetInstance()->SetInternalState(FieldScene::InternalStateType::AreaScene);
    server.receiver.C2A_request_costume_equip.Add(this, &ObjectsInViewTest::OnCostume);
    auto shown = records.self.displayinfo.displayercharacter;
    shown.code = 60000000403;  // who changes after 20 seconds, and rests for 10 then
    server.sender.A2C_update_avatar(field->SelfObjectID, shown, 0);
    // The change is due at 20 seconds: there is none after 18 and one after 22.
    Step(18);
    EXPECT_EQ(costumes, 0);
    Step(4);
    EXPECT_EQ(costumes, 1);
    server.sender.A2C_update_avatar(another, {}, 0);  // that isn't the answer
    // Far longer than a rest and a wait together. Without an answer for the player himself, no
    // second request may go out.
    Step(40);
    EXPECT_EQ(costumes, 1);
    server.sender.A2C_update_avatar(field->SelfObjectID, shown, 0);
    // The answer starts the time anew: 10 seconds of rest and 20 of waiting make 30, so 33 are
    // enough for one more request.
    Step(33);
    EXPECT_EQ(costumes, 2);
}

TEST_F(ObjectsInViewTest, OneInvitationThatCantBeReadDoesntLoseTheOthers) {
    const std::string call = R"({"owneraccountid": 5, "gamecode": 1, "icon_code": 1, "icon_type": 1, "ownername": "Ivo",
        "roomkey": "k", "roomname": "Come", "writetime": 1000, "membercount": 1, "maxmember": 4})";
    // The middle one ends after its first brace. The two readable ones are alike and still count
    // as two.
    server.sender.A2C_update_norwendbattle_worldcall({call, "{", call});
    Step();
    EXPECT_EQ(Norwend::Models::ChatLogModel::Get().ChatLogModelInfoDic[enum_chattype::norwendbattle].size(), 2u);
}
