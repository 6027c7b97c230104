#include "core/settings/Config.h"
#include "engine/Button.h"
#include "engine/Contains.h"
#include "engine/InputField.h"
#include "engine/ScrollView.h"
#include "engine/Toggle.h"
#include "engine/Tween.h"
#include "localworld/SampleInventory.h"
#include "localworld/SampleTeams.h"
#include "masterdata/DataUtility.h"
#include "masterdata/InstanceDungeonData.h"
#include "masterdata/lookups/Dungeons.h"
#include "models/dungeon/InstanceDungeonModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/UserInfoModel.h"
#include "models/war/WarModel.h"
#include "protocol/area_data_struct.h"
#include "protocol/enigma_battle_notify_struct.h"
#include "protocol/enum_feed_status.h"
#include "protocol/enum_feed_type.h"
#include "protocol/enum_instancedungeon_member_status.h"
#include "protocol/enum_result_state.h"
#include "protocol/enum_war_ally_status.h"
#include "protocol/feed_struct.h"
#include "protocol/instancedungeon_create_struct.h"
#include "protocol/instancedungeon_detail_struct.h"
#include "protocol/instancedungeon_event_account_struct.h"
#include "protocol/instancedungeon_list_struct.h"
#include "protocol/war_area_initialize_struct.h"
#include "tests/ServerGame.h"
#include "ui/features/dungeon/DungeonMenu.h"
#include "ui/features/dungeon/UIFieldMenuMemberListDetailCell.h"
#include "ui/features/dungeon/UIInstanceDungeonJoinRoomWindow.h"
#include "ui/features/dungeon/UIInstanceDungeonNotification.h"
#include "ui/features/dungeon/UIInstanceDungeonRoomCreateWindow.h"
#include "ui/features/dungeon/UIInstanceDungeonRoomList.h"

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;
using Norwend::Zoz::DataUtility;
using Norwend::Zoz::InstanceDungeonTableHelper;

namespace {

constexpr std::uint32_t kVault = 1001, kRules = 1002, kCave = 1003;
constexpr std::uint64_t kKey = 8000000005;

// Somebody with the characters, things and teams of the sample world before its dungeons.
class DungeonWindowsTest : public ServerGame {
protected:
    DungeonWindowsTest() : ServerGame(kSampleWorld) {
        server.sender.A2C_response_inventory(LocalWorld::SampleInventory());
        server.receiver.C2A_request_battleformation_information.Add(this, &DungeonWindowsTest::OnTeams);
        server.receiver.C2A_request_instancedungeon_list.Add(this, &DungeonWindowsTest::OnList);
        server.receiver.C2A_request_instancedungeon_create.Add(this, &DungeonWindowsTest::OnCreate);
        server.receiver.C2A_request_instancedungeon_join.Add(this, &DungeonWindowsTest::OnJoin);
    }
    void OnTeams() {
        ++asked;
        server.sender.A2C_update_battleformation(1, teams);
    }
    void OnList(std::uint32_t code, std::uint32_t count, std::uint32_t mode) {
        if (!isSlow)
            server.sender.A2C_response_instancedungeon_list(code, count, mode, rooms);
    }
    void OnCreate(const instancedungeon_create_struct& room, std::uint32_t automatching,
                  const battleformation_struct& team) {
        created.push_back(room);
        server.sender.A2C_response_instancedungeon_create(enum_result_state::error_injustice_name, room, automatching,
                                                          team);
    }
    void OnJoin(std::uint32_t, std::uint32_t, const battleformation_struct& team, std::uint32_t id,
                const std::string& password) {
        joined += std::to_string(id) + password + (team.slots.empty() ? " alone " : " ");
    }

