/*
 * Checks the channel list and the moves between channels. The server names channels by instance
 * id, while the player sees their position in the sorted list, counted from 1. CurrentWhenIn sends
 * a list with the player in a given channel and returns the position that the model shows. While a
 * move is open this is the target's position, until the player arrives, is refused or changes
 * area.
 */
#include "field/scene/FieldScene.h"
#include "models/friend/FriendModel.h"
#include "models/login/UserInfoModel.h"
#include "models/map/ChannelModel.h"
#include "tests/ServerGame.h"

using namespace Norwend::Models;

namespace {

class ChannelTest : public ServerGame {
public:
    void OnMove(std::uint32_t instance) { moves.push_back(instance); }

protected:
    ChannelTest()
        : ServerGame(R"({"GameSettings": {"CHANNEL_UPDATE_INTERVAL": ["10"]},
                         "StringTable": {"DIC_CHANNEL_ERROR": "No way", "DIC_CHANNEL_MOVE": "To {0}?"}})") {
        UserInfoModel::Get().AccountId = 1;
        server.receiver.C2A_request_channel_move.Add(this, &ChannelTest::OnMove);
    }
    // The player is in one of the channels 10, 20 and 30, a friend in the last.
    int CurrentWhenIn(std::uint32_t instance) {
        // The list is out of order on purpose: sorted, 10, 20 and 30 become 1, 2 and 3. An
        // instance that isn't in it, such as 0, leaves the player in no channel.
        std::vector<Norwend::Network::mission_protocol::channel_detail_struct> list{{30, {9}}, {10, {}}, {20, {}}};
        for (auto& channel : list)
            if (channel.instanceid == instance)
                channel.users.push_back(1);
        server.sender.A2C_response_channel_list(list);
        return channels.CurrentChannel;
    }

    ChannelModel& channels = ChannelModel::Get();
    std::vector<std::uint32_t> moves;
};

}  // namespace

TEST_F(ChannelTest, AreCountedInOrderAndTellWhoIsThere) {
    FriendModel::Get().FriendInfoDict[9];
    EXPECT_FALSE(channels.CanChannnelMove());
    EXPECT_EQ(CurrentWhenIn(20), 2);
    ASSERT_EQ(channels.ChannelList.size(), 3u);
    EXPECT_EQ(channels.ChannelList[0].channelDetailStructs.instanceid, 10u);
    EXPECT_TRUE(channels.ChannelList[2].IsFriend);
    EXPECT_EQ(CurrentWhenIn(0), 1);
    server.sender.A2C_response_channel_list({});
    EXPECT_FALSE(channels.CanChannnelMove());
}

TEST_F(ChannelTest, TheTargetIsShownUntilThePlayerHasArrived) {
    channels.RequestChannelMove(20);
    EXPECT_EQ(moves, (std::vector<std::uint32_t>{20}));
    // The player is still in 10, yet 2 is shown, as he is bound for 20. Being listed in 20 ends
    // the move, so the next list counts by his real place again.
    EXPECT_EQ(CurrentWhenIn(10), 2);
    EXPECT_EQ(CurrentWhenIn(20), 2);
    EXPECT_EQ(CurrentWhenIn(30), 3);
}

TEST_F(ChannelTest, ARefusalOrAnotherAreaEndsTheMove) {
    channels.RequestChannelMove(20);
    server.sender.A2C_request_channel_move(0);
    EXPECT_EQ(Told(), "No way");
    EXPECT_EQ(CurrentWhenIn(30), 3);
    channels.RequestChannelMove(20);
    channels.RequestChannelMove(10);  // before the first answer
    // Two moves are open and each gets its own refusal. After both, no target may remain, so the
    // list decides and gives 3.
    for (int refusals = 0; refusals < 2; ++refusals)
        server.sender.A2C_request_channel_move(0);
    EXPECT_EQ(CurrentWhenIn(30), 3);
    channels.RequestChannelMove(20);
    UserInfoModel::Get().SetMasterAreaCode(7);
    EXPECT_EQ(CurrentWhenIn(30), 3);
}

// Whoever comes back soon sees what he knows.
TEST_F(ChannelTest, ThatThereIsNoOtherOneIsToldEachTime) {
    for (int i = 0; i < 2; ++i) {
        const auto& window = OpenWindow(WindowIndex::ChannelWindow);
        const auto isTold = [&] { return window.GetObject().FindDescendant("noneLabel")->IsActive(); };
        // At the first opening nothing is known until the answer comes. At the second the list is
        // still there, so the label must show before any answer.
        EXPECT_EQ(isTold(), i == 1);
        if (i == 0)
            server.sender.A2C_response_channel_list({{10, {1}}});
        EXPECT_TRUE(isTold());
        WindowManager::Close(WindowIndex::ChannelWindow);
        Wait(0.3f);
    }
}

// The rows are dealt out anew meanwhile.
TEST_F(ChannelTest, APlayerGoesWhereHeWasAskedToGo) {
    auto& field = scene.Root().AddChild("Field").Add<Norwend::Zoz::FieldScene>();
    field.SetInternalState(Norwend::Zoz::FieldScene::InternalStateType::AreaScene);
    OpenWindow(WindowIndex::ChannelWindow);
    CurrentWhenIn(30);
    Frames(3);
    Press("UIChannelCell.OnClickChannelMove");
    // Kept before the new list arrives, for comparison with the move. If the question is \"To
    // 2?\", the move must go to 20. A row read again after the change could hold 50, and 50 / 10 =
    // 5 would not match.
    const std::string question = CommonDialogManager::GetInstance()->dialog().m_mainTextLabel->text;
    server.sender.A2C_response_channel_list({{40, {1}}, {50, {}}, {60, {}}});
    Frames(3);
    Press("CommonDialog.Yes");
    Frames(3);
    ASSERT_EQ(moves.size(), 1u);
    EXPECT_EQ(question, "To " + std::to_string(moves[0] / 10) + "?");
}
