/*
 * Runs the network manager over a real local socket and checks what the game hears and the player
 * reads when a connection starts, stalls or ends. Connect() joins the manager to a peer that plays
 * the server. Frame() then moves game time, lets the manager handle what came in and lets the peer
 * answer, while Until() and WaitFor() give the real socket time, with and without frames. Dialog
 * texts and disconnect reasons gather in story, which Story() reads and empties. The manager sits
 * in a shared slot that the fixture fills and clears.
 */
#include <asio.hpp>
#include <thread>

#include "app/NetworkEvents.h"
#include "core/ServerTime.h"
#include "engine/WallClock.h"
#include "localworld/Peer.h"
#include "net/QueuedDispatcher.h"
#include "protocol/SenderClient.h"
#include "protocol/vector3_direction_struct.h"
#include "tests/WaitFor.h"
#include "tests/masterdata/MasterDataTest.h"
#include "tests/ui/windows/WindowGame.h"

using namespace Norwend::Zoz;

namespace {

constexpr const char* kTexts = R"({"StringTable": {"DIC_ERROR_SV_READ": "read", "DIC_ERROR_SV_CONNECTION": "connect",
                                                   "DIC_ERROR_SV_SEND": "send", "DIC_ERROR_SV_DOWNLOAD": "load"}})";

class Network : public NetworkManager {
public:
    // Looks at the queue without handling it, so a test can wait until a message has arrived and
    // still act before the next frame.
    bool HasReceived() { return !frames_->IsEmpty(); }
};

// The manager with its real socket, and a server at the other end.
class NetworkManagerTest : public WindowGame {
public:
    void OnEveryFrame() { ++frames; }

protected:
    NetworkManagerTest() {
        const auto manager = Shared<Network>::Make();
        // The slot keeps the manager alive once this local is gone. The member network merely
        // points to it, so the destructor must finalize it before emptying the slot.
        NetworkManager::SetInstance(manager);
        network = manager.get();
        network->InitializeManager();
        NetworkEvents::GetInstance().Listen(*network);
        network->OnDisconnectedActionServer.Add(this, &NetworkManagerTest::OnDisconnected);
        network->OnApplicationPauseRelease.Add(this, &NetworkManagerTest::OnEveryFrame);
    }
    ~NetworkManagerTest() override {
        network->FinalizeManager();
        NetworkManager::SetInstance(nullptr);
    }
    void Connect() {
        // An old peer would keep the wait below from accepting the new connection.
        peer.reset();
        isAnswering = true;
        EXPECT_TRUE(network->ConnectServer("127.0.0.1", listener.Port()));
        ASSERT_TRUE(WaitFor([&] {  // before the first frame
            if (!peer)
                peer = listener.Accept();
            return peer && network->IsConnect();
        }));
        // Handlers belong to one peer, so they are added again for each connection.
        peer->receiver.C2A_ping.Add(this, &NetworkManagerTest::OnPing);
    }
    // The game has it, and will hear of it in its next frame.
    void SendPong() {
        peer->sender.A2C_pong(0, 1'700'000'000'000);
        ASSERT_TRUE(WaitFor([&] { return network->HasReceived(); }));
    }
    void Frame(float seconds) {
        scene.Frame(seconds);
        clock.Advance(seconds);
        // A dialog's text is noted just in the frame that opens it; otherwise it would be repeated
        // for as long as it stays open.
        const bool wasOpen = CommonDialogManager::IsCommonDialogOpened();
        network->OnFrame();
        if (!wasOpen && CommonDialogManager::IsCommonDialogOpened())
            story += "'" + CommonDialogManager::GetInstance()->dialog().m_mainTextLabel->text.Get() + "' ";
        // The server reads after the game's turn, so its answer to a ping is handled in the next
        // frame at the earliest.
        if (peer)
            peer->Poll();
    }
    template <class Condition>
    bool Until(Condition condition) {
        // Each try moves game time by a mere millisecond, so waiting for the socket hardly brings
        // a timeout nearer.
        return WaitFor(condition, [&] { Frame(0.001f); });
    }
    // What the player reads and the game hears of a loss, in its order; OK is pressed when nothing else comes.
    std::string Story() {
        EXPECT_TRUE(Until([this] { return !story.empty(); }));
        // These 0.6 seconds of game time let a dialog open and later reasons arrive before OK is
        // pressed, which makes their order visible.
        for (int i = 0; i < 30; ++i)
            Frame(0.02f);
        if (CommonDialogManager::IsCommonDialogOpened()) {
            story += "OK ";
            Press("CommonDialog.Ok");
            for (int i = 0; i < 30; ++i)
                Frame(0.02f);
        }
        return std::exchange(story, "");
    }
    void OnPing(std::uint64_t value) {
        // Pings are counted even when the server is told not to answer them.
        pings.push_back(value);
        if (isAnswering)
            peer->sender.A2C_pong(value, 1'700'000'000'000);
    }
    void OnDisconnected(const std::string& reason) { story += reason + " "; }

