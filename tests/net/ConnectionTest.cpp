#include <gtest/gtest.h>

#include <thread>

#include "engine/Log.h"
#include "localworld/Peer.h"
#include "net/Connection.h"
#include "net/QueuedDispatcher.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"

using namespace Norwend::Network;
using namespace Norwend::Network::mission_protocol;

namespace {

template <class Condition>
bool WaitFor(Condition condition) {
    for (int i = 0; i < 5000 && !condition(); ++i)
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    return condition();
}

class ConnectionTest : public testing::Test, public Tracked {
protected:
    ConnectionTest() {
        dispatcher.A2C_pong.Add(this, &ConnectionTest::OnPong);
        Connect();
    }
    void Connect() {
        connection = std::make_unique<Connection>("127.0.0.1", listener.Port(), frames);
        sender = std::make_unique<SenderClient>(*connection);
        connection->OnReadError = Callback<const std::string&>(this, [this](const std::string& text) { lost = text; });
        connection->ConnectionErrorCallback =
            Callback<const std::string&>(this, [this](const std::string& text) { failed = text; });
        connection->OnDisconnected = Callback<>(this, [this] { ++disconnected; });
        peer.reset();
        ASSERT_TRUE(WaitFor([this] {
            if (!peer)
                peer = listener.Accept();
            return peer && connection->IsConnected();
        }));
        peer->receiver.C2A_ping.Add(this, &ConnectionTest::OnPing);
    }
    bool Poll() {
        connection->RaiseEvents();
        frames->PollAll();
        connection->SendQueueFunction();
        if (peer)
            peer->Poll();
        return true;
    }
    template <class Condition>
    bool PollUntil(Condition condition) {
        return WaitFor([&] { return Poll() && condition(); });
    }
    void OnPing(std::uint64_t value) { pings.push_back(value); }
    void OnPong(std::uint64_t value, std::uint64_t time) {
        pongs.push_back(value);
        lastTime = time;
    }

    DispatcherClient dispatcher;
    std::shared_ptr<QueuedDispatcher> frames =
        std::make_shared<QueuedDispatcher>([this](const WorkBuffer& frame) { dispatcher.Call(frame); }, nullptr);
    LocalWorld::Listener listener;
    std::unique_ptr<Connection> connection;
    std::unique_ptr<SenderClient> sender;
    std::unique_ptr<LocalWorld::Peer> peer;
    std::vector<std::uint64_t> pings, pongs;
    std::uint64_t lastTime = 0;
    std::string lost, failed;
    int disconnected = 0;
    Log::Capture log;
};

}  // namespace

TEST_F(ConnectionTest, BothSidesSpeakInOrder) {
    for (std::uint32_t i = 0; i < 100; ++i) {
        sender->C2A_ping(i);
        peer->sender.A2C_pong(i, 1700000000000 + i);
    }
    ASSERT_TRUE(PollUntil([this] { return pings.size() == 100 && pongs.size() == 100; }));
    EXPECT_EQ(pings.back(), 99u);
    EXPECT_EQ(lastTime, 1700000000099u);
}

TEST_F(ConnectionTest, LargeMessagesArriveWhole) {
    struct Chat : Tracked {
        std::string text;
        void OnText(const std::string& t) { text = t; }
    } chat;
    const std::string text(300000, 'x');
    dispatcher.A2C_stasis_message.Add(&chat, &Chat::OnText);
    peer->sender.A2C_stasis_message(text);
    ASSERT_TRUE(PollUntil([&] { return !chat.text.empty(); }));
    EXPECT_EQ(chat.text, text);
}

TEST_F(ConnectionTest, WhatCameBeforeTheEndIsHandled) {
    peer->sender.A2C_pong(1, 0);
    ASSERT_TRUE(PollUntil([this] { return pongs.size() == 1; }));
    peer->sender.A2C_pong(2, 0);
    ASSERT_TRUE(WaitFor([this] { return connection->ReceivedBytes() > 40; }));
    peer->Close();
    ASSERT_TRUE(PollUntil([this] { return !lost.empty(); }));
    EXPECT_EQ(lost, "Disconnected (Remote host closed socket).");
    EXPECT_EQ(pongs.size(), 2u);
    EXPECT_FALSE(connection->IsConnected());
    sender->C2A_ping(1);  // dropped
    connection->Close();
    connection->Close();
    EXPECT_EQ(disconnected, 2);
}

TEST_F(ConnectionTest, AnotherServerTakesOver) {
    sender->C2A_ping(1);
    connection->Close();
    EXPECT_EQ(disconnected, 1);
    Connect();
    sender->C2A_ping(2);
    ASSERT_TRUE(PollUntil([this] { return !pings.empty(); }));
    EXPECT_EQ(pings, std::vector<std::uint64_t>{2});
    EXPECT_EQ(lost, "");
}

TEST_F(ConnectionTest, BrokenFramesAreLeftOut) {
    using namespace std::string_view_literals;
    peer->SendRaw("\0\0\0\0\0\0\0\0"sv);                                    // nothing in it
    peer->SendRaw("\0\0\0\2\0\0\0\0\x91\xcf"sv);                            // no command
    peer->SendRaw("\0\0\0\x0c\0\0\0\0\x91\xcf\1\1\1\1\1\1\1\1\x91\x05"sv);  // unknown
    peer->SendRaw("\xff\xff\xff\xff\0\0\0\0"sv);                            // a negative length
    peer->sender.A2C_pong(3, 0);
    ASSERT_TRUE(PollUntil([this] { return !pongs.empty(); }));
    EXPECT_TRUE(log.Contains("a frame without a command"));
    EXPECT_TRUE(log.Contains("message 0101010101010101: no such message"));
    EXPECT_EQ(lost, "");
    peer->SendRaw("\x7f\xff\xff\xff\0\0\0\0half of it"sv);  // claims two gigabytes, then ends
    peer->Close();
    ASSERT_TRUE(PollUntil([this] { return !lost.empty(); }));
}

TEST_F(ConnectionTest, NobodyThere) {
    int port;
    {
        const LocalWorld::Listener gone;
        port = gone.Port();
    }
    connection = std::make_unique<Connection>("127.0.0.1", port, frames);
    connection->ConnectionErrorCallback =
        Callback<const std::string&>(this, [this](const std::string& text) { failed = text; });
    peer.reset();
    ASSERT_TRUE(PollUntil([this] { return !failed.empty(); }));
    EXPECT_EQ(failed, "Connect Error.");
}
