/*
 * Acts as the server of the battle rooms and checks what the lobby's windows show and send. The
 * fixture's room is the server's state: a test enters with it, changes it, sends it again as a
 * whole and reads the cells and labels. The other way round, handlers write down the client's
 * requests. Replies are made by hand, and refusals have to end the waiting too. The creation
 * window is tried without entering a room.
 */
#include "core/ServerTime.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "engine/Slider.h"
#include "masterdata/NorwendBattleGameData.h"
#include "masterdata/TextOf.h"
#include "models/login/AccountModel.h"
#include "models/login/UserFlagModel.h"
#include "models/login/UserInfoModel.h"
#include "models/norwendbattle/NorwendBattleModel.h"
#include "protocol/enum_result_state.h"
#include "protocol/norwendbattle_player_struct.h"
#include "protocol/norwendbattle_room_create_struct.h"
#include "protocol/norwendbattle_room_struct.h"
#include "tests/ServerGame.h"
#include "ui/features/norwendbattle/lobby/NorwendBattleGameSelectWindow.h"
#include "ui/features/norwendbattle/rooms/NorwendBattleJoinPermissionWindow.h"
#include "ui/features/norwendbattle/rooms/NorwendBattleMatchingWindow.h"
#include "ui/features/norwendbattle/rooms/NorwendBattleRoomChat.h"
#include "ui/features/norwendbattle/rooms/NorwendBattleRoomCreateWindow.h"
#include "ui/features/norwendbattle/rooms/NorwendBattleRoomWindow.h"
#include "ui/features/norwendbattle/rooms/UINorwendBattleLobbyRoomMemberCell.h"
#include "ui/windows/CommunicationWaiting.h"

using namespace Norwend::Models;
using Norwend::Zoz::TextOf;
using namespace Norwend::Network::mission_protocol;

// The player has account 7 of world 1.
class RoomTest : public ServerGame {
public:
    void OnReady(std::uint32_t status) { ready.push_back(status); }
    void OnStart() { ++starts; }
    void OnCreate(const norwendbattle_room_create_struct& room) { created = room; }
    // Answers that come after the leave are dropped, so whatever is in permits was sent in time.
    void OnPermit(std::uint32_t account, std::uint32_t permit) {
        if (!hasLeft)
            permits.push_back({account, permit});
    }
    void OnLeave() { hasLeft = true; }

protected:
    // kReady and kMatching are both 2 but belong to different fields: a member's status and a
    // room's.
    static constexpr std::uint32_t kSelf = 7, kDuel = 50'100'001, kReady = 2, kActive = 1, kMatching = 2;

    // World 1 and account 7 are also what the room's messages carry, which lets the client find
    // itself among the members and know that it is the owner.
    RoomTest() : ServerGame(kSampleWorld) {
        AccountModel::Get().SetSelectedWorldId(1);
        UserInfoModel::Get().AccountId = kSelf;
        NorwendBattleModel::Get().OnSetupReceiver();
        auto& heard = server.receiver;
        heard.C2T_request_norwendbattle_room_ready.Add(this, &RoomTest::OnReady);
        heard.C2T_request_norwendbattle_room_start.Add(this, &RoomTest::OnStart);
        heard.C2A_request_norwendbattle_room_create.Add(this, &RoomTest::OnCreate);
        heard.C2T_response_norwendbattle_room_join_permit.Add(this, &RoomTest::OnPermit);
        heard.C2T_norwendbattle_room_leave.Add(this, &RoomTest::OnLeave);
    }
    static norwendbattle_room_member_struct Member(std::uint32_t account, std::uint32_t status = kReady) {
        norwendbattle_room_member_struct member;
        member.worldid = 1;
        member.accountid = account;
        member.name = "Player " + std::to_string(account);
        member.status = status;
        return member;
    }
    // The player owns the room but is listed second, and one of three places is free. The first
    // option is 1 for a listed room, the last is 1 where newcomers have to ask.
    norwendbattle_room_struct room{.status = kActive,
                                   .ownerid = kSelf,
                                   .maxmember = 3,
                                   .gamecode = kDuel,
                                   .optionvalue = {1, 0, 1, 0},
                                   .members = {Member(8), Member(kSelf)}};
    // Waits longer than Update(), because the window has yet to open. It has to come before any
    // Update().
    void Enter() {
        server.sender.T2C_norwendbattle_room_join(room);
        Wait(0.7f);
    }
    void Update() {
        server.sender.T2C_norwendbattle_room_update(room);
        Wait(0.1f);
    }
    // A free place counts as account 0, so 8 and 7 in a room for three give "8 7 0 ", with a space
    // at the end.
    std::string Places() {  // their accounts
        std::string places;
        for (const auto* cell : ui.FindAllBelow<UINorwendBattleLobbyRoomMemberCell>())
            places += std::to_string(cell->AccountId) + " ";
        return places;
    }

