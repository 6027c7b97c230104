/*
 * Drives the windows that create and join a duel room, and checks what reaches the server and what
 * the windows keep. The fixture's handlers copy the password of a request into room, and a request
 * for a limited room also leaves the number of its characters in codes. So an empty room means
 * that no request has gone out yet. The tests fill in the inputs, press buttons by name and read
 * these fields right afterwards.
 */
#include "battle/colosseum/ColosseumManager.h"
#include "core/settings/Config.h"
#include "engine/InputField.h"
#include "engine/Sprite.h"
#include "engine/Toggle.h"
#include "models/colosseum/ColosseumMenuModel.h"
#include "protocol/colosseum_team_struct.h"
#include "tests/ServerGame.h"
#include "ui/features/colosseum/UIColosseumJoinDuelRoomWindow.h"
#include "ui/features/colosseum/UIColosseumMenu.h"
#include "ui/features/colosseum/UIDuelMapSelectButton.h"

using Norwend::Models::ColosseumMenuModel;
using Norwend::Zoz::ColosseumManager;
using Norwend::Zoz::Config;

// The windows that lead into a room for duels.
class ColosseumRoomsTest : public ServerGame {
protected:
    ColosseumRoomsTest() : ServerGame(kSampleWorld) {
        // The manager is one shared instance, so a fresh one is put in place before a window asks
        // for it, and the destructor takes it away again to leave nothing for the next test.
        ColosseumManager::SetInstance(Shared<ColosseumManager>::Make());
        ColosseumManager::GetInstance()->InitializeManager();
        server.receiver.C2A_request_create_duelroom.Add(this, &ColosseumRoomsTest::OnRoom);
        server.receiver.C2A_request_join_duelroom.Add(this, &ColosseumRoomsTest::OnRoom);
        server.receiver.C2A_request_create_limitationroom.Add(this, &ColosseumRoomsTest::OnLimitedRoom);
    }
    ~ColosseumRoomsTest() override { ColosseumManager::SetInstance(nullptr); }
    void OnRoom(const std::string& password) { room = password; }
    InputField& Input(const char* name) { return ui.FindDescendant(name)->Get<InputField>(); }
    bool IsOn(const char* name) { return ui.FindDescendant(name)->Get<Toggle>().IsOn(); }
    void OnLimitedRoom(const std::string& password, bool, const std::vector<std::uint64_t>& characters) {
        room = password;
        codes = characters.size();
    }
    // Nothing empties it again, so a check for "" means something only before the first request of
    // a test.
    std::string room;
    std::size_t codes = 0;
};

TEST_F(ColosseumRoomsTest, TermsAreThoseOfTheLastTime) {
    auto& config = Config::GetGameConfig();
    // The 3 switches on towerRankToggle and picks icon 03, the 0 is the level, and the 1 switches
    // on limitParamToggle. What the short string lacks counts as off.
    config.DuelCreateNums.SetValue("3,0,1");  // as an older version has kept it
    OpenWindow(WindowIndex::ColosseumCreateDuelRoomWindow);
    EXPECT_TRUE(IsOn("towerRankToggle"));
    EXPECT_EQ(ui.FindDescendant("emblemSprite")->Get<Sprite>().spriteName, "honor_emblemicon03");
    EXPECT_TRUE(IsOn("limitParamToggle"));
    EXPECT_FALSE(IsOn("blindCardToggle"));

    auto& level = Input("levelLimitInput");
    Press("UIDuelTerms.OnClickPlusLevelLimit");
    EXPECT_EQ(level.Value(), "1");
    // Anything above 99 is cut down to 99.
    level.SetValue("150");
    EXPECT_EQ(level.Value(), "99");

    // Spaces alone are no password: a dialog comes up instead of a request, and has to be closed
    // before the window can be used again.
    Input("chatInput").SetValue("   ");
    Press("UIColosseumCreateDuelRoomWindow.OnClickOK");
    Press("CommonDialog.Ok");
    EXPECT_EQ(room, "");
    Input("chatInput").SetValue(" lantern ");
    Press("UIColosseumCreateDuelRoomWindow.OnClickOK");
    EXPECT_EQ(room, "lantern");
    // Written back in the longer form: the level 0 has become 99, and the three values that were
    // lacking are now zeros.
    EXPECT_EQ(config.DuelCreateNums.value(), "3,99,1,0,0,0");
}

