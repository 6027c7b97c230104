/*
 * Plays a field game against a test server and checks what the HUD above the field shows: notices,
 * name plates, balloons, signs at the screen's border, reward windows and the list of active
 * quests. Server messages and opened windows go in, frames or seconds pass, and then labels,
 * window states and what the client sent back are read. FieldDisplayTest carries what the tests
 * share, above all one list of reported numbers. Tests of plates set up the resource store and the
 * root of the marks before anybody appears. Tests of notices pass time with RunNotices, which also
 * updates the notification manager.
 */
#include <stdexcept>

#include "core/WindowIndex.h"
#include "core/assets/ResourceStore.h"
#include "core/constants/UserFlagKey.h"
#include "core/input/InputControl.h"
#include "core/settings/Config.h"
#include "engine/Camera.h"
#include "engine/Interface.h"
#include "engine/Label.h"
#include "engine/Panel.h"
#include "engine/ShortAbsence.h"
#include "engine/Sprite.h"
#include "field/managers/LocalPushManager.h"
#include "field/managers/RaidManager.h"
#include "field/managers/UINotificationManager.h"
#include "field/scene/SelfMovement.h"
#include "field/scenery/Stall.h"
#include "field/ways/AutopilotManager.h"
#include "localworld/SampleInventory.h"
#include "localworld/SampleTeams.h"
#include "masterdata/BattleTableData.h"
#include "masterdata/FieldNpcData.h"
#include "masterdata/GameSettingsHelper.h"
#include "models/formation/BattleFormationModel.h"
#include "models/guide/BeginnerMissionProgressModel.h"
#include "models/hud/FieldMessageModel.h"
#include "models/hud/FieldNotificationModel.h"
#include "models/library/CharacterLibraryManager.h"
#include "models/login/UserFlagModel.h"
#include "models/map/AutoMoveModel.h"
#include "models/map/WarpPointModel.h"
#include "protocol/drama_struct.h"
#include "protocol/enum_baseobject_type.h"
#include "protocol/enum_blockobjectstate_type.h"
#include "protocol/enum_friend_status.h"
#include "protocol/enum_raid_phase_status.h"
#include "protocol/field_party_struct.h"
#include "protocol/flag_struct.h"
#include "protocol/inventory_struct.h"
#include "protocol/itemextend_reward_struct.h"
#include "protocol/quest_list_flag.h"
#include "protocol/serial_item_struct.h"
#include "tests/field/FieldGame.h"
#include "ui/features/hud/FieldNotice.h"
#include "ui/features/hud/FieldTexts.h"
#include "ui/features/hud/UIActiveFeedList.h"
#include "ui/features/hud/UIFieldCharacterInfo.h"
#include "ui/features/hud/UIFieldDuelHeldNotification.h"
#include "ui/features/hud/UIFieldLibraryNotification.h"
#include "ui/features/hud/UIFieldMarks.h"
#include "ui/features/hud/UIFieldNorwendInfo.h"
#include "ui/features/hud/UIFieldRaidCharacterInfo.h"
#include "ui/features/hud/UIMessageBalloon.h"
#include "ui/features/hud/UINorwendAlertDuvar.h"
#include "ui/features/quest/UIQuestActiveFeedWindow.h"
#include "ui/widgets/Active3DUIRoot.h"
#include "ui/windows/FreeRoom.h"
#include "ui/windows/UICommonDescriptionWindow.h"
#include "ui/windows/WaitUIProcessController.h"
#include "world/objects/NorwendFieldData.h"
#include "world/objects/NpcFieldData.h"

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;
using Norwend::Zoz::LocalPushManager;
using Norwend::Zoz::UINotificationManager;

// A text without a tag comes back as it is, and a tag is replaced by the row it names. The numbers
// after each $ fill the places by their position, so $12 goes to {0} and $3 to {1}.
TEST(FieldMessageTest, ATextOfTheTableComesWithItsNumbers) {
    // The row has {0} twice, so one number has to fill both places: 12 is read at the beginning
    // and at the end.
    const MasterData data(R"({"StringTable": {"NEWS": "{0} ships, {1} came back, {0} left"}})");
    // Without numbers the places stay as they are. In the tag that is cut off, 12 is ended by the
    // next $ and counts, while nothing ends the 3, so {1} stays. A negative number or a letter
    // leaves its place empty, hence the double spaces.
    const std::pair<const char*, const char*> cases[] = {
        {"Good morning", "Good morning"},
        {"<strtable/NEWS$12$3>", "12 ships, 3 came back, 12 left"},
        {"<strtable/NEWS>", "{0} ships, {1} came back, {0} left"},
        {"<strtable/NEWS$12$3", "12 ships, {1} came back, 12 left"},  // cut off
        {"<strtable/NEWS$-1$x>", " ships,  came back,  left"},
    };
    // The input is printed on failure, since the expected texts alone look much alike.
    for (const auto& [text, shown] : cases)
        EXPECT_EQ(FieldMessageModel::GetCollectMessage(text), shown) << text;
}

// The handlers for places, objects and quests write to one list, so a test sees their numbers in
// the order in which they came, but not which message brought them. Tests therefore use numbers
// that can't be confused.
class FieldDisplayTest : public FieldGame {
public:
    // Like OnTouch, it drops the first argument and keeps the second, which is the number the
    // tests compare.
    void OnRect(std::uint32_t, std::uint32_t place) { reported.push_back(place); }
    void OnTouch(std::uint32_t, std::uint32_t object) { reported.push_back(object); }
    void OnFollow(std::uint32_t quest) { reported.push_back(quest); }
    // Kept apart from the reported numbers, because these come from the list's own action and not
    // from the server's receiver.
    void OnListSize(UIActiveFeed::OpenState size) { listSizes.push_back(size); }

protected:
    // The receivers are connected and the notification manager exists before Enter, so whatever is
    // reported on the way into the field is in the list, too.
    FieldDisplayTest() {
        server.receiver.C2A_block_recttouch.Add(this, &FieldDisplayTest::OnRect);
        server.receiver.C2A_block_objecttouch.Add(this, &FieldDisplayTest::OnTouch);
        server.receiver.C2A_request_active_quest.Add(this, &FieldDisplayTest::OnFollow);
        UINotificationManager::SetInstance(Shared<UINotificationManager>::Make());
        Enter();
    }
    // The manager is updated before each call of Frames, in steps of kFrame. A begun step counts
    // as a whole one, so the time that passes is never shorter than asked for, apart from rounding
    // of the sum.
    void RunNotices(float seconds) {
        for (float time = 0; time < seconds; time += kFrame) {
            UINotificationManager::GetInstance()->OnUpdate();
            Frames();
        }
    }
    // Takes the numbers out as it returns them: a second call tells only what came since the
    // first. A test that never called it before sees everything since the fixture was made.
    std::vector<std::uint32_t> Reported() { return std::exchange(reported, {}); }
    using Places = std::vector<std::uint32_t>;
    std::vector<std::uint32_t> reported;
    std::vector<UIActiveFeed::OpenState> listSizes;
};

// What the Norwend meets while a menu is open waits, in its order.
TEST_F(FieldDisplayTest, DuvarHoldsBackWhatThePlayerCantSee) {
    WindowManager::PerformedToWindow<UINorwendAlertDuvar>(WindowIndex::NorwendAlertDuvar,
                                                          [](UINorwendAlertDuvar& duvar) { duvar.SetUp(nullptr); });
    // The window needs its time to come up before the first call, which is to be refused because
    // no menu is open and not because the window is missing.
    Step(0.5f);
    EXPECT_FALSE(UINorwendAlertDuvar::StackMoveDuvar(1, 900));  // he sees it himself
    // Stands for an open menu without opening one. It lasts until End is called below, and that
    // moment is what lets the waiting messages go.
    ScreenHold menu;
    menu.Want({ScreenState::ActivedMenu});
    Step(0.2f);
    EXPECT_TRUE(UINorwendAlertDuvar::StackMoveDuvar(1, 900));
    // A place and an event wait in the same queue. Their numbers differ, so the order can be read
    // from the reports.
    EXPECT_TRUE(UINorwendAlertDuvar::StackEventDuvar(1, 901));
    const auto duvar = WindowManager::GetWindow<UINorwendAlertDuvar>();
    // None of these four steps may lose what waits: setting up again, a reminder, clearing and
    // closing all happen while 900 and 901 are still unsent.
    duvar->SetUp(nullptr);                   // the menu opens anew
    duvar->Remind("The tower is open", {});  // less important
    duvar->Clear();
    duvar->Close();
    // A whole second with the menu still held shows that closing the window alone sends nothing.
    Step(1);
    EXPECT_EQ(Reported(), Places{});
    EXPECT_TRUE(UINorwendAlertDuvar::IsEventStacked());
    menu.End();
    Step(0.5f);
    // First in, first out. Both have to leave within half a second of the menu's end.
    EXPECT_EQ(Reported(), (Places{900, 901}));
    EXPECT_FALSE(IsOpen(WindowIndex::NorwendAlertDuvar));
}