    void OpenMenu(std::uint32_t dungeon) {
        DungeonMenu::OpenMenu(dungeon);
        Wait(0.6f);
    }
    void Create() {
        Press("UIInstanceDungeonMenuWindow.OnClickCreateButton");
        Wait(0.6f);
        Press("UIInstanceDungeonRoomCreateWindow.OnClickStartButton");
        Wait(0.6f);
        Press("UIUseTicketSelectionWindow.OnConfirmButton");
        Wait(0.6f);
    }
    std::vector<std::string> Texts(WindowIndex index) {
        std::vector<std::string> texts;
        for (const auto* label : WindowManager::GetWindow(index)->GetObject().FindAllBelow<Label>())
            texts.push_back(label->text);
        return texts;
    }
    bool Says(WindowIndex index, const std::string& text) {
        const auto texts = Texts(index);
        return Contains(texts, text);
    }
    static instancedungeon_list_struct Room(std::uint32_t id, std::size_t members, bool isLocked, int minutes) {
        return {id,
                kVault,
                "Room " + std::to_string(id),
                1'700'000'000'000 + minutes * 60'000ull,
                std::vector<std::uint32_t>(members, 7),
                isLocked};
    }

    std::vector<battleformation_struct> teams = LocalWorld::Teams().formations;
    std::vector<instancedungeon_list_struct> rooms;
    std::vector<instancedungeon_create_struct> created;
    std::string joined;
    int asked = 0;
    bool isSlow = false;
};

}  // namespace

// ---- The menu

TEST_F(DungeonWindowsTest, WhoHasNoTeamForItTakesTheOneThatHeWalksWith) {
    OpenMenu(kVault);
    EXPECT_EQ(asked, 1);
    const auto team = InstanceDungeonModel::Get().GetFormationData(1);
    ASSERT_TRUE(team);
    EXPECT_EQ(team->LeaderSerial, teams.front().leader_serial);
    WindowManager::Close(WindowIndex::InstanceDungeonMenuWindow);
    Wait(0.5f);
    OpenMenu(kVault);
    EXPECT_EQ(asked, 1);  // it is known now
}

TEST_F(DungeonWindowsTest, ATeamThatCannotFightIsAskedForOnce) {
    teams.front().slots.clear();
    OpenMenu(kVault);
    Wait(2);
    EXPECT_EQ(asked, 1);
    Press("UIInstanceDungeonMenuWindow.OnClickCreateButton");
    Wait(0.5f);
    EXPECT_FALSE(IsOpen(WindowIndex::UseTicketSelectionWindow));
}

TEST_F(DungeonWindowsTest, ARefusedRoomCanBeOpenedAgain) {
    OpenMenu(kVault);
    Create();
    ASSERT_EQ(created.size(), 1u);
    EXPECT_EQ(created[0].dungeoncode, kVault);
    EXPECT_NE(Told(), "");  // the name isn't allowed
    Press("UIInstanceDungeonRoomCreateWindow.OnClickStartButton");
    Wait(0.6f);
    Press("UIUseTicketSelectionWindow.OnConfirmButton");
    Wait(0.6f);
    EXPECT_EQ(created.size(), 2u);
}

TEST_F(DungeonWindowsTest, RoomsWithAPlaceForThePlayerComeFirst) {
    rooms = {Room(1, 4, false, 30), Room(2, 1, true, 30), Room(3, 1, false, 10), Room(4, 1, false, 20)};
    OpenMenu(kVault);
    std::string order;
    for (const std::string& text : Texts(WindowIndex::InstanceDungeonMenuWindow))
        if (text.starts_with("Room "))
            order += text.substr(5);
    EXPECT_EQ(order, "4321");
    Press("UIInstanceDungeonRoomListCell.OnClickJoin");
    Wait(0.6f);
    Press("UIInstanceDungeonJoinRoomWindow.OnConfirmButton");
    Wait(0.6f);
    EXPECT_EQ(joined, "4 ");
}

TEST_F(DungeonWindowsTest, MoreRoomsComeAtTheEndOfTheList) {
    for (std::uint32_t id = 1; id <= 50; ++id)
        rooms.push_back(Room(id, 1, false, 100 - static_cast<int>(id)));
    OpenMenu(kVault);
    Wait(1);
    auto& list = *WindowManager::GetWindow(WindowIndex::InstanceDungeonMenuWindow)->GetObject().FindBelow<ScrollView>();
    for (int turn = 0; turn < 4; ++turn) {
        list.Scroll(-100);  // the wheel
        Wait(1);
    }
    EXPECT_TRUE(Says(WindowIndex::InstanceDungeonMenuWindow, "Room 50"));
    EXPECT_FALSE(Says(WindowIndex::InstanceDungeonMenuWindow, "Pull down for more rooms"));
}

