#include <gtest/gtest.h>

#include <asio.hpp>

#include "Fuzz.h"
#include "engine/Log.h"
#include "localworld/Peer.h"
#include "net/ByteOrder.h"
#include "net/Connection.h"
#include "net/FrameCutter.h"
#include "net/QueuedDispatcher.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/battle_initialize_base_struct.h"
#include "protocol/battle_join_info_struct.h"
#include "protocol/battle_self_playerinformation_struct.h"
#include "protocol/bought_lottery_pack_item.h"
#include "tests/WaitFor.h"

using namespace Norwend::Network;
using namespace Norwend::Network::mission_protocol;

namespace {

// What a server puts on the wire.
std::string Framed(const std::function<void(SenderServer& server)>& send) {
    struct : FrameSink {
        std::string bytes;
        void Send(std::span<const std::uint8_t> frame) override { bytes.append(frame.begin(), frame.end()); }
    } sink;
    SenderServer server(sink);
    send(server);
    return sink.bytes;
}

class ConnectionTest : public testing::Test, public Tracked {
protected:
    ConnectionTest() {
        dispatcher.A2C_pong.Add(this, &ConnectionTest::OnPong);
        Connect();
    }
    void Open(const std::string& host, int port) {
        connection = std::make_unique<Connection>(host, port, frames);
        sender = std::make_unique<SenderClient>(*connection);
        const auto noteFailure = [this](const std::string& text) { failed = text; };
        connection->OnReadError = Callback<const std::string&>(this, [this](const std::string& text) { lost = text; });
        connection->ConnectionErrorCallback = Callback<const std::string&>(this, noteFailure);
        connection->SendErrorCallback = Callback<const std::string&>(this, noteFailure);
        connection->OnDisconnected = Callback<>(this, [this] { ++disconnected; });
        peer.reset();
        lost = failed = "";
    }
    void Connect() {
        Open("127.0.0.1", listener.Port());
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
    peer->SendRaw("\x7f\xff\xff\xff\0\0\0\0the beginning"sv);  // claims two gigabytes
    ASSERT_TRUE(PollUntil([this] { return !lost.empty(); }));
    EXPECT_EQ(lost, "a frame is longer than any message");
}

// A reset may overtake what the other side would still have read, but nothing that is already here.
TEST_F(ConnectionTest, AResetInTheMiddleOfAFrameIsTold) {
    asio::io_context context;
    asio::ip::tcp::acceptor acceptor(context, {asio::ip::address_v4::loopback(), 0});
    Open("127.0.0.1", acceptor.local_endpoint().port());
    auto server = acceptor.accept();
    const std::string pong = Framed([](SenderServer& s) { s.A2C_pong(4, 0); });
    asio::write(server, asio::buffer(pong + pong.substr(0, 15)));
    ASSERT_TRUE(WaitFor([&] { return connection->ReceivedBytes() == pong.size(); }));
    server.set_option(asio::socket_base::linger(true, 0));
    server.close();
    ASSERT_TRUE(PollUntil([this] { return !lost.empty(); }));
    EXPECT_EQ(lost, "Disconnected (Remote host closed socket).");
    EXPECT_EQ(pongs, std::vector<std::uint64_t>{4});
}

TEST_F(ConnectionTest, APeerThatReadsNothingIsGivenUp) {
    const LocalWorld::Listener silent;  // the system accepts for it
    Open("127.0.0.1", silent.Port());
    ASSERT_TRUE(WaitFor([this] { return connection->IsConnected(); }));
    const std::string text(8 << 20, 'x');
    ASSERT_TRUE(PollUntil([&] {
        sender->debugcommand(text);
        return !failed.empty();
    }));
    EXPECT_EQ(failed, "the other side takes nothing");
}

// Such as one behind a broken way: the system drops whatever asks for a full queue.
TEST_F(ConnectionTest, AnAddressThatDropsEverythingMakesWayForTheNext) {
    using asio::ip::tcp;
    asio::io_context context;
    const tcp::endpoint newer(asio::ip::address_v6::loopback(), static_cast<asio::ip::port_type>(listener.Port()));
    tcp::acceptor silent(context);
    asio::error_code error;
    silent.open(tcp::v6(), error);
    if (error || silent.bind(newer, error))
        GTEST_SKIP() << "only the older protocol is here";
    silent.listen(0);
    tcp::socket waiting(context);
    waiting.connect(newer);
    Open("", listener.Port());  // both addresses of this machine
    ASSERT_TRUE(PollUntil([this] { return connection->IsConnected() || !failed.empty(); }));
    EXPECT_EQ(failed, "");
}

TEST_F(ConnectionTest, IsToldWhereNobodyListens) {
    int port;
    {
        const LocalWorld::Listener gone;
        port = gone.Port();
    }
    for (const char* host : {"127.0.0.1", "no such host"}) {
        Open(host, port);
        ASSERT_TRUE(PollUntil([this] { return !failed.empty(); }));
        EXPECT_EQ(failed, "Connect Error.");
    }
    Open("127.0.0.1", listener.Port());
    connection->Dispose();
    EXPECT_FALSE(connection->IsConnected());
}

namespace {

std::uint32_t LoadBigEndianLength(const std::uint8_t* header) {
    return static_cast<std::uint32_t>(header[0]) << 24 | header[1] << 16 | header[2] << 8 | header[3];
}

std::span<const std::uint8_t> AsBytes(std::string_view text) {
    return {reinterpret_cast<const std::uint8_t*>(text.data()), text.size()};
}

}  // namespace

TEST(FrameCutter, PiecesMakeNoDifference) {
    const std::string stream = Framed([](SenderServer& server) {
        server.A2C_pong(1, 2);
        server.A2C_stasis_message(std::string(200'000, 'x'));
        server.A2C_pong(3, 4);
    });
    for (const std::size_t piece : {std::size_t{1}, std::size_t{7}, std::size_t{65536}, stream.size()}) {
        FrameCutter cutter(&LoadBigEndianLength);
        std::string bodies;
        std::size_t complete = 0;
        for (std::size_t at = 0; at < stream.size(); at += piece)
            complete += cutter.Take(AsBytes(std::string_view(stream).substr(at, piece)), [&](Frame frame) {
                EXPECT_EQ(LoadLittleEndian<std::uint32_t>(frame->Bytes().data()), frame->Bytes().size() - kHeaderSize);
                bodies.append(frame->Bytes().begin() + kHeaderSize, frame->Bytes().end());
            });
        EXPECT_EQ(complete, stream.size());
        EXPECT_EQ(bodies.size(), stream.size() - 3 * kHeaderSize);
    }
}

// Whatever a server sends, a message is handled or refused, and the stream ends at the latest with a frame too long.
TEST(FrameCutter, Fuzz) {
    DispatcherClient dispatcher;
    const auto dispatch = [&](Frame frame) {
        try {
            if (frame->HasCommand())
                dispatcher.Call(*frame);
        } catch (const DecodeException&) {
        }
    };
    bought_lottery_pack_item pack;
    pack.convertitems.resize(2);
    const std::vector<std::string> seeds = {
        Framed([&](SenderServer& server) {
            server.A2C_pong(1, 1'700'000'000'000);
            server.A2C_stasis_message("日本");
            server.A2C_battle_initialize({}, {}, {});
        }),
        Framed([&](SenderServer& server) {
            server.A2C_response_use_ticket(1, 2, 3, {pack, pack});
        }),
    };
    Fuzz(seeds, [&](const std::string& stream) {
        FrameCutter cutter(&LoadBigEndianLength);
        try {
            for (std::string_view left = stream; !left.empty();
                 left.remove_prefix(std::min<std::size_t>(left.size(), 50)))
                cutter.Take(AsBytes(left.substr(0, 50)), dispatch);
        } catch (const FrameTooLong&) {
        }
    });
}