TEST_F(FieldDisplayTest, NobodyIsAnnouncedWhereAPostStands) {
    constexpr std::uint32_t kFenna = 3;  // she has a quest for him, and signposts may have her number
    // Both are copies of one villager, taken before anything is changed. They end with the same
    // table index 3, and only the post has the code of a post.
    auto post = records.villagers[0], fenna = post;
    post.baseinformatin.code = Norwend::Zoz::GameSettingsHelper::NorwendPostNpcCode();
    post.blocknpctableindex = fenna.blocknpctableindex = kFenna;
    // Two objects need two numbers, or the second would not be told from the first when it is
    // looked up.
    ++fenna.baseinformatin.objectid;
    server.sender.A2C_block_pop_object({post, fenna});
    Step(0.5f);
    // The shared index alone would give both of them the quest's sign. The code has to be looked
    // at as well.
    EXPECT_TRUE(Find(fenna.baseinformatin.objectid)->HasDisplayQuest);
    EXPECT_FALSE(Find(post.baseinformatin.objectid)->HasDisplayQuest);
    WindowManager::PerformedToWindow<UINorwendAlertDuvar>(WindowIndex::NorwendAlertDuvar,
                                                          [](UINorwendAlertDuvar& duvar) { duvar.SetUp(nullptr); });
    ScreenHold menu;
    menu.Want({ScreenState::ActivedMenu});
    Step(0.5f);
    // True here means only that the touch has been dealt with. That nothing is stacked shows that
    // the post was passed over, so nobody will be spoken to later.
    EXPECT_TRUE(UINorwendAlertDuvar::StackObjectTouchDuvar(post.baseinformatin.objectid));
    EXPECT_FALSE(UINorwendAlertDuvar::IsEventStacked());
}

// He is spoken to once the menu has closed, which closes the assistant's window, too. The way to a quest goes on.
TEST_F(FieldDisplayTest, WhoIsMetBehindTheMenuIsSpokenToAfterIt) {
    constexpr std::uint32_t kQuest = 1;
    // The number that has to come back to the server in the end, and the only one that may.
    const std::uint32_t villager = records.villagers[0].baseinformatin.objectid;
    server.sender.A2C_block_pop_object(records.villagers);
    WindowManager::PerformedToWindow<UINorwendAlertDuvar>(WindowIndex::NorwendAlertDuvar,
                                                          [](UINorwendAlertDuvar& duvar) { duvar.SetUp(nullptr); });
    ScreenHold menu;
    menu.Want({ScreenState::ActivedMenu});
    Step(0.5f);
    // Set before the meeting and compared at the very end, since speaking to somebody must not end
    // the way to the quest.
    AutoMoveModel::Get().SetAutoQuestId(kQuest);
    EXPECT_TRUE(UINorwendAlertDuvar::StackObjectTouchDuvar(villager));
    Step(0.2f);
    EXPECT_TRUE(IsSeen("balloon"));
    // Long enough for the balloon to go by itself. The touch must not be sent with it: it waits
    // for the menu and not for the words.
    Step(6);
    EXPECT_FALSE(IsSeen("balloon"));  // he has read it
    EXPECT_EQ(Reported(), Places{});
    // Closed before the hold ends, so the touch has to outlive the window that announced it.
    WindowManager::Close(WindowIndex::NorwendAlertDuvar);
    menu.End();
    Step(0.5f);
    EXPECT_EQ(Reported(), Places{villager});
    EXPECT_FALSE(IsOpen(WindowIndex::NorwendAlertDuvar));
    EXPECT_EQ(AutoMoveModel::Get().autoQuestId(), kQuest);
}

TEST_F(FieldDisplayTest, MonstersHaveTheColourOfTheirStrength) {
    // Inventory and formation come before the recalculation, so that the party's power is worked
    // out with both in place.
    server.sender.A2C_update_inventory(LocalWorld::SampleInventory(), {});
    BattleFormationModel::Get().BattleFormationInfo =
        Shared<BattleFormation>::Make(0, 1, LocalWorld::Teams().formations);
    field->Self->RecalculationTotalBattlePower();
    auto& plate = Open<UIFieldCharacterInfo>();
    const float power = static_cast<float>(field->Self->PartyBattlePower());
    // Builds an enemy whose power is a multiple of the party's, cut to a whole number. With a
    // party of 1000, strength(1) compares against 1000 and strength(2) against 2000.
    const auto strength = [&](float times) {
        NorwendData::BattleTableData battle;
        battle.battlePower = static_cast<std::uint32_t>(power * times);
        return plate.GetEnemyStrength(battle);
    };
    using Strength = UIFieldCharacterInfo::EnemyStrength;
    // At zero both enemies would have the power 0 and could not differ, so the test stops here
    // instead of failing further down for the wrong reason.
    ASSERT_GT(power, 0);
    // An equal enemy already counts as weak, and one of twice the power as strong.
    EXPECT_EQ(strength(1), Strength::Weak);
    EXPECT_EQ(strength(2), Strength::Strong);
}

// Nobody, his guild, a friend, a friend of his guild, his party: each has a colour, if the player wants that.
TEST_F(FieldDisplayTest, NamesTellWhoBelongsToThePlayer) {
    // The store and the root of the marks come before the first player appears, as in the other
    // tests that look for plates in the scene.
    scene.Root().Require<Norwend::Zoz::ResourceStore>();
    ui.AddChild("Marks").Add<Active3DUIRoot>();
    constexpr std::uint32_t kGuild = 9, kOthers = 5;
    // The player is account 1 here, in the guild and in the party. The three must agree for him to
    // count as a member of both.
    UserInfoModel::Get().AccountId = 1;
    auto& self = records.self;
    self.guildinfo.guild.guild_id = kGuild;
    self.guildinfo.member.resize(1);
    self.guildinfo.member[0].account_id = 1;
    self.friendinfo.friends.resize(2);
    // The friends are accounts 102 and 103. Only the second of them will be given the guild's
    // number below.
    for (std::uint32_t i = 0; i < 2; ++i) {
        self.friendinfo.friends[i].account_id = 102 + i;
        self.friendinfo.friends[i].status = enum_friend_status::done;
    }
    // Guild, friends and party are known before the others arrive, so their plates can be coloured
    // from the start.
    server.sender.A2C_area_updata_player(self);
    field_party_struct party;
    party.id = 1;
    party.members.resize(2);
    party.members[0].accountid = 1;
    party.members[1].accountid = 104;
    server.sender.A2C_update_party(party);

    // Account 100 is nobody, 101 is of the guild, 102 a friend, 103 a friend of the guild, 104 in
    // the party. Odd numbers get the guild 9, even ones none, so each of the five stands for one
    // relation.
    for (std::uint32_t i = 0; i < kOthers; ++i) {
        auto other = records.another;
        other.displayinfo.account_id = 100 + i;
        // All are copies of the same player, so each needs an object number of its own to appear
        // beside the others.
        other.displayinfo.blockobject.baseinformatin.objectid += i;
        other.guildinfo.guild.guild_id = i % 2 ? kGuild : 0;
        server.sender.A2C_area_pop_player({other});
    }
    Step(3);
    // Counts how many different colours the names have, leaving alpha out. No frame passes between
    // setting the option and reading, so the plates must follow the change at once.
    const auto coloursWhen = [&](bool isWanted) {
        Norwend::Zoz::Config::GetGameConfig().NamePlateSpecialUserColor.SetValue(isWanted);
        std::set<std::tuple<float, float, float>> colours;
        for (const auto* plate : scene.FindAll<UIFieldCharacterInfo>()) {
            const Color colour = plate->GetObject().FindDescendant("nameLabel")->Find<Label>()->color;
            colours.insert({colour.r, colour.g, colour.b});
        }
        return colours.size();
    };
    EXPECT_EQ(coloursWhen(true), kOthers);
    // One colour also proves that plates were found, because none at all would count 0.
    EXPECT_EQ(coloursWhen(false), 1u);
}