    std::vector<std::uint32_t> ready;
    std::vector<std::pair<std::uint32_t, std::uint32_t>> permits;
    norwendbattle_room_create_struct created{};
    int starts = 0;
    bool hasLeft = false;  // nobody hears him any more
};

TEST_F(RoomTest, ShowsWhoIsThereAlsoWhenItGetsLarger) {
    // The server lists the owner as not ready, so the client must send one ready request of its
    // own accord.
    room.members[1].status = 1;
    Enter();
    EXPECT_EQ(Places(), "8 7 0 ");
    EXPECT_EQ(ready, std::vector{kReady});  // its owner always is
    room.maxmember = 4;
    room.members = {Member(kSelf), Member(9), Member(10), Member(11)};
    Update();
    EXPECT_EQ(Places(), "7 9 10 11 ");
}

TEST_F(RoomTest, SaysWhoMayComeInNow) {
    // Reads the labels at the moment of the call, so earlier states are kept as strings before the
    // next update replaces them.
    const auto words = [this] {
        return ui.FindDescendant("publicOptionLabel")->Get<Label>().text.Get() + ", " +
               ui.FindDescendant("permitJoinOptionLabel")->Get<Label>().text.Get();
    };
    Enter();
    const std::string open = words();
    room.optionvalue = {0, 0, 1, 0};
    Update();
    const std::string hidden = words();
    room.optionvalue = {0, 0, 1, 1};
    Update();
    EXPECT_EQ(open + "; " + hidden + "; " + words(), "Listed, Join freely; Private, Join freely; Private, Ask to join");
    ExpectReadableAnywhere(WindowManager::GetWindow<NorwendBattleRoomWindow>()->GetObject());
}

TEST_F(RoomTest, HasItsOwnChatAlone) {
    OpenWindow(WindowIndex::ChatWindow);
    // Checked before entering as well, or its absence afterwards would prove nothing.
    EXPECT_TRUE(IsSeen("chatTable"));
    Enter();
    EXPECT_FALSE(IsSeen("chatTable"));
}

// Two of three places are taken, so the press only brings up a question, and the request goes out
// after Ok. A refusal must end the waiting, or the player would be stuck.
TEST_F(RoomTest, StartsWhenTheOwnerWantsIt) {
    Enter();
    Press("NorwendBattleRoomWindow.OnClickStart");
    EXPECT_EQ(starts, 0);
    Press("CommonDialog.Ok");  // there are free places
    Wait(0.2f);
    EXPECT_EQ(starts, 1);
    EXPECT_TRUE(CommunicationWaiting::IsWaiting());
    server.sender.T2C_response_norwendbattle_room_start(197);
    EXPECT_FALSE(Told().empty());
    EXPECT_FALSE(CommunicationWaiting::IsWaiting());
}

// The texts are compared in full, so the first message mustn't turn up again in the second.
TEST_F(RoomTest, SaysWhatTheServerRefuses) {
    Enter();
    Press("NorwendBattleRoomWindow.OnClickSwitchPublicOption");
    server.sender.T2C_norwendbattle_response_set_option(enum_result_state::error_invalid, {});
    EXPECT_EQ(Told(), TextOf("DIC_ERROR_INVALID"));
    Press("NorwendBattleRoomWindow.OnClickRecruitment");
    Press("UINorwendBattleRoomRecruitDialog.OnClickWorldRecruitment");
    server.sender.T2C_response_norwendbattle_room_worldcall(enum_result_state::error_norwendbattle_playing, 0);
    EXPECT_EQ(Told(), TextOf("DIC_ERROR_NORWENDBATTLE_PLAYING"));
    EXPECT_FALSE(CommunicationWaiting::IsWaiting());
}