TEST_F(ColosseumRoomsTest, AnEmptyLevelSwitchesNothingOn) {
    OpenWindow(WindowIndex::ColosseumCreateDuelRoomWindow);
    auto& level = Input("levelLimitInput");
    // Run with the toggle off and on, as filling in the level must leave it alone either way.
    for (const bool isOn : {false, true}) {
        ui.FindDescendant("levelLimitToggle")->Get<Toggle>().Set(isOn);
        level.SetSelected(true);
        level.Type("7");
        while (!level.Value().empty())
            level.DeleteBack();
        // The 1 comes back only when the field is left. If it came while typing, the loop above
        // would never find the field empty.
        level.SetSelected(false);
        EXPECT_EQ(level.Value(), "1");
        EXPECT_EQ(IsOn("levelLimitToggle"), isOn);
    }
}

TEST_F(ColosseumRoomsTest, AChosenMapStaysChosenWhileTheWindowMakesRoom) {
    const MasterData data(R"({"ColosseumMapTable": {"1": {"mapId": 1, "mapName": "Bridges", "type": "Duel"},
                                                    "2": {"mapId": 2, "mapName": "Dunes", "type": "Duel"}}})");
    OpenWindow(WindowIndex::ColosseumCreateDuelRoomWindow);
    auto& maps = *ui.FindBelow<UIDuelMapSelectButton>();
    // Not the first map, so falling back to a default would be noticed.
    maps.SetSelectMapID(2);
    ScreenHold profile;
    // The hold takes the window off the screen until End, and the choice has to outlive both
    // steps.
    profile.Want({WindowIndex::ColosseumCreateDuelRoomWindow});
    Wait(0.1f);
    EXPECT_FALSE(maps.IsShown());
    profile.End();
    Wait(0.1f);
    EXPECT_TRUE(maps.IsShown());
    EXPECT_EQ(maps.SelectedMapID, 2u);
}

// The server wants the deck of whoever opens a room with a limit, also if he only watches.
TEST_F(ColosseumRoomsTest, AWatchersRoomKnowsHisDeck) {
    ColosseumMenuModel::Get();  // hears of the decks
    server.sender.A2C_update_colosseum_team(10, 1, {{1, "Deck", {{1, 1, 99999}, {1, 2, 99999}}}});  // both have left
    // Reached from this menu, the same window asks for a limited room, so OnLimitedRoom answers
    // here and not OnRoom.
    UIColosseumMenu::OpenMenu(UIColosseumMenu::MenuType::DuelEvent2);
    Wait(0.5f);
    OpenWindow(WindowIndex::ColosseumCreateDuelRoomWindow);
    Input("chatInput").SetValue("lantern");
    Press("UIColosseumCreateDuelRoomWindow.OnClickOK");
    Press("CommonDialog.Ok");
    EXPECT_EQ(room, "");  // he can't fight with it
    // As a watcher he gets past the check that stopped him, yet both characters of the deck still
    // go along.
    ui.FindDescendant("watcherToggle")->Get<Toggle>().Set(true);
    Press("UIColosseumCreateDuelRoomWindow.OnClickOK");
    EXPECT_EQ(room, "lantern");
    EXPECT_EQ(codes, 2u);
}

TEST_F(ColosseumRoomsTest, WhoJoinsConfirmsIt) {
    using Window = UIColosseumJoinDuelRoomWindow;
    WindowManager::CreateAndOpen<Window>([](Window& window) { window.Setup(Window::OpenType::Join); });
    Wait(0.5f);
    Input("chatInput").SetValue("lantern");
    Input("chatInput").Submit();  // presses "Next"
    // Password and tap aren't enough: the request goes out only after joinToggle has been pressed.
    Tap(*ui.FindDescendant("joinButton"));
    EXPECT_EQ(room, "");
    Press("UIColosseumJoinDuelRoomWindow.joinToggle");
    Press("UIColosseumJoinDuelRoomWindow.OnClickJoin2");
    EXPECT_EQ(room, "lantern");
}