// Between two buttons half of it would be read. Signs are seen, and pressed, across the screen.
TEST_F(FieldDisplayTest, WhoIsntToBeSeenHasNoName) {
    scene.Root().Require<Norwend::Zoz::ResourceStore>();
    ui.AddChild("Marks").Add<Active3DUIRoot>();
    const Vector3 there = field->Self->GetObject().Position() + Vector3(1.5f, 0, 0);
    // Looks from 8 behind and 3 above at the place where the other player will stand, so a missing
    // name can't be due to the view.
    auto& eye = scene.Root().AddChild("Eye");
    eye.tag = "MainCamera";
    eye.Add<Camera>();
    eye.SetPosition(there + Vector3(0, 3, -8));
    eye.LookAt(there + Vector3(0, 1, 0));
    // Lets the player in, puts him before the camera, notes whether his name has a place and takes
    // him out again. Without the removal the next round would find the old plate, or two of them.
    // The option and the state are set before he appears.
    const auto hasNameWhen = [&](int shown, std::uint32_t state = 0) {
        Norwend::Zoz::Config::GetGameConfig().DisplayAnotherPlayerType.SetValue(shown);
        records.another.displayinfo.blockobject.state = state;
        server.sender.A2C_area_pop_player({records.another});
        Step(1);
        const std::uint32_t id = records.another.displayinfo.blockobject.baseinformatin.objectid;
        Find(id)->GetObject().SetPosition(there);
        Step(0.6f);
        // The plate exists in each case, otherwise at(0) would throw. What is asked is only
        // whether its name takes up room.
        const bool hasName = scene.FindAll<UIFieldCharacterInfo>().at(0)->PlaceOfName().has_value();
        server.sender.A2C_block_remove_objects({id});
        Step(0.1f);
        return hasName;
    };
    // The values of the option for other players that matter here.
    constexpr int kWhole = 0, kNobody = 2;
    EXPECT_TRUE(hasNameWhen(kWhole));
    EXPECT_FALSE(hasNameWhen(kNobody));
    // The same option as in the line before, so only the call for help can bring the name back.
    EXPECT_TRUE(hasNameWhen(kNobody, enum_blockobjectstate_type::battle_sos_level1));  // who helps has to find him
}

TEST_F(FieldDisplayTest, OnlyANameGivesWayToWhatTheFieldsMenuShows) {
    scene.Root().Require<Norwend::Zoz::ResourceStore>();
    ui.AddChild("Marks").Add<Active3DUIRoot>();
    records.another.displayinfo.explorer_rank.rank = 3;  // stands beside it
    server.sender.A2C_area_pop_player({records.another});
    Step(1);
    const Vector3 there = Find(records.another.displayinfo.blockobject.baseinformatin.objectid)->GetObject().Position();
    auto& eye = scene.Root().AddChild("Eye");
    const auto& camera = eye.Add<Camera>();
    // The camera stands off along x, so a shift of its target along z turns it to the left or
    // right of the player.
    eye.SetPosition(there + Vector3(5, 3, 0));
    const auto plates = scene.FindAll<UIFieldCharacterInfo>();
    ASSERT_EQ(plates.size(), 1u);
    const auto& signs = *plates[0]->GetObject().FindDescendant("ActionRootObject");
    const auto& name = *signs.FindDescendant("nameLabel");
    // Gathers both states, so that the loop can't pass with the signs on, or off, the whole time.
    std::set<bool> seen;
    // The outer directions turn him off the screen on either side, the inner ones keep him in
    // view.
    for (const float aside : {-7.0f, -5.0f, -4.0f, 0.0f, 4.0f, 5.0f, 7.0f}) {
        eye.LookAt(there + Vector3(0, 0, aside));
        Step(0.5f);
        const float x = camera.WorldToViewportPoint(there).x;
        // Across the screen x runs from 0 to 1. The signs stay on to -0.4 on one side but end at 1
        // on the other: at -0.3 they are still active, at 1.2 they are not.
        EXPECT_EQ(signs.IsActive(), x >= -0.4f && x < 1) << x;
        seen.insert(signs.IsActive());
    }
    EXPECT_EQ(seen.size(), 2u);
    eye.LookAt(there);
    Step(0.5f);
    EXPECT_TRUE(name.IsActiveInHierarchy());
    OpenWindow(WindowIndex::FieldMenu);
    // A child named Over of the menu's window, with a sprite, is what the plates have to give way
    // to here.
    auto& button = WindowManager::GetWindow(WindowIndex::FieldMenu)->GetObject().AddChild("Over");
    auto& ground = button.Add<Sprite>();
    ground.SetSize(60, 60);  // below it
    Step(0.5f);
    EXPECT_TRUE(name.IsActiveInHierarchy());
    // Now the same sprite reaches over the name. The root of the signs has to stay active while
    // the name under it goes.
    ground.SetSize(1000, 800);
    Step(0.5f);
    EXPECT_TRUE(signs.IsActive());
    EXPECT_FALSE(name.IsActiveInHierarchy());
    // A button that is switched off takes up no room, though its size is unchanged.
    button.SetActive(false);
    Step(0.5f);
    EXPECT_TRUE(name.IsActiveInHierarchy());

    // A list that ends over half of it leaves room beside that.
    Rect half = FreeRoom::PlaceOf(name.Get<Label>());
    // Begins in the middle of the name and goes 400 to the right. A name at 100 that is 80 wide
    // meets it from 140 on, so its left half is free and it can move aside instead of vanishing.
    half = {half.x + half.width / 2, half.y - 200, 400, 400};
    // Called directly, without a frame, so the effect of this one rectangle is seen before the
    // next update works out its own.
    plates[0]->GiveWay({half});
    EXPECT_TRUE(name.IsActiveInHierarchy());
    EXPECT_FALSE(FreeRoom::Overlap(FreeRoom::PlaceOf(name.Get<Label>()), half));

    // Usually not shown for a player, so the test switches it on.
    auto& power = *signs.FindDescendant("battlePowerObject");  // below the name, with which it goes
    power.SetActive(true);
    for (const bool isCovered : {true, false}) {
        Rect place = FreeRoom::PlaceOf(power.FindDescendant("Power")->Get<Label>());
        // The room is widened by 200 on both sides, by 60 on one end and by 100 on the other, so
        // there is nowhere near for the name to move to.
        place = {place.x - 200, place.y - 60, place.width + 400, place.height + 160};  // and all around
        // An empty list is the way back: it has to bring both the name and the power out again.
        plates[0]->GiveWay(isCovered ? std::vector{place} : std::vector<Rect>());
        EXPECT_EQ(name.IsActiveInHierarchy(), !isCovered);
        EXPECT_EQ(power.IsActiveInHierarchy(), !isCovered);
    }
}

TEST_F(FieldDisplayTest, NoSignIsSeenBesideTheButtonThatHidesHalfOfIt) {
    scene.Root().Require<Norwend::Zoz::ResourceStore>();
    ui.AddChild("Marks").Add<Active3DUIRoot>();
    server.sender.A2C_block_pop_object({records.monsters[0]});
    Step(1);
    const Vector3 there = Find(records.monsters[0].baseinformatin.objectid)->GetObject().Position();
    auto& eye = scene.Root().AddChild("Eye");
    eye.Add<Camera>();
    eye.SetPosition(there + Vector3(0, 3, -12));
    eye.LookAt(there);
    OpenWindow(WindowIndex::FieldMenu);
    auto& sign = *scene.FindAll<UIFieldCharacterInfo>().at(0)->GetObject().FindDescendant("fishBalloon");
    // Switched on by hand, as nothing in this test would make the monster show it.
    sign.SetActive(true);
    Step(0.5f);
    EXPECT_TRUE(sign.IsActiveInHierarchy());
    auto& button =
        WindowManager::GetWindow(WindowIndex::FieldMenu)->GetObject().AddChild("Beside").AddChild("Over").Add<Sprite>();
    // As wide as in the place test before, but flat: what counts is that it reaches into the sign,
    // not that it covers all of it.
    button.SetSize(60, 16);
    // The button is 60 wide, so with its middle 34 beside the sign's it begins only 4 from that
    // middle and hides nearly half. At 90 it begins 60 away, and the sign returns.
    button.GetObject().SetPosition(sign.Position() + Vector3(34, 0, 0));
    Step(0.5f);
    EXPECT_FALSE(sign.IsActiveInHierarchy());
    button.GetObject().SetPosition(sign.Position() + Vector3(90, 0, 0));
    Step(0.5f);
    EXPECT_TRUE(sign.IsActiveInHierarchy());
}

