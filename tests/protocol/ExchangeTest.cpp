/*
 * Checks both directions of the protocol over a local connection. MessagesTo encodes a message
 * with seeded arguments for each command a dispatcher handles, and the test frames these by hand
 * and sends them from the opposite end. On arrival the dispatcher raises an event, and an Echo
 * hooked to it encodes the arguments again with the matching sender. The echoed bytes must equal
 * the originals in content and order, so decoder and encoder are tested against each other without
 * a table of expected bytes.
 */
#include <gtest/gtest.h>

#include "localworld/Peer.h"
#include "net/ByteOrder.h"
#include "net/Connection.h"
#include "net/QueuedDispatcher.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "tests/WaitFor.h"
#include "tests/net/Hex.h"
#include "tests/net/RandomRecord.h"

using namespace Norwend::Network;
using namespace Norwend::Network::mission_protocol;

namespace {

// One message of each kind with arguments out of a seed, as they look behind the length of their frames.
std::vector<Bytes> MessagesTo(const DispatcherBase& dispatcher) {
    std::vector<Bytes> messages;
    MsgPackEncoder encoder;
    for (const auto& [commandId, handler] : dispatcher.HandlerMap()) {
        AnyRecord arguments(handler->arguments);
        // The command id is the seed, so a message differs from its neighbours but comes out the
        // same in every run.
        RecordFiller(static_cast<unsigned>(commandId)).Fill(handler->arguments, arguments.Get());
        encoder.Clear();
        encoder.WriteArrayHeader(1);
        encoder.Write(commandId);
        encoder.WriteRecord(handler->arguments, arguments.Get());
        messages.emplace_back(encoder.Bytes().begin(), encoder.Bytes().end());
    }
    return messages;
}

// Sends what it hears.
template <class Sender>
class Echo : private FrameSink, public Sender, public Tracked {
public:
    // FrameSink stands before Sender in the base list, so it is already constructed when Sender
    // receives the reference to it.
    Echo() : Sender(static_cast<FrameSink&>(*this)) {}
    template <class... Args>
    void Hear(Event<Args...>& event, std::type_identity_t<void (Sender::*)(Args...)> send) {
        // type_identity_t keeps the second parameter out of deduction: Args come from the event
        // alone, and they pick the overload of the sender's operation that takes just these
        // arguments.
        event.Add(this, send);
    }
    std::vector<Bytes> messages;

private:
    void Send(std::span<const std::uint8_t> frame) override {
        messages.emplace_back(frame.begin() + kHeaderSize, frame.end());
    }
};

}  // namespace

// Each message goes over a real connection. Its event calls the other side's operation of the same name, which has to
// make the same bytes of the arguments.
TEST(Protocol, EveryMessageArrivesAsItWasSent) {
    DispatcherClient client;
    const auto frames =
        std::make_shared<QueuedDispatcher>([&](const WorkBuffer& frame) { client.Call(frame); }, nullptr);
    LocalWorld::Listener listener;
    Connection connection("127.0.0.1", listener.Port(), frames);
    std::unique_ptr<LocalWorld::Peer> peer;
    ASSERT_TRUE(WaitFor([&] {
        if (!peer)
            peer = listener.Accept();
        return peer && connection.IsConnected();
    }));

    Echo<SenderServer> heardByClient;
#define MESSAGE(name) heardByClient.Hear(client.name, &SenderServer::name);
#include "protocol/MessagesToClient.inc"
#undef MESSAGE
    Echo<SenderClient> heardByServer;
#define MESSAGE(name) heardByServer.Hear(peer->receiver.name, &SenderClient::name);
#include "protocol/MessagesToServer.inc"
#undef MESSAGE

    const std::vector<Bytes> toClient = MessagesTo(client), toServer = MessagesTo(peer->receiver);
    ASSERT_FALSE(toClient.empty() || toServer.empty());
    for (const Bytes& message : toClient) {
        std::string frame(kHeaderSize, '\0');
        // The length goes big-endian towards the client and little-endian towards the server. It
        // counts the message without the header.
        StoreBigEndian(frame.data(), static_cast<std::uint32_t>(message.size()));
        peer->SendRaw(frame.append(message.begin(), message.end()));
    }
    for (const Bytes& message : toServer) {
        Bytes frame(kHeaderSize);
        StoreLittleEndian(frame.data(), static_cast<std::uint32_t>(message.size()));
        frame.insert(frame.end(), message.begin(), message.end());
        connection.Send(frame);
    }
    // Nothing moves by itself here: each try flushes the client's queue, hands received frames to
    // the client's dispatcher and polls the server's side.
    ASSERT_TRUE(WaitFor([&] {
        connection.SendQueueFunction();
        frames->PollAll();
        peer->Poll();
        return heardByClient.messages.size() == toClient.size() && heardByServer.messages.size() == toServer.size();
    }));
    EXPECT_EQ(heardByClient.messages, toClient);
    EXPECT_EQ(heardByServer.messages, toServer);
}
