/*
 * Plays three game servers on the local machine and checks how the client moves from one to the
 * next, turns away from a wrong version and times a question. Until runs frames of the game and
 * then polls the servers, which hear nothing outside it. Each server writes what it is asked into
 * heard, and the tests compare that text whole. The constructor asks for a connection to area, so
 * a test begins with Arrives(area), which lets it be accepted.
 */
#include "app/GameMainObject.h"
#include "localworld/Peer.h"
#include "models/login/AccountModel.h"
#include "tests/WaitFor.h"
#include "tests/core/TestFolder.h"
#include "tests/ui/windows/WindowGame.h"

using namespace Norwend;
using Models::AccountModel;
using Network::mission_protocol::worldserver_information_struct;

namespace {

// One of the game's servers. It notes what it is asked, and ends the connection when the client wants to leave.
class GameServer : public Tracked {
public:
    // Takes at most one new client per call, in place of the former one. Closing is put off until
    // peer->Poll has returned, so that the peer isn't closed from within its own handler; exchange
    // clears the flag, so one request closes once.
    void Poll() {
        if (auto client = listener_.Accept()) {
            peer = std::move(client);
            peer->receiver.request_ready.Add(this, &GameServer::OnReady);
            peer->receiver.request_ready_with_option.Add(this, &GameServer::OnReadyWithOption);
            peer->receiver.C2T_request_ready.Add(this, &GameServer::OnReadyForBattle);
            peer->receiver.request_disconnect.Add(this, &GameServer::OnDisconnect);
        }
        if (peer)
            peer->Poll();
        if (std::exchange(isLeaving_, false))
            peer->Close();
    }
    int Port() const { return listener_.Port(); }

    std::unique_ptr<LocalWorld::Peer> peer;
    std::string heard;
    bool isDeaf = false;  // keeps whoever wants to leave

private:
    // The three greetings differ in what follows the token: nothing, the world and the account
    // number, or the world and the option text. So heard shows which of them the client chose.
    void OnReady(const std::string&, const std::string& token) { heard += "ready " + token + " "; }
    void OnReadyWithOption(const std::string&, const std::string& token, std::uint32_t,
                           const worldserver_information_struct& world, std::uint32_t account) {
        heard += "ready " + token + " " + std::to_string(world.worldid) + " " + std::to_string(account) + " ";
    }
    void OnReadyForBattle(const std::string&, const std::string& token, std::uint32_t,
                          const worldserver_information_struct& world, const std::string& option) {
        heard += "ready " + token + " " + std::to_string(world.worldid) + " " + option + " ";
    }
    void OnDisconnect() {
        heard += "leaves ";
        isLeaving_ = !isDeaf;
    }

    LocalWorld::Listener listener_;
    bool isLeaving_ = false;
};

class ServerChangeTest : public WindowGame {
protected:
    ServerChangeTest() {
        ui.AddChild("GameMainObject").Add<Zoz::GameMainObject>();
        Frames(2);
        Zoz::NetworkManager::GetInstance()->ConnectServer("127.0.0.1", area.Port());
    }
    template <class Condition>
    bool Until(Condition condition) {
        return WaitFor(condition, [&] {
            Frames();
            for (GameServer* server : {&area, &colosseum, &battle})
                server->Poll();
        });
    }
    // A peer stays set once it was accepted, even after the client has left. Before a server is
    // awaited a second time its peer must be reset, or the old one would satisfy this.
    bool Arrives(GameServer& server) {
        return Until([&] { return server.peer && Zoz::NetworkManager::GetInstance()->IsConnect(); });
    }
    static bool Hears(GameServer& server, const std::string& text) { return server.heard == text; }

    TestFolder folder;
    GameServer area, colosseum, battle;
};

}  // namespace