TEST_F(FieldDisplayTest, ANameIsFaintWhileAHouseHidesWhoHasIt) {
    scene.Root().Require<Norwend::Zoz::ResourceStore>();
    ui.AddChild("Marks").Add<Active3DUIRoot>();
    const auto& monster = records.monsters[0];
    server.sender.A2C_block_pop_object({monster});
    Step(1);
    const Vector3 there = Find(monster.baseinformatin.objectid)->GetObject().Position();
    auto& eye = scene.Root().AddChild("Eye");
    eye.Add<Camera>();
    eye.SetPosition(there + Vector3(0, 3, -12));
    eye.LookAt(there);
    auto& house = scene.Root().AddChild("House");
    // The house is nothing but a collider on this layer. That is enough to hide somebody, and the
    // name must go by it and not by anything drawn.
    house.layer = Norwend::Zoz::LayerUtility::MapHit.Layer();
    house.Add<BoxCollider>().size = {4, 8, 2};
    // Moves the house relative to the monster, waits for the fade and reads the alpha of the whole
    // plate.
    const auto alphaWith = [&](Vector3 place) {
        house.SetPosition(there + place);
        Step(0.5f);
        return scene.FindAll<UIFieldCharacterInfo>().at(0)->GetObject().Get<Panel>().alpha.Get();
    };
    EXPECT_EQ(alphaWith({0, 0, 5}), 1);  // behind it
    // The camera is at z -12 and the monster at 0, so a house at -5 is between them. Faint is not
    // gone: only less than 0.6 is asked for.
    EXPECT_LT(alphaWith({0, 0, -5}), 0.6f);
    // As near to the camera as before, but its 4 of width go from x 4 to 8 and leave the line of
    // sight free.
    EXPECT_EQ(alphaWith({6, 0, -5}), 1);
}

// The screen holds it: what lies beyond its edge is no room for it.
TEST_F(FieldDisplayTest, ANameAtTheEdgeOfTheScreenStaysAsItIs) {
    scene.Root().Require<Norwend::Zoz::ResourceStore>();
    ui.AddChild("Marks").Add<Active3DUIRoot>();
    // A short name, so that it can get very close to the edge.
    records.another.displayinfo.account_name = "Al";
    server.sender.A2C_area_pop_player({records.another});
    Step(1);
    const Vector3 there = Find(records.another.displayinfo.blockobject.baseinformatin.objectid)->GetObject().Position();
    auto& eye = scene.Root().AddChild("Eye");
    const auto& camera = eye.Add<Camera>();
    eye.SetPosition(there + Vector3(20, 2, 0));
    eye.LookAt(there);
    OpenWindow(WindowIndex::FieldMenu);
    auto& list =
        WindowManager::GetWindow(WindowIndex::FieldMenu)->GetObject().AddChild("Beside").AddChild("Over").Add<Sprite>();
    const auto& name = *scene.FindAll<UIFieldCharacterInfo>().at(0)->GetObject().FindDescendant("nameLabel");
    // Half the width in the interface's own units, in which the list is sized and placed below.
    const float half = ui.Get<InterfaceRoot>().Size().x / 2;
    for (const int side : {-1, 1})
        for (const float width : {60.0f, 140.0f, 300.0f}) {
            // Turns the camera in small steps until the player is within 0.01 of the screen's
            // edge, that is at 0.01 or less or at 0.99 or more.
            for (float aside = 0; std::abs(camera.WorldToViewportPoint(there).x - 0.5f) < 0.49f; aside += 0.1f)
                eye.LookAt(there + Vector3(0, 0, static_cast<float>(side) * aside));
            // Read from the view and not from side, since a turn of the camera to one side moves
            // him to the other.
            const bool isLeft = camera.WorldToViewportPoint(there).x < 0.5f;
            list.SetSize(width, 900);
            // Puts the list flush with the edge at which he stands. With a half of 640 and a width
            // of 60 its middle is at 610, so it covers 580 to 640.
            list.GetObject().SetLocalPosition({(isLeft ? -1 : 1) * (half - width / 2), 0, 0});
            Step(1);
            // Every look the name has had over 120 frames: seen or not, and where, to the whole
            // unit. A hidden name counts as 0, because its place doesn't matter then.
            std::set<std::pair<bool, float>> looks;
            bool isCovered = false;
            for (int i = 0; i < 120; ++i) {
                Step();
                const bool isSeen = name.IsActiveInHierarchy();
                looks.insert({isSeen, isSeen ? std::round(name.Position().x) : 0});
                // Being hidden is allowed, being seen under the list in even one frame is not.
                isCovered |= isSeen && FreeRoom::Overlap(FreeRoom::PlaceOf(name.Get<Label>()), FreeRoom::PlaceOf(list));
            }
            EXPECT_FALSE(isCovered) << side << " " << width;
            // One look means that it has neither flickered nor jumped between two places, each of
            // which would drive it back to the other.
            EXPECT_EQ(looks.size(), 1u) << side << " " << width;
            // Back to the middle, or the loop that turns the camera would end at once in the next
            // round and keep the old side.
            eye.LookAt(there);
        }
}

TEST_F(FieldDisplayTest, TheAutopilotClosesARewardOnce) {
    // The autopilot works on the player, so it is started before the window that it has to close.
    Norwend::Zoz::AutopilotManager::SetInstance(Shared<Norwend::Zoz::AutopilotManager>::Make());
    Norwend::Zoz::AutopilotManager::GetInstance()->ActivateAutopilot(field->Self->GetObject());
    auto& reward = OpenWindow(WindowIndex::QuestReward);
    int closed = 0;
    // Counts instead of noting a flag, because a second closing would otherwise go unseen.
    reward.ActionOnClose = {this, [&](WindowBase&) { ++closed; }};
    // The time goes on well after the window can be closed, which gives a second closing the
    // chance to show up.
    Step(7);
    EXPECT_FALSE(reward.IsOpen());
    EXPECT_EQ(closed, 1);
}

TEST_F(FieldDisplayTest, WhoIsOutOfSightHasHisSignBesideNotices) {
    scene.Root().Require<Norwend::Zoz::ResourceStore>();
    ui.AddChild("Marks").Add<Active3DUIRoot>();
    OpenWindow(WindowIndex::FieldMenu);
    server.sender.A2C_area_pop_player({records.another});
    Step(1);
    const Vector3 self = field->Self->GetObject().Position();
    auto& eye = scene.Root().AddChild("Eye");
    eye.Add<Camera>();
    eye.SetPosition(self + Vector3(0, 1, -8));
    eye.LookAt(self + Vector3(0, 1, 0));
    const auto id = records.another.displayinfo.blockobject.baseinformatin.objectid;
    // Read by the lambda each time it runs, so changing it later moves him without a new lambda.
    Vector3 there{11, 0, 0};
    // He is put back before each of the 40 frames, so that nothing a frame does carries him off
    // while the sign finds its place.
    const auto signAfterAWhile = [&] {
        for (int i = 0; i < 40; ++i) {
            Find(id)->GetObject().SetPosition(self + there);
            Step();
        }
        return FreeRoom::PlaceOf(
            ui.FindBelow<UIFieldCharacterIndicator>()->GetObject().FindDescendant("Tip")->Get<Sprite>());
    };
    const Rect alone = signAfterAWhile();
    auto& notice = WindowManager::GetWindow(WindowIndex::FieldMenu)
                       ->GetObject()
                       .AddChild("Beside")
                       .AddChild("Notice")
                       .Add<Sprite>();
    notice.SetSize(300, 200);
    // Laid where the sign was when it was alone, so that it can't stay there.
    notice.GetObject().SetPosition({alone.x, alone.y, 0});
    const Rect beside = signAfterAWhile();
    EXPECT_FALSE(FreeRoom::Overlap(beside, FreeRoom::PlaceOf(notice)));
    // It may slide along the border, but x hardly changes: the sign must not flee into the middle
    // of the screen.
    EXPECT_NEAR(beside.x, alone.x, 20);  // still at its border

    // Checked after every single frame, without time to settle: the sign may not cross the notice
    // even on its way round it.
    for (there.y = -4; there.y < 4; there.y += 0.2f) {  // the camera turns
        Find(id)->GetObject().SetPosition(self + there);
        Step();
        const auto& tip = ui.FindBelow<UIFieldCharacterIndicator>()->GetObject().FindDescendant("Tip")->Get<Sprite>();
        EXPECT_FALSE(FreeRoom::Overlap(FreeRoom::PlaceOf(tip), FreeRoom::PlaceOf(notice))) << there.y;
    }

    there = {1, 11, 0};  // above the middle: the way around leads to the other half
    notice.SetSize(700, 1000);
    // At 320 and 700 wide, the notice reaches from -30 to 670 and so beyond the middle. The
    // nearest free room is on the left half.
    notice.GetObject().SetPosition({320, 300, 0});
    signAfterAWhile();
    // Here the name is looked at and not the tip, as it takes up more room and could still lie
    // under the notice.
    const auto& name = ui.FindBelow<UIFieldCharacterIndicator>()->GetObject().FindDescendant("nameLabel")->Get<Label>();
    EXPECT_FALSE(FreeRoom::Overlap(FreeRoom::PlaceOf(name), FreeRoom::PlaceOf(notice)));
}