TEST_F(DungeonWindowsTest, RoomsOfAnotherDungeonOrSearchAreGoneAtOnce) {
    rooms = {Room(1, 1, false, 30)};
    OpenMenu(kVault);
    Press("UIInstanceDungeonMenuWindow.OnClickSearchButton");
    Wait(0.6f);
    EXPECT_TRUE(Says(WindowIndex::InstanceDungeonRoomListWindow, "Room 1"));
    Press("UIInstanceDungeonRoomListWindow.OnClickClose");
    Wait(0.6f);
    isSlow = true;
    Press("UIInstanceDungeonMenuWindow.OnClickSearchButton");
    Wait(0.6f);
    EXPECT_FALSE(Says(WindowIndex::InstanceDungeonRoomListWindow, "Room 1"));
    Press("UIInstanceDungeonRoomListWindow.OnClickClose");
    Wait(0.6f);
    EXPECT_TRUE(Says(WindowIndex::InstanceDungeonMenuWindow, "Room 1"));
    OpenMenu(kRules);
    EXPECT_FALSE(Says(WindowIndex::InstanceDungeonMenuWindow, "Room 1"));
    server.sender.A2C_response_instancedungeon_list(kVault, 0, 0, rooms);  // late
    Wait(0.1f);
    EXPECT_FALSE(Says(WindowIndex::InstanceDungeonMenuWindow, "Room 1"));
}

TEST_F(DungeonWindowsTest, NobodyHearsThatThereAreNoRoomsBeforeItIsKnown) {
    isSlow = true;
    OpenMenu(kVault);
    EXPECT_FALSE(IsSeen("noRoomObj"));
    server.sender.A2C_response_instancedungeon_list(kVault, 0, 0, {});
    Wait(0.2f);
    EXPECT_TRUE(IsSeen("noRoomObj"));
}

TEST_F(DungeonWindowsTest, ASearchIsAnsweredToWhoeverStillSearches) {
    rooms = {Room(1, 1, false, 30)};
    OpenMenu(kVault);
    Press("UIInstanceDungeonMenuWindow.OnClickSearchButton");
    Wait(0.6f);
    EXPECT_FALSE(IsSeen("noRoomObj"));
    const auto search = [this](bool isLate) {
        Press("UIInstanceDungeonRoomListWindow.OnClickSearch");
        if (isLate)
            Press("UIInstanceDungeonRoomListWindow.OnClickClose");
        Wait(0.6f);
        server.sender.A2C_response_instancedungeon_search_keyword(kVault, "moss", {});
        Wait(0.2f);
    };
    search(false);
    EXPECT_TRUE(IsSeen("noRoomObj"));
    EXPECT_FALSE(Says(WindowIndex::InstanceDungeonRoomListWindow, "Room 1"));
    search(true);
    EXPECT_FALSE(IsSeen("noRoomObj"));
    EXPECT_TRUE(Says(WindowIndex::InstanceDungeonMenuWindow, "Room 1"));
}

TEST_F(DungeonWindowsTest, ATeamAgainstTheRulesStaysOutside) {
    rooms = {Room(1, 1, false, 30)};
    rooms[0].code = kRules;
    OpenMenu(kRules);
    EXPECT_TRUE(IsSeen("invalidityFilter"));  // at whoever breaks them
    Press("UIInstanceDungeonRoomListCell.OnClickJoin");
    EXPECT_TRUE(Told().starts_with("Your team"));
}

TEST_F(DungeonWindowsTest, ALightDungeonNeedsNoTeam) {
    OpenMenu(kCave);
    EXPECT_TRUE(IsOpen(WindowIndex::InstanceLightDungeonMenuWindow));
    EXPECT_EQ(asked, 0);
    EXPECT_TRUE(Says(WindowIndex::InstanceLightDungeonMenuWindow, "Lantern Cave"));
}

// ---- Rooms