TEST_F(ServerChangeTest, EachServerNamesTheNextAndIsGreetedInItsWay) {
    ASSERT_TRUE(Arrives(area));
    area.peer->sender.A2C_areaserver_connected(5, 5, 1);
    EXPECT_TRUE(Until([&] { return Hears(area, "ready  "); }));  // no login has given a token yet

    // The second address comes while the client is leaving already: it is the one that counts.
    area.heard.clear();
    area.peer->sender.A2C_reconnect_address("", "first", "127.0.0.1", battle.Port());
    // World 7 and account 99 come back in the greeting to colosseum. A single "leaves " and no
    // peer at battle show that the first address was dropped without a second goodbye.
    area.peer->sender.A2C_reconnect_address_with_option("", "second", "127.0.0.1", colosseum.Port(), {7, "", 0}, 99);
    ASSERT_TRUE(Arrives(colosseum));
    EXPECT_EQ(area.heard, "leaves ");
    EXPECT_FALSE(battle.peer);
    colosseum.peer->sender.B2C_battleserver_connected(5, 5, 0);
    EXPECT_TRUE(Until([&] { return Hears(colosseum, "ready second 7 99 "); })) << colosseum.heard;

    colosseum.heard.clear();
    colosseum.peer->sender.reconnect_tpsserver("", "third", "127.0.0.1", battle.Port(), {8, "", 0}, "room 5");
    ASSERT_TRUE(Arrives(battle));
    battle.peer->sender.T2C_tpsserver_connected(5, 5, 0);
    EXPECT_TRUE(Until([&] { return Hears(battle, "ready third 8 room 5 "); })) << battle.heard;
    EXPECT_FALSE(CommonDialogManager::IsCommonDialogOpened());

    // Refused: back to the world that the battle's server names.
    area.peer.reset();
    area.heard.clear();
    const auto home = static_cast<std::uint32_t>(area.Port());
    battle.peer->sender.T2C_response_ready(7, "", "fourth", 2, {1, "127.0.0.1", home}, "");
    ASSERT_TRUE(Until([] { return CommonDialogManager::IsCommonDialogOpened(); }));
    Press("CommonDialog.Ok");
    ASSERT_TRUE(Arrives(area));
    area.peer->sender.A2C_areaserver_connected(5, 5, 0);
    // Back in area the plain greeting carries the token from the refusal, not the one that led to
    // the battle.
    EXPECT_TRUE(Until([&] { return Hears(area, "ready fourth "); })) << area.heard;
}

TEST_F(ServerChangeTest, AServerThatDoesntLetGoIsLeftAllTheSame) {
    ASSERT_TRUE(Arrives(area));
    area.isDeaf = true;
    area.peer->sender.A2C_reconnect_address("", "token", "127.0.0.1", battle.Port());
    // area doesn't close the connection while isDeaf is set, so the client has to go on by itself.
    ASSERT_TRUE(Arrives(battle));
    EXPECT_EQ(area.heard, "leaves ");
    Wait(11);  // the new connection is nobody's to end
    EXPECT_TRUE(Zoz::NetworkManager::GetInstance()->IsConnect());
    EXPECT_FALSE(CommonDialogManager::IsCommonDialogOpened());
}

TEST_F(ServerChangeTest, AServerOfAnotherVersionIsntEntered) {
    ASSERT_TRUE(Arrives(area));
    // The second number is 4 where the other tests send 5. A dialog opens and no greeting goes
    // out.
    area.peer->sender.A2C_areaserver_connected(5, 4, 0);
    EXPECT_TRUE(Until([] { return CommonDialogManager::IsCommonDialogOpened(); }));
    EXPECT_EQ(area.heard, "");
}

TEST_F(ServerChangeTest, AQuestionToALoginServerEndsInTime) {
    ASSERT_TRUE(Arrives(area));
    std::string asked, ended;
    bool isAnswered = false;
    const AccountModel::Question ask(this, [&](Models::SenderClient&) { asked += "asked "; });
    const Func<bool> hasAnswer(this, [&] { return isAnswered; });
    const Callback<bool> onEnd(this, [&](bool isGood) { ended += isGood ? "good " : "late "; });
    AccountModel::Get().InstantBalancerRequest(nullptr, ask, hasAnswer, onEnd);
    Wait(4);
    EXPECT_EQ(ended, "");
    // 4 seconds are too few and 4 + 1.1 = 5.1 are enough, so the time limit lies between them.
    Wait(1.1f);
    EXPECT_EQ(ended, "late ");
    AccountModel::Get().InstantBalancerRequest(nullptr, ask, hasAnswer, onEnd);
    // The answer is looked for while the question runs, so it is enough to set the flag after the
    // request.
    isAnswered = true;
    Wait(0.1f);
    EXPECT_EQ(ended, "late good ");
    EXPECT_EQ(asked, "asked asked ");
    EXPECT_TRUE(Zoz::NetworkManager::GetInstance()->IsConnect());  // it was there before
    Zoz::NetworkManager::GetInstance()->DisconnectServer();
    // isAnswered is still true here, so this failure comes from the missing connection and not
    // from a missing answer. It is reported without the long wait of the first question.
    AccountModel::Get().InstantBalancerRequest(nullptr, ask, hasAnswer, onEnd);
    Wait(0.1f);
    EXPECT_EQ(ended, "late good late ");
}