// The nearer one is read where it hangs, the other one above it.
TEST_F(FieldDisplayTest, NamesDontLieOnEachOther) {
    scene.Root().Require<Norwend::Zoz::ResourceStore>();
    ui.AddChild("Marks").Add<Active3DUIRoot>();
    auto other = records.another;
    ++other.displayinfo.blockobject.baseinformatin.objectid;
    server.sender.A2C_area_pop_player({records.another, other});
    Step(1);
    // Finds the name by asking each plate whether it belongs to that object, since the order of
    // the plates says nothing. It returns a reference, so finding none has to throw.
    const auto nameOf = [&](const decltype(other)& one) -> const SceneObject& {
        const auto* shown = Find(one.displayinfo.blockobject.baseinformatin.objectid);
        for (const auto* plate : scene.FindAll<UIFieldCharacterInfo>())
            if (plate->IsOver(*shown))
                return *plate->GetObject().FindDescendant("nameLabel");
        throw std::runtime_error("nobody has his name");
    };
    auto& near = Find(records.another.displayinfo.blockobject.baseinformatin.objectid)->GetObject();
    auto& far = Find(other.displayinfo.blockobject.baseinformatin.objectid)->GetObject();
    const Vector3 self = field->Self->GetObject().Position();
    auto& eye = scene.Root().AddChild("Eye");
    eye.Add<Camera>();
    eye.SetPosition(self + Vector3(0, 1, -8));
    eye.LookAt(self + Vector3(0, 1, 0));
    // Close together, apart, and close again: the upper name must come down when there is room and
    // rise anew afterwards.
    for (const float aside : {0.2f, 6.0f, 0.2f}) {
        // The camera is at z -8, so the two are 12 and 13 away from it.
        near.SetPosition(self + Vector3(0, 0, 4));
        far.SetPosition(self + Vector3(aside, 0, 5));
        Step(0.6f);
        const SceneObject &first = nameOf(records.another), &second = nameOf(other);
        EXPECT_TRUE(first.IsActiveInHierarchy() && second.IsActiveInHierarchy()) << aside;
        EXPECT_FALSE(FreeRoom::Overlap(FreeRoom::PlaceOf(first.Get<Label>()), FreeRoom::PlaceOf(second.Get<Label>())));
        // Above only while they are close. At 6 to the side there is no reason to lift the farther
        // one.
        EXPECT_EQ(second.Position().y > first.Position().y, aside < 1) << aside;
    }
}

TEST_F(FieldDisplayTest, ABalloonHasWordsAndNoTags) {
    scene.Root().Require<Norwend::Zoz::ResourceStore>();
    ui.AddChild("Marks").Add<Active3DUIRoot>();
    // Of the guild's tag the number and the first comma go, too, while the commas of the text
    // itself stay. The address in the second tag goes with the tag.
    const std::pair<const char*, const char*> cases[] = {
        {"[guild_recruit]9,Lions, who roam, want you![/guild_recruit] Come", "Lions, who roam, want you! Come"},
        {"At [url=1,1]the harbour[/url] now", "At the harbour now"},
    };
    for (const auto& [said, shown] : cases) {
        // No frame passes before the label is read, so the words are there as soon as the balloon
        // is asked for.
        Norwend::Zoz::BlockManager::GetInstance()->ShowMessageBalloon(field->SelfObjectID, said, true, 5);
        EXPECT_EQ(ui.FindBelow<UIMessageBalloon>()->GetObject().FindDescendant("messageLabel")->Get<Label>().text,
                  shown);
    }
}

// Whatever lies behind it.
TEST_F(FieldDisplayTest, ATapOnANameOrAStallMeansWhoBelongsToIt) {
    using namespace Norwend::Zoz;
    scene.Root().Require<ResourceStore>();
    ui.AddChild("Marks").Add<Active3DUIRoot>();
    // The taps below are raised on this instance, so it is made before the movement is set up for
    // them.
    InputControl::makeInstance();
    field->Movement->InitializeInteractive();
    const Vector3 self = field->Self->GetObject().Position();
    auto& eye = scene.Root().AddChild("Eye");
    eye.tag = "MainCamera";
    auto& camera = eye.Add<Camera>();
    eye.SetPosition(self + Vector3(0, 3, -8));
    eye.LookAt(self + Vector3(0, 1, 0));
    server.sender.A2C_block_pop_object(records.villagers);
    Step(1);
    const std::uint32_t id = records.villagers[0].baseinformatin.objectid;
    auto& villager = dynamic_cast<NpcFieldData&>(*Find(id));
    villager.GetObject().SetPosition(self + Vector3(1.5f, 0, 0));
    Step(0.6f);
    // Raises the tap at a place of the screen, not of the interface, and tells whether the client
    // has reported anything. Older reports are thrown away first.
    const auto tap = [&](Vector2 place) {
        reported.clear();
        InputControl::GetInstance()->ScreenTapped.Raise(nullptr, place);
        return !Reported().empty();
    };
    const auto name = scene.FindAll<UIFieldCharacterInfo>().at(0)->PlaceOfName();
    ASSERT_TRUE(name);
    const Vector2 middle{name->x + name->width / 2, name->y + name->height / 2};
    // The name's place is in units of the interface and has to be turned into the screen's before
    // it can be tapped.
    EXPECT_TRUE(tap(InterfaceRoot::Above(ui)->ToScreen(middle)));

    // A bare collider with a Stall on it, at the other side of the player from the villager, so a
    // tap on it can't hit the villager himself.
    auto& stall = scene.Root().AddChild("Stall");
    stall.layer = LayerUtility::MapHit.Layer();
    stall.SetPosition(self + Vector3(-2, 1, 0));
    stall.Add<BoxCollider>();
    stall.Add<Stall>();
    Step(0.1f);
    const Vector2 onScreen(camera.WorldToScreenPoint(stall.Position()));
    // So far nobody nearby keeps a shop, so the stall belongs to no one and the tap does nothing.
    EXPECT_FALSE(tap(onScreen));
    // A copy of his row with another icon. Only this villager points to it, and the row of the
    // table stays unchanged.
    auto row = *villager.NpcData;
    row.mapIcon = "shop";
    villager.NpcData = &row;
    EXPECT_TRUE(tap(onScreen));

    server.sender.A2C_area_pop_player({records.another});
    Step(1);
    auto& another = Find(records.another.displayinfo.blockobject.baseinformatin.objectid)->GetObject();
    const auto& sign = *ui.FindBelow<UIFieldCharacterIndicator>();
    // The same person is first far to the side and then before the camera, with 40 frames each for
    // his sign to follow.
    for (const bool isOutOfSight : {true, false}) {
        for (int i = 0; i < 40; ++i) {
            another.SetPosition(self + (isOutOfSight ? Vector3(13, 0, 0) : Vector3(-1, 0, 4)));
            Step();
        }
        // The place is taken from the sign itself in both rounds. Once he is in view, a tap there
        // must no longer mean him.
        const Vector2 border = InterfaceRoot::Above(ui)->ToScreen(Vector2(sign.GetObject().Position()));
        EXPECT_EQ(UIFieldMarks::GetInstance()->OutOfSightAt(border).has_value(), isOutOfSight);
    }
}

// The player's own wagon always stands nearby. On a phone, names are as large as he wants them, too.
TEST_F(FieldDisplayTest, AWagonsNameMakesRoomForPeople) {
    scene.Root().Require<Norwend::Zoz::ResourceStore>();
    ui.AddChild("Marks").Add<Active3DUIRoot>();
    server.sender.A2C_area_pop_player({records.another});
    Step(1);
    auto& person = *Find(records.another.displayinfo.blockobject.baseinformatin.objectid);
    auto& wagon = *field->Norwends->SelfNorwendFieldData();
    // The marks are told of the wagon by hand, so that it has a plate as people have.
    UIFieldMarks::Find()->Follow(wagon);
    const Vector3 self = field->Self->GetObject().Position();
    auto& eye = scene.Root().AddChild("Eye");
    eye.Add<Camera>();
    eye.SetPosition(self + Vector3(0, 1, -8));
    eye.LookAt(self + Vector3(0, 1, 0));
    // With equal heights, one name can't be above the other just because its owner is taller.
    wagon.UIHeight = person.UIHeight;
    const auto& ofPerson = *scene.FindAll<UIFieldCharacterInfo>().at(0);
    const auto& ofWagon = *scene.FindAll<UIFieldNorwendInfo>().at(0);
    const auto place = [&](float aside) {
        for (int i = 0; i < 40; ++i) {
            wagon.GetObject().SetPosition(self + Vector3(0, 0, 3));
            person.GetObject().SetPosition(self + Vector3(aside, 0, 5));
            Step();
        }
    };
    // Far apart, the wagon's name hangs undisturbed and its place can be used for the tap.
    place(6);
    const auto name = ofWagon.PlaceOfName();
    ASSERT_TRUE(name);
    const Vector2 middle{name->x + name->width / 2, name->y + name->height / 2};
    EXPECT_FALSE(UIFieldMarks::Find()->NamedAt(InterfaceRoot::Above(ui)->ToScreen(middle)));  // he means the ground
    // Now the wagon is straight before the person and nearer to the camera. Between two people the
    // nearer name would stay, but the wagon's is the one that has to rise.
    place(0);
    ASSERT_TRUE(ofPerson.PlaceOfName() && ofWagon.PlaceOfName());
    // y grows upwards, so the lower edge of the wagon's name has to be above the upper edge of the
    // person's.
    EXPECT_GT(ofWagon.PlaceOfName()->y, ofPerson.PlaceOfName()->y + ofPerson.PlaceOfName()->height);

    Display::SetSize({1080, 2340});
    // 0 is the largest size, 1 the medium one and 2 the smallest, which is why the comparisons run
    // against the numbers.
    auto& size = Norwend::Zoz::Config::GetGameConfig().NamePlateSizeType;
    // Places both anew after the change, so the scale is read after 40 frames with the new size.
    const auto scaleAt = [&](int type) {
        size.SetValue(type);
        place(0);
        return ofPerson.GetObject().LocalScale().x;
    };
    const float medium = scaleAt(1);
    EXPECT_GT(scaleAt(0), medium);
    EXPECT_LT(scaleAt(2), medium);
}