TEST_F(DungeonWindowsTest, ARoomHasANameAndMayHaveAPassword) {
    using Window = UIInstanceDungeonRoomCreateWindow;
    const struct {
        const char *name, *password;
        bool isPrivate, isAllowed;
        const char* result;  // null: the player is told why not
    } cases[] = {{"Thirteen char", "", false, true, "Thirteen char/"},
                 {"Fourteen chars", "", false, true, nullptr},
                 {"Moss", "", true, true, nullptr},
                 {"Moss", "fern", true, true, "Moss/fern"},
                 {"Moss", "", true, false, "Moss/"},  // where there are no passwords the mark doesn't count
                 {"Moss", "fern", false, true, "Moss/"}};
    auto& window = OpenWindow<Window>();
    const auto inputs = window.GetObject().FindAllBelow<InputField>(true);
    Toggle& hasPassword = *window.GetObject().FindAllBelow<Toggle>(true).at(0);
    for (const auto& one : cases) {
        std::string result;
        auto dungeon = *InstanceDungeonTableHelper::Get(kVault);
        dungeon.privateRoomAvailable = one.isAllowed;
        inputs[0]->SetValue(one.name);
        inputs[1]->SetValue(one.password);
        hasPassword.Set(one.isPrivate);
        window.Setup(dungeon, {&window, [&](const std::string& name, const std::string& password) {
                                   result = name + "/" + password;
                               }});
        Press("UIInstanceDungeonRoomCreateWindow.OnClickStartButton");
        Wait(0.5f);
        EXPECT_EQ(result, one.result ? one.result : "") << one.name;
        EXPECT_EQ(Told().empty(), one.result != nullptr) << one.name;
    }
}

TEST_F(DungeonWindowsTest, ARoomCostsATicket) {
    using Window = UIInstanceDungeonJoinRoomWindow;
    auto& things = ItemInventoryModel::Get().StackItemInventoryInfoDic;
    for (const std::uint32_t owned : {0u, 1u}) {
        things[kKey] = Shared<StackItemInventoryInfo>::Make(kKey, owned);
        auto& window = OpenWindow<Window>();
        window.SetUp(*InstanceDungeonTableHelper::Get(kVault), 1'700'000'125'000);
        instancedungeon_detail_struct room;
        room.members.resize(2);
        room.members[0].name = "Elowen";
        room.members[0].status = enum_instancedungeon_member_status::living;
        room.members[1].status = enum_instancedungeon_member_status::exitroom;
        server.sender.A2C_response_instancedungeon_room_detail(room);
        Frames(3);
        EXPECT_TRUE(Says(WindowIndex::InstanceDungeonJoinRoomWindow, "Elowen"));
        EXPECT_TRUE(Says(WindowIndex::InstanceDungeonJoinRoomWindow, "Fighting: 1"));
        for (const auto* button : window.GetObject().FindAllBelow<Button>())
            if (button->GetObject().name == "confirmButton")
                EXPECT_EQ(button->GetState() == Button::State::Normal, owned == 1);
        WindowManager::Close(WindowIndex::InstanceDungeonJoinRoomWindow);
        Wait(0.5f);
    }
}

// ---- Inside

class DungeonBannerTest : public DungeonWindowsTest {
protected:
    DungeonBannerTest() { ui.AddChild("Listener").Add<UIInstanceDungeonNotification>(); }
    void GoIn() { InstanceDungeonModel::Get().CurrentInstanceDungeonData = InstanceDungeonTableHelper::Get(kVault); }
    std::string Members() {  // their numbers
        std::string order;
        for (const std::string& text : Texts(WindowIndex::FieldMenu))
            if (text.starts_with("Member "))
                order += text.substr(7);
        return order;
    }
    std::string Banner() {
        const auto window = WindowManager::GetWindow(WindowIndex::InstanceDungeonNotificationWindow);
        const auto* label = window ? window->GetObject().FindBelow<Label>() : nullptr;
        return label ? label->text.Get() : "";
    }
};

TEST_F(DungeonBannerTest, OneMessageFollowsTheOther) {
    GoIn();
    server.sender.A2C_instancedungeon_subjugation_boss({{"Elowen", {}}});
    for (const char* text : {"Victory! Elowen beat the Tide Crab.", "Dungeon cleared!",
                             "Press Leave beside the clock to see what you've found."}) {
        Wait(1.5f);
        EXPECT_EQ(Banner(), text);
        Wait(1.6f);
    }
}