    const MasterData texts{kTexts};
    WallClock::Fixed clock{DateTime::Of(2020, 5, 1)};
    LocalWorld::Listener listener;
    std::unique_ptr<LocalWorld::Peer> peer;
    Ref<Network> network;
    std::vector<std::uint64_t> pings;
    bool isAnswering = true;
    std::string story;
    int frames = 0;
};

// Connects and is never accepted: the system drops what asks for a full queue.
class BusyServer {
public:
    BusyServer() {
        acceptor_.open(asio::ip::tcp::v4());
        acceptor_.bind({asio::ip::address_v4::loopback(), 0});
        acceptor_.listen(0);
        waiting_.connect(acceptor_.local_endpoint());
    }
    int Port() const { return acceptor_.local_endpoint().port(); }

private:
    // The acceptor and the socket are built on the context, so it has to be declared before them.
    asio::io_context context_;
    asio::ip::tcp::acceptor acceptor_{context_};
    asio::ip::tcp::socket waiting_{context_};
};

}  // namespace

TEST_F(NetworkManagerTest, KeepsTheServersTime) {
    Connect();
    ASSERT_TRUE(Until([this] { return network->ServerTime()->HasInitialized(); }));
    // A ping carries the server time known so far, which is 0 before the first answer.
    EXPECT_EQ(pings, std::vector<std::uint64_t>{0});
    EXPECT_NEAR(static_cast<double>(network->ServerTime()->Now()), 1.7e12, 60'000);
    EXPECT_EQ(network->ServerTime()->NoResponseTime(), 0);

    // Coming back from a pause sends a ping, and the game is told of its return once.
    network->OnAppPause(true);
    network->OnAppPause(false);
    ASSERT_TRUE(Until([this] { return frames == 1; }));  // the server still answers
    EXPECT_EQ(pings.size(), 2u);
    EXPECT_GE(pings[1], 1'700'000'000'000u);

    isAnswering = false;
    // A hundred frames of 0.25 seconds make 25 seconds without an answer. Pings fall due after 10
    // and 20 of them, which brings the two sent before to four.
    for (int i = 0; i < 4 * 25; ++i)
        Frame(0.25f);
    ASSERT_TRUE(Until([this] { return pings.size() >= 4; }));
    EXPECT_EQ(pings.size(), 4u);  // one every ten seconds
    EXPECT_NEAR(network->ServerTime()->NoResponseTime(), 25, 1);
    EXPECT_EQ(frames, 1);
}

TEST_F(NetworkManagerTest, EveryLossIsToldInItsOrder) {
    // The listener is closed again at the end of the block, so its port is one where nobody
    // listens.
    int nobodysPort;
    {
        const LocalWorld::Listener gone;
        nobodysPort = gone.Port();
    }
    const BusyServer busy;
    const auto refuse = [&] { EXPECT_TRUE(network->ConnectServer("127.0.0.1", nobodysPort)); };
    const auto wait = [&] {
        EXPECT_TRUE(network->ConnectServer("127.0.0.1", busy.Port()));
        // Nothing may be told after 29 seconds, while 31 are too many: the limit for connecting
        // lies between.
        Frame(29);
        EXPECT_EQ(story, "");
        Frame(2);
    };
    const auto end = [&] { peer->Close(); };
    const auto endLater = [&] {
        // One long frame isn't taken for a silent server; the loss that is told comes from the
        // close.
        Frame(100);
        peer->Close();
    };
    // Both errors come before a frame, so they share one dialog, with a line for each.
    const auto endTwice = [&] {
        network->OnLoadError("");
        network->OnLoadError("");
    };
    const auto fallSilent = [&] {
        EXPECT_TRUE(Until([&] { return network->ServerTime()->HasInitialized(); }));
        isAnswering = false;
        Frame(300);  // a pause
        // The long pause doesn't count as silence. Thirty more seconds are still allowed, and six
        // beyond them end the connection.
        for (int i = 0; i < 30; ++i)
            Frame(1);
        EXPECT_EQ(story, "");
        for (int i = 0; i < 6; ++i)
            Frame(1);
    };
    const auto onlyTalk = [&] {
        EXPECT_TRUE(Until([&] { return network->ServerTime()->HasInitialized(); }));
        isAnswering = false;
        for (int i = 0; i < 100 && story.empty(); ++i) {
            // Messages keep arriving every second, but they are no answers to the pings, so the
            // server is given up all the same.
            peer->sender.A2C_instancedungeon_limittime(1);
            EXPECT_TRUE(WaitFor([&] { return network->HasReceived(); }));
            Frame(1);
        }
    };
    const struct {
        const char* name;
        bool isConnected;
        std::function<void()> lose;
        // Quoted words are the dialog's text, OK is the press made by Story(), and the rest are
        // reasons from OnDisconnected. "'read' Default OK Read " thus means that the game hears
        // Default while the dialog is open and Read after the press.
        const char* story;
    } cases[] = {
        {"refused", false, refuse, "'connect' Default OK Connection "},
        {"never accepted", false, wait, "'connect' Connection Default OK "},
        {"closed by the server", true, end, "'read' Default OK Read "},
        {"closed after a while", true, endLater, "'read' Default OK Read "},
        {"closed by the game", true, [&] { network->DisconnectServer(); }, "Default "},
        {"a failed download", true, [&] { network->OnLoadError("no text"); }, "'load' OK Default "},
        {"two errors at once", true, endTwice, "'load\nload' OK Default "},
        {"silent", true, fallSilent, "'read' Default OK Read "},
        {"answers nothing", true, onlyTalk, "'read' Default OK Read "},
    };
    const Log::Capture log;
    for (const auto& loss : cases) {
        SCOPED_TRACE(loss.name);
        // The cases that fail while connecting call ConnectServer themselves.
        if (loss.isConnected)
            Connect();
        loss.lose();
        EXPECT_EQ(Story(), loss.story);
        // The next case can connect just because nothing is left of this connection.
        EXPECT_FALSE(NetworkManager::ExistSender());
    }
    EXPECT_TRUE(log.Contains("no text")) << "the reason of a failed download";
}

// On a slow line a whole inventory takes longer than a server may be silent.
TEST_F(NetworkManagerTest, ALongMessageMayTakeItsTime) {
    using namespace std::string_view_literals;
    Connect();
    ASSERT_TRUE(Until([this] { return network->ServerTime()->HasInitialized(); }));
    isAnswering = false;
    peer->SendRaw("\0\0\1\0\0\0\0\0"sv);  // 256 bytes follow
    // Sixty of the 256 bytes arrive, so the message never gets complete. The sixty seconds are
    // well past the silence limit, yet each byte shows that the server is alive.
    for (int i = 0; i < 60; ++i) {
        peer->SendRaw("\x91"sv);
        // Real time for the byte to arrive before game time moves on.
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
        Frame(1);
    }
    EXPECT_EQ(story, "");
}

TEST_F(NetworkManagerTest, AServerThatTakesNothingIsGivenUp) {
    const LocalWorld::Listener silent;  // the system accepts for it
    EXPECT_TRUE(network->ConnectServer("127.0.0.1", silent.Port()));
    ASSERT_TRUE(Until([this] { return network->IsConnect(); }));
    const std::string text(8 << 20, 'x');
    // Nobody reads at the other end, so 8 MiB at a time soon fill the system's buffers, and
    // sending stalls until the manager gives up.
    ASSERT_TRUE(Until([&] {
        NetworkManager::SenderCL([&](auto& sender) { sender.debugcommand(text); });
        return !story.empty();
    }));
    EXPECT_EQ(Story(), "'send' OK Default ");
}

TEST_F(NetworkManagerTest, APlannedChangeIsNoError) {
    Connect();
    Frame(100);
    // A second connection is turned down while the first one stands.
    EXPECT_FALSE(network->ConnectServer("127.0.0.1", listener.Port()));
    network->SetIsChangingConnection(true);
    peer->Close();
    // Talking to the closed socket must not turn the planned change into an error. Frame(0)
    // handles what came without moving time, so no timeout can play a part.
    for (int i = 0; i < 20 && NetworkManager::ExistSender(); ++i) {  // the game goes on speaking
        network->ServerTime()->SendPing();
        Frame(0);
        std::this_thread::sleep_for(std::chrono::microseconds(50));
    }
    EXPECT_EQ(Story(), "Change ");
    EXPECT_FALSE(NetworkManager::ExistSender());
    network->SetIsChangingConnection(false);
    // Old pings are forgotten, so that pings[0] is the first one sent to the new server.
    pings.clear();
    Connect();
    ASSERT_TRUE(Until([this] { return !pings.empty(); }));
    EXPECT_EQ(pings[0], 0u);  // another server, another time
    EXPECT_EQ(story, "");
}

TEST_F(NetworkManagerTest, NothingIsHeardOfAServerThatWasLeft) {
    Connect();
    SendPong();
    // The pong has been received but not handled; leaving the server throws it away, so its time
    // is never set.
    network->DisconnectServer();
    Frame(0);
    EXPECT_FALSE(network->ServerTime()->HasInitialized());
}

TEST_F(NetworkManagerTest, ALostServersLastWordsArentTheNextOnes) {
    Connect();
    SendPong();
    peer->Close();
    ASSERT_TRUE(WaitFor([&] { return !network->IsConnect(); }));
    // Both the pong and the loss are still waiting for a frame, and connecting again drops the two
    // of them.
    Connect();  // before the loss has been told
    Frame(0);
    EXPECT_FALSE(network->ServerTime()->HasInitialized());
    EXPECT_TRUE(network->IsConnect());
    EXPECT_EQ(story, "");
}

TEST_F(NetworkManagerTest, WhatRunsEveryFrameEndsWithTheConnection) {
    Connect();
    // The pointer's type is the class that OnEveryFrame belongs to, not the test's own class
    // derived from it.
    const auto self = static_cast<NetworkManagerTest*>(this);
    network->RigsterOnUpdateFunction(self, &NetworkManagerTest::OnEveryFrame);
    // Registering the same object and method again has no effect: one frame makes one call.
    network->RigsterOnUpdateFunction(self, &NetworkManagerTest::OnEveryFrame);
    Frame(0);
    EXPECT_EQ(frames, 1);
    network->DisconnectServer();
    Frame(0);
    EXPECT_EQ(frames, 1);
}

TEST(NetworkVectors, TurnOnlyForwards) {
    // A negative angle goes once around: -90 becomes 270, as the field is unsigned.
    EXPECT_EQ(NetworkManager::c3sVectorDirection({1, 2, 3}, -90).direction, 270u);
    EXPECT_EQ(NetworkManager::c3sVectorDirection({1, 2, 3}, 45).direction, 45u);
}