// What a quest has brought lies over the card, which makes room for it and is there again afterwards.
TEST_F(FieldDisplayTest, TheCardOfANewQuestMakesRoomForAReward) {
    // The 10 is the quest's number, and it is what the button has to send in the end.
    WindowManager::CreateAndOpen<UIQuestActiveFeedWindow>(
        [](UIQuestActiveFeedWindow& window) { window.AddQuestActiveFeedNotify({10}); });
    RunNotices(0.5f);
    const auto& words = *WindowManager::GetWindow(WindowIndex::QuestActiveFeedWindow)
                             ->GetObject()
                             .FindDescendant("messageLabel")
                             ->Find<Label>();
    // Asks for visibility and not for activity, since the words can be hidden in more ways than by
    // switching off their object.
    const auto isShown = [&] { return words.IsVisible(); };
    EXPECT_TRUE(isShown());
    OpenWindow(WindowIndex::QuestReward);
    // Much longer than the card would need to come back by itself, so it is the reward that keeps
    // it away.
    RunNotices(10);
    EXPECT_FALSE(isShown());
    WindowManager::Close(WindowIndex::QuestReward);
    RunNotices(1);
    EXPECT_TRUE(isShown());
    Press("UIQuestActiveFeedView.OnClickOk");
    RunNotices(0.5f);
    // The list is emptied here for the first time, so it also shows that nothing was sent while
    // the card was hidden or came back.
    EXPECT_EQ(Reported(), Places{10});
    EXPECT_FALSE(isShown());
}

TEST_F(FieldDisplayTest, ARaidBossMayComeBeforeItsNews) {
    scene.Root().Require<Norwend::Zoz::ResourceStore>();
    ui.AddChild("Marks").Add<Active3DUIRoot>();
    // The manager is there but has been told nothing of a raid. The plate must still be made from
    // the object alone.
    Norwend::Zoz::RaidManager::SetInstance(Shared<Norwend::Zoz::RaidManager>::Make());
    Norwend::Zoz::RaidManager::GetInstance()->InitializeManager();
    auto boss = records.monsters[0];
    boss.baseinformatin.type = enum_baseobject_type::raid;
    server.sender.A2C_block_pop_object({boss});
    Step(1);
    ASSERT_EQ(scene.FindAll<UIFieldRaidCharacterInfo>().size(), 1u);  // it goes on asking

    // Once it may be fought, the plate fades and shrinks on the way out of sight.
    Norwend::Zoz::RaidManager::GetInstance()->RaidInfo.phase = enum_raid_phase_status::battle;
    auto& eye = scene.Root().AddChild("Eye");
    eye.Add<Camera>();
    const auto& plate = scene.FindAll<UIFieldRaidCharacterInfo>()[0]->GetObject();
    // Moves the player and the camera together to a distance from the boss, and gives the alpha
    // and scale of the plate two frames later. The boss is looked up each time, so the distance is
    // right wherever he is by then.
    const auto lookFrom = [&](float away) {
        const Vector3 there = Find(boss.baseinformatin.objectid)->GetObject().Position();
        field->Self->GetObject().SetPosition(there + Vector3(away, 0, 0));
        eye.SetPosition(there + Vector3(away + 5, 3, 0));
        eye.LookAt(there);
        Frames(2);
        return std::pair(plate.Get<Panel>().alpha.Get(), plate.LocalScale().x);
    };
    // 10 is near enough for the full plate. At 22.5 it is half faded and has lost more than a
    // fifth of its size.
    const auto near = lookFrom(10), far = lookFrom(22.5f);
    EXPECT_EQ(near.first, 1);
    EXPECT_NEAR(far.first, 0.5f, 0.02f);
    EXPECT_LT(far.second, near.second * 0.8f);
    const auto& raidPlate = plate.Get<UIFieldRaidCharacterInfo>();
    // Still true at 22.5: a half faded plate goes on taking up its room, and only at 28 does it
    // give it back.
    EXPECT_TRUE(raidPlate.Covered());
    // The boss turns to this player, so the icon on the plate has to be active at once, without a
    // frame in between.
    server.sender.A2C_blockobject_emotion(boss.baseinformatin.objectid, 1, field->Self->ObjectID);
    EXPECT_TRUE(plate.FindDescendant("iconActive")->IsActiveInHierarchy());
    lookFrom(28);
    EXPECT_FALSE(raidPlate.Covered()) << "names beside it can be read";

    // The camera turns until he stands just beside the screen, and back.
    lookFrom(10);
    const auto isNamed = [&] {
        Wait(0.5f);
        return plate.FindDescendant("nameLabel")->IsActiveInHierarchy();
    };
    const Quaternion ahead = eye.Rotation();
    EXPECT_TRUE(isNamed());
    // Multiplied from the left, the turn is around the world's vertical axis, so the camera's tilt
    // stays the same.
    eye.SetRotation(Quaternion::Euler(0, 60, 0) * ahead);
    EXPECT_FALSE(isNamed());
    eye.SetRotation(ahead);
    EXPECT_TRUE(isNamed());

    // On a phone the list beside the field makes room for it, and is there again afterwards with all its words.
    using Size = UIActiveFeed::OpenState;
    Display::SetSize({1080, 2340});
    // The action is heard only from here on, so the sizes below begin with the first approach.
    Open<UIActiveFeedList>().FeedOpenAction.Add(this, &FieldDisplayTest::OnListSize);
    // In each round the player chooses a size, comes near and goes away again. Near closes the
    // list, far gives back what he chose.
    for (const Size size : {Size::Open, Size::Middle}) {
        Norwend::Models::FeedModel::Get().FeedOpenState = size;
        lookFrom(10);
        lookFrom(22.5f);
    }
    // The first round gives Close and Open. The second gives Close, then Open and only then
    // Middle, because the list passes through Open on its way back to the middle size.
    EXPECT_EQ(listSizes, (std::vector{Size::Close, Size::Open, Size::Close, Size::Open, Size::Middle}));
    Norwend::Models::FeedModel::Get().FeedOpenState = Size::Open;
    lookFrom(10);
    // Drops the closing that lookFrom(10) has just caused, so that only the two presses are
    // counted.
    listSizes.clear();
    for (int press = 0; press < 2; ++press)  // the rest can be read while it is open
        Call("UIActiveFeedList.OnClickRest");
    // The first press opens the list in spite of the boss, the second closes it again.
    EXPECT_EQ(listSizes, (std::vector{Size::Open, Size::Close}));
    // With the object goes the plate, also for a boss whose raid has been announced.
    server.sender.A2C_block_remove_object(boss.baseinformatin.objectid);
    Step(1);
    EXPECT_TRUE(scene.FindAll<UIFieldRaidCharacterInfo>().empty());
}

// One after the other; what is seen can be opened.
TEST_F(FieldDisplayTest, NewsOfTheLibraryLeadThere) {
    auto& news = Open<UIFieldLibraryNotification>();
    const Ref<SceneObject> root = news.GetObject().FindDescendant("root");
    Norwend::Zoz::CharacterLibraryManager library;
    library.InitializeManager();
    constexpr std::uint64_t kRowan = 600000002, kMossling = 610000001;
    // Both are given at once, so the notice has to keep the second while it shows the first.
    news.Enqueue(
        {library.LibraryModel.GetCharacterLibrary(kRowan), library.LibraryModel.GetCharacterLibrary(kMossling)});
    RunNotices(3);
    EXPECT_TRUE(root->IsActive());  // the second one
    (*news.FindHandler("OnTapIcon"))();
    RunNotices(1);
    // The tap goes to the notice's own handler, which has to lead to the page of the library and
    // not just close the notice.
    EXPECT_TRUE(IsOpen(WindowIndex::CharacterLibraryDetailWindow));
    RunNotices(1);
    EXPECT_FALSE(root->IsActive());
}