TEST_F(DungeonBannerTest, WhatIsBeingToldEndsWithTheStay) {
    GoIn();
    server.sender.A2C_instancedungeon_subjugation_boss({{"Elowen", {}}});
    Wait(1.5f);
    const auto& banner =
        *WindowManager::GetWindow(WindowIndex::InstanceDungeonNotificationWindow)->GetObject().FindBelow<TweenAlpha>();
    EXPECT_TRUE(banner.IsEnabled());
    Norwend::Models::InstanceDungeonModel::Get().CurrentInstanceDungeonData = nullptr;
    Wait(0.1f);
    EXPECT_FALSE(banner.IsEnabled());
}

TEST_F(DungeonBannerTest, NobodyHearsOfADungeonOutsideOfIt) {
    server.sender.A2C_instancedungeon_encount_boss({{"Elowen", {}}});
    enigma_battle_notify_struct win;
    win.from = "Maris";
    win.to = "a crab";
    win.passive_code = {999999};  // which nobody knows
    server.sender.A2C_notify_enigma_battle_win(win);
    Wait(1);
    EXPECT_EQ(Banner(), "Maris defeated a crab!");
}

// ---- Who else is there

TEST_F(DungeonBannerTest, TheFieldListsWhoFightsFirst) {
    GoIn();
    std::vector<instancedungeon_account_data_struct> members(4);
    for (std::uint32_t id = 0; id < 4; ++id) {
        members[id].account_id = id + 1;
        members[id].name = "Member " + std::to_string(id + 1);
    }
    using Status = enum_instancedungeon_member_status;
    members[0].status = Status::exitroom;
    members[1].status = Status::dead;
    members[2].status = members[3].status = Status::living;
    server.sender.A2C_update_instancedungeon_account_data(members);
    OpenWindow(WindowIndex::FieldMenu);
    EXPECT_EQ(Members(), "3421");
    Press("UIFieldMenuMemberList.OnClickOpenAndClose");  // folds up, and out again
    Wait(1);
    Press("UIFieldMenuMemberList.OnClickOpenAndClose");
    Wait(1);
    members[2].status = Status::dead;
    server.sender.A2C_update_instancedungeon_account_data({members[2]});
    Frames(2);
    EXPECT_EQ(Members(), "4231");
    Press("UIFieldMenuMemberList.OnClickDetail");
    Wait(0.5f);
    EXPECT_TRUE(Says(WindowIndex::InstanceDungeonRoomDetailWindow, "Fighting: 1"));
}

TEST_F(DungeonBannerTest, TheWarHasAlliesAndNews) {
    UserInfoModel::Get().AccountId = 1;
    war_area_initialize_struct war;
    war.field_ally_info = {{1, 1, "Member 1", enum_war_ally_status::field, {}},
                           {2, 2, "Member 2", enum_war_ally_status::battle, {1, 4}}};
    area_data_struct area;
    area.blocks.resize(1);
    WarModel::Get().OnInitializeWarArea(war, area);
    OpenWindow(WindowIndex::FieldMenu);
    EXPECT_EQ(Members(), "2");  // the player is no ally of his own
    EXPECT_TRUE(Says(WindowIndex::FieldMenu, "3"));
    feed_struct news;
    news.feed_base = {DataUtility::GenerateFeedId(1, enum_feed_type::info_war_round_result, 1),
                      enum_feed_status::running};
    server.sender.A2C_send_feed_info({news}, 0);
    Frames(2);
    EXPECT_TRUE(Says(WindowIndex::FieldMenu, "War: round results"));
}

TEST_F(DungeonWindowsTest, AnOldYesIsNoAnswer) {
    rooms = {Room(1, 1, false, 30)};
    OpenMenu(kVault);
    Press("UIInstanceDungeonRoomListCell.OnClickJoin");
    Wait(0.6f);
    Press("UIInstanceDungeonJoinRoomWindow.OnConfirmButton");
    Wait(0.6f);
    EXPECT_EQ(joined, "1 ");
    server.sender.A2C_response_instancedungeon_join(enum_result_state::error_instancedungeon_limit_member, kVault, 0,
                                                    {}, 1, "");
    EXPECT_NE(Told(), "");
    Press("UIInstanceDungeonRoomListCell.OnClickJoin");
    Wait(0.6f);
    joined.clear();
    WindowManager::Close(WindowIndex::InstanceDungeonJoinRoomWindow);
    Wait(0.6f);
    EXPECT_EQ(joined, "");  // nobody has said yes
}