TEST_F(RoomTest, ShowsWhoHasLeftWhenMatchingIsGivenUp) {
    Enter();
    room.status = kMatching;
    Update();
    Wait(0.7f);
    EXPECT_TRUE(IsOpen(WindowIndex::NorwendBattleMatchingWindow));
    EXPECT_FALSE(CommunicationWaiting::IsWaiting());
    // The room has 8 and 7, but the message names 7 and 30. So 8 becomes a 0, and 30 is shown
    // after the room's own.
    server.sender.T2C_norwendbattle_pre_matching(0,
                                                 {{.worldid = 1, .accountid = kSelf}, {.worldid = 1, .accountid = 30}});
    Wait(0.2f);
    std::string players;  // the one who hasn't been told of is lost
    for (const auto* cell : ui.FindAllBelow<UINorwendBattleMatchingPlayerCell>())
        players += std::to_string(cell->accountId) + " ";
    EXPECT_EQ(players, "7 0 30 ");

    room.status = kActive;
    // The first member is 8. With the status back to active, the matching window must close by
    // itself and show the room with two free places.
    room.members.erase(room.members.begin());
    Update();
    Wait(0.5f);
    EXPECT_FALSE(IsOpen(WindowIndex::NorwendBattleMatchingWindow));
    EXPECT_EQ(Places(), "7 0 0 ");
}

// Five ask, but three cells are shown at once. 21 is let in, and 22, 23 and 24 move up and run out
// of time, which makes four answers. 25 is still waiting when the player leaves and must be
// refused with 0 before the leave is sent.
TEST_F(RoomTest, WhoeverAsksGetsAnAnswer) {
    Enter();
    for (std::uint32_t account = 21; account <= 25; ++account)
        server.sender.T2C_request_norwendbattle_room_join_permit(Member(account));
    Wait(0.5f);
    const auto shown = [this] { return ui.FindAllBelow<NorwendBattleJoinPermissionCell>().size(); };
    EXPECT_EQ(shown(), 3u);
    Press("NorwendBattleJoinPermissionCell.OnClickApprove");
    Wait(0.2f);
    EXPECT_EQ(permits, (std::vector<std::pair<std::uint32_t, std::uint32_t>>{{21, 1}}));
    EXPECT_EQ(shown(), 3u);
    Wait(5);  // three have waited too long, and the last one is there
    EXPECT_EQ(permits.size(), 4u);
    Press("NorwendBattleRoomWindow.OnClickLeaveRoom");
    Press("CommonDialog.Ok");
    Wait(0.5f);
    EXPECT_TRUE(hasLeft);
    EXPECT_EQ(permits.back(), (std::pair<std::uint32_t, std::uint32_t>{25, 0}));
}

TEST_F(RoomTest, IsOpenedAsThePlayerWants) {
    NorwendData::NorwendBattleGameData game{};
    game.code = kDuel;
    game.minPlayer = 2;
    game.maxPlayer = 6;
    auto& window = OpenWindow<NorwendBattleRoomCreateWindow>();
    window.SetupRoomCreateUI(game);
    window.GetObject().FindBelow<InputField>()->SetValue(" Tea first ");
    // The slider is a share of the span between fewest and most players: 2 + 0.375 * (6 - 2) =
    // 3.5, which is sent as 4.
    window.GetObject().FindBelow<Slider>()->SetValue(0.375f);
    Press("NorwendBattleRoomCreateWindow.OnClickPermitJoinCheck");
    Press("NorwendBattleRoomCreateWindow.OnClickCreateRoomConfirm");
    Wait(0.2f);
    // The spaces around the title are gone, and the last option is 1 because of the one press on
    // the check box.
    EXPECT_EQ(created, (norwendbattle_room_create_struct{4, kDuel, "Tea first", "", {1, 0, 0, 1}}));
}