// The more important one first; what it interrupts comes again.
TEST_F(FieldDisplayTest, NoticesComeOneAfterTheOther) {
    auto& place = Open<UIFieldSightNotification>();
    auto& material = Open<UIFieldMaterialNotification>();
    auto& hidden = Open<UIFieldSightNotification>();
    hidden.GetObject().SetActive(false);
    const auto isShown = [](const FieldNotice& notice) {
        return notice.GetObject().FindDescendant("root")->IsActive();
    };
    // Whatever they began to show on opening is ended, so the times below start from nothing.
    for (FieldNotice* notice : std::initializer_list<FieldNotice*>{&place, &material})
        notice->Stop();
    // Started first, but its object is switched off. It must not hold up those that can be seen.
    hidden.StartFieldSightNotification("Nowhere");
    place.StartFieldSightNotification("Meadow of Winds");
    // Asked for after the place, and yet it is shown first.
    material.SetMaterialLabel("Iron Ore", 2, {}, "");
    RunNotices(0.5f);
    EXPECT_TRUE(isShown(material));
    EXPECT_FALSE(isShown(place));
    // Four seconds in all: the material has had its time, and the place that waited is shown after
    // it.
    RunNotices(3.5f);
    EXPECT_FALSE(isShown(material));
    EXPECT_TRUE(isShown(place));
    RunNotices(4);
    EXPECT_FALSE(isShown(place));
}

TEST_F(FieldDisplayTest, WhoIsSpokenToOnArrivalIsToldAfterwardsWhereHeIs) {
    auto& notice = Open<UIFieldSightNotification>();
    auto& object = notice.GetObject();
    const auto* name = object.FindDescendant("root");
    // The ShortAbsence lives only while the object is switched off and so marks this as a talk,
    // not as the end of the notice.
    const auto hide = [&] {
        const ShortAbsence talk(object);
        object.SetActive(false);
    };
    notice.StartFieldSightNotification("Foxes' Hollow");
    RunNotices(0.5f);
    // Interrupted after half a second, too soon to have read it, so it has to be shown again.
    hide();
    RunNotices(1);
    object.SetActive(true);
    RunNotices(0.5f);
    EXPECT_TRUE(name->IsActive());
    RunNotices(4);
    // By now it has been in view for more than four seconds since its return, and the same
    // interruption must not bring it back.
    hide();
    object.SetActive(true);
    RunNotices(0.5f);
    EXPECT_FALSE(name->IsActive()) << "he knows it";
}

TEST_F(FieldDisplayTest, FirstStepsNeverGoBack) {
    OpenWindow(WindowIndex::FieldMenu);
    const auto& steps = *ui.FindDescendant("Steps");
    // The hold ends with the lambda, so each call is one interruption of half a second.
    const auto talk = [this] {
        ScreenHold hold;
        hold.Want({WindowIndex::FieldMenu});
        RunNotices(0.5f);
    };
    auto& model = BeginnerMissionProgressModel::Get();
    // The progress is queued before the event is raised, so whoever hears the event finds
    // something to show.
    model.NotificationQueue.push_back({});
    model.OnAchievedBeginnerMission.Raise();
    RunNotices(1);
    talk();
    RunNotices(0.5f);
    EXPECT_TRUE(steps.IsActiveInHierarchy()) << "he has yet to read the new number";
    // Together with the time before, enough to count as read, so the next talk ends it for good.
    RunNotices(1.5f);
    talk();
    RunNotices(0.5f);
    EXPECT_FALSE(steps.IsActiveInHierarchy());
}

TEST_F(FieldDisplayTest, NobodyTalksOverWhatExplainsAPage) {
    constexpr std::uint32_t kGuard = 411;
    UICommonDescriptionWindow::Create("Several/Duel/UIDuelLimitationDescriptionBandle");
    // Arrives while the explanation is open. It has to be kept and not dropped, because it is
    // expected once the window has closed.
    server.sender.A2C_play_drama({.code = kGuard, .index = 1});
    Step(1);
    EXPECT_FALSE(WindowManager::IsActiveWindow(WindowIndex::Drama));
    WindowManager::Close(WindowIndex::CommonDescriptionWindow);
    Step(1);
    EXPECT_TRUE(WindowManager::IsActiveWindow(WindowIndex::Drama));
}

TEST_F(FieldDisplayTest, RewardsComeAtOnceAndOneAfterTheOther) {
    ui.Add<WaitUIProcessController>();
    OpenWindow(WindowIndex::FieldMenu);
    // Both quests have to stand ready for their reward before the server answers that they are
    // cleared.
    server.sender.A2C_update_order_quest({{6, quest_list_flag::get_bounty}, {7, quest_list_flag::get_bounty}});
    // Both answers come without a frame in between, so the second reward has to wait for the first
    // window to close.
    for (const std::uint32_t quest : {6, 7})
        server.sender.A2C_response_quest_clear(0, quest, {}, {});
    // In the order of the answers. Half a second after each closing the next window has to be
    // there.
    for (const char* name : {"A Better Blade", "Practice"}) {
        Step(0.5f);
        const auto window = WindowManager::GetWindow(WindowIndex::QuestReward);
        // Stops the test here if no window came, as the lines below use it.
        ASSERT_TRUE(window && window->IsOpen()) << name;
        EXPECT_EQ(window->GetObject().FindDescendant("titleLabel")->Get<Label>().text, name);
        window->Close();
    }
}

TEST_F(FieldDisplayTest, ARewardLiesOverTheMenuThatWasOnItsWay) {
    ui.Add<WaitUIProcessController>();
    OpenWindow(WindowIndex::FieldMenu);
    // Opened and closed once beforehand, so that the reward comes without delay and can overtake
    // the menu. The reference stays in use after the closing.
    const WindowBase& reward = OpenWindow(WindowIndex::QuestReward);  // is there at once from now on
    WindowManager::Close(WindowIndex::QuestReward);
    Step(0.5f);
    server.sender.A2C_update_order_quest({{6, quest_list_flag::get_bounty}});
    // The menu is asked for first and the reward right after it, before a frame has passed. The
    // depth has to follow what matters more and not the order in which they are ready.
    WindowManager::CreateAndOpen(WindowIndex::ColosseumMenu);
    server.sender.A2C_response_quest_clear(0, 6, {}, {});
    Step(0.5f);
    const auto menu = WindowManager::GetWindow(WindowIndex::ColosseumMenu);
    // Both must be open, or comparing their depths would say nothing.
    ASSERT_TRUE(reward.IsOpen() && menu && menu->IsOpen());
    EXPECT_GT(reward.NowPanelDepth(), menu->NowPanelDepth());
}

// Behind it nobody would read them.
TEST_F(FieldDisplayTest, NoticesThatAWindowCoversComeAgain) {
    auto& notice = Open<UIFieldMaterialNotification>();
    notice.Stop();
    const auto* root = notice.GetObject().FindDescendant("root");
    notice.SetMaterialLabel("Iron Ore", 2, {}, "");
    RunNotices(1);
    EXPECT_TRUE(root->IsActive());
    OpenWindow(WindowIndex::MailMainWindow);
    // Longer than the notice lasts. The time behind the window must not count as read.
    RunNotices(5);
    EXPECT_FALSE(root->IsActive());
    WindowManager::Close(WindowIndex::MailMainWindow);
    RunNotices(2.5f);
    EXPECT_TRUE(root->IsActive()) << "from its beginning";
    // It does end after all: coming again doesn't mean staying.
    RunNotices(2);
    EXPECT_FALSE(root->IsActive());

    // The chat leaves the field in view, so unlike the mail it is no reason to hold a notice back.
    OpenWindow(WindowIndex::ChatWindow);  // beside which he plays
    notice.SetMaterialLabel("Iron Ore", 2, {}, "");
    RunNotices(1);
    EXPECT_TRUE(root->IsActive());
}

TEST_F(FieldDisplayTest, OpenDuelsAreToldOfUntilHeHasReadOrAnsweredIt) {
    LocalPushManager::SetInstance(Shared<LocalPushManager>::Make());
    const auto& notice = Open<UIFieldDuelHeldNotification>();
    auto& object = notice.GetObject();
    auto* root = object.FindDescendant("renderRootObj");
    // Switches the notice off for a while, then gives it three seconds to appear, and tells
    // whether it has.
    const auto isShownAfter = [&](float talk) {
        object.SetActive(false);
        RunNotices(talk);
        object.SetActive(true);
        RunNotices(3);
        return root->IsActive();
    };
    // Hidden first, so that it can only be the notice itself that shows it.
    root->SetActive(false);
    RunNotices(3);
    EXPECT_TRUE(root->IsActive());
    // A short and a long absence are both tried, as neither may count as an answer.
    EXPECT_TRUE(isShownAfter(1));
    EXPECT_TRUE(isShownAfter(5));
    // After this long in view it stays open but counts as read, so the next absence ends it.
    RunNotices(12);
    EXPECT_TRUE(root->IsActive()) << "it waits for his answer";
    EXPECT_FALSE(isShownAfter(1)) << "he knows it";

    // Taking the flag back makes the open duels news again for the next part.
    LocalPushManager::GetInstance()->HasToldOpenDuels = false;
    // Each round has one second away and five in view. No single view is long, but five of them
    // together have to count as having read it.
    for (int times = 0; times < 5; ++times) {
        isShownAfter(1);
        RunNotices(2);
    }
    EXPECT_FALSE(isShownAfter(1)) << "he has read it bit by bit";

    LocalPushManager::GetInstance()->HasToldOpenDuels = false;
    RunNotices(3);
    EXPECT_TRUE(root->IsActive());
    // An answer ends it at once, however short the time it was shown.
    Press("UIFieldDuelHeldNotification.OnClickBtnNo");
    EXPECT_FALSE(isShownAfter(1));
}

TEST_F(FieldDisplayTest, NewButtonsAndOpenDuelsAreToldOfOneAfterTheOther) {
    // The flag means hidden, so it is the opposite of isOpen.
    const auto open = [&](bool isOpen) {  // flags of the menu hide its buttons
        server.sender.A2C_request_flag(UserFlagModel::KeyToCategory(UserFlagKey::CategoryMenuItem),
                                       {{UserFlagCategory::KeyToIndex(UserFlagKey::IndexMenuFieldGuild), !isOpen}});
    };
    // The button is hidden before the menu opens, so that its later appearance is a change and
    // thus news.
    open(false);
    LocalPushManager::SetInstance(Shared<LocalPushManager>::Make());
    auto& menu = OpenWindow(WindowIndex::FieldMenu).GetObject();
    const auto& duels = *menu.FindDescendant("duelHeldNotification")->FindDescendant("renderRootObj");
    const auto& news = *menu.FindDescendant("notificationWindow");
    RunNotices(3);
    EXPECT_TRUE(duels.IsActive());
    // The button opens once while the menu is away and once while it is in view. Both must lead to
    // the same news.
    for (const bool isAway : {true, false}) {  // when it opens
        open(false);
        menu.SetActive(!isAway);
        open(true);
        menu.SetActive(true);
        RunNotices(0.7f);  // several may open at once
        // Looks ten times over two seconds, so that a short glimpse of both notices together would
        // be caught.
        for (int i = 0; i < 10; ++i) {
            RunNotices(0.2f);
            EXPECT_TRUE(news.IsActive() && !duels.IsActive());
        }
        // The duels were only interrupted and have to come back by themselves when the news has
        // ended.
        RunNotices(5);
        EXPECT_TRUE(duels.IsActive() && !news.IsActive());
    }
}

// He has been busy since it came, and has found it himself.
TEST_F(FieldDisplayTest, ANewButtonThatHeHasPressedIsNoNews) {
    const auto show = [&](bool isShown) {
        server.sender.A2C_request_flag(UserFlagModel::KeyToCategory(UserFlagKey::CategoryMenuItem),
                                       {{UserFlagCategory::KeyToIndex(UserFlagKey::IndexMenuFieldOthers), !isShown}});
    };
    // Hidden before the menu opens, or showing it would change nothing and there would be no news.
    show(false);
    OpenWindow(WindowIndex::FieldMenu);
    show(true);
    Step(0.7f);
    // The news is waiting now, so that its absence at the end is due to the press.
    EXPECT_TRUE(FieldNotificationModel::Get().First());
    OpenWindow(WindowIndex::GameMenu);
    Press("UIGameMenu.OnClickOthers");
    EXPECT_FALSE(FieldNotificationModel::Get().First());
}

TEST_F(FieldDisplayTest, ATextThatIsHiddenOrCoveredBeforeItsEndComesAgain) {
    auto& notice = Open<UIFieldNotification>();
    // The text counts only while its window can be seen; otherwise the result is empty. So one
    // comparison checks both the words and the visibility.
    const auto shown = [&] {
        const auto* window = notice.GetObject().FindDescendant("notificationWindow");
        return window->IsActiveInHierarchy()
                   ? notice.GetObject().FindDescendant("notificationText")->Get<Label>().text.Get()
                   : std::string();
    };
    auto& texts = FieldNotificationModel::Get();
    texts.Add("Too far away");
    texts.Add("No bait");
    RunNotices(1);
    // Hidden in the first round, back in the second. The first text must return and not be skipped
    // for the next one.
    for (const bool isSeen : {false, true}) {
        notice.GetObject().SetActive(isSeen);
        RunNotices(0.5f);
        EXPECT_EQ(shown(), isSeen ? "Too far away" : "");
    }
    RunNotices(2.5f);
    EXPECT_EQ(shown(), "No bait");
    // Taken back while it is on the screen. It has to free the place for the text added after it.
    texts.RemoveNotificationByText("No bait");
    texts.Add("No water");
    RunNotices(2.5f);
    EXPECT_EQ(shown(), "No water");  // the one before was taken back while it was seen
    // One window after the other, each of which covers the notice, and each from the same
    // beginning.
    for (const auto cover : {WindowIndex::QuestReward, WindowIndex::ExpandMap}) {
        // Clears what the round before may have left, and the three seconds let the notice end
        // before the same text is added again.
        texts.RemoveNotificationByText("No water");
        RunNotices(3);
        texts.Add("No water");
        // Seen for only 0.2 seconds before it is covered, which is too short to count as read.
        RunNotices(0.2f);
        EXPECT_EQ(shown(), "No water");
        OpenWindow(cover);
        RunNotices(5);
        EXPECT_EQ(shown(), "");
        WindowManager::Close(cover);
        // Together with the first glimpse it has been up for nearly two seconds. That is enough:
        // the next covering is not followed by another showing.
        RunNotices(1.7f);
        EXPECT_EQ(shown(), "No water");
        OpenWindow(cover);
        WindowManager::Close(cover);
        RunNotices(0.5f);
        EXPECT_EQ(shown(), "") << "he has read it";
    }
}

// However soon the server takes them back.
TEST_F(FieldDisplayTest, NewsStayUntilTheyHaveBeenRead) {
    auto& news = Open<UIFieldFieldMessage>();
    const auto isSeen = [&] { return news.GetObject().FindDescendant("objRoot")->IsActiveInHierarchy(); };
    // The server sends a text to show it and an empty one to take it back.
    server.sender.A2C_field_message("Your guild has found a new flag, and hangs it out.");
    OpenWindow(WindowIndex::QuestReward);
    RunNotices(10);
    // Taken back before the player could see it. It still has to be shown once the window is gone.
    server.sender.A2C_field_message("");
    WindowManager::Close(WindowIndex::QuestReward);
    RunNotices(2);
    EXPECT_TRUE(isSeen());
    RunNotices(3);
    EXPECT_FALSE(isSeen());

    server.sender.A2C_field_message("Your guild has lost its flag.");
    OpenWindow(WindowIndex::QuestReward);
    server.sender.A2C_field_message("");
    // The difference to the case above is the waiting time: after 10 seconds it is still shown,
    // after 40 it is dropped.
    RunNotices(40);  // nobody wants to read it any more
    WindowManager::Close(WindowIndex::QuestReward);
    RunNotices(1);
    EXPECT_FALSE(isSeen());
}

TEST_F(FieldDisplayTest, NewsOfTheLibraryWaitForOpenWindows) {
    auto& news = Open<UIFieldLibraryNotification>();
    const Ref<SceneObject> root = news.GetObject().FindDescendant("root");
    Norwend::Zoz::CharacterLibraryManager library;
    library.InitializeManager();
    // Hidden by hand, so that the first check can't fail on what the notice looked like when it
    // was opened.
    root->SetActive(false);
    OpenWindow(WindowIndex::MailMainWindow);
    // Given while the mail is open, and kept for later: it may neither be shown behind the window
    // nor be lost.
    news.Enqueue({library.LibraryModel.GetCharacterLibrary(600000002)});
    RunNotices(4);
    EXPECT_FALSE(root->IsActive());
    WindowManager::Close(WindowIndex::MailMainWindow);
    RunNotices(3.5f);
    // Appears after the closing without being given again.
    EXPECT_TRUE(root->IsActive());
}
